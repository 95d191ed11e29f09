/*
 * Remembers sent commands and rebuilds the list after each. A click puts one back into the command
 * line.
 */
#include "tools/console/commands/PmHistoryFiller.h"

#include "engine/object/ComponentClass.h"
#include "tools/console/commands/PmCmdUi.h"
#include "ui/buttons/IndexRecordButton.h"
#include "ui/lists/ListScrollRect.h"

ENGINE_COMPONENT(PmHistoryFiller);

void PmHistoryFiller::OnStart() {
    btnTemplate->GetObject().SetActive(false);
    listRect->RebuildContent(this);
}

void PmHistoryFiller::AddCommand(const std::string& content) {
    // The 21st command pushes out the first.
    if (_historyList.size() == MaxHistoryCount) _historyList.pop_front();
    _historyList.push_back(content);
    listRect->RebuildContent(this);
}

void PmHistoryFiller::OnListBtnClick(int index) {
    // TextOf does not check the index itself.
    if (index < GetItemCount()) pmCmdUi->OnHistoryBtnClick(TextOf(index));
}
