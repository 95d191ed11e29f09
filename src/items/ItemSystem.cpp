// The subsystem's life, the inventory, and what the server says.

#include "items/ItemSystem.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "app/subsystems/SubsystemClasses.h"
#include "core/config/ConstantDefine.h"
#include "core/log/Debug.h"
#include "core/text/AsWritten.h"
#include "core/types/Saturate.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/ItemEvents.h"
#include "events/properties/PropertyManager.h"
#include "items/UsedItemHint.h"
#include "net/messages/Message.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/Session.h"
#include "protocol/messages/Store.h"
#include "services/audio/AudioEventCollection.h"
#include "services/audio/AudioManagerSoundEngine.h"
#include "services/input/LocalPmCmdEvent.h"
#include "tables/items/ItemSettings.h"
#include "ui/hints/HintManager.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/windows/UIManager.h"

using TableManager::ItemSettings;

REGISTER_SUBSYSTEM(ItemSystem);

namespace {

constexpr const char* BoughtHint = "{Message_100027}";

/// The table of expected errors has the texts of all other refusals.
void HintAtTakenName(EErrorCode result) {
    // Both refusals share one message and differ only in its argument. Any other code shows
    // nothing here.
    if (result == EErrorCode::eEC_Guild_SetNameDuplicate)
        HintManager::PushHintMessage("{UI_Guild_GuildPermissions_21}", {"{UI_Guild_Enactment_16}"});
    else if (result == EErrorCode::eEC_Guild_SetShortNameDuplicate)
        HintManager::PushHintMessage("{UI_Guild_GuildPermissions_21}", {"{UI_Guild_Enactment_17}"});
}

// A template, since each response is a type of its own. The raw number is cast without a check
// that the enum knows it.
EErrorCode ResultOf(const auto& response) {
    return EErrorCode(response.nResult.Value());
}

}  // namespace

// DoInitProcess reads the item table and mirrors the player's resources, so both subsystems are
// declared as dependencies.
ItemSystem::ItemSystem() : NetworkSubsystemBase(SystemId) {
    AddDependencySubsystemId(SubsystemType::TableSystem);
    AddDependencySubsystemId(SubsystemType::PlayerSystem);
}

// OnReceiveMessage hands every message to RouteMessage, so a response reaches its method only if
// it is registered here.
void ItemSystem::OnAttached() {
    HOTFIX(OnAttached);
    Handle(&ItemSystem::OnLoadItems);
    Handle(&ItemSystem::OnItemsModified);
    Handle(&ItemSystem::OnUseItem);
    Handle(&ItemSystem::OnBuyGoods);
    Handle(&ItemSystem::OnBuyGifts);
    Handle(&ItemSystem::OnGetGifts);
    Handle(&ItemSystem::OnBuyUseGoods);
    Handle(&ItemSystem::OnSell);
    Handle(&ItemSystem::OnBuyAndUseItem);
    Handle(&ItemSystem::OnOpenChest);
    Handle(&ItemSystem::OnUseSpeedUpPack);
    usedEventSystem().RegisterListenerWithTagAndObject(&ItemSystem::ReceievePmCmdEvent, this, "ui");
}

// The event bus and the property listeners were given this object, so both have to let go of it
// here.
void ItemSystem::OnDetached() {
    HOTFIX(OnDetached);
    usedEventSystem().UnregisterAll(this);
    EndMirroring();
}

// Clearing the flag lets DoInitProcess load everything again on the new connection.
void ItemSystem::OnConnected() {
    HOTFIX(OnConnected);
    _loadItemSended = false;
}

// The records and their last amounts stay. The next DoInitProcess sets them to zero.
void ItemSystem::OnDisconnected(NetSystem::DisconnectReason reason) {
    HOTFIX(OnDisconnected, reason);
    EndMirroring();
}

void ItemSystem::OnReceiveMessage(NetSystem::Message& message) {
    HOTFIX(OnReceiveMessage, message);
    RouteMessage(message);
}

