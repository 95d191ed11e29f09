#pragma once

#include "engine/object/Component.h"
#include "engine/template/Field.h"
#include "protocol/messages/Forward.h"

class LanguageSwitcher;
class SpriteSwitcher;

namespace Engine {
class Image;
class Text;
}  // namespace Engine

/// A stack of ships in a list of troops.
class TroopListItem : public Engine::Component {
public:
    void Set(const Wire::ShipInfo& ships);

private:
    Engine::Field<Engine::Image> Icon{this, "Icon"};
    Engine::Field<SpriteSwitcher> Type{this, "Type"};  ///< by the ship's type, from 0
    Engine::Field<LanguageSwitcher> TroopName{this, "TroopName", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Text> TroopCount{this, "TroopCount"};
    Engine::Field<Engine::Text> TroopLevel{this, "TroopLevel"};

    int _shipId = 0;
};
