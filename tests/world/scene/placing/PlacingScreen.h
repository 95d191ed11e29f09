/*
 * Brings a player from his port onto the world map and gives tests short ways to its controllers,
 * building tables and events. EnterMap comes first, since the accessors dereference what the world
 * scene provides. StartPlacing opens build mode through the same event bus the game listens to,
 * and the alliance helpers prepare the server's side for tests that need ground of their own.
 */
#pragma once

#include "alliance/system/GuildSystem.h"
#include "base/screens/hud/PortScreen.h"
#include "tools/standin/rules/alliance/Buildings.h"
#include "world/WorldSceneUtility.h"
#include "world/scene/entry/WorldMapCameraController.h"
#include "world/scene/entry/WorldSceneEntry.h"
#include "world/scene/entry/WorldSceneSharedResourceManager.h"
#include "world/scene/placing/WorldMapUiController.h"
#include "world/sync/WorldMapSystemEvents.h"

/// A player on the map, where he may place things.
class PlacingScreen : public PortScreen {
protected:
    static constexpr int Fort = 100001, Depot = 100002, Tower = 100005;

    void EnterMap() {
        // A failed assertion ends just the function it stands in, so it is checked again here and
        // by the tests that call EnterMap.
        ASSERT_NO_FATAL_FAILURE(Enter());
        GoTo(SceneType::WorldScene);
        PlayFor(1);
    }
    // Looked up at each call instead of kept, so after leaving and entering the map again the
    // current entry is found.
    WorldSceneEntry& Map() { return *world.GetScenes().FindAll<WorldSceneEntry>().front(); }
    WorldMapUiController& Labels() { return *Map().uiController; }
    BuildModeUi& Panel() { return *Labels().BuildModeUi(); }
    static WorldMapCameraController& Camera() {
        return *WorldSceneSharedResourceManager::Instance()->worldMapCameraController;
    }

    // The id must be in the table, as the result is dereferenced; FirstLevel passes its pointer on
    // as it is.
    static const TableManager::WorldBuildingSetting& Row(int buildingId) {
        return *TableManager::WorldBuildingSettings::Get(buildingId);
    }
    static const TableManager::WorldBuildingLevelSetting* FirstLevel(int buildingId) {
        return TableManager::WorldBuildingLevelSettings::GetByIdAndLevel(buildingId, 1);
    }
    template <class Event>
    static void Send(Event event) {
        CommonUtility::EventSystem::EventSystem::Instance().SendEvent(std::move(event), true);
    }
    // Without both coordinates the panel opens in the middle of the view; giving x alone has the
    // same effect.
    static void StartPlacing(int buildingId, std::optional<int> x = {}, std::optional<int> y = {}) {
        Send(BuildWorldBuildingEvent::Allocate(x, y, &Row(buildingId), FirstLevel(buildingId), false, 0));
    }

    void CreateAlliance() {
        GuildInfo wish;
        wish.Name = "Gulls";
        wish.ShortName = "GULL";
        Get<GuildSystem>().RequestCreateGuild(wish);
        // The request is answered by the server, so membership can be checked only once things
        // have settled.
        Settle();
        ASSERT_TRUE(Get<GuildSystem>().IsJoinGuild());
    }
    /// The server puts a complete fort near his port.
    void CreateAllianceWithFort() {
        using namespace Standin;
        CreateAlliance();
        Alliance& alliance = *AllianceOf(OnServer());
        const MapCapital& home = *Kingdom::Of(server).CapitalOf(OnServer());
        // The search starts six columns right of the port and asks for a square as large as the
        // fort, so the place returned can hold it.
        const Square place = Kingdom::Of(server).FreePlaceNear({home.positionX + 6, home.positionY, Row(Fort).Size});
        // A newly erected building is mended by its full HP, which makes it complete at once.
        Territory::Mend(server, Territory::Erect(alliance, Row(Fort), place.x, place.y), Row(Fort).HP);
        ChangeAllianceFunds(alliance, 100'000);
        // Lets the player's side catch up with what was changed directly on the server.
        PlayFor(1);
    }
};
