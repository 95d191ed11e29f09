/*
 * Plays the port and checks what a space shows of its building, such as plot, state, effects,
 * badge, name plate and model, and how it answers taps, drags and camera moves. The fixture only
 * enters the port. The tests then bring the server forward with requests and commands, let time
 * pass with PlayFor and read the space. The length of each wait matters, since states like LevelUp
 * and Destroy pass by themselves and loads and fades take time.
 */
#include "base/camera/MainSceneUtility.h"
#include "base/scene/buildings/BuildingNameView.h"
#include "base/scene/buildings/BuildingObserver.h"
#include "base/scene/buildings/BuildingOperatingStateChecker.h"
#include "base/scene/buildings/PortScene.h"
#include "core/config/ConstantDefine.h"
#include "engine/device/Device.h"
#include "engine/ui/CanvasGroup.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/Store.h"
#include "render/effects/EffectRoot.h"
#include "tools/standin/rules/ships/Ships.h"
#include "tutorial/NewbieSystem.h"
#include "ui/Screen.h"
#include "ui/numbers/AmountText.h"

namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

class BuildingSpaceTest : public PortScene {
protected:
    using Badge = BuildingOperatingStateChecker::StateA;
    // These are ids of spaces, while numbers such as 10019 are ids of buildings. Works and
    // NavalPort start as empty plots, Headquarters and Shipyard are already built, and Removable
    // lies in area 2, which is locked at first.
    static constexpr int Headquarters = 1, Works = 2, NavalPort = 3, Shipyard = 21, CommandCenter = 26, Removable = 41;

    void SetUp() override { Enter(); }

    Badge BadgeOf(int spaceId) { return Space(spaceId).OperatingStateChecker()->Badge(); }
    bool IsMarkedEmpty(int spaceId) { return Space(spaceId).spaceBase->IsActive(); }
    bool Plays(int spaceId, const std::string& effect) {
        // An effect is recognised by the whole name of its object, anywhere below the space.
        return std::ranges::any_of(Space(spaceId).GetObject().GetAllInChildren<EffectRoot>(),
                                   [&](const EffectRoot* root) { return root->GetObject().Name() == effect; });
    }
    // A refused request fails with its result code; an accepted one gets a second to come back and
    // change the space.
    void Construct(int spaceId, int buildingId) {
        BuildRequestResult result{};
        ASSERT_TRUE(Get<BuildingSystem>().SendConstructBuilding(spaceId, buildingId, result)) << int(result);
        PlayFor(1);
    }
    // Half a second lets the end of the job arrive, yet is short enough to find the building still
    // in LevelUp or Destroy.
    void FinishJob() {
        Get<BuildingSystem>().SendFinishInstantly();
        PlayFor(0.5);
    }
};

TEST_F(BuildingSpaceTest, ASpaceFollowsItsBuildingFromThePlotToTheNextLevel) {
    EXPECT_TRUE(IsMarkedEmpty(Works));
    EXPECT_EQ(BadgeOf(Works), Badge::Space);
    EXPECT_EQ(Space(Works).NameView(), nullptr);

    Construct(Works, 10019);
    EXPECT_EQ(StateOf(Works), BuildingState::Building);
    EXPECT_FALSE(IsMarkedEmpty(Works));
    EXPECT_TRUE(Plays(Works, "Scaffolding"));
    // A fresh job of this kind can be finished for free, so the badge shows from its beginning.
    EXPECT_EQ(BadgeOf(Works), Badge::VipFreeTime);
    EXPECT_TRUE(Plays(Works, "VipFreeTime"));
    EXPECT_FALSE(Space(Works).NameView()->levelUpEffect->IsActive());

    FinishJob();
    EXPECT_EQ(StateOf(Works), BuildingState::LevelUp);
    EXPECT_FALSE(Plays(Works, "Scaffolding"));
    EXPECT_EQ(Space(Works).NameView()->levelText->Amount(), 1);
    EXPECT_TRUE(PlayUntil([this] { return Plays(Works, "LevelUp"); }, 2));
    EXPECT_EQ(BadgeOf(Works), Badge::None);
    // Both buildings stand at level 1 here. Once the headquarters reach 2 below, the works have
    // room to grow and the arrow appears.
    EXPECT_FALSE(Space(Works).NameView()->levelUpEffect->IsActive()) << "it may not outgrow the headquarters";

    SetLevel(Headquarters, 2);
    PlayFor(1);
    EXPECT_EQ(Space(Headquarters).buildingModelLoader->LoadedObj()->Name(), "Headquarters2");
    EXPECT_TRUE(Space(Works).NameView()->levelUpEffect->IsActive());
}

