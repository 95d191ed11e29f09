#include "account/notifications/NotificationSystem.h"
#include "account/screens/notifications/NotificationSwitch.h"
#include "account/screens/notifications/NotificationUI.h"
#include "account/sdk/TestSdk.h"
#include "app/subsystems/TestScreen.h"
#include "engine/device/Device.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "player/ChangeNameInitData.h"
#include "player/ProfileClient.h"
#include "player/screens/profile/BlackListUI.h"
#include "player/screens/profile/PlayerInfoSettingButtonUI.h"
#include "player/screens/profile/PlayerLevelUpUI.h"
#include "player/screens/profile/PlayerListItem.h"
#include "player/screens/profile/PlayerText.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/Records.h"
#include "protocol/messages/Session.h"
#include "protocol/messages/Store.h"
#include "services/time/WireDate.h"
#include "tables/items/ItemTypes.h"
#include "tools/standin/rules/alliance/Alliances.h"
#include "world/screens/troops/TroopListItem.h"

namespace Standin {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

class ProfileTest : public ProfileClient {
protected:
    static constexpr int NameItem = 27501;

    // The predicate names what is thrown out, so what remains are the texts on objects called
    // "ButtonTexts". They stay in the order of the search, and the ElementsAre checks on Actions
    // depend on that order.
    static std::vector<Engine::Text*> Labels(const Engine::SceneObject& window) {
        auto labels = window.GetAllInChildren<Engine::Text>();
        std::erase_if(labels, [](auto* label) { return label->GetObject().Name() != "ButtonTexts"; });
        return labels;
    }
    /// The texts of the profile's buttons that are shown.
    static std::vector<std::string> Actions(const Engine::SceneObject& window) {
        std::vector<std::string> texts;
        for (const auto* const label : Labels(window)) texts.push_back(label->GetText());
        return texts;
    }
    // Looks for the exact text and presses the button above the first label that bears it; the
    // return keeps FAIL for the case that none does. FAIL leaves only this helper, so the calling
    // test goes on after it.
    void Do(const Engine::SceneObject& window, std::string_view action) {
        for (const auto* const label : Labels(window))
            if (label->GetText() == action) return label->GetObject().GetInParents<Engine::Button>()->Press();
        FAIL() << "there is no button " << action;
    }
    // The text is set in the open window's field and nothing is sent yet; the test has to tap a
    // button for that. Without a second argument it is the player's own name that is changed,
    // while the alliance's names need their own effect type.
    Engine::SceneObject& OpenRenaming(const std::string& typed, EItemEffectType which = EItemEffectType::eCHANGE_NAME) {
        auto& window = Open(UIName::PlayerChangeNameUI, ChangeNameInitData::Create(which, true, ""));
        window.GetInChildren<Engine::InputField>()->SetText(typed);
        return window;
    }
};

TEST_F(ProfileTest, TheOwnProfileFollowsExperienceAndLevel) {
    auto& window = OpenOwnProfile();
    // Level 1 asks for 800 points, so 200 of them fill a quarter of the bar: 200 / 800 = 0.25.
    GainExp(OnServer(), 200);
    Settle();
    EXPECT_EQ(Text(window, "EXPText"), "200 / 800");
    EXPECT_FLOAT_EQ(Find<Engine::Image>(window, "EXPBar").FillAmount(), 0.25f);
    EXPECT_THAT(Actions(window), ElementsAre("Rename", "Account", "Settings", "Rankings"));

    // Far more than the whole table needs. At the top there is no next goal, so the numbers give
    // way to a text and the button beside them goes. The new level also brings "Talents" in before
    // "Rankings".
    GainExp(OnServer(), 100'000'000);
    Settle();
    EXPECT_EQ(Text(window, "EXPText"), "Highest level");
    EXPECT_FALSE(IsShown(window, "EXPButton"));
    EXPECT_THAT(Actions(window), ElementsAre("Rename", "Account", "Settings", "Talents", "Rankings"));
}

class ProfileOnADeviceTest : public ProfileTest {
protected:
    ProfileOnADeviceTest() {
        // Being static, the optional outlives the fixture. Each new test's emplace destroys the
        // previous device and builds one for its own world, so the pointer is good for the running
        // test only.
        static std::optional<OrvSdk::TestSdk> lasting;  // the client calls its device to the very end
        sdk = &lasting.emplace(world);
    }
    OrvSdk::TestSdk* sdk;
};

TEST_F(ProfileOnADeviceTest, TheAccountTellsWhoseItIs) {
    sdk->SignIn("5", "2");
    auto& window = OpenOwnProfile();
    Do(window, "Account");
    // The answer bears the id he signed in with, "5", and a bound profile of type 2, which the
    // window shows as a Google account with its display name.
    sdk->Answer("OnUserProfileLoaded",
                R"({"orvId": "5", "bindingProfiles": [{"type": 2, "displayName": "Dot", "hasBound": true}]})");
    EXPECT_EQ(Text(window, "mailText"), "Google Account: Dot");
}

TEST_F(ProfileOnADeviceTest, ADeviceThatKeepsSilentAboutTheAccountCoversTheScreenForHalfAMinute) {
    auto& window = OpenOwnProfile();
    world.GetClock().Advance(std::chrono::milliseconds(100));  // he taps late in a frame
    Do(window, "Account");
    // With the 0.1 seconds from above this makes 29.1 seconds, still under the half minute, so the
    // mask must be up. Two more seconds make 31.1, and it must be gone although no answer ever
    // came.
    Pass(29, 0.1);
    EXPECT_THAT(Utility::OpenMasks(), ElementsAre("LoadUserProfile"));
    Pass(2, 0.1);
    EXPECT_THAT(Utility::OpenMasks(), IsEmpty());
}

TEST_F(ProfileTest, WhoeverIsExpelledNoLongerBearsTheMarksOfHisAlliance) {
    FoundAlliance(OnServer(), "Gulls", "GUL");
    Reconnect();
    auto& window = OpenOwnProfile();
    // The marks have to be there first, otherwise their absence after the notice would prove
    // nothing.
    EXPECT_THAT(Text(window, "PlayerName"), HasSubstr("GUL"));
    EXPECT_TRUE(IsShown(window, "GuildLevel"));
    OnServer().Notify(Wire::MSG_GS2CL_GUILD_KICK_NOTIFY());
    Settle();
    EXPECT_THAT(Text(window, "PlayerName"), Not(HasSubstr("GUL")));
    EXPECT_FALSE(IsShown(window, "GuildLevel"));
}

TEST_F(ProfileTest, ABusyServerTellsTheSunkShipsLater) {
    // The number is put into the record from which the server answers, before the window asks for
    // it. The window writes it with a separator, as 1,234.
    OnServer().Kept<Wire::MSG_GS2CL_QUERY_PLAYER_MINI_RESPONSE>().killedShipCount = 1234;
    Spoil<Wire::MSG_CL2GS_LOAD_PLAYER_MINI_REQUEST>(Fault::Busy);
    auto& window = OpenOwnProfile();
    // The first request meets the busy server, so the count can only come from a later one. The
    // four seconds leave room for asking again.
    Pass(4);
    EXPECT_EQ(Text(window, "KillCount"), "1,234");
}

TEST_F(ProfileTest, TheButtonsFollowTheRelation) {
    // The later calls of OpenProfileOf show other contents in the same window, so this reference
    // serves to the end of the test.
    auto& window = OpenProfileOf(StrangerName());
    EXPECT_THAT(Actions(window), ElementsAre("Write", "Block"));
    // Without a member's record these do nothing.
    window.Get<PlayerInfoUI>()->OnClickTransport();
    window.Get<PlayerInfoUI>()->OnClickReinforce();
    Settle();
    EXPECT_THAT(Complaints(), IsEmpty());

    Alliance& alliance = FoundAlliance(OnServer(), "Gulls", "GUL");
    StayAWhile();
    Reconnect();
    OpenProfileOf(StrangerName());
    // Spoils a single request, so the first invitation is refused and the second goes through.
    // After the refusal the button must be usable again; after the success it must not be.
    Spoil<Wire::MSG_CL2GS_GUILD_INVITE_PLAYER_REQUEST>(Fault::Refuse);
    for (const bool isRefused : {true, false}) {
        Do(window, "Invite");
        Settle();
        // "Invite" comes first among the labels, so index 0 is the button that was just pressed.
        EXPECT_EQ(Labels(window)[0]->GetObject().GetInParents<Engine::Button>()->IsInteractable(), isRefused);
    }
    OpenProfileOf(StrangerName());
    EXPECT_THAT(Actions(window), ElementsAre("Invite", "Write", "Block"));

    AdmitToAlliance(alliance, Stranger());
    // As a fellow member he can no longer be invited. With the headquarters at level 3, goods,
    // reinforcement and a gift are offered in between "Write" and "Block".
    SetLevel(HeadquartersSpace, 3);
    OpenProfileOf(StrangerName());
    EXPECT_EQ(Text(window, "PlayerName"), " [GUL]" + StrangerName());
    EXPECT_THAT(Actions(window), ElementsAre("Write", "Send goods", "Reinforce", "Send a gift", "Block"));
}

TEST_F(ProfileTest, WhileItWaitsBehindAnotherWindowItAsksNothing) {
    OpenOwnProfile();
    // The window is hidden but stays on the way back, so it still exists while the connection is
    // renewed. A complaint that names it would betray that it went on working unseen.
    AllWindows().HideAndAddToBacktrack(UIName::PlayerInfoUI);
    Reconnect();
    EXPECT_THAT(world.complaints, Not(testing::Contains(HasSubstr("PlayerInfoUI"))));
}

TEST_F(ProfileTest, TheProfileOfNobodyClosesAndHisNameOnlyHints) {
    OpenProfileOf("Nobody");
    EXPECT_FALSE(AllWindows().IsShow(UIName::PlayerInfoUI));

    auto& name = *Make("Text +PlayerText").GetInChildren<PlayerText>();
    name.SetPlayerName("Nemo");
    // The click asks the server for the name first. An unknown one ends in a hint with no window,
    // a known one in the profile, which is why the second click is followed by Await.
    name.OnClick();
    Settle();
    EXPECT_EQ(LastHint(), "Nobody has this name any more.");
    name.SetPlayerName(StrangerName());
    name.OnClick();
    EXPECT_THAT(Text(Await(UIName::PlayerInfoUI), "PlayerName"), HasSubstr(StrangerName()));
}

TEST_F(ProfileTest, ABlockedPlayerIsListedUntilHeIsUnblocked) {
    auto& profile = OpenProfileOf(StrangerName());
    Spoil<Wire::MSG_CL2GS_CHAT_BLACKLIST_ADD_REQUEST>(Fault::Refuse);
    Do(profile, "Block");
    Settle();
    // The first press was refused, so the label must still read "Block", or Do would not find it.
    // After this second press no Settle follows, so "Unblock" has to appear at once.
    Do(profile, "Block");
    EXPECT_THAT(Actions(profile), ElementsAre("Write", "Unblock"));
    auto& list = Open(UIName::BlackListUI);
    // An assertion and not an expectation, because the next lines dereference the row.
    ASSERT_TRUE(list.GetInChildren<BlackListItemUI>());
    EXPECT_EQ(Text(list.GetInChildren<BlackListItemUI>()->GetObject(), "PlayerNameText"), StrangerName());
    EXPECT_FALSE(IsShown(list, "EmptyObj"));
    // The row's own button lifts the block. Once the server has agreed the list is empty, and the
    // object for the empty list takes the row's place.
    list.GetInChildren<BlackListItemUI>()->GetObject().GetInChildren<Engine::Button>()->Press();
    Settle();
    EXPECT_TRUE(IsShown(list, "EmptyObj"));
}

TEST_F(ProfileTest, OnlyAFittingNameCanBeSent) {
    Own(NameItem, 1);
    struct Case {
        const char* typed;
        bool canSend;
        const char* remainder;
    };
    // The remainder counts down from 12 by letters and not by bytes: "Zoë" has three letters and
    // leaves 9. Three letters are enough, two are not. Spaces use up the remainder but do not help
    // to reach the minimum, so " Øy  " leaves 7 and still cannot be sent. A text that is too long
    // shows 0 and no negative number, and a forbidden character adds its reason behind the count.
    for (const Case& c :
         {Case{"", false, "left: 12."}, Case{"Zoë", true, "left: 9."}, Case{"Øy", false, "left: 10."},
          Case{"Wilhelmina the Bold", true, "left: 0."},
          Case{"a<b", false, "left: 9.</color> <color=#F47C7C>This name is not allowed. Try another one."},
          Case{"     ", false, "left: 7."}, Case{" Øy  ", false, "left: 7."}}) {
        auto& window = OpenRenaming(c.typed);
        EXPECT_EQ(Find<Engine::Button>(window, "UseItemButton").IsInteractable(), c.canSend) << c.typed;
        EXPECT_THAT(Text(window, "RemainderText"), HasSubstr(c.remainder)) << c.typed;
    }
    EXPECT_TRUE(OpenRenaming("").GetInChildren<Engine::InputField>()->IsFocused()) << "he can type at once";
    // The forbidden word is found only when the name is sent. The item must not be spent on it,
    // hence the count of 1 afterwards.
    Tap(OpenRenaming("landlubber"), "UseItemButton");
    EXPECT_EQ(LastHint(), "This name contains a forbidden word. Try another one.");
    EXPECT_EQ(Items().GetItemAmount(NameItem), 1);

    // The window opens while he still owns the item and loses it before the tap. The stock
    // therefore has to be looked at again when the button is pressed.
    auto& window = OpenRenaming("Wilhelmina");
    Own(NameItem, 0);
    Tap(window, "UseItemButton");
    EXPECT_EQ(LastHint(), "Not enough New name");
}

TEST_F(ProfileTest, ARefusedNameLeavesTheWindowOpenAndAnAcceptedOneReachesTheProfile) {
    Own(NameItem, 1);
    auto& profile = OpenOwnProfile();
    Tap(OpenRenaming(StrangerName()), "UseItemButton");
    EXPECT_TRUE(AllWindows().IsShow(UIName::PlayerChangeNameUI));
    EXPECT_EQ(LastHint(), "This name is taken. Try another one.");
    // The same window is used again after the refusal, and the item must still be there to pay.
    // The spaces around the name are typed on purpose.
    Tap(OpenRenaming(" Wilhelmina "), "UseItemButton");
    EXPECT_FALSE(AllWindows().IsShow(UIName::PlayerChangeNameUI));
    // The typed space at the end is gone. The one in front belongs to the label, which also puts
    // it before the alliance's mark, as in " [GUL]".
    EXPECT_EQ(Text(profile, "PlayerName"), " Wilhelmina");

    // The profile that the subsystem keeps may still bear the old name.
    EXPECT_THAT(Actions(OpenOwnProfile()), ElementsAre("Rename", "Account", "Settings", "Rankings"));
}

TEST_F(ProfileTest, AWindowWhoseNewNameIsInForceClosesWithoutTheAnswer) {
    Own(NameItem, 0);
    FoundAlliance(OnServer(), "Gulls", "GULL");
    StayAWhile();
    Reconnect();
    // Changes the server's record and sends the notice about it, as if the purchase had taken
    // effect while its answer stayed out. The assignment runs from right to left, so both bear the
    // same name.
    const auto renamePlayer = [](Player& player, const std::string& name) {
        Wire::PlayerBaseAttribute changes;
        changes.Name = ProfileOf(player).Name = name;
        NotifyProfile(player, changes);
    };
    // The inner function holds its own copy of the kind of name, because it is called long after
    // this one has returned.
    const auto renameAlliance = [](AllianceName which) {
        return [which](Player& player, const std::string& name) { RenameAlliance(player, which, name); };
    };
    struct Case {
        EItemEffectType which;
        int price;
        std::function<void(Player&, const std::string&)> rename;
    };
    for (const Case& c : {Case{EItemEffectType::eCHANGE_NAME, 200, renamePlayer},
                          {EItemEffectType::eCHANGE_GUILD_NAME, 500, renameAlliance(AllianceName::Full)},
                          {EItemEffectType::eCHANGE_GUILD_SHORT_NAME, 300, renameAlliance(AllianceName::Short)}}) {
        // Adds the difference, so each round starts with exactly 1000 whatever the round before
        // has spent. The prices 200, 500 and 300 then leave 800, 500 and 700.
        Change(OnServer(), Currency::Gold, 1000 - AmountOf(OnServer(), Currency::Gold));
        Settle();
        // Spoils the purchase before the tap that sends it, then agrees to the question about the
        // gold.
        const auto buy = [&](const std::string& name, Fault fault) {
            Spoil<Wire::MSG_CL2GS_STORE_UISELL_USE_REQUEST>(fault);
            Tap(OpenRenaming(name, c.which), "UseGoldButton");
            Agree();
        };
        // The connection breaks during the purchase, so no answer arrives. After reconnecting, the
        // gold is gone and the window has to close by itself.
        buy("Reef", Fault::Cut);
        Agree();  // to the notice that the order may be lost
        EXPECT_FALSE(AllWindows().IsShow(UIName::PlayerChangeNameUI)) << c.price;
        EXPECT_EQ(Me().Gold().Value(), 1000 - c.price);

        // This time the connection holds and the server merely says nothing, so the window waits.
        // Only the notice of the new name may close it. The name differs from the first one, so
        // that the earlier change cannot be mistaken for this one.
        buy("Kelp", Fault::Silent);
        EXPECT_TRUE(AllWindows().IsShow(UIName::PlayerChangeNameUI)) << c.price;
        c.rename(OnServer(), "Kelp");
        Settle();
        EXPECT_FALSE(AllWindows().IsShow(UIName::PlayerChangeNameUI)) << c.price;
    }
}

TEST_F(ProfileTest, ANameThatIsHalfTypedOutlastsTheConnectionWithoutAHint) {
    // One text is forbidden and the other is the name he already bears. The second matters most: a
    // window that closes as soon as its name is in force must not do so for a name that was never
    // sent.
    for (const std::string& typed : {std::string("landlubber"), Me().PlayerName().Value()}) {
        OpenRenaming(typed);
        Reconnect();
        EXPECT_TRUE(AllWindows().IsShow(UIName::PlayerChangeNameUI)) << typed;
        EXPECT_EQ(LastHint(), "");
    }
}

TEST_F(ProfileTest, WithoutTheItemANameCostsGold) {
    Own(NameItem, 0);
    // One gold short of the price of 200. The tap then leads to a question, which he declines, and
    // the window remains for the second attempt.
    Change(OnServer(), Currency::Gold, 199 - AmountOf(OnServer(), Currency::Gold));
    auto& window = OpenRenaming("Wilhelmina");
    Tap(window, "UseGoldButton");
    EXPECT_NE(Question(), "");
    Decline();

    // Now he has exactly 200. The window is not opened again, so it has to see the new balance by
    // itself, and the purchase leaves 0.
    Change(OnServer(), Currency::Gold, 1);
    Settle();
    Tap(window, "UseGoldButton");
    Agree();
    EXPECT_EQ(ProfileOf(OnServer()).Name, "Wilhelmina");
    EXPECT_EQ(Me().Gold().Value(), 0);
}

TEST_F(ProfileTest, ALevelUpTellsOfTalentsAndClaimsItsReward) {
    // The first entry names std::pair so that the list has a type; the braced ones take it over.
    // Level 4 has nothing to tell and hides the line, which counts as an empty text here.
    for (const auto& [level, line] : {std::pair(4, ""), {5, "You can learn talents now."}, {6, "Talent points +1"}}) {
        auto& window = Open(UIName::PlayerLevelUpUI, Engine::MakeData(level));
        EXPECT_EQ(IsShown(window, "InfoObj") ? Text(window, "InfoText") : "", line);
    }

    const std::int64_t goldBefore = Me().Gold().Value();
    // 800 points fill level 1 and 1800 fill level 2, so he stands at the start of level 3.
    GainExp(OnServer(), 800 + 1800);  // two levels
    Settle();
    Open(UIName::PlayerLevelUpUI, Engine::MakeData(3));
    // Opened a second time on purpose. The rewards of both levels, 20 + 30, must be claimed
    // together and only once, so the gold grows by 50 and not by 100.
    auto& window = Open(UIName::PlayerLevelUpUI, Engine::MakeData(3));
    EXPECT_EQ(Me().Gold().Value() - goldBefore, 20 + 30);

    // The window is already ending when the item is clicked. A second later it must be closed, and
    // the click must not have left an item hint behind.
    window.Get<PlayerLevelUpUI>()->OnEnd();
    window.GetInChildren<ItemInfoBindView>()->OnClick();
    Pass(1, 0.1);
    EXPECT_FALSE(AllWindows().IsShow(UIName::PlayerLevelUpUI));
    EXPECT_FALSE(AllWindows().IsShow(UIName::ItemHintUI));
}

TEST_F(ProfileTest, AidIsListedInOrderAndClaimedWithoutAWait) {
    Wire::MSG_GS2CL_INSTANT_COMPENSATE_NOTIFY notify;
    notify.info = std::make_shared<Wire::InstantCompensateInfo>();
    notify.info->food = 1000;
    notify.info->metal = 2;
    notify.info->oil = 3;
    notify.info->uranium = 4;
    Hear(notify);
    auto& window = Open(UIName::AidUI);
    std::vector<std::string> rows;
    // The amount stands beside the icon and not below it, so it is looked up from the icon's
    // parent.
    for (const auto* const view : window.GetAllInChildren<ItemInfoBindView>())
        rows.push_back(std::to_string(view->id) + ": " + Text(*view->GetObject().Parent(), "AmountText"));
    EXPECT_THAT(rows, ElementsAre("21: 1,000", "22: 2", "23: 3", "24: 4"));
    // The last button claims the aid. No Settle follows, so the record must be cleared and the
    // window closed before the server has answered.
    window.GetAllInChildren<Engine::Button>().back()->Press();
    EXPECT_FALSE(Me().InstantInfo());
    EXPECT_FALSE(AllWindows().IsShow(UIName::AidUI));
}

TEST_F(ProfileTest, AFanGroupOpensInTheBrowser) {
    Open(UIName::PlayerInfoSettingUI).GetInChildren<PlayerInfoSettingButtonUI>()->Get<Engine::Button>()->Press();
    EXPECT_THAT(world.Service<Engine::Device>().openedPages, ElementsAre("https://bowsprit.example/fans"));
}

TEST_F(ProfileTest, ASwitchSetsAllOfItsNotificationsAndNoOthers) {
    const auto switches = Open(UIName::NotificationSwitchUI).GetAllInChildren<NotificationSwitch>();
    // The second switch governs 2001 and 2002. Turning it off must leave 2003 and the main switch
    // alone. The settings are read after a new connection, so they are what the server has kept.
    Find<Engine::Toggle>(*switches[1], "off").Press();
    StayAWhile();
    Reconnect();
    const auto& notifications = Get<NotificationSystem>();
    EXPECT_FALSE(notifications.IsNotifyEnable(2001));
    EXPECT_FALSE(notifications.IsNotifyEnable(2002));
    EXPECT_TRUE(notifications.IsNotifyEnable(2003));
    EXPECT_TRUE(notifications.IsNotifyEnableAll());
}

TEST_F(ProfileTest, SwitchesShowWhatTheServerKeeps) {
    auto& window = Open(UIName::NotificationSwitchUI);
    const NotificationSwitch& rallies = *window.GetAllInChildren<NotificationSwitch>()[2];
    // Reads the toggle afresh at each call, so the same question can be put before and after a
    // change.
    const auto isOn = [&rallies] { return Find<Engine::Toggle>(rallies, "on").IsOn(); };
    Spoil<Wire::MSG_CL2GS_UTILITY_SET_NOTIFICATION_SETTING_REQUEST>(Fault::Refuse);
    Find<Engine::Toggle>(rallies, "off").Press();
    Settle();
    // The press turns the switch off at first; the refusal has to turn it back, or it would show
    // something the server does not hold.
    EXPECT_TRUE(isOn()) << "it was refused";

    AllWindows().DestroyUI(UIName::NotificationSwitchUI);
    // A set bit means off: with this one set, the switch for rallies must show off after the next
    // connection.
    OnServer().Kept<Wire::MSG_GS2CL_UTILITY_GET_NOTIFICATION_SETTING_RESPONSE>().setting = 0b1000;
    Reconnect();
    Open(UIName::NotificationSwitchUI);
    EXPECT_FALSE(isOn()) << "another device has switched it off";
}

TEST_F(ProfileTest, ARewardThatAnotherDeviceHasClaimedIsNotAskedForAgain) {
    // Only the server's record changes and no notice goes out, so the client learns of the claim
    // from the answer to its own request. It must then count the reward as received and stay
    // silent about it.
    OnServer().Kept<Wire::MSG_GS2CL_UTILITY_GET_ACCOUNT_BIND_RESPONSE>().isAccountBind = true;
    Me().RequestBindReward();
    Settle();
    EXPECT_EQ(LastHint(), "");
    EXPECT_TRUE(PlayerSystem::HasGotBindReward());
}

TEST_F(ProfileTest, AGiftHasButtonsOnlyForItsActions) {
    int confirmed = 0;
    // The first action belongs to the confirm button and the second to the cancel button; an empty
    // one hides its button. The counter is captured by reference and shows that a tap runs the
    // action just once.
    NotificationUI::ShowSpecialGift("Gift", "", "", NotificationUI::Action::Unowned([&] { ++confirmed; }), {});
    auto& window = Await(UIName::NotificationUI);
    EXPECT_FALSE(IsShown(window, "cancelButton"));
    Tap(window, "confirmButton");
    EXPECT_EQ(confirmed, 1);

    NotificationUI::ShowSpecialGift("Gift", "", "", {}, {});
    Settle();
    EXPECT_FALSE(IsShown(window, "confirmButton"));
    // With neither button shown, the mask is what is left for closing the window.
    Tap(window, "mask");
    EXPECT_FALSE(AllWindows().IsShow(UIName::NotificationUI));
}

TEST_F(ProfileTest, ARallyMemberCountsDownToHisArrivalAndListsHisShips) {
    auto& row = MakeWidget<PlayerListItem>();
    const Engine::SceneObject& object = row.GetObject();
    world.Step();
    const auto member = std::make_shared<Wire::PlayerTroopInfo>();
    member->troop = std::make_shared<Wire::TroopInfo>();
    member->troop->member = std::make_shared<Wire::TroopMemberInfo>();
    for (const int count : {30, 12})
        member->troop->member->fleet.emplace_back(std::make_shared<Wire::ShipInfo>())->nCount = count;
    member->start_time_offset = int(Utility::Time::WireTimeNow());
    // The march starts now and its duration is not set. A share of the time cannot be worked out
    // from that, and the slider has to stand at its end, 1.
    row.SetData(member, true);
    EXPECT_EQ(Find<Engine::Slider>(object, "RemainTimeSlider").Value(), 1) << "a march of no time";

    member->duration = 3;
    // The same row is filled a second time. The count is 30 + 12 = 42, and there must be two ship
    // entries, not four, so the old ones may not pile up.
    row.SetData(member, true);
    EXPECT_EQ(Text(object, "TotalTroopCount"), "42");
    EXPECT_EQ(object.GetAllInChildren<TroopListItem>().size(), 2u);
    Pass(2, 0.5);
    // The text may be half a second old.
    EXPECT_THAT(Text(object, "RemainTimeText"), testing::AnyOf("00:00:01", "00:00:02"));
    // Together 4.5 seconds have passed, more than the 3 of the march. The countdown gives way to
    // the state of the rally.
    Pass(2.5, 0.5);
    EXPECT_TRUE(IsShown(object, "RallyState"));
    EXPECT_FALSE(IsShown(object, "RemainTimeText"));
}

}  // namespace
}  // namespace Standin
