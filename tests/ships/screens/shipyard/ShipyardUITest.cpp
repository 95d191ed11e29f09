/*
 * Plays the windows for producing and upgrading ships from end to end. A test prepares the
 * server's player, opens a window on a running client, works its rows, sliders and buttons, and
 * compares what the screen shows with what the server holds. Orders and news travel between the
 * two sides, so time has to be played before the other side is read. A window moves between a list
 * of ships and the detail of one, and starting work leads back to the list. Some tests turn to the
 * equipment and distribution windows or to the yard's helper functions.
 */
#include "ships/screens/shipyard/ShipyardUI.h"

#include "base/screens/buildings/ScreenClient.h"
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/ui/Slider.h"
#include "player/system/AttributeType.h"
#include "protocol/messages/Battles.h"
#include "ships/ShipSystem.h"
#include "ships/ShipyardInitInfo.h"
#include "ships/scene/models/AvatarProcessorInterface.h"
#include "ships/screens/equipment/ShipyardEquipUI.h"
#include "ships/screens/shipyard/ShipDissmissView.h"
#include "ships/screens/shipyard/ShipListCell.h"
#include "ships/screens/shipyard/ShipManufacturePanel.h"
#include "ships/screens/shipyard/ShipTypeToggle.h"
#include "ships/screens/shipyard/ShipTypeToggleGroup.h"
#include "ships/screens/shipyard/ShipyardController.h"
#include "ships/screens/shipyard/ShipyardManager.h"
#include "ships/screens/shipyard/ShipyardStage.h"
#include "ships/screens/shipyard/ShipyardTools.h"
#include "tables/SettingModule.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tools/standin/rules/ships/Ships.h"
#include "ui/numbers/AmountText.h"
#include "views/requirements/RequireCostInfo.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class ShipyardUITest : public ScreenClient {
protected:
    static constexpr int YardSpace = 21, OtherYard = 22;
    static constexpr auto Produce = ShipManufactureType::Produce, Upgrade = ShipManufactureType::Upgrade;
    static constexpr auto List = ShipyardController::ShipyardState::List,
                          Detail = ShipyardController::ShipyardState::Detail;

    // Level 3 leaves some ships locked, and the stock is large enough that resources do not get in
    // the way. Gold is not set here, so tests that pay with it set it themselves.
    void SetUp() override {
        ScreenClient::SetUp();
        SetLevel(YardSpace, 3);
        SetStock({{Food, 900000}, {Metal, 900000}, {Oil, 900000}, {Uranium, 900000}});
    }

    // Any kind of work other than Upgrade leads to the window for producing.
    static UIName NameOf(ShipManufactureType work) {
        return work == Upgrade ? UIName::ShipUpgradeUI : UIName::ShipProduceUI;
    }
    Engine::SceneObject& Open(ShipManufactureType work, EShipType type, int spaceId = YardSpace) {
        return Open(ShipyardInitInfo::Allocate(spaceId, work, type));
    }
    // A window that is still open is hidden first, so that Show starts it afresh with the new
    // data. This lets a test call Open several times in a row, for another type, yard or kind of
    // work.
    Engine::SceneObject& Open(const std::shared_ptr<ShipyardInitInfo>& data) {
        if (Windows().IsShow(NameOf(data->ManufactureType))) Windows().Hide(NameOf(data->ManufactureType));
        Windows().Show(NameOf(data->ManufactureType), data);
        return Await(NameOf(data->ManufactureType));
    }
    // Adds to the ships that are already idle, so tests compare with a count taken beforehand
    // instead of a fixed total. The short play lets the client hear of the new ships.
    void GiveShips(const Standin::Ships& ships) {
        Standin::MoveShips(OnServer(), ships, EArmyState::eDead, EArmyState::eIdle);
        PlayFor(0.3);
    }
    /// All that destroyers, submarines and battleships up to level 3 need.
    void Research() {
        // Each level is entered in the load response, which serves a client that logs in again,
        // and also announced to the client that is already running. With the notice alone, the
        // research would be gone after a reconnect.
        for (const int levelId : {10041102, 10041202, 10041402}) {
            OnServer().Kept<Wire::MSG_GS2CL_TECH_LOAD_RESPONSE>().techLevelId.push_back(levelId);
            Wire::MSG_GS2CL_TECH_UPDATE_NOTIFY notice;
            notice.techLevelId = levelId;
            OnServer().Notify(notice);
        }
        PlayFor(0.3);
    }
    // The server's count of idle ships, independent of what the client believes.
    std::int64_t Owned(int shipId) { return Standin::ShipsIn(OnServer(), EArmyState::eIdle)[shipId]; }

    static std::vector<Engine::SceneObject*> Rows(const Engine::SceneObject& screen) {
        return RowsOf<ShipListCell>(screen);
    }
    // Uses at(), so a missing row fails with an exception instead of reading past the end of the
    // list.
    void Choose(const Engine::SceneObject& screen, std::size_t row) {
        Rows(screen).at(row)->Get<Engine::Button>()->Press();
        PlayFor(0.3);
    }
    // EAll means here that no tab is switched on.
    static EShipType ChosenTab(const Engine::SceneObject& screen) {
        for (const auto* const tab : screen.GetAllInChildren<ShipTypeToggle>())
            if (tab->IsOn()) return tab->ShipType();
        return EShipType::EAll;
    }
    static Engine::Slider& AmountOf(const Engine::SceneObject& root) { return Find<Engine::Slider>(root, "_slider"); }
    static ShipyardController& ControllerOf(const Engine::SceneObject& screen) {
        return *screen.GetInChildren<ShipyardController>();
    }
    // Null when the yard has no work. Callers that dereference the result, as for WaitOut, have to
    // be sure that something is running.
    static std::shared_ptr<ScheduleInfoBind> WorkOn(int spaceId) {
        std::shared_ptr<ScheduleInfoBind> schedule;
        ShipSystem::Work work;
        Get<ShipSystem>().GetShipYardWorkQueue(spaceId, schedule, work);
        return schedule;
    }
};

