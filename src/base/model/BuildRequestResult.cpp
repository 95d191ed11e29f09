/*
 * Translates the outcome of a build request into what the player sees. Success stays silent, most
 * refusals become a short hint, and a lack of gold opens a message box that can lead to the store.
 */
#include "base/model/BuildRequestResult.h"

#include <stdexcept>

#include "app/CommonNames.h"
#include "engine/script/Hotfix.h"
#include "ui/hints/HintManager.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/windows/UIManager.h"

namespace {

// The store opens only from the positive button; this function adds nothing for other ways of
// closing the box.
void OfferGold() {
    auto request = MessageBoxRequest::CreateGoldNotEnough();
    request.SetOnPositiveClick(
        {UIManager::Instance(), [](const MessageBoxRequest&) { UIManager::Instance()->Show(UIName::StoreUI, false); }});
    MessageBoxManager::Instance()->Show(request);
}

}  // namespace

void HandleBuildRequestResult::HandleResult(BuildRequestResult result) {
    HOTFIX_STATIC(HandleBuildRequestResult, HandleResult, result);
    switch (result) {
        case BuildRequestResult::Success:
            return;
        case BuildRequestResult::TableSettingError:
            return HintManager::PushHintMessage("Table Setting Error");
        case BuildRequestResult::QueueNotEmpty:
            return HintManager::PushHintMessage("{Building_SequenceFull}");
        case BuildRequestResult::ConditionCheckFailed:
            return HintManager::PushHintMessage("{Building_ConditionFailure}");
        case BuildRequestResult::MaterialNotEnough:
            return HintManager::PushHintMessage("{Building_NoResource}");
        case BuildRequestResult::GoldNotEnough:
            return OfferGold();
        case BuildRequestResult::ItemNotEnough:
            return HintManager::PushHintMessage("{Building_Nomaterial}");
        // Every other case returns, so only a DataError or a number outside the enum reaches the
        // throw below.
        case BuildRequestResult::DataError:
            break;
    }
    throw std::out_of_range("result");
}
