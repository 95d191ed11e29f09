#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "core/state/NamedStates.h"

/// Named states that their owner drives with time steps of its own, alone or many together.
namespace StateSystem {

/// What a state sees of its processor.
class IStateProcessor {
public:
    virtual bool ChangeState(std::string_view strStateName) = 0;

protected:
    ~IStateProcessor() = default;
};

class State : public Core::NamedState<IStateProcessor> {
public:
    using NamedState::NamedState;
};

/// Base of what a kind of processor needs to begin.
class InitData {
public:
    virtual ~InitData() = default;
};

class StateProcessor : public IStateProcessor {
public:
    virtual ~StateProcessor() = default;
    StateProcessor() = default;
    StateProcessor(const StateProcessor&) = delete;
    StateProcessor& operator=(const StateProcessor&) = delete;

    bool ChangeState(std::string_view strStateName) override { return _stateMaps.Change(strStateName); }
    /// Makes the states and enters the default one; answers whether there is one. Overrides test the class of the
    /// data, keep it and call the base. Once for each processor.
    virtual bool Initialize(const std::shared_ptr<const InitData>& initdata);
    virtual bool Release() { return true; }
    /// Processes the current state. True also while that is switched off.
    virtual bool Update(float deltaTime);
    virtual bool PostUpdate([[maybe_unused]] float deltaTime) { return true; }
    virtual bool AfterPostUpdate([[maybe_unused]] float deltaTime) { return true; }

    void ChangeUpdateState(bool enable) { _enableUpdate = enable; }
    /// Null when there is none.
    State* GetTargetState(std::string_view strStateName) const { return _stateMaps.Find(strStateName); }

protected:
    /// Makes the states and adds them to _stateMaps.
    virtual void SetStateMap() = 0;
    virtual std::string GetDefaultStateName() const = 0;

    Core::NamedStates<State> _stateMaps;

private:
    bool _enableUpdate = true;
};

/// Owns processors of one kind and updates them together, in three passes.
class StateProcessorManager {
public:
    virtual ~StateProcessorManager() = default;
    StateProcessorManager() = default;
    StateProcessorManager(const StateProcessorManager&) = delete;
    StateProcessorManager& operator=(const StateProcessorManager&) = delete;

    virtual bool Initialize() { return true; }
    virtual bool Release();

    // Processors neither come nor go while a pass runs: these throw std::logic_error then, which ends the update.
    /// Answers whether there was one of this id. It is destroyed without its Release.
    virtual bool Remove(std::int32_t id);
    /// Ids begin at 0 again.
    virtual void Clear();

    virtual void Update(float deltaTime);
    /// How many processors said in the last update that they go on.
    std::int32_t CurrentUpdateCount() const { return _currentUpdateCount; }

protected:
    /// Runs between the processors' Update and their PostUpdate.
    virtual void ProcessBeforePostUpdate([[maybe_unused]] float deltaTime) {}
    virtual std::unique_ptr<StateProcessor> BuildStateProcessor() = 0;

    /// The id of a new processor, which is still to be initialised. Throws like Remove.
    std::int32_t CreateStateProcessor();
    /// Null when there is none.
    StateProcessor* GetStateProcessor(std::int32_t id) const;
    /// By their ids, in the order of making.
    const std::map<std::int32_t, std::unique_ptr<StateProcessor>>& StateProcessors() const { return _stateProcessors; }

private:
    void RunPass(const std::function<void(StateProcessor&)>& step);
    void RefuseInPass() const;

    std::map<std::int32_t, std::unique_ptr<StateProcessor>> _stateProcessors;
    std::int32_t _accId = 0;
    std::int32_t _currentUpdateCount = 0;
    bool _inPass = false;
};

}  // namespace StateSystem
