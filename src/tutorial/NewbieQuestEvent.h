#pragma once

#include "events/bus/DeclareEvent.h"

enum class NewbieQuestEventKind { QuestUpdated = 0, ChapterUpdated = 1 };

/// The quests of the tutorial arrived from the server or changed.
EVENT(NewbieQuestEvent, (NewbieQuestEventKind)EventKind);
