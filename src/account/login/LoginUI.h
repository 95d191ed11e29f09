#pragma once

#include <string>

#include "ui/windows/UIRootHandler.h"

/// The login screen.
class LoginUI : public Utility::UI::UIRootHandler {
public:
    /// There is no way to log in yet; the log says so.
    void LoginByEMail(const std::string& email, const std::string& password);
};
