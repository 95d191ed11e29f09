#pragma once

#include <string>

#include "engine/object/Transform.h"
#include "engine/template/Field.h"
#include "render/effects/EffectPlayer.h"
#include "services/audio/AudioPlayerSoundEngine.h"

namespace BattleField {

/// One part of what is seen and heard of a shot: the flash at the gun, what flies, or its end.
struct WeaponDisplayConfig : Engine::Record {
    Engine::Field<Engine::Transform> transform{this, "transform", Engine::Unset::StaysEmpty};
    Engine::Field<EffectPlayer> effect{this, "effect", Engine::Unset::StaysEmpty};
    Engine::Field<::Utility::Audio::AudioPlayerSoundEngine> audio{this, "audio", Engine::Unset::StaysEmpty};

    /// Which effect is played; the first one for an empty name. Any name stands for the second sound.
    void SetEffectPlayName(std::string name) { _name = std::move(name); }

    /// In the world, where it stays when the view moves on.
    void Play(const Engine::Vector3& position, const Engine::Quaternion& rotation, bool emitSound);
    /// Ends what this part has played before.
    void Play(bool emitSound);
    /// Lets what plays come to its end by itself.
    void Reset();
    /// Ends it, but for the sound.
    void Recyle();
    /// With the view: the part may lie elsewhere.
    void Destroy();
    /// Appends the effects.
    void CollectEffectPath(std::vector<std::string>& paths) const;

private:
    void UnattachSound();

    int effectKey = 0, audioKey = 0;  ///< above 0 while they may play
    std::string _name;
};

}  // namespace BattleField
