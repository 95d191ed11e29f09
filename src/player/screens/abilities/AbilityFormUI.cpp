/*
 * Fills a list window from a row source in its init data. For each row it asks the source for the
 * type, picks a template and adds a callback through which the source writes the content; the list
 * is shown once all rows are added.
 */
#include "player/screens/abilities/AbilityFormUI.h"

#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "views/forms/FormUiItem.h"
#include "views/items/DetailFormUiInitData.h"

ENGINE_COMPONENT(AbilityFormUI);

void AbilityFormUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    const auto* const data = Engine::DataAs<DetailFormUiInitData>(InitData());
    const auto rows = data ? data->contentFiller : nullptr;
    for (int index = 0; rows && index < rows->GetItemCount(); ++index) {
        const int type = rows->GetItemType(index);
        // Type 0 takes the content template and every other type the subtitle. The callback holds
        // copies, so it does not depend on the loop's variables.
        _rows.Add(type == 0 ? *ItemContent : *ItemSubTitle,
                  [rows, index, type](FormUiItem& row) { rows->UpdateListItem(index, type, row); });
    }
    _rows.Show();
}

void AbilityFormUI::OnClickBackButton() {
    HOTFIX(OnClickBackButton);
    DestroyUI();
}
