// One game at home from end to end. After each step the client must know what the server knows.

#include "base/model/PortClient.h"
#include "battle/stage/BattleSystem.h"
#include "captains/CaptainSystem.h"
#include "defences/towers/PowerTowerSystem.h"
#include "defences/wall/CityWallSystem.h"
#include "defences/works/WorksBureauSystem.h"
#include "items/ItemSystem.h"
#include "protocol/codec/Registry.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/Store.h"
#include "protocol/messages/WorldMap.h"
#include "research/talents/TalentSystem.h"
#include "research/tech/TechSystem.h"
#include "ships/ShipSystem.h"
#include "ships/parts/MilitarySystem.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/ItemTypes.h"
#include "tables/items/StoreSettings.h"
#include "tools/standin/SameAttributes.h"
#include "tools/standin/rules/jobs/Jobs.h"
#include "tutorial/NewbieSystem.h"
#include "ui/messages/MessageBoxManager.h"

namespace Standin {
namespace {

class HomeGameTest : public PortClient {
protected:
    // Hull is the id of one part: it is crafted, then fitted to a submarine, and the first test
    // looks for it at the end.
    static constexpr int Factory = 10009, FactorySpace = 25, Hull = 12;

    // Keeps the action together with the id of its message, so that a test can spoil the answer
    // before the action runs.
    struct Step {
        const char* name;
        int request;  ///< the id of the message that carries it out
        std::function<void()> play;
    };
    // Request cannot be deduced from the arguments, so each caller names it. It must be the
    // message that `play` really sends: the tests hand this id to Spoil, and a wrong one would
    // leave the step's own answer untouched.
    template <class Request>
    static Step By(const char* name, std::function<void()> play) {
        return {name, Request::Schema.messageId, std::move(play)};
    }

