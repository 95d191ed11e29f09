/*
 * Runs the window in which a building of one type is picked and its construction started. OnShow
 * takes the type from the init data, and _curType then selects the mode, the item group and the
 * settings rows. Refresh fills the items, lets SelectItem settle the toggles and ends in
 * RefreshCostTextAndBtnState, which prices the selected one. A tab change or building event goes
 * through the whole of Refresh, an item change only through the pricing step. The click handlers
 * run their checks first, then call Build and close the window.
 */
#include "alliance/screens/buildings/GuildBuildingListUI.h"

#include <algorithm>

#include "alliance/GuildInitData.h"
#include "alliance/buildings/EWorldBuildingID.h"
#include "alliance/buildings/GuildBuildingEvents.h"
#include "alliance/buildings/GuildBuildingSystem.h"
#include "alliance/research/GuildTechSystem.h"
#include "alliance/screens/buildings/GuildBuildingBuildItem.h"
#include "alliance/system/CountSystem.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/RectTransform.h"
#include "events_and_quests/activities/ActivitySystem.h"
#include "items/MessageBoxUtility.h"
#include "player/system/AttributeType.h"
#include "player/system/PlayerSystem.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/Formula.h"
#include "tables/world/WorldBuildingSettings.h"
#include "ui/hints/HintManager.h"
#include "ui/numbers/AmountText.h"
#include "ui/windows/UIManager.h"
#include "world/WorldSceneUtility.h"

using TableManager::WorldBuildingSettings;

ENGINE_COMPONENT(TapWrap);
ENGINE_COMPONENT(GuildBuildingListUI);

namespace {

using enum EWorldBuildingType;

constexpr int StrongholdResearch = 300005;
/// The attribute that says which rank of facilities the alliance may build.
constexpr int MaxGuildStrategicBaseCanBuiltLevelAdd = 31300;

// Returns a copy, so that a type without rows gives an empty vector and callers can loop or take
// the size without a null test.
std::vector<const TableManager::WorldBuildingSetting*> RowsOf(EWorldBuildingType type) {
    const auto* const rows = WorldBuildingSettings::GetByType(int(type));
    return rows ? *rows : std::vector<const TableManager::WorldBuildingSetting*>();
}

bool OwnsFort() {
    return NeedSubsystem<GuildBuildingSystem>().GetGuildBuildingInfo(int(eALLIANCE_FORT)) != nullptr;
}

bool MayManageAllianceBuildings() {
    return NeedSubsystem<GuildSystem>().CheckPermission(EGuildAuthority::eGA_GuildBuilding);
}

}  // namespace

void GuildBuildingListUI::OnCreated() {
    HOTFIX(OnCreated);
    UIRootHandler::OnCreated();
    RegisterListener<GuildBuildingInfoChangeEvent>([this] {
        // The listener exists from creation on, but FillItem reads _listInitData, which is set
        // only in OnShow; events before that are dropped.
        if (_listInitData) Refresh();
    });
}

void GuildBuildingListUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    _listInitData = std::dynamic_pointer_cast<GuildBuildingListInitData>(InitData());
    // The cast gives null for absent data and for data of another type. Everything below
    // dereferences it, so the window closes instead.
    if (!_listInitData) return DestroyUI();
    // Forgets the row of an earlier showing, so that SelectItem starts from the first usable item.
    _chosen = nullptr;
    _curType = _listInitData->buildingType;
    if (const auto* const texts = TextsOf(_curType)) titleText->SetStringKey(texts->titleStr.Get());
    // Comes after the title, which is looked up under eSTRATEGIC itself. From here on _curType is
    // a single rank, while _listInitData->buildingType stays eSTRATEGIC and tells OnLevelChange
    // that the tabs stand for ranks.
    if (_curType == eSTRATEGIC) _curType = eFACILITIES_RANK_1;
    SetUiMode();
    // Tabs are set before Refresh because ShowWonder reads which tab is on to choose its row.
    if (_listInitData->buildingType == eSTRATEGIC || IsWonderMode()) ShowTabs();
    Refresh();
}

