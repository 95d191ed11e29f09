/*
 * Moves one object through its life, one fixed step at a time. OnFixedFrame hands each step to the
 * method of the present state, and these go on through Enter: spawn, gather at the first waypoint,
 * fly along the rest, linger, be destroyed. The waypoints must be filled before gathering begins,
 * since an empty list counts as a finished flight.
 */
#include "ui/effects/TraceObject.h"

#include "engine/script/Hotfix.h"

using Engine::Vector3;

ENGINE_COMPONENT(TraceObject);

void TraceObject::OnFixedFrame() {
    HOTFIX(OnFixedFrame);
    switch (traceState) {
        case TraceState::Initialize:
            return Initialize();
        case TraceState::Ready:
            return Gather();
        case TraceState::Move:
            return Move();
        case TraceState::Dead:
            return Linger();
        case TraceState::Decay:
            return GetObject().DestroyNow();
    }
}

void TraceObject::Enter(TraceState state) {
    HOTFIX(Enter, state);
    traceState = state;
    // Each state counts from 0; Initialize and Linger also know their first step by it.
    _frameCount = 0;
}

void TraceObject::TraceEnd() {
    HOTFIX(TraceEnd);
    Enter(TraceState::Dead);
}

void TraceObject::Initialize() {
    HOTFIX(Initialize);
    if (_frameCount == 0) {
        // Set before the event, so that a listener that calls TraceEnd keeps the count of 0 which
        // Linger needs.
        _frameCount = 1;
        onSpawn.Raise();
        return;
    }
    if (_frameCount++ < initFrame) return;
    // Drops what the trail drew while the object was being put in place.
    if (trailRenderer) trailRenderer->Clear();
    Enter(TraceState::Ready);
}

void TraceObject::Gather() {
    HOTFIX(Gather);
    // The first waypoint stays in the list, so Move covers what is left of the way to it. At the
    // defaults 41 steps of a tenth each leave about 1.3 percent.
    if (_frameCount++ > readyFrame || waypoints.empty()) return Enter(TraceState::Move);
    GetTransform().SetLocalPosition(
        Engine::Mix(GetTransform().LocalPosition(), waypoints.front(), float(readyLerpRate)));
}

void TraceObject::Move() {
    HOTFIX(Move);
    if (waypoints.empty()) return Enter(TraceState::Dead);
    const Vector3 position = GetTransform().LocalPosition(), way = waypoints.front() - position;
    // Landing exactly prevents overshooting and normalizing a zero vector. At speed 5 a waypoint
    // 12 away is reached in the third step; the rest of that step is not carried over.
    if (moveSpeed <= 0 || Engine::Length(way) <= moveSpeed) {
        GetTransform().SetLocalPosition(waypoints.front());
        waypoints.pop_front();
    } else {
        GetTransform().SetLocalPosition(position + Engine::Normalized(way) * moveSpeed);
    }
}

void TraceObject::Linger() {
    HOTFIX(Linger);
    if (_frameCount == 0) {
        _frameCount = 1;
        onDead.Raise();
    } else if (_frameCount++ > deadFrame) {
        Enter(TraceState::Decay);
    }
}

// Listeners must bear a second onDead. An object switched off in flight still reports its end
// here, and is destroyed rather than kept for another use.
void TraceObject::OnDisabled() {
    HOTFIX(OnDisabled);
    onDead.Raise();
    GetObject().Destroy();
}
