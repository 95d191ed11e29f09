/*
 * Drives the window for choosing a kingdom by typed numbers, arrows, fingers and taps, and checks
 * the planets behind it and the move to another kingdom. The fixture opens the window with a list
 * message built by hand; a test then acts, lets time pass until the camera rests, and reads the
 * page, the view type and the labels. Kingdoms are spread over planets of 50, with pages counted
 * from 0. The last test opens the same window over the real map, to see that touches stay above it
 * and that the map gets its light and camera back.
 */
#include "world/screens/kingdoms/KingdomSelectUI.h"

#include "alliance/system/GuildSystem.h"
#include "core/config/ConstantDefine.h"
#include "engine/input/Input.h"
#include "engine/render/Graphics.h"
#include "engine/render/RenderSettings.h"
#include "engine/ui/InputField.h"
#include "engine/view/Camera.h"
#include "items/ItemWindowClient.h"
#include "protocol/messages/WorldMap.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tools/standin/rules/world/Buffs.h"
#include "world/MapScreen.h"
#include "world/fleets/FleetEvents.h"
#include "world/fleets/FleetSystem.h"
#include "world/scene/planets/KingdomInfoView.h"
#include "world/scene/planets/KingdomSelectUIController.h"
#include "world/sync/WorldMapSystem.h"

namespace Standin {
namespace {

using ViewType = KingdomSelectUIController::ViewType;

class KingdomSelectUITest : public ItemWindowClient {
protected:
    void SetUp() override {
        ItemWindowClient::SetUp();
        OpenKingdoms();
    }

    // The message gives count as the highest number but lists at most the first 50 areas, which is
    // what one planet holds. Calling it again replaces the window pointer, so a test can reopen
    // with another number of kingdoms.
    void OpenKingdoms(int count = 300) {
        const auto list = std::make_shared<Wire::MSG_GS2CL_LOAD_KINGDOM_LIST_RESPONSE>();
        list->maxId = count;
        for (int id = 1; id <= std::min(count, 50); ++id)
            list->areas.emplace_back(std::make_shared<Wire::SeaArea>())->kingdomId = id;
        window = &Open(UIName::KingdomSelectUI, list);
        // A fatal failure here during SetUp keeps the test body from running, so Planets() does
        // not take the front of an empty list.
        ASSERT_FALSE(world.GetScenes().FindAll<KingdomSelectUIController>().empty());
    }
    KingdomSelectUIController& Planets() { return *world.GetScenes().FindAll<KingdomSelectUIController>().front(); }
    /// Until everything has come to rest.
    void Travel() {
        Pass(10, 0.05);
        EXPECT_FALSE(Planets().IsMoving());
    }
    // Calls the click handler directly and lets no time pass, so a second call can come while the
    // first journey has yet to begin.
    void GoTo(const std::string& kingdom) {
        Find<Engine::InputField>(*window, "goToInputField").SetText(kingdom);
        window->Get<KingdomSelectUI>()->OnGoToClick();
    }
    /// The numbers of the kingdoms whose labels can be seen.
    std::vector<int> Labels() {
        std::vector<int> numbers;
        // An active label can still be hidden by its canvas, so both are asked.
        for (const auto* const label : world.GetScenes().FindAll<KingdomInfoView>())
            if (label->GetObject().IsActive() && label->controller->kingdowViewCanvas->IsEnabled())
                numbers.push_back(label->Number());
        return numbers;
    }
    /// How far the kingdom's label is to the right of the middle, in parts of the picture's width; 1 without a label.
    float Aside(int kingdom) {
        // The viewport runs from 0 to 1, so its middle becomes 0 and a label at 0.6 gives 0.1. The
        // 1 for a missing label fails the checks against 0.15.
        for (const auto* const label : world.GetScenes().FindAll<KingdomInfoView>())
            if (label->GetObject().IsActive() && label->Number() == kingdom)
                return Planets().currentCamera->WorldToViewportPoint(label->GetTransform().Position()).x - 0.5f;
        return 1;
    }
    // Each finger goes down in a step of its own, which fixes the order in which they arrive,
    // while both move within the same step.
    void Pinch(Engine::Vector2 first, Engine::Vector2 second, Engine::Vector2 firstTo, Engine::Vector2 secondTo) {
        auto& input = world.Service<Engine::Input>();
        input.TouchDown(0, first);
        world.Step();
        input.TouchDown(1, second);
        world.Step();
        input.TouchMove(0, firstTo);
        input.TouchMove(1, secondTo);
        world.Step();
        input.TouchUp(0, firstTo);
        input.TouchUp(1, secondTo);
        Pass(5, 0.05);
    }
    // The label is picked by its number alone, whether or not it can be seen at the moment.
    void TapKingdom(int number) {
        for (auto* const label : world.GetScenes().FindAll<KingdomInfoView>())
            if (label->Number() == number) return label->OnClick();
        FAIL() << "there is no label " << number;
    }
    template <class Event>
    static void Announce(Event event) {
        CommonUtility::EventSystem::EventSystem::Instance().SendEvent(std::move(event));
    }
    // Settles and steps first, so that the button is read after the window has taken in what the
    // test has just changed.
    bool MayMove() {
        Settle();
        world.Step(0.1);
        return Find<Engine::Button>(*window, "useBtn").IsInteractable();
    }

