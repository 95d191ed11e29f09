/*
 * Drives the windows for founding, flag, settings, invitations, applications and leaving, and
 * compares what they show with what a simulated server holds. A test usually prepares the server
 * directly, opens a window, taps and writes like a player, and then reads both sides. A change
 * made straight in the server's data is unknown to the client until Reconnect loads it again or
 * Hear delivers a notice about it. Faults are set per message before the tap or the opening that
 * sends it, and they wear off, so that the next try succeeds.
 */
#include "alliance/GuildAnswerEvents.h"
#include "alliance/GuildInitData.h"
#include "alliance/model/BasePlayerInfo.h"
#include "alliance/screens/AllianceWindowsClient.h"
#include "alliance/screens/applications/GuildInvitationPanel.h"
#include "alliance/screens/applications/GuildInviteUI.h"
#include "alliance/screens/founding/BaseFlagItemSelecter.h"
#include "alliance/screens/founding/BasicFlagPanel.h"
#include "alliance/screens/founding/FlagSpriteBuilder.h"
#include "alliance/screens/founding/GuildFlagScript.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "events/catalogue/GuildEvents.h"
#include "items/StorageInitData.h"
#include "player/screens/profile/PlayerInfoUI.h"
#include "protocol/messages/Mail.h"
#include "protocol/messages/Records.h"
#include "social/mail/MailData.h"
#include "social/mail/MailEvents.h"
#include "tools/standin/Rules.h"
#include "tools/standin/rules/alliance/AllianceAffairs.h"
#include "tools/standin/rules/items/Stock.h"
#include "tools/standin/rules/player/Profile.h"
#include "ui/lists/ListScrollRect.h"
#include "ui/numbers/CommonNumberInput.h"

