/*
 * Builds the page of a player's abilities as a list of titled groups and hands them to the group
 * views. For the player's own page, most groups come from constant tables whose lines name a label
 * and either an attribute to read or a function that works out a number. The ship group also adds
 * what the fitted parts give, so those sums must be collected before it is built. Another player's
 * page has just the two groups that the given info can fill. Both ways start from an empty list
 * and end with RefreshContent.
 */
#include "player/screens/abilities/PlayerAbilityListUI.h"

#include <cmath>
#include <limits>
#include <span>

#include "app/subsystems/SystemManagerExtension.h"
#include "base/model/BuildingSystem.h"
#include "battle/formulas/BattleFormula.h"
#include "captains/CaptainSystem.h"
#include "core/types/Format.h"
#include "defences/towers/PowerTowerSystem.h"
#include "defences/wall/CityWallSystem.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "player/abilities/AbilityFormula.h"
#include "player/system/PlayerRecords.h"
#include "player/system/PlayerSystem.h"
#include "research/talents/TalentSystem.h"
#include "research/tech/TechSystem.h"
#include "ships/ShipAbilities.h"
#include "ships/ShipSystem.h"
#include "ships/parts/MilitarySystem.h"
#include "tables/items/AbilitySettings.h"
#include "tables/ships/PartSettings.h"
#include "world/fleets/FleetSystem.h"
#include "world/fleets/TransportFormula.h"

ENGINE_COMPONENT(PlayerAbilityListUI);

namespace {
namespace AbilityPage {

using namespace GameLogic::BattleFormula;
using namespace EAbilityType;
using Player = const PlayerSystem&;

// The types of abilities that only this page names.
constexpr int eMaxUnionArmySizeAdd = 42, eMaxProtectArmySizeAdd = 43, eMaxDefenderFleetCountAdd = 47;
constexpr int eMaxResourceProtectedAdd = 65, eMaxHideArmySizeAdd = 75, eShipFixConversionRateAdd = 86;
constexpr int eResourceSupplyRateAdd = 88, eMaxResourceSupplyAdd = 89, eDefaultArmySettingCount = 96;
constexpr int eAttackBonus = 1001, eDefenseBonus = 1002, eMaxHPBonus = 1010;
constexpr int eVsSUBSuppressRateBonus = 1031, eVsDSSuppressRateBonus = 1032, eVsACSuppressRateBonus = 1033;
constexpr int eVsBTSuppressRateBonus = 1034, eFoodRevenueBonus = 1061, eMetalRevenueBonus = 1062;
constexpr int eOilRevenueBonus = 1063, eUraniumRevenueBonus = 1064, eGatheringSpeedBonus = 1067;
constexpr int eMaxShipProduceCountBonus = 1071, eShipProduceRequirementBonus = 1080, eGateMaxHPBonus = 1082;
constexpr int eGateAmmoRestoreBonus = 1085, eGateAmmoSizeBonus = 1090, eWorkBonus = 1092, eBuildingAttackBonus = 1201;
constexpr int eCruiseDamageBooostBonus = 1401, eAliensVsArmyDamageReduceBonus = 1402, eEnergyRevenueBonus = 1407;
constexpr int eCruiseCostBonus = 1408, ePlayerExpBonus = 1410, eStaminaRevenueBonus = 1452;
constexpr int eTotalAttackBonus = 2001, eTotalDefenseBonus = 2002, eTotalMaxHPBonus = 2010;
// Targets.
constexpr int Submarine = 1, Destroyer = 2, Carrier = 3, Battleship = 4, GoldTiles = 25;
constexpr int Producing = 31, Repairing = 35, Building = 36, Researching = 37, PowerTowers = 39;

std::string LabelKey(int label) {
    // Doubled braces stand for literal ones, so label 24 becomes the key {UI_PlayerInfo24}.
    return Core::Format("{{UI_PlayerInfo{0}}}", label);
}

AbilityDetail Group(int title, bool isExpand = false) {
    return {Core::Format("{{UI_PlayerInfo_Title{0}}}", title), isExpand};
}

/// 0 while there is no such subsystem.
template <class System>
std::int64_t Ask(auto figure) {
    System* const system = GetSubsystem<System>();
    // std::invoke accepts a pointer to a member function as well as a lambda that takes the
    // system, and the tables below use both.
    return system ? std::invoke(figure, *system) : 0;
}

/// An attribute of the player, of whatever kind `read` finds.
template <class T>
T AttributeOf(T (PlayerSystem::*read)(int, int) const, int type, int target, bool addTargetTypeZero) {
    // Without a player subsystem every attribute reads as 0.
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (!player) return 0;
    // The value for target 0 can be added to that of a particular target: 0.10 for target 4 and
    // 0.05 for target 0 give 0.15. The test for target != 0 keeps a query for target 0 itself from
    // counting its value twice.
    return (player->*read)(type, target) + (addTargetTypeZero && target != 0 ? (player->*read)(type, 0) : 0);
}

std::string ValueText(int type, float value, int target) {
    return TableManager::AbilitySetting::GetValueStringByType(type, value, target, false);
}

/// A row that shows an attribute as it is, or else a number that is worked out.
struct Line {
    using Text = std::string (*)(int type, int target, bool addTargetTypeZero);
    using Number = std::int64_t (*)(Player player);

