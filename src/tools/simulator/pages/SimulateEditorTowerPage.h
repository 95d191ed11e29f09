/*
 * Holds the gate it shares with UITowerSetting and redraws whenever it is enabled, which may come
 * before Init because an empty _doorData is skipped.
 */
#pragma once

#include <memory>

#include "tools/simulator/pages/SimulateEditorTowerSetting.h"

namespace SimulateEditor {

/// A player's gate with its towers.
class SimulateEditorTowerPage : public Engine::Component {
public:
    Engine::Field<SimulateEditorTowerSetting> UITowerSetting{this, "UITowerSetting"};

    void Init(std::shared_ptr<SimulateDoorTower> doorData);
    void Refresh();

    void OnEnabled() override { Refresh(); }

private:
    std::shared_ptr<SimulateDoorTower> _doorData;
};

}  // namespace SimulateEditor
