/*
 * Shows one step of a part, from nothing to quality 1 or from one quality to the next, with its
 * materials and its button. InitView and SwitchQuality set the selected quality and end in
 * RefreshContent, which reads the player's part again, lets ShowStep choose the recipe in
 * _requireID, and then works out the material slots and _canDo. OnClick refreshes before it relies
 * on these, then hands the step to onClick or asks to make materials first. _waitVFX blocks
 * further presses until OnVFXEnd, and _needHide carries a result that came during the effect over
 * to that moment.
 */
#include "ships/screens/parts/PartCraftOrUpgradeView.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "items/ItemSystem.h"
#include "protocol/messages/Battles.h"
#include "ships/parts/MilitarySystem.h"
#include "ships/screens/parts/PartSettingView.h"
#include "store/StoreSystem.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/ships/PartSettings.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/switches/ColorSwitcher.h"
#include "ui/toggles/CommonToggleView.h"
#include "ui/windows/UIManager.h"
#include "views/items/ItemInfoBindView.h"

ENGINE_COMPONENT(PartCraftOrUpgradeView);

void PartCraftOrUpgradeView::InitView(int partId, int quality, int level) {
    HOTFIX(InitView, partId, quality, level);
    _nowPart = TableManager::PartBaseSettings::Get(partId);
    if (!_nowPart || quality >= int(ItemQualityLevel::Legendary)) return Hide();
    // RefreshContent does nothing while the object is inactive, so the panel is shown first.
    Show();
    _waitVFX = _needHide = false;
    // Tabs below the part's quality go. At quality 2, tabs 0 and 1 are hidden and tab 2, the step
    // from 2 to 3, is the first one left.
    for (std::size_t i = 0; i < qualityObjs.Size(); ++i) qualityObjs[i]->SetActive(int(i) >= quality);
    _selectedQuality = quality;
    _selectedLevel = level;
    // The callback is off while the tab is set, so that this cannot call SwitchQuality; the one
    // refresh comes at the end.
    qualityToggle->onToggleChange = nullptr;
    qualityToggle->InitToggleData(quality);
    qualityToggle->onToggleChange = {this, &PartCraftOrUpgradeView::SwitchQuality};
    RefreshContent();
}

void PartCraftOrUpgradeView::Show() {
    HOTFIX(Show);
    _needPlayVFXIndex.clear();
    onShow.Raise();
    GetObject().SetActive(true);
}

void PartCraftOrUpgradeView::Hide() {
    HOTFIX(Hide);
    _needPlayVFXIndex.clear();
    onHide.Raise();
    GetObject().SetActive(false);
}

void PartCraftOrUpgradeView::SwitchQuality(int quality) {
    HOTFIX(SwitchQuality, quality);
    _selectedQuality = quality;
    RefreshContent();
}

void PartCraftOrUpgradeView::RefreshContent() {
    HOTFIX(RefreshContent);
    // Ended before the early return, so that a hidden panel does not stay locked.
    _lockConfirmCraftOrUpgrade.End();
    if (!GetObject().IsActiveSelf() || !_nowPart) return;
    _info = NeedSubsystem<MilitarySystem>().GetPart(_nowPart->PartID);
    // The order matters: ShowStep sets the recipe that the materials are read from, and ShowButton
    // needs their result and may replace the button text that ShowStep raised.
    ShowStep();
    _beforeComposeEnoughMaterial =
        PartMaterials::Show(_requireID, materials, {this, &PartCraftOrUpgradeView::OnMaterialClick});
    ShowButton();
    powerInvoke.Raise(
        ORVUtility::ConvertIntToStringWithCommas(PartInfoBind::GetPower(_selectedLevel, _selectedQuality + 1)));
    PlayMaterialUpdateVFX();
}

