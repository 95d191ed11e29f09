#pragma once

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class SpriteShipController;

/// Shows one ship on the world map, of any kind. The factory lends it.
class WorldMapShipSingleView : public BaseComponent {
public:
    /// Objects with a SpriteShipController, by EShipType, and then a scout and a freighter. One at most is active.
    Engine::FieldList<Engine::SceneObject> usedShip{this, "usedShip"};
    /// The ship heads along this object's local position, wherever it is itself; without one it keeps its heading.
    Engine::Ref<Engine::Transform> lookTarget;

    /// Makes it a ship of this kind, which is hidden. One that does not exist is never seen.
    void InitView(int nowShipType);
    void Show();
    void Hide();
    /// In the space of its parent.
    void SetPosition(Engine::Vector3 position);
    // The wake.
    void ShowVFX();
    void HideVFX();

private:
    Engine::Ref<Engine::SceneObject> _nowTarget;
    Engine::Ref<SpriteShipController> _nowSprite;
};
