/*
 * Tests the radar chart's mesh, the icons that fly from one place to another, the switcher that
 * reacts to covered scenes, and the limits for name changes. The chart is judged by its vertices
 * and the flying icons by their waypoints and states. The icon tests advance time in two ways, by
 * stepping the world or by calling an icon's frame method directly, and the expected counts depend
 * on which one is used. The switcher is driven by windows and by events on a shared bus.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "events/catalogue/CutsceneEvents.h"
#include "tables/TestConstants.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/ItemTypes.h"
#include "ui/panels/ChangeNameInitData.h"
#include "ui/panels/FullScreenUiSwitcher.h"
#include "ui/panels/RadarMap.h"
#include "ui/panels/TraceEffect.h"
#include "ui/panels/TraceEmission.h"
#include "ui/windows/WindowWorld.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class RadarMapTest : public testing::Test {
protected:
    RadarMapTest() {
        Engine::SceneObject::Assembly assembly("map", &world.canvas);
        map = &assembly.Root().Add<RadarMap>();
        map->GetRect().SetSizeDelta({10, 10});
        // Emptied first, so that the chart has exactly the four angles added below.
        map->PropAngles.Resize(0);
        for (const float angle : {0.0f, 90.0f, 180.0f, 270.0f}) map->PropAngles.Add() = angle;
        Engine::WriteField(*map, "_autoResize", Engine::Value(true));
    }
    /// The corners, rounded.
    std::vector<std::pair<int, int>> Corners() const {
        std::vector<std::pair<int, int>> corners;
        for (const Engine::UiVertex& vertex : map->Mesh().vertices)
            corners.emplace_back(std::lround(vertex.position.x), std::lround(vertex.position.y));
        // The first vertex is the centre of the fan and not a corner.
        corners.erase(corners.begin());
        return corners;
    }

    Engine::UiWorld world;
    RadarMap* map;
};

TEST_F(RadarMapTest, EachValueHasItsCorner) {
    // A value lies at half its size from the centre: 100 gives 50 and 200 gives 100, with no upper
    // limit. Angle 0 points up and 90 to the left.
    map->SetPropList(std::vector<float>{100, 50, 0, 200});
    EXPECT_THAT(Corners(), ElementsAre(std::pair(0, 50), std::pair(-25, 0), std::pair(0, 0), std::pair(100, 0)));
    // Each triangle joins the centre, vertex 0, to two neighbouring corners. The last one closes
    // the ring from corner 4 back to 1.
    EXPECT_THAT(map->Mesh().triangles, ElementsAre(0, 1, 2, 0, 2, 3, 0, 3, 4, 0, 4, 1));
    // Two values do not fit four angles. The list is refused before the mesh is touched, so the
    // old corners remain.
    EXPECT_THROW(map->SetPropList(std::vector<float>{1, 2}), std::invalid_argument);
    EXPECT_EQ(Corners().back(), std::pair(100, 0));
    map->GetRect().SetSizeDelta({20, 20});
    EXPECT_EQ(Corners().front(), std::pair(0, 2)) << "it begins anew";
}

TEST_F(RadarMapTest, GrowsFromTheCentre) {
    map->PlayAnimation(std::vector<float>{100, 100, 100, 100}, 0.3f);
    EXPECT_EQ(Corners().front(), std::pair(0, 0));
    // Half of the 0.3 seconds gives half of the final 50.
    world.Step(0.15);
    EXPECT_EQ(Corners().front(), std::pair(0, 25));
    // 0.35 seconds in total is past the end, and the corner stops at 50 instead of overshooting.
    world.Step(0.2);
    EXPECT_EQ(Corners().front(), std::pair(0, 50));
}

class TraceTest : public testing::Test {
protected:
    TraceTest() {
        emission.original = original;
        // Without scatter the waypoints can be compared exactly.
        emission.randomRange = 0;
    }
    static TraceObject& MakeOriginal() {
        Engine::SceneObject::Assembly assembly("icon");
        // The template stays inactive and outside the emission, so Flying() does not count it.
        assembly.Root().SetActive(false);
        return assembly.Root().Add<TraceObject>();
    }
    // Finds the copies by their place under the emission object.
    std::vector<TraceObject*> Flying() const { return emission.GetObject().GetAllInChildren<TraceObject>(); }
    void Launch(int count) { emission.Play(from.GetTransform(), {90, 30}, count); }

    Engine::TestWorld world;
    TraceObject& original = MakeOriginal();
    TraceEmission& emission = Engine::SceneObject::Create("emission").Add<TraceEmission>();
    Engine::SceneObject& from = Engine::SceneObject::Create("from");
};

TEST_F(TraceTest, IconsStartInBurstsAndTakeStairs) {
    Launch(5);
    EXPECT_EQ(Flying().size(), 2u);
    // A step of no length still counts as a frame. Five icons start as two, two and one over
    // successive frames.
    world.Step(0);
    EXPECT_EQ(Flying().size(), 4u);
    world.Step(0);
    const auto flying = Flying();
    ASSERT_EQ(flying.size(), 5u);
    const auto way = [&](int index) {
        std::string points;
        for (const Engine::Vector3& point : flying[std::size_t(index)]->waypoints)
            points += Core::Format("{0:0},{1:0} ", point.x, point.y);
        return points;
    };
    // The way to 90,30 climbs diagonally and then runs level. Icon 0 climbs the 30 in one stair,
    // while icon 1 takes two of 15. Each further stair adds two waypoints, hence 4, 6 and 8, and
    // icon 3 starts over with one stair. The end point appears twice.
    EXPECT_EQ(way(0), "0,0 30,30 90,30 90,30 ");
    EXPECT_EQ(way(1), "0,0 15,15 45,15 60,30 90,30 90,30 ");
    EXPECT_EQ(flying[2]->waypoints.size(), 8u);
    EXPECT_EQ(way(3), way(0));
}

TEST_F(TraceTest, AnIconGathersFliesLingersAndGoes) {
    // Set on the template before the launch, since the icon is copied from it.
    original.moveSpeed = 10;
    from.GetTransform().SetPosition({10, 0});
    Launch(1);
    TraceObject& icon = *Flying()[0];
    int spawned = 0, dead = 0;
    icon.onSpawn.Add(&emission, [&] { ++spawned; });
    icon.onDead.Add(&emission, [&] { ++dead; });
    const auto pass = [&](int steps) {
        // The frames are called by hand, so the states below are counted in calls and not in
        // seconds.
        for (int i = 0; i < steps; ++i) icon.OnFixedFrame();
        return icon.traceState.Get();
    };
    EXPECT_EQ(pass(1), TraceState::Initialize);
    EXPECT_EQ(pass(1), TraceState::Ready);
    EXPECT_EQ(spawned, 1);
    // With the call that entered it, Ready has lasted 42 calls; the next one starts the move.
    EXPECT_EQ(pass(41), TraceState::Ready);
    EXPECT_EQ(pass(1), TraceState::Move);
    EXPECT_EQ(pass(30), TraceState::Dead);
    EXPECT_EQ(icon.GetTransform().Position(), Engine::Vector3(90, 30));
    // The icon lingers at its goal in the Dead state, but onDead is raised once and not on every
    // frame.
    EXPECT_EQ(pass(1), TraceState::Dead);
    EXPECT_EQ(dead, 1);
    EXPECT_EQ(pass(21), TraceState::Decay);
    pass(1);
    EXPECT_THAT(Flying(), IsEmpty());

    Launch(1);
    // Ending an icon early must also remove it, without waiting for its flight.
    Flying()[0]->TraceEnd();
    world.Skip(0.5);
    EXPECT_THAT(Flying(), IsEmpty());

    // At speed 0 the icon cannot reach its goal, so something other than arrival has to remove it.
    original.moveSpeed = 0;
    Launch(1);
    world.Skip(2);
    EXPECT_THAT(Flying(), IsEmpty()) << "nothing stays on its way for ever";
}

TEST(TraceEffectTest, ShowsTheIconOfAnItem) {
    Engine::UiWorld world;
    TableManager::TestTables tables;
    tables.Load<TableManager::IconResourcesSettings>("ID|Path", {"5|Icons/Coal"});
    tables.Load<TableManager::ItemSettings>("ItemID|IconResources", {"101|5"});
    auto& image = world.Make<Engine::Image>("image", {});
    auto& effect = image.GetObject().Add<TraceEffect>();
    Engine::WriteField(effect, "_image", Engine::ToValue(Engine::Ref<Engine::Image>(&image)));
    // Neither icon 3 nor item 102 is in the tables, and the image must be left as it was.
    effect.SetIcon(3);
    effect.SetItemType(102);
    EXPECT_TRUE(image.IsEnabled()) << "there is no such item";
    effect.SetItemType(101);
    EXPECT_FALSE(image.IsEnabled()) << "its icon is on the way";
}

TEST(FullScreenUiSwitcherTest, HidesWhileTheSceneIsCovered) {
    Utility::UI::WindowWorld world;
    auto& switcher = Engine::SceneObject::Create("switcher").Add<FullScreenUiSwitcher>();
    std::string shown;
    switcher.doWhenFullScreenUiShow.Add(&switcher, [&](bool isShown) { shown += isShown ? "+" : "-"; });
    world.Open(UIName::ShelterUI, R"("sortingLayer": 1)");
    world.windows.Show(UIName::ShelterUI);
    EXPECT_EQ(shown, "-");
    auto& bus = CommonUtility::EventSystem::EventSystem::Instance();
    // A cutscene event with false shows the content again, and one with true hides it.
    bus.SendEvent(CutsceneShowEvent::Alloc(false), true);
    bus.SendEvent(CutsceneShowEvent::Alloc(true), true);
    EXPECT_EQ(shown, "-+-");

    switcher.SetEnabled(false);
    // An event sent while the switcher is disabled is missed, and enabling it does not catch up.
    bus.SendEvent(CutsceneShowEvent::Alloc(false), true);
    switcher.SetEnabled(true);
    EXPECT_EQ(shown, "-+-") << "it waits for the next change";
    switcher.SetEnabled(false);
    // With this flag, enabling reports at once. The answer is a minus, even though the event
    // missed in between carried false.
    switcher.invokeWhenEnable = true;
    switcher.SetEnabled(true);
    EXPECT_EQ(shown, "-+--");
}

TEST(ChangeNameInitDataTest, EachKindOfNameHasItsLimits) {
    Engine::TestWorld world;
    TableManager::TestTables tables;
    // The full guild name takes its limits from these parameters; the 3, 12 and 4 expected for the
    // other kinds are not among them.
    TableManager::LoadParameters(tables, {{"GuildNameWordMinCount", "4"}, {"GuildNameWordMaxCount", "15"}});
    struct Case {
        EItemEffectType type;
        int least, most;
        const char* original;
    };
    // A kind that is not a name gets the same limits as a player's name. The old name is passed on
    // for the two guild kinds and left empty otherwise.
    for (const Case& sample : {Case{EItemEffectType::eCHANGE_NAME, 3, 12, ""},
                               {EItemEffectType::eCHANGE_GUILD_NAME, 4, 15, "Gulls"},
                               {EItemEffectType::eCHANGE_GUILD_SHORT_NAME, 4, 4, "Gulls"},
                               {EItemEffectType::eCHANGE_IMAGE, 3, 12, ""}}) {
        const auto data = ChangeNameInitData::Create(sample.type, true, "Gulls");
        EXPECT_EQ(std::pair(data->MinLimit, data->MaxLimit), std::pair(sample.least, sample.most));
        EXPECT_THAT(data->LimitHintParams, ElementsAre(std::to_string(sample.most)));
        EXPECT_EQ(data->OriginalValue, sample.original);
    }
}

}  // namespace
