/*
 * Plays through the mail windows against a test server: a test sends mails or reports, lets them
 * arrive with Settle, opens a window, taps in it, and then reads back its texts, its visible
 * objects or what the server still keeps. MailWindows supplies the steps for the box and for the
 * window of a single mail, which is opened with the groups that the client's mail model holds at
 * that moment. Mails therefore have to settle before that window is opened. ScoutReports adds a
 * shorter path, giving parsed reports straight to their panel without sending a mail.
 */
#include "engine/ui/Toggle.h"
#include "items/ItemWindowClient.h"
#include "social/Records.h"
#include "social/mail/MailGroupInfo.h"
#include "social/mail/MailSystem.h"
#include "social/mail/SystemMailInitData.h"
#include "social/screens/SeenText.h"
#include "social/screens/mail/ScoutMailText.h"
#include "social/screens/mail/ScoutMailUI.h"
#include "social/screens/mail/SystemMailBoxUI.h"
#include "social/screens/mail/SystemMailItemUI.h"
#include "social/screens/reports/SampleReports.h"
#include "tools/standin/rules/player/Profile.h"
#include "tools/standin/rules/social/Mail.h"
#include "ui/lists/ListScrollRect.h"
#include "views/players/PlayerPortraitIconUI.h"

namespace Standin {
namespace {

using Social::Parsed;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using enum MainSystemMailType;

class MailWindows : public ItemWindowClient {
protected:
    static MailModel& Box() { return Get<MailSystem>().MailModelInst(); }
    // Settles before it returns, so the mail can be looked for at once. SendReport and
    // SendSystemMail do not settle here, which lets a test send several mails and then settle
    // once.
    void Receive(const std::string& title, const Goods& reward = {}) {
        SendSystemMail(OnServer(), title, {"First line\nSecond line"}, reward);
        Settle();
    }
    // The value of the tab serves as the index of its toggle, so the enum and the toggles in the
    // window have to keep the same order.
    Engine::SceneObject& OpenBox(MainSystemMailType tab = System) {
        const auto data = std::make_shared<SystemMailInitData>(Box());
        data->ToggleIndex = int(tab);
        return Open(UIName::SystemMailBoxUI, data);
    }
    // Relies on the same order of tabs as OpenBox. With fewer toggles than the tab's number, at()
    // throws instead of choosing a wrong one.
    static void ChooseTab(const Engine::SceneObject& box, MainSystemMailType tab) {
        box.GetAllInChildren<Engine::Toggle>().at(std::size_t(tab))->SetOn(true);
    }
    /// A window that is shown takes no other data.
    Engine::SceneObject& OpenMail(MainSystemMailType tab, int index = 0) {
        if (AllWindows().IsShow(UIName::SystemMailUI)) AllWindows().DestroyUI(UIName::SystemMailUI);
        MailModel::Groups groups;
        // The index given to the window counts groups of this tab, not single mails: reports that
        // are stacked together take up one index.
        Box().GetMailGroupListByIndex(tab, groups);
        return Open(UIName::SystemMailUI, std::make_shared<SystemMailUIInitData>(index, groups));
    }
    // Finds the first group of this type in the tab to which the type belongs. If there is none,
    // the index equals the number of groups, one past the last, so the report must have arrived
    // before this is called.
    Engine::SceneObject& OpenMailOf(EMailType type) {
        const MainSystemMailType tab = MailData::GetMainType(type);
        MailModel::Groups groups;
        Box().GetMailGroupListByIndex(tab, groups);
        return OpenMail(tab, int(std::ranges::find(groups, type, &MailGroupInfo::MailType) - groups.begin()));
    }
    // Takes the first row with this title, so tests that use it give their mails different titles.
    // The exception is also a result: a test expects it to show that a deleted mail has left the
    // list.
    static Engine::SceneObject& Line(const Engine::SceneObject& window, const std::string& title) {
        for (auto* const row : window.GetAllInChildren<SystemMailItemUI>())
            if (Text(row->GetObject(), "TitleText") == title) return row->GetObject();
        throw std::out_of_range("no mail is called " + title);
    }
    // Gives titles in the order of the rows, not in the order of ticking.
    static std::vector<std::string> Ticked(const Engine::SceneObject& window) {
        std::vector<std::string> titles;
        for (auto* const row : window.GetAllInChildren<SystemMailItemUI>())
            if (IsSeen(row->GetObject(), "SelectImage")) titles.push_back(Text(row->GetObject(), "TitleText"));
        return titles;
    }
    static bool IsSeen(const Engine::SceneObject& root, std::string_view name) {
        return Find<Engine::Transform>(root, name).GetObject().IsActive();
    }
    /// Of all objects with this name that are seen, in their order.
    static std::vector<std::string> Texts(const Engine::SceneObject& root, std::string_view name) {
        std::vector<std::string> texts;
        for (const auto* const text : root.GetAllInChildren<Engine::Text>())
            if (text->GetObject().Name() == name) texts.push_back(text->GetText());
        return texts;
    }
    // Counts on the server, not in the window, so a mail that was merely hidden from the list
    // still counts.
    std::size_t OnServersShelf() { return OnServer().Kept<MailBox>().mails.size(); }
};

TEST_F(MailWindows, TicksStayWithTheirMailAndOnlyWhatIsSeenIsDeleted) {
    for (const char* const title : {"One", "Two"}) Receive(title);
    SendReport(OnServer(), Wire::AlienReport());
    const auto& box = OpenBox();
    // The mail has two lines, and the row in the list shows just the first.
    EXPECT_EQ(Text(Line(box, "One"), "ContentText"), "First line");
    EXPECT_FALSE(IsSeen(box, "actions"));
    Tap(Line(box, "One"), "SelectButton");
    EXPECT_TRUE(IsSeen(box, "actions"));
    // The new mail changes the list while "One" is ticked. A tick bound to the position of a row
    // could end up on another mail.
    Receive("Three");
    EXPECT_THAT(Ticked(box), ElementsAre("One"));

    // What was ticked on another tab is not deleted with the rest.
    ChooseTab(box, BattleReport);
    EXPECT_FALSE(IsSeen(box, "actions"));
    ChooseTab(box, System);
    // "One" was ticked before the change of tabs and is not ticked again. That it survives the
    // delete shows that changing tabs dropped its tick.
    Tap(Line(box, "Two"), "SelectButton");
    Tap(box, "delete");
    EXPECT_THAT(Ticked(box), IsEmpty());
    // Four mails were sent: "One", "Two", the alien report and "Three". With "Two" deleted, 3
    // remain.
    EXPECT_EQ(OnServersShelf(), 3u);
    EXPECT_NO_THROW(Line(box, "One"));
    EXPECT_THROW(Line(box, "Two"), std::out_of_range);
}

TEST_F(MailWindows, TheBackKeyLeavesNoTicksBehind) {
    Receive("One");
    const auto& box = OpenBox();
    Tap(Line(box, "One"), "SelectButton");
    AllWindows().OnEscape();
    Settle();
    // Has to hold before the box is opened again: if the first window were still there, the checks
    // below would say nothing about a new one.
    ASSERT_FALSE(AllWindows().IsShow(UIName::SystemMailBoxUI));
    const auto& again = OpenBox();
    EXPECT_THAT(Ticked(again), IsEmpty());
    EXPECT_FALSE(IsSeen(again, "actions"));
}

TEST_F(MailWindows, ReadsKeepsAndReleasesAllThatIsTicked) {
    for (const char* const title : {"One", "Two"}) Receive(title);
    const auto& box = OpenBox();
    auto& window = *box.Get<SystemMailBoxUI>();
    // Ticks both mails, runs the action on them, and returns how many of the two rows then show
    // the mark. Each action must also leave nothing ticked. The calls below build on each other,
    // since marks set by one are still there for the next.
    const auto markedAfter = [&](const char* mark, auto action) {
        window.OnToolbarSelectAll();
        EXPECT_THAT(Ticked(box), testing::SizeIs(2));
        (window.*action)();
        Settle();
        EXPECT_THAT(Ticked(box), IsEmpty());
        return int(IsSeen(Line(box, "One"), mark)) + int(IsSeen(Line(box, "Two"), mark));
    };
    // Here the action is a second "select all", which unticks both mails and does nothing else, so
    // both stay unread. This gives the starting count for the next line.
    EXPECT_EQ(markedAfter("unread", &SystemMailBoxUI::OnToolbarSelectAll), 2);
    EXPECT_EQ(markedAfter("unread", &SystemMailBoxUI::OnClickReadSelectMail), 0);
    EXPECT_EQ(markedAfter("CollectObj", &SystemMailBoxUI::OnClickCollectSelectMail), 2);
    // Needs the call before it: 2 kept mails go down to 0, whereas without it the count would be 0
    // from the start.
    EXPECT_EQ(markedAfter("CollectObj", &SystemMailBoxUI::OnClickCancelSelectMail), 0);
}

TEST_F(MailWindows, AFullBoxCountsToNinetyNineAndKeepsItsPlace) {
    for (int mail = 0; mail < 99; ++mail) SendSystemMail(OnServer(), "Mail", {"Words"});
    Settle();
    // Both openings get this same object. OpenBox would not do here, because it makes new data
    // each time it is called.
    const auto data = std::make_shared<SystemMailInitData>(Box());
    const auto& box = Open(UIName::SystemMailBoxUI, data);
    EXPECT_EQ(Text(box, "Number"), "99");
    EXPECT_FALSE(IsSeen(box, "Plus"));
    // The hundredth mail: the number stays at "99" and the plus appears beside it. With exactly 99
    // there is no plus.
    Receive("One more");
    EXPECT_EQ(Text(box, "Number"), "99");
    EXPECT_TRUE(IsSeen(box, "Plus"));

    box.GetInChildren<ListScrollRect>()->SetNormalizedPosition(Engine::Axis::Vertical, 0.5f);
    // The list needs to take up its new position before the window is destroyed.
    Settle();
    AllWindows().DestroyUI(UIName::SystemMailBoxUI);
    Settle();
    const auto& again = Open(UIName::SystemMailBoxUI, data);
    // The place is compared with a tolerance of 0.05, so it need not be restored exactly.
    EXPECT_NEAR(again.GetInChildren<ListScrollRect>()->NormalizedPosition(Engine::Axis::Vertical), 0.5f, 0.05f);
}

TEST_F(MailWindows, ATalkOpensInTheChat) {
    Wire::PlayerChatContent line;
    line.nPlayerChatType = EMailType::eMailType_Player;
    line.strSenderName = "Bob";
    line.strReceiverName = ProfileOf(OnServer()).Name;
    line.strContent = "Ahoy";
    SendThreadMessage(OnServer(), line, nullptr);
    Settle();
    const auto& box = OpenBox(Message);
    // Clicking a talk leads to the chat window, not to the mail window. It need not be there at
    // once, so the world is pumped until it shows.
    Line(box, "Bob").Get<SystemMailItemUI>()->OnClickMail();
    EXPECT_TRUE(world.PumpUntil([] { return AllWindows().IsShow(UIName::ChatUI); }));
}

TEST_F(MailWindows, OnlyBattlesWithPlayersAreShared) {
    using enum EMailType;
    for (const auto& [type, isShared] :
         {std::pair(eMailType_BattleReport, true), std::pair(eMailType_NPCBattleReport, false),
          std::pair(eMailType_QuickBattleReport, true)}) {
        // All three mails carry the same battle, and only the mail type differs. The button thus
        // depends on the type and not on what the report holds.
        SendReport(OnServer(), *Parsed<Wire::BattleReport>(Social::AttackOnPort(GameLogic::CampType::Attacker)), type);
        Settle();
        EXPECT_EQ(IsSeen(OpenMailOf(type), "ShareWorldButton"), isShared) << int(type);
    }
}

TEST_F(MailWindows, AStackTellsWhatIsNewAndWhatWasTaken) {
    for (const char* const tax : {"4200", "0"})
        SendReport(OnServer(), *Parsed<Wire::ResourceGatheringReport>(
                                   std::string("tileId: 2101 itemId: 21 itemAmount: 84200 taxedItemAmount: ") + tax));
    Settle();
    const auto& gathered = OpenMail(System);
    // Both reports lie in one stack and show their amounts, 84,200 each. The tax of 0 is not
    // shown, which leaves one tax text for two reports.
    EXPECT_THAT(Texts(gathered, "GotAmount"), ElementsAre("84,200", "84,200"));
    EXPECT_THAT(Texts(gathered, "TaxAmount"), ElementsAre("4,200"));

    for (int visit = 0; visit < 2; ++visit)
        SendReport(OnServer(), *Parsed<Wire::ScoutReport>(R"(playerName: "Gannet")"),
                   EMailType::eMailType_BeScoutReport);
    Settle();
    // Counts the marks by object name, since a stack has one for each new report and a search for
    // a single object could not tell 1 from 2.
    const auto unreadIn = [](const Engine::SceneObject& window) {
        return std::ranges::count_if(window.GetAllInChildren<Engine::Transform>(),
                                     [](const auto* place) { return place->GetObject().Name() == "UnreadObj"; });
    };
    const auto& visits = OpenMail(BattleReport);
    EXPECT_THAT(Texts(visits, "ContentText"), testing::Each("Gannet has scouted you."));
    EXPECT_THAT(Texts(visits, "TitleText"), testing::Contains("Port defence").Times(2));
    EXPECT_EQ(unreadIn(visits), 2);
    // Showing the stack has marked its reports as read, so a second opening finds no marks.
    // OpenMail destroys the window before it opens the next, so "visits" must not be used from
    // here on.
    EXPECT_EQ(unreadIn(OpenMail(BattleReport)), 0);

    // The report is parsed from an empty text, so no field is set. The window must still find
    // words for it, in exactly one text.
    SendReport(OnServer(), *Parsed<Wire::ScoutReport>(""), EMailType::eMailType_ScoutFailedReport);
    Settle();
    const auto& lost = OpenMailOf(EMailType::eMailType_ScoutFailedReport);
    EXPECT_THAT(Texts(lost, "ContentText"), ElementsAre(testing::Not(IsEmpty())));
}

TEST_F(MailWindows, AnOpenStackShowsWhatCameWhileTheConnectionWasDown) {
    const auto gathered = [this](int count) {
        for (int report = 0; report < count; ++report)
            SendReport(OnServer(), *Parsed<Wire::ResourceGatheringReport>("tileId: 2101 itemId: 21 itemAmount: 700"));
    };
    gathered(1);
    Settle();
    const auto& stack = OpenMail(System);
    StayAWhile();
    server.Cut(OnServer());
    // The client has to notice the cut first. Reports sent before that would not test what is
    // missed while the connection is down.
    ASSERT_TRUE(world.PumpUntil([] { return !Manager().IsGameConnected(); }));
    gathered(2);
    Settle();
    // One report from before the cut and two from after it make 3, in a window that was never
    // opened again.
    EXPECT_THAT(Texts(stack, "GotAmount"), testing::SizeIs(3)) << "the next button deletes them all";
    // Since the stack is open, the two late reports count as read too.
    EXPECT_EQ(Box().GetUnreadCount(), 0);
}

TEST_F(MailWindows, AReceiptTellsTheBoughtGoldAndTheBonus) {
    SendReport(OnServer(), *Parsed<Wire::CashReward>("getGold: 1200 bonus: 300"));
    Settle();
    const auto& mail = OpenMail(System);
    // Looks for "count" inside the named icon, because both icons have a text of that name and the
    // amounts could otherwise be mixed up.
    const auto amountOf = [&](const char* item) {
        return Text(Find<Engine::Transform>(mail, item).GetObject(), "count");
    };
    EXPECT_EQ(amountOf("CashItemIcon"), "1,200");
    EXPECT_EQ(amountOf("CashBonusItemIcon"), "300");
    EXPECT_FALSE(IsSeen(mail, "ArrowObj")) << "there is no other mail";

    // Whatever else comes with goods.
    SendReport(
        OnServer(),
        *Parsed<Wire::ResourceTransportReport>(R"(playerName: "MainUI_Retry\\n" cargoes { id: 21 amount: 700 })"),
        EMailType::eMailType_SendGift);
    Settle();
    const auto& gift = OpenMailOf(EMailType::eMailType_SendGift);
    EXPECT_THAT(Texts(gift, "count"), ElementsAre("700"));
    // Parsing turns the doubled backslash into a single one, so the name ends in a backslash and
    // an n, not in a real line break. Both must show as they are. SeenText is used because it
    // leaves out any markup the label has read.
    EXPECT_EQ(SeenText(Find<Engine::TextGraphic>(gift, "MailText")), R"(MainUI_Retry\n has sent you a gift.)")
        << "a player may be called like one of the game's texts, or write a line break out";
    SendReport(OnServer(), *Parsed<Wire::ActivityReport>("rewardItems { id: 21 amount: 800 }"));
    Settle();
    EXPECT_THAT(Texts(OpenMailOf(EMailType::eMailType_ActivityReward), "count"), ElementsAre("800"));
}

TEST_F(MailWindows, AGroupNeedsAnAlliance) {
    const auto& box = OpenBox(Message);
    // No mail has been sent, so the tab has to show its notice for an empty list.
    EXPECT_TRUE(IsSeen(box, "EmptyObj"));
    Tap(box, "newGroup");
    EXPECT_EQ(LastHint(), "Join an alliance first.");
}

TEST_F(MailWindows, PagingGoesRoundAndAKeptMailCannotBeDeleted) {
    Receive("Empty");
    Receive("Full", {{21, 5}, {22, 6}});
    SendReport(OnServer(), *Parsed<Wire::ResourceGatheringReport>("tileId: 2101 itemId: 21 itemAmount: 700"));
    Settle();
    // Index 2 is the last of three groups, so "next" has to go round to the first, and "back" from
    // there to the last.
    const auto& mail = OpenMail(System, 2);
    const std::string last = Text(mail, "MailTitleText");
    Tap(mail, "next");
    const std::string first = Text(mail, "TitleText");
    Tap(mail, "back");
    EXPECT_EQ(Text(mail, "MailTitleText"), last);
    Tap(mail, "next");
    EXPECT_EQ(Text(mail, "TitleText"), first);
    // Paging went to and fro between the last and the first group. The one in the middle was never
    // shown and is the 1 left unread.
    EXPECT_EQ(Box().GetUnreadCountByIndex(System), 1);

    // Must be set before the tap, so that the fault is in place when the request to keep the mail
    // goes out.
    server.Spoil(Wire::MSG_CL2GS_MAIL_COLLECT_REQUEST::Schema.messageId, Fault::Refuse);
    Tap(mail, "keep");
    EXPECT_FALSE(IsSeen(mail, "delete"));
    // Keeping the mail has hidden the delete button, so it must be released before the next tap
    // can delete it.
    Tap(mail, "release");
    Tap(mail, "delete");
    EXPECT_FALSE(AllWindows().IsShow(UIName::SystemMailUI));
    // Three mails were sent and one is deleted, which leaves 2. The window closes and does not go
    // on to another mail.
    EXPECT_EQ(OnServersShelf(), 2u);
}

TEST_F(MailWindows, ComesBackToTheMailThatWasLeft) {
    for (const char* const title : {"One", "Two", "Three"}) Receive(title);
    const auto& mail = OpenMail(System);
    Tap(mail, "next");
    // One step from index 0 leads to the second mail. If this were the first, a window that simply
    // started over would pass as well.
    const std::string left = Text(mail, "MailTitleText");
    // Opening another window takes the mail window off the screen, and destroying that other
    // window brings it back without a call to OpenMail.
    Open(UIName::StorageUI);
    EXPECT_FALSE(AllWindows().IsShow(UIName::SystemMailUI));
    AllWindows().DestroyUI(UIName::StorageUI);
    Settle();
    ASSERT_TRUE(AllWindows().IsShow(UIName::SystemMailUI));
    EXPECT_EQ(Text(mail, "MailTitleText"), left);
}

TEST_F(MailWindows, WhatOnlyDevelopersSendBringsItsReport) {
    const std::string name = ProfileOf(OnServer()).Name;
    for (const char* const type : {"2", "8", "24", "25", "26"})
        Command("sendsystemmail " + name + " " + type + " hello");
    Command("pm buypackage 10001");
    Settle();
    // Opens each group of both tabs in turn, because a window that cannot cope with its report is
    // noticed only when it is shown. The test asks for no particular text, just for no complaints.
    for (const MainSystemMailType tab : {System, BattleReport}) {
        MailModel::Groups groups;
        Box().GetMailGroupListByIndex(tab, groups);
        for (int index = 0; index < int(groups.size()); ++index) OpenMail(tab, index);
    }
    EXPECT_THAT(Complaints(), IsEmpty());
}

TEST_F(MailWindows, AMailWithoutItsReportStillShowsItsWords) {
    Wire::MailContent mail;
    mail.nMailType = EMailType::eMailType_CashReward;
    mail.strTitle = "Receipt";
    mail.strContent = "Thank you";
    SendMail(OnServer(), mail);
    // The record is sent again with a new type, so the title and the words stay the same in the
    // second mail.
    mail.nMailType = EMailType::eMailType_ScoutReport;
    SendMail(OnServer(), mail);
    Settle();
    EXPECT_EQ(Text(OpenMail(System), "MailText"), "Thank you");
    EXPECT_THAT(Complaints(), ElementsAre(HasSubstr("lacks its report")));
    // Unlike the receipt, the scout mail shows a sentence that is not among the words it was sent
    // with.
    EXPECT_THAT(Text(OpenMail(BattleReport), "MailText"), HasSubstr("Scouts were sent to"));
    EXPECT_THAT(Complaints(), ElementsAre(HasSubstr("lacks its report")));
}

// Keeps one panel through a test, so that a second report reveals whatever the first has left
// behind in it.
class ScoutReports : public MailWindows {
protected:
    /// The mails of a box take turns in the same panel.
    Engine::SceneObject& Show(const std::string& fields) {
        // Later calls return this same object. Two results of Show are thus two names for one
        // panel, and the checks on a report must come before the next one is shown.
        if (!_screen) _screen = &Make("ScoutReport");
        _screen->GetInChildren<ScoutMailUI>()->Init(*Parsed<Wire::ScoutReport>(fields));
        Settle();
        return *_screen;
    }
    // Writes each row of the section as "name=value". A row without a value still appears, as in
    // "Hit points=".
    static std::vector<std::string> Lines(const Engine::SceneObject& root, std::string_view section) {
        std::vector<std::string> lines;
        const auto& panel = Find<Engine::Transform>(root, section).GetObject();
        for (auto* const row : panel.GetAllInChildren<ScoutMailText>())
            lines.push_back(Text(row->GetObject(), "NameText") + "=" + Text(row->GetObject(), "ValueText"));
        return lines;
    }

private:
    // Null until the first call of Show.
    Engine::SceneObject* _screen = nullptr;
};

TEST_F(ScoutReports, AFieldShowsWhatItHoldsAndWhoGathers) {
    // The amounts are told apart by their position: "0", an empty one, then "1200". The field
    // shows the third as "Oil 1200". The two empty reinforcements count as the 2 players gathering
    // there.
    const auto& field = Show(R"(resourceTileID: 2101 isSuper: true resourceAmount: "0" resourceAmount: ""
        resourceAmount: "1200" reinforcement {} reinforcement {})");
    EXPECT_EQ(Text(field, "ValueText"), "Oil 1200");
    EXPECT_THAT(Text(field, "PlayerCountText"), testing::StartsWith("2/"));
    EXPECT_FALSE(IsSeen(field, "gate"));
    // Without reinforcements there is nobody to list, and the whole section goes. The field shown
    // before had two, so it must be hidden again, not just left alone.
    EXPECT_FALSE(IsSeen(Show("resourceTileID: 2101"), "troops"));
    // fortressHP comes twice: first the points that are left, then the full number.
    EXPECT_EQ(Text(Show(R"(worldBuildingId: 100001 fortressHP: "500" fortressHP: "800")"), "ValueText"),
              "Hit points 500/800");
}

TEST_F(ScoutReports, APortHidesWhatWasNotMadeOut) {
    // The first report fills nearly all sections, so that the poorer second one has something to
    // clear away.
    const auto& known =
        Show(R"(gateLevel: 1 tower { id: 101 } tower { type: 2 } BattleAbility { type: -1 } BattleAbility { type: -1 }
        powerTower { powerTowerId: 101 } shelterLevel: 1 shelter { id: 402 size: "5" } shelter { id: 403 size: "6" }
        maintenancePlantLevel: 1 maintenancePlant { size: "3" } defender { fleet { id: 402 size: "8" } }
        playerPower: 1284000 playerPhoto { nHeadId: 5 level: 21 } gateCaptain { id: 1 })");
    const auto& portrait = Find<Engine::Image>(*known.GetInChildren<PlayerPortraitIconUI>(), "PortraitIcon");
    // Has to be read before the next Show, which changes the picture in this same portrait.
    const auto player = portrait.GetSprite();
    EXPECT_EQ(Text(known, "ValueText"), "1,284,000");
    // The plant has a size but no ship id, so the row keeps its 3 under the name for the unknown.
    EXPECT_THAT(Lines(known, "damaged"), ElementsAre(ScoutMailText::Unknown + std::string("=3")));
    EXPECT_FALSE(IsSeen(known, "NoCaptainObj"));
    const auto& port = Show(R"(gateLevel: 1 displayTowerReport: 1 powerTowerAllLock: 1 BattleAbility { type: -1 }
        defender { fleet { id: 401 size: "7" } fleet { id: 305 size: "~9" } } shelterLevel: 1 shelter { size: "~200" }
        resourceAmount: "420K" resourceAmount: "96K" reinforcement { playerName: "Petrel" })");
    // There are four places and two amounts. The other two must be emptied.
    EXPECT_THAT(Texts(port, "ResourceTexts"), ElementsAre("420K", "96K", "", ""));
    EXPECT_THAT(Texts(port, "NameText"), testing::Contains("Petrel"));
    // The gate is known but nothing about its state, so the rows stay with empty values. No tower
    // is listed either, and a row says so.
    EXPECT_THAT(Lines(port, "gate"), ElementsAre("Hit points=", "On fire for=", "Ammunition=", "No towers="));
    EXPECT_NE(portrait.GetSprite(), player) << "it is not the player of the last report";
    EXPECT_TRUE(IsSeen(port, "NoCaptainObj"));
    EXPECT_FALSE(IsSeen(port, "towers"));
    EXPECT_FALSE(IsSeen(port, "damaged"));
    // The first report had two unknown abilities and this one has one, so a row must also have
    // been taken away.
    EXPECT_THAT(Lines(port, "buffs"), ElementsAre(ScoutMailText::Unknown + std::string("=")));
    // Sizes are texts, not numbers: an estimate such as "~200" is shown just as it came.
    EXPECT_THAT(Lines(port, "shelter"), ElementsAre(ScoutMailText::Unknown + std::string("=~200")));
    std::vector<std::string> ships;
    for (const auto* const count : port.GetAllInChildren<Engine::Text>())
        if (count->GetObject().Name() == "ShipAmountTexts") ships.push_back(count->GetText());
    // Stops the test if the places are missing, since front() and back() may not be called on an
    // empty vector.
    ASSERT_EQ(ships.size(), 20u);
    EXPECT_EQ(ships.front(), "7");
    EXPECT_EQ(ships.back(), "~9");
    // A ship's id decides its place: 401 fills the first and 305 the last. The 18 between them
    // show "0", including those for the ships of the earlier report.
    EXPECT_EQ(std::ranges::count(ships, "0"), 18);
}

}  // namespace
}  // namespace Standin
