#pragma once

namespace Utility::Audio {

/// A component that plays the sounds configured on it.
class IAudioPlayer {
public:
    /// While it may not play, its play operations do nothing; a sound that plays already goes on.
    virtual void SetCanPlayNow(bool canPlay) = 0;

protected:
    virtual ~IAudioPlayer() = default;
};

}  // namespace Utility::Audio
