/*
 * Drives the screen of a battle between two sides: their names, flags and colours, the speed and
 * pause, the two maps and the ship count. OnCreated takes the init data and the base time scale;
 * OnStart registers the listeners, fills the screen if there is data, and applies the stored
 * speed. The switches flip a flag, update what depends on it and send an event with the new state.
 * _mapEnable decides which of the two maps is on, and it outlasts the cinematics, during which
 * both are off.
 */
#include "battle/screens/hud/BattleUI.h"

#include "alliance/flags/GuildFlagMixer.h"
#include "app/CommonNames.h"
#include "app/scenes/SceneManager.h"
#include "battle/scene/BattleUnitEvents.h"
#include "battle/scene/overlays/BattleBigMap.h"
#include "battle/scene/overlays/BattleForce.h"
#include "battle/scene/overlays/BattleMiniMap.h"
#include "battle/stage/BattleSystem.h"
#include "battle/units/ships/BaseShip.h"
#include "core/config/BattleSetting.h"
#include "core/config/ConstantDefine.h"
#include "core/log/Debug.h"
#include "core/text/AsWritten.h"
#include "core/types/Format.h"
#include "engine/device/StoredSettings.h"
#include "engine/script/Hotfix.h"
#include "engine/template/Template.h"
#include "engine/ui/Text.h"
#include "events/catalogue/BattleSceneEvents.h"
#include "events/properties/PropertyKey.h"
#include "render/devtools/DemoSwitches.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/localisation/LocalizationManager.h"
#include "services/time/TimeManager.h"
#include "ui/text/UITextHandler.h"
#include "ui/windows/UIManager.h"
#include "views/players/PlayerPortraitIconUI.h"
#include "world/scene/entry/WorldMapBattleInfoView.h"

ENGINE_COMPONENT(BattleUI);

namespace {

/// An alliance's flag takes the place of the portrait.
void ShowSide(GuildFlagMixer& flagView, PlayerPortraitIconUI& portrait,
              const std::shared_ptr<ProtocolDefine::GuildFlag>& flag) {
    flagView.SetFlagData(flag);
    portrait.GetObject().SetActive(!flag);
}

}  // namespace

void BattleUI::OnCreated() {
    HOTFIX(OnCreated);
    UIRootHandler::OnCreated();
    _timeGroup = TimeManager::Instance()->GetOrCreateTimeGroup(ConstantDefine::BattleFieldTimeGroup);
    // Read once, before a speed is applied, so that speeds multiply this base and not each other.
    // With a base of 1, going from speed 2 to 4 gives a scale of 4, not 8.
    _defaultTimeScale = _timeGroup->TimeScale();
    // The cast yields null if the data is missing or of another type. The window still runs then,
    // but stays unfilled, counts no ships and has no scene to return to.
    _initData = std::dynamic_pointer_cast<const BattleUIInitData>(InitData());
    if (!_initData) Debug::LogWarning("BattleUI InitData doest not exist!");
}

void BattleUI::OnStart() {
    HOTFIX(OnStart);
    Listen();
    AddProperty(PropertyKey::BattlePause, _isPause);
    if (_initData) SetUp();
    _speed = Engine::Service<Engine::StoredSettings>().Integer(PVP_BATTLE_SPEED_KEY, 1);
    UseSpeed();
}

void BattleUI::Listen() {
    HOTFIX(Listen);
    RegisterListener(&BattleUI::OnFightScoreChange);
    RegisterListener<BattleField::CinematicsPlayEvent>([this] { StopUI(); });
    RegisterListener<BattleField::CinematicsEndEvent>([this] { ReStartUI(); });
    RegisterListener(&BattleUI::OnRecvClickMapUnitEvent);
    RegisterListener(&BattleUI::OnDefenderPoolUpdate);
    RegisterListener<BattleSystem::BattleDebugInfoEvent>(
        [this](const BattleSystem::BattleDebugInfoEvent& event) { ShowShipCount(event.openShip); });
}

