/*
 * Reports which toggle of the list turns on and moves that one behind its siblings in the order.
 */
#include "ui/toggles/ToggleGroupWithLastSibling.h"

#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(ToggleGroupWithLastSibling);

void ToggleGroupWithLastSibling::InitToggleData(int idx, Engine::Callback<void(int)> onToggle) {
    HOTFIX(InitToggleData, idx, onToggle);
    _onToggleCallBack = std::move(onToggle);
    for (int i = 0; i < int(ToggleList.Size()); ++i) {
        Engine::Toggle* const toggle = ToggleList[std::size_t(i)];
        if (!toggle) continue;
        // Without this, a second call would leave two listeners on each toggle and report each
        // choice twice.
        toggle->onValueChanged.RemoveOwnedBy(this);
        if (i == idx) {
            toggle->SetOn(true);
            toggle->GetTransform().SetAsFirstSibling();
        }
        // Added after SetOn, so the callback does not hear of the initial choice. The index is the
        // place in ToggleList, which moving siblings does not change.
        toggle->onValueChanged.Add(this, [this, i](bool isOn) {
            if (isOn) OnToggleActive(i);
        });
    }
}

void ToggleGroupWithLastSibling::OnToggleActive(int idx) {
    HOTFIX(OnToggleActive, idx);
    if (Engine::Toggle* const toggle = ToggleList[std::size_t(idx)]) toggle->GetTransform().SetAsLastSibling();
    _onToggleCallBack(idx);
}

void ToggleGroupWithLastSibling::Switch() {
    HOTFIX(Switch);
    GetObject().SetActive(!GetObject().IsActiveSelf());
}
