/*
 * Prints the rows of the game's tables as readable text on standard output, for items, ships or
 * research. ShowRows picks the listing by its name; the listing walks through all rows of its
 * table and translates names and descriptions with the given texts. Costs and conditions are
 * printed by shared helpers, indented below the row that they belong to. The tables are only read.
 */
#include "tools/tables/Show.h"

#include <cstdio>
#include <string>

#include "core/types/Format.h"
#include "tables/base/BuildingSettings.h"
#include "tables/base/ConditionSettings.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/base/TechLevelSettings.h"
#include "tables/growth/TechSettings.h"
#include "tables/items/AbilitySettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/ships/ShipSettings.h"

namespace {

using namespace TableManager;

// Keeps a reference to the texts, not a copy, so they must outlive the object. ShowRows meets this
// by making it anew for each call.
class Show {
public:
    explicit Show(const Texts& texts) : _texts(texts) {}

    void Items() const {
        for (const ItemSetting& item : ItemSettings::GetAll()) {
            Print("{0}  {1}: {2}", item.ItemID, Text(item.Name, item.DescriptionParam()),
                  Text(item.ItemInfo, item.DescriptionParam()));
            if (item.GoldValuation != 0) Print("    worth {0} gold", item.GoldValuation);
            // Condition 0 stands for no condition, and the null list passed on for it prints
            // nothing.
            PrintConditions(item.Condition == 0 ? nullptr : item.ConditionList());
        }
    }

    void Ships() const {
        for (const ShipSetting& ship : ShipSettings::GetAll()) {
            Print("{0}  {1}, level {2}: durability {3}, attack {4}, defence {5}", ship.ShipID, Text(ship.Name),
                  ship.Level, ship.MaxHP, ship.Attack, ship.Defense);
            PrintRequirement(ship.RequirementSetting1());
        }
    }

    void Research() const {
        for (const TechSetting& tech : TechSettings::GetAll()) {
            Print("{0}  {1}: {2}", tech.TechID, Text(tech.Name), Text(tech.TechInfo));
            // Levels count from 1, and a gap in the rows is skipped without ending the list.
            for (int level = 1; level <= TechLevelSettings::GetMaxLevel(tech.TechID); ++level) {
                const TechLevelSetting* row = TechLevelSettings::GetTechLevelSetting(tech.TechID, level);
                if (!row) continue;
                Print("  level {0}", level);
                for (const AbilitySetting* ability : row->GetAbilitySettingList())
                    Print("    gives {0}", Text(ability->AbilityValueString(1)));
                PrintRequirement(row->RequirementSetting());
            }
        }
    }

private:
    // The format is only known at run time here, hence RuntimeFormat. The line break comes from
    // puts, so the formats carry none.
    template <class... Values>
    static void Print(std::string_view format, const Values&... values) {
        std::puts(Core::Format(Core::RuntimeFormat{format}, values...).c_str());
    }

    std::string Text(std::string_view text, std::span<const std::string> parameters = {}) const {
        return Translate(text, parameters, _texts);
    }

    // Null means that there is no requirement, and nothing is printed, not even a cost of 0.
    void PrintRequirement(const ManufactureSetting* requirement) const {
        if (!requirement) return;
        // Each material ends in a comma and a space, so that the time can follow directly: "costs
        // 100 Iron, 5 Glass, 60 seconds", or just "costs 60 seconds" without materials. A material
        // whose item has no row is left out.
        std::string cost;
        if (const auto materials = requirement->GetMeterialList())
            for (const ManufactureMaterialSetting* material : *materials)
                if (const ItemSetting* item = material->ItemSetting())
                    cost += Core::Format("{0} {1}, ", material->ItemAmount, Text(item->Name, item->DescriptionParam()));
        Print("    costs {0}{1} seconds", cost, requirement->RequirementTime);
        PrintConditions(requirement->GetConditionList());
    }

    // A template because items and requirements may bring different types of condition rows. It
    // needs only their Type, Value1 and Value2.
    template <class Condition>
    void PrintConditions(RowList<Condition> conditions) const {
        if (!conditions) return;
        for (const Condition* condition : *conditions) {
            // Type 2 names a building and type 3 a technology, by its id in Value1 and with the
            // level in Value2. Any other type, or an id without a row, falls back to the bare
            // numbers: type 7 with 1 and 2 gives "needs condition 7 (1, 2)".
            const auto* building = condition->Type == 2 ? BuildingSettings::Get(condition->Value1) : nullptr;
            const auto* tech = condition->Type == 3 ? TechSettings::Get(condition->Value1) : nullptr;
            if (building || tech)
                Print("    needs {0}, level {1}", Text(building ? building->Name : tech->Name), condition->Value2);
            else
                Print("    needs condition {0} ({1}, {2})", condition->Type, condition->Value1, condition->Value2);
        }
    }

    const Texts& _texts;
};

}  // namespace

// The kind must match exactly. For an unknown one nothing is printed and the result is false,
// which leaves the message to the caller.
bool ShowRows(std::string_view kind, const Texts& texts) {
    const Show show(texts);
    if (kind == "items")
        show.Items();
    else if (kind == "ships")
        show.Ships();
    else if (kind == "research")
        show.Research();
    else
        return false;
    return true;
}