    // Each constructor fills one of text and number and leaves the other null. WithLines relies on
    // this, as it calls text whenever number is null.
    constexpr Line(int labelNumber, Text kind, int abilityType, int targetType = 0)
        : label(labelNumber), text(kind), type(abilityType), target(targetType) {}
    constexpr Line(int labelNumber, Number figure) : label(labelNumber), number(figure) {}

    int label;
    Text text = nullptr;
    int type = 0, target = 0;
    Number number = nullptr;
};

// playerAbilityString is overloaded; the declared type Line::Text selects the version with three
// parameters.
constexpr Line::Text Float = &PlayerAbilityListUI::playerAbilityString;
constexpr Line::Text Int = &PlayerAbilityListUI::playerAbilityIntString;
constexpr Line::Text Long = &PlayerAbilityListUI::playerAbilityLongString;

using Count = std::int64_t;

// The order of the lines is their order on the page, whatever their label numbers. The lambdas
// must stay without captures, because Line::Number is a plain function pointer.
constexpr Line Power[] = {
    {24, [](Player) { return Ask<TalentSystem>(&TalentSystem::TalentPower); }},
    {20, [](Player) { return Ask<ShipSystem>(&ShipSystem::ShipPower) + Ask<FleetSystem>(&FleetSystem::TroopPower); }},
    {144, [](Player) { return Ask<ShipSystem>(&ShipSystem::AllPartPower); }},
    {25, [](Player) { return Ask<CaptainSystem>(&CaptainSystem::CaptainPower); }},
    {22,
     [](Player) {
         // Buildings and power towers share one row. Each Ask falls back to 0 by itself, so a
         // missing subsystem drops only its own share.
         return Ask<BuildingSystem>(&BuildingSystem::BuildingPower) +
                Ask<PowerTowerSystem>(&PowerTowerSystem::PowerTowerPower);
     }},
    {23, [](Player) { return Ask<TechSystem>(&TechSystem::TechPower); }},
    {21, [](Player p) -> Count { return p.QuestPower; }},
};

// eWorkBonus serves two rows here, told apart by the target: 31 for label 27 and 35 for label 32.
// A changed target would silently show another bonus under the same label.
constexpr Line Army[] = {
    {26,
     [](Player p) -> Count { return FormulaMaxFleetSize(p.MaxFleetSize().Value(), p.MaxFleetSizeBonus().Value()); }},
    {27, Float, eWorkBonus, Producing},
    {28, [](Player p) -> Count { return p.ShipProduceCountMaxFinal().Value(); }},
    {29, Float, eMaxShipProduceCountBonus},
    {30, Float, eShipProduceRequirementBonus},
    {31, [](Player p) -> Count { return p.ShipFixCountMax().Value(); }},
    {32, Float, eWorkBonus, Repairing},
    {33, Float, eShipFixConversionRateAdd},
    {98, Int, eMaxHideArmySizeAdd},
    {99,
     [](Player p) -> Count {
         // The row shows the formula's result for this bonus, not the bonus itself; the next row
         // does the same.
         return AbilityFormula::MaxProtectArmySize(p.GetAbilityIntValue(eMaxProtectArmySizeAdd, 0));
     }},
    {100,
     [](Player p) -> Count {
         return AbilityFormula::MaxDefenderFleetCount(p.GetAbilityIntValue(eMaxDefenderFleetCountAdd, 0));
     }},
    {101, Int, eDefaultArmySettingCount},
    {102, [](Player) -> Count { return AbilityFormula::MaxUnionArmyCount(); }},
    {103, [](Player p) -> Count { return p.GetAbilityIntValue(eMaxUnionArmySizeAdd, 0); }},
    {109, Float, eTravelSpeedBonus},
};

/// A row of each ship type's block; label 0 leaves it out of that one.
struct ShipLine {
    // Fraction reads the float value and Whole the integer one, both together with the player's
    // value for target 0. WholeOfTypeAlone reads the integer value of the ship type without that
    // addition. The share of the fitted parts is added to each kind.
    enum Kind { Fraction, Whole, WholeOfTypeAlone };

