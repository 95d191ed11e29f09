#pragma once

#include <string>
#include <vector>

namespace TableManager {
class TableBase;
}

/// What is wrong in the text of a table's file although the game takes it: cells that it reads as 0 or false for want
/// of a better reading, amounts below 0, and rows of which only the last one holds.
std::vector<std::string> MistakesIn(const TableManager::TableBase& table, std::string text);
