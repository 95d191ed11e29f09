/*
 * Checks the windows about moving troops: the panel over a focused march, its detail window and
 * the troop list of a port. Marches are built from notices, while the player's own troops and
 * their jobs are put straight into FleetSystem and ScheduleSystem; the troop id, 5 by default,
 * ties the three together. Tests then tap buttons or send events through the event bus and read
 * what the windows show. A last test uses the real map screen, since it needs a camera to follow
 * the coordinates.
 */
#include "base/scene/buildings/BuildingSpace.h"
#include "base/scene/buildings/CurrentFocusSpace.h"
#include "captains/screens/captain/CaptainIconUI.h"
#include "events/catalogue/WorldMapEvents.h"
#include "items/SpeedUpItemUiInitData.h"
#include "jobs/schedules/ScheduleSystem.h"
#include "protocol/messages/HomeBase.h"
#include "ships/screens/shipyard/ShipInfoView.h"
#include "tables/items/ItemTypes.h"
#include "ui/windows/UIRootHandler.h"
#include "world/MapScreen.h"
#include "world/fleets/FleetEvents.h"
#include "world/fleets/FleetSystem.h"
#include "world/marches/March.h"
#include "world/marches/MarchEvents.h"
#include "world/screens/tiles/TileWindowsClient.h"
#include "world/screens/troops/FocusTroopProgress.h"
#include "world/screens/troops/TroopDetailUI.h"
#include "world/screens/troops/TroopFocusUI.h"

namespace Standin {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class TroopWindowsTest : public TileWindowsClient {
protected:
    using Relation = March::MarchRelation;

