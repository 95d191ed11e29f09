/*
 * Passes the player's VIP figures to bound events. Listeners live from OnEnabled to
 * OnDisableFromBase; each handler reads the current values from PlayerSystem and raises its own
 * events, so the handlers can run in any order.
 */
#include "player/screens/vip/PlayerVipInfoView.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/ORVUtility.h"
#include "engine/object/ComponentClass.h"
#include "player/system/PlayerSystem.h"
#include "tables/Formula.h"
#include "tables/growth/PlayerLevelSettings.h"

ENGINE_COMPONENT(PlayerVipInfoView);

void PlayerVipInfoView::OnEnabled() {
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (!player) return;
    // All figures depend on the level.
    _listeners = {
        player->Vip().AddValueChangeListener(&PlayerVipInfoView::Refresh, this),
        player->VipExp().AddValueChangeListener(&PlayerVipInfoView::OnVipPointChanged, this),
        player->VipContinuousDays().AddValueChangeListener(&PlayerVipInfoView::OnVipContinuousDaysChanged, this)};
    // Changes made while the view was disabled reached no listener, so everything is read anew.
    Refresh();
}

void PlayerVipInfoView::OnDisableFromBase() {
    // The list is emptied as it is walked, so a second disable finds nothing to unregister.
    for (const auto& listener : std::exchange(_listeners, {})) listener->Unregister();
}

void PlayerVipInfoView::Refresh() {
    OnVipChanged();
    OnVipPointChanged();
    OnVipContinuousDaysChanged();
}

void PlayerVipInfoView::OnVipChanged() {
    if (const auto* const player = GetSubsystem<PlayerSystem>()) _vipLevel.Raise(std::to_string(player->Vip().Value()));
}

void PlayerVipInfoView::OnVipPointChanged() {
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (!player) return;
    constexpr int PointsGroup = 10001;
    const auto* const next = TableManager::VIPDataSettings::Get(player->Vip().Value() + 1, PointsGroup);
    // At the highest level there is no next row, so the goal is that of the own level and counts
    // as reached: with a goal of 500 it shows "500/500" and a rate of 1.
    const auto* const goal = next ? next : TableManager::VIPDataSettings::Get(player->Vip().Value(), PointsGroup);
    const int needed = goal ? goal->Value1 : 0, points = next ? player->VipExp().Value() : needed;
    _hasNextLevel.Raise(next != nullptr);
    _vipPoint.Raise(ORVUtility::ConvertIntToStringWithCommas(points) + "/" +
                    ORVUtility::ConvertIntToStringWithCommas(needed));
    // A goal of 0, as when neither row exists, gives a full bar and avoids the division.
    _vipPointRate.Raise(needed > 0 ? float(points) / float(needed) : 1);
}

void PlayerVipInfoView::OnVipContinuousDaysChanged() {
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (!player) return;
    const int days = player->VipContinuousDays().Value();
    _continuousDay.Raise(std::to_string(days));
    // Tomorrow is one day further in the run: after 4 days, the points for day 5 are shown.
    _tomorrowPoint.Raise(std::to_string(Formula::DailyVipPoint(player->Vip().Value(), days + 1)));
}
