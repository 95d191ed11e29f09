#pragma once

#include "engine/object/Tracked.h"
#include "resources/loading/ReuseableSceneObject.h"

class FlagRequester;
class PowerTowerPositionOnTemplate;
class WorldMapObject;

/// Leads from a model on the world map, which taps hit, to the tile object that shows it now. It tells that object and
/// the model's flag when the model comes into sight and when it leaves it.
class WorldMapCollisionObject : public Utility::Resource::DefaultReuseableSceneObject {
public:
    Engine::Ref<WorldMapObject> worldMapObject;

    /// Any part of the model is on the screen.
    bool IsVisible();
    /// Null on a model without a flag.
    ::FlagRequester* FlagRequester() const;
    /// Null on a model without places for power towers.
    PowerTowerPositionOnTemplate* PowerTowerPosition() const;

    void DoBecameVisible();
    void DoBecameInvisible();

    void OnStart() override;
    void OnRecycle() override;

private:
    void Init();
    void OnVisibilityChanged(bool visible);

    bool _initialized = false;
};
