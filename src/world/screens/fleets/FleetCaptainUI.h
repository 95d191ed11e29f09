#pragma once

#include <memory>

#include "engine/object/Callback.h"
#include "engine/object/Component.h"
#include "engine/template/Field.h"

class Captain;
class UITextHandler;
namespace Engine {
class Button;
class Image;
}  // namespace Engine

/// A button with a captain's name.
class FleetCaptainUI : public Engine::Component {
public:
    /// Takes what the button was set up with.
    using ClickAction = Engine::Callback<void(const std::shared_ptr<Captain>& captain, int index)>;

    void Init(std::shared_ptr<Captain> captain, int index, bool isActive, ClickAction onClick);
    /// Null for an empty place.
    void RefreshCaptain(const std::shared_ptr<Captain>& captain);
    void OnButtonClick();

private:
    Engine::Field<Engine::Image> CaptainFrame{this, "CaptainFrame"};  ///< in the colour of his quality
    Engine::Field<UITextHandler> CaptainName{this, "CaptainName"};
    Engine::Field<Engine::Button> SelectButton{this, "SelectButton"};

    std::shared_ptr<Captain> _captain;
    int _index = 0;
    ClickAction _onClick;
};
