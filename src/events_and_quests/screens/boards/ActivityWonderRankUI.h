#pragma once

#include <memory>

#include "protocol/messages/Forward.h"
#include "ui/windows/UIRootHandler.h"

class ActivityStatusChangeEvent;
class ActivityStatusView;
class LanguageSwitcher;
class WonderGuildRankListContentFiller;
class WonderGuildRankListItem;
class WonderRankResponseEvent;
namespace ProtocolDefine {
enum class EClientActivityStatus : std::int32_t;
}

/// How far the alliances have built one wonder. Opened with the id of its world building.
class ActivityWonderRankUI : public Utility::UI::UIRootHandler {
public:
    void OnShow() override;
    void OnHide() override;
    void OnReloaded() override;

private:
    /// Without an activity nothing is known of its phase.
    void TakeActivity();
    void UpdateActivityStatusText();
    void RequestWonderRank();
    void OnRecvRankResponse(const WonderRankResponseEvent& event);
    void OnRecvUpdateStatus(const ActivityStatusChangeEvent& event);
    ProtocolDefine::EClientActivityStatus Status() const;

    Engine::Field<int> RefreshTime{this, "RefreshTime", 600};  ///< in seconds
    Engine::Field<LanguageSwitcher> TitleText{this, "TitleText"};
    Engine::Field<ActivityStatusView> StatusView{this, "StatusView"};
    Engine::Field<WonderGuildRankListContentFiller> ContentFiller{this, "ContentFiller"};
    Engine::Field<WonderGuildRankListItem> SelfGuildItem{this, "SelfGuildItem"};

    int _buildingId = 0;
    std::shared_ptr<Wire::ClientActivityInfo> _clientActivityInfo;
    std::int32_t _scheduleId = 0;
};
