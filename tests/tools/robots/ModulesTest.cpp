#include "alliance/system/GuildSystem.h"
#include "base/model/BuildingSystem.h"
#include "captains/CaptainSystem.h"
#include "items/ItemSystem.h"
#include "jobs/schedules/ScheduleSystem.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Session.h"
#include "protocol/messages/Store.h"
#include "protocol/messages/WorldMap.h"
#include "research/talents/TalentSystem.h"
#include "research/tech/TechSystem.h"
#include "ships/ShipSystem.h"
#include "ships/parts/MilitarySystem.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/items/ItemEffectSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/ships/PartSettings.h"
#include "tools/robots/RobotScene.h"
#include "tools/robots/port/ItemModules.h"
#include "tools/robots/port/PortModules.h"
#include "tools/robots/port/ProgressModules.h"
#include "tools/robots/port/WorkshopModules.h"
#include "tools/robots/world/GuildModules.h"
#include "tools/robots/world/MarchModules.h"
#include "tools/robots/world/MarchSteps.h"
#include "tools/robots/world/SocialModules.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "tools/standin/rules/items/Stock.h"
#include "world/rallies/RallySystem.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class RobotModules : public RobotScene {
protected:
    void GiveResources() {
        for (const char* resource : {"food", "metal", "oil", "uranium"})
            Command(Core::Format("pm addattr {0} 1000000", resource));
    }
    /// The first robot leads it, and so many more are in it.
    void LogInAsAlliance(int members, std::size_t robots) {
        // The alliance is complete on the server before anyone logs in. Robots beyond the member
        // count stay outside it: with 1 member and 3 robots, robots 0 and 1 belong to it and robot
        // 2 does not.
        Standin::Alliance& alliance = FoundAlliance(OnServer(), "Tide", "TID");
        for (int index = 1; index <= members; ++index) AdmitToAlliance(alliance, OnServer(index));
        LogIn(robots);
    }
    /// Whether the attempt has acted, and under which name.
    template <class Module>
    std::string Action(float passedTime = 0, std::size_t index = 0) {
        // The name is read only after an attempt that acted, so one left over from an earlier
        // attempt cannot be mistaken for this one.
        return Attempt<Module>(passedTime, index) ? context.moduleName : "nothing";
    }
};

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
    // For 3700 seconds one item of 3600 fits, and the last 100 are too few for another. With 700
    // left and 300 free, one item leaves 400, still too much, and a second leaves 100. In the
    // third case the five specified items take 1500 off, and the 3600 of the general ones would
    // overshoot the 2200 that remain. Nothing is chosen when the job is already within the free
    // time, or when, as with 299, even the smallest item is too long.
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
        // Stays empty if no pack is chosen, while a pack without items would become an empty list.
        // The comparison tells the two apart.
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
            // The insertion fails for a cell seen before, so corners shared by two sides of a ring
            // are noticed as well.
            EXPECT_TRUE(tested.emplace(x, y).second) << x << ' ' << y;
            return free.contains({x, y});
        });
    };
    // (104, 104) is 4 cells from the leader and (92, 92) is 8, so the nearer ring wins.
    EXPECT_EQ(search({1, 100, 100}, {{92, 92}, {104, 104}}), WorldMapPosition(1, 104, 104));
    // (98, 96) is nearest, but it is the position passed as the second argument and is not taken.
    // The other two lie on the same ring, 8 away.
    EXPECT_EQ(search({1, 100, 100}, {{98, 96}, {92, 100}, {108, 99}}), WorldMapPosition(1, 108, 99));
    // (5, 0) is only 3 away and too near. (0, 2) is 4 away, on a ring that reaches beyond the edge
    // of the map at y = -1.
    EXPECT_EQ(search({1, 4, 3}, {{5, 0}, {0, 2}}), WorldMapPosition(1, 0, 2));
    // One cell is too near at 3, the other too far at 197, so the search gives up.
    EXPECT_EQ(search({1, 3, 3}, {{0, 2}, {200, 3}}), std::nullopt);
}

