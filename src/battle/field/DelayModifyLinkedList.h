#pragma once

#include <span>

#include "battle/field/HeldList.h"

namespace GameLogic {

namespace Detail {
void WarnOfRepeatedItem();
}

/// The list that is stepped. Additions and removals wait for Update, so a walk is never disturbed, and every item that
/// it meets is held until then.
template <class T>
class DelayModifyLinkedList {
public:
    explicit DelayModifyLinkedList(MemorySource memory)
        : _allAddItems(memory), _allRemoveItems(memory), _allItems(memory) {}

    void Add(T* item) { _allAddItems.emplace_back(item); }
    void Remove(T* item) { _allRemoveItems.emplace_back(item); }

    /// Removals come first. So an item that was added and removed since the last call is in the list, and one that is
    /// added while it is there is in it twice.
    void Update() {
        for (const Handle<T>& item : _allRemoveItems) _allItems.Remove(item.Get());
        _allRemoveItems.clear();
        _allItems.Sync();
        for (Handle<T>& item : _allAddItems)
            if (!_allItems.Add(std::move(item))) Detail::WarnOfRepeatedItem();
        _allAddItems.clear();
    }

    /// The pending changes too.
    void Clear() {
        _allAddItems.clear();
        _allRemoveItems.clear();
        _allItems.Clear();
    }

    // As of the last Update.
    int Count() const { return int(_allItems.Count()); }
    std::span<const Handle<T>> Items() const { return _allItems.Items(); }

    /// Visits the items in order. A visit that clears the list ends the walk.
    template <class Visit>
    void ForEach(Visit visit) const {
        for (std::size_t place = 0; place < Items().size(); ++place) visit(*Items()[place]);
    }

private:
    BattleList<Handle<T>> _allAddItems;
    BattleList<Handle<T>> _allRemoveItems;
    HeldList<T> _allItems;
};

}  // namespace GameLogic