void GuildBuildingListUI::SetUiMode() {
    HOTFIX(SetUiMode);
    // The range test relies on the rank values lying next to each other in the enum, as do
    // FindGroup and OnLevelChange.
    if (_curType >= eFACILITIES_RANK_1 && _curType <= eFACILITIES_RANK_5)
        onFacilityShow.Raise();
    else if (_curType == eTOWER)
        onTowerShow.Raise();
    else if (IsWonderMode())
        onWonderShow.Raise();
    else
        onBaseShow.Raise();
}

void GuildBuildingListUI::ShowTabs() {
    HOTFIX(ShowTabs);
    const std::size_t wonders = RowsOf(eWONDER).size();
    // With a single wonder there is nothing to switch between, so the whole tab row goes.
    if (IsWonderMode()) tabRoot->SetActive(wonders > 1);
    for (std::size_t index = 0; index < tabs.Size(); ++index) {
        TapWrap& tab = *tabs[index];
        // Facilities show every tab; wonders show one tab per row. With 5 tabs and 2 wonders, tabs
        // 0 and 1 stay and 2 to 4 are hidden.
        tab.GetObject().SetActive(!IsWonderMode() || index < wonders);
        // Tab 0 starts on, which agrees with the first rank that OnShow has put in _curType.
        tab.toggle->SetOn(index == 0);
        tab.text->SetStringKey(IsWonderMode() ? tab.wonderStr.Get() : tab.facilityStr.Get());
    }
    if (!IsWonderMode() || !tabBg || tabs.Empty()) return;
    const auto* const first = tabs[0]->GetObject().Get<Engine::RectTransform>();
    // Fits the background to the visible tabs and keeps its height: a first tab 120 wide and 3
    // wonders give a width of 360.
    tabBg->SetSizeDelta({first->Width() * float(wonders), tabBg->SizeDelta().y});
}

void GuildBuildingListUI::HideUi() {
    HOTFIX(HideUi);
    DestroyUI();
}

int GuildBuildingListUI::FirstTabOn() const {
    HOTFIX(FirstTabOn);
    // The lowest index wins if several are on. Callers must handle -1: OnLevelChange then keeps
    // the rank, and ShowWonder fills nothing.
    for (std::size_t index = 0; index < tabs.Size(); ++index)
        if (tabs[index]->toggle->IsOn()) return int(index);
    return -1;
}

void GuildBuildingListUI::OnLevelChange() {
    HOTFIX(OnLevelChange);
    if (!_listInitData) return;
    const int tab = FirstTabOn();
    // The tab index is an offset from the first rank: tab 0 gives eFACILITIES_RANK_1, tab 2 the
    // value two above it. In wonder mode _curType stays put, as ShowWonder reads the tab itself.
    if (_listInitData->buildingType == eSTRATEGIC && tab >= 0)
        _curType = EWorldBuildingType(int(eFACILITIES_RANK_1) + tab);
    Refresh();
}

// The list.

const GuildBuildingListUI::BuildingTypeStringSetting* GuildBuildingListUI::TextsOf(EWorldBuildingType type) const {
    HOTFIX(TextsOf, type);
    for (const auto& texts : buildingTypeSettings)
        if (texts->buildingType == type) return &texts.Get();
    return nullptr;
}

GuildBuildingListUI::BuildingTypeItemGroup* GuildBuildingListUI::FindGroup() {
    HOTFIX(FindGroup);
    const bool isFacility = _curType >= eFACILITIES_RANK_1 && _curType <= eFACILITIES_RANK_5;
    BuildingTypeItemGroup* found = nullptr;
    // All ranks share the group marked eSTRATEGIC, and the first such group is kept. For other
    // types a later match replaces an earlier one, so the order of itemGroups matters if a type is
    // listed twice.
    for (auto& group : itemGroups)
        if (group->buildingType == (isFacility ? eSTRATEGIC : _curType) && !(isFacility && found)) found = &group.Get();
    if (!found) Debug::LogError("should not happen here !");
    return found;
}

