#pragma once

#include <list>

#include "core/types/Stopwatch.h"
#include "engine/loop/Routine.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "world/scene/tiles/HeldEffect.h"
#include "world/weapons/WorldMapWeaponTarget.h"

/// Shows the strikes of war weapons on the map. The camera of the player who has fired shakes with some of them.
class WorldMapWeaponDisplayController : public BaseComponent {
public:
    Engine::Field<float> checkInterval{this, "checkInterval"};  ///< seconds between two looks at what is over
    Engine::Field<Engine::SceneObject> root{this, "root"};      ///< of the effects

    /// Ends when the effects of all weapons are loaded, or known to be missing.
    static Engine::Routine Initialize();

    void OnStart() override;
    void OnEnabled() override;
    void OnFrame() override;

protected:
    void OnDisableFromBase() override { _list.clear(); }

private:
    /// One strike.
    struct DisplayObj : Engine::Tracked {
        explicit DisplayObj(const WorldMapWeaponTarget& info) : _info(info) {}
        ~DisplayObj() override { _effect.Clear(); }

        void Display(Engine::SceneObject* root);
        /// Shakes the camera when the time for it has come, once.
        void CheckHitTime();
        bool IsOverTime() const;

        WorldMapWeaponTarget _info;
        HeldEffect _effect;
        Core::Stopwatch _timer;
        bool _effectFinished = false;
        bool _hit = false;  ///< the moment of the hit has passed
    };

    void OnUsedWeapon(const WorldMapWeaponUseOnMapEvent& event);

    std::list<DisplayObj> _list;  ///< the oldest first
    Core::Stopwatch timer;        ///< since the last look
};
