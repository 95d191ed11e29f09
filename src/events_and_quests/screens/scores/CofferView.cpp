/*
 * Shows a chest in the look chosen by the text of its state and passes clicks on with the stored
 * CofferInfo; before the first Set a click does nothing.
 */
#include "events_and_quests/screens/scores/CofferView.h"

#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "events_and_quests/activities/CofferInfo.h"
#include "ui/switches/FiniteStateChanger.h"

ENGINE_COMPONENT(CofferView);

void CofferView::Set(std::shared_ptr<CofferInfo> info) {
    HOTFIX(Set, info);
    _info = std::move(info);
    RefreshView(*_info);
}

void CofferView::RefreshView(const CofferInfo& info) {
    HOTFIX(RefreshView, info);
    _stateChanger->Change(Core::EnumText(info.State()));
}

void CofferView::OnClick() {
    HOTFIX(OnClick);
    if (_info) onCofferViewClicked(*_info);
}
