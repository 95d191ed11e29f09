#include "tables/base/ConditionSettings.h"

namespace TableManager {

ConditionSettings::ConditionSettings()
    : Table("Condition.bytes", {{"ConditionID", &Row::ConditionID},
                                {"Type", &Row::Type},
                                {"Value1", &Row::Value1},
                                {"Value2", &Row::Value2}}) {}

void ConditionSettings::OnReload() {
    _groups.Rebuild(
        GetAll(), [](const Row& row) { return OwnerOf(row.ConditionID); },
        [](const Row& row) { return row.Type != 0; });
}

DetectSettings::DetectSettings()
    : Table("Detect.bytes", {{"DetectID", &Row::DetectID},
                             {"AtkLevel", &Row::AtkLevel},
                             {"AtkType", &Row::AtkType},
                             {"DefLevel", &Row::DefLevel},
                             {"DefType", &Row::DefType},
                             {"Count", &Row::Count},
                             {"Text", &Row::Text}}) {}

}  // namespace TableManager
