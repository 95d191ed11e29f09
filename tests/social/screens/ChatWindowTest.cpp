/*
 * Drives the chat window, the invitation window and the chat strip as Ann uses them, while Bob's
 * client and a simulated server act around her. A test opens a window with its data, presses
 * buttons or raises events, lets the world run, and then reads the lines and the input field from
 * the objects on screen; Bob's model shows what really arrived. A large part deals with messages
 * whose fate is uncertain: the server is told to swallow, refuse, delay or cut off a request, and
 * the text must then be either in the list or back in the field of its own place.
 */
#include "alliance/system/GuildSystem.h"
#include "engine/input/Hand.h"
#include "engine/template/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Toggle.h"
#include "player/screens/profile/PlayerInfoUI.h"
#include "player/system/PlayerRecords.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Mail.h"
#include "ships/ShipShareInitData.h"
#include "social/TwoWriters.h"
#include "social/chat/ChatData.h"
#include "social/chat/ChatEvents.h"
#include "social/chat/ChatRelatedContent.h"
#include "social/mail/MailEvents.h"
#include "social/mail/MailInfo.h"
#include "social/mail/MailSystem.h"
#include "social/mail/SystemMailInitData.h"
#include "social/screens/SeenText.h"
#include "social/screens/chat/ChatMessageUI.h"
#include "social/screens/chat/ChatSelfMessageUI.h"
#include "social/screens/chat/ChatShortcutUI.h"
#include "social/screens/chat/ChatSystemMessageUI.h"
#include "social/screens/chat/ChatToolbarUI.h"
#include "social/screens/chat/ChatUI.h"
#include "social/screens/chat/EmojiText.h"
#include "social/screens/chat/EmojiUI.h"
#include "social/screens/chat/MailBoxToolbar.h"
#include "social/screens/chat/MailGroupInviteUI.h"
#include "social/screens/chat/MailGroupPlayer.h"
#include "social/screens/mail/SystemMailItemUI.h"
#include "social/screens/reports/SampleReports.h"
#include "tools/standin/rules/alliance/AllianceAffairs.h"
#include "tools/standin/rules/social/Mail.h"
#include "ui/lists/ListScrollRect.h"
#include "ui/scroll/ScrollRectEvent.h"

namespace Standin {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Finds parts of a window by the names of their objects, so a name that changes in a layout has to
// change here too.
class ChatWindow : public TwoWriters {
protected:
    static constexpr auto World = ChatSystem::ChannelType::World, Guild = ChatSystem::ChannelType::Guild;
    static constexpr int HistoryRequest = 11819;

