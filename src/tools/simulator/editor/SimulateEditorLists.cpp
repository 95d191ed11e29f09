/*
 * Supplies the names and ids that the editor's dropdowns offer, taken from the tables and enums.
 * Ships, captains and towers each have two lists in step, so an index chosen among the names finds
 * its id in the other. The quality names and the zero suppress rates are built on the first call
 * and kept.
 */
#include "engine/loop/Runtime.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/base/TowerSettings.h"
#include "tables/ships/CaptainSettings.h"
#include "tables/ships/ShipSettings.h"
#include "tables/ships/ShipTypes.h"
#include "tools/simulator/editor/SimulateEditor.h"

namespace SimulateEditor {

namespace {

// Entry i of names belongs to entry i of ids. Both start with the entry for no choice, whose id is
// 0.
struct Choices {
    std::vector<std::string> names{"empty"};
    std::vector<int> ids{0};

    // Appends to both lists to keep them in step. The text is looked up once, so the stored name
    // does not follow a later change of language.
    void Add(const std::string& nameKey, int id) {
        names.push_back(Localization::LocalizationManager::GetTextValue(nameKey));
        ids.push_back(id);
    }
};

struct ShipChoices : Choices {
    // ShipID 203 is taken, as 203 % 100 is 3; 207 fails the remainder test and 1203 the upper
    // limit.
    ShipChoices() {
        // The others are those of aliens.
        for (const auto& ship : TableManager::ShipSettings::GetAll())
            if (ship.ShipID <= 999 && ship.ShipID % 100 <= 5) Add(ship.Name, ship.ShipID);
    }
};

struct CaptainChoices : Choices {
    CaptainChoices() {
        for (const auto& captain : TableManager::CaptainSettings::GetAll()) Add(captain.Name, captain.CaptainID);
    }
};

struct TowerChoices : Choices {
    TowerChoices() {
        for (const auto& tower : TableManager::TowerSettings::GetAll()) Add(tower.Name, tower.TowerID);
    }
};

}  // namespace

const std::vector<std::string>& SimulateEditor::ShipNameList() {
    return Engine::Service<ShipChoices>().names;
}

const std::vector<int>& SimulateEditor::ShipIDList() {
    return Engine::Service<ShipChoices>().ids;
}

const std::vector<std::string>& SimulateEditor::CaptainNameList() {
    return Engine::Service<CaptainChoices>().names;
}

const std::vector<int>& SimulateEditor::CaptainIDList() {
    return Engine::Service<CaptainChoices>().ids;
}

const std::vector<std::string>& SimulateEditor::TowerNameList() {
    return Engine::Service<TowerChoices>().names;
}

const std::vector<int>& SimulateEditor::TowerIDList() {
    return Engine::Service<TowerChoices>().ids;
}

const std::vector<std::string>& SimulateEditor::QualityNameList() {
    static const std::vector<std::string> names = [] {
        std::vector<std::string> found;
        // The entry with value 0 is left out, so position 0 holds a real quality, unlike in the
        // lists above.
        for (const Core::EnumEntry& entry : Core::EnumEntries<ItemQualityLevel>())
            if (entry.value != 0) found.emplace_back(entry.name);
        return found;
    }();
    return names;
}

const SuppressRates& SimulateEditor::s_emptyBinds() {
    static const SuppressRates binds = [] {
        SuppressRates rates;
        // Both ends are included, so the rate of a type stands at position type -
        // FirstSuppressRate.
        for (int type = FirstSuppressRate; type <= LastSuppressRate; ++type)
            rates.push_back(SuppressRateBind::AllocateSelf(type, 0));
        return rates;
    }();
    return binds;
}

}  // namespace SimulateEditor
