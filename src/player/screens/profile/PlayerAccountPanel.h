#pragma once

#include <string>

#include "account/sdk/OrvSdkRecords.h"
#include "engine/object/Component.h"
#include "engine/template/Field.h"

class LanguageSwitcher;
class PlayerPortraitIconUI;
class ThirdPartySelectPanel;

namespace Engine {
class Button;
class Text;
}  // namespace Engine

/// The part of the player's profile that shows the account he plays with, and whether it is linked with another.
class PlayerAccountPanel : public Engine::Component {
public:
    /// It follows no change by itself.
    void Refresh();
    void RefreshRealNameState(const OrvSdk::ORVRealNameVerification& verification);

    void OnLoginClick();
    void OnBindClick();
    void OnVerifyRealNameClick();

private:
    struct LoginTypeString : Engine::Record {
        Engine::Field<OrvSdk::ORVLoginType> loginType{this, "loginType"};
        Engine::Field<std::string> loginString{this, "loginString"};  ///< a key
    };

    void ShowLinks(OrvSdk::ORVLoginType signIn, bool isLinked);
    /// False when the template has no text for it.
    bool ShowLoginType(OrvSdk::ORVLoginType signIn);
    void ShowRealName();

    Engine::Field<PlayerPortraitIconUI> playerPortrait{this, "playerPortrait"};
    Engine::Field<Engine::Text> playerName{this, "playerName"};
    Engine::Field<Engine::Text> orvId{this, "orvId"};
    Engine::Field<Engine::SceneObject> unbindText{this, "unbindText"};
    Engine::Field<LanguageSwitcher> loginType{this, "loginType"};
    Engine::Field<LanguageSwitcher> mailText{this, "mailText"};
    Engine::Field<Engine::SceneObject> reward{this, "reward"};
    Engine::Field<Engine::SceneObject> realNameRoot{this, "realNameRoot"};
    Engine::Field<Engine::Text> realNameState{this, "realNameState"};
    Engine::Field<Engine::Button> verifyRealNameBtn{this, "verifyRealNameBtn"};
    Engine::Field<ThirdPartySelectPanel> thirdPartySelectPanel{this, "thirdPartySelectPanel",
                                                               Engine::Unset::StaysEmpty};
    Engine::FieldList<LoginTypeString> loginTypeStrings{this, "loginTypeStrings"};
};
