/*
 * Opens the windows of a battle once it is loaded and, in a stage, hands the player's fleet to the
 * driver. InitUI chooses by the battle's type between the battle window, for which it gathers the
 * data and places the camera, and the input window of a stage. StartStage then takes the accepted
 * fleet, gives it to the driver and sends the events that start the stage. Its flag
 * _waitForStageInit, which HasFleet reports and AwaitFleet clears, lets only one fleet through.
 */
#include "battle/scene/entry/BattlePlanning.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "battle/scene/BattleMapOffsets.h"
#include "battle/scene/camera/CameraController.h"
#include "battle/scene/entry/BattleFight.h"
#include "battle/scene/entry/BattleResults.h"
#include "battle/scene/entry/BattleSceneEntry.h"
#include "battle/scene/stage/StageSpotLightController.h"
#include "battle/screens/hud/BattleWindowData.h"
#include "battle/stage/BattleSceneEvent.h"
#include "battle/stage/BattleType.h"
#include "core/config/ConstantDefine.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "engine/template/Template.h"
#include "events/catalogue/BattleSceneEvents.h"
#include "events/catalogue/StageEvents.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/Records.h"
#include "tables/world/StageSettings.h"
#include "ui/windows/UIManager.h"

using GameLogic::CampType;
using Utility::Scene::FindInBundle;

namespace {

/// A value of another class counts as none.
template <class T>
std::shared_ptr<T> RecordIn(const Utility::Scene::SceneBundle& bundle, const char* key) {
    const auto found = bundle->find(key);
    // The end of the bundle is checked first, since only an entry that exists has a value to cast.
    return found == bundle->end() ? nullptr : std::dynamic_pointer_cast<T>(found->second);
}

std::string TextIn(const Utility::Scene::SceneBundle& bundle, const char* key) {
    const auto* const text = FindInBundle<std::string>(bundle, key);
    return text ? *text : std::string();
}

}  // namespace

void BattlePlanning::InitUI() {
    HOTFIX(InitUI);
    const auto* const type = FindInBundle<BattleType>(_bundles, ConstantDefine::BattleKeyType);
    // A bundle without a type counts as Default. Types other than Default and Stage, such as
    // Perform, get no window here.
    if (!type || *type == BattleType::Default) {
        ShowBattleUI();
    } else if (*type == BattleType::Stage) {
        _mainPlayerCamp = CampType::Attacker;
        ShowStageBattleUI();
    }
}

void BattlePlanning::ShowBattleUI() {
    HOTFIX(ShowBattleUI);
    const auto data = std::make_shared<BattleUIInitData>();
    _entry.GetAllUnits(data->UnitList);
    data->MainPlayerID = _playerSelfId;
    LookFromBehind(data->UnitList);
    data->MainPlayerCampType = _mainPlayerCamp;
    for (const auto& unit : data->UnitList) {
        const GameLogic::IUnitInfo& info = *unit->UnitInfo();
        // try_emplace keeps the first entry of a team. Three units with the same TeamId give one
        // entry, with the player and side of the first of them.
        data->WarPlayers.try_emplace(info.TeamId, GameLogic::PlayerBattleInfo{info.PlayerId, info.CampType});
    }
    data->CutsceneEnable = _entry.battleSetting.Get()->EnableCutScene();
    data->BattleTotalSecond = _entry.battleSetting.Get()->roundSecond;
    data->Template = _simulatorEditorTemplate;
    data->BattleID = _entry.GetBattleId();
    data->BackSceneType = _fromSceneType;
    // Only the presence of the key counts; its value is not looked at.
    data->IsNPC = _bundles->contains("IsNPC");
    data->AttackerName = TextIn(_bundles, "AttackerName");
    data->DefenderName = TextIn(_bundles, "DefenderName");
    data->AttackerIcon = RecordIn<Wire::PlayerPhoto>(_bundles, "AttackerIcon");
    data->DefenderIcon = RecordIn<Wire::PlayerPhoto>(_bundles, "DefenderIcon");
    data->AttackerFlag = RecordIn<Wire::GuildFlag>(_bundles, "AttackerFlag");
    data->DefenderFlag = RecordIn<Wire::GuildFlag>(_bundles, "DefenderFlag");

    // A window that loads late must not take the battle back to its beginning.
    const auto onLoaded = [this](auto&&...) {
        // Still in InitBattle, 1, the battle goes on to StartBattle, 5. In Battling, 7, the call
        // changes nothing.
        if (_battleState.Current() < BattleState::StartBattle) _battleState.Transit(BattleState::StartBattle);
    };
    UIManager::Instance()->Show(UIName::BattleUI, data, {&_entry, onLoaded});
}

