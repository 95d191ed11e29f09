/*
 * Records what a connection reports, as text in one list that tests can share with other
 * recorders, and keeps the messages themselves. A test can set a function to act from inside the
 * call.
 */
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "net/IConnectionListener.h"
#include "net/messages/Message.h"

namespace NetSystem {

/// Keeps what it hears.
struct TestListener : IConnectionListener {
    void OnConnected() override {
        events.push_back("connected");
        if (connected) connected();
    }
    void OnReceiveMessage(Message& msg) override {
        messages.emplace_back(&msg);
        events.push_back(std::to_string(msg.MessageId));
        // Runs after the message is noted, so the function already finds it in both lists.
        if (received) received(msg);
    }
    void OnDisconnected(DisconnectReason reason) override {
        events.push_back("disconnected " + std::string(Core::EnumName(reason)));
    }

    std::vector<std::string> events;
    std::vector<MessagePtr> messages;
    std::function<void()> connected;
    std::function<void(Message&)> received;
};

}  // namespace NetSystem
