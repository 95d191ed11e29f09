/*
 * Answers whether cutscenes may play: the setting's own switch counts only while the graphics
 * level, asked anew each time, is at least 3.
 */
#include "core/config/BattleSetting.h"

#include "engine/loop/Runtime.h"
#include "engine/template/AssetFields.h"

namespace Utility::BattleField {

ENGINE_ASSET(BattleSetting);

bool BattleSetting::CanShowCutscenes() {
    return Engine::Service<GraphicsQuality>().getNowQualityLevel() >= GraphicsQuality::Good;
}

bool BattleSetting::EnableCutScene() const {
    return enableCutscene && CanShowCutscenes();
}

}  // namespace Utility::BattleField
