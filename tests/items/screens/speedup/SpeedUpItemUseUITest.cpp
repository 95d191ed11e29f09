#include "items/screens/speedup/SpeedUpItemUseUI.h"

#include "base/screens/buildings/ScreenClient.h"
#include "items/SpeedUpItemUiInitData.h"
#include "items/screens/speedup/SpeedUpAtOnceView.h"
#include "protocol/codec/Codec.h"
#include "protocol/messages/Session.h"
#include "ships/ShipSystem.h"
#include "tables/items/ItemTypes.h"
#include "views/items/ItemContinueUseOrBuyView.h"
#include "views/items/SpeedUpRequester.h"
#include "views/items/StorageItemBindView.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class SpeedUpItemUseUITest : public ScreenClient {
protected:
    static constexpr int Minute = 20101, FiveMinutes = 20102, Hour = 20103;
    static constexpr int BuildingFiveMinutes = 20201, BuildingHour = 20202, ShipsFiveMinutes = 20401, ShipsHour = 20402;
    static constexpr int ShipyardSpace = 21;

    // The base must be set up first, since the stock and the hook need its server. Zeroing these
    // speed-ups leaves just the ones a test gives itself, which the expected row strings depend
    // on. The hook ignores the error code, so refused requests are recorded too.
    void SetUp() override {
        ScreenClient::SetUp();
        Standin::Goods none;
        for (const int item :
             {Minute, FiveMinutes, Hour, BuildingFiveMinutes, BuildingHour, ShipsFiveMinutes, ShipsHour})
            none[item] = 0;
        SetStock(none);
        server.onResult = [this](const Protocol::Object& request, EErrorCode) {
            if (dynamic_cast<const Wire::MSG_CL2GS_USE_SPEED_UP_ITEM_PACK_REQUEST*>(&request))
                packs.push_back(Protocol::Encode(request));
            if (const auto* const use = dynamic_cast<const Wire::MSG_CL2GS_USE_ITEM_REQUEST*>(&request))
                targets.push_back(*use->parameters);
        };
    }

    /// With so many seconds left.
    ScheduleInfoBind& OpenFor(ScheduleInfoBind& job, std::int64_t seconds) {
        // The time left is set only after the window has come up, so waiting for it does not eat
        // into the seconds the test asked for.
        SpeedUpRequester::Open(job);
        Await(UIName::SpeedUpItemUseUI);
        LeaveOf(job, seconds);
        return job;
    }
    ScheduleInfoBind& OpenForBuilding(std::int64_t seconds) {
        StartFarmUpgrade();
        return OpenFor(*BuildersJob(), seconds);
    }
    ScheduleInfoBind& OpenForShips(std::int64_t seconds) {
        SetLevel(ShipyardSpace, 5);
        SetStock({{Food, 500000}, {Metal, 500000}, {Oil, 500000}});
        Get<ShipSystem>().RequestProduceShip(ShipyardSpace, 201, 100, false, 0);
        // The order has to be answered before its schedule can be looked up, and the result of the
        // lookup is dereferenced unchecked.
        PlayFor(0.3);
        return OpenFor(*Get<ScheduleSystem>().TryGetScheduleByType(EScheduleType::eProduce_Ship), seconds);
    }

    static Engine::SceneObject& Screen() { return Window(UIName::SpeedUpItemUseUI); }
    static bool IsOpen() { return Windows().IsShow(UIName::SpeedUpItemUseUI); }
    static Engine::SceneObject& Row(std::size_t index) { return *RowsOf<StorageItemBindView>(Screen()).at(index); }
    /// A letter for each row in sight: owned, gold, free, automatic, store.
    static std::string RowTypes() {
        // A known title decides first; other rows are owned if they carry no goods id and from the
        // store if they do. "gaooss" thus reads as gold, automatic, two owned and two store rows,
        // and a letter's position is the index for Row.
        static const std::map<std::string, char> Special{
            {"Finish now", 'g'}, {"Finish for free", 'f'}, {"Best use of your speed-ups", 'a'}};
        std::string types;
        for (const auto* const row : RowsOf<StorageItemBindView>(Screen())) {
            const auto special = Special.find(TextOf(*row, "title"));
            const char item = row->Get<StorageItemBindView>()->goodsID == 0 ? 'o' : 's';
            types += special == Special.end() ? item : special->second;
        }
        return types;
    }
    static Engine::SceneObject& Choice() {
        // The panel is inactive while closed, and tests ask for it then too, so inactive children
        // must be searched.
        return Screen().GetInChildren<SpeedUpAtOnceView>(Engine::Inactive::Include)->GetObject();
    }
    // Without an automatic row, find returns npos and Row throws, which fails the test.
    void Choose() { Press(Row(RowTypes().find('a')), "use"); }

    /// The body of a request for speed-ups, written out by hand.
    static std::string Pack(int scheduleId, const std::vector<std::pair<int, int>>& items) {
        // Writes a varint: seven bits at a time, lowest first, with the top bit set while more
        // follow. 20401 becomes the bytes B1 9F 01.
        const auto number = [](unsigned value) {
            std::string bytes;
            for (; value >= 0x80; value >>= 7) bytes += char(value | 0x80);
            return bytes + char(value);
        };
        // The low three bits of a tag give the kind of value: 0 for a number, 2 for bytes preceded
        // by their length. Writing the tag as one byte works for field numbers up to 15 only.
        const auto whole = [&](int field, int value) { return char(field << 3) + number(unsigned(value)); };
        const auto record = [&](int field, const std::string& bytes) {
            return char(field << 3 | 2) + number(unsigned(bytes.size())) + bytes;
        };
        std::string body;
        // Each item is a record of its own in field 1, so the order of the pairs matters when the
        // bytes are compared.
        for (const auto& [itemId, count] : items) body += record(1, whole(1, itemId) + whole(2, count));
        return body + record(2, whole(1, scheduleId));
    }

    std::vector<std::string> packs;
    std::vector<Wire::Parameters> targets;
};

