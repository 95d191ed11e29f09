/*
 * Runs the window of a stage through its two phases and sets the speed of the battle's time group.
 * OnEnabled brings up the aerial view, OnShow reads the stage from the init data, and the start
 * event swaps in the battle controls with the stored speed. A lost connection freezes the time
 * group, and the event that all systems are ready thaws it. The end of the battle sets _isOver,
 * which blocks both the freeze and the retreat box until the next OnShow.
 */
#include "battle/screens/hud/BattleInputUI.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "battle/screens/hud/BattleInputController.h"
#include "battle/screens/hud/BattleWindowData.h"
#include "battle/screens/setup/AerialViewController.h"
#include "battle/screens/setup/StageReport.h"
#include "battle/stage/BattleSystem.h"
#include "core/config/ConstantDefine.h"
#include "engine/device/StoredSettings.h"
#include "engine/script/Hotfix.h"
#include "engine/template/Template.h"
#include "events/catalogue/BattleSceneEvents.h"
#include "events/catalogue/ConnectionEvents.h"
#include "events/catalogue/StageEvents.h"
#include "events/catalogue/SubsystemEvents.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/time/TimeManager.h"
#include "tables/world/StageSettings.h"
#include "ui/messages/MessageBoxManager.h"

ENGINE_COMPONENT(BattleInputUI);

void BattleInputUI::OnCreated() {
    HOTFIX(OnCreated);
    // Must come before the base call: that shows the window, and OnShow already sets the rate
    // through _timeGroup.
    _timeGroup = TimeManager::Instance()->GetOrCreateTimeGroup(ConstantDefine::BattleFieldTimeGroup);
    UIRootHandler::OnCreated();  // shows the window
}

void BattleInputUI::OnEnabled() {
    HOTFIX(OnEnabled);
    _battleController->GetObject().SetActive(false);
    _aerialViewController->GetObject().SetActive(true);
    RegisterListener(&BattleInputUI::OnStageBattleStart);
    RegisterListener(&BattleInputUI::OnConnectionStateChange);
    RegisterListener<Subsystems::OnAllSysteManagerReadyEvent>([this] {
        // The exchange empties the optional as it hands over the rate, so a second ready event
        // changes nothing. A fight frozen at 2 goes on at 2.
        if (_rateBeforeRest) SetTimeRate(*std::exchange(_rateBeforeRest, {}));
    });
    RegisterListener<OnStageBattleEnd>([this] {
        _isOver = true;
        // A box left open would still offer a retreat from a battle that has ended.
        CloseRetreatBox();
    });
}

void BattleInputUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    const auto& data = Engine::TakeData<BattleInputInitData>(InitData());
    _stageId = data.stageId;
    _isOver = false;
    _stageReport->RefreshView(data.units);
    _aerialViewController->Initialize(_stageId);
    if (const auto* const setting = TableManager::PVEStageSettings::Get(_stageId))
        _stageName->SetStringKey(setting->Name);
    // The aerial view runs at normal speed; the player's stored speed applies only from the start
    // of the battle.
    SetTimeRate(1);
}

void BattleInputUI::OnDisableFromBase() {
    HOTFIX(OnDisableFromBase);
    UnregisterAllEvent();
    CloseRetreatBox();
    if (_aerialViewController) _aerialViewController->GetObject().SetActive(false);
    // The time group is fetched by name and outlives this window's use of it. A rate of 2 or 0
    // left behind would carry over, for instance into BattleUI, which takes the scale it finds as
    // its base.
    SetTimeRate(1);
}

void BattleInputUI::OnStageBattleStart(const ::OnStageBattleStart& event) {
    HOTFIX(OnStageBattleStart, event);
    _battleController->GetObject().SetActive(true);
    _aerialViewController->GetObject().SetActive(false);
    _battleController->UpdateArmy(_stageId, *event.army);
    LoadTimeScale();
}

// The speed.

void BattleInputUI::SwapTimeScale() {
    HOTFIX(SwapTimeScale);
    // The rates 1 and 2 are exact as floats, so comparing with == works. Any rate other than 1
    // goes back to 1.
    const float rate = _timeGroup->TimeScale() == 1 ? 2 : 1;
    SetTimeRate(rate);
    auto& settings = Engine::Service<Engine::StoredSettings>();
    settings.Set(STAGE_TIME_SCALE, rate);
    settings.Save();
}

void BattleInputUI::LoadTimeScale() {
    HOTFIX(LoadTimeScale);
    SetTimeRate(Engine::Service<Engine::StoredSettings>().Float(STAGE_TIME_SCALE, 1));
}

void BattleInputUI::SetTimeRate(float rate) {
    HOTFIX(SetTimeRate, rate);
    _timeGroup->SetTimeScale(rate);
    _timeScale.Raise(rate == 1 ? "{BattleUI_1xSpeed}" : "{BattleUI_2xSpeed}");
}

/// The player can give no orders until the client is back and in step with the server, so the fight rests as well.
void BattleInputUI::OnConnectionStateChange(const OnConnectionStateChangeEvent& event) {
    HOTFIX(OnConnectionStateChange, event);
    // Once the fight rests, a further loss must not store the rate again: the scale is 0 by then,
    // and the fight would resume at 0. Being connected again is not enough to resume either; that
    // waits for the ready event.
    if (event.IsConnected || _isOver || _rateBeforeRest) return;
    _rateBeforeRest = _timeGroup->TimeScale();
    // Set directly and not through SetTimeRate, which would label a rate of 0 as double speed.
    _timeGroup->SetTimeScale(0);
}

// The way out.

void BattleInputUI::OnEscape() {
    HOTFIX(OnEscape);
    BackChapter();
}

void BattleInputUI::BackChapter() {
    HOTFIX(BackChapter);
    if (_isOver) return;
    const auto fightAgain = [this] {
        if (auto* const stages = GetSubsystem<BattleSystem>()) stages->RequestScoutStage(_stageId);
    };
    // Both answers end the current attempt: yes gives the stage up, no requests the scouting of
    // the same stage again. Only the close button has no action here, so it is the way to carry on
    // fighting.
    MessageBoxManager::Ask({.name = RetreatBox,
                            .title = "{UI_Stage_Retreat}",
                            .content = "{UI_Stage_RetreatInfo}",
                            .yes = "{UI_Stage_Retreat}",
                            .no = "{UI_Stage_Rechallenge}",
                            .onYes = {this, [] { SendEvent(GiveUpStageBattle::Create(), true); }},
                            .onNo = {this, fightAgain},
                            .hasCloseButton = true});
}

void BattleInputUI::CloseRetreatBox() {
    HOTFIX(CloseRetreatBox);
    MessageBoxManager::Withdraw(RetreatBox);
}
