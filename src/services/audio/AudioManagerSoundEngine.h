#pragma once

#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

#include "app/scenes/ChangeScene.h"
#include "core/singleton/Singleton.h"
#include "engine/loop/Routine.h"

namespace Utility::Audio {

class SoundEngineAbstractLayer;

/// The game's sounds. Until the sound engine is ready, events wait and sounds are dropped.
class AudioManagerSoundEngine : public Singleton<AudioManagerSoundEngine> {
public:
    static constexpr float DEFAULT_DURATION = 5;  ///< of a sound at a place, in seconds

    /// Starts the sound engine, or ends without one. The application waits for it.
    Engine::Routine InitSoundEngine();
    /// From now on sounds at a place end with their scene. Only the first call acts.
    void Initialize();
    bool IsInitialized() const { return _isInitialized; }
    bool IsEngineReady() const { return _isInitializedEngine; }
    /// Null before it is loaded.
    const std::shared_ptr<SoundEngineAbstractLayer>& SoundEngine() const { return _soundEngine; }

    // Sounds without a place.
    void PlayUISound(std::uint32_t id);
    void PlayBackgroundMusic(std::uint32_t id) { PlayUISound(id); }
    void PlayClickSound(std::uint32_t id) { PlayUISound(id); }
    /// Also for events that need not sound, such as switches.
    void SendEvent(std::uint32_t id);

    // Sounds at a place, by keys that are never used again.
    /// Answers the key, 0 when there is nothing to play it with, or -1 before the sound engine is ready. For the
    /// arguments see ISoundEngine::Play3DSound.
    std::int32_t PlayEffectSoundOnTarget(std::uint32_t audioId, Engine::SceneObject* target, float duration,
                                         bool recycleWhenFinished, bool stopWhenFinished);
    /// At once. Answers whether there was such a sound.
    bool StopEffectSound(std::int32_t key);
    /// Lets the sound play to its end.
    void RecycleEffectSound(std::int32_t instanceId);
    void StopAll3DSound();
    /// Groups of effect sounds cannot be muted yet: this does nothing.
    void SetEffectSoundGroupMute(std::string_view group, bool mute);

    // What is muted at the moment; GameConfig keeps what the player wants.
    bool IsBackgroundMusicMute() const { return _isBackgroundMusiceMute; }
    void SetBackgroundMusicMute(bool mute);
    bool IsEffectSoundMute() const { return _isEffectSoundMute; }
    void SetEffectSoundMute(bool mute);
    bool IsClickSoundMute() const { return _isClickSoundMute; }
    void SetClickSoundMute(bool mute) { _isClickSoundMute = mute; }

    void OnFrame() override;
    void OnDestroyed() override;

protected:
    void OnSingletonDestroy() override;

private:
    Engine::Routine SendInitEventDelay();
    void LoadPackagesOnce();
    /// To the layer, if there is one.
    void Send(std::uint32_t id);

    Scene::ChangeSceneListener _changeSceneListener;
    std::shared_ptr<SoundEngineAbstractLayer> _soundEngine;
    bool _isBackgroundMusiceMute = false;
    bool _isClickSoundMute = false;
    bool _isEffectSoundMute = false;
    bool _isInitialized = false;
    bool _isInitializedEngine = false;
    bool _isInitializedPck = false;  ///< the packages are loaded or on their way
    std::vector<std::uint32_t> _queuedPostEvents;
};

}  // namespace Utility::Audio