TEST_F(ShipyardUITest, BuildsWhatThePlayerChooses) {
    auto& screen = Open(Produce, EShipType::EDestroyer);
    EXPECT_EQ(ChosenTab(screen), EShipType::EDestroyer);
    ASSERT_EQ(Rows(screen).size(), 5);
    // The fifth row needs a yard of level 5, and this one has level 3.
    EXPECT_TRUE(IsSeen(*Rows(screen)[4], "needs"));
    EXPECT_EQ(TextOf(*Rows(screen)[4], "reason"), "Shipyard Lv. 5");
    EXPECT_FALSE(IsSeen(screen, "work"));

    Choose(screen, 0);
    const int most = Get<PlayerSystem>().ShipProduceCountMaxFinal().Value();
    // Makes sure that 7 lies below the slider's starting value, so that setting it is a real
    // change and is not clamped.
    ASSERT_GT(most, 7);
    EXPECT_EQ(AmountOf(screen).Value(), float(most));
    AmountOf(screen).SetValue(7);
    const auto metal = Standin::StockOf(OnServer(), Metal);
    Press(screen, "start");
    ASSERT_TRUE(WorkOn(YardSpace));
    EXPECT_LT(Standin::StockOf(OnServer(), Metal), metal);
    // Starting work closes the detail and goes back to the list, where only the row of the ship
    // being built is marked.
    EXPECT_EQ(ControllerOf(screen).CurrentState(), List);
    EXPECT_TRUE(IsSeen(screen, "running"));
    EXPECT_TRUE(IsSeen(*Rows(screen)[0], "working"));
    EXPECT_FALSE(IsSeen(*Rows(screen)[1], "working"));

    const auto before = Owned(201);
    WaitOut(*WorkOn(YardSpace));
    EXPECT_EQ(Owned(201), before + 7);
    EXPECT_FALSE(IsSeen(screen, "progress"));
    EXPECT_FALSE(IsSeen(*Rows(screen)[0], "working"));
    EXPECT_THAT(world.complaints, IsEmpty());
}

