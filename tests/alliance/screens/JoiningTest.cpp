/*
 * Covers the ways into an alliance: the first list, searching by keyword, joining, applying, and
 * the window that searches for both players and alliances. Conditions are changed on the server's
 * alliance behind the client's back, and a new search brings them into the list. Requests are
 * spoiled by message id to be refused, delayed or left unanswered, after which the tests wait or
 * reconnect and check that the last search is the one shown. Some answers are built by hand and
 * handed to the client, to test those that come late or twice.
 */
#include "alliance/model/InitJoinGuildData.h"
#include "alliance/screens/AllianceWindowsClient.h"
#include "alliance/screens/joining/GuildListItem.h"
#include "alliance/screens/joining/SearchUI.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Readiness.h"
#include "engine/ui/Toggle.h"
#include "ui/lists/ListScrollRect.h"

namespace Standin {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

class Joining : public AllianceWindowsClient {
protected:
    static constexpr int JoinRequest = 13607, SearchPlayersRequest = 14807;

    // Looks the line up by its shown name on each use, because a search may draw the lines anew. A
    // missing name throws, which fails the test with that name instead of going on with nothing.
    static Engine::SceneObject& Line(const Engine::SceneObject& window, std::string_view name) {
        for (auto* const line : window.GetAllInChildren<GuildListItem>())
            if (Text(line->GetObject(), "nameText") == name) return line->GetObject();
        throw std::out_of_range("there is no " + std::string(name));
    }
    // Fills the field without sending; the search starts with the confirm button. SearchFor sends
    // with Enter instead.
    static void Type(const Engine::SceneObject& window, const std::string& keyword) {
        Find<Engine::InputField>(window, "keywordInput").SetText(keyword);
    }
    void SearchFor(const Engine::SceneObject& window, const std::string& keyword) {
        TypeAndEnter(window, "keywordInput", keyword);
    }
};

TEST_F(Joining, AnAllianceIsFoundByNameAndJoinedOnceItHasRoom) {
    const auto& window = Open(UIName::CreateAndJoinGuildUI);
    EXPECT_THAT(Names(window), ElementsAre("[AUK] Auks", "[TRN] Terns"));
    EXPECT_TRUE(IsSeen(window, "firstJoinHint"));
    Type(window, "Tern");
    Tap(window, "confirmButton");
    EXPECT_THAT(Names(window), ElementsAre("[TRN] Terns"));

    const auto isWelcome = [&] { return Find<Engine::Readiness>(Line(window, "[TRN] Terns"), "joinButton").IsReady(); };
    EXPECT_TRUE(isWelcome());
    server.Spoil(JoinRequest, Fault::Refuse);
    Tap(Line(window, "[TRN] Terns"), "joinButton");
    EXPECT_FALSE(Get<GuildSystem>().IsJoinGuild());
    // The list on screen dates from before this change, so the demand shows up first as a hint on
    // tapping and on the line itself after the next search.
    TernsOnServer().limitLevel = 30;
    Tap(Line(window, "[TRN] Terns"), "joinButton");
    EXPECT_EQ(LastHint(), "This alliance demands headquarters of level 30.");
    Tap(window, "confirmButton");
    EXPECT_EQ(Text(Line(window, "[TRN] Terns"), "minLevelText"), "Needs headquarters Lv. 30");
    EXPECT_FALSE(isWelcome());
    TernsOnServer().limitLevel = 0;
    // std::exchange moves the Terns to kingdom 2 and hands back their former one. It and the
    // member limit are put back below, so that each obstacle is tested alone and the last attempt
    // succeeds.
    const int home = std::exchange(TernsOnServer().nKingdomId, 2).Value(), most = TernsOnServer().maxMemberCount;
    Tap(window, "confirmButton");
    EXPECT_FALSE(IsSeen(Line(window, "[TRN] Terns"), "joinButton")) << "of another kingdom";
    TernsOnServer().nKingdomId = home;
    TernsOnServer().maxMemberCount = 1;
    Tap(window, "confirmButton");
    EXPECT_FALSE(isWelcome());
    Tap(Line(window, "[TRN] Terns"), "joinButton");
    EXPECT_EQ(LastHint(), "This alliance is full.");
    TernsOnServer().maxMemberCount = most;
    Tap(window, "confirmButton");
    Tap(Line(window, "[TRN] Terns"), "joinButton");
    EXPECT_EQ(AllianceIdOf(OnServer()), terns);
    EXPECT_FALSE(IsShown(UIName::CreateAndJoinGuildUI));
    EXPECT_THAT(Names(Await(UIName::GuildUI)), ElementsAre("[TRN] Terns"));
    // Closing the alliance window must not uncover the joining window again.
    AllWindows().DestroyUI(UIName::GuildUI);
    Settle();
    EXPECT_FALSE(IsShown(UIName::CreateAndJoinGuildUI)) << "it does not come back";
}

TEST_F(Joining, TheFirstListComesAlsoWhenTheConnectionBreaks) {
    server.Spoil(Wire::MSG_CL2GS_GUILD_GET_RANDOM_LIST_REQUEST::Schema.messageId, Fault::Silent);
    const auto& window = Open(UIName::CreateAndJoinGuildUI);
    EXPECT_THAT(Names(window), IsEmpty());
    // The request for the first list got no answer, so the client has to ask again by itself once
    // it is connected.
    Reconnect();
    EXPECT_THAT(Names(window), ElementsAre("[AUK] Auks", "[TRN] Terns"));
}

TEST_F(Joining, ASearchFindsAlsoWhenTheFirstListWasRefused) {
    server.Spoil(Wire::MSG_CL2GS_GUILD_GET_RANDOM_LIST_REQUEST::Schema.messageId, Fault::Refuse);
    const auto& window = Open(UIName::CreateAndJoinGuildUI);
    // The refusal leaves a message box, which has to go before the window is used.
    Boxes().Dismiss();
    EXPECT_THAT(Names(window), IsEmpty());
    Type(window, "Tern");
    Tap(window, "confirmButton");
    EXPECT_THAT(Names(window), ElementsAre("[TRN] Terns"));
}

TEST_F(Joining, AnEarlierSearchThatIsAnsweredLateDoesNotReplaceTheLastOne) {
    const auto& window = Open(UIName::CreateAndJoinGuildUI);
    // The fault meets the search for "Auk", while "Tern" is answered at once. Waiting afterwards
    // gives the first search time to be repeated, and it must not push the Terns out of the list.
    server.Spoil(Wire::MSG_CL2GS_GUILD_SEARCH_REQUEST::Schema.messageId, Fault::Busy);
    for (const char* const keyword : {"Auk", "Tern"}) {
        Type(window, keyword);
        Tap(window, "confirmButton");
    }
    EXPECT_THAT(Names(window), ElementsAre("[TRN] Terns"));
    StayAWhile();
    EXPECT_THAT(Names(window), ElementsAre("[TRN] Terns"));
}

TEST_F(Joining, WhoeverOpensItMayWantToGoOnHimself) {
    // With this data the opener takes over after joining: the window closes but the alliance
    // window does not follow, as it does when no data is given.
    const auto& window = Open(UIName::CreateAndJoinGuildUI, std::make_shared<InitJoinGuildData>());
    Tap(Line(window, "[TRN] Terns"), "joinButton");
    Settle();
    EXPECT_TRUE(Get<GuildSystem>().IsJoinGuild());
    EXPECT_FALSE(IsShown(UIName::CreateAndJoinGuildUI));
    EXPECT_FALSE(IsShown(UIName::GuildUI));
}

TEST_F(Joining, ARejectedPlayerMayApplyAgain) {
    TernsOnServer().needVerify = true;
    const auto& window = Open(UIName::CreateAndJoinGuildUI);
    Tap(Line(window, "[TRN] Terns"), "applyButton");
    EXPECT_TRUE(IsSeen(Line(window, "[TRN] Terns"), "appliedButton"));
    EXPECT_FALSE(IsSeen(Line(window, "[AUK] Auks"), "appliedButton"));

    // The rejection arrives as a notification, and the line has to offer applying again without a
    // new search.
    Wire::MSG_GS2CL_GUILD_VERIFY_RESULT_NOTIFY rejected;
    rejected.packGuildId = terns;
    rejected.isAccepted = false;
    Hear(rejected);
    Settle();
    EXPECT_TRUE(IsSeen(Line(window, "[TRN] Terns"), "applyButton"));
    // Redrawing shows whether the application was also dropped from the data behind the line and
    // not just from its buttons.
    Find<ListScrollRect>(window, "list").RefreshContent();
    world.Step();
    EXPECT_TRUE(IsSeen(Line(window, "[TRN] Terns"), "applyButton")) << "also once the line is drawn anew";
}

TEST_F(Joining, EachSearchHasItsOwnResultsAndAFailedOneBlocksNothing) {
    // Creates Mate0 to Mate11. "Mate1" then matches three of them: Mate1, Mate10 and Mate11.
    for (int number = 0; number < 12; ++number)
        ProfileOf(server.PlayerOf(100 + std::uint64_t(number))).Name = "Mate" + std::to_string(number);
    const auto& window = Open(UIName::SearchUI);
    SearchFor(window, "M");
    EXPECT_EQ(Text(window, "noContentText"), "Enter at least two characters.");
    server.Spoil(SearchPlayersRequest, Fault::Refuse);
    SearchFor(window, "Mate");
    EXPECT_THAT(Names(window), IsEmpty());
    SearchFor(window, "Mate1");
    EXPECT_THAT(Names(window), ElementsAre(" Mate1", " Mate10", " Mate11"));

    Wire::MSG_GS2CL_QUERY_PLAYER_RESPONSE late;
    late.nResult = EErrorCode::eEC_Success;
    late.keyworks = "Ann";
    // One blank player would change the count of three if the answer were accepted, whether it
    // replaced the list or was added to it.
    late.players.push_back(std::make_shared<Wire::MSG_GS2CL_QUERY_PLAYER_RESPONSE::PlayerUnit>());
    Hear(late);
    Settle();
    EXPECT_THAT(Names(window), SizeIs(3)) << "of an earlier search";
    late.keyworks = "Mate1";
    Hear(late);
    Settle();
    EXPECT_THAT(Names(window), SizeIs(3)) << "answered already";

    // The next page begins where the last one has ended; the first one has no mark, not even an empty one.
    std::vector<std::string> marks;
    server.onResult = [&marks](const Protocol::Object& request, EErrorCode) {
        if (const auto* const search = dynamic_cast<const Wire::MSG_CL2GS_QUERY_PLAYER_REQUEST*>(&request))
            marks.push_back(search->mark.Specified() ? "at " + search->mark : "first");
    };
    // The server stays silent, so the test can supply the answers itself. This request leaves no
    // entry in the marks either, which is why two are expected and not three.
    server.Spoil(SearchPlayersRequest, Fault::Silent);
    SearchFor(window, "Mate");
    late.keyworks = "Ann";
    Hear(late);
    Settle();
    EXPECT_THAT(Names(window), IsEmpty()) << "of an earlier search, while another is under way";
    // The search was for "Mate", so the comparison of keywords must not depend on upper and lower
    // case.
    late.keyworks = "mate";  // in the server's own spelling
    late.mark = "tenth";
    late.players.resize(10, late.players.front());
    Hear(late);
    Settle();
    // Scrolling past the end asks for the next page with the mark of the last answer, "tenth". The
    // new search after it must start without a mark.
    window.Get<SearchUI>()->OnListScroll({0, -0.1f});
    Settle();
    SearchFor(window, "mate1");
    EXPECT_THAT(marks, ElementsAre("at tenth", "first"));
    server.onResult = nullptr;

    Find<Engine::Toggle>(window, "guildToggle").SetOn(true);
    SearchFor(window, "auk");
    EXPECT_THAT(Names(window), ElementsAre("[AUK]Auks"));
    // Each tab keeps its own keyword and results, so the three players for "mate1" are back
    // without another search.
    Find<Engine::Toggle>(window, "playerToggle").SetOn(true);
    world.Step();
    EXPECT_THAT(Names(window), SizeIs(3));
    EXPECT_EQ(Find<Engine::InputField>(window, "keywordInput").GetText(), "mate1");
}

TEST_F(Joining, ASearchThatABusyServerOrALostConnectionSwallowsIsRepeated) {
    const auto& window = Open(UIName::SearchUI);
    struct Case {
        int request;
        const char *tab, *keyword, *found;
    };
    // Runs both tabs through both faults. A busy server is asked again after a while, a silent one
    // after reconnecting. The search for "nobody" comes first and empties the list, so that the
    // expected name can only come from the second search.
    for (const auto& [request, tab, keyword, found] :
         {Case{SearchPlayersRequest, "playerToggle", "Ann", " [TRN]Ann"},
          Case{Wire::MSG_CL2GS_GUILD_SEARCH_REQUEST::Schema.messageId, "guildToggle", "Auk", "[AUK]Auks"}}) {
        Find<Engine::Toggle>(window, tab).SetOn(true);
        for (const Fault fault : {Fault::Busy, Fault::Silent}) {
            server.Spoil(request, fault);
            SearchFor(window, "nobody");
            fault == Fault::Busy ? StayAWhile() : Reconnect();
            EXPECT_THAT(Names(window), IsEmpty());
            server.Spoil(request, fault);
            SearchFor(window, keyword);
            EXPECT_THAT(Names(window), IsEmpty());
            EXPECT_FALSE(IsSeen(window, "noContentHint")) << "nobody knows yet";
            fault == Fault::Busy ? StayAWhile() : Reconnect();
            EXPECT_THAT(Names(window), ElementsAre(found));
            EXPECT_EQ(LastHint(), "") << "there was nothing for the player to do";
        }
    }
    // Four busy answers use up the first attempt and three repeats. The loop sees no hint after
    // the first three, and the fourth brings the message.
    server.Spoil(Wire::MSG_CL2GS_GUILD_SEARCH_REQUEST::Schema.messageId, Fault::Busy, 4);
    SearchFor(window, "nobody");
    for (int refusal = 1; refusal < 4; ++refusal) {
        EXPECT_EQ(LastHint(), "");
        StayAWhile();
    }
    EXPECT_EQ(LastHint(), "The search did not work. Please try again.") << "the client gives up";

    Find<Engine::Toggle>(window, "playerToggle").SetOn(true);
    server.Spoil(SearchPlayersRequest, Fault::Silent);
    SearchFor(window, "Bob");
    // The window goes away while its search is still unanswered. Opened again, it must repeat the
    // search for "Bob" without the player typing anything.
    AllWindows().DestroyUI(UIName::SearchUI);
    AllWindows().Show(UIName::SearchUI);
    Settle();
    EXPECT_THAT(Names(window), ElementsAre(" [AUK]Bob")) << "the answer was not heard";
}

}  // namespace
}  // namespace Standin