    int type;
    Kind kind;
    int labels[4];
};

// The order must match the four labels of each ShipLine. For eAttackBonus, label 43 goes to
// battleships, 56 to destroyers, 69 to carriers and 83 to submarines; reordering one side alone
// would put the values under the wrong labels.
constexpr int ShipTypes[] = {Battleship, Destroyer, Carrier, Submarine};
constexpr ShipLine Ships[] = {
    {eAttackBonus, ShipLine::Fraction, {43, 56, 69, 83}},
    {eDefenseBonus, ShipLine::Fraction, {44, 57, 70, 84}},
    {eMaxHPBonus, ShipLine::Fraction, {45, 58, 71, 85}},
    {eAccuracy, ShipLine::Whole, {37, 50, 63, 76}},
    {eDodge, ShipLine::Whole, {38, 51, 64, 77}},
    {eCritical, ShipLine::Whole, {39, 52, 65, 78}},
    {eAntiCritical, ShipLine::Whole, {127, 131, 135, 139}},
    {eCriticalDamageRate, ShipLine::Fraction, {128, 132, 136, 140}},
    {eDamageAddRate, ShipLine::Fraction, {129, 133, 137, 141}},
    {eDamageReduceRate, ShipLine::Fraction, {40, 53, 66, 79}},
    {ePenetrationRate, ShipLine::Fraction, {130, 134, 138, 142}},
    {eDetect, ShipLine::WholeOfTypeAlone, {42, 55, 68, 81}},
    {eAntidetect, ShipLine::WholeOfTypeAlone, {0, 0, 0, 82}},
};

// These lines close the ship group. They read target 0 through playerAbilityString, so the fitted
// parts do not count in them.
constexpr Line AllShips[] = {
    {87, Float, eVsBTSuppressRateBonus},  {88, Float, eVsDSSuppressRateBonus}, {89, Float, eVsACSuppressRateBonus},
    {90, Float, eVsSUBSuppressRateBonus}, {34, Float, eTotalAttackBonus},      {35, Float, eTotalDefenseBonus},
    {36, Float, eTotalMaxHPBonus},
};

// A wall without a gate shows 0 as its maximum, just as a missing wall subsystem does.
constexpr Line Defence[] = {
    {95, [](Player) { return Ask<CityWallSystem>([](auto& wall) { return wall.Gate() ? wall.Gate()->maxHp : 0; }); }},
    {96, Float, eGateMaxHPBonus},
    {91, [](Player) { return Ask<CityWallSystem>([](auto& wall) { return wall.Ammo().Count(); }); }},
    {97, Float, eGateAmmoRestoreBonus},
    {92, Float, eBuildingAttackBonus},
    {93,
     [](Player p) -> Count {
         // Without a wall subsystem the formula still runs, with a tower count of 0.
         return FormulaGateAmmoSize(int(Ask<CityWallSystem>(&CityWallSystem::GetTowerPowerCount)),
                                    p.GetAbilityValue(eGateAmmoSizeBonus, 0));
     }},
};

constexpr Line Cruises[] = {
    {125, [](Player p) -> Count { return p.MaxEnergy().Value(); }},
    {126, Float, eEnergyRevenueBonus},
    {104, Float, eCruiseDamageBooostBonus},
    {105, Float, eAliensVsArmyDamageReduceBonus},
    {111, Float, eCruiseCostBonus},
    {110, Float, eCruiseTravelSpeedBonus},
};

// eGatheringSpeedBonus appears twice, once for target 0 and once for target 25. The second row
// does not include the first, because WithLines asks for the exact target only.
constexpr Line Economy[] = {
    {112, Float, eWorkBonus, Building},
    {113, Float, eWorkBonus, Researching},
    {41, Float, eWorkBonus, PowerTowers},
    {114, Float, eFoodRevenueBonus},
    {115, Float, eMetalRevenueBonus},
    {116, Float, eOilRevenueBonus},
    {117, Float, eUraniumRevenueBonus},
    {46, Long, eMaxResourceProtectedAdd},
    {118,
     [](Player p) -> Count {
         return TransportFormula::MaxResourceSupply(int(p.GetAbilityLongValue(eMaxResourceSupplyAdd, 0)), 0);
     }},
    {119, Float, eResourceSupplyRateAdd},
    {121, Float, eArmyCapacityBonus},
    {122, Float, eGatheringSpeedBonus},
    {54, Float, eGatheringSpeedBonus, GoldTiles},
    {123, Float, eEngineerTravelSpeedBonus},
    {120, Float, eSupplyTravelSpeedBonus},
};

constexpr Line Experience[] = {
    {59, Float, ePlayerExpBonus},
    {67, [](Player p) -> Count { return p.StaminaMax().Value(); }},
    {72, Float, eStaminaRevenueBonus},
};

// The group is taken by value and returned, so a caller can pass a fresh group or move in one that
// already holds rows, as AddShipDetail does.
AbilityDetail WithLines(AbilityDetail group, std::span<const Line> lines) {
    // The player subsystem is required here; ShowSelfDetail checks that it exists before it builds
    // these groups.
    const PlayerSystem& player = NeedSubsystem<PlayerSystem>();
    // A worked-out number goes to the AddAbility overload that writes thousands separators, while
    // the text of an attribute is added as it stands.
    for (const Line& line : lines)
        if (line.number)
            group.AddAbility(LabelKey(line.label), line.number(player));
        else
            group.AddAbility(LabelKey(line.label), line.text(line.type, line.target, false));
    return group;
}

/// The ids of the abilities that the parts of one ship type give, also as a whole set.
std::vector<int> AbilitiesOf(const ShipEquipmentInfo& equipment, const MilitarySystem& military) {
    // Five fitted parts make a whole set. A set row of type 1 is judged by level and one of type 2
    // by quality.
    constexpr int WholeSet = 5, ByLevel = 1, ByQuality = 2;
    std::vector<int> ids;
    // Level and quality start at the largest int so that the first part replaces them; after the
    // loop they hold the lowest values among the parts.
    int count = 0, level = std::numeric_limits<int>::max(), quality = level;
    for (const GameLogic::EquipPartInfo& fitted : equipment.GetEquipPartList()) {
        const MilitarySystem::Part part = military.GetPart(fitted.UniqueID);
        // A part that the military subsystem does not find gives nothing and is not counted, so
        // five fitted parts with one unknown do not make a set.
        if (!part) continue;
        part->GetAbilityList(ids);
        ++count;
        level = std::min(level, part->Level());
        quality = std::min(quality, part->Quality());
    }
    if (count != WholeSet) return ids;
    // Every row that is reached counts, not just the highest. Parts of levels 5, 5, 4, 5 and 3
    // have the minimum 3, so level rows with the values 1, 2 and 3 each add their three abilities,
    // and one with the value 4 adds none.
    for (const TableManager::PartSetSetting& set : TableManager::PartSetSettings::GetAll())
        if ((set.Type == ByLevel && level >= set.Value) || (set.Type == ByQuality && quality >= set.Value))
            ids.insert(ids.end(), {set.Ability1, set.Ability2, set.Ability3});
    return ids;
}

}  // namespace AbilityPage
}  // namespace

