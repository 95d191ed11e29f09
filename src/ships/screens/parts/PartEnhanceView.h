#pragma once

#include <memory>

#include "ships/screens/parts/PartMaterials.h"
#include "ui/binding/InvokeEvents.h"

class AbilitySingleView;
class LanguageSwitcher;
class PartInfoBind;
class PartSettingView;

/// The factory's panel that raises the level of a part, step by step up to the highest one. What changes meanwhile
/// shows when the effect of a step has ended.
class PartEnhanceView : public Engine::Component {
public:
    /// The factory sends the request.
    Engine::Callback<void(int id)> onUpgrade;

    void InitView(std::shared_ptr<PartInfoBind> part);
    void Hide();
    void RefreshContent();
    void OnClick();
    /// Explains a material and shows how many there are.
    void OnMaterialClick(int id, Engine::RectTransform* target);
    /// Leads to where a material is found.
    void OnGoToPVE(int id, Engine::RectTransform* target);
    /// Null at the highest level.
    TableManager::RowList<PartMaterials::Row> GetNeedMaterials() const;
    /// The effect of the step has ended.
    void OnVFXEnd();

private:
    enum class EnoughType { NotEnough = 0, Enough = 1 };

    void HideUnchanged();

    Engine::Field<LanguageSwitcher> title{this, "title"};
    Engine::Field<PartSettingView> after{this, "after"};
    Engine::Field<PartSettingView> now{this, "now"};
    Engine::FieldList<AbilitySingleView> abilitys{this, "abilitys"};  ///< what changes, in the order of `now`
    Engine::FieldList<ItemInfoBindView> materials{this, "materials"};
    Engine::Field<ItemInfoBindView> info{this, "info"};  ///< explains the material that was clicked last
    IntInvokeEvent enoughSwitch{this, "enoughSwitch"};
    Engine::Event<> onVFXStart{this, "onVFXStart"};

    std::shared_ptr<PartInfoBind> _info;
    int _requireID = 0;
    int _lastChoosMaterialID = 0;
    Engine::Ref<Engine::RectTransform> _lastRectTransform;
    bool _enoughMaterial = false;
    bool _waitVFX = false, _needRefresh = false;
};
