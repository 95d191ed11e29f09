#pragma once

#include "events/component/BaseComponent.h"

/// The ships of a march on the map, in a column, with the line of their way. It is not built yet.
class MarchController : public BaseComponent {};
