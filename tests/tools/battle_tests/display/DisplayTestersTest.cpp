/*
 * Runs the battle testers in their own scenes and checks what a developer sees when changing their
 * fields. TesterScene opens the scene named after the tester's type, and Begin waits until a
 * battle runs or the tester has switched itself off. Fields set before Begin shape the first
 * battle; later changes to the armies need resetBattle, a short Pass so that the old battle is
 * given up, and Begin again. After a reset the driver is another one, so drivers and ships from
 * before it must not be used. Failures are read from the scene's list of complaints.
 */
#include "battle/scene/camera/BattleCameraModule.h"
#include "battle/scene/views/buildings/BattleBuildingUnitClient.h"
#include "battle/scene/views/weapons/WeaponBase.h"
#include "battle/units/settings/ShipInfo.h"
#include "battle/units/ships/BaseShip.h"
#include "engine/render/Graphics.h"
#include "protocol/codec/Codec.h"
#include "protocol/messages/Battles.h"
#include "startup/TakePicture.h"
#include "tables/ships/ShipSettings.h"
#include "tools/battle_tests/display/BattleSimpleDisplay.h"
#include "tools/battle_tests/display/FullBattleTester.h"
#include "tools/battle_tests/display/PVEBattleTester.h"
#include "tools/battle_tests/display/PVPEnvironmentView.h"
#include "tools/battle_tests/display/SimpleArmyCreater.h"
#include "tools/battle_tests/display/WeaponDisplayTester.h"
#include "tools/battle_tests/display/WeaponSimpleTester.h"
#include "tools/workshop/DeveloperScene.h"
#include "tools/workshop/FieldPanel.h"

namespace {

using GameLogic::CampType;
using GameLogic::Handle;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

/// A tester in its scene. What is changed before Begin counts for the first battle.
template <class Tester>
struct TesterScene : DeveloperScene {
    // Scene and tester type must share one name, since the scene is looked up by the type's simple
    // name.
    TesterScene() : DeveloperScene(Core::SimpleName<Tester>()) {}

    void Begin() {
        // A tester that switches itself off ends the wait too, so the next check can fail at once
        // and print the complaints instead of running into the time limit.
        ASSERT_TRUE(Until([&] { return tester.State() == Tool_BattleState::update || !tester.IsEnabled(); }));
        ASSERT_TRUE(tester.IsEnabled()) << testing::PrintToString(complaints);
    }
    std::vector<GameLogic::BaseShip*> Ships() {
        GameLogic::BattleModuleDriver::UnitList units;
        // Needs a driver, so call this only while a battle is there.
        tester.Driver()->GetAllUnits(units);
        std::vector<GameLogic::BaseShip*> ships;
        for (const auto& unit : units)
            if (unit->AsShip()) ships.push_back(unit->AsShip());
        return ships;
    }
    /// "player:ship*count" of each, by their players.
    std::vector<std::string> Fleets() {
        std::vector<std::string> fleets;
        for (const auto* const ship : Ships()) {
            const auto& info = *ship->UnitInfo();
            // Player 5 with seven of ship 401 gives "05:401*7". The two digits keep the sorted
            // texts in the order of the players up to 99.
            fleets.push_back(Core::Format("{0:00}:{1}*{2}", info.u64PlayerId, info.TableId, info.OriFleetSize));
        }
        std::ranges::sort(fleets);
        return fleets;
    }