bool ItemSystem::DoInitProcess() {
    HOTFIX(DoInitProcess);
    // A repeated call on the same connection ends here. Both paths return false, since readiness
    // comes later, from SetReady in OnLoadItems.
    if (std::exchange(_loadItemSended, true)) return false;
    for (const auto& row : ItemSettings::GetAll()) {
        // A new id yields a null entry, which is filled at once. After a reconnect the old record
        // is found and kept, so those who hold it stay up to date.
        Item& item = _itemIdToItemInfoDic[row.ItemID];
        if (!item) item = std::make_shared<ItemInfoBind>(row);
        // OnLoadItems writes only the ids that the server lists, so without this an amount from an
        // earlier connection would remain.
        item->Amount = 0;
    }
    Load<Wire::MSG_CL2GS_LOAD_ITEMS_REQUEST>(false);
    // Has to follow the loop above, which would otherwise wipe the resource amounts copied here.
    MirrorResources();
    return false;
}

// Ties the records of five items to the player's properties: the present value is copied at once,
// later changes arrive through the listeners. An item or a property that is missing is skipped.
void ItemSystem::MirrorResources() {
    // Drops earlier subscriptions, so a second call does not leave two listeners on one record.
    EndMirroring();
    for (const auto& [type, key] : {std::pair(EItemType::eFOOD, PropertyKey::PlayerHasFood),
                                    {EItemType::eMETAL, PropertyKey::PlayerHasMetal},
                                    {EItemType::eOIL, PropertyKey::PlayerHasOil},
                                    {EItemType::eURANIUM, PropertyKey::PlayerHasUranium},
                                    {EItemType::eGOLD, PropertyKey::PlayerHasGold}}) {
        // For these five the number of the item type is also the item id.
        const Item item = GetItem(int(type));
        if (!item) continue;
        // The callback holds the record itself, so it needs no lookup and keeps the record alive
        // while subscribed.
        const auto listener = usedPropertyManager().Subscribe<std::int64_t>(
            key, [item](std::int64_t, std::int64_t amount) { item->Amount = Core::Saturate(amount); }, this);
        if (!listener) continue;
        // The callback only serves later changes, so the first value is copied by hand. An amount
        // of 5,000,000,000 is held as 2,147,483,647.
        item->Amount = Core::Saturate(listener->Value());
        _resourceListeners.push_back(listener);
    }
}

void ItemSystem::EndMirroring() {
    // The member is emptied before the loop starts, so a second call finds nothing left to
    // unsubscribe.
    for (const auto& listener : std::exchange(_resourceListeners, {})) listener->Unsubscribe();
}

ItemSystem::Item ItemSystem::GetItem(int itemId) const {
    HOTFIX(GetItem, itemId);
    const auto found = _itemIdToItemInfoDic.find(itemId);
    return found == _itemIdToItemInfoDic.end() ? nullptr : found->second;
}

// An unknown id gives 0, just like an item he has none of. GetItem tells the two apart.
int ItemSystem::GetItemAmount(int itemId) const {
    HOTFIX(GetItemAmount, itemId);
    const Item item = GetItem(itemId);
    return item ? item->Amount : 0;
}

// The list is a snapshot, but its pointers lead to the live records, those with an amount of 0
// included.
std::vector<ItemSystem::Item> ItemSystem::AllItems() const {
    HOTFIX(AllItems);
    std::vector<Item> items;
    items.reserve(_itemIdToItemInfoDic.size());
    for (const auto& [id, item] : _itemIdToItemInfoDic) items.push_back(item);
    return items;
}

bool ItemSystem::IsAnyCaptainExpItem() const {
    HOTFIX(IsAnyCaptainExpItem);
    const auto cards = ItemSettings::GetItemsByItemType(int(EItemType::eCAPTAIN_EXP_CARTD));
    // A type without a list gives false, like a list of which he owns nothing.
    return cards && std::ranges::any_of(*cards, [this](const auto* card) { return GetItemAmount(card->ItemID) > 0; });
}

