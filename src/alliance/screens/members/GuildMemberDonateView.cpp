/*
 * Adds a place and a contributed amount to the basic member row, and opens the member's profile on
 * a click. The base class fills in name and portrait, perhaps some frames later.
 */
#include "alliance/screens/members/GuildMemberDonateView.h"

#include "core/text/ORVUtility.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "player/screens/profile/PlayerWindows.h"
#include "protocol/messages/Alliance.h"
#include "ui/switches/SceneObjectSwitch.h"
#include "ui/text/UITextHandler.h"

ENGINE_COMPONENT(GuildMemberDonateView);

void GuildMemberDonateView::Initialize() {
    HOTFIX(Initialize);
    GuildMemberInfoView::Initialize();
    // The base class calls Initialize once per row, so reusing the row doesn't add the handler
    // again.
    _playerInfo->MainEvent().Add(this, &GuildMemberDonateView::OnPlayerInfoClick);
}

void GuildMemberDonateView::Refresh(int rank, std::uint64_t memberId, int amount) {
    HOTFIX(Refresh, rank, memberId, amount);
    constexpr int LastMedal = 3;
    GuildMemberInfoView::Refresh(memberId);
    _rankPlace->SetText(std::to_string(rank));
    _donateAmount->SetText(ORVUtility::ConvertIntToStringWithCommas(amount));
    _colorSwitcher->GetObject().SetActive(rank <= LastMedal);
    // Places 1 to 3 have a look of their own; from 4 on the switch is hidden and left alone.
    if (rank <= LastMedal) _colorSwitcher->Switch(rank);
}

void GuildMemberDonateView::OnPlayerInfoClick() {
    HOTFIX(OnPlayerInfoClick);
    // A click does nothing while the member is still unknown.
    if (const auto member = Member()) PlayerWindows::ShowProfile(*this, member->playerName);
}
