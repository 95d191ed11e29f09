/*
 * Plays a stage battle against its input window without the battle itself: taps and clicks go in
 * as events, and the window answers with UserInputEvent orders, which the fixture collects in
 * `orders`. Nothing carries these orders out, so a test plays the battle's part and calls an
 * order's onSuccess, upon which the window counts the fleet or lets the tactic cool down. The
 * window opens with the fixture, but the army reaches it only through BeginBattle, so whatever the
 * start of the battle reads has to be set before that call. A test moves time on by itself, with
 * world.Step and world.Skip.
 */
#include "battle/screens/hud/BattleInputUI.h"

#include <gmock/gmock.h>

#include "battle/UserInputEvent.h"
#include "battle/scene/views/units/BaseVisibleUnit.h"
#include "battle/screens/hud/BattleShipView.h"
#include "battle/screens/hud/BattleSkillView.h"
#include "battle/screens/hud/BattleWindowData.h"
#include "battle/units/Skirmish.h"
#include "core/config/ConstantDefine.h"
#include "engine/device/StoredSettings.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "events/catalogue/BattleSceneEvents.h"
#include "events/catalogue/StageEvents.h"
#include "events/properties/PropertyManager.h"
#include "protocol/messages/Records.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/time/TimeManager.h"
#include "tables/base/ConditionSettings.h"
#include "tables/world/StageSettings.h"
#include "ui/TestWidget.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/windows/WindowWorld.h"

namespace {

using CommonUtility::EventSystem::EventSystem;
using CommonUtility::EventSystem::PropertyManager;
using CommonUtility::EventSystem::SubscribableField;
using Engine::Vector3;
using GameLogic::CampType;
using GameLogic::UserInputData;
using GameLogic::UserInputType;
using PropertyObserve::PropertyKey;
using testing::ElementsAre;

/// The player may place five fleets, but no destroyers, and has two tactics. The second row of the first tactic is a
/// higher level of it.
class BattleInputUITest : public testing::Test, public GameLogic::Skirmish {
protected:
    BattleInputUITest() {
        using namespace TableManager;
        // The tables are filled before the window opens for stage 7 below, so that it can find its
        // limits and tactics there.
        tables.Load<PVEStageSettings>(
            "StageId|MaxFleetCount|ArmySizeBase|UseBattleShip|UseDestroyerShip|UseSubmarineShip|UseAirCarrierShip",
            {"7|5|10|1|0|1|1"});
        // Skill 22 costs 10, then 5 more after each use, and cools down for 20. The test of the
        // dearer tactic counts with these numbers.
        tables.Load<SkillSettings>("SkillID|Cost|AddCost|Target|CoolDown",
                                   {"21|1|0|8|20", "22|10|5|7|20", "23|3|0|8|20"});
        // Rows 1 and 3 share group 4, so three rows make two cards, and the card of group 4
        // carries skill 22 instead of 21.
        tables.Load<TacticSkillSettings>("TacticSkillID|TacticGroup|PVESkillID", {"1|4|21", "2|5|23", "3|4|22"});

        const auto data = std::make_shared<BattleInputInitData>();
        data->stageId = 7;
        window = &world.OpenFromContent<BattleInputUI>(UIName::BattleInputUI, data);
        // The order is copied, so a test can still read it and call its onSuccess when the event
        // is gone.
        EventSystem::Instance().RegisterListenerWithObject<UserInputEvent>(
            [this](const UserInputEvent& event) { orders.push_back(event.InputData); }, window);
    }

    // A fleet's place in this list is the index that its card's name and its orders carry, so the
    // order of the ids matters to the tests.
    void BeginBattle(std::initializer_list<int> ships = {Dreadnought, Escort, Sub, Carrier}) {
        const auto army = std::make_shared<Wire::Army>();
        for (const int ship : ships) {
            auto& fleet = *army->fleets.emplace_back(std::make_shared<Wire::Fleet>());
            fleet.shipId = ship;
            fleet.fleetSize = 10;
        }
        EventSystem::Instance().SendEvent(OnStageBattleStart::Create(army), true);
        world.Step();
    }
    template <class Card>
    std::vector<Card*> Cards() const {
        return window->GetObject().GetAllInChildren<Card>();
    }
    void Tap(const Vector3& point, bool isInRegion = true) {
        Engine::RayHit hit;
        hit.point = point;
        // Tests look at `orders` straight after a tap, with no frame between, so the window has to
        // answer within this call.
        EventSystem::Instance().SendEvent(OnStageBattleClicked::Alloc(hit, isInRegion), true);
    }
    /// What the battle does with an order to place a fleet.
    GameLogic::Handle<GameLogic::BaseShip> Place(const UserInputData& order) {
        auto ship = Ship(Dreadnought, CampType::Attacker, order.triggerPoint);
        // The window must learn which ship came of its order: it keeps later fleets away from that
        // ship and takes a star when enough are lost.
        order.onSuccess(ship.Get());
        return ship;
    }
    std::string Shown(std::string_view name) const { return Find<Engine::Text>(*window, name).GetText(); }
    int Stars() const {
        int lit = 0;
        // Asks for each star's own switch, so a hidden parent does not change the count.
        for (const auto* const object : window->GetObject().GetAllInChildren<Engine::Transform>())
            lit += object->GetObject().Name() == "starObjects" && object->GetObject().IsActiveSelf();
        return lit;
    }

