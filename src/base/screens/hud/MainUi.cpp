/*
 * Drives the main HUD, which stays alive across scenes and changes its look between port and world
 * map. OnShow draws everything once and subscribes to events, player values and the loading
 * property; from then on the handlers redraw just the part that changed, and OnHide ends the
 * subscriptions. OnFrame looks after the weapon button and the server clock. Many refreshes depend
 * on _showSceneType, the scene the HUD is dressed for, and _showSelf, the last wish of a
 * MainUIActiveEvent, so ShowBySceneType stores the scene before it calls them.
 */
#include "base/screens/hud/MainUi.h"

#include <algorithm>

#include "alliance/GuildChangeEvents.h"
#include "alliance/system/CountSystem.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/scenes/SceneManager.h"
#include "app/subsystems/SceneManagerUtility.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "base/model/AreaEvents.h"
#include "base/model/BuildingSystem.h"
#include "base/model/MainUIEvents.h"
#include "base/screens/hud/HomeBtnOnMainUi.h"
#include "core/text/Digit2String.h"
#include "core/text/ORVUtility.h"
#include "engine/loop/Runtime.h"
#include "engine/motion/ParticleSystem.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/GraphicRaycaster.h"
#include "engine/ui/Text.h"
#include "events/catalogue/CutsceneEvents.h"
#include "events/catalogue/InstantInfoUpdateEvent.h"
#include "events/catalogue/StoreEvents.h"
#include "events/catalogue/SubsystemEvents.h"
#include "events/catalogue/WindowEvents.h"
#include "events/catalogue/WorldMapEvents.h"
#include "jobs/screens/MainScheduleUI.h"
#include "player/system/PlayerSystem.h"
#include "render/effects/EffectRoot.h"
#include "services/audio/AudioPlayerSoundEngine.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/localisation/LocalizationManager.h"
#include "services/settings/GameConfig.h"
#include "services/time/TimeManager.h"
#include "social/mail/MailEvents.h"
#include "store/PiggyPopUiInitData.h"
#include "store/SignInRewardInfo.h"
#include "store/StoreSystem.h"
#include "store/StoreSystemEvents.h"
#include "tables/world/WeaponSettings.h"
#include "tutorial/NewbieQuestEvent.h"
#include "tutorial/NewbieQuestGuidanceItem.h"
#include "ui/images/SpriteSwitcher.h"
#include "ui/windows/UIManager.h"
#include "views/progress/ProgressBarController.h"
#include "world/WorldSceneUtility.h"
#include "world/fleets/FleetEvents.h"
#include "world/fleets/FleetSystem.h"
#include "world/scene/entry/WorldMapCameraController.h"
#include "world/weapons/WarWeaponClientInfo.h"
#include "world/weapons/WorldWeaponSystem.h"

ENGINE_COMPONENT(MainUi);

namespace {

// In seconds.
constexpr float SideButtonSlide = 0.5f;
constexpr float FadeAfterCutscene = 3;

}  // namespace

MainUi::MainUi() {
    sortingLayer = UISortingLayer::MainUI;
    dontDestroy = true;
}

void MainUi::OnCreated() {
    HOTFIX(OnCreated);
    _changeSceneListener.OnTransitionCloseBefore = {this, &MainUi::OnTransitionCloseBefore};
    // The side buttons are wrapped here, since OnShow already puts them in their places through
    // WatchSubButtons.
    _guildHelpAnimation = AnimationButton(guildHelp);
    _guildGiftAnimation = AnimationButton(guildGift);
    _dailyRewardAnimation = AnimationButton(dailyReward);
    UIRootHandler::OnCreated();
}

void MainUi::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    // Has to precede ShowBySceneType, because ShowInMain reads _anyAreaUnlock to choose between
    // the home and the unlock button.
    RefreshAreaUnlock();
    SceneManager::Instance()->AddSceneChangeListener(_changeSceneListener);
    ListenToEvents();
    ShowBySceneType(Utility::Scene::SceneManagerUtility::SceneAhead());
    WatchCounters();
    WatchSubButtons();
    const auto* const guild = GetSubsystem<GuildSystem>();
    // While there is no GuildSystem the player counts as having no alliance, and the invitation to
    // join shows.
    joinGuildObj->SetActive(!guild || !guild->IsJoinGuild());
    ClickSchedule(GameConfig::ShowScheduleIndex());
    WatchWorldMapLoading();
}

