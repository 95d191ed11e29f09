/*
 * Builds the table that pairs requests with responses and answers lookups in it.
 * RegistRequestResponseMessage sorts a message by the ending of its name; PairingKey then strips
 * direction and ending, and what remains selects one record in Pairs, which the request half and
 * the response half fill in whichever order they come. Pairs is the shared state, fetched through
 * Engine::Service, and its two id maps point into the records that byKey owns. A lookup by id
 * gives null until that side has been registered.
 */
#include "net/messages/MessageUtility.h"

#include <algorithm>
#include <array>
#include <unordered_map>

#include "engine/loop/Runtime.h"
#include "net/messages/ResultField.h"
#include "protocol/codec/Schema.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/MessageIds.h"

namespace NetSystem {

namespace {

using enum EMsgType;
using RequestMetaInfo = MessageUtility::RequestMetaInfo;

// A name that begins with none of these gets an empty key and is not registered. The server is
// dropped with the prefix, so it does not tell two pairs apart.
constexpr std::array msg_prefix_request{"MSG_CL2GS_", "MSG_CL2LG_", "MSG_CL2CHAT_"};
constexpr std::array msg_prefix_response{"MSG_GS2CL_", "MSG_LG2CL_", "MSG_CHAT2CL_"};
constexpr std::string_view RequestSuffix = "_REQUEST";
constexpr std::string_view ResponseSuffix = "_RESPONSE";

// Requests listed here get the critical flag in their record.
constexpr std::array msg_critical_response_list{
    MSG_CL2GS_REGIST,
    MSG_CL2LG_LOGIN_REQUEST,
    MSG_CL2GS_ENTER_GAME_REQUEST,
    MSG_CL2GS_USERINFO_REQUEST,
    MSG_CL2GS_SERVER_TIME_REQUEST,
    MSG_CL2GS_NEWBIE_LOAD_REQUEST,
    MSG_CL2GS_NEWBIE_QUEST_INFO_REQUEST,
    MSG_CL2GS_LOAD_TROOPS_REQUEST,
    MSG_CL2GS_QUEST_INFO_REQUEST,
    MSG_CL2GS_GOLD_QUEST_INFO_REQUEST,
    MSG_CL2GS_ATTENDANCE_INFO_REQUEST,
    MSG_CL2GS_SEVENDAYS_INFO_REQUEST,
    MSG_CL2GS_ACTIVITY_LOAD_ACTIVITY_LIST_REQUEST,
    MSG_CL2GS_TIMER_REWARD_INFO_REQUEST,
    MSG_CL2GS_LOAD_SCHEDULES_REQUEST,
    MSG_CL2GS_ATTRIBUTE_REQUEST,
    MSG_CL2GS_INSTANT_COMPENSATE_INFO_REQUEST,
    MSG_CL2GS_LEVEL_UP_REWARD_INFO_REQUEST,
    MSG_CL2GS_VIP_LOAD_REQUEST,
    MSG_CL2GS_SHIP_INFO_REQUEST,
    MSG_CL2GS_EQUIPMENT_REQUEST,
    MSG_CL2GS_LOAD_SPACE_REQUEST,
    MSG_CL2GS_LOAD_ITEMS_REQUEST,
    MSG_CL2GS_LOAD_CAPTAINS_REQUEST,
    MSG_CL2GS_TECH_LOAD_REQUEST,
    MSG_CL2GS_TALENT_INFO_REQUEST,
    MSG_CL2GS_STAGE_LOAD_REQUEST,
    MSG_CL2GS_STAGE_STAR_REWARD_LOAD_REQUEST,
    MSG_CL2GS_LOAD_WORKS_BUREAU_REQUEST,
    MSG_CL2GS_GET_POWER_TOWER_LIST_REQUEST,
    MSG_CL2GS_PART_LOAD_PARTS_REQUEST,
};
// Requests listed here get buggyRequest.
constexpr std::array msg_filter_no_blocking_list{
    MSG_CL2GS_PM_COMMAND_REQUEST,    MSG_CL2GS_MAIL_GET_SHORT_REQUEST,         MSG_CL2GS_CHAT_REQUEST,
    MSG_CL2GS_OFFLINE_CHAT_REQUEST,  MSG_CL2GS_LOAD_ANNOUNCEMENT_CHAT_REQUEST, MSG_CL2GS_CHAT_BLACKLIST_INFO_REQUEST,
    MSG_CL2GS_CHAT_BAN_INFO_REQUEST,
};
// Requests listed here get handleTimeout.
constexpr std::array msg_filter_handle_timeout_list{
    MSG_CL2GS_CASH_INFO_REQUEST,
    MSG_CL2GS_CASH_CIRCLE_REQUEST,
    MSG_CL2GS_WONDER_LOAD_COMPLETE_LIST_REQUEST,
    MSG_CL2GS_SCROLLING_TEXT_LOAD_REQUEST,
    MSG_CL2GS_LOAD_BOOKMARK_REQUEST,
    MSG_CL2GS_QUEST_POWER_REQUEST,
    MSG_CL2GS_QUERY_STATISTICS_REQUEST,
    MSG_CL2GS_GUILD_GET_DATA_REQUEST,
    MSG_CL2GS_WEAPON_LOAD_WEAPONS_REQUEST,
    MSG_CL2GS_INFORMATION_CENTER_GET_TROOP_REQUEST,
    MSG_CL2GS_INFORMATION_CENTER_GET_SETTING_REQUEST,
    MSG_CL2GS_WEAPON_QUERY_WAEPON_EFFECTS_REQUEST,
    MSG_CL2GS_RECHARGE_STEP_REWARD_LOAD_REQUEST,
    MSG_CL2GS_CASH_FLOW_POPUP_LOAD_REQUEST,
};

bool Lists(const auto& list, int messageId) {
    return std::ranges::find(list, EMsgType(messageId)) != list.end();
}

/// The name without its direction and its ending; empty when the direction is none of these.
std::string PairingKey(std::string_view name, const auto& prefixes, std::string_view suffix) {
    // MSG_CL2GS_LEVEL_UP_BUILDING_REQUEST has 35 characters; less 10 for the prefix and 8 for the
    // suffix, the 17 of LEVEL_UP_BUILDING remain. The size test keeps that subtraction above zero,
    // so a key found here is never empty. The ending itself is not compared, as the caller has
    // already done so.
    for (const std::string_view prefix : prefixes)
        if (name.starts_with(prefix) && name.size() > prefix.size() + suffix.size())
            return std::string(name.substr(prefix.size(), name.size() - prefix.size() - suffix.size()));
    return {};
}

// A class without a result field still gets a response, with its fields as create() left them.
std::shared_ptr<Protocol::Object> MakeTimeoutResponse(const Protocol::RecordSchema& type) {
    auto response = type.create();
    if (auto* const result = FindResult(*response)) *result = EErrorCode::eEC_General_TaskTimeOut;
    return response;
}

struct Pairs {
    Core::OrderedMap<std::string, std::unique_ptr<RequestMetaInfo>> byKey;
    std::unordered_map<int, const RequestMetaInfo*> byRequest, byResponse;

