#pragma once

#include <memory>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <thread>
#include <unordered_map>
#include <vector>

#include "engine/template/Operations.h"

struct lua_Debug;
struct lua_State;

namespace Engine {

class Hook;
class LuaReference;
class Runtime;
struct ScriptCall;

/// A script could not be compiled or ended with an error.
class ScriptError : public std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// Runs Lua scripts, which replace the bodies of hooked methods (Hotfix.h) and call operations by name. A service of
/// the runtime; main thread only. What a script can use, beside Lua's own functions for tables, texts, numbers and
/// errors:
///
///     Replace("BuildingSystem", "SendUpgradeBuilding", function(original, self, spaceId, result)
///         print("upgrade", spaceId)                 -- goes to the engine log
///         return original(self, spaceId, result)    -- the result, then the arguments that are given back
///     end)
///     Restore("BuildingSystem", "SendUpgradeBuilding")           -- or Restore() for all
///     Replace("PlayerSystem", "AddAttribute(int, float)", ...)   -- one of several overloads
///
///     object:Operation(1, "text", {2, 3})           -- any operation; answers like `original`
///     object.field = object.field + 1               -- declared fields
///     IsAlive(object)                               -- to use one that is gone is an error
///     Class("Formula").WorkTimeToGold(60)           -- static operations; their replacements get no self
///
/// The replacement of a routine runs in its place over several frames and may wait, as may functions that it calls:
///
///     Await(NextFrame())    Await(Seconds(2))    Await(RealSeconds(2))    Await(NextFixedFrame()) Await(EndOfFrame())
///     Await(Until(function() return object.isReady end))
///     Await(original(self))                         -- or any operation that is a routine
///     StartRoutine(component, object:DoLoad())      -- runs on its own; nil in place of the component for the process
///
/// Scripts reach no files, processes or native code, and one that runs too long ends with an error. When a replacement
/// fails, the error is logged and the original body runs; if the replacement had called it already, that call counts.
class ScriptEngine {
public:
    explicit ScriptEngine(Runtime& runtime);
    ~ScriptEngine();
    ScriptEngine(const ScriptEngine&) = delete;
    ScriptEngine& operator=(const ScriptEngine&) = delete;

    /// Runs a text; the name stands in messages. Throws ScriptError.
    void Run(std::string_view text, const std::string& name);
    /// Makes a value known to scripts as a global variable.
    void SetGlobal(const std::string& name, const Value& value);
    /// Scripts that are run from now on begin with fresh global variables. Replacements stay in place.
    void RenewGlobals();

    /// Takes a replacement out. Throws UnknownOperation unless exactly one hooked method is meant.
    void Restore(std::string_view className, std::string_view method);
    void RestoreAll();

    /// Calls a condition that a script waits for. Throws ScriptError.
    bool IsTrue(const LuaReference& condition);

    /// How many instructions a script may run before it must come back.
    void SetInstructionLimit(long long instructions) { _instructionLimit = instructions; }

private:
    friend class Hook;
    friend class LuaFunction;
    friend class LuaReference;
    friend class ScriptThread;
    friend struct ScriptApi;
    friend struct ScriptCall;
    class Entry;
    static constexpr int CountInterval = 1000;  ///< instructions

    static ScriptEngine& Of(lua_State* lua);
    static void CountInstructions(lua_State* lua, lua_Debug* event);

    void Replace(Hook& hook, std::unique_ptr<LuaReference> function);
    bool IsOnOwnThread() const { return std::this_thread::get_id() == _thread; }
    static Hook& FindHook(std::string_view className, std::string_view method);
    Passing::Made RunReplacement(Hook& hook, const void* target, std::span<const void* const> arguments);
    std::vector<Value> CallOriginal(Hook& hook, void* target, std::span<const Value> arguments);
    /// Calls the function below its arguments on the stack. Throws ScriptError.
    std::vector<Value> CallPushed(int argumentCount);
    /// Throws ScriptError.
    Value CallFunction(const LuaReference& function, std::span<const Value> arguments);
    void LogError(const Hook& hook, std::string_view error);
    void LogError(std::string_view where, std::string_view error);

    Runtime& _runtime;
    const std::thread::id _thread = std::this_thread::get_id();
    std::shared_ptr<lua_State*> _state;  ///< null inside once it is closed
    std::unordered_map<Hook*, std::unique_ptr<LuaReference>> _replacements;
    ScriptCall* _call = nullptr;  ///< the innermost replacement under way
    int _entries = 0;
    long long _instructionLimit = 50'000'000;
    long long _instructionsLeft = 0;
    /// What the results of replaced methods refer to, until the frame is over.
    std::vector<Value> _keptValues;
    std::vector<Passing::Made> _keptObjects;
};

}  // namespace Engine
