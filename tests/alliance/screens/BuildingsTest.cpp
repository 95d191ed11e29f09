/*
 * Tests the windows in which an alliance chooses, builds and watches its buildings, towers,
 * facilities and wonders, and the window with its news. The fixture founds the player's own
 * alliance, the Gulls, before each test. Buildings are mostly put up directly on the server with
 * Raise, after which the client has to follow in its open windows; bases are made known to the
 * client by notifications that TellOfBase assembles from text. The tests then read names, counters
 * and hints from the widgets, and one of them listens on the server to see which building requests
 * got through.
 */
#include "alliance/buildings/GuildBuildingListInitData.h"
#include "alliance/buildings/GuildBuildingSystem.h"
#include "alliance/screens/AllianceWindowsClient.h"
#include "alliance/screens/buildings/AllianceTowerRow.h"
#include "alliance/screens/buildings/AllianceTowerTab.h"
#include "alliance/screens/buildings/GuildBuildingBuildItem.h"
#include "alliance/screens/buildings/SpaceItem.h"
#include "alliance/screens/buildings/SpecialTab.h"
#include "alliance/screens/buildings/WonderTab.h"
#include "engine/ui/Toggle.h"
#include "events_and_quests/activities/ActivitySystem.h"
#include "player/system/AttributeType.h"
#include "social/Records.h"
#include "tables/world/WorldBuildingSettings.h"
#include "tools/standin/rules/alliance/Buildings.h"
#include "tools/standin/rules/world/Kingdom.h"

namespace Standin {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::Not;

class AllianceBuildings : public AllianceWindowsClient {
protected:
    static constexpr int Fort = 100001, Warehouse = 100002, AttackTower = 100005;

