#pragma once

#include "engine/object/SceneObject.h"
#include "world/scene/placing/WorldMapUiController.h"

/// The label of a thing on the world map, which the map's interface lends while the thing is seen.
///
///     TileLabel<CapitalInfoUi, &WorldMapUiController::CreateCapitalInfoUi,
///               &WorldMapUiController::RecycleCapitalInfoUi> _label;
template <class Label, auto Lend, auto TakeBack>
class TileLabel {
public:
    /// At this place, unless there is one.
    void Create(WorldMapUiController* controller, const Engine::Transform& place) {
        if (!_label && controller) _label = (controller->*Lend)(place);
    }
    void Clear(WorldMapUiController* controller) {
        if (_label && controller) (controller->*TakeBack)(*_label);
        _label = nullptr;
    }
    /// With the thing that it tells of.
    void Destroy() {
        if (_label) _label->GetObject().Destroy();
        _label = nullptr;
    }
    void SetActive(bool active) {
        if (_label) _label->GetObject().SetActive(active);
    }
    bool IsActive() const { return _label && _label->GetObject().IsActive(); }

    /// Null while there is none.
    Label* Get() const { return _label; }
    Label* operator->() const { return _label; }
    explicit operator bool() const { return bool(_label); }

private:
    Engine::Ref<Label> _label;
};
