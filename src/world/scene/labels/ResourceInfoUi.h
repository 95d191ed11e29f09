#pragma once

#include "engine/template/Field.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine
class WeaponBuffDisplayOnObject;

/// The label of a resource field on the world map.
class ResourceInfoUi : public Engine::Component {
public:
    Engine::Field<Engine::Image> bgImage{this, "bgImage"};
    Engine::Field<Engine::Text> levelText{this, "levelText"};
    Engine::Field<WeaponBuffDisplayOnObject> buffDisplayOnObject{this, "buffDisplayOnObject",
                                                                 Engine::Unset::StaysEmpty};
};
