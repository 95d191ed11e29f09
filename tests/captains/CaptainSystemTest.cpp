#include "captains/CaptainSystem.h"

#include "captains/CaptainSystemEvents.h"
#include "events/catalogue/CaptainEvents.h"
#include "events/properties/PropertyManager.h"
#include "protocol/messages/Battles.h"
#include "tools/standin/HomeClient.h"

namespace Standin {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

// The first captain's first skill speeds up building by 3, 5, 8, 12 or 18 %. A new account can hire him.
class CaptainSystemTest : public HomeClient {
protected:
    static constexpr int Medals = 31101, ExpCard = 10602, Insignia = 28801;
    static constexpr int LoadRequest = 10701;

    static CaptainSystem& Captains() { return Get<CaptainSystem>(); }
    static int Badge() {
        using CommonUtility::EventSystem::PropertyManager;
        return PropertyManager::Instance().GetProperty<int>(PropertyObserve::PropertyKey::CaptainHintCount)->Value();
    }
    /// What the captains add to the speed of building; the client must agree with the server on it.
    float BuildingBonus() {
        const float bonus = Get<PlayerSystem>().GetAttributeValue(AttributeType::WorkBonusBuilding);
        EXPECT_NEAR(bonus, Attributes(OnServer())[AttributeType::WorkBonusBuilding], 1e-5);
        // What the account has without captains is taken off, and the rest is rounded to three
        // decimals, so that tests can compare it with 0.03f exactly.
        return float(std::round((bonus - _withoutCaptains) * 1000) / 1000);
    }
    template <class Event, class... Values>
    void Ask(Values... values) {
        // Settling lets the server's answer arrive before the caller checks anything.
        CommonUtility::EventSystem::EventSystem::Instance().SendEvent(Event::Allocate(values...));
        Settle();
    }

