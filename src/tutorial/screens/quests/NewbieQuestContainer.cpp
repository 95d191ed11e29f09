/*
 * Fills a fixed number of quest views for the chapter held by the window's container, both when
 * the container refreshes it and after a NewbieQuestEvent. Refresh derives the quest ids from the
 * chapter, keeps those found in the table and in the player's quests, sorts them and gives each
 * view one. _lockedQuestSet remembers locks between refreshes, which is how a fresh unlocking is
 * noticed.
 */
#include "tutorial/screens/quests/NewbieQuestContainer.h"

#include <algorithm>
#include <array>
#include <tuple>

#include "app/subsystems/SystemManagerExtension.h"
#include "engine/script/Hotfix.h"
#include "protocol/messages/Store.h"
#include "tables/player/QuestSettings.h"
#include "tutorial/NewbieQuestEvent.h"
#include "tutorial/NewbieSystem.h"
#include "tutorial/screens/quests/NewbieQuestUI.h"
#include "tutorial/screens/quests/NewbieQuestView.h"

ENGINE_COMPONENT(NewbieQuestContainer);

namespace {

constexpr int FirstTutorialQuest = 6'000'001, QuestsPerChapter = 100;

/// By state; a state that the game does not know comes last.
int PlaceInList(int state) {
    static constexpr std::array order{ENewbieQuestFinishState::eFinished, ENewbieQuestFinishState::eUnfinished,
                                      ENewbieQuestFinishState::eAwarded};
    // An unknown state is not found, so it gets 3, the place after the known 0 to 2.
    return int(std::ranges::find(order, ENewbieQuestFinishState(state)) - order.begin());
}

}  // namespace

void NewbieQuestContainer::OnCreated() {
    HOTFIX(OnCreated);
    _viewContainer->Container().Register(this);
}

void NewbieQuestContainer::OnEnabled() {
    _listener = RegisterListener<NewbieQuestEvent>([this] { Refresh(int(_viewContainer->Container().value())); });
}

void NewbieQuestContainer::OnDisableFromBase() {
    if (_listener) std::exchange(_listener, nullptr)->Unregister();
}

void NewbieQuestContainer::Refresh(const int& chapterId) {
    HOTFIX(Refresh, chapterId);
    const auto* const tutorial = GetSubsystem<NewbieSystem>();
    if (!tutorial) return;
    const NewbieQuestGroup& quests = tutorial->NewbieQuests();
    // Locks remembered from another chapter must not start animations in this one.
    if (std::exchange(_chapterId, chapterId) != chapterId) _lockedQuestSet.clear();

    struct Entry {
        int state, id;
        bool isUnlocked;  ///< since it was shown last
    };
    std::vector<Entry> listed;
    for (int index = 0; index < int(_questViews.Size()); ++index) {
        // Chapter 2 and index 3 give 6000001 + 200 + 3 = 6000204. The number of views limits how
        // many ids are tried.
        const int id = FirstTutorialQuest + chapterId * QuestsPerChapter + index;
        const auto* const row = TableManager::QuestSettings::Get(id);
        if (!row) continue;
        const auto before = quests.GetQuest(row->PreposedID);
        // A preceding quest that the player's data does not contain locks nothing.
        const bool isLocked = before && before->state != ENewbieQuestFinishState::eAwarded;
        if (isLocked) _lockedQuestSet.insert(id);
        if (const auto quest = quests.GetQuest(id))
            listed.push_back({quest->state, id, !isLocked && _lockedQuestSet.contains(id)});
    }
    std::ranges::sort(listed, {}, [](const Entry& entry) { return std::tuple(PlaceInList(entry.state), entry.id); });

    for (std::size_t index = 0; index < _questViews.Size(); ++index) {
        NewbieQuestView& view = *_questViews[index];
        view.GetObject().SetActive(index < listed.size());
        if (index >= listed.size()) continue;
        const Entry& entry = listed[index];
        // RefreshView stops a running unlock, so a view that is still playing is told to play
        // again, or its lock would vanish at once.
        const bool isAnimated = entry.isUnlocked || view.IsPlayingAnim();
        if (isAnimated) _lockedQuestSet.erase(entry.id);
        view.RefreshView(entry.id, isAnimated);
    }
    _hasWardedQuest = std::ranges::any_of(
        listed, [](const Entry& entry) { return entry.state == int(ENewbieQuestFinishState::eAwarded); });
}
