#pragma once

#include <string>

#include "tables/Table.h"

namespace TableManager {

/// How a result code of the server is shown.
class ExpectedErrorSetting : public Tavrin::Table::TableRowParser {
public:
    int ExpectedErrorID = 0;
    int HandleType = 0;
    std::string MsgType;    ///< the name of the message type to which the row applies
    std::string ErrorCode;  ///< the name of the result code to which the row applies
};

class ExpectedErrorSettings : public Table<ExpectedErrorSettings, ExpectedErrorSetting> {
public:
    ExpectedErrorSettings();
};

}  // namespace TableManager
