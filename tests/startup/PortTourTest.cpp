// A new player's first minutes, by taps through the camera and the widgets. After each step the server must have what
// he asked for, and the client must know what the server knows. `scripts/tour` takes a picture at each stop.

#include "base/scene/areas/AreaController.h"
#include "base/screens/hud/CommandCenterShipDisplayController.h"
#include "base/screens/hud/PortScreen.h"
#include "core/memory/PoolCensus.h"
#include "engine/ui/Button.h"
#include "jobs/screens/MainScheduleToggleUI.h"
#include "protocol/codec/Codec.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Records.h"
#include "protocol/messages/Session.h"
#include "protocol/messages/WorldMap.h"
#include "startup/TakePicture.h"
#include "tables/ships/ShipTypes.h"
#include "tools/loadtest/Agreement.h"
#include "tools/standin/rules/base/City.h"
#include "tools/standin/rules/captains/Crew.h"
#include "tools/standin/rules/items/Stock.h"
#include "tools/standin/rules/jobs/Jobs.h"
#include "tools/standin/rules/player/Profile.h"
#include "tools/standin/rules/ships/Ships.h"
#include "ui/input/InputSlider.h"
#include "views/items/StorageItemBindView.h"

namespace Standin {
namespace {

// Walks through the port in one fixed chain of steps, from building a farm to calling hidden ships
// back. Tour runs the private steps in order, and they share one player, so a later step finds the
// buildings, stocks and sometimes the open window that an earlier one left. The steps act through
// the screen but read the results from the server's own state. Between actions Stop compares both
// sides and takes a numbered picture. One test runs the plain tour, while the other cuts the
// connection twice during an upgrade and uses Census to look for leftovers.
class PortTourTest : public PortScreen {
protected:
    static constexpr int HeadquartersSpace = 1, LaboratorySpace = 4, ShipyardSpace = 21, FarmSpace = 31,
                         MarketSpace = 35, SecondAreaSpace = 41;
    // Ids of kinds of building, not of the spaces above. BuildingOn is asked with a space,
    // BuildingLevel with one of these.
    static constexpr int Headquarters = 10001, Market = 10011, Farm = 10015;
    static constexpr int FoodCard = 12101, FiveMinutes = 20201;

    /// `duringJob` happens while the builders work and the window of their speed-ups is open.
    void Tour(const std::function<void()>& duringJob) {
        Enter();
        PlayFor(3);
        Stop("arrived");
        BuildAFarm();
        CancelAnUpgrade();
        SpeedUpAnUpgrade(duringJob);
        UnlockAnArea();
        UseAndBuyItems();
        Trade();
        // Leaves the profile open, and the next step starts with the pencil in that window, so
        // these two must stay together.
        Rename();
        ChangeThePortrait();
        Research();
        LearnATalent();
        BuildShips();
        RaiseATower();
        HireACaptain();
        DirectTheWorkers();
        FitAPart();
        GuardTheGate();
        HideShips();

        // Aims the camera at the first child of the first ship display. With no display in the
        // scene, at throws and the test fails here.
        Rig().MoveTargetPositionToScreenCenter(
            world.GetScenes().FindAll<CommandCenterShipDisplayController>().at(0)->GetTransform().Child(0)->Position());
        PlayFor(3);
        Stop("moorings");

        // Nothing is left in the way.
        Tap(UIName::MainUI, "homeBtn");
        Focus(HeadquartersSpace);
        LeaveWindows();
        Stop("home");
    }

    /// What must not grow while the screen stays the same.
    std::map<std::string, int> Census() {
        std::map<std::string, int> census = PoolCensus();
        // Counted are widgets and whatever lies within a building space. Other things in the scene
        // may come and go without changing the result.
        for (Engine::Transform* const place : world.GetScenes().FindAll<Engine::Transform>())
            if (place->AsRect() || place->GetObject().GetInParents<BuildingSpace>()) ++census["objects"];
        return census;
    }

private:
    void BuildAFarm() {
        Focus(FarmSpace);
        Stop("free-plot");
        Tap("Farm");
        Stop("farm-offered");
        Tap("Finish for free");
        EXPECT_EQ(BuildingOn(OnServer(), FarmSpace)->id, Farm);
        EXPECT_EQ(BuildingLevel(OnServer(), Farm), 1);
        LeaveWindows();
        Stop("farm-finished");
    }

