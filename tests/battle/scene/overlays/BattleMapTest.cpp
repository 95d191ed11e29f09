/*
 * Opens the battle HUD with units at known places and checks what its maps, gate and bar of forces
 * show. Units made by Sail are handed to OpenMap, which opens the big map and runs one step, so
 * the dots are in place when a test reads them. Later changes to units, camera or map size show
 * after further steps of the window world. A separate test checks the calculation of the share of
 * forces.
 */
#include "battle/scene/overlays/BattleBigMap.h"
#include "battle/scene/overlays/BattleFightForceCalculater.h"
#include "battle/scene/overlays/BattleForce.h"
#include "battle/scene/overlays/BattleMiniMap.h"
#include "battle/scene/overlays/BigMapUnit.h"
#include "battle/scene/overlays/MiniMapGate.h"
#include "battle/screens/hud/BattleUI.h"
#include "battle/units/Skirmish.h"
#include "engine/motion/Animation.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/view/Camera.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/BattleSceneEvents.h"
#include "render/post/RenderSystem.h"
#include "ui/TestWidget.h"
#include "ui/windows/WindowWorld.h"

namespace {

using Engine::RectTransform;
using Engine::Vector2;
using GameLogic::CampType;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Pair;

/// The HUD of a battle with the big map open, on which a unit of length is 10.
class BattleMapTest : public testing::Test, public GameLogic::Skirmish {
protected:
    static constexpr std::uint64_t Me = 7;
    using Unit = GameLogic::Handle<GameLogic::IUnit>;

    // The player's id decides the side: Me attacks, anyone else defends. The unit appears on a map
    // once it is passed to OpenMap or UpdateUnit.
    Unit Sail(std::uint64_t player, const BattleField::Utility::Vector3& place) {
        const auto fleet = Fleet(Escort, player == Me ? CampType::Attacker : CampType::Defender, place);
        fleet->PlayerId = player;
        return Create(fleet);
    }
    BattleBigMap& OpenMap(std::vector<Unit> units, CampType camp = CampType::Attacker) {
        const auto data = std::make_shared<BattleUIInitData>();
        data->MainPlayerID = Me;
        data->MainPlayerCampType = camp;
        data->UnitList = std::move(units);
        auto& hud = world.OpenFromContent<BattleUI>(UIName::BattleUI, data);
        auto& map = Find<BattleBigMap>(hud, "bigMap");
        // Sets the scale the tests count on: at 1000 wide a unit of length is 10, at 500 it is 5.
        Find<RectTransform>(map, "background").SetSize({1000, 1000});
        hud.OnSwitchMap();
        world.Step();
        return map;
    }
    // The unit must have a dot, since GetMapDot gives null for one that the map does not know.
    static Vector2 PlaceOf(const BattleBigMap& map, const Unit& unit) {
        return map.GetMapDot(unit->UnitInfo()->Id)->GetTransform().AsRect()->AnchoredPosition();
    }
    /// Players of the dots and "view" for the frame, from below to above.
    static std::vector<std::string> Layers(const BattleBigMap& map) {
        // Later children are drawn above earlier ones. A dot counts as "mine" by its positive x
        // alone, so tests that use this must put the player's ships on the right and the others on
        // the left.
        std::vector<std::string> layers;
        auto& sea = Find<RectTransform>(map, "background");
        for (int child = 0; child < sea.ChildCount(); ++child) {
            const auto& object = sea.Child(child)->GetObject();
            if (object.Name() == "cameraView") layers.push_back("view");
            if (const auto* const dot = object.Get<BigMapUnit>(); dot && object.IsActiveSelf())
                layers.push_back(dot->RealPosition().x > 0 ? "mine" : "other");
        }
        return layers;
    }

