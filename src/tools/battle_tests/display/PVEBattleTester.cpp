/*
 * Runs the battle of one stage from loading to the final log file and times the steps of the
 * start. CreateFakeData gets the armies and the input as encoded records, decodes them, starts the
 * fight and queues the input. Taps and replayed inputs do not reach the driver directly: they wait
 * in two queues, and OnModuleBeforeUpdate, the driver's hook before an update, hands over at most
 * one. Both ends of the tap queue hold the driver's InputLock. PrepareLoading has to come before
 * the terrain, which needs stageFile.
 */
#include "tools/battle_tests/display/PVEBattleTester.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numbers>

#include "battle/driver/hosting/BattleFiles.h"
#include "battle/samples/PVEBattleArmyCreater.h"
#include "battle/scene/BattleMapOffsets.h"
#include "battle/stage/BattleSystem.h"
#include "battle/units/settings/BattleBuildingSetting.h"
#include "core/text/ParseInteger.h"
#include "engine/device/Folders.h"
#include "engine/device/Random.h"
#include "engine/input/Fingers.h"
#include "engine/loop/Log.h"
#include "engine/template/Operations.h"
#include "engine/view/Colliders.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/BattleSceneEvents.h"
#include "protocol/codec/Codec.h"
#include "protocol/messages/Battles.h"
#include "resources/loading/LoadManager.h"
#include "resources/loading/LoadSceneRequest.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/base/TowerSettings.h"
#include "tables/ships/ShipGroupSettings.h"
#include "tables/world/StageSettings.h"

ENGINE_COMPONENT(PVEBattleTester);
ENGINE_OPERATION(PVEBattleTester, SetInputIndex);
ENGINE_OPERATION(PVEBattleTester, SwitchInputType);

using CommonUtility::EventSystem::EventSystem;
using GameLogic::UserInputData;
using GameLogic::UserInputType;
using Utility::Resource::LoadManager;

PVEBattleTester::PVEBattleTester() : BattleTester(Traits()) {
    battleShip->type = EShipType::EBattleShip;
    destroyerShip->type = EShipType::EDestroyer;
    submarine->type = EShipType::ESubmarine;
    airCraftCarrier->type = EShipType::EAircraftCarrier;
}

// Loading.

void PVEBattleTester::OnStart() {
    // Set before the base starts, because PrepareLoading measures the loading of the tables from
    // it.
    _startTime = GetRuntime().Time().now;
    BattleTester::OnStart();
}

void PVEBattleTester::PrepareLoading() {
    const auto& stage = GameLogic::RequireStage(stageID);
    // With the key "003_012" the two paths end in 003_012.txt and Pve003_012.bytes.
    stageFile = GameLogic::StageFileKey(stage.Chapter, stage.Unit);
    _formationPath = Core::Format("Assets/PublicAssets/Config/BattleUseData/{0}.txt", stageFile);
    _navMeshPath = Core::Format("Assets/PublicAssets/Config/BattleUseData/Pve{0}.bytes", stageFile);
    LogTime("AllSettingsReload Done ", _startTime);
    _startTime = GetRuntime().Time().now;
}

void PVEBattleTester::LogTime(std::string_view step, double begin) {
    GetRuntime().GetLog().Write(Engine::LogLevel::Error,
                                Core::Format("{0}{1}", step, float(GetRuntime().Time().now - begin)));
}

std::vector<std::string> PVEBattleTester::TemplatePaths() const {
    using namespace TableManager;
    constexpr int worker = 10005;
    std::vector<std::string> paths = BattleTester::TemplatePaths();
    if (const auto* const row = ShipResourcesSettings::Get(worker)) paths.push_back(row->Path);
    paths.emplace_back(GameLogic::rootObjPath::MainTarget);
    for (const auto& tower : TowerSettings::GetAll()) {
        const auto* const model = BuildingResourcesSettings::Get(tower.ResourceLink);
        // Towers may share a model, so a path that is already listed is not added again; a tower
        // without a resource row is passed over.
        if (model && std::ranges::find(paths, model->Path) == paths.end()) paths.push_back(model->Path);
    }
    return paths;
}

Engine::Routine PVEBattleTester::LoadTerrain() {
    const double begin = GetRuntime().Time().now;
    if (LoadManager::ComesAsScene(stageFile)) {
        LoadManager::Instance()->LoadScene(stageFile, Engine::LoadScene::Beside);
    } else {
        const auto terrain = LoadManager::Instance()->LoadResource<Engine::Template>(
            Core::Format(BattleSystem::PATH_TERRAIN_TEMPLATE, stageFile));
        co_await terrain;
        // A template that failed to load is null here. That is only logged, and the routine still
        // runs to its end.
        if (const auto loaded = terrain->LoadedAsset())
            loaded->Instantiate();
        else
            GetRuntime().GetLog().Write(Engine::LogLevel::Error, "Terrain loading failed!!!!!!!! " + terrain->Path());
    }
    LogTime("PATH_TERRAIN_TEMPLATE ", begin);
}

