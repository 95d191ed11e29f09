#pragma once

#include "core/log/Debug.h"
#include "protocol/codec/Schema.h"
#include "protocol/messages/ErrorCodes.h"

/// Whether the server did what was asked. A refusal is logged as an error, with the name of the response.
template <class Response>
bool SucceededOrLog(const Response& response) {
    if (response.nResult == EErrorCode::eEC_Success) return true;
    CommonUtility::Debug::LogErrorFormat("{0} nResult : {1}", Response::Schema.ShortName(), response.nResult.Value());
    return false;
}
