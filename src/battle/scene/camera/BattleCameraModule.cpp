/*
 * Decides which attacks get a cutscene, and runs it. CheckCutsceneCondition applies all limits,
 * GetCutsceneData none of them; on success both keep the attack in _cutsceneData and the drawn
 * cutscene in _cutsceneInfo. PlayBattleCutscene reads these, starts the player, fills the places
 * with units and returns path and delay. OnComplete then ends the show and draws the next
 * cooldown, while FinishCutscene counts it and drops the draw. Outside test mode, the player must
 * have come by event and the path must be registered with AddCutsceneData before an attack passes
 * the check.
 */
#include "battle/scene/camera/BattleCameraModule.h"

#include <algorithm>

#include "battle/BattleTypes.h"
#include "battle/driver/armies/BattlePartInfo.h"
#include "battle/scene/camera/CutsceneQueueData.h"
#include "battle/scene/views/units/BaseVisibleUnit.h"
#include "battle/scene/views/units/WaterImpulser.h"
#include "battle/units/settings/ShipInfo.h"
#include "core/log/Debug.h"
#include "engine/device/Random.h"
#include "engine/script/Hotfix.h"
#include "engine/template/AssetFields.h"
#include "events/catalogue/BattleSceneEvents.h"
#include "services/time/TimeManager.h"
#include "ships/scene/models/ShipView.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/world/StorySettings.h"

ENGINE_COMPONENT(BattleField::BattleCameraModule);
ENGINE_ASSET(CutsceneQueueData);

using CommonUtility::Debug;
using GameLogic::CampType;
using GameLogic::UnitType;
using Utility::Time::TimeManager;

