#pragma once

#include <memory>

#include "engine/template/Field.h"
#include "ui/binding/InvokeEvents.h"

class ItemInfoBind;
class ItemInfoBindView;
class SceneObjectSwitch;

namespace TableManager {
class TechLevelSetting;
class TechSetting;
}  // namespace TableManager

/// A research with its present level, what the next one needs, and buttons that begin it and finish it at once.
class TestTechSingleView : public Engine::Component {
public:
    /// The states of both switches.
    enum class ButtonType { Close, Open };

    void Show();
    void Hide();
    void InitView(const TableManager::TechSetting& setting);
    void SetMaterial(int index, const std::shared_ptr<ItemInfoBind>& item, int need);
    void OnClick();
    void OnInstantClick();

private:
    static void Switch(SceneObjectSwitch& button, bool isOpen);
    /// Answers how many materials there are.
    int ShowRequirements();

    Engine::Field<SceneObjectSwitch> buttonSwitch{this, "buttonSwitch"};
    Engine::Field<SceneObjectSwitch> instantButtonSwitch{this, "instantButtonSwitch"};
    StringInvokeEvent nowIDDisplay{this, "nowIDDisplay"};  ///< takes a text key
    StringInvokeEvent nowLevelIDDisplay{this, "nowLevelIDDisplay"};
    StringInvokeEvent conditionDisplay{this, "conditionDisplay"};  ///< the first condition that is not met
    Engine::FieldList<ItemInfoBindView> materials{this, "materials"};

    int _techID = 0;
    // Null when there is none.
    const TableManager::TechLevelSetting* nowSetting = nullptr;
    const TableManager::TechLevelSetting* nextSetting = nullptr;
};
