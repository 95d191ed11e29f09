// Using and buying from the storage window.

#include <algorithm>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/config/ConstantDefine.h"
#include "core/types/Saturate.h"
#include "engine/script/Hotfix.h"
#include "events_and_quests/conditions/ConditionCheck.h"
#include "events_and_quests/conditions/ConditionTypes.h"
#include "items/ItemSystem.h"
#include "items/MessageBoxUtility.h"
#include "items/screens/storage/StorageUI.h"
#include "player/ChangeNameInitData.h"
#include "player/system/PlayerSystem.h"
#include "tables/StorageItemBind.h"
#include "tables/base/ConditionSettings.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/items/ItemEffectSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/StoreSettings.h"
#include "ui/hints/HintManager.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/windows/UIManager.h"
#include "views/items/ItemActions.h"
#include "views/items/ItemContinueUseOrBuyView.h"
#include "world/alerts/AlertSystem.h"
#include "world/fleets/FleetSystem.h"

using TableManager::ItemSetting;
using TableManager::ParameterSettings;
using TableManager::StoreSetting;

// Special cases come before plain use, and the first that fits ends the click: a full limit, the
// random teleport, captain experience with its own window, then renaming. Only what is left goes
// straight to UseItem.
void StorageUI::OnItemUseClick(int itemId) {
    HOTFIX(OnItemUseClick, itemId);
    const Entry entry = FindByItem(_selectedItems, itemId);
    if (!entry) return;
    const ItemSetting& item = *entry->SelfData->BaseData;
    if (IsOverLimit(item)) return;
    if (itemId == ConstantDefine::TeleportRandomItemID)
        AskToTeleport(entry);
    else if (EItemType(item.Type) == EItemType::eCAPTAIN_EXP_CARTD)
        UIManager::Instance()->Show(UIName::CaptainExpUI, Engine::MakeData(itemId));
    else if (!OpenRenaming(item))
        UseItem(entry);
}

bool StorageUI::IsOverLimit(const ItemSetting& item) const {
    HOTFIX(IsOverLimit, item);
    // Asks about a single one, and only AlreadyOver blocks. An item that would merely pass the
    // limit by being used is let through.
    if (NeedSubsystem<ItemSystem>().CheckItemWillOverLimit(item, 1) != ItemSystem::OverLimitType::AlreadyOver)
        return false;
    MessageBoxUtility::ShowUseWillOverLimitConfirm();
    return true;
}

void StorageUI::AskToTeleport(const Entry& entry) {
    HOTFIX(AskToTeleport, entry);
    // A missing FleetSystem counts as being unable to teleport.
    if (auto* const fleets = GetSubsystem<FleetSystem>(); !fleets || !fleets->CanTeleport()) {
        MessageBoxManager::Instance()->Show(MessageBoxRequest::CreateCantTeleport());
        return;
    }
    AlertState state = AlertState::None;
    if (auto* const alerts = GetSubsystem<AlertSystem>()) alerts->HasAlertState(state);
    // Only a scout or an attack calls for a question. Without an AlertSystem the state stays None,
    // and the item is used at once.
    if (state != AlertState::Scout && state != AlertState::Attack) return UseItem(entry);

    MessageBoxManager::Ask({.title = "{Message_100070}",
                            .content = "{Message_100071}",
                            .onYes = {this, [this, entry] { UseItem(entry); }},
                            .hasCloseButton = true});
}

bool StorageUI::OpenRenaming(const ItemSetting& item) {
    HOTFIX(OpenRenaming, item);
    if (EItemType(item.Type) != EItemType::eCHANGE_IMAGE || !item.IsNameItem()) return false;
    const auto effect = EItemEffectType(item.ItemEffectSetting()->Type);
    const TableManager::ConditionSetting* failed = nullptr;
    // A plain change of name skips the item's conditions; other name items must meet them. Of the
    // failures, only a lack of alliance authority brings a hint.
    if (effect == EItemEffectType::eCHANGE_NAME || ConditionCheck::CheckConditions(item.ConditionList(), failed))
        UIManager::Instance()->Show(UIName::PlayerChangeNameUI, ChangeNameInitData::Create(effect, false, ""));
    else if (failed && EConditionType(failed->Type) == EConditionType::eGuild_Authority)
        HintManager::PushHintMessage("{Message_100123}");
    // True even when the conditions failed: the item is a renaming one, and OnItemUseClick must
    // not pass it on to UseItem.
    return true;
}

