/*
 * Registers a component that only holds a list of quest views.
 */
#include "events_and_quests/screens/quests/GoldenQuestRow.h"

#include "engine/object/ComponentClass.h"
#include "events_and_quests/screens/quests/GoldenQuestView.h"

ENGINE_COMPONENT(GoldenQuestRow);
