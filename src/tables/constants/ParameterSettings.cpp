#include "tables/constants/ParameterSettings.h"

namespace TableManager {

ParameterSettings::ParameterSettings()
    : Table("Parameter.bytes", {{"ParameterID", &Row::ParameterID},
                                {"KeyName", &Row::KeyName},
                                {"Format", &Row::Format},
                                {"Value1", &Row::Value1}}) {}

}  // namespace TableManager
