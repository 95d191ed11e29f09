/*
 * Calls a callback a given number of times from a coroutine, pausing a second after each call;
 * zero or less calls nothing.
 */
#include "store/StoreTest.h"

#include "engine/loop/Routine.h"
#include "engine/object/ComponentClass.h"

ENGINE_COMPONENT(StoreTest);

void StoreTest::SendTimes(int times, Engine::Callback<void()> onSend) {
    StartRoutine(Send(times, std::move(onSend)));
}

Engine::Routine StoreTest::Send(int times, Engine::Callback<void()> onSend) {
    for (int sent = 0; sent < times; ++sent) {
        onSend();
        co_await Engine::Seconds(1);
    }
}
