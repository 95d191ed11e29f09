/*
 * Declares the button that shows, for one kind of login, how the player's account stands to it.
 * Refresh is the only way in from outside; the private methods take a binding profile for logging
 * in or for binding, and put up a state text, its colour and an account name. Texts are held as
 * keys.
 */
#pragma once

#include <string>

#include "account/sdk/OrvSdkRecords.h"
#include "engine/object/Component.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "services/localisation/LanguageSwitcher.h"

// Declared only, so that this header does not need that of the panel. Code that uses the panel's
// members has to include it.
class ThirdPartySelectPanel;

/// One kind of account in the panel.
class ThirdPartySelectButton : public Engine::Component {
public:
    /// Shows how the player's account stands to this kind.
    void Refresh();

    Engine::Field<OrvSdk::ORVLoginType> loginType{this, "loginType"};

private:
    void ShowForLogin(const OrvSdk::ORVUserBindingProfile* binding);
    void ShowForBind(const OrvSdk::ORVUserBindingProfile* binding);
    // Takes the key of a text, not words that are ready to show.
    void ShowState(const std::string& key, const Engine::Color& color);
    /// Nothing for an empty name.
    void ShowAccount(const std::string& name);

    // Marked as one that may stay unset, unlike the other parts, so it has to be tested before
    // use.
    Engine::Field<ThirdPartySelectPanel> panel{this, "panel", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Button> btn{this, "btn"};
    Engine::Field<LanguageSwitcher> nameText{this, "nameText"};
    Engine::Field<LanguageSwitcher> stateText{this, "stateText"};
    Engine::Field<Engine::Text> accountText{this, "accountText"};
    Engine::Field<Engine::Color> loginColor{this, "loginColor", Engine::Color::White()};
    Engine::Field<Engine::Color> bindColor{this, "bindColor", Engine::Color::White()};
    Engine::Field<Engine::Color> unbindColor{this, "unbindColor", Engine::Color::White()};
    // Keys of texts.
    Engine::Field<std::string> loginTypeString{this, "loginTypeString"};
    Engine::Field<std::string> bindTypeString{this, "bindTypeString"};
    Engine::Field<std::string> loginString{this, "loginString"};
    Engine::Field<std::string> bindString{this, "bindString"};
    Engine::Field<std::string> unbindString{this, "unbindString"};
};
