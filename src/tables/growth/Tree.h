#pragma once

#include <string>
#include <vector>

#include "core/types/OrderedMap.h"
#include "tables/RowReference.h"

/// What the tree of researches and the tree of talents share. Both stand on a grid: the cells, called locations, count
/// from 1, row by row; rows and columns count from 0.
namespace TableManager {

class IconResourcesSetting;

struct TreeCell {
    TreeCell(int location, int columns)
        : location(location), columns(columns), row((location - 1) / columns), column((location - 1) % columns) {}
    int location, columns;  ///< columns of the whole grid
    int row, column;
};

/// Rows of a table by row and column of the grid.
template <class Row>
using TreeRows = Core::OrderedMap<int, Core::OrderedMap<int, const Row*>>;

/// The lines between the members of a tree and the members that they require, their parents.
class TreeLines {
public:
    struct Member {
        int id;
        TreeCell cell;
    };
    /// Column of a member to the columns of those that it is joined with, in the row above or below.
    using Joined = Core::OrderedMap<int, std::vector<int>>;
    /// The locations that a line crosses, by the child that it leads to.
    using Crossed = Core::OrderedMap<int, std::vector<int>>;
    struct Group {
        Crossed horizontal, vertical;
        /// By parent, the locations of the children at the other end of a vertical line, counted from 0.
        Core::OrderedMap<int, std::vector<int>> verticalChildren;
    };

    /// Joins the two by a line, if they stand where one can be drawn. It belongs to the child's group. Of several
    /// horizontal or several vertical lines to one child only the first is kept.
    void Add(int group, const Member& parent, const Member& child);

    Core::OrderedMap<int, Joined> parents, children;  ///< by id
    Core::OrderedMap<int, Group> groups;

private:
    static bool AddLine(Crossed& lines, const Member& parent, const Member& child, int step);
};

/// Ship type to the ids of the researches or talents whose first level makes such ships stronger in battle.
using ShipRelation = Core::OrderedMap<int, std::vector<int>>;

/// The path of the picture that a row names.
class TreeIcon {
public:
    std::string Path(int iconResources) const;

private:
    RowReference<IconResourcesSetting> _icon;
};

}  // namespace TableManager
