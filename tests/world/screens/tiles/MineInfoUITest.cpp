/*
 * Checks the window of a small resource field: its buttons for different gatherers, the orders and
 * data that leave it, and the amounts that run with the clock. Field writes the field under object
 * id 61 into the map, with at most one gatherer, and writing it again changes what an open window
 * shows. The tests then tap buttons or move the time, and read the texts afterwards.
 */
#include "world/screens/tiles/MineInfoUI.h"

#include "events/properties/PropertyKey.h"
#include "events/properties/PropertyManager.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "world/fleets/FleetBattleInitData.h"
#include "world/screens/tiles/TileWindowsClient.h"

namespace Standin {
namespace {

using testing::ElementsAre;

class MineInfoUITest : public TileWindowsClient {
protected:
    /// Two of each second go into the hold.
    static TileInfo* Field(const std::string& gatherer, int guildId = 0) {
        auto field = MapNotices::Field(61, 512, 718);
        field.amount = 1000;
        field.guildPackId = guildId;
        // The count and the list of miners have to agree: an empty name gives 0 and no entry, any
        // other name gives one.
        field.minerCount = gatherer.empty() ? 0 : 1;
        if (!gatherer.empty()) {
            Wire::MinerInfo& miner = *field.miners.emplace_back(std::make_shared<Wire::MinerInfo>());
            miner.name = gatherer;
            miner.startTimeOffset = MapNotices::Now();
            miner.speed = 2;
            // At a speed of 2 the hold of 400 is full after 200 seconds, so a step of 100 seconds
            // stops halfway.
            miner.maxDuration = miner.max_amount = 400;
        }
        return Map().SetResourceTileInfoToMapData(field, true, 1);
    }
    const Engine::SceneObject& OpenField(TileInfo* tile) { return OpenTile(UIName::MineInfoUI, tile); }
};

TEST_F(MineInfoUITest, OffersWhatFitsTheGatherer) {
    const int own = FoundOwnAlliance();
    const Engine::SceneObject& window = OpenField(Field(""));
    EXPECT_THAT(Buttons(window), ElementsAre("Gather"));
    EXPECT_EQ(Text(window, "playerInfoText"), "Nobody is gathering here.");
    Field(SelfName());
    EXPECT_THAT(Buttons(window), ElementsAre("Your fleet", "Call back"));
    // A gatherer from the own alliance can't be scouted or attacked, which leaves the profile. The
    // same name without the alliance brings both back.
    Field("Ann", own);
    EXPECT_THAT(Buttons(window), ElementsAre("Profile"));
    Field("Ann");
    EXPECT_THAT(Buttons(window), ElementsAre("Profile", "Scout", "Attack"));
    EXPECT_EQ(Text(window, "playerInfoText"), "Ann");

    Map().SetResourceTileInfoToMapData(MapNotices::Field(61, 512, 718, true), true, 2);
    EXPECT_FALSE(IsShown(UIName::MineInfoUI)) << "it is a large field now";
}

TEST_F(MineInfoUITest, TellsTheFleetWhatThereIsToGatherAndThePlayerWhatAScoutCosts) {
    auto& fleet = StandIn(UIName::FleetUI);
    const Engine::SceneObject& window = OpenField(Field(""));
    TapText(window, "Gather");
    ASSERT_TRUE(fleet.IsVisible());
    // Nobody gathers yet, so the fleet is told the whole amount of the field.
    EXPECT_EQ(Engine::TakeData<Utility::UI::FleetGatheringInitData>(fleet.InitData()).MaxResourceSize, 1000);
    fleet.DestroyUI();
    OpenField(Field("Ann"));
    TapText(window, "Scout");
    // The expected text is built from the table's own value, with separators for thousands, so a
    // change of the cost does not break the test.
    EXPECT_EQ(Text(window, "scoutGoldText"),
              Core::Format("{0:#,0}", TableManager::ParameterSettings::SingleSetting().DetectRequirement_other_1));
}

TEST_F(MineInfoUITest, CallsBackTheTroopThatGathersThere) {
    TileInfo& field = *Field(SelfName());
    const Engine::SceneObject& window = OpenField(&field);
    // OrdersTo first has the troop arrive at the field and then catches what the tap sends.
    // Exactly one recall must go out, and the window closes with it.
    EXPECT_THAT(OrdersTo(ETroopType::eGATHER_RESOURCE, field, [&] { TapText(window, "Call back"); }),
                ElementsAre(EMsgType(Wire::MSG_CL2GS_RECALL_TROOP_REQUEST::Schema.messageId)));
    EXPECT_FALSE(IsShown(UIName::MineInfoUI));
}

TEST_F(MineInfoUITest, OnlyDevelopersSeeItsId) {
    const Engine::SceneObject& window = OpenField(Field(""));
    EXPECT_FALSE(IsSeen(window, "areaObjectIdText"));
    CommonUtility::EventSystem::SubscribableField<bool> debugInfo(true);
    // The switch is added while the window is open, so the id has to appear without opening the
    // window again.
    CommonUtility::EventSystem::PropertyManager::Instance().AddProperty(PropertyObserve::PropertyKey::DebugInfoSwitch,
                                                                        debugInfo);
    Settle();
    EXPECT_TRUE(IsSeen(window, "areaObjectIdText"));
    EXPECT_EQ(Text(window, "areaObjectIdText"), "61");
}

TEST_F(MineInfoUITest, OnlyTheOwnLoadFollowsTheClockInEachFrame) {
    const Engine::SceneObject& window = OpenField(Field(""));
    Field(SelfName());
    EXPECT_EQ(Text(window, "weightText"), "0/400");
    world.Step(100);
    // 100 seconds at 2 each make 200 in the hold, and the field keeps 1000 - 200 = 800.
    EXPECT_EQ(Text(window, "weightText"), "200/400");
    EXPECT_EQ(Text(window, "rssAmountText"), "800");
    Settle();

    Field("Ann");
    // Another player's load is updated less often than in each frame. The text is compared with
    // this copy because just the moment of the change matters: the same after the Skip, different
    // after the Pass.
    const std::string before = Text(window, "rssAmountText");
    world.Skip(0.8, 0.2);
    EXPECT_EQ(Text(window, "rssAmountText"), before);
    Pass(4, 0.2);
    EXPECT_NE(Text(window, "rssAmountText"), before);
}

}  // namespace
}  // namespace Standin
