#pragma once

#include <string>
#include <vector>

#include "engine/template/Field.h"

namespace Engine {
class TextGraphic;
class Toggle;
}  // namespace Engine

/// For developers: how the next battles run, and what they leave out, to find out what drawing costs.
class BattleInitialData : public Engine::Component {
public:
    /// On to the next way in which ships avoid each other.
    void ChangeCAMode();
    void ChangeAIMode(bool useAI);
    void ChangeServerInstanceMode(bool serverInstanceMode);
    void EnableProfiler(bool enable);
    // Lines around the ships.
    void OnShipRangeToggleChange(bool show);
    void OnShipDestToggleChange(bool show);

    void OnStart() override;

private:
    /// While the toggle is off, these templates are kept away, or shown without their parts.
    struct ShownAssets : Engine::Record {
        Engine::Field<Engine::Toggle> toggle{this, "toggle"};
        Engine::Field<std::vector<std::string>> assets{this, "assets"};
        Engine::Field<bool> keepsObjects{this, "keepsObjects"};
    };

    void Show(const ShownAssets& shown, bool isOn);
    void ShowCAMode();

    Engine::Field<Engine::TextGraphic> caModeTextUI{this, "caModeTextUI"};
    Engine::Field<Engine::Toggle> serverInstanceToggle{this, "serverInstanceToggle"};
    Engine::Field<Engine::Toggle> useAIToggle{this, "useAIToggle"};
    Engine::FieldList<ShownAssets> shownAssets{this, "shownAssets"};
};
