/*
 * Turns result codes into log text: Describe finds the words, and Convert adds the number in
 * brackets, so that a reader can look up the code whatever the words say.
 */
#include "net/ErrorCodeConverter.h"

#include "core/types/EnumNames.h"
#include "core/types/Format.h"
#include "protocol/messages/ErrorCodes.h"

namespace NetSystem {

std::string ErrorCodeConverter::Convert(EErrorCode errorCode) {
    const std::string_view description = Describe(errorCode);
    const int number = int(errorCode);
    // An unknown code has no description, so its number stands in front of the bracket as well and
    // the text never starts blank.
    return Core::Format("{0}({1})", description.empty() ? std::to_string(number) : std::string(description), number);
}

std::string_view ErrorCodeConverter::Describe(EErrorCode errorCode) {
    switch (errorCode) {
        case EErrorCode::eEC_Success:
            return "success";
        case EErrorCode::eEC_General_TaskTimeOut:
            return "Time out";
        case EErrorCode::eEC_Login_InvalidReconnectToken:
            return "Reconnect token not match";
        case EErrorCode::eEC_Login_InvalidLoginToken:
            return "Login token not match";
        case EErrorCode::eEC_Login_WaitReadyForUseTimeOut:
            return "it is time out when ReadyForUse";
        case EErrorCode::eEC_Login_AccessTokenIllegal:
            return "the access token is illegal";
        case EErrorCode::eEC_Login_AccountBannedAlready:
            return "This Account is banned";
        default:
            // Codes without a sentence of their own end here, so a new enum value needs no case to
            // be readable.
            return Core::EnumName(errorCode);
    }
}

}  // namespace NetSystem
