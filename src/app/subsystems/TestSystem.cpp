/*
 * Sends requests to the server and compares the answers with what the client holds or works out. A
 * request method sends and returns; the answer comes later through OnReceiveMessage to a handler
 * bound in OnAttached. The server time is asked for by a timer, after a protocol answer and on a
 * local command. Differing table checksums are handed to TableSystem, which compares them and
 * announces the result.
 */
#include "app/subsystems/TestSystem.h"

#include <algorithm>
#include <chrono>
#include <cmath>

#include "app/CommonNames.h"
#include "app/settings/StaticGameSetting.h"
#include "app/subsystems/SubsystemClasses.h"
#include "app/tables/TableEvents.h"
#include "app/tables/TableSystem.h"
#include "core/collections/Reinterpreter.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "net/ConnectionInfo.h"
#include "net/EventServerProtocolUpdate.h"
#include "net/messages/Message.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/MessageIds.h"
#include "protocol/messages/Session.h"
#include "services/input/LocalPmCmdEvent.h"
#include "services/time/TimeManager.h"
#include "ui/text/StringMapping.h"

REGISTER_SUBSYSTEM(TestSystem);

namespace {

using Seconds = std::chrono::duration<float>;

constexpr const char* SyncServerTime = "syncservertime";
constexpr const char* TestErrorNotify = "testerrornotify";

/// The key of the checksum over all tables.
constexpr const char* WholeCheckSum = "checkSum";

// The float test's input and its results. Request and answer both go through these methods, so the
// client rounds in the same way both times.
struct Vector {
    float x, y, z;

    /// Client and server must agree to the last bit, so the order of the steps counts.
    Vector Normalised() const {
        // Float addition is not associative: y² + z² added first may round to another last bit. A
        // zero vector has length 0, and 0 / 0 makes each component NaN, which IsSame can still
        // match.
        const float length = std::sqrt((x * x + y * y) + z * z);
        return {x / length, y / length, z / length};
    }
    float Product() const { return (x * y) * z; }
};

// There is no tolerance, so a difference in the last bit counts. NaN is unequal even to itself and
// therefore needs the second test.
bool IsSame(float one, float other) {
    return one == other || (std::isnan(one) && std::isnan(other));
}

}  // namespace

TestSystem::TestSystem() : NetworkSubsystemBase(SystemId) {}

void TestSystem::OnAttached() {
    HOTFIX(OnAttached);
    AddConcentratingMessage(EMsgType::MSG_CL2GS_MAIN_SAIL_TEST_MAX_MESSAGE_RESPONSE);
    Handle(&TestSystem::OnProtocolInfo);
    Handle(&TestSystem::OnTableDataChecksum);
    Handle(&TestSystem::OnFloatComputation);
    Handle(&TestSystem::OnServerTime);
    // One listener serves both tags, and OnPmCommand tells them apart by cmdKey.
    for (const char* const command : {SyncServerTime, TestErrorNotify})
        usedEventSystem().RegisterListenerWithTagAndObject(&TestSystem::OnPmCommand, this, command);
}

void TestSystem::OnDetached() {
    HOTFIX(OnDetached);
    // Both command listeners were registered with this object, so one call removes them.
    usedEventSystem().UnregisterAll(this);
}

void TestSystem::OnConnected() {
    HOTFIX(OnConnected);
    SetReady(true);
    // Counting begins anew with the connection, so the first periodic request comes a full
    // interval later.
    _syncServerTimeTimer.Restart();
}

void TestSystem::OnUpdate() {
    HOTFIX(OnUpdate);
    const auto* const setting = Utility::StaticGameSetting::Instance();
    // The interval is read anew at each update, so a changed setting counts at once. With 30
    // seconds, 29.9 returns and 30 sends.
    if (!setting || _syncServerTimeTimer.Elapsed() < Seconds(setting->DebugSetting().ServerTimeSyncInterval())) return;
    RequestServerTimeSync();
    // Restarted on sending, not on the answer: a lost answer costs one interval and does not cause
    // a request at every update. Requests from elsewhere leave the timer alone.
    _syncServerTimeTimer.Restart();
}

void TestSystem::OnReceiveMessage(NetSystem::Message& message) {
    HOTFIX(OnReceiveMessage, message);
    RouteMessage(message);
}

