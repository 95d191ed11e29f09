#pragma once

namespace Utility::Audio {

/// A component that decides whether the sounds attached to its object may play.
class IAudioPlayerFilter {
public:
    virtual bool CanPlayNow() const = 0;

protected:
    virtual ~IAudioPlayerFilter() = default;
};

}  // namespace Utility::Audio
