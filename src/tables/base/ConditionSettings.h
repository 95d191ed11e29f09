#pragma once

#include <string>

#include "tables/RowGroups.h"
#include "tables/Table.h"

namespace TableManager {

/// One condition of a group.
class ConditionSetting : public Tavrin::Table::TableRowParser {
public:
    int ConditionID = 0;
    int Type = 0;    ///< the condition kind, an EConditionType value
    int Value1 = 0;  ///< first parameter of the condition, read according to Type
    int Value2 = 0;  ///< second parameter of the condition, read according to Type
};

class ConditionSettings : public Table<ConditionSettings, ConditionSetting> {
public:
    ConditionSettings();

    /// The conditions of a group, without the rows that state none. Null for an unknown group.
    static RowList<ConditionSetting> GetConditionByOtherId(int id) { return GetInstance()._groups.Find(id); }
    static bool HasGroup(int id) { return GetConditionByOtherId(id) != nullptr; }

private:
    void OnReload() override;

    RowGroups<ConditionSetting> _groups;
};

/// Whether a condition of this kind may have this first value: false for the id of a row that does not exist. Both
/// tables of conditions hold it to that.
bool ConditionMayName(int type, int value1);

/// What the player sees of an approaching fleet at which building level.
class DetectSetting : public Tavrin::Table::TableRowParser {
public:
    int DetectID = 0;
    int AtkLevel = 0;  ///< lowest alert-building level at which the information is revealed at all
    int AtkType = 0;   ///< lowest alert-building level at which the information is revealed exactly
    int DefLevel = 0;
    int DefType = 0;
    int Count = 0;
    std::string Text;
};

class DetectSettings : public Table<DetectSettings, DetectSetting> {
public:
    DetectSettings();
};

}  // namespace TableManager
