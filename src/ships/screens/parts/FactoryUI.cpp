/*
 * Runs the factory screen, where parts are crafted, upgraded and enhanced and materials are
 * composed or decomposed. SetUp wires the child views to this class and builds a default part for
 * each setting with a requirement. RefreshContent lays the owned parts over these, counts what can
 * be done, filters and orders the list, and refreshes the two detail views. Clicks go out as
 * requests through MilitarySystem, and the refresh events lead back into RefreshContent.
 * _partType, _factoryType and _sortType hold the chosen tabs; OnBack resets them together with
 * _firstInit, so that the next show runs SetUp again.
 */
#include "ships/screens/parts/FactoryUI.h"

#include <unordered_map>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/ItemEvents.h"
#include "events/catalogue/PartEvents.h"
#include "items/ItemSystem.h"
#include "items/UpgradePartNotify.h"
#include "items/screens/storage/MaterialComposeView.h"
#include "services/input/LocalPmCmdEvent.h"
#include "ships/ShipSystem.h"
#include "ships/parts/MilitarySystem.h"
#include "ships/screens/parts/PartCraftOrUpgradeView.h"
#include "ships/screens/parts/PartEnhanceView.h"
#include "ships/screens/parts/PartListView.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/ships/PartSettings.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/toggles/CommonToggleView.h"
#include "ui/windows/UIRootHandler.h"
#include "views/items/ItemActions.h"

ENGINE_COMPONENT(FactoryUI);

namespace {

void ShowNotice(const char* title, const char* content) {
    auto box = MessageBoxRequest::CreateDefault();
    box.TitleText = title;
    box.ContentText = content;
    box.PositiveText = MessageBoxRequest::ConfirmStringKey;
    box.HasPositiveButton = true;
    MessageBoxManager::Instance()->Show(box);
}

// A count above MaxHintValue is shown as MaxHintValue with isOverMax true; a count equal to it is
// shown without that. With 0 the text is still raised, and isAny is false.
void ShowTotal(int count, StringInvokeEvent& value, BoolInvokeEvent& isOverMax, BoolInvokeEvent& isAny) {
    isAny.Raise(count != 0);
    value.Raise(std::to_string(std::min(count, FactoryUI::MaxHintValue)));
    isOverMax.Raise(count > FactoryUI::MaxHintValue);
}

}  // namespace

void FactoryUI::OnShow() {
    HOTFIX(OnShow);
    // Drops earlier registrations first, so a second show without a hide does not make the
    // listeners run twice.
    UnregisterAllEvent();
    RegisterListener<NotifyItemRefresh>([this] { RefreshItem(); });
    RegisterListener<NotifyPartRefresh>([this] { RefreshContent(); });
    RegisterListener(&FactoryUI::RefreshPartResult);
    RegisterListenerWithTag(&FactoryUI::ReceievePmCmdEvent, "addmaterial");
    craftOrUpgradeView->Hide();
    enhanceView->Hide();
    materialView->Hide();
    // Has to run before RefreshContent, which walks defaultParts and reads the tabs that SetUp
    // sets.
    if (std::exchange(_firstInit, false)) SetUp();
    RefreshContent();
}

void FactoryUI::SetUp() {
    HOTFIX(SetUp);
    if (const auto* const data = Engine::DataAs<FactoryInitData>(root->InitData())) _factoryType = data->openType;
    partList->onItemClick = {this, &FactoryUI::OnListItemClick};
    craftOrUpgradeView->onClick = {this, &FactoryUI::OnCraftOrUpgradeClick};
    craftOrUpgradeView->onMaterialClick = {this, &FactoryUI::OnMaterialClick};
    enhanceView->onUpgrade = {this, &FactoryUI::OnEnhanceClick};
    materialView->onComposeClick = {this, &FactoryUI::OnComposeClick};
    materialView->onDeomposeClick = {this, &FactoryUI::OnDecompseClick};
    defaultParts.clear();
    // Settings without a requirement are left out. Quality 0 and level 0 mark a part that is not
    // crafted yet.
    for (const auto& setting : TableManager::PartBaseSettings::GetAll())
        if (setting.Requirement != 0) defaultParts.push_back(std::make_shared<PartInfoBind>(setting, 0, 0));
    const auto choose = [this](CommonToggleView* tabs, int tab, void (FactoryUI::*onChange)(int)) {
        if (!tabs) return;
        // Taken off while the starting tab is set, so that setting it cannot call back into
        // RefreshContent before the other toggles are ready.
        tabs->onToggleChange = nullptr;
        tabs->InitToggleData(tab);
        tabs->onToggleChange = {this, onChange};
    };
    choose(partTypeToggle, int(_partType), &FactoryUI::OnPartTypeChange);
    choose(factoryTypeToggle, int(_factoryType), &FactoryUI::OnFactoryTypeChange);
    choose(sortTypeToggle, _sortType, &FactoryUI::OnSortTypeChange);
    SetTittleName();
}

