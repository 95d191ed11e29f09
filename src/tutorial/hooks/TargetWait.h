#pragma once

#include <string>

/// The patience of a lesson whose target isn't there. Without an end to it the player could never use the game again.
class TargetWait {
public:
    static constexpr double Patience =
        20;  ///< in seconds; those without a connection, or of a change of scene, do not count

    /// The director keeps it; a service of the runtime.
    struct Connection {
        bool isLost = false;
    };

    explicit TargetWait(std::string target) : _target(std::move(target)) {}

    /// For each frame without the target. Throws std::runtime_error, which ends the lesson, when the patience is over.
    void CountFrame();

private:
    const std::string _target;
    double _waited = 0;
};
