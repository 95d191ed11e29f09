/*
 * Checks the judging of numbered conditions and the texts that word them. A condition is a type
 * with two values, and the type decides what the values mean and whether progress is reported. The
 * tests first bring the player into a known state on the server or through a message, then run a
 * table of cases against it. The manager in use is static state, which a check has to restore and
 * which a test must reset after changing it.
 */
#include "events_and_quests/conditions/ConditionCheck.h"

#include "base/model/PortClient.h"
#include "core/text/ORVUtility.h"
#include "protocol/messages/Store.h"
#include "tables/base/BuildingSettings.h"
#include "tables/base/ConditionSettings.h"
#include "tools/standin/Rules.h"

namespace Standin {
namespace {

using ConditionCheckTest = PortClient;
// Put into the progress before a check. If it is still there afterwards, that type has reported
// none.
constexpr int Untouched = -7;

struct Case {
    int type, value1, value2;
    bool holds;
    // Left out of a case, it demands that the check does not touch the progress.
    int progress = Untouched;
};

void ExpectAll(std::initializer_list<Case> cases) {
    for (const Case& c : cases) {
        // Names the case in a failure, as all of them share the same two expectations.
        SCOPED_TRACE(Core::Format("{0} ({1}, {2})", c.type, c.value1, c.value2));
        int progress = Untouched;
        EXPECT_EQ(ConditionCheck::CheckCondition(c.type, c.value1, c.value2, progress), c.holds);
        EXPECT_EQ(progress, c.progress);
    }
}

ConditionCheck::Row RowOf(int type, int value1, int value2) {
    ConditionCheck::Row row;
    row.Type = type;
    row.Value1 = value1;
    row.Value2 = value2;
    return row;
}

TEST_F(ConditionCheckTest, JudgesWhatThePlayerHas) {
    // Refers to the answer that the server keeps, so it must be filled before the client asks for
    // its statistics.
    auto& statistics = *OnServer().Kept<Wire::MSG_GS2CL_QUERY_STATISTICS_RESPONSE>().statisticsData;
    statistics.produceShip = 40;
    statistics.killL3Cyber = 2;
    statistics.scout = 1;
    LogIn();
    Me().RequestStatistics();
    SetLevel(HeadquartersSpace, 3);
    Command("pm passpvestage 2");
    Command("pm addattr metal 90000000");
    // Read after the level and the metal have been changed, so that the last case on it can ask
    // for exactly one more than he has.
    const int power = int(Me().TotalPower().Value());
    // Types differ in the progress they give. Type 69 caps it at what is asked: with 40 ships, 30
    // asked gives 30 and 41 asked gives 40. Type 2 gives the level itself, 3 even if 2 is asked.
    // Type 102 is its reverse and holds below the level given: at level 3 it fails for 3 and holds
    // for 4.
    ExpectAll({{1, 0, 1, true},
               {1, 0, 2, false, 1},
               {2, Headquarters, 2, true, 3},
               {2, Headquarters, 4, false, 3},
               {102, Headquarters, 3, false},
               {102, Headquarters, 4, true},
               {10, HeadquartersSpace, 3, true, 3},
               {10, 9999, 0, false, 0},
               {3, 100101, 0, true},
               {3, 100101, 1, false, 0},
               {12, 2, 0, true, 1},
               {12, 3, 0, false},
               {69, 0, 30, true, 30},
               {69, 0, 41, false, 40},
               {27, 0, 1, true},
               {62, 0, 1, false},
               {74, 3, 2, true},
               {74, 2, 1, false},
               {74, 6, 0, true},
               {74, 6, 1, false},
               {320, 21, 0, false},
               {320, 21, INT_MAX, true},
               {321, 1, 1, false},
               {321, 1, 0, true},
               {329, 2, 0, true},
               {330, 22, 90'000'000, true},
               {330, 21, 90'000'000, false},
               {330, 0, 90'000'000, false},
               {330, 0, 0, true},
               {334, 2, 0, false},
               {400, 90, 0, true},
               {400, 90, 1, false},
               {1121, 0, 5, true, 5},
               {1121, 0, power + 1, false, power},
               {22, 0, 0, true},
               {204, 0, 0, true},
               {0, 0, 0, false},
               {2068, 201, 0, false},
               // No shield is up, no troop is out, and he has no alliance.
               {201, 5, 0, true},
               {202, 0, 0, true},
               {301, 0, 1, false}});
}

TEST_F(ConditionCheckTest, JudgesHowFarTheTutorialIs) {
    LogIn();
    Wire::MSG_GS2CL_NEWBIE_QUEST_INFO_NOTIFY news;
    // These three chapters get state 2. The fifth stays out, so that a later one can be finished
    // while its predecessor is not.
    for (const int id : {1, 3, 7}) {
        AddTo(news.chapterQuestState).chapterQuestId = id;
        news.chapterQuestState.back()->state = 2;
    }
    constexpr int Open = 6000201, Finished = 6000202, Awarded = 6000101, Unknown = 6000901;
    // The states are handed out in order: Open gets 0, Finished 1 and Awarded 2. Unknown is never
    // sent.
    for (int state = 0; const int id : {Open, Finished, Awarded}) {
        AddTo(news.questState).questId = id;
        news.questState.back()->state = state++;
    }
    Hear(news);
    // For type 310 the second value picks the question. 1 holds for the unknown quest, 2 for the
    // finished one but no longer for the awarded one, and 3 and 4 for the awarded one. Type 304
    // compares the quest's state, and an unknown quest holds for 0.
    ExpectAll({{304, Open, 1, false},
               {304, Finished, 1, true},
               {304, Unknown, 0, true},
               {309, 1, 1, true},
               {309, 2, 1, false},
               {310, Unknown, 1, true},
               {310, Finished, 1, false},
               {310, Finished, 2, true},
               {310, Awarded, 2, false},
               {310, Open, 3, false},
               {310, Awarded, 3, true},
               {310, Finished, 4, false},
               {310, Awarded, 4, true},
               {310, Awarded, 5, false},
               {333, 1, 0, true},
               {333, 1, 2, true},
               {333, 2, 0, false},
               {333, 2, 1, true},
               {333, 3, 2, true},
               // The eighth lacks its own condition, the fifth the chapter before.
               {333, 8, 1, false},
               {333, 5, 2, false},
               {333, 99, 0, true}});
}

TEST_F(ConditionCheckTest, AListStopsAtItsFirstFailureAndGivesTheManagerBackOnEveryWayOut) {
    LogIn();
    const auto passes = RowOf(22, 0, 0), fails = RowOf(0, 0, 0), throws = RowOf(333, 1, 3);
    // The throwing row stands last. If the list went on after its first failure, the test would
    // end in an exception.
    const std::vector<const ConditionCheck::Row*> rows{&passes, &fails, &throws};
    const ConditionCheck::Row* failed = nullptr;
    EXPECT_FALSE(ConditionCheck::CheckConditions(&rows, failed));
    EXPECT_EQ(failed, &fails);
    // No list counts as fulfilled, and the failed row of the call before is cleared.
    EXPECT_TRUE(ConditionCheck::CheckConditions(nullptr, failed));
    EXPECT_EQ(failed, nullptr);

    // It is never asked, only kept.
    const auto* const other = reinterpret_cast<const ConditionCheck::Manager*>(&rows);
    ConditionCheck::SetUsedSystem(other);
    EXPECT_TRUE(ConditionCheck::CheckCondition(RowOf(333, 1, 1)));
    // The second value 3 is one that type 333 does not know. The manager set above must be in use
    // again after the exception just as after the normal return.
    EXPECT_THROW(ConditionCheck::CheckCondition(throws), std::invalid_argument);
    EXPECT_EQ(ConditionCheck::usedSystem(), other);
    // The pointer is static and leads to a local variable, so it must not outlive this test.
    ConditionCheck::SetUsedSystem(nullptr);
}

TEST_F(ConditionCheckTest, WordsRequirementsAndProgress) {
    struct Wording {
        int type, value1, value2;
        std::string format, expected;
    };
    const std::string name = TableManager::BuildingSettings::Get(Headquarters)->Name;
    // Taken by value, because the call writes its result over the format.
    for (Wording c : {Wording{0, 1, 2, "{0}", "{0}"},
                      {19, 0, 15000, "{0}", "15000"},
                      {1, 0, 15000, "{0}", "15,000"},
                      {74, 3000, 2000, "{0} {1}", "3000 2,000"},
                      {2, Headquarters, 2, "{0} {1}", name + " 2"},
                      {2, 1, 2, "{0}", "{0}"},
                      {23, 2, 1, "{0}", "{CaptainShipGoodAt_2}"},
                      {23, 5, 1, "{0}", "{0}"},
                      {57, 5, 1, "{0}", "{CaptainQuality_Legendary}"},
                      {71, 0, 1000, "{0}", "1,000"},
                      {71, 0, 1000, "{1} of {0}", "{1} of {0}"},
                      {12, 13, 0, "{0}-{1}", "2-3"},
                      {81, 0, 172'799, "{0}", "1"},
                      {309, 1, 1, "", "新手章節[1]是否已領獎為[1]"},
                      {400, 9, 0, "x", "標記[9]為[True]"}}) {
        // Type 19 writes 15000 plainly, type 1 with a separator. Type 81 turns seconds into whole
        // days, so 172,799 is 1, a second short of 2. A format that asks for a value the type does
        // not supply stays as it was, and types 309 and 400 replace the format altogether.
        ConditionCheck::GetRequreConditionText(c.format, c.type, c.value1, c.value2);
        EXPECT_EQ(c.format, c.expected) << c.type;
    }
    EXPECT_EQ(ConditionCheck::GetRequreConditionText(201, 0, 0), "{Message_100081}");
    EXPECT_EQ(ConditionCheck::GetRequreConditionText(2, 1, 1), "");
    // Progress is kept between 0 and the target: 7000 of 5000 is shown as full.
    EXPECT_EQ(ConditionCheck::GetProgressConditionText(1, 7000, 5000), "5,000/5,000");
    // A negative progress is raised to 0 and a target of 0 to 1.
    EXPECT_EQ(ConditionCheck::GetProgressConditionText(1, -3, 0), "0/1");
    // Type 81 counts seconds, so both sides are written as times: 90,061 is one day, one hour, one
    // minute and one second.
    EXPECT_EQ(ConditionCheck::GetProgressConditionText(81, 90'061, 172'800),
              ORVUtility::SecondsToFullTimeString(90'061) + "/" + ORVUtility::SecondsToFullTimeString(172'800));
}

}  // namespace
}  // namespace Standin