TEST_F(BuildingSpaceTest, ADemolishedBuildingDissolvesOverItsPlot) {
    SetLevel(Headquarters, 2);
    // A plot in a locked area is not marked as empty, although nothing stands on it.
    EXPECT_FALSE(IsMarkedEmpty(Removable));
    Get<BuildingSystem>().SendUnlockArea(2);
    PlayFor(0.5);
    Construct(Removable, 10019);
    FinishJob();
    // Kept to compare the address: after the demolition the same plate has to turn up at another
    // space.
    BuildingNameView* const plate = Space(Removable).NameView();

    ASSERT_TRUE(Get<BuildingSystem>().SendDemolishBuilding(Removable));
    PlayFor(0.5);
    // A demolition is a job too, and shows as Upgrading until it ends. Then the plot is marked at
    // once, while the building still dissolves over it, and the state is gone 1.5 seconds later.
    EXPECT_EQ(StateOf(Removable), BuildingState::Upgrading);
    FinishJob();
    EXPECT_EQ(StateOf(Removable), BuildingState::Destroy);
    EXPECT_TRUE(IsMarkedEmpty(Removable));
    PlayFor(1.5);
    EXPECT_EQ(StateOf(Removable), std::nullopt);

    Construct(Works, 10019);
    EXPECT_EQ(Space(Works).NameView(), plate) << "plates are used again";
}

TEST_F(BuildingSpaceTest, ATapComesCloseAndPreviewsUntilTheFocusIsGivenUp) {
    // Remembered because giving up the focus has to bring the camera back to this very height.
    const float height = Rig().GetTransform().Position().y;
    TapSpace(Works);
    PlayFor(1.5);
    EXPECT_FLOAT_EQ(Rig().GetTransform().Position().y, Rig().zoomInY);
    EXPECT_TRUE(IsCentred(PlaceOf(Works)));
    // The preview stands there without anything having been built, and has to vanish together with
    // the focus.
    EXPECT_EQ(StateOf(Works), BuildingState::Preview);

    Space(Works).BackCameraToRecordY();
    PlayFor(1.5);
    EXPECT_FLOAT_EQ(Rig().GetTransform().Position().y, height);
    EXPECT_EQ(StateOf(Works), std::nullopt);
    EXPECT_TRUE(IsMarkedEmpty(Works));
}

TEST_F(BuildingSpaceTest, ABuildingTakesTapsAlsoBeyondItsPlot) {
    // Six units along z from the building's place, which is off the plot but still meets the
    // building.
    TapAt(PlaceOf(Shipyard) + Engine::Vector3{0, -1, -6});
    PlayFor(1.5);
    EXPECT_TRUE(IsCentred(PlaceOf(Shipyard)));
}

TEST_F(BuildingSpaceTest, ALockedSpaceSaysWhatItNeedsAndIsAnnouncedOnceItOpens) {
    EXPECT_EQ(BadgeOf(CommandCenter), Badge::Lock);
    const float height = Rig().GetTransform().Position().y;
    TapSpace(CommandCenter);
    PlayFor(0.5);
    EXPECT_TRUE(ShowsText(world, "This place opens with Naval Port at level 1."));
    // The camera keeps its height: a locked space explains itself but does not take the focus.
    EXPECT_EQ(Rig().GetTransform().Position().y, height);

    Construct(NavalPort, 10020);
    FinishJob();
    ASSERT_TRUE(PlayUntil([] { return Windows().IsShow(UIName::BuildingUnlockHintUI); }, 3));
    PlayFor(0.5);
    EXPECT_TRUE(Get<NewbieSystem>().GetNewbieFlagState(NewbieFlag::BuildingCommandCenter));
    EXPECT_FALSE(Space(NavalPort).NameView()->levelText->GetObject().IsActive()) << "it has an icon instead";
    TapSpace(Headquarters);
    EXPECT_FALSE(Windows().IsShow(UIName::BuildingUnlockHintUI));

    // Area 3 has the space of 10010, for which there is no flag.
    SetLevel(Headquarters, 5);
    for (const int area : {2, 3}) Get<BuildingSystem>().SendUnlockArea(area);
    SetLevel(Shipyard, 5);
    // Each round closes the hint and asks for the next. News without a flag cannot be remembered
    // as told, so it would come back every time if it were shown; three rounds are enough to run
    // out of the others.
    for (int news = 0; news < 3 && Windows().IsShow(UIName::BuildingUnlockHintUI); ++news) {
        Windows().DestroyUI(UIName::BuildingUnlockHintUI);
        Entry().SpaceController()->CheckAndShowBuildingUnlock();
        PlayFor(0.5);
    }
    EXPECT_FALSE(Windows().IsShow(UIName::BuildingUnlockHintUI));
}

