/*
 * Stages a repeated duel between two configured ships, with extra ships looking on. Loading adds
 * the cutscene data to the base class's count of awaited loads; once that is complete, the base
 * has the battle created here and then calls the update in each frame. A timer triggers the shots,
 * and a marked shot pauses the battle and plays its close-ups one after another through a
 * callback. The two unit handles and the cutscene data refer into the running battle, so they are
 * cleared before it ends.
 */
#include "tools/battle_tests/display/BattleSimpleDisplay.h"

#include <set>

#include "battle/scene/camera/BattleCameraModule.h"
#include "battle/units/settings/BaseShipSetting.h"
#include "battle/units/settings/ShipInfo.h"
#include "battle/units/ships/BaseShip.h"
#include "engine/loop/Log.h"
#include "engine/loop/Runtime.h"
#include "protocol/messages/Battles.h"
#include "render/environment/GlobalEnvironment.h"
#include "resources/loading/LoadManager.h"
#include "tables/world/StorySettings.h"
#include "tools/battle_tests/display/CutsceneTester.h"
#include "tools/battle_tests/display/SimpleArmyCreater.h"

ENGINE_COMPONENT(BattleSimpleDisplay);

using BattleField::BattleCameraModule;
using GameLogic::CampType;

void BattleSimpleDisplay::OnFieldSet(std::string_view) {
    CorrectShips();
}

void BattleSimpleDisplay::CorrectShips() {
    attackerInfo->Correct();
    defenderInfo->Correct();
}

// Loading.

void BattleSimpleDisplay::DefaultSetting() {
    MakeCameraModule();
    OpenSea(EnvionmentSceneType::PVE, GlobalEnvironment::STAGE_NAME_DEFAULT);
}

void BattleSimpleDisplay::LoadMore() {
    using Request = Utility::Resource::AssetRequestBase<CutsceneQueueData>;
    std::set<std::string> paths;
    // Rows may share a path. The set requests each path once, so the number expected equals the
    // number of callbacks.
    for (const auto& row : TableManager::CutsceneResourcesSettings::GetAll()) paths.insert(row.Path);
    // Raised before the requests go out: a load answered at once would otherwise count against a
    // total that does not include it.
    ExpectLoads(int(paths.size()));
    const auto finish = [this](Request& request) {
        auto data = request.LoadedAsset();
        if (data && cameraModule)
            cameraModule->AddCutsceneData(request.Path(), std::move(data));
        else if (!data)
            GetRuntime().GetLog().Write(Engine::LogLevel::Warning,
                                        "Cutscene data loading failed!!!!!!!! " + request.Path());
        // A failed load counts too, since the battle would otherwise wait for it for ever.
        CountLoad();
    };
    for (const std::string& path : paths)
        Utility::Resource::LoadManager::Instance()->LoadResourceWithCallback<CutsceneQueueData>(path, {this, finish});
}

// The battle.

void BattleSimpleDisplay::CreateFakeData() {
    CorrectShips();
    // The driver already exists here, and the switches are set before FightBetween creates the
    // units.
    auto& switches = _battleModuleDriver->Module().Context().switches;
    switches.NO_DAMAGE_FLAG = true;
    switches.SHIP_CAN_ATTACK = false;  // the display gives the order for each shot

    SimpleArmyCreater creater(SimpleArmyCreater::Fleets::Moored);
    const auto armies = creater.CreateBattle();
    armies->army = creater.CreateArmy(CampType::Defender, *defenderInfo);
    for (int i = 0; i < defenderInfo->dummyShipCount; ++i)
        armies->defender.push_back(creater.CreateRangomArmy(CampType::Defender));
    // The configured ship goes in before the dummies, because front() below must yield its player
    // and not that of an onlooker.
    armies->attacker.push_back(creater.CreateArmy(CampType::Attacker, *attackerInfo));
    for (int i = 0; i < attackerInfo->dummyShipCount; ++i)
        armies->attacker.push_back(creater.CreateRangomArmy(CampType::Attacker));
    FightBetween(*armies);
    PlaceShips(armies->attacker.front()->u64PlayerId, armies->army->u64PlayerId);
}

void BattleSimpleDisplay::PlaceShips(std::uint64_t attackerId, std::uint64_t defenderId) {
    GameLogic::BaseShip *attacker = nullptr, *defender = nullptr;
    GameLogic::BattleModuleDriver::UnitList units;
    _battleModuleDriver->GetAllUnits(units);
    for (const auto& unit : units) {
        GameLogic::BaseShip* const ship = unit->AsShip();
        if (!ship) continue;
        // The first ship with the player's id is taken; units that are no ships were skipped
        // above.
        if (!attacker && ship->UnitInfo()->u64PlayerId == attackerId)
            attacker = ship;
        else if (!defender && ship->UnitInfo()->u64PlayerId == defenderId)
            defender = ship;
    }
    // The exception ends in GiveUp, because the base class calls this path through Try.
    if (!attacker || !defender) throw std::runtime_error("One of the two ships is not on the battlefield");
    const auto place = [](GameLogic::BaseShip& ship, float x) {
        ship.Transform().SetPosition({x, ship.unitPosition().y(), 0.0f});
    };
    // Each ship stands half the range from the middle: with a range of 100 they are at -50 and 50,
    // exactly one range apart.
    const float range = attacker->AttackRange();
    place(*attacker, -range / 2);
    place(*defender, range / 2);
    attackCoolDown = attacker->UnitSetting()->Cooldown;
    // The timer starts half full, so with a cooldown of 2 seconds the first shot falls just after
    // 1 second and later ones after 2.
    _attackTimer = attackCoolDown / 2;
    _attackerUnit = GameLogic::Handle<GameLogic::IAttackableUnit>(attacker);
    _defenderUnit = GameLogic::Handle<GameLogic::ITargetableUnit>(defender);
}