// The groups.

void PlayerAbilityListUI::ShowSelfDetail(const PlayerMiniInfo& info) {
    HOTFIX(ShowSelfDetail, info);
    using namespace AbilityPage;
    const auto* const ships = GetSubsystem<ShipSystem>();
    // Without ships or a player the own figures cannot be read, so the page falls back to what the
    // info holds.
    if (!ships || !GetSubsystem<PlayerSystem>()) return ShowOtherDetail(info);
    // Must come before AddShipDetail, whose rows add these sums to the player's own values.
    InitEquipmentAbility(ships->ShipEquipment());
    _abilityDetailList.clear();
    AddBattleDetail(info);
    // The groups are listed in the order they are added, which differs from their title numbers:
    // 1, 3, 4, 6, 7, 8, 5, 9, 2.
    _abilityDetailList.push_back(WithLines(Group(3), Power));
    _abilityDetailList.push_back(WithLines(Group(4), Army));
    AddShipDetail();
    _abilityDetailList.push_back(WithLines(Group(7), Defence));
    _abilityDetailList.push_back(WithLines(Group(8), Cruises));
    _abilityDetailList.push_back(WithLines(Group(5), Economy));
    _abilityDetailList.push_back(WithLines(Group(9), Experience));
    AddOtherDetail(info);
    RefreshContent();
}

