#pragma once

#include <exception>

namespace GameLogic {

/// Runs a step whose failure must not keep the next one from running: a call of a view, or a part of a tear-down.
template <class Step>
void Guarded(Step step) {
    try {
        step();
    } catch (const std::exception&) {
    }
}

}  // namespace GameLogic
