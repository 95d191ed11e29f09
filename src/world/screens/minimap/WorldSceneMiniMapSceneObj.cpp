/*
 * Runs the minimap's scene: it swaps the world map's camera and sea for its own, fills the sea
 * with icons and sends the player to the tile he taps. Enabling takes the screen, subscribes to
 * changes, draws all the icons and then centres the camera; disabling unsubscribes and gives the
 * screen back. The Refresh methods read the game's subsystems and pass tiles to ShowIcon, which
 * makes icons from templates and reuses them. Taps on an icon or on the sea both end in GoTo,
 * which closes the window.
 */
#include "world/screens/minimap/WorldSceneMiniMapSceneObj.h"

#include "alliance/GuildChangeEvents.h"
#include "alliance/buildings/GuildBuildingEvents.h"
#include "alliance/buildings/GuildBuildingSystem.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/scenes/SceneManager.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/config/ConstantDefine.h"
#include "core/types/ToInteger.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Camera.h"
#include "events_and_quests/activities/ActivityEvents.h"
#include "events_and_quests/activities/ActivitySystem.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/Store.h"
#include "render/camera/CameraControllerBase.h"
#include "render/environment/GlobalEnvironment.h"
#include "render/environment/ObjDynamicLoader.h"
#include "render/post/RenderSystem.h"
#include "tables/world/WorldBuildingSettings.h"
#include "ui/windows/UIManager.h"
#include "world/WorldSceneUtility.h"
#include "world/scene/entry/StaticObjectInWorldController.h"
#include "world/scene/entry/WorldSceneSharedResourceManager.h"
#include "world/screens/minimap/WorldSceneMiniMapCameraController.h"
#include "world/screens/minimap/WorldSceneMiniMapIcon.h"
#include "world/sync/WorldMapSystem.h"

using TableManager::WorldBuildingSettings;

ENGINE_COMPONENT(WorldSceneMiniMapSceneObj);

namespace {

constexpr int LeaderLevel = 5;
constexpr int ThroneX = KingdomLength / 2, ThroneY = KingdomLength / 2;

int SizeOf(const TableManager::WorldBuildingSetting* building) {
    return building ? building->Size : 1;
}

}  // namespace

// The screen.

void WorldSceneMiniMapSceneObj::OnEnabled() {
    HOTFIX(OnEnabled);
    // Without a camera of its own the screen is left alone; _prevCam then stays empty, and
    // GiveTheScreenBack has nothing to undo.
    if (_worldCam) TakeTheScreen();
    // The templates serve only to be cloned and must not show up as icons themselves.
    for (const IconTemplate* const original :
         {&myCastleTemplate, &allianceLeaderTemplate, &allianceMemberTemplate, &currentLocationTemplate,
          &allianceFortTemplate, &throneTemplate, &wonderTemplate})
        (*original)->GetObject().SetActive(false);
    SubscribeProperty<WorldMapPosition>(PropertyKey::PlayerPosition, [this] { RefreshSelf(); });
    RegisterListener<MemberDataModifyEvent>(&WorldSceneMiniMapSceneObj::RefreshGuildMember);
    RegisterListener<GuildBuildingInfoChangeEvent>(&WorldSceneMiniMapSceneObj::RefreshGuildBuilding);
    RegisterListener<WonderListResponseEvent>(&WorldSceneMiniMapSceneObj::RefreshWonderBuilding);
    // Changes that came while this was disabled reached no listener, so everything is read afresh.
    Refresh();
    CentreOnMap();
}

void WorldSceneMiniMapSceneObj::OnDisableFromBase() {
    HOTFIX(OnDisableFromBase);
    UnregisterAllEvent();
    UnsubstribeAllPropertyListener();
    GiveTheScreenBack();
}

void WorldSceneMiniMapSceneObj::TakeTheScreen() {
    HOTFIX(TakeTheScreen);
    // Must be read before ChangeMainCamera below puts the minimap's camera in its place.
    _prevCam = RenderSystem::GetTargetCamera();
    if (_prevCam) {
        _prevController = _prevCam->GetObject().GetInParents<CameraControllerBase>();
        // Otherwise the finger that drags the minimap could steer the map's camera too.
        // GiveTheScreenBack clears the flag.
        if (_prevController) _prevController->ignoreUseInput = true;
        _prevCam->GetObject().SetActive(false);
    }
    RenderSystem::ChangeMainCamera(_worldCam);
    if (GlobalEnvironment::IsInitialized()) {
        const auto present = GlobalEnvironment::Instance()->NowSceneType();
        // Its own sea may have stayed from the last time.
        _prevSceneType = present == EnvionmentSceneType::BigMapUI ? EnvionmentSceneType::BigMap : present;
        GlobalEnvironment::Instance()->DoOpenOcean(EnvionmentSceneType::BigMapUI,
                                                   GlobalEnvironment::STAGE_NAME_DEFAULT);
    }
    const auto* const shared = WorldSceneSharedResourceManager::Instance();
    if (shared && shared->staticObjectInWorldController)
        shared->staticObjectInWorldController->GetObject().SetActive(false);
}

