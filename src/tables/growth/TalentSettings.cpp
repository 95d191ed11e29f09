/*
 * Loads the talents, their conditions and their levels, and derives what the talent tree needs:
 * the cell of each talent, the lines between talents and the talents that strengthen a type of
 * ship. These results are built on request from rows of one or more tables and kept for later
 * calls. Conditions and levels are tied to their talent by id, talent × 100 + slot or level.
 */
#include "tables/growth/TalentSettings.h"

#include "tables/RowGroups.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/base/TechLevelSettings.h"
#include "tables/growth/BuildTree.h"
#include "tables/items/AbilitySettings.h"

namespace TableManager {

namespace {

// The location is one number for the whole tree; together with the column count it gives the row
// and column.
TreeCell CellOf(const TalentSetting& talent) {
    return {talent.TalentLocation, TalentSettings::s_talentColumnCount};
}

TreeLines DrawTalentLines() {
    TreeLines lines;
    // Each line runs from a prerequisite to the talent that needs it. A condition whose talent
    // does not exist draws nothing. All lines go into group 0, the group that GetHorizontalDict
    // and GetVerticalDict read.
    for (const TalentSetting& talent : TalentSettings::GetAll())
        for (const auto* const condition : TalentConditionSettings::GetPrerequisites(talent.TalentID))
            if (const TalentSetting* const parent = TalentSettings::Get(condition->TalentID))
                lines.Add(0, {parent->TalentID, CellOf(*parent)}, {talent.TalentID, CellOf(talent)});
    return lines;
}

}  // namespace

TalentSettings::TalentSettings()
    : Table("Talent.bytes", {{"TalentID", &Row::TalentID},
                             {"Name", &Row::Name, TextKey},
                             {"TalentLocation", &Row::TalentLocation},
                             {"MultipleCondition", &Row::MultipleCondition},
                             {"IconResources", &Row::IconResources, IconResourcesSettings::Has},
                             {"AbilityIcon", &Row::AbilityIcon},
                             {"Info", &Row::Info, TextKey},
                             {"BasePower", &Row::BasePower}}) {}

const TreeRows<TalentSetting>& TalentSettings::GetLocationDict() {
    return GetInstance()._locations.Get([] {
        TreeRows<TalentSetting> tree;
        // The cells point to the table's rows. Two talents with the same location collide, and
        // PlaceInTree logs the later one and leaves it out.
        for (const TalentSetting& talent : GetAll()) PlaceInTree(tree, talent, talent.TalentID, CellOf(talent));
        return tree;
    });
}

const TreeLines& TalentSettings::Lines() {
    // The template arguments name the tables that DrawTalentLines reads, so a further table read
    // there belongs in this list too.
    return GetInstance()._lines.Get<TalentSettings, TalentConditionSettings>(DrawTalentLines);
}

const TreeLines::Joined* TalentSettings::GetParentDirection(int talentID) {
    return FindIn(Lines().parents, talentID);
}

const TreeLines::Joined* TalentSettings::GetChildDirection(int talentID) {
    return FindIn(Lines().children, talentID);
}

const TreeLines::Crossed& TalentSettings::GetHorizontalDict() {
    // The method returns a reference, so an empty static map stands in when there is no group 0.
    static const TreeLines::Crossed none;
    const TreeLines::Group* group = FindIn(Lines().groups, 0);
    return group ? group->horizontal : none;
}

const TreeLines::Crossed& TalentSettings::GetVerticalDict() {
    static const TreeLines::Crossed none;
    const TreeLines::Group* group = FindIn(Lines().groups, 0);
    return group ? group->vertical : none;
}

const std::vector<int>* TalentSettings::GetShipRelationTalent(int shipType) {
    return FindIn(GetAllShipRelationTalent(), shipType);
}

const ShipRelation& TalentSettings::GetAllShipRelationTalent() {
    // Just the first level of a talent decides: talent 7 is judged by the ability of level row
    // 701. The lookup passes through three tables, and all three are named here.
    return GetInstance()._shipRelation.Get<TalentSettings, TalentLevelSettings, AbilitySettings>(
        [] { return RelateToShips<TalentSettings, TalentLevelSettings>(&TalentSetting::TalentID); });
}

TalentConditionSettings::TalentConditionSettings()
    : Table("TalentCondition.bytes",
            {{"TalentConditionID", &Row::TalentConditionID,
              [](const Row& row) { return TalentSettings::Has(OwnerOf(row.TalentConditionID)); }},
             {"TalentID", &Row::TalentID, TalentSettings::Has},
             {"Value1", &Row::Value1}}) {}

// Collects the condition rows of a talent once and keeps the list, with the lock guarding the
// shared map.
const std::vector<const TalentConditionSetting*>& TalentConditionSettings::GetCondition(int talentId) {
    static const std::vector<const TalentConditionSetting*> none;
    TalentConditionSettings& table = GetInstance();
    // This comes before the map is touched; otherwise an empty list would be stored for the talent
    // and returned by later calls.
    if (!table.IsLoaded()) return none;
    const std::lock_guard guard(table._lock);
    const auto [conditions, isNew] = table._conditions.try_emplace(talentId);
    // A talent already in the map skips the loop, even if its list is empty. A missing slot is
    // passed over and the search goes on to the last one.
    for (int slot = 1; isNew && slot <= TalentSettings::s_talentColumnCount; ++slot)
        if (const Row* condition = Get(talentId * 100 + slot)) conditions->second.push_back(condition);
    return conditions->second;
}

// Unlike GetCondition, this stops at the first missing slot, so rows behind a gap are not read.
// Rows with TalentID 0 name no talent and are left out, but do not end the search. The list is
// made anew at each call, without the lock or the kept lists.
std::vector<const TalentConditionSetting*> TalentConditionSettings::GetPrerequisites(int talentId) {
    std::vector<const Row*> prerequisites;
    for (int slot = 1; slot <= TalentSettings::s_talentColumnCount; ++slot) {
        const Row* const condition = Get(talentId * 100 + slot);
        if (!condition) break;
        if (condition->TalentID != 0) prerequisites.push_back(condition);
    }
    return prerequisites;
}

TalentLevelSettings::TalentLevelSettings()
    : Table("TalentLevel.bytes", {{"TalentLevelID", &Row::TalentLevelID,
                                   [](const Row& row) { return TalentSettings::Has(OwnerOf(row.TalentLevelID)); }},
                                  {"Level", &Row::Level},
                                  {"Ability", &Row::Ability, AbilitySettings::Has},
                                  {"UnlockID", &Row::UnlockID, UnlockSettings::Has},
                                  {"BasePower", &Row::BasePower}}) {}

void TalentLevelSettings::OnReload() {
    // Groups the levels by talent, so that rows 701 and 702 both go to talent 7.
    _byTalent.Rebuild(GetAll(), [](const Row& row) { return OwnerOf(row.TalentLevelID); });
}

int TalentLevelSettings::GetMaxLevel(int id) {
    const RowList<Row> levels = GetInstance()._byTalent.Find(id);
    // This is the number of level rows, which equals the highest level only when they run from 1
    // without a gap: rows 701 and 703 give 2.
    return levels ? int(levels->size()) : 0;
}

const std::vector<const AbilitySetting*>& TalentLevelSetting::GetAbilitySettingList() const {
    // The list holds one ability at most. A missing one is logged while the list is built and
    // leaves it empty, so callers must not assume a first element.
    return _abilities.Get<AbilitySettings>([this] {
        std::vector<const AbilitySetting*> abilities;
        if (const AbilitySetting* ability = AbilitySettings::Get(Ability))
            abilities.push_back(ability);
        else
            LogMissing("ability id: {0} , not in Ability.xlsx", Ability, CommonUtility::LogTag::Designer);
        return abilities;
    });
}

const UnlockSetting* TalentLevelSetting::UnlockSetting() const {
    return _unlock.Find(UnlockSettings::Get, UnlockID);
}

bool TalentLevelSetting::IsShowInfo() const {
    return UnlocksSomething(UnlockID, Ability);
}

}  // namespace TableManager
