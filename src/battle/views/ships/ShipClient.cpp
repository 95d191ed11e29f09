/*
 * Reads the ship behind the view, with 0 for its numbers while there is none, and supplies plain
 * defaults for effects, firing and hits that subclasses can override.
 */
#include "battle/views/ships/ShipClient.h"

#include "battle/units/ships/BaseShip.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(ShipClient);

GameLogic::BaseShip* ShipClient::baseShip() const {
    HOTFIX(baseShip);
    return Unit() ? Unit()->AsShip() : nullptr;
}

int ShipClient::ShipID() const {
    HOTFIX(ShipID);
    return baseShip() ? baseShip()->UnitInfo()->TableId : 0;
}

int ShipClient::Amount() const {
    HOTFIX(Amount);
    return baseShip() ? baseShip()->UnitInfo()->FleetSize : 0;
}

void ShipClient::CollectEffectPath(std::vector<std::string>& paths) {
    HOTFIX(CollectEffectPath, paths);
}

Engine::Transform* ShipClient::GetNextFireTransform(const Engine::Vector3& target) {
    HOTFIX(GetNextFireTransform, target);
    // Shots leave from the view's own transform, wherever the target is.
    return &GetTransform();
}

Engine::Vector3 ShipClient::GetNextHitPoint(const Engine::Vector3& attacker) {
    HOTFIX(GetNextHitPoint, attacker);
    return {};
}
