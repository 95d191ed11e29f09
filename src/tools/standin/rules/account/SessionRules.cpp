// What follows the login: the time, the privacy policy, the game master's commands, and what the client only reports.

#include <iterator>
#include <sstream>

#include "protocol/messages/Session.h"
#include "tools/standin/Rules.h"
#include "tools/standin/Server.h"

namespace Standin {

namespace {

using PrivacyPolicy = Wire::MSG_GS2CL_GET_PRIVACY_POLICY_VERSION_RESPONSE;
using NotificationSwitches = Wire::MSG_GS2CL_UTILITY_GET_NOTIFICATION_SETTING_RESPONSE;

EErrorCode TellTime(Player& player, const Wire::MSG_CL2GS_SERVER_TIME_REQUEST&,
                    Wire::MSG_GS2CL_SERVER_TIME_RESPONSE& response) {
    // The clock is the server's own and the zone is fixed at 0, so no local offset is told.
    response.operatingTime = player.GetServer().Now();
    response.operatingTimeZone = 0;
    return EErrorCode::eEC_Success;
}

EErrorCode TellProtocol(Player&, const Wire::MSG_CL2GS_UTILITY_PROTOCOL_INFO_REQUEST&,
                        Wire::MSG_GS2CL_UTILITY_PROTOCOL_INFO_RESPONSE& response) {
    // The tags belong to the protocol definitions themselves, so the answer changes with those and
    // not by an edit here.
    const auto& version = Wire::ClientProtocolTag::Option;
    response.msgDefineClientMD5 = version.client_protocol_tag;
    response.msgDefineCommonMD5 = version.client_common_protocol_tag;
    response.createTime = version.client_protocol_date;
    return EErrorCode::eEC_Success;
}

EErrorCode AcceptPrivacyPolicy(Player& player, const Wire::MSG_CL2GS_UPDATE_PRIVACY_POLICY_VERSION_REQUEST& request,
                               Wire::MSG_GS2CL_UPDATE_PRIVACY_POLICY_VERSION_RESPONSE&) {
    // Written into the record that the Load rule below answers from, so the next question about
    // the version gets the one accepted here.
    player.Kept<PrivacyPolicy>().versionNum = request.newVersionNum;
    return EErrorCode::eEC_Success;
}

EErrorCode SwitchNotifications(Player& player, const Wire::MSG_CL2GS_UTILITY_SET_NOTIFICATION_SETTING_REQUEST& request,
                               Wire::MSG_GS2CL_UTILITY_SET_NOTIFICATION_SETTING_RESPONSE& response) {
    player.Kept<NotificationSwitches>().setting = response.setting = request.setting;
    return EErrorCode::eEC_Success;
}

// The first word picks the command and the rest are its arguments: "give  5 10" runs "give" with
// "5" and "10". The echo is set before any return, so a failed command is echoed too.
EErrorCode RunCommand(Player& player, const Wire::MSG_CL2GS_PM_COMMAND_REQUEST& request,
                      Wire::MSG_GS2CL_PM_COMMAND_RESPONSE& response) {
    std::istringstream line(request.strCommand);
    // Splits at any run of white space, so there are no empty words, and a blank line gives no
    // words at all.
    const std::vector<std::string> words(std::istream_iterator<std::string>(line), {});
    response.strEcho = request.strCommand;
    const auto& commands = Rules::All().commands;
    // The emptiness check must come first, since front() needs a word. A blank line then ends like
    // an unknown command.
    const auto command = words.empty() ? commands.end() : commands.find(words.front());
    if (command == commands.end()) return EErrorCode::eEC_PM_Command_General_Error;
    // The span only views the local words, so a command that keeps its arguments has to copy them.
    // With one word it is empty.
    const EErrorCode result = command->second(player, std::span(words).subspan(1));
    if (result == EErrorCode::eEC_Success) response.strCallback = request.strCommand;
    return result;
}

}  // namespace

SERVER_RULES(Session) {
    rules.On(&TellTime);
    rules.On(&TellProtocol);
    rules.Load<Wire::MSG_CL2GS_GET_PRIVACY_POLICY_VERSION_REQUEST, PrivacyPolicy>();
    rules.On(&AcceptPrivacyPolicy);
    rules.Load<Wire::MSG_CL2GS_UTILITY_GET_NOTIFICATION_SETTING_REQUEST, NotificationSwitches>();
    rules.On(&SwitchNotifications);
    rules.On(&RunCommand);
    // Notifications without an answer. They are named here so that they count as known.
    rules.Ignore<Wire::MSG_CL2GS_UTILITY_STATUS_NOTIFY>();
    rules.Ignore<Wire::MSG_CL2GS_UTILITY_DEVICE_REGISTER_NOTIFY>();
    rules.Ignore<Wire::MSG_CL2GS_ERROR_LOG_NOTIFY>();
}

}  // namespace Standin
