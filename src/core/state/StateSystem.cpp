/*
 * Keeps processors in a map by id and drives them in lockstep. An update takes every processor
 * through Update, then calls the manager's hook once, then makes the PostUpdate and
 * AfterPostUpdate passes, so a later pass sees what the earlier ones did to all. The passes share
 * a flag that bars changes to the map while it is iterated.
 */
#include "core/state/StateSystem.h"

#include <stdexcept>

namespace StateSystem {

bool StateProcessor::Initialize(const std::shared_ptr<const InitData>&) {
    // The states must be in the map before the default one is looked up by name.
    SetStateMap();
    return ChangeState(GetDefaultStateName());
}

bool StateProcessor::Update(float deltaTime) {
    if (State* const state = _stateMaps.Current(); state && _enableUpdate) state->Process(deltaTime);
    return true;
}

bool StateProcessorManager::Release() {
    Clear();
    return true;
}

std::int32_t StateProcessorManager::CreateStateProcessor() {
    RefuseInPass();
    const std::int32_t id = _accId++;
    _stateProcessors.emplace(id, BuildStateProcessor());
    return id;
}

StateProcessor* StateProcessorManager::GetStateProcessor(std::int32_t id) const {
    const auto found = _stateProcessors.find(id);
    return found == _stateProcessors.end() ? nullptr : found->second.get();
}

bool StateProcessorManager::Remove(std::int32_t id) {
    RefuseInPass();
    return _stateProcessors.erase(id) > 0;
}

void StateProcessorManager::Clear() {
    RefuseInPass();
    _stateProcessors.clear();
    // Ids are reused from here on, so one kept from before may name a new processor.
    _accId = 0;
}

void StateProcessorManager::Update(float deltaTime) {
    _currentUpdateCount = 0;
    RunPass([&](StateProcessor& processor) {
        if (processor.Update(deltaTime)) ++_currentUpdateCount;
    });
    ProcessBeforePostUpdate(deltaTime);
    RunPass([=](StateProcessor& processor) { processor.PostUpdate(deltaTime); });
    RunPass([=](StateProcessor& processor) { processor.AfterPostUpdate(deltaTime); });
}

void StateProcessorManager::RunPass(const std::function<void(StateProcessor&)>& step) {
    // The destructor lowers the flag also when a step throws; otherwise every later change would
    // be refused.
    struct Pass {
        bool& runs;
        explicit Pass(bool& inPass) : runs(inPass) { runs = true; }
        ~Pass() { runs = false; }
    } const pass(_inPass);
    for (const auto& [id, processor] : _stateProcessors) step(*processor);
}

void StateProcessorManager::RefuseInPass() const {
    if (_inPass) throw std::logic_error("Processors neither come nor go while they are updated");
}

}  // namespace StateSystem
