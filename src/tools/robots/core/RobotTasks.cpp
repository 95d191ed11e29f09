/*
 * Keeps the handles of started routines in one shared list, so that they can be counted or stopped
 * together.
 */
#include "tools/robots/core/RobotTasks.h"

#include "engine/loop/Runtime.h"

Engine::RoutineHandle RobotTasks::Run(Engine::Routine task) {
    const Engine::RoutineHandle handle = Engine::Runtime::Current().StartRoutine(std::move(task));
    RobotTasks& tasks = Engine::Service<RobotTasks>();
    // Sweeping only at a threshold keeps Run cheap. If 100 still run after a sweep, the next comes
    // at 216 handles.
    if (tasks._tasks.size() >= tasks._forgetAt) tasks.ForgetEnded();
    tasks._tasks.push_back(handle);
    return handle;
}

void RobotTasks::KillAll() {
    // The list is emptied first, so a routine started during a Stop cannot disturb this loop.
    for (Engine::RoutineHandle& task : std::exchange(Engine::Service<RobotTasks>()._tasks, {})) task.Stop();
}

int RobotTasks::RunningCount() {
    RobotTasks& tasks = Engine::Service<RobotTasks>();
    tasks.ForgetEnded();
    return int(tasks._tasks.size());
}

void RobotTasks::ForgetEnded() {
    std::erase_if(_tasks, [](const Engine::RoutineHandle& task) { return task.IsDone(); });
    _forgetAt = 2 * _tasks.size() + 16;
}
