#pragma once

#include "engine/template/Field.h"
#include "ui/text/LocationTextUI.h"

class LanguageSwitcher;
class MailData;
class PlayerPortraitIconUI;
namespace Engine {
class Text;
}

/// One of the mails about scouts who came to the player's port, or about his own who failed. The kit's part is
/// `ScoutNews`.
class BeScoutMailUI : public Engine::Component {
public:
    void Init(const MailData& mail);
    void InitScoutFail(const MailData& mail);

private:
    void Refresh(const MailData& mail);

    Engine::Field<LanguageSwitcher> TitleText{this, "TitleText"};
    Engine::Field<LocationTextUI> CoordinateText{this, "CoordinateText"};
    Engine::Field<Engine::Text> TimeText{this, "TimeText"};
    Engine::Field<PlayerPortraitIconUI> PlayerIcon{this, "PlayerIcon"};
    Engine::Field<LanguageSwitcher> ContentText{this, "ContentText"};
    Engine::Field<Engine::SceneObject> UnreadObj{this, "UnreadObj"};
};
