#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "engine/assets/Asset.h"
#include "engine/template/Field.h"

namespace Utility::Audio {

enum class AudioType { BackgroundMusic = 0, ClickSound = 1, EffectSound = 2, EffectSound3D = 3 };

/// An event object of the sound project.
class SoundEngineObject : public Engine::Asset {
public:
    std::uint32_t id = 0;
};

/// A feature's reference to one sound event.
struct AudioEventData : Engine::Record {
    Engine::Field<std::uint32_t> ID{this, "ID"};  ///< 0 for none
    Engine::Field<std::shared_ptr<SoundEngineObject>> SoundEngineObjectReference{this, "SoundEngineObjectReference"};
    Engine::Field<AudioType> type{this, "type"};
    Engine::Field<float> duration{this, "duration"};  ///< in seconds; 0 when it is not given
    Engine::Field<std::string> tag{this, "tag"};      ///< free text for authors

    /// The event to use.
    std::uint32_t AudioId() const {
        return SoundEngineObjectReference.Get() ? SoundEngineObjectReference.Get()->id : ID.Get();
    }
};

/// Plays sounds; a service of the runtime. The sound layer fills it in; until then nothing sounds.
struct SoundPlayer {
    std::function<void(std::uint32_t id)> playUISound;
    /// Answers the sound's key; -1 when it does not play.
    std::function<std::int32_t(std::uint32_t audioId, Engine::SceneObject& target, float duration,
                               bool recycleWhenFinished, bool stopWhenFinished)>
        playEffectSoundOnTarget;
    std::function<bool(std::int32_t key)> stopEffectSound;
};

}  // namespace Utility::Audio