// The battle.

void PVEBattleTester::CreateFakeData() {
    LogTime("setting Done ", _startTime);
    _startTime = GetRuntime().Time().now;
    auto& driver = *_battleModuleDriver;
    driver.Module().Context().switches.NO_DAMAGE_FLAG = !needDamage;
    driver.Module().Context().switches.LOG_BATTLE = true;  // for the file that is written at the end
    driver.SetClientBeforeUpdate([this] { OnModuleBeforeUpdate(); });

    std::string army, input;
    CreateRecords(army, input);
    const auto armies = Protocol::Decode<Wire::AllArmy>(army);
    FightBetween(*armies);
    // The regions are read once FightBetween has set up the battle. With an army of the
    // developer's own they are not kept for taps, and without regions IsInSpawnRegion answers
    // false, so no ship can be placed. The camera goes to the first region either way.
    if (const auto& regions = driver.StaticData()->staticSpawnRegion; !regions.empty()) {
        if (!inputArmy.Get()) _spawnRegions = regions;
        const Engine::Vector3 place(regions.front().Center());
        EventSystem::Instance().SendEvent(
            CameraFocusEvent::Allocate(place + BattleMapOffsets::SStageCameraOffset, false));
    }
    driver.SetSpawnUnitCount(GameLogic::RequireStage(stageID).MaxFleetCount);
    driver.SetSpawnUnits(*armies);
    constexpr int usualPoints = 50;
    driver.SetTacticsPoint(maxTacticsPoint ? std::numeric_limits<int>::max() : usualPoints);
    // Without a record the driver keeps its own time limit and nothing is replayed.
    if (!input.empty()) LoadUserInput(input);
    LogTime("InitModuleDriver Done ", _startTime);
    _startTime = GetRuntime().Time().now;
}

/// From the assets or, where there is none, made up. An army of the developer's own gets no input that is made up.
void PVEBattleTester::CreateRecords(std::string& army, std::string& input) {
    if (const auto& given = inputArmy.Get()) {
        army = given->bytes;
    } else {
        PVEBattleArmyCreater::rootPath = Engine::Service<Engine::Folders>().Assets() / "PublicAssets/Config/";
        const int seed = Core::ParseInteger<int>(randomSeed.Get()).value_or(1);
        const auto& ships = config.Get();
        const PVEBattleArmyCreater creator =
            ships ? PVEBattleArmyCreater(seed, stageID, &*ships->battleShip, &*ships->DestroyerShip, &*ships->Submarine,
                                         &*ships->AirCraftCarrier)
                  : PVEBattleArmyCreater(seed, stageID, &*battleShip, &*destroyerShip, &*submarine, &*airCraftCarrier);
        army = creator.result;
        input = creator.inputResult;
    }
    // A given input also replaces the one made up along with the army. With a given army and no
    // given input, the record stays empty.
    if (const auto& given = inputUserInput.Get()) input = given->bytes;
}

/// A driver replays a record only when it runs to the end by itself.
void PVEBattleTester::LoadUserInput(std::string_view record) {
    const auto all = Protocol::Decode<Wire::AllUserInputData>(record);
    _battleModuleDriver->SetBattleTimeLimit(all->battleTime);
    // The order of the record is kept, and only the front of the queue is looked at later, so an
    // entry cannot overtake one before it, even with a lower frame.
    for (const auto& entry : all->userInputData) {
        UserInputData input{entry->type.As<UserInputType>(), entry->index};
        if (const auto& point = entry->triggerPoint) input.triggerPoint = {point->x, 0.0f, point->z};
        // The target stays an id until its frame comes; only then is it looked up among the units.
        _replayedInput.push_back({entry->frame, std::move(input), entry->targetUnitId});
    }
}

void PVEBattleTester::EndBattle() {
    // The ships and the waiting inputs belong to the battle that ends. They go before the base
    // ends it, and an input left behind would enter the next battle.
    _listShips.clear();
    _cachedUserInput.clear();
    _replayedInput.clear();
    BattleTester::EndBattle();
}

void PVEBattleTester::UpdateBattle() {
    // TimeStep is called with 0 during a pause too, because it also sets the pace of the shots.
    const float step = TimeStep(pauseGame ? 0 : timeScale);
    if (!pauseGame) Advance(step);
}

void PVEBattleTester::OnBattleUpdate(float timeElapsed) {
    if (FinishIf(_battleModuleDriver->OnBattleUpdate(timeElapsed))) _battleModuleDriver->WriteLogFile("");
}

