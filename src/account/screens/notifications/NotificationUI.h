#pragma once

#include <string>

#include "ui/windows/UIRootHandler.h"

namespace Engine {
class Button;
class Image;
class Text;
}  // namespace Engine

/// A banner that announces a gift.
class NotificationUI : public Utility::UI::UIRootHandler {
public:
    using Action = Engine::Callback<void()>;

    /// Each action that is given has a button, which does nothing else. Without any, a tap anywhere hides the window.
    static void ShowSpecialGift(const std::string& title, const std::string& top, const std::string& bottom,
                                const Action& onConfirm, const Action& onCancel);

private:
    void BindButtons(const Action& onConfirm, const Action& onCancel);

    Engine::Field<Engine::Text> bannerText{this, "bannerText"};
    Engine::Field<Engine::Button> mask{this, "mask"};
    Engine::Field<Engine::Button> confirmButton{this, "confirmButton"};
    Engine::Field<Engine::Button> cancelButton{this, "cancelButton"};
    Engine::Field<Engine::SceneObject> specialGiftFiller{this, "specialGiftFiller"};
    Engine::Field<Engine::Image> specialGiftImg{this, "specialGiftImg"};
    Engine::Field<Engine::Text> specialGiftTop{this, "specialGiftTop"};
    Engine::Field<Engine::Text> specialGiftButtom{this, "specialGiftButtom"};
    Engine::Field<Engine::SceneObject> resourcesList{this, "resourcesList"};
};
