/*
 * Checks the tables behind what the client shows, from the emoji filter and loading tips to help
 * texts and links. Each test loads small tables, given as a column line and rows split by bars,
 * and then asks the static lookups of the settings classes. A second load of a class merges: a row
 * with a known ID is replaced, other rows stay, and the derived lists follow.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "tables/TestTables.h"
#include "tables/player/ActivitySettings.h"
#include "tables/player/HelpSettings.h"
#include "tables/player/LanguageSettings.h"
#include "tables/player/LinkSettings.h"
#include "tables/player/NotificationSettings.h"
#include "tables/player/WordSettings.h"

namespace TableManager {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

class ClientTextsTest : public testing::Test {
protected:
    Engine::TestWorld world;
    TestTables tables;
};

TEST_F(ClientTextsTest, RefusesEmojis) {
    // OnValidateInput hands back the character it accepts, so any other result counts as a
    // refusal.
    const auto accepts = [](char32_t character) {
        return EmojiFilterSettings::OnValidateInput(U"", 0, character) == character;
    };
    EXPECT_TRUE(accepts(U'\U0001F600')) << "not loaded yet";
    EXPECT_THAT(EmojiFilterSettings::patterns(), IsEmpty());
    // 9728 to 10175 is U+2600 to U+27BF, and an End of 0 makes row 2 the single U+00A9. Row 3 runs
    // backwards and row 4 ends above 0xFFFF, so both are dropped with a complaint in each of the
    // two loads, four in all, while the patterns are not doubled.
    for (int load = 0; load < 2; ++load)
        tables.Load<EmojiFilterSettings>("ID|Begin|End", {"1|9728|10175", "2|169|0", "3|50|40", "4|65|70000"});
    EXPECT_THAT(EmojiFilterSettings::patterns(), ElementsAre("\\p{Cs}", "[\\u2600-\\u27BF]", "[\\u00A9]"));
    EXPECT_EQ(world.complaints.size(), 4u) << "two rows are no ranges";
    for (const int refused : {0x2600, 0x27BF, 0xA9, 0xD800, 0x1F600})
        EXPECT_FALSE(accepts(char32_t(refused))) << refused;
    // Neighbours of the refused ranges, plus 0x32 (50) and 0x41 (65), where the dropped rows 3 and
    // 4 begin.
    for (const int accepted : {0x25FF, 0x27C0, 0xA8, 0x41, 0x32, 0xE000})
        EXPECT_TRUE(accepts(char32_t(accepted))) << accepted;
    EXPECT_TRUE(EmojiFilterSettings::IsEmoji(U"Port \u2693 Royal"));
    EXPECT_FALSE(EmojiFilterSettings::IsEmoji(U"Port Royal"));
}

TEST_F(ClientTextsTest, TipsComeInTurn) {
    EXPECT_EQ(LoadingTipsSettings::GetRandomTips(), "");
    tables.Load<LoadingTipsSettings>("ID|Tipsinfo|IsOpen", {"1|a|1", "2|b|0"});
    EXPECT_EQ(LoadingTipsSettings::GetRandomTips(), "a");
    EXPECT_EQ(LoadingTipsSettings::GetRandomTips(), "a") << "there is only one";

    tables.Load<LoadingTipsSettings>("ID|Tipsinfo|IsOpen", {"3|c|1", "4|d|1"});
    std::vector<std::string> tips;
    for (int i = 0; i < 6; ++i) tips.push_back(LoadingTipsSettings::GetRandomTips());
    EXPECT_THAT(std::vector(tips.begin(), tips.begin() + 3), testing::Each(testing::AnyOf("a", "c", "d")));
    // Six draws are two equal rounds. As three different tips turn up in them, each round holds
    // every open tip once, in whatever order.
    EXPECT_TRUE(std::equal(tips.begin(), tips.begin() + 3, tips.begin() + 3));
    EXPECT_THAT(std::set(tips.begin(), tips.end()), UnorderedElementsAre("a", "c", "d"));
}

TEST_F(ClientTextsTest, NotificationsGoOutAsJson) {
    EXPECT_EQ(NotificationSettings::ConvertAllToJSONString(), R"({"list":[]})");
    tables.Load<NotificationSettings>("NotificationID|Icon|Title|Info|Pic|merge",
                                      {R"(2|10|T"1|I\1|20|0)", "1|0|港|||1"});
    EXPECT_EQ(NotificationSettings::ConvertAllToJSONString(),
              R"({"list":[{"notificationId":2,"icon":10,"title":"T\"1","info":"I\\1","pic":20,"merge":0},)"
              R"({"notificationId":1,"icon":0,"title":"港","info":"","pic":0,"merge":1}]})");
}

TEST_F(ClientTextsTest, LanguagesAndActivities) {
    // For a code that two rows share the first row wins; the lookup minds case, and an unknown
    // code gives 0.
    tables.Load<LanguageSettings>("LanguageID|LanguageCode", {"10001|en", "10002|zh-TW", "10003|en"});
    EXPECT_EQ(LanguageSettings::GetLanguageIDByCode("en"), 10001);
    EXPECT_EQ(LanguageSettings::GetLanguageIDByCode("zh-tw"), 0);
    // Row 1 takes its parent from the second parameter. Row 2 lacks that parameter and row 3 has
    // another type, so both give 0.
    tables.Load<ActivitySettings>("ActivityID|Type|Parameters", {"1|1|5,1200", "2|1|5", "3|2|5,1200"});
    EXPECT_EQ(ActivitySettings::Get(1)->Parent(), 1200);
    EXPECT_EQ(ActivitySettings::Get(2)->Parent(), 0);
    EXPECT_EQ(ActivitySettings::Get(3)->Parent(), 0);

    // Row 1 now points to row 3, which is still there from the first load, so the dangling 1200 is
    // gone.
    tables.Load<ActivitySettings>("ActivityID|Type|Parameters", {"1|1|5,3", "4|1|5,0"});
    EXPECT_THAT(ActivitySettings::GetInstance().BrokenReferences(), IsEmpty()) << "0 stands for no other activity";
}

TEST_F(ClientTextsTest, HelpAndAchievementsAreForThisPlatform) {
    // Only rows with Device 2 count here, which leaves language 11 without any.
    tables.Load<HelpSettings>("ID|Language|Device", {"1|10|1", "2|10|2", "3|10|2", "4|11|1"});
    EXPECT_EQ(HelpSettings::GetByLang(10), HelpSettings::Get(3)) << "the last one holds";
    EXPECT_EQ(HelpSettings::GetByLang(11), nullptr);
    tables.Load<GooglePlayGlorySettings>("ID|TriggerType", {"1|2", "2|0", "3|2"});
    EXPECT_THAT(*GooglePlayGlorySettings::GetListByTrigger(GooglePlayGloryTriggerType::Stage),
                ElementsAre(GooglePlayGlorySettings::Get(1), GooglePlayGlorySettings::Get(3)));
    EXPECT_EQ(GooglePlayGlorySettings::GetListByTrigger(GooglePlayGloryTriggerType::Tech), nullptr);
    // Links are grouped by ID / 100, so 702 and 701 make up list 7, in table order.
    tables.Load<SourceLinkSettings>("SourceLinkID", {"702", "701"});
    EXPECT_THAT(*SourceLinkSettings::GetLinkList(7),
                ElementsAre(SourceLinkSettings::Get(702), SourceLinkSettings::Get(701)));
}

}  // namespace
}  // namespace TableManager
