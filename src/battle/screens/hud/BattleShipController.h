#pragma once

#include <span>
#include <vector>

#include "engine/template/Field.h"
#include "protocol/messages/Forward.h"
#include "ui/lists/RecordRows.h"

namespace TableManager {
class PVEStageSetting;
}

/// The row of cards with the player's fleets in a stage. During the battle he chooses from it what to put on the water;
/// before that it only shows what he will have.
class BattleShipController : public Engine::Component {
public:
    /// A card. The stage locks the types of ships that it forbids.
    struct StageShipSetInfo {
        bool isLocked;
        int shipId, count;
        int slot;  ///< its place in the army, where fleets without a card may stand before it
    };

    /// Before the battle: by the ids of the ships, in the size that the stage gives a fleet.
    void Refresh(const TableManager::PVEStageSetting& setting, std::span<const int> fleets);
    void WhenShown(std::function<void()> next) { _cards.WhenShown(std::move(next)); }
    /// For the battle, whose army it is; from now on ships can be put on the water.
    void Refresh(const TableManager::PVEStageSetting& setting, const Wire::Army& army);

    bool CanSpawn() const { return _canSpawn; }
    void SetCanSpawn(bool canSpawn) { _canSpawn = canSpawn; }

private:
    /// Does nothing for an id that the table of ships lacks.
    void AddShip(const TableManager::PVEStageSetting& setting, int slot, int shipId, int count);
    void ShowShip(Engine::SceneObject& object, const StageShipSetInfo& ship);

    Engine::Field<Engine::SceneObject> _itemGo{this, "_itemGo"};

    RecordRows _cards;
    bool _hasSelected = false;  ///< the first card that can be chosen was chosen for the player, once
    bool _canSpawn = false;
};
