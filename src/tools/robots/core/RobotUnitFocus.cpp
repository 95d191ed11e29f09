// The march of a robot to the tile that the operator has named.

#include "alliance/system/GuildSystem.h"
#include "events/bus/EventSystem.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/WorldMap.h"
#include "tools/robots/core/RobotBehavior.h"
#include "tools/robots/core/RobotConnectionWraper.h"
#include "tools/robots/core/RobotUnit.h"
#include "tools/robots/world/MarchSteps.h"
#include "world/sync/WorldMapSystem.h"
#include "world/sync/WorldMapSystemEvents.h"

void RobotUnit::TrySendTroopToTarget(int x, int y) {
    // The exchange tests and claims the flag in one step, so a second target is ignored while one
    // is pending. A robot that is not connected leaves the flag alone.
    if (!_connected || std::exchange(_runningFocus, true)) return;
    if (!MarchSteps::HasFreeMarch(*_usedWraper)) return RunFocusTargetEnd();
    _focusTarget = {x, y};
    auto& map = Get<WorldMapSystem>();
    // A tile already in view is judged at once; otherwise its part of the map has to be fetched
    // first.
    if (map.WorldMapInfo().CurrentKindomId != -1 && map.WorldMapInfo().IsInViewPort(x, y))
        return CheckFocusTargetState();
    _usedEventSystem->RegisterListenerWithObject<KindomMapTileInfoUpdateEvent>(&RobotUnit::OnReceieveWorldMapData,
                                                                               this);
    // The timeout runs before the request goes out, so an answer can always stop it.
    _focusTimeout.Start(FocusTimeOut());
    // The coordinates are taken to lie in the robot's own kingdom, so k comes from its home.
    map.RequestWorldMapData({MarchSteps::HomeOf(*_usedWraper).k, x, y});
}

Engine::Routine RobotUnit::FocusTimeOut() {
    co_await Engine::Seconds(PatienceSeconds);
    // Drops the tile listener, so that an answer that comes too late no longer sets off a march.
    ListenToMapNotices();
    RunFocusTargetEnd();
    OnPlayerAttrNotify();
}

void RobotUnit::OnReceieveWorldMapData() {
    _focusTimeout.Stop();
    ListenToMapNotices();
    CheckFocusTargetState();
    // Comes last, because it may request the map around home, and the target tile must be read
    // before that.
    OnPlayerAttrNotify();
}

void RobotUnit::CheckFocusTargetState() {
    // The free march is checked again, since it may have gone while the map data was on its way.
    const TileInfo* const tile =
        MarchSteps::HasFreeMarch(*_usedWraper)
            ? Get<WorldMapSystem>().WorldMapInfo().GetTileInfoAt(_focusTarget.x, _focusTarget.y)
            : nullptr;
    // The first check that answers true ends the chain. A capital that answers false, such as the
    // robot's own, still lets the tile be tried as a resource or a building.
    if (tile && !CheckIsCapital(*tile) && !CheckIsResource(*tile)) CheckIsBuilding(*tile);
    RunFocusTargetEnd();
}

bool RobotUnit::CheckIsCapital(const TileInfo& tile) {
    if (!tile.HasCapital()) return false;
    const CapitalTileInfo capital = tile.CapitalTileInfo();
    if (capital.PlayerId == Get<PlayerSystem>().PlayerId().Value()) return false;
    const auto& guild = Get<GuildSystem>();
    if (guild.IsJoinGuild() && capital.GuildId == guild.GuildInfo()->GuildId) {
        ReinforceTarget(tile);
        return true;
    }
    // A target that fails this check counts as dealt with, though no troops are sent.
    if (!MarchSteps::CheckTargetFriendlyAndAlert(guild, capital.GuildId)) return true;
    // A robot in a guild leaves every shielded capital alone. One without a guild does so only
    // while the shield has time left, so at a rest time of 0 it attacks.
    if (capital.State == EPlayerCapitalState::ePLAYER_CAPITAL_STATE_SHIELD &&
        (guild.IsJoinGuild() || capital.StateRestTime() > 0))
        return false;
    AttackTarget(tile);
    return true;
}

bool RobotUnit::CheckIsResource(const TileInfo& tile) {
    if (!tile.HasResourceTile()) return false;
    if (MarchSteps::CheckTargetFriendlyAndAlert(Get<GuildSystem>(), tile.ResourceTileInfo().GuildId))
        AttackTarget(tile);
    return true;
}

bool RobotUnit::CheckIsBuilding(const TileInfo& tile) {
    if (!tile.HasGuildBuilding()) return false;
    const int owner = tile.GuildBuildingTileInfo().GuildId;
    const auto& guild = Get<GuildSystem>();
    // A building that belongs to no guild is dealt with by doing nothing.
    if (owner == 0) return true;
    // The attack check comes first; only a building that fails it and belongs to the robot's own
    // guild is reinforced.
    if (MarchSteps::CheckTargetFriendlyAndAlert(guild, owner))
        AttackTarget(tile);
    else if (owner == guild.GuildInfo()->GuildId)
        ReinforceTarget(tile);
    return true;
}

void RobotUnit::ReinforceTarget(const TileInfo& tile) {
    // When no fleet can be made, nothing is sent and the focus march simply ends.
    if (const auto fleet = MarchSteps::CreateFleet(*_usedWraper))
        MarchSteps::SendFleet(*_usedWraper, tile, ETroopType::eREINFORCE, *fleet);
}

void RobotUnit::AttackTarget(const TileInfo& tile) {
    if (const auto fleet = MarchSteps::CreateFleet(*_usedWraper))
        MarchSteps::SendFleet(*_usedWraper, tile, MarchSteps::AttackTypeFor(tile), *fleet);
}

// Every way out of a focus march that has claimed the flag ends here, even when no troops were
// sent; otherwise the flag would block later targets and the behaviour would stay stopped.
void RobotUnit::RunFocusTargetEnd() {
    _runningFocus = false;
    if (!_ai) return;
    _ai->StartAI();
    _ai->Wait(1);
}
