// One game at home from end to end. After each step the client must know what the server knows.

#include "base/model/PortClient.h"
#include "items/ItemSystem.h"
#include "research/talents/TalentSystem.h"
#include "research/tech/TechSystem.h"
#include "tables/items/AttributeTypeSettings.h"
#include "tools/standin/rules/Jobs.h"

namespace Standin {
namespace {

class HomeGameTest : public PortClient {
protected:
    struct Step {
        const char* name;
        int request;  ///< the id of the message that carries it out
        std::function<void()> play;
    };
    template <class Request>
    static Step By(const char* name, std::function<void()> play) {
        return {name, Request::Schema.messageId, std::move(play)};
    }

    /// Each may be played again after a refusal.
    std::vector<Step> Steps() {
        using Pm = Wire::MSG_CL2GS_PM_COMMAND_REQUEST;
        return {
            By<Pm>("get gold", [] { Get<PmSystem>().ProcessCommand("pm addattr gold 100000"); }),
            By<Pm>("rise in level", [] { Get<PmSystem>().ProcessCommand("pm addattr exp 20000"); }),
            By<Pm>("rise as a VIP", [] { Get<PmSystem>().ProcessCommand("pm addattr vipexp 3000"); }),

            By<Wire::MSG_CL2GS_CONSTRUCT_BUILDING_REQUEST>("build",
                                                           [] {
                                                               BuildRequestResult result{};
                                                               EXPECT_TRUE(Port().SendConstructBuilding(
                                                                   LaboratorySpace, Laboratory, result));
                                                           }),
            By<Wire::MSG_CL2GS_FREE_FINISH_BUILDING_REQUEST>("finish free",
                                                             [] { EXPECT_TRUE(Port().SendFreeFinish()); }),
            By<Wire::MSG_CL2GS_LEVEL_UP_BUILDING_REQUEST>("upgrade", &UpgradeHeadquarters),
            By<Wire::MSG_CL2GS_CANCEL_BUILDING_REQUEST>("cancel", [] { Port().SendCancelWork(); }),
            By<Wire::MSG_CL2GS_LEVEL_UP_BUILDING_REQUEST>("upgrade again", &UpgradeHeadquarters),
            By<Wire::MSG_CL2GS_USE_SPEED_UP_ITEM_PACK_REQUEST>(
                "speed up",
                [] {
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
        };
    }

    static void UpgradeHeadquarters() {
        BuildRequestResult result{};
        EXPECT_TRUE(Port().SendUpgradeBuilding(HeadquartersSpace, result));
    }

    void ExpectAgreement() {
        ExpectSameProfile();
        ExpectSamePort();
    }

    void ExpectSamePort() {
        Player& there = OnServer();
        for (const auto& space : there.Kept<Wire::MSG_GS2CL_LOAD_SPACE_RESPONSE>().spaces) {
            const auto here = Port().GetBuildingInfo(space->spaceId);
            EXPECT_EQ(here ? here->TableId : 0, space->building->id) << "space " << space->spaceId;
            EXPECT_EQ(here ? here->AdditionalInfo : 0, space->building->level) << "space " << space->spaceId;
            EXPECT_EQ(Port().IsSpaceUnlocked(space->spaceId), IsSpaceOpen(there, space->spaceId));
        }
        EXPECT_EQ(Schedules().GetAllSchedule().size(), JobsOf(there).size());
        for (const auto& job : JobsOf(there)) {
            const auto here = Schedules().TryGetScheduleByUId(job->uId);
            ASSERT_NE(here, nullptr);
            EXPECT_NEAR(here->RemainingTime(), SecondsLeft(there, *job), 2);
        }
        const auto& talents = there.Kept<Wire::MSG_GS2CL_TALENT_INFO_RESPONSE>();
        EXPECT_EQ(Get<TalentSystem>().TalentPoint(), talents.talentPoint);
        EXPECT_EQ(Get<TalentSystem>().GetAllTalent().size(), talents.talentLevelId.size());
        EXPECT_EQ(Get<TechSystem>().GetAllTech().size(),
                  there.Kept<Wire::MSG_GS2CL_TECH_LOAD_RESPONSE>().techLevelId.size());
    }

    void ExpectSameProfile() {
        const PlayerSystem& player = Get<PlayerSystem>();
        const Wire::PlayerBaseAttribute& profile = ProfileOf(OnServer());
        EXPECT_EQ(player.Level().Value(), profile.Level);
        EXPECT_EQ(player.Exp().Value(), profile.Exp);
        EXPECT_EQ(player.Vip().Value(), profile.VipLevel);
        EXPECT_EQ(player.Gold().Value(), profile.Gold);
        EXPECT_EQ(player.TotalPower().Value(), profile.TotalPower);

        // Either side may be a step of about a second ahead with what grows.
        const auto step = [](int perHour) { return 1 + 2 * perHour / 3600.0; };
        EXPECT_NEAR(player.FoodRes().Value(), profile.Food, step(player.FoodRevenueAddPerHour()));
        EXPECT_NEAR(player.MetalRes().Value(), profile.Metal, step(player.MetalRevenueAddPerHour()));
        EXPECT_NEAR(player.OilRes().Value(), profile.Oil, step(player.OilRevenueAddPerHour()));
        EXPECT_NEAR(player.UraniumRes().Value(), profile.Uranium, step(player.UraniumRevenueAddPerHour()));
        EXPECT_NEAR(player.Stamina().Value(), profile.Stamina, 1);
        EXPECT_NEAR(player.Energy().Value(), profile.Energy, 1);

        const Attributes summed(OnServer());
        for (const auto& row : TableManager::AttributeTypeSettings::GetAll()) {
            const int id = row.AttributeTypeID, type = id / 100, target = id % 100;
            const double here = double(player.GetAbilityValue(type, target)) + player.GetAbilityIntValue(type, target) +
                                double(player.GetAbilityLongValue(type, target));
            EXPECT_NEAR(here, summed[id], 1e-4) << "attribute " << id;
        }
    }

    /// `before` runs ahead of each step, `after` behind it.
    void Play(
        const std::function<void(const Step&)>& before, const std::function<void()>& after = [] {}) {
        ASSERT_NO_FATAL_FAILURE(LogIn());
        ExpectAgreement();
        for (const Step& step : Steps()) {
            SCOPED_TRACE(step.name);
            before(step);
            step.play();
            ASSERT_NO_FATAL_FAILURE(Settle());
            after();
            ExpectAgreement();
        }
    }
};

TEST_F(HomeGameTest, ClientAndServerAgreeAfterEachStep) {
    Play([](const Step&) {});
}

TEST_F(HomeGameTest, ARefusalChangesNothingAndTheStepCanBeTriedAgain) {
    Play([this](const Step& step) {
        server.Spoil(step.request, Fault::Refuse);
        step.play();
        Settle();
        ExpectAgreement();
    });
}

TEST_F(HomeGameTest, NoBonusIsLostOrDoubledWhenTheConnectionBreaksAfterEachStep) {
    Play([](const Step&) {}, [this] { Reconnect(); });
}

TEST_F(HomeGameTest, NothingIsLostWithAnAnswerThatNeverArrives) {
    Play([this](const Step& step) { server.Spoil(step.request, Fault::Cut); });
}

TEST_F(HomeGameTest, WhatGrowsByItselfStaysWithinAStepOfTheServersForTenHours) {
    LogIn();
    Command("pm addattr stamina -60");
    Command("pm addattr energy -100");
    const std::int64_t food = Get<PlayerSystem>().FoodRes().Value();
    for (int hour = 0; hour < 10; ++hour) {
        Pass(3600, 25);
        ExpectSameProfile();
    }
    EXPECT_GT(Get<PlayerSystem>().FoodRes().Value(), food);
}

}  // namespace
}  // namespace Standin