    // Not owned; it points to nothing usable between DestroyUI and the next OpenKingdoms.
    Engine::SceneObject* window = nullptr;
};

TEST_F(KingdomSelectUITest, ATypedNumberLeadsThereFromBothViews) {
    EXPECT_THAT(Labels(), testing::Contains(1));
    EXPECT_LT(std::abs(Aside(1)), 0.15f);
    for (const auto* const label : world.GetScenes().FindAll<KingdomInfoView>())
        if (label->GetObject().IsActive()) {
            EXPECT_EQ(label->myHint->IsActive(), label->Number() == 1) << "the player's own is marked";
        }
    GoTo("180");
    // Comes before the first journey has ended and must be ignored: the checks below still find
    // kingdom 180.
    GoTo("20");  // nothing may cross the way
    Travel();
    EXPECT_EQ(Planets().CurrentViewType(), ViewType::Single);
    // Kingdom 180 lies on page (180 - 1) / 50 = 3, which holds 151 to 200.
    EXPECT_EQ(Planets().CurrentPageIndex(), 3);
    EXPECT_LT(std::abs(Aside(180)), 0.15f);
    EXPECT_THAT(Labels(), testing::Each(testing::AllOf(testing::Ge(151), testing::Le(200))));

    Planets().MoveCameraToOverView();
    Travel();
    EXPECT_EQ(Text(*window, "rangeText"), "151~200");
    // The same object is read again after the way back: it is off in the overview and on over a
    // single planet.
    const Engine::SceneObject& hint = Find<Engine::Transform>(*window, "scaleHint").GetObject();
    EXPECT_FALSE(hint.IsActive()) << "he has done so";
    EXPECT_THAT(Labels(), testing::IsEmpty());
    GoTo("23");
    Travel();
    EXPECT_EQ(Planets().CurrentViewType(), ViewType::Single);
    EXPECT_LT(std::abs(Aside(23)), 0.15f);
    EXPECT_TRUE(hint.IsActive());

    // The first two lie below the lowest number, 1, and the last is one past the 300 of the
    // fixture.
    for (const char* const wrong : {"0", "-4", "301"}) {
        // Another text goes in first, so the hint left by the previous turn cannot pass for a new
        // one.
        HintManager::PushHintMessage("-");
        GoTo(wrong);
        world.Step(0.1);
        EXPECT_EQ(LastHint(), "There is no such kingdom yet.") << wrong;
        EXPECT_FALSE(Planets().IsMoving());
    }
}

TEST_F(KingdomSelectUITest, AnArrowNearbyBringsAPlanetWithItsKingdoms) {
    window->Get<KingdomSelectUI>()->OnGoLeftClick();
    world.Step(0.1);
    EXPECT_THAT(Labels(), testing::IsEmpty()) << "they would stay behind";
    Travel();
    // 300 kingdoms make six planets, so going left from page 0 wraps round to page 5. The two
    // steps to the right below wrap again, by way of 0 to 1.
    EXPECT_EQ(Planets().CurrentPageIndex(), 5);
    EXPECT_THAT(Labels(), testing::Contains(251));
    for (int step = 0; step < 2; ++step) {
        window->Get<KingdomSelectUI>()->OnGoRightClick();
        Travel();
    }
    EXPECT_EQ(Planets().CurrentPageIndex(), 1);
    EXPECT_THAT(Labels(), testing::Contains(51));
    EXPECT_THAT(Labels(), testing::Each(testing::Le(100)));
}

TEST_F(KingdomSelectUITest, FingersTurnThePlanetAndZoomWhicheverCameFirst) {
    // The inner pair is 500 apart and the outer one 800. Closing from 800 to 500 leads to the
    // overview, and opening again leads back to the single planet.
    const Engine::Vector2 middle{560, 380}, left{400, 60}, right{900, 60}, farLeft{250, 60}, farRight{1050, 60};
    auto& input = world.Service<Engine::Input>();
    // Kept to compare with: dragging to the right must carry the label the same way, by more than
    // 0.05 of the picture's width.
    const float before = Aside(1);
    input.TouchDown(0, middle);
    world.Step();
    input.TouchMove(0, middle + Engine::Vector2(150, 0));
    world.Step();
    input.TouchUp(0, middle + Engine::Vector2(150, 0));
    world.Step();
    EXPECT_GT(Aside(1), before + 0.05f);
    EXPECT_FALSE(Planets().IsMoving());

    for (const bool isLeftFirst : {true, false}) {
        // The first argument becomes finger 0 and touches first, so swapping the sides tests both
        // orders of arrival with the same movement.
        isLeftFirst ? Pinch(farLeft, farRight, left, right) : Pinch(farRight, farLeft, right, left);
        EXPECT_EQ(Planets().CurrentViewType(), ViewType::OverView) << isLeftFirst;
        // Read anew in each round, as the swipe of the round before has left the view one page
        // further.
        const int page = Planets().CurrentPageIndex();
        input.TouchDown(0, left);
        world.Step();
        input.TouchMove(0, right);
        world.Step();
        input.TouchUp(0, right);
        Travel();
        EXPECT_EQ(Planets().CurrentPageIndex(), page + 1) << "a swipe brings the next one";
        isLeftFirst ? Pinch(left, right, farLeft, farRight) : Pinch(right, left, farRight, farLeft);
        EXPECT_EQ(Planets().CurrentViewType(), ViewType::Single) << isLeftFirst;
    }
}

TEST_F(KingdomSelectUITest, ClosedOnTheWayItOpensAtRestWithOtherKingdoms) {
    // One step of time is too short for this journey, so the window is closed with the camera
    // under way and a kingdom tapped.
    GoTo("180");
    TapKingdom(1);
    world.Step(1);
    AllWindows().DestroyUI(UIName::KingdomSelectUI);
    // These touches fall while the window is closed; they must not leave a zoom or a turn behind
    // for the next opening.
    Pinch({250, 60}, {1050, 60}, {400, 60}, {900, 60});
    OpenKingdoms(7);
    EXPECT_FALSE(Find<Engine::Transform>(*window, "migratePanelRoot").GetObject().IsActive());
    EXPECT_EQ(Find<Engine::InputField>(*window, "goToInputField").GetText(), "");
    Travel();
    // The page is the first again, not that of kingdom 180, which does not even exist among 7.
    EXPECT_EQ(Planets().CurrentPageIndex(), 0);
    EXPECT_THAT(Labels(), testing::Contains(1));
    EXPECT_THAT(Labels(), testing::Each(testing::Le(7)));
    Planets().MoveCameraToOverView();
    EXPECT_FALSE(Planets().IsMoving()) << "there is only one planet";

    AllWindows().DestroyUI(UIName::KingdomSelectUI);
    OpenKingdoms(320);
    GoTo("310");
    Travel();
    EXPECT_EQ(Planets().CurrentPageIndex(), 6) << "the last planet has fewer";
    Planets().MoveCameraToOverView();
    Travel();
    // Seven planets are needed for 320 kingdoms, and the last holds only 20, so the range stops at
    // 320 instead of running on to 350.
    EXPECT_EQ(Text(*window, "rangeText"), "301~320");
}

TEST_F(KingdomSelectUITest, ANewcomerMovesOnceAllConditionsAreMet) {
    constexpr int Relocation = ConstantDefine::TeleportNewPlayerItemId, WarFever = 4001;
    // Starts without the item, so that the first refusal can be traced to it; every later
    // condition is broken and mended one at a time.
    Own(Relocation, 0);
    TapKingdom(1);
    EXPECT_FALSE(MayMove());
    Grant({{Relocation, 2}});
    EXPECT_TRUE(MayMove());
    EXPECT_EQ(Text(*window, "itemAmount"), "2");

    // The level is written directly into the client's value. The last case puts the player's own
    // level back, so the checks after the loop start from a level that may move.
    auto& level = const_cast<PlayerSystem::Count&>(Get<PlayerSystem>().Level());
    const int own = level.Value(), highest = TableManager::ParameterSettings::SingleSetting().NewbieMigrate_Level;
    // The highest level still counts as a newcomer, and one above it no longer does.
    for (const auto& [now, mayMove] : {std::pair(highest, true), {highest + 1, false}, {own, true}}) {
        level.SetValue(now);
        EXPECT_EQ(MayMove(), mayMove) << now;
    }
    auto& troops = Get<FleetSystem>().TroopGroupInst();
    // The troop is entered before its event is sent, so whoever hears the event finds the new
    // state; the removal keeps the same order.
    troops.UpdateTroop(7, {});
    Announce(TroopAddedEvent::Allocate(7));
    EXPECT_FALSE(MayMove()) << "a fleet is at sea";
    troops.RemoveTroop(7);
    Announce(TroopRemovedEvent::Allocate(7));
    EXPECT_TRUE(MayMove());
    StartBuff(OnServer(), WarFever, 600);
    EXPECT_FALSE(MayMove());
    // One second more than the buff lasts.
    server.Jump(std::chrono::seconds(601));
    EXPECT_TRUE(MayMove());

    // The lambda returns a copy, so the place kept in before does not change along with the
    // player.
    const auto home = [] { return Get<PlayerSystem>().PlayerPosition().Value(); };
    const WorldMapPosition before = home();
    // The button can be pressed here, but the move is turned down afterwards: the player stays
    // where he was and gets a hint.
    TapKingdom(2);
    Tap(*window, "useBtn");
    EXPECT_EQ(home(), before) << "it has no place for him";
    EXPECT_EQ(LastHint(), "This kingdom takes no newcomers now.");
    TapKingdom(1);
    EXPECT_TRUE(MayMove());
    Tap(*window, "useBtn");
    EXPECT_NE(home(), before);
    // Two were granted and one is left, so only the move that succeeded used one up.
    EXPECT_EQ(Items().GetItemAmount(Relocation), 1);

    // One item is still left at this point, so the refusal at the end comes from belonging to an
    // alliance.
    Grant({{GoldItem, 100'000}});
    GuildInfo wanted;
    wanted.Name = "Gulls";
    wanted.ShortName = "GULL";
    Get<GuildSystem>().RequestCreateGuild(wanted);
    Settle();
    EXPECT_TRUE(Get<GuildSystem>().IsJoinGuild());
    EXPECT_FALSE(MayMove());
}

/// Where another scene lies behind the planets.
class KingdomsOverTheMap : public MapScreen {};

TEST_F(KingdomsOverTheMap, NoFingerReachesTheMapUntilTheyAreClosed) {
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    // The place looked at and the light are copied before the window opens, to be compared once it
    // has been closed.
    const Engine::Vector3 before = Camera().CameraForwardHitSeaLevelPosition();
    const Engine::AmbientLight light = Engine::Service<Engine::Graphics>().settings.ambient;
    Tap("Kingdoms");
    PlayFor(1);
    ASSERT_TRUE(IsShown(UIName::KingdomSelectUI)) << ShownWindows();
    // Taken as text after the window is up; a touch that got through and opened something on the
    // map would change it.
    const std::string windows = ShownWindows();
    TapScreen({560, 380});
    auto& input = world.Service<Engine::Input>();
    input.TouchDown(0, {500, 300});
    world.Step();
    // The finger moves in several steps, as a real drag would, so a map listening below would have
    // followed it.
    for (const float x : {550.0f, 600.0f, 700.0f}) {
        input.TouchMove(0, {x, 300});
        world.Step();
    }
    input.TouchUp(0, {700, 300});
    PlayFor(1);
    EXPECT_EQ(ShownWindows(), windows);

    PressBack();
    PlayFor(1);
    EXPECT_FALSE(IsShown(UIName::KingdomSelectUI));
    EXPECT_TRUE(IsHudShown());
    EXPECT_TRUE(Camera().mainCamera->IsActiveAndEnabled());
    EXPECT_EQ(Engine::Service<Engine::Graphics>().settings.ambient.sky, light.sky) << "the map has its own light again";
    // Shows both that the drag did not move the map and that closing brought the camera back to
    // its place.
    EXPECT_LT(Distance(Camera().CameraForwardHitSeaLevelPosition(), before), 0.01f);
    EXPECT_THAT(world.complaints, testing::IsEmpty());
}

}  // namespace
}  // namespace Standin
