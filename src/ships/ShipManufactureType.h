#pragma once

enum class ShipManufactureType { Produce = 0, Upgrade = 1 };
