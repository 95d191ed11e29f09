#include "engine/loop/Runtime.h"
#include "engine/script/LuaValues.h"
#include "engine/script/ScriptCall.h"

namespace Engine {

/// The replacement of a routine: a Lua thread that stops at each Await.
class ScriptThread {
public:
    ScriptThread(ScriptEngine& engine, Hook& hook, const void* target, std::span<const void* const> arguments)
        : _call(engine, hook, target), _lua(lua_newthread(*engine._state)), _keptAlive(*engine._state) {
        const Borrowing::Use use(_borrowing);
        _argumentCount = _call.PushOnto(_lua, arguments);
    }

    /// Runs on to the next Await and answers what is awaited, or null when the script is over.
    DataPtr Step() {
        if (_isOver) return nullptr;
        ScriptEngine& engine = _call.engine;
        const ScriptEngine::Entry entry(engine);
        const Borrowing::Use use(_borrowing);
        lua_sethook(_lua, ScriptEngine::CountInstructions, LUA_MASKCOUNT, ScriptEngine::CountInterval);
        ScriptCall* const outer = std::exchange(engine._call, &_call);
        int resultCount = 0;
        const int status = lua_resume(_lua, *engine._state, _argumentCount, &resultCount);
        engine._call = outer;
        _isOver = status != LUA_YIELD;
        if (status != LUA_OK && status != LUA_YIELD) {
            const char* const text = lua_tostring(_lua, -1);
            _error = text ? text : "an error without a text";
            return nullptr;
        }
        const Value result = resultCount > 0 ? Read(_lua, -resultCount) : Value();
        lua_pop(_lua, resultCount);
        lua_pushnil(_lua);
        _argumentCount = 1;  // Await ends well
        // `return original(self)` means to wait for it, too.
        const auto* const data = result.As<DataPtr>();
        const auto* const routine = data ? DataAs<ScriptedRoutine>(*data) : nullptr;
        return _isOver && (!routine || routine->IsTaken()) ? nullptr : *data;
    }

    void RoutineEnded(const ScriptedRoutine& routine, std::exception_ptr exception) {
        if (routine.OriginalOf() == &_call.hook) {
            _call.hasRunOriginal = !exception;
            _call.originalException = exception;
        }
        if (!exception) return;
        std::string text = "an unknown exception";
        try {
            std::rethrow_exception(exception);
        } catch (const std::exception& error) {
            text = error.what();
        } catch (...) {
        }
        if (_isOver) {
            _error = text;
        } else {
            lua_pop(_lua, 1);
            lua_pushlstring(_lua, text.data(), text.size());
        }
    }

    /// Whether the script has done the routine's work, so that its own body must not run.
    bool Finish() {
        if (!_error) return true;
        if (_call.originalException) std::rethrow_exception(_call.originalException);
        _call.engine.LogError(_call.hook, *_error);
        return _call.hasRunOriginal;
    }

private:
    ScriptCall _call;
    Borrowing _borrowing;
    lua_State* const _lua;
    const LuaReference _keptAlive;
    int _argumentCount = 0;
    bool _isOver = false;
    std::optional<std::string> _error;
};

namespace {

Wait WaitFor(ScriptEngine& engine, const ScriptedWait& wait) {
    if (wait.what != Wait::For::Condition) return {wait.what, wait.seconds};
    const auto isOver = [&engine, condition = wait.condition] { return engine.IsTrue(*condition); };
    return Until(isOver);
}

Routine RunInPlace(ScriptEngine& engine, Hook& hook, const void* target, std::vector<const void*> arguments,
                   bool& isDone) {
    ScriptThread script(engine, hook, target, arguments);
    while (const DataPtr awaited = script.Step()) {
        if (auto* const routine = DataAs<ScriptedRoutine>(awaited)) {
            Routine inner = routine->Take();
            std::exception_ptr exception;
            try {
                co_await std::move(inner);
            } catch (...) {
                exception = std::current_exception();
            }
            script.RoutineEnded(*routine, exception);
        } else {
            const Wait wait = WaitFor(engine, TakeData<ScriptedWait>(awaited));
            co_await wait;
        }
    }
    isDone = script.Finish();
}

Routine Nothing() {
    co_return;
}

}  // namespace

Routine Hook::RunRoutine(const void* target, std::initializer_list<const void*> arguments, bool& isDone) {
    auto& engine = Service<ScriptEngine>();
    if (std::exchange(isPassedBy, false)) return Nothing();
    return RunInPlace(engine, *this, target, arguments, isDone);
}

}  // namespace Engine