TEST_F(BuildingSpaceTest, BadgesTellOfIdleWorksAndRewardsUnlessTheyArePaused) {
    constexpr int SignIn = 6, MaintenancePlant = 28;
    EXPECT_EQ(BadgeOf(Shipyard), Badge::Idle);
    EXPECT_EQ(BadgeOf(SignIn), Badge::Reword);
    EXPECT_EQ(BadgeOf(Removable), Badge::None) << "its area is locked";
    for (const int space : {Headquarters, Shipyard}) SetLevel(space, 2);
    Get<BuildingSystem>().SendUnlockArea(2);
    SetLevel(MaintenancePlant, 1);
    PlayFor(1.5);
    EXPECT_EQ(BadgeOf(MaintenancePlant), Badge::None);
    // The plant had no badge while there was nothing to repair. One ship moved from dead to
    // damaged gives it work, and only then does it count as idle.
    Standin::MoveShips(OnServer(), {{201, 1}}, EArmyState::eDead, EArmyState::eDamaged);
    PlayFor(1.5);
    EXPECT_EQ(BadgeOf(MaintenancePlant), Badge::Idle) << "one ship waits for repairs";

    // The yard goes on being idle during the pause. Only the display stops, badge and effect
    // alike, and it returns on resuming without any change to the building.
    Entry().SpaceController()->PauseBuildingOperatingEffect();
    PlayFor(1.5);
    EXPECT_EQ(BadgeOf(Shipyard), Badge::None);
    EXPECT_FALSE(Plays(Shipyard, "Idle"));
    Entry().SpaceController()->ResumeBuildingOperatingEffect();
    PlayFor(1.5);
    EXPECT_TRUE(Plays(Shipyard, "Idle"));
}

TEST_F(BuildingSpaceTest, BadgesTellOfFullStoresAndOfAJobThatIsFreeToFinish) {
    constexpr int Farm = 31;
    Construct(Farm, ConstantDefine::FarmId);
    PlayFor(1.5);
    EXPECT_EQ(BadgeOf(Farm), Badge::VipFreeTime);
    // The badge floats 4.2 above the place. It has to take the tap itself, or the space beneath
    // would open its focus window.
    TapAt(PlaceOf(Farm) + Engine::Vector3::Up() * 4.2f);
    PlayFor(0.5);
    EXPECT_EQ(Get<BuildingSystem>().GetMaxBuildingLevel(ConstantDefine::FarmId), 1) << "a tap on the badge finishes it";
    EXPECT_FALSE(Windows().IsShow(UIName::BuildingFocusUI));
    SetLevel(NavalPort, 1);
    PlayFor(1.5);
    EXPECT_EQ(BadgeOf(Farm), Badge::None);
    EXPECT_EQ(BadgeOf(NavalPort), Badge::None) << "it has raised the limit of the stamina";

    // The stamina and the food are raised far beyond what was there before, so that the port and
    // the farm each have a full store to report.
    Command("pm addattr stamina 1000");
    Command("pm addattr food 10000000");
    PlayFor(1.5);
    EXPECT_EQ(BadgeOf(Farm), Badge::Producing);
    EXPECT_TRUE(Plays(Farm, "Producing"));
    EXPECT_EQ(BadgeOf(NavalPort), Badge::Energy);
}