GuildBuildingBuildItem* GuildBuildingListUI::SelectedItem(BuildingTypeItemGroup* group) {
    HOTFIX_STATIC(GuildBuildingListUI, SelectedItem, group);
    // A hidden slot has no row in the current list, so its toggle does not count even when it is
    // on.
    for (const auto& item : group->items)
        if (item->GetObject().IsActiveSelf() && item->itemToggle->IsOn()) return item;
    return nullptr;
}

void GuildBuildingListUI::Refresh() {
    HOTFIX(Refresh);
    BuildingTypeItemGroup* const group = FindGroup();
    if (!group) return;
    const auto rows = RowsOf(_curType);
    if (IsWonderMode()) {
        ShowWonder(group);
    } else {
        // Rows beyond the last item are not shown, only logged: 5 rows on 3 items show the first
        // 3. In the other direction, 4 rows on 6 items hide slots 4 and 5.
        if (group->items.Size() < rows.size()) Debug::LogWarning("fundation building amount is over ui item count");
        for (std::size_t slot = 0; slot < group->items.Size(); ++slot) {
            group->items[slot]->GetObject().SetActive(slot < rows.size());
            if (slot < rows.size()) FillItem(*group->items[slot], *rows[slot]);
        }
        // Needs the items filled and the spare ones hidden, since it reads the row of each active
        // item.
        SelectItem(group);
    }
    RefreshCostTextAndBtnState();
}

void GuildBuildingListUI::ShowWonder(BuildingTypeItemGroup* group) {
    HOTFIX(ShowWonder, group);
    const auto rows = RowsOf(_curType);
    if (group->items.Empty()) return Debug::LogWarning("item length == 0 ????");
    const int tab = FirstTabOn();
    // The tab index doubles as the row index, so tab 1 shows rows[1]. When it is out of range,
    // item 0 keeps what it showed before.
    if (tab < 0 || tab >= int(rows.size())) return Debug::Log("setting index greater than toggle index ???");
    FillItem(*group->items[0], *rows[std::size_t(tab)]);
}

void GuildBuildingListUI::FillItem(GuildBuildingBuildItem& item, const Row& row) {
    HOTFIX(FillItem, item, row);
    item.SetWorldBuildingSetting(row, NeedSubsystem<GuildBuildingSystem>().GetGuildBuildingInfo(row.WorldBuildingID),
                                 _listInitData->areaSize);
}

void GuildBuildingListUI::SelectItem(BuildingTypeItemGroup* group) {
    HOTFIX(SelectItem, group);
    GuildBuildingBuildItem* choice = nullptr;
    bool isAnyOpen = false;
    for (const auto& item : group->items) {
        if (!item->GetObject().IsActiveSelf() || !item->itemToggle->IsInteractable()) continue;
        const Row& row = *item->BuildingSetting();
        // A facility counts as open only if its size equals the area size in the init data; a row
        // of any other kind counts once its toggle is usable.
        isAnyOpen = isAnyOpen || !row.IsFacility() || _listInitData->areaSize == row.Size;
        // Takes the first usable item, then lets the remembered row replace it. With A, B and C
        // usable and C remembered, the choice goes from A to C. Rows are compared by address, not
        // by id.
        if (!choice || &row == _chosen) choice = item;
    }
    // If nothing is open, the group may be left with no toggle on; otherwise it must keep one.
    if (group->buildingItemToggleGroup) group->buildingItemToggleGroup->allowSwitchOff = !isAnyOpen;
    // The choice goes on before the others go off, so there is no moment without an active toggle
    // while the group may forbid that.
    if (choice) choice->itemToggle->SetOn(true);
    for (const auto& item : group->items)
        if (item.Get() != choice) item->itemToggle->SetOn(false);
}