TEST_F(ShipyardUITest, ListsOnlyWhatCanBeUpgradedAndLeavesItWhenNoneIsLeft) {
    Research();
    GiveShips({{101, 5}, {103, 4}, {105, 9}});
    SetStock({{Gold, 100000}});
    auto& screen = Open(Upgrade, EShipType::ESubmarine);
    ASSERT_EQ(Rows(screen).size(), 1);  // level 3 needs more of the shipyard, and level 5 is the highest
    Choose(screen, 0);

    // Taken from the server, because ships may have been there before the five were given.
    const auto all = Owned(101);
    AmountOf(screen).SetValue(3);
    Press(screen, "atOnce");
    Agree();
    EXPECT_EQ(Owned(102), 3);
    // Ships of this kind are left, so the detail stays open and only the slider's maximum shrinks.
    // If there were 5 in all, 3 are gone and 2 remain.
    EXPECT_EQ(ControllerOf(screen).CurrentState(), Detail);
    ASSERT_EQ(AmountOf(screen).MaxValue(), float(all - 3));
    AmountOf(screen).SetValue(float(all - 3));

    Press(screen, "atOnce");
    Agree();
    EXPECT_EQ(Owned(102), all);
    // The last ship of level 1 has become level 2, so the detail has nothing left to upgrade and
    // gives way to the list.
    EXPECT_EQ(ControllerOf(screen).CurrentState(), List);
    // The first row now stands for ship 102, made by the two upgrades, and so its maximum is the
    // full number again.
    Choose(screen, 0);
    EXPECT_EQ(ControllerOf(screen).CurrentState(), Detail);
    EXPECT_EQ(AmountOf(screen).MaxValue(), float(all));
    EXPECT_THAT(world.complaints, IsEmpty());
}

TEST_F(ShipyardUITest, AClosedScreenLocksNoShips) {
    Research();
    GiveShips({{103, 5}});
    Open(Upgrade, EShipType::ESubmarine);
    Windows().Hide(UIName::ShipUpgradeUI);
    const auto stack = Get<ShipSystem>().ShipSet().GetShipSetInfo(103);
    // Reads the lock that the open window wrote to the shared stack and clears it in the same
    // step. The news of another ship that follows would set it again if the hidden window still
    // listened.
    EXPECT_NE(std::exchange(stack->UnlockCondition, 0), 0) << "level 4 needs more";
    GiveShips({{103, 1}});
    EXPECT_EQ(stack->UnlockCondition, 0);
}

TEST_F(ShipyardUITest, ShowsWhatHappenedWhileItWasHidden) {
    const auto data = ShipyardInitInfo::Allocate(YardSpace, Produce, EShipType::EDestroyer);
    auto& screen = Open(data);
    Choose(screen, 0);
    // Goes straight to the controller, so the detail is not left by way of the start button.
    ControllerOf(screen).RequestManufacture(201, 3, false, 0);
    PlayFor(0.3);
    EXPECT_TRUE(IsSeen(screen, "running"));
    Windows().Hide(UIName::ShipProduceUI);
    WaitOut(*WorkOn(YardSpace));

    // The same data and the same screen object serve again: what the window showed before it was
    // hidden must not survive the end of the work.
    Open(data);
    EXPECT_FALSE(IsSeen(screen, "progress"));
    Choose(screen, 0);
    EXPECT_TRUE(IsSeen(screen, "job"));
}

TEST_F(ShipyardUITest, DropsASecondRequestThatFollowsAtOnce) {
    GiveShips({{201, 50}});
    SetStock({{Gold, 100000}});
    auto& controller = ControllerOf(Open(Produce, EShipType::EDestroyer));
    // The third argument asks for the ships at once, so they can be counted without waiting for a
    // schedule.
    const auto request = [&] { controller.RequestManufacture(201, 1, true, 1); };
    const auto before = Owned(201);
    request();
    PlayFor(0.2);
    // Comes 0.2 seconds after the first request and is dropped. The third comes 0.8 seconds after
    // the first and goes through, which makes two ships out of three requests.
    request();
    PlayFor(0.6);
    EXPECT_EQ(Owned(201), before + 1);
    request();
    PlayFor(0.2);
    EXPECT_EQ(Owned(201), before + 2);
}