void FactoryUI::OnHide() {
    HOTFIX(OnHide);
    // Ends the pause of WaitRequestTime. The id must go back to -1, or requests would stay blocked
    // after the next show.
    Unschedule(std::exchange(_scheduleId, -1));
    UnregisterAllEvent();
    sortTypeToggle->GetObject().SetActive(false);
}

void FactoryUI::OnBack() {
    HOTFIX(OnBack);
    if (craftOrUpgradeView->GetObject().IsActiveSelf()) {
        SetTittleName();
        return craftOrUpgradeView->Hide();
    }
    _partType = EPartType::eWeapon;
    _factoryType = EFactoryType::CraftOrUpgrade;
    _sortType = 0;
    _firstInit = true;
    root->DestroyUI();
}

void FactoryUI::SetTittleName() {
    HOTFIX(SetTittleName);
    tittleNameDisplay.Raise(_factoryType == EFactoryType::CraftOrUpgrade ? "{UI_Factory_Manufacture4_48}"
                                                                         : "{UI_Factory_Info_52}");
}

void FactoryUI::OnPartTypeChange(int type) {
    HOTFIX(OnPartTypeChange, type);
    _partType = EPartType(type);
    RefreshContent();
    // Not part of RefreshContent, because that also runs on events while the player may be looking
    // further down the list.
    partList->GoToTop();
}

void FactoryUI::OnFactoryTypeChange(int type) {
    HOTFIX(OnFactoryTypeChange, type);
    _factoryType = EFactoryType(type);
    RefreshContent();
}

void FactoryUI::OnSortTypeChange(int type) {
    HOTFIX(OnSortTypeChange, type);
    _sortType = type;
    RefreshContent();
    partList->GoToTop();
}

void FactoryUI::RefreshContent() {
    HOTFIX(RefreshContent);
    const auto* const military = GetSubsystem<MilitarySystem>();
    const auto* const items = GetSubsystem<ItemSystem>();
    if (!military || !items) return;
    craftOrUpgradeView->RefreshContent();
    enhanceView->RefreshContent();
    // Lets the loop below swap a default part for the player's own with one lookup. Of two parts
    // with the same id the first is kept.
    std::unordered_map<int, Part> owned;
    for (const Part& part : military->Parts()) owned.emplace(part->Id, part);
    const bool isEnhancing = _factoryType == EFactoryType::EnHance;
    int crafts = 0, enhancements = 0;
    std::array<int, 6> countOfType{};
    std::vector<Part> others;
    partList->input.clear();
    // The default parts decide what can be listed: an owned part whose id is not among them does
    // not appear.
    for (const Part& uncrafted : defaultParts) {
        const auto found = owned.find(uncrafted->Id);
        const Part& part = found == owned.end() ? uncrafted : found->second;
        const bool canCraft = items->CanCraftOrUpgrade(*part->GetItemSetting(), ItemQualityLevel(part->Quality()));
        const bool canEnhance = CanEnhance(*part);
        // The totals ignore the part tab and the sort, since they are taken before IsListed; a
        // bool adds 0 or 1.
        crafts += canCraft;
        enhancements += canEnhance;
        const bool isReady = isEnhancing ? canEnhance : canCraft;
        // Counts for the current mode only. A type beyond the six entries is skipped here but
        // stays in the totals.
        if (const auto type = std::size_t(part->Type); isReady && type < countOfType.size()) ++countOfType[type];
        // Ready parts come first, and both groups keep their order: of parts 1 to 4 with 2 and 4
        // ready, the list becomes 2, 4, 1, 3.
        if (IsListed(*part)) (isReady ? partList->input : others).push_back(part);
    }
    partList->input.insert(partList->input.end(), others.begin(), others.end());
    partList->nowType = _factoryType;
    partList->Refresh();
    ShowTotal(crafts, canCraftOrUpgradeValueInvoke, canCraftOrUpgradeValueOverMaxInvoke, noCraftOrUpgradeInvoke);
    ShowTotal(enhancements, canEnhanceValueInvoke, canEnhanceValueOverMaxInvoke, noEnhanceInvoke);
    for (std::size_t type = 0; type < countOfType.size(); ++type) {
        const int count = countOfType[type];
        RaiseAt(partTypeCanPowerUpInvoke, type, count != 0);
        RaiseAt(partTypeCanPowerUpValueInvoke, type, count != 0 ? std::to_string(count) : "");
    }
}

bool FactoryUI::IsListed(const PartInfoBind& part) const {
    if (part.Type != _partType) return false;
    // Tested before the ship types, because _sortType holds either this special value, 0 for no
    // filter, or the number of a ship type.
    if (_sortType == sortType_Equiped) return NeedSubsystem<ShipSystem>().IsPartInUse(part.Id);
    return _sortType == 0 || int(part.ShipType) == _sortType;
}

