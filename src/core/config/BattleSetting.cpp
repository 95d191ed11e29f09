#include "core/config/BattleSetting.h"

#include "engine/loop/Runtime.h"
#include "engine/template/AssetFields.h"

namespace Utility::BattleField {

ENGINE_ASSET(BattleSetting);

bool BattleSetting::EnableCutScene() const {
    return enableCutscene && Engine::Service<GraphicsQuality>().getNowQualityLevel() >= GraphicsQuality::Good;
}

}  // namespace Utility::BattleField
