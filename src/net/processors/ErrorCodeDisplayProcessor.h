#pragma once

#include "net/connection/IMessagePreprocessor.h"

enum class EErrorCode : std::int32_t;
enum class EMsgType : std::int32_t;

namespace TableManager {
class ExpectedErrorSetting;
}

namespace NetSystem {

/// Looks at the result of every response. A failure that the ExpectedError table lists is shown as a hint or left to
/// whoever receives the response; any other is logged, reported to the server and, if that is switched on, shown in a
/// message box.
class ErrorCodeDisplayProcessor final : public IMessagePreprocessor {
public:
    void OnConnected(INetConnection& connection) override;
    bool PreprocessReceivedMessage(INetConnection& connection, Message& message,
                                   IConnectionListener* listener) override;

    /// The first row that fits, or null.
    static const TableManager::ExpectedErrorSetting* GetExceptedErrorSetting(EMsgType messageType,
                                                                             EErrorCode errorCode);
    /// "(GameConnection:7) eEC_Login_InvalidLoginToken(64), des: Login token not match"
    static std::string GetFullDescription(const INetConnection& connection, EErrorCode errorCode);
    static std::string GetErrorDescription(EErrorCode errorCode);

private:
    void ShowUnexpected(INetConnection& connection, EMsgType messageType, EErrorCode errorCode) const;

    bool _handleErrorCode = true;
};

}  // namespace NetSystem
