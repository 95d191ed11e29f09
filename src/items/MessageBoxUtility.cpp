/*
 * Builds the boxes and hints around buying and using items. The purchase path checks the gold,
 * then either offers the store or asks for confirmation and passes the caller's action on to the
 * box. The methods keep no state; they work through the shared managers of boxes, hints and
 * windows.
 */
#include "items/MessageBoxUtility.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/types/Saturate.h"
#include "engine/script/Hotfix.h"
#include "player/system/PlayerSystem.h"
#include "services/audio/SoundIds.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/ItemTypes.h"
#include "ui/hints/HintManager.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/windows/UIManager.h"

namespace {

// Only the four resource cards have a sound of their own; any other type gets the general one.
std::uint32_t SoundOfBuying(EItemType type) {
    using SoundIds::EVENTS;
    switch (type) {
        case EItemType::eFOOD_CARD:
            return EVENTS::UI_FOOD;
        case EItemType::eMETAL_CARD:
            return EVENTS::UI_METAL;
        case EItemType::eOIL_CARD:
            return EVENTS::UI_CRUDE;
        case EItemType::eURANIUM_CARD:
            return EVENTS::UI_URANIUM;
        default:
            return EVENTS::UI_SHOPPINGCOMPLETE;
    }
}

// The window is captured by value, since the callback runs after this function has returned.
MessageBoxRequest::Callback Opening(UIName window) {
    return MessageBoxRequest::Callback::Unowned(
        [window](const MessageBoxRequest&) { UIManager::Instance()->Show(window, false); });
}

}  // namespace

// The entry for callers that have not checked the gold themselves. A missing player is treated
// like one without enough gold, so doNext is not passed on.
void MessageBoxUtility::BuyAndUseItemConfirm(int totalPrice, const Action& doNext,
                                             const TableManager::ItemSetting* item) {
    HOTFIX_STATIC(MessageBoxUtility, BuyAndUseItemConfirm, totalPrice, doNext, item);
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (!player || player->Gold().Value() < totalPrice) return GoldNotEnough();
    ConfirmPurchase(totalPrice, doNext, item);
}

// Does not look at the gold, so callers check it first. The box takes an int, so a larger price is
// shown as the int limit. Without an item no sound is chosen here.
void MessageBoxUtility::ConfirmPurchase(std::int64_t totalPrice, const Action& doNext,
                                        const TableManager::ItemSetting* item) {
    const auto sound = item ? std::optional(SoundOfBuying(EItemType(item->Type))) : std::nullopt;
    MessageBoxManager::Instance()->ShowPurchaseCheck(Core::Saturate(totalPrice), doNext, sound);
}

// Accepting leads to the store window, where the player can go on from the failed purchase.
void MessageBoxUtility::GoldNotEnough() {
    HOTFIX_STATIC(MessageBoxUtility, GoldNotEnough);
    auto box = MessageBoxRequest::CreateGoldNotEnough();
    box.SetOnPositiveClick(Opening(UIName::StoreUI));
    MessageBoxManager::Instance()->Show(box, MessageBoxManager::Front);
}

// Despite its name it asks nothing: it borrows a message box text and shows it as a system hint.
void MessageBoxUtility::ShowUseWillOverLimitConfirm() {
    HOTFIX_STATIC(MessageBoxUtility, ShowUseWillOverLimitConfirm);
    HintManager::PushHintMessage(HintType::System, MessageBoxRequest::GetMessageBoxText(MessageBoxText::UseFail));
}

// Only yes has an action, which opens the VIP window; no has none set here.
void MessageBoxUtility::ShowPVEStageLimit() {
    HOTFIX_STATIC(MessageBoxUtility, ShowPVEStageLimit);
    const auto showMembership = [] { UIManager::Instance()->Show(UIName::VipWelfareUI, false); };
    MessageBoxManager::Ask({.title = "{Message_100085}",
                            .content = "{Message_100091}",
                            .yes = "{Message_100004}",
                            .no = "{Message_100003}",
                            .onYes = Action::Unowned(showMembership)});
}
