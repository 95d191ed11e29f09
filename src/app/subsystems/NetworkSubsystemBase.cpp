/*
 * Keeps track of what a subsystem has asked the server, and asks again when the answer is a
 * refusal, does not come or is lost with the connection. Ask sends a request and files it in
 * _asked under the id of its answer; DispatchMessage lets IsAskedAgain match an answer to the
 * oldest open request before the subsystem hears of it. Loads belong to one connection, while
 * inquiries outlive it. Waiting routines check on waking whether their request still stands, by
 * _connection or by Withdraw, so nothing has to cancel them.
 */
#include "app/subsystems/NetworkSubsystemBase.h"

#include <algorithm>
#include <cstdlib>

#include "core/types/Format.h"
#include "engine/loop/Runtime.h"
#include "net/messages/GoogleProtocolBufMessage.h"
#include "net/messages/MessageUtility.h"
#include "net/messages/ResultField.h"
#include "protocol/codec/Object.h"
#include "protocol/codec/Registry.h"
#include "protocol/codec/Schema.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/MessageIds.h"
#include "services/localisation/LocalizationManager.h"
#include "ui/hints/HintManager.h"

namespace Subsystems {

namespace {

/// How long the answer to a load may take.
constexpr std::chrono::seconds AnswerWithin{8};
// AskAgain waits LongPause after more than QuietRefusals failures, and LongestPause after more
// than MostRefusals.
constexpr std::chrono::seconds LongPause{10}, LongestPause{60};

// The key in _asked under which the requests for a reward are withdrawn or cleared.
constexpr int Verdict = int(EMsgType::MSG_GS2CL_STAGE_FINISH_RESPONSE);

/// What the player has earned is asked for until the server has judged, or has let him begin again. So long it counts
/// as open, also while the server is busy.
bool IsForReward(const Protocol::Object& request) {
    return EMsgType(request.Type().messageId) == EMsgType::MSG_CL2GS_STAGE_FINISH_REQUEST;
}

/// A frame without a body counts as one without fields.
std::shared_ptr<Protocol::Object> BodyOf(const NetSystem::Message& message) {
    return message.Data ? message.GetData<Protocol::Object>() : Protocol::FindMessage(message.MessageId)->create();
}

// Only a successful answer counts; after a refused one the request for the reward stays open.
bool BeginsAgain(const NetSystem::Message& answer) {
    if (EMsgType(answer.MessageId) != EMsgType::MSG_GS2CL_STAGE_SCOUT_RESPONSE) return false;
    const auto body = BodyOf(answer);
    return *NetSystem::FindResult(*body) == EErrorCode::eEC_Success;
}

/// What a subsystem hears in place of an answer. Null where it would look like an empty one.
NetSystem::MessagePtr Silence(int answerId) {
    const auto body = Protocol::FindMessage(answerId)->create();
    auto* const result = NetSystem::FindResult(*body);
    // Without a result field the answer could not show that it failed.
    if (!result) return {};
    *result = int(EErrorCode::eEC_General_TaskTimeOut);
    return NetSystem::GoogleProtocolBufMessage::Allocate(answerId, body);
}

/// The table of expected errors hides what is asked again. Only what the player has asked for himself has a text.
void TellOfRefusal(int answerId) {
    const std::string key = Core::EnumText(EMsgType(answerId));
    if (std::string text; Localization::LocalizationManager::GetTextValue(key, text)) HintManager::PushHintMessage(key);
}

/// Answers whether it was still open.
bool Withdraw(auto& open, const auto& asked) {
    // The count is compared too, because it changes with each try: a routine that waited for an
    // earlier try no longer finds its request.
    return std::erase_if(open, [&asked](const auto& one) {
               return one.request == asked.request && one.refusals == asked.refusals;
           }) > 0;
}

}  // namespace

void NetworkSubsystemBase::AttachToSystemManager() {
    SystemManagerWrap::AttachToSystemManager();
    if (_wasAttached) return;
    _wasAttached = true;
    // When the connection stood before the first attachment, the subsystem hears of it here.
    if (IsConnected()) OnConnected();
}

// Can be called repeatedly: DoInitProcess runs again until it succeeds, and after that not before
// a disconnection has taken the readiness back.
bool NetworkSubsystemBase::InitProcess() {
    if (IsReady()) return true;
    if (!IsConnected()) return false;
    SetReady(DoInitProcess());
    return IsReady();
}

void NetworkSubsystemBase::NotifyConnected() {
    ++_connection;
    // Taken out before OnConnected, so that what the subsystem asks there is not mistaken for
    // something lost.
    auto lost = std::exchange(_asked, {});
    OnConnected();
    for (auto& [answer, requests] : lost)
        for (Asked& asked : requests) {
            if (!asked.isInquiry) continue;
            // Lost connections count downwards and refusals upwards. A count of 2 refusals becomes
            // -1 here, and -2 if the next connection is lost as well.
            asked.refusals = std::min(asked.refusals, 0) - 1;
            if (asked.refusals >= -QuietRefusals) {
                Ask(std::move(asked), false);
            } else if (IsForReward(*asked.request)) {
                // Its answer may be what breaks each connection, and that must not keep the player out.
                _asked[answer].push_back(asked);
                Engine::Runtime::Current().StartRoutine(AskAgain(this, _connection, std::move(asked)));
            } else {
                TellOfRefusal(answer);
                if (const auto silence = Silence(answer)) OnReceiveMessage(*silence);
            }
        }
}

void NetworkSubsystemBase::DispatchMessage(NetSystem::Message& message) {
    // The player has begun anew, so the reward of the earlier attempt is no longer asked for.
    // Routines still waiting for it find nothing to withdraw and end.
    if (BeginsAgain(message)) _asked.erase(Verdict);
    if (!IsAskedAgain(message)) OnReceiveMessage(message);
}

void NetworkSubsystemBase::Load(std::shared_ptr<Protocol::Object> request, bool showLoadingMask) {
    Ask({std::move(request), false}, showLoadingMask);
}

void NetworkSubsystemBase::Inquire(std::shared_ptr<Protocol::Object> request, bool showLoadingMask) {
    // Only the newest request for a reward stays open.
    if (IsForReward(*request)) _asked.erase(Verdict);
    Ask({std::move(request), true}, showLoadingMask);
}

void NetworkSubsystemBase::Ask(Asked asked, bool showLoadingMask) {
    constexpr std::size_t MostOpen = 100;
    Send(asked.request, {}, showLoadingMask);
    const auto* const pair = NetSystem::MessageUtility::GetRequestResponseByRequest(asked.request->Type().messageId);
    // A load without a connection is not filed. An inquiry is, and NotifyConnected sends it again.
    if (!pair || pair->responseId < 0 || !(asked.isInquiry || IsConnected())) return;
    auto& open = _asked[pair->responseId];
    open.push_back(asked);
    if (open.size() > MostOpen) open.pop_front();
    // Whoever inquires may take a late answer for one to his next question.
    if (asked.isInquiry && !IsForReward(*asked.request)) return;
    // Takes all it needs as parameters, which are copied into the coroutine; captures would be
    // gone with the lambda after the first wait.
    const auto endSilence = [](Engine::Ref<NetworkSubsystemBase> self, int connection, int answerId,
                               Asked asked) -> Engine::Routine {
        co_await Engine::RealSeconds((asked.refusals < MostRefusals ? AnswerWithin : LongestPause).count());
        if (!self || !self->IsAttached() || self->_connection != connection) co_return;
        // An answer has taken the request out in the meantime, or it was cleared.
        if (!Withdraw(self->_asked[answerId], asked)) co_return;
        ++asked.refusals;
        self->Ask(asked, false);
        // A load that has failed too often is still asked again, but the subsystem now also hears
        // a timeout, so that it need not wait any longer.
        if (asked.isInquiry || asked.refusals <= QuietRefusals) co_return;
        if (const auto silence = Silence(answerId)) self->OnReceiveMessage(*silence);
    };
    Engine::Runtime::Current().StartRoutine(endSilence(this, _connection, pair->responseId, std::move(asked)));
}

// Answers true when the subsystem must not hear this answer. An answer without a result, a
// success, and a refused inquiry for any reason but a busy server settle the request and are
// passed on.
bool NetworkSubsystemBase::IsAskedAgain(const NetSystem::Message& answer) {
    const auto open = _asked.find(answer.MessageId);
    if (open == _asked.end() || open->second.empty() || answer.IsTimeout) return false;
    // Requests with the same answer id are matched by order, the oldest first.
    Asked asked = std::move(open->second.front());
    open->second.pop_front();
    const auto body = BodyOf(answer);
    const auto* const result = NetSystem::FindResult(*body);
    // A question may be refused for good, such as when there is nobody of that name.
    if (!result || *result == EErrorCode::eEC_Success ||
        (asked.isInquiry && *result != EErrorCode::eEC_General_ServerIsBusy))
        return false;
    // Both values are read before asked is moved into the routine below.
    const int refusals = ++asked.refusals;
    const bool isForReward = IsForReward(*asked.request);
    // Stays open during the pause, with the same count as the routine's copy, or Withdraw in
    // AskAgain would not find it.
    if (isForReward) open->second.push_back(asked);
    if (!asked.isInquiry || isForReward || refusals <= QuietRefusals)
        Engine::Runtime::Current().StartRoutine(AskAgain(this, _connection, std::move(asked)));
    else
        TellOfRefusal(answer.MessageId);
    // Past QuietRefusals a refused load is asked again and passed on as well, while a refused
    // reward stays hidden.
    return isForReward || refusals <= QuietRefusals;
}

Engine::Routine NetworkSubsystemBase::AskAgain(Engine::Ref<NetworkSubsystemBase> self, int connection, Asked asked) {
    // Lost connections are counted below zero, but lengthen the pause just as refusals do.
    const int failures = std::abs(asked.refusals);
    const auto pause = failures <= QuietRefusals ? LoadAgainAfter : failures <= MostRefusals ? LongPause : LongestPause;
    co_await Engine::RealSeconds(pause.count());
    // A load ends with its connection. An inquiry goes on, because IsAskedAgain has taken it out
    // of _asked and NotifyConnected would not find it there.
    if (!self || !self->IsAttached() || !(asked.isInquiry || self->_connection == connection)) co_return;
    // If a new connection came during the pause, NotifyConnected has changed the count of a
    // reward's request, so it is not sent twice.
    if (!IsForReward(*asked.request) || Withdraw(self->_asked[Verdict], asked)) self->Ask(std::move(asked), false);
}

void NetworkSubsystemBase::NotifyDisconnected(NetSystem::DisconnectReason reason) {
    // Ends the waiting routines of loads. Open inquiries stay in _asked until NotifyConnected
    // takes them up.
    ++_connection;
    SetReady(false);
    OnDisconnected(reason);
}

void NetworkSubsystemBase::AddRoute(const Protocol::RecordSchema& type, Route route) {
    AddConcentratingMessage(EMsgType(type.messageId));
    // A second route for the same type replaces the first.
    _routes[&type] = std::move(route);
}

void NetworkSubsystemBase::RouteMessage(const NetSystem::Message& message) {
    const auto route = _routes.find(Protocol::FindMessage(message.MessageId));
    if (route == _routes.end()) return;
    const auto body = BodyOf(message);
    // The route expects its own type, so a body of another type is dropped.
    if (&body->Type() == route->first) route->second(*body);
}

}  // namespace Subsystems
