#pragma once

#include "core/types/EnumNames.h"

NAMED_ENUM(EShipType, EAll = 0, ESubmarine = 1, EDestroyer = 2, EAircraftCarrier = 3, EBattleShip = 4, EWorker = 5);

/// Where a part sits on a ship.
NAMED_ENUM(EPartType, eUnknown = 0, eWeapon = 1, eArmor = 2, eEngine = 3, eOther = 4, eSupport = 5);

/// How good a part or a material is.
NAMED_ENUM(ItemQualityLevel, NoQuality = 0, Common = 1, Fine = 2, Rare = 3, Epic = 4, Legendary = 5);
