/*
 * Fills the rows of a button list, cloning the template only when the list hands over no row to
 * reuse.
 */
#include "tools/console/commands/PmButtonFiller.h"

#include "engine/object/SceneObject.h"
#include "tools/console/commands/PmCmdUi.h"
#include "ui/buttons/IndexRecordButton.h"
#include "ui/lists/ListScrollRect.h"

Engine::SceneObject* PmButtonFiller::GetListItem(int index, int, Engine::SceneObject* obj) {
    if (!obj) {
        obj = &btnTemplate->GetObject().Clone(&listRect->content->GetObject());
        obj->SetActive(true);
    }
    auto& button = *obj->Get<IndexRecordButton>();
    // A reused row still carries its former entry, so everything is set again.
    button.index = index;
    button.text->SetText(TextOf(index));
    button.onClick = {this, &PmButtonFiller::OnListBtnClick};
    return obj;
}