void PartCraftOrUpgradeView::ShowStep() {
    HOTFIX(ShowStep);
    const bool isCrafting = _selectedQuality == 0;
    hasNowItemEvent.Raise(isCrafting);
    if (isCrafting) {
        now->Hide();
        _requireID = _nowPart->Requirement;
        buttonNameDisplay.Raise("{UI_Factory_Manufacture_2}");
    } else {
        now->InitView(_nowPart, _selectedQuality, _selectedLevel);
        const auto* const next = _nowPart->PartQualitySetting(_selectedQuality + 1);
        _requireID = next ? next->Requirement : 0;
        buttonNameDisplay.Raise("{UI_Factory_Manufacture2_36}");
        // Only the part's present quality counts as owned. With a part of quality 2, tab 2 shows 1
        // and tab 3 shows 0.
        const bool isOwned = _info && _info->Quality() == _selectedQuality;
        nowAmount.Raise(isOwned ? "1" : "0");
        if (nowAmountCheck) nowAmountCheck->Switch(isOwned);
    }
    after->InitView(_nowPart, _selectedQuality + 1, _selectedLevel);
}

void PartCraftOrUpgradeView::ShowButton() {
    HOTFIX(ShowButton);
    // A part that the player lacks counts as quality 0, which makes crafting its next step. Later
    // tabs stay NotEnough even when their materials are there.
    const int quality = _info ? _info->Quality() : 0;
    const bool isNextStep = quality == _selectedQuality;
    _canDo = isNextStep && _beforeComposeEnoughMaterial;
    // Here _canDo turns true while _beforeComposeEnoughMaterial stays false. OnClick knows by this
    // pair that materials must be made before the step.
    if (isNextStep && !_canDo && NeedSubsystem<ItemSystem>().CanCraftOrUpgrade(*_nowPart, ItemQualityLevel(quality))) {
        buttonNameDisplay.Raise("{UI_Factory_Info_55}");
        _canDo = true;
    }
    enoughSwitch.Raise(int(_canDo ? EnoughType::Enough : EnoughType::NotEnough));
}

void PartCraftOrUpgradeView::PlayMaterialUpdateVFX() {
    HOTFIX(PlayMaterialUpdateVFX);
    // The list is emptied before the first event is raised, so each mark plays once, even if a
    // listener refreshes the panel.
    for (const std::size_t slot : std::exchange(_needPlayVFXIndex, {})) RaiseAt(updatePlayVFX, slot);
}

void PartCraftOrUpgradeView::OnMaterialClick(int id, Engine::RectTransform* target) {
    HOTFIX(OnMaterialClick, id, target);
    if (const auto* const material = PartMaterials::Find(_requireID, id)) onMaterialClick(*material, target);
}

void PartCraftOrUpgradeView::OnClick() {
    HOTFIX(OnClick);
    if (_lockConfirmCraftOrUpgrade || _waitVFX) return;
    // Resources change without a notice.
    RefreshContent();
    if (!_canDo) return NeedSubsystem<ItemSystem>().ShowNotEnoughMaterialHint();
    if (!_beforeComposeEnoughMaterial) return AskAutoCompose();
    // Set before onClick, so that a result that comes at once still waits for the effect.
    _waitVFX = true;
    _needHide = false;
    beforeSendClick.Raise();
    onClick(_nowPart->PartID, ItemQualityLevel(_selectedQuality + 1));
}

void PartCraftOrUpgradeView::AskAutoCompose() {
    HOTFIX(AskAutoCompose);
    MessageBoxManager::Ask({.content = "{UI_Factory_Info_56}",
                            .yes = MessageBoxRequest::GetMessageBoxText(MessageBoxText::Confirm),
                            .no = MessageBoxRequest::GetMessageBoxText(MessageBoxText::Cancel),
                            .onYes = {this, &PartCraftOrUpgradeView::DoAutoCompose}},
                           MessageBoxManager::Front);
}

