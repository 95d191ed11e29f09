#include "core/config/BattleSetting.h"

#include "engine/loop/Runtime.h"

namespace Utility::BattleField {

bool BattleSetting::EnableCutScene() const {
    return enableCutscene && Engine::Service<GraphicsQuality>().getNowQualityLevel() >= GraphicsQuality::Good;
}

}  // namespace Utility::BattleField