// Undoes what OnShow registered. Anything added there must be released here, or the next OnShow
// would register it a second time.
void MainUi::OnHide() {
    HOTFIX(OnHide);
    UIRootHandler::OnHide();
    if (auto* const scenes = SceneManager::Instance()) scenes->RemoveSceneChangeListener(_changeSceneListener);
    UnregisterAllEvent();
    UnsubstribeAllPropertyListener();
    // The exchange empties the list before the loop, so the next OnShow starts from an empty one
    // and no listener is unregistered twice.
    for (const auto& listener : std::exchange(_valueListeners, {})) listener->Unregister();
    _kindomListListener = nullptr;
}

void MainUi::OnFrame() {
    HOTFIX(OnFrame);
    CheckWorldMapWeapon();
    if (_clock.Ticks(GetRuntime().Time().delta)) SetServerTime();
}

void MainUi::ListenToEvents() {
    HOTFIX(ListenToEvents);
    RegisterListener<Subsystems::OnAllSysteManagerReadyEvent>(&MainUi::RefreshCounters);
    RegisterListener<GuildJoinInfoResponseEvent>([this] { joinGuildObj->SetActive(false); });
    RegisterListener<LevelGuildEvent>(&MainUi::OnLeaveGuild);
    RegisterListener(&MainUi::OnMainUIActive);
    RegisterListener(&MainUi::OnMainUIFade);
    RegisterListener<TroopAddedEvent>(&MainUi::OnTroopsChanged);
    RegisterListener<TroopModifiedEvent>(&MainUi::OnTroopsChanged);
    RegisterListener<TroopRemovedEvent>(&MainUi::OnTroopsChanged);
    RegisterListener<NewbieQuestEvent>(&MainUi::RefreshGuidance);
    RegisterListener(&MainUi::OnFullScreenUIOrderEvent);
    RegisterListener(&MainUi::OnCutsceneShow);
    RegisterListener<UnlockableAreaChangedEvent>(&MainUi::RefreshAreaUnlock);
    RegisterListener<MainScheduleUIToggleEvent>(
        [this](const MainScheduleUIToggleEvent& event) { ShowSchedule(int(event.ScheduleType)); });
    RegisterListener<MailNotifyEvent>([this] { audioPlayer->PlayAudioSingle(); });
    RegisterListener<SignInRewardEvent>([this] { RefreshSubButton(true, false); });
    RegisterListener<StoreRefreshEvent>([this] { RefreshSubButton(true, false); });
    RegisterListener(&MainUi::OnWorldMapCameraMoved);
    RegisterListener<InstantInfoUpdateEvent>(&MainUi::RefreshAidButton);
    RegisterListener<PiggyAccumulateGoldEvent>([](const PiggyAccumulateGoldEvent& event) {
        UIManager::Instance()->Show(UIName::PiggyPopUI,
                                    std::make_shared<PiggyPopUiInitData>(event.Current, event.Prev));
    });
}

void MainUi::WatchCounters() {
    HOTFIX(WatchCounters);
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (!player) return;
    // All five values share one handler, which rewrites the three texts together; a change of a
    // maximum thus redraws the pair it belongs to.
    for (const auto* const value :
         {&player->Stamina(), &player->StaminaMax(), &player->Energy(), &player->MaxEnergy(), &player->Vip()})
        _valueListeners.push_back(value->AddValueChangeListener(&MainUi::RefreshCounters, this));
    RefreshCounters();
}

void MainUi::WatchSubButtons() {
    HOTFIX(WatchSubButtons);
    if (const auto* const counts = GetSubsystem<CountSystem>())
        for (const auto* const count : {&counts->GuildGiftCount(), &counts->HelpCount()})
            _valueListeners.push_back(count->AddValueChangeListener([this] { RefreshSubButton(true, false); }, this));
    // Forced and without a slide, so that the buttons stand in the right place at once, even where
    // the wanted state equals the remembered one.
    RefreshSubButton(false, true);
}

