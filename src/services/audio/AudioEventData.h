#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/device/SoundComponents.h"

namespace Utility::Audio {

/// Only EffectSound3D sounds at a place; the others are played alike.
enum class AudioType { BackgroundMusic = 0, ClickSound = 1, EffectSound = 2, EffectSound3D = 3 };

/// A feature's reference to one sound event, by its id or by its object in the sound project.
struct AudioEventData : Engine::Record {
    AudioEventData() = default;
    AudioEventData(std::uint32_t eventId, AudioType audioType, float seconds) {
        ID = eventId;
        type = audioType;
        duration = seconds;
    }

    Engine::Field<std::uint32_t> ID{this, "ID"};  ///< 0 for none
    Engine::Field<std::shared_ptr<Engine::SoundProjectObject>> SoundEngineObjectReference{this,
                                                                                          "SoundEngineObjectReference"};
    Engine::Field<AudioType> type{this, "type"};
    Engine::Field<float> duration{this, "duration"};  ///< in seconds; 0 when it is not given
    Engine::Field<std::string> tag{this, "tag"};      ///< free text for authors

    /// The event to use.
    std::uint32_t AudioId() const;
    bool Is3D() const { return type == AudioType::EffectSound3D; }

    const std::shared_ptr<Engine::SoundProjectObject>& ObjectReference() const { return SoundEngineObjectReference; }
    /// Anything but an event leaves the reference empty.
    void SetObjectReference(std::shared_ptr<Engine::SoundProjectObject> object);
};

}  // namespace Utility::Audio
