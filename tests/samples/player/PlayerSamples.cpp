/*
 * Opens the windows about the player: portraits, profile, account, names, blocked players, aid,
 * levels, VIP and notifications. Data reaches them in three ways: through the init data passed on
 * opening, through the state of the player who logs in, or through messages that Hear feeds to the
 * client. Where a window needs a further state, the sample then works on the open window, by a
 * click handler, a toggle or a text. Hence the usual order is login, data, window, click.
 */
#include "account/screens/notifications/NotificationUI.h"
#include "account/sdk/OrvSdkCross.h"
#include "app/subsystems/SystemManager.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Toggle.h"
#include "net/messages/GoogleProtocolBufMessage.h"
#include "player/ChangeNameInitData.h"
#include "player/screens/abilities/PlayerAbilityDetailUI.h"
#include "player/screens/profile/PlayerAccountPanel.h"
#include "player/screens/profile/PlayerInfoUI.h"
#include "player/screens/vip/VipWelfareUI.h"
#include "player/system/PlayerSystem.h"
#include "protocol/codec/Schema.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Records.h"
#include "protocol/messages/Session.h"
#include "protocol/messages/Store.h"
#include "samples/Sample.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/growth/PlayerLevelSettings.h"
#include "tables/items/ItemTypes.h"
#include "tools/standin/rules/player/Profile.h"
#include "views/forms/FormUiItem.h"
#include "views/items/DetailFormUiInitData.h"
#include "views/players/PlayerPortraitIconUI.h"

namespace Samples {

namespace {

/// A message that the server would not send.
template <class Message>
void Hear(const Message& message) {
    // Wraps a copy of the message under the id from its schema and hands it straight to
    // SystemManager, so no server takes part. Both samples that use it log in first, and open
    // their window only after the message has been heard.
    Subsystems::SystemManager::Instance()->OnReceiveMessage(
        *NetSystem::GoogleProtocolBufMessage::Allocate(Message::Schema.messageId, std::make_shared<Message>(message)));
}

void OpenOwnProfile(Stage& stage) {
    stage.LogIn();
    // Can be read only after the login above, since it describes the player who is logged in.
    const auto& info = GetSubsystem<PlayerSystem>()->SelfPlayerMiniInfo();
    stage.Open(UIName::PlayerInfoUI, std::make_shared<PlayerInfoUI::PlayerInfoInitData>(info, true, true));
}

PlayerAccountPanel& OpenAccount(Stage& stage) {
    OpenOwnProfile(stage);
    // Stands in for the answer of the account service. Its list of bindings is empty, so no
    // account is linked, and it arrives before the click that leads to the panel.
    OrvSdk::OrvSdkCross::Instance()->OnUserProfileLoaded(R"({"bindingProfiles": []})");
    stage.Window().Get<PlayerInfoUI>()->OnClickAccount();
    return *stage.Window().GetInChildren<PlayerAccountPanel>();
}

// A small form with fixed rows, in which a heading is followed by its values.
struct SampleForm : IAbilityFormListContentFiller {
    static constexpr const char* Rows[][2] = {
        {"Battleships", "Bonus"}, {"Attack", "12.5%"}, {"Defence", "8%"}, {"Submarines", "Bonus"}, {"Stealth", "300"}};

