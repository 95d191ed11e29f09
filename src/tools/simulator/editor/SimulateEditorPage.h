#pragma once

#include <memory>

#include "battle/simulator/SimulateSaveData.h"
#include "core/types/EnumNames.h"
#include "engine/object/Callback.h"
#include "engine/object/Component.h"

namespace SimulateEditor {

class SimulateEditor;

/// The camp that the designer edits.
NAMED_ENUM(SelectCampType, Attacker = 0, Defender = 1);

/// One of the simulator's pages. A page whose object is switched on is shown: OnEnabled is the time to read again what
/// other pages may have changed.
class SimulateEditorPage : public Engine::Component {
public:
    using ChangeCamp = Engine::Callback<void(SelectCampType)>;

    /// The simulator calls it on all pages, each time before Init.
    void InitData(SimulateEditor& mainEditor, std::shared_ptr<SimulateSaveData> saveData, ChangeCamp onChanged);
    /// Builds the page from the data.
    virtual void Init() {}

    SimulateEditor* MainEditor = nullptr;
    std::shared_ptr<SimulateSaveData> SaveData;  ///< null before the first InitData
    ChangeCamp OnChangeSelectCampType;
};

}  // namespace SimulateEditor