    Utility::UI::WindowWorld world;
    BattleInputUI* window;
    std::vector<UserInputData> orders;
};

TEST_F(BattleInputUITest, ATapInARegionPlacesTheChosenFleet) {
    BeginBattle();
    Tap({1.23456f, 0, 2}, false);
    EXPECT_TRUE(orders.empty()) << "outside";
    Tap({1.23456f, 0, 2});
    ASSERT_EQ(orders.size(), 1u);
    EXPECT_EQ(orders[0].type, UserInputType::CreateUnit);
    EXPECT_EQ(orders[0].index, 0);
    // The point is rounded to four decimals: 1.23456 becomes 1.2346.
    EXPECT_FLOAT_EQ(float(orders[0].triggerPoint.x()), 1.2346f);
    world.Skip(0.2f);
    // This point is far from the first, so only the time can forbid the tap: 0.2 seconds are too
    // few, while 0.4 more are enough below.
    Tap({9, 0, 9});
    EXPECT_EQ(orders.size(), 1u) << "too soon";

    Place(orders[0]);
    world.Skip(0.4f);
    // The same point again, where a ship lies by now. The tap is not refused; the new fleet is
    // moved aside.
    Tap({1.23456f, 0, 2});
    ASSERT_EQ(orders.size(), 2u);
    EXPECT_GE(Length(Vector3(orders[1].triggerPoint) - Vector3(orders[0].triggerPoint)), 1.49f) << "beside the other";
}

TEST_F(BattleInputUITest, FleetsPlacedAtOnePointLieApartAndTheFallenMakeRoom) {
    BeginBattle();
    std::vector<GameLogic::Handle<GameLogic::BaseShip>> ships;
    // Without the skip the next tap would come too soon, and orders.back() would still be the
    // order before it.
    const auto place = [&] {
        Tap({});
        ships.push_back(Place(orders.back()));
        world.Skip(0.4f);
        return Vector3(orders.back().triggerPoint);
    };
    // Each new point is measured against all ships placed before it, which makes 0 + 1 + 2 + 3 = 6
    // pairs.
    for (int fleet = 0; fleet < 4; ++fleet) {
        const Vector3 point = place();
        for (int other = 0; other < fleet; ++other)
            EXPECT_GE(Length(Vector3(ships[std::size_t(other)]->unitPosition()) - point), 1.49f);
    }
    // The first ship took the tapped point itself. Once it is gone, the fifth fleet, the last that
    // the stage allows, gets exactly that point.
    ships[0]->Destroy(false);
    EXPECT_EQ(place(), Vector3());
}

TEST_F(BattleInputUITest, PointsFlyToTheirCounterWhichLightsUp) {
    // The camera stands before the battle begins, since the points fly from a place on the
    // battlefield to a counter on the screen.
    Engine::SceneObject::Create("Camera").Add<Engine::Camera>().GetObject().tag = "MainCamera";
    BeginBattle();
    const auto& light = Find<Engine::Transform>(*window, "_effectGo").GetObject();
    EventSystem::Instance().SendEvent(AddTacticsPointEffectEvnet::Alloc({0, 0, 10}), true);
    world.Step();
    EXPECT_FALSE(light.IsActive());
    // The counter lights up on arrival and not on the event, so it is still dark one frame after
    // the start.
    world.Skip(3);
    EXPECT_TRUE(light.IsActive());
}

TEST_F(BattleInputUITest, EachFleetHasItsCardAndTheStageLocksWhatItForbids) {
    constexpr int Unknown = 999;
    // Index 2 has an id that gets no card, yet the submarine after it stays number 3: cards are
    // numbered by the army and not by their own row.
    BeginBattle({Escort, Dreadnought, Unknown, Sub});
    std::vector<std::string> cards;
    for (const BattleShipView* const card : Cards<BattleShipView>())
        cards.push_back(card->pluginName() + (card->CanSelect() ? "" : " locked") + (card->IsOn() ? " chosen" : ""));
    EXPECT_THAT(cards, ElementsAre("SpawnShip_0 locked", "SpawnShip_1 chosen", "SpawnShip_3"));
    // No card was selected by hand. The window chose the first one that is not locked, so the
    // order names fleet 1 and not 0.
    Tap({});
    EXPECT_EQ(orders.at(0).index, 1);
}

TEST_F(BattleInputUITest, StarsFollowTheShareOfFleetsThatIsLeft) {
    BeginBattle();
    EXPECT_EQ(Shown("left"), "<color=#FFFFFFC8>5</color>");
    const auto& hint = Find<Engine::Transform>(*window, "_spawnHint").GetObject();
    EXPECT_TRUE(hint.IsActive());
    std::vector<GameLogic::Handle<GameLogic::BaseShip>> ships;
    const auto place = [&] {
        // The points lie 10 apart, so no fleet has to be moved aside.
        Tap({float(ships.size()) * 10, 0, 0});
        ships.push_back(Place(orders.back()));
        world.Skip(0.4f);
    };
    place();
    EXPECT_FALSE(hint.IsActive());
    Tap({}, false);
    EXPECT_TRUE(hint.IsActive()) << "a tap outside was refused";
    place();
    EXPECT_FALSE(hint.IsActive());
    EXPECT_EQ(Shown("left"), "<color=#7EEC91FF>3</color>");
    EXPECT_FALSE(hint.IsActive()) << "he knows how to place fleets";
    EXPECT_EQ(Stars(), 3);
    // Of the five, this many are left after each loss.
    for (const auto& [lost, stars] : {std::pair(0, 3), std::pair(1, 2)}) {
        // Fleets not yet placed count as left. After the first loss 4 of 5 remain, which still
        // earns three stars; after the second 3 of 5 remain, which earns two.
        ships[std::size_t(lost)]->SetIsDead(true);
        world.Step();
        EXPECT_EQ(Stars(), stars) << lost;
    }
    // Two and three make five orders. The two dead ships do not give their places back, so none is
    // left.
    for (int i = 0; i < 3; ++i) place();
    EXPECT_EQ(Shown("left"), "<color=#E3D093FF>0</color>");
    for (const BattleShipView* const card : Cards<BattleShipView>()) EXPECT_FALSE(card->IsOn() || card->CanSelect());
    const std::size_t placed = orders.size();
    // Nothing lies near this point and enough time has passed, so the tap fails only for want of a
    // fleet.
    Tap({60, 0, 0});
    EXPECT_EQ(orders.size(), placed);

    // From this event on losses no longer count: all five ships die, but the stars stay as they
    // were.
    EventSystem::Instance().SendEvent(OnBattleEndEvent::Allocate(), true);
    for (const auto& ship : ships) ship->SetIsDead(true);
    world.Step();
    EXPECT_EQ(Stars(), 2) << "the battle is over";
}

TEST_F(BattleInputUITest, ATacticGetsDearerAndCoolsDown) {
    SubscribableField<int> points(12);
    SubscribableField<float> time(30);
    // Both properties are registered before the battle begins, so that the window can find them
    // then.
    PropertyManager::Instance().AddProperty(PropertyKey::TacticsPoint, points);
    PropertyManager::Instance().AddProperty(PropertyKey::BattleElapsedTime, time);
    BeginBattle();
    ASSERT_EQ(Cards<BattleSkillView>().size(), 2u);
    BattleSkillView& card = *Cards<BattleSkillView>()[0];
    EXPECT_EQ(card.pluginName(), "Skill_4");
    EXPECT_EQ(card.skillSetting()->SkillID, 22) << "the higher level";
    const auto& icon = Find<Engine::Image>(card, "_icon");

    // The card shows a new value a frame later, hence the step after each change.
    const auto set = [this](auto& value, auto number) {
        value.SetValue(number);
        world.Step();
    };
    set(points, 9);
    // One point short of the cost of 10; the next value meets it exactly.
    EXPECT_EQ(icon.GetColor(), BattleSkillView::ICON_COLOR_NOT_ENOUGH);
    set(points, 10);
    EXPECT_EQ(icon.GetColor(), BattleSkillView::ICON_COLOR_ENOUGH);

    card.Select();
    // A tactic may be aimed outside the regions, unlike a fleet. The second tap falls in the same
    // frame and must not give a second order.
    Tap({1, 5, 2}, false);
    Tap({1, 5, 2}, false);
    ASSERT_EQ(orders.size(), 1u) << "one tap may be told twice";
    EXPECT_EQ(orders[0].index, 22);
    // The tapped height of 5 is dropped, for a tactic is aimed at the ground.
    EXPECT_EQ(Vector3(orders[0].triggerPoint), Vector3(1, 0, 2));
    // No ship comes of a tactic, so null is passed. Success raises the cost from 10 to 15 and
    // starts the cool-down at time 30.
    orders[0].onSuccess(nullptr);
    EXPECT_EQ(card.GetCost(), 15);
    world.Step();
    Tap({1, 5, 2}, false);
    EXPECT_EQ(orders.size(), 1u) << "it cools down";
    const auto& wait = Find<Engine::Image>(card, "wait");
    set(time, 35.0f);
    // Of the 20 that began at 30, 5 have passed at 35, so 15 / 20 = 0.75 is still covered.
    EXPECT_FLOAT_EQ(wait.FillAmount(), 0.75f);
    set(time, 50.0f);
    EXPECT_EQ(wait.FillAmount(), 0);
    EXPECT_TRUE(card.CanSelect());
}

TEST_F(BattleInputUITest, OnlyAnEnemyInSightIsTheTargetOfATactic) {
    BeginBattle();
    BattleSkillView& card = *Cards<BattleSkillView>()[0];
    card.Select();
    const auto own = Ship(Escort, CampType::Attacker, {3, 0, 4}), hidden = Ship(Sub, CampType::Defender, {5, 0, 4}),
               seen = Ship(Escort, CampType::Defender, {7, 0, 4});
    hidden->SetIsSeen(false);
    seen->SetIsSeen(true);
    for (const auto& ship : {own, hidden, seen}) {
        // The link is made both ways: the click names only the view, and the window has to reach
        // the unit through it.
        auto& view = Engine::SceneObject::Create("View").Add<BaseVisibleUnit>();
        ship->SetVisibleUnit(&view);
        view.SetUnit(ship.Get());
        EventSystem::Instance().SendEvent(OnStageBattleUnitClicked::Alloc(&view), true);
        // Each click gives an order at the unit's place; only the target differs. An own or unseen
        // ship is left out of it, as if the sea had been clicked.
        EXPECT_EQ(Vector3(orders.back().triggerPoint), Vector3(ship->unitPosition()));
        EXPECT_EQ(orders.back().targetUnit, ship == seen ? seen.Get() : nullptr);
        // A new frame, or the next click could pass for a repetition of this one. As onSuccess is
        // not called, the card stays chosen for all three.
        world.Step();
    }
    EXPECT_EQ(orders.size(), 3u);
}

TEST_F(BattleInputUITest, TheBackKeyAsksAgainAfterEveryAnswer) {
    auto& boxes = *Utility::MessageBoxManager::Instance();
    boxes.LoadMessageBox();
    world.PumpUntil([this] { return world.windows.IsSettingExist(UIName::MessageBox); });
    BeginBattle();
    int retreats = 0;
    EventSystem::Instance().RegisterListenerWithObject<GiveUpStageBattle>([&retreats] { ++retreats; }, window);
    // The refusal comes first, since it must leave the way open for a second question. Only the
    // second answer sends the event, so one retreat is counted.
    for (const char* const answer : {"_negativeButtonGo", "_positiveButtonGo"}) {
        window->OnEscape();
        ASSERT_TRUE(boxes.IsShowing()) << answer;
        Find<Engine::Button>(*world.windows.GetUI(UIName::MessageBox), answer).Press();
        EXPECT_FALSE(boxes.IsShowing()) << answer;
    }
    EXPECT_EQ(retreats, 1);
    // The box is left open on purpose, so that the end of the battle has something to close.
    window->OnEscape();
    EventSystem::Instance().SendEvent(OnStageBattleEnd::AllocateSelf(), true);
    EXPECT_FALSE(boxes.IsShowing()) << "the battle is over";
    window->OnEscape();
    EXPECT_FALSE(boxes.IsShowing()) << "nor does he retreat from its result";
}

TEST_F(BattleInputUITest, TheChosenSpeedHoldsForBattlesAlone) {
    const auto group = Utility::Time::TimeManager::Instance()->GetTimeGroup(ConstantDefine::BattleFieldTimeGroup);
    auto& settings = Engine::Service<Engine::StoredSettings>();
    // The window is already open here and the scale is still 1, so the stored speed is taken up by
    // the start of the battle.
    settings.Set(BattleInputUI::STAGE_TIME_SCALE, 2.0f);
    EXPECT_EQ(group->TimeScale(), 1);
    BeginBattle();
    EXPECT_EQ(group->TimeScale(), 2);
    window->SwapTimeScale();
    EXPECT_EQ(group->TimeScale(), 1);
    window->SwapTimeScale();
    EXPECT_EQ(settings.Float(BattleInputUI::STAGE_TIME_SCALE), 2);
    // Hiding the window is enough to bring the scale back to 1, so the speed does not follow the
    // player out of the battle.
    window->GetObject().SetActive(false);
    EXPECT_EQ(group->TimeScale(), 1);
}

}  // namespace
