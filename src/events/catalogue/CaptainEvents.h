#pragma once

#include "events/bus/DeclareEvent.h"

// Requests to the captain subsystem, which asks the server. The ids are those of the captain table.
EVENT(HireCaptainEvent, (int)CaptainID);
/// Raises the quality.
EVENT(UpgradeCaptainEvent, (int)CaptainID);
EVENT(RankUpCaptainEvent, (int)CaptainID);
/// Draws a new candidate for the captain's fifth skill.
EVENT(RandomSkillCaptainEvent, (int)CaptainID);
/// Replaces the captain's fifth skill by its candidate.
EVENT(ReplaceSkillCaptainEvent, (int)CaptainID);
