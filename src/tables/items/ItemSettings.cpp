/*
 * Loads the item table and the table of type labels, and turns an item row into what the player
 * reads: name, description, icon path, use conditions and the short text on the icon. A row refers
 * to other tables by id and its methods look up the rows behind those ids when asked. The effect
 * row matters most here, since the parameters of name and description are built from it. After a
 * reload the indexes by type, captain, part and effect are rebuilt, and the static lookups read
 * them.
 */
#include "tables/items/ItemSettings.h"

#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "core/types/Format.h"
#include "engine/loop/Runtime.h"
#include "tables/GameSources.h"
#include "tables/NamedValue.h"
#include "tables/RowGroups.h"
#include "tables/base/ConditionSettings.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/items/AbilitySettings.h"
#include "tables/items/AttributeTypeSettings.h"
#include "tables/items/CapitalBuffSettings.h"
#include "tables/items/ItemEffectSettings.h"
#include "tables/items/ItemTypes.h"
#include "tables/items/RewardSettings.h"
#include "tables/player/LinkSettings.h"
#include "tables/ships/CaptainSettings.h"
#include "tables/ships/PartSettings.h"
#include "tables/ships/ShipSettings.h"

namespace TableManager {

using CommonUtility::Debug;
using CommonUtility::LogTag;
using ORVUtility::ItemSecondsString;
using ORVUtility::UnitLetter;

namespace {

constexpr std::string_view MissingIcon = "IconResources Id({0}) not exist in IconResources.xlsx";

// Both ends count. The ranges below rest on the numeric order of EItemEffectType, so an enumerator
// added between two bounds joins that range without any change here.
bool IsBetween(int type, EItemEffectType first, EItemEffectType last) {
    return type >= int(first) && type <= int(last);
}

bool IsSpeedUp(int type) {
    return IsBetween(type, EItemEffectType::eSPEED_UP, EItemEffectType::eSPEED_UP_AMMO_PRODUCTION);
}

/// A ship is no amount: its effect names which one.
bool GivesAmount(int type) {
    return IsBetween(type, EItemEffectType::eADD_FOOD, EItemEffectType::eADD_URANIUM) ||
           IsBetween(type, EItemEffectType::eADD_EXP, EItemEffectType::eADD_ENERGY);
}

std::string ErrorText(int id) {
    return Core::Format("Error[{0}]", id);
}

// Gives the text for what a capital buff is worth. A buff with a SpecialType is traced back to the
// effect that grants it and on to the first item with that effect, whose Name is returned as a
// bare text key. Other buffs give the value of their ability. A missing row on either path gives
// the error text with the buff id.
std::string BuffText(int capitalBuffId) {
    const CapitalBuffSetting* buff = CapitalBuffSettings::Get(capitalBuffId);
    if (!buff) {
        LogMissing("CapitalBuff id: {0}, not exist in CapitalBuff.xlsx", capitalBuffId, LogTag::Designer);
        return ErrorText(capitalBuffId);
    }
    if (buff->SpecialType != 0) {
        const ItemEffectSetting* effect = ItemEffectSettings::GeyEffectByCapitalBuffId(capitalBuffId);
        const ItemSetting* item = effect ? ItemSettings::GetItemByEffectId(effect->ItemEffectID) : nullptr;
        return item ? item->Name : ErrorText(capitalBuffId);
    }
    const AbilitySetting* ability = buff->GetAbility();
    if (!ability) return ErrorText(capitalBuffId);
    const std::string value = ability->ValueString(1, false);
    // Trailing percent signs are cut: in "15%" the last other character is at position 1, so two
    // characters stay and "15" is returned. With no other character, npos + 1 wraps to 0 and the
    // result is empty.
    return value.substr(0, value.find_last_not_of('%') + 1);
}

std::string Translate(const std::string& key, std::span<const std::string> parameters) {
    const auto& getTextValue = Engine::Service<ORVUtility::TextSources>().getTextValue;
    return getTextValue ? getTextValue(key, parameters) : key;
}

std::string PathOf(const IconResourcesSetting* icon) {
    return icon ? icon->Path : std::string();
}

/// The contents of a chest: a reward, or above this id a chest of the RewardChest table.
constexpr int FirstChest = 100000;

// The table to check depends on the item's Type, which is why this takes the whole row and not
// just TargetIndex. Types without a case pass with any target.
bool ItemMayStandFor(const ItemSetting& row) {
    switch (EItemType(row.Type)) {
        case EItemType::ePART:
            return PartBaseSettings::Has(row.TargetIndex);
        case EItemType::eCAPTAIN_MEDAL:
            return CaptainSettings::Has(row.TargetIndex);
        case EItemType::eGIFT:
        case EItemType::eCHEST:
            // RewardChest rows are looked up by chest id times 1000 plus a serial, so chest 100001
            // becomes row 100001001. A chest counts as present only if its row with serial 1
            // exists.
            return row.TargetIndex < FirstChest ? RewardSettings::Has(row.TargetIndex)
                                                : RewardChestSettings::Has(row.TargetIndex * 1000 + 1);
        default:
            return true;
    }
}

}  // namespace

ItemSettings::ItemSettings()
    : Table("Item.bytes", {{"ItemID", &Row::ItemID},
                           {"Name", &Row::Name, TextKey},
                           {"Quality", &Row::Quality, IsNamed<ItemQualityLevel>},
                           {"Type", &Row::Type, IsNamed<EItemType>},
                           {"TargetIndex", &Row::TargetIndex, ItemMayStandFor},
                           {"AvailableUse", &Row::AvailableUse},
                           {"ContinuousUse", &Row::ContinuousUse},
                           {"DoubleConfirm", &Row::DoubleConfirm},
                           {"Condition", &Row::Condition, ConditionSettings::HasGroup},
                           {"AvailablePreview", &Row::AvailablePreview},
                           {"ItemEffect", &Row::ItemEffect, ItemEffectSettings::Has},
                           {"SourceLink", &Row::SourceLink, HasRowsOf<SourceLinkSettings>},
                           {"GoldValuation", &Row::GoldValuation},
                           {"IconResources", &Row::IconResources, IconResourcesSettings::Has},
                           {"IconResources2", &Row::IconResources2, IconResourcesSettings::Has},
                           {"ItemInfo", &Row::ItemInfo, TextKey},
                           {"ItemOpen", &Row::ItemOpen},
                           {"Version", &Row::Version},
                           {"LogName", &Row::LogName}}) {}

RowList<ConditionSetting> ItemSetting::ConditionList() const {
    return _conditions.Find(ConditionSettings::GetConditionByOtherId, Condition);
}

// Condition 0 means no restriction. requirement is written only when a condition is unmet; for an
// unknown or empty group the result is false and requirement keeps the caller's value, so set it
// to null before the call.
bool ItemSetting::CheckCondition(const ConditionSetting*& requirement) const {
    if (Condition == 0) return true;
    const RowList<ConditionSetting> conditions = ConditionList();
    if (!conditions) {
        LogMissing("Condition id: {0}, not exist in Condition.xlsx", Condition, LogTag::Designer);
        return false;
    }
    if (const ConditionSetting* unmet = FirstUnmet(conditions)) {
        requirement = unmet;
        return false;
    }
    // An empty group has no unmet condition either, so its size tells it apart from a group whose
    // conditions all hold.
    return !conditions->empty();
}

// requireCondition stays as it was when the group is unknown or empty or when no requirementText
// is set, so false can come without a text.
bool ItemSetting::CheckCondition(std::string& requireCondition) const {
    const ConditionSetting* unmet = nullptr;
    if (CheckCondition(unmet)) return true;
    const auto& requirementText = Engine::Service<GameSources>().requirementText;
    if (unmet && requirementText) requireCondition = requirementText(unmet->Type, unmet->Value1, unmet->Value2);
    return false;
}

const ItemEffectSetting* ItemSetting::ItemEffectSetting() const {
    if (ItemEffect == 0) return nullptr;
    return _itemEffect.Find(ItemEffectSettings::Get, ItemEffect, "item effect don't exist in ItemEffect.xlsx, id: {0}");
}

bool ItemSetting::IsNameItem() const {
    const auto* effect = ItemEffectSetting();
    if (!effect) return false;
    const auto type = EItemEffectType(effect->Type);
    return type == EItemEffectType::eCHANGE_NAME || type == EItemEffectType::eCHANGE_GUILD_NAME ||
           type == EItemEffectType::eCHANGE_GUILD_SHORT_NAME;
}

const IconResourcesSetting* ItemSetting::IconResourcesSetting() const {
    return _iconResources.Find(IconResourcesSettings::Get, IconResources, MissingIcon);
}

const IconResourcesSetting* ItemSetting::IconResources2Setting() const {
    return _iconResources2.Find(IconResourcesSettings::Get, IconResources2, MissingIcon);
}

std::string ItemSetting::IconResourcesPath() const {
    return PathOf(IconResourcesSetting());
}

std::string ItemSetting::IconResources2Path() const {
    return PathOf(IconResources2Setting());
}

std::string ItemSetting::FullName() const {
    return Translate(Name, DescriptionParam());
}

std::string ItemSetting::FullItemInfo() const {
    return Translate(ItemInfo, DescriptionParam());
}

// The template arguments name the tables that the texts are drawn from, directly or through
// EffectText and BuffText; keep the list in step with those methods. The second parameter is
// Value2 when set, otherwise the period as a time, so an effect with Value1 0 and Value2 1.5 puts
// 1.5 in both.
const std::array<std::string, 2>& ItemSetting::DescriptionParam() const {
    return _paramArray.Get<ItemSettings, ItemEffectSettings, CapitalBuffSettings, AbilitySettings,
                           AttributeTypeSettings, ShipSettings>([this]() -> std::array<std::string, 2> {
        const auto* effect = ItemEffectSetting();
        if (!effect) return {};
        return {EffectText(*effect), effect->Value2 != 0 ? Core::FormatValue(effect->Value2)
                                                         : ItemSecondsString(effect->Period, UnitLetter::Omit)};
    });
}

// The order of the tests matters. A Value1 of 0 names no buff, ship or duration, so Value2 is
// printed before anything is looked up. What is neither a buff, a speed-up nor a ship is taken as
// a plain number and gets commas.
std::string ItemSetting::EffectText(const TableManager::ItemEffectSetting& effect) const {
    if (effect.Value1 == 0) return Core::FormatValue(effect.Value2);
    if (effect.Type == int(EItemEffectType::eADD_CAPITAL_BUFF)) return BuffText(effect.Value1);
    if (IsSpeedUp(effect.Type)) return ItemSecondsString(effect.Value1, UnitLetter::Omit);
    if (effect.Type != int(EItemEffectType::eADD_SHIP)) return ORVUtility::ConvertIntToStringWithCommas(effect.Value1);
    if (const ShipSetting* ship = ShipSettings::Get(effect.Value1)) return ship->Name;
    LogMissing("Ship id: {0}, not exist in Ship.xlsx", effect.Value1, LogTag::Designer);
    return ErrorText(effect.Value1);
}

// The effect type picks the figure: a buff shows its Period, a speed-up the time in Value1, and
// the types that GivesAmount accepts a shortened Value1.
std::string ItemSetting::GetSubInfo() const {
    const auto* effect = ItemEffectSettings::Get(ItemEffect);
    if (!effect) return {};
    if (effect->Type == int(EItemEffectType::eADD_CAPITAL_BUFF)) return ItemSecondsString(effect->Period);
    if (IsSpeedUp(effect->Type)) return ItemSecondsString(effect->Value1);
    return GivesAmount(effect->Type) ? ORVUtility::ConvertToKmb(effect->Value1) : std::string();
}

// emplace does not replace an entry, so without the clearing the maps would keep pointers from the
// previous load. For the same reason the first row in table order wins when several share a
// captain, part or effect.
void ItemSettings::OnReload() {
    _medals.clear();
    _parts.clear();
    _byEffect.clear();
    _byType.Rebuild(
        GetAll(), [](const Row& row) { return row.Type; }, [](const Row& row) { return row.Type != 0; });
    for (const Row& row : GetAll()) {
        // The insertion happens inside the condition: the type test comes first, so only parts
        // enter _parts, and a failed emplace reports the later row. The medals below work the same
        // way.
        if (row.Type == int(EItemType::ePART) && !_parts.emplace(row.TargetIndex, &row).second)
            Debug::LogErrorFormat("Part Item Conflict !!! id: {0}", row.ItemID, LogTag::Designer);
        if (row.Type == int(EItemType::eCAPTAIN_MEDAL) && !_medals.emplace(row.TargetIndex, &row).second)
            Debug::LogErrorFormat("Captain Item Conflict !!! id: {0}", row.ItemID, LogTag::Designer);
        if (row.Type == 0)
            Debug::LogErrorFormat("Item type should not be ZEOR !!! id: {0}", row.ItemID, LogTag::Designer);
        _byEffect.emplace(row.ItemEffect, &row);
    }
}

const ItemSetting* ItemSettings::FirstIn(const Index& index, int id) {
    const auto found = index.find(id);
    return found == index.end() ? nullptr : found->second;
}

int ItemSettings::GetCaptainIDByItemID(int itemID) {
    const ItemSetting* item = Get(itemID);
    // Comparing pointers covers two cases: an item of another type whose TargetIndex equals a
    // captain's id gives 0, and so does a second medal item for a captain already in the index.
    return item && GetItemsByCaptainID(item->TargetIndex) == item ? item->TargetIndex : 0;
}

ItemTypeLabelSettings::ItemTypeLabelSettings()
    : Table("ItemTypeLabel.bytes", {{"Index", &Row::Index},
                                    {"ItemType", &Row::ItemType, IsNamed<EItemType>},
                                    {"Value1", &Row::Value1},
                                    {"Value2", &Row::Value2},
                                    {"Label", &Row::Label, TextKey}}) {}

// The first matching row in table order wins. For chests Value1 must also equal the
// ProbabilityType of the chest's Reward row, and a chest without such a row gets no label. For
// other types reward is null, and the !isChest test keeps it from being read.
std::string ItemTypeLabelSettings::GetItemTypeName(const ItemSetting& itemSetting) {
    const bool isChest = itemSetting.Type == int(EItemType::eCHEST);
    const RewardSetting* reward = isChest ? RewardSettings::Get(itemSetting.TargetIndex) : nullptr;
    if (isChest && !reward) return {};
    for (const Row& row : GetAll())
        if (row.ItemType == itemSetting.Type && (!isChest || row.Value1 == reward->ProbabilityType)) return row.Label;
    return {};
}

}  // namespace TableManager
