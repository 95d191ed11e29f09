#pragma once

#include <memory>

#include "protocol/messages/Forward.h"

/// The kinds of row in the government's list, which has a template for each.
enum class GovermentListItemType { RecommendQuest, GeneralQuest, Title };

/// One row of the government's list. A title carries the first quest below it.
struct GovermentItemData {
    std::shared_ptr<Wire::QuestState> Quest;
    GovermentListItemType ItemType{};
};