void ItemSystem::OnLoadItems(const Wire::MSG_GS2CL_LOAD_ITEMS_RESPONSE& response) {
    HOTFIX(OnLoadItems, response);
    if (response.nResult == EErrorCode::eEC_Success) {
        for (const auto& entry : response.items) {
            if (const Item item = GetItem(entry->id))
                item->Amount = entry->amount;
            else
                Debug::LogErrorFormat("MSG_GS2CL_LOAD_ITEMS_RESPONSE client does not contain item ID : {0}",
                                      entry->id.Value());
        }
        const auto refresh = NotifyItemRefresh::Allocate();
        // Tells listeners to rebuild everything, in place of the single changes that
        // OnItemsModified lists.
        refresh->NeedRebuildAll = true;
        usedEventSystem().SendEvent(refresh);
    }
    // Also done after a failure, so the subsystem becomes ready with the zeros from DoInitProcess
    // and the mirrored resources.
    SetReady(true);
}

// Entries carry new totals, not differences. With 5 in the record and 8 in the entry, the change
// from 5 to 8 is listed and the record then holds 8.
void ItemSystem::OnItemsModified(const Wire::MSG_GS2CL_ITEMS_MODIFICATION_NOTIFY& notify) {
    HOTFIX(OnItemsModified, notify);
    const auto refresh = NotifyItemRefresh::Allocate();
    for (const auto& entry : notify.items) {
        const Item item = GetItem(entry->id);
        if (!item) {
            Debug::LogErrorFormat("MSG_GS2CL_ITEMS_MODIFICATION_NOTIFY client does not contain item ID : {0}",
                                  entry->id.Value());
            continue;
        }
        // Has to come before the assignment below, which overwrites the old amount.
        if (item->Amount != entry->amount) refresh->AddItemAmountChange(item->Id, item->Amount, entry->amount);
        item->Amount = entry->amount;
    }
    // Sent once for the whole message, even when no amount differed.
    usedEventSystem().SendEvent(refresh);
}

void ItemSystem::OnUseItem(const Wire::MSG_GS2CL_USE_ITEM_RESPONSE& response) {
    HOTFIX(OnUseItem, response);
    const int itemId = response.itemId;
    const EErrorCode result = ResultOf(response);
    // Sent for failures too, and with ForceNow, so that listeners learn the result before a box or
    // hint is shown.
    usedEventSystem().SendEvent(OnUseItemResultEvent::Allocate(itemId, response.amount, result), EventSystem::ForceNow);
    // Has to be tested before the general failure below, which would show nothing for this code.
    if (result == EErrorCode::eEC_Item_ExceedUsingCountLimit) return OnStaminaItemExceedUsing();
    if (result != EErrorCode::eEC_Success) return HintAtTakenName(result);

    // The usual hint needs the table row. Without one, the error is logged and the hint names the
    // bare id.
    if (const auto* const row = ItemSettings::Get(itemId)) return HintAtUsedItem(*row, response.amount);
    Debug::LogErrorFormat("Cant Get Item Setting {0}", itemId);
    HintManager::PushHintMessage("{Message_100042}", {itemId});
}

// Sends no result event. A failure is only logged, and the player sees no hint.
void ItemSystem::OnUseSpeedUpPack(const Wire::MSG_GS2CL_USE_SPEED_UP_ITEM_PACK_RESPONSE& response) {
    HOTFIX(OnUseSpeedUpPack, response);
    if (response.nResult == EErrorCode::eEC_Success)
        return HintManager::PushHintMessage(HintType::ItemUse, "{AutoUse_8}");
    Debug::LogErrorFormat("MSG_GS2CL_USE_SPEED_UP_ITEM_PACK_RESPONSE fail {0}", ResultOf(response));
}

void ItemSystem::OnOpenChest(const Wire::MSG_GS2CL_OPEN_CHEST_NOTFIY& notify) {
    HOTFIX(OnOpenChest, notify);
    usedEventSystem().SendEvent(NotifyRewardListEvent::Allocate(notify));
}

