#pragma once

#include <memory>
#include <vector>

class ShipSetInfo;

/// Orders ships by level, the highest first with order 1 and the lowest first with -1. Within a level battleships,
/// destroyers, submarines, carriers and all others follow each other, whatever the order.
struct ShelterSorter {
    static void Sort(int sortOrder, std::vector<std::shared_ptr<ShipSetInfo>>& ships);
    static void Sort(int sortOrder, std::vector<int>& shipIds);
};