    int GetItemCount() override { return int(std::size(Rows)); }
    // Gives 1 for rows 0 and 3, "Battleships" and "Submarines", and 0 for the values between and
    // after them. A row added elsewhere must keep the headings at multiples of three.
    int GetItemType(int index) override { return index % 3 == 0; }
    void UpdateListItem(int index, int, FormUiItem& row) override {
        // Each row must have at least two texts, one for each column of Rows.
        for (const std::size_t column : {0u, 1u}) row.collumnTexts[column]->SetText(Rows[index][column]);
    }
};

}  // namespace

WINDOW_SAMPLE(Portraits, all) {
    using TableManager::PortraitSettings;
    stage.OpenLines(R"(
Dialog "Portraits" width=broad unclosable
  Cells name=heads cell=portrait columns=5
    Portrait name=head level size=portrait
)");
    const auto frames = PortraitSettings::GetAllVipFrames();
    std::size_t index = 0;
    for (const auto* const portrait : PortraitSettings::GetAllPlayerPortraits()) {
        auto& widget = *stage.Object("head").Clone(&stage.Object("heads")).Get<PlayerPortraitIconUI>();
        // Frames are dealt out in turn: with 4 of them, the fifth portrait gets the first frame
        // again. There must be at least one, as the remainder is taken by their number. The third
        // argument is just three times the id, so portrait 5 gets 15.
        widget.Init(portrait->PortraitID, "", 3 * portrait->PortraitID, frames[index++ % frames.size()]->PortraitID);
    }
    // Comes after the loop, because the clones are made from this same object and would start out
    // with its default look.
    stage.Object("head").Get<PlayerPortraitIconUI>()->ShowDefaultSystem();
}

WINDOW_SAMPLE(PlayerPortraitUI, choice) {
    stage.LogIn([](auto& player) {
        Standin::ProfileOf(player).PhotoHeadId = 5;
        Standin::ProfileOf(player).PhotoFrameId = 101;
    });
    stage.Open(UIName::PlayerPortraitUI);
    stage.Step(1);
}

WINDOW_SAMPLE(SelectRoleUI, role) {
    stage.Open(UIName::SelectRoleUI, Engine::MakeData(1));
    stage.Step();
}

WINDOW_SAMPLE(PlayerInfoUI, own) {
    OpenOwnProfile(stage);
}

WINDOW_SAMPLE(PlayerInfoUI, other) {
    stage.LogIn();
    // Filled by hand, so the profile does not depend on any player the server knows.
    const auto info = std::make_shared<PlayerMiniInfo>();
    info->name = "Wilhelmina";
    info->guildName = "Northern Lights";
    info->guildShortName = "NOR";
    info->kingdomId = 12;
    info->guildPositionLevel = info->guildPositionIcon = info->vipLevel = 4;
    info->might = 12'408'311;
    info->killedShipCount = 86'204;
    info->headQuarterLevel = 21;
    stage.Open(UIName::PlayerInfoUI, std::make_shared<PlayerInfoUI::PlayerInfoInitData>(info, false, false));
}

WINDOW_SAMPLE(PlayerInfoUI, abilities) {
    OpenOwnProfile(stage);
    // Picks the second toggle by its order in the window, so a toggle placed before it would
    // change what is switched on.
    stage.Window().GetAllInChildren<Engine::Toggle>()[1]->SetOn(true);
    // The groups are unfolded one by one, after the toggle has been switched.
    for (auto* const group : stage.Window().GetAllInChildren<PlayerAbilityDetailUI>()) group->ShowAbilityDetail(true);
}

WINDOW_SAMPLE(PlayerInfoUI, account) {
    OpenAccount(stage);
}

WINDOW_SAMPLE(PlayerInfoUI, linking) {
    OpenAccount(stage).OnBindClick();
}

WINDOW_SAMPLE(PlayerChangeNameUI, name) {
    stage.LogIn();
    stage.Open(UIName::PlayerChangeNameUI, ChangeNameInitData::Create(EItemEffectType::eCHANGE_NAME, true, ""));
    // Typed in after opening, since the input field is part of the window.
    stage.Window().GetInChildren<Engine::InputField>()->SetText("Wilhelmina");
}

WINDOW_SAMPLE(PlayerChangeNameUI, alliance) {
    stage.LogIn();
    stage.Open(UIName::PlayerChangeNameUI,
               ChangeNameInitData::Create(EItemEffectType::eCHANGE_GUILD_NAME, true, "Reef"));
}

WINDOW_SAMPLE(PlayerInfoSettingUI, menu) {
    stage.Open(UIName::PlayerInfoSettingUI);
}

WINDOW_SAMPLE(PlayerInfoSettingUI, forums) {
    stage.Open(UIName::PlayerInfoSettingUI);
    // Switched on directly, without the click that would lead there.
    stage.Object("forums").SetActive(true);
}

WINDOW_SAMPLE(BlackListUI, nobody) {
    stage.Open(UIName::BlackListUI);
}

WINDOW_SAMPLE(BlackListUI, some) {
    stage.LogIn();
    Wire::MSG_GS2CL_CHAT_BLACKLIST_INFO_RESPONSE list;
    // The heads count up with the names: Skarn gets 6, Barnacle Bill 7 and Mab 8.
    for (int head = 6; const char* const name : {"Skarn", "Barnacle Bill", "Mab"}) {
        const auto entry = std::make_shared<Wire::BlackListInfo>();
        entry->playerName = name;
        // The photo is a message of its own behind a pointer, so each entry needs a new one before
        // its head can be set.
        entry->playerPhoto = std::make_shared<Wire::PlayerPhoto>();
        entry->playerPhoto->nHeadId = head++;
        list.blackListInfo.push_back(entry);
    }
    Hear(list);
    stage.Open(UIName::BlackListUI);
}

WINDOW_SAMPLE(AidUI, pending) {
    stage.LogIn();
    Wire::MSG_GS2CL_INSTANT_COMPENSATE_NOTIFY notify;
    // Must be made before the amounts below are written through it.
    notify.info = std::make_shared<Wire::InstantCompensateInfo>();
    notify.info->food = notify.info->metal = 250'000;
    notify.info->oil = notify.info->uranium = 40'000;
    Hear(notify);
    stage.Open(UIName::AidUI);
}

WINDOW_SAMPLE(PlayerLevelUpUI, talents) {
    stage.Open(UIName::PlayerLevelUpUI, Engine::MakeData(10));
    stage.Step(1);
}

WINDOW_SAMPLE(VipDailyBonusUI, points) {
    stage.Open(UIName::VipDailyBonusUI);
    stage.Step(1);
}

WINDOW_SAMPLE(VipDailyBonusUI, level) {
    // Members not named here keep their defaults.
    stage.Open(UIName::VipDailyBonusUI, Engine::MakeData(VipDailyBonusInfo{.level = 3, .isLevelUp = true}));
    stage.Step(1);
}

WINDOW_SAMPLE(VipWelfareUI, levels) {
    stage.LogIn();
    stage.Open<VipWelfareUI>(UIName::VipWelfareUI).AddVipLevel(2);
}

WINDOW_SAMPLE(NotificationSwitchUI, switches) {
    stage.LogIn();
    stage.Open(UIName::NotificationSwitchUI);
}

WINDOW_SAMPLE(NotificationUI, gift) {
    // Does nothing when called, and serves for both actions of the notification.
    const auto action = NotificationUI::Action::Unowned([] {});
    NotificationUI::ShowSpecialGift("A gift", "Fleet command thanks you.", "It waits in your storage.", action, action);
    // ShowSpecialGift asks for the window itself, so the stage only waits for it to appear.
    stage.Await(UIName::NotificationUI);
}

WINDOW_SAMPLE(AbilityFormUI, ships) {
    const auto data = std::make_shared<DetailFormUiInitData>();
    // The data shares ownership of the filler, so it lives on after this sample returns.
    data->contentFiller = std::make_shared<SampleForm>();
    stage.Open(UIName::AbilityFormUI, data);
}

}  // namespace Samples
