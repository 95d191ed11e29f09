/*
 * Gives tests subsystems that log their callbacks as short texts, and a manager that answers from
 * constants or public fields. A test calls a subsystem, then takes the log with Heard, which also
 * empties it, so a check sees just what came after the previous one. Flags choose how
 * initialisation and message handling turn out. The manager keeps the ids of sent messages and of
 * awaited responses in two separate lists, in the order of the calls.
 */
#pragma once

#include <string>
#include <vector>

#include "app/subsystems/NetworkSubsystemBase.h"
#include "net/ConnectionInfo.h"
#include "net/LoginParameter.h"
#include "net/ProtocolVersion.h"
#include "net/messages/Message.h"
#include "protocol/codec/Schema.h"
#include "protocol/messages/MessageIds.h"

namespace Subsystems {

/// A subsystem that tells what it hears. T is SubsystemBase or NetworkSubsystemBase.
template <class T>
struct TestSubsystem : T {
    // The base depends on T, so its AddDependencySubsystemId is found only through this->.
    explicit TestSubsystem(SubsystemType type, std::vector<SubsystemType> dependencies = {}) : T(type) {
        for (const SubsystemType dependency : dependencies) this->AddDependencySubsystemId(dependency);
    }

    void OnAttached() override { Hear("attached"); }
    void OnDetached() override { Hear("detached"); }
    bool DoInitProcess() override {
        Hear("init");
        // Readiness and the answer are separate switches: with becomesReady true and isDone false,
        // a subsystem is ready although its initialisation still answers that it is not finished.
        if (becomesReady) this->SetReady(true);
        return isDone;
    }
    void OnPause(bool pauseStatus) override { Hear(pauseStatus ? "pause" : "resume"); }
    void OnUpdate() override { Hear("update"); }

    void Hear(const std::string& what) { heard.push_back(what); }
    std::vector<std::string> Heard() { return std::exchange(heard, {}); }

    using T::SetReady;
    bool isDone = true;         ///< what DoInitProcess answers
    bool becomesReady = false;  ///< it says so itself in the meantime
    std::vector<std::string> heard;
};

using LocalSubsystem = TestSubsystem<SubsystemBase>;

struct NetworkSubsystem : TestSubsystem<NetworkSubsystemBase> {
    using NetworkSubsystemBase::Inquire;
    using NetworkSubsystemBase::Load;
    using TestSubsystem::TestSubsystem;

    void OnConnected() override { Hear("connected"); }
    void OnDisconnected(NetSystem::DisconnectReason reason) override { Hear("lost by " + Core::EnumText(reason)); }
    void OnReceiveMessage(NetSystem::Message& message) override {
        Hear("message " + std::to_string(message.MessageId));
        // Thrown after the entry is logged, so a test can still see that the message arrived.
        if (throws) throw std::runtime_error("bad message");
    }

    bool throws = false;
};

/// A manager without servers.
struct TestManager : ISystemManager {
    bool IsAllSystemReady() const override { return true; }
    const ProtocolVersion& ClientProtocolVersion() const override { return version; }
    const NetSystem::LoginParameter& LoginParameter() const override { return login; }
    const NetSystem::ConnectionInfo& ConnectionInfo() const override { return info; }
    bool IsGameConnected() const override { return isConnected; }
    SubsystemBase* GetSubsystem(SubsystemType) const override { return nullptr; }
    // The id alone is stored; a test that wants to read the body must keep the pointer itself.
    void Send(const NetSystem::MessagePtr& message) override { sent.push_back(EMsgType(message->MessageId)); }
    void ShowWaitingResponseMessageBox(EMsgType response) override { masks.push_back(response); }
    void AddMessageToSubsystem(EMsgType, SubsystemType) override {}
    // The schema carries its own id, so no message needs registering for this lookup.
    int GetCorrespondingMessageId(const Protocol::RecordSchema& type) const override { return type.messageId; }
    void Login(const NetSystem::LoginParameter&) override {}
    void Disconnect(bool) override {}

    bool isConnected = true;
    ProtocolVersion version;
    NetSystem::LoginParameter login;
    NetSystem::ConnectionInfo info;
    std::vector<EMsgType> sent, masks;
};

}  // namespace Subsystems
