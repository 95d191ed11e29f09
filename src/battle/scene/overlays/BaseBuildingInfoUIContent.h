#pragma once

#include "battle/memory/Pooled.h"
#include "battle/scene/overlays/OverlayWidget.h"
#include "engine/template/Field.h"

class EffectPlayer;

/// Warns over a defence building, once, that its ammunition runs low.
class BaseBuildingInfoUIContent : public OverlayWidget {
public:
    void InitUnitData(GameLogic::Handle<GameLogic::BaseBuildingInfo> info, Engine::Transform& placeParent);

    /// Lets go of the building, and is hidden from then on.
    void Destroy() override;
    void DoUpdate(float deltaTime) override;

    Engine::Field<EffectPlayer> effectPlayer{this, "effectPlayer"};  ///< its first effect is the warning
    Engine::Field<int> distanceFromTargetHeight{this, "distanceFromTargetHeight"};

private:
    GameLogic::Handle<GameLogic::BaseBuildingInfo> _info;
    int _minAmmoCount = 0;
    bool _isCreatedEffect = false;
};
