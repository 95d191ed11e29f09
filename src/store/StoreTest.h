#pragma once

#include "engine/object/Callback.h"
#include "engine/object/Component.h"

/// Repeats a request for developers.
class StoreTest : public Engine::Component {
public:
    /// The first time at once, then every second.
    void SendTimes(int times, Engine::Callback<void()> onSend);

private:
    static Engine::Routine Send(int times, Engine::Callback<void()> onSend);
};
