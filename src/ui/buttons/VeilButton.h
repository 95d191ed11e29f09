#pragma once

#include "engine/ui/Button.h"

/// Takes the presses beside a dialog. Within a window it also takes the back key, which so closes the dialog first.
class VeilButton : public Engine::Button {};
