/*
 * Answers a click by recycling the effect with the stored id and passing the click on as a finger
 * tap to a TapableObejct.
 */
#include "tutorial/scene/TapableObejctPlugin.h"

#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "render/effects/EffectManager.h"
#include "services/input/TapableObejct.h"

ENGINE_COMPONENT(TapableObejctPlugin);

void TapableObejctPlugin::OnPointerClick() {
    HOTFIX(OnPointerClick);
    // Without an effect manager only this step is skipped.
    if (auto* const effects = Utility::Effect::EffectManager::Instance()) effects->RecycleEffect(_effectId, true);
    if (auto* const target = GetObject().GetInChildren<Utility::Input::TapableObejct>()) target->OnFingerTap(nullptr);
}