    Utility::UI::WindowWorld world;
};

TEST_F(BattleMapTest, ShowsTheUnitsWhereTheyAreAndTheMainPlayersAboveTheOthers) {
    const Unit mine = Sail(Me, {12.5f, 0, -3}), other = Sail(8, {-20, 0, 30}), late = Sail(9, {-1, 0, 1});
    BattleBigMap& map = OpenMap({mine, other});
    // x and z of the battle become x and y of the map, times 10: (12.5, 0, -3) lies at (125, -30).
    EXPECT_EQ(PlaceOf(map, mine), Vector2(125, -30));
    EXPECT_EQ(PlaceOf(map, other), Vector2(-200, 300));
    EXPECT_THAT(Layers(map), ElementsAre("other", "mine", "view"));
    EXPECT_EQ(map.GetMapDot(late->UnitInfo()->Id), nullptr);
    map.UpdateUnit({late});
    // A unit that joins later is added after the frame of the view, so its dot lies above it.
    EXPECT_THAT(Layers(map), ElementsAre("other", "mine", "view", "other"));

    auto& camera = Engine::SceneObject::Create("Camera").Add<Engine::Camera>();
    camera.GetTransform().SetPosition({10, 30, 20});
    RenderSystem::ChangeMainCamera(&camera);
    Find<RectTransform>(map, "background").SetSize({500, 500});
    world.Step(0.4);
    EXPECT_EQ(PlaceOf(map, mine), Vector2(62.5f, -15)) << "the map has another size now";
    const auto& view = Find<RectTransform>(map, "cameraView");
    // The camera stands at x 10 and z 20, and the middle of its view lies 4 and 5.9 further on.
    // That gives 14 and 25.9, times 5 on the smaller map.
    EXPECT_EQ(view.AnchoredPosition(), Vector2(14 * 5, 25.9f * 5));

    camera.GetTransform().SetLocalEulerAngles({0, 180, 0});
    world.Step(0.4);
    // Turned half around, the same offsets are subtracted: 10 - 4 = 6 and 20 - 5.9 = 14.1. A small
    // distance is allowed because the rotation is not exact in floating point.
    EXPECT_LT(Distance(view.AnchoredPosition(), Vector2(6 * 5, 14.1f * 5)), 0.01f);
    EXPECT_LT(Distance(view.Rotation() * Engine::Vector3::Up(), Engine::Vector3{0, -1, 0}), 0.01f);
}

TEST_F(BattleMapTest, OnTheSmallMapTheOwnShipsHaveAnotherSign) {
    OpenMap({Sail(Me, {1, 0, 0}), Sail(8, {-1, 0, 0})});
    // OpenMap has left the big map open, so this goes back to the small one.
    world.GetScenes().FindFirst<BattleUI>()->OnSwitchMap();
    world.Step();
    // Keyed by the side of the sea on which a dot lies: true for the player's ship at x 1, false
    // for the other at x -1.
    std::map<bool, std::string> signs;
    for (const auto* const dot :
         world.GetScenes().FindFirst<BattleMiniMap>()->GetObject().GetAllInChildren<BaseMapUnit>())
        signs[dot->RealPosition().x > 0] = Find<Engine::Image>(*dot, "dotImage").GetSprite()->name;
    EXPECT_THAT(signs, ElementsAre(Pair(false, HasSubstr("circle")), Pair(true, HasSubstr("star"))));
}

TEST_F(BattleMapTest, ShowsADeathForASecondUnlessNobodyLooked) {
    const Unit seen = Sail(Me, {1, 0, 0}), unseen = Sail(Me, {2, 0, 0});
    BattleBigMap& map = OpenMap({seen, unseen});
    const auto isShown = [&map](const Unit& unit) { return map.GetMapDot(unit->UnitInfo()->Id) != nullptr; };
    seen->SetIsDead(true);
    // Four steps make 1.24 seconds, after which the dead ship is still shown; four more make 2.48,
    // and by then it must be gone.
    for (int update = 0; update < 4; ++update) world.Step(0.31);
    EXPECT_TRUE(isShown(seen));
    for (int update = 0; update < 4; ++update) world.Step(0.31);
    EXPECT_FALSE(isShown(seen));

    // While the map is disabled the dot of a dead ship stays as it was. Once enabled, the map
    // drops it at the next step, without showing the death first.
    map.DisableMap();
    unseen->SetIsDead(true);
    world.Step(0.31);
    EXPECT_TRUE(isShown(unseen));
    map.EnableMap();
    world.Step();
    EXPECT_FALSE(isShown(unseen));
}

TEST_F(BattleMapTest, NamesTheSidesAsTheMainPlayerSeesThem) {
    for (const CampType camp : {CampType::Attacker, CampType::Defender}) {
        const BattleBigMap& map = OpenMap({}, camp);
        const bool isAttacker = camp == CampType::Attacker;
        const auto says = [&map](const char* name) { return Find<Engine::Text>(map, name).GetText(); };
        // The texts belong to fixed sides, attackers and defenders, so the words must change
        // places when the player defends.
        EXPECT_EQ(says(isAttacker ? "attackerText" : "defenderText"), "Friends");
        EXPECT_EQ(says(isAttacker ? "defenderText" : "attackerText"), "Enemies");
        EXPECT_EQ(Find<RectTransform>(map, "attackerAllyObj").GetObject().IsActiveSelf(), isAttacker);
        EXPECT_EQ(Find<RectTransform>(map, "defenderAllyObj").GetObject().IsActiveSelf(), !isAttacker);
    }
}

TEST_F(BattleMapTest, ThePlayersSideHasTheSameColorWhetherHeAttacksOrDefends) {
    std::vector<std::vector<Engine::Color>> colors;
    for (const CampType camp : {CampType::Attacker, CampType::Defender}) {
        const CampType enemy = camp == CampType::Attacker ? CampType::Defender : CampType::Attacker;
        std::vector<Unit> units;
        // His own side comes first, so entries 0 to 2 of the colors are his and 3 to 5 the
        // enemy's, whichever of them attacks.
        for (const CampType side : {camp, enemy}) {
            const auto fleet = Fleet(Escort, side, {});
            fleet->PlayerId = side == camp ? Me : 8;
            units.push_back(Create(fleet));
        }
        const BattleBigMap& map = OpenMap(units, camp);
        auto& seen = colors.emplace_back();
        for (const Unit& unit : units) {
            // The HUD's texts and bars are tied to attackers and defenders, so they are picked by
            // the unit's side, not by whose unit it is.
            const bool isAttacker = unit->UnitInfo()->CampType == CampType::Attacker;
            const auto& hud = *world.windows.GetUI(UIName::BattleUI);
            seen.push_back(Find<Engine::Image>(*map.GetMapDot(unit->UnitInfo()->Id), "shipSprite").GetColor());
            seen.push_back(Find<Engine::Text>(hud, isAttacker ? "attackers" : "defenders").GetColor());
            seen.push_back(Find<Engine::Image>(hud, isAttacker ? "RedForce" : "GreenForce").GetColor());
        }
        // The two ship colors must differ, or the comparison after the loop would also pass if
        // everything had one color.
        EXPECT_NE(seen[0], seen[3]);
    }
    EXPECT_EQ(colors[0], colors[1]);
}

TEST_F(BattleMapTest, MarksTheUnitThatDeservedACloseup) {
    const Unit ship = Sail(8, {4, 0, 5});
    BattleBigMap& map = OpenMap({ship});
    auto& mark = Find<RectTransform>(map, "conflict");
    EXPECT_FALSE(mark.GetObject().IsActiveSelf());
    CommonUtility::EventSystem::EventSystem::Instance().SendEvent(
        BattleField::CutsceneInvokeEvent::Allocate(ship->UnitInfo()->Id), true);
    world.Step();
    EXPECT_TRUE(mark.GetObject().IsActiveSelf());
    // The unit at (4, 0, 5) lies at 40 and 50 on a map with 10 to the unit.
    EXPECT_EQ(mark.AnchoredPosition(), Vector2(40, 50));
    map.DisableMap();
    world.Step();
    EXPECT_FALSE(mark.GetObject().IsActiveSelf());
}

TEST_F(BattleMapTest, TheGateFlashesWhenAnArmyIsDestroyed) {
    OpenMap({});
    auto& hud = *world.GetScenes().FindFirst<BattleUI>();
    hud.OnSwitchMap();  // to the small one
    auto& gate = Find<MiniMapGate>(hud, "fortressUnit");
    // Looks right after sending, without a step between, so the gate has to react while the event
    // is being sent.
    const auto flashesAfterALoss = [&] {
        CommonUtility::EventSystem::EventSystem::Instance().SendEvent(ArmyDestroyEvent::Allocate(CampType::Attacker),
                                                                      true);
        return gate.anmation->IsPlaying();
    };
    gate.GetObject().SetActive(true);
    world.Step();
    EXPECT_FALSE(gate.anmation->IsPlaying());
    EXPECT_TRUE(flashesAfterALoss());
    // Twelve steps make 1.2 seconds, enough for the flash to run out by itself.
    for (int frame = 0; frame < 12; ++frame) world.Step(0.1);
    EXPECT_FALSE(gate.anmation->IsPlaying());
    // A gate that is disabled must ignore the event.
    gate.SetEnabled(false);
    EXPECT_FALSE(flashesAfterALoss());
}

TEST_F(BattleMapTest, TheBarOfForcesSharesItsWidthAndLightRunsOverItOnceASecond) {
    OpenMap({});
    auto& bar = *world.GetScenes().FindFirst<BattleForce>();
    auto& left = Find<RectTransform>(bar, "RedForce");
    auto& right = Find<RectTransform>(bar, "GreenForce");
    // The sum of both widths has to stay constant. A defenders' share of 0.25 leaves three
    // quarters to the left bar and one quarter to the right.
    const float width = left.Width() + right.Width();
    EXPECT_EQ(left.Width(), right.Width()) << "at first";
    for (const float share : {0.0f, 0.25f, 1.0f}) {
        bar.OnDefnederValueChanged(share);
        EXPECT_FLOAT_EQ(left.Width(), (1 - share) * width);
        EXPECT_FLOAT_EQ(right.Width(), share * width);
    }
    const auto light = [&bar] {
        return Find<Engine::Graphic>(bar, "RightVFX").material.Get()->AreaOffset("_MainTex").x;
    };
    const float before = light();
    // Five steps make 1.5 seconds. The light starts over after each second, so half a width
    // remains as the difference.
    for (int frame = 0; frame < 5; ++frame) world.Step(0.3);
    EXPECT_NEAR(light(), before + 0.5f, 1e-3);
}

TEST(BattleFightForceCalculater, TellsTheShareInPercent) {
    EXPECT_EQ(BattleFightForceCalculater(400).GetPrecent(100), 25);
    // A total of zero gives 0 instead of a division by zero.
    EXPECT_EQ(BattleFightForceCalculater(0).GetPrecent(100), 0);
    // A billion times 100 does not fit into 32 bits, so the share must be worked out in a wider
    // type or in another order.
    EXPECT_EQ(BattleFightForceCalculater(2'000'000'000).GetPrecent(1'000'000'000), 50);
}

}  // namespace
