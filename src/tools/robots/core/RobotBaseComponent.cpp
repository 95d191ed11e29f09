#include "tools/robots/core/RobotBaseComponent.h"

#include "core/log/Debug.h"
#include "engine/loop/Runtime.h"
#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "tools/robots/core/RobotBehavior.h"

ENGINE_COMPONENT(RobotBaseComponent);

namespace {

struct RobotHub {
    Engine::Ref<RobotBaseComponent> instance;
};

RobotBaseComponent* PresentHub() {
    Engine::Runtime* const runtime = Engine::Runtime::CurrentOrNull();
    return runtime ? runtime->Service<RobotHub>().instance.Get() : nullptr;
}

}  // namespace

IUpdateInterface::~IUpdateInterface() {
    RobotBaseComponent::UnRegisterUpdate(*this);
}

ILateUpdateInterface::~ILateUpdateInterface() {
    RobotBaseComponent::UnRegisterUpdate(*this);
}

RobotBaseComponent& RobotBaseComponent::updateUse() {
    Engine::Ref<RobotBaseComponent>& instance = Engine::Service<RobotHub>().instance;
    if (!instance) {
        Engine::SceneObject& object = Engine::SceneObject::Create("RobotBaseComponent");
        object.SurviveSceneLoads();
        instance = &object.Add<RobotBaseComponent>();
    }
    return *instance;
}

void RobotBaseComponent::UnRegisterUpdate(IUpdateInterface& client) {
    if (RobotBaseComponent* const hub = PresentHub()) hub->_registedUpdateDatas.Remove(client);
}

void RobotBaseComponent::UnRegisterUpdate(ILateUpdateInterface& client) {
    if (RobotBaseComponent* const hub = PresentHub()) hub->_registedLateUpdateDatas.Remove(client);
}

void RobotBaseComponent::OnFrame() {
    _dt = GetRuntime().Time().delta;
    Step(_registedUpdateDatas, &IUpdateInterface::OnUpdate);
}

void RobotBaseComponent::OnLateFrame() {
    Step(_registedLateUpdateDatas, &ILateUpdateInterface::OnLateUpdate);
    RobotBehavior::ShaffleBehavior();
}

template <class Client>
void RobotBaseComponent::Step(Clients<Client>& clients, void (Client::*step)(float)) {
    for (clients.next = clients.list.begin(); clients.next != clients.list.end();) {
        clients.stepping = *clients.next++;
        try {
            (clients.stepping->*step)(_dt);
        } catch (...) {
            NoteFailure(clients.stepping ? clients.stepping->Account() : std::string());
        }
    }
}

void RobotBaseComponent::NoteFailure(const std::string& account) {
    ++_failedStepCount;
    const std::string error = Engine::ExceptionText();
    std::string kind = error;
    std::erase_if(kind, [](char letter) { return letter >= '0' && letter <= '9'; });
    if (_loggedFailures.insert(account + '\n' + kind).second)
        CommonUtility::Debug::LogErrorFormat("A step of robot {0} failed: {1}", account, error);
}
