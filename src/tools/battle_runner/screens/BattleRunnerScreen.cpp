/*
 * Steps the module in each frame, counts down to the next refresh of the connection lines, and
 * gives the derived screens a common way to run an operator's action and report its failure.
 */
#include "tools/battle_runner/screens/BattleRunnerScreen.h"

#include "core/log/Debug.h"
#include "core/types/Format.h"
#include "engine/device/Device.h"
#include "engine/loop/Runtime.h"

void BattleRunnerScreen::OnFrame() {
    Runner().UpdateRunner();
    // The countdown starts at 0, so the first frame that takes any time already fills the lines.
    refreshTimeleft -= GetRuntime().Time().delta;
    if (refreshTimeleft < 0) RefreshConnectionStates();
}

void BattleRunnerScreen::RefreshConnectionStates() {
    // A refresh after a click also restarts the second, so the timed one follows a full second
    // later.
    refreshTimeleft = 1;
    _lines.Update(*labelTemplate, ConnectionStates(),
                  [](UITextHandler& line, const std::string& text) { line.SetText(text); });
}

BattleRunnerModule::RegisterDevice BattleRunnerScreen::ThisDevice() {
    const Engine::SystemFacts& facts = Engine::Service<Engine::Device>().facts;
    return {.DeviceInfo = facts.model, .OSInfo = facts.operatingSystem};
}

std::string BattleRunnerScreen::StateOf(const Peer* peer, const std::string& deviceText) {
    if (!peer || !peer->IsConnected()) return "Disconnected";
    // The time stamp is divided as a double to keep the fraction: 1500 shows as 1.50.
    return Core::Format("ID = {0}, IP = {1}, Info = {2}, State = {3}, Msg = {4}, Result = {5}, Online(s) = {6:F2}",
                        peer->ID, peer->deviceInfo ? peer->deviceInfo->IPAddressInfo : "None",
                        peer->deviceInfo ? deviceText : "None", peer->state.Current(),
                        BattleRunnerModule::MessageID(peer->lastReceiveHdr.MessageId), peer->matchState,
                        double(peer->LastTrafficTimeStamp()) / 1000);
}

void BattleRunnerScreen::Try(const std::function<void()>& action) {
    try {
        // The old message goes first, so that whatever is shown afterwards comes from this action.
        messageText->SetText("");
        action();
    } catch (const std::exception& error) {
        CommonUtility::Debug::LogWarning(error.what());
        messageText->SetText(error.what());
    }
    // Reached after success and after a caught error alike; an exception not derived from
    // std::exception would skip it.
    RefreshConnectionStates();
}