    static Utility::UI::UIManager& Windows() { return *Utility::UI::UIManager::Instance(); }
    // The first question keeps a window without a setting from being asked whether it is shown.
    static bool IsShown(UIName name) { return Windows().IsSettingExist(name) && Windows().IsShow(name); }
    // Windows open over several steps, so the world runs until this one is shown. Failure is
    // thrown, since the fatal checks of the test library need a function without a result. T must
    // be the class behind the name or a base of it, because the cast pointer is used at once.
    template <class T>
    T& Open(UIName name, Engine::DataPtr data) {
        Windows().Show(name, std::move(data));
        if (!world.PumpUntil([name] { return IsShown(name); })) throw std::runtime_error("it does not open");
        Settle();
        return *dynamic_cast<T*>(Windows().GetUI(name));
    }
    ChatUI& OpenChannel(ChatUIType type, const std::shared_ptr<ChatRelatedContent>& link = {}) {
        const auto data = std::make_shared<ChatUIInitData>(type, Get<ChatSystem>().ChatModelInst());
        data->RelatedContent = link;
        return Open<ChatUI>(UIName::ChatUI, data);
    }
    /// What is seen, from the top: "*" stands for a notice.
    std::vector<std::string> Lines(const ChatUI& window) {
        // One step lets the list place its lines; their positions are read right after it.
        world.Step(0.1);
        std::vector<std::pair<float, std::string>> lines;
        const auto add = [&](const auto* line, const std::string& text) {
            // Heights grow upwards, so the negated height puts the top line first when the pairs
            // are sorted. At equal heights the text would decide.
            lines.emplace_back(-line->GetTransform().Position().y, text);
        };
        for (const auto* const line : window.GetObject().GetAllInChildren<ChatMessageUI>())
            add(line, Find<Engine::Text>(*line, "Message").GetText());
        for (const auto* const line : window.GetObject().GetAllInChildren<ChatSelfMessageUI>())
            add(line, "me: " + Find<Engine::Text>(*line, "Message").GetText());
        for (const auto* const line : window.GetObject().GetAllInChildren<ChatAlertMessageUI>()) add(line, "*");
        for (const auto* const line : window.GetObject().GetAllInChildren<ChatSystemMessageUI>())
            add(line, "game: " + Find<Engine::Text>(*line, "Message").GetText());
        std::ranges::sort(lines);
        std::vector<std::string> texts;
        for (auto& line : lines) texts.push_back(std::move(line.second));
        return texts;
    }
    static Engine::Vector2 HeadOf(const ChatMessageUI& line) {
        return Engine::MiddleOf(Find<Engine::Transform>(line, "HeadIcon").GetObject());
    }
    static Engine::InputField& Input(const ChatUI& window) { return Find<Engine::InputField>(window, "MessageInput"); }
    // Time passes after the sending, so that the line can return to the window and the next one
    // falls into a later second.
    void Write(ChatUI& window, const std::string& text) {
        Input(window).SetText(text);
        Find<Engine::Button>(window, "SendMessageButton").Press();
        SettleBoth();
        Pass(2, 1);
    }
    // Presses the first picture in the panel, which sends it at once, without the send button and
    // without the text in the field.
    static void PressPicture(ChatUI& window) {
        window.OnEmojiUI();
        window.GetObject().GetInChildren<EmojiButton>()->GetObject().Get<Engine::Button>()->Press();
    }
};

TEST_F(ChatWindow, ShowsAChannelAndSharesALinkOnce) {
    BobAsks<ChatMessageEvent>(World, "Ahoy :-)", nullptr);
    const auto link = std::make_shared<ChatRelatedContent>([](const std::string&) { return "[Place]"; });
    link->SetPositionContent("Ore", 1, 20, 30, 1);
    ChatUI& window = OpenChannel(ChatUIType::World, link);
    EXPECT_THAT(Lines(window), ElementsAre("Ahoy 🙂"));
    // While a link is attached the field takes no typing: what the button sends now is the link.
    EXPECT_TRUE(Input(window).readOnly);
    Find<Engine::Button>(window, "SendMessageButton").Press();
    SettleBoth();
    Write(window, "There");
    // Showing the window again brings its old data with it, which still holds the link. It was
    // shared already, so it must not be attached a second time.
    window.OnShow();  // as when the player comes back to it
    EXPECT_EQ(Input(window).GetText(), "");
    const auto& lines = bob.Get<ChatSystem>().ChatModelInst().WorldChatList;
    // The three lines are Bob's greeting, the link and "There". Only the middle one may carry a
    // link.
    ASSERT_EQ(lines.size(), 3u);
    ASSERT_TRUE(lines[1]->RelatedContent);
    EXPECT_EQ(lines[1]->RelatedContent->ToPosition(), WorldMapPosition(1, 20, 30));
    EXPECT_FALSE(lines[2]->RelatedContent);
    EXPECT_EQ(Lines(window).back(), "me: There");
}

TEST_F(ChatWindow, ABattleIsSharedFromItsMailAndOpensFromItsLine) {
    Ally();
    SendReport(Ann(), *Parsed<Wire::BattleReport>(Social::AttackOnPort(GameLogic::CampType::Attacker)));
    Settle();
    MailModel::Groups battles;
    Get<MailSystem>().MailModelInst().GetMailGroupListByIndex(MainSystemMailType::BattleReport, battles);
    const auto& mail =
        Open<Utility::UI::UIRootHandler>(UIName::SystemMailUI, std::make_shared<SystemMailUIInitData>(0, battles));
    // Sharing opens the chat with the battle attached but sends nothing yet; that takes the send
    // button there.
    Find<Engine::Button>(mail, "ShareGuildButton").Press();
    ASSERT_TRUE(world.PumpUntil([] { return IsShown(UIName::ChatUI); }));
    auto& window = *dynamic_cast<ChatUI*>(Windows().GetUI(UIName::ChatUI));
    Settle();
    Find<Engine::Button>(window, "SendMessageButton").Press();
    SettleBoth();
    Pass(2, 1);
    const auto& lines = bob.Get<ChatSystem>().ChatModelInst().GuildChatList;
    ASSERT_EQ(lines.size(), 1u);
    ASSERT_TRUE(lines[0]->RelatedContent && lines[0]->RelatedContent->BattleReportData);
    EXPECT_EQ(lines[0]->RelatedContent->BattleReportData->BattleID, 456);

    // The mail window is removed first, so that finding it open at the end can only come from the
    // click on the line.
    Windows().DestroyUI(UIName::SystemMailUI);
    ASSERT_EQ(Lines(window).size(), 1u);
    window.GetObject().GetInChildren<ChatSelfMessageUI>()->OnClickContent();
    EXPECT_TRUE(world.PumpUntil([] { return IsShown(UIName::SystemMailUI) && !IsShown(UIName::ChatUI); }));
}

TEST_F(ChatWindow, SendsAPictureAtATouch) {
    ChatUI& window = OpenChannel(ChatUIType::World);
    PressPicture(window);
    SettleBoth();
    // The panel is closed by now, and a search without this flag would pass over hidden objects
    // and find nothing.
    EXPECT_FALSE(window.GetObject().GetInChildren<EmojiUI>(Engine::Inactive::Include)->IsShow());
    const auto& lines = bob.Get<ChatSystem>().ChatModelInst().WorldChatList;
    ASSERT_EQ(lines.size(), 1u);
    EXPECT_EQ(lines[0]->Content, "<quad name=😀 size=25 width=1 />");
}

TEST_F(ChatWindow, HidesBadWordsAndTranslatesTheGamesOwn) {
    ChatUI& window = OpenChannel(ChatUIType::World);
    Write(window, "You bilgerat");
    // Bob's model is read, so the word was hidden for others and not just on Ann's screen. Its
    // eight letters become eight stars.
    EXPECT_EQ(bob.Get<ChatSystem>().ChatModelInst().WorldChatList.back()->Content, "You ********");
    // Speaks to Ann's client straight from the server's side, which allows lines that no player
    // could send.
    const auto say = [this](const char* chat) {
        Ann().Notify(*Parsed<Wire::MSG_GS2CL_CHAT_NOTIFY>(std::string("nChannelType: 1 chat { ") + chat + " }"));
        Settle();
        Pass(2, 1);
    };
    // Lines of player 1000 count as the game's own: the key is translated and "Dot" fills its gap.
    // The line of player 5 below is shown as a player's words.
    say(R"(u64PlayerId: 1000 contentParameter { strContent: "{UI_Chat_Joined}" parameterText: "Dot" })");
    EXPECT_EQ(Lines(window).back(), "game: Dot joined the group.");

    say(R"(u64PlayerId: 5 strPlayerName: "Nobody" contentParameter { strContent: "Boo" })");
    EXPECT_EQ(Lines(window).back(), "Boo");
    window.GetObject().GetInChildren<ChatMessageUI>()->OnClickHead();
    Settle();
    EXPECT_TRUE(world.PumpUntil([this] { return LastHint() == "Nobody has this name any more."; })) << LastHint();
}

TEST_F(ChatWindow, TheWriterOfAnOldLineIsFoundUnderHisNewName) {
    BobAsks<ChatMessageEvent>(World, "Ahoy", nullptr);
    // The line was written under the old name and is loaded again after the rename. The name on it
    // no longer leads to Bob, so his profile must be found in another way.
    ProfileOf(Bob()).Name = "Gulliver";
    Reconnect();
    ChatUI& window = OpenChannel(ChatUIType::World);
    // Called for the step it takes: the head needs its place on screen before the mouse can aim at
    // it.
    Lines(window);
    const Engine::Vector2 head = HeadOf(*window.GetObject().GetInChildren<ChatMessageUI>());
    Engine::Hand mouse;
    mouse.Press(head);
    // The press and the lift must fall into different frames to count as a click.
    world.Step(0.1);
    mouse.Lift(head);
    EXPECT_TRUE(world.PumpUntil([] { return IsShown(UIName::PlayerInfoUI); })) << LastHint();
}

TEST_F(ChatWindow, SendsWithTheEnterKeyAndWaitsForMore) {
    ChatUI& window = OpenChannel(ChatUIType::World);
    Engine::InputField& input = Input(window);
    // The field is not activated again between two lines, so the second one arrives only if the
    // field stays ready for typing after Enter.
    const auto type = [&](const char* text) {
        input.Type(text);
        input.Submit();
        SettleBoth();
        Pass(2, 1);
    };
    input.ActivateInputField();
    world.Step();
    type("Ahoy");
    type("Anybody there?");
    EXPECT_FALSE(Find<Engine::Button>(window, "SendMessageButton").IsInteractable()) << "there is nothing to send";
    input.Type("Unfinished");
    // Moving the focus to another control also ends the typing, but it must not send the text as
    // Enter does.
    Find<Engine::Button>(window, "SettingButton").Select();
    Pass(2, 1);
    EXPECT_THAT(Lines(window), ElementsAre("me: Ahoy", "me: Anybody there?"));
    EXPECT_EQ(input.GetText(), "Unfinished");
}

TEST_F(ChatWindow, AsksForOnePageAtATimeAndUnlocksAfterARefusal) {
    Ally();
    for (int line = 0; line < 45; ++line) {
        if (line % 3 == 0) server.Jump(std::chrono::seconds(10));
        Get<ChatSystem>().SendChat(std::to_string(line), nullptr);
        Settle();
    }
    StayAWhile();
    Reconnect();
    ChatUI& window = OpenChannel(ChatUIType::Guild);
    auto& list = Find<ListScrollRect>(window, "scrollRect");
    const auto& asked = Record<ChatLoadHistoryEvent>();
    // Raises two changes in a row, at 1 - (-20/100) = 1.2 and then 1.3, where 1 is the top of the
    // list. The two together must lead to one request.
    const auto pull = [&] {
        for (const float way : {-20.0f, -30.0f}) list.onValueChanged.Raise({0, 1 - way / 100});
    };
    // Without limits on its movement the list does not spring back, so the content stays pulled
    // down where the test puts it.
    list.movementType = Engine::ScrollRect::Movement::Unrestricted;
    list.content->SetAnchoredPosition({0, -20});
    server.Spoil(HistoryRequest, Fault::Refuse);
    pull();
    Settle();
    EXPECT_EQ(asked.size(), 1u);
    // The list must be usable again after the refusal, or the player could not ask for the page a
    // second time.
    EXPECT_TRUE(list.IsEnabled());
    const auto& known = Get<ChatSystem>().ChatModelInst().GuildChatList;
    const std::size_t before = known.size();
    // The oldest line known so far is remembered, because older ones are about to be put above it
    // and it should remain in view.
    const std::string first = known.front()->Content;
    list.content->SetAnchoredPosition({0, -20});
    pull();
    Settle();
    EXPECT_EQ(asked.size(), 2u);
    EXPECT_GT(known.size(), before);
    EXPECT_THAT(Lines(window), testing::Contains("me: " + first)) << "the player reads on where he was";

    // Returns the number of requests so far, so an unchanged result means that the pull has asked
    // for nothing.
    const auto pullMore = [&] {
        list.content->SetAnchoredPosition({0, -20});
        pull();
        Settle();
        return asked.size();
    };
    // More pulls than are needed: they must bring the list to the 45 lines that were written and
    // not beyond, whichever pull meets the end.
    for (int page = 0; page < 5; ++page) pullMore();
    EXPECT_EQ(known.size(), 45u);
    const std::size_t all = asked.size();
    EXPECT_EQ(pullMore(), all) << "there are no older lines";
}

TEST_F(ChatWindow, MarksWhatIsNewInAThreadAndShowsTheNextOne) {
    const auto thread = [](const char* name, int count, int unread) {
        const auto group = std::make_shared<MailGroupInfo>(name, name, EMailType::eMailType_Player, 0);
        for (int i = 0; i < count; ++i) {
            Wire::PlayerChatContent chat;
            chat.u64PlayerChatId = std::uint64_t(i + 1);
            chat.nPlayerChatType = EMailType::eMailType_Player;
            chat.strSenderName = name;
            chat.strContent = name + std::to_string(i);
            chat.n32ReadOffsetTime = i < count - unread;
            group->AddMail(MailInfo("Ann", chat).Data);
        }
        return std::make_shared<ChatUIInitData>(group);
    };
    ChatUI& window = Open<ChatUI>(UIName::ChatUI, thread("Bob", 4, 2));
    EXPECT_THAT(Lines(window), ElementsAre("Bob0", "Bob1", "*", "Bob2", "Bob3"));
    EXPECT_FALSE(Find<Engine::Button>(window, "SettingButton").GetObject().IsActive()) << "two need no tools";
    // The single line is unread, but nothing read stands before it, so there is no place for a
    // mark between old and new.
    window.ChangeType(thread("Cid", 1, 1));
    EXPECT_THAT(Lines(window), ElementsAre("Cid0"));
    window.OnBack();
    EXPECT_FALSE(IsShown(UIName::ChatUI));
}

TEST_F(ChatWindow, InvitesThoseWhoAreChosenAndNotYetThere) {
    MailGroupInviteUI::Open({"", {}, true});
    EXPECT_FALSE(IsShown(UIName::MailGroupInviteUI)) << "without an alliance";
    Ally();
    auto& window =
        Open<MailGroupInviteUI>(UIName::MailGroupInviteUI,
                                std::make_shared<MailGroupInviteUI::MailGroupInviteInitData>("", std::nullopt, true));
    // Ann herself is not offered, which leaves Bob as the one player to choose.
    const auto& players = window.GetObject().GetAllInChildren<MailGroupPlayer>();
    ASSERT_EQ(players.size(), 1u);
    EXPECT_FALSE(Find<Engine::Button>(window, "ConfirmButton").IsInteractable());
    players.front()->OnSelectClick();
    Settle();
    EXPECT_TRUE(Find<Engine::Transform>(*players.front(), "SelectIcon").GetObject().IsActive());
    window.OnConfirmClick();
    ASSERT_TRUE(world.PumpUntil([] { return IsShown(UIName::ChatUI); }));
    auto& chat = *dynamic_cast<ChatUI*>(Windows().GetUI(UIName::ChatUI));
    // The group does not exist on the server yet. The notice about its members is a line made on
    // this side.
    EXPECT_THAT(Lines(chat), ElementsAre("*"));
    EXPECT_EQ(Find<Engine::Text>(*chat.GetObject().GetInChildren<ChatAlertMessageUI>(), "AlertText").GetText(),
              "Bob, Ann joined the group.");
    EXPECT_TRUE(Find<Engine::Button>(chat, "SettingButton").GetObject().IsActive());
    // With an empty id the invitation goes to the unfounded group in the window, and a second
    // notice tells of it.
    AnnAsks<MailInviteGroupEvent>(std::string(), MailGroupInviteUI::Names{"Cid"});
    EXPECT_THAT(Lines(chat), ElementsAre("*", "*"));
    Write(chat, "Welcome");
    // The first message founds the group. One notice from the server then takes the place of the
    // two that were made here.
    EXPECT_THAT(Lines(chat), ElementsAre("*", "me: Welcome")) << "who is in the group stays readable";
    MailModel::Groups threads;
    bob.Get<MailSystem>().MailModelInst().GetMailGroupListByIndex(MainSystemMailType::Message, threads);
    EXPECT_EQ(threads.size(), 1u);

    // Opens the tools, presses one and tells whether the window is open and bears the mark of a
    // kept thread. The window is asked first, since leaving the group closes it and its parts
    // should not be searched then.
    const auto choose = [&](ChatUI::ButtonType button) {
        chat.OnClickInvite();
        std::vector<Engine::Button*> buttons =
            Find<MailBoxToolbar>(chat, "MailToolBar").GetObject().GetAllInChildren<Engine::Button>();
        // Other buttons lie under the same object. Those named "Buttons" are the tools, and their
        // order must match that of ButtonType, because its value is used as the index.
        std::erase_if(buttons, [](const auto* each) { return each->GetObject().Name() != "Buttons"; });
        EXPECT_TRUE(buttons.at(std::size_t(button))->IsInteractable());
        buttons[std::size_t(button)]->Press();
        SettleBoth();
        return IsShown(UIName::ChatUI) && Find<Engine::Transform>(chat, "CollectObj").GetObject().IsActive();
    };
    EXPECT_TRUE(choose(ChatUI::ButtonType::Collect));
    chat.OnClickInvite();
    EXPECT_EQ(Find<Engine::Text>(chat, "BackUpButtonText").GetText(), "Don't keep");
    EXPECT_FALSE(choose(ChatUI::ButtonType::Collect));
    choose(ChatUI::ButtonType::Leave);
    EXPECT_FALSE(IsShown(UIName::ChatUI));
}

TEST_F(ChatWindow, OffersToAThreadOnlyThoseWhoAreNotInIt) {
    Alliance& alliance = FoundAlliance(Ann(), "Gulls", "GUL");
    for (Player* const member : {&Bob(), &Cid()}) AdmitToAlliance(alliance, *member);
    CutBoth();
    // The names are checked inside the recorder, and the group's id is kept as a number for the
    // comparison at the end.
    const auto& invited = Record<MailInviteGroupEvent>([](const auto& event) {
        EXPECT_THAT(event.PlayerNames, ElementsAre("Cid"));
        return std::stoi(event.GroupID);
    });
    auto& window =
        Open<MailGroupInviteUI>(UIName::MailGroupInviteUI, std::make_shared<MailGroupInviteUI::MailGroupInviteInitData>(
                                                               "12", MailGroupInviteUI::Names{"Ann", "Bob"}, false));
    const auto count = [&] { return Find<Engine::Text>(window, "SelectCountText").GetText(); };
    // Ann and Bob are in the thread already and count from the start, so two of the three members
    // of the alliance are taken.
    EXPECT_EQ(count(), MailBoxToolbar::CountText(2, 3));
    // Choosing all adds Cid; choosing again takes Cid away but not the two who are in the thread.
    // The count thus swings between 3 and 2 and never falls to 0.
    for (const int selected : {3, 2, 3}) {
        window.OnSelectAllClick();
        EXPECT_EQ(count(), MailBoxToolbar::CountText(selected, 3));
    }
    window.OnConfirmClick();
    Settle();
    EXPECT_THAT(invited, ElementsAre(12));
    EXPECT_FALSE(IsShown(UIName::MailGroupInviteUI));

    const auto& left = Record<MailLeaveGroupEvent>([](const auto& event) { return std::stoi(event.GroupID); });
    // No list of members is given this time, and leaving must work without it.
    Open<MailGroupInviteUI>(UIName::MailGroupInviteUI,
                            std::make_shared<MailGroupInviteUI::MailGroupInviteInitData>("12", std::nullopt, false))
        .OnLeaveClick();
    Settle();
    EXPECT_THAT(left, ElementsAre(12));
}

TEST_F(ChatWindow, WhoeverIsStillThereStaysChosenWithANewConnection) {
    Alliance& alliance = FoundAlliance(Ann(), "Gulls", "GUL");
    for (Player* const member : {&Bob(), &Cid()}) AdmitToAlliance(alliance, *member);
    CutBoth();
    auto& window =
        Open<MailGroupInviteUI>(UIName::MailGroupInviteUI,
                                std::make_shared<MailGroupInviteUI::MailGroupInviteInitData>("", std::nullopt, true));
    window.OnSelectAllClick();
    // Counts the marks that can be seen and reads the number in the text, so that the two cannot
    // drift apart.
    const auto chosen = [&] {
        int count = 0;
        for (const auto* const player : window.GetObject().GetAllInChildren<MailGroupPlayer>())
            count += Find<Engine::Transform>(*player, "SelectIcon").GetObject().IsActive();
        return std::pair(count, Find<Engine::Text>(window, "SelectCountText").GetText());
    };
    EXPECT_EQ(chosen(), std::pair(2, MailBoxToolbar::CountText(2, 2)));
    StayAWhile();
    server.Cut(Ann());
    ASSERT_TRUE(world.PumpUntil([] { return !Manager().IsGameConnected(); }));
    // Cid is dismissed while Ann is cut off. The list that comes with the new connection must drop
    // Cid, while the mark on Bob stays.
    AllianceAffairs::Dismiss(alliance, Cid());
    Settle();
    EXPECT_EQ(chosen(), std::pair(1, MailBoxToolbar::CountText(1, 1)));
}

TEST_F(ChatWindow, WhatComesToTheThreadIsReadAtOnce) {
    const auto toAnn = std::make_shared<MailGroupInfo>("Ann", "Ann", EMailType::eMailType_Player, 0);
    const auto write = [&](const char* text) { BobAsks<MailSendMessageEvent>(toAnn, text); };
    write("Ahoy");
    MailModel& box = Get<MailSystem>().MailModelInst();
    MailModel::Groups threads;
    box.GetMailGroupListByIndex(MainSystemMailType::Message, threads);
    ASSERT_EQ(threads.size(), 1u);
    ChatUI& window = Open<ChatUI>(UIName::ChatUI, std::make_shared<ChatUIInitData>(threads[0]));
    write("Anybody there?");
    EXPECT_THAT(Lines(window), ElementsAre("Ahoy", "Anybody there?"));
    // The thread is open on screen, so the new line counts as read without any action by the
    // player.
    EXPECT_EQ(box.GetUnreadCountByIndex(MainSystemMailType::Message), 0);
    StayAWhile();
    server.Cut(Ann());
    ASSERT_TRUE(world.PumpUntil([] { return !Manager().IsGameConnected(); }));
    // Bob writes after Ann has lost the server, so the line reaches her through the load that
    // follows and not as a notice.
    write("Hello?");
    EXPECT_THAT(Lines(window), ElementsAre("Ahoy", "Anybody there?", "Hello?"));
    EXPECT_EQ(box.GetUnreadCountByIndex(MainSystemMailType::Message), 0) << "also what came while she was away";
    // Deleting the thread must close the window too, since there is nothing left for it to show.
    window.OnClickEditToolBar(int(ChatUI::ButtonType::Delete));
    SettleBoth();
    EXPECT_FALSE(IsShown(UIName::ChatUI));
}

TEST_F(ChatWindow, ItsTabsTellWhichChannelIsShown) {
    Ally();
    ChatUI& window = OpenChannel(ChatUIType::Guild);
    const auto& worldTab = Find<Engine::Toggle>(window, "worldTab");
    const auto& guildTab = Find<Engine::Toggle>(window, "guildTab");
    EXPECT_TRUE(guildTab.IsOn());
    EXPECT_FALSE(worldTab.IsOn());
    // This is meant for the alliance. The dismissal below moves the window to the world channel
    // with the text still in the field.
    Input(window).SetText("We attack at noon");
    Ann().Notify(Wire::MSG_GS2CL_GUILD_KICK_NOTIFY());
    SettleBoth();
    Settle();
    EXPECT_TRUE(worldTab.IsOn()) << "the player is no longer in the alliance";
    EXPECT_FALSE(guildTab.IsInteractable());
    EXPECT_EQ(Input(window).GetText(), "") << "the world must not read it";
}

/// The channels and threads to which Ann writes.
class ChatPlaces : public ChatWindow {
protected:
    // One place to write to. The request is the number of the message that carries a text there,
    // so that a test can spoil just that one.
    struct Place {
        const char* name;
        std::shared_ptr<ChatUIInitData> data;
        int request;
    };

