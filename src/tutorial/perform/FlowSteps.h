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

/// Waits until a lesson is asked for, which then follows this one.
class PerformWaitTeach : public PerformBase {
public:
    Engine::Routine Execute() override;
};

}  // namespace Utility::Newbie
