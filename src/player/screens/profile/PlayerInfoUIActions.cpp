// What the buttons of the profile do.

#include "account/screens/binding/ThirdPartySelectPanel.h"
#include "account/sdk/OrvSdkCross.h"
#include "alliance/screens/members/OwnAlliance.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "core/types/Stopwatch.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Button.h"
#include "items/MessageBoxUtility.h"
#include "player/ChangeNameInitData.h"
#include "player/filter/BlackListModel.h"
#include "player/screens/profile/PlayerAccountPanel.h"
#include "player/screens/profile/PlayerInfoUI.h"
#include "player/screens/profile/PlayerWindows.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/HomeBase.h"
#include "services/localisation/LanguageSwitcher.h"
#include "social/chat/ChatSystem.h"
#include "tables/items/ItemTypes.h"
#include "tables/world/WorldBuildingSettings.h"
#include "ui/windows/UIManager.h"
#include "world/screens/troops/ReinforcementAmountUI.h"
#include "world/screens/troops/TransportUI.h"

// Of the player's own profile.

void PlayerInfoUI::OnClickHead() {
    HOTFIX(OnClickHead);
    // The portrait can be tapped on every profile, but only the player's own leads to the choice
    // of portraits.
    if (IsOwnName()) UIManager::Instance()->Show(UIName::PlayerPortraitUI);
}

void PlayerInfoUI::OnClickAddExp() {
    HOTFIX(OnClickAddExp);
    // The same test hides the button in ShowSelfProgress; here it guards the click itself.
    if (CanRise()) UIManager::Instance()->Show(UIName::CaptainExpItemUseUI);
}

void PlayerInfoUI::OnClickChangeName() {
    HOTFIX(OnClickChangeName);
    UIManager::Instance()->Show(UIName::PlayerChangeNameUI,
                                ChangeNameInitData::Create(EItemEffectType::eCHANGE_NAME, true, ""));
}

void PlayerInfoUI::OnClickSetting() {
    HOTFIX(OnClickSetting);
    UIManager::Instance()->Show(UIName::PlayerInfoSettingUI);
}

void PlayerInfoUI::OnClickTalent() {
    HOTFIX(OnClickTalent);
    UIManager::Instance()->Show(UIName::TalentUI);
}

void PlayerInfoUI::OnClickRanking() {
    HOTFIX(OnClickRanking);
    DestroyUI();  // the rankings open this window for others
    UIManager::Instance()->Show(UIName::RankingUI);
}

void PlayerInfoUI::OnClickAccount() {
    HOTFIX(OnClickAccount);
    // A profile that the SDK already holds opens the panel at once. Otherwise it is loaded first,
    // and the panel opens from the callback.
    OrvSdk::OrvSdkCross::Instance()->LastUserProfile() ? ShowAccountPanel() : LoadUserProfile(1);
}

// Each failure calls this again with the next number, so attempts 1 and 2 can be followed by
// another and 3 is the last.
void PlayerInfoUI::LoadUserProfile(int attempt) {
    HOTFIX(LoadUserProfile, attempt);
    constexpr int MostAttempts = 3;
    // The stopwatch is made together with the callback, so it measures this attempt alone and not
    // the ones before it.
    const auto onDone = [this, attempt, asked = Core::Stopwatch()](bool isLoaded) {
        if (isLoaded) return ShowAccountPanel();
        // Its end comes by the time of frames, which may be a little ahead of this one.
        const bool isSilent = asked.Elapsed() > OrvSdk::OrvSdkCross::LongestSilence / 2;
        // Only a quick failure is worth another try. If the longest silence were 10 seconds, a
        // failure after 2 would be retried and one after 6 would not, which spares the player
        // several long waits in a row.
        if (attempt == MostAttempts || isSilent) return Debug::LogError("load user profile failed");
        Debug::LogWarning("load user profile failed, retry: " + std::to_string(attempt));
        LoadUserProfile(attempt + 1);
    };
    _thirdPartySelectPanel->LoadUserProfile({this, onDone});
}

void PlayerInfoUI::ShowAccountPanel() {
    HOTFIX(ShowAccountPanel);
    _playerAccountPanel->GetObject().SetActive(true);
    _playerAccountPanel->Refresh();
}

// Of another player's.

void PlayerInfoUI::OnClickGuild() {
    HOTFIX(OnClickGuild);
    // The id was stored by OnRecvPlayerInfo, which also shows this button only for an alliance
    // other than the player's own.
    UIManager::Instance()->Show(UIName::GuildUI, Engine::MakeData(_guildID));
}

