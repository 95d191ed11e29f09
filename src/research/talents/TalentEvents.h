#pragma once

#include "events/bus/DeclareEvent.h"

/// A talent has reached this level; the points are those that are left.
EVENT(TalentLevelUpResponse, (int)TalentLevelId, (int)TalentPoint);

/// The server has replaced all talents.
EVENT(TalentInfoNotify, (int)TalentPoint);