    // Creates the record on first use, whichever half asks first. It sits behind a unique_ptr so
    // that its address stays the same while the map grows; the id maps keep plain pointers to it.
    RequestMetaInfo& Open(const std::string& key) {
        auto& info = byKey[key];
        if (!info) info = std::make_unique<RequestMetaInfo>();
        return *info;
    }
};

// Uses find because operator[] would add a null entry for each unknown id.
const RequestMetaInfo* Find(const std::unordered_map<int, const RequestMetaInfo*>& map, int id) {
    const auto found = map.find(id);
    return found == map.end() ? nullptr : found->second;
}

void RegisterRequestMessage(int requestId, std::string_view msgName, const Protocol::RecordSchema& messageType) {
    const std::string key = PairingKey(msgName, msg_prefix_request, RequestSuffix);
    if (key.empty()) return;
    Pairs& pairs = Engine::Service<Pairs>();
    RequestMetaInfo& info = pairs.Open(key);
    info.requestId = requestId;
    info.requestType = &messageType;
    info.critical = Lists(msg_critical_response_list, requestId);
    info.buggyRequest = Lists(msg_filter_no_blocking_list, requestId);
    info.handleTimeout = Lists(msg_filter_handle_timeout_list, requestId);
    // This points at the shared record, so a response registered later can be seen through the
    // request id too.
    pairs.byRequest[requestId] = &info;
}

void RegisterResponseMessage(int responseId, std::string_view msgName, const Protocol::RecordSchema& messageType) {
    const std::string key = PairingKey(msgName, msg_prefix_response, ResponseSuffix);
    if (key.empty()) return;
    Pairs& pairs = Engine::Service<Pairs>();
    RequestMetaInfo& info = pairs.Open(key);
    info.responseId = responseId;
    info.responseType = &messageType;
    // Made once at registration, so a late response needs no new object.
    info.responseTimeout = MakeTimeoutResponse(messageType);
    pairs.byResponse[responseId] = &info;
}

}  // namespace

void MessageUtility::RegistRequestResponseMessage(int messageId, std::string_view typeName,
                                                  const Protocol::RecordSchema& messageType) {
    // Names with neither ending, such as notifications, are ignored.
    if (typeName.ends_with(RequestSuffix))
        RegisterRequestMessage(messageId, typeName, messageType);
    else if (typeName.ends_with(ResponseSuffix))
        RegisterResponseMessage(messageId, typeName, messageType);
}

const RequestMetaInfo* MessageUtility::GetRequestResponseByRequest(int requestId) {
    return Find(Engine::Service<Pairs>().byRequest, requestId);
}

const RequestMetaInfo* MessageUtility::GetRequestResponseByResponse(int responseId) {
    return Find(Engine::Service<Pairs>().byResponse, responseId);
}

// Half-filled records are in here too; the id of the absent side is INVALID_ID.
const Core::OrderedMap<std::string, std::unique_ptr<RequestMetaInfo>>& MessageUtility::RequestResponseMessageMap() {
    return Engine::Service<Pairs>().byKey;
}

}  // namespace NetSystem
