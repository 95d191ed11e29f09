#pragma once

#include <cstdint>
#include <string>
#include <utility>

#include "engine/maths/Geometry.h"
#include "engine/object/Callback.h"
#include "engine/object/Data.h"
#include "engine/ui/Alignment.h"
#include "services/localisation/TextParameter.h"
#include "ui/messages/MessageBoxText.h"

enum class EItemType : std::int32_t;

namespace Utility {

/// One message box, to be shown by MessageBoxManager. A plain value: every copy is on its own.
///
///     auto request = MessageBoxRequest::CreateDefault();
///     request.TitleText = MessageBoxRequest::GetMessageBoxText(MessageBoxText::Notify);
///     request.SetContentText("{Message_100044}", {ship.name});
///     request.SetOnPositiveClick({this, &ShipyardUI::Scrap});
///     MessageBoxManager::Instance()->Show(request);
///
/// Texts are keys, texts with keys in braces, or plain texts. A box has the buttons that have a callback; the flags
/// show one without.
class MessageBoxRequest {
public:
    /// Gets the request as it stands in the window, with the player's choice in CheckBoxState.
    using Callback = Engine::Callback<void(const MessageBoxRequest& request)>;
    using Parameters = Localization::TextParameters;

    static constexpr Engine::Color MESSAGE_BACKGROUND_COLOR{0, 0, 0, 0.4f};
    static constexpr const char* ConfirmStringKey = "{Item_Confirm}";
    static constexpr const char* CancelStringKey = "{UI_Shipyard_Cancel_57}";

    /// Everything off or empty. Use CreateDefault.
    MessageBoxRequest() = default;
    static MessageBoxRequest CreateDefault();
    /// Sets the usual look and behaviour, without buttons. The texts, the check box, the name and the tag stay.
    void Reset();

    const Callback& OnPositiveClick() const { return _onPositiveClick; }
    const Callback& OnNegativeClick() const { return _onNegativeClick; }
    const Callback& OnNeutralClick() const { return _onNeutralClick; }
    /// For the close button, touches beside the box and the back key.
    const Callback& OnCancelClick() const { return _onCancelClick; }
    /// For the button with the price.
    const Callback& OnPurchaseClick() const { return _onPurchaseClick; }
    /// The box closes by itself.
    const Callback& OnAutoDismiss() const { return _onAutoDismiss; }
    void SetOnPositiveClick(Callback callback);
    void SetOnNegativeClick(Callback callback);
    void SetOnNeutralClick(Callback callback);
    void SetOnCancelClick(Callback callback);
    void SetOnPurchaseClick(Callback callback) { _onPurchaseClick = std::move(callback); }
    void SetOnAutoDismiss(Callback callback);

    bool IsSystem = false;    ///< for the view that is there from the start
    bool IsCritical = false;  ///< lies over the loading view
    bool IsDismissAfterClick = false;
    bool HasCancelButton = false;
    bool HasNegativeButton = false;
    bool HasPositiveButton = false;
    bool HasNeutralButton = false;
    bool HasCheckbox = false;
    bool HasInAnimation = false;
    bool HasOutAnimation = false;
    bool IsCancelCallNegative = false;  ///< the back key and Cancel mean no
    bool IsAutoDismiss = false;         ///< the box closes after AutoDismissDuration, if that is above 0
    bool IsTouchOutsideCancelable = false;

    std::string Name;  ///< of two boxes with one name the second is refused while the first waits or is shown
    std::string TitleText;
    Parameters TitleParam;
    std::int32_t TitleTextSize = 0;
    std::string ContentText;
    Parameters ContentParam;
    std::int32_t ContentTextSize = 0;
    Engine::Alignment ContentAlignment = Engine::Alignment::UpperLeft;
    std::string TipTopText;
    std::string TipBottomText;
    Parameters TipBottomParam;
    std::string PositiveText;
    std::string NegativeText;
    std::string NeutralText;
    std::string CheckBoxText;
    bool CheckBoxState = false;
    bool PositiveGreen = false;
    std::int32_t PositiveIcon = 0;  ///< an icon resource
    std::uint32_t PositiveClickAudioId = 0;
    std::uint32_t NegativeClickAudioId = 0;
    std::int32_t Price = 0;         ///< 0 for a box without the price button
    float AutoDismissDuration = 0;  ///< in seconds of game time
    Engine::Color BackgroundColor{0, 0, 0, 0};
    Engine::DataPtr Tag;  ///< for the caller

    Callback OnMessageBoxShow;   ///< the box is on the screen, perhaps again
    Callback OnMessageBoxPause;  ///< another one takes its place for a while

    bool IsCallNegative() const { return HasNegativeButton && IsCancelCallNegative; }

    void SetContentText(std::string text, Parameters parameters) {
        ContentText = std::move(text);
        ContentParam = std::move(parameters);
    }

    /// The key of a common word, in braces.
    static std::string GetMessageBoxText(MessageBoxText key);

    // Boxes that several features share.
    using Action = Engine::Callback<void()>;
    static MessageBoxRequest CreateSingleButton(std::string title, std::string content, std::string btnText,
                                                Callback onPositiveClick);
    /// A question with a check box for not being asked again, which `isOn` ticks.
    static MessageBoxRequest CreateCheck(std::string content, bool isOn, Callback onPositiveClick);
    /// Asks before something is bought.
    static MessageBoxRequest CreatePurchaseCheck(std::string contextText, bool isOn, EItemType itemType,
                                                 std::int64_t amount, Callback onPositiveClick);
    static MessageBoxRequest CreatePurchaseCheck(bool isOn, EItemType itemType, std::int64_t amount,
                                                 Callback onPositiveClick);
    static MessageBoxRequest CreatePurchaseCheckForPiggy(bool isOn, EItemType costItemType, std::int64_t costAmount,
                                                         EItemType gainItemType, std::int64_t gainAmount,
                                                         Callback onPositiveClick);
    /// The caller sets what the positive button does.
    static MessageBoxRequest CreateGoldNotEnough();
    static MessageBoxRequest CreateTargetShield();
    static MessageBoxRequest CreateEnterFuriousAlert(std::int32_t furiousSec, Callback onConfirm,
                                                     std::string contentMsg);
    static MessageBoxRequest CreateEnterFuriousAlertAndUnableRecallTroop(std::int32_t furiousSec, Callback onConfirm,
                                                                         std::string contentMsg);
    static MessageBoxRequest CreateCloseShieldAlert(Callback onConfirm, std::string contentMsg);
    static MessageBoxRequest CreateCloseShieldAlertAndUnableRecalTroop(Callback onConfirm, std::string contentMsg);
    static MessageBoxRequest CreateUnableRecallAlert(Callback onConfirm);
    static MessageBoxRequest CreateAttackFriendlyTargetAlert(Callback onConfirm);
    static MessageBoxRequest CreateCantTeleport();
    static MessageBoxRequest CreateExceedItemUseTime(std::int32_t itemId, std::int32_t maxTime, Action onConfirm);
    /// Ends the application when the player confirms.
    static MessageBoxRequest CreateLeaveGameAlert();
    /// Leads to the new version; without one the player skips it or, if `force` is set, leaves the game.
    static MessageBoxRequest CreateUpdateApp(std::string msgBoxName, std::string content, std::string url, bool force,
                                             Action onSkip);

private:
    Callback _onPositiveClick, _onNegativeClick, _onNeutralClick, _onCancelClick, _onPurchaseClick, _onAutoDismiss;
};

}  // namespace Utility
