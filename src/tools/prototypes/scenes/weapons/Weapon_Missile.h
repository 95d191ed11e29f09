#pragma once

#include "render/devtools/Weapon_Base.h"

class TheMissleControler;

/// Starts missiles that find their own way.
class Weapon_Missile : public Weapon_Base {
public:
    // Each shows or hides a part of all missiles.
    void OnChangeMissilMeshShowState(bool bShow);
    void OnChangeMissilBurnerEffectShowState(bool bShow);
    void OnChangeMissilSmokeEffectShowState(bool bShow);
    void OnChangeMissilOtherEffectShowState(bool bShow);

    /// Where the missile of this index aims.
    void PlayHitEffect(int index);

protected:
    void ProcessAfterStart() override;
    void ProcessReset(int index) override;

private:
    void ForMissiles(void (TheMissleControler::*show)(bool), bool bShow);

    std::vector<Engine::Ref<TheMissleControler>> _theMissleControlers;
};