void StorageUI::UseItem(const Entry& entry) {
    HOTFIX(UseItem, entry);
    const ItemSetting& item = *entry->SelfData->BaseData;
    // Checked again because AskToTeleport may call this much later, from its answer, when the
    // limit may have been reached.
    if (IsOverLimit(item)) return;
    // Three of a continuous item open the dialog for the amount. A single one is confirmed
    // instead, and an item with neither flag is used without a question.
    if (item.ContinuousUse && entry->SelfData->Amount != 1) return AskHowManyToUse(entry);
    const ItemSystem::Action useOne{this, [&item] { ItemActions::Use(item.ItemID, 1); }};
    if (item.ContinuousUse || item.DoubleConfirm)
        NeedSubsystem<ItemSystem>().ShowUseDoubleComfirm(useOne, entry->SelfData, item.FullName(), 1);
    else
        useOne();
}

void StorageUI::AskHowManyToUse(const Entry& entry) {
    HOTFIX(AskHowManyToUse, entry);
    if (!buyOrUseItemRoot) return;
    // Set before each opening, as the dialog is shared with buying.
    buyOrUseItemRoot->onContinueUseClick = {this, ItemActions::Use};
    ItemActions::AskHowManyToUse(*buyOrUseItemRoot, entry);
}

// An empty result means a foreign currency and differs from 0, which means that the player has
// none of a known one.
std::optional<std::int64_t> StorageUI::FundsFor(const StoreSetting& goods) const {
    const PlayerSystem& player = NeedSubsystem<PlayerSystem>();
    if (EItemType(goods.CurrencyType) == EItemType::eGUILD_COIN) return player.GuildCoin().Value();
    if (EItemType(goods.CurrencyType) == EItemType::eGOLD) return player.Gold().Value();
    return {};
}

// Callers come here only after FundsFor gave a value, so whatever is not gold is alliance coins.
void StorageUI::ShowLackOfFunds(const StoreSetting& goods) const {
    HOTFIX(ShowLackOfFunds, goods);
    if (EItemType(goods.CurrencyType) == EItemType::eGOLD)
        MessageBoxUtility::GoldNotEnough();
    else
        NeedSubsystem<ItemSystem>().ShowNotEnoughGuildCoinHint();
}

void StorageUI::OnItemBuyClick(int goodsId) {
    HOTFIX(OnItemBuyClick, goodsId);
    const Entry entry = FindByGoods(_selectedItems, goodsId);
    if (!entry) return;
    const StoreSetting& goods = *entry->StoreData;
    const int room = ParameterSettings::SingleSetting().MaxItemCount - entry->SelfData->Amount;
    if (room <= 0)
        return HintManager::PushHintMessage(MessageBoxRequest::GetMessageBoxText(MessageBoxText::PurchaseFail));

    const std::optional<std::int64_t> funds = FundsFor(goods);
    // With 250 coins and a price of 100 this is 2. A free offer is bounded by the room alone. An
    // unknown currency gives 1, which leads to the other overload, where the purchase ends for
    // want of funds.
    const std::int64_t affordable = !funds ? 1 : goods.Price > 0 ? *funds / goods.Price : room;
    if (affordable < 1) return ShowLackOfFunds(goods);
    if (affordable == 1) return OnItemBuyClick(goods, 1);
    if (!buyOrUseItemRoot) return;
    buyOrUseItemRoot->onContinueBuyClick = {
        this, [this](const StoreSetting& chosen, int amount) { OnItemBuyClick(chosen, amount); }};
    // The smaller value is taken before narrowing: 10000 affordable with room for 300 gives 300,
    // and since room is an int, the result fits.
    buyOrUseItemRoot->InitView(entry, int(std::min<std::int64_t>(affordable, room)));
}

// Checks limit and funds afresh, since the amount may come from a dialog that was open while both
// changed.
void StorageUI::OnItemBuyClick(const StoreSetting& goods, int amount) {
    HOTFIX(OnItemBuyClick, goods, amount);
    ItemSystem* const items = &NeedSubsystem<ItemSystem>();
    if (items->CheckBuyWillOverLimit(items->GetItemAmount(goods.ItemIndex), amount)) return;
    const std::optional<std::int64_t> funds = FundsFor(goods);
    if (!funds) return;
    // Widened before multiplying: 50000 times 50000 is 2500000000, too much for a signed 32-bit
    // int.
    const std::int64_t total = std::int64_t(goods.Price) * amount;
    if (*funds < total) return ShowLackOfFunds(goods);
    const ItemSystem::Action buy{items, [items, &goods, amount] { items->BuyItem(goods, amount); }};
    // Gold is spent only after a confirmation; alliance coins are spent at once.
    if (EItemType(goods.CurrencyType) == EItemType::eGOLD)
        MessageBoxManager::Instance()->ShowPurchaseCheck(Core::Saturate(total), buy);
    else
        buy();
}