TEST_F(SpeedUpItemUseUITest, FillsTheTimeOfAShipyardWithTheLargestItemsThatFit) {
    SetStock({{ShipsFiveMinutes, 10}, {Minute, 2}});
    const ScheduleInfoBind& job = OpenForShips(1000);
    EXPECT_EQ(RowTypes(), "gaooss");
    Choose();
    // 3 * 300 + 60 = 960 seconds. One more item of either kind would pass the 1000 that are left,
    // so 40 seconds remain.
    EXPECT_EQ(TextOf(Choice(), "saved"), "00:16:00");
    Press(Choice(), "confirmChoice");

    EXPECT_THAT(packs, ElementsAre(Pack(job.UId, {{ShipsFiveMinutes, 3}, {Minute, 1}})));
    EXPECT_NEAR(double(job.RemainingTime()), 39, 1);
    EXPECT_EQ(Standin::StockOf(OnServer(), ShipsFiveMinutes), 7);
    EXPECT_FALSE(Choice().IsActive());
    EXPECT_THAT(world.complaints, IsEmpty());
}

TEST_F(SpeedUpItemUseUITest, TakesABuildingJustIntoTheFreeTime) {
    ASSERT_EQ(FreeTime(), 300);
    SetStock({{BuildingFiveMinutes, 10}, {Minute, 5}});
    const ScheduleInfoBind& job = OpenForBuilding(1000);
    EXPECT_EQ(RowTypes(), "gfaoos");
    // The free row is already in sight but cannot be pressed until the job is within the free
    // time.
    EXPECT_FALSE(IsUsable(Row(1), "use") || IsUsable(Row(1), "gratis"));
    Choose();
    Press(Choice(), "confirmChoice");

    // Only 700 of the 1000 seconds need covering, as the last 300 are free. Two items of five
    // minutes leave 100 of them, and two single minutes overshoot slightly, to about 280 seconds
    // remaining.
    EXPECT_THAT(packs, ElementsAre(Pack(job.UId, {{BuildingFiveMinutes, 2}, {Minute, 2}})));
    EXPECT_NEAR(double(job.RemainingTime()), 279, 1);
    EXPECT_EQ(RowTypes(), "foos");
    Press(Row(0), "gratis");
    EXPECT_EQ(LevelOn(FarmSpace), 3);
    EXPECT_FALSE(IsOpen());
}

