#pragma once

#include <deque>
#include <map>
#include <optional>
#include <vector>

#include "tables/Table.h"

namespace TableManager {

/// Rows in table order. A list that was handed out stays good for ever and never changes: an index that is built anew
/// hands out another one where the rows differ.
template <class Row>
using RowList = const std::vector<const Row*>*;

/// The rows of a table by a group that they belong to, built anew in the table's OnReload.
template <class Row, class Group = int>
class RowGroups {
public:
    /// Null for an unknown group. A group whose rows were all left out has an empty list.
    RowList<Row> Find(const Group& group) const {
        const auto found = _groups.find(group);
        return found == _groups.end() ? nullptr : found->second;
    }
    int Count() const { return int(_groups.size()); }

    /// `groupOf` answers the group of a row, or nothing for a row without one, and `isListed` whether the row stands in
    /// the group's list.
    template <class GroupOf, class IsListed>
    void Rebuild(const Rows<Row>& rows, const GroupOf& groupOf, const IsListed& isListed) {
        std::map<Group, std::vector<const Row*>> lists;
        for (const Row& row : rows) {
            const std::optional<Group> group = groupOf(row);
            if (!group) continue;
            std::vector<const Row*>& list = lists[*group];
            if (isListed(row)) list.push_back(&row);
        }
        std::map<Group, RowList<Row>> groups;
        for (auto& [group, list] : lists) {
            const RowList<Row> known = Find(group);
            groups[group] = known && *known == list ? known : &_lists.emplace_back(std::move(list));
        }
        _groups = std::move(groups);
    }
    template <class GroupOf>
    void Rebuild(const Rows<Row>& rows, const GroupOf& groupOf) {
        Rebuild(rows, groupOf, [](const Row&) { return true; });
    }

private:
    std::map<Group, RowList<Row>> _groups;
    std::deque<std::vector<const Row*>> _lists;  ///< all that were ever handed out
};

/// The owner of a row whose id is the owner's id × 100 + a running number.
constexpr int OwnerOf(int id) {
    return id / 100;
}
/// That number, in many tables a level.
constexpr int LevelOf(int id) {
    return id % 100;
}

/// Whether an owner has such rows; their running numbers begin at 1.
template <class Settings>
bool HasRowsOf(int owner) {
    return Settings::Has(owner * 100 + 1);
}

}  // namespace TableManager