void PlayerAbilityListUI::ShowOtherDetail(const PlayerMiniInfo& info) {
    HOTFIX(ShowOtherDetail, info);
    // Drops the groups of an earlier call, which would otherwise stay above the new ones.
    _abilityDetailList.clear();
    AddBattleDetail(info);
    AddOtherDetail(info);
    RefreshContent();
}

void PlayerAbilityListUI::AddBattleDetail(const PlayerMiniInfo& info) {
    HOTFIX(AddBattleDetail, info);
    using namespace AbilityPage;
    // The reference points to the entry in the list, so the rows below land there directly. This
    // is the only group that starts unfolded.
    AbilityDetail& group = _abilityDetailList.emplace_back(Group(1, true));
    group.AddAbility(LabelKey(1), info.battleCount);
    group.AddAbility(LabelKey(2), info.attackWinCount);
    group.AddAbility(LabelKey(3), info.attackLoseCount);
    group.AddAbility(LabelKey(4), info.defenceWinCount);
    group.AddAbility(LabelKey(5), info.defenceLoseCount);
    // The rate is a fraction written as a percentage without decimals, so 0.5 reads as 50 percent.
    group.AddAbility(LabelKey(6), Core::Format("{0:p0}", info.winRate));
    group.AddAbility(LabelKey(7), info.killedShipCount);
    group.AddAbility(LabelKey(9), info.beKilledShipCount);
    group.AddAbility(LabelKey(10), info.beDamagedShipCount);
    group.AddAbility(LabelKey(11), info.repairShipCount);
    group.AddAbility(LabelKey(13), info.killAliensCount);
}

void PlayerAbilityListUI::AddShipDetail() {
    HOTFIX(AddShipDetail);
    using namespace AbilityPage;
    AbilityDetail group = Group(6);
    // The outer loop runs over the ship types, so all rows of battleships come first, then those
    // of destroyers, carriers and submarines.
    for (std::size_t column = 0; column < std::size(ShipTypes); ++column) {
        for (const auto& [type, kind, labels] : Ships) {
            // eAntidetect has the labels 0, 0, 0 and 82, so only submarines get that row.
            if (labels[column] == 0) continue;
            // For example, eDetect in the first column has label 42 and shows the integer value
            // for target 4 plus its parts, without the value for target 0.
            group.AddAbility(LabelKey(labels[column]),
                             kind == ShipLine::Fraction
                                 ? ShipAbilityString(type, ShipTypes[column], true)
                                 : ShipAbilityIntString(type, ShipTypes[column], kind == ShipLine::Whole));
        }
    }
    // The lines for all ships join the same group, after the blocks of the single types.
    _abilityDetailList.push_back(WithLines(std::move(group), AllShips));
}

void PlayerAbilityListUI::AddOtherDetail(const PlayerMiniInfo& info) {
    HOTFIX(AddOtherDetail, info);
    using namespace AbilityPage;
    AbilityDetail& group = _abilityDetailList.emplace_back(Group(2));
    group.AddAbility(LabelKey(14), info.resourceCollention);
    group.AddAbility(LabelKey(15), info.transactionFood);
    group.AddAbility(LabelKey(16), info.transactionMetal);
    group.AddAbility(LabelKey(17), info.transactionOil);
    group.AddAbility(LabelKey(18), info.transactionUranium);
    group.AddAbility(LabelKey(19), info.guildHelpCount);
}

void PlayerAbilityListUI::RefreshContent() {
    HOTFIX(RefreshContent);
    // Each entry goes to the Init of its view, which keeps a copy, so clearing the list later does
    // not disturb the views.
    _groups.Show(*ListItemTemplate, _abilityDetailList, &PlayerAbilityDetailUI::Init);
}

// The fitted parts.

void PlayerAbilityListUI::InitEquipmentAbility(const ShipEquipment& equipment) {
    HOTFIX(InitEquipmentAbility, equipment);
    // AddEquipmentAbility adds to what is there, so opening the page twice without clearing would
    // double the sums. Clearing before the early return also leaves no old sums when the military
    // subsystem is missing.
    ClearEquipmentAbilityDict();
    const auto* const military = GetSubsystem<MilitarySystem>();
    if (!military) return;
    // An id without a row in the ability table is skipped, and one that occurs several times is
    // added each time. The ship type is stored as an int, as GetEquipmentAbility is asked with the
    // int constants of ShipTypes.
    for (const auto& [shipType, parts] : equipment.GetAllShipEquipmentInfo())
        for (const int id : AbilityPage::AbilitiesOf(*parts, *military))
            if (const auto* const ability = TableManager::AbilitySettings::Get(id))
                AddEquipmentAbility(int(shipType), ability->Type, ability->ValueQuality1);
}