void GuildBuildingListUI::OnItemSelectedChange() {
    HOTFIX(OnItemSelectedChange);
    // Only the price and buttons are redone here; Refresh would run SelectItem and set the toggles
    // again.
    if (_listInitData) RefreshCostTextAndBtnState();
}

// What it costs.

int GuildBuildingListUI::CountOfType(EWorldBuildingType type) const {
    HOTFIX(CountOfType, type);
    std::vector<GuildBuildingSystem::Building> built;
    NeedSubsystem<GuildBuildingSystem>().GetGuildBuildingInfoByType(int(type), built);
    return int(built.size());
}

int GuildBuildingListUI::PointCostOf(const Row& row) const {
    HOTFIX(PointCostOf, row);
    // Other rows carry a fixed price. A tower's price depends on how many with the same
    // WorldBuildingID the alliance has, so 3 of them pass 3 to the formula. MayBuildTower, in
    // contrast, counts towers of every id.
    if (!row.IsTower()) return row.GuildPoint;
    std::vector<GuildBuildingSystem::Building> built;
    NeedSubsystem<GuildBuildingSystem>().GetGuildBuildingInfos(row.WorldBuildingID, built);
    return Formula::AllianceTowerGuildPointRequirement(int(built.size()));
}

int GuildBuildingListUI::DiagramCost() const {
    HOTFIX(DiagramCost);
    // Priced by the current rank and the number of buildings in it, not by the row, so all
    // facilities of one rank cost the same.
    return Formula::GuildStrategicBaseRequirement(_curType, CountOfType(_curType));
}

void GuildBuildingListUI::RefreshInfoText() {
    HOTFIX(RefreshInfoText);
    const auto* const texts = TextsOf(_curType);
    if (!texts) return;
    if (_curType == eTOWER) {
        int most = 0;
        NeedSubsystem<PlayerSystem>().GetAttributeValue(AttributeType::MaxGuildTowerAdd, most);
        // The text gets the count and the limit, such as 2 and 5. The limit remains 0 unless the
        // attribute call writes a value.
        return infoText->SetStringKey(texts->infoStr.Get(), {CountOfType(eTOWER), most});
    }
    if (_curType == eBASIC || IsWonderMode()) return infoText->SetStringKey(texts->infoStr.Get());
    // Despite its name, this list also supplies the names of facility ranks, because wonders have
    // already returned above. Without a match the old text stays.
    for (const auto& rank : wonderBuildingTypeSettings)
        if (rank->buildingType == _curType)
            return infoText->SetStringKey(texts->infoStr.Get(), {CountOfType(_curType), rank->strKey.Get()});
}

void GuildBuildingListUI::RefreshCostTextAndBtnState() {
    HOTFIX(RefreshCostTextAndBtnState);
    BuildingTypeItemGroup* const group = FindGroup();
    if (!group) return;
    RefreshInfoText();
    if (IsWonderMode()) {
        // Wonder mode uses item 0 alone. Its row is tested for null because ShowWonder can return
        // without filling it.
        const Row* const wonder = group->items.Empty() ? nullptr : group->items[0]->BuildingSetting();
        return wonderBuildBtn->SetInteractable(
            wonder && !NeedSubsystem<ActivitySystem>().GetWonderInfo(wonder->WorldBuildingID) &&
            !NeedSubsystem<GuildBuildingSystem>().GetGuildBuildingInfo(wonder->WorldBuildingID));
    }
    const GuildBuildingBuildItem* const item = SelectedItem(group);
    if (!item) {
        // With no selection nothing can be bought. _chosen is left alone, so a later Refresh can
        // still return to the last row.
        for (auto* const button : {&pointBtn, &goldBtn, &diagramBtn}) (*button)->SetInteractable(false);
        for (auto* const text : {&guildPointCostText, &goldCostText, &guildDiagramCostText}) (*text)->SetAmount(0);
        return;
    }
    // Remembers the row for SelectItem, which keeps the choice across the next Refresh.
    _chosen = item->BuildingSetting();
    if (_chosen->IsFacility()) {
        guildDiagramCostText->SetAmount(DiagramCost());
        // The button is enabled whatever the alliance owns; CanPay compares the balance at the
        // click and gives the hint.
        return diagramBtn->SetInteractable(true);
    }
    guildPointCostText->SetAmount(PointCostOf(*_chosen));
    goldCostText->SetAmount(Formula::GuildPointToGold(PointCostOf(*_chosen)));
    pointBtn->SetInteractable(true);
    goldBtn->SetInteractable(true);
}

