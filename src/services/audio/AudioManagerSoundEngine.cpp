/*
 * Passes sound requests on to the loaded SoundEngineAbstractLayer and keeps the mute flags.
 * InitSoundEngine loads and starts the layer, then marks the engine as ready; events that reach
 * SendEvent earlier are queued, and OnFrame sends them afterwards. OnFrame also drives the layer
 * and starts the loading of the packages. Initialize is a separate step that ties sounds at a
 * place to scene changes.
 */
#include "services/audio/AudioManagerSoundEngine.h"

#include "app/scenes/SceneManager.h"
#include "app/settings/LoadConfigSaveData.h"
#include "app/settings/StaticGameSetting.h"
#include "core/log/Debug.h"
#include "resources/loading/LoadManager.h"
#include "resources/patch/PatchManager.h"
#include "services/audio/SoundEngineAbstractLayer.h"
#include "services/audio/SoundIds.h"
#include "services/settings/GameConfig.h"

namespace Utility::Audio {

using CommonUtility::Debug;
using Log::LogTagEx;
using Scene::SceneManager;
using SoundIds::EVENTS;

ENGINE_COMPONENT(AudioManagerSoundEngine);

namespace {

constexpr const char* NotReady = "AudioManager is not ready !!";

}  // namespace

Engine::Routine AudioManagerSoundEngine::InitSoundEngine() {
    if (!_soundEngine) {
        const StaticGameSetting* const setting = StaticGameSetting::Instance();
        const auto request = Resource::LoadManager::Instance()->LoadResource<SoundEngineAbstractLayer>(
            setting ? setting->SoundEngineAsset() : std::string());
        co_await request;
        _soundEngine = request->LoadedAsset();
    }
    // Null here means that the load failed. Nothing is marked as done, so a later call tries the
    // load again.
    if (!_soundEngine) {
        Debug::LogError("Audio Setting loading failed !!", LogTagEx::Audio);
        co_return;
    }
    co_await _soundEngine->Initialize();
    // Only the first successful run schedules the INIT event; later calls await the layer's
    // Initialize again but send nothing more.
    if (!std::exchange(_isInitializedEngine, true)) StartRoutine(SendInitEventDelay());
}

Engine::Routine AudioManagerSoundEngine::SendInitEventDelay() {
    co_await Engine::Seconds(1);
    Send(EVENTS::INIT);
    // The switches follow INIT and take their state from GameConfig, whatever was set before.
    // Clicks share the setting of the effects.
    SetBackgroundMusicMute(GameConfig::IsMusicMute());
    SetEffectSoundMute(GameConfig::IsEffectSoundMute());
    SetClickSoundMute(GameConfig::IsEffectSoundMute());
}

void AudioManagerSoundEngine::Initialize() {
    if (std::exchange(_isInitialized, true)) return;
    _changeSceneListener.OnEnterEmptyScene = {this, &AudioManagerSoundEngine::StopAll3DSound};
    SceneManager::Instance()->AddSceneChangeListener(_changeSceneListener);
}

void AudioManagerSoundEngine::PlayUISound(std::uint32_t id) {
    // The ready flag is set only after the layer was found to be non-null, so it vouches for the
    // pointer too.
    if (_isInitializedEngine)
        _soundEngine->PlayUISound(id);
    else
        Debug::LogError(NotReady, LogTagEx::Audio);
}

void AudioManagerSoundEngine::SendEvent(std::uint32_t id) {
    if (_isInitializedEngine) {
        Send(id);
        return;
    }
    Debug::LogWarning(NotReady, LogTagEx::Audio);
    _queuedPostEvents.push_back(id);
}

// Needs only a loaded layer, not a ready engine; without a layer the event is lost.
void AudioManagerSoundEngine::Send(std::uint32_t id) {
    if (_soundEngine) _soundEngine->SendEvent(id);
}

std::int32_t AudioManagerSoundEngine::PlayEffectSoundOnTarget(std::uint32_t audioId, Engine::SceneObject* target,
                                                              float duration, bool recycleWhenFinished,
                                                              bool stopWhenFinished) {
    if (_isInitializedEngine)
        return _soundEngine->Play3DSound(audioId, target, duration, recycleWhenFinished, stopWhenFinished);
    Debug::LogError(NotReady, LogTagEx::Audio);
    return -1;
}

bool AudioManagerSoundEngine::StopEffectSound(std::int32_t key) {
    // Before the engine is ready the left side is false and the layer is not touched.
    return _isInitializedEngine && _soundEngine->Stop3DSound(key, true) != -1;
}

void AudioManagerSoundEngine::RecycleEffectSound(std::int32_t instanceId) {
    if (_soundEngine) _soundEngine->Stop3DSound(instanceId, false);
}

void AudioManagerSoundEngine::StopAll3DSound() {
    if (_soundEngine) _soundEngine->StopAll3DSounds();
}

void AudioManagerSoundEngine::SetEffectSoundGroupMute(std::string_view, bool) {}

void AudioManagerSoundEngine::SetBackgroundMusicMute(bool mute) {
    _isBackgroundMusiceMute = mute;
    Send(mute ? EVENTS::BGM_OFF : EVENTS::BGM_ON);
}

void AudioManagerSoundEngine::SetEffectSoundMute(bool mute) {
    _isEffectSoundMute = mute;
    Send(mute ? EVENTS::SFX_OFF : EVENTS::SFX_ON);
}

void AudioManagerSoundEngine::OnFrame() {
    if (!_soundEngine) return;
    _soundEngine->UpdateEngine(GetRuntime().Time().delta);
    LoadPackagesOnce();
    if (!_isInitializedEngine) return;
    // The queue is swapped out, so each event is sent once, in order of arrival.
    for (const std::uint32_t id : std::exchange(_queuedPostEvents, {})) Send(id);
}

void AudioManagerSoundEngine::LoadPackagesOnce() {
    if (_isInitializedPck || !_soundEngine->IsInitialized()) return;
    // With asset bundles in use, the packages wait for the first bundle; the test is repeated
    // every frame until then.
    if (Resource::LoadConfigSaveData::ActiveConfigData().UseAssetBundle() &&
        !Resource::PatchManager::Instance()->IsFirstBundleDownloaded())
        return;
    // Set before the routine starts, so that the next frame does not start a second one.
    _isInitializedPck = true;
    StartRoutine(_soundEngine->LoadPck());
}

void AudioManagerSoundEngine::OnSingletonDestroy() {
    // The listener calls back into this object, so it has to go first. The scene manager may
    // already be gone.
    if (auto* const scenes = SceneManager::Instance()) scenes->RemoveSceneChangeListener(_changeSceneListener);
}

void AudioManagerSoundEngine::OnDestroyed() {
    StopAll3DSound();
    Singleton::OnDestroyed();
}

}  // namespace Utility::Audio