    void SetUp() override {
        // A fatal failure in the base only ends the base's own function, so it is checked here
        // before the places are built.
        ASSERT_NO_FATAL_FAILURE(ChatWindow::SetUp());
        const std::string alliance = std::to_string(Ally());
        const auto channel = [](ChatUIType type) {
            return std::make_shared<ChatUIInitData>(type, Get<ChatSystem>().ChatModelInst());
        };
        const int line = Wire::MSG_CL2GS_CHAT_REQUEST::Schema.messageId;
        // The two channels share one request, while the threads have their own. Tests use the
        // first entry as the world channel, so it has to stay in front.
        places = {{"the world", channel(ChatUIType::World), line},
                  {"the alliance", channel(ChatUIType::Guild), line},
                  {"a mail to the alliance", Thread(alliance, EMailType::eMailType_Guild),
                   Wire::MSG_CL2GS_MAIL_NEW_REQUEST::Schema.messageId},
                  {"Bob", Thread("Bob", EMailType::eMailType_Player), MessageRequest}};
    }
    static std::shared_ptr<ChatUIInitData> Thread(const std::string& id, EMailType type) {
        return std::make_shared<ChatUIInitData>(std::make_shared<MailGroupInfo>(id, id, type, 0));
    }
    // The empty id marks a group that has not been founded; the invitation gives it its members
    // and its first notice.
    static std::shared_ptr<ChatUIInitData> NewGroup(const char* member) {
        const auto group = std::make_shared<MailGroupInfo>("", "", EMailType::eMailType_Group, 0);
        group->AddTempInviteMember({member, "Ann"});
        return std::make_shared<ChatUIInitData>(group);
    }
    ChatUI& Show(const Place& place) { return Open<ChatUI>(UIName::ChatUI, place.data); }
    // Destroys the window instead of hiding it, so whatever the next one shows must have been kept
    // outside it.
    void Close() {
        Windows().DestroyUI(UIName::ChatUI);
        Settle();
    }
    // Waits for the loss to be noticed first. Without that, the world could seem settled while the
    // old connection still counts as alive.
    void AwaitReconnection() {
        ASSERT_TRUE(world.PumpUntil([] { return !Manager().IsGameConnected(); }));
        SettleBoth();
        Pass(2, 1);
    }

