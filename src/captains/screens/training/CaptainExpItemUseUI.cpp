/*
 * Shows experience progress together with the items that raise it, for a captain or, when the init
 * data names none, for the player. That choice runs through the whole window: title, numbers, item
 * type, limit check and the way an item is used. Captain notices, item changes, player properties
 * and reconnections lead to Refresh, which redraws everything and closes the window once there is
 * no further level to fill. `_data` exists while the window is shown, and handlers that can fire
 * outside that time check it first.
 */
#include "captains/screens/training/CaptainExpItemUseUI.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "captains/Captain.h"
#include "captains/CaptainExpItemUiInitData.h"
#include "captains/CaptainSystem.h"
#include "captains/CaptainSystemEvents.h"
#include "captains/CurrentRecord.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/catalogue/ItemEvents.h"
#include "events/catalogue/SubsystemEvents.h"
#include "items/ItemSystem.h"
#include "items/MessageBoxUtility.h"
#include "player/system/PlayerSystem.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/StorageItemBind.h"
#include "tables/growth/PlayerLevelSettings.h"
#include "tables/items/ItemSettings.h"
#include "ui/copies/TakeTurnObject.h"
#include "views/items/ItemActions.h"
#include "views/items/ItemContinueUseOrBuyView.h"
#include "views/items/UseItemContentFiller.h"

ENGINE_COMPONENT(CaptainExpItemUseUI);

void CaptainExpItemUseUI::OnCreated() {
    HOTFIX(OnCreated);
    UIRootHandler::OnCreated();
    RegisterListener(&CaptainExpItemUseUI::OnCaptainNotify);
    RegisterListener(&CaptainExpItemUseUI::OnItemsChanged);
    RegisterListener<Subsystems::OnAllSysteManagerReadyEvent>(&CaptainExpItemUseUI::OnSystemsReady);
    // Both are watched in captain mode too; Refresh then simply reads the captain again.
    for (const PropertyKey own : {PropertyKey::PlayerLevel, PropertyKey::PlayerExp})
        SubscribeProperty<int>(own, &CaptainExpItemUseUI::Refresh);
}

void CaptainExpItemUseUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    _data = std::dynamic_pointer_cast<CaptainExpItemUiInitData>(InitData());
    // Missing or foreign init data turns into an empty record, which means the player's own
    // experience.
    if (!_data) _data = std::make_shared<CaptainExpItemUiInitData>();
    titleText->SetStringKey(_data->captain ? "{UI_CaptainEXP}" : "{UI_PlayerInfo_EXP}");
    // Set before Refresh fills the list, so that its items have a handler from the start.
    contentFiller->onUseClick = {this, &CaptainExpItemUseUI::OnItemUseClick};
    Refresh();
}

void CaptainExpItemUseUI::OnHide() {
    HOTFIX(OnHide);
    buyOrUseItemRoot->Hide();
    // From here on, late notices find no data and return early.
    _data = nullptr;
}

EItemType CaptainExpItemUseUI::ItemType() const {
    HOTFIX(ItemType);
    return _data->captain ? EItemType::eCAPTAIN_EXP_CARTD : EItemType::eEXP_CARD;
}

void CaptainExpItemUseUI::Refresh() {
    HOTFIX(Refresh);
    if (!_data) return;
    int exp = 0, needed = 0;
    if (const auto& captain = _data->captain) {
        typeText->SetStringKey("{UI_CaptainEXP_EXP}", {captain->Level});
        exp = captain->CurExp();
        // A captain at his maximum yields 0, which closes the window below.
        needed = captain->IsMaxExp() ? 0 : captain->MaxExp();
    } else if (const auto* const player = GetSubsystem<PlayerSystem>()) {
        const int level = player->Level().Value();
        typeText->SetStringKey("{UI_PlayerInfo_Level} {0}", {level});
        const auto* const next = TableManager::PlayerLevelSettings::Get(level + 1);
        exp = player->Exp().Value();
        // The requirement is kept in the row of the level to be reached: at level 7 it comes from
        // row 8. At the last level there is no such row, and 0 closes the window.
        needed = next ? next->Exp : 0;
    }
    // This also covers a missing player system, and it keeps the division for the progress bar
    // from having a zero divisor.
    if (needed <= 0) return DestroyUI();

    // The exchange stores the new value in any case, so the next refresh compares with it. A
    // change from 120 to 180 out of 500 plays the effect; a repeated 180, a 0 or exactly 500 does
    // not.
    if (exp != std::exchange(_data->exp, exp) && exp != 0 && exp != needed) expEffect->Play();
    expProgressBar->SetFillAmount(float(exp) / float(needed));
    expText->SetText(Core::Format("{0:#,0}/{1:#,0}", exp, needed));
    contentFiller->Refresh(ItemType(), 0, false, false, UseItemContentFiller::NoCheck, EItemType::eUNKNOWN);
    // Asked after the filler's Refresh, so that the answer fits the items just listed.
    emptyObj->SetActive(contentFiller->IsEmpty());
    buyOrUseItemRoot->RefreshContent();
}

