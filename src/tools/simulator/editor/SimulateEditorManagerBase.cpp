/*
 * Keeps one row for each number and decides which rows are visible. Initialize sets the range,
 * shows the count, refreshes the rows and clears the selection. A count chosen in the dropdown
 * goes to the subclass first and then to HideContentItem. Rows are made once and reused, so a
 * smaller range hides the surplus ones instead of destroying them.
 */
#include "tools/simulator/editor/SimulateEditorManagerBase.h"

#include "ui/switches/SceneObjectExtensionMethods.h"

namespace SimulateEditor {

ENGINE_COMPONENT(SimulateEditorManagerBase);

void SimulateEditorManagerBase::Initialize(int minCount, int maxCount, int nowCount, CountChanged onCountChanged,
                                           std::function<void()> onDefault) {
    if (!std::exchange(Initialized, true)) {
        _onCountChanged = std::move(onCountChanged);
        DefaultButton->onClick.Clear();
        DefaultButton->onClick.Add(this, [this, reset = std::move(onDefault)] {
            if (reset) reset();
            // The data is reset first, then every row reads it; the virtual Refresh comes last, so
            // a subclass can update its panels too.
            RefreshContentItem();
            Refresh();
        });
    }
    // The range starts as 0 to -1, which is empty, so the first real range makes the rows.
    if (minCount != _minCount || maxCount != _maxCount) SetRange(minCount, maxCount);
    // A count that the list does not offer stays in the data until the designer chooses another.
    _isShowingCount = true;
    // Options count from 0: in a range from 1 to 100, a count of 5 is option 4, and the callback
    // in SetRange adds the 1 again.
    _counts.Show(nowCount - minCount, std::to_string(nowCount));
    _isShowingCount = false;
    RefreshContentItem();
    HideContentItem(nowCount);
    SelectToggleGroup->TurnAllOff();
    // While the list is hidden, its toggles are in no group.
    for (const auto& [id, item] : _uiDict) item->SelectToggle->SetOn(false);
}

void SimulateEditorManagerBase::SetRange(int minCount, int maxCount) {
    _minCount = minCount;
    _maxCount = maxCount;
    std::vector<std::string> counts;
    for (int id = minCount; id <= maxCount; ++id) {
        counts.push_back(std::to_string(id));
        if (!_uiDict.contains(id)) CreateContentItem(id);
    }
    _counts.Offer(*CountDropdown, this, counts, [this](int option) {
        // Showing the stored count must not write it back as if the designer had chosen it.
        if (_isShowingCount) return;
        if (_onCountChanged) _onCountChanged(option + _minCount);
        HideContentItem(option + _minCount);
    });
}

void SimulateEditorManagerBase::CreateContentItem(int id) {
    const Engine::SceneObject& original = ListItemBase->GetObject();
    Engine::SceneObject& row = original.Clone(original.Parent());
    row.SetActive(true);
    auto& item = *row.Get<SimulateEditorContentBase>();
    // Entered before InitItem, so that FindItem already finds the row while it is being bound.
    _uiDict.emplace(id, item);
    InitItem(id, item);
}

SimulateEditorContentBase* SimulateEditorManagerBase::FindItem(int id) const {
    const auto found = _uiDict.find(id);
    return found == _uiDict.end() ? nullptr : found->second.Get();
}

void SimulateEditorManagerBase::HideContentItem(int count) {
    for (const auto& [id, item] : _uiDict) {
        // The limit also hides rows left over from a larger range: with a count of 120 and a
        // maximum of 100, row 101 stays hidden.
        const bool isUsed = id <= std::min(count, _maxCount);
        // Switched off before it is hidden, so that no invisible row remains selected and Refresh
        // does not pick it.
        if (!isUsed && item->IsSelect()) item->SelectToggle->SetOn(false);
        SceneObjectExtensionMethods::SetActiveSafe(&item->GetObject(), isUsed);
    }
}

void SimulateEditorManagerBase::Refresh() {
    for (const auto& [id, item] : _uiDict)
        if (item->IsSelect()) return RefreshItem(id, *item);
}

void SimulateEditorManagerBase::RefreshContentItem() {
    for (const auto& [id, item] : _uiDict)
        if (id <= _maxCount) RefreshItem(id, *item);
}

}  // namespace SimulateEditor
