/*
 * Collects lines and shows them in reverse order. Adding lines ends in UpdateUnlessBulk, which
 * rebuilds the list at once, or leaves that to EndBulkMessage while a bulk is open.
 */
#include "tools/console/commands/PmMsgFiller.h"

#include "core/types/DateTime.h"
#include "core/types/Format.h"
#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/ui/Text.h"
#include "ui/lists/ListScrollRect.h"

ENGINE_COMPONENT(PmMsgFiller);

void PmMsgFiller::OnStart() {
    textTemplate->GetObject().SetActive(false);
    UpdateScrollRect();
}

void PmMsgFiller::AddMessage(const std::string& message) {
    // At five past nine a line begins with "[09:05:00]".
    AddRawMessage(Core::Format("[{0:HH:mm:ss}] {1}", Core::DateTime::Now(), message));
}

void PmMsgFiller::AddRawMessage(const std::string& message) {
    _msgData.push_back(message);
    UpdateUnlessBulk();
}

void PmMsgFiller::AddRawRangeMessage(std::span<const std::string> messages) {
    // One rebuild serves the whole range.
    _msgData.insert(_msgData.end(), messages.begin(), messages.end());
    UpdateUnlessBulk();
}

// Rebuilds even during a bulk, so no row outlives its line.
void PmMsgFiller::Clear() {
    _msgData.clear();
    listRect->RebuildContent(this);
}

void PmMsgFiller::EndBulkMessage() {
    isBulkMessage = false;
    UpdateScrollRect();
}

void PmMsgFiller::UpdateUnlessBulk() {
    if (!isBulkMessage) UpdateScrollRect();
}

void PmMsgFiller::UpdateScrollRect() {
    listRect->RebuildContent(this);
}

Engine::SceneObject* PmMsgFiller::GetListItem(int index, int, Engine::SceneObject* obj) {
    if (!obj) {
        obj = &textTemplate->GetObject().Clone(&listRect->content->GetObject());
        obj->SetActive(true);
    }
    // Row 0 is the newest: of three lines it shows _msgData[2].
    obj->Get<Engine::Text>()->SetText(_msgData[_msgData.size() - 1 - std::size_t(index)]);
    return obj;
}
