/*
 * Passes on the index of each toggle in the row that turns on. OnCreated does the subscribing, so
 * InitToggleData is heard only when it runs after that. isInitFinish tells the choice made by
 * code, which is silent, from later ones, which play a sound.
 */
#include "ui/toggles/CommonToggleView.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(CommonToggleView);

void CommonToggleView::OnCreated() {
    HOTFIX(OnCreated);
    for (int idx = 0; idx < int(usedToggles.Size()); ++idx) {
        Engine::Toggle* const toggle = usedToggles[std::size_t(idx)];
        if (!toggle) continue;
        // A toggle that has a group of its own keeps it; the others share the one on this object.
        if (!toggle->Group()) toggle->SetGroup(Get<Engine::ToggleGroup>());
        toggle->onValueChanged.Add(this, [this, idx](bool isOn) {
            if (isOn) OnToggleChange(idx);
        });
    }
}

void CommonToggleView::InitToggleData(int idx) {
    HOTFIX(InitToggleData, idx);
    if (usedToggles.Empty()) return;
    // With three toggles, 3 and -1 both become 0. The empty list has been turned away above, so
    // index 0 exists.
    if (idx < 0 || idx >= int(usedToggles.Size())) idx = 0;
    isInitFinish = false;
    for (int other = 0; other < int(usedToggles.Size()); ++other)
        if (Engine::Toggle* const toggle = usedToggles[std::size_t(other)]; toggle && other != idx)
            toggle->SetOn(false);
    if (Engine::Toggle* const toggle = usedToggles[std::size_t(idx)]) toggle->SetOn(true);
    isInitFinish = true;
}

void CommonToggleView::OnToggleChange(int idx) {
    HOTFIX(OnToggleChange, idx);
    onToggleChange(idx);
    if (isInitFinish && audioPlayer) audioPlayer->PlayAudioSingle();
}

void CommonToggleView::SetToggleActive(int idx, bool active) {
    HOTFIX(SetToggleActive, idx, active);
    if (idx < 0 || idx >= int(usedToggles.Size())) return;
    if (Engine::Toggle* const toggle = usedToggles[std::size_t(idx)]) toggle->GetObject().SetActive(active);
}

void CommonToggleView::Switch() {
    HOTFIX(Switch);
    GetObject().SetActive(!GetObject().IsActiveSelf());
}
