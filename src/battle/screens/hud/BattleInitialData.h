#pragma once

#include <string>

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
    /// While the toggle is off, this template is kept away, or shown without its parts.
    struct ShownAsset : Engine::Record {
        Engine::Field<Engine::Toggle> toggle{this, "toggle"};
        Engine::Field<std::string> asset{this, "asset"};
        Engine::Field<bool> keepsObjects{this, "keepsObjects"};
    };

    void Show(const ShownAsset& shown, bool isOn);
    void ShowCAMode();

    Engine::Field<Engine::TextGraphic> caModeTextUI{this, "caModeTextUI"};
    Engine::Field<Engine::Toggle> serverInstanceToggle{this, "serverInstanceToggle"};
    Engine::Field<Engine::Toggle> useAIToggle{this, "useAIToggle"};
    Engine::FieldList<ShownAsset> shownAssets{this, "shownAssets"};
};