namespace BattleField {

namespace {

/// Whether it may pass in the background: neither a building nor the unit of a skill.
bool CanBeExtra(UnitType type) {
    // A type that is added to UnitType stays out of the background until it is listed here.
    switch (type) {
        case UnitType::Submarine:
        case UnitType::Battleship:
        case UnitType::Destroyer:
        case UnitType::AircraftCarrier:
        case UnitType::AirPlane:
        case UnitType::MainTarget:
            return true;
        default:
            return false;
    }
}

}  // namespace

void BattleCameraModule::OnStart() {
    HOTFIX(OnStart);
    RegisterListener(&BattleCameraModule::OnRecvCutsceneInterfaceEvent);
    // Read once: test mode stays on after the last test name has been used up.
    _isUseTestCutscene = !TestCutsceneData->empty();
}

void BattleCameraModule::OnDestroyFromBase() {
    HOTFIX(OnDestroyFromBase);
    _battleUnitList.clear();
    _cutsceneData.reset();
}

// Until this event has come, CheckCutsceneCondition refuses each attack and PlayBattleCutscene
// returns nothing.
void BattleCameraModule::OnRecvCutsceneInterfaceEvent(const CutscenePlayerEvent& playerEvent) {
    HOTFIX(OnRecvCutsceneInterfaceEvent, playerEvent);
    _cutscenePlayer = playerEvent.CutscenePlayer;
}

// Only the source of the background units is replaced. The count of plays and the record of shown
// paths go on.
void BattleCameraModule::Init(Units unitList) {
    HOTFIX(Init, unitList);
    _battleUnitList = std::move(unitList);
}

void BattleCameraModule::AddCutsceneData(const std::string& cutsceneName, std::shared_ptr<CutsceneQueueData> data) {
    HOTFIX(AddCutsceneData, cutsceneName, data);
    // The first data under a name stays; later data for the same name is dropped.
    _usedCutscne.try_emplace(cutsceneName, std::move(data));
}

// The choice.

std::shared_ptr<CutsceneQueueData> BattleCameraModule::CheckCutsceneCondition(const CutsceneBattleData& cutsceneData) {
    HOTFIX(CheckCutsceneCondition, cutsceneData);
    if (_isActive || !_cutscenePlayer) return nullptr;
    // The time must be exceeded: with a cooldown of 20, an attack exactly 20 after the last one is
    // still refused.
    if (TimeManager::Instance()->OperationTimeInForeground() - _lastActiveTime <= coolDownTime) return nullptr;
    // Null is returned here even when the attack is accepted. Such an attack shows only in
    // IsCutscene, and TakeCutsceneInfo supplies the name later. Once the names are used up, no
    // more attacks are stored here.
    if (_isUseTestCutscene) {
        if (!TestCutsceneData->empty()) SavePlayCutsceneData(cutsceneData);
        return nullptr;
    }
    // FinishCutscene raises the count: with a maximum of 2, attacks are refused from its second
    // call on.
    if (_nowCutscenePlayTimes >= TableManager::ParameterSettings::SingleSetting().MaxCutscenePlayTimes) return nullptr;
    auto info = GetCutsceneInfo(*cutsceneData.ActiveTarget);
    if (!info) {
        Debug::LogWarning("Cant Get CutsceneInfo " + cutsceneData.ActiveTarget->Name());
        return nullptr;
    }
    // There is no second draw. If a ship and weapon have two cutscenes and the drawn one has been
    // shown, this attack gets none, though the other is still unseen.
    if (_cutsceneRecord.contains(info->Path)) return nullptr;
    const auto found = _usedCutscne.find(info->Path);
    if (found == _usedCutscne.end()) {
        Debug::LogWarningFormat("not found cutscene name {0}", info->Path);
        return nullptr;
    }
    // Comes after all refusals, because it restarts the cooldown; an attack that is turned down
    // leaves the time alone.
    SavePlayCutsceneData(cutsceneData);
    _cutsceneInfo = std::move(info);
    return found->second;
}

std::shared_ptr<CutsceneQueueData> BattleCameraModule::GetCutsceneData(const CutsceneBattleData& cutsceneData) {
    HOTFIX(GetCutsceneData, cutsceneData);
    auto info = GetCutsceneInfo(*cutsceneData.ActiveTarget);
    if (!info) {
        Debug::LogWarning("Cant Get CutsceneInfo " + cutsceneData.ActiveTarget->Name());
        return nullptr;
    }
    // Neither cooldown, play count nor record is asked here, so a cutscene that has been shown can
    // come again.
    SavePlayCutsceneData(cutsceneData);
    const auto found = _usedCutscne.find(info->Path);
    if (found == _usedCutscne.end()) {
        Debug::LogError("if (_usedCutscne.ContainsKey(cutsceneInfo.Path) == false) " + info->Path);
        return nullptr;
    }
    _cutsceneInfo = std::move(info);
    return found->second;
}

std::optional<CutsceneInfo> BattleCameraModule::GetCutsceneInfo(const GameLogic::IUnit& unitData) {
    HOTFIX_STATIC(BattleCameraModule, GetCutsceneInfo, unitData);
    // A name set here goes before ship, weapon and tables, for any unit.
    if (!TEST_CUTSCENE_NAME.empty()) return CutsceneInfo{TEST_CUTSCENE_NAME};
    const auto* const ship = unitData.GetUnitInfo<GameLogic::ShipInfo>();
    if (!ship || !ship->PartModule) return {};
    int partId = 0, quality = 0;
    ship->PartModule->GetPartData(GameLogic::PartType::Weapon, partId, quality);

    std::vector<const TableManager::CutsceneIndexSetting*> shipCutscene;
    // Several rows may fit the same ship and weapon; one of them is drawn below, each by its
    // index.
    for (const auto& row : TableManager::CutsceneIndexSettings::GetAll())
        if (row.ShipID == ship->TableId && row.PartID == partId) shipCutscene.push_back(&row);
    if (shipCutscene.empty()) {
        Debug::LogErrorFormat("if (shipCutscene.Count == 0) partId {0}", partId);
        return {};
    }
    // The upper bound is left out: 3 rows give 0, 1 or 2. The list is not empty at this point, so
    // there is an index to draw.
    const int choice = Engine::Service<Engine::Random>().Between(0, int(shipCutscene.size()));
    const auto& chosen = *shipCutscene[std::size_t(choice)];
    const auto* const resource = TableManager::CutsceneResourcesSettings::Get(chosen.CutsceneResources);
    if (!resource) {
        Debug::LogErrorFormat("if (resourcesSetting == null) {0}", partId);
        return {};
    }
    return CutsceneInfo{resource->Path, chosen.DelaySecond};
}

bool BattleCameraModule::IsCutscene() const {
    HOTFIX(IsCutscene);
    // True between the decision and the start: an attack is stored, but its cutscene does not run
    // yet.
    return !_isActive && _cutsceneData;
}

void BattleCameraModule::SavePlayCutsceneData(const CutsceneBattleData& cutsceneData) {
    HOTFIX(SavePlayCutsceneData, cutsceneData);
    // The cooldown thus counts from the decision at first; OnComplete sets the time anew at the
    // end of the show.
    _lastActiveTime = TimeManager::Instance()->OperationTimeInForeground();
    SendEvent(CutsceneInvokeEvent::Allocate(cutsceneData.PassiveTargetID));
    _cutsceneData = cutsceneData;
}

// Gives up a stored attack. The time of the decision stays, so the cooldown goes on.
void BattleCameraModule::RemoveCutscene() {
    HOTFIX(RemoveCutscene);
    _cutsceneData.reset();
    _cutsceneInfo.reset();
}

// The show.

void BattleCameraModule::AddCutsceneSource(const std::string& cutscene, std::shared_ptr<Engine::Template> sceneObject) {
    HOTFIX(AddCutsceneSource, cutscene, sceneObject);
    // Without a player the template is dropped, not kept for later.
    if (_cutscenePlayer) _cutscenePlayer->AddCutsceneSource(cutscene, std::move(sceneObject));
}

/// What was drawn with the decision holds for all templates of the close-up.
std::optional<CutsceneInfo> BattleCameraModule::TakeCutsceneInfo() {
    HOTFIX(TakeCutsceneInfo);
    // Each call uses up one test name, from the front.
    if (_isUseTestCutscene && !TestCutsceneData->empty()) {
        CutsceneInfo test{TestCutsceneData->front()};
        TestCutsceneData->erase(TestCutsceneData->begin());
        return test;
    }
    // Returns a copy, so that the draw stays until FinishCutscene or RemoveCutscene. A new draw
    // needs _cutsceneData, which PlayBattleCutscene has checked.
    return _cutsceneInfo ? _cutsceneInfo : GetCutsceneInfo(*_cutsceneData->ActiveTarget);
}

std::optional<CutsceneInfo> BattleCameraModule::PlayBattleCutscene(CutscenePlayerHandler completeHandler) {
    HOTFIX(PlayBattleCutscene, completeHandler);
    if (!_cutscenePlayer || !_cutsceneData) return {};
    auto info = TakeCutsceneInfo();
    if (!info) return {};
    const std::string& name = info->Path;
    const CutsceneBattleData attack = *_cutsceneData;  // the player is done with a missing cutscene inside Init

    // The caller's handler is stored only after Play has succeeded, so an end that is reported
    // inside Init does not reach it.
    _completeHandler = nullptr;
    _cutscenePlayer->Init(name, {this, &BattleCameraModule::OnComplete});
    _cutscenePlayer->Pause(name);
    _isActive = _cutscenePlayer->Play(name);
    if (!_isActive) {
        Debug::LogWarningFormat("Cutscene:{0} does not exist", name);
        return {};
    }
    _completeHandler = std::move(completeHandler);

    // Has to be set before any place is filled: both the lambda below and SwitchCutsceneUnit read
    // it.
    _nowActiveCamp = attack.ActiveTarget->UnitInfo()->CampType;
    const auto place = [&](CutsceneReplaceType target, GameLogic::IUnit& unit) {
        _cutscenePlayer->SwitchBattleUnit(name, std::string(Core::EnumName(target)), unit, _nowActiveCamp);
    };
    place(CutsceneReplaceType::ActiveTarget, *attack.ActiveTarget);
    // The places of the children get the attacker itself as well; no child is picked here.
    place(CutsceneReplaceType::ActiveTargetChild1, *attack.ActiveTarget);
    place(CutsceneReplaceType::ActiveTargetChild2, *attack.ActiveTarget);
    if (attack.PassiveTarget->UnitInfo()->UnitType == UnitType::Submarine) {
        // One that was under way would stay below its place.
        const auto* const view = dynamic_cast<BaseVisibleUnit*>(attack.PassiveTarget->VisibleUnit());
        if (auto* const model = view ? view->GetObject().GetInChildren<ShipView>() : nullptr) model->ResetOffset();
    }
    place(CutsceneReplaceType::PassiveTarget, *attack.PassiveTarget);

    // From now on CheckCutsceneCondition refuses this path.
    _cutsceneRecord.insert(name);
    // Needs _cutsceneData to be still set, since IsOfCutscene uses it to keep the two main figures
    // out of the background.
    SwitchCutsceneUnit(name, _battleUnitList);
    // Replaces the delay from the table with the time that this weapon takes to reach this target.
    info->DelaySecond = attack.ActiveTarget->GetWeaponReachTargetTime(*attack.PassiveTarget);
    WaterImpulserSystem::ClearRippleContent();
    return info;
}

/// Each camp's units take the places of the other side, which are numbered from 1.
void BattleCameraModule::SwitchCutsceneUnit(const std::string& name, const Units& unitList) {
    HOTFIX(SwitchCutsceneUnit, name, unitList);
    int ofActiveCamp = 0, ofOtherCamp = 0;
    for (const auto& unit : unitList) {
        if (unit->IsDestroyed() || !CanBeExtra(unit->UnitInfo()->UnitType) || IsOfCutscene(*unit)) continue;
        const CampType camp = unit->UnitInfo()->CampType;
        // Counted before the test for the dead, so that a dead unit leaves its place empty and the
        // others keep theirs: of three attackers with the second dead, the others take Defender_1
        // and Defender_3. Destroyed units and the main figures take no number.
        const int number = ++(camp == _nowActiveCamp ? ofActiveCamp : ofOtherCamp);
        if (unit->IsDead()) continue;
        const CampType place = camp == CampType::Attacker ? CampType::Defender : CampType::Attacker;
        _cutscenePlayer->SwitchBattleUnit(name, Core::Format("{0}_{1}", Core::EnumName(place), number), *unit,
                                          _nowActiveCamp);
    }
}

/// Whether it is one of the two main figures.
bool BattleCameraModule::IsOfCutscene(const GameLogic::IUnit& unit) const {
    HOTFIX(IsOfCutscene, unit);
    if (!_cutsceneData) return false;
    const int id = unit.UnitInfo()->Id;
    return id == _cutsceneData->ActiveTarget->UnitInfo()->Id || id == _cutsceneData->PassiveTarget->UnitInfo()->Id;
}

void BattleCameraModule::OnComplete() {
    HOTFIX(OnComplete);
    const auto& parameters = TableManager::ParameterSettings::SingleSetting();
    _lastActiveTime = TimeManager::Instance()->OperationTimeInForeground();
    // The upper bound is left out of the draw, hence the + 1: settings of 10 and 20 give whole
    // numbers from 10 to 20.
    coolDownTime = float(Engine::Service<Engine::Random>().Between(parameters.CutscenePlayCooldown_1,
                                                                   parameters.CutscenePlayCooldown_2 + 1));
    _isActive = false;
    _cutsceneData.reset();
    // Handler and state are cleared before the call, so that a cutscene started by the handler
    // keeps its own handler and data.
    const auto completeHandler = std::exchange(_completeHandler, nullptr);
    completeHandler();
    WaterImpulserSystem::ClearRippleContent();
}

// Plays count towards the maximum here and not in OnComplete, so this must follow each show that
// is to count. Dropping the draw lets the next attack have its own.
void BattleCameraModule::FinishCutscene() {
    HOTFIX(FinishCutscene);
    ++_nowCutscenePlayTimes;
    _cutsceneInfo.reset();
}

}  // namespace BattleField
