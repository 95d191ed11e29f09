#pragma once

#include "engine/template/Field.h"
#include "engine/ui/Text.h"

namespace TableManager {
class SkillSetting;
}

namespace SimulateEditor {

/// The name of a skill and what its first effect does.
class SimulateEditorSkillUI : public Engine::Component {
public:
    Engine::Field<Engine::Text> SkillIDText{this, "SkillIDText"}, SkillDetailText{this, "SkillDetailText"};

    /// Null changes nothing.
    void Init(const TableManager::SkillSetting* skillSetting);

private:
    const TableManager::SkillSetting* _skillSetting = nullptr;
};

}  // namespace SimulateEditor
