#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "core/types/OrderedMap.h"
#include "protocol/codec/Object.h"

namespace NetSystem {

/// Knows which response answers which request. They are paired by name, not by id:
/// MSG_CL2GS_LEVEL_UP_BUILDING_REQUEST and MSG_GS2CL_LEVEL_UP_BUILDING_RESPONSE. Main thread only.
class MessageUtility {
public:
    /// A request and its response. Either may be missing.
    struct RequestMetaInfo {
        static constexpr int INVALID_ID = -1;

        int requestId = INVALID_ID;
        int responseId = INVALID_ID;
        const Protocol::RecordSchema* requestType = nullptr;
        const Protocol::RecordSchema* responseType = nullptr;
        bool buggyRequest = false;   ///< nobody waits behind a mask for its response
        bool handleTimeout = false;  ///< its response is replaced by responseTimeout when it is late
        bool critical = false;       ///< the game cannot start without it
        /// A response whose result is eEC_General_TaskTimeOut. Receivers share it and leave it unchanged.
        std::shared_ptr<Protocol::Object> responseTimeout;
    };

    /// Takes note of a message whose name ends in _REQUEST or _RESPONSE.
    static void RegistRequestResponseMessage(int messageId, std::string_view typeName,
                                             const Protocol::RecordSchema& messageType);

    /// Null when there is none. The records last as long as the runtime.
    static const RequestMetaInfo* GetRequestResponseByRequest(int requestId);
    static const RequestMetaInfo* GetRequestResponseByResponse(int responseId);
    /// All pairs, by the part of the name that both share.
    static const Core::OrderedMap<std::string, std::unique_ptr<RequestMetaInfo>>& RequestResponseMessageMap();
};

}  // namespace NetSystem
