#pragma once

#include <algorithm>
#include <cstdint>
#include <span>

#include "battle/memory/Pooled.h"

namespace GameLogic {

/// What the two lists of units share: a flat array of held items in the order of their addition, from which an item is
/// removed without a search. A removal leaves a gap until Sync.
template <class T>
class HeldList {
public:
    explicit HeldList(MemorySource memory) : _items(memory), _tickets(memory), _ticketOf(memory) {}

    std::size_t Count() const { return _items.size() - _gaps; }
    bool Contains(const T* item) const { return _ticketOf.contains(item); }
    /// Null at the gaps.
    std::span<const Handle<T>> Items() const { return _items; }

    /// False for an item that was there: it is listed twice then, and Remove knows only its first entry.
    bool Add(Handle<T> item) {
        const bool isNew = _ticketOf.try_emplace(item.Get(), _nextTicket).second;
        _tickets.push_back(_nextTicket++);
        _items.push_back(std::move(item));
        return isNew;
    }

    bool Remove(const T* item) {
        const std::ptrdiff_t place = PlaceOf(item);
        if (place < 0) return false;
        _ticketOf.erase(item);
        const Handle<T> removed = std::move(_items[place]);
        if (place + 1 < std::ssize(_items)) {
            ++_gaps;
        } else {
            _items.pop_back();
            _tickets.pop_back();
        }
        return true;
    }

    /// Among the Items, or -1.
    std::ptrdiff_t PlaceOf(const T* item) const {
        const auto found = _ticketOf.find(item);
        return found == _ticketOf.end() ? -1 : std::ranges::lower_bound(_tickets, found->second) - _tickets.begin();
    }

    /// Closes the gaps.
    void Sync() {
        if (_gaps == 0) return;
        std::size_t kept = 0;
        for (std::size_t place = 0; place < _items.size(); ++place) {
            if (!_items[place]) continue;
            _tickets[kept] = _tickets[place];
            _items[kept++] = std::move(_items[place]);
        }
        _items.resize(kept);
        _tickets.resize(kept);
        _gaps = 0;
    }

    void Clear() {
        _ticketOf.clear();
        _tickets.clear();
        _gaps = 0;
        _items.clear();
    }

private:
    BattleList<Handle<T>> _items;
    BattleList<std::uint64_t> _tickets;  ///< of the items, ascending
    BattleMap<const T*, std::uint64_t> _ticketOf;
    std::uint64_t _nextTicket = 0;
    std::size_t _gaps = 0;
};

}  // namespace GameLogic
