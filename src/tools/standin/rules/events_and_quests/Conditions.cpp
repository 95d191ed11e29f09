/*
 * Judges the conditions of the tables against what the server keeps for a player, and gives each
 * verdict as a count and a goal. What he has is read afresh from his profile, buildings, parts and
 * captains, while what he has done is read from named numbers that CountDeed raises. ProgressIn
 * chooses between the two by type. The functions after it judge one condition, the sum of a group,
 * or the deeds done since a remembered count.
 */
#include "tools/standin/rules/events_and_quests/Conditions.h"

#include <algorithm>
#include <array>

#include "core/types/Format.h"
#include "events_and_quests/conditions/ConditionTypes.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/Session.h"
#include "protocol/messages/WorldMap.h"
#include "tables/base/ConditionSettings.h"
#include "tools/standin/Player.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/base/City.h"
#include "tools/standin/rules/battle/Stages.h"
#include "tools/standin/rules/items/Stock.h"
#include "tools/standin/rules/player/Profile.h"

namespace Standin {

namespace {

// The name is built from the type's number and the first value, so type 7 with value 3 is kept as
// "deeds 7 3". Renumbering the enum would cut players off from their kept counts. The reference
// lets CountDeed add in place.
std::int64_t& DeedsOf(Player& player, EConditionType type, int what) {
    return player.Number(Core::Format("deeds {0} {1}", int(type), what));
}

ConditionProgress ProgressIn(Player& player, EConditionType type, int what, int goal) {
    // Clamping comes before the cast to int, so that a 64-bit count too large for an int still
    // fits.
    const auto counted = [goal](std::int64_t count) {
        return ConditionProgress{int(std::min<std::int64_t>(count, goal)), goal};
    };
    // The goal is 1 whatever the table says, so a yes-or-no condition weighs one in the sum of a
    // group.
    const auto holds = [](bool isTrue) { return ConditionProgress{isTrue, 1}; };
    const auto& parts = player.Kept<Wire::MSG_GS2CL_PART_LOAD_PARTS_RESPONSE>().parts;
    switch (type) {
        using enum EConditionType;
        case eLevel:
            return counted(ProfileOf(player).Level);
        case eBuilding_Level:
            return counted(BuildingLevel(player, what));
        case eTechnology_Level:
            return counted(TechLevel(player, what));
        case ePVE_Stage:
            return holds(StarsOf(player, what) > 0);
        case eHave_Guild:
            return holds(AllianceOf(player) != nullptr);
        case eGuild_Authority:
            return holds(HasRight(player, EGuildAuthority(what)));
        case eItem_Check:
            // The goal is an upper limit here: with a goal of 3, a stock of 3 holds and a stock of
            // 4 does not.
            return holds(StockOf(player, what) <= goal);
        case eProduce_Part:
            return counted(std::ssize(parts));
        case ePart_Enhance_Total: {
            std::int64_t levels = 0;
            for (const auto& part : parts) levels += part->enhancementLevel;
            return counted(levels);
        }
        case eShip_Weapon_Equipment: {
            // As a quest it asks for the weapon to be fitted; the client's check asks whether that can be done.
            const auto& types = player.Kept<Wire::MSG_GS2CL_EQUIPMENT_RESPONSE>().shipEquipmentInfo;
            // The value counts from 1 and the list from 0, so value 2 reads entry 1. The range is
            // tested first, because the index is not checked again.
            return holds(what >= 1 && what <= std::ssize(types) && types[std::size_t(what - 1)]->equipmentList[0] != 0);
        }
        case eBase_Tower_Count: {
            const auto& gate = player.Kept<Wire::MSG_GS2CL_GATE_SET_TOWER_RESPONSE>();
            const auto isChosen = [](const auto& tower) { return tower && tower->type != 0; };
            return counted(
                std::ranges::count_if(std::array{gate.tower1, gate.tower2, gate.tower3, gate.tower4}, isChosen));
        }
        case eTotal_Power:
            return counted(ProfileOf(player).TotalPower);
        case eCaptain_Count:
        case eCaptain_Quality_Count:
            return counted(std::ranges::count_if(player.Kept<Wire::MSG_GS2CL_LOAD_CAPTAINS_RESPONSE>().captains,
                                                 [what](const auto& captain) { return captain->quality >= what; }));
        case eShip_Type_Destroy_Total:  // the client has one count for all types
            // Tally writes each deed under 0 as well as under its own value, so this number is the
            // sum over the types.
            return counted(DeedsOf(player, type, 0));
        case eProduce_Ship:
        case eProduce_Ship_Type_Total:
        case eDetect:
        case eAttack_Win_Total:
        case eDefence_Win_Total:
        case eAttack_Alien_total:
        case eDefeat_Alien:
        case eDefeat_Alien_Level:
        case eCollect_Resource:
        case eGuild_Help:
        case eDonate_Guild_Tech:
        case eFinish_PVE_Times:
        case ePort_Exchange:
        case eSpend_Gold:
        case eCash_Purchase:
        case eBuild_Power_Tower:
        case eCompose_Power_Stone:
        case ePVP_NPC:
            return counted(DeedsOf(player, type, what));
        default:
            // Counts as 0 of 1. One such condition keeps its whole group from being met, as no
            // other can make up for it.
            return holds(false);
    }
}

}  // namespace

bool MeetsCondition(Player& player, int type, int value1, int value2) {
    return ProgressIn(player, EConditionType(type), value1, value2).IsMet();
}

// No count exceeds its own goal, so the sum is met only when each condition is: 10 of 10 and 0 of
// 1 give 10 of 11.
ConditionProgress ProgressInGroup(Player& player, int groupId) {
    ConditionProgress sum;
    if (const auto rows = TableManager::ConditionSettings::GetConditionByOtherId(groupId))
        for (const auto* const row : *rows) {
            const auto [count, goal] = ProgressIn(player, EConditionType(row->Type), row->Value1, row->Value2);
            sum = {sum.count + count, sum.goal + goal};
        }
    return sum;
}

// The raw count is returned, not stopped at a goal, because ProgressSince takes a difference from
// it.
std::int64_t DeedsInGroup(Player& player, int groupId) {
    const auto rows = TableManager::ConditionSettings::GetConditionByOtherId(groupId);
    return rows && !rows->empty() ? DeedsOf(player, EConditionType(rows->front()->Type), rows->front()->Value1) : 0;
}

// The goal is that of the whole group, the deeds are those of its first condition. With 40 deeds
// before, 47 now and a goal of 5, the result is 5 of 5.
ConditionProgress ProgressSince(Player& player, int groupId, std::int64_t deedsBefore) {
    const int goal = ProgressInGroup(player, groupId).goal;
    return {int(std::min<std::int64_t>(DeedsInGroup(player, groupId) - deedsBefore, goal)), goal};
}

void CountDeed(Player& player, EConditionType type, int what, std::int64_t times) {
    DeedsOf(player, type, what) += times;
}

}  // namespace Standin