    void CancelAnUpgrade() {
        Focus(HeadquartersSpace);
        Stop("ring");
        Tap("Upgrade");
        Stop("upgrade-offered");
        Tap(UIName::CommonBuildingUI, "upgradeButton");
        // The cancel button below needs a running job, so there is no point in going on without
        // one.
        ASSERT_TRUE(Work());
        OpenWorks(HeadquartersSpace);
        Stop("upgrading");
        Tap(UIName::CommonBuildingUI, "cancelButton");
        Stop("cancel-asked");
        Agree();
        EXPECT_FALSE(Work());
        // A finished upgrade would leave no job either. The level, still 1, shows that it was
        // cancelled.
        EXPECT_EQ(BuildingLevel(OnServer(), Headquarters), 1);
        Stop("cancelled");
    }

    void SpeedUpAnUpgrade(const std::function<void()>& duringJob) {
        OpenWorks(HeadquartersSpace);
        Tap(UIName::CommonBuildingUI, "upgradeButton");
        OpenWorks(HeadquartersSpace);
        Tap("Speed up");
        Stop("speed-ups");
        // Must come before the seconds are read: the callback may play on for a while, and that
        // time would be mistaken for the effect of the speed-ups. The window has to survive it, as
        // the next taps go there.
        duringJob();

        const std::int64_t secondsLeft = SecondsLeft(OnServer(), *Work()), owned = StockOf(OnServer(), FiveMinutes);
        Tap("Use", &Row(UIName::SpeedUpItemUseUI, FiveMinutes));
        TapLastButton(Window(UIName::SpeedUpItemUseUI).GetInChildren<InputSlider>()->GetObject());  // one more
        Stop("speed-up-counted");
        Confirm(UIName::SpeedUpItemUseUI);
        // The count is read from the stock and not assumed, because the window proposes an amount
        // of its own before one more is added.
        const std::int64_t used = owned - StockOf(OnServer(), FiveMinutes);
        EXPECT_GT(used, 0);
        ASSERT_TRUE(Work());
        // Each item takes off 300 seconds, so two of them bring 1000 seconds down to 400. The
        // tolerance of 5 is for the time that passes during the taps.
        EXPECT_NEAR(double(SecondsLeft(OnServer(), *Work())), double(secondsLeft - used * 300), 5);
        Stop("sped-up");
        // Ends what is left of the job without further items, which is why the job had to be still
        // there above.
        Tap(UIName::SpeedUpItemUseUI, "gratis");
        EXPECT_EQ(BuildingLevel(OnServer(), Headquarters), 2);
        PlayFor(1);
        Stop("upgraded");
        LeaveWindows();
    }

    void UnlockAnArea() {
        EXPECT_FALSE(IsSpaceOpen(OnServer(), SecondAreaSpace));
        Tap("Open a new area");
        PlayFor(1);
        Stop("area-offered");
        // The thing to tap stands in the scene and is no widget, so it is found by its position
        // and not by a label.
        TapAt(Entry().AreaController()->areaSettings[0]->unlockAnim->GetTransform().Position());
        // The server's answer may take a few frames, so the space is polled and not checked at
        // once.
        EXPECT_TRUE(PlayUntil([this] { return IsSpaceOpen(OnServer(), SecondAreaSpace); }));
        PlayFor(3);
        LeaveWindows();
        Stop("area-unlocked");
    }

