#pragma once

#include "engine/object/Component.h"

/// Marks the object whose water an author exports as a navigation mesh.
class RecastExporter : public Engine::Component {};
