#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "events/bus/EventBase.h"

/// Cut at each blank. Nothing is trimmed, so words may be empty, and there is at least one.
std::vector<std::string> SplitAtBlanks(std::string_view line);

/// The server has answered a game master's command.
class PmCmdEvent : public CommonUtility::EventSystem::EventBase<PmCmdEvent> {
public:
    int result = 0;           ///< an EErrorCode
    std::string strCallback;  ///< a line for the client, whose first word says what it is about
    std::string strEcho;
    std::vector<std::string> param;  ///< the words of the callback

    static CommonUtility::EventSystem::Counted<PmCmdEvent> Allocate(std::string echo, std::string callback, int result);
};
