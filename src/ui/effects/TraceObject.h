#pragma once

#include <deque>

#include "engine/motion/TrailRenderer.h"
#include "engine/object/Transform.h"
#include "engine/template/Event.h"

enum class TraceState { Initialize, Ready, Move, Dead, Decay };

/// One thing that flies along its waypoints and then disappears. All its times are counted in fixed steps.
class TraceObject : public Engine::Component {
public:
    Engine::Field<TraceState> traceState{this, "traceState"};
    Engine::Field<int> initFrame{this, "initFrame", 1};
    Engine::Field<int> readyFrame{this, "readyFrame", 40};  ///< how long it gathers at its first waypoint
    Engine::Field<float> readyLerpRate{this, "readyLerpRate", 0.1f};
    /// Units of the parent a step. Without a speed each step leads to the next waypoint, so that every flight ends.
    Engine::Field<float> moveSpeed{this, "moveSpeed"};
    Engine::Field<int> deadFrame{this, "deadFrame", 20};  ///< how long it stays at its end
    Engine::Field<Engine::TrailRenderer> trailRenderer{this, "trailRenderer"};
    Engine::Event<> onSpawn{this, "onSpawn"};
    /// At the end of the flight, and once more when the object goes away.
    Engine::Event<> onDead{this, "onDead"};

    std::deque<Engine::Vector3> waypoints;  ///< in the space of the parent

    /// Ends the flight here.
    void TraceEnd();

    void OnFixedFrame() override;
    void OnDisabled() override;

private:
    void Initialize();
    void Gather();
    void Move();
    void Linger();
    void Enter(TraceState state);

    int _frameCount = 0;  ///< in the present state
};
