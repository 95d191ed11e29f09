#pragma once

#include <memory>
#include <string>

#include "ui/binding/InvokeEvents.h"

class ItemInfoBindView;
class PartInfoBind;
class PartSettingView;
class SceneObjectSwitch;
enum class EFactoryType;
namespace TableManager {
class PartBaseSetting;
}

/// A row of the factory's list: a part, what the next step with it is called, and whether its materials are there.
class PartInfoView : public Engine::Component {
public:
    static constexpr auto ENOUGH_KEY = "{UI_Factory_PlentyofMaterials_23}";
    static constexpr auto NOT_ENOUGH_KEY = "{UI_CaptainUpgradeClass_NeedMaterial}";
    static constexpr auto PART_IN_USE_KEY = "{UI_Shipyard_ItemUsed_27}";
    enum class ELockState { Lock = 0, Open = 1 };

    /// Takes the part's id.
    Engine::Callback<void(int id)> onItemClick;

    void InitView(EFactoryType factoryType, int partId, int quality, int level);
    /// Without a next step.
    void InitView(const std::shared_ptr<PartInfoBind>& info);
    void OnClick();

private:
    using PartBaseSetting = TableManager::PartBaseSetting;

    void ShowPart(const PartBaseSetting& setting, int quality, int level);
    void CheckEnoughMaterial(EFactoryType factoryType, const PartBaseSetting& setting, int quality, int level);
    void SetButtonName(const std::string& key);
    void ShowPower(int power);

    static constexpr auto Optional = Engine::Unset::StaysEmpty;

    Engine::Field<PartSettingView> view{this, "view"};
    BoolInvokeEvent detailDisplay{this, "detailDisplay"};  ///< a tap on the card explains its effect in battle
    StringInvokeEvent buttonNameDisplay{this, "buttonNameDisplay"};
    /// Red without enough of it, also when others are fused.
    Engine::FieldList<ItemInfoBindView> materials{this, "materials"};
    /// A slot for each material, and a mark for each that is there, whichever it is.
    Engine::FieldList<Engine::SceneObject> requireObjs{this, "requireObjs"};
    Engine::FieldList<Engine::SceneObject> enoughObjs{this, "enoughObjs"};
    Engine::Field<SceneObjectSwitch> lockSwitch{this, "lockSwitch", Optional};
    Engine::Field<Engine::SceneObject> readyHint{this, "readyHint", Optional};
    Engine::Field<Engine::SceneObject> button{this, "button", Optional};
    BoolInvokeEvent canCraftInvoke{this, "canCraftInvoke"};
    BoolInvokeEvent enoughInvoke{this, "enoughInvoke"};
    StringInvokeEvent isReadyHintInvoke{this, "isReadyHintInvoke"};
    IntInvokeEvent setPartId{this, "setPartId"};
    StringInvokeEvent powerInvoke{this, "powerInvoke"};

    int _partID = 0;
};
