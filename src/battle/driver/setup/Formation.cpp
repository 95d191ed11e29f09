/*
 * Places one side's ships in the caller's five rows. LayOutFormation clears the rows and runs
 * three steps in a fixed order: all kinds but destroyers are packed eight to a row, the excess
 * that piles up in the last row is spread, and destroyers are dealt into the places still free.
 * TypeToValue takes its ranks from the same order of kinds.
 */
#include "battle/driver/setup/Formation.h"

#include <algorithm>
#include <stdexcept>

namespace GameLogic {

namespace {

constexpr std::size_t PackedRowLength = 8;
constexpr std::size_t FullRowLength = 10;
constexpr std::size_t LastFormationRow = ONE_SIDE_MAX_ROW - 1;

void PackHeavyShips(std::span<const UnitType> ships, FormationRows& rows) {
    std::size_t row = 0;
    for (const UnitType kind : FormationOrder) {
        const auto count = std::ranges::count(ships, kind);
        if (kind == UnitType::Destroyer || count == 0) continue;
        // Only the last row can already be occupied here, because the row number stops there. A
        // later kind then goes in front of the ships it finds.
        bool front = !rows[row].empty();
        for (int i = 0; i < count; ++i) {
            if (rows[row].size() >= PackedRowLength) {
                row = std::min(row + 1, LastFormationRow);
                front = false;
            }
            const bool atFront = front || rows[row].size() >= PackedRowLength;
            rows[row].insert(atFront ? rows[row].begin() : rows[row].end(), kind);
        }
        row = std::min(row + 1, LastFormationRow);
    }
}

/// What the last row could not take goes to the front, and from there back until no row is longer than a full one.
void SpreadSurplus(FormationRows& rows) {
    for (std::size_t row = LastFormationRow; row > 0; --row)
        while (rows[row].size() > PackedRowLength) {
            rows[row - 1].insert(rows[row - 1].begin(), rows[row].back());
            rows[row].pop_back();
        }
    // With 45 battleships, packing leaves 8, 8, 8, 8, 13. The loop above makes that 13, 8, 8, 8, 8
    // and this one 10, 10, 9, 8, 8. The limit of 50 ships keeps row + 1 inside the array.
    for (std::size_t row = 0; rows[row].size() > FullRowLength; ++row) {
        rows[row + 1].insert(rows[row + 1].end(), rows[row].begin() + FullRowLength, rows[row].end());
        rows[row].resize(FullRowLength);
    }
}

/// Two a row and visit: first beside the other ships, and only when those rows are full into empty ones.
void DealDestroyers(std::ptrdiff_t count, FormationRows& rows) {
    const auto isFull = [](const std::vector<UnitType>& row) { return row.size() >= FullRowLength; };
    bool usesEmptyRows = false;
    for (std::size_t row = 0; count > 0; row = (row + 1) % rows.size()) {
        if (!usesEmptyRows && rows[row].empty()) {
            // With 3 battleships and 9 destroyers, seven destroyers fill row 0 before two open row
            // 1.
            usesEmptyRows = std::all_of(rows.begin(), rows.begin() + row, isFull);
            if (!usesEmptyRows) continue;
        }
        for (int dealt = 0; dealt < 2 && count > 0 && !isFull(rows[row]); ++dealt, --count)
            rows[row].push_back(UnitType::Destroyer);
    }
}

}  // namespace

int TypeToValue(UnitType type) {
    const auto found = std::ranges::find(FormationOrder, type);
    return found == FormationOrder.end() ? 0 : int(found - FormationOrder.begin()) + 1;
}

void LayOutFormation(std::span<const UnitType> ships, FormationRows& rows) {
    // Kinds that get no place count too.
    if (ships.size() > ONE_SIDE_MAX_ROW * FullRowLength) throw std::length_error("A formation has only 50 places");
    for (std::vector<UnitType>& row : rows) row.clear();
    PackHeavyShips(ships, rows);
    SpreadSurplus(rows);
    DealDestroyers(std::ranges::count(ships, UnitType::Destroyer), rows);
}

}  // namespace GameLogic