void WorldSceneMiniMapSceneObj::GiveTheScreenBack() {
    HOTFIX(GiveTheScreenBack);
    // _prevCam also marks that the screen was taken. It is emptied at the end, so a second call
    // does nothing.
    if (!_prevCam) return;
    // This also brings the islands back. During a change of scenes the next one has its own.
    const auto* const scenes = SceneManager::Instance();
    // Without a scene manager no change can be under way, so that counts as staying.
    const bool staysOnMap = !scenes || !scenes->IsChangingScene();
    if (staysOnMap && _prevSceneType != EnvionmentSceneType::None && GlobalEnvironment::IsInitialized())
        GlobalEnvironment::Instance()->DoOpenOceanWithActivateStaticSceneObject(_prevSceneType,
                                                                                GlobalEnvironment::STAGE_NAME_DEFAULT);
    _prevCam->GetObject().SetActive(true);
    if (_prevController) _prevController->ignoreUseInput = false;
    RenderSystem::ChangeMainCamera(_prevCam);
    _prevCam = nullptr;
}

void WorldSceneMiniMapSceneObj::CentreOnMap() {
    HOTFIX(CentreOnMap);
    const auto* const map = GetSubsystem<WorldMapSystem>();
    // A negative kingdom means that there is no place to centre on, and the camera stays where it
    // is.
    if (!map || map->CurrentKingdom() < 0) return;
    const WorldMapPosition place = map->LastPosition();
    // The last argument is the height at which the place must lie in the middle of the view: that
    // of this object when it has its own camera, otherwise 0.
    miniMapCamera->MovePositionToCenter(float(place.x) * Ratio, float(place.y) * Ratio,
                                        _worldCam ? GetTransform().Position().y : 0);
    auto* const loader = _worldCam ? GetObject().GetInChildren<ObjDynamicLoader>() : nullptr;
    if (loader) loader->ForceLoadWorking();
}

void WorldSceneMiniMapSceneObj::SetDistributionVisibility(bool isVisible) {
    HOTFIX(SetDistributionVisibility, isVisible);
    // Each of the four may be unset and is then passed over.
    for (Engine::SceneObject* const fields : {res1.Get(), res2.Get(), res3.Get(), res4.Get()})
        if (fields) fields->SetActive(isVisible);
}

void WorldSceneMiniMapSceneObj::SetGuildMemberVisibility(bool isVisible) {
    HOTFIX(SetGuildMemberVisibility, isVisible);
    // Refreshes only on a real change. The flag starts as true, so a first call with true does
    // nothing, while one with false redraws and thereby hides the members.
    if (std::exchange(_memberVisibility, isVisible) != isVisible) Refresh();
}

// The icons.

void WorldSceneMiniMapSceneObj::ShowIcon(Icon& icon, const IconTemplate& original, int x, int y, int size) {
    // The reference belongs to the caller and is filled here, so later calls move the same icon
    // instead of making another.
    if (!icon) {
        Engine::SceneObject& made = original->GetObject().Clone(original->GetObject().Parent());
        // A template at index 3 gets its clone at 4. The next clone also goes to 4 and pushes the
        // first to 5, so clones stay between their template and the one that follows it.
        made.GetTransform().SetSiblingIndex(original->GetTransform().SiblingIndex() + 1);
        icon = made.Get<WorldSceneMiniMapIcon>();
    }
    // Needed for new icons as well as for reused ones: the templates are switched off, and the
    // Refresh methods hide icons that they may want again.
    icon->GetObject().SetActive(true);
    icon->SetPosition(x, y, size);
}

void WorldSceneMiniMapSceneObj::Refresh() {
    HOTFIX(Refresh);
    RefreshSelf();
    RefreshGuildMember();
    RefreshCurrentPosition();
    RefreshGuildBuilding();
    RefreshWonderBuilding();
    RefreshThroneBuilding();
}

void WorldSceneMiniMapSceneObj::RefreshSelf() {
    HOTFIX(RefreshSelf);
    const auto* const player = GetSubsystem<PlayerSystem>();
    // Nothing is lost by leaving while inactive, as OnEnabled refreshes everything.
    if (!player || !GetObject().IsActive()) return;
    const WorldMapPosition home = player->PlayerPosition().Value();
    ShowIcon(_myCapitalIcon, myCastleTemplate, home.x, home.y, WorldBuildingSettings::CapitalSize());
}

void WorldSceneMiniMapSceneObj::RefreshCurrentPosition() {
    HOTFIX(RefreshCurrentPosition);
    const auto* const map = GetSubsystem<WorldMapSystem>();
    // None of the listeners set up in OnEnabled leads here, so the mark does not follow the map by
    // itself; it is set anew by Refresh.
    if (!map || map->CurrentKingdom() < 0 || !GetObject().IsActive()) return;
    const WorldMapPosition place = map->LastPosition();
    ShowIcon(_currentPosIcon, currentLocationTemplate, place.x, place.y, 1);
}