TEST_F(RobotModules, ShipsComeByTheBatchOnlyWithATargetAndFromTheGameMasterBelowTheMark) {
    using Order = Wire::MSG_CL2GS_SHIP_PRODUCE_REQUEST;
    LogIn();
    GiveResources();
    for (const auto& [target, count] :
         {std::pair{0, 1}, {201, Get<PlayerSystem>().ShipProduceCountMaxFinal().Value()}, {9999, 1}, {-1, 0}}) {
        Settings().shipProduceTargetID = target;
        // A refused order starts no work, so each target finds the yard as free as the one before.
        server.Spoil(Order::Schema.messageId, Standin::Fault::Refuse);
        ASSERT_EQ(Attempt<ShipProduceModule>(), count > 0) << target;
        if (count > 0) {
            EXPECT_EQ(Sent<Order>().at(0)->nCount, count) << target;
        }
    }

    Settings().SetAutoAddShip(true);
    // A fleet exactly at the mark is enough. Raising the mark by one puts the same fleet below it.
    const int ships = Settings().shipCheckValue = Get<ShipSystem>().ShipSet().GetAllTypeShipCount();
    EXPECT_FALSE(Attempt<AutoValueCheckModule>());
    ++Settings().shipCheckValue;
    EXPECT_TRUE(Attempt<AutoValueCheckModule>());
    EXPECT_EQ(context.moduleName, "PMAddShip");
    EXPECT_EQ(Get<ShipSystem>().ShipSet().GetAllTypeShipCount(), ships + Settings().shipAutoAddCount);
}

TEST_F(RobotModules, TheBuildersTakeFreeWorkFirstAndFinishOnlyBelowTheFreeTime) {
    LogIn();
    GiveResources();
    const auto& work = Get<BuildingSystem>().CurrentWorkingInfo();
    int atOnce = 0;
    // Upgrades that finish at once leave no schedule. The loop ends with the first one that takes
    // time, and the bound of 200 keeps it from running forever if none does.
    for (; atOnce < 200 && !work.ScheduleInfo; ++atOnce) ASSERT_TRUE(Attempt<BuildingLevelUpModule>()) << atOnce;
    EXPECT_GT(atOnce, 5);
    const int freeTime = Get<PlayerSystem>().FreeSpeedUpTime().Value();
    // Otherwise the waiting below would be skipped and nothing shown by it.
    ASSERT_GT(work.ScheduleInfo->RemainingTime(), freeTime);

    // The robot must not act by itself while the clock runs, or it could finish the work before
    // the attempts below.
    Robot().Behavior()->StopAI();
    while (work.ScheduleInfo->RemainingTime() > freeTime) {
        // Strides of 10 are taken only with more than 10 seconds to go, so they cannot jump past
        // the free time. With 300 free and 311 left, one stride leads to 301, and small steps do
        // the rest.
        world.Step(work.ScheduleInfo->RemainingTime() > freeTime + 10 ? 10 : 0.75);
        Settle();
    }
    // Reaching the free time is not yet enough. One second later it is.
    EXPECT_FALSE(Attempt<BuildingLevelUpModule>());
    world.Step(1);
    EXPECT_TRUE(Attempt<BuildingLevelUpModule>());
    EXPECT_FALSE(work.ScheduleInfo);
}

TEST_F(RobotModules, ResearchNeedsItsBuildingAndTalentsNeedPoints) {
    LogIn();
    GiveResources();
    EXPECT_FALSE(Attempt<TechLevelUpModule>());
    Command("pm setcitybuildinglevel 1 4");
    Command("pm setcitybuildinglevel 4 4");
    ASSERT_TRUE(Attempt<TechLevelUpModule>());
    EXPECT_EQ(Sent<Wire::MSG_CL2GS_TECH_AT_ONCE_REQUEST>().size(), 1);
    EXPECT_EQ(Get<TechSystem>().GetAllTech().size(), 1);

    const auto& talents = Get<TalentSystem>();
    Command("pm addattr exp 30000");
    ASSERT_GT(talents.TalentPoint(), 1);
    // The count is read once, before the loop. An attempt that spent more than one point would
    // leave a later one with nothing to do and fail it.
    for (int points = talents.TalentPoint(); points > 0; --points) ASSERT_TRUE(Attempt<TalentLevelUpModule>());
    EXPECT_EQ(talents.TalentPoint(), 0);
    EXPECT_FALSE(Attempt<TalentLevelUpModule>());
}

