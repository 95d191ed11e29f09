/*
 * Gathers the records of a running battle and shows them in a list that a button opens and closes.
 * An event only adds to the logs and sets _hasNews; the list itself is renewed in OnFrame, at most
 * once a frame and only while it is open, however many records came in.
 */
#include "tools/simulator/launch/SimulatorContentFilter.h"

#include "battle/samples/SimulatorLogEvent.h"
#include "engine/template/Operations.h"

namespace SimulateEditor {

ENGINE_COMPONENT(SimulatorContentFilter);
ENGINE_OPERATION(SimulatorContentFilter, OnLogWindowShow);

void SimulatorContentFilter::OnStart() {
    rootSceneObject->SetActive(false);
    RegisterListener(&SimulatorContentFilter::OnReceieveLogEvent);
}

void SimulatorContentFilter::OnReceieveLogEvent(const SimulatorLogEvent& event) {
    if (event.usedLog->type == GameLogic::Simulator::EventType::Move) return;
    logs.emplace_back(event.frameCount, event.eventName, *event.usedLog);
    _hasNews = true;
}

void SimulatorContentFilter::OnLogWindowShow() {
    rootSceneObject->SetActive(!rootSceneObject->IsActiveSelf());
    // Set even if no record has come, so that a list just opened is refreshed.
    _hasNews = true;
}

void SimulatorContentFilter::OnFrame() {
    if (!_hasNews || !rootSceneObject->IsActiveSelf()) return;
    constexpr int inSight = 6;
    // A list that is only starting does not jump yet.
    _hasNews = !usedScrollRect->Initialize();
    usedScrollRect->RefreshContent();
    // Up to six records the list stays where it is; with seven it goes to the last, index 6.
    if (GetItemCount() > inSight) usedScrollRect->GoToListItem(GetItemCount() - 1);
}

Engine::SceneObject* SimulatorContentFilter::GetListItem(int index, int, Engine::SceneObject* obj) {
    // The list may hand over a row to be filled again; the template is cloned only if it has none.
    if (!obj) obj = &usedTemplate->GetObject().Clone(&usedScrollRect->content->GetObject());
    obj->Get<SimulatorLogView>()->InitView(logs[std::size_t(index)]);
    return obj;
}

}  // namespace SimulateEditor
