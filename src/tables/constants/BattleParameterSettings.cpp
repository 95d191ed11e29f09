/*
 * Reads the battle parameter rows and turns them into one typed set of constants, matched by row
 * id rather than by KeyName.
 */
#include "tables/constants/BattleParameterSettings.h"

#include "core/log/Debug.h"
#include "tables/constants/BattleParameterSettingRemap.h"

namespace TableManager {

BattleParameterSettings::BattleParameterSettings()
    : Table("BattleParameter.bytes", {{"ParameterID", &Row::ParameterID},
                                      {"KeyName", &Row::KeyName},
                                      {"Format", &Row::Format},
                                      {"Value1", &Row::Value1},
                                      {"Type", &Row::Type}}) {}

const BattleParameterSettingRemap& BattleParameterSettings::SingleSetting() {
    try {
        return GetInstance()._singleSetting.Get([] { return BattleParameterSettingRemap(ConstantsBy::RowId); });
    } catch (const std::exception&) {
        // The log names the table, then the same exception goes on to the caller; no set of
        // default values stands in for a failed read.
        CommonUtility::Debug::LogError("BattleParameter.xlsx happened error !!!");
        throw;
    }
}

}  // namespace TableManager
