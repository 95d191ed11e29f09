/*
 * Holds the two sprites that stand for open and closed, and the controls that show them. The image
 * and the toggle may each stay unset, and `ChangeImage` then works with the other.
 */
#pragma once

#include <memory>

#include "engine/object/Component.h"
#include "engine/template/Field.h"
#include "engine/ui/Image.h"

namespace Engine {
class Toggle;
}

/// Shows whether the console's panel is open.
class PmUiCtrlBtn : public Engine::Component {
public:
    void ChangeImage(bool isOpen);

private:
    Engine::Field<std::shared_ptr<Engine::Sprite>> openedSprite{this, "openedSprite"};
    Engine::Field<std::shared_ptr<Engine::Sprite>> closedSprite{this, "closedSprite"};
    Engine::Field<Engine::Image> btnImage{this, "btnImage", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Toggle> toggle{this, "toggle", Engine::Unset::StaysEmpty};
};
