/*
 * Fills one row with a player's portrait, name, ships and captains. Init runs again on the same
 * row when the captains arrive, so it switches each slot on or off anew instead of counting on its
 * former state.
 */
#include "world/screens/troops/TroopDetailItemUI.h"

#include "captains/screens/captain/CaptainIconUI.h"
#include "core/text/AsWritten.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/WorldMap.h"
#include "views/players/PlayerPortraitIconUI.h"
#include "world/screens/troops/TroopDetailShipUI.h"

ENGINE_COMPONENT(TroopDetailItemUI);

void TroopDetailItemUI::Init(const TroopDetailUI::TroopDetailInfo& info) {
    HOTFIX(Init, info);
    PlayerIcon->ShowOtherPlayer(info.Troop->playerName);
    PlayerNameText->SetText(Core::AsWritten(info.Troop->playerName));

    const auto* const member = info.Troop->member.get();
    for (std::size_t i = 0; i < ShipUIs.Size(); ++i) {
        // Ships keep their place: if the second entry of three is empty, the first and third slots
        // show. Without a member all ship slots are hidden.
        const Wire::ShipInfo* const ships = member && i < member->fleet.size() ? member->fleet[i].get() : nullptr;
        const bool isUsed = ships && ships->nShipId != 0 && ships->nCount > 0;
        ShipUIs[i]->GetObject().SetActive(isUsed);
        if (isUsed) ShipUIs[i]->Init(*ships);
    }
    for (std::size_t i = 0; i < CaptainUIs.Size(); ++i) {
        // Captains fill the slots from the front, and those beyond the last slot aren't shown.
        const bool isUsed = i < info.CaptainList.size();
        CaptainUIs[i]->GetObject().SetActive(isUsed);
        if (!isUsed) continue;
        const Wire::AreaTroopCaptainInfo& captain = *info.CaptainList[i];
        CaptainUIs[i]->Refresh(captain.id, captain.level, captain.quality, false, CaptainIconUI::IconType::Head);
    }
}
