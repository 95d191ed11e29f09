/*
 * Tests what a player sees around a battle: the display with its maps, speed and pause, the window
 * with the result, and two panels from the editor. BattleUITest opens the windows over one ship
 * and one tower, presses their buttons or sends events, and reads the outcome from the time group,
 * the properties and the events sent back. BattlePanels builds its panels from templates and needs
 * no battle. Settings, properties and the module configuration are shared by the whole program, so
 * a test sets them before it opens what reads them.
 */
#include "battle/screens/hud/BattleUI.h"

#include <gmock/gmock.h>

#include "battle/scene/BattleUnitEvents.h"
#include "battle/scene/overlays/BigMapUnit.h"
#include "battle/screens/hud/BattleFormationTest.h"
#include "battle/screens/hud/BattleInitialData.h"
#include "battle/screens/hud/BattleVictoryUI.h"
#include "battle/units/Skirmish.h"
#include "core/config/BattleSetting.h"
#include "core/config/ConstantDefine.h"
#include "engine/LogLines.h"
#include "engine/assets/Assets.h"
#include "engine/device/StoredSettings.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "events/catalogue/BattleSceneEvents.h"
#include "events/properties/PropertyManager.h"
#include "resources/loading/FilterManager.h"
#include "services/time/TimeManager.h"
#include "ui/TestWidget.h"
#include "ui/switches/SceneObjectSwitch.h"
#include "ui/windows/WindowWorld.h"

namespace {

using CommonUtility::EventSystem::EventSystem;
using Engine::Vector3;
using GameLogic::BattleResult;
using GameLogic::CampType;
using testing::ElementsAre;

// The ship and the tower lie at different x, 3 and -5, which is how a test tells their dots on the
// map apart.
class BattleUITest : public testing::Test, public GameLogic::Skirmish {
protected:
    // Opens the display anew on each call, so a stored speed or a graphics level has to be set
    // before it.
    BattleUI& Watch() {
        const auto data = std::make_shared<BattleUIInitData>();
        data->UnitList = {ship, tower};
        return world.OpenFromContent<BattleUI>(UIName::BattleUI, data);
    }
    static float Speed() {
        return Utility::Time::TimeManager::Instance()
            ->GetOrCreateTimeGroup(ConstantDefine::BattleFieldTimeGroup)
            ->TimeScale();
    }

