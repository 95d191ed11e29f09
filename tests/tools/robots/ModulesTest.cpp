#include "alliance/system/GuildSystem.h"
#include "base/model/BuildingSystem.h"
#include "items/ItemSystem.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Session.h"
#include "protocol/messages/WorldMap.h"
#include "ships/ShipSystem.h"
#include "tables/items/ItemEffectSettings.h"
#include "tables/items/ItemSettings.h"
#include "tools/robots/RobotScene.h"
#include "tools/robots/port/ItemModules.h"
#include "tools/robots/port/PortModules.h"
#include "tools/robots/port/ProgressModules.h"
#include "tools/robots/port/WorkshopModules.h"
#include "tools/robots/world/GuildModules.h"
#include "tools/robots/world/MarchModules.h"
#include "tools/robots/world/SocialModules.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

using RobotModules = RobotScene;

TEST(RobotSpeedUps, APackStaysWithinTheJobAndReachesTheFreeTime) {
    TableManager::ContentTables tables;
    const auto owned = [](int seconds, int amount) {
        for (const auto* const row : *TableManager::ItemSettings::GetItemsByItemType(int(EItemType::eSPEED_UP))) {
            if (row->ItemEffectSetting()->Value1 != seconds) continue;
            const auto item = std::make_shared<ItemInfoBind>(*row);
            item->Amount = amount;
            return item;
        }
        throw std::logic_error("no such speed-up");
    };
    using Counts = std::vector<std::pair<int, int>>;  // seconds, and how many
    const struct {
        int left;
        std::optional<float> freeTime;
        RobotItems specified, general;
        std::optional<Counts> pack;
    } cases[] = {
        {3700, {}, {owned(300, 5), owned(3600, 2)}, {}, Counts{{3600, 1}}},
        {700, 300, {owned(300, 5)}, {}, Counts{{300, 2}}},
        {3700, 300, {owned(300, 5)}, {owned(3600, 2)}, Counts{{300, 5}}},
        {400, 300, {}, {owned(300, 5)}, Counts{{300, 1}}},
        {300, 300, {owned(300, 5)}, {}, {}},
        {299, {}, {owned(300, 5)}, {owned(3600, 1)}, {}},
    };
    for (const auto& [left, freeTime, specified, general, expected] : cases) {
        std::optional<Counts> counts;
        if (const auto pack = AutoSpeedUpModule::ChoosePack(left, freeTime, specified, general))
            for (counts.emplace(); const auto& [item, count] : *pack)
                counts->emplace_back(item->BaseData->ItemEffectSetting()->Value1, count);
        EXPECT_EQ(counts, expected) << left;
    }
}

TEST(RobotMoving, SearchesRingByRingAndTestsNoCellTwice) {
    const auto search = [](WorldMapPosition leader, std::set<std::pair<int, int>> free) {
        std::set<std::pair<int, int>> tested;
        return GuildFlyToLeaderModule::GetAvilableTarget(leader, {1, 98, 96}, 1200, [&](int x, int y) {
            EXPECT_TRUE(tested.emplace(x, y).second) << x << ' ' << y;
            return free.contains({x, y});
        });
    };
    EXPECT_EQ(search({1, 100, 100}, {{92, 92}, {104, 104}}), WorldMapPosition(1, 104, 104));
    EXPECT_EQ(search({1, 100, 100}, {{98, 96}, {92, 100}, {108, 99}}), WorldMapPosition(1, 108, 99));
    EXPECT_EQ(search({1, 4, 3}, {{5, 0}, {0, 2}}), WorldMapPosition(1, 0, 2));
    EXPECT_EQ(search({1, 3, 3}, {{0, 2}, {200, 3}}), std::nullopt);
}

