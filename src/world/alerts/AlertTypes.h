#pragma once

#include "core/types/EnumNames.h"

/// A detail of an approaching troop: a row of the table Detect.
NAMED_ENUM(eAlertType, Resources = 1, Name = 2, Level = 3, GuildName = 4, Position = 5, Power = 6, AtkTime = 7,
           FleetCaptainId = 8, FleetCaptainLevel = 9, FleetCaptainQuality = 10, FleetEquip = 11, FleetType = 12,
           FleetCount = 13, FleetLevel = 14, ArmyPower = 35);

/// How much the player sees of a detail: nothing, a range, or the value.
NAMED_ENUM(eAlertValueMode, Lock = 0, Ballpark = 1, Complete = 2);

/// What threatens the player. A conflict is about a tile on which his troop gathers.
NAMED_ENUM(AlertState, None = 0, Scout = 1, Attack = 2, Conflict = 3, GuildAttack = 4);
