/*
 * Registers three components, of which one restarts a countdown whenever it runs out, one starts a
 * routine that waits a second, and one does nothing at all.
 */
#include "tools/prototypes/scenes/effects/EmptyTests.h"

#include "engine/loop/Runtime.h"

ENGINE_COMPONENT(DestroyEffectTest);
ENGINE_COMPONENT(ShipWindingTest);
ENGINE_COMPONENT(ShootTester);

void DestroyEffectTest::OnStart() {
    _restIntervalTime = _intervalTime;
}

void DestroyEffectTest::OnFrame() {
    _restIntervalTime -= GetRuntime().Time().delta;
    if (_restIntervalTime <= 0) _restIntervalTime = _intervalTime;
}

void ShipWindingTest::OnStart() {
    StartRoutine([]() -> Engine::Routine { co_await Engine::Seconds(1); }());
}
