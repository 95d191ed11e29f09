/*
 * Keeps the windows to return to in a vector whose back is the top of the stack. Entries hold
 * name, data and order, not the window itself.
 */
#include "ui/windows/UIBacktrackModule.h"

#include <algorithm>

#include "ui/windows/UIRootHandler.h"
#include "ui/windows/UISetting.h"

namespace Utility::UI {

void UIBacktrackModule::AddBacktrackList(const UISetting& setting) {
    // A destroyed window has no data left to read, so nothing is pushed for it.
    if (const UIRootHandler* const window = setting.RootHandle())
        _UIBacktrackStack.push_back({setting.Name, window->InitData(), setting.Canvas->sortingOrder});
}

bool UIBacktrackModule::GetBackTrackUI(UIData& data) {
    if (_UIBacktrackStack.empty()) {
        data = {};
        return false;
    }
    data = std::move(_UIBacktrackStack.back());
    _UIBacktrackStack.pop_back();
    return true;
}

const UIData* UIBacktrackModule::Find(UIName name) const {
    // Searching from the back finds the newest entry: with A, B, A on the stack, A gives the
    // third. The pointer holds only until the stack changes.
    const auto last = std::ranges::find(_UIBacktrackStack.rbegin(), _UIBacktrackStack.rend(), name, &UIData::Name);
    return last == _UIBacktrackStack.rend() ? nullptr : &*last;
}

void UIBacktrackModule::RemoveBacktrack(UIName name) {
    std::erase_if(_UIBacktrackStack, [name](const UIData& entry) { return entry.Name == name; });
}

}  // namespace Utility::UI