// Building.

bool GuildBuildingListUI::CanPay(const Row& row) const {
    HOTFIX(CanPay, row);
    const auto& counts = NeedSubsystem<CountSystem>();
    if (row.IsFacility()) {
        // The cost is worked out anew at the click, since it grows out of a count that may have
        // changed since the text was set. A balance equal to the cost is enough.
        if (counts.GuildDiagram().Value() >= DiagramCost()) return true;
        HintManager::PushHintMessage("{UI_GuildBuilding_NotEnoughWorkingDrawing}");
    } else {
        if (counts.GuildPoint().Value() >= PointCostOf(row)) return true;
        HintManager::PushHintMessage("{UI_GuildBuilding_NotEnoughGuildPoint}");
    }
    return false;
}

bool GuildBuildingListUI::MayBuildTower() const {
    HOTFIX(MayBuildTower);
    int most = 0;
    const bool isLimited = NeedSubsystem<PlayerSystem>().GetAttributeValue(AttributeType::MaxGuildTowerAdd, most);
    // Without the attribute there is no limit. With a limit of 5, a count of 4 passes and 5 is
    // refused.
    if (!isLimited || CountOfType(eTOWER) < most) return true;
    HintManager::PushHintMessage("{UI_GuildBuilding_TowerNoGuildTech}");
    return false;
}

bool GuildBuildingListUI::MayBuildFacility(const Row& row) {
    HOTFIX(MayBuildFacility, row);
    int highestRank = 0;
    const bool isLimited =
        NeedSubsystem<PlayerSystem>().GetAttributeValue(MaxGuildStrategicBaseCanBuiltLevelAdd, highestRank);
    // Ranks count from 0 here: the first rank needs highestRank to be at least 1, and with
    // highestRank 2 the third rank gives 2 < 2 and is refused.
    if (!isLimited || row.Type - int(eFACILITIES_RANK_1) < highestRank) return true;
    HintManager::PushHintMessage("{UI_GuildBuilding_StrongHoldFacilityNoGuildTech}");
    const auto data = std::make_shared<GuildUIInitData>();
    data->UiType = GuildUIType::Technology;
    // Besides the hint, a refusal opens the guild window on the technology page with this research
    // as its entry.
    data->GuildTechInfo = NeedSubsystem<GuildTechSystem>().GuildTech().Get(StrongholdResearch);
    UIManager::Instance()->Show(UIName::GuildUI, data);
    return false;
}

bool GuildBuildingListUI::MayBuildWonder(const Row& row) const {
    HOTFIX(MayBuildWonder, row);
    const bool ownsFort = OwnsFort();
    if (ownsFort && !NeedSubsystem<ActivitySystem>().GetWonderInfo(row.WorldBuildingID)) return true;
    // A missing fort is reported first, even if the wonder already has info in ActivitySystem.
    HintManager::PushHintMessage(ownsFort ? "UI_GuildBuilding_End" : "UI_GuildBuilding_Need");
    return false;
}