void BattleUI::SetUp() {
    HOTFIX(SetUp);
    // OnStart calls this only when there is init data; ColorSides, called from here, relies on the
    // same check.
    const BattleUIInitData& data = *_initData;
    ShowSide(*AttackerFlag, *AttackerIcon, data.AttackerFlag);
    ShowSide(*DefenderFlag, *DefenderIcon, data.DefenderFlag);
    if (data.IsNPC)
        AttackerIcon->ShowNPCPhoto(data.AttackerIcon);
    else
        AttackerIcon->ShowPhoto(data.AttackerIcon);
    DefenderIcon->ShowPhoto(data.DefenderIcon);
    // IsNPC concerns the attacker alone. The name of an NPC is looked up as localised text, while
    // a player's name skips the lookup.
    AttackerNameText->SetText(data.IsNPC ? LocalizationManager::GetTextValue(data.AttackerName)
                                         : Core::AsWritten(data.AttackerName));
    DefenderNameText->SetText(Core::AsWritten(data.DefenderName));

    ColorSides();
    cinematicsButton->SetActive(Utility::BattleField::BattleSetting::CanShowCutscenes());
    _cameraEnable = data.CutsceneEnable;
    ShowCinematics();
    miniMap->Init(data.MainPlayerID, data.MainPlayerCampType, data.UnitList);
    bigMap->Init(data.MainPlayerID, data.MainPlayerCampType, data.UnitList);
    // Find gives null if the root has no child of this name, and then there is nothing to hide in
    // demo mode.
    if (Engine::Transform* const top = dynamicRoot->Find("Up"))
        top->GetObject().SetActive(!Engine::Service<DemoSwitches>().DemoMode);
}

void BattleUI::ColorSides() {
    HOTFIX(ColorSides);
    using GameLogic::CampType;
    const bool isDefender = _initData->MainPlayerCampType == CampType::Defender;
    // Entry 1 is for a player who defends, entry 0 for any other camp. campColors therefore needs
    // at least two entries.
    const std::shared_ptr<ColorConfig>& colors = campColors[isDefender ? 1 : 0];
    miniMap->SetCampColors(colors);
    bigMap->SetCampColors(colors);
    // The chosen set holds a colour for both camps, so the marks follow the player's own side as
    // the maps do.
    const Engine::Color attackers = colors->GetColor(int(CampType::Attacker)),
                        defenders = colors->GetColor(int(CampType::Defender));
    forceBar->ColorFor(isDefender);
    for (const auto& mark : attackerMarks) mark->SetColor(attackers);
    for (const auto& mark : defenderMarks) mark->SetColor(defenders);
}

// Speed and pause.

void BattleUI::SetSpeedUP() {
    HOTFIX(SetSpeedUP);
    // Cycles through 1, 2, 4 and back to 1. A stored value outside these also leads to 1.
    _speed = _speed == 1 ? 2 : _speed == 2 ? 4 : 1;
    // Choosing a speed ends a pause. UseSpeed starts the clock again, so the flag has to be
    // cleared with it, or the next press of pause would resume instead of stopping.
    _isPause.SetValue(false);
    UseSpeed();
    auto& settings = Engine::Service<Engine::StoredSettings>();
    settings.Set(PVP_BATTLE_SPEED_KEY, _speed);
    settings.Save();
}

void BattleUI::UseSpeed() {
    HOTFIX(UseSpeed);
    // The doubled braces stand for literal ones, so a speed of 2 gives the key {BattleUI_2xSpeed}.
    speedText->SetStringKey(Core::Format("{{BattleUI_{0}xSpeed}}", _speed));
    _timeGroup->SetTimeScale(float(_speed) * _defaultTimeScale);
}

void BattleUI::SetPause() {
    HOTFIX(SetPause);
    _isPause.SetValue(!_isPause.Value());
    // A pause leaves _speed untouched, so a battle paused at speed 4 with a base of 1 resumes at a
    // scale of 4.
    _timeGroup->SetTimeScale(_isPause.Value() ? 0 : float(_speed) * _defaultTimeScale);
}

// What is seen.

void BattleUI::OnSwitchCinematics() {
    HOTFIX(OnSwitchCinematics);
    _cameraEnable = !_cameraEnable;
    ShowCinematics();
    SendEvent(SwitchCutsceneEvent::Allocate(_cameraEnable));
}

/// The button says what it will do.
void BattleUI::ShowCinematics() {
    HOTFIX(ShowCinematics);
    cameraText->SetStringKey(_cameraEnable ? "{BattleUI_SpecialOff}" : "{BattleUI_SpecialOn}");
}

void BattleUI::OnSwitchAllUI() {
    HOTFIX(OnSwitchAllUI);
    constexpr float OutOfSight = 100000;
    _battleUIEnable = !_battleUIEnable;
    uiswitchText->SetStringKey(_battleUIEnable ? "{BattleUI_HideUI}" : "{BattleUI_ShowUI}");
    // The root is moved far to the side and not deactivated, so its objects stay active while they
    // are hidden.
    dynamicRoot->SetAnchoredPosition({_battleUIEnable ? 0 : OutOfSight, 0});
    SendEvent(BattleUISwitch::Allocate(_battleUIEnable));
}

