#pragma once

#include "engine/loop/Routine.h"

namespace Engine {
class Runtime;
}

// A desktop has no SDK that would sign the player in, so the client goes the way of the developers.

/// Taps the splash in time, which brings up the form for an account.
Engine::Routine OpenLoginForm(Engine::Runtime& runtime);
/// For a screen that nobody touches: also sends the form, with the account that was used last.
Engine::Routine LogInAsBefore(Engine::Runtime& runtime);
