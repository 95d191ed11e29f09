/*
 * Searches the game's tables for errors that loading lets pass, and describes each in a line of
 * text that names the table and the row. One search goes through the raw text of a single table,
 * cell by cell, guided by the types in the file's headers. The other two work on loaded tables:
 * one compares the constants with the rows that should hold them, the other follows items to the
 * stages named as their source. The searches share no state, and an empty result means that
 * nothing was found.
 */
#include "tools/tables/Mistakes.h"

#include <algorithm>
#include <array>
#include <set>

#include "core/types/Format.h"
#include "tables/Table.h"
#include "tables/TableFile.h"
#include "tables/constants/BattleParameterSettingRemap.h"
#include "tables/constants/BattleParameterSettings.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/RewardSettings.h"
#include "tables/player/LinkSettings.h"
#include "tables/world/StageSettings.h"

namespace {

using Tavrin::Table::TableRow;

/// Changes, factors and places are counted in both directions; so is whatever the row's type gives a meaning. An effect
/// of the duration -1 has no end.
bool MayBeNegative(const std::string& column) {
    // Each part may stand anywhere in "table, column", which is how the last one exempts Duration
    // in a single table only. Case counts: the "bytes" in a file name does not match "By".
    constexpr std::string_view Signed[] = {"Value", "Rate",    "Angle",    "Apron",
                                           "By",    "SkillVs", "Altitude", "BattleEffect.bytes, Duration"};
    return std::ranges::any_of(Signed, [&](std::string_view part) { return column.find(part) != column.npos; });
}

/// Empty for a cell that is as its column's type says.
std::string ComplaintAbout(const TableRow& row, const Tavrin::Table::HeaderInfo& column, const std::string& table) {
    const int place = column.ColumnIndex;
    const std::string_view cell = row.Get(place);
    // An empty cell passes as false.
    if (column.HeaderMeta == "bool") return cell.empty() || cell == "0" || cell == "1" ? "" : "neither 0 nor 1";
    const bool isWhole = column.HeaderMeta == "int";
    // Columns of other types, such as texts, are not judged.
    if (!isWhole && column.HeaderMeta != "float") return "";
    const float number = isWhole ? float(row.GetField_int(place)) : row.GetField_float(place);
    // A cell that cannot be read comes out as 0, so a 0 is suspicious if the cell holds more than
    // zeros, points and minus signs. "n/a" is reported, while "0.00", "-0" and an empty cell pass.
    if (number == 0 && cell.find_first_not_of("0.-") != cell.npos) return isWhole ? "no whole number" : "no number";
    return number < 0 && !MayBeNegative(table + ", " + column.HeaderName) ? "below 0" : "";
}

// Each entry of the header ties a row id and a name to an int or float member. The type of that
// member decides how the row's text must read.
template <class Settings, class Constants>
void FindWrongConstants(std::vector<std::string>& mistakes) {
    const std::string& table = Settings::GetInstance().FileName();
    for (const auto& constant : Constants::Header()) {
        const auto* const row = Settings::Get(constant.rowId);
        // Only the type of the member pointer matters here, so the pointer itself has no name. An
        // empty text is accepted. The lambda uses the row unchecked and may run only once that is
        // known to exist.
        const auto isNumber = [row]<class Number>(Number Constants::*) {
            Number number{};
            return row->Value1.empty() || Tavrin::Table::TryParse(row->Value1, number);
        };
        if (!row)
            mistakes.push_back(Core::Format("{0} lacks row {1}, {2}", table, constant.rowId, constant.name));
        else if (!std::visit(isNumber, constant.field))
            mistakes.push_back(Core::Format(
                "{0}, row {1}: {2} is \"{3}\", which is no {4}", table, constant.rowId, constant.name, row->Value1,
                std::holds_alternative<float Constants::*>(constant.field) ? "number" : "whole number"));
    }
}

/// Each time that it is won or swept.
bool Gives(const TableManager::PVEStageSetting& stage, int itemId) {
    // Both rewards must hold the item. A reward id without a row counts as not giving it.
    return std::ranges::all_of(std::array{stage.RewardID, stage.RaidsReward}, [itemId](int rewardId) {
        const auto* const reward = TableManager::RewardSettings::Get(rewardId);
        return reward && reward->Holds(itemId);
    });
}

}  // namespace

// Takes the first column as the key. Columns are looked up by name in the file's own headers, so
// their order there does not matter.
std::vector<std::string> MistakesIn(const TableManager::TableBase& table, std::string text) {
    std::vector<std::string> mistakes;
    std::set<int> keys;
    Tavrin::Table::TableFile file(std::move(text));
    for (const TableRow& row : file) {
        const int key = row.GetField_int(table.Columns().front().name);
        const std::string place = Core::Format("{0}, row {1}", table.FileName(), key);
        // The repeated row is still checked below, so it can add further complaints.
        if (!keys.insert(key).second) mistakes.push_back(place + " is there twice");
        for (const auto& column : table.Columns()) {
            // A column that the file lacks is passed over, not reported.
            const auto* const header = FindHeader(file.Headers(), column.name);
            const std::string complaint = header ? ComplaintAbout(row, *header, table.FileName()) : "";
            if (!complaint.empty())
                mistakes.push_back(Core::Format("{0}: {1} is \"{2}\", which is {3}", place, column.name,
                                                row.Get(header->ColumnIndex), complaint));
        }
    }
    return mistakes;
}

std::vector<std::string> MistakesInConstants() {
    using namespace TableManager;
    std::vector<std::string> mistakes;
    FindWrongConstants<ParameterSettings, ParameterSettingRemap>(mistakes);
    FindWrongConstants<BattleParameterSettings, BattleParameterSettingRemap>(mistakes);
    return mistakes;
}

std::vector<std::string> MistakesInSources() {
    using namespace TableManager;
    std::vector<std::string> mistakes;
    // Items without links, and links that lead to no stage, are passed over. An item gets one line
    // for each link whose stage does not give it.
    for (const ItemSetting& item : ItemSettings::GetAll())
        if (const auto links = SourceLinkSettings::GetLinkList(item.SourceLink))
            for (const SourceLinkSetting* const link : *links)
                if (const auto* const stage = link->Stage(); stage && !Gives(*stage, item.ItemID))
                    mistakes.push_back(
                        Core::Format("Item.bytes, row {0}: SourceLink names stage {1}, which does not give it",
                                     item.ItemID, stage->StageId));
    return mistakes;
}
