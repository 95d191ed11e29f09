#pragma once

#include <functional>

#include "engine/assets/Asset.h"
#include "engine/motion/Curve.h"

namespace Engine {

/// Calls an operation by name on the components beside the one that plays the clip.
struct AnimationEvent : Record {
    static constexpr float AtEnd = 1e9f;
    Field<float> time{this, "time", AtEnd};  ///< in seconds after the clip's start
    Field<std::string> operation{this, "operation"};
    Field<Value> argument{this, "argument"};  ///< nothing for an operation that takes none

    void CallOn(SceneObject& object) const;
};

/// Moves an object by a curve over seconds for each axis. An axis without keys keeps its place or size, and is not
/// turned about.
struct AnimationTrack : Record {
    enum class Moves { Place, Turn, Size };
    Field<std::string> path{this, "path"};  ///< below the object that plays the clip; empty for that one
    Field<Moves> moves{this, "moves"};      ///< relative to the parent; turns are in degrees
    Field<Curve> x{this, "x"}, y{this, "y"}, z{this, "z"};
};

/// An animation: how long it lasts, what it moves and what it calls on the way.
///
///     {"length": 1.5, "loops": false, "events": [{"time": 0.5, "operation": "OnHalf"}, {"operation": "OnEnd"}],
///      "tracks": [{"path": "Radar", "moves": "Turn", "y": [[0, 0], [1.5, 360]]}]}
class AnimationClip : public Asset, public FieldOwner {
public:
    Field<float> length{this, "length", 1};  ///< in seconds
    Field<bool> loops{this, "loops"};
    FieldList<AnimationEvent> events{this, "events"};  ///< in the order of their times
    FieldList<AnimationTrack> tracks{this, "tracks"};

    AnimationClip() = default;
    explicit AnimationClip(float seconds) { length = seconds; }
    /// Adds a call, at the end unless a time is given.
    AnimationClip& Call(std::string operation, float time = AnimationEvent::AtEnd);
    /// Moves the object and those below it to where they are after so many seconds, repetitions included. Tracks of
    /// objects that are not there do nothing.
    void Pose(const SceneObject& object, float seconds) const;

    /// What plays where data names no clip: it lasts a second, so that whoever waits for its end is served.
    static const std::shared_ptr<AnimationClip>& StandIn();
};

/// A place on its way through a clip.
class ClipCursor {
public:
    /// Events before the starting point are left out.
    void Start(const AnimationClip& clip, float seconds);
    /// Hands the events that it passes to the callback, which answers whether to go on.
    void Advance(const AnimationClip& clip, float seconds, const std::function<bool(const AnimationEvent&)>& pass);

    /// Since the start, repetitions included.
    float Seconds() const { return _seconds; }

private:
    float _seconds = 0;
    int _round = 0;
    std::size_t _nextEvent = 0;
};

}  // namespace Engine
