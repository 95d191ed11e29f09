#include "alliance/research/GuildTechSystem.h"
#include "alliance/screens/AllianceWindowsClient.h"
#include "alliance/screens/research/GuildTechDetail.h"
#include "alliance/screens/research/GuildTechUI.h"
#include "alliance/system/CountSystem.h"
#include "engine/ui/Toggle.h"
#include "events/properties/PropertyManager.h"
#include "tables/growth/GuildTechSettings.h"
#include "tools/standin/rules/alliance/AllianceAffairs.h"

namespace Standin {
namespace {

using CommonUtility::EventSystem::PropertyManager;
using testing::Each;
using testing::ElementsAre;
using testing::IsEmpty;

// The page is made directly and then initialised through Show, which every test may repeat with
// another research.
class ResearchPage : public AllianceWindowsClient {
protected:
    static constexpr int SharedFields = 300001, CombinedArms = 300003, Strongholds = 300005;

    void SetUp() override {
        AllianceWindowsClient::SetUp();
        FoundOwn();
        page = &*Make("GuildTechUI").GetInChildren<GuildTechUI>();
        Show(0);
    }
    // The client's copy of the research, which changes only when an answer or a notice has
    // arrived.
    static auto Tech(int techId) { return Get<GuildTechSystem>().GuildTech().Get(techId); }
    void Show(int techId) {
        // The id 0 stands for no research, and the page then has to choose what to show by itself.
        page->Init(techId ? Tech(techId) : nullptr);
        Settle();
    }
    const Engine::SceneObject& Page() const { return page->GetObject(); }
    std::vector<std::string> Listed() const { return Names(Page(), "_techName"); }

