/*
 * Tests the window that lists the stages where a captain's medals are found, and the sweeps
 * started from it. Play writes stage results into the server's load answer and reconnects,
 * OpenSources opens the window for an item, and Stages returns its rows. Stars decide what a row
 * offers; the plays of the day and the stamina limit its sweeps.
 */
#include "captains/screens/medals/MedalLinkUI.h"

#include "captains/screens/captain/CaptainClient.h"
#include "captains/screens/medals/MedalStageItemUI.h"
#include "tables/items/ItemSettings.h"
#include "tables/world/StageSettings.h"

namespace Standin {
namespace {

using testing::ElementsAre;

// The medals come from the stages 1-5, 1-10 and 2-5, which may be played 5 times a day for 6 stamina each.
class MedalLinkUITest : public CaptainClient {
protected:
    // The plays are those already used today: with 3 the row says "Today: 2/5", as 5 - 3 = 2 are
    // left.
    struct Clear {
        int stage, stars, plays;
    };
    // Adds to the stages the server already knows instead of replacing them, so a second call
    // builds on the first.
    void Play(std::initializer_list<Clear> stages) {
        auto& known = OnServer().Kept<Wire::MSG_GS2CL_STAGE_LOAD_RESPONSE>().stageInfo;
        for (const Clear& clear : stages) {
            const auto& info = known.emplace_back(std::make_shared<Wire::StageInfo>());
            info->id = clear.stage;
            info->stars = clear.stars;
            info->limit = clear.plays;
        }
        Reconnect();
    }
    // 20 medals are needed and 3 are said to be owned. The window shows this 3 until a grant of
    // these medals or a reconnect brings the real count.
    Engine::SceneObject& OpenSources(int itemId = Medals + Morrow) {
        return Open(UIName::MedalLinkUI,
                    std::make_shared<MedalLinkUI::MedalLinkInitData>(*TableManager::ItemSettings::Get(itemId), 20, 3));
    }
    static std::vector<MedalStageItemUI*> Stages(const Engine::SceneObject& window) {
        return window.GetAllInChildren<MedalStageItemUI>();
    }
};

TEST_F(MedalLinkUITest, EachStageOffersWhatItsStarsAllow) {
    Play({{5, 3, 3}, {10, 2, 0}});
    const Engine::SceneObject& window = OpenSources();
    std::vector<std::string> names, offers;
    for (const auto* const stage : Stages(window)) {
        const Engine::SceneObject& row = stage->GetObject();
        names.push_back(Text(row, "StageText"));
        offers.push_back(IsSeen(row, "sweeps") ? "sweep" : IsSeen(row, "GotoButton") ? "go" : "locked");
    }
    EXPECT_THAT(names, ElementsAre("1-5", "1-10", "2-5"));
    EXPECT_THAT(offers, ElementsAre("sweep", "go", "locked"));
    EXPECT_EQ(Text(Stages(window)[0]->GetObject(), "LimitText"), "Today: 2/5");
    // The two plays left cost 6 stamina each.
    EXPECT_EQ(Text(Stages(window)[0]->GetObject(), "RaidsStaminaCostText"), "x 12");

    // Medals of another captain must leave the count alone.
    Grant({{Medals + Crane, 4}});
    EXPECT_EQ(Text(window, "owned"), "<color=#F47C7CFF>3</color> / 20");
    Grant({{Medals + Morrow, 40}});
    EXPECT_EQ(Text(window, "owned"), Core::Format("{0} / 20", Captains().GetMedal(Morrow)->Count));

    Stages(window)[1]->OnClickGoto();
    EXPECT_FALSE(IsShown(UIName::MedalLinkUI)) << "it would lie over the stages";
}

TEST_F(MedalLinkUITest, ANewConnectionTellsTheMedals) {
    const Engine::SceneObject& window = OpenSources();
    EXPECT_EQ(Text(window, "owned"), "<color=#F47C7CFF>3</color> / 20");
    // If the real count were 3 as well, the check after the reconnect would prove nothing.
    ASSERT_NE(Captains().GetMedal(Morrow)->Count, 3);
    Reconnect();
    EXPECT_THAT(Text(window, "owned"), testing::HasSubstr(std::to_string(Captains().GetMedal(Morrow)->Count)));
}

TEST_F(MedalLinkUITest, SweepsEndWithThePlaysOrTheStamina) {
    Play({{4, 3, 0}, {5, 3, 3}});
    const Engine::SceneObject& window = OpenSources();
    MedalStageItemUI& stage = *Stages(window)[0];
    const int stamina = Me().Stamina().Value();
    // Uses both plays left at once, for 2 x 6 = 12 stamina.
    stage.OnClickRaids();
    Settle();
    EXPECT_EQ(Me().Stamina().Value(), stamina - 12);
    EXPECT_EQ(Text(stage.GetObject(), "LimitText"), "Today: 0/5");
    stage.OnClickRaid();
    Settle();
    EXPECT_THAT(Question(), testing::HasSubstr("as often as you may today"));
    Decline();
    Command("pm addattr vipexp 100000");
    EXPECT_NE(Text(stage.GetObject(), "LimitText"), "Today: 0/5");
    const int rested = Me().Stamina().Value();
    stage.OnClickRaid();
    Settle();
    EXPECT_EQ(Me().Stamina().Value(), rested - 6) << "a VIP may play more often";

    // Takes away exactly the stamina there is. Stage 1-10 still has all its plays, so stamina
    // alone can stop the sweep.
    Command("pm addattr stamina -" + std::to_string(Me().Stamina().Value()));
    Play({{10, 3, 0}});
    OpenSources();
    EXPECT_FALSE(IsSeen(window, "StaminaItem"));
    Stages(window)[1]->OnClickRaid();
    EXPECT_TRUE(IsSeen(window, "StaminaItem"));
}

}  // namespace
}  // namespace Standin
