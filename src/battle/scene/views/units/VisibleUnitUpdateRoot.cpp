/*
 * Calls the registered views twice a frame, first OnUpdate and then OnLateUpdate with the same
 * time step.
 */
#include "battle/scene/views/units/VisibleUnitUpdateRoot.h"

#include <algorithm>

#include "battle/scene/views/units/BaseVisibleUnit.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(VisibleUnitUpdateRoot);

void VisibleUnitUpdateRoot::RegisterUpdate(BaseVisibleUnit& view) {
    HOTFIX(RegisterUpdate, view);
    _registedDatas.push_back(&view);
}

void VisibleUnitUpdateRoot::UnRegisterUpdate(BaseVisibleUnit& view) {
    HOTFIX(UnRegisterUpdate, view);
    const auto found = std::find(_registedDatas.rbegin(), _registedDatas.rend(), &view);
    // Emptied, not erased: a view may leave during the walk, and the other indices must hold.
    if (found != _registedDatas.rend()) *found = nullptr;
}

template <class Step>
void VisibleUnitUpdateRoot::ForEach(Step step) {
    // Goes backwards by index, so the list may grow during the walk, and views added meanwhile are
    // not visited in it.
    for (std::size_t i = _registedDatas.size(); i-- > 0;)
        if (BaseVisibleUnit* const view = _registedDatas[i])
            GetRuntime().Guard("VisibleUnitUpdateRoot", [&] { step(*view); });
}

void VisibleUnitUpdateRoot::OnFrame() {
    HOTFIX(OnFrame);
    // The gaps are closed here, before the walk starts.
    std::erase(_registedDatas, nullptr);
    _dt = GetRuntime().Time().delta;
    ForEach([this](BaseVisibleUnit& view) { view.OnUpdate(_dt); });
}

void VisibleUnitUpdateRoot::OnLateFrame() {
    HOTFIX(OnLateFrame);
    ForEach([this](BaseVisibleUnit& view) { view.OnLateUpdate(_dt); });
}
