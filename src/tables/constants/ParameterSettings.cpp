/*
 * Reads the Parameter table and offers its rows as one object of typed constants. The object is
 * built by row id on demand and dropped by the reload hook.
 */
#include "tables/constants/ParameterSettings.h"

#include "core/log/Debug.h"
#include "tables/constants/ParameterSettingRemap.h"

namespace TableManager {

ParameterSettings::ParameterSettings()
    : Table("Parameter.bytes", {{"ParameterID", &Row::ParameterID},
                                {"KeyName", &Row::KeyName},
                                {"Format", &Row::Format},
                                {"Value1", &Row::Value1}}) {}

const ParameterSettingRemap& ParameterSettings::SingleSetting() {
    try {
        // The build runs inside Get, so a bad row surfaces here, where it is logged before the
        // caller gets the exception.
        return GetInstance()._singleSetting.Get([] { return ParameterSettingRemap(ConstantsBy::RowId); });
    } catch (const std::exception&) {
        CommonUtility::Debug::LogError("Parameter.xlsx happened error !!!");
        throw;
    }
}

}  // namespace TableManager