    /// Each may be played again after a refusal.
    std::vector<Step> Steps() {
        using Pm = Wire::MSG_CL2GS_PM_COMMAND_REQUEST;
        using QuestReward = Wire::MSG_CL2GS_NEWBIE_QUEST_GET_REWARD_REQUEST;
        using ChapterReward = Wire::MSG_CL2GS_NEWBIE_CHAPTER_QUEST_GET_REWARD_REQUEST;
        // The order counts, as later steps live on what earlier ones left behind. A work must be
        // running before it can be cancelled, sped up or finished, the captain must be hired
        // before he is trained and posted, and the tower must be bought before it is placed and
        // charged. A new step belongs behind whatever it needs.
        return {
            By<Pm>("get gold", [] { Get<PmSystem>().ProcessCommand("pm addattr gold 100000"); }),
            By<Pm>("rise in level", [] { Get<PmSystem>().ProcessCommand("pm addattr exp 20000"); }),
            By<Pm>("rise as a VIP", [] { Get<PmSystem>().ProcessCommand("pm addattr vipexp 3000"); }),

            By<Pm>("get a quest's building", [] { Get<PmSystem>().ProcessCommand("pm setcitybuildinglevel 26 1"); }),
            By<Wire::MSG_CL2GS_SHIP_PRODUCE_REQUEST>("buy a quest's ships", &BuyShips),
            By<QuestReward>("claim a quest", [] { Get<NewbieSystem>().RequestGetNewbieReward(6000101); }),
            By<QuestReward>("claim the second", [] { Get<NewbieSystem>().RequestGetNewbieReward(6000102); }),
            By<QuestReward>("claim the third", [] { Get<NewbieSystem>().RequestGetNewbieReward(6000103); }),
            By<ChapterReward>("claim a chapter", &ClaimChapter),

            By<Wire::MSG_CL2GS_USE_ITEM_REQUEST>("open a gift",
                                                 [] {
                                                     // The call wants this variable, but the test goes by
                                                     // the returned bool alone. That must be true on a
                                                     // second try as well, since a refused step is played
                                                     // again.
                                                     const TableManager::ConditionSetting* failed = nullptr;
                                                     EXPECT_TRUE(Get<ItemSystem>().SendUseItem(40101, failed, 1));
                                                 }),
            By<Wire::MSG_CL2GS_BUY_GOODS_REQUEST>(
                "buy", [] { Get<ItemSystem>().BuyItem(*TableManager::StoreSettings::Get(1021), 3); }),
            By<Wire::MSG_CL2GS_SHIP_PRODUCE_REQUEST>("lay down ships", &ProduceShips),
            By<Wire::MSG_CL2GS_SHIP_CANCEL_SCHEDULE_REQUEST>("cancel them",
                                                             [] { Ships().RequestCancelSchedule(YardSpace); }),
            By<Wire::MSG_CL2GS_SHIP_PRODUCE_REQUEST>("lay them down again", &ProduceShips),
            By<Wire::MSG_CL2GS_SHIP_INSTANT_FINISH_REQUEST>("launch them",
                                                            [] { Ships().RequestInstanceFinish(YardSpace); }),
            By<Wire::MSG_CL2GS_SHIP_DESTROY_REQUEST>("dismiss ships",
                                                     [] { Ships().RequestDestroyShip(YardSpace, 301, 10); }),

            By<Wire::MSG_CL2GS_CONSTRUCT_BUILDING_REQUEST>("build", [] { Construct(LaboratorySpace, Laboratory); }),
            By<Wire::MSG_CL2GS_FREE_FINISH_BUILDING_REQUEST>("finish free",
                                                             [] { EXPECT_TRUE(Port().SendFreeFinish()); }),
            By<Wire::MSG_CL2GS_LEVEL_UP_BUILDING_REQUEST>("upgrade", &UpgradeHeadquarters),
            By<Wire::MSG_CL2GS_CANCEL_BUILDING_REQUEST>("cancel", [] { Port().SendCancelWork(); }),
            By<Wire::MSG_CL2GS_LEVEL_UP_BUILDING_REQUEST>("upgrade again", &UpgradeHeadquarters),
            By<Wire::MSG_CL2GS_USE_SPEED_UP_ITEM_PACK_REQUEST>(
                "speed up",
                [] {
                    // The item is spent on the work at hand, which is found by the UId of its
                    // schedule. There must be one, and "upgrade again" has just started it.
                    auto& items = Get<ItemSystem>();
                    items.SendUseItem(Port().CurrentWorkingInfo().ScheduleInfo->UId, {{items.GetItem(20102), 1}});
                }),
            By<Wire::MSG_CL2GS_INSTANT_FINISH_BUILDING_REQUEST>("finish for gold",
                                                                [] { Port().SendFinishInstantly(); }),
            By<Wire::MSG_CL2GS_CITY_RECEIVE_AREA_REQUEST>("unlock an area", [] { Port().SendUnlockArea(2); }),
            By<Wire::MSG_CL2GS_TECH_LEVEL_UP_REQUEST>("research", [] { Get<TechSystem>().UpgradeTech(100101); }),
            By<Wire::MSG_CL2GS_TECH_FREE_FINISH_REQUEST>("finish the research", [] { Get<TechSystem>().FreeFinish(); }),
            By<Wire::MSG_CL2GS_TALENT_LEVEL_UP_REQUEST>("learn a talent",
                                                        [] { Get<TalentSystem>().RequestLevelUpTalent(102); }),

            By<Wire::MSG_CL2GS_HIRE_CAPTAIN_REQUEST>("hire a captain", [] { Get<CaptainSystem>().Hire(1); }),
            By<Wire::MSG_CL2GS_USE_ITEM_REQUEST>("train him", [] { Get<CaptainSystem>().AddExp(1, 10601, 2); }),
            By<Wire::MSG_CL2GS_GATE_SET_CAPTAIN_REQUEST>("post him",
                                                         [] { Get<CityWallSystem>().SendCaptainSetting({1}); }),
            By<Wire::MSG_CL2GS_CONSTRUCT_BUILDING_REQUEST>("build a factory", [] { Construct(FactorySpace, Factory); }),
            By<Wire::MSG_CL2GS_INSTANT_FINISH_BUILDING_REQUEST>("finish it", [] { Port().SendFinishInstantly(); }),
            By<Wire::MSG_CL2GS_PART_CRAFT_PART_REQUEST>("craft a part", [] { Get<MilitarySystem>().CraftPart(Hull); }),
            By<Wire::MSG_CL2GS_EQUIPMENT_EQUIP_REQUEST>(
                "fit it", [] { Get<ShipSystem>().RequestEquipmentEquip(EShipType::ESubmarine, 1, Hull); }),
            By<Wire::MSG_CL2GS_INSTANT_BUILD_POWER_TOWER_REQUEST>("buy a tower",
                                                                  [] { Towers().RequestProduceTowerInstant(101); }),
            By<Wire::MSG_CL2GS_PLACE_POWER_TOWER_REQUEST>("place it",
                                                          [] { Towers().RequestPlaceTower(FirstTower(), TowerSpace); }),
            By<Pm>("get essence", [] { Get<PmSystem>().ProcessCommand("pm additem 104 100"); }),
            By<Wire::MSG_CL2GS_CHARGE_POWER_TOWER_REQUEST>("charge it",
                                                           [] { Towers().RequestChargeTower(FirstTower()); }),
            By<Wire::MSG_CL2GS_ALLOCATE_WORKS_BUREAU_REQUEST>(
                "change the policy",
                [] { Get<WorksBureauSystem>().ChangeWorkingPolicy(int(WorkingPolicy::CityBuilding)); }),

            By<Pm>("clear stages", [] { Get<PmSystem>().ProcessCommand("pm passpvestage 4"); }),
            By<Wire::MSG_CL2GS_STAGE_WIPE_OUT_REQUEST>("sweep a stage",
                                                       [] { Get<BattleSystem>().RequestSweepStage(3, 2); }),
            By<Wire::MSG_CL2GS_STAGE_STAR_REWARD_REQUEST>("claim the stars",
                                                          [] { Get<BattleSystem>().RequestStarReward(1, 1); }),
        };
    }