TEST_F(BuildingSpaceTest, TheGroundStaysNearTheFingerInADragEitherWay) {
    auto& input = world.Service<Engine::Input>();
    for (const Engine::Vector2 way : {Engine::Vector2{60, 0}, Engine::Vector2{0, 60}}) {
        const Engine::Vector3 held = PlaceOf(Shipyard);
        // Centred anew for each way, so that both drags begin at the same point of the screen.
        Rig().MoveTargetPositionToScreenCenter(held);
        const Engine::Vector2 from = OnScreen(held);
        input.TouchDown(0, from);
        PlayFor(0.1);
        input.TouchMove(0, from + way);
        PlayFor(0.3);
        // The ground that is held should move as far as the finger, 60 pixels. With 0.35 to spare,
        // 39 to 81 pixels pass. Both axes are tried, as a scale that suits one may be wrong for
        // the other.
        EXPECT_NEAR(Length(OnScreen(held) - from) / Length(way), 1, 0.35) << way.x;
        input.TouchUp(0, from + way);
        PlayFor(0.1);
    }
}

TEST_F(BuildingSpaceTest, NamesShowDuringADragStayOverTheirBuildingsAndFadeAfterwards) {
    const BuildingNameView& plate = *Space(Headquarters).NameView();
    BuildingNameView& neighbour = *Space(Shipyard).NameView();
    // Lays a second plate over the first, to see that just one of two overlapping names is shown.
    neighbour.SetPosition(Space(Headquarters).namePos->Position());
    PlayFor(5);
    EXPECT_EQ(plate.nameCanvasGroup->Alpha(), 0);

    auto& input = world.Service<Engine::Input>();
    input.TouchDown(0, {600, 400});
    PlayFor(0.1);
    // Five pixels do not yet make a drag, so the names stay hidden; the move to 700, 450 does.
    input.TouchMove(0, {605, 400});
    PlayFor(0.1);
    EXPECT_EQ(plate.nameCanvasGroup->Alpha(), 0);
    input.TouchMove(0, {700, 450});
    // The finger rests for six seconds without being lifted. That is longer than the names take to
    // fade, so it must be the touch that keeps them up, not the movement.
    PlayFor(6);
    EXPECT_EQ(plate.nameCanvasGroup->Alpha(), 1);
    EXPECT_EQ(neighbour.nameCanvasGroup->Alpha(), 0) << "never one upon another";
    auto& canvas = *plate.GetObject().GetInParents<Engine::Canvas>();
    EXPECT_LT(Distance(canvas.ToScreen(plate.levelText->GetTransform().Position()),
                       OnScreen(Space(Headquarters).namePos->Position())),
              1);
    // Measured in the canvas's own units, so that a change of the window's scale drops out and
    // only a shift of the parts against each other shows.
    const auto nameBelowLevel = [&] {
        const auto place = [&](const auto& part) {
            return canvas.GetTransform().ToLocal(part->GetTransform().Position());
        };
        return place(plate.levelText).y - place(plate.nameCanvasGroup).y;
    };
    const float before = nameBelowLevel();
    world.Service<Engine::Device>().screen.Resize(1024, 768);
    PlayFor(0.1);
    EXPECT_NEAR(nameBelowLevel(), before, 0.1) << "also in a window of another shape";

    input.TouchUp(0, {700, 450});
    PlayFor(5);
    EXPECT_EQ(plate.nameCanvasGroup->Alpha(), 0);
}

TEST_F(BuildingSpaceTest, TheWayToABuildingLeadsThereOrIsExplained) {
    const auto lead = [](int building) {
        // Turns the answer into a plain id, with 0 for no space at all.
        const auto space = MainSceneUtility::MoveCameraToBuildingSpaceByBuildingId(building, false, false);
        return space ? space->SpaceId : 0;
    };
    // A building that stands is found where it stands, and one that is not built yet leads to a
    // free space that takes it.
    EXPECT_EQ(lead(10006), Shipyard);
    PlayFor(0.1);
    EXPECT_TRUE(IsCentred(PlaceOf(Shipyard)));
    EXPECT_EQ(lead(10019), Works) << "it stands nowhere yet";
    PlayFor(0.1);

    // No open space takes this building, which the player is told on the screen. The unknown id
    // after it goes to the log instead.
    EXPECT_EQ(lead(10009), 0);
    EXPECT_TRUE(PlayUntil([this] { return ShowsText(world, "Open a new area to build this."); }, 2));
    EXPECT_EQ(lead(12345), 0);
    EXPECT_THAT(world.complaints, Contains(HasSubstr("not found available space id, buildingId: 12345")));

    MainSceneUtility::MoveCameraToBuildingSpaceBySpaceId(Removable, true, false);
    PlayFor(0.1);
    EXPECT_TRUE(IsCentred(PlaceOf(Headquarters))) << "in place of a space without info";
}

