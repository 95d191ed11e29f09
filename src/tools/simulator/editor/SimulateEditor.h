#pragma once

#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "battle/formulas/SuppressRateBind.h"
#include "battle/simulator/SimulatePlayerShipEquipment.h"
#include "engine/loop/Routine.h"
#include "engine/template/Field.h"
#include "tools/simulator/editor/SimulateEditorPage.h"
#include "tools/workshop/BundledTables.h"

struct BattleInfoResponse;
namespace TableManager {
class BattleEffectSetting;
}

namespace SimulateEditor {

/// The designers' battle simulator: a screen of pages that edit one set-up. It needs neither login nor server. The
/// pages are built once the tables and the default battle are there; what is missing is logged.
class SimulateEditor : public Engine::Component {
public:
    /// The folder of the saved set-ups.
    static constexpr std::string_view MainDataPath = "Assets/PublicAssets/SimulateEditorData";

    Engine::FieldList<SimulateEditorPage> Pages{this, "Pages"};

    SelectCampType CurSelectCampType = SelectCampType::Attacker;
    std::shared_ptr<SimulateSaveData> SaveData;  ///< what all pages edit

    void ChangeSelectCampType(SelectCampType type) { CurSelectCampType = type; }
    /// Hands the set-up to the pages and builds them.
    void Initialize();
    /// Gives a new set-up the usual time limit, wave time and number of defenders.
    static void UseDefaultTimes(SimulateSaveData& data);

    void OnCreated() override;
    void OnStart() override;

    // What pages offer, in pairs of lists that belong together. The first entry of each is "empty" with the id 0. They
    // are made when they are first asked for, and then stay.
    static const std::vector<std::string>& ShipNameList();
    static const std::vector<int>& ShipIDList();
    static const std::vector<std::string>& CaptainNameList();
    static const std::vector<int>& CaptainIDList();
    static const std::vector<std::string>& TowerNameList();
    static const std::vector<int>& TowerIDList();
    /// From quality 1 on.
    static const std::vector<std::string>& QualityNameList();
    /// The bonuses of ships and towers that have none.
    static const SuppressRates& s_emptyBinds();

    // Captions. What is unknown has an empty one.
    /// A line for each ability that players know.
    static std::string GetEquipAttrString(const AbilityDict& abilityDict);
    static std::string AddAttrText(std::string_view name, int type, const AbilityDict& abilityDict);
    static std::string_view PartTypeContent(int type);
    static std::string_view StateIDContent(int stateID);
    static std::string_view ValueIDContent(int valueID);
    static std::string ValueContent(const TableManager::BattleEffectSetting& battleEffectSetting);
    /// With the effects that it triggers, up to one that is described already.
    static std::string BattleEffectContent(const TableManager::BattleEffectSetting* battleEffectSetting);

private:
    void LoadSaveData(std::function<void()> onEnd);
    Engine::Routine LoadSettings(std::function<void(const BattleInfoResponse&)> onEnd);

    BundledTables _tables;
};

}  // namespace SimulateEditor
