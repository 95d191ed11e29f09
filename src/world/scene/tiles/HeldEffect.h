#pragma once

#include <string>

class EffectPlayer;
namespace Utility::Effect {
struct PlayEffectParameter;
}

/// An effect that lasts until it is cleared, such as a shield or a fire. Only one plays at a time.
///
/// One that is out of sight is refused, so play it again whenever its object comes into view or has news.
class HeldEffect {
public:
    HeldEffect() = default;
    HeldEffect(const HeldEffect&) = delete;

    bool IsPlaying() const { return _key > 0; }
    /// The last entry of this id. Does nothing while an effect plays.
    void Play(EffectPlayer& player, const std::string& id);
    void Play(Utility::Effect::PlayEffectParameter&& effect);
    /// At once, without dying out.
    void Clear();

private:
    int _key = -1;
};
