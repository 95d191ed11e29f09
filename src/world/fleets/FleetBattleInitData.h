#pragma once

#include "world/fleets/FleetInitData.h"
