#pragma once

/// The way out of a scene that only lessons lead out of: the player goes on to his port once none has played there for
/// a moment, because it was broken off, has failed or could not start what it was to lead to.
class LessonlessScene {
public:
    /// For each frame in which the scene waits for a lesson to lead on.
    void Step();

private:
    int _triesLeft = 5;  ///< to load the port
    double _idleSeconds = 0;
};