/// The simulation takes one input a frame and refuses further ones, so these wait for the next.
void PVEBattleTester::OnModuleBeforeUpdate() {
    auto& driver = *_battleModuleDriver;
    const std::lock_guard guard(driver.InputLock());
    // A replayed input goes before any tap once its frame is reached, and the comparison also
    // admits one that is late. If two entries bear frame 40, they enter in frames 40 and 41, and a
    // tap made meanwhile follows in 42.
    if (!_replayedInput.empty() && _replayedInput.front().frame <= driver.GetBattleModuleElapsedFrame()) {
        ReplayedInput recorded = std::move(_replayedInput.front());
        _replayedInput.pop_front();
        recorded.input.targetUnit = driver.Module().GetTargetableUnitById(recorded.targetUnitId);
        driver.UserInput(recorded.input);
    } else if (!_cachedUserInput.empty()) {
        const UserInputData input = std::move(_cachedUserInput.front());
        _cachedUserInput.pop_front();
        driver.UserInput(input);
    }
}

// Taps.

void PVEBattleTester::OnEnabled() {
    Engine::Service<Engine::Fingers>().onTap.Add(this, &PVEBattleTester::OnFingerTouch);
}

void PVEBattleTester::OnDisabled() {
    Engine::Service<Engine::Fingers>().onTap.RemoveOwnedBy(this);
}

void PVEBattleTester::OnFingerTouch(const Engine::FingerPtr& finger) {
    constexpr float Reach = 1000;
    // A tap counts only if it neither began nor ended over the interface, and only while there is
    // a battle to receive it.
    if (finger->StartedOverInterface() || finger->IsOverInterface() || !_battleModuleDriver) return;
    const auto hit = Engine::Service<Engine::Colliders>().RayCast(finger->GetRay(), Reach, _layerMask);
    if (!hit) return;
    if (nowInputType == EInputType::UseSkill) TriggerSkill(*hit);
    if (nowInputType == EInputType::PlaceShip) PlaceShip(*hit);
}

void PVEBattleTester::TriggerSkill(const Engine::RayHit& hit) {
    // The queue is shared with OnModuleBeforeUpdate, which takes from it under the same lock. A
    // skill is queued wherever the ray hits; the spawn regions do not matter to it.
    const std::lock_guard guard(_battleModuleDriver->InputLock());
    _cachedUserInput.push_back(
        {UserInputType::UseSkill, inputIndex, BattleField::Utility::Vector3(hit.point), nullptr, {}});
}

void PVEBattleTester::PlaceShip(const Engine::RayHit& hit) {
    constexpr double SecondsBetweenShips = 0.33;
    constexpr float Room = 1.5f, Turn = 0.1f;
    constexpr int MostTests = 20;
    const double now = GetRuntime().Time().fixedNow;
    if (_lastSpawnTime > now) return;
    // Holds the time at which the next tap may place a ship: after a tap at 10.00 that is 10.33.
    // It is set before the region is checked, so a tap outside the regions uses up the wait as
    // well.
    _lastSpawnTime = now + SecondsBetweenShips;
    if (!IsInSpawnRegion(hit.point)) return;

    Engine::Vector3 p = hit.point;
    float r = Engine::Service<Engine::Random>().Between(-1.0f, 1.0f);
    // Looks for free water by walking from the tapped point in steps of 1.5, starting in a random
    // direction and turning by 0.1 of a half circle, or 18 degrees, after each step. From r = 0
    // the first step adds 1.5 to z, the second about 0.46 to x and 1.43 to z. If the twentieth
    // place tested is still taken, the tap places nothing.
    for (int test = 1; IsOverlapOtherShip(p, Room); ++test) {
        if (test == MostTests) return;
        const float angle = r * std::numbers::pi_v<float>;
        p.x += std::sin(angle) * Room;
        p.z += std::cos(angle) * Room;
        r += Turn;
    }
    // The walk may have left the region in which the tap was, so the final place is checked again.
    if (!IsInSpawnRegion(p)) return;
    const std::lock_guard guard(_battleModuleDriver->InputLock());
    // The ship enters _listShips only through this callback, so one that still waits in the queue
    // does not yet count as an obstacle for the next tap.
    _cachedUserInput.push_back({UserInputType::CreateUnit, inputIndex, BattleField::Utility::Vector3(p), nullptr,
                                [this](GameLogic::IUnit* ship) { _listShips.emplace_back(ship); }});
}

bool PVEBattleTester::IsInSpawnRegion(const Engine::Vector3& point) const {
    return std::ranges::any_of(_spawnRegions, [place = BattleField::Utility::Vector3(point)](const auto& region) {
        return region.IsInRegion(place);
    });
}

bool PVEBattleTester::IsOverlapOtherShip(const Engine::Vector3& p, float radius) const {
    return std::ranges::any_of(_listShips, [&](const auto& ship) {
        // A destroyed ship frees its place. Ships exactly 1.5 apart do not overlap, as the
        // distance has to be smaller than the radius.
        return !ship->IsDestroyed() && Distance(Engine::Vector3(ship->unitPosition()), p) < radius;
    });
}
