#pragma once

#include <exception>
#include <optional>
#include <span>
#include <vector>

#include <lua5.4/lua.hpp>

#include "engine/script/Hotfix.h"
#include "engine/script/ScriptEngine.h"

namespace Engine {

/// C++ enters a script: the outermost entry gets a full count of instructions, and the stack is left as it was.
class ScriptEngine::Entry {
public:
    explicit Entry(ScriptEngine& engine) : _engine(engine), _top(lua_gettop(*engine._state)) {
        if (_engine._entries++ > 0) return;
        _engine._instructionsLeft = _engine._instructionLimit;
        lua_sethook(*_engine._state, CountInstructions, LUA_MASKCOUNT, CountInterval);
    }
    ~Entry() {
        --_engine._entries;
        lua_settop(*_engine._state, _top);
    }
    Entry(const Entry&) = delete;
    Entry& operator=(const Entry&) = delete;

private:
    ScriptEngine& _engine;
    const int _top;
};

/// One run of a replacement, with what became of the original if the replacement called it.
struct ScriptCall {
    ScriptCall(ScriptEngine& runBy, Hook& replaced, const void* calledOn)
        : engine(runBy), hook(replaced), target(const_cast<void*>(calledOn)) {}

    /// Pushes the replacement, the function that calls the original, the object and the arguments. Answers how many
    /// arguments the replacement gets.
    int PushOnto(lua_State* lua, std::span<const void* const> arguments) const;
    /// Sets the arguments that the method gives back and makes its result. Throws WrongValue before anything has
    /// changed.
    Passing::Made Finish(std::vector<Value> results, std::span<const void* const> arguments) const;

    ScriptEngine& engine;
    Hook& hook;
    void* const target;
    bool hasRunOriginal = false;
    std::vector<Value> originalResults;
    std::exception_ptr originalException;
};

/// A routine that a script got from an operation and has yet to wait for or to start.
class ScriptedRoutine final : public Data {
public:
    ScriptedRoutine(Routine made, Hook* hook) : _routine(std::move(made)), _originalOf(hook) {}

    bool IsTaken() const { return !_routine; }
    /// The routine, once. Its first step must follow at once, since it passes by the replacement of an original.
    Routine Take() {
        if (_originalOf) _originalOf->isPassedBy = true;
        Routine taken = std::move(_routine.value());
        _routine.reset();
        return taken;
    }
    /// The hook whose original the routine is, or null.
    Hook* OriginalOf() const { return _originalOf; }

private:
    std::optional<Routine> _routine;
    Hook* _originalOf;
};

/// What a script waits for, beside routines.
class ScriptedWait final : public Data {
public:
    ScriptedWait(Wait::For awaited, double length, std::shared_ptr<const LuaReference> asked)
        : what(awaited), seconds(length), condition(std::move(asked)) {}
    const Wait::For what;
    const double seconds;
    const std::shared_ptr<const LuaReference> condition;
};

}  // namespace Engine
