#pragma once

#include <cstdint>
#include <unordered_map>

#include "engine/object/ShortLived.h"
#include "engine/template/Field.h"
#include "services/audio/AudioEventData.h"
#include "services/audio/IAudioPlayer.h"
#include "services/audio/IAudioPlayerFilter.h"

namespace Utility::Audio {

/// Plays the sounds that authors attach to a window, a control or a thing in the scene: when the object appears, when
/// it comes into view, or on request. Controls and animations call the operations by name.
///
/// Keys are those of sounds at a place; -1 stands for sounds without one and for those that were not played.
class AudioPlayerSoundEngine : public Engine::Component, public IAudioPlayer {
public:
    struct AudioPlayData : AudioEventData {
        AudioPlayData() = default;
        AudioPlayData(std::uint32_t audioId, AudioType audioType, bool playOnStart)
            : AudioEventData(audioId, audioType, 0) {
            playOnEnable = playOnStart;
        }

        Engine::Field<bool> playOnEnable{this, "playOnEnable"};
        /// At a place, the sound is also stopped when its time is over.
        Engine::Field<bool> stopOnDisable{this, "stopOnDisable"};
        Engine::Field<bool> playInViewPort{this, "playInViewPort"};  ///< while the target is seen, not on enable
        /// Where it sounds; null for the player's own place.
        Engine::Field<Engine::SceneObject> target{this, "target", Engine::Unset::StaysEmpty};
        /// The duration holds in place of the event's own.
        Engine::Field<bool> overrideDefault{this, "overrideDefault"};
    };

    Engine::FieldList<AudioPlayData> audioPlayDatas{this, "audioPlayDatas"};
    /// Carries an IAudioPlayerFilter, which may hold back sounds without a place.
    Engine::Field<Engine::SceneObject> filter{this, "filter", Engine::Unset::StaysEmpty};

    // Plays of what is configured, by its place in the list.
    std::int32_t PlayAudioSingle();
    std::int32_t PlayAudioByIndex(std::int32_t index);
    void PlayAudioAll();
    // For controls and animations.
    void PlayByIndex(std::int32_t index);
    void PlayAudioSingleWhenToggleTrue(bool toggleValue);
    /// Sounds at most once in 0.06 s.
    void PlayAudioOnScroll(const Engine::Vector2& position);
    void PlayAudioOnSlider(float value);
    /// The music of the scene that the game is in.
    void PlayCurrentBackgroundMusic();

    /// Any event, as a sound without a place.
    std::int32_t PlayAudioById(std::uint32_t id);
    /// The event as it is configured here, if it is. Plays also while this player may not.
    std::int32_t PlayAudioById(std::uint32_t id, Engine::SceneObject* defaultTarget);

    std::int32_t PlayAudio(const AudioPlayData& data);
    /// Without a player: nothing holds it back.
    static std::int32_t PlayAudio(const AudioPlayData& data, Engine::SceneObject* defaultTarget);

    // Only sounds at a place can be stopped.
    /// The latest one of the event.
    void StopEffectSoundById(std::uint32_t audioId);
    void StopEffectSoundByKey(std::int32_t key);
    void StopAllSound();

    bool CanPlayNow() const { return _canPlayNow; }
    void SetCanPlayNow(bool canPlay) override { _canPlayNow = canPlay; }
    IAudioPlayerFilter* Filter();

    void OnCreated() override;
    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    void OnVisibilityChange(std::int32_t index, bool isVisible);
    void PlayAudioOnMove();

    bool _canPlayNow = true;
    /// The latest key of each event.
    std::pmr::unordered_map<std::uint32_t, std::int32_t> _idToKeyDic{&Engine::ShortLivedMemory()};
    std::pmr::unordered_map<std::int32_t, std::uint32_t> _keyToIdDic{&Engine::ShortLivedMemory()};
    float _timeStamp = 0;  ///< seconds until a scroll view or slider may sound again
    Engine::Ref<IAudioPlayerFilter> _filter;
};

}  // namespace Utility::Audio
