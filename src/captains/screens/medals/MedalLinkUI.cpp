/*
 * Runs a window that lists the stages dropping one item, next to the amount the player has and
 * needs. OnShow takes the item from the init data, and Init builds a row per stage; the rows call
 * back for drop details and for the stamina offer. Afterwards listeners keep _amount, the stamina
 * text and the rows up to date. The large item icon and the drop list share one place, so
 * ShowDetails and HideDetails switch them as a pair.
 */
#include "captains/screens/medals/MedalLinkUI.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "battle/stage/BattleSceneEvent.h"
#include "battle/stage/PVESweepInitData.h"
#include "captains/CaptainSystem.h"
#include "captains/CaptainSystemEvents.h"
#include "captains/Medal.h"
#include "captains/screens/medals/MedalDropListUI.h"
#include "captains/screens/medals/MedalStageItemUI.h"
#include "core/config/ConstantDefine.h"
#include "core/text/ORVUtility.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "events/catalogue/ItemEvents.h"
#include "items/ItemSystem.h"
#include "player/system/PlayerSystem.h"
#include "tables/items/ItemSettings.h"
#include "tables/player/LinkSettings.h"
#include "tables/world/StageSettings.h"
#include "ui/windows/UIManager.h"
#include "views/items/ItemActions.h"
#include "views/items/ItemInfoBindView.h"
#include "views/items/ItemUseOrBuyView.h"

ENGINE_COMPONENT(MedalLinkUI);

namespace {

constexpr int StaminaStore = 1;

// Follows the item's source link to its stages, in table order. An unknown link gives an empty
// list, and links that lead to no stage are left out: three links of which one has no stage give
// two rows.
std::vector<const TableManager::PVEStageSetting*> StagesThatDrop(const TableManager::ItemSetting& item) {
    std::vector<const TableManager::PVEStageSetting*> stages;
    const auto links = TableManager::SourceLinkSettings::GetLinkList(item.SourceLink);
    if (!links) return stages;
    for (const auto* const link : *links)
        if (const auto* const stage = link->Stage()) stages.push_back(stage);
    return stages;
}

}  // namespace

void MedalLinkUI::OnCreated() {
    HOTFIX(OnCreated);
    UIRootHandler::OnCreated();
    RegisterListener(&MedalLinkUI::OnMedalNotify);
    RegisterListener<NotifyItemRefresh>(&MedalLinkUI::OnItemsChanged);
    RegisterListener(&MedalLinkUI::OnStageNews);
    // A VIP may play more often.
    for (const PropertyKey own : {PropertyKey::PlayerHasStamina, PropertyKey::MaxStamina, PropertyKey::PlayerVip})
        SubscribeProperty<int>(own, &MedalLinkUI::RefreshStamina);
}

// Init has to come first: HideDetails and RefreshStamina walk the rows it builds, and
// RefreshAmount prints the amounts it stores. The window may be shown again for another item, so
// an open drop list or stamina offer from last time is put away here.
void MedalLinkUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    const auto& data = Engine::TakeData<MedalLinkInitData>(InitData());
    Init(*data.ItemSetting, data.NeedAmount, data.Amount);
    HideDetails();
    StaminaItem->Hide();
    RefreshStamina();
    RefreshAmount();
}

void MedalLinkUI::Init(const TableManager::ItemSetting& itemSetting, int needAmount, int amount) {
    HOTFIX(Init, itemSetting, needAmount, amount);
    // Only the address is kept, so the setting must outlive its use by this window.
    _itemSetting = &itemSetting;
    _needAmount = needAmount;
    _amount = amount;
    ItemIcon->InitView(_itemSetting, false);
    ItemIcon->onClick = {this, &MedalLinkUI::ShowItemHint};
    // Each row gets this window to call back into, and its own stage.
    _stageList.Show(*StageUI, StagesThatDrop(itemSetting), [this](MedalStageItemUI& row, const auto* stage) {
        row.Init(*this, *stage);
        row.ShowItemUseOrBuyEvent = {this, &MedalLinkUI::ShowItemUseOrBuy};
    });
}

void MedalLinkUI::RefreshAmount() {
    HOTFIX(RefreshAmount);
    ItemIcon->SetAmountText(ORVUtility::ItemNeedAmountText(_amount, _needAmount));
}

