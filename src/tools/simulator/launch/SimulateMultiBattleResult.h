#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/assets/TextAsset.h"
#include "engine/template/Field.h"
#include "engine/ui/Dropdown.h"
#include "tools/simulator/launch/SaveSettings.h"
#include "tools/simulator/launch/SimulateBattleRow.h"
#include "ui/lists/RecordRows.h"

namespace SimulateEditor {

class BattleRunner;
class SimulateSaveData;

/// For balancing: fights one set-up with many seeds and tells how many ships are left to each side, battle by battle
/// and on average. A batch holds the frame up until it is over.
class SimulateMultiBattleResult : public Engine::Component {
public:
    Engine::Field<std::shared_ptr<Engine::TextAsset>> targetFile{this, "targetFile"};  ///< the save text
    Engine::Field<bool> writeLog{this, "writeLog"};
    /// Asks for one batch in the next frame.
    Engine::Field<bool> doNext{this, "doNext"};
    Engine::Field<int> defenderFleetCount{this, "defenderFleetCount", 50};
    Engine::Field<std::string> randomSeeds{this, "randomSeeds"};  ///< with commas
    // Of the last batch that had averages.
    Engine::Field<std::string> averageDefender{this, "averageDefender"};
    Engine::Field<std::string> averageAttacker{this, "averageAttacker"};

    /// Of the last batch, in the order of the seeds. A battle that failed has none.
    std::vector<SimulateBattleResult> allResult;

    void HandleBattleResult();

    /// What is no whole number is left out.
    static std::vector<int> SeedsIn(const std::string& list);
    /// Adds the results to a list. Throws std::invalid_argument for a set-up that no battle can be.
    static void Fight(const BattleRunner& runner, SimulateSaveData& saveData, const std::vector<int>& seeds,
                      int defenderFleetCount, std::vector<SimulateBattleResult>& results);
    struct Averages {
        double defender, attacker;
    };
    /// There are some if the last of several battles has ended like the first.
    static std::optional<Averages> AveragesOf(const std::vector<SimulateBattleResult>& results);

    void OnStart() override;
    void OnFrame() override;

private:
    void ChooseFile(int place);

    Engine::Field<Engine::Dropdown> fileList{this, "fileList"};
    Engine::Field<ListScrollRect> resultList{this, "resultList"};
    Engine::Field<SimulateBattleRow> resultRow{this, "resultRow"};
    RecordRows _rows{resultList};
    SaveSettings _settings;
    bool _isReady = false;
};

}  // namespace SimulateEditor