TEST_F(ShipyardUITest, RemembersTheTypeForEachYardAndKindOfWork) {
    Research();
    GiveShips({{101, 5}});
    // The window is opened for destroyers, but the order is for a battleship. What is remembered
    // has to come from the order and not from the tab.
    ControllerOf(Open(Produce, EShipType::EDestroyer)).RequestManufacture(401, 1, false, 0);
    PlayFor(0.3);
    WaitOut(*WorkOn(YardSpace));
    // The remembered type outweighs the one that is asked for, but only for this yard and for
    // producing: the other yard and the upgrade window still open on the type they are given.
    EXPECT_EQ(ChosenTab(Open(Produce, EShipType::EDestroyer)), EShipType::EBattleShip);
    EXPECT_EQ(ChosenTab(Open(Produce, EShipType::EDestroyer, OtherYard)), EShipType::EDestroyer);
    EXPECT_EQ(ChosenTab(Open(Upgrade, EShipType::ESubmarine)), EShipType::ESubmarine);

    // Work that belongs to this screen comes first, other work does not count.
    Get<ShipSystem>().RequestUpgradeShip(YardSpace, 101, 2, false, 0);
    PlayFor(0.3);
    auto& screen = Open(Produce, EShipType::EDestroyer);
    // The yard is upgrading submarines, which is not this window's work. It reports the yard as
    // busy and keeps the remembered battleships, while the upgrade window below follows the
    // running work although destroyers are asked for.
    EXPECT_EQ(ChosenTab(screen), EShipType::EBattleShip);
    EXPECT_TRUE(IsSeen(screen, "busy"));
    EXPECT_EQ(ChosenTab(Open(Upgrade, EShipType::EDestroyer)), EShipType::ESubmarine);
}

TEST_F(ShipyardUITest, AsksBeforeItStopsTheWorkAndNoLongerWhenThatIsOver) {
    auto& screen = Open(Produce, EShipType::EDestroyer);
    // The ship is chosen anew each time, since starting the work has led back to the list.
    const auto build = [&] {
        Choose(screen, 0);
        AmountOf(screen).SetValue(30);
        Press(screen, "start");
        PlayFor(0.6);
    };
    build();
    Press(screen, "cancel");
    PlayFor(0.6);
    ASSERT_TRUE(IsAsked());
    // Taken while the first batch is still being built, so these 30 ships are the only ones to be
    // added in the whole test.
    const auto before = Owned(201);
    WaitOut(*WorkOn(YardSpace));
    // The question has lost its subject once the work has ended by itself, and it has to close
    // without an answer.
    EXPECT_FALSE(IsAsked());
    EXPECT_EQ(Owned(201), before + 30);

    build();
    Press(screen, "cancel");
    Agree();
    EXPECT_FALSE(WorkOn(YardSpace));
    // The second batch was stopped, so it brings no ships.
    EXPECT_EQ(Owned(201), before + 30);
}

TEST_F(ShipyardUITest, GoldPaysForWhatLacks) {
    auto& screen = Open(Produce, EShipType::EDestroyer);
    Choose(screen, 0);
    AmountOf(screen).SetValue(10);
    SetStock({{Gold, 100000}, {Food, 0}});
    // Starting the work needs the resources themselves. Gold can stand in for missing food only
    // when the ships are bought at once, which is why the price falls when the food is back.
    EXPECT_FALSE(IsUsable(screen, "start"));
    const int price = std::stoi(TextOf(screen, "gold"));
    SetStock({{Food, 900000}});
    EXPECT_TRUE(IsUsable(screen, "start"));
    EXPECT_LT(std::stoi(TextOf(screen, "gold")), price);

    // With exactly the price the button is off, but the request goes through.
    SetStock({{Gold, std::stoi(TextOf(screen, "gold"))}});
    EXPECT_FALSE(IsUsable(screen, "atOnce"));
    const auto before = Owned(201);
    // Calls the panel directly, because the button would not take the press. The stock of 0
    // afterwards shows that the price on the screen is exactly the one charged.
    screen.GetInChildren<ShipManufacturePanel>()->RequestManufacture(true);
    Agree();
    EXPECT_EQ(Owned(201), before + 10);
    EXPECT_EQ(Standin::StockOf(OnServer(), Gold), 0);
}

