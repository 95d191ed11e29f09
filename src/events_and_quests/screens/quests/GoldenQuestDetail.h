#pragma once

#include "events/component/BaseComponent.h"
#include "events_and_quests/quests/GoldenQuestGroup.h"
#include "ui/binding/InvokeEvents.h"
#include "ui/images/LatestSprite.h"
#include "ui/images/PictureEvents.h"

class LanguageSwitcher;
namespace Engine {
class Text;
}

/// All about the selected quest for gold. A template binds the names of its states to what the player can do.
class GoldenQuestDetail : public BaseComponent {
public:
    /// The values are those of EGoldQuestState; an awarded quest can only be deleted.
    NESTED_NAMED_ENUM(DetailState, eNone = 0, eIdle = 2, eUnfinished = 3, eTimeOut = 4, eFinished = 5, eDeleteOnly = 6,
                      eVipAutoComplete = 7);

    void InitView(const GoldenQuestInfo& quest);
    const GoldenQuestInfo& CurQuest() const { return _curQuestInfo; }

    void OnEnabled() override;
    void OnFrame() override;

protected:
    void OnDisableFromBase() override;

private:
    void RefreshView();
    void ShowQuest();
    /// What the player's VIP level makes of the state.
    DetailState ShowVipEffect(DetailState state);
    void RefreshDebugInfo(bool pre, bool now);

    Engine::Field<Engine::Text> QuestId{this, "QuestId"};        ///< for developers
    StringInvokeEvent _onStateChanged{this, "_onStateChanged"};  ///< by its name
    SpriteInvokeEvent _onIconChanged{this, "_onIconChanged"};
    Engine::Field<LanguageSwitcher> _condition{this, "_condition"};
    StringInvokeEvent _onQuestValueChanged{this, "_onQuestValueChanged"};
    StringInvokeEvent _onDurationChanged{this, "_onDurationChanged"};
    StringInvokeEvent _onGoldChanged{this, "_onGoldChanged"};
    StringInvokeEvent _onVipEffectChanged{this, "_onVipEffectChanged"};
    StringInvokeEvent _onRemainTimeChanged{this, "_onRemainTimeChanged"};
    FloatInvokeEvent _onRemainTimeRateChanged{this, "_onRemainTimeRateChanged"};

    GoldenQuestInfo _curQuestInfo;
    LatestSprite _icon;
    std::shared_ptr<CommonUtility::EventSystem::PropertyListener<bool>> _debugListener;
    Counted<EventListener> _listener;  ///< of the VIP level
};
