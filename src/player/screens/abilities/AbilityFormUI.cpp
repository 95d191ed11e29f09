#include "player/screens/abilities/AbilityFormUI.h"

#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "ui/lists/ListScrollRect.h"
#include "views/forms/FormUiItem.h"
#include "views/items/DetailFormUiInitData.h"

ENGINE_COMPONENT(AbilityFormUI);

void AbilityFormUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    const auto* const data = Engine::DataAs<DetailFormUiInitData>(InitData());
    _contentFiller = data ? data->contentFiller : nullptr;
    ListScrollRect->RebuildContent(this);
}

void AbilityFormUI::OnClickBackButton() {
    HOTFIX(OnClickBackButton);
    DestroyUI();
}

int AbilityFormUI::GetItemCount() {
    HOTFIX(GetItemCount);
    return _contentFiller ? _contentFiller->GetItemCount() : 0;
}

int AbilityFormUI::GetItemType(int index) {
    HOTFIX(GetItemType, index);
    return _contentFiller->GetItemType(index);
}

Engine::SceneObject* AbilityFormUI::GetListItem(int index, int itemType, Engine::SceneObject* obj) {
    HOTFIX(GetListItem, index, itemType, obj);
    if (!obj) obj = &(itemType == 0 ? ItemContent : ItemSubTitle)->GetObject().Clone();
    _contentFiller->UpdateListItem(index, itemType, *obj->Get<FormUiItem>());
    return obj;
}