TEST_F(ShipyardUITest, ThePriceThatIsShownIsTaken) {
    auto& screen = Open(Produce, EShipType::EDestroyer);
    Choose(screen, 0);
    const std::pair<const char*, int> costs[] = {
        {"_costFood", Food}, {"_costMetal", Metal}, {"_costOil", Oil}, {"_costUranium", Uranium}};
    std::vector<std::int64_t> shown, left;
    for (const auto& [name, item] : costs) {
        shown.push_back(Find<RequireCostInfo>(screen, name).Cost());
        // What has to remain is worked out before the start, from the cost on the screen and the
        // stock on the server.
        left.push_back(Standin::StockOf(OnServer(), item) - shown.back());
    }
    // If metal and oil cost the same, a mix-up between the two would go unnoticed.
    ASSERT_NE(shown[1], shown[2]);
    Press(screen, "start");
    for (std::size_t i = 0; i < shown.size(); ++i)
        EXPECT_EQ(Standin::StockOf(OnServer(), costs[i].second), left[i]) << costs[i].first;
    // The yard has to be free again before ships can be ordered a second time.
    WaitOut(*WorkOn(YardSpace));

    // Metal and oil have different prices in gold.
    Choose(screen, 0);
    SetStock({{Gold, 100000}, {Metal, 0}});
    std::string price = TextOf(screen, "gold");
    // The text groups thousands with commas, and std::stoi stops at the first one: "1,234" would
    // be read as 1.
    std::erase(price, ',');
    Press(screen, "atOnce");
    Agree();
    EXPECT_EQ(Standin::StockOf(OnServer(), Gold), 100000 - std::stoi(price));
}

TEST_F(ShipyardUITest, APriceThatRisesUnderTheQuestionIsAskedAnew) {
    SetStock({{Gold, 100000}});
    auto& screen = Open(Produce, EShipType::EDestroyer);
    Choose(screen, 0);
    AmountOf(screen).SetValue(7);
    const auto before = Owned(201);
    Press(screen, "atOnce");
    SetStock({{Metal, 0}});  // spent on another device
    // Agrees to a price that no longer holds, so no gold is taken and the question returns with
    // the new price. Only the second consent pays and brings the ships.
    Agree();
    EXPECT_EQ(Standin::StockOf(OnServer(), Gold), 100000);
    const int price = std::stoi(TextOf(screen, "gold"));
    Agree();
    EXPECT_EQ(Standin::StockOf(OnServer(), Gold), 100000 - price);
    EXPECT_EQ(Owned(201), before + 7);
}

TEST_F(ShipyardUITest, AnUpgradeHasABonusOfItsOwnOnItsTime) {
    GiveShips({{201, 40}});
    Research();
    // Opens the window anew for each reading, so the text is worked out with the bonuses that hold
    // at that moment.
    const auto timeOf = [this](ShipManufactureType work) {
        auto& screen = Open(work, EShipType::EDestroyer);
        Choose(screen, 0);
        AmountOf(screen).SetValue(10);
        return TextOf(screen, "time");
    };
    const std::string building = timeOf(Produce), upgrading = timeOf(Upgrade);
    Get<PlayerSystem>().AddAttribute(AttributeType::WorkBonusShipUpgrading, 1);
    EXPECT_EQ(timeOf(Produce), building);
    // Compares texts character by character, which orders times correctly as long as both are
    // written with the same width.
    EXPECT_LT(timeOf(Upgrade), upgrading);
}

TEST_F(ShipyardUITest, AResourceThatAShipDoesNotNeedCostsNothing) {
    using Loader = Tavrin::Modules::CustomLoadSetting;
    const Loader loader(
        [](const std::string&, const auto& invoke) {
            invoke("ManufactureMaterialID\tItemID\tItemAmount\n\n20040101\t21\t50\n20020101\t22\t7\n");
        },
        Loader::Place::InsteadOfOthers);
    // The table has to be read again for the replaced rows to take effect.
    TableManager::ManufactureMaterialSettings::GetInstance().ReloadAll(nullptr);
    auto& screen = Open(Produce, EShipType::EBattleShip);
    // The same widget shows the cost for both types. A ship without a row for food has to set it
    // to 0, or the battleship's figure would stay in sight.
    const auto& food = Find<RequireCostInfo>(screen, "_costFood");
    Choose(screen, 0);
    EXPECT_GT(food.Cost(), 0);
    Find<ShipTypeToggleGroup>(screen, "tabs").SetShipTypeOn(EShipType::EDestroyer);
    Choose(screen, 0);
    EXPECT_EQ(food.Cost(), 0);
}

