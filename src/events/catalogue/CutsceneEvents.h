#pragma once

#include "events/bus/DeclareEvent.h"

/// A cut-scene takes the screen, for which the interface of the scene closes, or it is over.
EVENT_MADE_BY(Alloc, CutsceneShowEvent, (bool)doClose);