TEST_F(BuildingSpaceTest, AnObserverComparesTheHighestLevel) {
    using enum BuildingObserver::CompareType;
    auto& observer = Engine::SceneObject::Create("Observer").Add<BuildingObserver>();
    std::vector<bool> heard;
    observer._buildingId = 10001;
    observer._lv = 2;
    observer._onStateRefresh.Add(&observer, [&heard](bool holds) { heard.push_back(holds); });
    const auto askAll = [&] {
        heard.clear();
        // Each refresh reports once, so the answers stand in the order of this loop. At level 1
        // against 2 only Less and LessOrEqual hold, which gives false, false, true, false, true.
        for (const auto type : {Greater, Equal, Less, GreaterOrEqual, LessOrEqual}) {
            observer._compareType = type;
            observer.RefreshState();
        }
        return heard;
    };
    EXPECT_THAT(askAll(), ElementsAre(false, false, true, false, true));
    SetLevel(Headquarters, 2);
    EXPECT_THAT(askAll(), ElementsAre(false, true, false, true, true));
    SetLevel(Headquarters, 3);
    // askAll left the type at LessOrEqual, and its last answer was true for 2 against 2. At level
    // 3 it turns false without a RefreshState from the test, so the observer must have heard of
    // the new level.
    EXPECT_FALSE(heard.back()) << "it hears of changes by itself";
    EXPECT_THAT(askAll(), ElementsAre(true, false, false, true, false));
}

TEST_F(BuildingSpaceTest, TheLastRequestForAModelWins) {
    const std::string first = "Models/Port/Town#Headquarters1", second = "Models/Port/Town#Headquarters2";
    // Nothing is built on this space, so the models under the loader are the test's own.
    BuildingModelLoader& loader = *Space(Removable).buildingModelLoader;
    const auto shown = [&] {
        PlayFor(0.5);
        std::vector<std::string> names;
        for (const auto* child : loader.GetTransform().Children())
            if (child->GetObject().IsActive()) names.push_back(child->GetObject().Name());
        return names;
    };
    // At each moment of a load: while it waits for the asset, and while its making is queued.
    for (int frames = 0; frames < 6; ++frames) {
        SCOPED_TRACE(frames);
        loader.Clear(true);
        loader.SetBuildingSpaceInfo(first, nullptr, 2);
        EXPECT_THAT(shown(), ElementsAre("Headquarters1"));
        const auto beginSecond = [&] {
            // Lets the second load run for the given number of frames, from none at all up to
            // five, before the next call cuts into it.
            loader.SetBuildingSpaceInfo(second, nullptr, 2);
            for (int frame = 0; frame < frames; ++frame) world.Step();
        };
        beginSecond();
        // The second model is still on its way or has just arrived; either way it may not replace
        // the first, which was asked for last.
        loader.SetBuildingSpaceInfo(first, nullptr, 2);
        EXPECT_THAT(shown(), ElementsAre("Headquarters1"));
        beginSecond();
        // Clearing has to call off the running load as well, or its model would appear later on an
        // emptied space.
        loader.Clear(false);
        EXPECT_THAT(shown(), ElementsAre());
        beginSecond();
        EXPECT_THAT(shown(), ElementsAre("Headquarters2"));
    }

    world.complaints.clear();
    // A load that fails leaves the standing model in place; only after a Clear does Block fill the
    // gap. The complaint comes once, although the path is asked for twice.
    loader.SetBuildingSpaceInfo("Models/Nothing", nullptr, 2);
    EXPECT_THAT(shown(), ElementsAre("Headquarters2"));
    loader.Clear(false);
    loader.SetBuildingSpaceInfo("Models/Nothing", nullptr, 2);
    EXPECT_TRUE(loader.IsLoading()) << "a failure is tried again";
    EXPECT_THAT(shown(), ElementsAre("Block"));
    EXPECT_THAT(world.complaints, Contains(HasSubstr("load building failed !!!! path: Models/Nothing")).Times(1));
}

}  // namespace
