/*
 * Connects a device to a battle server from what the operator types. The module is built on
 * creation and initialised on start, when its host and port fill the address field; connecting
 * takes them back out of that field. Both buttons run inside Try, which turns a thrown error into
 * a message.
 */
#include "tools/battle_runner/screens/BattleClientRunner.h"

#include "core/text/ParseInteger.h"
#include "core/types/Format.h"
#include "engine/object/ComponentClass.h"
#include "engine/template/Operations.h"

ENGINE_COMPONENT(BattleClientRunner);
ENGINE_OPERATION(BattleClientRunner, ConnectServer);
ENGINE_OPERATION(BattleClientRunner, Disconnet);

void BattleClientRunner::OnCreated() {
    runner.emplace(ThisDevice());
}

void BattleClientRunner::OnStart() {
    runner->Init();
    ipAddress->SetText(Core::Format("{0}:{1}", runner->serverHost, runner->serverPort));
}

void BattleClientRunner::ConnectServer() {
    Try([this] {
        const std::string& address = ipAddress->GetText();
        const std::size_t colon = address.find(':');
        // Exactly one colon is accepted: both searches agree on "host:5000" but differ on "::1",
        // so an IPv6 literal is refused.
        if (colon == std::string::npos || colon != address.rfind(':'))
            throw std::invalid_argument("The address is written as host:port");
        const auto port = Core::ParseInteger<int>(address.substr(colon + 1));
        if (!port || *port <= 0 || *port > 0xFFFF) throw std::invalid_argument("There is no such port");
        // The module is written after both checks, so a refused text leaves its former address in
        // place.
        runner->serverHost = address.substr(0, colon);
        runner->serverPort = *port;
        runner->ConnectToServer();
    });
}

void BattleClientRunner::Disconnet() {
    Try([this] { runner->Disconnect(); });
}

std::vector<std::string> BattleClientRunner::ConnectionStates() {
    const Peer* const peer = runner->ClientPeer();
    // The conditional yields a temporary optional, which the reference keeps alive until the
    // function returns.
    const auto& device = peer ? peer->deviceInfo : std::nullopt;
    return {StateOf(peer, device ? device->DeviceInfo + "-" + device->OSInfo : "")};
}