/// He has his ships before him, or those that fight for him, and the enemy beyond them.
void BattlePlanning::LookFromBehind(const Units& units) {
    // Puts the camera at the average position of the chosen units plus an offset. Two ships at x =
    // 10 and x = 20 give a centre of 15.
    HOTFIX(LookFromBehind, units);
    constexpr Engine::Vector3 TowardsTheEnemy{0, 0, 8};
    const auto isHis = [this](const auto& unit) {
        return unit->UnitInfo()->PlayerId == _playerSelfId && unit->AsShip();
    };
    const bool hasShips = std::ranges::any_of(units, isHis);
    Engine::Vector3 sum;
    int count = 0;
    for (const auto& unit : units) {
        // If he has ships here, only those count. Otherwise every unit on his side does, whoever
        // owns it.
        if (hasShips ? !isHis(unit) : unit->UnitInfo()->CampType != _mainPlayerCamp) continue;
        sum += Engine::Vector3(unit->unitPosition());
        ++count;
    }
    // Without this the sum would be divided by zero. The camera then stays where it is and is not
    // turned.
    if (count == 0) return;
    if (_mainPlayerCamp == CampType::Defender) _entry.camController->TurnAround();
    const Engine::Vector3 offset = BattleMapOffsets::Turned(TowardsTheEnemy + BattleMapOffsets::SCameraOffset);
    SendEvent(SetCameraPositionEvent::Allocate(sum / float(count) + offset));
}

void BattlePlanning::ShowStageBattleUI() {
    HOTFIX(ShowStageBattleUI);
    _entry._stageSpotLightController->SetSpotlights(Battlefield().spotlightBundle);
    const auto data = std::make_shared<BattleInputInitData>();
    data->stageId = _entry.GetStageId();
    _entry.GetAllUnits(data->units);
    UIManager::Instance()->Show(UIName::BattleInputUI, data);
}

void BattlePlanning::StartStage(const BattleSceneEvent& event) {
    HOTFIX(StartStage, event);
    const BattleState state = _battleState.Current();
    // The fleet is taken only while the stage is seen from above before the fight; an acceptance
    // that comes in another state is dropped.
    if (state != BattleState::AerialViewStory && state != BattleState::AerialView) return;
    if (_waitForStageInit) return;  // once more would give the fleets other ids than on the server
    auto& driver = *_battleModuleDriver;
    const auto* const player = GetSubsystem<PlayerSystem>();
    const auto* const stage = TableManager::PVEStageSettings::Get(_entry.GetStageId());
    // A stage that the tables do not know allows no fleets.
    driver.SetSpawnUnitCount(stage ? stage->MaxFleetCount : 0);
    try {
        Wire::AllArmy army;
        if (event.UserArmy) {
            // The army is copied before the player's id is written into it, so the event's own
            // army, which is passed on below, stays unchanged. Without a PlayerSystem the id is 1.
            army.army = std::make_shared<Wire::Army>(*event.UserArmy);
            army.army->u64PlayerId = player ? player->PlayerId().Value() : 1;
        }
        driver.SetSpawnUnits(army);
    } catch (const std::exception&) {
        // Nobody can fight with this fleet, though the server has accepted it.
        Debug::LogError(Engine::ExceptionText());
        // Leaves before _waitForStageInit is set, so HasFleet stays false for a fleet that the
        // driver has refused.
        return _results.OnBattleResponseError();
    }
    driver.SetTacticsPoint(BattleSceneEntry::UNLIMIT_TACTICS_POINT ? std::numeric_limits<int>::max()
                                                                   : event.TacticsPoint);
    _fight.UpdateTacticsPoint(false);
    // Set only after the driver has taken the fleet. From here on a second acceptance is turned
    // away at the top, until AwaitFleet is called.
    _waitForStageInit = true;
    SendEvent(OnStageBattleStart::Create(event.UserArmy));
    SendEvent(MoveToStageSpotLight::Alloc(MoveToStageSpotLight::MoveType::EndPoint));
}
