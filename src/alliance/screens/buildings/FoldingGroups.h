#pragma once

#include <algorithm>
#include <utility>
#include <vector>

#include "ui/lists/RecordRows.h"

/// Adds entries to what a list will show next, in rows of several cells. The row's class has its cells in `items`;
/// those past the last entry are hidden.
template <class Row, class Entry, class SetCell>
void AddCells(RecordRows& rows, Row& row, const std::vector<Entry>& entries, SetCell setCell) {
    std::vector<std::vector<Entry>> lines;
    for (std::size_t index = 0; index < entries.size(); ++index) {
        if (index % row.items.Size() == 0) lines.emplace_back();
        lines.back().push_back(entries[index]);
    }
    rows.Add(row, lines, [setCell](Row& shown, const std::vector<Entry>& line) {
        for (std::size_t cell = 0; cell < shown.items.Size(); ++cell) {
            shown.items[cell]->GetObject().SetActive(cell < line.size());
            if (cell < line.size()) setCell(*shown.items[cell], line[cell]);
        }
    });
}

/// Adds a group: its title and, while it is unfolded, its entries.
template <class Title, class SetTitle, class Row, class Entry, class SetCell>
void AddFoldingGroup(RecordRows& rows, Title& title, SetTitle setTitle, Row& row, bool isShown,
                     const std::vector<Entry>& entries, SetCell setCell) {
    rows.Add(title, std::move(setTitle));
    if (isShown) AddCells(rows, row, entries, std::move(setCell));
}
