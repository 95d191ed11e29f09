/*
 * Puts a question in front of an action and runs the action on a yes. The confirming methods build
 * a request, choose one of three flags and hand both to Confirm, which either runs the action at
 * once or shows a box whose callback runs it and stores the check box in that flag. Ask is the
 * plain way, without a flag, and Withdraw takes such a question back by its name.
 */
#include "engine/loop/Runtime.h"
#include "tables/items/ItemTypes.h"
#include "ui/messages/MessageBoxManager.h"

namespace Utility {

namespace {

// All start as false, so a kind of question is asked until the player confirms one with the check
// box ticked.
struct DontAskAgain {
    bool forOverLimit = false, forGold = false, forDiamonds = false;
};

struct Answer {
    bool isUnderWay = false;
};

/// While the player's yes is carried out.
struct CarryingOut {
    // The destructor clears the mark, so it also goes when the action leaves by an exception.
    CarryingOut() { Engine::Service<Answer>().isUnderWay = true; }
    ~CarryingOut() { Engine::Service<Answer>().isUnderWay = false; }
};

/// Does it once the player says yes, and remembers whether to ask again.
MessageBoxRequest::Callback DoAndRemember(MessageBoxRequest::Action action, bool& dontAskAgain) {
    // The flag is held by reference and written when the player answers, long after this function
    // has returned, so it must outlive the request. Passing on the action's owner lets IsAwaitedIn
    // find who waits.
    return {action.Owner(), [action, &dontAskAgain](const MessageBoxRequest& request) {
                const CarryingOut answer;
                action();
                // Written after the action: a question of the same kind that the action raises
                // still sees the old value.
                dontAskAgain = request.CheckBoxState;
            }};
}

}  // namespace

bool& MessageBoxManager::s_DONT_ASK_AGAIN_FOR_BUY_AND_USE_WILL_OVER_LIMIT() {
    return Engine::Service<DontAskAgain>().forOverLimit;
}
bool& MessageBoxManager::s_DONT_ASK_AGAIN_FOR_GOLD_USE() {
    return Engine::Service<DontAskAgain>().forGold;
}
bool& MessageBoxManager::s_DONT_ASK_AGAIN_FOR_DIAMOND_USE() {
    return Engine::Service<DontAskAgain>().forDiamonds;
}

void MessageBoxManager::Ask(Question question, bool front) {
    const auto doing = [](const Action& action) {
        return MessageBoxRequest::Callback(action.Owner(), [action](const MessageBoxRequest&) { action(); });
    };
    auto request = MessageBoxRequest::CreateDefault();
    request.Name = std::move(question.name);
    request.TitleText = std::move(question.title);
    request.SetContentText(std::move(question.content), std::move(question.parameters));
    request.PositiveText = std::move(question.yes);
    request.SetOnPositiveClick(doing(question.onYes));
    request.NegativeText = std::move(question.no);
    request.SetOnNegativeClick(doing(question.onNo));
    // With an onNo to run, the back key does not answer no for the player. If there is no close
    // button either, OnEscape leaves the question open.
    request.IsCancelCallNegative = !question.onNo;
    request.HasCancelButton = question.hasCloseButton;
    request.IsTouchOutsideCancelable = question.closesByTouchOutside;
    // Without a manager the question is dropped and neither answer runs.
    if (MessageBoxManager* const boxes = Instance()) boxes->Show(request, front);
}

void MessageBoxManager::Withdraw(std::string_view question) {
    if (MessageBoxManager* const boxes = Instance()) boxes->CancelByName(question);
}

void MessageBoxManager::Confirm(MessageBoxRequest request, bool& dontAskAgain, const Action& action,
                                AudioId confirmAudioId) {
    if (dontAskAgain) {
        action();
        return;
    }
    // Replaces the empty callback that the methods below give to the factories, and turns the
    // positive button on.
    request.SetOnPositiveClick(DoAndRemember(action, dontAskAgain));
    // A question that comes up by the answer to another one stands in its place. While it grows, the second click of a
    // double click does not answer it.
    request.HasInAnimation = Engine::Service<Answer>().isUnderWay;
    // Without an id the request keeps the sound it was built with.
    if (confirmAudioId) request.PositiveClickAudioId = *confirmAudioId;
    Show(request);
}

void MessageBoxManager::ShowPurchaseCheck(std::string contextText, std::int32_t price, Action execution,
                                          AudioId confirmAudioId) {
    Confirm(MessageBoxRequest::CreatePurchaseCheck(std::move(contextText), false, EItemType::eGOLD, price, {}),
            s_DONT_ASK_AGAIN_FOR_GOLD_USE(), execution, confirmAudioId);
}

void MessageBoxManager::ShowPurchaseCheck(std::int32_t price, Action execution, AudioId confirmAudioId) {
    Confirm(MessageBoxRequest::CreatePurchaseCheck(false, EItemType::eGOLD, price, {}), s_DONT_ASK_AGAIN_FOR_GOLD_USE(),
            execution, confirmAudioId);
}

void MessageBoxManager::ShowPurchaseCheckUseDiamond(std::int32_t price, Action execution, AudioId confirmAudioId) {
    Confirm(MessageBoxRequest::CreatePurchaseCheck(false, EItemType::eDIAMOND, price, {}),
            s_DONT_ASK_AGAIN_FOR_DIAMOND_USE(), execution, confirmAudioId);
}

void MessageBoxManager::ShowPurchaseCheckUseDiamondBuyGold(std::int32_t speedDiamond, std::int32_t buyGold,
                                                           Action execution, AudioId confirmAudioId) {
    // Shares its flag with ShowPurchaseCheckUseDiamond, so a tick in one silences both.
    Confirm(MessageBoxRequest::CreatePurchaseCheckForPiggy(false, EItemType::eDIAMOND, speedDiamond, EItemType::eGOLD,
                                                           buyGold, {}),
            s_DONT_ASK_AGAIN_FOR_DIAMOND_USE(), execution, confirmAudioId);
}

void MessageBoxManager::ShowBuyAndUseWillOverLimitConfirm(bool hasRequire, Action doNext) {
    // Both texts share one flag: a tick under the first also skips the second.
    Confirm(MessageBoxRequest::CreateCheck(hasRequire ? "{Message_100039}" : "{Message_100038}", false, {}),
            s_DONT_ASK_AGAIN_FOR_BUY_AND_USE_WILL_OVER_LIMIT(), doNext, {});
}

}  // namespace Utility