    // All the ship steps work on this one space, so cancelling, launching and dismissing meet the
    // ships that were ordered here.
    static constexpr int YardSpace = 21;
    static ShipSystem& Ships() { return Get<ShipSystem>(); }
    // Serves both "lay down ships" and "lay them down again", so the order after the cancellation
    // is the same as the one before it: ten ships of 101.
    static void ProduceShips() { Ships().RequestProduceShip(YardSpace, 101, 10, false, 0); }
    static PowerTowerSystem& Towers() { return Get<PowerTowerSystem>(); }
    // Looks the tower up afresh on each call, so no reference is carried from one step to the
    // next, across a new connection for instance. There must be a tower already, which "buy a
    // tower" sees to.
    static PowerTowerInfo& FirstTower() { return *Towers().GetAllPowerTower().at(0); }

    // The returned bool tells whether the client was willing to send the request; `result` is not
    // looked at. After a refusal by the server the client must be just as willing again, or the
    // second try fails here.
    static void Construct(int spaceId, int buildingId) {
        BuildRequestResult result{};
        EXPECT_TRUE(Port().SendConstructBuilding(spaceId, buildingId, result));
    }

    // Unlike ProduceShips this passes true in the fourth place: the ships are bought outright, in
    // time for the quest claims that follow.
    static void BuyShips() { Ships().RequestProduceShip(YardSpace, 201, 20, true, 0); }
    static void ClaimChapter() {
        // The three quest claims before this step must have completed the chapter. When the step
        // is played again after a refusal this is checked once more, so a refused claim must leave
        // the chapter complete on the client.
        EXPECT_TRUE(Get<NewbieSystem>().NewbieQuests().IsChapterComplete());
        Get<NewbieSystem>().RequestChapterReward();
    }
    // Played on both sides of "cancel", so the client must offer the upgrade again once the first
    // one has been called off.
    static void UpgradeHeadquarters() {
        BuildRequestResult result{};
        EXPECT_TRUE(Port().SendUpgradeBuilding(HeadquartersSpace, result));
    }