TEST_F(RobotModules, ACaptainIsHiredWithEnoughMedalsAndFedUpToHisCap) {
    LogIn();
    const auto& captains = Get<CaptainSystem>();
    const auto give = [this](int itemId, int amount) { Command(Core::Format("pm additem {0} {1}", itemId, amount)); };
    const int card =
        TableManager::ItemSettings::GetItemsByItemType(int(EItemType::eCAPTAIN_EXP_CARTD))->front()->ItemID;
    give(card, 5000);
    // Each request names its captain in the first parameter, and after that single request he must
    // be at his cap. The loop ends when the module turns to something else, or after 20 rounds.
    for (int step = 0; step < 20 && Action<CaptainLevelUpModule>() == "CaptainLevelUp"; ++step)
        EXPECT_TRUE(
            captains.GetCaptain(Sent<Wire::MSG_CL2GS_USE_ITEM_REQUEST>().at(0)->parameters->iParams.at(0))->IsMaxExp());
    // Fewer than 1000 of the 5000 cards may go, so captains are not fed beyond what they can use.
    EXPECT_GT(Get<ItemSystem>().GetItemAmount(card), 4000);

    // Looks for the medal of a captain not yet owned, since only he can still be hired.
    const auto* const medal =
        *std::ranges::find_if(*TableManager::ItemSettings::GetItemsByItemType(int(EItemType::eCAPTAIN_MEDAL)),
                              [&](const auto* item) { return !captains.GetCaptain(item->TargetIndex); });
    // One medal short of the needed count, so that the single one given next makes the difference.
    give(medal->ItemID, context.pSetting->CaptainQualityCount_1 - 1);
    EXPECT_NE(Action<CaptainLevelUpModule>(), "HireCaptain");
    give(medal->ItemID, 1);
    EXPECT_EQ(Action<CaptainLevelUpModule>(), "HireCaptain");
    ASSERT_TRUE(captains.GetCaptain(medal->TargetIndex));
    EXPECT_EQ(Action<CaptainLevelUpModule>(), "CaptainLevelUp");
    EXPECT_TRUE(captains.GetCaptain(medal->TargetIndex)->IsMaxExp());
}

TEST_F(RobotModules, WithAFactoryPartsAreMadeAndASingleOneGoesOnAndOffByTurns) {
    LogIn();
    const std::string addPart =
        Core::Format("pm addpart {0}", TableManager::PartBaseSettings::GetAll().begin()->PartID);
    Command(addPart);
    EXPECT_EQ(Action<HandleEquipModule>(), "nothing");
    Command("pm setcitybuildinglevel 25 1");
    // The materials of a new player go first.
    std::vector<std::string> actions;
    // The order of the actions is left open. Within 30 attempts each of the three kinds must
    // appear at least once.
    for (int step = 0; step < 30; ++step) actions.push_back(Action<HandleEquipModule>());
    EXPECT_THAT(actions, testing::IsSupersetOf({"AutoCompose", "UpgradePart", "CraftPart"}));
    // With all else deleted, one single part remains, and the attempts have nothing to do but put
    // it on and take it off.
    Command("pm delallpart");
    Command(addPart);
    for (const char* action : {"Equip", "UnEquip", "Equip"}) EXPECT_EQ(Action<HandleEquipModule>(), action);
}

TEST_F(RobotModules, AYardGetsItsPackTwiceAndGiftsAreOpenedByTheHundred) {
    LogIn();
    GiveResources();
    Command("pm additem 20201 500");
    Settings().shipProduceTargetID = 201;
    ASSERT_TRUE(Attempt<ShipProduceModule>());
    EXPECT_FALSE(Attempt<AutoSpeedUpModule>());
    EXPECT_THAT(requests, IsEmpty());
    Settings().SetAutoSpeedUpShipProduce(true);
    // The attempt reports false although it sends two packs, so the requests have to be counted
    // and not the result.
    EXPECT_FALSE(Attempt<AutoSpeedUpModule>());
    EXPECT_EQ(Sent<Wire::MSG_CL2GS_USE_SPEED_UP_ITEM_PACK_REQUEST>().size(), 2);

    // Adds just the difference, to reach 107 whatever the account held. The first use then takes
    // 100 and leaves 7, and the second takes these.
    Command(Core::Format("pm additem 40101 {0}", 107 - Get<ItemSystem>().GetItemAmount(40101)));
    for (const int left : {7, 0}) {
        // Set before each attempt, on the pooled object that the attempt will take.
        AutoUseItemModule::Allocate()->autoUseTargetItemType = EItemType::eGIFT;
        EXPECT_EQ(Action<AutoUseItemModule>(), "Use40101");
        EXPECT_EQ(Get<ItemSystem>().GetItemAmount(40101), left);
    }
}