    // Read from the server while the fixture is built, before any login or hire. Taken later, it
    // would already contain a captain's share.
    const double _withoutCaptains = Attributes(OnServer())[AttributeType::WorkBonusBuilding];
};

TEST_F(CaptainSystemTest, HiringAndUpgradingSpendMedalsAndMoveTheBonus) {
    LogIn();
    // Recording starts after the login, so the lists hold only what the test itself causes.
    const auto& added = Record<AddCaptainNotifyEvent>([](auto& event) { return event.CaptainRef->ID; });
    const auto& changed = Record<CaptainNotifyEvent>([](auto& event) { return event.CaptainRef->Quality; });
    const auto& medals = Record<MedalNotifyEvent>([](auto& event) { return event.MedalRef->Count; });
    const std::int64_t power = Get<PlayerSystem>().TotalPower().Value();
    EXPECT_EQ(Badge(), 1);
    EXPECT_TRUE(Captains().IsCaptainUsing(1));

    Ask<HireCaptainEvent>(1);
    EXPECT_FALSE(Captains().IsCaptainUsing(1));
    EXPECT_EQ(BuildingBonus(), 0.03f);
    EXPECT_EQ(Badge(), 0);

    // No medals are left after the hire, so this request changes nothing: below, only quality 2 is
    // recorded, and the medals go 0, 20, 0.
    Ask<UpgradeCaptainEvent>(1);
    Grant({{Medals, 20}});
    EXPECT_EQ(Badge(), 1);
    Ask<UpgradeCaptainEvent>(1);
    EXPECT_EQ(BuildingBonus(), 0.05f);
    // At quality 2 the first skill is worth 800, and the base at level 1 and rank 1 is 20.
    EXPECT_EQ(Captains().CaptainPower(), 820);
    EXPECT_EQ(Get<PlayerSystem>().TotalPower().Value(), power + 820);
    EXPECT_THAT(added, ElementsAre(1));
    EXPECT_THAT(changed, ElementsAre(2));
    EXPECT_THAT(medals, ElementsAre(0, 20, 0));

    Grant({{Medals, 1000}});
    for (int quality = 2; quality < 5; ++quality) Command("upgradecaptain 1");
    EXPECT_EQ(BuildingBonus(), 0.18f);
    EXPECT_EQ(Badge(), 0);
}

TEST_F(CaptainSystemTest, ACaptainRisesToTheLastRankAndLearnsAFifthSkill) {
    LogIn();
    Command("hirecaptain 1");
    const auto captain = Captains().GetCaptain(1);
    Grant({{ExpCard, 1000}, {Medals, 10}});
    // Foreseen before the cards are spent, at 5000 experience each. The real captain must end up
    // at the same level and the same progress.
    const Captain::Progress foreseen = captain->CalculateExp(2 * 5000);
    Ask<AddExpCaptainEvent>(1, ExpCard, 2);
    EXPECT_EQ(foreseen, (Captain::Progress{captain->Level, captain->CurExp(), captain->MaxExp()}));
    EXPECT_FALSE(Captains().IsCaptainRankUp(*captain));

    Grant({{Insignia, 100}, {Insignia + 1, 100}, {Insignia + 2, 100}});
    for (int rank = 1; rank < 5; ++rank) {
        ASSERT_TRUE(Captains().IsCaptainRankUp(*captain)) << rank;
        Ask<RankUpCaptainEvent>(1);
        // A new rank raises the level limit, so he is no longer full. The cards that follow fill
        // him up again, or the next round could not begin.
        EXPECT_FALSE(Captains().IsCaptainRankUp(*captain));
        Command("addcaptainexp 1 10602 100");
    }
    EXPECT_TRUE(captain->IsLevelLimit());
    EXPECT_FALSE(Captains().IsCaptainRankUp(*captain));

    const int power = captain->Power();
    Ask<RandomSkillCaptainEvent>(1);
    const int candidate = captain->Skill5Candidate;
    EXPECT_NE(candidate, 0);
    // A drawn skill is just an offer and adds no power. Once it replaces the fifth skill it brings
    // 200, its worth at quality 1.
    EXPECT_EQ(captain->Power(), power);
    Ask<ReplaceSkillCaptainEvent>(1);
    EXPECT_EQ(captain->Skill5ID, candidate);
    EXPECT_EQ(captain->Power(), power + 200);
    EXPECT_EQ(BuildingBonus(), 0.03f);
}

TEST_F(CaptainSystemTest, ARefusedLoadIsAskedForAgainAfterThreeSeconds) {
    server.Spoil(LoadRequest, Fault::Refuse, 1000);
    const Core::Stopwatch watch;
    StartLogIn();
    // Only the player's system is waited for, since the captains cannot be ready while their load
    // is refused.
    ASSERT_TRUE(world.PumpUntil([] { return Get<PlayerSystem>().IsReady(); }));
    Wire::MSG_GS2CL_MODIFY_CAPTAIN_NOTIFY early;
    (early.captain = std::make_shared<Wire::CaptainInfo>())->id = 2;
    Hear(early);
    EXPECT_THAT(world.complaints, Contains(HasSubstr("OnRecvNotifyCaptainMessage _LoadedCaptain == false")));
    server.Spoil(LoadRequest, Fault::Refuse);
    SecondsUntilReady(Captains());
    EXPECT_TRUE(Captains().IsReady());
    EXPECT_GE(watch.Elapsed(), std::chrono::seconds(3));
    EXPECT_EQ(Captains().GetCaptain(2), nullptr);
}

TEST_F(CaptainSystemTest, NeitherAnotherLoadNorADeletionLeavesABonusBehind) {
    LogIn();
    Command("hirecaptain 1");
    server.Spoil(LoadRequest, Fault::Twice);
    Reconnect();
    // A load that added its bonus to the old one would give at least 0.06 here.
    EXPECT_EQ(BuildingBonus(), 0.03f);

    const auto& deleted = Record<DeleteCaptainNotifyEvent>([](auto& event) { return event.CaptainID; });
    for (const char* const command : {"pm delcaptain 1", "pm delcaptain 0"}) {
        Command(command);
        EXPECT_EQ(Captains().GetCaptain(1), nullptr);
        EXPECT_EQ(BuildingBonus(), 0);
        Grant({{Medals, 10}});
        Command("hirecaptain 1");
    }
    // The second command names captain 0, yet captain 1 is gone after it as well. The event passes
    // on that 0, so listeners must not expect the id of a captain they know.
    EXPECT_THAT(deleted, ElementsAre(1, 0));
}

TEST_F(CaptainSystemTest, AQualityOutOfRangeGivesNoBonus) {
    LogIn();
    Command("hirecaptain 1");
    Wire::MSG_GS2CL_MODIFY_CAPTAIN_NOTIFY notice;
    // The notice has no captain yet, and must be survived. Complaints are cleared afterwards, so
    // that only the later notices are judged.
    Hear(notice);
    (notice.captain = std::make_shared<Wire::CaptainInfo>())->id = 1;
    notice.captain->quality = 9;
    world.complaints.clear();
    Hear(notice);
    // BuildingBonus() would fail here, because it also compares with the server, where he still
    // has quality 1.
    EXPECT_NEAR(Get<PlayerSystem>().GetAttributeValue(AttributeType::WorkBonusBuilding), _withoutCaptains, 1e-6);
    notice.captain->quality = 1;
    Hear(notice);
    EXPECT_EQ(BuildingBonus(), 0.03f);
    EXPECT_THAT(world.complaints, testing::IsEmpty());
}

TEST_F(CaptainSystemTest, QuestsCountCaptainsUpToWhatTheyAsk) {
    LogIn();
    Grant({{Medals, 20}, {Medals + 1, 10}});
    for (const char* const command : {"hirecaptain 1", "hirecaptain 2", "upgradecaptain 1"}) Command(command);
    struct Case {
        int quality, count, progress;
    };
    // Captain 1 has quality 2 and captain 2 has quality 1. Higher qualities count too, so 3 of
    // quality 1 gives progress 2, and 1 of quality 1 gives 1 although two would do.
    for (const Case& c : {Case{1, 0, 0}, {1, 1, 1}, {1, 3, 2}, {2, 2, 1}, {3, 1, 0}}) {
        // Begins at -1, so that a progress which is never written cannot pass for 0.
        int progress = -1;
        EXPECT_EQ(Captains().CheckCaptainQuality(c.quality, c.count, progress), c.progress == c.count);
        EXPECT_EQ(progress, c.progress) << c.count << " of quality " << c.quality;
    }
    int progress = 0;
    EXPECT_TRUE(Captains().CheckCaptainCount(2, progress));
}

}  // namespace
}  // namespace Standin
