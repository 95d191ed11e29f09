/*
 * Counts the battles that want the sound and posts an event only when the first begins and the
 * last ends.
 */
#include "world/scene/entry/WorldMapAudioManager.h"

#include "engine/script/Hotfix.h"
#include "services/audio/AudioManagerSoundEngine.h"

ENGINE_COMPONENT(WorldMapAudioManager);

void WorldMapAudioManager::PlayBattleSound() {
    HOTFIX(PlayBattleSound);
    if (_count++ == 0) Post(battleAudioId.Get());
}

void WorldMapAudioManager::StopBattleSound() {
    HOTFIX(StopBattleSound);
    // A stop too many is ignored. Below zero, the next battle would not find 0 and would stay
    // silent.
    if (_count == 0) return;
    if (--_count == 0) Post(stopBattleEvent.Get());
}

void WorldMapAudioManager::Post(const Utility::Audio::AudioEventData& event) {
    HOTFIX(Post, event);
    constexpr bool RecycleWhenFinished = true, StopWhenFinished = false;
    if (auto* const sounds = Utility::Audio::AudioManagerSoundEngine::Instance())
        sounds->PlayEffectSoundOnTarget(event.AudioId(), &GetObject(), 0, RecycleWhenFinished, StopWhenFinished);
}