TEST_F(RobotModules, MembersOpenTwoGiftsATurnHelpEachOtherAndShipAHundredOfEach) {
    LogInAsAlliance(1, 2);
    for (int gift = 0; gift < 3; ++gift) GiveAllianceGift(*AllianceOf(OnServer()), 40202);
    Settle();
    EXPECT_TRUE(Attempt<GuildGiftModule>());
    EXPECT_EQ(Sent<Wire::MSG_CL2GS_GUILD_GIFT_REWARD_REQUEST>().size(), 2);
    // The second turn clears the two gifts that the first one opened.
    EXPECT_TRUE(Attempt<GuildGiftModule>());
    EXPECT_EQ(Sent<Wire::MSG_CL2GS_GUILD_GIFT_CLEAR_REQUEST>().size(), 2);

    // No work is under way yet, so there is nothing to ask help for. The building begun next
    // changes that.
    EXPECT_EQ(Action<GuildHelpModule>(), "nothing");
    BuildRequestResult result{};
    ASSERT_TRUE(Get<BuildingSystem>().SendConstructBuilding(2, 10019, result));
    Settle();
    EXPECT_EQ(Action<GuildHelpModule>(), "AskGuildHelp");
    EXPECT_EQ(Action<GuildHelpModule>(0, 1), "SendGuildHelp");

    // Brings uranium to exactly 100. The difference may be negative, in which case the command
    // takes some away.
    Command(Core::Format("pm addattr uranium {0}", 100 - Get<PlayerSystem>().UraniumRes().Value()));
    EXPECT_TRUE(Attempt<GuildTransportModule>());
    std::map<int, std::int64_t> cargo;
    for (const auto& item : Sent<Wire::MSG_CL2GS_CREATE_TROOP_REQUEST>().at(0)->troop->cargos)
        cargo[item->id] = item->amount;
    // Comparing the whole map also rules out cargo of any further kind.
    EXPECT_EQ(cargo, (std::map<int, std::int64_t>{{21, 100}, {22, 100}, {23, 100}}));
}

TEST_F(RobotModules, AttacksSpareTheAllianceAndARallyIsJoinedByOthersAlone) {
    using March = Wire::MSG_CL2GS_CREATE_TROOP_REQUEST;
    LogInAsAlliance(1, 3);
    // Thirty refusals for thirty attacks: no troop sets out, so the robot is free to choose a
    // target again each time.
    server.Spoil(March::Schema.messageId, Standin::Fault::Refuse, 30);
    for (int attack = 0; attack < 30; ++attack) {
        ASSERT_TRUE(Attempt<WorldMapAttackModule>(3));
        const auto& goal = *Sent<March>().at(0)->troop->destination;
        for (const std::size_t ally : {0, 1})
            EXPECT_NE(WorldMapPosition(MarchSteps::HomeOf(*Robot().Manager()).k, goal.x, goal.y),
                      MarchSteps::HomeOf(*Robot(ally).Manager()));
    }

    // The pool hands the same object to the next attempt.
    WorldMapAttackModule::Allocate()->CreateRally = true;
    EXPECT_THAT(Action<WorldMapAttackModule>(3), testing::StartsWith("Rally"));
    const auto rally = Get<RallySystem>(1).RallySet().GetCanJoinAttackRallyData();
    ASSERT_TRUE(rally);
    // Robot 0 leads the rally and robot 2 is outside the alliance, so neither joins. Robot 1 has
    // to come last, because the check after the loop reads the requests of the latest attempt.
    for (const auto& [robot, action] : {std::pair{0u, "nothing"}, {2u, "nothing"}, {1u, "JoinRally"}}) {
        WorldMapAttackModule::Allocate()->JoinRallyID = rally->id;
        EXPECT_EQ(Action<WorldMapAttackModule>(3, robot), action) << robot;
    }
    EXPECT_EQ(Sent<March>().at(0)->troop->type, ETroopType::eRALLY);
}

