/*
 * Draws a row for one ship part and works out the step that may follow: crafting it, raising its
 * quality or raising its level. The full InitView fills the card through ShowPart, then calls
 * CheckEnoughMaterial, where NextStepOf picks caption and recipe and PartMaterials lists what that
 * recipe takes. The results leave as raised events and switched objects. The overload for a
 * PartInfoBind stops after card and power.
 */
#include "ships/screens/parts/PartInfoView.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "captains/CaptainInitData.h"
#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "items/ItemSystem.h"
#include "services/localisation/LocalizationManager.h"
#include "ships/ShipSystem.h"
#include "ships/parts/PartInfoBind.h"
#include "ships/screens/parts/PartMaterials.h"
#include "ships/screens/parts/PartSettingView.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/ships/PartSettings.h"
#include "ui/switches/SceneObjectSwitch.h"
#include "ui/windows/UIManager.h"
#include "views/items/ItemHintData.h"
#include "views/items/ItemInfoBindView.h"

ENGINE_COMPONENT(PartInfoView);

namespace {

/// What can be done next with a part.
struct NextStep {
    std::string caption;  ///< empty keeps the button's
    int recipeId = 0;
    bool isPossible = false;
};

// A null row becomes recipe 0 with isPossible false: the caption still shows, but the button does
// not.
template <class Row>
NextStep StepTo(const Row* row, const char* caption) {
    return {caption, row ? row->Requirement : 0, row != nullptr};
}

// Quality 0 is a part not crafted yet: EnHance then has a caption but no recipe, and other types
// use the part's own Requirement. After that the next row decides, so level 4 looks up level 5.
// From Legendary on, the step is empty and not possible.
NextStep NextStepOf(EFactoryType factoryType, const TableManager::PartBaseSetting& part, int quality, int level) {
    if (factoryType == EFactoryType::EnHance) {
        constexpr auto EnhanceKey = "{UI_Factory_PowerUp_3}";
        return quality == 0 ? NextStep{EnhanceKey} : StepTo(part.PartLevelSetting(level + 1), EnhanceKey);
    }
    if (quality == 0) return {"{UI_Factory_Manufacture_2}", part.Requirement, true};
    if (quality >= int(ItemQualityLevel::Legendary)) return {};
    return StepTo(part.PartQualitySetting(quality + 1), "{UI_Factory_Manufacture2_36}");
}

// A count of 2 activates entries 0 and 1 and deactivates the rest; a count above the size
// activates them all.
void ShowFirst(const Engine::FieldList<Engine::SceneObject>& objects, int count) {
    for (std::size_t i = 0; i < objects.Size(); ++i) objects[i]->SetActive(int(i) < count);
}

}  // namespace

void PartInfoView::InitView(EFactoryType factoryType, int partId, int quality, int level) {
    HOTFIX(InitView, factoryType, partId, quality, level);
    _partID = partId;
    const auto* const setting = TableManager::PartBaseSettings::Get(partId);
    if (!setting) return view->Hide();
    ShowPart(*setting, quality, level);
    const int stateId = setting->GetBattleEffectStateID(quality);
    // Rows are filled again for other parts, so the old handler has to go first; a part with state
    // 0 would otherwise keep the hint of the one before.
    view->onClick = nullptr;
    if (stateId != 0)
        view->onClick = {this, [stateId](int, Engine::RectTransform* target) {
                             UIManager::Instance()->Show(UIName::ItemHintUI,
                                                         std::make_shared<ItemEffectData>(stateId, target));
                         }};
    detailDisplay.Raise(stateId != 0);
    CheckEnoughMaterial(factoryType, *setting, quality, level);
    if (lockSwitch) lockSwitch->Switch(int(quality != 0 ? ELockState::Open : ELockState::Lock));
    setPartId.Raise(partId);
    // GetPower takes the level before the quality, the reverse of InitView.
    ShowPower(PartInfoBind::GetPower(level, quality));
}

void PartInfoView::InitView(const std::shared_ptr<PartInfoBind>& info) {
    const auto* const setting = info ? info->GetItemSetting() : nullptr;
    if (!setting) return;
    _partID = info->Id;
    ShowPart(*setting, info->Quality(), info->Level());
    ShowPower(info->Power());
}

void PartInfoView::ShowPart(const PartBaseSetting& setting, int quality, int level) {
    view->InitView(&setting, quality, level);
    const auto* const ships = GetSubsystem<ShipSystem>();
    // Has to follow view->InitView, which writes the plain name and would overwrite this one.
    if (ships && ships->IsPartInUse(setting.PartID))
        view->SetName(setting.Name + " " + Localization::LocalizationManager::GetTextValue(PART_IN_USE_KEY));
}

void PartInfoView::OnClick() {
    HOTFIX(OnClick);
    onItemClick(_partID);
}

// With three materials of which the first and third are there, needed ends at 3 and enough at 2:
// three slots show, and the first two marks light up. Without a recipe both are 0 and compare as
// enough, so canCraftInvoke tells separately whether there is a step.
void PartInfoView::CheckEnoughMaterial(EFactoryType factoryType, const PartBaseSetting& setting, int quality,
                                       int level) {
    HOTFIX(CheckEnoughMaterial, factoryType, setting, quality, level);
    const NextStep step = NextStepOf(factoryType, setting, quality, level);
    if (!step.caption.empty()) SetButtonName(step.caption);
    int needed = 0, enough = 0;
    const auto* const items = GetSubsystem<ItemSystem>();
    if (const auto recipe = PartMaterials::Of(step.recipeId))
        for (const auto* const material : *recipe) {
            const int amount = material->ItemAmount;
            const bool isThere = items && items->CheckMaterialEnough(material->ItemID, amount);
            if (std::size_t(needed) < materials.Size()) {
                ItemInfoBindView& view = *materials[std::size_t(needed)];
                view.InitView(material->ItemSetting(), false);
                // The second number is the full amount or 0, not what the player owns.
                view.SetNeed(amount, isThere ? amount : 0);
            }
            // Counts on past the last slot, so a material without one still weighs in the
            // comparison below.
            ++needed;
            enough += isThere;
        }
    ShowFirst(requireObjs, needed);
    ShowFirst(enoughObjs, enough);
    if (button) button->SetActive(step.isPossible);
    if (readyHint) readyHint->SetActive(step.isPossible);
    canCraftInvoke.Raise(step.isPossible);
    isReadyHintInvoke.Raise(enough == needed ? ENOUGH_KEY : NOT_ENOUGH_KEY);
    enoughInvoke.Raise(enough == needed);
}

void PartInfoView::SetButtonName(const std::string& key) {
    HOTFIX(SetButtonName, key);
    buttonNameDisplay.Raise(key);
}

void PartInfoView::ShowPower(int power) {
    HOTFIX(ShowPower, power);
    powerInvoke.Raise(ORVUtility::ConvertIntToStringWithCommas(power));
}
