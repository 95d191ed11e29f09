/*
 * Manages a drop-down list of real choices, with at most one foreign entry behind them. `_count`
 * counts only the real ones, so it is also the place of the foreign entry: with 3 choices that is
 * 3.
 */
#include "tools/simulator/editor/ChoiceList.h"

#include <algorithm>
#include <vector>

namespace SimulateEditor {

void ChoiceList::Offer(Engine::Dropdown& list, const Engine::Tracked* owner, std::span<const std::string> names,
                       std::function<void(int)> onChosen) {
    _list = &list;
    _count = names.size();
    list.ClearOptions();
    list.AddOptions(names);
    list.onValueChanged.Clear();
    list.onValueChanged.Add(owner, [this, onChosen = std::move(onChosen)](int place) {
        // The foreign entry goes first, so onChosen finds only real choices. The listener holds
        // `this`, so the object must not move or die before it.
        DropOther();
        onChosen(place);
    });
}

void ChoiceList::Show(std::ptrdiff_t place, const std::string& other) {
    if (!_list) return;
    // Read before DropOther, which leaves the list at 0 in this case; setting 0 again would tell
    // nobody.
    const bool wasOther = _list->Value() >= int(_count);
    DropOther();
    if (place >= 0 && place < std::ptrdiff_t(_count)) {
        // In between the list stands at its first choice.
        if (wasOther && place == 0) return _list->onValueChanged.Raise(0);
        return _list->SetValue(int(place));
    }
    // Listeners are set aside, as ours would drop the entry just added.
    auto listeners = _list->onValueChanged.ExchangeReceivers();
    _list->AddOption(other);
    _list->SetValue(int(_count));
    _list->onValueChanged.ExchangeReceivers(std::move(listeners));
}

void ChoiceList::Clear() {
    if (_list) _list->ClearOptions();
    _count = 0;
}

void ChoiceList::DropOther() {
    if (_list->Options().Size() <= _count) return;
    std::vector<std::string> names;
    for (std::size_t i = 0; i < _count; ++i) names.push_back(_list->Options()[i]->text);
    const int shown = _list->Value();
    auto listeners = _list->onValueChanged.ExchangeReceivers();
    _list->ClearOptions();
    _list->AddOptions(names);
    // Puts a real choice back without telling anybody.
    if (shown < int(_count)) _list->SetValue(shown);
    _list->onValueChanged.ExchangeReceivers(std::move(listeners));
}

std::ptrdiff_t PlaceOf(std::span<const int> ids, int id) {
    // In the ids 0, 12, 15 the place of 15 is 2; 99 gives -1, and NameOf returns "99".
    const auto found = std::ranges::find(ids, id);
    return found == ids.end() ? -1 : found - ids.begin();
}

std::string NameOf(std::span<const std::string> names, std::span<const int> ids, int id) {
    const std::ptrdiff_t place = PlaceOf(ids, id);
    return place < 0 ? std::to_string(id) : names[std::size_t(place)];
}

}  // namespace SimulateEditor
