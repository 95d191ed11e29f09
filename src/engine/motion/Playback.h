#pragma once

#include "engine/object/Component.h"

namespace Engine {

/// Base of components that play something: in every Stage::Motion they are told how much time has gone by. One that
/// does not play costs nothing.
class Playback : public Component {
protected:
    /// Counts time from now on.
    void StartClock();
    void StopClock();
    bool IsClockRunning() const { return _running; }

    /// Seconds of game time since the clock was started, or since the last call.
    virtual void Advance(float seconds) = 0;

private:
    friend class Playbacks;

    double _toldUntil = 0;
    bool _running = false;
    bool _listed = false;
};

}  // namespace Engine
