#pragma once

#include "engine/loop/Runtime.h"

/// The application.
class GameApp {
public:
    /// Whether its start-up has finished.
    static bool IsInitialized() { return Engine::Service<Start>().isDone; }
    static void SetInitialized(bool isInitialized) { Engine::Service<Start>().isDone = isInitialized; }

private:
    struct Start {
        bool isDone = false;
    };
};
