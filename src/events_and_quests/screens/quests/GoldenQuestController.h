#pragma once

#include <optional>

#include "events_and_quests/quests/GoldenQuestGroup.h"
#include "ui/toggles/LatchGroup.h"

class GoldenQuestContainer;
class GoldenQuestDetail;

/// Knows which of the quests for gold is selected, and sends what the player decides about it.
class GoldenQuestController : public LatchGroup {
public:
    // For the window around.
    void OnShow(bool hasInitData);
    void OnHide();

    const GoldenQuestInfo& SelectedQuest();
    void SelectQuest(const GoldenQuestInfo& quest);

    // Buttons.
    void Accept();
    void Reject();
    /// Asks first.
    void GiveUp();
    void GetReward();
    /// Takes note that the time is over.
    void Fail();

protected:
    void OnSelectedChanged(Latch& latch) override;

private:
    /// As the server last told of it; none when it is gone.
    void Show(const GoldenQuestInfo& quest);
    void Deselect();
    void OnAccepted();
    void OnNews();
    int SelectedId() { return SelectedQuest().questId; }

    Engine::Field<GoldenQuestDetail> _questDetailView{this, "_questDetailView"};
    Engine::Field<GoldenQuestContainer> _questContainer{this, "_questContainer"};

    std::optional<GoldenQuestInfo> _questInfo;  ///< empty until something was selected
};
