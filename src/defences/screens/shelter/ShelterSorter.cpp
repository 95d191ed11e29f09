/*
 * Sorts stacks and plain ship ids by one shared key, so both lists come out in the same order. The
 * sort is stable, so ships with equal level and weight keep the order they had.
 */
#include "defences/screens/shelter/ShelterSorter.h"

#include <algorithm>
#include <array>

#include "engine/script/Hotfix.h"
#include "ships/ShipSetInfo.h"
#include "tables/RowGroups.h"

namespace {

/// By EShipType, from 1.
constexpr std::array ShipWeight{2, 3, 1, 4};

/// The smaller comes first.
std::pair<int, int> PlaceInShelterOrder(int sortOrder, int type, int level) {
    const int weight = type >= 1 && type <= int(ShipWeight.size()) ? ShipWeight[std::size_t(type - 1)] : 0;
    // Both parts are negated because the smaller pair comes first. With order 1 and level 5, type
    // 2 gives {-5, -3} and precedes type 1 with {-5, -2}. The sort order turns only the level
    // around; a type outside the table weighs 0 and comes last within its level.
    return {-sortOrder * level, -weight};
}

}  // namespace

void ShelterSorter::Sort(int sortOrder, std::vector<std::shared_ptr<ShipSetInfo>>& ships) {
    HOTFIX_STATIC(ShelterSorter, Sort, sortOrder, ships);
    std::ranges::stable_sort(ships, {}, [sortOrder](const auto& stack) {
        return PlaceInShelterOrder(sortOrder, int(stack->Type), stack->Level);
    });
}

void ShelterSorter::Sort(int sortOrder, std::vector<int>& shipIds) {
    HOTFIX_STATIC(ShelterSorter, Sort, sortOrder, shipIds);
    std::ranges::stable_sort(shipIds, {}, [sortOrder](int id) {
        return PlaceInShelterOrder(sortOrder, TableManager::OwnerOf(id), TableManager::LevelOf(id));
    });
}