void BattleSimpleDisplay::EndBattle() {
    _attackerUnit = nullptr;
    _defenderUnit = nullptr;
    // With the target cleared, a callback that still arrives from a close-up finds no active
    // target and ends the cutscene.
    _currentCutData = {};
    BattleTester::EndBattle();
}

void BattleSimpleDisplay::OnDestroyed() {
    // The close-up ends first, while the camera module can still be told, and this brings the fog
    // back.
    EndCutscene();
    BattleTester::OnDestroyed();
}

bool BattleSimpleDisplay::TakeReset() {
    // Reading the mark also clears it, so one mark gives one reset. The new state makes the next
    // frame build the battle again.
    if (!resetBattle.Change(false)) return false;
    state = Tool_BattleState::staticData;
    return true;
}

void BattleSimpleDisplay::UpdateBattle() {
    // Called even during a pause, because it also sets the pace of the shots, here to 0.
    const float step = TimeStep(pauseGame ? 0 : 1);
    if (pauseGame) return;
    Advance(step);
    _attackTimer += step;
    if (_attackTimer > attackCoolDown) Shoot();
}

void BattleSimpleDisplay::Shoot() {
    _attackTimer = 0;
    _attackerUnit->Attack(*_defenderUnit);
    // The mark is used up by this shot, so the following ones play no close-up unless it is set
    // again.
    if (!nextAttackCauseCutscene.Change(false)) return;
    PlayCutscene();
    const float flight = _attackerUnit->GetWeaponReachTargetTime(*_defenderUnit);
    // The pause set by PlayCutscene stops UpdateBattle, not this call: the flight is stepped at
    // once, which carries the battle to the hit. The timer includes it, so a flight of 1.5 seconds
    // with a cooldown of 2 leaves just over 0.5 until the next shot.
    Advance(flight);
    _attackTimer += flight;
}

// Close-ups.

void BattleSimpleDisplay::PlayCutscene() {
    if (auto* const environment = GlobalEnvironment::Instance()) environment->VisibleFog(false);
    pauseGame = _isPlayingCutscene = true;
    _currentCutData = {_attackerUnit, _defenderUnit, _defenderUnit->UnitInfo()->Id};
    // Without a cutscene chosen for the test, the one the camera module finds for this attacker
    // and target is used.
    if (!cutsceneTest->usedTestCutscene) {
        BattleCameraModule::TEST_CUTSCENE_NAME.clear();
        cutsceneTest->usedCutsceneData = cameraModule->GetCutsceneData(_currentCutData);
    }
    _nextCutsceneIndex = 0;
    PlayNextCutsceneQueue();
}

void BattleSimpleDisplay::PlayNextCutsceneQueue() {
    const auto& data = cutsceneTest->usedCutsceneData.Get();
    // If no cutscene data is set, the tester's own name and templates take its place.
    const std::string& name = data ? data->cutsceneName : cutsceneTest->cutsceneName;
    const auto& templates = data ? data->usedTemplates.Get() : cutsceneTest->usedTemplates.Get();
    // The battle may have ended meanwhile.
    if (!_currentCutData.ActiveTarget || _nextCutsceneIndex >= templates.size()) return EndCutscene();
    BattleCameraModule::TEST_CUTSCENE_NAME = name;
    cameraModule->SavePlayCutsceneData(_currentCutData);
    // The index moves on before playback starts, so a callback or the retry below goes to the next
    // template.
    cameraModule->AddCutsceneSource(name, templates[_nextCutsceneIndex++]);
    // A template that cannot be played is passed over. The recursion ends at the latest when the
    // templates run out.
    if (!cameraModule->PlayBattleCutscene({this, &BattleSimpleDisplay::PlayNextCutsceneQueue})) PlayNextCutsceneQueue();
}

void BattleSimpleDisplay::EndCutscene() {
    // Clearing the flag first makes repeated calls harmless: with nothing playing, neither the fog
    // nor the pause is touched.
    if (!std::exchange(_isPlayingCutscene, false)) return;
    _currentCutData = {};
    BattleCameraModule::TEST_CUTSCENE_NAME.clear();
    // The attacker's own close-up is no choice for the next test.
    if (cutsceneTest && !cutsceneTest->usedTestCutscene) cutsceneTest->usedCutsceneData = nullptr;
    if (cameraModule) cameraModule->FinishCutscene();
    if (auto* const environment = GlobalEnvironment::Instance()) environment->VisibleFog(true);
    pauseGame = false;
}
