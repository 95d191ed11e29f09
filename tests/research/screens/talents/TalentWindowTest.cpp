#include "base/screens/buildings/ScreenClient.h"
#include "research/screens/talents/TalentItemUI.h"
#include "research/screens/talents/TalentTreeUI.h"
#include "research/talents/TalentSystem.h"
#include "tables/growth/TalentSettings.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class TalentWindowTest : public ScreenClient {
protected:
    static constexpr int FirstTalent = 1, SecondTalent = 2, ResetItem = 27601;

    void SetUp() override {
        ScreenClient::SetUp();
        Windows().Show(UIName::TalentUI);
        Await(UIName::TalentUI);
    }
    static Engine::SceneObject& Screen() { return Window(UIName::TalentUI); }
    // The server's number is moved by the difference to what the client knows. With 2 points known
    // and 5 wanted, 3 are added, so the client has to be up to date when this is called.
    void SetPoints(int points) {
        OnServer().Number("talent points") += points - Get<TalentSystem>().TalentPoint();
        SetStock({{Food, 1}});  // after which the server tells them
    }
    // Calls the tree's click handler directly, then gives the window time to show the choice.
    void Choose(int talentId) {
        Screen().Get<TalentTreeUI>()->OnClickItem(*TableManager::TalentSettings::Get(talentId));
        PlayFor(0.3);
    }
    // The names come in the order of this list, not in that of the screen, which the comparisons
    // rely on.
    static std::vector<std::string> UsableButtons() {
        std::vector<std::string> names;
        for (const char* name : {"UnlockButton", "UpgradeButton", "UpgradeToMaxButton"})
            if (IsUsable(Screen(), name)) names.emplace_back(name);
        return names;
    }
    // A talent without a level yet has no entry, which counts as 0.
    static int LevelOf(int talentId) {
        const auto* const level = Get<TalentSystem>().GetNowTalentLevel(talentId);
        return level ? level->Level : 0;
    }
};

TEST_F(TalentWindowTest, PointsBuyOneLevelOrAllAndAnItemBringsThemBack) {
    Choose(FirstTalent);
    EXPECT_THAT(UsableButtons(), IsEmpty());
    EXPECT_EQ(TextOf(Screen(), "ButtonInfoText"), "You need more talent points.");
    SetPoints(5);
    EXPECT_THAT(UsableButtons(), ElementsAre("UpgradeButton", "UpgradeToMaxButton"));

    Press(Screen(), "UpgradeButton");
    EXPECT_EQ(LevelOf(FirstTalent), 1);
    // Goes from level 1 to the highest, 3. Three of the five points are then spent, which leaves
    // the 2 checked below.
    Press(Screen(), "UpgradeToMaxButton");
    EXPECT_EQ(LevelOf(FirstTalent), 3);
    EXPECT_EQ(TextOf(Screen(), "TalentPoint"), "2");
    EXPECT_TRUE(IsSeen(Screen(), "AchievedMaxLevelText"));

    Standin::Give(OnServer(), {{ResetItem, 1}});
    // The item has to reach the client before the reset is asked for.
    PlayFor(0.5);
    Screen().Get<TalentTreeUI>()->OnClickResetTalent();
    PlayFor(0.3);
    Press(Screen(), "use");
    EXPECT_EQ(LevelOf(FirstTalent), 0);
    EXPECT_EQ(TextOf(Screen(), "TalentPoint"), "5");
    EXPECT_THAT(world.complaints, IsEmpty());
}

TEST_F(TalentWindowTest, ATalentTellsWhatItRequiresAndOnceUnlockedWhatItGives) {
    SetPoints(5);
    Choose(SecondTalent);
    // The requirement that is not met yet is shown in place of the effect.
    EXPECT_EQ(TextOf(Screen(), "effect"), "<color=#F99898FF>Steady hands    Lv. 1</color>\n");
    // Unlocking the second talent buys the level it lacks of the first, and the second can then be
    // upgraded itself.
    Press(Screen(), "UnlockButton");
    EXPECT_EQ(LevelOf(FirstTalent), 1) << "which it requires";
    EXPECT_THAT(UsableButtons(), ElementsAre("UpgradeButton", "UpgradeToMaxButton"));
    // The text has a no-break space before the amount, so an ordinary one would not match.
    EXPECT_EQ(TextOf(Screen(), "effect"), "The next level adds: Defence\u00A0+2%");
}

TEST_F(TalentWindowTest, ALockedTalentShowsItsLock) {
    const auto locked = [] {
        std::string locks;
        for (const auto* const talent : Screen().GetAllInChildren<TalentItemUI>())
            locks += IsSeen(talent->GetObject(), "LockState") ? '1' : '0';
        // Only the first two talents count here, and the others may be locked or not.
        return locks.substr(0, 2);
    };
    EXPECT_EQ(locked(), "01");
    SetPoints(5);
    Choose(FirstTalent);
    // Level 1 of the first talent is what the second was waiting for.
    Press(Screen(), "UpgradeButton");
    EXPECT_EQ(locked(), "00");
}

TEST_F(TalentWindowTest, FollowsWhatANewConnectionBrings) {
    Choose(FirstTalent);
    server.Cut(OnServer());
    // The points change while the line is cut, so only the next login can bring them.
    OnServer().Number("talent points") += 5;
    ASSERT_TRUE(PlayUntil([] { return Get<TalentSystem>().TalentPoint() == 5; }, 60));
    // The points may arrive before the other systems are ready, so both are waited for.
    ASSERT_TRUE(PlayUntil([] { return Manager().IsAllSystemReady(); }, 60));
    PlayFor(0.5);
    EXPECT_EQ(TextOf(Screen(), "TalentPoint"), "5");
    EXPECT_THAT(UsableButtons(), ElementsAre("UpgradeButton", "UpgradeToMaxButton"));
}

TEST_F(TalentWindowTest, ShowsWhatABusyServerTellsLate) {
    SetPoints(5);
    Choose(FirstTalent);
    // The answer to the talent request is delayed after the reconnection, so the bought level is
    // unknown to the client for a while.
    server.Spoil(Wire::MSG_CL2GS_TALENT_INFO_REQUEST::Schema.messageId, Standin::Fault::Busy);
    Press(Screen(), "UpgradeButton");
    ASSERT_NO_FATAL_FAILURE(Reconnect());
    PlayFor(1);
    EXPECT_EQ(LevelOf(FirstTalent), 0) << "not told yet";
    ASSERT_TRUE(PlayUntil([] { return LevelOf(FirstTalent) == 1; }));
    PlayFor(0.2);
    Press(Screen(), "UpgradeButton");
    EXPECT_EQ(LevelOf(FirstTalent), 2);
}

TEST_F(TalentWindowTest, ARefusedLevelLeavesAllAsItWas) {
    SetPoints(5);
    Choose(FirstTalent);
    // The fault strikes one request only, which is why the same press succeeds the second time.
    server.Spoil(Wire::MSG_CL2GS_TALENT_LEVEL_UP_REQUEST::Schema.messageId, Standin::Fault::Refuse);
    Press(Screen(), "UpgradeButton");
    EXPECT_FALSE(IsSeen(Screen(), "VFXPlayer"));
    Press(Screen(), "UpgradeButton");
    EXPECT_EQ(LevelOf(FirstTalent), 1);
}

}  // namespace
