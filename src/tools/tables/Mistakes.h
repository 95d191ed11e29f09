#pragma once

#include <string>
#include <vector>

namespace TableManager {
class TableBase;
}

/// What is wrong in the text of a table's file although the game takes it: cells that it reads as 0 or false for want
/// of a better reading, amounts below 0, and rows of which only the last one holds.
std::vector<std::string> MistakesIn(const TableManager::TableBase& table, std::string text);

/// The constants of the game and of battles that their tables lack, or that are no numbers there: these are texts to
/// the tables, and read only when the game or a battle first asks for one.
std::vector<std::string> MistakesInConstants();

/// The items that a stage does not give although it is named as their source.
std::vector<std::string> MistakesInSources();
