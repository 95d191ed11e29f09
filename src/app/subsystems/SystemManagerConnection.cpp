// What the system manager does with the connection to the game server and its messages.

#include "account/sdk/OrvSdkCross.h"
#include "app/CommonNames.h"
#include "app/settings/ApplicationState.h"
#include "app/subsystems/NetworkSubsystemBase.h"
#include "app/subsystems/SceneManagerUtility.h"
#include "app/subsystems/SystemManager.h"
#include "app/web/WebViewManager.h"
#include "core/log/Debug.h"
#include "core/types/TypeName.h"
#include "net/ConnectionController.h"
#include "protocol/codec/Schema.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/MessageIds.h"
#include "ui/hints/HintManager.h"
#include "ui/messages/MessageBoxManager.h"

namespace Subsystems {

using NetSystem::DisconnectReason;
using OrvSdk::OrvSdkCross;
using Utility::Scene::SceneType;

namespace {

/// A box that nothing but its buttons closes.
MessageBoxRequest ConnectionBox(std::string name, std::string content, std::string positiveText,
                                MessageBoxRequest::Callback onPositiveClick) {
    // The name is the handle by which CancelByName finds the box later, so boxes that share a name
    // are taken away together.
    MessageBoxRequest request = MessageBoxRequest::CreateDefault();
    request.Name = std::move(name);
    request.TitleText = "{Message_100011}";
    request.ContentText = std::move(content);
    request.PositiveText = std::move(positiveText);
    request.SetOnPositiveClick(std::move(onPositiveClick));
    request.IsSystem = request.IsCritical = true;
    request.IsDismissAfterClick = true;
    request.IsTouchOutsideCancelable = false;
    return request;
}

// The mask's key is the enum text of the awaited answer. The returned request is what takes the
// mask away again, so the caller has to keep it.
Utility::LoadingMaskManager::Request MaskFor(EMsgType answer) {
    return Utility::LoadingMaskManager::Instance()->Show(std::string(Core::EnumText(answer)));
}

}  // namespace

const ProtocolVersion& SystemManager::ClientProtocolVersion() const {
    return _connectionController->ClientProtocolVersion();
}

const NetSystem::LoginParameter& SystemManager::LoginParameter() const {
    return _connectionController->LoginParameter();
}

const NetSystem::ConnectionInfo& SystemManager::ConnectionInfo() const {
    return _connectionController->ConnectionInfo();
}

bool SystemManager::IsGameConnected() const {
    return _connectionController->IsGameConnected();
}

// Exactly 60 seconds in the background still count as alive. After 60001 ms the first test fails
// and no keep-alive goes out, since the second operand is then not evaluated.
bool SystemManager::IsGameConnectionAlive() {
    return _timeInBackground <= std::chrono::milliseconds(NETWORK_IDLE_LIMITTIME) &&
           _connectionController->ReSendGameConnectionKeepAlive();
}

// Messages.

void SystemManager::Send(const NetSystem::MessagePtr& message) {
    _connectionController->Send(message);
}

int SystemManager::GetCorrespondingMessageId(const Protocol::RecordSchema& type) const {
    // A negative id is logged but still returned, so callers get it unchanged.
    if (type.messageId < 0) Debug::LogError("sending unknown message type", LogTag::System);
    return type.messageId;
}

void SystemManager::AddMessageToSubsystem(EMsgType messageId, SubsystemType subsystemId) {
    _subsystems.Claim(messageId, subsystemId);
}

// The subsystem handles the message first, then one waiting mask for this id goes. What a handler
// throws as std::exception is logged here, so the mask does not stay because of it. A message that
// nobody has claimed releases its mask too.
void SystemManager::OnReceiveMessage(NetSystem::Message& message) {
    const auto messageId = EMsgType(message.MessageId);
    if (NetworkSubsystemBase* const subsystem = _subsystems.ClaimantOf(messageId)) {
        try {
            subsystem->DispatchMessage(message);
        } catch (const std::exception& error) {
            Debug::LogErrorFormat("{0} in {1}: {2}", Core::DisplayName(typeid(error)),
                                  Core::SimpleName(typeid(*subsystem)), error.what(), LogTag::Network);
        }
    }
    // Looked up only after the dispatch, because a handler that sends a request adds to this map.
    // The deque may be empty though its key exists, since entries are removed but the key stays.
    const auto masks = _responseTypeToMaskRequest.find(messageId);
    if (masks == _responseTypeToMaskRequest.end() || masks->second.empty()) {
        _overdueOrders.erase(messageId);  // if he has repeated the order, one of the two is still open
        return;
    }
    // One answer releases one request, the oldest. With two requests open for the same id, the
    // second mask stays until a second message arrives.
    masks->second.front().request.Dismiss();
    masks->second.pop_front();
}

void SystemManager::ShowWaitingResponseMessageBox(EMsgType responseMessageType) {
    // One more request would take the waiting picture away for a second.
    auto& mask = _responseTypeToMaskRequest[responseMessageType].emplace_back();
    // Under the server mask the entry is queued without a picture of its own. Its age runs all the
    // same, and DismissServerSyncLoadingMask gives it a mask later.
    if (!_loadingMaskRequest) mask.request = MaskFor(responseMessageType);
}

void SystemManager::DismissServerSyncLoadingMask() {
    if (!_loadingMaskRequest) return;
    // The waiting requests get their own masks before the big one goes, so the screen is not
    // uncovered in between while answers are still due.
    for (auto& [messageId, masks] : _responseTypeToMaskRequest)
        for (WaitingMask& mask : masks)
            if (!mask.request) mask.request = MaskFor(messageId);
    _loadingMaskRequest.Dismiss();
}

// Marks the newest entry for this id, so it has to be called right after the request was queued
// with ShowWaitingResponseMessageBox. Later, another request with the same answer could be marked
// instead.
void SystemManager::NoteOrder(EMsgType responseMessageType) {
    const auto masks = _responseTypeToMaskRequest.find(responseMessageType);
    if (masks != _responseTypeToMaskRequest.end() && !masks->second.empty())
        masks->second.back().isOrder = true;
    else
        _lostOrderOf = ConnectionInfo().PlayerId;  // without a connection it was dropped
}

// Runs whenever the connection comes or goes, as no answer to an earlier request is expected any
// more. An order that is still open, with its mask or already overdue, makes the current player
// the one to be told. Both containers are emptied by the exchange before their old contents are
// walked through.
void SystemManager::DismissWaitingMasks() {
    if (!std::exchange(_overdueOrders, {}).empty()) _lostOrderOf = ConnectionInfo().PlayerId;
    for (auto& [messageId, masks] : std::exchange(_responseTypeToMaskRequest, {}))
        for (auto& mask : masks) {
            if (mask.isOrder) _lostOrderOf = ConnectionInfo().PlayerId;
            mask.request.Dismiss();
        }
}

void SystemManager::TellOfLostOrder() {
    // An empty optional is unequal to every id, so this one test covers both that nothing was lost
    // and that another player has signed in. The note stays until the button is pressed.
    if (!IsGameConnected() || _lostOrderOf != ConnectionInfo().PlayerId) return;
    // No press that was meant for the game closes it, and after a way back to the start he is told again.
    auto request = ConnectionBox("LostOrder", "{MainUI_LostOrder}", "{Message_100001}",
                                 {this, [this](const auto&) { _lostOrderOf.reset(); }});
    request.IsSystem = request.IsCritical = false;
    MessageBoxManager::Instance()->Show(request);
}

bool SystemManager::IsOverdue(std::chrono::nanoseconds age) {
    constexpr std::chrono::seconds Limit(30);
    // Up to 30 seconds nothing is overdue. Between 30 and 60 it depends on the connection: at 45
    // seconds the request is dropped only if HasServerRead says so. At 61 seconds it is dropped in
    // either case.
    return age > Limit && (age > 2 * Limit || _connectionController->HasServerRead(age));
}

// Entries are queued oldest first, so the loop for an id can stop at the first one that is not
// overdue. With ages of 70, 20 and 5 seconds only the first is removed.
void SystemManager::DropOverdueMasks() {
    for (auto& [messageId, masks] : _responseTypeToMaskRequest)
        for (; !masks.empty() && IsOverdue(masks.front().age.Elapsed()); masks.pop_front()) {
            Debug::LogWarningFormat("No answer: {0}", Core::EnumText(messageId), LogTag::Network);
            // Below the mask for the server he could not try again.
            if (masks.front().request && _connectionController->HasServerRead(masks.front().age.Elapsed()))
                HintManager::PushHintMessage(Core::EnumText(EErrorCode::eEC_General_TaskTimeOut));
            masks.front().request.Dismiss();
            // The order is not lost yet. A late answer removes it from this set in
            // OnReceiveMessage, while a change of the connection turns it into a lost order.
            if (masks.front().isOrder) _overdueOrders.insert(messageId);
        }
}

// Login.

void SystemManager::Login(const NetSystem::LoginParameter& parameter) {
    // Neither connection may be open. Each check logs and returns before anything is changed, so
    // the running login keeps its mask and its start time.
    if (_connectionController->IsLoginConnected())
        return Debug::LogError("should disconnect first !!!!!", LogTag::System);
    if (IsGameConnected()) return Debug::LogError("should disconnect first 2!!!!!", LogTag::System);
    if (_connectionController->Login(parameter)) ShowServerSyncLoadingMask("SystemManager_Login");
    _loginTime.Restart();
}

// Also the callback of the retry buttons, so it has to cope with a connection that came back while
// the box was open: then it only clears boxes and mask. Without valid parameters there is nothing
// to repeat, and the mask goes as well.
void SystemManager::Relogin() {
    if (_connectionController->IsLoginConnected() || IsGameConnected()) {
        CancelConnectionBoxes();
        DismissServerSyncLoadingMask();
    } else if (!LoginParameter().IsValid()) {
        DismissServerSyncLoadingMask();
    } else if (_connectionController->Relogin()) {
        ShowServerSyncLoadingMask("SystemManager_Relogin");
        _loginTime.Restart();
        // The player chose to try again, so ExplainDisconnection grants the full 75 seconds once
        // more before it asks him to give up.
        _waiting.Restart();
    } else {
        // The attempt could not even start. The button calls this method again, so the box returns
        // until an attempt starts or one of the earlier branches applies.
        MessageBoxManager::Instance()->Show(
            ConnectionBox("ReloginFailed", "{MainUI_internetcheck}", "{MainUI_Retry}", {this, &SystemManager::Relogin}),
            MessageBoxManager::Front);
    }
}

void SystemManager::Disconnect(bool clearToken) {
    _connectionController->Disconnect(clearToken);
}

void SystemManager::OnConnected() {
    Debug::LogFormat("login time : {0}", SecondsSinceLogin(), LogTag::Network);
    ++ApplicationState::Get().connectionChanges;
    CancelConnectionBoxes();
    // Has to come before the subsystems are told: requests that they send on being notified would
    // otherwise lose their new masks at once, and orders among them would count as lost.
    DismissWaitingMasks();
    _subsystems.NotifyConnected();
    _initSystemState.Transit(InitSystemState::Initializing);
}

void SystemManager::OnDisconnected(DisconnectReason reason) {
    ++ApplicationState::Get().connectionChanges;
    // Comes before the waiting masks go. On a retry it puts up the server mask first, so the
    // screen stays covered.
    ExplainDisconnection(reason);
    DismissWaitingMasks();
    _subsystems.NotifyDisconnected(reason);
}

// The first three reasons return early: the player's own wish is silent, a retry keeps the game
// covered, and the change to the game server is only logged. The others end the attempt, so they
// reach the switch and then lose the server mask.
void SystemManager::ExplainDisconnection(DisconnectReason reason) {
    if (reason == DisconnectReason::User) return;
    if (reason == DisconnectReason::RetryConnection) {
        // Nothing that the player does reaches the server until the client is back.
        if (!_loadingMaskRequest) ShowServerSyncLoadingMask("SystemManager_Reconnect");
        // A game that was ready just waits for the reconnection. Otherwise the time counts across
        // broken connections: after 74 seconds nothing is asked, after 75 the player may give up.
        if (IsAllSystemReady() || _waiting.Elapsed() < LongestHope) return;
        Debug::LogError("The subsystems initialize too long!!!!! The connection keeps breaking", LogTag::System);
        return AskToGiveUp();
    }
    if (reason == DisconnectReason::ForGameServer)
        return Debug::LogError("for game server should not happend here !", LogTag::System);
    if (reason != DisconnectReason::KickedByOthers)
        Debug::LogErrorFormat("SystemManager OnDisconnected, reason: {0}", Core::EnumText(reason));

    const EErrorCode error = ConnectionInfo().LastErrorCode;
    // Neither zero nor success tells the player anything, so the code stays empty for both. An
    // error with the number 1203 adds "(1203)" to the text.
    const bool isTelling = error != EErrorCode{} && error != EErrorCode::eEC_Success;
    const std::string code = isTelling ? "(" + std::to_string(int(error)) + ")" : "";
    const auto show = [](std::string content, std::string positiveText, MessageBoxRequest::Callback onPositiveClick) {
        MessageBoxManager::Instance()->Show(
            ConnectionBox("OnDisconnected", std::move(content), std::move(positiveText), std::move(onPositiveClick)));
    };
    // The question whether to go on waiting is settled by the end of the connection, and its box
    // must not stay beside the new one.
    MessageBoxManager::Instance()->CancelByName(TooLongBox);
    switch (reason) {
        case DisconnectReason::KickedByOthers:
            EndSession();
            show("{Message_100121}", "{MainUI_Retry}", {this, &SystemManager::GoToInitialScene});
            break;
        case DisconnectReason::LoginFailed: {
            // Only this error ends the session, and it shows no box. Other login errors keep the
            // account, so that Relogin can use it again.
            if (error == EErrorCode::eEC_Login_AccessTokenIllegal) {
                EndSession();
                break;
            }
            auto request = ConnectionBox("OnDisconnected", "", "{MainUI_Retry}", {this, &SystemManager::Relogin});
            // The error number goes in as a parameter of the text, unlike the suffix of the other
            // boxes. It is 0 when there is no telling error.
            request.SetContentText("{MainUI_LoginFailed}", {isTelling ? int(error) : 0});
            MessageBoxManager::Instance()->Show(request);
            break;
        }
        case DisconnectReason::ServerShutdown:
            show("{MainUI_SeverShutdown}" + code, "{Item_Confirm}",
                 {this, [this](const auto&) { GetRuntime().Quit(); }});
            break;
        case DisconnectReason::Banned:
            _connectionController->ClearLoginAccount();  // else the game would try it again by itself
            // With the login scene as the scene ahead, the box is left out, as its button would
            // only lead out of the game to sign in.
            if (Utility::Scene::SceneManagerUtility::SceneAhead() != SceneType::LoginScene) ShowLockout();
            break;
        default:
            show("{MainUI_internetcheck}" + code, "{MainUI_Retry}", {this, &SystemManager::Relogin});
    }
    // Reached without a box as well. Requests that still wait get masks of their own here, which
    // OnDisconnected dismisses right afterwards.
    DismissServerSyncLoadingMask();
}

void SystemManager::ShowLockout() {
    const auto logIn = [this](const auto&) {
        // A click does not close this box, so the handler has to cancel it by name before the game
        // is left.
        CancelConnectionBoxes();
        LeaveTheGame();
    };
    auto request = ConnectionBox("OnDisconnected", "{UI_Account_Lockout}", "{UI_Account_Lockout_LogIn}", {this, logIn});
    request.IsDismissAfterClick = false;  // whoever reads the help comes back to it
    request.TitleText = "{MainUI_Tip_privacy1}";
    request.NegativeText = "{UI_Account_Lockout_Help}";
    request.SetOnNegativeClick(
        {this, [](const auto&) { WebViewManager::Instance()->OpenURL(OrvSdkCross::Instance()->GetServiceURL()); }});
    MessageBoxManager::Instance()->Show(request);
}

// The names must match those given in Relogin, ExplainDisconnection and ShowLockout. The notice of
// a lost order has another name and survives a new connection.
void SystemManager::CancelConnectionBoxes() {
    MessageBoxManager::Instance()->CancelByName("ReloginFailed");
    MessageBoxManager::Instance()->CancelByName("OnDisconnected");
}

// Clears the session of the SDK and the account that the controller holds. A ban clears only the
// latter.
void SystemManager::EndSession() {
    OrvSdkCross::Instance()->InvalidateCurrentSession();
    _connectionController->ClearLoginAccount();
}

// Keeps fractions: 1500 ms give 1.5.
double SystemManager::SecondsSinceLogin() const {
    return std::chrono::duration<double>(_loginTime.Elapsed()).count();
}

}  // namespace Subsystems
