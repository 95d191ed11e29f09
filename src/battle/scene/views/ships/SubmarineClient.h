#pragma once

#include "battle/scene/views/ships/ShipClient.h"
#include "engine/render/Material.h"

/// The view of a submarine. While the enemy does not see it, it wears another material.
class SubmarineClient : public ShipClient {
public:
    Engine::Field<std::shared_ptr<Engine::Material>> notSeenUseMaterial{this, "notSeenUseMaterial"};

    void OnLogicEvent(GameLogic::LogicEventType evt, const GameLogic::LogicEventParameter& param) override;
    void RecycleSceneObject(int interval, float dt) override;

protected:
    void OnShipStateChanged() override;
    void OnCreateViewEnd() override;
    bool CheckNeedFaceTarget() const override;
    void OnDestroyFromBase() override;

private:
    void ShowMaterial(bool isSeen) const;

    bool isSeen = false;        ///< as the battle told last
    PlayingEffect _seenEffect;  ///< of its last change
};