// Leaves the amounts alone. They change when the server reports them to OnItemsModified.
void ItemSystem::OnBuyGoods(const Wire::MSG_GS2CL_BUY_GOODS_RESPONSE& response) {
    HOTFIX(OnBuyGoods, response);
    if (response.nResult == EErrorCode::eEC_Success) return HintManager::PushHintMessage(BoughtHint);
    Debug::LogFormat("MSG_GS2CL_BUY_GOODS_RESPONSE {0}", response.nResult.Value());
}

// Tests the results in the same order as OnUseItem, but sends its event only on success.
void ItemSystem::OnBuyUseGoods(const Wire::MSG_GS2CL_BUY_USE_GOODS_RESPONSE& response) {
    HOTFIX(OnBuyUseGoods, response);
    if (response.nResult == EErrorCode::eEC_Item_ExceedUsingCountLimit) return OnStaminaItemExceedUsing();
    if (response.nResult != EErrorCode::eEC_Success) return HintAtTakenName(ResultOf(response));
    HintManager::PushHintMessage(BoughtHint);
    usedEventSystem().SendEvent(OnBuyUseGoodsSuccess::Allocate(response.GoodsID, response.Amount));
}

void ItemSystem::OnBuyGifts(const Wire::MSG_GS2CL_BUY_GIFTS_RESPONSE& response) {
    HOTFIX(OnBuyGifts, response);
    if (response.nResult == EErrorCode::eEC_Success) return HintManager::PushHintMessage("{Message_100059}");
    Debug::LogFormat("MSG_GS2CL_BUY_GIFTS_RESPONSE {0}", response.nResult.Value());
}

void ItemSystem::OnGetGifts(const Wire::MSG_GS2CL_GET_GIFTS_NOTIFY& notify) {
    HOTFIX(OnGetGifts, notify);
    // The giver's name is free text, while parameters may also be text keys, as in
    // HintAtTakenName. AsWritten has it shown as it stands.
    HintManager::PushHintMessage(HintType::System, "{Message_100045}", {Core::AsWritten(notify.strGiverName)});
}

void ItemSystem::OnSell(const Wire::MSG_GS2CL_STORE_UISELL_RESPONSE& response) {
    HOTFIX(OnSell, response);
    HintManager::PushHintMessage(BoughtHint);
}

void ItemSystem::OnBuyAndUseItem(const Wire::MSG_GS2CL_STORE_UISELL_USE_RESPONSE& response) {
    HOTFIX(OnBuyAndUseItem, response);
    const EErrorCode result = ResultOf(response);
    // Listeners get every result, before the hint. The hint and the sound below follow only on
    // success.
    usedEventSystem().SendEvent(OnBuyAndUseItemResultEvent::Allocate(response.itemId, response.amount, result),
                                EventSystem::ForceNow);
    if (result != EErrorCode::eEC_Success) return HintAtTakenName(result);
    HintManager::PushHintMessage(BoughtHint);
    if (auto* const sounds = Utility::Audio::AudioManagerSoundEngine::Instance())
        sounds->PlayClickSound(AudioEventCollection::Default().UIButtonBuyItem->AudioId());
}

// The shared end of OnUseItem and OnBuyUseGoods when a use goes over the count limit. The box
// states the limit from the player system, so without that system none is shown.
void ItemSystem::OnStaminaItemExceedUsing() {
    HOTFIX(OnStaminaItemExceedUsing);
    const auto* const player = GetOtherSystem<PlayerSystem>();
    if (!player) return;
    // The stamina card is named whichever item was refused.
    MessageBoxManager::Instance()->Show(MessageBoxRequest::CreateExceedItemUseTime(
        ConstantDefine::StaminaItemId, player->MaxAdventureSupplyTime().Value(),
        Action::Unowned([] { UIManager::Instance()->Show(UIName::VipWelfareUI, false); })));
}
