/*
 * Ties the columns of the table of expected server errors to its row fields, with no tests on
 * their values.
 */
#include "tables/player/ExpectedErrorSettings.h"

namespace TableManager {

ExpectedErrorSettings::ExpectedErrorSettings()
    : Table("ExpectedError.bytes", {{"ExpectedErrorID", &Row::ExpectedErrorID},
                                    {"HandleType", &Row::HandleType},
                                    {"MsgType", &Row::MsgType},
                                    {"ErrorCode", &Row::ErrorCode}}) {}

}  // namespace TableManager
