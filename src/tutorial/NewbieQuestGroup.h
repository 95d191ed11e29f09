#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "core/types/OrderedMap.h"
#include "events_and_quests/OutsideQuestInfo.h"
#include "protocol/messages/Forward.h"

namespace Subsystems {
class SubsystemBase;
}

/// Of a quest or a chapter. Finished means that its reward waits.
enum class ENewbieQuestFinishState : std::int32_t { eUnfinished, eFinished, eAwarded };

/// The chapters of the tutorial and their quests, as the server last told them. The chapter of a quest is the third and
/// fourth digit of its id from the right.
class NewbieQuestGroup {
public:
    using Chapter = std::shared_ptr<Wire::ChapterQuestState>;
    using Quest = std::shared_ptr<Wire::QuestState>;

    /// Uses the owner's bus, and checks conditions for the owner's player.
    explicit NewbieQuestGroup(const Subsystems::SubsystemBase& owner) : _owner(owner) {}

    // These replace all that is known. Of a repeated id the last record holds.
    void Update(std::span<const Chapter> chapters, std::span<const Quest> quests);
    void UpdateChapters(std::span<const Chapter> chapters);
    void UpdateAllQuests(std::span<const Quest> quests);
    // These keep the others.
    void UpdateModifiedChapters(std::span<const Chapter> chapters);
    void UpdateModifiedQuests(std::span<const Quest> quests);
    void UpdateModifiedQuest(const Quest& quest) { UpdateModifiedQuests({&quest, 1}); }
    /// Sends NewbieQuestEvent if there is anything to recommend.
    void UpdateOutsideQuest();

    /// The first in the server's order that is not awarded; 0 when all are.
    int CurrentChapterId() const { return _currentChapterId; }
    bool HasNewbieChapter() const;
    /// All known quests of the current chapter are awarded; so also without a chapter.
    bool IsChapterComplete() const;
    bool IsAllAwarded() const;
    /// Whether the player meets its condition.
    bool IsChapterEnable(int chapterId) const;
    bool IsCurChapterEnable() const { return IsChapterEnable(_currentChapterId); }
    /// The same; when he does not, the key of the text that says what he lacks.
    bool IsChapterEnable(std::string& requirement) const;

    // Null when it is unknown.
    Chapter GetChapterState(int chapterId) const;
    Quest GetQuest(int questId) const;
    /// Finished or awarded.
    bool IsComplete(int questId) const;
    /// Of the quests whose reward waits.
    int QuestRewardCount() const;
    /// A finished quest of an open chapter, else its first open one, else the chapter's reward.
    std::optional<OutsideQuestInfo> GetOutSideQuestInfo() const;

private:
    void UpdateQuest(const Quest& quest);
    std::optional<OutsideQuestInfo> GetNextOutsideQuest() const;

    const Subsystems::SubsystemBase& _owner;
    Core::OrderedMap<int, Chapter> _dicChapter;
    std::map<int, Quest> _dicQuests;
    std::vector<int> _unawardedQuests;  ///< in the order in which they became known
    int _currentChapterId = 0;
};
