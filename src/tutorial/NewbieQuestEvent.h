#pragma once

#include "events/bus/DeclareEvent.h"

enum class NewbieQuestEventKind { QuestUpdated = 0, ChapterUpdated = 1 };

/// The quests of the tutorial arrived from the server or changed, or a chapter's closing film has ended.
EVENT(NewbieQuestEvent, (NewbieQuestEventKind)EventKind);

enum class NewbieChapterEventKind { Start = 0, End = 1 };

/// The window that opens a chapter comes or goes.
EVENT(NewbieChapterEvent, (NewbieChapterEventKind)EventKind);