TEST_F(RobotModules, EnergyIsAskedForAtOnceAndAnAlienAttackedAtTheGate) {
    // Set before the login, so that the robots receive it when they load.
    OnServer().Kept<Wire::MSG_GS2CL_TECH_LOAD_RESPONSE>().techLevelId = {10030304};  // the levels of aliens
    LogIn(2);
    EXPECT_EQ(Action<WorldMapAttackAliens>(3, 1), "nothing");
    Command(Core::Format("pm addattr energy {0}", -Get<PlayerSystem>().Energy().Value()));
    // No time has passed, so asking for energy does not wait at the gate of marches.
    EXPECT_EQ(Action<WorldMapAttackAliens>(), "pm addattr energy");
    EXPECT_EQ(Action<WorldMapAttackAliens>(2), "nothing");
    // This second and the two of the attempt before make the three that the gate wants.
    EXPECT_EQ(Action<WorldMapAttackAliens>(1), "AttackAliens");
    EXPECT_EQ(MarchSteps::HandleTroops(*Robot().Manager()).size(), 1);
}

TEST_F(RobotModules, ASweepNeverAsksForNothing) {
    LogIn();
    Command("pm passpvestage 10");
    int sweeps = 0;
    for (int attempt = 0; attempt < 30; ++attempt) {
        // Little stamina allows fewer plays than a stage has had.
        Command(Core::Format("pm addattr stamina {0}", attempt % 15 + 6 - Get<PlayerSystem>().Stamina().Value()));
        Attempt<PVESweepModule>();
        for (const auto* const sweep : Sent<Wire::MSG_CL2GS_STAGE_WIPE_OUT_REQUEST>()) {
            ++sweeps;
            EXPECT_GT(sweep->count, 0);
        }
    }
    // The attempts' results are ignored, since some may find nothing to do. This makes sure that
    // the check of the counts ran at all.
    EXPECT_GT(sweeps, 0);
}

TEST_F(RobotModules, TheGateOfMarchesAddsUpTheTimeOfAllRobots) {
    using March = Wire::MSG_CL2GS_CREATE_TROOP_REQUEST;
    LogIn(2);
    EXPECT_FALSE(Attempt<WorldMapGatherResModule>(2, 0));
    // Two seconds of robot 0 and one of robot 1 open the gate together.
    EXPECT_TRUE(Attempt<WorldMapGatherResModule>(1, 1));
    EXPECT_EQ(Sent<March>().at(0)->troop->type, ETroopType::eGATHER_RESOURCE);
    // The sum begins again after a march, so 2.9 seconds alone are too few.
    EXPECT_FALSE(Attempt<WorldMapGatherResModule>(2.9f, 0));
    EXPECT_EQ(context.needWaitTime, 2);
}

TEST_F(RobotModules, TheyJoinTheNamedAllianceAndOnlyALeaderWithOthersStays) {
    LogIn(2);
    GuildInfo wish;
    wish.Name = "Night Tide";
    wish.ShortName = "NT01";
    Command("pm addattr gold 10000");
    Get<GuildSystem>(0).RequestCreateGuild(wish);
    Settle();
    Settings().joinTargetGuild = wish.Name;
    // The founder is in an alliance already, so only the other robot has anything to join.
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
    // The attempt acts, but the alliance mail of the attempt before is no longer sent once group
    // mail is on.
    EXPECT_THAT(requests, IsEmpty());

    // Robot 0 leads and robot 1 is still a member, so the leader stays until the other has gone.
    EXPECT_FALSE(Attempt<GuildLeaveModule>(0, 0));
    EXPECT_TRUE(Attempt<GuildLeaveModule>(0, 1));
    // Alone in the alliance, the leader finds nobody to ship to, and this attempt makes him leave.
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
    // Drops what was sent before, so that only the chat of the next six seconds is counted.
    requests.clear();
    Pass(6);
    std::vector<std::string> lines;
    for (const Line* const line : Sent<Line>()) lines.push_back(line->strContent);
    // Three lines in six seconds is one every two, even with the interval set to 0. Two of the
    // five are still to come, which is why the robot remains in the chat state.
    EXPECT_THAT(lines, ElementsAre("one", "two", "three"));
    EXPECT_EQ(Robot().nowStateName(), "SeqChat");
}

}  // namespace
