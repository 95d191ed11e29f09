#include "tables/constants/BattleParameterSettings.h"

namespace TableManager {

BattleParameterSettings::BattleParameterSettings()
    : Table("BattleParameter.bytes", {{"ParameterID", &Row::ParameterID},
                                      {"KeyName", &Row::KeyName},
                                      {"Format", &Row::Format},
                                      {"Value1", &Row::Value1},
                                      {"Type", &Row::Type}}) {}

}  // namespace TableManager
