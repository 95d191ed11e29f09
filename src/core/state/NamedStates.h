#pragma once

#include <functional>
#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>

namespace Core {

/// A state that its processor finds by name. Processor is what the state sees of it.
template <class Processor>
class NamedState {
public:
    NamedState(Processor& stateProcessor, std::string stateName)
        : _stateName(std::move(stateName)), _stateProcessor(stateProcessor) {}
    virtual ~NamedState() = default;

    const std::string& GetStateName() const { return _stateName; }

    /// The state has become the current one; `fromStateName` is the one before, empty for the first.
    virtual void Enter(const std::string& fromStateName) = 0;
    virtual void Process(float deltaTime) = 0;
    virtual void Exit() = 0;
    virtual void OnDrawDebugInfo() {}

protected:
    const std::string _stateName;
    Processor& _stateProcessor;
};

/// The states of a processor, which owns them, and the current one.
template <class State>
class NamedStates {
public:
    /// Throws std::logic_error when there is a state of this name.
    void Add(std::unique_ptr<State> state) {
        const std::string& name = state->GetStateName();
        if (!_states.try_emplace(name, std::move(state)).second)
            throw std::logic_error("There are two states \"" + name + "\"");
    }
    /// Null when there is none.
    State* Find(std::string_view name) const {
        const auto found = _states.find(name);
        return found == _states.end() ? nullptr : found->second.get();
    }
    State* Current() const { return _current; }

    /// Leaves the current state and enters the one of this name, also when they are the same. A state may do this in
    /// any of its operations. Answers false, and changes nothing, when there is no such state.
    bool Change(std::string_view name) {
        State* const next = Find(name);
        if (!next) return false;
        const std::string from = _current ? _current->GetStateName() : std::string();
        if (_current) _current->Exit();
        _current = next;
        next->Enter(from);
        return true;
    }

private:
    std::map<std::string, std::unique_ptr<State>, std::less<>> _states;
    State* _current = nullptr;
};

}  // namespace Core