void CaptainExpItemUseUI::OnSystemsReady() {
    HOTFIX(OnSystemsReady);
    if (!_data) return;
    // A reconnection may have replaced the captain's record; holding on to the old one would show
    // outdated numbers.
    _data->captain = CurrentRecordOf(_data->captain);
    Refresh();
}

void CaptainExpItemUseUI::OnCaptainNotify(const CaptainNotifyEvent& event) {
    HOTFIX(OnCaptainNotify, event);
    // The player's own mode has no captain to compare, and other captains' notices do not concern
    // this window.
    if (!_data || !_data->captain || event.CaptainRef->ID != _data->captain->ID) return;
    _data->captain = event.CaptainRef;
    Refresh();
}

void CaptainExpItemUseUI::OnItemsChanged(const NotifyItemRefresh& event) {
    HOTFIX(OnItemsChanged, event);
    // Changes to other item types cannot alter this list, so they cause no redraw.
    if (_data && event.IsItemAmountChange(ItemType())) Refresh();
}

void CaptainExpItemUseUI::OnItemUseClick(int itemID) {
    HOTFIX(OnItemUseClick, itemID);
    // The list reports just an id; one without a setting is ignored.
    if (const auto* const item = TableManager::ItemSettings::Get(itemID)) OnUseItem(*item, 0);
}

void CaptainExpItemUseUI::OnUseItem(const TableManager::ItemSetting& item, int amount) {
    HOTFIX(OnUseItem, item, amount);
    auto* const items = GetSubsystem<ItemSystem>();
    if (!items) return;
    const auto& captain = _data->captain;
    // One piece is tested here, to learn whether there is any room at all. How many to use is
    // settled later in the panel, which hands its amount to OnContinueUseItem.
    const auto limit =
        captain ? items->CheckCaptainItemWillOverLimit(*captain, item, 1) : items->CheckItemWillOverLimit(item, 1);
    // The message takes the place of the panel, so nothing is used on this path.
    if (limit == ItemSystem::OverLimitType::AlreadyOver) return MessageBoxUtility::ShowUseWillOverLimitConfirm();
    // The handler is assigned before the panel opens, so a confirmation reaches this window.
    buyOrUseItemRoot->onContinueUseClick = {this, &CaptainExpItemUseUI::OnContinueUseItem};
    const auto held = std::make_shared<StorageItemBind>(items->GetItem(item.ItemID), nullptr, "");
    if (captain)
        buyOrUseItemRoot->InitView(held, captain);
    else
        buyOrUseItemRoot->InitViewWithPlayerEXPCard(held);
}

void CaptainExpItemUseUI::OnUseItemContinuously(const TableManager::ItemSetting& item, int amount) {
    HOTFIX(OnUseItemContinuously, item, amount);
    // Goes straight to use, without the limit check and the panel of OnUseItem.
    OnContinueUseItem(item.ItemID, amount);
}

void CaptainExpItemUseUI::OnContinueUseItem(int id, int amount) {
    HOTFIX(OnContinueUseItem, id, amount);
    auto* const captains = GetSubsystem<CaptainSystem>();
    // The player's cards go through the general way of using items, whereas a captain's need his
    // id and therefore the captain system. Without that system nothing is sent.
    if (!_data->captain)
        ItemActions::UseOrComplain(id, amount);
    else if (captains)
        captains->AddExp(_data->captain->ID, id, amount);
}

void CaptainExpItemUseUI::OnBackClick() {
    HOTFIX(OnBackClick);
    DestroyUI();
}
