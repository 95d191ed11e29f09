/*
 * Shows a part at its level beside the same part one level higher, with the materials for that
 * step, and passes a press on to onUpgrade. RefreshContent takes the current record, hides the
 * panel when there is no next level, and sets _requireID and _enoughMaterial, which the click
 * methods rely on. While _waitVFX is set a refresh is only noted in _needRefresh, and OnVFXEnd
 * makes up for it.
 */
#include "ships/screens/parts/PartEnhanceView.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "captains/screens/medals/MedalLinkUI.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/RectTransform.h"
#include "items/ItemSystem.h"
#include "player/screens/abilities/AbilitySingleView.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ships/parts/MilitarySystem.h"
#include "ships/parts/PartInfoBind.h"
#include "ships/screens/parts/PartSettingView.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/ships/PartSettings.h"
#include "ui/windows/UIManager.h"
#include "views/items/ItemInfoBindView.h"

ENGINE_COMPONENT(PartEnhanceView);

void PartEnhanceView::InitView(std::shared_ptr<PartInfoBind> part) {
    HOTFIX(InitView, part);
    GetObject().SetActive(true);
    _info = std::move(part);
    _waitVFX = _needRefresh = false;
    RefreshContent();
}

void PartEnhanceView::Hide() {
    HOTFIX(Hide);
    GetObject().SetActive(false);
    _lastChoosMaterialID = 0;
    _lastRectTransform = nullptr;
    info->Hide();
}

void PartEnhanceView::RefreshContent() {
    HOTFIX(RefreshContent);
    if (_waitVFX) {
        _needRefresh = true;
        return;
    }
    if (!GetObject().IsActiveSelf()) return;
    // A new connection brings new records.
    if (auto current = _info ? NeedSubsystem<MilitarySystem>().GetPart(_info->Id) : nullptr) _info = std::move(current);
    const auto* const part = _info ? _info->GetItemSetting() : nullptr;
    // At level 4 this is the row of level 5, which also names the recipe for the step.
    const auto* const next = part ? part->PartLevelSetting(_info->Level() + 1) : nullptr;
    if (!next) return Hide();
    title->SetStringKey(part->Name);
    now->InitView(part, _info->Quality(), _info->Level());
    now->SetLevel(std::to_string(_info->Level()));
    after->SwitchButton(1);
    after->SetLevel(std::to_string(_info->Level() + 1));
    after->SetAbility(*part, _info->Quality(), _info->Level() + 1);
    // Compares the two sides, so both must have their abilities by now.
    HideUnchanged();
    _requireID = next->Requirement;
    _enoughMaterial = PartMaterials::Show(_requireID, materials, {this, &PartEnhanceView::OnMaterialClick});
    enoughSwitch.Raise(int(_enoughMaterial ? EnoughType::Enough : EnoughType::NotEnough));
    info->onClick = {this, &PartEnhanceView::OnGoToPVE};
    // An open explanation is drawn again. This must follow the change of _requireID, since the
    // needed amount is looked up in that recipe.
    if (info->GetObject().IsActiveSelf()) OnMaterialClick(_lastChoosMaterialID, _lastRectTransform);
}

// Pairs abilities by type, not by place. A type with 20 on both sides loses its row; with 20 and
// 25 it keeps it. A type that is not found in `after` gives an index past its end, which the size
// check turns away.
void PartEnhanceView::HideUnchanged() {
    for (std::size_t i = 0; i < std::min(now->abilityTypes.size(), abilitys.Size()); ++i) {
        const auto same = std::ranges::find(after->abilityTypes, now->abilityTypes[i]) - after->abilityTypes.begin();
        if (std::size_t(same) < after->abilityValues.size() &&
            after->abilityValues[std::size_t(same)] == now->abilityValues[i])
            abilitys[i]->Hide();
    }
}

void PartEnhanceView::OnClick() {
    HOTFIX(OnClick);
    if (_waitVFX) return;
    // Resources change without a notice.
    RefreshContent();
    // The refresh hides the panel when no level is left, and then there is nothing to send.
    if (!GetObject().IsActiveSelf()) return;
    if (!_enoughMaterial) return NeedSubsystem<ItemSystem>().ShowNotEnoughMaterialHint();
    for (AbilitySingleView* const ability : abilitys) ability->ShowVFX();
    // Set before onUpgrade, so that a refresh caused by the answer waits for the effect.
    _waitVFX = true;
    _needRefresh = false;
    onVFXStart.Raise();
    onUpgrade(_info->Id);
}

void PartEnhanceView::OnVFXEnd() {
    HOTFIX(OnVFXEnd);
    // Cleared first, or RefreshContent would only note itself again.
    _waitVFX = false;
    if (std::exchange(_needRefresh, false)) RefreshContent();
}

void PartEnhanceView::OnMaterialClick(int id, Engine::RectTransform* target) {
    HOTFIX(OnMaterialClick, id, target);
    const auto* const material = PartMaterials::Find(_requireID, id);
    if (!material) return;
    _lastChoosMaterialID = id;
    _lastRectTransform = target;
    info->InitView(NeedSubsystem<ItemSystem>().GetItem(id), material->ItemAmount, false);
}

void PartEnhanceView::OnGoToPVE(int id, Engine::RectTransform* target) {
    HOTFIX(OnGoToPVE, id, target);
    const auto* const item = TableManager::ItemSettings::Get(id);
    const auto* const material = PartMaterials::Find(_requireID, id);
    if (!item) return;
    // An item outside the present recipe is passed on with 0 needed and 0 owned, whatever the
    // player has.
    const int needed = material ? material->ItemAmount : 0;
    const int owned = material ? NeedSubsystem<ItemSystem>().GetItemAmount(id) : 0;
    UIManager::Instance()->Show(UIName::MedalLinkUI,
                                std::make_shared<MedalLinkUI::MedalLinkInitData>(*item, needed, owned));
}

TableManager::RowList<PartMaterials::Row> PartEnhanceView::GetNeedMaterials() const {
    HOTFIX(GetNeedMaterials);
    return PartMaterials::Of(_requireID);
}