    void UseAndBuyItems() {
        // The amounts are compared with these and not with fixed numbers, so the step does not
        // depend on what a new player is given.
        const std::int64_t cards = StockOf(OnServer(), FoodCard), food = AmountOf(OnServer(), Currency::Food);
        Tap("Items");
        Tap("Resources");
        Stop("storage");
        Tap("Use", &Row(UIName::StorageUI, FoodCard));
        Confirm(UIName::StorageUI);
        EXPECT_EQ(StockOf(OnServer(), FoodCard), cards - 1);
        EXPECT_GT(AmountOf(OnServer(), Currency::Food), food);
        Stop("item-used");

        // Read after the card was used and just before the purchase, so that the later drop can
        // come from the purchase alone.
        const std::int64_t gold = AmountOf(OnServer(), Currency::Gold);
        Tap("Shop");
        Tap("Resources");
        Tap(ObjectNamed(Row(UIName::StorageUI, FoodCard), "buy"));
        Stop("shop");
        Confirm(UIName::StorageUI);
        Agree();
        // One card was used and one bought, which brings the stock back to where it began.
        EXPECT_EQ(StockOf(OnServer(), FoodCard), cards);
        EXPECT_LT(AmountOf(OnServer(), Currency::Gold), gold);
        Stop("item-bought");
        LeaveWindows();
    }

    void Trade() {
        Build(MarketSpace);
        EXPECT_EQ(BuildingLevel(OnServer(), Market), 1);
        Focus(MarketSpace);
        Tap("Trade");
        Stop("market");
        // Which of these is the price depends on the offer, so the step watches five stocks and
        // does not name the one that pays.
        const auto resources = [this] {
            return std::array{StockOf(OnServer(), 21), StockOf(OnServer(), 22), StockOf(OnServer(), 23),
                              StockOf(OnServer(), 24), StockOf(OnServer(), GoldItem)};
        };
        const auto before = resources();
        Tap(UIName::PortUI, "_purchaseBtn");
        Agree();
        // Compares pair by pair whether each stock is at least what it was. If one fell, say from
        // 500 to 300 while another rose, the ranges are not equal in this sense and the check
        // passes. If none fell, it fails.
        EXPECT_FALSE(std::ranges::equal(resources(), before, std::greater_equal())) << "nothing was paid";
        EXPECT_THAT(TextsOf(Window(UIName::PortUI)), testing::Contains("Traded"));
        Stop("traded");
        LeaveWindows();
    }

    void BuildShips() {
        Focus(ShipyardSpace);
        Tap("Build ships");
        Tap("Destroyer");
        Stop("shipyard");
        Tap("Tern");
        PlayFor(1);
        Stop("ship-chosen");
        Tap(UIName::ShipProduceUI, "typed");
        // The count is typed key by key, 1 and then 2.
        for (const char* const key : {"1", "2"}) Tap(key);
        Stop("ships-counted");
        TapLastButton(Named(UIName::ShipProduceUI, "keypad"));
        Tap(UIName::ShipProduceUI, "start");
        const auto work = FindJob(OnServer(), EScheduleType::eProduce_Ship);
        ASSERT_TRUE(work);
        Stop("ships-under-way");
        // The order is taken back, so no ship job is left to run through the rest of the tour.
        Tap(UIName::ShipProduceUI, "cancel");
        Agree();
        EXPECT_FALSE(FindJob(OnServer(), EScheduleType::eProduce_Ship));
        LeaveWindows();
    }

    void Rename() {
        Tap(UIName::MainUI, "Profile");
        Stop("profile");
        Tap("Rename");
        Type(UIName::PlayerChangeNameUI, "NameInput", "Wilhelmina");
        Stop("name-typed");
        Tap(UIName::PlayerChangeNameUI, "UseItemButton");
        // Compares addresses: the new name must lead to this very player, not merely to somebody.
        EXPECT_EQ(FindByName(OnServer(), "Wilhelmina"), &OnServer());
        Stop("renamed");
    }

    void ChangeThePortrait() {
        // The whole photo is compared in its encoded form, so a change in whichever field the
        // portrait uses will show.
        const auto photo = [this] { return Protocol::Encode(*PhotoOf(ProfileOf(OnServer()))); };
        const std::string before = photo();
        Tap(UIName::PlayerInfoUI, "pencil");
        TapLastButton(Named(UIName::PlayerPortraitUI, "playerPortraitPanel"));  // the next one
        Stop("portrait-chosen");
        Tap("Save");
        EXPECT_NE(photo(), before);
        LeaveWindows();
        Stop("portrait-changed");
    }

