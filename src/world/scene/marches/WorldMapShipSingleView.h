#pragma once

#include "events/component/BaseComponent.h"

/// Shows one ship on the world map, of any type. The factory lends it. It is not built yet.
class WorldMapShipSingleView : public BaseComponent {};