    // Runs after the login and after each step. A failed ASSERT leaves just the helper it stands
    // in, so the remaining comparisons still run and one step can report several differences.
    void ExpectAgreement() {
        ExpectSameQuests();
        ExpectSameProfile();
        ExpectSameItemsAndShips();
        ExpectSamePort();
        ExpectSameCrewAndDefences();
        ExpectSameStages();
    }

    void ExpectSameCrewAndDefences() {
        Player& there = OnServer();
        // Kept gives the server's side in the form of a message, which lets the client's objects
        // be compared with it field by field.
        const auto& crew = there.Kept<Wire::MSG_GS2CL_LOAD_CAPTAINS_RESPONSE>();
        const CaptainSystem& captains = Get<CaptainSystem>();
        // The numbers must agree before the loop looks up each of the server's captains on the
        // client and reads through the pointer it gets.
        ASSERT_EQ(captains.CaptainGroupInst().CaptainDict.size(), crew.captains.size());
        for (const auto& captain : crew.captains) EXPECT_EQ(captains.GetCaptain(captain->id)->Exp, captain->exp);
        for (const auto& medal : crew.medals) EXPECT_EQ(captains.GetMedal(medal->id)->Count, medal->count);
        // Parts are compared by their number alone, which is enough to notice a part that was
        // crafted on one side and not on the other.
        EXPECT_EQ(Get<MilitarySystem>().Parts().size(),
                  there.Kept<Wire::MSG_GS2CL_PART_LOAD_PARTS_RESPONSE>().parts.size());

        std::vector<int> posted = Get<CityWallSystem>().CaptainIds();
        // The client's list has a 0 for a post without a captain, while the server's list names
        // just those who are posted. {1, 0} becomes {1} here. The order of the rest is kept, so it
        // is compared too.
        std::erase(posted, 0);
        EXPECT_EQ(posted, there.Kept<Wire::MSG_GS2CL_GATE_GET_CAPTAIN_RESPONSE>().captainId);
        const auto& towers = there.Kept<Wire::MSG_GS2CL_GET_POWER_TOWER_LIST_RESPONSE>().powerTower;
        ASSERT_EQ(Towers().GetAllPowerTower().size(), towers.size());
        for (const auto& tower : towers) EXPECT_EQ(tower->status, Towers().GetPowerTowerInfo(tower->id)->Status());
    }

    void ExpectSameItemsAndShips() {
        Player& there = OnServer();
        // Goes through the client's items and asks the server for its stock of each by id.
        for (const auto& item : Get<ItemSystem>().AllItems()) {
            if (item->BaseData->Type < int(EItemType::ePC_Item_Start)) continue;  // the profile has these
            EXPECT_EQ(item->Amount, StockOf(there, item->Id)) << "item " << item->Id;
        }

        const auto& navy = there.Kept<Wire::MSG_GS2CL_SHIP_INFO_RESPONSE>();
        // The client has one stack for each ship id, the server sorts its ships into armies. Just
        // the idle army is gathered for the comparison. Comparing whole maps takes no notice of
        // the order of the stacks, but it does find a ship that a single side has, or an empty
        // stack that one side has dropped and the other has not.
        std::map<int, int> idleHere, idleThere;
        for (const auto& [shipId, stack] : Ships().ShipSet()) idleHere[shipId] = stack->Count();
        for (const auto& army : navy.shipData)
            for (const auto& stack : army->shipData)
                if (army->state == EArmyState::eIdle) idleThere[stack->nShipId] = stack->nCount;
        EXPECT_EQ(idleHere, idleThere);
        EXPECT_EQ(Ships().GetAllShipSchedule().size(), navy.scheduleInfo.size());

        // The server's entries do not say which ship type they are for; their place in the list
        // does. The first one is type 1, hence the count goes up before it is used.
        int type = 0;
        for (const auto& fitted : there.Kept<Wire::MSG_GS2CL_EQUIPMENT_RESPONSE>().shipEquipmentInfo) {
            const auto here = Ships().ShipEquipment().GetShipEquipmentInfo(EShipType(++type));
            // The server lists a part id for each slot, with 0 for an empty one, while the client
            // lists just the parts that are fitted. So the client's parts are spread over as many
            // zeros as the server has slots: part 12 in slot 0 of three gives {12, 0, 0}. A slot
            // number beyond the server's list throws in at() and does not write past the end.
            std::vector<int> slots(fitted->equipmentList.size());
            for (const auto& part : here->GetEquipPartList()) slots.at(std::size_t(part.SlotID)) = part.UniqueID;
            EXPECT_EQ(slots, fitted->equipmentList) << "ship type " << type;
        }
    }