// Builds one request with a pack for each material that is short and can be made. Stock is counted
// again here, since it may have changed while the question was open.
void PartCraftOrUpgradeView::DoAutoCompose() {
    HOTFIX(DoAutoCompose);
    _needPlayVFXIndex.clear();
    const auto needed = PartMaterials::Of(_requireID);
    if (!needed) return;
    const ItemSystem& items = NeedSubsystem<ItemSystem>();
    const auto request = std::make_shared<Wire::MSG_CL2GS_PART_COMPOSE_MATERIAL_PACK_REQUEST>();
    for (std::size_t i = 0; i < needed->size(); ++i) {
        const auto [itemId, amount] = std::pair((*needed)[i]->ItemID, (*needed)[i]->ItemAmount);
        const int owned = items.GetItemAmount(itemId);
        if (owned >= amount) continue;
        const auto plan = items.GetAffectedMaterial(itemId, amount);
        const auto pack = std::make_shared<Wire::PartComposeMaterialPack>();
        pack->materialId = itemId;
        // The pack asks for what is added, not for the total: with 4 owned and a resultAmount of
        // 10 it is 6.
        pack->amount = plan.resultAmount - owned;
        for (const auto& [spentId, count] : plan.spent) {
            if (count <= 0) continue;
            const auto spent = std::make_shared<Wire::SpendMaterialPack>();
            spent->itemId = spentId;
            spent->amount = count;
            pack->spendPack.push_back(spent);
        }
        // Nothing can make the others, such as resources.
        if (pack->spendPack.empty()) continue;
        request->pack.push_back(pack);
        // This is the place in the recipe, not in the request, because the effects belong to the
        // material slots. The next refresh plays them.
        _needPlayVFXIndex.push_back(i);
    }
    if (request->pack.empty()) return items.ShowNotEnoughMaterialHint();
    // Locked before the request leaves, so that a second press cannot ask for the same materials
    // again.
    _lockConfirmCraftOrUpgrade.Begin();
    NeedSubsystem<MilitarySystem>().AutoComposeMaterial(request);
}

void PartCraftOrUpgradeView::OnCheckNeedMaterial() {
    HOTFIX(OnCheckNeedMaterial);
    const auto needed = PartMaterials::Of(_requireID);
    if (!needed) return;
    for (const auto* const material : *needed) {
        const auto* const item = material->ItemSetting();
        const auto* const group = item ? TableManager::MaterialGroupSettings::GetGroupOf(*item) : nullptr;
        if (!group) continue;
        const auto* const store = GetSubsystem<StoreSystem>();
        // The first material that belongs to a group decides. If its group has no offer in the
        // store, later materials are not tried and the listeners of onMaterialSourceClick take
        // over.
        if (group->CashFlowID < 1 || !store || !store->IsStoreInfoExist(group->CashFlowID)) break;
        return UIManager::Instance()->Show(UIName::StoreUI, Engine::MakeData(group->CashFlowID));
    }
    onMaterialSourceClick.Raise();
}

TableManager::RowList<PartMaterials::Row> PartCraftOrUpgradeView::GetNeedMaterials() const {
    HOTFIX(GetNeedMaterials);
    return PartMaterials::Of(_requireID);
}

void PartCraftOrUpgradeView::OnPartResult() {
    HOTFIX(OnPartResult);
    if (_waitVFX)
        _needHide = true;
    else
        Hide();
}

// Only marks the panel to be hidden and tells the listeners; _waitVFX stays set until OnVFXEnd,
// which does the hiding.
void PartCraftOrUpgradeView::OnInterruptVFX() {
    HOTFIX(OnInterruptVFX);
    _needHide = true;
    onInterruptVFXClick.Raise();
}

void PartCraftOrUpgradeView::OnVFXEnd() {
    HOTFIX(OnVFXEnd);
    // A call without a running step does nothing. If the result is not there yet, the panel stays
    // open, and OnPartResult hides it directly later.
    if (!std::exchange(_waitVFX, false)) return;
    onVFXEnd.Raise();
    if (std::exchange(_needHide, false)) Hide();
}