    Tester& tester = The<Tester>();
};

TEST(BattleTesters, SayWhatIsMissingAndWaitForNothing) {
    struct Case {
        // The complaint needs to be only a part of what is reported. The last value goes to the
        // scene together with the path.
        const char *missing, *complaint, *instead = "";
    };
    for (const Case& c :
         {Case{"TableSetting/Ship.bytes", "the table Ship.bytes is missing"},
          Case{"TableSetting/Ship.bytes", "the table Ship.bytes is missing or broken", "Wrong\n\n1\n"},
          Case{"Config/BattleUseData/PVP_FormulaData.txt", "StaticBattleInfo loading failed!!!!!!!! "},
          Case{"Config/BattleUseData/PVP_NavData.bytes", "BattleSceneNavData loading failed!!!!!!!! "}}) {
        SCOPED_TRACE(c.missing);
        DeveloperScene world("FullBattleTester", std::filesystem::path("Assets/PublicAssets") / c.missing, c.instead);
        const auto& tester = world.The<FullBattleTester>();
        // Both outcomes are accepted here; what matters is that one of them comes within the
        // limit.
        EXPECT_TRUE(world.Until([&] { return !tester.IsEnabled() || tester.State() == Tool_BattleState::update; }, 10));
        EXPECT_THAT(world.complaints, Contains(HasSubstr(c.complaint)));
        // A battlefield whose sea the process knows already can be shown all the same.
        EXPECT_TRUE(tester.Driver() || std::ranges::any_of(world.complaints, [](const std::string& text) {
                        return text.starts_with("FullBattleTester shows no battle: ");
                    }));
    }
}

TEST(FullBattleTester, TheSameSeedBringsTheSameArmiesAfterARestart) {
    TesterScene<FullBattleTester> world;
    auto& tester = world.tester;
    tester.attackerCount = 4;
    tester.defenderCount = 0;
    tester.needDamage = false;
    int restarts = 0;
    tester.doRestart.Add(&tester, [&] { ++restarts; });
    world.Begin();
    const auto fleets = world.Fleets();
    // Counts of 4 and 0 still make five fleets, so a count of 0 does not leave the battle with one
    // side.
    EXPECT_THAT(fleets, SizeIs(4 + 1));
    EXPECT_TRUE(tester.Driver()->Module().Context().switches.NO_DAMAGE_FLAG);
    // The reset is asked for while paused, so it has to work without the battle moving on.
    tester.pauseGame = tester.resetBattle = true;
    world.Step(0.05);
    world.Step(0.05);
    EXPECT_EQ(tester.Driver(), nullptr);
    // With the two steps before, 2.9 seconds have gone by and there is still no new driver.
    world.Pass(2.8);
    EXPECT_EQ(tester.Driver(), nullptr) << "the views have some seconds to go";
    world.Begin();
    EXPECT_EQ(restarts, 1);
    // Fleets returns sorted texts, so the comparison does not depend on the order in which the
    // ships are listed.
    EXPECT_EQ(world.Fleets(), fleets);

    const int frame = tester.Driver()->GetBattleModuleElapsedFrame();
    world.Pass(0.5);
    // The pause was set before the restart and must hold for the new battle as well.
    EXPECT_EQ(tester.Driver()->GetBattleModuleElapsedFrame(), frame) << "it is still paused";
    tester.pauseGame = false;
    // Half a second at double speed must hand 0.5 * 2 = 1 second to onUpdate.
    tester.timeScale = 2;
    float passed = 0;
    tester.onUpdate.Add(&tester, [&](float step) { passed += step; });
    world.Pass(0.5);
    EXPECT_NEAR(passed, 1, 0.01f);
    std::size_t shown = 0;
    // A view may have no unit, so that is checked before asking for its ship; each match adds 1.
    for (const auto* const view : world.GetScenes().FindAll<BaseVisibleUnit>())
        shown += view->Unit() && view->Unit()->AsShip();
    EXPECT_EQ(shown, world.Ships().size()) << "one view for each ship";
}

TEST(FullBattleTester, ABattleOfTheDevelopersOwnTakesThePlaceOfTheMadeUpOne) {
    TesterScene<FullBattleTester> world;
    world.Begin();
    auto& tester = world.tester;
    EXPECT_THAT(world.Ships(), SizeIs(100));
    const auto fleet = [](int id, int ship) {
        // ToFleet makes a fleet of seven of that ship, which is the count after the star in the
        // expected texts.
        auto made = TableManager::ShipSettings::Get(ship)->ToFleet(7);
        made->id = id;
        return made;
    };
    Wire::AllArmy battle;
    // The defender goes into the single army, while attackers form a list, here with one entry.
    battle.army = std::make_shared<Wire::Army>();
    battle.army->u64PlayerId = 5;
    battle.army->campType = CampType::Defender;
    battle.army->fleets = {fleet(1, 401)};
    battle.attacker = {std::make_shared<Wire::Army>()};
    battle.attacker.front()->u64PlayerId = 6;
    battle.attacker.front()->campType = CampType::Attacker;
    battle.attacker.front()->fleets = {fleet(2, 201)};
    auto data = std::make_shared<Engine::TextAsset>();
    // The tester takes its battle as encoded bytes in an asset, so the message is encoded first.
    data->bytes = Protocol::Encode(battle);
    tester.usedData = data;
    // Damage is needed here, because the battle is to run until one side has won.
    tester.needDamage = tester.resetBattle = true;
    // Gives the tester time to drop the old battle, whose state would otherwise satisfy Begin at
    // once.
    world.Pass(0.1);
    world.Begin();
    EXPECT_THAT(world.Fleets(), ElementsAre("05:401*7", "06:201*7"));
    // Only shortens the wait for the end, at which the tester switches itself off.
    tester.timeScale = 20;
    EXPECT_TRUE(world.Until([&] { return !tester.IsEnabled(); })) << "one side wins, and that is the end";
}

TEST(FullBattleTester, AWrongSettingCostsOneBattle) {
    TesterScene<FullBattleTester> world;
    world.tester.minLevel = 9;
    // Begin succeeds although no battle is shown: the tester stays enabled and goes on, just
    // without a driver.
    world.Begin();
    EXPECT_EQ(world.tester.Driver(), nullptr);
    EXPECT_THAT(world.complaints, ElementsAre(HasSubstr("FullBattleTester shows no battle: ")));
    world.tester.minLevel = 1;
    // A mended setting takes effect with the next reset, and the usual hundred ships appear.
    world.tester.resetBattle = true;
    world.Pass(0.1);
    world.Begin();
    EXPECT_THAT(world.Ships(), SizeIs(100));
}

TEST(PVPEnvironmentView, ItsBattleIsNotSeen) {
    TesterScene<PVPEnvironmentView> world;
    world.Begin();
    world.Pass(2);
    // The frames show that the battle does run, so the lack of views below is not merely a battle
    // that never started.
    EXPECT_GT(world.tester.Driver()->GetBattleModuleElapsedFrame(), 30);
    EXPECT_THAT(world.GetScenes().FindAll<BaseVisibleUnit>(), IsEmpty());
    for (const auto* const ship : world.Ships()) EXPECT_LE(ship->UnitInfo()->ShipLevel, 2);
}

// A stage that is already running when the test body starts. What has to be set before the first
// battle cannot be set in the test itself.
struct StageScene : testing::Test, TesterScene<PVEBattleTester> {
    StageScene() {
        tester.maxTacticsPoint = true;
        Begin();
        Pass(2);  // the camera glides there
    }
    // The middle of the first spawn region; the list must not be empty.
    Engine::Vector3 SpawnPlace() {
        return Engine::Vector3(tester.Driver()->StaticData()->staticSpawnRegion.front().Center());
    }
    // Taps create ships for the attacking side, so this counts what the taps have brought.
    std::size_t Own() {
        return std::size_t(std::ranges::count_if(
            Ships(), [](const auto* ship) { return ship->UnitInfo()->CampType == CampType::Attacker; }));
    }
};

TEST_F(StageScene, TapsPutShipsOnTheWaterBesideEachOther) {
    const Engine::Vector3 place = SpawnPlace();
    Tap(place);
    Tap(place);
    Pass(0.2);
    EXPECT_EQ(Own(), 1u) << "the second tap came too soon";
    // Together with the wait above, 0.5 seconds have passed since the first ship, and the next tap
    // is accepted.
    Pass(0.3);
    tester.SetInputIndex(1);
    Tap(place);
    Pass(0.2);
    ASSERT_EQ(Own(), 2u);
    std::vector<Engine::Vector3> places;
    for (const auto* const ship : Ships())
        if (ship->UnitInfo()->CampType == CampType::Attacker) places.emplace_back(ship->UnitInfo()->PlacementPosition);
    // Both taps hit the same point, so the second ship must have been moved aside to keep this
    // distance.
    EXPECT_GE(Distance(places[0], places[1]), 1.45f);
}

TEST_F(StageScene, InputsOfOneFrameFollowEachOther) {
    // The battle's frame stands still during a pause, so the three taps fall on the same frame,
    // and none of them may be lost when it goes on.
    tester.pauseGame = true;
    tester.SwitchInputType(int(PVEBattleTester::EInputType::UseSkill));
    tester.SetInputIndex(201);
    for (int tap = 0; tap < 3; ++tap) Tap(SpawnPlace());
    tester.pauseGame = false;
    Pass(0.5);
    EXPECT_THAT(tester.Driver()->InputRecord(), SizeIs(3));
}

TEST_F(StageScene, ReplaysTheRecordThatItIsGiven) {
    // Copied before the scene is loaded again, because the driver it is read from goes with the
    // old scene.
    const Engine::Vector3 place = SpawnPlace();
    GetScenes().Load("PVEBattleTester", Engine::LoadScene::Alone);
    Step();
    // The fixture's own tester belongs to the scene that was just replaced, so from here on only
    // this one may be used.
    auto& second = The<PVEBattleTester>();
    Wire::AllUserInputData record;
    record.battleTime = 60;
    for (const int index : {0, 1}) {
        auto& entry = *record.userInputData.emplace_back(std::make_shared<Wire::UserInputData>());
        // The entries fall on frames 10 and 30, and their points lie 2 apart along z so that the
        // ships do not claim one spot.
        entry.frame = 10 + index * 20;
        entry.index = index;
        entry.type = Wire::UserInputData::UserInputType::CreateUnit;
        entry.triggerPoint = std::make_shared<Wire::UserInputData::Vector3>();
        entry.triggerPoint->x = place.x;
        entry.triggerPoint->z = place.z + float(index) * 2;
    }
    auto asset = std::make_shared<Engine::TextAsset>();
    asset->bytes = Protocol::Encode(record);
    // Must be set before the battle starts, which is why the stage that the fixture had begun
    // could not be used.
    second.inputUserInput = asset;
    ASSERT_TRUE(Until([&] { return second.State() == Tool_BattleState::update; }));
    Pass(1.5);
    EXPECT_THAT(second.Driver()->InputRecord(), SizeIs(2));
    // The limit comes from the record's battleTime.
    EXPECT_EQ(second.Driver()->GetBattleTimeLimit(), 60);
    EXPECT_NE(second.Driver()->LogText(), "") << "which is written at the end";
}

TEST(PVEBattleTester, ItsStageCanBeChosenBeforeItBegins) {
    DeveloperScene world("PVEBattleTester");
    // The panel takes values as text and turns them into the field's own type.
    world.The<FieldPanel>().SetField("stageID", "987654");
    world.The<FieldPanel>().SetField("randomSeed", "12");
    EXPECT_EQ(world.The<PVEBattleTester>().randomSeed.Get(), "12");
    // There is no such stage, so the tester switches itself off and names the number in its
    // complaint.
    EXPECT_TRUE(world.Until([&] { return !world.The<PVEBattleTester>().IsEnabled(); }));
    EXPECT_THAT(world.complaints, Contains(HasSubstr("987654")));
}

TEST(BattleSimpleDisplay, SaysThatItHasNoCameraAndStays) {
    TesterScene<BattleSimpleDisplay> world;
    // Taken away before Begin, so the first battle already lacks it.
    world.tester.cameraModule = nullptr;
    world.Begin();
    world.Pass(5);  // the rest is loaded meanwhile
    world.tester.resetBattle = true;
    world.Pass(1);
    EXPECT_EQ(world.tester.Driver(), nullptr);
    // One complaint from the start and one from the reset: the tester stays enabled and tries
    // again.
    EXPECT_THAT(world.complaints, SizeIs(2));
    EXPECT_THAT(world.complaints, testing::Each(HasSubstr("There is no camera module")));
}

struct Duel : testing::Test, TesterScene<BattleSimpleDisplay> {
    Duel() { Begin(); }
    // Counts the weapon units in the battle at this moment, not the shots fired so far.
    int Shots() {
        int shots = 0;
        for (const auto* const unit : tester.Driver()->GetEnumerator()) shots += unit->AsWeapon() != nullptr;
        return shots;
    }
};

TEST_F(Duel, TheShipsStandARangeApartAndTheFirstShotComesAfterHalfACooldown) {
    const auto ships = Ships();
    ASSERT_THAT(ships, SizeIs(2));
    const float range = Distance(Engine::Vector3(ships[0]->unitPosition()), Engine::Vector3(ships[1]->unitPosition()));
    EXPECT_GT(range, 10);
    const float coolDown = tester.attackCoolDown;
    // The checks fall 0.2 before and 0.2 after half a cooldown. With a cooldown of 4 that would be
    // at 1.8 and at 2.2.
    Pass(coolDown / 2 - 0.2);
    EXPECT_EQ(Shots(), 0);
    Pass(0.4);
    EXPECT_EQ(Shots(), 1);
    // Several more shots have time to land, yet neither the distance nor the hit points may
    // change.
    Pass(3 * coolDown);
    EXPECT_TRUE(tester.IsEnabled());
    EXPECT_NEAR(Distance(Engine::Vector3(ships[0]->unitPosition()), Engine::Vector3(ships[1]->unitPosition())), range,
                0.1f);
    for (const auto* const ship : ships) EXPECT_EQ(ship->UnitInfo()->NowHp, ship->UnitInfo()->MaxHp);
}

TEST_F(Duel, ACloseUpHoldsTheBattleUntilItIsOver) {
    tester.nextAttackCauseCutscene = true;
    // The tester sets the pause itself when the close-up begins, and it uses up the request, so
    // one request gives one close-up.
    ASSERT_TRUE(Until([&] { return tester.pauseGame.Get(); }));
    EXPECT_FALSE(tester.nextAttackCauseCutscene);
    const int frame = tester.Driver()->GetBattleModuleElapsedFrame();
    Pass(0.5);
    EXPECT_EQ(tester.Driver()->GetBattleModuleElapsedFrame(), frame);
    TakePicture(*this, "CloseUp");
    EXPECT_TRUE(Until([&] { return !tester.pauseGame; }));
    EXPECT_TRUE(Service<Engine::Graphics>().settings.fog.on) << "it was hidden for the close-up";
    // A reset in the middle of the next one.
    tester.nextAttackCauseCutscene = true;
    ASSERT_TRUE(Until([&] { return tester.pauseGame.Get(); }));
    tester.resetBattle = true;
    Pass(0.2);
    Begin();
    // The close-up that was cut off must not leave its pause behind, or the new battle would stand
    // still.
    EXPECT_TRUE(Until([&] { return !tester.pauseGame; }));
    Pass(10);
    EXPECT_TRUE(tester.IsEnabled());
    EXPECT_EQ(BattleField::BattleCameraModule::TEST_CUTSCENE_NAME, "");
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(Duel, ShipsThatDoNotExistBecomeOthersAtOnce) {
    // The whole group is replaced in one go, in the form in which the panel would set it.
    Engine::SetField(tester, "attackerInfo",
                     Engine::Value(Engine::Value::Map{{"mainShipType", Engine::Value(std::string("EAll"))},
                                                      {"mainShipLevel", Engine::Value(6)},
                                                      {"dummyShipCount", Engine::Value(3)}}));
    // No ship fits this type and level, so the info falls back to ship 101 right away, before any
    // reset.
    EXPECT_EQ(tester.attackerInfo->ShipID(), 101);
    tester.resetBattle = true;
    Pass(0.2);
    Begin();
    // Two main ships and the three dummies.
    EXPECT_THAT(Fleets(), SizeIs(2 + 3));
    EXPECT_THAT(Fleets(), Contains("02:101*1"));
}

TEST(WeaponDisplayTester, FightsWithTheFleetsThatAreDescribed) {
    TesterScene<WeaponDisplayTester> world;
    auto& tester = world.tester;
    tester.attackerInfo.Resize(1);
    tester.defenderInfo.Resize(2);
    tester.attackerInfo[0]->mainShipType = EShipType::EAll;
    tester.attackerInfo[0]->mainShipLevel = 0;
    tester.needDamage = false;
    world.Begin();
    EXPECT_TRUE(tester.Driver()->Module().Context().switches.NO_DAMAGE_FLAG);
    // The two defenders are players 1 and 2 and the attacker is player 3, whose type and level 0
    // again end in ship 101.
    EXPECT_THAT(world.Fleets(), ElementsAre("01:405*10000", "02:305*10000", "03:101*10000"));
    EXPECT_EQ(tester.attackerInfo[0]->unit->UnitInfo()->TableId, 101);
    EXPECT_GT(tester.attackerInfo[0]->coolDown, 0);

    SimpleShipInfo& ship = *tester.attackerInfo[0];
    ship.weapon->partID = 11;
    // A part with the id 0 is left out of the equipment, so three of the four slots remain: 11, 13
    // and 14.
    ship.armor->partID = 0;
    ship.engine->partID = 13;
    ship.bridge->partID = 14;
    const auto army = SimpleArmyCreater(SimpleArmyCreater::Fleets::Fighting).CreateArmy(CampType::Attacker, ship);
    std::vector<int> parts;
    for (const auto& part : army->armyEquipmentUnits.front()->equipmentLists) parts.push_back(part->id);
    EXPECT_THAT(parts, ElementsAre(11, 13, 14));
}

// Uses DeveloperScene directly, as this tester is followed by its shots and not by a battle state.
// Automatic fire is off before any time passes, so a test starts without a shot.
struct ShotScene : testing::Test, DeveloperScene {
    ShotScene() : DeveloperScene("WeaponSimpleTester") {
        tester.continueFire = false;
        Pass(1);
    }
    WeaponSimpleTester& tester = The<WeaponSimpleTester>();
};

TEST_F(ShotScene, FiresOnceOnDemandAndNothingWithoutSpeed) {
    EXPECT_EQ(tester.Shot(), nullptr);
    tester.doNext = true;
    Step(0.05);
    ASSERT_NE(tester.Shot(), nullptr);
    // The request is used up by the shot, so the tester does not fire again by itself.
    EXPECT_FALSE(tester.doNext);
    EXPECT_EQ(tester.Shot()->UnitInfo()->Identifier->FireSequenceID, 1);
    Pass(0.6);
    const auto bullets = [&] { return GetScenes().FindAll<BattleField::WeaponBase>().size(); };
    // One shot shows three bullets.
    EXPECT_EQ(bullets(), 3u);
    TakePicture(*this, "Shot");
    EXPECT_TRUE(Until([&] { return !tester.Shot(); }, 5));
    // The views outlive the shot for a while, so they are counted only after some more time.
    Pass(2);
    EXPECT_EQ(bullets(), 0u) << "they are given back";
    EXPECT_THAT(complaints, IsEmpty());
    // A speed of 0 must end in a complaint and no shot; the list was empty before, so exactly one
    // entry is expected.
    tester.BulletSpeed = 0;
    tester.doNext = true;
    Step(0.05);
    EXPECT_EQ(tester.Shot(), nullptr);
    EXPECT_THAT(complaints, ElementsAre("BulletSpeed must be above 0"));
}

TEST_F(ShotScene, KeepsFiringWhileItsTowersAreMoved) {
    tester.TemplatePath = std::string();
    tester.weaponTemplate = Engine::AssetAt<Engine::Template>("Assets/PublicAssets/Models/Weapon/Rocket.prefab");
    // One more shot is due within the half second after the move, hence first + 1 below.
    tester.BulletFireInterval = 500;
    tester.continueFire = true;
    Pass(0.6);
    ASSERT_NE(tester.Shot(), nullptr);
    const int first = tester.Shot()->UnitInfo()->Identifier->FireSequenceID;
    tester.launcher->GetTransform().SetPosition({-3, 0, 2});
    Pass(0.5);
    ASSERT_NE(tester.Shot(), nullptr);
    EXPECT_EQ(tester.Shot()->UnitInfo()->Identifier->FireSequenceID, first + 1);
    // The launcher was moved between two shots, so the new shot must start where the launcher
    // stands now and not where it stood at the first.
    EXPECT_EQ(Engine::Vector3(tester.Shot()->unitPosition()), (Engine::Vector3{-3, 0, 2}));
    EXPECT_THAT(complaints, IsEmpty());
}

}  // namespace
