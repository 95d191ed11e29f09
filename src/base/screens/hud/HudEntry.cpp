/*
 * Switches off the object of a HUD entry on creation when UIKey names no template under
 * UISceneTemplates. With asset bundles in use the check is skipped and the entry stays.
 */
#include "base/screens/hud/HudEntry.h"

#include "app/settings/LoadConfigSaveData.h"
#include "engine/assets/Assets.h"
#include "engine/loop/Runtime.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(HudEntry);

void HudEntry::OnCreated() {
    HOTFIX(OnCreated);
    // What bundles hold is only known once they are loaded.
    const bool isKnown = !Utility::Resource::LoadConfigSaveData::ActiveConfigData().UseAssetBundle();
    if (isKnown && !Engine::Service<Engine::Assets>().Contains("UISceneTemplates/" + UIKey.Get()))
        GetObject().SetActive(false);
}
