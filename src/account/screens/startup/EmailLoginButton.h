#pragma once

#include <cstdint>
#include <string>

#include "account/screens/login/LoginUI.h"
#include "engine/template/Field.h"
#include "engine/ui/Text.h"

/// Logs in with an account that comes with the scene; for developers.
class EmailLoginButton : public Engine::Component {
public:
    void OnClick();
    /// Writes the caption: its number among its siblings and the name of the account.
    void initializeData();

    void OnStart() override;

private:
    Engine::Field<std::string> title{this, "title"};
    Engine::Field<std::string> tagName{this, "tagName"};
    Engine::Field<std::string> email{this, "email"};
    Engine::Field<std::string> password{this, "password"};
    Engine::Field<Engine::Text> text{this, "text"};
    Engine::Field<LoginUI> loginUi{this, "loginUi", Engine::Unset::StaysEmpty};
};
