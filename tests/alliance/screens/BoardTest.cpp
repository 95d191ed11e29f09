/*
 * Drives the window of an alliance's message board through its widgets and compares the shown
 * posts with what was written, in one case also with the server's own record. The fixture opens a
 * board by alliance id, sends a text and reads the posts back in the order of the list. A second
 * OpenBoard changes the content behind the same window reference, so tests go on using the first
 * one. Several tests spoil a request or cut the connection before writing, then look at which
 * board the text ends up on.
 */
#include "alliance/screens/AllianceWindowsClient.h"
#include "alliance/screens/board/GuildBoardItemUI.h"
#include "alliance/screens/board/GuildBoardUI.h"
#include "engine/ui/InputField.h"
#include "social/chat/ChatSystem.h"
#include "ui/lists/ListScrollRect.h"

namespace Standin {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class Board : public AllianceWindowsClient {
protected:
    static constexpr int BoardRequest = 13694;

    Engine::SceneObject& OpenBoard(int guildId) {
        return Open(UIName::GuildBoardUI, std::make_shared<GuildBoardUI::GuildBoardInitData>(guildId));
    }
    // The text has to go in before the tap, because the send button is not interactable while the
    // field is empty.
    void Write(const Engine::SceneObject& window, const std::string& text) {
        Find<Engine::InputField>(window, "MessageInput").SetText(text);
        Tap(window, "SendMessageButton");
    }
    static std::vector<std::string> Posts(const Engine::SceneObject& window) { return Names(window, "Message"); }
};

TEST_F(Board, EverybodyWritesAndOnlyTheOwnBoardCanBeCleaned) {
    FoundOwn();
    const auto& window = OpenBoard(terns);
    EXPECT_TRUE(IsSeen(window, "NothingObj"));
    EXPECT_FALSE(Find<Engine::Button>(window, "SendMessageButton").IsInteractable());
    Write(window, "Hello bilgerat");
    const auto& posts = FindAlliance(server, terns)->Kept<Wire::MSG_GS2CL_GUILD_GET_BOARD_RESPONSE>().diplomacyBoard;
    ASSERT_THAT(posts, testing::SizeIs(1));
    // The record on the server already holds the mask, so the word is replaced before the post is
    // stored: eight letters become eight asterisks.
    EXPECT_EQ(posts[0]->text, "Hello ********");
    EXPECT_THAT(Posts(window), ElementsAre("Hello ********"));
    EXPECT_FALSE(IsSeen(window, "DeleteButton"));
    EXPECT_EQ(Text(window, "PlayerNameText"), " [GUL]" + std::string(ProfileOf(OnServer()).Name)) << "of this kingdom";
    // The flag belongs to the writer of the post, so it leads to the Gulls although the board is
    // that of the Terns.
    window.GetInChildren<GuildBoardItemUI>()->OnClickGuildFlag();
    EXPECT_THAT(Names(Await(UIName::GuildUI)), ElementsAre("[GUL] Gulls"));

    OpenBoard(gulls);
    EXPECT_THAT(Posts(window), IsEmpty());
    Write(window, "First");
    TypeAndEnter(window, "MessageInput", "Second");
    EXPECT_EQ(Get<ChatSystem>().UnReadCount(), 0);
    for (auto* const post : window.GetAllInChildren<GuildBoardItemUI>())
        if (Text(post->GetObject(), "Message") == "First") Tap(post->GetObject(), "DeleteButton");
    EXPECT_EQ(Question(), "Do you really want to delete this message?");
    EXPECT_THAT(Posts(window), ElementsAre("First", "Second"));
    Agree();
    // A deleted post leaves a notice, and it does not keep its place: "First" stood before
    // "Second", the notice stands behind it.
    EXPECT_THAT(Posts(window), ElementsAre("Second", "This message was deleted."));
}

TEST_F(Board, WhatTheServerDidNotGetStaysInTheFieldOfItsBoard) {
    const auto& window = OpenBoard(terns);
    const auto& input = Find<Engine::InputField>(window, "MessageInput");
    StayAWhile();
    // The first text is lost without an answer and the second is written after the connection is
    // gone. Both must return to the field in the order of writing, joined by a space.
    server.Spoil(Wire::MSG_CL2GS_GUILD_WRITE_BOARD_REQUEST::Schema.messageId, Fault::Silent);
    Write(window, "Hello");
    EXPECT_EQ(input.GetText(), "");
    server.Cut(OnServer());
    // The client has to notice the cut first, or "Terns" could still be written as if it were
    // connected.
    ASSERT_TRUE(world.PumpUntil([] { return !Manager().IsGameConnected(); }));
    Write(window, "Terns");
    EXPECT_TRUE(world.PumpUntil([&] { return input.GetText() == "Hello Terns"; })) << input.GetText();
    Settle();
    EXPECT_EQ(input.GetText(), "Hello Terns");
    OpenBoard(auks);
    EXPECT_EQ(input.GetText(), "") << "it was not for them";
}

TEST_F(Board, OnlyWhatTheServerDoesNotHaveComesBackToItsBoard) {
    const int request = Wire::MSG_CL2GS_GUILD_WRITE_BOARD_REQUEST::Schema.messageId;
    // Reading a field opens its board, so each call also switches the window to that alliance.
    const auto field = [this](int guildId) {
        return Find<Engine::InputField>(OpenBoard(guildId), "MessageInput").GetText();
    };
    server.Spoil(request, Fault::Refuse);
    Write(OpenBoard(terns), "Refused");
    EXPECT_EQ(field(auks), "");
    EXPECT_EQ(field(terns), "Refused");

    StayAWhile();
    // Here the post reaches the server and just the answer is lost. The text must therefore appear
    // among the posts and must not return to the field, or the player would send it twice.
    server.Spoil(request, Fault::Cut);
    const auto& window = OpenBoard(terns);
    Find<Engine::InputField>(window, "MessageInput").SetText("Hello");
    Find<Engine::Button>(window, "SendMessageButton").Press();
    ASSERT_TRUE(world.PumpUntil([] { return !Manager().IsGameConnected(); }));
    Settle();
    EXPECT_THAT(Posts(window), ElementsAre("Hello"));
    EXPECT_EQ(field(terns), "");
}

TEST_F(Board, ALateOrRefusedAnswerNeverShowsTheBoardOfAnother) {
    Get<ChatSystem>().SendGuildBoard(terns, "Hello Terns");
    Get<ChatSystem>().SendGuildBoard(auks, "Hello Auks");
    Settle();
    const auto& window = OpenBoard(terns);
    EXPECT_THAT(Posts(window), ElementsAre("Hello Terns"));
    server.Spoil(BoardRequest, Fault::Refuse);
    OpenBoard(auks);
    EXPECT_THAT(Posts(window), IsEmpty());
    // This asks for the board of the Terns while the window stands on that of the Auks, so the
    // answer must not fill the window.
    Get<ChatSystem>().GetGuildBoard(terns);
    Settle();
    EXPECT_THAT(Posts(window), IsEmpty()) << "somebody else asked";
    OpenBoard(auks);
    EXPECT_THAT(Posts(window), ElementsAre("Hello Auks"));
}

TEST_F(Board, FollowsNewPostsUntilThePlayerScrollsUp) {
    for (int number = 0; number < 20; ++number)
        Get<ChatSystem>().SendGuildBoard(terns, "Post " + std::to_string(number));
    Settle();
    const auto& window = OpenBoard(terns);
    auto& list = Find<ListScrollRect>(window, "ScrollRect");
    // Position 0 is the lower end, where the newest post stands; 0.8 further down is a place near
    // the top.
    const auto place = [&] { return list.NormalizedPosition(Engine::Axis::Vertical); };
    world.Step();
    EXPECT_LE(place(), 0.01f);
    Write(window, "One more");
    world.Step();
    EXPECT_LE(place(), 0.01f);
    EXPECT_THAT(Posts(window), testing::Contains("One more"));

    list.SetNormalizedPosition(Engine::Axis::Vertical, 0.8f);
    world.Step();
    Write(window, "Unseen");
    world.Step();
    EXPECT_GT(place(), 0.5f);
    // The list stayed where the player had scrolled, so the new post is outside the drawn part and
    // no widget carries its text.
    EXPECT_THAT(Posts(window), testing::Not(testing::Contains("Unseen")));
}

}  // namespace
}  // namespace Standin