bool FactoryUI::CanEnhance(const PartInfoBind& part) {
    HOTFIX_STATIC(FactoryUI, CanEnhance, part);
    // Quality 0 means not crafted, and such a part has nothing to enhance.
    if (part.Quality() == 0) return false;
    const auto* const next = part.GetItemSetting()->PartLevelSetting(part.Level() + 1);
    // A missing row for the next level, or one without a requirement, ends the enhancing: a part
    // at level 3 is judged by the row of level 4.
    if (!next || next->Requirement == 0) return false;
    const auto materials = PartMaterials::Of(next->Requirement);
    const ItemSystem& items = NeedSubsystem<ItemSystem>();
    // A requirement for which no materials are found counts as met.
    return !materials || std::ranges::all_of(*materials, [&items](const PartMaterials::Row* material) {
        return items.CheckMaterialEnough(material->ItemID, material->ItemAmount);
    });
}

void FactoryUI::RefreshItem() {
    HOTFIX(RefreshItem);
    materialView->RefreshContent();
    RefreshContent();
}

void FactoryUI::RefreshPartResult(const UpgradePartNotify& event) {
    HOTFIX(RefreshPartResult, event);
    if (event.refreshType == UpgradePartNotify::PartRefreshType::UpgradeResult) craftOrUpgradeView->OnPartResult();
}

void FactoryUI::ReceievePmCmdEvent(const LocalPmCmdEvent& event) {
    HOTFIX(ReceievePmCmdEvent, event);
    // Works on a view only while it is active, and asks for the full amount of each material, not
    // just for what is lacking.
    const auto grant = [](const auto& view) {
        if (const auto materials = view.GetObject().IsActiveSelf() ? view.GetNeedMaterials() : nullptr)
            for (const auto* const material : *materials)
                NeedSubsystem<ItemSystem>().SendPMAddItem(material->ItemID, material->ItemAmount);
    };
    grant(*craftOrUpgradeView);
    grant(*enhanceView);
}

void FactoryUI::OnListItemClick(int id) {
    HOTFIX(OnListItemClick, id);
    const Part part = NeedSubsystem<MilitarySystem>().GetPart(id);
    // Crafting also accepts a part that is not owned, shown with quality 0 and level 0; enhancing
    // ignores a click on one.
    if (_factoryType == EFactoryType::CraftOrUpgrade)
        craftOrUpgradeView->InitView(id, part ? part->Quality() : 0, part ? part->Level() : 0);
    else if (part)
        enhanceView->InitView(part);
}

void FactoryUI::OnCraftOrUpgradeClick(int id, ItemQualityLevel quality) {
    HOTFIX(OnCraftOrUpgradeClick, id, quality);
    auto& parts = NeedSubsystem<MilitarySystem>();
    parts.GetPart(id) ? parts.UpgradePart(id) : parts.CraftPart(id);
}

void FactoryUI::OnEnhanceClick(int id) {
    HOTFIX(OnEnhanceClick, id);
    NeedSubsystem<MilitarySystem>().EnhancePart(id);
}

void FactoryUI::OnMaterialClick(const PartMaterials::Row& material, Engine::RectTransform* target) {
    HOTFIX(OnMaterialClick, material, target);
    const auto* const item = material.ItemSetting();
    // Resources have no qualities.
    if (!item || !TableManager::MaterialGroupSettings::GetGroupOf(*item))
        return ItemActions::ShowHint(material.ItemID, target);
    using enum MaterialComposeView::ViewType;
    // A Common material opens on decomposing, the others on composing.
    materialView->ChangeViewType(int(item->Quality == int(ItemQualityLevel::Common) ? Decompose : Compose));
    materialView->InitView(material);
}

void FactoryUI::OnComposeClick(int id, int times) {
    HOTFIX(OnComposeClick, id, times);
    // Composing and decomposing share one pause; a click during it is dropped, not kept for later.
    if (WaitRequestTime()) NeedSubsystem<MilitarySystem>().ComposeMaterial(id, times);
}

void FactoryUI::OnDecompseClick(int id, int times) {
    HOTFIX(OnDecompseClick, id, times);
    if (WaitRequestTime()) NeedSubsystem<MilitarySystem>().DecomposeMaterial(id, times);
}

bool FactoryUI::WaitRequestTime() {
    HOTFIX(WaitRequestTime);
    constexpr float _waitDelayTime = 0.5f;
    if (_scheduleId >= 0) return false;
    // A request at 0 s passes and starts the pause, one at 0.3 s is refused, and one at 0.6 s
    // passes again.
    _scheduleId = Schedule(
        _waitDelayTime, [this] { _scheduleId = -1; }, true);
    return true;
}

void FactoryUI::ShowCraftOrUpgradeHint() {
    HOTFIX(ShowCraftOrUpgradeHint);
    auto& hint = _factoryType == EFactoryType::CraftOrUpgrade ? hintCraftOrUpgrade : hintEnhance;
    // A hint that is not set is passed over.
    if (hint) hint->SetActive(true);
}

void FactoryUI::ShowCraftOrUpgradeResource() {
    HOTFIX(ShowCraftOrUpgradeResource);
    ShowNotice("{UI_Factory_Get_38}", "{UI_Factory_MaterialGetInfo_46}");
}

void FactoryUI::ShowEnhanceHint() {
    HOTFIX(ShowEnhanceHint);
    ShowNotice("{UI_Instructions}", "{UI_Factory_PowerUpInfo_47}");
}