    void Research() {
        constexpr int LaboratorySpace = 4, CropRotation = 100101;
        Build(LaboratorySpace);
        Focus(LaboratorySpace);
        Tap("Research");
        Stop("research");
        Tap("Economy");
        Stop("research-tree");
        Tap("Crop rotation");
        Tap("Finish for free");
        EXPECT_EQ(TechLevel(OnServer(), CropRotation), 1);
        Stop("researched");
        Tap(UIName::TechUpgradeUI, "home");
        // The home button must close the whole stack of windows, not just the topmost, before the
        // next step begins.
        EXPECT_TRUE(PlayUntil([] { return IsHudShown() && Windows().IsMainUIOnly(); })) << ShownWindows();
    }

    void LearnATalent() {
        // The experience comes by a command, since the tour does not play long enough to earn it.
        Command("pm addattr exp 40600");
        LeaveWindows();
        Tap(UIName::MainUI, "Profile");
        Tap("Talents");
        Stop("talents");
        Tap("Steady hands");
        Tap("Next level");
        // Exactly one entry is allowed, so a talent learnt twice or a second one beside it would
        // fail too.
        EXPECT_THAT(OnServer().Kept<Wire::MSG_GS2CL_TALENT_INFO_RESPONSE>().talentLevelId, testing::ElementsAre(101));
        Stop("talent-learnt");
        LeaveWindows();
    }

    void RaiseATower() {
        using PowerTowers = Wire::MSG_GS2CL_GET_POWER_TOWER_LIST_RESPONSE;
        constexpr int TowerSpace = 9, Stone = 28101, Essence = 104;
        // The items come from the server's side, and the second that follows lets the client hear
        // of them before it opens the window.
        Give(OnServer(), {{Stone, 5}, {Essence, 10}});
        PlayFor(1);
        TapSpace(TowerSpace);
        PlayFor(1);
        Stop("tower-spaces");
        Tap("Build a power tower");
        Stop("towers-offered");
        Tap(UIName::PowerTowerProduceUI, "produceBtn");
        // Must hold before the speed-up, because the check after it, that there is no job, would
        // also pass if none had ever begun.
        ASSERT_TRUE(FindJob(OnServer(), EScheduleType::ePowerTower_Building));
        Stop("tower-ordered");
        Tap("Speed up");
        Stop("tower-speed-ups");
        FinishForGold();
        EXPECT_FALSE(FindJob(OnServer(), EScheduleType::ePowerTower_Building));

        Tap("Place a tower");
        Tap("Tower of war");
        // Refers to the server's own tower and is no copy, so the duration read further down is
        // the one after charging.
        const auto& tower = *OnServer().Kept<PowerTowers>().powerTower.at(0);
        EXPECT_EQ(tower.spaceId, TowerSpace);
        Stop("tower-placed");
        Tap("Charge");
        Agree();
        EXPECT_GT(tower.duration, 0);
        Stop("tower-charged");
        LeaveWindows();
        // The tower is viewed from the port once the windows are gone, so the camera has to be
        // brought to its space.
        Rig().MoveTargetPositionToScreenCenter(PlaceOf(TowerSpace));
        PlayFor(2);
        Stop("tower-in-port");
    }

    void HireACaptain() {
        constexpr int Morrow = 1, TrainingCard = 10601;
        Tap("Captains");
        Stop("captains");
        Tap("Hire");
        PlayFor(1);
        // The level is read through this result later on, so a missing captain has to end the step
        // here.
        ASSERT_TRUE(FindCaptain(OnServer(), Morrow));
        Stop("captain-hired");
        Tap(UIName::CaptainUI, "tap");
        Tap(UIName::CaptainUI, "ExpButton");
        Tap("Use", &Row(UIName::CaptainExpItemUseUI, TrainingCard));
        Confirm(UIName::CaptainExpItemUseUI);
        EXPECT_GT(FindCaptain(OnServer(), Morrow)->level, 1);
        Stop("captain-trained");
        LeaveWindows();
    }

