#pragma once

#include <memory>
#include <vector>

#include "engine/template/Field.h"

class WorldMapShipModel;

/// A row of up to three ships at a battle on the world map. When one leaves, those behind it have to move up.
class WorldMapShipBattleRow : public Engine::Component {
public:
    using Model = std::shared_ptr<WorldMapShipModel>;
    static constexpr std::size_t MostShips = 3;

    /// Places from the front backwards: one for each ship, and one behind from which the last comes in.
    Engine::FieldList<Engine::Transform> allPoints{this, "allPoints", MostShips + 1};
    std::vector<Model> nowUseModel;  ///< from the front backwards

    /// Answers where the ship begins: one place behind its own.
    Engine::Vector3 AddModel(const Model& model);
    // By the ships' serialIdx. These answer whether the row has the ship.
    bool RemoveModel(int serialIdx);
    /// Puts news of the ship in the place of what the row had.
    bool Refresh(const Model& model);
    /// Moves those that are on their way, from one place behind their own at 0 to there at 1.
    void UpdatePosition(float progress);

private:
    std::vector<Model>::iterator Find(int serialIdx);
};
