#pragma once

#include <cstdint>
#include <functional>

#include "engine/assets/Asset.h"
#include "engine/template/Field.h"

namespace Utility::BattleField {

/// The level of the graphics, from 0 (fastest) to 4 (most beautiful); a service of the runtime. The device's settings
/// answer; until they are there it is 1.
struct GraphicsQuality {
    static constexpr int Good = 3;
    std::function<int()> getNowQualityLevel = [] { return 1; };
};

/// The times of a battle; a settings asset.
class BattleSetting : public Engine::Asset, public Engine::FieldOwner {
public:
    /// The battle's length as its screen shows it, in seconds.
    Engine::Field<std::int32_t> roundSecond{this, "roundSecond"};
    /// Seconds between two updates of forces and tactics points.
    Engine::Field<float> updateForceInterval{this, "updateForceInterval", 0.4f};
    /// So many seconds after its start a stage ends.
    Engine::Field<std::int32_t> stageTimeLimit{this, "stageTimeLimit", 300};
    /// So many seconds the battle may last once its aerial phase begins.
    Engine::Field<std::int32_t> aerialTimeLimit{this, "aerialTimeLimit", 600};

    /// Whether the graphics are good enough for cutscenes.
    static bool CanShowCutscenes();
    /// Whether they are wanted as well.
    bool EnableCutScene() const;
    void SetEnableCutScene(bool enable) { enableCutscene = enable; }

private:
    Engine::Field<bool> enableCutscene{this, "enableCutscene"};
};

}  // namespace Utility::BattleField