TEST_F(ShipyardUITest, RefusesMoreShipsThanThePortHolds) {
    // Leaves room for exactly 10 more ships: 11 are refused with a message and start no work,
    // while 10 still fit.
    GiveShips({{201, TableManager::ParameterSettings::SingleSetting().SystemMaxShipCount - Owned(201) - 10}});
    auto& screen = Open(Produce, EShipType::EDestroyer);
    Choose(screen, 0);
    AmountOf(screen).SetValue(11);
    Press(screen, "start");
    PlayFor(0.6);
    EXPECT_TRUE(IsAsked());
    EXPECT_FALSE(WorkOn(YardSpace));
    // Closes the message, so that the slider and the button can be used again.
    Agree();
    AmountOf(screen).SetValue(10);
    Press(screen, "start");
    EXPECT_TRUE(WorkOn(YardSpace));
}

TEST_F(ShipyardUITest, NewsOfTheShownShipsKeepTheChosenAmount) {
    auto& screen = Open(Produce, EShipType::EDestroyer);
    Choose(screen, 0);
    AmountOf(screen).SetValue(4);
    GiveShips({{201, 5}});
    // News of ships must not reset the slider; only choosing another row puts it back to its
    // maximum.
    EXPECT_EQ(AmountOf(screen).Value(), 4);
    Choose(screen, 1);
    EXPECT_EQ(AmountOf(screen).Value(), AmountOf(screen).MaxValue());
}

TEST_F(ShipyardUITest, ALockedShipShowsWhatItNeeds) {
    auto& screen = Open(Produce, EShipType::EBattleShip);
    Choose(screen, 4);
    EXPECT_EQ(TextOf(screen, "lockReason"), "Shipyard Lv. 5");
    // The yard's level is what is missing, and research would not help. For the second row it is a
    // design that is missing, and so the way to research is offered.
    EXPECT_FALSE(IsSeen(screen, "research"));
    EXPECT_FALSE(IsSeen(screen, "start"));
    SetLevel(YardSpace, 2);
    Choose(screen, 1);
    EXPECT_EQ(TextOf(screen, "lockReason"), "Battleship design");
    EXPECT_TRUE(IsSeen(screen, "research"));
}

TEST_F(ShipyardUITest, ALockLastsUntilItsConditionIsMet) {
    Research();
    SetLevel(YardSpace, 2);
    GiveShips({{203, 5}});
    auto& screen = Open(Produce, EShipType::EDestroyer);
    Choose(screen, 2);
    EXPECT_EQ(TextOf(screen, "lockReason"), "Shipyard Lv. 3");
    auto& tabs = Find<ShipTypeToggleGroup>(screen, "tabs");
    tabs.SetShipTypeOn(EShipType::EBattleShip);  // the destroyer stays in sight
    server.Cut(OnServer());
    ASSERT_TRUE(PlayUntil([] { return !Manager().IsGameConnected(); }, 60));
    // The connection comes back within these 5 seconds, and loading everything anew must not lift
    // the lock while the yard is still at level 2.
    EXPECT_FALSE(PlayUntil([&] { return IsSeen(screen, "start"); }, 5));
    ASSERT_TRUE(Manager().IsAllSystemReady());
    SetLevel(YardSpace, 3);
    EXPECT_TRUE(IsSeen(screen, "start"));
    // Back on the destroyers, the row itself must have lost its lock too, although another tab was
    // on when the level rose.
    tabs.SetShipTypeOn(EShipType::EDestroyer);
    EXPECT_FALSE(IsSeen(*Rows(screen)[2], "needs"));

    // A higher limit has to reach both the slider and the label beside it while the detail is
    // open.
    Get<PlayerSystem>().AddAttribute(AttributeType::MaxShipProduceCountBonus, 0.5f);
    PlayFor(0.3);
    EXPECT_EQ(TextOf(screen, "most"), Core::Format("{0}", int(AmountOf(screen).MaxValue())));
}

