#include "alliance/buildings/GuildBuildingSystem.h"
#include "alliance/model/GuildInfo.h"
#include "alliance/system/GuildSystem.h"
#include "app/scenes/SceneManager.h"
#include "battle/screens/stages/PVERewardGroup.h"
#include "core/config/ConstantDefine.h"
#include "core/text/ORVUtility.h"
#include "events_and_quests/activities/ActivityEvents.h"
#include "events_and_quests/activities/PeriodicQuestList.h"
#include "events_and_quests/screens/boards/ActivityPlayerRankListItem.h"
#include "events_and_quests/screens/boards/ActivityRankInitData.h"
#include "events_and_quests/screens/boards/ActivityRankRewardView.h"
#include "events_and_quests/screens/boards/ActivityStatusView.h"
#include "events_and_quests/screens/boards/PeriodicListItem.h"
#include "events_and_quests/screens/boards/WonderGuildRankListItem.h"
#include "events_and_quests/screens/scores/ActivityScreen.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/MessageIds.h"
#include "tables/world/WorldBuildingSettings.h"
#include "tools/standin/Rules.h"
#include "tools/standin/rules/alliance/Buildings.h"
#include "tools/standin/rules/items/Stock.h"
#include "views/items/ItemInfoBindView.h"
#include "world/screens/rankings/RankTitleListItem.h"
#include "world/sync/WorldMapSystemEvents.h"

namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;
using enum ActivityStatus;

class BoardWindowsTest : public ActivityScreen {
protected:
    // The world building treated as a wonder here: Erect takes it through a further step when it
    // is to be complete.
    static constexpr int Lighthouse = 300001;

