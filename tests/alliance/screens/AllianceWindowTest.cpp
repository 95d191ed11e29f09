/*
 * Follows the alliance window through its lives: as the player's own page, as the page of another
 * alliance, and as a window that closes itself when there is nothing to show. The server changes
 * while the window is open, and the tests check which changes reach it. The last tests look at
 * what surrounds it: a name that leads to it, the button on the main screen, and the listeners
 * left behind by a closed window.
 */
#include "alliance/GuildInitData.h"
#include "alliance/screens/AllianceWindowsClient.h"
#include "alliance/screens/window/GuildText.h"
#include "alliance/screens/window/GuildUI.h"
#include "engine/ui/Toggle.h"
#include "protocol/messages/Store.h"
#include "tutorial/NewbieSystem.h"

namespace Standin {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

using AllianceWindow = AllianceWindowsClient;

TEST_F(AllianceWindow, ShowsTheOwnAllianceOrThePageOfAnother) {
    // Shown directly, because the window is expected to close itself. The pump waits until it has
    // been created; otherwise the check below would pass before anything had happened.
    AllWindows().Show(UIName::GuildUI);
    world.PumpUntil([] { return AllWindows().IsSettingExist(UIName::GuildUI); });
    Settle();
    EXPECT_FALSE(IsShown(UIName::GuildUI)) << "he has none";

    FoundOwn();
    const auto& window = Open(UIName::GuildUI);
    EXPECT_THAT(Names(window), ElementsAre("[GUL] Gulls"));
    EXPECT_EQ(Text(window, "title"), "Your alliance");
    EXPECT_TRUE(IsSeen(window, "BookMarkPanel"));
    EXPECT_FALSE(IsSeen(window, "LeaderButton")) << "he would write to himself";
    // Just the bulletin is set, and the open window must take it over without being opened again.
    Wire::GuildData changes;
    changes.bulletin = "Ahoy";
    NotifyAlliance(*FindAlliance(server, gulls), changes);
    Settle();
    EXPECT_EQ(Text(window, "Bulletin"), "Ahoy");
    window.Get<GuildUI>()->OnClickGuildMail();
    Await(UIName::ChatUI);
    AllWindows().DestroyUI(UIName::ChatUI);
    Settle();

    OpenAlliance(terns);
    EXPECT_THAT(Names(window), ElementsAre("[TRN] Terns"));
    EXPECT_FALSE(IsSeen(window, "BookMarkPanel"));
    EXPECT_TRUE(IsSeen(window, "relationButton")) << "he leads the Gulls";
    Tap(window, "memberButton");
    Await(UIName::GuildMemberUI);
    const auto* const members =
        Engine::DataAs<GuildMemberUIInitData>(AllWindows().GetUI(UIName::GuildMemberUI)->InitData());
    ASSERT_TRUE(members);
    EXPECT_EQ(members->guildId, terns);
    OpenAlliance(auks);
    EXPECT_THAT(Names(window), ElementsAre("[AUK] Auks"));
    // The answer concerns the Terns while the Auks are shown. The window must compare ids, or it
    // would jump to an alliance that another part of the game had asked about.
    Get<GuildSystem>().RequestGuildInfoByGuildId(terns);
    Settle();
    EXPECT_THAT(Names(window), ElementsAre("[AUK] Auks")) << "somebody else asked";
}

TEST_F(AllianceWindow, ClosesWhenThereIsNothingToShow) {
    // Just the Terns and the Auks have been founded, and 99 is the id of neither. The hint is
    // awaited because the window learns this from the server's answer.
    AllWindows().Show(UIName::GuildUI, Engine::MakeData(99));
    world.PumpUntil([this] { return !LastHint().empty(); });
    Settle();
    EXPECT_EQ(LastHint(), "This alliance no longer exists.");
    EXPECT_FALSE(IsShown(UIName::GuildUI));

    FoundOwn();
    Open(UIName::GuildUI);
    // The order matters: the player is out before the information is asked for, so the open window
    // gets an answer without an alliance.
    Get<GuildSystem>().RequestLevelGuild();
    Get<GuildSystem>().RequestGuildInfo();
    Settle();
    EXPECT_FALSE(IsShown(UIName::GuildUI)) << "he has left it";
}

TEST_F(AllianceWindow, ComesBackOnItsTabWhichOnlyMembersMayChange) {
    const auto& window = OpenAlliance(terns);
    EXPECT_FALSE(Find<Engine::Toggle>(window, "BattleToggle").IsInteractable());
    Get<GuildSystem>().RequestJoinGuild(terns);
    Settle();
    EXPECT_TRUE(Find<Engine::Toggle>(window, "BattleToggle").IsInteractable()) << "he has joined from its page";
    EXPECT_TRUE(IsSeen(window, "LeaderButton"));
    // He is an ordinary member of the Terns here, so the same call that opened the chat for the
    // leader does nothing.
    window.Get<GuildUI>()->OnClickGuildMail();
    EXPECT_FALSE(IsShown(UIName::ChatUI)) << "only officers write to all";
    Get<GuildSystem>().RequestLevelGuild();
    Settle();

    FoundOwn();
    const auto data = std::make_shared<GuildUIInitData>();
    // The data names the tab to begin with. Switching to the battles must be written back into it,
    // as the second opening below goes by that data alone.
    data->UiType = GuildUIType::Technology;
    Open(UIName::GuildUI, data);
    EXPECT_TRUE(IsSeen(window, "research"));
    Find<Engine::Toggle>(window, "BattleToggle").SetOn(true);
    EXPECT_TRUE(IsSeen(window, "battles"));
    EXPECT_FALSE(IsSeen(window, "research"));
    // Taken before the window is destroyed; the shared pointer keeps the data alive beyond it.
    const Engine::DataPtr kept = AllWindows().GetUI(UIName::GuildUI)->InitData();
    AllWindows().DestroyUI(UIName::GuildUI);
    Open(UIName::GuildUI, kept);
    EXPECT_TRUE(IsSeen(window, "battles"));
    EXPECT_TRUE(Find<Engine::Toggle>(window, "BattleToggle").IsOn());
}

TEST_F(AllianceWindow, ANameLeadsToItsAlliance) {
    auto& name = MakeWidget<GuildText>("", "");
    name.GetObject().GetOrAdd<Engine::Text>();
    world.Step();
    // With the id 0 the text is shown but leads nowhere, and the tag stands without brackets. With
    // a name and a real id it reads "[TRN]Terns" and can be clicked.
    name.SetGuildInfo("TRN", 0);
    name.OnClick();
    Settle();
    EXPECT_FALSE(IsShown(UIName::GuildUI));
    EXPECT_EQ(name.Get<Engine::Text>()->GetText(), "TRN");

    name.SetGuildInfo("TRN", "Terns", terns);
    EXPECT_EQ(name.Get<Engine::Text>()->GetText(), "[TRN]Terns");
    name.OnClick();
    EXPECT_THAT(Names(Await(UIName::GuildUI)), ElementsAre("[TRN] Terns"));
}

TEST_F(AllianceWindow, ItsButtonShinesUntilTheFirstAllianceIsJoined) {
    // A small screen with the parts that the component looks for by name. The effect starts hidden
    // and the button visible, so both checks below show that the component has switched them.
    const auto& screen = Make(
        "Column +GuildButtonUi\n"
        "    Box GiftEffect hidden\n"
        "    Box GuildButton\n"
        "    Label \"\" GuildText");
    Settle();
    EXPECT_TRUE(IsSeen(screen, "GiftEffect"));
    EXPECT_FALSE(IsSeen(screen, "GuildButton"));
    EXPECT_EQ(Text(screen, "GuildText"), "Join an alliance");
    Get<GuildSystem>().RequestJoinGuild(terns);
    Settle();
    EXPECT_FALSE(IsSeen(screen, "GiftEffect"));
    EXPECT_TRUE(IsSeen(screen, "GuildButton"));
    EXPECT_EQ(Text(screen, "GuildText"), "Alliance");
    EXPECT_TRUE(Get<NewbieSystem>().GetNewbieFlagState(NewbieFlag::JoinGuildGift));
    Get<GuildSystem>().RequestLevelGuild();
    Settle();
    // The label follows the membership and changes back, while the button and the effect follow
    // the flag of the first joining, which stays set.
    EXPECT_TRUE(IsSeen(screen, "GuildButton")) << "the gift is given only once";
    EXPECT_EQ(Text(screen, "GuildText"), "Join an alliance");
}

TEST_F(AllianceWindow, ADestroyedWindowWatchesNothingAnyMore) {
    FoundOwn();
    const auto listenersAfterAVisit = [this] {
        Open(UIName::GuildHelpUI);
        AllWindows().DestroyUI(UIName::GuildHelpUI, true, false);
        Settle();
        using CommonUtility::EventSystem::EventListener;
        // Listeners come from a pool, so those in use are the allocated ones less the free ones.
        const auto& pool = *Utility::MemoryManagement::ObjectPoolManager::Instance().GetPool<EventListener>();
        return pool.AllocateCount() - pool.FreeCount();
    };
    // The first visit is the measure, since it may create things that stay for good. A listener
    // forgotten at closing would raise the number with each further visit.
    const int before = listenersAfterAVisit();
    for (int visit = 0; visit < 3; ++visit) EXPECT_EQ(listenersAfterAVisit(), before);
}

}  // namespace
}  // namespace Standin