TEST_F(SpeedUpItemUseUITest, ChoosesAnewWhenTheChoiceHasBecomeTooMuch) {
    SetStock({{ShipsFiveMinutes, 10}, {FiveMinutes, 10}, {Minute, 9}});
    const ScheduleInfoBind& job = OpenForShips(602);
    Choose();
    EXPECT_EQ(TextOf(Choice(), "saved"), "00:10:00");
    // The chosen 600 seconds fitted into 602 but not into the 599 now left. Confirming therefore
    // chooses again: 300 + 4 * 60 = 540. The ships' own five minutes are taken before the general
    // ones.
    PlayFor(3);
    Press(Choice(), "confirmChoice");
    EXPECT_THAT(packs, ElementsAre(Pack(job.UId, {{ShipsFiveMinutes, 1}, {Minute, 4}})));
}

TEST_F(SpeedUpItemUseUITest, TheChoiceClosesWithItsLastItemOrAfterTwoMinutes) {
    SetStock({{ShipsFiveMinutes, 10}, {Minute, 2}});
    OpenForShips(1000);
    Choose();
    // One press drops the whole stack of three, which leaves the single minute; dropping that as
    // well empties the choice and closes it.
    Press(*RowsOf<ItemInfoBindView>(Choice()).front(), "drop");
    EXPECT_EQ(TextOf(Choice(), "saved"), "00:01:00");
    Press(*RowsOf<ItemInfoBindView>(Choice()).front(), "drop");
    EXPECT_FALSE(Choice().IsActive());

    Choose();
    // Still open after 100 seconds and closed within the next 22, which brackets the two minutes.
    EXPECT_FALSE(PlayUntil([] { return !Choice().IsActive(); }, 100, 1));
    EXPECT_TRUE(PlayUntil([] { return !Choice().IsActive(); }, 22, 1));
    EXPECT_THAT(packs, IsEmpty());
}

TEST_F(SpeedUpItemUseUITest, RowsLeaveAsTheJobRunsOut) {
    SetStock({{Minute, 1}, {FiveMinutes, 1}, {Hour, 1}});
    OpenForBuilding(FreeTime() + 3);
    EXPECT_EQ(RowTypes(), "gfaooo");
    Choose();
    // At 300 seconds the job enters the free time: the gold and automatic rows leave, and the free
    // one can be pressed.
    PlayFor(3);
    EXPECT_EQ(RowTypes(), "fooo");
    EXPECT_FALSE(Choice().IsActive());
    EXPECT_TRUE(IsUsable(Row(0), "gratis"));
}

TEST_F(SpeedUpItemUseUITest, UsesBuysAndFinishesForGold) {
    SetStock({{BuildingFiveMinutes, 2}, {Gold, 1000}});
    const ScheduleInfoBind& job = OpenForBuilding(1700);
    ASSERT_EQ(RowTypes(), "gfosss");
    Press(Row(2), "use");
    Screen().GetInChildren<ItemContinueUseOrBuyView>()->OnContinueClick();
    PlayFor(0.3);
    // The press and the continue click together spend both items: 1700 - 2 * 300 = 1100.
    EXPECT_NEAR(double(job.RemainingTime()), 1100, 3);

    ASSERT_EQ(RowTypes(), "gfsss");
    const int itemPrice = std::stoi(TextOf(Row(3), "price"));
    Press(Row(3), "buy");
    Agree();
    EXPECT_NEAR(double(job.RemainingTime()), 800, 5);

    Press(Row(0), "buy");
    // The price is read just before agreeing, because it can fall while the job runs on; the sum
    // below still allows one gold of difference.
    const int price = std::stoi(TextOf(Row(0), "price"));
    Agree();
    EXPECT_EQ(LevelOn(FarmSpace), 3);
    EXPECT_NEAR(double(Standin::StockOf(OnServer(), Gold)), 1000 - itemPrice - price, 1);
    EXPECT_FALSE(IsOpen());
}

