#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "core/types/OrderedMap.h"
#include "jobs/lines/BaseSchedule.h"
#include "protocol/messages/Forward.h"

enum class EGoldQuestState : std::int32_t;

/// A quest for gold, with the clock of its deadline or of its slot's next offer. News replace it with another.
class GoldenQuestInfo : public BaseSchedule {
public:
    /// An empty slot.
    static GoldenQuestInfo NONE() { return {}; }

    GoldenQuestInfo() = default;
    explicit GoldenQuestInfo(const Wire::GoldQuestState& record);

    int questId = 0;
    EGoldQuestState state{};
    int value = 0;  ///< the progress
    int Group = 0;

    /// The same quest, begun at the same moment.
    bool Equals(const GoldenQuestInfo& other) const;
    // In the player's language; empty for a quest that the tables lack.
    std::string TitleText() const;
    std::string ProgressText() const;
};

/// The quest for gold that the player works on, and one offer for each group.
class GoldenQuestGroup {
public:
    const GoldenQuestInfo& CurrentQuest() const { return _curQuest; }
    /// Fills the list anew: the current quest, also when there is none, then the offers in the server's order.
    void GetSortedQuest(std::vector<GoldenQuestInfo>& list) const;

    /// Null, like a record without a quest, stands for none.
    void SetCurrentQuest(const Wire::GoldQuestState* record);
    /// Throws std::runtime_error at an empty offer and at the second of a group; those before it stay.
    void UpdateQuests(const std::vector<std::shared_ptr<Wire::GoldQuestState>>& records);
    void Clear();

private:
    GoldenQuestInfo _curQuest;
    Core::OrderedMap<int, GoldenQuestInfo> _dicInfos;
};
