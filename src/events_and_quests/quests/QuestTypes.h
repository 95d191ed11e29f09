#pragma once

#include "core/types/EnumNames.h"
#include "engine/object/Data.h"

/// The Type of a row of the table Quest.
NAMED_ENUM(EQuestType, eUnknown = 0, eCity = 1, eArmy = 2, eTech = 3, eChallenge = 4, eGrowth = 5, eNewbie = 6,
           eNPCPVP = 7, eDaily = 9);

enum class QuestToggleType { Quest, GoldenQuest };

/// Opens the government's window on one of its pages.
struct QuestInitData : Engine::Data {
    explicit QuestInitData(QuestToggleType uiType) : UiType(uiType) {}

    QuestToggleType UiType;
};