TEST_F(SpeedUpItemUseUITest, AQuestionLeftOpenDoesNotBuyTheNextJob) {
    SetStock({{Gold, 5000}, {Oil, 9000}, {Uranium, 9000}});
    const ScheduleInfoBind& job = OpenForBuilding(1700);
    Press(Row(0), "buy");
    WaitOut(job);
    BuildRequestResult result{};
    // The first job has ended and another now runs on the same farm. Agreeing to the old question
    // must neither finish this one nor cost gold.
    ASSERT_TRUE(Get<BuildingSystem>().SendUpgradeBuilding(FarmSpace, result));
    Agree();
    EXPECT_EQ(LevelOn(FarmSpace), 3);
    EXPECT_EQ(Standin::StockOf(OnServer(), Gold), 5000);
}

TEST_F(SpeedUpItemUseUITest, AnotherMembersMarchIsNamedByPlayerAndTroop) {
    constexpr int Recall = 27201;
    SetStock({{Recall, 1}, {Minute, 1}});
    // The server's clock counts milliseconds, while the schedule starts from seconds.
    const BaseSchedule march(server.Now() / 1000, 600);
    const auto data = std::make_shared<SpeedUpItemUiInitData>(march, 42, 7);
    data->itemType = EItemType::eRECALL_TROOP;
    Windows().Show(UIName::SpeedUpItemUseUI, data);
    Await(UIName::SpeedUpItemUseUI);
    // Only the recall item is listed, although a minute is owned too, because itemType narrows the
    // rows.
    EXPECT_EQ(RowTypes(), "o");
    Press(Row(0), "use");
    EXPECT_FALSE(IsOpen());
    ASSERT_EQ(targets.size(), 1u);
    EXPECT_THAT(targets[0].u64iParams, ElementsAre(42u));
    EXPECT_THAT(targets[0].iParams, ElementsAre(7));
}

TEST_F(SpeedUpItemUseUITest, GoesOnWithTheServersJobAfterACut) {
    SetStock({{BuildingFiveMinutes, 2}, {Minute, 1}});
    OpenForBuilding(1700);
    server.Spoil(int(EMsgType::MSG_CL2GS_USE_SPEED_UP_ITEM_PACK_REQUEST), Standin::Fault::Cut);
    Choose();
    Press(Choice(), "confirmChoice");
    // No owned row is left, so the server had carried out the pack before the cut. 1700 - 660
    // leaves 1040 seconds, or 17:20, which the window must take over from the server.
    ASSERT_TRUE(PlayUntil([] { return IsOpen() && RowTypes() == "gfsss"; }, 60));
    EXPECT_THAT(TextOf(Screen(), "timeText"), testing::StartsWith("00:17:"));
}

TEST_F(SpeedUpItemUseUITest, AChoiceForTheJobAsItWasEndsWithTheConnection) {
    SetStock({{BuildingFiveMinutes, 2}, {Minute, 1}});
    OpenForBuilding(1700);
    Choose();
    ASSERT_TRUE(Choice().IsActive());
    Reconnect();
    EXPECT_TRUE(IsOpen());
    // The window itself survives the reconnection, but a choice reckoned for the earlier state
    // must not stay open to be confirmed.
    EXPECT_FALSE(Choice().IsActive());
}

}  // namespace
