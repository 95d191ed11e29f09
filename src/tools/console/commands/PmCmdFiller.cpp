/*
 * Shows a button for each PmCmdType and passes the clicked one's command text to the console.
 */
#include "tools/console/commands/PmCmdFiller.h"

#include "engine/object/ComponentClass.h"
#include "tools/console/commands/PmCmdUi.h"
#include "ui/buttons/IndexRecordButton.h"
#include "ui/lists/ListScrollRect.h"

ENGINE_COMPONENT(PmCmdFiller);

void PmCmdFiller::OnStart() {
    // Only its clones are to be seen.
    btnTemplate->GetObject().SetActive(false);
    listRect->RebuildContent(this);
}

void PmCmdFiller::OnListBtnClick(int index) {
    if (index < GetItemCount()) pmCmdUi->OnCmdBtnClick(CommandText(PmCmdType(index)));
}
