#pragma once

#include <cstdint>

#include "battle/scene/overlays/OverlayWidget.h"
#include "battle/units/settings/EventInfo.h"
#include "engine/template/Field.h"
#include "engine/ui/Image.h"

/// The gauge over a cast, which empties as its time runs out.
class LifeTermContent : public OverlayWidget {
public:
    struct LifeTermColor : Engine::Record {
        Engine::Field<std::int32_t> index{this, "index"};
        Engine::Field<Engine::Color> color{this, "color"};
    };

    /// Moves it below the parent and into its layer. For an unknown colour it keeps that of its template.
    void Init(GameLogic::Handle<GameLogic::ILifeTermInfo> info, Engine::Transform& placeParent, int colorIndex);

    /// It is only hidden.
    void Destroy() override;
    void DoUpdate(float deltaTime) override;
    void SyncPosition(const Engine::Transform& targetTransform, const Engine::Transform& faceTransform,
                      int distanceFromTargetHeight) override;

    Engine::Field<Engine::Image> remainingIcon{this, "remainingIcon"};
    Engine::Field<Engine::Vector3> offset{this, "offset"};  ///< from the cast
    Engine::FieldList<LifeTermColor> colorInfo{this, "colorInfo"};

private:
    GameLogic::Handle<GameLogic::ILifeTermInfo> _info;
};
