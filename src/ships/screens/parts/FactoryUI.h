#pragma once

#include <array>
#include <memory>
#include <vector>

#include "captains/CaptainInitData.h"
#include "events/component/BaseComponent.h"
#include "ships/screens/parts/PartMaterials.h"
#include "tables/ships/ShipTypes.h"
#include "ui/binding/InvokeEvents.h"

class CommonToggleView;
class LocalPmCmdEvent;
class MaterialComposeView;
class PartCraftOrUpgradeView;
class PartEnhanceView;
class PartInfoBind;
class PartListView;
class UpgradePartNotify;
namespace Utility::UI {
class UIRootHandler;
}

/// The factory: crafts ship parts, raises their quality and level, and makes their materials. It stands beside the
/// window's root, whose events call it. Takes a FactoryInitData or nothing. Shown again it keeps its tabs, unless the
/// player had closed it.
class FactoryUI : public BaseComponent {
public:
    static constexpr int MaxHintValue = 99;  ///< the highest count that is shown
    static constexpr int sortType_Equiped = 5;

    void OnShow();
    void OnHide();
    /// Closes the panel for crafting, or else the window.
    void OnBack();

    // Tabs: an EPartType, an EFactoryType, and an EShipType or sortType_Equiped.
    void OnPartTypeChange(int type);
    void OnFactoryTypeChange(int type);
    void OnSortTypeChange(int type);

    /// Explains the present mode.
    void ShowCraftOrUpgradeHint();
    // Boxes that explain more.
    void ShowCraftOrUpgradeResource();
    void ShowEnhanceHint();

private:
    using Part = std::shared_ptr<PartInfoBind>;

    void SetUp();
    void SetTittleName();
    void RefreshContent();
    bool IsListed(const PartInfoBind& part) const;
    static bool CanEnhance(const PartInfoBind& part);
    void RefreshItem();
    void RefreshPartResult(const UpgradePartNotify& event);
    void ReceievePmCmdEvent(const LocalPmCmdEvent& event);

    void OnListItemClick(int id);
    void OnCraftOrUpgradeClick(int id, ItemQualityLevel quality);
    void OnEnhanceClick(int id);
    void OnMaterialClick(const PartMaterials::Row& material, Engine::RectTransform* target);
    void OnComposeClick(int id, int times);
    void OnDecompseClick(int id, int times);
    /// False while the last request about materials is too recent.
    bool WaitRequestTime();

    static constexpr auto Optional = Engine::Unset::StaysEmpty;
    Engine::Field<Utility::UI::UIRootHandler> root{this, "root"};
    Engine::Field<CommonToggleView> partTypeToggle{this, "partTypeToggle"};
    Engine::Field<CommonToggleView> factoryTypeToggle{this, "factoryTypeToggle", Optional};
    Engine::Field<CommonToggleView> sortTypeToggle{this, "sortTypeToggle"};
    Engine::Field<PartListView> partList{this, "partList"};
    Engine::Field<PartCraftOrUpgradeView> craftOrUpgradeView{this, "craftOrUpgradeView"};
    Engine::Field<PartEnhanceView> enhanceView{this, "enhanceView"};
    Engine::Field<MaterialComposeView> materialView{this, "materialView"};
    StringInvokeEvent tittleNameDisplay{this, "tittleNameDisplay"};
    // How many parts can be raised in either mode.
    StringInvokeEvent canCraftOrUpgradeValueInvoke{this, "canCraftOrUpgradeValueInvoke"};
    StringInvokeEvent canEnhanceValueInvoke{this, "canEnhanceValueInvoke"};
    BoolInvokeEvent canCraftOrUpgradeValueOverMaxInvoke{this, "canCraftOrUpgradeValueOverMaxInvoke"};
    BoolInvokeEvent canEnhanceValueOverMaxInvoke{this, "canEnhanceValueOverMaxInvoke"};
    BoolInvokeEvent noCraftOrUpgradeInvoke{this, "noCraftOrUpgradeInvoke"};  ///< true when there are any
    BoolInvokeEvent noEnhanceInvoke{this, "noEnhanceInvoke"};
    // The same in the present mode, by EPartType.
    InvokeEventList<bool> partTypeCanPowerUpInvoke{this, "partTypeCanPowerUpInvoke"};
    InvokeEventList<std::string> partTypeCanPowerUpValueInvoke{this, "partTypeCanPowerUpValueInvoke"};
    Engine::Field<Engine::SceneObject> hintCraftOrUpgrade{this, "hintCraftOrUpgrade", Optional};
    Engine::Field<Engine::SceneObject> hintEnhance{this, "hintEnhance", Optional};

    EPartType _partType = EPartType::eWeapon;
    EFactoryType _factoryType = EFactoryType::CraftOrUpgrade;
    int _sortType = 0;
    std::vector<Part> defaultParts;  ///< all that can be crafted, as they are before that
    std::int32_t _scheduleId = -1;   ///< of the wait between two requests about materials
    bool _firstInit = true;
};
