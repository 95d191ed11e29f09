#pragma once

#include "ui/hints/HintManager.h"
#include "ui/windows/UIRootHandler.h"

/// The window over which hints float.
class HintUi : public Utility::UI::UIRootHandler {
public:
    void OnHintMessageRequest(HintType hintType, const std::string& msg, const HintManager::Parameters& param);
};