    GuildTechUI* page = nullptr;
};

TEST_F(ResearchPage, ShowsTheGroupOfTheResearchThatItOpensWith) {
    Show(Strongholds);
    EXPECT_THAT(Listed(), ElementsAre("Lv. 0 Strongholds", "Lv. 0 Strongholds", "Lv. 0 Watchtowers"));
    EXPECT_TRUE(IsSeen(Page(), "_hyperLinkGo")) << "the building that powers them is missing";
    Show(SharedFields);
    EXPECT_THAT(Listed(), ElementsAre("Lv. 0 Joint shipyards", "Lv. 0 Shared fields", "Lv. 0 Shared fields"));
    // The page keeps the group shown before, that of the shared fields. Their name appears once
    // instead of twice, as no research was handed over this time.
    Show(0);
    EXPECT_THAT(Listed(), ElementsAre("Lv. 0 Joint shipyards", "Lv. 0 Shared fields")) << "the last one";
}

TEST_F(ResearchPage, DonatesOnceOrAllThatIsLeft) {
    Own(GoldItem, 1000);
    Show(CombinedArms);
    EXPECT_FALSE(IsSeen(Page(), "_goldResetTime"));
    Tap(Page(), "_donateGold");
    EXPECT_TRUE(IsSeen(Page(), "_goldResetTime")) << "one is to come back";
    EXPECT_EQ(Text(Page(), "_energyState"), "50/1,000");
    EXPECT_EQ(Text(Page(), "_goldUseTime"), "19/20");
    // One donation gave 50 energy and left 19 of 20. All of them together bring 19 * 50 = 950,
    // exactly what is missing from 1,000, and cost 19 * 20 = 380 gold.
    Find<Engine::Toggle>(Page(), "_allIn").SetOn(true);
    EXPECT_EQ(Text(Page(), "_goldAddEnergy"), "950");
    EXPECT_EQ(Text(Page(), "_goldCost"), "380");

    Spoil<Wire::MSG_CL2GS_GUILD_TECH_DONATE_GOLD_REQUEST>(Fault::Refuse);
    Tap(Page(), "_donateGold");
    EXPECT_EQ(Text(Page(), "_energyState"), "50/1,000") << "refused";
    // The refusal leaves a box open, which has to go before the button is tapped again.
    Boxes().Dismiss();
    Tap(Page(), "_donateGold");
    EXPECT_EQ(Tech(CombinedArms)->level, 1);
    EXPECT_EQ(Text(Page(), "_goldUseTime"), "0/20");

    Tap(Page(), "_donateGold");
    EXPECT_EQ(Question(), "For 50 gold you can donate again at once.");
    Wire::MSG_GS2CL_GUILD_DONATE_GOLD_COUNT_CHANGED_NOTIFY recovered;
    recovered.donateCountInfo = std::make_shared<Wire::DonateCountInfo>();
    // The notice carries the donations made, not those left: 20 - 19 gives "1/20".
    recovered.donateCountInfo->count = 19;
    // With none left, all that is left costs nothing. The price has to be worked out again when a
    // donation comes back.
    EXPECT_EQ(Text(Page(), "_goldCost"), "0");
    Hear(recovered);
    Settle();
    EXPECT_EQ(Text(Page(), "_goldUseTime"), "1/20");
    EXPECT_NE(Text(Page(), "_goldCost"), "0") << "the next one is not free";

    Reconnect();
    Wire::MSG_GS2CL_GUILD_TECH_CHANGED_NOTIFY gift;
    gift.tech = std::make_shared<Wire::GuildTechInfo>();
    gift.tech->techId = CombinedArms;
    gift.tech->level = 1;
    // At level 1 the next level needs 2,000, hence "70/2,000" in the list.
    gift.tech->energy = 70;
    Hear(gift);
    Settle();
    EXPECT_THAT(Names(Page(), "_energy"), testing::Contains("70/2,000")) << "the list follows, too";
}

TEST_F(ResearchPage, ALateAnswerChangesOnlyTheResearchThatItIsAbout) {
    Own(GoldItem, 1000);
    Show(CombinedArms);
    Spoil<Wire::MSG_CL2GS_GUILD_TECH_DONATE_GOLD_REQUEST>(Fault::Late);
    // Press does not settle as Tap does, so the other research is chosen between the request and
    // its late answer. The 50 energy must go to Combined arms, while the number of donations left
    // is common to all research.
    Find<Engine::Button>(Page(), "_donateGold").Press();
    page->OnItemClick(Tech(Strongholds));
    Settle();
    EXPECT_EQ(Tech(CombinedArms)->energy, 50);
    EXPECT_EQ(Text(Page(), "_energyState"), "0/1,000");
    EXPECT_EQ(Text(Page(), "_goldUseTime"), "19/20");
}

// With both supplies empty, the one button leads to the window for resources and the other to a
// question. The count of 0 at the end shows that no donation was made on the way.
TEST_F(ResearchPage, SaysWhatIsLackingBeforeItOffersMoreDonations) {
    Own(GoldItem, 0);
    Own(22, 0);
    Show(Strongholds);
    Tap(Page(), "_donateResource");
    EXPECT_TRUE(IsShown(UIName::ResourceUseUI));
    Tap(Page(), "_donateGold");
    EXPECT_NE(Question(), "");
    EXPECT_EQ(Get<GuildTechSystem>().DonateGoldInfo().count, 0);
}

TEST_F(ResearchPage, CompleteResearchWantsNothingMore) {
    const auto& donations = Get<CountSystem>().TechCount();
    Show(CombinedArms);
    EXPECT_TRUE(IsSeen(Page(), "_setPriority"));
    EXPECT_EQ(donations.Value(), 20);
    Wire::MSG_GS2CL_GUILD_DONATE_RESOURCE_COUNT_CHANGED_NOTIFY made;
    made.donateCountInfo = std::make_shared<Wire::DonateCountInfo>();
    // Again the number made: 20 - 22 = -2. The value is not cut off at 0 here.
    made.donateCountInfo->count = 22;
    Hear(made);
    Settle();
    EXPECT_EQ(donations.Value(), -2) << "the limit was lowered meanwhile";
    for (const auto& research : TableManager::GuildTechSettings::GetAll()) {
        Wire::MSG_GS2CL_GUILD_TECH_CHANGED_NOTIFY news;
        news.tech = std::make_shared<Wire::GuildTechInfo>();
        // The loop below raises the level until the table has no setting for the next one, which
        // makes the research complete whatever its number of levels.
        news.tech->techId = research.GuildTechID;
        while (research.GetLevelSetting(news.tech->level + 1)) news.tech->level = news.tech->level + 1;
        Hear(news);
    }
    Settle();
    EXPECT_FALSE(IsSeen(Page(), "_setPriority"));
    // Nothing is left to donate to, so the count is 0 and no longer the -2 from before.
    EXPECT_EQ(donations.Value(), 0);
}

// The badge adds up 20 open donations and one applicant. Every value it takes while loading is
// recorded, so a brief wrong number is caught even if the last one is right.
TEST_F(ResearchPage, TheAlliancesBadgeStaysWhileANewConnectionLoads) {
    Alliance& alliance = *FindAlliance(server, gulls);
    auto& applicants = alliance.Kept<AllianceAffairs::Applications>().verifyPlayerData;
    applicants.push_back(std::make_shared<Wire::VerifyPlayerData>());
    const auto badge = PropertyManager::Instance().GetProperty<int>(PropertyObserve::PropertyKey::GuildEventCount);
    std::vector<int> shown;
    const auto listener = badge->AddValueChangeListener([&] { shown.push_back(badge->Value()); });
    // The first connection brings the client up to the server's present state. Its values are
    // thrown away, so only those of a load that changes nothing remain.
    const auto reconnect = [&] {
        Reconnect();
        shown.clear();
        Reconnect();
    };
    reconnect();
    // Each alone would also hold for an empty list, so the test demands that the badge changed at
    // all.
    EXPECT_THAT(shown, AllOf(Not(IsEmpty()), Each(21)));

    for (const auto& research : TableManager::GuildTechSettings::GetAll()) {
        // Completes the research in the server's load answer, so that the client learns of it by
        // connecting. The donations then no longer count and only the applicant remains.
        auto& tech = *alliance.Kept<Wire::MSG_GS2CL_GUILD_TECH_LOAD_RESPONSE>().technologies.emplace_back(
            std::make_shared<Wire::GuildTechInfo>());
        tech.techId = research.GuildTechID;
        while (research.GetLevelSetting(tech.level + 1)) tech.level = tech.level + 1;
    }
    reconnect();
    EXPECT_THAT(shown, AllOf(Not(IsEmpty()), Each(1)));
}

// The first goal is set without a question, as it replaces none. Setting another asks first and
// names the goal that would be given up.
TEST_F(ResearchPage, AsksBeforeAnotherResearchBecomesTheFirstGoal) {
    Show(CombinedArms);
    Tap(Page(), "_setPriority");
    EXPECT_EQ(Question(), "");
    EXPECT_EQ(Get<GuildTechSystem>().MajorTechId(), CombinedArms);
    EXPECT_FALSE(IsSeen(Page(), "_setPriority"));
    Show(Strongholds);
    Tap(Page(), "_setPriority");
    EXPECT_THAT(Question(), testing::HasSubstr("Combined arms"));
    Agree();
    EXPECT_EQ(Get<GuildTechSystem>().MajorTechId(), Strongholds);

    Show(CombinedArms);
    // The button must be back before the right is taken away, or its absence below would prove
    // nothing.
    EXPECT_TRUE(IsSeen(Page(), "_setPriority"));
    // Clears the rights of the player's position on the server; the client sees this only after
    // connecting again.
    AllianceAffairs::FindPosition(*AllianceOf(OnServer()), PositionOf(OnServer())->positionId)->flag = 0u;
    Reconnect();
    Show(CombinedArms);
    EXPECT_FALSE(IsSeen(Page(), "_setPriority")) << "he has lost the right to it";
}

}  // namespace
}  // namespace Standin
