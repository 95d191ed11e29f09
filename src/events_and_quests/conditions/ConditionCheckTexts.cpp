/*
 * Turns conditions into text for the player. One overload of GetRequreConditionText returns a
 * short text for a requirement, the other fills a template in place with the condition's values,
 * and GetProgressConditionText writes progress against the goal. Each takes the type as a plain
 * int, casts it to EConditionType and branches on it. Results may still hold keys in braces such
 * as {CaptainShipGoodAt_5}, which are not resolved here. Apart from the table rows they read,
 * these methods share no state.
 */
#include <algorithm>
#include <array>

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "events_and_quests/conditions/ConditionCheck.h"
#include "events_and_quests/conditions/ConditionTypes.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/base/BuildingSettings.h"
#include "tables/growth/TechSettings.h"
#include "tables/items/CapitalBuffSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/ships/CaptainRankSettings.h"
#include "tables/ships/ShipSettings.h"
#include "tables/world/StageSettings.h"

namespace {

/// By EShipType.
constexpr std::array _shipTypeKey{"{CaptainShipGoodAt_5}", "{CaptainShipGoodAt_4}", "{CaptainShipGoodAt_2}",
                                  "{CaptainShipGoodAt_3}", "{CaptainShipGoodAt_1}"};
/// From quality 1 on.
constexpr std::array _captainQualityKey{"{CaptainQuality_Normal}", "{CaptainQuality_Fine}", "{CaptainQuality_Superior}",
                                        "{CaptainQuality_Epic}", "{CaptainQuality_Legendary}"};

}  // namespace

// The key for an index from 0 to 4, so 0 gives {CaptainShipGoodAt_5}. Any other value throws
// std::out_of_range from at(); a negative one becomes a huge index in the cast and throws too.
std::string ConditionCheck::ShipTypeKey(int shipType) {
    HOTFIX_STATIC(ConditionCheck, ShipTypeKey, shipType);
    return _shipTypeKey.at(std::size_t(shipType));
}

// Gives an empty string both for a type that is not listed and for an id without a table row, so a
// caller cannot tell the two apart. Only the building types use value2, as the level.
std::string ConditionCheck::GetRequreConditionText(int type, int value1, int value2) {
    HOTFIX_STATIC(ConditionCheck, GetRequreConditionText, type, value1, value2);
    switch (EConditionType(type)) {
        using enum EConditionType;
        case eBuilding_Level:
        case eSelected_Building_Level: {
            const auto* const building = TableManager::BuildingSettings::Get(value1);
            return building ? LocalizationManager::LevelString(value2, building->Name) : "";
        }
        case eTechnology_Level: {
            const auto* const tech = TableManager::TechSettings::Get(value1);
            return tech ? tech->Name : "";
        }
        case eHas_Capital_Buff:
            return "{Message_100081}";
        case eRandom_Teleport:
            return "{Message_100084}";
        default:
            return "";
    }
}