void PlayerAbilityListUI::ClearEquipmentAbilityDict() {
    HOTFIX(ClearEquipmentAbilityDict);
    _equipmentAbilityDict.clear();
}

void PlayerAbilityListUI::AddEquipmentAbility(int shipType, int abilityType, float value) {
    HOTFIX(AddEquipmentAbility, shipType, abilityType, value);
    // A missing entry starts at 0, so two parts that give 0.10 and 0.05 of the same ability leave
    // 0.15.
    _equipmentAbilityDict[shipType][abilityType] += value;
}

float PlayerAbilityListUI::GetEquipmentAbility(int shipType, int abilityType) const {
    HOTFIX(GetEquipmentAbility, shipType, abilityType);
    // The lookup uses find and contains, so asking never creates an entry; a ship type or ability
    // that no part serves gives 0.
    const auto sums = _equipmentAbilityDict.find(shipType);
    return sums != _equipmentAbilityDict.end() && sums->second.contains(abilityType) ? sums->second.at(abilityType) : 0;
}

// The texts of values.

std::string PlayerAbilityListUI::playerAbilityString(int type, int target, bool addTargetTypeZero) {
    HOTFIX_STATIC(PlayerAbilityListUI, playerAbilityString, type, target, addTargetTypeZero);
    using namespace AbilityPage;
    return ValueText(type, AttributeOf(&PlayerSystem::GetAbilityValue, type, target, addTargetTypeZero), target);
}

std::string PlayerAbilityListUI::playerAbilityIntString(int type, int target, bool addTargetTypeZero) {
    HOTFIX_STATIC(PlayerAbilityListUI, playerAbilityIntString, type, target, addTargetTypeZero);
    using namespace AbilityPage;
    // The addition is done on whole numbers; the float is made only for ValueText.
    const int value = AttributeOf(&PlayerSystem::GetAbilityIntValue, type, target, addTargetTypeZero);
    return ValueText(type, float(value), target);
}

std::string PlayerAbilityListUI::playerAbilityLongString(int type, int target, bool addTargetTypeZero) {
    HOTFIX_STATIC(PlayerAbilityListUI, playerAbilityLongString, type, target, addTargetTypeZero);
    // ValueText is avoided here because it takes a float, which cannot hold every whole number
    // above 16,777,216. Large amounts would lose their last digits.
    return ORVUtility::ConvertIntToStringWithCommas(
        AbilityPage::AttributeOf(&PlayerSystem::GetAbilityLongValue, type, target, addTargetTypeZero));
}

std::string PlayerAbilityListUI::playerAbilityString(int type, int type2) {
    HOTFIX_STATIC(PlayerAbilityListUI, playerAbilityString, type, type2);
    using namespace AbilityPage;
    // Both abilities are read for target 0, and the sum is written in the format of the first
    // type, so the two must share a unit.
    const auto valueOf = [](int ability) { return AttributeOf(&PlayerSystem::GetAbilityValue, ability, 0, false); };
    return ValueText(type, valueOf(type) + valueOf(type2), 0);
}

std::string PlayerAbilityListUI::ShipAbilityString(int type, int shipType, bool addTargetTypeZero) const {
    HOTFIX(ShipAbilityString, type, shipType, addTargetTypeZero);
    using namespace AbilityPage;
    // With 0.20 for the ship type, 0.05 for target 0 and 0.10 from parts, the row shows 0.35;
    // without addTargetTypeZero it shows 0.30.
    const float own = AttributeOf(&PlayerSystem::GetAbilityValue, type, shipType, addTargetTypeZero);
    return ValueText(type, own + GetEquipmentAbility(shipType, type), shipType);
}

std::string PlayerAbilityListUI::ShipAbilityIntString(int type, int shipType, bool addTargetTypeZero) const {
    HOTFIX(ShipAbilityIntString, type, shipType, addTargetTypeZero);
    using namespace AbilityPage;
    const int own = AttributeOf(&PlayerSystem::GetAbilityIntValue, type, shipType, addTargetTypeZero);
    // The parts' sum is cut toward zero as a whole, not part by part: 2.5 and 2.7 make 5.2 and
    // count as 5, so an own value of 10 becomes 15.
    return ValueText(type, float(own) + std::trunc(GetEquipmentAbility(shipType, type)), shipType);
}
