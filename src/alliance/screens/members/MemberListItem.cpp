/*
 * Fills one row of a member list from the data that SetData stores. UpdateView works only on an
 * active row with a member; otherwise _isInit stays false and OnEnabled tries again when the row
 * is switched on. From the same data the row derives the online state, the icon of the position
 * and a button whose text and visibility depend on what the list was opened for. A click on that
 * button is passed up to the GuildMemberView among the row's parents.
 */
#include "alliance/screens/members/MemberListItem.h"

#include "alliance/screens/members/GuildMemberView.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/AsWritten.h"
#include "core/text/ORVUtility.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "player/screens/profile/PlayerWindows.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Alliance.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/time/WireDate.h"
#include "ui/images/SpriteSwitcher.h"
#include "ui/switches/ColorSwitcher.h"
#include "ui/text/UITextHandler.h"
#include "views/players/PlayerPortraitIconUI.h"

ENGINE_COMPONENT(MemberListItem);

namespace {

constexpr int NotOnMap = -1;

}  // namespace

void MemberListItem::SetData(const MemberItemData& data) {
    HOTFIX(SetData, data);
    _itemData = data;
    // This must come before UpdateView, which sets it to true only after filling the row. For an
    // inactive row it stays false, and OnEnabled makes up for it.
    _isInit = false;
    UpdateView();
}

void MemberListItem::OnEnabled() {
    HOTFIX(OnEnabled);
    if (!_isInit) UpdateView();
}

void MemberListItem::UpdateView() {
    HOTFIX(UpdateView);
    // The row of a level has no member, so nothing is drawn for it.
    if (!GetObject().IsActive() || !_itemData.MemberInfo) return;
    const Wire::GuildMemberData& member = *_itemData.MemberInfo;
    PlayerPortraitIcon->ShowOtherPlayer(member.playerName);
    MemberName->SetText(Core::AsWritten(member.playerName));
    Might->SetText(ORVUtility::ConvertIntToStringWithCommas(member.power.Value()));
    Kill->SetText(ORVUtility::ConvertIntToStringWithCommas(member.nKilledShip.Value()));
    SetOnlineState();
    // Without a position Switch is not called, and the icon is hidden as it is when Switch fails.
    const bool hasIcon = _itemData.AuthorityInfo && SubTitleIcon->Switch(_itemData.AuthorityInfo->IconId);
    SubTitleIcon->GetObject().SetActive(hasIcon);
    ShowButton();
    _isInit = true;
}

void MemberListItem::SetOnlineState() {
    HOTFIX(SetOnlineState);
    OnlineText->GetObject().SetActive(_itemData.IsInGuild);
    if (_itemData.MemberInfo->isOnline) {
        OnlineColor->Switch(0);
        return OnlineText->SetStringKey("UI_Guild_MainUI28");
    }
    constexpr std::int64_t Shortest = 60, LastSecondOfDay = 86399;
    constexpr int MostDays = 7;
    // Anything under a minute counts as 60 seconds, also a negative difference when the two clocks
    // disagree: 20 becomes 60, and so does -5.
    const std::int64_t seconds =
        std::max(Utility::Time::WireTimeNow() - _itemData.MemberInfo->offlineTimeOffset, Shortest);
    OnlineText->SetStringKey("UI_Guild_MainUI27", {ORVUtility::SecondsToShortTimeString(seconds, MostDays)});
    // An absence of 86399 seconds still gets colour 1; from 86400, a full day, it is colour 2.
    OnlineColor->Switch(seconds <= LastSecondOfDay ? 1 : 2);
}

void MemberListItem::ShowButton() {
    const auto* const player = GetSubsystem<PlayerSystem>();
    const Wire::GuildMemberData& member = *_itemData.MemberInfo;
    // There is no button on the player's own row or in another alliance's list. The event is still
    // raised with false, so that a state left by the row's earlier data is reset.
    if (!_itemData.IsInGuild || (player && player->PlayerName().Value() == member.playerName)) {
        Button->GetObject().SetActive(false);
        return RecycleEvent.Raise(false);
    }
    const bool isOnMap = member.positionX != NotOnMap;
    RecycleEvent.Raise(!isOnMap);
    using enum GuildMemberUIInitData::OpenListType;
    // Managing a member doesn't need his place on the map, while the other purposes do. A member
    // whose positionX is -1 has a button in GuildManage but none in Reinforcement.
    Button->GetObject().SetActive(isOnMap || _itemData.OpenType == GuildManage);
    ButtonText->SetStringKey(_itemData.OpenType == GuildManage     ? "UI_Guild_MainUI29"
                             : _itemData.OpenType == Reinforcement ? "UI_Detect_2"
                                                                   : "UI_Transport_100006");
}

// Looked up on each click; null when the row is not inside such a view.
GuildMemberView* MemberListItem::View() const {
    return GetObject().GetInParents<GuildMemberView>();
}

void MemberListItem::OnClickProfile() {
    HOTFIX(OnClickProfile);
    PlayerWindows::ShowProfile(*this, _itemData.MemberInfo->playerName);
}

void MemberListItem::OnClickManagerButton() {
    HOTFIX(OnClickManagerButton);
    if (GuildMemberView* const view = View()) view->OnClickManager(_itemData);
}