void TestSystem::OnPmCommand(const LocalPmCmdEvent& evt) {
    HOTFIX(OnPmCommand, evt);
    // Only two tags are registered, so what is not the time command must be the error one. A third
    // command needs its own branch here, or it would send the test error.
    evt.cmdKey == SyncServerTime ? RequestServerTimeSync() : TestErrorLogNotify();
    Debug::LogFormat("TestSystem: On PmCommand: {0}", evt.cmdKey);
}

void TestSystem::RequestServerTimeSync() {
    HOTFIX(RequestServerTimeSync);
    SendAndShowLoadingMask(std::make_shared<Wire::MSG_CL2GS_SERVER_TIME_REQUEST>());
}

/// The connection has taken the response's times over before it came here.
void TestSystem::OnServerTime(const Wire::MSG_GS2CL_SERVER_TIME_RESPONSE& response) {
    HOTFIX(OnServerTime, response);
    // After a failure TimeManager keeps its former values until a later request succeeds.
    if (response.nResult != EErrorCode::eEC_Success) return;
    // Only nResult is read from the response; the times themselves come from the connection.
    const NetSystem::ConnectionInfo info = ConnectionInfo();
    auto& time = *Utility::Time::TimeManager::Instance();
    time.SetMessageRouteTime(info.MessageRouteTime);
    time.SetNetworkLatency(info.NetworkLatency);
    time.SetServerTime(info.ServerOperatingTime, info.ServerOperatingTimeZone, true);
}

void TestSystem::RequestServerProtocolVersion() {
    HOTFIX(RequestServerProtocolVersion);
    SendAndShowLoadingMask(std::make_shared<Wire::MSG_CL2GS_UTILITY_PROTOCOL_INFO_REQUEST>());
}

void TestSystem::OnProtocolInfo(const Wire::MSG_GS2CL_UTILITY_PROTOCOL_INFO_RESPONSE& response) {
    HOTFIX(OnProtocolInfo, response);
    const ProtocolVersion server{.HashCode = response.msgDefineClientMD5,
                                 .CommonHashCode = response.msgDefineCommonMD5,
                                 .CreatedTime = response.createTime};
    // Without a used system a default version is compared. The outcome reaches only the log, and
    // the steps below follow either way.
    const ProtocolVersion client = UsedSystem() ? UsedSystem()->ClientProtocolVersion() : ProtocolVersion();
    if (client.Match(server))
        Debug::LogFormat("Protocol Timestamp: {0}", client.CreatedTime);
    else
        Debug::LogWarningFormat("Protocol Version Dismatch! CreateTime: C:{0}, V:{1}", client.CreatedTime,
                                server.CreatedTime);
    // Sent on match and mismatch alike. It carries the server's version, not the result of the
    // comparison.
    usedEventSystem().SendEvent(
        EventServerProtocolUpdate::Alloc(server, EventServerProtocolUpdate::ProtocolType::Server));
    RequestServerTimeSync();
}

void TestSystem::RequestServerTableDataChecksum() {
    HOTFIX(RequestServerTableDataChecksum);
    const auto* const tableSystem = GetOtherSystem<TableSystem>();
    if (!tableSystem) return Debug::LogError("if (tableSystem == null)");
    // Null until TableSystem has loaded the checksum asset, and it stays null if that asset is
    // missing.
    if (!tableSystem->ClientDataCheckSum) return Debug::LogError("if (tableSystem.ClientDataCheckSum == null)");
    auto request = std::make_shared<Wire::MSG_CL2GS_UTILITY_FILE_MD5_CHECK_REQUEST>();
    request->clientDataMD5 = tableSystem->ClientDataCheckSum->Get(WholeCheckSum);
    // An empty checksum is logged, but the request still goes out.
    if (request->clientDataMD5.empty()) Debug::LogError("if (string.IsNullOrEmpty(req.clientDataMD5))");
    SendAndShowLoadingMask(std::move(request));
}

