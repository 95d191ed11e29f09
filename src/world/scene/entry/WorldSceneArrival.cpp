/*
 * Turns the bundle of a scene change into the first view of the map and a set of errands. A camera
 * request in the bundle decides the target, and the other keys looked up here become events, a
 * window or a battle report. The camera is placed before the errands run, so an errand that moves
 * the view again has the last word.
 */
#include "world/scene/entry/WorldSceneArrival.h"

#include "alliance/buildings/GuildBuildingListInitData.h"
#include "app/CommonNames.h"
#include "app/scenes/SendFromBundle.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/config/ConstantDefine.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "player/system/PlayerSystem.h"
#include "social/mail/ReopenBattleReport.h"
#include "ui/windows/UIManager.h"
#include "world/marches/MarchEvents.h"
#include "world/scene/entry/WorldMapCameraController.h"
#include "world/scene/entry/WorldSceneEntry.h"
#include "world/scene/entry/WorldSceneSharedResourceManager.h"
#include "world/sync/WorldMapSystemEvents.h"

using Utility::Scene::FindInBundle;
using Utility::Scene::SendFromBundle;

void WorldSceneArrival::Arrive(WorldSceneEntry& entry, const Utility::Scene::SceneBundle& bundle) {
    HOTFIX_STATIC(WorldSceneArrival, Arrive, entry, bundle);
    WorldMapPosition target;
    int areaSize = WorldSceneEntry::CapitalSize();
    // A request in the bundle brings its own area size and wins over the player's position.
    // Without one the camera centres on the player's port, with CapitalSize as the area.
    const auto* const asked = FindInBundle<Utility::MemoryManagement::Counted<MoveWorldCameraToEvent>>(
        bundle, ConstantDefine::EnterWorldSceneTargetPosition);
    if (asked) {
        target = (*asked)->TargetPos;
        areaSize = (*asked)->AreaSize;
    } else if (const auto* const player = GetSubsystem<PlayerSystem>()) {
        target = player->PlayerPosition().Value();
    }
    // Set before the camera moves, so that code run by the move already reads the new kingdom from
    // the entry.
    entry.SetCurrentKingdomId(target.k);
    WorldSceneSharedResourceManager::Instance()->worldMapCameraController->MoveWorldPositionToCenter(target, areaSize);
    Debug::LogFormat("goto pos: {0}", target.ToString());

    SendFromBundle<BuildWorldBuildingEvent>(bundle, ConstantDefine::EnterWroldSceneBuildModeEvent);
    SendFromBundle<MarchFollowEvent>(bundle, ConstantDefine::EnterWorldSceneFollowTroop);
    // The typed lookup only shows that the entry is there; the window gets the bundle's own stored
    // value.
    if (FindInBundle<GuildBuildingListInitData>(bundle, ConstantDefine::EnterWorldSceneShowBuildingList))
        UIManager::Instance()->Show(UIName::GuildBuildingListUI,
                                    bundle->find(ConstantDefine::EnterWorldSceneShowBuildingList)->second);
    SendFromBundle<TeleportCapitalEvent>(bundle, ConstantDefine::EnterWorldSceneTeleport);
    if (const auto* const battleId = FindInBundle<std::int64_t>(bundle, "mailBattleID")) ReopenBattleReport(*battleId);
}