    void ExpectSamePort() {
        Player& there = OnServer();
        for (const auto& space : there.Kept<Wire::MSG_GS2CL_LOAD_SPACE_RESPONSE>().spaces) {
            const auto here = Port().GetBuildingInfo(space->spaceId);
            // No building on the client counts as id 0 and level 0, which is how the server
            // describes an empty space.
            EXPECT_EQ(here ? here->TableId : 0, space->building->id) << "space " << space->spaceId;
            // For a building the client keeps the level in AdditionalInfo.
            EXPECT_EQ(here ? here->AdditionalInfo : 0, space->building->level) << "space " << space->spaceId;
            EXPECT_EQ(Port().IsSpaceUnlocked(space->spaceId), IsSpaceOpen(there, space->spaceId));
        }
        // Equal numbers here and a match for each UId below together mean that neither side has a
        // job the other lacks.
        EXPECT_EQ(Schedules().GetAllSchedule().size(), JobsOf(there).size());
        for (const auto& job : JobsOf(there)) {
            const auto here = Schedules().TryGetScheduleByUId(job->uId);
            // The remaining time is read through this pointer, so a missing schedule has to end
            // the comparison here.
            ASSERT_NE(here, nullptr);
            // The two sides work the time out for themselves, so up to two seconds of difference
            // pass: 100 against 98.5 is fine, 100 against 97 is not.
            EXPECT_NEAR(here->RemainingTime(), SecondsLeft(there, *job), 2);
        }
        const auto& talents = there.Kept<Wire::MSG_GS2CL_TALENT_INFO_RESPONSE>();
        EXPECT_EQ(Get<TalentSystem>().TalentPoint(), talents.talentPoint);
        // Talents and techs are compared by how many there are, so learning or researching a new
        // one must show on both sides.
        EXPECT_EQ(Get<TalentSystem>().GetAllTalent().size(), talents.talentLevelId.size());
        EXPECT_EQ(Get<TechSystem>().GetAllTech().size(),
                  there.Kept<Wire::MSG_GS2CL_TECH_LOAD_RESPONSE>().techLevelId.size());
    }

    // The server's lists lead: each chapter and quest it knows is looked up on the client, and its
    // state must be the same.
    void ExpectSameQuests() {
        const NewbieQuestGroup& here = Get<NewbieSystem>().NewbieQuests();
        const auto& there = OnServer().Kept<Wire::MSG_GS2CL_NEWBIE_QUEST_INFO_RESPONSE>();
        for (const auto& chapter : there.chapterQuestState)
            EXPECT_EQ(here.GetChapterState(chapter->chapterQuestId)->state.Value(), chapter->state.Value());
        for (const auto& quest : there.questState) {
            ASSERT_NE(here.GetQuest(quest->questId), nullptr);
            EXPECT_EQ(here.GetQuest(quest->questId)->state.Value(), quest->state.Value());
        }
    }

