#pragma once

#include <cstdint>
#include <set>
#include <string>

#include "core/memory/LinkedListPool.h"
#include "engine/object/Component.h"

/// Whoever has steps from the hub. It leaves the hub at its end at the latest.
class RobotHubClient {
public:
    /// Of the robot whose steps these are; empty for the panel.
    virtual std::string Account() const { return {}; }

protected:
    ~RobotHubClient() = default;
};

class IUpdateInterface : public RobotHubClient {
public:
    virtual void OnUpdate(float dt) = 0;

protected:
    ~IUpdateInterface();
};

class ILateUpdateInterface : public RobotHubClient {
public:
    virtual void OnLateUpdate(float dt) = 0;

protected:
    ~ILateUpdateInterface();
};

/// The hub that gives robots, which are plain objects, their steps: the newest client first. A step may register and
/// unregister anybody. One that throws ends alone; it is counted, and each kind of error is logged once for a robot.
class RobotBaseComponent : public Engine::Component {
public:
    /// Made on first use, and again when it was destroyed.
    static RobotBaseComponent& updateUse();

    // A client that is there already stays where it is.
    static void RegisterUpdate(IUpdateInterface& client) { updateUse()._registedUpdateDatas.Add(client); }
    static void RegisterUpdate(ILateUpdateInterface& client) { updateUse()._registedLateUpdateDatas.Add(client); }
    static void UnRegisterUpdate(IUpdateInterface& client);
    static void UnRegisterUpdate(ILateUpdateInterface& client);

    std::int64_t FailedStepCount() const { return _failedStepCount; }

    void OnFrame() override;
    void OnLateFrame() override;

private:
    template <class Client>
    struct Clients {
        void Add(Client& client) {
            if (std::ranges::find(list, &client) == list.end()) list.AddFirst(&client);
        }
        void Remove(Client& client) {
            if (next != list.end() && *next == &client) ++next;
            if (stepping == &client) stepping = nullptr;
            list.Remove(&client);
        }

        LinkedListPool<Client*> list;
        typename LinkedListPool<Client*>::Node next = list.end();
        Client* stepping = nullptr;  ///< null once it has left
    };

    template <class Client>
    void Step(Clients<Client>& clients, void (Client::*step)(float));
    void NoteFailure(const std::string& account);

    Clients<IUpdateInterface> _registedUpdateDatas;
    Clients<ILateUpdateInterface> _registedLateUpdateDatas;
    float _dt = 0;
    std::int64_t _failedStepCount = 0;
    std::set<std::string> _loggedFailures;
};