TEST_F(ShipyardUITest, TheScreenOutlastsShipsThatLeaveBeforeTheAnswer) {
    GiveShips({{201, 5}});
    Research();
    SetStock({{Gold, 100000}});
    auto& screen = Open(Upgrade, EShipType::EDestroyer);
    Choose(screen, 0);
    Press(screen, "atOnce");
    PlayFor(0.6);
    // The ships go while the question is still open, so the consent below refers to ships that no
    // longer exist.
    Standin::MoveShips(OnServer(), {{201, Owned(201)}}, EArmyState::eIdle, EArmyState::eDead);
    PlayFor(0.5);
    Agree();
    ASSERT_TRUE(Windows().IsShow(UIName::ShipUpgradeUI));
    EXPECT_EQ(ControllerOf(screen).CurrentState(), List);
}

TEST_F(ShipyardUITest, TheEquipmentWindowNamesWhatAShipNeeds) {
    SetLevel(YardSpace, 2);
    Windows().Show(UIName::ShipyardEquipUI, Engine::MakeData(YardSpace));
    const auto& window = Await(UIName::ShipyardEquipUI);
    auto& ships = *window.Get<ShipyardEquipUI>();
    ships.SwitchShip(EShipType::EDestroyer);
    ships.SwitchLevel(1);
    EXPECT_EQ(TextOf(window, "lockReason"), "Destroyer design");
    EXPECT_TRUE(IsSeen(window, "research"));
    Research();
    EXPECT_FALSE(IsSeen(window, "locked"));
    // The argument is a step and not a level: the same 1 that led from level 1 to 2 now leads on
    // to level 3, which research alone does not unlock.
    ships.SwitchLevel(1);
    EXPECT_EQ(TextOf(window, "lockReason"), "Shipyard Lv. 3");
    EXPECT_FALSE(IsSeen(window, "research"));
    SetLevel(YardSpace, 3);
    EXPECT_TRUE(IsSeen(window, "parts"));
}

TEST_F(ShipyardUITest, AFingerTurnsTheShipThatIsShown) {
    auto& screen = Open(Produce, EShipType::EDestroyer);
    Choose(screen, 0);
    const auto stages = world.GetScenes().FindAll<ShipyardManager>();
    ASSERT_EQ(stages.size(), 1);
    const auto& place = stages.front()->GetObject().GetInChildren<AvatarProcessorInterface>()->GetTransform();
    EXPECT_EQ(place.ChildCount(), 1);
    const auto turnAfter = [&](Engine::Vector2 way) {
        auto& input = world.Service<Engine::Input>();
        const float before = place.LocalEulerAngles().y;
        const Engine::RectTransform& picture = *Find<ShipyardStage>(screen, "picture").GetTransform().AsRect();
        const auto corners = picture.WorldCorners();
        // Two opposite corners give the middle of the picture, so the touch begins on the ship's
        // picture whatever the layout is.
        const Engine::Vector2 middle = Engine::Canvas::Of(picture)->ToScreen((corners[0] + corners[2]) / 2);
        input.TouchDown(0, middle);
        world.Step();
        // The finger moves in two parts with a step after each, so the drag spreads over several
        // frames as a real one does.
        for (const float part : {0.5f, 1.0f}) {
            input.TouchMove(0, middle + way * part);
            world.Step();
        }
        input.TouchUp(0, middle + way);
        world.Step();
        return place.LocalEulerAngles().y - before;
    };
    // A drag to the right turns the ship to a smaller angle, and a drag straight up or down does
    // not turn it.
    EXPECT_LT(turnAfter({60, 0}), -5);
    EXPECT_EQ(turnAfter({0, 60}), 0);

    ControllerOf(screen).Return();
    PlayFor(0.1);
    // Leaving the detail also has to remove the stage, or each chosen ship would leave one behind.
    EXPECT_THAT(world.GetScenes().FindAll<ShipyardManager>(), IsEmpty());
}

TEST_F(ShipyardUITest, TheShipIsInThePictureFromBowToSternWhateverTheWindowsShape) {
    auto& screen = Open(Produce, EShipType::EDestroyer);
    Choose(screen, 0);
    const ShipyardManager& stage = *world.GetScenes().FindFirst<ShipyardManager>();
    const auto& ship = stage.GetObject().GetInChildren<AvatarProcessorInterface>()->GetTransform();
    const auto& camera = *stage.GetObject().GetInChildren<Engine::Camera>();
    for (const auto& [width, height] : {std::pair(1280, 720), {1024, 768}}) {
        world.Service<Engine::Device>().screen.Resize(width, height);
        PlayFor(0.2);
        // The ship's ends lie one radius before and behind its middle along its own z axis. A
        // viewport position between 0 and 1 is inside the picture.
        for (const float end : {-1.0f, 1.0f}) {
            const float x = camera.WorldToViewportPoint(ship.ToWorld({0, 0, end * stage.ShipRadius()})).x;
            EXPECT_TRUE(x > 0 && x < 1) << "at " << x << " of " << width;
        }
    }
}

