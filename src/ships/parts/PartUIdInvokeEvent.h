#pragma once

#include "engine/template/Event.h"

/// A widget's event that hands on the id of a part.
using PartUIdInvokeEvent = Engine::Event<int>;
