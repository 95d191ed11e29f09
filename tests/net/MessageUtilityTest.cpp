/*
 * Checks that a request and its response are found as a pair by the names of their message ids,
 * from either side. Each pair also carries flags for special handling and a ready-made response
 * for the case of a timeout. The messages are registered before the first lookup.
 */
#include "net/messages/MessageUtility.h"

#include <gtest/gtest.h>

#include "engine/TestWorld.h"
#include "net/ConnectionController.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/MessageIds.h"
#include "protocol/messages/Session.h"

namespace NetSystem {
namespace {

TEST(MessageUtility, PairsRequestsAndResponsesByName) {
    const Engine::TestWorld world;
    ConnectionController::RegisterMessage();

    // Marks the side that a pair lacks.
    constexpr int None = MessageUtility::RequestMetaInfo::INVALID_ID;
    struct Case {
        const char* name;
        int requestId, responseId;
        bool buggyRequest = false, handleTimeout = false, critical = false;
    };
    // 15203 and 15205 are two apart, so counting one up from the request would not find the
    // response.
    for (const Case& c : {
             Case{"LEVEL_UP_BUILDING", 13107, 13108},
             Case{"ids apart", 15203, 15205},
             Case{"CHAT_BAN_INFO, answered by a notification", int(EMsgType::MSG_CL2GS_CHAT_BAN_INFO_REQUEST), None,
                  true},
             Case{"GUILD_GET_DATA", int(EMsgType::MSG_CL2GS_GUILD_GET_DATA_REQUEST),
                  int(EMsgType::MSG_GS2CL_GUILD_GET_DATA_RESPONSE), false, true},
             Case{"SERVER_TIME", 10109, 10110, false, false, true},
             Case{"LOGIN of the chat server", 11901, 11902},
         }) {
        const auto* const info = MessageUtility::GetRequestResponseByRequest(c.requestId);
        // Must end the test on null, because the lines below read through the pointer.
        ASSERT_TRUE(info) << c.name;
        EXPECT_EQ(info->requestId, c.requestId) << c.name;
        EXPECT_EQ(info->responseId, c.responseId) << c.name;
        EXPECT_EQ(info->buggyRequest, c.buggyRequest) << c.name;
        EXPECT_EQ(info->handleTimeout, c.handleTimeout) << c.name;
        EXPECT_EQ(info->critical, c.critical) << c.name;
        const auto* const byResponse = MessageUtility::GetRequestResponseByResponse(c.responseId);
        // Both lookups must lead to the same object. The id that stands for no response must find
        // nothing, although pairs without a response exist.
        EXPECT_EQ(byResponse, c.responseId == None ? nullptr : info) << c.name;
    }
    // Both servers name it LOGIN; the later registration counts.
    EXPECT_EQ(MessageUtility::GetRequestResponseByRequest(10101), MessageUtility::GetRequestResponseByRequest(11901));

    // Neither ending, because the name is misspelt.
    EXPECT_FALSE(MessageUtility::GetRequestResponseByRequest(11807));
    // A response without a request still has an entry, whose request id is invalid.
    EXPECT_EQ(MessageUtility::GetRequestResponseByResponse(11808)->requestId, None);
    EXPECT_FALSE(MessageUtility::GetRequestResponseByRequest(int(EMsgType::MSG_GS2CL_DISCONNECT_NOTIFY)));

    // The timeout response exists even for this pair, whose handleTimeout is false.
    const auto late = Protocol::As<Wire::MSG_GS2CL_SERVER_TIME_RESPONSE>(
        MessageUtility::GetRequestResponseByRequest(10109)->responseTimeout);
    EXPECT_EQ(late->nResult, EErrorCode::eEC_General_TaskTimeOut);
}

}  // namespace
}  // namespace NetSystem