    void SetUp() override {
        AllianceWindowsClient::SetUp();
        FoundOwn();
    }
    // The result is dereferenced without a check, which relies on SetUp having founded the
    // alliance.
    Alliance& Gulls() { return *AllianceOf(OnServer()); }
    // Puts a building on the server's map without a request from the client, so the windows learn
    // of it as news. The hit points are capped at the maximum of the table row: the default of
    // 1,000,000 gives a fort its full 50,000, while 100 leaves a tower damaged. The search for a
    // free place runs anew on each call, so repeated calls can fill the territory.
    MapBuilding& Raise(int buildingId, int hitPoints = 1'000'000) {
        const auto& row = *TableManager::WorldBuildingSettings::Get(buildingId);
        const Square place = Kingdom::Of(server).FreePlaceNear({215, 200, row.Size});
        MapBuilding& building = Territory::Erect(Gulls(), row, place.x, place.y);
        Territory::Mend(server, building, std::min(hitPoints, row.HP));
        Settle();
        return building;
    }
    // Without an area size the list is not tied to a base; with one, the size decides which
    // facilities can be chosen.
    Engine::SceneObject& OpenList(EWorldBuildingType type, std::optional<int> areaSize = {}) {
        const auto data = std::make_shared<GuildBuildingListInitData>();
        data->buildingType = type;
        data->areaSize = areaSize;
        return Open(UIName::GuildBuildingListUI, data);
    }
    /// The kind that the player has chosen; empty without one.
    static std::string Chosen(const Engine::SceneObject& window) {
        for (const auto* const item : window.GetAllInChildren<GuildBuildingBuildItem>())
            if (item->itemToggle->IsOn()) return Text(item->GetObject(), "nameText");
        return "";
    }
    /// Tells the player of a strategic base.
    void TellOfBase(const std::string& fields) {
        // The fields are parsed by name, so they need the message's own spelling, such as
        // posiyionX. What is left out stays unset, which is how a base without a building is
        // described.
        Hear(*Social::Parsed<Wire::MSG_GS2CL_ADD_STRATEGIC_BASE_NOTIFY>("space { " + fields + " }"));
    }
};

TEST_F(AllianceBuildings, ListsWhatCanBeBuiltAndKeepsTheChoice) {
    const auto& window = OpenList(EWorldBuildingType::eBASIC);
    EXPECT_EQ(Chosen(window), "Alliance fort");
    Raise(Fort);
    EXPECT_EQ(Chosen(window), "Alliance warehouse") << "the fort stands";
    Find<Engine::Toggle>(window, "basic3").SetOn(true);
    const std::string choice = Chosen(window);
    // News of another building makes the list refresh, and that must not throw away what the
    // player has picked. The choice moved before only because the fort itself could no longer be
    // built.
    Raise(AttackTower);
    EXPECT_EQ(Chosen(window), choice);
    Tap(window, "pointBtn");
    EXPECT_EQ(LastHint(), "Your alliance does not have enough points.");
    EXPECT_TRUE(IsShown(UIName::GuildBuildingListUI));

    OpenList(EWorldBuildingType::eTOWER);
    EXPECT_EQ(Chosen(window), "Attack tower");
    EXPECT_TRUE(IsSeen(window, "pointBtn"));
    // One attack tower stands already, so this is the price of a second one. No tower of the other
    // kind stands, and its price must differ.
    const std::string second = Text(window, "guildPointCostText");
    Find<Engine::Toggle>(window, "tower2").SetOn(true);
    EXPECT_NE(Text(window, "guildPointCostText"), second) << "the first of a kind is cheaper";
    OpenList(EWorldBuildingType::eSTRATEGIC, 3);
    EXPECT_EQ(Chosen(window), "") << "the base is too large for it";
    EXPECT_FALSE(IsSeen(window, "pointBtn"));
    EXPECT_FALSE(Find<Engine::Button>(window, "diagramBtn").IsInteractable());
}

TEST_F(AllianceBuildings, ShowsTheStateOfWhatStands) {
    const auto& window = Open(UIName::GuildBuildingUI);
    EXPECT_THAT(Names(window, "buildingHpText").size(), 0);
    Raise(Fort);
    EXPECT_THAT(Names(window, "buildingHpText"), ElementsAre("50,000/50,000"));
    EXPECT_TRUE(IsSeen(window, "positionText"));

    Raise(AttackTower, 100);
    Find<Engine::Toggle>(window, "allianceTowerToggle").SetOn(true);
    Settle();
    // The three counters belong to the three kinds of towers, with the attack tower last. At 100
    // hit points it counts as being repaired and not yet as built, hence the "0/" below.
    EXPECT_THAT(Names(window, "fixingCountText"), ElementsAre("0", "0", "1"));
    EXPECT_THAT(Text(window, "builtTowerCount"), testing::StartsWith("0/"));
    // Opens the list of each kind in turn and goes back again; just the attack tower has an entry,
    // the other lists must be empty.
    for (auto* const kind : window.GetAllInChildren<AllianceTowerRow>()) {
        kind->OnListClick();
        world.Step();
        const bool isAttack = Text(kind->GetObject(), "titleText") == "Attack tower";
        EXPECT_EQ(Names(window, "indexText").size(), isAttack ? 1 : 0);
        Tap(window, "back");
        EXPECT_FALSE(IsSeen(window, "towerListPanel"));
    }
    // The defeat moves the same tower from the repaired to the burning ones.
    Territory::Defeat(*Territory::FindBuilding(Gulls(), AttackTower), *FindAlliance(server, terns));
    Settle();
    EXPECT_THAT(Names(window, "breakingCountText"), ElementsAre("0", "0", "1")) << "it burns down";
}

TEST_F(AllianceBuildings, FoldsTheRanksOfFacilities) {
    const auto& window = Open(UIName::GuildBuildingUI);
    Find<Engine::Toggle>(window, "wonderToggle").SetOn(true);
    Settle();
    EXPECT_EQ(Text(window, "builtCount"), "0/5");
    EXPECT_THAT(Names(window, "buildingName"), Contains("Radar station"));
    Tap(window, "upBtn");
    EXPECT_THAT(Names(window, "buildingName"), Not(Contains("Radar station")));
    Tap(window, "downBtn");
    EXPECT_THAT(Names(window, "buildingName"), Contains("Radar station"));
}

// The bases are told with x from 10 to 40, and the list must not keep that order: the one at 10,
// which carries the Radar station of the Terns, comes last.
TEST_F(AllianceBuildings, ListsTheBasesThatCanBeBuiltOnFirst) {
    const std::string own = std::to_string(gulls), others = std::to_string(terns);
    TellOfBase("kingdomId: 1 posiyionX: 10 posiyionY: 10 type: 6 buildingId: 100011 guildshortName: \"TRN\" guildId: " +
               others);
    TellOfBase("kingdomId: 1 posiyionX: 20 posiyionY: 10 type: 6 buildingId: 100012 guildId: " + own);
    TellOfBase("kingdomId: 1 posiyionX: 30 posiyionY: 10 type: 6 guildshortName: \"TRN\" guildId: " + others);
    TellOfBase("kingdomId: 1 posiyionX: 40 posiyionY: 10 type: 6 guildId: " + own);
    const auto& window = Open(UIName::GuildBuildingUI);
    Find<Engine::Toggle>(window, "wonderToggle").SetOn(true);
    window.GetInChildren<WonderTab>()->OnBuildClick();
    Settle();
    std::vector<std::string> names;
    for (const auto* const base : window.GetAllInChildren<SpaceItem>())
        names.push_back(Text(base->GetObject(), "buildingName"));
    EXPECT_THAT(names, ElementsAre("Free base", "", "Dry dock", "[TRN]Radar station"));
    const auto& last = window.GetAllInChildren<SpaceItem>().back()->GetObject();
    EXPECT_EQ(Text(last, "stateText"), "Held by others");
}

TEST_F(AllianceBuildings, AFacilityGoesUpOnTheBaseThatWasTappedOnceItsRankIsResearched) {
    // The means are there from the start, so that the first refusal is about the research.
    ChangeAllianceFunds(Gulls(), 0, 100'000);
    Settle();
    std::vector<std::pair<int, int>> places;
    // The callback writes into a local vector by reference, so it has to be taken off the server
    // before the test ends.
    server.onResult = [&places](const Protocol::Object& request, EErrorCode) {
        if (const auto* const build = dynamic_cast<const Wire::MSG_CL2GS_CONSTRUCT_GUILD_BUILDING_REQUEST*>(&request))
            places.emplace_back(build->positionX, build->positionY);
    };
    const auto data = std::make_shared<GuildBuildingListInitData>();
    data->buildingType = EWorldBuildingType::eSTRATEGIC;
    data->areaSize = 2;
    // The place of the tapped base travels with the window's data: x 20 and y 10 must come out
    // unchanged in the request further down.
    data->position = WorldMapPosition(1, 20, 10);
    const auto& window = Open(UIName::GuildBuildingListUI, data);
    Tap(window, "diagramBtn");
    EXPECT_EQ(LastHint(), "Research “Strongholds” further first.");
    Await(UIName::GuildUI);
    // The client stops by itself and shows where to go; no building request has had a result on
    // the server.
    EXPECT_THAT(places, testing::IsEmpty());

    Wire::MSG_GS2CL_GUILD_TECH_CHANGED_NOTIFY research;
    research.tech = std::make_shared<Wire::GuildTechInfo>();
    research.tech->techId = 300005;
    research.tech->level = 2;  // counts half without its tower
    Hear(research);
    Settle();
    Open(UIName::GuildBuildingListUI, data);
    Tap(window, "diagramBtn");
    EXPECT_THAT(places, ElementsAre(std::pair(20, 10)));
    EXPECT_FALSE(IsShown(UIName::GuildBuildingListUI));
    server.onResult = nullptr;
}

TEST_F(AllianceBuildings, RefusesOneTowerTooMany) {
    // With enough gold at hand, the later tap on the gold button can fail only for the number of
    // towers.
    Own(GoldItem, 100'000);
    int most = 0;
    ASSERT_TRUE(Get<PlayerSystem>().GetAttributeValue(AttributeType::MaxGuildTowerAdd, most));
    // The limit is taken from the player's attributes instead of being written down here, and
    // Raise fills it up exactly, so the next tower is the one too many.
    for (int towers = 0; towers < most; ++towers) Raise(AttackTower);
    const auto& window = Open(UIName::GuildBuildingUI);
    Find<Engine::Toggle>(window, "allianceTowerToggle").SetOn(true);
    Settle();
    EXPECT_EQ(Text(window, "builtTowerCount"), std::to_string(most) + "/" + std::to_string(most));
    window.GetInChildren<AllianceTowerTab>()->OnBuildClick();
    const std::string reason = "Your alliance cannot have more towers. Research “Watchtowers” first.";
    EXPECT_EQ(LastHint(), reason);

    const auto& list = OpenList(EWorldBuildingType::eTOWER);
    EXPECT_EQ(Text(list, "countText"), std::to_string(most));
    // Waits for the first hint to vanish. The same text is expected again, and a hint left over
    // from before would let the check pass without a new refusal.
    for (int time = 0; time < 100 && !LastHint().empty(); ++time) Pass(1);
    Tap(list, "goldBtn");
    EXPECT_EQ(LastHint(), reason);
    EXPECT_TRUE(IsShown(UIName::GuildBuildingListUI));
}

TEST_F(AllianceBuildings, WondersNeedTheirContestAndAFort) {
    auto& contests = Get<ActivitySystem>();
    // Moves the clock in steps of six hours until no contest is running. The bound ends the loop
    // after at most 67 steps, or 402 hours, if the state never changes.
    for (int hours = 0; contests.IsDuringWonderActivity() && hours < 400; hours += 6) Pass(6 * 3600, 3600);
    const auto& window = Open(UIName::GuildBuildingUI);
    Find<Engine::Toggle>(window, "specialToggle").SetOn(true);
    Settle();
    EXPECT_FALSE(Find<Engine::Button>(window, "buildButton").IsInteractable());
    // Calls the tab directly, since the button is not interactable and the reason is still to be
    // checked.
    window.GetInChildren<SpecialTab>()->OnBuildClick();
    EXPECT_EQ(LastHint(), "This event is over.");

    for (int hours = 0; !contests.IsDuringWonderActivity() && hours < 400; hours += 6) Pass(6 * 3600, 3600);
    window.GetInChildren<SpecialTab>()->Refresh();
    Tap(window, "buildButton");
    EXPECT_EQ(LastHint(), "Your alliance needs a fort first.");
    EXPECT_FALSE(Find<Engine::Button>(window, "buildButton").IsInteractable());
    // The fort alone has to bring the button back; unlike after the start of the contest, nothing
    // calls Refresh here.
    Raise(Fort);
    EXPECT_TRUE(Find<Engine::Button>(window, "buildButton").IsInteractable());
}

TEST_F(AllianceBuildings, TheNewsBeginWithTheNewest) {
    // Accounts 100 to 119 join one after the other, so the entry of 119 is the newest and must be
    // among the lines shown on opening.
    for (int account = 100; account < 120; ++account) AdmitToAlliance(Gulls(), server.PlayerOf(account));
    Settle();
    const auto& window = Open(UIName::GuildTrendUI);
    const std::string newest = ProfileOf(server.PlayerOf(119)).Name;
    EXPECT_THAT(Names(window, "MessageText"), Contains(newest + " joined the alliance."));
    EXPECT_FALSE(IsSeen(window, "NothingObj"));
}

}  // namespace
}  // namespace Standin