void PlayerInfoUI::OnClickGift() {
    HOTFIX(OnClickGift);
    UIManager::Instance()->Show(UIName::GiftStoreUI, Engine::MakeData(_playerInfoInitData->PlayerName));
}

void PlayerInfoUI::OnClickInvite() {
    HOTFIX(OnClickInvite);
    auto* const alliances = GetSubsystem<GuildSystem>();
    if (!alliances) return;
    alliances->RequestInvitePlayer(_playerInfoInitData->PlayerName);
    // The button is locked without waiting for the answer, so a second tap cannot send the same
    // invitation. The listener set in OnCreated unlocks it if the invitation fails.
    ShowInvited(true);
}

void PlayerInfoUI::ShowInvited(bool isInvited) {
    HOTFIX(ShowInvited, isInvited);
    Buttons[Invite]->SetInteractable(!isInvited);
    ButtonTexts[Invite]->SetStringKey(isInvited ? "{UI_Guild_NoguildPlayerListContentFiller_3}"
                                                : "{UI_PlayerInfo_Invite}");
}

void PlayerInfoUI::OnClickMail() {
    HOTFIX(OnClickMail);
    PlayerWindows::WriteTo(_playerInfoInitData->PlayerName);
}

std::shared_ptr<Wire::GuildMemberData> PlayerInfoUI::Member() const {
    HOTFIX(Member);
    const DetailGuildInfo* const alliance = OwnAlliance::Info();
    // Members are found by name at the time of the click, since the alliance may have changed
    // after the buttons were drawn.
    return alliance ? alliance->MembersInfo().GetMemberInfo(_playerInfoInitData->PlayerName) : nullptr;
}

void PlayerInfoUI::OnClickTransport() {
    HOTFIX(OnClickTransport);
    const auto member = Member();
    // The member is checked first, so the alert about troops does not appear when there is nobody
    // to send to.
    if (!member || !MessageBoxUtility::CheckTroopCountEnoughAndAlert()) return;
    UIManager::Instance()->Show(UIName::TransportUI, std::make_shared<TransportUI::TransportUIInitData>(
                                                         member->areaObjectId, member->positionX, member->positionY,
                                                         _playerInfoInitData->PlayerName));
}

void PlayerInfoUI::OnClickReinforce() {
    HOTFIX(OnClickReinforce);
    const auto member = Member();
    const auto* const capital = TableManager::WorldBuildingSettings::CapitalSetting();
    // The capital's size comes from the table and is part of what the next window needs, so
    // without that row nothing opens.
    if (!member || !capital) return;
    // The member's record gives x and y here, and the kingdom is the player's own. That fits
    // because the button is shown only for an ally in the same kingdom.
    const WorldMapPosition place(Player().PlayerPosition().Value().k, member->positionX, member->positionY);
    UIManager::Instance()->Show(UIName::ReinforcementAmountUI,
                                std::make_shared<ReinforcementAmountUI::ReinforceInitData>(
                                    member->areaObjectId, place, capital->Size, _playerInfoInitData->PlayerName));
}

bool PlayerInfoUI::IsBlocked() const {
    HOTFIX(IsBlocked);
    const auto* const chat = GetSubsystem<ChatSystem>();
    // Without the chat system nobody counts as blocked.
    return chat && chat->BlackListModelInst().IsInBlackList(_playerInfoInitData->PlayerName);
}

void PlayerInfoUI::OnClickBlackList() {
    HOTFIX(OnClickBlackList);
    auto* const chat = GetSubsystem<ChatSystem>();
    const auto& photo = _playerInfoInitData->PlayerInfo->photo;
    // A new entry needs the photo, and this test stands before both branches: while the profile
    // has none, a click neither blocks nor unblocks.
    if (!chat || !photo) return;
    if (IsBlocked()) {
        chat->RemoveBlackList(_playerInfoInitData->PlayerName);
    } else {
        const auto entry = std::make_shared<Wire::BlackListInfo>();
        entry->playerName = _playerInfoInitData->PlayerName;
        // The entry gets a copy of its own, so later changes to the profile's photo do not reach
        // the block list.
        entry->playerPhoto = std::make_shared<Wire::PlayerPhoto>(*photo);
        chat->AddBlackList(entry);
    }
    // The label is read from the list instead of being flipped, so it shows what the list holds
    // now. If the list changes later, the refresh event sets the label again.
    ShowBlockLabel(IsBlocked());
}
