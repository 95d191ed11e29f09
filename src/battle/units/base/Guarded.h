#pragma once

#include <exception>

#include "core/log/Debug.h"

namespace GameLogic {

/// Runs a step whose failure is logged and must not keep the next one from running: a call of a view, or a part of a
/// tear-down.
template <class Step>
void Guarded(Step step) {
    try {
        step();
    } catch (const std::exception& error) {
        CommonUtility::Debug::LogErrorFormat("A step of a unit has failed: {0}", error.what());
    } catch (...) {
        CommonUtility::Debug::LogError("A step of a unit has failed");
    }
}

}  // namespace GameLogic