    void DirectTheWorkers() {
        constexpr int BureauSpace = 2;
        Build(BureauSpace);
        Focus(BureauSpace);
        Tap("Workers");
        Tap("Shipbuilding");
        Stop("policy-chosen");
        Tap("Give the order");
        // The line called Shipbuilding on the screen is this value of the enum, whose spelling is
        // part of the code.
        EXPECT_EQ(OnServer().Kept<Wire::MSG_GS2CL_LOAD_WORKS_BUREAU_RESPONSE>().worksPolicy,
                  int(WorkingPolicy::Millitary));
        LeaveWindows();
        Stop("workers-directed");
    }

    void FitAPart() {
        constexpr int FactorySpace = 25, TorpedoTubes = 11;
        Build(FactorySpace);
        Focus(FactorySpace);
        Tap("Craft parts");
        Stop("factory");
        // The first tap leads to the offer, and the second one of the same name carries it out.
        Tap("Craft");
        Stop("part-offered");
        Tap("Craft");
        PlayFor(1);
        Stop("part-crafted");
        // The part comes from the factory but is fitted in the shipyard, so it has to be finished
        // before the way leads there.
        Focus(ShipyardSpace);
        Tap("Equipment");
        PlayFor(1);
        Tap("Submarine");
        PlayFor(1);
        Tap(UIName::ShipyardEquipUI, "_button");
        PlayFor(1);
        Stop("parts-to-fit");
        Tap(UIName::ShipyardEquipUI, "_showOnHasData");
        PlayFor(1);
        const auto& fitted = OnServer().Kept<Wire::MSG_GS2CL_EQUIPMENT_RESPONSE>().shipEquipmentInfo;
        // Types of ship count from 1 and the list from 0, hence the subtraction: type 1 is found
        // at index 0. The part is expected in the first place of that ship.
        EXPECT_EQ(fitted.at(std::size_t(EShipType::ESubmarine) - 1)->equipmentList.at(0), TorpedoTubes);
        Stop("part-fitted");
        LeaveWindows();
    }

    void GuardTheGate() {
        constexpr int GateSpace = 8;
        Focus(GateSpace);
        Tap("Defence");
        Tap("Choose captains");
        Tap("Details");
        Stop("gate-captain");
        Tap("Select");
        PressBack();
        EXPECT_EQ(OnServer().Kept<Wire::MSG_GS2CL_GATE_GET_CAPTAIN_RESPONSE>().captainId.size(), 1u);
        Stop("gate-guarded");
        LeaveWindows();
    }

    void HideShips() {
        constexpr int ShelterSpace = 27;
        Build(ShelterSpace);
        Focus(ShelterSpace);
        Tap("Hide fleet");
        Stop("shelter");
        Tap("Hide");
        Agree();
        // Hiding has two effects on the server, a job and ships in another state, and one without
        // the other would be wrong.
        EXPECT_TRUE(FindJob(OnServer(), EScheduleType::eHide_Army));
        EXPECT_FALSE(ShipsIn(OnServer(), EArmyState::eHide).empty());
        LeaveWindows();
        const auto categories = Window(UIName::MainUI).GetAllInChildren<MainScheduleToggleUI>();
        // Opens the second category of the schedule bar, so that the picture shows its lines while
        // the ships are hidden.
        Tap(Engine::ObjectNamed(categories.at(1)->GetObject(), "HideObj"));
        Stop("schedules");
        Focus(ShelterSpace);
        Tap("Hide fleet");
        Tap("Call them back");
        Agree();
        EXPECT_TRUE(ShipsIn(OnServer(), EArmyState::eHide).empty());
        Stop("ships-called-back");
        LeaveWindows();
    }