void TestSystem::OnTableDataChecksum(const Wire::MSG_GS2CL_UTILITY_FILE_MD5_CHECK_RESPONSE& response) {
    HOTFIX(OnTableDataChecksum, response);
    // Success is taken as equal data: the event reports a pass with an empty checksum and no
    // mappings.
    if (response.nResult == EErrorCode::eEC_Success)
        return usedEventSystem().SendEvent(EventDataChecksumUpdate::Alloc(true));
    // Any other result is taken as a difference. The server's checksums get the shape of the
    // client's mapping, so the two can be compared key by key.
    const auto checkSums = std::make_shared<StringMapping>();
    checkSums->AddOrSet(WholeCheckSum, response.serverDataMD5);
    for (const auto& file : response.fileList) checkSums->AddOrSet(file->fileName, file->md5Data);
    if (auto* const tableSystem = GetOtherSystem<TableSystem>()) {
        // Must be set before the check, which returns without an event while either mapping is
        // null.
        tableSystem->ServerDataCheckSum = checkSums;
        tableSystem->CheckTableDataCheckSum();
    }
}

void TestSystem::RequestTestFloatComputation() {
    HOTFIX(RequestTestFloatComputation);
    // The sizes force rounding: x² + y² is about 92993, where floats lie about 0.0078 apart, and
    // z² is only about 0.015. The length is about 304.95 and the product about -4240.7.
    const Vector vector{123.12346f, 278.98764f, -0.12345671f};
    const Vector normal = vector.Normalised();
    auto request = std::make_shared<Wire::MSG_CL2GS_UTILITY_FLOAT_REQUEST>();
    request->vectorX = vector.x;
    request->vectorY = vector.y;
    request->vectorZ = vector.z;
    request->normalVectorX = normal.x;
    request->normalVectorY = normal.y;
    request->normalVectorZ = normal.z;
    request->xyz = vector.Product();
    SendAndShowLoadingMask(std::move(request));
}

void TestSystem::OnFloatComputation(const Wire::MSG_GS2CL_UTILITY_FLOAT_RESPONSE& response) {
    HOTFIX(OnFloatComputation, response);
    // The input is read from the answer, so nothing has to be remembered between request and
    // answer.
    const Vector vector{response.vectorX, response.vectorY, response.vectorZ};
    const Vector normal = vector.Normalised();
    const float xyz = vector.Product();
    struct Axis {
        const char* name;
        float here, onServer, sent;
    };
    const Axis axes[] = {{"X", normal.x, response.normalVectorX, response.normalVectorXMadeByClient},
                         {"Y", normal.y, response.normalVectorY, response.normalVectorYMadeByClient},
                         {"Z", normal.z, response.normalVectorZ, response.normalVectorZMadeByClient}};
    // Comparing with onServer tests the server's arithmetic; comparing with sent tests whether the
    // client's earlier result still agrees. One unequal pair fails the whole test.
    const bool isPassed = IsSame(xyz, response.xyz) && std::ranges::all_of(axes, [](const Axis& axis) {
                              return IsSame(axis.here, axis.onServer) && IsSame(axis.here, axis.sent);
                          });
    if (!isPassed) {
        for (const Axis& axis : axes)
            Debug::LogWarningFormat("TEST FLOAT ERROR {0}: {1} / {2} / {3}", axis.name, axis.here, axis.sent,
                                    axis.onServer);
        return;
    }
    // Two floats can print the same decimals and still differ, so each value is also shown through
    // Reinterpreter::Cast.
    const auto log = [](const char* name, float here, float onServer) {
        Debug::LogFormat("{0} = {1} / {2} / {3} / {4}", name, here, onServer, Reinterpreter::Cast(here),
                         Reinterpreter::Cast(onServer));
    };
    Debug::Log("TEST FLOAT ERROR PASS!");
    log("xyz", xyz, response.xyz);
    log("nx", normal.x, response.normalVectorX);
    log("ny", normal.y, response.normalVectorY);
    log("nz", normal.z, response.normalVectorZ);
}

void TestSystem::TestErrorLogNotify() {
    HOTFIX(TestErrorLogNotify);
    auto notify = std::make_shared<Wire::MSG_CL2GS_ERROR_LOG_NOTIFY>();
    // The notify's own message id serves as the code; no real error stands behind it.
    notify->error_code = int(EMsgType::MSG_CL2GS_ERROR_LOG_NOTIFY);
    notify->error_info = "Test Error Log Notify";
    SendAndShowLoadingMask(std::move(notify));
}
