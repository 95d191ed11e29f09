#pragma once

#include "battle/scene/views/weapons/WeaponBase.h"

namespace Engine {
class LineRenderer;
}

namespace BattleField {

/// A beam, from the gun to the target wherever the two go.
class BaseLineClientUnit : public WeaponBase {
public:
    Engine::FieldList<Engine::LineRenderer> _lines{this, "_lines"};  ///< of the body, along its z axis
    Engine::Field<WeaponDisplayConfig> reach{this, "reach"};         ///< where it lands, from its start on
    Engine::Field<float> effectEndTime{this, "effectEndTime"};  ///< the explosion comes so many seconds before the end

    void CollectEffectPath(std::vector<std::string>& paths) const override;

protected:
    void OnLaunched() override;
    void Advance(float step) override;
    void OnDestroyFromBase() override;

private:
    void PlayBody();

    float _delayFireTime = 0;  ///< seconds from the flash to the beam
    bool _isBurning = false;
};

}  // namespace BattleField
