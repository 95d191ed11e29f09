#pragma once

#include "events_and_quests/quests/GoldenQuestGroup.h"
#include "ui/images/LatestSprite.h"
#include "ui/images/PictureEvents.h"
#include "ui/toggles/Latch.h"

class LanguageSwitcher;

/// One of the quests for gold, or the place of one: the next offer's, or that of the quest in progress.
class GoldenQuestView : public Latch {
public:
    bool IsInProgress = false;  ///< it stands in the place of the quest in progress

    void InitView(const GoldenQuestInfo& quest);
    const GoldenQuestInfo& Current() const { return _curQuest; }
    static bool IsAcceptQuest(EGoldQuestState state);
    bool CanSelect() const override;

    void OnCreated() override;
    void OnFrame() override;

private:
    void ShowQuest();
    void RefreshDebugInfo(bool pre, bool now);

    StringInvokeEvent _onStateChanged{this, "_onStateChanged"};  ///< by its name
    SpriteInvokeEvent _onIconChanged{this, "_onIconChanged"};
    Engine::Field<LanguageSwitcher> _gainGold{this, "_gainGold"};
    Engine::Field<LanguageSwitcher> _condition{this, "_condition"};
    StringInvokeEvent _onRefreshTimeChanged{this, "_onRefreshTimeChanged"};  ///< until the next offer
    BoolInvokeEvent _acceptState{this, "_acceptState"};

    GoldenQuestInfo _curQuest;
    LatestSprite _icon;
    std::shared_ptr<CommonUtility::EventSystem::PropertyListener<bool>> _listener;
};
