#pragma once

#include <optional>

#include "ui/windows/UIRootHandler.h"
#include "world/rallies/RallyItemInfo.h"

class BuzzerAttackView;
class CancelRallyNotifyEvent;
class RallyAndBuzzerDefenseView;
class RallyAttacklView;

/// One battle of the player's alliance, whose id it opens with. It closes when the battle ends.
class GuildBattleDetailUI : public Utility::UI::UIRootHandler {
public:
    void OnCreated() override;
    void OnShow() override;
    void OnHide() override;

private:
    void ShowView();
    void OnBattleEnded(const CancelRallyNotifyEvent& event);
    /// After a reconnection the list comes anew, without the notices of the time between.
    void OnBattlesLoaded();
    void TellOfEnd();

    Engine::Field<::RallyAttacklView> RallyAttacklView{this, "RallyAttacklView"};
    Engine::Field<::BuzzerAttackView> BuzzerAttackView{this, "BuzzerAttackView"};
    Engine::Field<RallyAndBuzzerDefenseView> DefenseView{this, "DefenseView"};

    std::optional<RallyItemInfo> _rallyInfo;  ///< nothing while the window is hidden
};
