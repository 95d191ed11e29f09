#pragma once

#include "events/bus/DeclareEvent.h"

enum class NewbieQuestKind { QuestUpdated = 0, ChapterUpdated = 1 };

/// The quests of the tutorial arrived from the server or changed.
EVENT(NewbieQuestEvent, (NewbieQuestKind)Kind);