    // The units are declared before the world, so they are destroyed after it and outlive the
    // windows that show them.
    GameLogic::Handle<GameLogic::IUnit> ship = Ship(Escort, CampType::Attacker, {3, 0, 4}),
                                        tower =
                                            Create(Site(Turret, GameLogic::UnitType::TargetableBuilding, {-5, 0, 0}));
    Utility::UI::WindowWorld world;
};

TEST_F(BattleUITest, TheSpeedIsKeptAndEndsAPause) {
    auto& settings = Engine::Service<Engine::StoredSettings>();
    settings.Set(BattleUI::PVP_BATTLE_SPEED_KEY, 2);
    BattleUI& hud = Watch();
    EXPECT_EQ(Speed(), 2);
    std::vector<float> speeds;
    // From the stored 2 the presses lead to 4, then round to 1 and back to 2, which is also what
    // is stored in the end.
    for (int press = 0; press < 3; ++press) {
        hud.SetSpeedUP();
        speeds.push_back(Speed());
    }
    EXPECT_THAT(speeds, ElementsAre(4, 1, 2));
    EXPECT_EQ(settings.Integer(BattleUI::PVP_BATTLE_SPEED_KEY), 2);

    const auto isPaused = [] {
        return CommonUtility::EventSystem::PropertyManager::Instance()
            .GetProperty<bool>(PropertyObserve::PropertyKey::BattlePause)
            ->Value();
    };
    hud.SetPause();
    EXPECT_TRUE(isPaused());
    EXPECT_EQ(Speed(), 0);
    // The end of a pause brings back the chosen speed of 2, not the plain 1.
    hud.SetPause();
    EXPECT_EQ(Speed(), 2);
    hud.SetPause();
    // A new speed during a pause ends the pause too. The next SetPause must therefore stop the
    // battle again; if the old pause were still remembered, it would resume instead.
    hud.SetSpeedUP();
    EXPECT_FALSE(isPaused());
    hud.SetPause();
    EXPECT_EQ(Speed(), 0);
}

TEST_F(BattleUITest, CloseupsAreOfferedWhereTheGraphicsShowThem) {
    using Utility::BattleField::GraphicsQuality;
    // The level just below the bound and the bound itself, which already counts as good enough.
    for (const int level : {GraphicsQuality::Good - 1, GraphicsQuality::Good}) {
        // The level is replaced before Watch, because the display decides about the button when it
        // opens.
        Engine::Service<GraphicsQuality>().getNowQualityLevel = [level] { return level; };
        EXPECT_EQ(Find<Engine::Transform>(Watch(), "cinematicsButton").GetObject().IsActive(),
                  level == GraphicsQuality::Good);
    }
}

TEST_F(BattleUITest, ATapOnTheBigMapLeadsTheCameraToTheUnit) {
    BattleUI& hud = Watch();
    std::vector<std::string> news;
    auto& bus = EventSystem::Instance();
    bus.RegisterListenerWithObject<SetCameraPositionEvent>(
        [&](const SetCameraPositionEvent& event) {
            // The camera stands off from the ship at (3, 0, 4) by a fixed step of (-4, 4, -5.9),
            // which gives (-1, 4, -1.9).
            EXPECT_EQ(event.position, Vector3(3 - 4, 4, 4 - 5.9f));
            news.push_back("camera");
        },
        &hud);
    // Both kinds of event go into one list, so that their order is checked as well: the camera may
    // move only between the block and its release.
    bus.RegisterListenerWithObject<BlockCutsceneEvent>(
        [&](const BlockCutsceneEvent& event) { news.push_back(event.CameraBlock ? "blocked" : "free"); }, &hud);
    const auto tapShip = [&] {
        // Inactive objects are searched too, so that dots under a closed map are not passed over.
        // The ship's dot is known by its x of 3.
        for (BigMapUnit* const dot :
             Find<Engine::Transform>(hud, "bigMap").GetObject().GetAllInChildren<BigMapUnit>(Engine::Inactive::Include))
            if (dot->GetObject().IsActiveSelf() && dot->RealPosition().x == 3) dot->OnClick();
        // The release may come some frames after the tap, so three are let pass before the list is
        // read.
        for (int frame = 0; frame < 3; ++frame) world.Step();
    };
    tapShip();
    EXPECT_THAT(news, ElementsAre()) << "the map is closed";
    hud.OnSwitchMap();
    tapShip();
    EXPECT_THAT(news, ElementsAre("blocked", "camera", "free"));
}

TEST_F(BattleUITest, ItMakesRoomForACloseupAndComesBackAsItWas) {
    BattleUI& hud = Watch();
    const auto tell = [this](auto event) {
        EventSystem::Instance().SendEvent(event, true);
        world.Step();
    };
    // The map may open in the moment in which a close-up begins.
    for (const char* const map : {"miniMap", "bigMap"}) {
        tell(BattleField::CinematicsPlayEvent::Allocate());
        EXPECT_FALSE(hud.IsVisible()) << map;
        tell(BattleField::CinematicsEndEvent::Allocate(0));
        EXPECT_TRUE(hud.IsVisible()) << map;

        const auto& dots = Find<Engine::Transform>(hud, map).GetObject();
        // Without a dot to show, both lists would be empty and thus equal, so the check below also
        // fails if the map has not come back.
        const auto places = [&dots] {
            std::vector<float> places;
            for (const BaseMapUnit* const dot : dots.GetAllInChildren<BaseMapUnit>())
                places.push_back(dot->GetTransform().AsRect()->AnchoredPosition().x);
            return places;
        };
        const auto before = places();
        // Moves on from where the ship is now, so x goes from 3 to 12 and then to 21, and each
        // round sees a real change.
        ship->Transform().SetPosition({ship->unitPosition().x() + 9, 0, 4});
        world.Skip(0.5f);
        EXPECT_NE(places(), before) << map << " stands still";
        hud.OnSwitchMap();
        world.Step();
    }
}

TEST_F(BattleUITest, TheResultIsThatOfThePlayersSide) {
    // `isWon` is what the sides and the result alone would give. A draw goes to the defender, as
    // the attacker has not taken the place.
    struct Case {
        const char* name;
        CampType side;
        BattleResult result;
        bool isWon;
    };
    for (const Case& c : {Case{"the attacker wins", CampType::Attacker, BattleResult::Attacker, true},
                          Case{"a draw is lost", CampType::Attacker, BattleResult::Draw, false},
                          Case{"the defender holds", CampType::Defender, BattleResult::Draw, true},
                          Case{"the defender falls", CampType::Defender, BattleResult::Attacker, false}})
        for (const bool isReported : {false, true}) {
            const auto data = std::make_shared<BattleVictoryUIData>();
            data->MainPlayerCampType = c.side;
            data->BattleResult = c.result;
            data->StaticResultSpecified = isReported;
            // The report says the opposite of the battle, so the window can't pass by looking at
            // the wrong one of the two.
            data->StaticResult = !c.isWon;  // what a report says counts
            const auto& window = world.OpenFromContent<BattleVictoryUI>(UIName::BattleVictoryUI, data);
            // State 0 shows a victory and 1 a defeat. If the attacker wins, the plain case gives
            // true != false, so 0; with the report against him it is true != true, so 1.
            EXPECT_EQ(window.GetObject().GetInChildren<SceneObjectSwitch>()->State, c.isWon != isReported ? 0 : 1)
                << c.name;
        }
}

struct BattlePanels : testing::Test, Engine::TestWorld {};

TEST_F(BattlePanels, EachKindOfShipBeginsARowWhileThereAreAny) {
    // The panel comes from its template, with its fields already linked to the objects in it.
    auto& panel =
        *Engine::AssetAt<Engine::Template>("Editors/BattleFormationTest")->Instantiate().Get<BattleFormationTest>();
    const Engine::LogLines log(GetLog());
    struct Case {
        std::array<const char*, 4> counts;  ///< battleships, destroyers, carriers, submarines
        std::vector<std::string> rows;
    };
    // A row holds ten and there are five rows. Twelve of each kind would need two rows apiece,
    // eight in all, so the leftovers share: the last two battleships stand behind six destroyers.
    // In the last case 45 submarines fill four rows, and the other five share the first row with
    // one ship of each other kind.
    for (const Case& c :
         {Case{{"2", "2", "2", "2"}, {"bb", "dd", "cc", "ss", ""}}, Case{{"0", "3", "0", "0"}, {"ddd", "", "", "", ""}},
          Case{{"12", "12", "12", "12"}, {"bbbbbbbbbb", "ddddddbb", "ccccdddddd", "sscccccccc", "ssssssssss"}},
          Case{{"1", "1", "1", "45"}, {"ssssscdb", "ssssssssss", "ssssssssss", "ssssssssss", "ssssssssss"}}}) {
        panel.SetBt(c.counts[0]);
        panel.SetDs(c.counts[1]);
        panel.SetAr(c.counts[2]);
        panel.SetSub(c.counts[3]);
        panel.TestSorting();
        // The search below goes through all scenes, so the ships of the case before must be gone
        // by then.
        Step();
        std::vector<std::string> rows(5);
        for (const auto& [name, kind] : {std::pair("bt", 'b'), {"ds", 'd'}, {"ac", 'c'}, {"sub", 's'}})
            for (const Engine::Transform* const ship : GetScenes().FindAll<Engine::Transform>()) {
                if (!ship->GetObject().Name().starts_with(std::string(name) + "_")) continue;
                // Places lie 5 apart, to the right along x and back along negative z: a ship at x
                // 10 and z -5 is in row 1 at place 2. A ship outside the five rows makes at()
                // throw.
                std::string& row = rows.at(std::size_t(std::lround(-ship->Position().z / 5)));
                const auto place = std::size_t(std::lround(ship->Position().x / 5));
                // A gap is filled with a space, so a hole in a row shows up in the comparison.
                row.resize(std::max(row.size(), place + 1), ' ');
                row[place] = kind;
            }
        EXPECT_EQ(rows, c.rows);
    }
    // One submarine more than in the last case, which makes 49 ships with the other three. The
    // panel answers with a line in the log that the number is out of range.
    panel.SetSub("46");
    EXPECT_THAT(log.Text(), testing::HasSubstr("數量超出範圍"));
}

TEST_F(BattlePanels, TheNextBattlesRunAndShowWhatThePanelSays) {
    using Module = GameLogic::BattleModule;
    // The configuration is taken out, so that the one found after the step can only come from the
    // panel. It is put back at the end for the other tests.
    const auto before = std::exchange(Module::ModuleConfiguration::SharedInstance, std::nullopt);
    auto& panel =
        *Engine::AssetAt<Engine::Template>("Editors/BattleInitialData")->Instantiate().Get<BattleInitialData>();
    Step();
    const auto& shared = Module::ModuleConfiguration::SharedInstance;
    ASSERT_TRUE(shared);
    EXPECT_TRUE(shared->useAI);
    const auto method = [&] { return Find<Engine::Text>(panel, "caModeTextUI").GetText(); };
    const std::string first = method();
    // The first press changes the text and the third brings it back, so the button goes round
    // three modes.
    panel.ChangeCAMode();
    EXPECT_NE(method(), first);
    panel.ChangeCAMode();
    panel.ChangeCAMode();
    EXPECT_EQ(method(), first);

    auto& missiles = Find<Engine::Toggle>(panel, "missiles");
    const auto isKeptAway = [] {
        return FilterManager::Instance()->IsFilter("Assets/PublicAssets/Models/Weapon/Missile.prefab");
    };
    // Switched off first, so that the second half proves that the filter is lifted again and was
    // not merely never set.
    missiles.SetOn(false);
    EXPECT_TRUE(isKeptAway());
    missiles.SetOn(true);
    EXPECT_FALSE(isKeptAway());
    Module::ModuleConfiguration::SharedInstance = before;
}

}  // namespace
