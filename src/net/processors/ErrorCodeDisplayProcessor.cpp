/*
 * Checks the result in incoming messages and decides how a failure is made known.
 * PreprocessReceivedMessage looks for a row that fits the message and error names: if there is
 * one, its HandleType picks the hint, otherwise ShowUnexpected logs, reports and perhaps opens a
 * box. The message itself goes on to its receiver in either case. _handleErrorCode, refreshed on
 * connecting, governs the box alone.
 */
#include "net/processors/ErrorCodeDisplayProcessor.h"

#include "app/settings/ApplicationState.h"
#include "core/log/Debug.h"
#include "core/types/Format.h"
#include "net/ErrorCodeConverter.h"
#include "net/messages/ResultField.h"
#include "net/processors/ErrorReport.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/MessageIds.h"
#include "tables/player/ExpectedErrorSettings.h"
#include "ui/hints/HintManager.h"
#include "ui/messages/MessageBoxManager.h"

using CommonUtility::Debug;
using CommonUtility::LogTag;
using TableManager::ExpectedErrorSetting;

namespace NetSystem {

namespace {

/// What the column of this name means.
enum class HandleType {
    ClientCustom = 1,
    TranslateUsingMsgTypeAndErrorCode = 2,
    TranslateUsingMsgType = 3,
    TranslateUsingErrorCode = 4
};

// Hints are looked up by enum names, joined without a separator when both count. ClientCustom
// shows nothing and leaves the failure to the receiver; a number outside the enum shows nothing
// either.
void ShowHint(HandleType type, const std::string& messageName, const std::string& errorName) {
    switch (type) {
        case HandleType::ClientCustom:
            break;
        case HandleType::TranslateUsingMsgTypeAndErrorCode:
            return HintManager::PushHintMessage(messageName + errorName);
        case HandleType::TranslateUsingMsgType:
            return HintManager::PushHintMessage(messageName);
        case HandleType::TranslateUsingErrorCode:
            return HintManager::PushHintMessage(errorName);
    }
}

}  // namespace

void ErrorCodeDisplayProcessor::OnConnected(INetConnection&) {
    const ApplicationState& application = ApplicationState::Get();
    // Read once per connection, so a changed setting takes effect at the next one. Before the
    // application is initialized the previous value stays, which is true at first.
    if (application.isInitialized && application.gameSettings) _handleErrorCode = application.enableErroCodeDisplay;
}

bool ErrorCodeDisplayProcessor::PreprocessReceivedMessage(INetConnection& connection, Message& message,
                                                          IConnectionListener*) {
    // Bodies of another kind give null here and pass without a check, as do messages that have no
    // result field.
    const auto body = std::dynamic_pointer_cast<Protocol::Object>(message.Data);
    const auto* const result = body ? FindResult(*body) : nullptr;
    if (!result || *result == EErrorCode::eEC_Success) return false;

    const auto messageType = EMsgType(message.MessageId);
    const auto errorCode = result->As<EErrorCode>();
    if (const auto* const setting = GetExceptedErrorSetting(messageType, errorCode))
        ShowHint(HandleType(setting->HandleType), Core::EnumText(messageType), Core::EnumText(errorCode));
    else
        ShowUnexpected(connection, messageType, errorCode);
    // False even after a failure was shown, because whoever waits for the response still has to
    // receive it.
    return false;
}

const ExpectedErrorSetting* ErrorCodeDisplayProcessor::GetExceptedErrorSetting(EMsgType messageType,
                                                                               EErrorCode errorCode) {
    const std::string messageName = Core::EnumText(messageType);
    const std::string errorName = Core::EnumText(errorCode);
    for (const ExpectedErrorSetting& setting : TableManager::ExpectedErrorSettings::GetAll()) {
        // An empty column matches anything, so a row with both empty would match every failure; it
        // is skipped.
        if (setting.MsgType.empty() && setting.ErrorCode.empty()) continue;
        // The first fit wins. A row with just an error code covers that code on every message, so
        // a row for one particular message must stand before it to have an effect.
        if ((setting.MsgType.empty() || setting.MsgType == messageName) &&
            (setting.ErrorCode.empty() || setting.ErrorCode == errorName))
            return &setting;
    }
    return nullptr;
}

std::string ErrorCodeDisplayProcessor::GetErrorDescription(EErrorCode errorCode) {
    const std::string_view description = ErrorCodeConverter::Describe(errorCode);
    // A code without a description, say 12345, gives "unknown error code: 12345", so the text is
    // never empty.
    return description.empty() ? "unknown error code: " + std::to_string(int(errorCode)) : std::string(description);
}

std::string ErrorCodeDisplayProcessor::GetFullDescription(const INetConnection& connection, EErrorCode errorCode) {
    return Core::Format("({0}) {1}({2}), des: {3}", connection.NameID(), Core::EnumText(errorCode), int(errorCode),
                        GetErrorDescription(errorCode));
}

// The log entry and the report to the server do not depend on _handleErrorCode, so turning the box
// off hides nothing from either.
void ErrorCodeDisplayProcessor::ShowUnexpected(INetConnection& connection, EMsgType messageType,
                                               EErrorCode errorCode) const {
    const std::string description = GetFullDescription(connection, errorCode);
    const std::string messageName = Core::EnumText(messageType);
    Debug::LogError(messageName + " , " + description + " , " + connection.NameID(), LogTag::Network);
    if (_handleErrorCode) {
        auto request = Utility::MessageBoxRequest::CreateSingleButton(
            "Error", Core::Format("Message:{0}, {1}", messageName, description), "{Message_100001}", nullptr);
        request.IsCritical = true;
        request.IsSystem = true;
        // There may be no manager, in which case the box is left out and the report still goes
        // out.
        if (auto* const manager = Utility::MessageBoxManager::Instance()) manager->Show(request);
    }
    SendErrorReport(connection, errorCode, GetErrorDescription(errorCode));
}

}  // namespace NetSystem