// The text is both input and output: it arrives as the template and leaves filled. When a table
// row is missing or a value is out of range, it stays as it came, placeholders included.
void ConditionCheck::GetRequreConditionText(std::string& text, int type, int value1, int value2) {
    HOTFIX_STATIC(ConditionCheck, GetRequreConditionText, text, type, value1, value2);
    using namespace TableManager;
    constexpr int SecondsPerDay = 86'400;
    const std::string amount = ORVUtility::ConvertIntToStringWithCommas(value2);
    // The new string is complete before it is assigned, so a template that fails with FormatError
    // leaves the text unchanged and only adds a line to the log.
    const auto fill = [&](const auto&... values) {
        try {
            text = Core::Format(Core::RuntimeFormat{text}, values...);
        } catch (const Core::FormatError& error) {
            Debug::LogErrorFormat("The text of a condition of type {0} cannot be filled: {1}", type, error.what());
        }
    };
    // Takes rows of different tables, as long as they have a Name. The name fills {0} and the
    // amount {1}; a null row leaves the template alone.
    const auto fillWithName = [&](const auto* row) {
        if (row) fill(row->Name, amount);
    };
    // The built-in wording serves only when the caller brought no template.
    const auto fillOr = [&](const char* builtIn) {
        if (text.empty()) text = builtIn;
        fill(value1, value2);
    };
    // Unlike fillOr, this discards whatever template the caller passed. A value2 of 0 is shown as
    // True, anything else as False.
    const auto fillWithState = [&](const char* builtIn) {
        text = builtIn;
        fill(value1, value2 == 0 ? "True" : "False");
    };
    switch (EConditionType(type)) {
        using enum EConditionType;
        case eUnknown:
            return;
        case eReward_Guild_Gift:
        case eDonate_Guild_Tech:
        case eProduce_Part:
        case eUpgrade_Part:
        case eRefresh_Captain_Skill:
        case eDouble_Power_Tower:
        case eDetect:
        case eBattle_Total_Player:
            // The plain number, without the commas that the amount has.
            return fill(value2);
        case eUpgrade_Ship:
        case eShip_Type_Destroy_Total:
        case eProduce_Ship_Type_Total:
            // The range check keeps ShipTypeKey from throwing on a type that the array lacks.
            if (value1 >= 0 && value1 < std::ssize(_shipTypeKey)) fill(ShipTypeKey(value1), amount);
            return;
        case ePart_Quality_Count:
        case eCaptain_Quality_Count:
            // Qualities count from 1 but the array from 0: quality 1 reads index 0, and quality 5
            // reads index 4, {CaptainQuality_Legendary}.
            if (value1 >= 1 && value1 <= std::ssize(_captainQualityKey))
                fill(_captainQualityKey[std::size_t(value1 - 1)], amount);
            return;
        case eBuilding_Level:
        case eSelected_Building_Level:
        case eBuilding_Count:
            return fillWithName(BuildingSettings::Get(value1));
        case eTechnology_Level:
            return fillWithName(TechSettings::Get(value1));
        case eProduce_Ship:
        case eShip_Destroy:
        case eProduce_Ship_once:
            return fillWithName(ShipSettings::Get(value1));
        case eCollect_Resource:
        case eTransport_Resource_Count:
        case eTake_Resource:
        case eTransport_Resource:
            // Without an item row for value1 the amount itself becomes {0}; passing a null row to
            // fillWithName would leave the template unfilled.
            return ItemSettings::Has(value1) ? fillWithName(ItemSettings::Get(value1)) : fill(amount);
        case ePVE_Stage:
            if (const auto* const stage = PVEStageSettings::Get(value1)) fill(stage->Chapter, stage->Unit);
            return;
        case eSpeedUp_Time:
        case eSpeedUp_Time_Total:
            // Whole days only, as the division drops the rest: 172800 seconds give 2, 90000 give
            // 1, and less than a day gives 0.
            return fill(value2 / SecondsPerDay);
        case eUse_Capital_Buff_Item:
            if (const auto* const buff = CapitalBuffTypeSettings::Get(value1)) fill(buff->Name);
            return;
        case eCaptain_Rank_Count:
            // The count is {0} and the name {1} here, the reverse of fillWithName.
            if (const auto* const rank = CaptainRankSettings::Get(value1)) fill(value2, rank->Name);
            return;
        case eFinish_Quest:
            return fillOr("新手任務[{0}]狀態為[{1}]");
        case eFinish_Chapter:
            return fillOr("新手章節[{0}]是否已領獎為[{1}]");
        case eBegin_Newbie_Chapter:
            return fillOr("新手章節[{0}]是否可以進行為[{1}]");
        case eArea_Locked_Check:
            return fillWithState("區域[{0}]解鎖為[{1}]");
        case eHas_Newbie_Flag:
            return fillWithState("標記[{0}]為[{1}]");
        default:
            // A template with {1} gets both values. Otherwise the single number is value1, or the
            // amount when value1 is 0: with value1 0 and value2 1500, the 1500 is shown.
            if (text.find("{1}") != std::string::npos) return fill(value1, amount);
            return fill(value1 != 0 ? ORVUtility::ConvertIntToStringWithCommas(value1) : amount);
    }
}

std::string ConditionCheck::GetProgressConditionText(int type, int progress, int require) {
    HOTFIX_STATIC(ConditionCheck, GetProgressConditionText, type, progress, require);
    using enum EConditionType;
    const auto kind = EConditionType(type);
    if (kind == eUnknown) return "";
    if (kind == eSeven_Days) return "1/1";
    // A goal of 0 counts as 1, so that the text reads 0/1 or 1/1 and never ends in a zero.
    if (require == 0) require = 1;
    const bool isTime = kind == eSpeedUp_Time || kind == eSpeedUp_Date || kind == eSpeedUp_Time_Total;
    const auto show = [isTime](int value) {
        return isTime ? ORVUtility::SecondsToFullTimeString(value) : ORVUtility::ConvertIntToStringWithCommas(value);
    };
    // Progress is held between 0 and the goal: 7 of 5 shows as 5/5, and -3 of 5 as 0/5.
    return Core::Format("{0}/{1}", show(std::max(0, std::min(progress, require))), show(require));
}
