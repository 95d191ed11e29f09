#pragma once

#include <map>
#include <optional>
#include <utility>
#include <vector>

/// Counts the entries of several groups through, one group after the other. Groups without entries take no number.
template <class T>
class EnumOrder {
public:
    explicit EnumOrder(std::vector<T> order) : _orderArray(std::move(order)) {}

    /// The entries of all groups.
    int Count() const { return _count; }
    void UpdateCount(T e, int count) {
        int& known = _enumCountDict[e];
        _count += count - known;
        known = count;
    }

    struct Place {
        T group;
        int index;  ///< within the group
        friend bool operator==(const Place&, const Place&) = default;
    };
    /// Nothing outside the count.
    std::optional<Place> GetEnumByIndex(int index) const {
        if (index < 0) return {};
        for (const T& group : _orderArray) {
            const int count = CountOf(group);
            if (index < count) return Place{group, index};
            index -= count;
        }
        return {};
    }
    /// The number of the group's first entry; -1 when it has none.
    int GetIndexByEnum(T e) const {
        int index = 0;
        for (const T& group : _orderArray) {
            const int count = CountOf(group);
            if (group == e) return count == 0 ? -1 : index;
            index += count;
        }
        return -1;
    }

private:
    int CountOf(const T& group) const {
        const auto found = _enumCountDict.find(group);
        return found == _enumCountDict.end() ? 0 : found->second;
    }

    const std::vector<T> _orderArray;
    std::map<T, int> _enumCountDict;
    int _count = 0;
};