TEST_F(RobotModules, ShipsComeByTheBatchOnlyWithATargetAndFromTheGameMasterBelowTheMark) {
    using Order = Wire::MSG_CL2GS_SHIP_PRODUCE_REQUEST;
    LogIn();
    for (const char* resource : {"food", "metal", "oil"}) Command(Core::Format("pm addattr {0} 1000000", resource));
    for (const auto& [target, count] :
         {std::pair{0, 1}, {201, Get<PlayerSystem>().ShipProduceCountMaxFinal().Value()}, {9999, 1}, {-1, 0}}) {
        Settings().shipProduceTargetID = target;
        server.Spoil(Order::Schema.messageId, Standin::Fault::Refuse);
        ASSERT_EQ(Attempt<ShipProduceModule>(), count > 0) << target;
        if (count > 0) {
            EXPECT_EQ(Sent<Order>().at(0)->nCount, count) << target;
        }
    }

    Settings().SetAutoAddShip(true);
    const int ships = Settings().shipCheckValue = Get<ShipSystem>().ShipSet().GetAllTypeShipCount();
    EXPECT_FALSE(Attempt<AutoValueCheckModule>());
    ++Settings().shipCheckValue;
    EXPECT_TRUE(Attempt<AutoValueCheckModule>());
    EXPECT_EQ(context.moduleName, "PMAddShip");
    EXPECT_EQ(Get<ShipSystem>().ShipSet().GetAllTypeShipCount(), ships + Settings().shipAutoAddCount);
}

TEST_F(RobotModules, ASweepNeverAsksForNothing) {
    LogIn();
    Command("pm passpvestage 10");
    int sweeps = 0;
    for (int attempt = 0; attempt < 30; ++attempt) {
        Command("pm addattr stamina 30");
        Attempt<PVESweepModule>();
        for (const auto* const sweep : Sent<Wire::MSG_CL2GS_STAGE_WIPE_OUT_REQUEST>()) {
            ++sweeps;
            EXPECT_GT(sweep->count, 0);
        }
    }
    EXPECT_GT(sweeps, 0);
}

TEST_F(RobotModules, TheGateOfMarchesAddsUpTheTimeOfAllRobots) {
    using March = Wire::MSG_CL2GS_CREATE_TROOP_REQUEST;
    LogIn(2);
    EXPECT_FALSE(Attempt<WorldMapGatherResModule>(2, 0));
    EXPECT_TRUE(Attempt<WorldMapGatherResModule>(1, 1));
    EXPECT_EQ(Sent<March>().at(0)->troop->type, ETroopType::eGATHER_RESOURCE);
    EXPECT_FALSE(Attempt<WorldMapGatherResModule>(2.9f, 0));
    EXPECT_EQ(context.needWaitTime, 2);
}

TEST_F(RobotModules, TheyJoinTheNamedAllianceAndOnlyALeaderWithOthersStays) {
    LogIn(2);
    GuildInfo wish;
    wish.Name = "Night Tide";
    wish.ShortName = "NT1";
    Command("pm addattr gold 10000");
    Get<GuildSystem>(0).RequestCreateGuild(wish);
    Settle();
    Settings().joinTargetGuild = wish.Name;
    EXPECT_FALSE(Attempt<GuildJoinModule>(0, 0));
    EXPECT_TRUE(Attempt<GuildJoinModule>(0, 1));
    ASSERT_TRUE(Get<GuildSystem>(1).IsJoinGuild());
    EXPECT_EQ(Get<GuildSystem>(1).GuildInfo()->Name, wish.Name);

    // Single mail hides group mail, and that alliance mail.
    Settings().SetGuildMail(true);
    EXPECT_TRUE(Attempt<AutoMailModule>(5));
    EXPECT_EQ(context.moduleName, "GuildMail");
    Settings().SetGroupMail(true);
    EXPECT_TRUE(Attempt<AutoMailModule>(5));
    EXPECT_THAT(requests, IsEmpty());

    EXPECT_FALSE(Attempt<GuildLeaveModule>(0, 0));
    EXPECT_TRUE(Attempt<GuildLeaveModule>(0, 1));
    EXPECT_TRUE(Attempt<GuildTransportModule>(0, 0));
    EXPECT_FALSE(Get<GuildSystem>(0).IsJoinGuild());
}

TEST_F(RobotModules, ATurnDoesOneThingAndWaitsAsLongAsItAsks) {
    using Line = Wire::MSG_CL2GS_CHAT_REQUEST;
    LogIn();
    Pass(4);
    EXPECT_EQ(Robot().nowStateName(), "None");
    RobotBehavior::s_cachedChatSequence() = {{"one", "two", "three", "four", "five"}};
    Settings().chatInterval = 0;
    Settings().SetAutoChat(true);
    requests.clear();
    Pass(6);
    std::vector<std::string> lines;
    for (const Line* const line : Sent<Line>()) lines.push_back(line->strContent);
    EXPECT_THAT(lines, ElementsAre("one", "two", "three"));
    EXPECT_EQ(Robot().nowStateName(), "SeqChat");
}

}  // namespace
