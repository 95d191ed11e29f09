#pragma once

#include "engine/template/Field.h"

class LanguageSwitcher;
class MailData;
class PlayerPortraitIconUI;
class UITextHandler;
namespace Engine {
class Image;
}

/// The report of a transport that has arrived, as both players get it.
class TransportMailUI : public Engine::Component {
public:
    /// A mail without such a report changes nothing.
    void Init(const MailData& mail);

private:
    Engine::Field<LanguageSwitcher> TitleText{this, "TitleText"};
    Engine::Field<Engine::Image> TitleImage{this, "TitleImage"};
    Engine::Field<Engine::Color> ReceiveColor{this, "ReceiveColor"};
    Engine::Field<Engine::Color> SendColor{this, "SendColor"};
    Engine::Field<PlayerPortraitIconUI> HeadIcon{this, "HeadIcon"};
    Engine::Field<UITextHandler> NameText{this, "NameText"};
    Engine::Field<UITextHandler> TimeText{this, "TimeText"};
    /// Of food, metal, oil, uranium and gold; the parent of each is its row.
    Engine::FieldList<UITextHandler> AmountTexts{this, "AmountTexts"};
    Engine::Field<Engine::SceneObject> UnreadObj{this, "UnreadObj"};
};