    static constexpr const char* NotSent = "Your message was not sent. Please try again.";
    static constexpr int MessageRequest = 17306;
    std::vector<Place> places;
};

TEST_F(ChatPlaces, WhatTheServerDidNotGetStaysInItsField) {
    for (const Place& place : places) {
        SCOPED_TRACE(place.name);
        ChatUI& window = Show(place);
        const auto press = [&] { Find<Engine::Button>(window, "SendMessageButton").Press(); };
        StayAWhile();
        // The server swallows the first two texts without an answer. The third is pressed when the
        // connection is gone already, so all three are lost, though in two ways.
        server.Spoil(place.request, Fault::Silent, 2);
        for (const char* const text : {"All", "hands"}) {
            Input(window).SetText(text);
            press();
            Settle();
            EXPECT_EQ(Input(window).GetText(), "");
        }
        Input(window).SetText("on deck!");
        server.Cut(Ann());
        ASSERT_TRUE(world.PumpUntil([] { return !Manager().IsGameConnected(); }));
        press();
        // The lost texts come back in the order of writing, with a space between them: "All",
        // "hands" and "on deck!" make one line.
        EXPECT_TRUE(world.PumpUntil([&] { return Input(window).GetText() == "All hands on deck!"; }));
        SettleBoth();
        EXPECT_EQ(Input(window).GetText(), "All hands on deck!");
        EXPECT_NE(NewHint(), NotSent) << "he sees it";
        press();
        SettleBoth();
        Pass(2, 1);
        EXPECT_THAT(Lines(window), ElementsAre("me: All hands on deck!"));
        EXPECT_EQ(Input(window).GetText(), "");
        Close();
    }
}

TEST_F(ChatPlaces, WhatTheServerDidNotGetWaitsUntilItsPlaceIsShownAgain) {
    for (const Place& place : places) {
        server.Spoil(place.request, Fault::Silent);
        Write(Show(place), place.name);
        Close();
    }
    StayAWhile();
    // Takes out older hints, so that the next reading can only find one that the reconnection has
    // caused.
    NewHint();
    server.Cut(Ann());
    AwaitReconnection();
    EXPECT_EQ(NewHint(), NotSent);
    for (const Place& place : places) {
        EXPECT_EQ(Input(Show(place)).GetText(), place.name);
        Close();
        // Opening the place has moved the text into its field, and closing must put it back,
        // though nothing was typed or sent.
        EXPECT_EQ(Input(Show(place)).GetText(), place.name) << "he has only looked at it";
        Close();
    }
    // Changing channels inside one window must swap the texts as well, so that words for the
    // alliance do not end up before the world.
    ChatUI& window = Show(places[0]);
    window.OnClickGuildChannel();
    Settle();
    EXPECT_EQ(Input(window).GetText(), "the alliance");
    window.OnClickWorldChannel();
    Settle();
    EXPECT_EQ(Input(window).GetText(), "the world");
}

TEST_F(ChatPlaces, WhatTheServerRefusesComesBack) {
    for (const Place& place : places) {
        SCOPED_TRACE(place.name);
        ChatUI& window = Show(place);
        server.Spoil(place.request, Fault::Refuse, 2);
        // Both texts are sent before the first refusal can arrive. They return as one line, in
        // order.
        for (const char* const text : {"All", "hands"}) {
            Input(window).SetText(text);
            Find<Engine::Button>(window, "SendMessageButton").Press();
        }
        SettleBoth();
        EXPECT_EQ(Input(window).GetText(), "All hands");
        Write(window, "All hands!");
        EXPECT_THAT(Lines(window), ElementsAre("me: All hands!"));
        EXPECT_EQ(Input(window).GetText(), "");
        Close();
    }
    Command("pm banchat 600");
    ChatUI& window = Show(places[0]);
    // The first attempt goes to the server, which refuses it. By the second the client knows of
    // the ban and can refuse by itself; the text must be back in the field both times.
    for (const char* const who : {"the server", "the client"}) {
        Write(window, "Let me speak");
        EXPECT_EQ(Input(window).GetText(), "Let me speak") << who << " refuses it";
    }
    // The refused picture is sent beside a field that still holds words. Its markup must neither
    // replace nor join them.
    PressPicture(window);
    SettleBoth();
    EXPECT_EQ(Input(window).GetText(), "Let me speak") << "a picture is no text";
}

TEST_F(ChatPlaces, WhatTheServerHasDoesNotComeBack) {
    for (const Place& place : places) {
        SCOPED_TRACE(place.name);
        ChatUI& window = Show(place);
        Write(window, "Aye");
        StayAWhile();
        // The server takes the line, but the connection breaks before the answer. The client
        // learns only from the reloaded list that the line has arrived.
        server.Spoil(place.request, Fault::Cut);
        Input(window).SetText("Ahoy");
        Find<Engine::Button>(window, "SendMessageButton").Press();
        AwaitReconnection();
        EXPECT_THAT(Lines(window), ElementsAre("me: Aye", "me: Ahoy"));
        EXPECT_EQ(Input(window).GetText(), "");

        StayAWhile();
        server.Spoil(place.request, Fault::Silent);
        // Has the same text as the first line, which the server does have. Comparing texts alone
        // would take the lost line for that one and drop it.
        Write(window, "Aye");
        // The first load of the channels and that of the messages are cut off too, so the question
        // of what arrived has to be settled by a later attempt.
        for (const int load : {Wire::MSG_CL2GS_OFFLINE_CHAT_REQUEST::Schema.messageId,
                               Wire::MSG_CL2GS_PLAYERCHAT_GET_SHORT_REQUEST::Schema.messageId})
            server.Spoil(load, Fault::Cut);
        server.Cut(Ann());
        AwaitReconnection();
        EXPECT_EQ(Input(window).GetText(), "Aye") << "it has only the first one";
        // Empties the field before closing, since what is left in it would be kept for this place.
        Input(window).SetText("");
        Close();
    }
}

TEST_F(ChatPlaces, HeIsToldOfALostPictureOrLinkUnlessTheServerHasIt) {
    const auto link = std::make_shared<ChatRelatedContent>([](const std::string&) { return "[Place]"; });
    link->SetPositionContent("Ore", 1, 20, 30, 1);
    for (const bool isPicture : {true, false})
        for (const bool isLost : {true, false}) {
            SCOPED_TRACE(std::string(isPicture ? "picture" : "link") + (isLost ? ", lost" : ""));
            ChatUI& window = OpenChannel(ChatUIType::World, isPicture ? nullptr : link);
            StayAWhile();
            NewHint();
            // Silent means that the server does not have the message; Cut means that it has it and
            // only the answer is gone. To the client both look like a question without an answer.
            server.Spoil(places[0].request, isLost ? Fault::Silent : Fault::Cut);
            if (isPicture)
                PressPicture(window);
            else
                Find<Engine::Button>(window, "SendMessageButton").Press();
            // With a silent server the connection holds, so it is cut by hand. In the other case
            // the fault has done that already.
            if (isLost) {
                Settle();
                server.Cut(Ann());
            }
            AwaitReconnection();
            EXPECT_EQ(NewHint(), isLost ? NotSent : "");
            // A picture or link has no text that could return to the field, so a hint is all the
            // player gets.
            EXPECT_EQ(Input(window).GetText(), "");
            Close();
        }
}

TEST_F(ChatPlaces, NobodyIsAskedToRepeatAPictureThatMayStillBeOnItsWay) {
    ChatUI& window = Show(places[0]);
    server.Spoil(places[0].request, Fault::Silent);
    PressPicture(window);
    // After 32 seconds the picture may still arrive, and a hint could lead the player to send it
    // twice. After 62 seconds the hint has to be there.
    Pass(32, 0.5);
    EXPECT_NE(NewHint(), NotSent);
    Pass(30, 0.5);
    EXPECT_EQ(NewHint(), NotSent);
}

TEST_F(ChatPlaces, WhatTheServerHasSwallowedComesBackThoughItHasTheNextLine) {
    for (const Place& place : places) {
        SCOPED_TRACE(place.name);
        ChatUI& window = Show(place);
        // One request is swallowed, the first. The arrival of the second line must not be taken as
        // proof that the one before it has arrived.
        server.Spoil(place.request, Fault::Silent);
        Write(window, "Ahoy");
        Write(window, "Aye");
        Pass(40, 0.5);
        EXPECT_THAT(Lines(window), ElementsAre("me: Aye"));
        EXPECT_EQ(Input(window).GetText(), "Ahoy");
        Input(window).SetText("");
        Close();
    }
}

TEST_F(ChatPlaces, AGroupIsFoundedOnceThoughTheAnswerIsLost) {
    for (const bool isPicture : {false, true}) {
        ChatUI& window = Open<ChatUI>(UIName::ChatUI, NewGroup("Bob"));
        StayAWhile();
        // The group is founded on the server, but Ann does not get the answer with its id. If the
        // next line went to an empty id, it would found a second group.
        server.Spoil(MessageRequest, Fault::Cut);
        Input(window).SetText("Welcome");
        if (isPicture)
            PressPicture(window);
        else
            Find<Engine::Button>(window, "SendMessageButton").Press();
        ASSERT_TRUE(world.PumpUntil([] { return !Manager().IsGameConnected(); }));
        // Written during the outage. The first message has arrived, so it must not be put in front
        // of this text after the reconnection.
        Input(window).SetText("aboard");
        AwaitReconnection();
        EXPECT_EQ(Input(window).GetText(), "aboard");
        Find<Engine::Button>(window, "SendMessageButton").Press();
        SettleBoth();
        Pass(2, 1);
        EXPECT_THAT(Lines(window),
                    ElementsAre("*", isPicture ? "me: <quad name=😀 size=25 width=1 />" : "me: Welcome", "me: aboard"));
        MailModel::Groups threads;
        bob.Get<MailSystem>().MailModelInst().GetMailGroupListByIndex(MainSystemMailType::Message, threads);
        // The second round founds a group of its own, which makes two. More than that would mean
        // that one message had founded its group twice.
        EXPECT_EQ(threads.size(), isPicture ? 2u : 1u);
        Close();
    }
}

TEST_F(ChatPlaces, WhatHasNoRoomInTheFieldWaitsUntilItIsEmpty) {
    ChatUI& window = Show(places[0]);
    // The two texts together come to more than 200 characters, too many to be joined in the field.
    const std::string lost(100, 'a'), since(100, 'b');
    server.Spoil(places[0].request, Fault::Refuse);
    Input(window).SetText(lost);
    Find<Engine::Button>(window, "SendMessageButton").Press();
    Input(window).SetText(since);
    SettleBoth();
    EXPECT_EQ(Input(window).GetText(), since);
    // Sending the newer text empties the field, and that makes room for the one that was held
    // back.
    Find<Engine::Button>(window, "SendMessageButton").Press();
    SettleBoth();
    EXPECT_EQ(Input(window).GetText(), lost);
}

TEST_F(ChatPlaces, WhatTheServerNeverAnswersComesBack) {
    for (const Place& place : places) {
        SCOPED_TRACE(place.name);
        ChatUI& window = Show(place);
        // The text must return within 40 seconds, whether the server is silent or refuses. The
        // field is emptied afterwards so that the next text is compared alone.
        const auto waitFor = [&](const char* text, Fault fault) {
            server.Spoil(place.request, fault);
            Write(window, text);
            Pass(40, 0.5);
            EXPECT_EQ(Input(window).GetText(), text);
            Input(window).SetText("");
        };
        waitFor("Ahoy", Fault::Silent);
        Write(window, "Aye");
        waitFor("Avast", Fault::Refuse);
        // The two lost texts were wiped from the field and not sent again, so they must not show
        // up in the list by themselves.
        EXPECT_THAT(Lines(window), ElementsAre("me: Aye"));
        Close();
    }
}

TEST_F(ChatPlaces, WhatArrivesAfterAllLeavesItsFieldUnlessHeHasChangedIt) {
    // What the player has made of the returned text, and what should be left of it once the
    // server's line arrives after all.
    struct Case {
        const char *changed, *left;
    };
    for (const Place& place : places)
        for (const Case& c : {Case{"Ahoy", ""}, {"Ahoy there", "there"}, {"Ahoy!", "Ahoy!"}}) {
            SCOPED_TRACE(std::string(place.name) + ": " + c.changed);
            ChatUI& window = Show(place);
            bool isThere = false;
            // Tells when the server has handled the request. At that point the line exists there,
            // although Ann has no answer yet.
            server.onResult = [&](const Protocol::Object& request, EErrorCode) {
                isThere |= request.Type().messageId == place.request;
            };
            server.Spoil(place.request, Fault::Late);
            Input(window).SetText("Ahoy");
            Find<Engine::Button>(window, "SendMessageButton").Press();
            ASSERT_TRUE(world.PumpUntil([&] { return isThere; }));
            // The function refers to a local flag of this round, so it must be removed before the
            // round ends.
            server.onResult = nullptr;
            server.Jump(std::chrono::seconds(-60));  // so that the answer takes a minute longer
            // Long enough without an answer for the client to give the text back, while the
            // server's clock still holds the answer.
            world.Step(31);
            world.Step(2);
            EXPECT_EQ(Input(window).GetText(), "Ahoy");
            Input(window).SetText(c.changed);
            server.Jump(std::chrono::seconds(60));
            SettleBoth();
            Pass(2, 1);
            EXPECT_EQ(Lines(window).back(), "me: Ahoy");
            // Whole words that were sent are taken off the front: "Ahoy there" leaves "there".
            // "Ahoy!" is a changed word and stays as it is.
            EXPECT_EQ(Input(window).GetText(), c.left);
            Input(window).SetText("");
            Close();
        }
}

TEST_F(ChatPlaces, WhatIsLostComesBackThoughTheServerDoesNotTellWhatItHas) {
    for (const Place& place : places) {
        server.Spoil(place.request, Fault::Silent);
        Write(Show(place), place.name);
        Close();
    }
    // Both lists are refused a thousand times, so for this test the client cannot compare its
    // texts with what the server has.
    for (const auto* const list :
         {&Wire::MSG_CL2GS_OFFLINE_CHAT_REQUEST::Schema, &Wire::MSG_CL2GS_PLAYERCHAT_GET_SHORT_REQUEST::Schema})
        server.Spoil(list->messageId, Fault::Refuse, 1000);
    StayAWhile();
    server.Cut(Ann());
    AwaitReconnection();
    // Waiting is the only way left to decide: after this time without word, the texts go back to
    // their places.
    Pass(20, 0.5);
    for (const Place& place : places) {
        EXPECT_EQ(Input(Show(place)).GetText(), place.name);
        Close();
    }
}

TEST_F(ChatPlaces, WhatIsWrittenToANewGroupStaysWithIt) {
    ChatUI& window = Open<ChatUI>(UIName::ChatUI, NewGroup("Bob"));
    StayAWhile();
    server.Spoil(MessageRequest, Fault::Cut);
    Input(window).SetText("Welcome");
    Find<Engine::Button>(window, "SendMessageButton").Press();
    ASSERT_TRUE(world.PumpUntil([] { return !Manager().IsGameConnected(); }));
    Input(window).SetText("aboard");
    // The window moves to another unfounded group while the answer for the first is still out.
    // Both have an empty id, so the id cannot tell which group a text belongs to.
    window.ChangeType(NewGroup("Cid"));
    Input(window).SetText("Not for Bob");
    AwaitReconnection();
    EXPECT_THAT(Lines(window), ElementsAre("*"));
    AnnAsks<MailInviteGroupEvent>(std::string(), MailGroupInviteUI::Names{"Dot"});
    // The late founding of the first group and the new invitation must both leave the text in the
    // field alone.
    window.OnShow();  // as when the player comes back to it
    EXPECT_EQ(Input(window).GetText(), "Not for Bob");

    MailModel::Groups threads;
    Get<MailSystem>().MailModelInst().GetMailGroupListByIndex(MainSystemMailType::Message, threads);
    // Only the group with Bob was founded. The one with Cid and Dot has sent nothing, so the
    // server knows nothing of it.
    ASSERT_EQ(threads.size(), 1u);
    window.ChangeType(std::make_shared<ChatUIInitData>(threads[0]));
    // This was written when the group had no id; it must follow the group to the thread that now
    // stands for it.
    EXPECT_EQ(Input(window).GetText(), "aboard");
}

TEST_F(ChatWindow, APressOnTheStripLetsThePlayerWriteAtOnce) {
    const auto& strip =
        world.Service<Engine::Templates>().Read("Screen\n  ChatStrip at=bottom width=strip", "test")->Instantiate();
    world.Step(0.1);
    Engine::Hand mouse;
    // While the strip has no lines it shows this text, and a press on it has to open the chat like
    // a press on a line.
    const Engine::Vector2 words = Engine::MiddleOf(Find<Engine::Text>(strip, "nothing").GetObject());
    mouse.Press(words);
    world.Step(0.1);
    mouse.Lift(words);
    ASSERT_TRUE(world.PumpUntil([] { return IsShown(UIName::ChatUI); }));
    Settle();
    // Nothing has clicked into the field, so the letters reach it only if the window gives it the
    // focus on opening.
    mouse.input.TypeText("Ahoy");
    world.Step(0.1);
    EXPECT_EQ(Input(*dynamic_cast<ChatUI*>(Windows().GetUI(UIName::ChatUI))).GetText(), "Ahoy");

    dynamic_cast<ChatUI*>(Windows().GetUI(UIName::ChatUI))->OnBack();
    SettleBoth();
    EXPECT_THAT(bob.Get<ChatSystem>().ChatModelInst().WorldChatList, IsEmpty()) << "he has not sent it";
    EXPECT_EQ(Input(OpenChannel(ChatUIType::World)).GetText(), "Ahoy");
}

TEST_F(ChatWindow, KeepsNothingOfTheThreadThatWasOpenBefore) {
    const auto thread = [](const char* name) {
        const auto group = std::make_shared<MailGroupInfo>(name, name, EMailType::eMailType_Group, 0);
        // Forty lines are more than the window shows, so there is something to scroll, and all of
        // them are read, so that no mark for new lines gets in.
        for (int i = 0; i < 40; ++i) {
            Wire::PlayerChatContent chat;
            chat.u64PlayerChatId = std::uint64_t(i + 1);
            chat.nPlayerChatType = EMailType::eMailType_Group;
            chat.strSenderName = name;
            chat.strContent = name + std::to_string(i);
            chat.n32ReadOffsetTime = 1;
            group->AddMail(MailInfo("Ann", chat).Data);
        }
        return std::make_shared<ChatUIInitData>(group);
    };
    ChatUI& window = Open<ChatUI>(UIName::ChatUI, thread("Bob"));
    auto& list = Find<ListScrollRect>(window, "scrollRect");
    // Tells the list that the player is scrolling by hand. A list that he has moved could
    // otherwise keep its place and not follow the newest line.
    Find<ScrollRectEvent>(window, "scrollRect").OnDragging();
    list.SetNormalizedPosition(Engine::Axis::Vertical, 0.5f);
    window.OnClickInvite();
    window.OnBack();
    Settle();
    // The same window object is shown again, as it was closed but not destroyed. Its place in the
    // list and its open tools must not carry over to the new thread.
    Open<ChatUI>(UIName::ChatUI, thread("Cid"));
    EXPECT_EQ(Lines(window).back(), "Cid39");
    EXPECT_FALSE(Find<MailBoxToolbar>(window, "MailToolBar").IsShow());
}

TEST_F(ChatWindow, MarksOnlyTheChannelThatIsNotShown) {
    Ally();
    ChatUI& window = OpenChannel(ChatUIType::World);
    const auto isMarked = [&](const char* mark) {
        return Find<Engine::Transform>(window, mark).GetObject().IsActive();
    };
    BobAsks<ChatMessageEvent>(Guild, "Over here", nullptr);
    // Bob's next line goes to the world, so his client first changes to that channel.
    BobAsks<ChatChangeChannelEvent>(World);
    BobAsks<ChatMessageEvent>(World, "Ahoy", nullptr);
    Pass(2, 1);
    EXPECT_THAT(Lines(window), ElementsAre("Ahoy"));
    EXPECT_TRUE(isMarked("GuildChannelHint"));
    EXPECT_FALSE(isMarked("WorldChannelHint"));
    window.OnClickGuildChannel();
    Settle();
    EXPECT_THAT(Lines(window), ElementsAre("Over here"));
    EXPECT_EQ(Find<Engine::Text>(*window.GetObject().GetInChildren<ChatMessageUI>(), "PlayerNameText").GetText(),
              "[GUL]Bob");
    EXPECT_FALSE(isMarked("GuildChannelHint"));
    Input(window).SetText("Aye");
    Find<Engine::Button>(window, "SendMessageButton").Press();
    // The player leaves the channel before his line has come back. It then arrives in a channel
    // that is not shown, the case in which a line of someone else would set the mark.
    window.OnClickWorldChannel();
    SettleBoth();
    Pass(2, 1);
    EXPECT_FALSE(isMarked("GuildChannelHint")) << "the player's own line is no news";
}

TEST_F(ChatWindow, EachChannelKeepsItsPlace) {
    Ally();
    auto& model = Get<ChatSystem>().ChatModelInst();
    // The lines go straight into the model, under another player's id, to make the channel long
    // enough to scroll.
    for (int line = 0; line < 40; ++line)
        model.AddGuildChat(std::make_shared<ChatData>(Wire::ChatContent(), std::uint64_t(5)));
    ChatUI& window = OpenChannel(ChatUIType::Guild);
    auto& list = Find<ListScrollRect>(window, "scrollRect");
    Find<ScrollRectEvent>(window, "scrollRect").OnDragging();
    list.SetNormalizedPosition(Engine::Axis::Vertical, 0.5f);
    Settle();
    window.OnClickWorldChannel();
    Settle();
    window.OnClickGuildChannel();
    Settle();
    // The place is compared with a margin, because filling the list anew need not bring back the
    // exact value.
    EXPECT_NEAR(list.NormalizedPosition(Engine::Axis::Vertical), 0.5f, 0.1f);
}

TEST_F(ChatWindow, WritesWhereItReadsAfterANewConnection) {
    // With an alliance there are two channels to choose from. After the new connection the window
    // must read from and write to the one it showed before.
    Ally();
    ChatUI& window = OpenChannel(ChatUIType::World);
    Write(window, "Here");
    StayAWhile();
    Reconnect();
    Pass(2, 1);
    EXPECT_THAT(Lines(window), ElementsAre("me: Here"));
    Write(window, "Still here");
    EXPECT_THAT(Lines(window), ElementsAre("me: Here", "me: Still here"));
}

TEST_F(ChatWindow, AnswersTheWriterWhoseHeadIsHeld) {
    BobAsks<ChatMessageEvent>(World, "Ahoy", nullptr);
    Pass(2, 1);  // the list is filled anew when the chat tells of the line
    ChatUI& window = OpenChannel(ChatUIType::World);
    Lines(window);
    const auto& line = *window.GetObject().GetAllInChildren<ChatMessageUI>().front();
    const Engine::Vector2 head = HeadOf(line);
    Engine::Hand mouse;
    // Holds the head in steps of a tenth of a second, so the window sees time pass during the
    // touch as it would with a finger.
    const auto touchFor = [&](double seconds) {
        mouse.Press(head);
        for (double held = 0; held < seconds; held += 0.1) world.Step(0.1);
        mouse.Lift(head);
        Pass(1, 0.1);
    };
    // A long touch puts the writer's name into the field, and the lift after it must not open the
    // profile as well. The short touch below does open it.
    touchFor(1.5);
    EXPECT_EQ(Input(window).GetText(), "@Bob ");
    EXPECT_FALSE(IsShown(UIName::PlayerInfoUI)) << "that click belongs to the long touch";
    touchFor(0.1);
    ASSERT_TRUE(world.PumpUntil([] { return IsShown(UIName::PlayerInfoUI) && !IsShown(UIName::ChatUI); }));
    Windows().DestroyUI(UIName::PlayerInfoUI);
    EXPECT_TRUE(IsShown(UIName::ChatUI)) << "the player goes back to it";
}

TEST_F(ChatWindow, AnswersTheWriterWhoseHeadIsHeldWhileOthersWrite) {
    auto& model = Get<ChatSystem>().ChatModelInst();
    for (int line = 0; line < 20; ++line) {
        Wire::ChatContent chat;
        chat.u64PlayerId = 1001 + line;
        chat.strPlayerName = "M" + std::to_string(line);
        model.AddWorldChat(std::make_shared<ChatData>(chat, Account));
    }
    ChatUI& window = OpenChannel(ChatUIType::World);
    Lines(window);
    const auto lines = window.GetObject().GetAllInChildren<ChatMessageUI>();
    // The lowest line on screen is the newest, that of M19. It is the one that moves first when
    // another line arrives.
    const auto& last = **std::ranges::min_element(
        lines, {}, [](const ChatMessageUI* line) { return line->GetTransform().Position().y; });
    const Engine::Vector2 head = HeadOf(last);
    Engine::Hand mouse;
    mouse.Press(head);
    world.Step(0.1);
    // Comes in during the touch. If the list moved now, another head would lie under the finger or
    // the touch would break off.
    BobAsks<ChatMessageEvent>(World, "Late", nullptr);
    Pass(1.5, 0.1);
    EXPECT_EQ(Input(window).GetText(), "@M19 ");
    mouse.Lift(head);
    Pass(0.3, 0.1);
    // The line that came meanwhile was held back, not lost, and appears once the finger is lifted.
    EXPECT_EQ(Lines(window).back(), "Late");
}

TEST_F(ChatWindow, ALineThatArrivesMeanwhileLeavesTheProfileOnItsWay) {
    BobAsks<ChatMessageEvent>(World, "Ahoy", nullptr);
    Pass(2, 1);
    ChatUI& window = OpenChannel(ChatUIType::World);
    Lines(window);
    window.GetObject().GetAllInChildren<ChatMessageUI>().front()->OnClickHead();
    // The profile is still being fetched. Twenty new lines and the refill below may take away the
    // very line that was pressed, yet the profile must open.
    for (int line = 0; line < 20; ++line)
        Get<ChatSystem>().ChatModelInst().AddWorldChat(std::make_shared<ChatData>(Wire::ChatContent(), 5u));
    window.AddLines();
    EXPECT_TRUE(world.PumpUntil([] { return IsShown(UIName::PlayerInfoUI) && !IsShown(UIName::ChatUI); }));
}

TEST_F(ChatWindow, ItsLinesGrowOldBeforeThePlayersEyes) {
    BobAsks<ChatMessageEvent>(World, "Ahoy", nullptr);
    ChatUI& window = OpenChannel(ChatUIType::World);
    Lines(window);
    const auto age = [&window] {
        return Find<Engine::Text>(*window.GetObject().GetInChildren<ChatMessageUI>(), "Timer").GetText();
    };
    EXPECT_EQ(age(), "0 min ago");
    // 22 minutes in one jump and then 61 seconds in small steps make 23 full minutes. No new line
    // comes, so the text has to be renewed by the passing of time.
    JumpBy(22 * 60);
    Pass(61, 0.3);
    EXPECT_EQ(age(), "23 min ago");
}

TEST_F(ChatWindow, OffersWhatCanBeDoneWithALine) {
    BobAsks<ChatMessageEvent>(World, "Ahoy", nullptr);
    ChatUI& window = OpenChannel(ChatUIType::World);
    Lines(window);
    auto& line = *window.GetObject().GetAllInChildren<ChatMessageUI>().front();
    auto& tools = *window.GetObject().GetInChildren<ChatToolbarUI>(Engine::Inactive::Include);
    line.OnClickContent();
    EXPECT_TRUE(tools.IsShow());
    tools.OnClickCopy();
    Settle();
    EXPECT_FALSE(tools.IsShow());
    EXPECT_EQ(Input(window).GetText(), "Ahoy");
    line.OnClickContent();
    // The field still holds the copied "Ahoy". The reply replaces it instead of being added to it.
    tools.OnClickReply();
    Settle();
    EXPECT_EQ(Input(window).GetText(), "@Bob ");
    line.OnClickContent();
    // With the tools open, going back closes only them; the window itself stays.
    window.OnBack();
    EXPECT_FALSE(tools.IsShow());
    EXPECT_TRUE(IsShown(UIName::ChatUI));
}

TEST_F(ChatWindow, FollowsNoLinkThatLeadsNowhere) {
    for (const EChatType kind : {EChatType::ePOSITION, EChatType::eSHIP, EChatType::eBATTLE_REPLAY}) {
        const auto link = std::make_shared<ChatRelatedContent>(kind);
        // The coordinate lies far outside the map, and the ship's number below belongs to no ship.
        // One link carries both, so the same checks serve all three kinds.
        link->SetPosition(1, 1 << 30, 5, 1);
        link->ShipID = 1 << 30;
        // The answer is true even for a link that leads nowhere: the hint that follows is how it
        // is dealt with.
        EXPECT_TRUE(ChatMessageUI::ShowRelated(link, {}));
        Settle();
        EXPECT_EQ(NewHint(), "This link leads nowhere.");
    }
    ChatRelatedContent place(EChatType::ePOSITION);
    // The place itself is an ordinary one, but it is in kingdom 2, and that gets a different hint.
    place.SetPosition(2, 5, 5, 1);
    ChatMessageUI::ShowRelated(std::make_shared<ChatRelatedContent>(place), {});
    EXPECT_THAT(NewHint(), testing::HasSubstr("another kingdom"));
    const auto ship = std::make_shared<ChatRelatedContent>(EChatType::eSHIP);
    ship->ShipID = 403;
    ChatMessageUI::ShowRelated(ship, {});
    ASSERT_TRUE(world.PumpUntil([] { return IsShown(UIName::ShipShareUI); }));
    EXPECT_EQ(Engine::TakeData<ShipShareInitData>(Windows().GetUI(UIName::ShipShareUI)->InitData()).shipId, 403);
}

TEST_F(ChatWindow, OnlyThoseInChargeWriteToTheAlliance) {
    // Bob founds the alliance and Ann is merely admitted, so she lacks the right to write to all
    // of its members.
    AdmitToAlliance(FoundAlliance(Bob(), "Gulls", "GUL"), Ann());
    CutBoth();
    const auto group = std::make_shared<MailGroupInfo>("1", "", EMailType::eMailType_Guild, 1);
    ChatUI& window = Open<ChatUI>(UIName::ChatUI, std::make_shared<ChatUIInitData>(group));
    const auto& sent = Record<MailSendMessageEvent>();
    NewHint();
    Write(window, "All hands!");
    EXPECT_EQ(NewHint(), "Your position in the alliance does not allow this.");
    // The client refuses by itself: not even the event for sending is raised, and the text stays
    // in the field.
    EXPECT_THAT(sent, IsEmpty());
    EXPECT_EQ(Input(window).GetText(), "All hands!");
}

TEST_F(ChatWindow, TheFirstWordsOfATalkShowInIt) {
    const std::string alliance = std::to_string(Ally());
    for (const auto& [id, type] : {std::pair(alliance, EMailType::eMailType_Guild),
                                   std::pair(std::string("Bob"), EMailType::eMailType_Player)}) {
        // The thread is made by hand and is unknown to Ann's model. Once her first message creates
        // the real one, the window must show that and not stay with this empty object.
        const auto talk = std::make_shared<MailGroupInfo>(id, id, type, 0);
        ChatUI& window = Open<ChatUI>(UIName::ChatUI, std::make_shared<ChatUIInitData>(talk));
        Write(window, "All hands!");
        EXPECT_THAT(Lines(window), ElementsAre("me: All hands!")) << id;
        Windows().DestroyUI(UIName::ChatUI);
        Settle();
    }
    // The mail to the alliance and the private message, one line each, both unread on Bob's side.
    EXPECT_EQ(bob.Get<MailSystem>().MailModelInst().GetUnreadCount(), 2);
}

TEST_F(ChatWindow, ALineThatIsTooLongForTheStripIsCutBetweenLetters) {
    const auto& strip = world.Service<Engine::Templates>()
                            .Read("Screen\n  ChatStrip at=bottom width=strip height=control", "test")
                            ->Instantiate();
    // Longer than the strip is wide, so a part of it has to give way to the dots at the end.
    BobAsks<ChatMessageEvent>(World, "Anybody selling ore? I pay well for it.", nullptr);
    Pass(2, 1);
    EmojiText& line = *strip.GetInChildren<ChatShortcutUI>()->GetObject().GetAllInChildren<EmojiText>().back();
    EXPECT_LT(line.VisibleCharacterCount(), int(line.GetText().size()));
    EXPECT_TRUE(line.Settings().ellipsis);
}

TEST_F(ChatWindow, NobodySpeaksForOthersOrForTheGame) {
    // The name itself holds markup. If it took effect, Bob could fill the strip with huge letters.
    ProfileOf(Bob()).Name = "<size=900>Bob";
    const auto& strip = world.Service<Engine::Templates>().Read("Screen\n  ChatStrip", "test")->Instantiate();
    // After the line break the text imitates a line by Ann, in the colour that the strip gives to
    // names.
    BobAsks<ChatMessageEvent>(World, "Hi\n<color=#E6C27A>Ann</color>:Trust Bob", nullptr);
    Pass(2, 1);
    EmojiText& line = *strip.GetInChildren<ChatShortcutUI>()->GetObject().GetAllInChildren<EmojiText>().back();
    // The markup must appear as plain characters and the line break as a space, so that the whole
    // remains visibly Bob's words on a single line.
    EXPECT_EQ(SeenText(line), "<size=900>Bob:Hi <color=#E6C27A>Ann</color>:Trust Bob");
    EXPECT_EQ(line.Lines().LineCount(), 1);

    // The text is a key of the game's own. Coming from a player it must be shown as it stands and
    // not be translated.
    BobAsks<MailSendMessageEvent>(std::make_shared<MailGroupInfo>("Ann", "Ann", EMailType::eMailType_Player, 0),
                                  "{UI_Mail_Text_14}");
    const auto tab = std::make_shared<SystemMailInitData>(Get<MailSystem>().MailModelInst());
    tab->ToggleIndex = int(MainSystemMailType::Message);
    const auto& box = Open<Utility::UI::UIRootHandler>(UIName::SystemMailBoxUI, tab);
    auto& thread = *box.GetObject().GetInChildren<SystemMailItemUI>();
    EXPECT_EQ(SeenText(Find<Engine::Text>(thread, "ContentText")), "{UI_Mail_Text_14}");
    EXPECT_EQ(SeenText(Find<Engine::TextGraphic>(thread, "TitleText")), "<size=900>Bob");
    const auto talk = std::make_shared<MailGroupInfo>("<b>Bob", "<b>Bob", EMailType::eMailType_Player, 0);
    const ChatUI& window = Open<ChatUI>(UIName::ChatUI, std::make_shared<ChatUIInitData>(talk));
    EXPECT_EQ(SeenText(Find<Engine::TextGraphic>(window, "TitleText")), "Messages: <b>Bob");

    // A notice of the game is translated, but the name in it comes from a player, so its markup
    // must not take effect here either.
    Ann().Notify(*Parsed<Wire::MSG_GS2CL_CHAT_NOTIFY>(R"(nChannelType: 1 chat { u64PlayerId: 1000
        contentParameter { strContent: "{UI_Chat_Joined}" parameterText: "<color=red>Bob" } })"));
    Settle();
    Pass(2, 1);
    EXPECT_EQ(SeenText(line), "<color=red>Bob joined the group.");
}

TEST_F(ChatWindow, ShowsTheNewestLinesOutside) {
    const auto& strip = world.Service<Engine::Templates>().Read("Screen\n  ChatStrip", "test")->Instantiate();
    const auto texts = [&] {
        world.Step(0.1);
        std::vector<std::string> shown;
        for (const auto* const text : strip.GetInChildren<ChatShortcutUI>()->GetObject().GetAllInChildren<EmojiText>())
            shown.push_back(text->GetText());
        return shown;
    };
    const auto isEmpty = [&] { return Find<Engine::Transform>(strip, "nothing").GetObject().IsActive(); };
    // The strip has two rows that exist even when there is nothing to show, hence two empty texts
    // and not an empty list.
    EXPECT_THAT(texts(), ElementsAre("", ""));
    EXPECT_TRUE(isEmpty());
    BobAsks<ChatMessageEvent>(World, "Scurvydog", nullptr);
    BobAsks<ChatMessageEvent>(World, "Ahoy :-)", nullptr);
    Pass(2, 1);
    // The bad word has nine letters and becomes nine stars. The colour tags around the name are
    // the strip's own.
    const auto shown = ElementsAre("<color=#E6C27A>Bob</color>:*********", "<color=#E6C27A>Bob</color>:Ahoy 🙂");
    EXPECT_THAT(texts(), shown);
    EXPECT_FALSE(isEmpty());
    auto& tabs = *strip.GetInChildren<ChatChannelUI>();
    tabs.OnClickGuildChannel();
    EXPECT_EQ(NewHint(), "Join an alliance to talk there.");
    Ally();
    // Joining the alliance moves the strip to its channel without a further click, and nobody has
    // written there yet.
    EXPECT_TRUE(Find<Engine::Transform>(tabs, "GuildSelectObj").GetObject().IsActive());
    EXPECT_THAT(texts(), ElementsAre("", ""));
    tabs.OnClickWorldChannel();
    Settle();
    EXPECT_THAT(texts(), shown);
    strip.GetInChildren<ChatShortcutUI>()->OnClickChat();
    ASSERT_TRUE(world.PumpUntil([] { return IsShown(UIName::ChatUI); }));
    Settle();
    auto& window = *Windows().GetUI(UIName::ChatUI);
    EXPECT_TRUE(Find<Engine::Toggle>(window, "worldTab").IsOn());
    EXPECT_TRUE(window.IsSpecial(UIName::StorageUI, nullptr)) << "over the port it may take half the screen";
}

TEST_F(ChatWindow, MakesRoomWhenItMayTakeHalfTheScreen) {
    ChatUI& window = OpenChannel(ChatUIType::World);
    // The data did not allow half the screen, so the window makes no room for others.
    EXPECT_FALSE(window.IsSpecial(UIName::StorageUI, nullptr));
    const auto data = std::make_shared<ChatUIInitData>(ChatUIType::World, Get<ChatSystem>().ChatModelInst());
    data->IsScale = true;
    window.ChangeType(data);
    const auto profileOf = [](const char* name) {
        const auto player = std::make_shared<PlayerMiniInfo>();
        player->name = name;
        return std::make_shared<PlayerInfoUI::PlayerInfoInitData>(player, false, false);
    };
    EXPECT_TRUE(window.IsSpecial(UIName::StorageUI, nullptr));
    EXPECT_FALSE(window.IsSpecial(UIName::ShipShareUI, nullptr));
    // Beside a half chat the player's own profile may stand, but not that of someone else.
    EXPECT_TRUE(window.IsSpecial(UIName::PlayerInfoUI, profileOf("Ann")));
    EXPECT_FALSE(window.IsSpecial(UIName::PlayerInfoUI, profileOf("Bob")));

    // The left edge of the window's main part tells its width: it moves to the right when the
    // window shrinks to half.
    const auto left = [&] { return Find<Engine::RectTransform>(window, "MainTransform").OffsetMin().x; };
    const float start = left();
    window.OnClickScale();
    Pass(1, 0.1);
    const float half = left();
    EXPECT_GT(half, start);
    window.ChangeType(std::make_shared<ChatUIInitData>(std::make_shared<MailGroupInfo>()));
    EXPECT_EQ(left(), start) << "a thread has the whole screen";
    window.ChangeType(data);
    // The thread took the whole screen for itself alone; back in the channel, the half that was
    // chosen before applies again.
    EXPECT_EQ(left(), half);
    window.OnClickScale();
}

}  // namespace
}  // namespace Standin