// Rewrites the stamina text, for example "35/120", and refreshes the shown rows, which read their
// remaining plays again. Without a PlayerSystem all of it stays as it was.
void MedalLinkUI::RefreshStamina() {
    HOTFIX(RefreshStamina);
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (!player) return;
    StaminaText->SetText(Core::Format("{0}/{1}", player->Stamina().Value(), player->StaminaMax().Value()));
    for (MedalStageItemUI* const row : _stageList.Shown<MedalStageItemUI>()) row->Refresh(player->Stamina().Value());
}

// Called by the row whose toggle was clicked. It turns off the toggles of the other rows only; the
// calling row turns its own on after this returns.
void MedalLinkUI::ShowDetails(MedalStageItemUI& row, const TableManager::PVEStageSetting& stageSetting) {
    HOTFIX(ShowDetails, row, stageSetting);
    for (MedalStageItemUI* const other : _stageList.Shown<MedalStageItemUI>())
        if (other != &row) other->HideDetail();
    // The list is filled before it takes the place of the item icon.
    DropListUI->Init(stageSetting, {this, &MedalLinkUI::ShowItemHint});
    DropListUI->GetObject().SetActive(true);
    ItemIcon->GetObject().SetActive(false);
}

// The reverse of ShowDetails, for all rows alike. Rows also call it before a sweep.
void MedalLinkUI::HideDetails() {
    HOTFIX(HideDetails);
    for (MedalStageItemUI* const row : _stageList.Shown<MedalStageItemUI>()) row->HideDetail();
    ItemIcon->GetObject().SetActive(true);
    DropListUI->GetObject().SetActive(false);
}

void MedalLinkUI::ShowItemHint(int itemID, Engine::RectTransform* target) {
    HOTFIX(ShowItemHint, itemID, target);
    ItemActions::ShowHint(itemID, target);
}

void MedalLinkUI::ShowItemUseOrBuy() {
    HOTFIX(ShowItemUseOrBuy);
    StaminaItem->InitView(ConstantDefine::StaminaItemId, "{UI_Stage_Stamina}", {}, StaminaStore);
}

void MedalLinkUI::OnReloaded() {
    HOTFIX(OnReloaded);
    const auto* const captains = GetSubsystem<CaptainSystem>();
    if (!captains || !_itemSetting) return;
    // Without a medal record the amount shown so far is kept.
    if (const auto medal = captains->GetMedal(TableManager::ItemSettings::GetCaptainIDByItemID(_itemSetting->ItemID)))
        _amount = medal->Count;
    RefreshAmount();
}

void MedalLinkUI::OnMedalNotify(const MedalNotifyEvent& event) {
    HOTFIX(OnMedalNotify, event);
    // The comparison is by address: the captain's item must be the very table entry this window
    // shows. Before the first Init _itemSetting is null, so any notice is dropped here too.
    const auto* const medal = TableManager::ItemSettings::GetItemsByCaptainID(event.MedalRef->ID);
    if (!medal || medal != _itemSetting) return;
    _amount = event.MedalRef->Count;
    RefreshAmount();
}

void MedalLinkUI::OnItemsChanged() {
    HOTFIX(OnItemsChanged);
    const auto* const items = GetSubsystem<ItemSystem>();
    if (!items || !_itemSetting) return;
    // An item that belongs to a captain is a medal, and its count arrives through OnMedalNotify.
    // Only other items are counted in the ItemSystem.
    if (TableManager::ItemSettings::GetCaptainIDByItemID(_itemSetting->ItemID) != 0) return;
    _amount = items->GetItemAmount(_itemSetting->ItemID);
    RefreshAmount();
}

void MedalLinkUI::OnStageNews(const BattleSceneEvent& event) {
    HOTFIX(OnStageNews, event);
    // A hidden window neither refreshes nor opens the sweep result. For a visible one every battle
    // event refreshes the rows, but only a sweep response brings up the rewards.
    if (!IsVisible()) return;
    RefreshStamina();  // the plays that are left have changed
    if (event.battleEventType == BattleSceneEvent::BattleEventType::OnSweepResponse)
        UIManager::Instance()->Show(UIName::PVESweepUI, std::make_shared<PVESweepInitData>(event.Rewards));
}
