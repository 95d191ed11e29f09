/*
 * Takes a command line, sends it to the server or onto the local event bus, and turns the server's
 * answer into an event. ProcessCommand chooses the way by the first word. Answers come in through
 * OnReceiveMessage and reach the handler that OnAttached has registered.
 */
#include "app/commands/PmSystem.h"

#include "app/commands/PmCmdEvent.h"
#include "app/subsystems/SubsystemClasses.h"
#include "engine/assets/AssetNames.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "net/messages/Message.h"
#include "protocol/messages/Session.h"
#include "services/input/LocalPmCmdEvent.h"

REGISTER_SUBSYSTEM(PmSystem);

void PmSystem::OnAttached() {
    HOTFIX(OnAttached);
    Handle(&PmSystem::OnCommandResponse);
}

void PmSystem::OnConnected() {
    HOTFIX(OnConnected);
    // Nothing has to be fetched first, so the connection alone makes the subsystem ready.
    SetReady(true);
}

void PmSystem::OnReceiveMessage(NetSystem::Message& message) {
    HOTFIX(OnReceiveMessage, message);
    RouteMessage(message);
}

void PmSystem::ProcessCommand(const std::string& cmdStr) {
    HOTFIX(ProcessCommand, cmdStr);
    if (cmdStr.empty()) return;
    const std::vector<std::string> words = SplitAtBlanks(cmdStr);
    const std::string command = Engine::LowerCase(words.front());
    // "PM Add 5" sends "add 5": the text is cut after the command and its blank. "pm" alone has
    // just one word and sends nothing. A line that starts with a blank has an empty first word and
    // therefore goes the local way, even if "pm" follows.
    if (command != "pm")
        SendLocalPmCommand(command, {words.begin() + 1, words.end()});
    else if (words.size() > 1)
        SendPmCommand(Engine::LowerCase(cmdStr.substr(command.size() + 1)));
}

void PmSystem::SendPmCommand(const std::string& cmdStr) {
    HOTFIX(SendPmCommand, cmdStr);
    const auto request = std::make_shared<Wire::MSG_CL2GS_PM_COMMAND_REQUEST>();
    request->strCommand = cmdStr;
    Send(request, {}, true);
}

void PmSystem::SendLocalPmCommand(const std::string& cmdKey, const std::vector<std::string>& paramList) {
    HOTFIX(SendLocalPmCommand, cmdKey, paramList);
    usedEventSystem().SendEvent(LocalPmCmdEvent::Allocate(cmdKey, paramList));
}

void PmSystem::OnCommandResponse(const Wire::MSG_GS2CL_PM_COMMAND_RESPONSE& response) {
    HOTFIX(OnCommandResponse, response);
    usedEventSystem().SendEvent(PmCmdEvent::Allocate(response.strEcho, response.strCallback, response.nResult));
}