namespace Standin {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

class Management : public AllianceWindowsClient {
protected:
    // Replaces the whole text. The founding test counts on the window judging its confirm button
    // anew after each call.
    static void Write(const Engine::SceneObject& window, std::string_view field, const std::string& text) {
        Find<Engine::InputField>(window, field).SetText(text);
    }
    static bool CanTap(const Engine::SceneObject& window, std::string_view name) {
        return Find<Engine::Button>(window, name).IsInteractable();
    }
    // The admission happens on the server alone; without the new connection the client would still
    // believe that it has no alliance.
    void JoinTerns() {
        AdmitToAlliance(*FindAlliance(server, terns), OnServer());
        Reconnect();
    }
    // Puts an answer straight on the event bus, past the server. The keyword names the search it
    // claims to answer, and the guests are called "0", "1" and so on, so a test can name one of
    // them.
    void SendPlayers(const std::string& keyword, const std::string& mark, int count) {
        const auto event = SearchNoGuildPlayerEvent::Allocate(keyword, mark);
        for (int number = 0; number < count; ++number)
            event->PlayerList.emplace_back(std::make_shared<NoGuildPlayerInfo>())->Name = std::to_string(number);
        Bus().SendEvent(event);
        world.Step();
    }
    // Counts the items behind the list, not the rows drawn for it, so guests that are scrolled out
    // of view count too.
    static int Listed(const Engine::SceneObject& window) {
        return Find<ListScrollRect>(window, "list").ContentFillerInterface()->GetItemCount();
    }
};

TEST_F(Management, AnAllianceIsFoundedOnceTheServerAgrees) {
    // The price comes from the parameter table and no gold is added later, so the refused attempt
    // with the taken name must leave enough for the second one.
    Own(GoldItem, TableManager::ParameterSettings::SingleSetting().CreatGuildRequirement);
    const auto& window = Open(UIName::CreateAndJoinGuildUI);
    Tap(window, "foundButton");
    // Three letters are too few for the name as well as for the short name, and four are enough.
    // "Auks" passes here although it is taken, because that comes to light when the server
    // answers.
    for (const auto& [name, shortName, isUsable] :
         {std::tuple("Gul", "GULL", false), std::tuple("Gulls", "GUL", false), std::tuple("Auks", "GULL", true)}) {
        Write(window, "GuildName", name);
        Write(window, "AbbreGuildName", shortName);
        EXPECT_EQ(CanTap(window, "ConfirmButton"), isUsable) << name << shortName;
    }
    Write(window, "AbbreGuildName", "bilgerat");
    Write(window, "GuildName", "bilgerat");
    // The button is switched on by hand, so that the tap reaches the confirmation whatever the
    // window thinks of the text; the words must then be checked there as well.
    Find<Engine::Button>(window, "ConfirmButton").SetInteractable(true);
    Tap(window, "ConfirmButton");
    EXPECT_EQ(Question(), "This name holds a forbidden word.");
    Agree();
    Write(window, "AbbreGuildName", "GULL");
    Write(window, "GuildName", "Auks");
    Tap(window, "ConfirmButton");
    // This agrees to founding the alliance; the box read next carries the refusal of the server.
    Agree();
    EXPECT_EQ(Question(), "Another alliance has this name.");
    Agree();
    // After a refusal the window stays with its text, so correcting the name is enough: the short
    // name "GULL" is not written again.
    EXPECT_TRUE(IsShown(UIName::CreateAndJoinGuildUI));
    Write(window, "GuildName", "Gulls");
    Write(window, "PublicInfo", "Ahoy");
    Tap(window, "ConfirmButton");
    Agree();
    EXPECT_EQ(Question(), "Your alliance is founded. May it always have fair winds!");
    EXPECT_FALSE(IsShown(UIName::CreateAndJoinGuildUI));
    ASSERT_TRUE(Get<GuildSystem>().IsJoinGuild());
    EXPECT_EQ(AllianceOf(OnServer())->Data().bulletin, "Ahoy");
}

TEST_F(Management, AnUnchangedFlagStaysAsItIs) {
    FoundOwn();
    // One gold less than the price of 200, so the question about paying must not come up at all.
    // Whatever box appears instead is dismissed.
    Own(GoldItem, 199);
    Tap(Open(UIName::GuildFlagUI), "saveButton");
    EXPECT_NE(Question(), "Hoist this flag for 200 gold?");
    Boxes().Dismiss();
    Grant({{GoldItem, 1000}});
    // The hue passes through a slider that holds a fraction. Opening and saving must give back the
    // same whole number; a fraction a hair too small, cut off, would turn 59 into 58.
    for (const int hue : {53, 59, 100}) {
        Wire::GuildFlag& flag = *FindAlliance(server, gulls)->Flag();
        flag.flagColor = hue;
        flag.flagShape = 203;
        Reconnect();
        const auto& window = Open(UIName::GuildFlagUI);
        Tap(window, "saveButton");
        Agree();
        const Wire::GuildFlag& saved = *FindAlliance(server, gulls)->Flag();
        EXPECT_EQ(std::tuple(int(saved.flagColor), int(saved.flagShape)), std::tuple(hue, 203));
    }
    const auto& window = Open(UIName::GuildFlagUI);
    // Almost at the end of the slider the hue is still 99, as the last check shows; 0.999 is not
    // rounded up to 100.
    Find<Engine::Slider>(window, "slider").SetValue(0.999f);
    Find<FlagSpriteBuilder>(window, "shapeBuilder").SelectByTableId(999);
    EXPECT_EQ(Find<FlagSpriteBuilder>(window, "shapeBuilder").SelectedTableId(), 999) << "nothing else was chosen";
    // The later choice replaces 999, and 201 is what gets saved.
    Find<FlagSpriteBuilder>(window, "shapeBuilder").SelectByTableId(201);
    Tap(window, "saveButton");
    Agree();
    const Wire::GuildFlag& saved = *FindAlliance(server, gulls)->Flag();
    EXPECT_EQ(std::tuple(int(saved.flagColor), int(saved.flagShape)), std::tuple(99, 201));
}

TEST_F(Management, TheElementsOfAFlagCanBeChosenByToggles) {
    FoundOwn();
    Grant({{GoldItem, 1000}});
    // The panel is built on its own from a text in which indentation makes children, a plus adds a
    // component and @hue refers to the object of that name. Both selecters are of the same class;
    // Type=Logo tells the second one apart.
    auto& panel = *Make(R"(Box +BasicFlagPanel BasicFlagPanel._colorSlider=@hue
    Box ShapeSeleter +FlagIconSelecter
      Box TargetImage +RawImage
      Row RootParent +ToggleGroup
        Choice Template ""
    Box LogoSeleter +FlagIconSelecter FlagIconSelecter.Type=Logo
      Box TargetImage +RawImage
      Row RootParent +ToggleGroup
        Choice Template ""
    HueSlider name=hue)")
                       .GetInChildren<BasicFlagPanel>();
    // One step lets the new components start before the panel is shown.
    world.Step();
    // This has to be a copy. The server's flag changes below, and a reference would be compared
    // with itself.
    const Wire::GuildFlag before = *FindAlliance(server, gulls)->Flag();
    panel.Show();
    auto& logos = Find<BaseFlagItemSelecter>(panel.GetObject(), "LogoSeleter");
    EXPECT_EQ(logos.FlagId(), before.flagPattern);
    const auto choices = logos.GetObject().GetAllInChildren<Engine::Toggle>();
    ASSERT_THAT(choices, SizeIs(3));
    // The third toggle stands for pattern 303. Shape and hue are left alone and must be sent as
    // they were.
    choices[2]->SetOn(true);
    panel.SendFlagSetting();
    Settle();
    const Wire::GuildFlag& saved = *FindAlliance(server, gulls)->Flag();
    EXPECT_EQ(std::tuple(int(saved.flagShape), int(saved.flagPattern), int(saved.flagColor)),
              std::tuple(int(before.flagShape), 303, int(before.flagColor)));
}

TEST_F(Management, APlainFlagIsDrawnInLayersAndAReadyOneAlone) {
    FoundOwn();
    // The Terns get a custom flag with a frame of its own, which goes on the foreground alone,
    // while the flag of the Gulls is put together from background and midground.
    TernsOnServer().guildFlag->flagType = EGuildFlagType::eCustom;
    TernsOnServer().guildFlag->flagFrame = 502;
    auto& flag = *Make("Box +GuildFlagScript\n    Image Background\n    Image Midground\n    Image Foreground")
                      .GetInChildren<GuildFlagScript>();
    // Lists the images that are switched on, from back to front, so that one comparison covers the
    // layers that must be off as well.
    const auto layers = [&flag] {
        std::vector<std::string> names;
        for (const char* const name : {"Background", "Midground", "Foreground"})
            if (Find<Engine::Image>(flag.GetObject(), name).IsEnabled()) names.emplace_back(name);
        return names;
    };
    Settle();
    // The second round shows that each kind of flag switches on again what the other kind switched
    // off.
    for (int time = 0; time < 2; ++time) {
        flag.SetGuildId(gulls);
        Settle();
        EXPECT_THAT(layers(), ElementsAre("Background", "Midground"));
        flag.SetGuildId(terns);
        Settle();
        EXPECT_THAT(layers(), ElementsAre("Foreground"));
    }
    // The information about the Auks is asked for by somebody else while the flag shows the Terns;
    // the script must go by the id it was given.
    Get<GuildSystem>().RequestGuildInfoByGuildId(auks);
    Settle();
    EXPECT_THAT(layers(), ElementsAre("Foreground")) << "of the alliance that was asked for";
}

TEST_F(Management, OnlyWhoMayRunSomethingSeesTheWayToIt) {
    // As an ordinary member first: the ways to applications and settings are hidden, but leaving
    // is open to him after one question.
    JoinTerns();
    EXPECT_FALSE(IsSeen(Open(UIName::GuildRelationManageUI), "ApplicationButton"));
    EXPECT_FALSE(IsSeen(Open(UIName::GuildManageUI), "GuildSettingButton"));
    Tap(Open(UIName::GuildManageUI), "LeaveGuildButton");
    EXPECT_EQ(Question(), "Do you really want to leave the alliance?");
    Agree();
    EXPECT_FALSE(Get<GuildSystem>().IsJoinGuild());
    EXPECT_FALSE(IsShown(UIName::GuildManageUI));

    // A player can found an alliance here because he has just left the Terns; now he sees the same
    // window as a leader.
    FoundOwn();
    const auto& window = Open(UIName::GuildManageUI);
    EXPECT_TRUE(IsSeen(window, "GuildSettingButton"));
    Tap(window, "GuildFlagsButton");
    Await(UIName::GuildFlagUI);
    // The manage window gives way to the flag window, and destroying the latter must bring it back
    // with its buttons.
    AllWindows().DestroyUI(UIName::GuildFlagUI);
    Settle();
    EXPECT_TRUE(IsSeen(window, "GuildFlagsButton")) << "it comes back";
    Tap(window, "LeaveGuildButton");
    EXPECT_EQ(Question(), "You are the last member: the alliance ends when you leave. Leave it anyway?");
    Decline();
    // With a second member the same button no longer asks. A leader on his own may end the
    // alliance, but one with members gets a hint and no box.
    AdmitToAlliance(*FindAlliance(server, gulls), server.PlayerOf(90));
    Settle();
    Tap(window, "LeaveGuildButton");
    EXPECT_EQ(LastHint(), "A leader cannot leave his members. Name another leader first.");
}

TEST_F(Management, SettingsAreSentWhenTheyDifferAndShownAsTheServerHasThem) {
    FoundOwn();
    const auto& window = Open(UIName::GuildSettingUI);
    Tap(window, "ConfirmButton");
    EXPECT_EQ(LastHint(), "Nothing was changed.");
    Write(window, "InputFieldPublicInfo", "Ahoy");
    // "Ahoy" has four letters, and the counter follows the field before anything is sent.
    EXPECT_EQ(Text(window, "PublicInfoCount"), "4/256");
    Find<CommonNumberInput>(window, "LevelMinRequired").OnClickPlus();
    // One step for the level and two for the power, so that 1 and 2 on the server would betray a
    // mix-up of the two fields.
    for (int time = 0; time < 2; ++time) Find<CommonNumberInput>(window, "PowerMinRequired").OnClickPlus();
    // The first tap is refused and the second, with nothing written in between, goes through. So a
    // refusal must neither clear the edits nor let them count as saved.
    server.Spoil(Wire::MSG_CL2GS_GUILD_SET_DATA_REQUEST::Schema.messageId, Fault::Refuse);
    Tap(window, "ConfirmButton");
    EXPECT_NE(FindAlliance(server, gulls)->Data().bulletin, "Ahoy");
    Tap(window, "ConfirmButton");
    EXPECT_EQ(FindAlliance(server, gulls)->Data().bulletin, "Ahoy");
    EXPECT_EQ(FindAlliance(server, gulls)->Data().baseGuildData->limitLevel, 1);
    EXPECT_EQ(FindAlliance(server, gulls)->Data().baseGuildData->limitPower, 2);
    EXPECT_EQ(Find<Engine::InputField>(window, "InputFieldPublicInfo").GetText(), "Ahoy");
    // The notice goes to the client without touching the server, and the open field must take over
    // its text in place of "Ahoy".
    Wire::MSG_GS2CL_GUILD_SET_DATA_NOTIFY notice;
    notice.guildData = std::make_shared<Wire::GuildData>();
    notice.guildData->bulletin = "Storm";
    Hear(notice);
    Settle();
    EXPECT_EQ(Find<Engine::InputField>(window, "InputFieldPublicInfo").GetText(), "Storm") << "another officer's";

    using enum EGuildAuthority;
    // The flag is replaced, not extended, so the position keeps this single right and loses the
    // others. The language can then be changed, while verification and name are locked.
    AllianceAffairs::FindPosition(*FindAlliance(server, gulls), PositionOf(OnServer())->positionId)->flag =
        unsigned(eGA_ChangeLanguage);
    Reconnect();
    Open(UIName::GuildSettingUI);
    EXPECT_TRUE(CanTap(window, "LanguageButton"));
    EXPECT_FALSE(Find<Engine::Toggle>(window, "ToggleVerify").IsInteractable());
    EXPECT_FALSE(CanTap(window, "ChangeGuildName"));
}

TEST_F(Management, TheListOfGuestsGrowsAndLosesWhoIsInvited) {
    FoundOwn();
    const auto& window = Open(UIName::GuildInvitationUI);
    auto& panel = *window.Get<GuildInvitationPanel>();
    // The server keeps quiet about the list, so the 45 guests sent below are the ones the window
    // has.
    server.Spoil(Wire::MSG_CL2GS_NO_GUILD_PLAYER_REQUEST::Schema.messageId, Fault::Silent);
    panel.OnSelectedLanguage(3);
    SendPlayers("", "", 45);
    // The list grows by 20 with each scroll past the end: 20, 40, then the remaining 45, after
    // which another scroll adds nothing. The count is read before the scroll.
    for (const int expected : {20, 40, 45, 45}) {
        EXPECT_EQ(Listed(window), expected);
        // Position 1 is the top and 0 the bottom, so a value below 0 means pulling beyond the last
        // row.
        panel.OnScrollValueChanged({0, -0.1f});
    }
    auto& list = Find<ListScrollRect>(window, "list");
    list.SetNormalizedPosition(Engine::Axis::Vertical, 0.5f);
    Settle();
    // "7" is one of the names that SendPlayers gave out. Taking him away leaves 44 guests and must
    // not throw the list back to its top.
    Bus().SendEvent(InvitePlayerResponseEvent::Allocate(EGuildResultInvite::eGRI_Success, "7"));
    Settle();
    EXPECT_EQ(Listed(window), 44);
    EXPECT_NEAR(list.NormalizedPosition(Engine::Axis::Vertical), 0.5f, 0.1f) << "the next guest is in the same place";
}

TEST_F(Management, ASearchForGuestsThatFailsBlocksNoOther) {
    ProfileOf(server.PlayerOf(90)).Name = "Marlow";
    FoundOwn();
    const auto& window = Open(UIName::GuildInvitationUI);
    server.Spoil(Wire::MSG_CL2GS_SEARCH_NO_GUILD_PLAYER_REQUEST::Schema.messageId, Fault::Refuse);
    // The first round meets the refusal and the second is answered. A search still marked as
    // running after the refusal would swallow the second tap.
    for (const bool isAnswered : {false, true}) {
        Write(window, "InputField", "Marl");
        Tap(window, "searchButton");
        EXPECT_THAT(Names(window), SizeIs(isAnswered ? 1 : 0));
        if (!isAnswered) {
            EXPECT_EQ(LastHint(), "The search did not work. Please try again.");
        }
    }
    // An answer counts if it carries the keyword of the current search, "Marl"; this one belongs
    // to "Earlier" and is dropped.
    SendPlayers("Earlier", "", 3);
    EXPECT_THAT(Names(window), ElementsAre("Marlow")) << "of another search";
    // Inviting the one guest found takes him off the list, and an answered list that has become
    // empty shows the alert.
    Tap(window, "inviteButton");
    EXPECT_THAT(Names(window), IsEmpty());
    EXPECT_TRUE(IsSeen(window, "NoPlayerAlert"));

    // Sixty names with "Tom" are ten more than the first 50 that the search brings, so a second
    // page is needed and a third adds nothing.
    for (int number = 0; number < 60; ++number)
        ProfileOf(server.PlayerOf(100 + std::uint64_t(number))).Name = "Tom" + std::to_string(number);
    Write(window, "InputField", "Tom");
    Tap(window, "searchButton");
    for (const int expected : {50, 60, 60}) {
        EXPECT_EQ(Listed(window), expected) << "the next page follows the last one";
        window.Get<GuildInvitationPanel>()->OnScrollValueChanged({0, -0.1f});
        // Unlike the guests sent in one go above, the next page has to come from the server first.
        Settle();
    }
}

TEST_F(Management, NobodySaysThatThereAreNoGuestsBeforeTheServerHasAnswered) {
    ProfileOf(server.PlayerOf(90)).Name = "Marlow";
    FoundOwn();
    // The two faults recover differently: after Busy the client tries again by itself when some
    // time has passed, after Silent the new connection makes it ask again.
    for (const Fault fault : {Fault::Busy, Fault::Silent}) {
        SCOPED_TRACE(int(fault));
        // The fault must be set before the opening, because opening the window already asks for
        // guests.
        server.Spoil(Wire::MSG_CL2GS_NO_GUILD_PLAYER_REQUEST::Schema.messageId, fault);
        const auto& window = Open(UIName::GuildInvitationUI);
        // Used for the list on opening as well as for a search: while the answer is missing there
        // are neither guests nor the alert, and afterwards the guest is there.
        const auto expectGuestAfterAWait = [&] {
            EXPECT_THAT(Names(window), IsEmpty());
            EXPECT_FALSE(IsSeen(window, "NoPlayerAlert"));
            fault == Fault::Busy ? StayAWhile() : Reconnect();
            EXPECT_THAT(Names(window), ElementsAre("Marlow"));
        };
        expectGuestAfterAWait();
        // An answer without a match does show the alert. It is still up when the next search
        // starts, which must take it down while it waits.
        Write(window, "InputField", "nobody");
        Tap(window, "searchButton");
        EXPECT_TRUE(IsSeen(window, "NoPlayerAlert"));
        server.Spoil(Wire::MSG_CL2GS_SEARCH_NO_GUILD_PLAYER_REQUEST::Schema.messageId, fault);
        Write(window, "InputField", "Marl");
        Tap(window, "searchButton");
        expectGuestAfterAWait();
    }
}

TEST_F(Management, TheLastSearchForGuestsIsTheOneThatIsAnswered) {
    ProfileOf(server.PlayerOf(90)).Name = "Nelly";
    ProfileOf(server.PlayerOf(91)).Name = "Oscar";
    FoundOwn();
    const auto& window = Open(UIName::GuildInvitationUI);
    const auto search = [&](const char* name) {
        Write(window, "InputField", name);
        Tap(window, "searchButton");
    };
    // The search for "Marlow" stays unanswered and "Nelly" is typed meanwhile. After the wait and
    // the new connection neither may block or overwrite "Osca".
    server.Spoil(Wire::MSG_CL2GS_SEARCH_NO_GUILD_PLAYER_REQUEST::Schema.messageId, Fault::Silent);
    search("Marlow");
    search("Nelly");
    StayAWhile();
    Reconnect();
    search("Osca");
    EXPECT_THAT(Names(window), ElementsAre("Oscar"));

    server.Spoil(Wire::MSG_CL2GS_SEARCH_NO_GUILD_PLAYER_REQUEST::Schema.messageId, Fault::Silent);
    // The field holds "Nelly " with a capital and a space at the end while the answer says
    // "nelly", so keywords must be compared without regard to either. The server is silent, so the
    // three guests come from that answer.
    search("Nelly ");
    SendPlayers("nelly", "", 3);
    EXPECT_EQ(Listed(window), 3) << "the server spells it in its own way";
}

TEST_F(Management, TheListOfApplicantsStaysInItsPlace) {
    FoundOwn();
    auto& applicants = FindAlliance(server, gulls)->Kept<AllianceAffairs::Applications>().verifyPlayerData;
    // Forty applications are enough to scroll, and they are stored before the window opens, which
    // loads them.
    for (std::uint64_t id = 1; id <= 40; ++id) AddTo(applicants).u64PlayerId = id;
    const auto& window = Open(UIName::GuildVerifyUI);
    auto& list = Find<ListScrollRect>(window, "list");
    list.SetNormalizedPosition(Engine::Axis::Vertical, 0.5f);
    Settle();
    Wire::MSG_GS2CL_GUILD_ADD_VERIFY_NOTIFY notice;
    notice.verifyPlayerData = std::make_shared<Wire::VerifyPlayerData>();
    // Applicant 41 is known from the notice alone; the server's own list still has 40 when the
    // client connects again. The place must hold through both the added row and the new loading.
    notice.verifyPlayerData->u64PlayerId = 41;
    Hear(notice);
    Settle();
    EXPECT_EQ(Listed(window), 41);
    EXPECT_NEAR(list.NormalizedPosition(Engine::Axis::Vertical), 0.5f, 0.1f);
    Reconnect();
    EXPECT_NEAR(list.NormalizedPosition(Engine::Axis::Vertical), 0.5f, 0.1f);
    AllWindows().DestroyUI(UIName::GuildVerifyUI);
    Open(UIName::GuildVerifyUI);
    // The list is read through the reference from the first visit, which relies on the reopened
    // window being the same object.
    EXPECT_NEAR(list.NormalizedPosition(Engine::Axis::Vertical), 1, 0.01f) << "the next visit begins at the top";
}

TEST_F(Management, AnApplicantIsListedOnceAndAdmittedByTheButtonOfHisRow) {
    FoundOwn();
    const auto& window = Open(UIName::GuildVerifyUI);
    EXPECT_TRUE(IsSeen(window, "NothingObj"));
    Wire::MSG_GS2CL_GUILD_ADD_VERIFY_NOTIFY notice;
    notice.verifyPlayerData = std::make_shared<Wire::VerifyPlayerData>();
    notice.verifyPlayerData->u64PlayerId = server.PlayerOf(90).Id();
    notice.verifyPlayerData->playerName = "Marlow";
    // The notice informs the client, but the server can admit just those whom it has on its own
    // list, so the application goes there too.
    FindAlliance(server, gulls)
        ->Kept<Wire::MSG_GS2CL_GUILD_GET_VERIFY_LIST_RESPONSE>()
        .verifyPlayerData.push_back(notice.verifyPlayerData);
    // Told twice about the same player, the window must still show one row.
    for (int time = 0; time < 2; ++time) Hear(notice);
    Settle();
    EXPECT_THAT(Names(window), ElementsAre("Marlow"));
    Tap(window, "permitButton");
    EXPECT_EQ(AllianceIdOf(server.PlayerOf(90)), gulls);
    EXPECT_THAT(Names(window), IsEmpty());

    // A new object, because the server's list shares the first one by pointer.
    notice.verifyPlayerData = std::make_shared<Wire::VerifyPlayerData>();
    notice.verifyPlayerData->u64PlayerId = server.PlayerOf(91).Id();
    FindAlliance(server, gulls)->Kept<AllianceAffairs::Applications>().verifyPlayerData = {notice.verifyPlayerData};
    Hear(notice);
    Settle();
    Tap(window, "denyButton");
    // Alliance id 0 stands for having none: the denied player is off the list and was not
    // admitted.
    EXPECT_EQ(AllianceIdOf(server.PlayerOf(91)), 0);
    EXPECT_THAT(Names(window), IsEmpty());
}

TEST_F(Management, AnInvitationIsAnsweredFromItsMail) {
    Wire::InviteGuildData invitation;
    invitation.packGuildId = terns;
    invitation.name = "Terns";
    // Only one of the two coordinates is set, so the card must not show a place.
    invitation.positionX = 3;
    auto& card = *Make("GuildInviteUI").GetInChildren<GuildInviteUI>();
    int closed = 0;
    card.Init(std::make_shared<MailData>(Wire::MailContent(), false), invitation, {&card, [&closed] { ++closed; }});
    world.Step();
    EXPECT_EQ(Text(card.GetObject(), "positionText"), "Unknown") << "half a place is none";
    const auto& deleted = Record<MailDeleteEvent>();
    // Declining must close the card once, delete the mail once and leave the player without an
    // alliance.
    card.OnClickCancel();
    Settle();
    EXPECT_EQ(closed, 1);
    EXPECT_THAT(deleted, SizeIs(1));
    EXPECT_FALSE(Get<GuildSystem>().IsJoinGuild());
    Wire::MSG_CL2GS_GUILD_INVITE_PLAYER_REQUEST invite;
    // Players are invited by name, so the profile and the request get the same one.
    ProfileOf(OnServer()).Name = invite.playerName = "Bea";
    // The rule of the request is applied directly in the name of Ann, without a message. Now the
    // server knows of an invitation and can honour the acceptance; the response object is thrown
    // away.
    const auto& rule = Rules::All().requests.at(&invite.Type());
    rule.apply(Ann(), invite, rule.response->create().get());
    card.OnClickAccept();
    Settle();
    EXPECT_EQ(AllianceIdOf(OnServer()), terns);
}

TEST_F(Management, WhoeverIsExpelledKeepsNoWindowOfTheAlliance) {
    using enum UIName;
    Make("Column +GuildButtonUi\n    Box GiftEffect\n    Box GuildButton");
    // Dismiss changes the server's data and the notice tells the client; the windows react to
    // being told.
    const auto expel = [this] {
        AllianceAffairs::Dismiss(*FindAlliance(server, gulls), OnServer());
        OnServer().Notify(Wire::MSG_GS2CL_GUILD_KICK_NOTIFY());
        Settle();
    };
    // Gives each window the data it opens with, and null to those that need none. The leading ::
    // is needed because the enumerator PlayerInfoUI hides the class of that name.
    const auto data = [](UIName name) -> Engine::DataPtr {
        const auto ann = std::make_shared<PlayerMiniInfo>();
        ann->name = "Ann";
        if (name == PlayerInfoUI) return std::make_shared<::PlayerInfoUI::PlayerInfoInitData>(ann, true, false);
        if (name == GuildMemberUI) return std::make_shared<GuildMemberUIInitData>();
        return name == StorageUI ? std::make_shared<StorageInitData>() : nullptr;
    };
    // Each row is a stack of windows opened one over the other. PlayerInfoUI is in two of them:
    // opened over the member list it must go, opened over the storage it must stay.
    for (const auto& [opened, isAboutAlliance] :
         {std::pair(std::vector{GuildUI, GuildMemberUI}, true),
          std::pair(std::vector{GuildMemberUI, PlayerInfoUI}, true),
          std::pair(std::vector{GuildUI, GuildManageUI, GuildSettingUI, PlayerChangeNameUI}, true),
          std::pair(std::vector{StorageUI, PlayerInfoUI}, false)}) {
        FoundOwn();
        // The window for changing the name is reached by the button in the settings, as a player
        // would; the others are opened directly.
        for (const UIName name : opened)
            if (name == PlayerChangeNameUI)
                Tap(AllWindows().GetUI(GuildSettingUI)->GetObject(), "ChangeGuildName");
            else
                Open(name, data(name));
        ASSERT_TRUE(IsShown(opened.back()));
        expel();
        // A covered window is not shown but may be waiting to return, so both are asked. For the
        // alliance's windows neither may be true.
        for (const UIName name : opened)
            EXPECT_EQ(IsShown(name) || AllWindows().IsToComeBack(name), !isAboutAlliance) << Core::EnumName(name);
    }

    // The question about leaving is still open when the expulsion arrives, and it has to vanish
    // with it.
    FoundOwn();
    Tap(Open(GuildManageUI), "LeaveGuildButton");
    ASSERT_NE(Question(), "");
    expel();
    EXPECT_EQ(Question(), "") << "he would leave the alliance that admits him next";
}

}  // namespace
}  // namespace Standin
