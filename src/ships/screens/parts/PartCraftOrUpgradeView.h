#pragma once

#include <memory>
#include <vector>

#include "app/subsystems/RequestMark.h"
#include "ships/screens/parts/PartMaterials.h"
#include "tables/ships/ShipTypes.h"
#include "ui/binding/InvokeEvents.h"

class ColorSwitcher;
class CommonToggleView;
class PartInfoBind;
class PartSettingView;
namespace TableManager {
class PartBaseSetting;
}

/// The factory's panel that crafts a part, or raises its quality by one. Where materials lack that can be made from
/// others of their group, it offers to make them first; the player then presses again. A step that succeeds closes the
/// panel, but not before its effect has ended.
class PartCraftOrUpgradeView : public Engine::Component {
public:
    /// The factory sends the request.
    Engine::Callback<void(int id, ItemQualityLevel quality)> onClick;
    Engine::Callback<void(const PartMaterials::Row& material, Engine::RectTransform* target)> onMaterialClick;

    /// For a part of the player; quality and level are 0 for one that he lacks. One that cannot rise any more hides it.
    void InitView(int partId, int quality, int level);
    void Show();
    void Hide();
    void RefreshContent();
    /// A tab: the quality before the step, 0 for crafting.
    void SwitchQuality(int quality);
    void OnClick();
    /// Leads to an offer with the materials, or tells where they come from.
    void OnCheckNeedMaterial();
    /// Null while there is no recipe.
    TableManager::RowList<PartMaterials::Row> GetNeedMaterials() const;

    /// The step has succeeded.
    void OnPartResult();
    // The effect of the step: the player skips it, and it has ended.
    void OnInterruptVFX();
    void OnVFXEnd();

private:
    enum class EnoughType { NotEnough = 0, Enough = 1 };

    void OnMaterialClick(int id, Engine::RectTransform* target);
    void ShowStep();
    void ShowButton();
    void PlayMaterialUpdateVFX();
    void AskAutoCompose();
    void DoAutoCompose();

    Engine::Field<CommonToggleView> qualityToggle{this, "qualityToggle"};
    Engine::FieldList<Engine::SceneObject> qualityObjs{this, "qualityObjs"};  ///< the tabs that are not passed yet
    Engine::Field<PartSettingView> after{this, "after"};
    Engine::Field<PartSettingView> now{this, "now"};
    Engine::FieldList<ItemInfoBindView> materials{this, "materials"};
    StringInvokeEvent buttonNameDisplay{this, "buttonNameDisplay"};
    StringInvokeEvent nowAmount{this, "nowAmount"};
    Engine::Field<ColorSwitcher> nowAmountCheck{this, "nowAmountCheck", Engine::Unset::StaysEmpty};
    IntInvokeEvent enoughSwitch{this, "enoughSwitch"};
    BoolInvokeEvent hasNowItemEvent{this, "hasNowItemEvent"};  ///< true for crafting
    StringInvokeEvent powerInvoke{this, "powerInvoke"};        ///< of the part after the step
    Engine::Event<> beforeSendClick{this, "beforeSendClick"};
    Engine::Event<> onInterruptVFXClick{this, "onInterruptVFXClick"};
    Engine::Event<> onVFXEnd{this, "onVFXEnd"};
    Engine::Event<> onShow{this, "onShow"};
    Engine::Event<> onHide{this, "onHide"};
    Engine::Event<> onMaterialSourceClick{this, "onMaterialSourceClick"};
    InvokeEventList<> updatePlayVFX{this, "updatePlayVFX"};  ///< of the slots whose material was just made

    int _selectedQuality = 0, _selectedLevel = 0;
    const TableManager::PartBaseSetting* _nowPart = nullptr;
    std::shared_ptr<PartInfoBind> _info;  ///< null for a part that the player lacks
    int _requireID = 0;
    bool _beforeComposeEnoughMaterial = false;
    bool _canDo = false;  ///< the tab's step, if need be after making materials
    bool _waitVFX = false, _needHide = false;
    Subsystems::RequestMark _lockConfirmCraftOrUpgrade;  ///< materials are being made; the next refresh ends it
    std::vector<std::size_t> _needPlayVFXIndex;
};