void MainUi::WatchWorldMapLoading() {
    HOTFIX(WatchWorldMapLoading);
    const auto listener = SubscribeProperty<int>(
        PropertyKey::WorldMapLoading, [this](int, int loading) { worldMapLoading->SetActive(loading != 0); });
    // The subscription reports later changes only, so the present value is applied by hand.
    // Without a listener the sign stays hidden.
    worldMapLoading->SetActive(listener && listener->Value() != 0);
}

void MainUi::ShowBySceneType(SceneType sceneType) {
    HOTFIX(ShowBySceneType, sceneType);
    _showSceneType = sceneType;
    if (sceneType == SceneType::WorldScene) {
        ShowInWorld();
    } else if (sceneType == SceneType::MainScene) {
        if (scheduleUI) scheduleUI->Refresh();
        ShowInMain();
    } else {
        // Scenes other than the port and the world map have no HUD.
        GetObject().SetActive(false);
    }
    RefreshAidButton();
}

void MainUi::ShowInMain() {
    HOTFIX(ShowInMain);
    // A HUD that an event has hidden stays hidden when the scene changes.
    GetObject().SetActive(_showSelf);
    sceneText->SetStringKey("{MainUI_World}");
    sceneSprite->Switch(0);
    ShowUnlockButton(_anyAreaUnlock);
    showObjectInMainScene.Raise(true);
    showObjectInWorldScene.Raise(false);
    progressUI->GetObject().SetActive(false);
    RefreshGuidance();
}

void MainUi::ShowInWorld() {
    HOTFIX(ShowInWorld);
    GetObject().SetActive(_showSelf);
    sceneText->SetStringKey("{MainUI_Base}");
    sceneSprite->Switch(1);
    ShowUnlockButton(false);
    showObjectInMainScene.Raise(false);
    showObjectInWorldScene.Raise(true);
    RefreshProgressUI();
}

// The home button and the unlock button take turns. HideAll withdraws the HUD's permission, so the
// home button does not come back with the next camera move while an area can be unlocked.
void MainUi::ShowUnlockButton(bool show) {
    HOTFIX(ShowUnlockButton, show);
    if (show)
        homeBtn->HideAll();
    else
        homeBtn->ShowAll();
    unlockBtn->SetActive(show);
}

void MainUi::RefreshAreaUnlock() {
    HOTFIX(RefreshAreaUnlock);
    const auto* const buildings = GetSubsystem<BuildingSystem>();
    _anyAreaUnlock = buildings && !buildings->UnlockableAreaIds().empty();
    // On the map the home button keeps the place, whatever can be unlocked; ShowInMain applies the
    // stored answer on the way back.
    if (_showSceneType == SceneType::MainScene) ShowUnlockButton(_anyAreaUnlock);
}

void MainUi::RefreshAidButton() {
    HOTFIX(RefreshAidButton);
    if (const auto* const player = GetSubsystem<PlayerSystem>(); player && aidBtn)
        aidBtn->SetActive(player->InstantInfo() && _showSceneType == SceneType::MainScene);
}

void MainUi::RefreshProgressUI() {
    HOTFIX(RefreshProgressUI);
    const auto* const fleets = GetSubsystem<FleetSystem>();
    // The progress list appears on the map only while at least one troop exists.
    progressUI->GetObject().SetActive(fleets && !fleets->TroopGroupInst().TroopDict.empty());
}

void MainUi::RefreshGuidance() {
    HOTFIX(RefreshGuidance);
    if (newbieQuestGuidanceItem && _showSceneType == SceneType::MainScene) newbieQuestGuidanceItem->Refresh();
}

// Until all systems are ready on a live connection the old numbers stay on screen.
// OnAllSysteManagerReadyEvent calls this again, which then writes the real ones.
void MainUi::RefreshCounters() {
    HOTFIX(RefreshCounters);
    const auto* const systems = Subsystems::SystemManagerExtension::ProcessWideManager();
    const auto* const player = GetSubsystem<PlayerSystem>();
    // Each connection begins with the values of a beginner.
    if (!player || (systems->IsGameConnected() && !systems->IsAllSystemReady())) return;
    VipText->SetText(std::to_string(player->Vip().Value()));
    StaminaText->SetText(Core::Format("{0} / {1}", player->Stamina().Value(), player->StaminaMax().Value()));
    EnergyText->SetText(Core::Format("{0} / {1}", player->Energy().Value(), player->MaxEnergy().Value()));
}

