/*
 * Builds filled-in message box requests for common cases, such as purchases, warnings about a
 * shield, leaving the game and updating the app. Nothing is shown here: the caller gets the
 * request back and can still change it before showing it. The functions build on one another:
 * CreateQuestion lays down the two buttons, CreateAlert adds the title and button texts of a
 * warning, and the public functions add content, parameters or a tip at the bottom. Clicks reach
 * the caller through the callbacks passed in.
 */
#include "core/text/ORVUtility.h"
#include "engine/device/Device.h"
#include "engine/loop/Runtime.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/ItemTypes.h"
#include "ui/messages/MessageBoxRequest.h"
#include "ui/text/UIConstantTable.h"

namespace Utility {

namespace {

// These are string keys, not names to show as they are; they are passed as parameters of a content
// text.
constexpr const char* ShieldName = "{CapitalBuffType_5}";
constexpr const char* FuriousName = "{CapitalBuffType_4}";

/// A question that is answered with a button for no, which only closes the box, and one for yes.
MessageBoxRequest CreateQuestion(std::string title, std::string content, std::string no, std::string yes,
                                 MessageBoxRequest::Callback onYes) {
    auto request = MessageBoxRequest::CreateDefault();
    request.TitleText = std::move(title);
    request.ContentText = std::move(content);
    request.NegativeText = std::move(no);
    // No callback is set for the negative button, so its flag has to be raised by hand.
    request.HasNegativeButton = request.IsCancelCallNegative = true;
    request.PositiveText = std::move(yes);
    request.SetOnPositiveClick(std::move(onYes));
    return request;
}

/// A warning that the player may pass over.
MessageBoxRequest CreateAlert(std::string content, MessageBoxRequest::Callback onConfirm) {
    // The content may be empty at first: the shield and furious warnings set it afterwards through
    // SetContentText, which takes the parameters along with the text.
    return CreateQuestion("{Message_100036}", std::move(content), "{Message_100002}", "{Message_100001}",
                          std::move(onConfirm));
}

void QuitApplication() {
    Engine::Runtime::Current().Quit();
}

}  // namespace

std::string MessageBoxRequest::GetMessageBoxText(MessageBoxText key) {
    // The number of the enum value serves as index into the table's names, so both lists must keep
    // the same order. MessageBoxText::Cancel, for example, is 1 and gets the name at index 1. A
    // value inserted in just one of them shifts the texts of those after it.
    return UIConstantTable::MessageBoxTextKeys().GetEnumNameByIndex(int(key));
}

// Sets no button flag itself. A caller that passes an empty callback raises HasPositiveButton
// afterwards, as CreateCantTeleport does.
MessageBoxRequest MessageBoxRequest::CreateSingleButton(std::string title, std::string content, std::string btnText,
                                                        Callback onPositiveClick) {
    auto request = CreateDefault();
    request.TitleText = std::move(title);
    request.ContentText = std::move(content);
    request.PositiveText = std::move(btnText);
    request.SetOnPositiveClick(std::move(onPositiveClick));
    return request;
}

MessageBoxRequest MessageBoxRequest::CreateCheck(std::string content, bool isOn, Callback onPositiveClick) {
    const auto text = &GetMessageBoxText;
    auto request = CreateQuestion(text(MessageBoxText::Notify), std::move(content), text(MessageBoxText::Cancel),
                                  text(MessageBoxText::Confirm), std::move(onPositiveClick));
    // Comes after the callback, so the button is there even when onPositiveClick is empty.
    request.HasPositiveButton = true;
    request.HasCancelButton = true;
    request.HasCheckbox = true;
    request.CheckBoxText = text(MessageBoxText::NoMoreCheck);
    request.CheckBoxState = isOn;
    return request;
}

MessageBoxRequest MessageBoxRequest::CreatePurchaseCheck(std::string contextText, bool isOn, EItemType itemType,
                                                         std::int64_t amount, Callback onPositiveClick) {
    auto request = CreateCheck(std::move(contextText), isOn, std::move(onPositiveClick));
    // The content gets a single value, the item and its amount joined in one text, so contextText
    // can't count on a second one.
    request.ContentParam = {ORVUtility::ItemAmountText(itemType, amount)};
    return request;
}

// The first argument tells the overloads apart: a text brings its own content, while a bool takes
// the shared SpendMoney text.
MessageBoxRequest MessageBoxRequest::CreatePurchaseCheck(bool isOn, EItemType itemType, std::int64_t amount,
                                                         Callback onPositiveClick) {
    return CreatePurchaseCheck(GetMessageBoxText(MessageBoxText::SpendMoney), isOn, itemType, amount,
                               std::move(onPositiveClick));
}

MessageBoxRequest MessageBoxRequest::CreatePurchaseCheckForPiggy(bool isOn, EItemType costItemType,
                                                                 std::int64_t costAmount, EItemType gainItemType,
                                                                 std::int64_t gainAmount, Callback onPositiveClick) {
    auto request =
        CreateCheck(GetMessageBoxText(MessageBoxText::SpendDiamondBuyGold), isOn, std::move(onPositiveClick));
    // The values reach the text by position, the cost first and the gain second. Swapped, the box
    // would give the gain as the price.
    request.ContentParam = {ORVUtility::ItemAmountText(costItemType, costAmount),
                            ORVUtility::ItemAmountText(gainItemType, gainAmount)};
    return request;
}

MessageBoxRequest MessageBoxRequest::CreateGoldNotEnough() {
    // The empty callback means that a click on yes runs nothing of its own; a caller that wants to
    // lead the player on sets one on the returned request.
    auto request = CreateQuestion("{UI_Storage_ItemInfo_buy_2}", "{UI_Storage_ItemInfo_buy_3}", "{Message_100003}",
                                  "{UI_Storage_ItemInfo_go_1}", {});
    request.HasPositiveButton = true;
    return request;
}

MessageBoxRequest MessageBoxRequest::CreateTargetShield() {
    auto request = CreateDefault();
    request.TitleText = GetMessageBoxText(MessageBoxText::Notify);
    request.SetContentText("{Message_100044}", {ShieldName});
    request.HasPositiveButton = true;
    return request;
}

MessageBoxRequest MessageBoxRequest::CreateEnterFuriousAlert(std::int32_t furiousSec, Callback onConfirm,
                                                             std::string contentMsg) {
    auto request = CreateAlert({}, std::move(onConfirm));
    // Integer division gives whole minutes, rounded down: 1830 seconds become 30 and 59 become 0.
    // A contentMsg of the caller's own has to expect the values in this order: furious name,
    // minutes, shield name.
    request.SetContentText(std::move(contentMsg), {FuriousName, furiousSec / 60, ShieldName});
    return request;
}

MessageBoxRequest MessageBoxRequest::CreateEnterFuriousAlertAndUnableRecallTroop(std::int32_t furiousSec,
                                                                                 Callback onConfirm,
                                                                                 std::string contentMsg) {
    auto request = CreateEnterFuriousAlert(furiousSec, std::move(onConfirm), std::move(contentMsg));
    request.TipBottomText = "{Message_100078}";
    return request;
}

MessageBoxRequest MessageBoxRequest::CreateCloseShieldAlert(Callback onConfirm, std::string contentMsg) {
    auto request = CreateAlert({}, std::move(onConfirm));
    request.SetContentText(std::move(contentMsg), {ShieldName});
    return request;
}

MessageBoxRequest MessageBoxRequest::CreateCloseShieldAlertAndUnableRecalTroop(Callback onConfirm,
                                                                               std::string contentMsg) {
    auto request = CreateCloseShieldAlert(std::move(onConfirm), std::move(contentMsg));
    request.TipBottomText = "{Message_100078}";
    return request;
}

MessageBoxRequest MessageBoxRequest::CreateUnableRecallAlert(Callback onConfirm) {
    // By this route the shield's name is passed to this text too.
    return CreateCloseShieldAlert(std::move(onConfirm), "{Message_100077}");
}

MessageBoxRequest MessageBoxRequest::CreateAttackFriendlyTargetAlert(Callback onConfirm) {
    return CreateQuestion("{Message_100011}", "{UI_Guild_Relation19}", CancelStringKey, ConfirmStringKey,
                          std::move(onConfirm));
}

MessageBoxRequest MessageBoxRequest::CreateCantTeleport() {
    auto request = CreateSingleButton("{Message_100011}", "{Message_100084}", ConfirmStringKey, {});
    request.HasPositiveButton = true;
    return request;
}

MessageBoxRequest MessageBoxRequest::CreateExceedItemUseTime(std::int32_t itemId, std::int32_t maxTime,
                                                             Action onConfirm) {
    // An Action takes no argument, so the lambda drops the request. It holds its own copy of
    // onConfirm, since the click comes long after this function has returned.
    auto request = CreateQuestion("{Message_100085}", "{Message_100086}", CancelStringKey, "{Message_100004}",
                                  Callback::Unowned([onConfirm](const MessageBoxRequest&) { onConfirm(); }));
    const auto* const item = TableManager::ItemSettings::Get(itemId);
    request.TipBottomText = "{Message_100087}";
    // An id that the table doesn't know gives an empty name, and maxTime keeps its place as the
    // second value.
    request.TipBottomParam = {item ? item->FullName() : std::string(), maxTime};
    return request;
}

MessageBoxRequest MessageBoxRequest::CreateLeaveGameAlert() {
    // The lambda captures nothing, so quitting works however long the box stays open and whatever
    // has become of the caller.
    auto request = CreateQuestion(GetMessageBoxText(MessageBoxText::Notify), "{MainUI_ExitGame}",
                                  GetMessageBoxText(MessageBoxText::Cancel), GetMessageBoxText(MessageBoxText::Confirm),
                                  Callback::Unowned([](const MessageBoxRequest&) { QuitApplication(); }));
    request.Name = "LeaveGame";
    request.HasCancelButton = true;
    request.IsSystem = request.IsCritical = true;
    return request;
}

// What the second button does depends on force. With true it carries the cancel text and quits the
// application, so the update can't be passed over; with false it carries the start text and calls
// onSkip. The first button opens the download page in both cases.
MessageBoxRequest MessageBoxRequest::CreateUpdateApp(std::string msgBoxName, std::string content, std::string url,
                                                     bool force, Action onSkip) {
    auto request = CreateDefault();
    request.Name = std::move(msgBoxName);
    request.TitleText = "{MainUI_Tip_privacy1}";
    request.ContentText = std::move(content);
    request.ContentAlignment = Engine::Alignment::UpperLeft;
    request.PositiveText = "{MainUI_DownLoad}";
    request.SetOnPositiveClick(Callback::Unowned([url](const MessageBoxRequest&) {
        // With an empty url the click opens no page.
        if (!url.empty()) Engine::Service<Engine::Device>().OpenPage(url);
    }));
    request.NegativeText = force ? "{MainUI_Cancel}" : "{MainUI_Start}";
    request.SetOnNegativeClick(Callback::Unowned([force, onSkip](const MessageBoxRequest&) {
        if (force)
            QuitApplication();
        else
            onSkip();
    }));
    request.IsSystem = request.IsCritical = true;
    // Neither a click nor a touch outside closes the box, so a player who comes back from the
    // download page still finds it. Closing it after a skip is therefore up to onSkip.
    request.IsDismissAfterClick = request.IsTouchOutsideCancelable = false;
    return request;
}

}  // namespace Utility
