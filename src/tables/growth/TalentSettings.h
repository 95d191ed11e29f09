#pragma once

#include <map>
#include <mutex>
#include <string>
#include <vector>

#include "tables/Kept.h"
#include "tables/RowGroups.h"
#include "tables/RowReference.h"
#include "tables/Snapshot.h"
#include "tables/Table.h"
#include "tables/growth/Tree.h"

namespace TableManager {

class AbilitySetting;
class UnlockSetting;

class TalentSetting : public Tavrin::Table::TableRowParser {
public:
    int TalentID = 0;
    std::string Name;           ///< text key of the talent's name
    int TalentLocation = 0;     ///< the talent's cell in the tree grid, counted from 1
    int MultipleCondition = 0;  ///< how many of the prerequisites must be met; below 1 all of them
    int IconResources = 0;
    int AbilityIcon = 0;  ///< number of the ability picture shown on the talent's tree item
    std::string Info;     ///< text key of the talent's description
    int BasePower = 0;

    /// Empty when there is no such icon.
    std::string IconResourcePath() const { return _icon.Path(IconResources); }

private:
    TreeIcon _icon;
};

class TalentSettings : public Table<TalentSettings, TalentSetting> {
public:
    static constexpr int s_talentColumnCount = 7;  ///< of the tree's grid, and the most talents that one can require

    TalentSettings();

    /// The talents by row and column.
    static const TreeRows<TalentSetting>& GetLocationDict();

    // The lines of the tree, from each talent to those that it requires. They are made once: a reload changes them no
    // more.

    /// By column of the talent, the columns of those in the row above that it requires. Null when there are none.
    static const TreeLines::Joined* GetParentDirection(int talentID);
    /// By column of the talent, the columns of those in the row below that require it. Null when there are none.
    static const TreeLines::Joined* GetChildDirection(int talentID);
    static const TreeLines::Crossed& GetHorizontalDict();
    static const TreeLines::Crossed& GetVerticalDict();

    /// Null when there are none.
    static const std::vector<int>* GetShipRelationTalent(int shipType);
    static const ShipRelation& GetAllShipRelationTalent();

private:
    void OnReload() override { _locations.Drop(); }
    static const TreeLines& Lines();

    Snapshot<TreeRows<TalentSetting>> _locations;
    Kept<TreeLines> _lines;
    Kept<ShipRelation> _shipRelation;
};

/// Another talent that a talent needs.
class TalentConditionSetting : public Tavrin::Table::TableRowParser {
public:
    int TalentConditionID = 0;  ///< talent id × 100 + slot, the slot running from 1
    int TalentID = 0;           ///< the talent that must have been learnt first
    int Value1 = 0;             ///< the level that talent must have reached
};

class TalentConditionSettings : public Table<TalentConditionSettings, TalentConditionSetting> {
public:
    TalentConditionSettings();

    /// What a talent requires, in the order of the slots. A list stays as it was when the talent was first asked for.
    static const std::vector<const TalentConditionSetting*>& GetCondition(int talentId);
    /// Those that the player must meet: a missing slot ends them, and a slot without a talent requires nothing.
    static std::vector<const TalentConditionSetting*> GetPrerequisites(int talentId);

private:
    std::mutex _lock;
    std::map<int, std::vector<const TalentConditionSetting*>> _conditions;
};

/// One level of a talent.
class TalentLevelSetting : public Tavrin::Table::TableRowParser {
public:
    int TalentLevelID = 0;  ///< talent id × 100 + level
    int Level = 0;
    int Ability = 0;    ///< Ability id that the level grants
    int UnlockID = 0;   ///< Unlock id of the feature (a war weapon) that the level unlocks
    int BasePower = 0;  ///< the level's power value

    /// The ability that the level grants, or an empty list.
    const std::vector<const AbilitySetting*>& GetAbilitySettingList() const;
    /// Null when the level unlocks nothing.
    const TableManager::UnlockSetting* UnlockSetting() const;
    /// Whether the level has something to show in a window of its own.
    bool IsShowInfo() const;

private:
    Kept<std::vector<const AbilitySetting*>> _abilities;
    RowReference<TableManager::UnlockSetting> _unlock;
};

class TalentLevelSettings : public Table<TalentLevelSettings, TalentLevelSetting> {
public:
    TalentLevelSettings();

    /// The number of levels that a talent has.
    static int GetMaxLevel(int id);

private:
    void OnReload() override;

    RowGroups<TalentLevelSetting> _byTalent;
};

}  // namespace TableManager