    void ExpectSameStages() {
        const BattleSystem& stages = Get<BattleSystem>();
        // Stars and limit both change hands when a stage is swept or cleared, so each stage of the
        // server's list is compared in both.
        for (const auto& there : OnServer().Kept<Wire::MSG_GS2CL_STAGE_LOAD_RESPONSE>().stageInfo) {
            const auto here = stages.GetStageInfo(there->id);
            ASSERT_NE(here, nullptr);
            EXPECT_EQ(here->stars, there->stars);
            EXPECT_EQ(here->limit, there->limit);
        }
        for (const auto& there : OnServer().Kept<Wire::MSG_GS2CL_STAGE_STAR_REWARD_LOAD_RESPONSE>().rewardInfo)
            EXPECT_EQ(stages.HasGotChapterReward(there->chapter, 1), there->star10 != 0);
    }

    void ExpectSameProfile() {
        const PlayerSystem& player = Get<PlayerSystem>();
        const Wire::PlayerBaseAttribute& profile = ProfileOf(OnServer());
        // These five change by events and not with time, so they must be equal to the last digit.
        EXPECT_EQ(player.Level().Value(), profile.Level);
        EXPECT_EQ(player.Exp().Value(), profile.Exp);
        EXPECT_EQ(player.Vip().Value(), profile.VipLevel);
        EXPECT_EQ(player.Gold().Value(), profile.Gold);
        EXPECT_EQ(player.TotalPower().Value(), profile.TotalPower);

        // Either side may be a step of about a second ahead with what grows.
        const auto step = [](int perHour) { return 1 + 2 * perHour / 3600.0; };
        // The allowance follows the speed of growth: two seconds' worth, and one more for
        // rounding. At 3600 an hour it is 1 + 2 * 3600 / 3600 = 3, and at 0 an hour it is 1.
        EXPECT_NEAR(player.FoodRes().Value(), profile.Food, step(player.FoodRevenueAddPerHour()));
        EXPECT_NEAR(player.MetalRes().Value(), profile.Metal, step(player.MetalRevenueAddPerHour()));
        EXPECT_NEAR(player.OilRes().Value(), profile.Oil, step(player.OilRevenueAddPerHour()));
        EXPECT_NEAR(player.UraniumRes().Value(), profile.Uranium, step(player.UraniumRevenueAddPerHour()));
        // Stamina and energy have a fixed allowance of one point, whatever their speed.
        EXPECT_NEAR(player.Stamina().Value(), profile.Stamina, 1);
        EXPECT_NEAR(player.Energy().Value(), profile.Energy, 1);

        ExpectSameAttributes(player, OnServer());
    }