TEST_F(ShipyardUITest, DismissesShips) {
    GiveShips({{201, 50}});
    auto& screen = Open(Produce, EShipType::EDestroyer);
    Choose(screen, 0);
    const auto before = Owned(201);
    const auto& dialog = Find<ShipDissmissView>(screen, "dismissal");
    // The 0 has to come first, because before is not taken again between the rounds: 0 ships go,
    // then 8. Dismissing none only closes the dialog.
    for (const int count : {0, 8}) {
        dialog.GetObject().SetActive(true);
        AmountOf(dialog.GetObject()).SetValue(float(count));
        Press(screen, "dismiss");
        EXPECT_FALSE(dialog.GetObject().IsActive());
        EXPECT_EQ(Owned(201), before - count);
    }

    dialog.GetObject().SetActive(true);
    // An opened dialog starts at 0 and does not offer the 8 from the last time. News of ships must
    // not change the amount while it is open.
    EXPECT_EQ(AmountOf(dialog.GetObject()).Value(), 0);
    AmountOf(dialog.GetObject()).SetValue(3);
    GiveShips({{201, 5}});
    EXPECT_EQ(AmountOf(dialog.GetObject()).Value(), 3);
}

TEST_F(ShipyardUITest, TheHighestLevelEndsAtTheFirstThatCannotBeBuilt) {
    const auto highest = [](int type, bool atLeastLv1 = false) {
        return ShipyardTools::GetMaxProducibleShipId(EShipType(type), atLeastLv1);
    };
    // The search climbs from level 1 and stops at the first ship that cannot be built. With the
    // research done, the yard's level sets the end: 203 at level 3 and 202 at level 2.
    EXPECT_EQ(highest(2), 201);  // level 2 needs research
    Research();
    EXPECT_EQ(highest(2), 203);
    SetLevel(YardSpace, 2);
    EXPECT_EQ(highest(2), 202);
    // Without any ship to build the answer is 0, unless the caller asks for at least level 1.
    EXPECT_EQ(highest(9), 0);
    EXPECT_EQ(highest(9, true), 901);
}

TEST_F(ShipyardUITest, CountsTheShipsAtHomeAndAway) {
    GiveShips({{305, 3}, {405, 12}});
    Standin::MoveShips(OnServer(), {{405, 2}}, EArmyState::eIdle, EArmyState::eDamaged);
    PlayFor(0.3);
    Windows().Show(UIName::ShipDistributedUI);
    // Maps the position of each amount on the screen to its number and leaves out zeros, so at()
    // throws if an expected amount is missing.
    const auto shown = [](const Engine::SceneObject& screen) {
        std::map<int, std::int64_t> counts;
        const auto texts = screen.GetAllInChildren<AmountText>();
        for (int i = 0; i < std::ssize(texts); ++i)
            if (texts[std::size_t(i)]->Amount() > 0) counts[i] = texts[std::size_t(i)]->Amount();
        return counts;
    };
    auto& screen = Await(UIName::ShipDistributedUI);
    // Of the 12 ships given, 2 were damaged and no longer count as idle, which leaves 10.
    EXPECT_EQ(shown(screen).at(4), 10);
    EXPECT_EQ(shown(screen).at(19), 3);
    GiveShips({{305, 1}});
    EXPECT_EQ(shown(screen).at(19), 4);

    Windows().Hide(UIName::ShipDistributedUI);
    Windows().Show(UIName::ShipDistributedUI, Engine::MakeData(std::map{std::pair(202, 7)}));
    PlayFor(0.3);
    GiveShips({{305, 1}});
    // With counts handed over, the window shows these alone, and the news of another ship 305 does
    // not add to them.
    EXPECT_THAT(shown(screen), ElementsAre(std::pair(6, 7)));
}

}  // namespace
