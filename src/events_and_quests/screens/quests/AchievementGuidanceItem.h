#pragma once

#include <optional>

#include "engine/ui/Button.h"
#include "events/component/BaseComponent.h"
#include "events_and_quests/OutsideQuestInfo.h"

class LanguageSwitcher;
class TraceEmission;

/// The quest that the main screen recommends. A tap leads to where it is done, or collects its reward.
class AchievementGuidanceItem : public BaseComponent {
public:
    void UpdateView();
    void OnClickGuidance();

    void OnStart() override;
    void OnEnabled() override;

protected:
    void OnDestroyFromBase() override;

private:
    /// False for a quest that the tables lack.
    bool ShowMessage();
    /// False when that is done in a window of its own.
    bool RequestGetReward();
    void ShowRewardEffect();

    Engine::Field<LanguageSwitcher> GuidanceMessage{this, "GuidanceMessage"};
    Engine::Field<Engine::SceneObject> GiftIcon{this, "GiftIcon"};
    Engine::Field<Engine::SceneObject> GuidanceIcon{this, "GuidanceIcon"};
    Engine::Field<Engine::Button> UserClickButton{this, "UserClickButton", &AchievementGuidanceItem::OnClickGuidance};
    Engine::Field<Engine::SceneObject> MainObj{this, "MainObj"};
    Engine::Field<Engine::SceneObject> VFXObj{this, "VFXObj"};            ///< a reward waits
    Engine::Field<::TraceEmission> TraceEmission{this, "TraceEmission"};  ///< its end is where rewards are kept

    std::optional<OutsideQuestInfo> _outsideQuest;
};
