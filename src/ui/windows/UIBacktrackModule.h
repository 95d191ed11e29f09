#pragma once

#include <vector>

#include "ui/windows/UIData.h"

namespace Utility::UI {

class UISetting;

/// The back stack: windows that gave way to others and come back after them. A window may be on it more than once.
class UIBacktrackModule {
public:
    /// Puts the window on top, with the data that it shows now and the order that it has.
    void AddBacktrackList(const UISetting& setting);
    /// Takes the top one off. False when there is none.
    bool GetBackTrackUI(UIData& data);
    bool IsInBackTrackList(UIName name) const { return Find(name) != nullptr; }
    /// The one that comes back first; null without any.
    const UIData* Find(UIName name) const;
    void RemoveBacktrack(UIName name);
    void Clear() { _UIBacktrackStack.clear(); }

private:
    std::vector<UIData> _UIBacktrackStack;
};

}  // namespace Utility::UI
