#pragma once

#include "engine/assets/Asset.h"
#include "engine/template/Field.h"

class UITextHandler;
namespace Engine {
class Image;
}

/// The flag over a place that somebody holds.
class CampFlag : public Engine::Component {
public:
    Engine::Field<Engine::Image> flagImage{this, "flagImage"};
    Engine::Field<UITextHandler> numText{this, "numText"};
    Engine::Field<Engine::SceneObject> icon{this, "icon", Engine::Unset::StaysEmpty};
};

/// The colours of flags, by what their owners are to the player.
class CampFlagColorConfig : public Engine::Asset, public Engine::FieldOwner {
public:
    Engine::Field<Engine::Color> myColor{this, "myColor"};
    Engine::Field<Engine::Color> myGuildColor{this, "myGuildColor"};
    Engine::Field<Engine::Color> friendColor{this, "friendColor"};
    Engine::Field<Engine::Color> allianceColor{this, "allianceColor"};
    Engine::Field<Engine::Color> enemyColor{this, "enemyColor"};
    Engine::Field<Engine::Color> otherColor{this, "otherColor"};
};
