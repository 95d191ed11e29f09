#pragma once

#include <string>

#include "engine/loop/Routine.h"
#include "tutorial/hooks/TargetWait.h"

/// Scrolls a list to a lesson's target, which may come into the list only later: asks again in each frame until the
/// function says that it has scrolled there. Throws when it never does; see TargetWait.
template <class ScrollTo>
Engine::Routine ScrollToTarget(std::string target, ScrollTo scrollTo) {
    TargetWait wait(std::move(target));
    while (!scrollTo()) {
        co_await Engine::NextFrame();
        wait.CountFrame();
    }
    co_await Engine::NextFrame();
}
