/*
 * Starts and ends the effect and the sound of one part of a shot. Playing ends what the part
 * played before and stores the new keys. Reset forgets the effect's key, so that nothing here can
 * end that effect later, while Recyle hands it back.
 */
#include "battle/scene/views/weapons/WeaponDisplayConfig.h"

#include "battle/scene/views/units/BaseVisibleUnit.h"
#include "engine/script/Hotfix.h"
#include "render/effects/EffectManager.h"
#include "services/audio/AudioManagerSoundEngine.h"

namespace BattleField {

void WeaponDisplayConfig::Play(const Engine::Vector3& position, const Engine::Quaternion& rotation, bool emitSound) {
    HOTFIX(Play, position, rotation, emitSound);
    if (transform) {
        transform->SetParent(&BaseVisibleUnit::updateUse().GetTransform(), Engine::Keep::LocalPlacement);
        transform->SetPosition(position);
        // The placement follows the change of parent, since SetParent keeps the local values and
        // would otherwise move the part in the world.
        transform->SetRotation(rotation);
    }
    Play(emitSound);
}

void WeaponDisplayConfig::Play(bool emitSound) {
    HOTFIX(Play, emitSound);
    Recyle();
    if (effect) effectKey = _name.empty() ? effect->PlayEffectSingle() : effect->PlayEffectById(_name);
    if (audio && emitSound) audioKey = _name.empty() ? audio->PlayAudioSingle() : audio->PlayAudioByIndex(1);
}

void WeaponDisplayConfig::Reset() {
    HOTFIX(Reset);
    UnattachSound();
    effectKey = 0;
}

void WeaponDisplayConfig::Recyle() {
    HOTFIX(Recyle);
    UnattachSound();
    // The key is zeroed as it is taken, so a second call finds 0 and does not ask for the manager.
    const int key = std::exchange(effectKey, 0);
    if (auto* const effects = key > 0 ? ::Utility::Effect::EffectManager::Instance() : nullptr)
        effects->RecycleEffect(key, true);
}

void WeaponDisplayConfig::Destroy() {
    HOTFIX(Destroy);
    Recyle();
    if (transform) transform->GetObject().Destroy();
}

void WeaponDisplayConfig::UnattachSound() {
    HOTFIX(UnattachSound);
    const int key = std::exchange(audioKey, 0);
    if (auto* const sounds = key > 0 ? ::Utility::Audio::AudioManagerSoundEngine::Instance() : nullptr)
        sounds->RecycleEffectSound(key);
}

void WeaponDisplayConfig::CollectEffectPath(std::vector<std::string>& paths) const {
    HOTFIX(CollectEffectPath, paths);
    if (!effect) return;
    for (const auto& data : effect->effectDatas) paths.push_back(data->_path);
}

}  // namespace BattleField
