/*
 * Fills one kingdom's label and passes a click on it to the controller. SetKingdomInfo stores the
 * kingdom before it shows the number through SetNumber; without a stored kingdom, as after Clear,
 * a click does nothing.
 */
#include "world/scene/planets/KingdomInfoView.h"

#include "core/types/Format.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "protocol/messages/Session.h"
#include "world/scene/planets/KingdomSelectUIController.h"

ENGINE_COMPONENT(KingdomInfoView);

void KingdomInfoView::SetNumber(int i) {
    HOTFIX(SetNumber, i);
    k = i;
    kingdomNumber->SetText(Core::Format("K:{0}", i));
    // The controller must be set before this runs, or the hint stays hidden even on the player's
    // own kingdom.
    myHint->SetActive(controller && i == controller->MyKingdomId());
    countryFlag->SetEnabled(false);
    leaderNameRoot->SetActive(false);
    guildNameRoot->SetActive(false);
}

void KingdomInfoView::SetKingdomInfo(const Info& info) {
    HOTFIX(SetKingdomInfo, info);
    _info = info;
    SetNumber(info->kingdomId);
}

void KingdomInfoView::Clear() {
    HOTFIX(Clear);
    _info = nullptr;
}

void KingdomInfoView::OnClick() {
    HOTFIX(OnClick);
    if (_info && controller) controller->OnKingdomClick(_info);
}