    /// The first of what the free plot offers.
    void Build(int spaceId) {
        // Needs a free plot and a building short enough to be finished for free, as nothing here
        // waits for builders.
        Focus(spaceId);
        Tap(UIName::BuildingFocusUI, "optionBtns");
        Tap("Finish for free");
        EXPECT_TRUE(BuildingOn(OnServer(), spaceId));
        LeaveWindows();
    }
    // Null when no building is at work, which the callers use as a plain yes or no.
    std::shared_ptr<Job> Work() { return FindJob(OnServer(), EScheduleType::eCity_Building_Work); }
    // The same way leads to the offer of an upgrade and, while one is running, to its cancel and
    // speed-up buttons.
    void OpenWorks(int spaceId) {
        Focus(spaceId);
        Tap("Upgrade");
    }
    // There must be at least one button within, since back of an empty list is undefined.
    void TapLastButton(const Engine::SceneObject& within) {
        Tap(within.GetAllInChildren<Engine::Button>().back()->GetObject());
    }
    /// In the window of speed-ups.
    void FinishForGold() {
        Tap("Finish now");
        Agree();
    }
    /// The amount that the window proposes, if it asks for one.
    void Confirm(UIName window) {
        // Without a slider there is no amount to settle and nothing is tapped, so callers need not
        // know which kind of item they use.
        if (Window(window).GetInChildren<InputSlider>()) Tap(window, "confirm");
    }
    // Finds the row by the id of its item, so the order of the list does not matter. The reference
    // is good as long as the window keeps that row.
    static Engine::SceneObject& Row(UIName window, int itemId) {
        for (const auto* const row : Window(window).GetAllInChildren<StorageItemBindView>())
            if (row->id == itemId) return row->GetObject();
        throw std::out_of_range("there is no row of " + std::to_string(itemId));
    }

    /// The lines of the schedule bar that are at work, as its buttons count them.
    static std::size_t JobsOnTheBar() {
        std::size_t jobs = 0;
        // Adds up the numbers written on the buttons: texts of 1, 0 and 2 make 3. A text that does
        // not begin with a number makes stoul throw.
        for (const auto* const category : Window(UIName::MainUI).GetAllInChildren<MainScheduleToggleUI>())
            jobs += std::stoul(TextOf(Engine::ObjectNamed(category->GetObject(), "HintText")));
        return jobs;
    }

    // These are EXPECTs, so a difference is reported under the name of the stop and the tour goes
    // on to the next.
    void Stop(const std::string& name) {
        EXPECT_THAT(LoadTest::Differences(Manager(), OnServer()), testing::IsEmpty()) << name;
        // The bar belongs to the HUD, so its count is compared just while the HUD is shown.
        if (IsHudShown()) {
            EXPECT_EQ(JobsOnTheBar(), JobsOf(OnServer()).size()) << name;
        }
        // Counted up before use and padded to two digits, so the first picture is 01-arrived and
        // the names sort in the order of the tour.
        TakePicture(world, Core::Format("{0:00}-{1}", ++_pictures, name));
    }

    // Starts anew in each test, because the framework makes a fresh fixture for it.
    int _pictures = 0;
};

TEST_F(PortTourTest, EveryStepReachesTheServer) {
    // Something callable has to be passed even when nothing should happen, since calling an empty
    // std::function throws.
    Tour([] {});
}

TEST_F(PortTourTest, ACutDuringAJobChangesNoTotalAndLeavesNothingOver) {
    Tour([this] {
        // Taken within the callback, while the window of speed-ups is open, because counts can be
        // compared only on an unchanged screen.
        const auto before = Census();
        EXPECT_EQ(before.size(), 4u);
        // Both rounds are measured against the same first census, so a small leftover from one cut
        // cannot become the new normal for the next.
        for (int cut = 0; cut < 2; ++cut) {
            server.Cut(OnServer());
            PlayFor(6);
            ASSERT_TRUE(Manager().IsGameConnected() && Manager().IsAllSystemReady());
            EXPECT_EQ(Census(), before);
        }
    });
}

}  // namespace
}  // namespace Standin
