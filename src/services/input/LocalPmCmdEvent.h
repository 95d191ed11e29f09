#pragma once

#include <string>
#include <utility>
#include <vector>

#include "events/bus/EventBase.h"

/// A developer typed a command that this client carries out by itself. The event bears the command as its tag.
class LocalPmCmdEvent : public CommonUtility::EventSystem::EventBase<LocalPmCmdEvent> {
public:
    std::string cmdKey;
    std::vector<std::string> paramList;

    static CommonUtility::EventSystem::Counted<LocalPmCmdEvent> Allocate(std::string cmdKey,
                                                                         std::vector<std::string> paramList) {
        auto event = EventBase::Allocate();
        event->SetEventTag(cmdKey);
        event->cmdKey = std::move(cmdKey);
        event->paramList = std::move(paramList);
        return event;
    }
};
