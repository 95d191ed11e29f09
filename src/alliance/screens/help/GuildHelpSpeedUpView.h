#pragma once

#include "core/types/TimeSpan.h"
#include "engine/ui/Button.h"
#include "events/component/BaseComponent.h"

class DoHelpResponseEvent;
class HelpListContentFiller;
class PlayerPositionInfo;
class SelfHelpItem;

namespace Engine {
class Image;
class Text;
}  // namespace Engine

/// The first tab of the alliance's help: the player's own requests, those of the others, and what helping has earned
/// today.
class GuildHelpSpeedUpView : public BaseComponent {
public:
    void OnStart() override;
    void OnEnabled() override;

    /// Helps everybody.
    void OnClickHelpAll();

private:
    void RefreshCoins(int dailyCoins);
    void RefreshOwnRequests();
    void ShowHelpAll();
    void RefreshRequests();
    void CountDown();
    void OnHelped(const DoHelpResponseEvent& event);

    Engine::Field<HelpListContentFiller> ContentFiller{this, "ContentFiller"};
    Engine::Field<PlayerPositionInfo> PlayerInfo{this, "PlayerInfo"};
    Engine::Field<SelfHelpItem> ResearchItem{this, "ResearchItem"};
    Engine::Field<SelfHelpItem> BuildingItem{this, "BuildingItem"};
    Engine::Field<Engine::Text> GuildCoinText{this, "GuildCoinText"};
    Engine::Field<Engine::Text> ResetTimeText{this, "ResetTimeText"};
    Engine::Field<Engine::Image> GuildCoinSlider{this, "GuildCoinSlider"};
    Engine::Field<Engine::Button> HelpAlllButton{this, "HelpAlllButton", &GuildHelpSpeedUpView::OnClickHelpAll};

    int _scheduleId = 0;        ///< of the countdown; 0 until it runs
    Core::TimeSpan _resetSpan;  ///< until the coins count anew
};