    // The window gets the activity's info as it is at this moment. The second of play lets the
    // request go out and its answer fill the rows.
    void ShowRanking(int id, RankType type = RankType::RoutineWithAllPlayer) {
        Windows().Show(UIName::ActivityRankUI,
                       std::make_shared<ActivityRankInitData>(Get<ActivitySystem>().ActivityInfo().Get(id), type));
        PlayFor(1);
    }
    /// The rows that can be seen, from the top.
    template <class Row>
    static std::vector<std::string> Rows(UIName window, std::string_view part) {
        // Keyed by height, highest first, because the order in which children are found need not
        // be the order on screen. Two rows at the same height would merge into one.
        std::map<float, std::string, std::greater<>> rows;
        for (const Row* const row : Window(window).GetAllInChildren<Row>())
            rows[row->GetTransform().Position().y] = TextOf(Engine::ObjectNamed(row->GetObject(), part));
        std::vector<std::string> texts;
        for (const auto& [height, text] : rows) texts.push_back(text);
        return texts;
    }
    // Founds the alliance through the client, as a player would, after giving gold on the server.
    // The result is the server's own record and not the client's GuildInfo, so changes made to it
    // reach the client only after some play.
    Standin::Alliance& JoinAlliance() {
        Standin::Give(OnServer(), {{Standin::GoldItem, 100'000}});
        GuildInfo wish;
        wish.Name = "Gulls";
        wish.ShortName = "GULL";
        Get<GuildSystem>().RequestCreateGuild(wish);
        PlayFor(1);
        EXPECT_TRUE(Get<GuildSystem>().IsJoinGuild());
        return *Standin::AllianceOf(OnServer());
    }
    // Sends the event within the client and past the server, so a test can present answers to
    // requests that were never made.
    template <class Event>
    void Announce(Event event) {
        CommonUtility::EventSystem::EventSystem::Instance().SendEvent(std::move(event));
        PlayFor(0.5);
    }
    // Begun leaves the building under construction. Complete raises it to its full HP, and for the
    // Lighthouse the wonder is then completed too.
    enum class Progress { Begun, Complete };
    /// Returns its place.
    std::pair<int, int> Erect(Standin::Alliance& alliance, int building, Progress progress) {
        const auto& row = *TableManager::WorldBuildingSettings::Get(building);
        // The place depends on what already stands there, so a second building lands elsewhere.
        // Callers have to use the returned place and not assume 215, 200.
        const auto place = Standin::Kingdom::Of(server).FreePlaceNear({215, 200, row.Size});
        auto& begun = Standin::Territory::Erect(alliance, row, place.x, place.y);
        if (progress == Progress::Complete) Standin::Territory::Mend(server, begun, row.HP);
        if (progress == Progress::Complete && building == Lighthouse) Standin::Territory::CompleteWonder(server, begun);
        PlayFor(1);
        return {place.x, place.y};
    }
};

TEST_F(BoardWindowsTest, ARankingIsThatOfItsActivity) {
    Await(Race, InProgress);
    Earn(7400);
    const int request = int(EMsgType::MSG_CL2GS_ACTIVITY_LOAD_RANK_REQUEST);
    ShowRanking(Race);
    // The player is seen twice: in the list, where nobody else has a score, and in the fixed row
    // for their own place.
    EXPECT_THAT(Rows<ActivityPlayerRankListItem>(UIName::ActivityRankUI, "Score"), ElementsAre("7,400", "7,400"));
    Close(UIName::ActivityRankUI);

    // With the answer refused, the window has nothing of its own to show, so any 7,400 would be
    // left over from the race.
    server.Spoil(request, Standin::Fault::Refuse);
    ShowRanking(Nested);
    EXPECT_THAT(Texts(UIName::ActivityRankUI), Not(Contains("7,400"))) << "left of the other activity";
    // The answer to this request is for the race while the window shows the other activity. It has
    // to compare the activity's id before it fills its rows.
    Get<ActivitySystem>().RequestActivityRank(Race);
    PlayFor(1);
    EXPECT_THAT(Texts(UIName::ActivityRankUI), Not(Contains("7,400"))) << "somebody else has asked";
    Close(UIName::ActivityRankUI);

    // The window is closed at this point, so inactive children have to be included to find the
    // header. The refresh time must be set before the window is shown again.
    auto& header = *Window(UIName::ActivityRankUI).GetInChildren<ActivityStatusView>(Engine::Inactive::Include);
    header.RefreshTime = 30;
    server.Spoil(request, Standin::Fault::Refuse);
    ShowRanking(Race);
    EXPECT_THAT(Texts(UIName::ActivityRankUI), Not(Contains("7,400")));
    // 31 is just over the refresh time of 30, so one more request goes out. The refusal applied
    // only to the first, and this one brings the rows.
    world.Skip(31, 0.1);
    PlayFor(0.5);
    EXPECT_THAT(Texts(UIName::ActivityRankUI), Contains("7,400")) << "it asks again and again";

    // The status still says that the event runs, but the end time of 1 is long past, so the header
    // has to go by the clock.
    header.Set(Wire::EClientActivityStatus::eEXECUTION, 1);
    PlayFor(0.5);
    EXPECT_THAT(Texts(UIName::ActivityRankUI), Contains("This event is over.")) << "the server has yet to say so";

    const auto board = std::make_shared<Wire::MSG_GS2CL_ACTIVITY_LOAD_RANK_RESPONSE>();
    // The wire carries the short name and the player's name apart; the row joins them and colours
    // the alliance's part.
    Standin::AddTo(board->rankBoard).playerName = "Ann";
    board->rankBoard.back()->guildShortName = "TRN";
    Announce(ActivityRankResponseEvent::Allocate(board, Race));
    EXPECT_THAT(Texts(UIName::ActivityRankUI), Contains("<color=#C9F7FFFF>[TRN]</color>Ann"));
    End(Race);
    EXPECT_FALSE(IsShown(UIName::ActivityRankUI));
}

TEST_F(BoardWindowsTest, MembersAreRankedByScoreAndThenById) {
    Standin::Alliance& alliance = JoinAlliance();
    for (const std::uint64_t account : {301, 302}) Standin::AdmitToAlliance(alliance, server.PlayerOf(account));
    PlayFor(1);
    Await(Contest, InProgress);
    ShowRanking(Contest, RankType::WonderWithMember);

    const std::uint64_t first = server.PlayerOf(301).Id(), second = server.PlayerOf(302).Id();
    const auto scores = std::make_shared<std::vector<std::shared_ptr<Wire::MemberScore>>>();
    // The two members with 50 points arrive with the second one first, so their order on the board
    // must come from their ids. The player 999'999 has the highest score but is no member, and
    // must be dropped without leaving a gap.
    for (const auto& [player, score] : {std::pair(second, 50), std::pair(std::uint64_t(999'999), 70),
                                        std::pair(first, 50), std::pair(OnServer().Id(), 60)}) {
        Standin::AddTo(*scores).playerId = player;
        scores->back()->score = score;
    }
    Announce(ActivityMemberRankResponseEvent::Allocate(Contest, scores));
    // Takes the names from the client's member list, so the members have to have reached the
    // client before this is called.
    const auto nameOf = [](std::uint64_t id) {
        return ORVUtility::NameWithColoringGuildName("GULL", Get<GuildSystem>().GetMemberInfo(id)->playerName);
    };
    const std::string own = nameOf(OnServer().Id());
    // By score the list reads own with 60, then first and second with 50 each. The last entry is
    // the fixed row for the player's own place.
    EXPECT_THAT(Rows<ActivityPlayerRankListItem>(UIName::ActivityRankUI, "GuildNameWithPlayer"),
                ElementsAre(own, nameOf(first), nameOf(second), own))
        << "one who has left is not ranked";
}

TEST_F(BoardWindowsTest, RewardsStandBelowTheirPlaces) {
    // Shows a hand-made activity with the given tiers, each a last place and a number of items. It
    // returns what stands in the window from top to bottom: a title's text, or for a group of
    // rewards the number of its items.
    const auto show = [this](const std::vector<std::pair<int, int>>& tiers) {
        const auto activity = std::make_shared<Wire::ClientActivityInfo>();
        activity->id = 1;
        activity->status = Wire::EClientActivityStatus::eEXECUTION;
        // Set 600 ahead, so that the event still runs while the window is open and the time is
        // shown.
        activity->endStatusTime = server.WireTime() + 600;
        for (const auto& [place, items] : tiers) {
            Standin::AddTo(activity->rankRewards).maxRank = place;
            activity->rankRewards.back()->items.assign(std::size_t(items),
                                                       Standin::ListOf({{Standin::GoldItem, 1}}).front());
        }
        Windows().Show(UIName::ActivityRewardRankUI, activity);
        PlayFor(1);
        // Titles and reward groups share one map, so their heights alone decide how they
        // alternate. A group placed above its title would come out in the wrong order.
        std::map<float, std::string, std::greater<>> rows;
        const auto& window = Window(UIName::ActivityRewardRankUI);
        EXPECT_TRUE(Engine::ObjectNamed(window, "TimeRoot").IsActive());
        for (const auto* const title : window.GetAllInChildren<RankTitleListItem>())
            rows[title->GetTransform().Position().y] = TextOf(title->GetObject());
        for (const auto* const items : window.GetAllInChildren<PVERewardGroup>())
            rows[items->GetTransform().Position().y] =
                std::to_string(items->GetObject().GetAllInChildren<ItemInfoBindView>().size());
        Close(UIName::ActivityRewardRankUI);
        std::vector<std::string> texts;
        for (const auto& [height, text] : rows) texts.push_back(text);
        return texts;
    };
    // A tier names only its last place and begins after the one before it: 1, 3 and 10 become 1, 2
    // to 3 and 4 to 10.
    EXPECT_THAT(show({{1, 1}, {3, 2}, {10, 1}}), ElementsAre("Rank 1", "1", "Ranks 2 to 3", "2", "Ranks 4 to 10", "1"));
    // A group holds at most 8 items, so 17 are spread over three groups of 8, 8 and 1 below a
    // single title.
    EXPECT_THAT(show({{3, 17}}), ElementsAre("Ranks 1 to 3", "8", "8", "1"));
}

TEST_F(BoardWindowsTest, TheChestForAPlaceOpensOnceThePhaseIsOver) {
    Await(SecondPhase, InProgress);
    // Points have to be earned while the phase runs, or there would be no place to reward later.
    Earn(1200);
    Open(UIName::NestedActivityUI, Nested);
    Tap("Phase 2");
    // Clicks the chest and returns the hint that is last on screen. A click that gives no hint
    // returns an older one, so the result counts only where a hint is expected.
    const auto tap = [this] {
        Window(UIName::NestedActivityUI).GetInChildren<ActivityRankRewardView>()->OnClicked();
        PlayFor(0.5);
        return LastHint();
    };
    EXPECT_EQ(tap(), "The rewards come when this phase ends.");
    Close(UIName::NestedActivityUI);

    Await(SecondPhase, Finaliztion);
    Open(UIName::NestedActivityUI, Nested);
    Tap("Phase 2");
    const auto gold = Get<PlayerSystem>().Gold().Value();
    // The refused claim must leave the chest open: gold stays the same after the first tap, rises
    // by 300 after the second, and the third brings only a hint.
    server.Spoil(int(EMsgType::MSG_CL2GS_ACTIVITY_GET_RANK_REWARD_REQUEST), Standin::Fault::Refuse);
    tap();
    EXPECT_EQ(Get<PlayerSystem>().Gold().Value(), gold);
    tap();
    EXPECT_EQ(Get<PlayerSystem>().Gold().Value(), gold + 300);
    EXPECT_EQ(tap(), "You have this reward already.");
}

TEST_F(BoardWindowsTest, AWonderTakesAnAllianceWithAFort) {
    Await(Contest, InProgress);
    Open(UIName::ActivityWonderUI, Contest);
    // The same button is tapped at each stage, and the hint names the first condition not met: an
    // alliance, then a fort. With both, the list of buildings opens.
    Tap("Build a wonder");
    EXPECT_EQ(LastHint(), "Join an alliance first.");
    EXPECT_TRUE(Named(UIName::ActivityWonderUI, "JoinGuildButton").IsActive());
    EXPECT_THAT(Texts(UIName::ActivityWonderUI), Not(Contains("Under construction")));

    Standin::Alliance& alliance = JoinAlliance();
    EXPECT_FALSE(Named(UIName::ActivityWonderUI, "JoinGuildButton").IsActive());
    Tap("Build a wonder");
    EXPECT_EQ(LastHint(), "Your alliance needs a fort first.");
    Erect(alliance, 100001, Progress::Complete);
    // The fort was put up on the server, so the client asks for the alliance's buildings before
    // the button is tried again.
    Get<GuildBuildingSystem>().RequestGuildBuilding();
    PlayFor(1);
    Tap("Build a wonder");
    EXPECT_TRUE(PlayUntil([] { return IsShown(UIName::GuildBuildingListUI); })) << ShownWindows();
}

TEST_F(BoardWindowsTest, AWonderShowsWhoBuildsItAndWhoHasIt) {
    Standin::Alliance& gulls = JoinAlliance();
    // A rival alliance led by another player; it will own the wonder while the player's own
    // alliance has only begun one.
    Standin::Alliance& terns = Standin::FoundAlliance(server.PlayerOf(301), "Terns", "TRN");
    Await(Contest, InProgress);
    Erect(gulls, Lighthouse, Progress::Begun);
    Open(UIName::ActivityWonderUI, Contest);
    EXPECT_THAT(Texts(UIName::ActivityWonderUI), Contains("Under construction"));
    Tap(UIName::ActivityWonderUI, "MemberRankButton");
    // One entry is the list's and the other the fixed row of the player, who is the only member.
    EXPECT_THAT(Rows<ActivityPlayerRankListItem>(UIName::ActivityRankUI, "Rank"), ElementsAre("1", "1"));
    Close(UIName::ActivityRankUI);
    Tap("Ranking");
    ASSERT_TRUE(IsShown(UIName::ActivityWonderRankingUI));
    EXPECT_THAT(Rows<WonderGuildRankListItem>(UIName::ActivityWonderRankingUI, "Rank"), ElementsAre("1", "1"));
    EXPECT_TRUE(Named(UIName::ActivityWonderRankingUI, "SelfGuildItem").IsActive());
    Close(UIName::ActivityWonderRankingUI);
    Close(UIName::ActivityWonderUI);

    // The place is kept to be compared with the target of the journey at the end.
    const auto place = Erect(terns, Lighthouse, Progress::Complete);
    Open(UIName::ActivityWonderUI, Contest);
    // A finished wonder takes precedence: its owner is shown, though the building of the player's
    // own alliance was only begun.
    EXPECT_THAT(Texts(UIName::ActivityWonderUI), Contains("<color=#C9F7FFFF>[TRN]</color>Terns"));
    EXPECT_THAT(Texts(UIName::ActivityWonderUI), Not(Contains("Under construction")));
    Tap("Ranking");
    // The row for the player's own alliance is hidden now, unlike before the rival finished its
    // wonder.
    EXPECT_FALSE(Named(UIName::ActivityWonderRankingUI, "SelfGuildItem").IsActive());
    Close(UIName::ActivityWonderRankingUI);
    Await(Contest, Finaliztion);
    EXPECT_FALSE(Named(UIName::ActivityWonderUI, "BuildWonderButton").Get<Engine::Selectable>()->IsInteractable());
    Tap("Ranking");
    using namespace Utility::Scene;
    std::pair<int, int> target;
    // Records where the camera is to go from the bundle handed over at the start of the scene
    // change. If the bundle has no such entry, target stays 0, 0 and the comparison at the end
    // fails.
    ChangeSceneListener journey;
    journey.OnStart = {
        &journey, [&target](SceneType, SceneType, const SceneBundle& bundle) {
            if (const auto* const aim = FindInBundle<Utility::MemoryManagement::Counted<MoveWorldCameraToEvent>>(
                    bundle, ConstantDefine::EnterWorldSceneTargetPosition))
                target = {(*aim)->TargetPos.x, (*aim)->TargetPos.y};
        }};
    SceneManager::Instance()->AddSceneChangeListener(journey);
    Tap("Go there");
    EXPECT_TRUE(PlayUntil([] { return IsIn(SceneType::WorldScene); }));
    // The listener and the target it writes to are locals, so it has to be taken off before the
    // test returns.
    SceneManager::Instance()->RemoveSceneChangeListener(journey);
    EXPECT_EQ(target, place);
}

TEST_F(BoardWindowsTest, QuestsThatCanBeClaimedStandFirst) {
    Await(Daily, Preparing);
    // Taken while the event is still being prepared and used again after it has begun, to open the
    // window with outdated data.
    const auto rowBefore = RowOf(Daily);
    Open(UIName::PeriodicActivityUI, Daily);
    EXPECT_THAT(Texts(UIName::PeriodicActivityUI), Contains("The quests come when this event begins."));
    Await(Daily, InProgress);
    PlayFor(1);
    const auto quests = [] { return Rows<PeriodicListItem>(UIName::PeriodicActivityUI, "QuestName"); };
    // With nothing done yet this quest leads, which makes the later change of the first row
    // meaningful.
    ASSERT_EQ(quests().front(), "Help allies: 3 ×");
    Standin::ReportDeed(OnServer(), Standin::Deed::DefeatAlien, 5, 2);
    PlayFor(1);
    EXPECT_EQ(quests().front(), "Defeat 2 aliens") << "it moves up by itself";
    Windows().Show(UIName::ActivityUI);
    PlayFor(1);
    EXPECT_THAT(Texts(UIName::ActivityUI), Contains("1")) << "reward waits there";
    Close(UIName::ActivityUI);

    server.Spoil(int(EMsgType::MSG_CL2GS_ACTIVITY_REWARD_PERIOD_QUEST_REQUEST), Standin::Fault::Refuse);
    Tap("Claim");
    EXPECT_THAT(Texts(UIName::PeriodicActivityUI), Not(Contains("Claimed")));
    const auto elsewhere = std::make_shared<Wire::MSG_GS2CL_ACTIVITY_REWARD_PERIOD_QUEST_RESPONSE>();
    // Answers for every quest id of the list but under another activity, so a window that compares
    // only quest ids would mark one as claimed.
    elsewhere->activityId = Daily + 1;
    for (const auto& quest : Get<ActivitySystem>().GetPeriodicActivity(Daily)->QuestList) {
        elsewhere->questId = quest->QuestId;
        Announce(PeriodicQuestRewardResponse::Allocate(elsewhere));
    }
    EXPECT_THAT(Texts(UIName::PeriodicActivityUI), Not(Contains("Claimed"))) << "the quest of another event";
    Tap("Claim");
    EXPECT_THAT(Texts(UIName::PeriodicActivityUI), Contains("Claimed"));
    // A claim changes the row but not the order, so the list does not jump under the player's
    // finger.
    EXPECT_EQ(quests().front(), "Defeat 2 aliens") << "it stays until the list is filled anew";
    Close(UIName::PeriodicActivityUI);
    Open(UIName::PeriodicActivityUI, rowBefore);
    ASSERT_THAT(quests(), Not(IsEmpty())) << "the event has begun since the list was filled";
    // Filled anew, the list no longer puts the claimed quest first, and the one that led at the
    // start leads again.
    EXPECT_EQ(quests().front(), "Help allies: 3 ×");
    End(Daily);
    EXPECT_FALSE(IsShown(UIName::PeriodicActivityUI));
}

}  // namespace
