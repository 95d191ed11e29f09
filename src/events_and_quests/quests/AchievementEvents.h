#pragma once

#include <memory>

#include "events/bus/DeclareEvent.h"
#include "protocol/messages/Forward.h"

/// All quests were loaded, into a new quest group.
EVENT(GetQuestInfoResponseEvent);

/// The reward of a quest was collected, and the quest group has taken in what follows.
EVENT(GetQuestRewardResponseEvent, (std::shared_ptr<const Wire::MSG_GS2CL_QUEST_GET_REWARD_RESPONSE>)Response);
