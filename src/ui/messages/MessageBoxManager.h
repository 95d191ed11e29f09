#pragma once

#include <cstdint>
#include <functional>
#include <list>
#include <optional>
#include <string>
#include <string_view>

#include "core/singleton/Singleton.h"
#include "engine/loop/Routine.h"
#include "ui/messages/Question.h"

namespace Utility {

class MessageBox;

/// Shows message boxes one at a time, in the order in which they came. Until the player has logged in all appear on the
/// system view.
class MessageBoxManager : public Singleton<MessageBoxManager> {
public:
    // What the player does not want to be asked again before the game is started anew.
    static bool& s_DONT_ASK_AGAIN_FOR_BUY_AND_USE_WILL_OVER_LIMIT();
    static bool& s_DONT_ASK_AGAIN_FOR_GOLD_USE();
    static bool& s_DONT_ASK_AGAIN_FOR_DIAMOND_USE();

    static constexpr bool Front = true;

    /// For automatic players: while it is set, every box is confirmed at once and none is shown.
    bool lockShow = false;

    /// Drops what waits and ends when there is a view.
    Engine::Routine Initialize();

    /// False when the box was refused. One in front takes the place of the one on the screen, which comes back after
    /// it.
    bool Show(const MessageBoxRequest& request, bool front = false);
    /// Shows the box, or takes back the one of its name.
    void Toggle(const MessageBoxRequest& request) {
        if (!Show(request)) CancelByName(request.Name);
    }
    /// Shows a question and does what the player answers.
    static void Ask(Question question, bool front = false);
    /// Takes back the question of this name, if it still waits for an answer.
    static void Withdraw(std::string_view question);
    /// Closes the box on the screen, if there is one, whichever it is, and shows the next one.
    void Dismiss();
    /// Takes back the box of the request's name. It has no name? Then a nameless one on the screen is meant.
    void Cancel(const MessageBoxRequest& request);
    /// Does nothing when there is no such box.
    void CancelByName(std::string_view name);
    /// The device's back key. False when no box is shown, so that the key is for the windows.
    bool OnEscape();
    /// Whether a box is on the screen or about to be.
    bool IsShowing() const { return _isShowing; }
    /// Whether a component on this object or below it waits for the answer to a box.
    bool IsAwaitedIn(const Engine::SceneObject& object) const;

    /// Opens the window in which boxes appear once the game runs.
    void LoadMessageBox();
    void LoadSystemMessageBox();
    /// The window is there. False when there is another one already.
    bool SetMessageBoxView(MessageBox& view) { return Register(_messageBox, view); }
    bool SetSystemMessageBoxView(MessageBox& view) { return Register(_systemMessageBox, view); }

    // Ask before something is spent, unless the player does not want to be asked again, and then do it.
    using Action = MessageBoxRequest::Action;
    using AudioId = std::optional<std::uint32_t>;
    void ShowPurchaseCheck(std::string contextText, std::int32_t price, Action execution, AudioId confirmAudioId = {});
    void ShowPurchaseCheck(std::int32_t price, Action execution, AudioId confirmAudioId = {});
    void ShowPurchaseCheckUseDiamond(std::int32_t price, Action execution, AudioId confirmAudioId = {});
    void ShowPurchaseCheckUseDiamondBuyGold(std::int32_t speedDiamond, std::int32_t buyGold, Action execution,
                                            AudioId confirmAudioId = {});
    /// The same for items whose use goes over a limit.
    void ShowBuyAndUseWillOverLimitConfirm(bool hasRequire, Action doNext);

protected:
    void OnAwake() override;
    void OnSingletonDestroy() override;

private:
    void ShowNextMessageBox();
    Engine::Routine ShowNextMessageBoxRoutine();
    bool IsNameTaken(const std::string& name) const;
    bool Register(Engine::Ref<MessageBox>& place, MessageBox& view);
    void Confirm(MessageBoxRequest request, bool& dontAskAgain, const Action& action, AudioId confirmAudioId);

    std::list<MessageBoxRequest> _messageBoxRequests;
    std::optional<MessageBoxRequest> _currentShowingMsgBoxReq;
    Engine::Ref<MessageBox> _messageBox, _systemMessageBox;
    Engine::RoutineHandle _showRoutine;
    bool _isInitialized = false;
    bool _isShowing = false;
};

}  // namespace Utility
