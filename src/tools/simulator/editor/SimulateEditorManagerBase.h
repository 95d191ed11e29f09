#pragma once

#include <functional>
#include <map>

#include "engine/template/Field.h"
#include "engine/ui/Button.h"
#include "engine/ui/Dropdown.h"
#include "tools/simulator/editor/ChoiceList.h"
#include "tools/simulator/editor/SimulateEditorContentBase.h"

namespace SimulateEditor {

/// A list of numbered rows, of which at most one is selected. The designer chooses how many of them are in use; the
/// others are hidden and keep their data.
///
/// Widgets that code sets tell of it like those that the designer uses. So a subclass stores its new data before it
/// calls Initialize, and a row its new values before it shows them: what is reported then is what is there already.
class SimulateEditorManagerBase : public Engine::Component {
public:
    Engine::Field<SimulateEditorContentBase> ListItemBase{this, "ListItemBase"};  ///< the rows are its copies
    Engine::Field<Engine::Dropdown> CountDropdown{this, "CountDropdown"};
    Engine::Field<Engine::Button> DefaultButton{this, "DefaultButton"};
    Engine::Field<Engine::ToggleGroup> SelectToggleGroup{this, "SelectToggleGroup"};

    bool Initialized = false;

    using CountChanged = std::function<void(int count)>;
    /// Shows the rows for the subclass's present data, none of them selected. The two functions are those of the first
    /// call, since they find the data through the subclass; the numbers may change with each call.
    void Initialize(int minCount, int maxCount, int nowCount, CountChanged onCountChanged,
                    std::function<void()> onDefault);
    /// Shows the selected row anew.
    virtual void Refresh();
    /// All rows that the present data can have, hidden ones included.
    void RefreshContentItem();
    /// Shows the rows up to this one.
    void HideContentItem(int count);

protected:
    /// Binds a new row.
    virtual void InitItem([[maybe_unused]] int id, [[maybe_unused]] SimulateEditorContentBase& uiBase) {}
    /// Shows the data of this number in its row.
    virtual void RefreshItem([[maybe_unused]] int id, [[maybe_unused]] SimulateEditorContentBase& uiBase) {}

    /// Null for a number that has none.
    SimulateEditorContentBase* FindItem(int id) const;

private:
    void CreateContentItem(int id);
    /// Offers these counts and makes the rows that they still need.
    void SetRange(int minCount, int maxCount);

    std::map<int, Engine::Ref<SimulateEditorContentBase>> _uiDict;
    ChoiceList _counts;
    CountChanged _onCountChanged;
    int _minCount = 0, _maxCount = -1;
    bool _isShowingCount = false;
};

}  // namespace SimulateEditor
