/*
 * Holds the widgets of a port's label as public fields, without methods, so the code that owns the
 * label fills them.
 */
#pragma once

#include "engine/template/Field.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine
class UITextHandler;
class WeaponBuffDisplayOnObject;

/// The label of a port on the world map.
class CapitalInfoUi : public Engine::Component {
public:
    Engine::Field<Engine::Text> nameText{this, "nameText"};
    Engine::Field<Engine::Image> bgImage{this, "bgImage"};
    Engine::Field<UITextHandler> levelText{this, "levelText"};
    // May be unset in a template, so test it before use.
    Engine::Field<WeaponBuffDisplayOnObject> buffDisplayOnObject{this, "buffDisplayOnObject",
                                                                 Engine::Unset::StaysEmpty};
};
