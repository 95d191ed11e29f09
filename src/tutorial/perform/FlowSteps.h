#pragma once

// The steps that show nothing.

#include "tutorial/perform/PerformBase.h"

namespace Utility::Newbie {

/// Stands for a row of no known type, and names it in the log.
class PerformDebug : public PerformBase {
public:
    Engine::Routine Execute() override;
};

/// Waits its seconds in Initialize, and so holds up all of its group.
class PerformTimer : public PerformBase {
public:
    Engine::Routine Initialize() override;
    Engine::Routine Execute() override;
};

/// Sets a flag of the tutorial.
class PerformWriteFlag : public PerformBase {
public:
    Engine::Routine Execute() override;
};

/// Waits for the hook of its name, and runs it. A hook that is disabled or destroyed meanwhile ends the step.
class PerformPluginInvoke : public PerformBase {
public:
    Engine::Routine Execute() override;
};

}  // namespace Utility::Newbie