// At most one of the three side buttons is out at a time: first the unclaimed daily reward, then
// requests for help, then gifts. With a reward waiting, 3 requests and 2 gifts, only the reward
// shows; once it is signed, help follows, and gifts come when the requests are down to 0.
void MainUi::RefreshSubButton(bool animation, bool force) {
    HOTFIX(RefreshSubButton, animation, force);
    const auto* const store = GetSubsystem<StoreSystem>();
    const auto* const guild = GetSubsystem<GuildSystem>();
    const auto* const counts = GetSubsystem<CountSystem>();
    const bool daily = store && store->SignInRewarInfo() && !store->SignInRewarInfo()->IsSigned();
    const bool isAlliancesTurn = !daily && guild && guild->IsJoinGuild() && counts;
    const bool help = isAlliancesTurn && counts->HelpCount().Value() > 0;
    const bool gift = isAlliancesTurn && !help && counts->GuildGiftCount().Value() > 0;
    _dailyRewardAnimation.DoAnimation(daily, animation, force);
    _guildGiftAnimation.DoAnimation(gift, animation, force);
    _guildHelpAnimation.DoAnimation(help, animation, force);
}

void MainUi::AnimationButton::DoAnimation(bool show, bool animation, bool force) {
    // An unchanged state is skipped, so repeated refreshes do not restart a slide that is under
    // way; force overrides this.
    if (!_target || (!force && show == _show)) return;
    _show = show;
    // A slide that still runs would go on moving the button away from its new place.
    KillTweener();
    // Shown, the button rests at x = 0; hidden, it lies twice its width to the side, so one 120
    // wide goes to 240.
    const Engine::Vector2 place{show ? 0 : 2 * _target->Width(), 0};
    if (animation)
        _tweener = Engine::MoveAnchoredTo(*_target, place, SideButtonSlide);
    else
        _target->SetAnchoredPosition(place);
}

void MainUi::ShowSchedule(int type) {
    HOTFIX(ShowSchedule, type);
    if (scheduleUI) scheduleUI->ShowSchedule(type, false);
}

void MainUi::SetServerTime() {
    HOTFIX(SetServerTime);
    const auto* const time = TimeManager::Instance();
    if (!time) return;
    const Core::DateTime now = time->ServerDateTime();
    // The text is made again only when the second has changed, however often the clock ticks.
    if (now.UnixSeconds() != _serverTimeUTC.UnixSeconds()) {
        _serverTimeUTC = now;
        const auto& digits = ORVUtility::DigiTable2;
        serverTime->SetText(LocalizationManager::UTCPrefix(Core::Format(
            "<mspace=2.75em>{0}:{1}:{2}</mspace>", digits[now.Hour()], digits[now.Minute()], digits[now.Second()])));
    }
    // A new day can bring a new daily reward, so the side buttons are looked at again without
    // waiting for an event.
    if (!IsChangeDay(_serverTime, now)) return;
    _serverTime = now;
    RefreshSubButton(true, false);
}

// Compares calendar dates, not the time passed: 23:59 to 00:01 is a change of day, 00:01 to 23:59
// of the same date is not.
bool MainUi::IsChangeDay(Core::DateTime before, Core::DateTime now) {
    HOTFIX_STATIC(MainUi, IsChangeDay, before, now);
    return before.Date() != now.Date();
}

void MainUi::CheckWorldMapWeapon() {
    HOTFIX(CheckWorldMapWeapon);
    const auto* const weapons = GetSubsystem<WorldWeaponSystem>();
    if (!weapons) return;
    bool isAnyUnlocked = false;
    for (const auto& row : TableManager::WarWeaponSettings::GetAll()) {
        const auto weapon = weapons->GetWeaponInfo(row.WarWeaponID);
        isAnyUnlocked = weapon && weapon->Unlocked();
        // Stopping at the first unlocked weapon matters for the result too, as the next row would
        // overwrite the flag.
        if (isAnyUnlocked) break;
    }
    weaponBtn->SetActive(isAnyUnlocked);
}