void BattleUI::OnSwitchMap() {
    HOTFIX(OnSwitchMap);
    // Flipped first, since everything below follows the new value. The map that closes is disabled
    // before the other is enabled, and the event carries true when the big map opens.
    _mapEnable = !_mapEnable;
    bottomUI->SetActive(!_mapEnable);
    bigMapCanvas->SetActive(_mapEnable);
    if (_mapEnable) {
        miniMap->DisableMap();
        bigMap->EnableMap();
    } else {
        bigMap->DisableMap();
        miniMap->EnableMap();
    }
    SendEvent(BlockCutsceneEvent::Allocate(_mapEnable));
}

void BattleUI::OnRecvClickMapUnitEvent(const MapUnitClickEvent& event) {
    HOTFIX(OnRecvClickMapUnitEvent, event);
    // OnSwitchMap is a toggle, so without this check a click while the big map is closed would
    // open it. With the map open, the click moves the camera to the unit and closes the map.
    if (!_mapEnable) return;
    SendEvent(SetCameraPositionEvent::Allocate(event.CameraPosition));
    OnSwitchMap();
}

void BattleUI::StopUI() {
    HOTFIX(StopUI);
    // Both maps are disabled, whichever was on. _mapEnable stays as it is, so that ReStartUI can
    // bring back the right one.
    miniMap->DisableMap();
    bigMap->DisableMap();
    UIManager::Instance()->Hide(UIName::BattleUI);
}

void BattleUI::ReStartUI() {
    HOTFIX(ReStartUI);
    UIManager::Instance()->Show(UIName::BattleUI);
    if (_mapEnable)
        bigMap->EnableMap();
    else
        miniMap->EnableMap();
}

// News of the battle.

void BattleUI::OnFightScoreChange(const BattleField::FightForceChangeEvent& event) {
    HOTFIX(OnFightScoreChange, event);
    battleView->UpdateValue(event.AttackerForce, event.DefenderForce);
    // Counting walks through all units, so it is done only while the count is on view.
    // ShowShipCount counts once on opening to make up for changes missed until then.
    if (shipCountObject->IsActive()) CountShips();
}

void BattleUI::OnDefenderPoolUpdate(const BattleDefenderPoolUpdateEvent& event) {
    HOTFIX(OnDefenderPoolUpdate, event);
    // Both maps get the new units, including the one that is off, so that a later switch does not
    // depend on another update.
    miniMap->UpdateUnit(event.UnitList);
    bigMap->UpdateUnit(event.UnitList);
}

void BattleUI::ShowShipCount(bool show) {
    HOTFIX(ShowShipCount, show);
    shipCountObject->SetActive(show);
    if (show) CountShips();
}

void BattleUI::CountShips() {
    HOTFIX(CountShips);
    if (!_initData) return;
    int attackers = 0, defenders = 0;
    // Counts ships that have appeared and are neither destroyed nor dead. Any camp other than
    // Attacker is added to the defenders.
    for (const auto& unit : _initData->UnitList)
        if (GameLogic::As<GameLogic::IShip>(unit.Get()) && !unit->IsDestroyed() && !unit->IsDead() &&
            unit->UnitInfo()->IsAppear)
            ++(unit->UnitInfo()->CampType == GameLogic::CampType::Attacker ? attackers : defenders);
    // The exchange stores the new count and returns the old one, so the text is written only on a
    // change: from 5 to 4 it is, from 4 to 4 it is not.
    if (std::exchange(_preAttackerCount, attackers) != attackers) attacker->SetText(std::to_string(attackers));
    if (std::exchange(_preDefenderCount, defenders) != defenders) defender->SetText(std::to_string(defenders));
}

void BattleUI::OnEscape() {
    HOTFIX(OnEscape);
    OnBackBtnClick();
}

void BattleUI::OnBackBtnClick() {
    HOTFIX(OnBackBtnClick);
    if (!_initData) return;
    Utility::Scene::SceneValues values;
    // The scene gets one of two values: the template if the battle has one, otherwise the battle's
    // id.
    if (_initData->Template)
        values["editorWindowTemplate"] = _initData->Template;
    else
        values["mailBattleID"] = Engine::MakeData(_initData->BattleID);
    SceneManager::Instance()->LoadScene(_initData->BackSceneType, Utility::Scene::MakeSceneBundle(std::move(values)));
}
