/*
 * Plays configured entries and tracks the keys of sounds at a place, so that they can be stopped
 * by event or by key. The member PlayAudio applies this player's restraints, calls the static
 * overload, which talks to AudioManagerSoundEngine, and records the key in two maps: event to
 * latest key, and key to event. Enabling, coming into view, scrolling and sliding lead there. The
 * stop methods go back through the same maps.
 */
#include "services/audio/AudioPlayerSoundEngine.h"

#include <algorithm>

#include "app/scenes/SceneManager.h"
#include "engine/script/Hotfix.h"
#include "services/audio/AudioManagerSoundEngine.h"
#include "services/audio/SoundIds.h"
#include "services/visibility/VisibilityDetectableObjectController.h"

namespace Utility::Audio {

using Scene::SceneManager;
using Scene::SceneType;

ENGINE_COMPONENT(AudioPlayerSoundEngine);

void AudioPlayerSoundEngine::OnCreated() {
    HOTFIX(OnCreated);
    for (std::int32_t index = 0; index < std::int32_t(audioPlayDatas.Size()); ++index) {
        const AudioPlayData& data = *audioPlayDatas[std::size_t(index)];
        // Entries without this flag are left to OnEnabled and OnDisabled, which skip those that
        // have it, so no entry is started by both ways.
        if (!data.playInViewPort) continue;
        Engine::SceneObject& target = data.target ? *data.target : GetObject();
        target.GetOrAdd<VisibilityDetectableObjectController>().onVisiblityChange.Add(
            this, [this, index](bool isVisible) { OnVisibilityChange(index, isVisible); });
    }
}

void AudioPlayerSoundEngine::OnVisibilityChange(std::int32_t index, bool isVisible) {
    HOTFIX(OnVisibilityChange, index, isVisible);
    if (isVisible)
        PlayAudioByIndex(index);
    else
        StopEffectSoundById(audioPlayDatas[std::size_t(index)]->AudioId());
}

void AudioPlayerSoundEngine::OnEnabled() {
    HOTFIX(OnEnabled);
    for (const auto& data : audioPlayDatas)
        if (data->playOnEnable && !data->playInViewPort) PlayAudio(*data);
}

void AudioPlayerSoundEngine::OnDisabled() {
    HOTFIX(OnDisabled);
    for (const auto& data : audioPlayDatas)
        if (data->stopOnDisable && !data->playInViewPort) StopEffectSoundById(data->AudioId());
}

void AudioPlayerSoundEngine::OnFrame() {
    HOTFIX(OnFrame);
    // Counts down to 0 and stops there; PlayAudioOnMove starts it again.
    _timeStamp = std::max(_timeStamp - GetRuntime().Time().delta, 0.0f);
}

IAudioPlayerFilter* AudioPlayerSoundEngine::Filter() {
    HOTFIX(Filter);
    // Looked up on first need and then kept, so a filter object assigned later does not replace
    // one already found.
    if (!_filter && filter) _filter = Engine::Ref<IAudioPlayerFilter>::Lasting(filter->Get<IAudioPlayerFilter>());
    return _filter;
}

std::int32_t AudioPlayerSoundEngine::PlayAudio(const AudioPlayData& data) {
    HOTFIX(PlayAudio, data);
    if (!_canPlayNow) return -1;
    // Sounds at a place pass without asking the filter; only _canPlayNow holds them back.
    if (!data.Is3D() && Filter() && !Filter()->CanPlayNow()) return -1;
    const std::int32_t key = PlayAudio(data, &GetObject());
    // Without a key there is nothing to stop later. A repeated event overwrites its latest key,
    // but the older key stays in _keyToIdDic, where StopAllSound still finds it.
    if (key != -1) {
        _idToKeyDic[data.AudioId()] = key;
        _keyToIdDic[key] = data.AudioId();
    }
    return key;
}

std::int32_t AudioPlayerSoundEngine::PlayAudio(const AudioPlayData& data, Engine::SceneObject* defaultTarget) {
    HOTFIX_STATIC(AudioPlayerSoundEngine, PlayAudio, data, defaultTarget);
    if (data.AudioId() == 0) return -1;
    auto* const manager = AudioManagerSoundEngine::Instance();
    if (!manager) return -1;
    // While the engine is not ready, the calls below drop the sound, so the event is queued here.
    // A sound at a place then goes out without its target, and the answer is -1.
    if (!manager->IsEngineReady()) manager->SendEvent(data.AudioId());  // to be heard as soon as it can be
    if (!data.Is3D()) {
        manager->PlayUISound(data.AudioId());
        return -1;
    }
    Engine::SceneObject* const target = data.target ? data.target.Get() : defaultTarget;
    // A configured duration of 3 without overrideDefault is passed on as 0.
    const float duration = data.overrideDefault ? data.duration.Get() : 0;
    return std::max(manager->PlayEffectSoundOnTarget(data.AudioId(), target, duration, true, data.stopOnDisable), -1);
}

std::int32_t AudioPlayerSoundEngine::PlayAudioSingle() {
    HOTFIX(PlayAudioSingle);
    return PlayAudioByIndex(0);
}

std::int32_t AudioPlayerSoundEngine::PlayAudioByIndex(std::int32_t index) {
    HOTFIX(PlayAudioByIndex, index);
    const bool isThere = index >= 0 && std::size_t(index) < audioPlayDatas.Size();
    return isThere ? PlayAudio(*audioPlayDatas[std::size_t(index)]) : -1;
}

void AudioPlayerSoundEngine::PlayAudioAll() {
    HOTFIX(PlayAudioAll);
    for (const auto& data : audioPlayDatas) PlayAudio(*data);
}

void AudioPlayerSoundEngine::PlayByIndex(std::int32_t index) {
    HOTFIX(PlayByIndex, index);
    PlayAudioByIndex(index);
}

void AudioPlayerSoundEngine::PlayAudioSingleWhenToggleTrue(bool toggleValue) {
    HOTFIX(PlayAudioSingleWhenToggleTrue, toggleValue);
    if (toggleValue) PlayAudioSingle();
}

void AudioPlayerSoundEngine::PlayAudioOnScroll(const Engine::Vector2& position) {
    HOTFIX(PlayAudioOnScroll, position);
    PlayAudioOnMove();
}

void AudioPlayerSoundEngine::PlayAudioOnSlider(float value) {
    HOTFIX(PlayAudioOnSlider, value);
    PlayAudioOnMove();
}

void AudioPlayerSoundEngine::PlayAudioOnMove() {
    HOTFIX(PlayAudioOnMove);
    if (_timeStamp > 0) return;
    // Scrolling and sliding share this wait. With frames of 0.025 s it falls from 0.06 to 0.035,
    // 0.01 and 0, so the third frame lets the next sound through. It starts even if nothing could
    // be played.
    _timeStamp = 0.06f;
    PlayAudioSingle();
}

// Goes straight to the manager, so neither _canPlayNow nor the filter applies. In other scenes
// than these two nothing is played.
void AudioPlayerSoundEngine::PlayCurrentBackgroundMusic() {
    HOTFIX(PlayCurrentBackgroundMusic);
    const SceneType scene = SceneManager::Instance()->CurrentSceneType();
    if (scene == SceneType::MainScene) AudioManagerSoundEngine::Instance()->PlayUISound(SoundIds::EVENTS::CITY);
    if (scene == SceneType::WorldScene) AudioManagerSoundEngine::Instance()->PlayUISound(SoundIds::EVENTS::BM);
}

std::int32_t AudioPlayerSoundEngine::PlayAudioById(std::uint32_t id) {
    HOTFIX(PlayAudioById, id);
    // Goes through the member PlayAudio, so the filter may hold it back. A click sound has no
    // place, hence the answer is -1 either way.
    return PlayAudio(AudioPlayData(id, AudioType::ClickSound, false));
}

// Both returns use the static PlayAudio, which records no key: the caller must keep the answer and
// stop the sound with StopEffectSoundByKey.
std::int32_t AudioPlayerSoundEngine::PlayAudioById(std::uint32_t id, Engine::SceneObject* defaultTarget) {
    HOTFIX(PlayAudioById, id, defaultTarget);
    // Of several entries for one event the last one counts.
    for (std::size_t index = audioPlayDatas.Size(); index-- > 0;)
        if (audioPlayDatas[index]->AudioId() == id) return PlayAudio(*audioPlayDatas[index], defaultTarget);
    return PlayAudio(AudioPlayData(id, AudioType::ClickSound, false), defaultTarget);
}

void AudioPlayerSoundEngine::StopEffectSoundById(std::uint32_t audioId) {
    HOTFIX(StopEffectSoundById, audioId);
    if (const auto playing = _idToKeyDic.find(audioId); playing != _idToKeyDic.end())
        StopEffectSoundByKey(playing->second);
}

void AudioPlayerSoundEngine::StopEffectSoundByKey(std::int32_t key) {
    HOTFIX(StopEffectSoundByKey, key);
    // Comes before the map lookup, so that keys not recorded here can be stopped as well.
    if (auto* const manager = AudioManagerSoundEngine::Instance()) manager->StopEffectSound(key);
    const auto stopped = _keyToIdDic.extract(key);
    if (!stopped) return;
    // A later sound of the same event plays on and can still be stopped by its event.
    const auto latest = _idToKeyDic.find(stopped.mapped());
    // If event 7 was played as key 3 and then as key 5, stopping 3 keeps the entry for 5. Stopping
    // 5 removes it, and 3 can then be reached only by key or by StopAllSound.
    if (latest != _idToKeyDic.end() && latest->second == key) _idToKeyDic.erase(latest);
}

// The loop ends because StopEffectSoundByKey takes each key out of the map, even when there is no
// manager.
void AudioPlayerSoundEngine::StopAllSound() {
    HOTFIX(StopAllSound);
    while (!_keyToIdDic.empty()) StopEffectSoundByKey(_keyToIdDic.begin()->first);
}

}  // namespace Utility::Audio
