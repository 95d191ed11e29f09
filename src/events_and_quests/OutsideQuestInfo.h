#pragma once

enum class OutsideQuestType { Achievement, NewbieQuest, NewbieChapterReward };

/// The one quest or reward that the main screen recommends.
struct OutsideQuestInfo {
    int ID = 0;
    bool Finished = false;
    OutsideQuestType QuestType{};

    friend bool operator==(const OutsideQuestInfo&, const OutsideQuestInfo&) = default;
};