    /// `before` runs ahead of each step, `after` behind it.
    void Play(
        const std::function<void(const Step&)>& before, const std::function<void()>& after = [] {}) {
        // An ASSERT that fails inside LogIn leaves just LogIn. This check makes Play stop too, as
        // without a login each step would fail for the same reason.
        ASSERT_NO_FATAL_FAILURE(LogIn());
        // Both sides must agree from the start, or the first step would be blamed for a difference
        // it did not make.
        ExpectAgreement();
        // The list is built once. The actions fetch their systems when they are played, so they
        // still find the right ones after a new connection.
        for (const Step& step : Steps()) {
            SCOPED_TRACE(step.name);
            // `before` may prepare a fault for the coming answer or even play the step a first
            // time itself.
            before(step);
            step.play();
            ASSERT_NO_FATAL_FAILURE(Settle());
            // Runs when the step has settled, so a connection broken here breaks between two steps
            // and not in the middle of one. The comparison comes last and judges the state after
            // it.
            after();
            ExpectAgreement();
        }
    }
};

TEST_F(HomeGameTest, ClientAndServerAgreeAfterEachStep) {
    Play([](const Step&) {});
    // Agreement alone would also hold if a step had done nothing on either side. These lines check
    // that the last steps really had their effect.
    EXPECT_GT(Get<CaptainSystem>().GetCaptain(1)->Level, 1);
    EXPECT_TRUE(Get<ShipSystem>().ShipEquipment().IsPartInUse(Hull));
    EXPECT_TRUE(Towers().GetPlacedPowerTower(TowerSpace)->IsBuffUp());
    EXPECT_EQ(Get<WorksBureauSystem>().CurrentWorksBureauData()->Policy(), WorkingPolicy::CityBuilding);
}

TEST_F(HomeGameTest, ARefusalChangesNothingAndTheStepCanBeTriedAgain) {
    Play([this](const Step& step) {
        // The fault has to be used up by the first try below. Play then plays the same step again,
        // and the steps after it build on its success.
        server.Spoil(step.request, Fault::Refuse);
        step.play();
        Settle();
        ExpectAgreement();
    });
}

TEST_F(HomeGameTest, NoBonusIsLostOrDoubledWhenTheConnectionBreaksAfterEachStep) {
    // With Reconnect behind each step, the comparison sees the client after it has connected anew.
    // A bonus that is counted again on loading, or left out, shows as a difference.
    Play([this](const Step&) { StayAWhile(); }, [this] { Reconnect(); });
}

TEST_F(HomeGameTest, NothingIsLostWithAnAnswerThatNeverArrives) {
    Play([this](const Step& step) {
        StayAWhile();
        // Just the answer to this step is hit. The step is not played a second time by the test,
        // so the client has to find out by itself what became of it before Play compares the two
        // sides.
        server.Spoil(step.request, Fault::Cut);
    });
}

TEST_F(HomeGameTest, WhoeverIsRefusedEverythingIsToldWithinHalfAMinute) {
    // The registry is asked id by id, and the ids without a message give null and are passed over.
    // Any message with _LOAD in its name is refused up to 1000 times, so asking again does not
    // help the client.
    for (int id = 0; id < 30'000; ++id)
        if (const auto* const type = Protocol::FindMessage(id);
            type && type->ShortName().find("_LOAD") != std::string_view::npos)
            server.Spoil(id, Fault::Refuse, 1000);
    // Just begins the login, as the loading that belongs to it is about to be refused.
    StartLogIn();
    // The connection must stand before the waiting is counted, so the half minute measures the
    // refusals and not the way in.
    ASSERT_TRUE(world.PumpUntil([] { return Manager().IsGameConnected(); }));
    double waited = 0;
    // Waits up to 60 seconds though 30 are allowed, so a late message fails with its real delay,
    // such as 42.5. If no message comes at all, `waited` ends at 60 and fails as well.
    for (; waited < 60 && !Utility::MessageBoxManager::Instance()->IsShowing(); waited += 0.5) {
        world.Step(0.5);
        // The name needs its namespace, because the fixture's own Settle would hide this function.
        Standin::Settle(world, server, [] { return &Manager(); });
    }
    EXPECT_LE(waited, 30);
}

TEST_F(HomeGameTest, TheChosenCharacterKeepsItsPortraitOnTheNextConnection) {
    LogIn();
    // Role 102 goes with portrait 2. It is checked once before the new connection and once after,
    // so a failure tells whether the choice was not taken or not kept.
    Get<PlayerSystem>().SetPlayerRole(102);
    Settle();
    EXPECT_EQ(Get<PlayerSystem>().PlayerPortraitID(), 2);
    Reconnect();
    EXPECT_EQ(Get<PlayerSystem>().PlayerPortraitID(), 2);
}

TEST_F(HomeGameTest, WhatGrowsByItselfStaysWithinAStepOfTheServersForTenHours) {
    LogIn();
    // Takes some stamina and energy away first, so that both have room to grow.
    Command("pm addattr stamina -60");
    Command("pm addattr energy -100");
    // Two values that stand still would agree as well, so the end of the test compares with this
    // one to see that food did grow.
    const std::int64_t food = Get<PlayerSystem>().FoodRes().Value();
    for (int hour = 0; hour < 10; ++hour) {
        // Compares after each hour and not just at the end, so a slow drift shows in the first
        // hour that it exceeds the allowance.
        Pass(3600, 25);
        ExpectSameProfile();
    }
    EXPECT_GT(Get<PlayerSystem>().FoodRes().Value(), food);
}

}  // namespace
}  // namespace Standin