void GuildBuildingListUI::Build(const GuildBuildingBuildItem& item, std::optional<int> goldCost) {
    HOTFIX(Build, item, goldCost);
    constexpr bool DestroyBacktrack = true;
    const Row* const row = item.BuildingSetting();
    const auto* const level = item.BuildLevelSetting();
    const auto& place = _listInitData->position;
    if (row->IsFacility()) {
        // A facility is requested directly at the given place, and goldCost plays no part. Without
        // a place no request is sent.
        if (place)
            NeedSubsystem<GuildBuildingSystem>().RequestBuild(row->WorldBuildingID, place->x, place->y, false, 0);
    } else if (goldCost) {
        // This branch depends on a gold cost being given, not on its size, so a cost of 0 still
        // builds by gold. Without a place, the overload without coordinates is used.
        if (place)
            WorldSceneUtility::BuildWorldBuildingByGold(place->x, place->y, row, level, *goldCost, DestroyBacktrack);
        else
            WorldSceneUtility::BuildWorldBuildingByGold(row, level, *goldCost, DestroyBacktrack);
    } else if (place) {
        WorldSceneUtility::BuildWorldBuilding(place->x, place->y, row, level, DestroyBacktrack);
    } else {
        WorldSceneUtility::BuildWorldBuilding(row, level, DestroyBacktrack);
    }
}

void GuildBuildingListUI::OnBuildClick() {
    HOTFIX(OnBuildClick);
    // For refusals that no other selection could change: they close the window. The later checks
    // return with it still open, so another item can be picked.
    const auto refuse = [this](const char* reason) {
        HideUi();
        HintManager::PushHintMessage(reason);
    };
    if (!NeedSubsystem<GuildSystem>().IsJoinGuild()) return refuse("UI_Guild_Audit_2");
    if (!MayManageAllianceBuildings()) return refuse("{Message_100009}");
    BuildingTypeItemGroup* const group = FindGroup();
    if (!group) return;
    if (const GuildBuildingBuildItem* const item = SelectedItem(group)) {
        const Row& row = *item->BuildingSetting();
        const bool isWonder = EWorldBuildingType(row.Type) == eWONDER;
        // Wonders have no price here and answer to MayBuildWonder instead. For the rest, cost is
        // checked before the limits, so at most one of these checks gives its hint.
        if (isWonder ? !MayBuildWonder(row) : !CanPay(row)) return;
        if (row.IsTower() && !MayBuildTower()) return;
        if (row.IsFacility() && !MayBuildFacility(row)) return;
        Build(*item);
    }
    // Also reached when nothing is selected; the window then closes without building.
    HideUi();
}

void GuildBuildingListUI::OnBuildByGoldClick() {
    HOTFIX(OnBuildByGoldClick);
    if (!MayManageAllianceBuildings()) return HintManager::PushHintMessage("{Message_100009}");
    BuildingTypeItemGroup* const group = FindGroup();
    if (!group) return;
    if (const GuildBuildingBuildItem* const item = SelectedItem(group)) {
        const Row& row = *item->BuildingSetting();
        // Only towers and eBASIC rows have a gold price; facilities are paid for in diagrams.
        if (!row.IsTower() && EWorldBuildingType(row.Type) != eBASIC)
            return Debug::LogError("should not happen here !!!");
        // Uses the same conversion as the displayed price, and Build receives this very amount.
        const int cost = Formula::GuildPointToGold(PointCostOf(row));
        if (NeedSubsystem<PlayerSystem>().Gold().Value() < cost) return MessageBoxUtility::GoldNotEnough();
        if (row.IsTower() && !MayBuildTower()) return;
        Build(*item, cost);
    }
    HideUi();
}

void GuildBuildingListUI::OnBuildSpecialClick() {
    HOTFIX(OnBuildSpecialClick);
    BuildingTypeItemGroup* const group = FindGroup();
    if (!group) return;
    // The row has to be ruled out as null here, because the lines below dereference it.
    if (group->items.Empty() || !group->items[0]->BuildingSetting()) return Debug::LogError("should not happen here !");
    const GuildBuildingBuildItem& item = *group->items[0];
    if (!MayBuildWonder(*item.BuildingSetting())) return;
    Build(item);
    HideUi();
}