void MainUi::CanvasGroupFade(float value, float dur) {
    HOTFIX(CanvasGroupFade, value, dur);
    // Older fades are ended first, or two would pull the same group towards different values.
    for (Engine::Tween& fade : _canvasTweener) fade.Stop();
    _canvasTweener.clear();
    for (const auto& group : canvasGroups)
        if (group) _canvasTweener.push_back(Engine::FadeTo(*group, value, dur));
    // Clicks are cut off as soon as a fade to 0 begins, not when it ends. Any value above 0, even
    // a faint 0.3, leaves the HUD clickable.
    mainGraphicRaycaster->SetEnabled(value > 0);
    FadeStateEvent.Raise(value > 0);
}

void MainUi::OnTransitionCloseBefore(SceneType from, SceneType to, const Utility::Scene::SceneBundle& bundle) {
    HOTFIX(OnTransitionCloseBefore, from, to, bundle);
    ShowBySceneType(to);
    // Takes back a fade that was left over from the old scene, at once, so that the HUD does not
    // enter the next one invisible or deaf to clicks.
    CanvasGroupFade(1, 0);
}

void MainUi::OnLeaveGuild() {
    HOTFIX(OnLeaveGuild);
    joinGuildObj->SetActive(true);
    // The states are compared but not animated, so help and gift buttons vanish at once instead of
    // sliding out.
    RefreshSubButton(false, false);
}

void MainUi::OnMainUIActive(const MainUIActiveEvent& event) {
    HOTFIX(OnMainUIActive, event);
    _showSelf = event.Active;
    const bool hasPlace = _showSceneType == SceneType::MainScene || _showSceneType == SceneType::WorldScene;
    // The wish is remembered in any scene, but it can switch the HUD on only in the port or on the
    // map. ShowInMain and ShowInWorld apply it later.
    GetObject().SetActive(_showSelf && hasPlace);
}

void MainUi::OnMainUIFade(const MainUIFadeEvent& event) {
    HOTFIX(OnMainUIFade, event);
    // Players who have turned automatic hiding off keep the HUD as it is.
    if (GameConfig::IsAutoHideProgress()) CanvasGroupFade(event.Alpha, event.Duration);
}

void MainUi::OnTroopsChanged() {
    HOTFIX(OnTroopsChanged);
    // In the port the list is hidden, and refreshing it there would bring it up.
    if (_showSceneType == SceneType::WorldScene) RefreshProgressUI();
}

void MainUi::OnFullScreenUIOrderEvent(const FullScreenUIOrderEvent& event) {
    HOTFIX(OnFullScreenUIOrderEvent, event);
    if (!uiEffect) return;
    uiEffect->GetObject().SetActive(event.ShowVFX);
    if (!event.ShowVFX) return;
    // The renderers are looked up at the first showing and reused after that. Later events only
    // change their order, to draw the effects at the order that the event names.
    if (uiEffectList.empty())
        for (const auto& particles : uiEffect->particleSystems)
            if (particles) uiEffectList.emplace_back(particles->Get<Engine::ParticleRenderer>());
    for (const auto& renderer : uiEffectList)
        if (renderer) renderer->sortingOrder = event.MaxOrder;
}

void MainUi::OnCutsceneShow(const CutsceneShowEvent& event) {
    HOTFIX(OnCutsceneShow, event);
    // A fade-in that still runs from an earlier cutscene would raise the alpha again after it has
    // been set to 0. Hiding is immediate, while coming back takes 3 seconds.
    Engine::StopTweens(*canvasGroup);
    if (event.doClose)
        canvasGroup->SetAlpha(0);
    else
        Engine::FadeTo(*canvasGroup, 1, FadeAfterCutscene);
}

void MainUi::OnWorldMapCameraMoved(const WorldMapCameraMoveEvent& event) {
    HOTFIX(OnWorldMapCameraMoved, event);
    if (!event.CameraController) return;
    int x = 0, y = 0;
    // The point where the view meets the sea is turned into a map cell, so the two texts name the
    // cell in the middle of the view.
    WorldSceneUtility::Vector3ToWorldMapIndex(event.CameraController->CameraForwardHitSeaLevelPosition(), x, y);
    worldMapPosXText->SetText(ORVUtility::CoordinateSymbolString("X", x));
    worldMapPosYText->SetText(ORVUtility::CoordinateSymbolString("Y", y));
}
