#pragma once

#include <vector>

#include "engine/loop/Routine.h"

/// The routines of the robots and their panel, which can be stopped all at once without touching the game's own.
class RobotTasks {
public:
    static Engine::RoutineHandle Run(Engine::Routine task);
    static void KillAll();
    static int RunningCount();

private:
    void ForgetEnded();

    std::vector<Engine::RoutineHandle> _tasks;
    std::size_t _forgetAt = 0;  ///< as many handles
};

/// At most one task, which ends with its owner.
class RobotTask {
public:
    RobotTask() = default;
    RobotTask(const RobotTask&) = delete;
    RobotTask& operator=(const RobotTask&) = delete;
    ~RobotTask() { Stop(); }

    /// In place of the one that runs.
    void Start(Engine::Routine task) {
        Stop();
        _handle = RobotTasks::Run(std::move(task));
    }
    void Stop() { _handle.Stop(); }

private:
    Engine::RoutineHandle _handle;
};