void WorldSceneMiniMapSceneObj::RefreshThroneBuilding() {
    HOTFIX(RefreshThroneBuilding);
    if (GetObject().IsActive()) ShowIcon(_throneBuildingIcon, throneTemplate, ThroneX, ThroneY, 1);
}

void WorldSceneMiniMapSceneObj::RefreshGuildBuilding() {
    HOTFIX(RefreshGuildBuilding);
    const auto* const buildings = GetSubsystem<GuildBuildingSystem>();
    if (!buildings || !GetObject().IsActive()) return;
    const auto fort = buildings->GetGuildBuildingInfo(ConstantDefine::AllianceFortId);
    // A fort that is missing or broken only has its icon hidden. The icon is kept for the next
    // fort.
    if (fort && fort->State != GuildBuildingState::Broken)
        ShowIcon(_allianceFortIcon, allianceFortTemplate, fort->Position.x, fort->Position.y,
                 SizeOf(WorldBuildingSettings::AllianceFortSetting()));
    else if (_allianceFortIcon)
        _allianceFortIcon->GetObject().SetActive(false);
}

void WorldSceneMiniMapSceneObj::RefreshWonderBuilding() {
    HOTFIX(RefreshWonderBuilding);
    const auto* const activities = GetSubsystem<ActivitySystem>();
    if (!activities || !GetObject().IsActive()) return;
    const auto* const wonders = WorldBuildingSettings::GetByType(int(EWorldBuildingType::eWONDER));
    if (!wonders) return;
    for (const auto* const wonder : *wonders) {
        // A wonder seen for the first time gets an empty entry here, which ShowIcon fills through
        // the reference. A wonder without info keeps the empty entry, hence the check before
        // hiding.
        Icon& icon = _wonderBuildingIdToIconDic[wonder->WorldBuildingID];
        if (const auto info = activities->GetWonderInfo(wonder->WorldBuildingID))
            ShowIcon(icon, wonderTemplate, info->positionX, info->positionY,
                     SizeOf(WorldBuildingSettings::AllianceFortSetting()));
        else if (icon)
            icon->GetObject().SetActive(false);
    }
}

void WorldSceneMiniMapSceneObj::RefreshGuildMember() {
    HOTFIX(RefreshGuildMember);
    const auto* const player = GetSubsystem<PlayerSystem>();
    const auto* const guild = GetSubsystem<GuildSystem>();
    if (!player || !guild || !GetObject().IsActive()) return;
    // All are hidden before the check below, so switching the members off or losing the guild's
    // info clears the sea. Icons are then handed out again from the front: with five made and
    // three members to show, the last two stay hidden.
    for (const Icon& icon : _memberIcons) icon->GetObject().SetActive(false);
    if (_leaderIcon) _leaderIcon->GetObject().SetActive(false);
    if (!_memberVisibility || !guild->GuildInfo()) return;

    const GuildMemberInfo& members = guild->GuildInfo()->MembersInfo();
    const int size = WorldBuildingSettings::CapitalSize();
    std::size_t used = 0;
    for (const auto& member : members.MemberList) {
        // The player has his own icon from RefreshSelf. Members with a negative x are not placed.
        if (!member || member->u64PlayerId == player->PlayerId().Value() || member->positionX < 0) continue;
        if (members.GetLevel(member->u64PlayerId) == LeaderLevel) {
            ShowIcon(_leaderIcon, allianceLeaderTemplate, member->positionX, member->positionY, size);
        } else {
            // The list grows by one empty reference only when ShowIcon fills it right away. The
            // loop that hides the icons relies on this, as it does not check for empty ones.
            if (used == _memberIcons.size()) _memberIcons.emplace_back();
            ShowIcon(_memberIcons[used++], allianceMemberTemplate, member->positionX, member->positionY, size);
        }
    }
}

// The way back.

void WorldSceneMiniMapSceneObj::OnPlaneClick(Engine::Vector3 point) {
    HOTFIX_STATIC(WorldSceneMiniMapSceneObj, OnPlaneClick, point);
    // Undoes the scaling of SetPosition: a hit at x 10.51 gives 630.6 and so tile 630. The tile's
    // y comes from z, and the height of the hit is ignored.
    GoTo(Core::RoundDown(point.x / Ratio), Core::RoundDown(point.z / Ratio), 1);
}

void WorldSceneMiniMapSceneObj::GoTo(int x, int y, int size) {
    HOTFIX_STATIC(WorldSceneMiniMapSceneObj, GoTo, x, y, size);
    const auto* const map = GetSubsystem<WorldMapSystem>();
    // Without the map system there is no kingdom to go to, and the minimap stays open.
    if (!map) return;
    WorldSceneUtility::MoveCameraToWorldScenePosition({map->CurrentKingdom(), x, y}, size);
    UIManager::Instance()->DestroyAllBacktrack();
    UIManager::Instance()->DestroyUI(UIName::WorldSceneMiniMapUI);
}
