#pragma once

#include <functional>
#include <span>
#include <string>

#include "engine/ui/Dropdown.h"

namespace SimulateEditor {

/// What a drop-down list offers. A value that designers cannot choose, such as one of a saved set-up, stands at the end
/// of the list while it is shown.
class ChoiceList {
public:
    /// Tells of each choice with its place, in place of everybody who listened before.
    void Offer(Engine::Dropdown& list, const Engine::Tracked* owner, std::span<const std::string> names,
               std::function<void(int)> onChosen);
    /// Selects the choice at this place, of which the list tells if it is another one. Where there is none, the list
    /// shows the other text, and tells nobody.
    void Show(std::ptrdiff_t place, const std::string& other);
    /// The list is empty until it gets something to offer again.
    void Clear();

private:
    void DropOther();

    Engine::Ref<Engine::Dropdown> _list;
    std::size_t _count = 0;
};

/// Where the id stands in the list, or -1.
std::ptrdiff_t PlaceOf(std::span<const int> ids, int id);
/// By the lists of names and ids that belong together. What they lack is called by its id.
std::string NameOf(std::span<const std::string> names, std::span<const int> ids, int id);

}  // namespace SimulateEditor
