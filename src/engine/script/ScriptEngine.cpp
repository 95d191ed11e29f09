#include "engine/script/ScriptEngine.h"

#include "engine/loop/Runtime.h"
#include "engine/script/LuaValues.h"
#include "engine/script/ScriptApi.h"
#include "engine/script/ScriptCall.h"

namespace Engine {

ScriptEngine::ScriptEngine(Runtime& runtime)
    : _runtime(runtime), _state(std::make_shared<lua_State*>(luaL_newstate())) {
    if (!*_state) throw std::bad_alloc();
    *static_cast<ScriptEngine**>(lua_getextraspace(*_state)) = this;
    OpenScriptApi(*_state);
    lua_pushglobaltable(*_state);
    RenewGlobals();
    runtime.AddStep(Stage::Destruction, [this] {
        _keptObjects.clear();
        _keptValues.clear();
    });
}

ScriptEngine::~ScriptEngine() {
    RestoreAll();
    lua_close(std::exchange(*_state, nullptr));
}

ScriptEngine& ScriptEngine::Of(lua_State* lua) {
    return **static_cast<ScriptEngine**>(lua_getextraspace(lua));
}

void ScriptEngine::CountInstructions(lua_State* lua, lua_Debug*) {
    ScriptEngine& engine = Of(lua);
    engine._instructionsLeft -= CountInterval;
    if (engine._instructionsLeft > 0) return;
    // From now on every instruction fails, so that a script cannot catch the error and go on.
    lua_sethook(lua, CountInstructions, LUA_MASKCOUNT, 1);
    luaL_error(lua, "the script ran for more than %I instructions", lua_Integer(engine._instructionLimit));
}

// The state's stack always holds the table of the current globals at its bottom.

void ScriptEngine::RenewGlobals() {
    lua_State* const lua = *_state;
    lua_newtable(lua);
    lua_newtable(lua);
    lua_pushglobaltable(lua);
    lua_setfield(lua, -2, "__index");
    lua_setmetatable(lua, -2);
    lua_pushvalue(lua, -1);
    lua_setfield(lua, -2, "_G");
    lua_replace(lua, 1);
}

void ScriptEngine::SetGlobal(const std::string& name, const Value& value) {
    Push(*_state, value);
    lua_setfield(*_state, 1, name.c_str());
}

void ScriptEngine::Run(std::string_view text, const std::string& name) {
    const Entry entry(*this);
    Borrowing borrowing;
    const Borrowing::Use use(borrowing);
    if (luaL_loadbufferx(*_state, text.data(), text.size(), ("=" + name).c_str(), "t") != LUA_OK)
        throw ScriptError(lua_tostring(*_state, -1));
    lua_pushvalue(*_state, 1);
    lua_setupvalue(*_state, -2, 1);
    CallPushed(0);
}

std::vector<Value> ScriptEngine::CallPushed(int argumentCount) {
    lua_State* const lua = *_state;
    const int function = lua_gettop(lua) - argumentCount;
    if (lua_pcall(lua, argumentCount, LUA_MULTRET, 0) != LUA_OK) {
        const char* const text = lua_tostring(lua, -1);
        throw ScriptError(text ? text : "an error without a text");
    }
    return ReadFrom(lua, function);
}

Value ScriptEngine::CallFunction(const LuaReference& function, std::span<const Value> arguments) {
    const Entry entry(*this);
    Borrowing borrowing;
    const Borrowing::Use use(borrowing);
    function.Push(*_state);
    for (const Value& argument : arguments) Push(*_state, argument);
    const auto results = CallPushed(int(arguments.size()));
    return results.empty() ? Value() : results.front();
}

bool ScriptEngine::IsTrue(const LuaReference& condition) {
    const Value answer = CallFunction(condition, {});
    const bool* const flag = answer.As<bool>();
    return flag ? *flag : !answer.IsNothing();
}

void ScriptEngine::LogError(std::string_view where, std::string_view error) {
    _runtime.GetLog().Write(LogLevel::Error, "Script error in " + std::string(where) + ": " + std::string(error));
}

void ScriptEngine::LogError(const Hook& hook, std::string_view error) {
    LogError(ClassName(hook.owner) + "::" + hook.name, error);
}

// Replacements.

Hook& ScriptEngine::FindHook(std::string_view className, std::string_view method) {
    std::vector<Hook*> found;
    std::string signatures;
    for (const Operation* operation : Operations::Find(method)) {
        if (!operation->isHook || !IsClassNamed(operation->owner, className)) continue;
        found.push_back(const_cast<Hook*>(static_cast<const Hook*>(operation)));
        signatures += "\n" + ClassName(operation->owner) + " " + operation->Signature();
    }
    const std::string name = std::string(className) + " " + std::string(method);
    if (found.empty()) throw UnknownOperation("there is no replaceable method " + name);
    if (found.size() > 1) throw UnknownOperation(name + " may be any of" + signatures);
    return *found.front();
}

void ScriptEngine::Replace(Hook& hook, std::unique_ptr<LuaReference> function) {
    _replacements[&hook] = std::move(function);
    hook._isReplaced = true;
}

void ScriptEngine::Restore(std::string_view className, std::string_view method) {
    Hook& hook = FindHook(className, method);
    hook._isReplaced = false;
    _replacements.erase(&hook);
}

void ScriptEngine::RestoreAll() {
    for (const auto& [hook, function] : _replacements) hook->_isReplaced = false;
    _replacements.clear();
}

std::vector<Value> ScriptEngine::CallOriginal(Hook& hook, void* target, std::span<const Value> arguments) {
    ScriptCall* const call = _call && &_call->hook == &hook && _call->target == target ? _call : nullptr;
    hook.isPassedBy = true;
    try {
        auto results = hook.Call(target, arguments, Operation::Dispatch::Exact);
        // A routine has not even begun.
        if (call && !std::exchange(hook.isPassedBy, false)) {
            call->hasRunOriginal = true;
            call->originalResults = results;
        }
        return results;
    } catch (...) {
        if (call && !hook.isPassedBy) call->originalException = std::current_exception();
        hook.isPassedBy = false;
        throw;
    }
}

int ScriptCall::PushOnto(lua_State* lua, std::span<const void* const> arguments) const {
    engine._replacements.at(&hook)->Push(lua);
    luaL_checkstack(lua, int(arguments.size()) + 4, nullptr);
    PushOriginal(lua, hook);
    if (!hook.isStatic) Push(lua, ReferTo(target, hook.owner));
    for (std::size_t i = 0; i < arguments.size(); ++i) Push(lua, hook.parameters[i]->read(arguments[i]));
    return int(arguments.size()) + (hook.isStatic ? 1 : 2);
}

Passing::Made ScriptCall::Finish(std::vector<Value> results, std::span<const void* const> arguments) const {
    std::size_t next = 0;
    Passing::Made made(&hook, &Passing::Keep);
    if (hook.result) {
        if (results.empty()) results.emplace_back();
        // What the result refers to must outlast this call.
        engine._keptValues.push_back(results[next++]);
        made = hook.result->make(engine._keptValues.back());
        if (hook.result->isReference && made.get_deleter() != &Passing::Keep) {
            engine._keptObjects.push_back(std::move(made));
            made = {engine._keptObjects.back().get(), &Passing::Keep};
        }
    }
    std::vector<std::pair<std::size_t, Value>> changes;
    for (std::size_t i = 0; i < arguments.size() && next < results.size(); ++i) {
        if (!hook.parameters[i]->assign) continue;
        Value& value = results[next++];
        if (value.IsNothing()) continue;
        hook.parameters[i]->make(value);
        changes.emplace_back(i, std::move(value));
    }
    for (const auto& [index, value] : changes)
        hook.parameters[index]->assign(const_cast<void*>(arguments[index]), value);
    return made;
}

Passing::Made ScriptEngine::RunReplacement(Hook& hook, const void* target, std::span<const void* const> arguments) {
    const Entry entry(*this);
    Borrowing borrowing;
    const Borrowing::Use use(borrowing);
    ScriptCall call(*this, hook, target);
    ScriptCall* const outer = std::exchange(_call, &call);
    std::vector<Value> results;
    std::string error;
    try {
        const int count = call.PushOnto(*_state, arguments);
        results = CallPushed(count);
        _call = outer;
        return call.Finish(std::move(results), arguments);
    } catch (const std::exception& exception) {
        error = exception.what();
    }
    _call = outer;
    if (call.originalException) std::rethrow_exception(call.originalException);
    LogError(hook, error);
    if (call.hasRunOriginal) return call.Finish(std::move(call.originalResults), arguments);
    return {nullptr, &Passing::Keep};
}

Hook::Hook(const Operation& operation) : Operation(operation) {
    isHook = true;
    Operations::Register(*this);
}

Passing::Made Hook::Run(const void* target, std::initializer_list<const void*> arguments) {
    auto& engine = Service<ScriptEngine>();
    if (!engine.IsOnOwnThread() || std::exchange(isPassedBy, false)) return {nullptr, &Passing::Keep};
    return engine.RunReplacement(*this, target, arguments);
}

}  // namespace Engine
