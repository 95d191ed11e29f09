#pragma once

#include "engine/loop/Routine.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

/// Shows the strikes of war weapons on the map. It is not built yet, and shows none.
class WorldMapWeaponDisplayController : public BaseComponent {
public:
    Engine::Field<float> checkInterval{this, "checkInterval"};  ///< seconds between two looks at what is over
    Engine::Field<Engine::SceneObject> root{this, "root"};      ///< of the effects

    /// Ends when the effects of all weapons are loaded.
    static Engine::Routine Initialize() { co_return; }
};
