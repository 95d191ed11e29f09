#pragma once

#include "engine/template/Field.h"

class UITextHandler;
namespace Engine {
class Image;
}

/// The flag over a field where somebody gathers.
class CampFlag : public Engine::Component {
public:
    Engine::Field<Engine::Image> flagImage{this, "flagImage"};
    Engine::Field<UITextHandler> numText{this, "numText"};
    Engine::Field<Engine::SceneObject> icon{this, "icon", Engine::Unset::StaysEmpty};
};
