/*
 * Fills the hooks of the BattleViewSources service with functions that pass on to the load manager
 * and the effect manager. Each hook asks for its manager at the moment it is called, so connecting
 * keeps no manager that could be replaced later.
 */
#include "battle/scene/ConnectBattleViews.h"

#include <utility>

#include "battle/units/settings/BattleViewSources.h"
#include "render/effects/EffectManager.h"
#include "resources/loading/LoadManager.h"

namespace GameLogic {

void ConnectBattleViews() {
    using Utility::Effect::EffectManager;
    using Utility::Resource::LoadManager;

    auto& sources = Engine::Service<BattleViewSources>();
    sources.PreloadTemplate = [](const std::string& path, std::function<void()> onLoaded) {
        LoadManager* const loader = LoadManager::Instance();
        loader->PreloadTemplateWithCallback(path, Utility::Resource::KeepUntil::SceneChange,
                                            {loader, [onLoaded = std::move(onLoaded)](auto&) { onLoaded(); }});
    };
    sources.PlayEffect = [](const std::string& path, Engine::SceneObject* target, const Engine::Vector3& position) {
        EffectManager* const effects = EffectManager::Instance();
        // Without an effect manager the caller gets Refused in place of a key.
        return effects ? effects->PlayEffect(
                             {.path = path, .position = position, .target = target, .isAttachToParentLayer = true})
                       : EffectManager::Refused;
    };
    sources.RecycleEffect = [](int key) {
        // Without a manager the key is dropped without an error.
        if (EffectManager* const effects = EffectManager::Instance()) effects->RecycleEffect(key, false);
    };
}

}  // namespace GameLogic
