/*
 * Shows one gift of the alliance in one of two looks, chosen by its state: unopened with a
 * countdown, or opened with its reward and what the alliance has gained. Set stores the gift that
 * the countdown and the buttons work on later, so it has to come first. The buttons do not change
 * the row themselves: they send a request or an event, and the row changes when the list is
 * refreshed. A countdown that runs out is likewise reported by an event.
 */
#include "alliance/screens/gifts/GuildGiftListItem.h"

#include "alliance/GuildChangeEvents.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "core/types/Format.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "protocol/messages/Alliance.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/time/TimeManager.h"
#include "services/time/WireDate.h"
#include "tables/ItemInfoBind.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/ItemTypes.h"
#include "tables/items/RewardSettings.h"
#include "views/items/ItemActions.h"
#include "views/items/ItemInfoBindView.h"

ENGINE_COMPONENT(GuildGiftListItem);

void GuildGiftListItem::Set(const std::shared_ptr<Wire::GuildGift>& gift) {
    HOTFIX(Set, gift);
    StopCountDown();  // of the gift that the row showed before
    _gift = gift;
    const auto* const item = TableManager::ItemSettings::Get(gift->giftItem);
    if (!item) return Debug::LogError(Core::Format("GuildSetting is null, giftItem Id:{0}", gift->giftItem.Value()));
    GiftName->SetText(item->FullName());
    if (gift->state == EGuildGiftState::eNotRewarded) ShowUnopened(*item);
    if (gift->state == EGuildGiftState::eReward) ShowOpened(*item);
}

// A row can be filled again with a gift in the other state, so each look must also switch off what
// the other one has switched on.
void GuildGiftListItem::SetOpened(bool isOpened) {
    for (Engine::SceneObject* const object : {ReceivedIcon.Get(), &ClearButton->GetObject()})
        object->SetActive(isOpened);
    for (Engine::SceneObject* const object : {&ReceiveButton->GetObject(), &ExpiredTime->GetObject()})
        object->SetActive(!isOpened);
}

void GuildGiftListItem::ShowUnopened(const TableManager::ItemSetting& gift) {
    HOTFIX(ShowUnopened, gift);
    ItemIcon->InitView(&gift, false);
    ItemIcon->onClick = {this, &ItemActions::ShowHint};
    ContainerName->GetObject().SetActive(false);
    ContainerCount->GetObject().SetActive(false);
    // Id 0 stands for no gain: where the item table has no such id, ShowGain hides both icons and
    // the count.
    ShowGain(0, 0);
    SetOpened(false);
    StartCountDown();
}

void GuildGiftListItem::ShowOpened(const TableManager::ItemSetting& gift) {
    HOTFIX(ShowOpened, gift);
    const int rewardId = _gift->rewardItem, amount = _gift->rewardAmount;
    const auto* const reward = TableManager::ItemSettings::Get(rewardId);
    if (!reward) return Debug::LogError(Core::Format("RewardItemSetting is null rewardItem Id:{0}", rewardId));
    // The reward comes with the gift's message, but the gain is looked up: TargetIndex of the gift
    // item leads to a chest, whose first entry is shown. Both lookups are done before the parts
    // below change, so a missing row does not leave them half filled.
    const auto chest = TableManager::RewardChestSettings::GetRewardsByRewardId(gift.TargetIndex);
    if (!chest || chest->empty())
        return Debug::LogError(Core::Format("RewardChestSettings is null TargetIndex:{0}", gift.TargetIndex));
    ItemIcon->InitView(std::make_shared<ItemInfoBind>(*reward), ItemInfoBindView::NoNeed, false);
    ItemIcon->onClick = {this, &ItemActions::ShowHint};
    ContainerName->SetText(reward->FullName());
    ContainerName->GetObject().SetActive(true);
    ContainerCount->SetText(Core::Format("{0:#,0}", amount));
    // A single item needs no number, so 1 is hidden.
    ContainerCount->GetObject().SetActive(amount != 1);
    ShowGain(chest->front()->ItemIndex, chest->front()->Amount);
    SetOpened(true);
}

void GuildGiftListItem::ShowGain(int itemId, int amount) {
    HOTFIX(ShowGain, itemId, amount);
    const auto* const item = TableManager::ItemSettings::Get(itemId);
    const bool isExp = item && EItemType(item->Type) == EItemType::eGUILD_GIFT_EXP;
    const bool isPower = item && EItemType(item->Type) == EItemType::eGUILD_GIFT_KEY_POINT;
    GuildGiftExpIcon->SetActive(isExp);
    GiftPowerIcon->SetActive(isPower);
    // The count belongs to one of the two icons and goes when neither applies, as for an item of
    // another type or an unknown one.
    PowerOrExpCount->GetObject().SetActive(isExp || isPower);
    PowerOrExpCount->SetText(Core::Format("{0:#,0}", amount));
}

// The time that is left to open it.

void GuildGiftListItem::StartCountDown() {
    HOTFIX(StartCountDown);
    // The id must be stored before the first CountDown. If the time is already over, that call
    // stops the timer by this id; in the other order it would find 0, and the timer would go on
    // running.
    _timerId = Schedule(0.5f, &GuildGiftListItem::CountDown);
    CountDown();
}

void GuildGiftListItem::StopCountDown() {
    HOTFIX(StopCountDown);
    // The id is cleared as it is read, so a second stop does nothing.
    if (const int timer = std::exchange(_timerId, 0)) Unschedule(timer);
}

void GuildGiftListItem::CountDown() {
    HOTFIX(CountDown);
    // Measured against the server's time, so the clock of the device does not matter.
    const Core::TimeSpan left =
        Utility::Time::ServerTimeOf(_gift->deadline) - TimeManager::Instance()->ServerDateTime();
    // Fractions are cut off: 59.9 seconds left are shown as 59. Exactly zero counts as over.
    if (left > Core::TimeSpan())
        return ExpiredTime->SetText(ORVUtility::SecondsToRemainingTimeString(std::int64_t(left.TotalSeconds())));
    // Stopped before the event goes out, so that the next tick does not report the same gift
    // again.
    StopCountDown();
    SendEvent(GuildGiftTimeOutEvent::Allocate(_gift->index));
}

// Buttons.

void GuildGiftListItem::OnClickReceiveButton() {
    HOTFIX(OnClickReceiveButton);
    if (auto* const guilds = GetSubsystem<GuildSystem>()) guilds->RequestGuildReward(_gift->index);
}

void GuildGiftListItem::OnClickClearButton() {
    HOTFIX(OnClickClearButton);
    const auto* const guilds = GetSubsystem<GuildSystem>();
    if (!guilds || !guilds->GuildGiftInfo()) return;
    // The mark comes before the event, because the list and the panel read the gift info again
    // when the event reaches them.
    guilds->GuildGiftInfo()->AddFakeClear(_gift->index);
    SendEvent(ClearGuildGiftResponseEvent::Allocate());
}