    // Builds a march whose single sub-troop belongs to the given player; an empty name leaves the
    // march without sub-troops, as when its crew is not known. The ship count is ten times the id,
    // so that the march shown can be told from its amount: march 2 has 20 ships.
    static std::shared_ptr<March> MarchOf(std::uint64_t id, const std::string& player, Relation relation,
                                          int troopId = 5) {
        auto notice = MapNotices::Troop(id, {1, 500, 700}, {1, 512, 718}, 60);
        if (!player.empty()) {
            auto& troop = *notice.subTroops.emplace_back(std::make_shared<Wire::AreaTroopInfo>());
            troop.playerName = player;
            troop.troopId = troopId;
            troop.member = std::make_shared<Wire::TroopMemberInfo>();
            auto& ships = *troop.member->fleet.emplace_back(std::make_shared<Wire::ShipInfo>());
            ships.nShipId = 201;
            ships.nCount = 10 * int(id);
        }
        return std::make_shared<March>(notice, relation, 1);
    }
    // Stores a troop of the player in the client. A second call with the same id updates that
    // troop, which is how tests change its type or status beneath an open panel.
    static void Keep(ETroopType type, ETroopStatus status, int id = 5) {
        Wire::TroopInfo troop;
        troop.id = id;
        troop.type = type;
        troop.status = status;
        troop.member = std::make_shared<Wire::TroopMemberInfo>();
        auto& ships = *troop.member->fleet.emplace_back(std::make_shared<Wire::ShipInfo>());
        ships.nShipId = 201;
        ships.nCount = 10;
        Get<FleetSystem>().TroopGroupInst().UpdateTroop(id, troop);
    }
    // Adds a job of 600 seconds that starts now. In the calls here the state begins with a troop
    // id, by which the windows find the job of a troop.
    static void KeepJob(int uid, EScheduleType type, std::vector<std::int32_t> state) {
        const auto job = std::make_shared<Wire::ScheduleInfo>();
        job->uId = uid;
        job->type = type;
        job->state.assign(state.begin(), state.end());
        job->startTimeOffset = MapNotices::Now();
        job->duration = 600;
        Get<ScheduleSystem>().AddOrUpdateSchedule(job);
    }
    const Engine::SceneObject& Focus(const std::shared_ptr<March>& march) {
        // Destroys a panel left from an earlier march, so that each call opens one with its own
        // data.
        AllWindows().DestroyUI(UIName::TroopUI);
        return Open(UIName::TroopUI, std::make_shared<TroopFocusUI::TroopFocusInitData>(march));
    }
    // Sends the event and steps twice, so that the listeners and the windows they change are done
    // before the test reads them.
    template <class Event>
    void Announce(Event event) {
        CommonUtility::EventSystem::EventSystem::Instance().SendEvent(std::move(event));
        world.Step(0.05);
        world.Step(0.05);
    }
};

TEST_F(TroopWindowsTest, TheButtonsFitTheMarch) {
    using enum ETroopType;
    using Status = ETroopStatus;
    struct Case {
        Relation relation;
        ETroopType type;
        ETroopStatus status;
        const char* buttons;
    };
    // Each march carries the player's own name and troop 5, even the enemy's, so the relation must
    // decide and not the name. A troop on its way back cannot be returned again, and a scout or a
    // transport has no ship information to show. For a march of the alliance nothing but
    // information may be offered, and for an enemy's nothing.
    for (const Case& c : {Case{Relation::Self, eATTACK_PLAYER, Status::eAPPROACHING, "return information speed"},
                          {Relation::Self, eATTACK_PLAYER, Status::eRETURNING, "information speed"},
                          {Relation::Self, eSCOUT, Status::eAPPROACHING, "return speed"},
                          {Relation::Self, eTRANSPORT_RESOURCE, Status::eRETURNING, "speed"},
                          {Relation::Guild, eRALLY, Status::eAPPROACHING, "information"},
                          {Relation::Guild, eSCOUT, Status::eAPPROACHING, ""},
                          {Relation::Enemy, eATTACK_PLAYER, Status::eAPPROACHING, ""}}) {
        Keep(c.type, c.status);
        const Engine::SceneObject& panel = Focus(MarchOf(61, SelfName(), c.relation));
        // Joins the words of the visible buttons in a fixed order, so that one comparison covers
        // both missing and surplus buttons.
        std::string buttons;
        for (const auto& [name, text] :
             {std::pair("ReturnButton", "return"), {"InformationButton", "information"}, {"SpeedUpButton", "speed"}})
            if (IsSeen(panel, name)) buttons.append(buttons.empty() ? "" : " ").append(text);
        EXPECT_EQ(buttons, c.buttons) << int(c.relation) << ' ' << int(c.type) << ' ' << int(c.status);
    }
}

TEST_F(TroopWindowsTest, ThePanelFollowsItsMarchAndSendsItHome) {
    Keep(ETroopType::eATTACK_PLAYER, ETroopStatus::eAPPROACHING);
    const Engine::SceneObject& panel = Focus(MarchOf(61, SelfName(), Relation::Self));
    EXPECT_NE(Text(panel, "CountDownText"), "00:00:00");
    // Recalling works on the job of the troop. Troop 5 is known here but has no job yet, so no
    // item window may open.
    Tap(panel, "ReturnButton");
    EXPECT_FALSE(IsShown(UIName::SpeedUpItemUseUI)) << "nobody knows its job";
    KeepJob(900, EScheduleType::eTroop, {5, 7});
    // The panel stays open while the type of troop 5 changes, so it has to look the troop up at
    // each tap: an attack is recalled with one item from store 9, a rally with another from store
    // 10.
    for (const auto& [type, item, store] : {std::tuple(ETroopType::eATTACK_PLAYER, EItemType::eRECALL_TROOP, 9),
                                            {ETroopType::eRALLY_ATTACK_PLAYER, EItemType::eRECALL_RALLY, 10}}) {
        Keep(type, ETroopStatus::eAPPROACHING);
        Tap(panel, "ReturnButton");
        ASSERT_TRUE(IsShown(UIName::SpeedUpItemUseUI));
        const auto data =
            std::dynamic_pointer_cast<SpeedUpItemUiInitData>(AllWindows().GetUI(UIName::SpeedUpItemUseUI)->InitData());
        EXPECT_EQ(std::tuple(data->scheduleID, data->itemType, data->storeNumber), std::tuple(900, item, store));
        AllWindows().DestroyUI(UIName::SpeedUpItemUseUI);
    }
    Tap(panel, "SpeedUpButton");
    ASSERT_TRUE(IsShown(UIName::SpeedUpItemUseUI));
    const auto& hurry =
        Engine::TakeData<SpeedUpItemUiInitData>(AllWindows().GetUI(UIName::SpeedUpItemUseUI)->InitData());
    // Speeding up uses the same window and the same job, and store 8 sets it apart from the two
    // recalls.
    EXPECT_EQ(std::pair(hurry.scheduleID, hurry.storeNumber), std::pair(900, 8));
    AllWindows().DestroyUI(UIName::SpeedUpItemUseUI);
    int questions = 0;
    // Counts the questions about captains among all requests the server handles. The handler
    // refers to a local variable and is therefore taken off again once the count has been checked.
    server.onResult = [&questions](const Protocol::Object& request, EErrorCode) {
        questions += dynamic_cast<const Wire::MSG_CL2GS_QUERY_AREA_TROOP_CAPTAIN_REQUEST*>(&request) != nullptr;
    };
    Tap(panel, "InformationButton");
    ASSERT_TRUE(IsShown(UIName::TroopDetailUI));
    EXPECT_EQ(questions, 1) << "who leads the ships";
    server.onResult = nullptr;
    EXPECT_EQ(
        Engine::TakeData<TroopDetailUI::TroopDetailInitData>(AllWindows().GetUI(UIName::TroopDetailUI)->InitData())
            .AreaObjectId,
        61u);
    AllWindows().DestroyUI(UIName::TroopDetailUI);

    // News about march 62 must not touch a panel that shows march 61.
    Announce(MarchUpdateEvent::Allocate(MarchOf(62, "Ann", Relation::Enemy)));
    EXPECT_EQ(Text(panel, "TroopName"), SelfName());
    // The same march is announced again, now without sub-troops and as an enemy's, so the name and
    // the button from before must go.
    Announce(MarchUpdateEvent::Allocate(MarchOf(61, "", Relation::Enemy)));
    EXPECT_EQ(Text(panel, "TroopName"), "") << "its troops are unknown for now";
    EXPECT_FALSE(IsSeen(panel, "SpeedUpButton"));
}

TEST_F(TroopWindowsTest, ThePanelClosesAfterItsAnimationAndOpensWhole) {
    // The recorders are set up before the panel opens and keep filling, so the same two lists
    // serve for the whole test.
    const auto &closings = Record<TroopFocusUICloseEvent>(), &releases = Record<WorldMapCameraCancelFollowEvent>();
    const Engine::SceneObject& panel = Focus(MarchOf(61, "Ann", Relation::Enemy));
    Tap(panel, "Close");
    // Closing takes time; half a second in small steps lets the animation run out before the
    // events are counted.
    world.Skip(0.5, 0.05);
    EXPECT_EQ(closings.size(), 1u);
    EXPECT_EQ(releases.size(), 1u) << "the camera lets go of it";
    Focus(MarchOf(62, "Ann", Relation::Enemy));
    // The same wait after reopening would bring to light a second close event from an animation
    // still running. A scale of 1 shows the panel at full size.
    world.Skip(0.5, 0.05);
    EXPECT_EQ(closings.size(), 1u);
    EXPECT_FLOAT_EQ(Find<Engine::Transform>(panel, "panel").LocalScale().x, 1);
}

TEST_F(TroopWindowsTest, TheDetailsAreThoseOfTheLastMarch) {
    const auto open = [&](std::uint64_t id, const std::string& player) -> const Engine::SceneObject& {
        // The server keeps silent about the captains, so the only answers are those the test sends
        // itself, in the order it wants. The fault is laid anew for each opening.
        server.Spoil(Wire::MSG_CL2GS_QUERY_AREA_TROOP_CAPTAIN_REQUEST::Schema.messageId, Fault::Silent);
        AllWindows().DestroyUI(UIName::TroopDetailUI);
        AllWindows().Show(UIName::TroopDetailUI, std::make_shared<TroopDetailUI::TroopDetailInitData>(
                                                     id, MarchOf(id, player, Relation::Enemy)->TroopList));
        EXPECT_TRUE(world.PumpUntil([] { return IsShown(UIName::TroopDetailUI); }));
        world.Step(0.1);
        return AllWindows().GetUI(UIName::TroopDetailUI)->GetObject();
    };
    // Sends the answer about a march as an event with as many captains as asked for, numbered from
    // 1.
    const auto answer = [&](std::uint64_t id, const std::string& player, int captains) {
        std::vector<std::shared_ptr<Wire::AreaTroopCaptainInfo>> list;
        for (int captain = 1; captain <= captains; ++captain) {
            auto& entry = *list.emplace_back(std::make_shared<Wire::AreaTroopCaptainInfo>());
            entry.playerName = player;
            entry.id = captain;
            entry.level = entry.quality = 1;
        }
        Announce(TroopCaptainDetailEvent::Allocate(id, list));
    };
    open(1, "Bob");
    const Engine::SceneObject& window = open(2, "Ann");
    EXPECT_EQ(Text(window, "PlayerNameText"), "Ann");
    // March 2 has 10 * 2 ships; a 10 here would belong to the first march.
    EXPECT_EQ(Text(window, "AmountText"), "20");
    // The late answer has 4 captains and the right one 3, so icons from the wrong march could not
    // go unnoticed.
    answer(1, "Ann", 4);
    EXPECT_THAT(window.GetAllInChildren<CaptainIconUI>(), IsEmpty()) << "this was about the march before";
    // The same answer comes twice and must replace the icons: 3 in the end, not 6.
    for (int times = 0; times < 2; ++times) answer(2, "Ann", 3);
    EXPECT_EQ(window.GetAllInChildren<CaptainIconUI>().size(), 3u);
}

TEST_F(TroopWindowsTest, ThePortListsEachTroopThatIsOut) {
    Keep(ETroopType::eRALLY, ETroopStatus::eARRIVED, 5);
    Keep(ETroopType::eSCOUT, ETroopStatus::eAPPROACHING, 6);
    KeepJob(900, EScheduleType::eRally, {5, 7});
    Engine::SceneObject& object = Engine::SceneObject::Create("Space");
    object.SetActive(false);
    auto& space = object.Add<BuildingSpace>();
    space._spaceId = 1;
    const Engine::SceneObject& ring =
        Open(UIName::BuildingFocusUI,
             std::make_shared<FocusUiShowData>(std::make_shared<CurrentFocusSpace>(CurrentFocusSpace{space})));
    Engine::SceneObject& list = Find<Engine::Transform>(ring, "focusTroopListGo").GetObject();
    list.SetActive(true);
    const auto texts = [&] {
        // Reads the rows anew at each call, since they are rebuilt as troops come and go.
        std::vector<std::string> names;
        for (const auto* const row : ring.GetAllInChildren<FocusTroopProgress>())
            names.push_back(Text(row->GetObject(), "_nameLanguageSwitcher"));
        return names;
    };
    EXPECT_THAT(texts(), ElementsAre("Waiting in a rally", "Sailing to scout"));
    // Opens the details of the first row. Keep gives a troop one kind of ship, so there must be
    // exactly one view, also when the details are opened a second time.
    const auto showDetails = [&] {
        ring.GetInChildren<FocusTroopProgress>()->OnButtonClick();
        EXPECT_TRUE(IsSeen(ring, "detail"));
        EXPECT_EQ(ring.GetAllInChildren<ShipInfoView>().size(), 1u);
    };
    Keep(ETroopType::eSCOUT, ETroopStatus::eRETURNING, 7);
    KeepJob(901, EScheduleType::eTroop, {7});
    // No event is sent for the new troop; the open list has to notice it by itself within this
    // step.
    world.Step(0.1);
    EXPECT_EQ(texts().size(), 3u) << "one more has set out";
    // The job lasts 10 minutes, so the row may read 00:10:00 or a little less, such as 00:09:59.
    // Neither an hour nor less than a minute would match.
    EXPECT_THAT(Text(ring.GetInChildren<FocusTroopProgress>()->GetObject(), "_timeText"),
                testing::ContainsRegex("^00:(10|0[1-9]):"));
    showDetails();
    list.SetActive(false);
    list.SetActive(true);
    EXPECT_FALSE(IsSeen(ring, "detail")) << "it opens with the list alone";
    showDetails();
    // All three troops are gone but the event names only number 6, so the list must go by what
    // FleetSystem still holds and not just drop one row.
    for (const int id : {5, 6, 7}) Get<FleetSystem>().TroopGroupInst().RemoveTroop(id);
    Announce(TroopRemovedEvent::Allocate(6));
    EXPECT_THAT(texts(), IsEmpty());
    EXPECT_TRUE(IsSeen(ring, "_emptyHintGo"));
    EXPECT_FALSE(IsSeen(ring, "detail")) << "this troop is home";
}

/// Where the map lies behind the panel.
class TroopPanelOverTheMap : public MapScreen {};

TEST_F(TroopPanelOverTheMap, TheCoordinatesLeadToTheMarchsGoal) {
    ASSERT_NO_FATAL_FAILURE(EnterMap());
    // The goal lies 9 and 5 tiles from home, where the march starts, so a camera that looks at the
    // start cannot pass for one that looks at the goal.
    const WorldMapPosition home = Home(), goal(home.k, home.x + 9, home.y + 5);
    const auto march =
        std::make_shared<March>(MapNotices::Troop(61, home, goal, 60), March::MarchRelation::Enemy, home.k);
    Windows().Show(UIName::TroopUI, std::make_shared<TroopFocusUI::TroopFocusInitData>(march));
    ASSERT_TRUE(PlayUntil([] { return IsShown(UIName::TroopUI); }));
    Window(UIName::TroopUI).Get<TroopFocusUI>()->OnClickCoordinate();
    PlayFor(2);
    EXPECT_TRUE(LooksAt(goal, 1));
    EXPECT_FALSE(IsShown(UIName::TroopUI));
}

}  // namespace
}  // namespace Standin
