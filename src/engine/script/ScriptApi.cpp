/*
 * Fills a new Lua state with the functions that scripts may call, and implements them.
 * OpenScriptApi opens the chosen libraries, completes the metatable for objects and sets the
 * globals. Most functions run inside Guarded, which turns C++ exceptions into Lua errors; they
 * take arguments with Read and answer through PushResults. A routine among the results reaches the
 * script as a ScriptedRoutine, which runs only once the script passes it to Await or StartRoutine.
 * PushOriginal binds CallOriginal to one hook, so that a replacement can run the body it replaced.
 */
#include "engine/script/ScriptApi.h"

#include "engine/loop/Runtime.h"
#include "engine/object/SceneObject.h"
#include "engine/script/LuaValues.h"
#include "engine/script/ScriptCall.h"
#include "engine/template/Field.h"

namespace Engine {

struct ScriptApi {
    /// A function as Lua calls it; what it throws becomes a Lua error.
    template <int (*Run)(lua_State* lua)>
    static int Guarded(lua_State* lua) {
        try {
            return Run(lua);
        } catch (const std::exception& error) {
            // Level 1 is the caller of this C function, so the message starts with the script's
            // own position.
            luaL_where(lua, 1);
            lua_pushstring(lua, error.what());
        }
        // Raised after the handler has ended, so that the exception is destroyed before lua_error
        // leaves the function, which it does without returning.
        lua_concat(lua, 2);
        return lua_error(lua);
    }

    // The view points into Lua's memory and holds only while the string stays on the stack or in
    // an upvalue. Anything but a string or a number raises a Lua error.
    static std::string_view Text(lua_State* lua, int index) {
        std::size_t length = 0;
        const char* const text = luaL_checklstring(lua, index, &length);
        return {text, length};
    }

    // Answers the number of values pushed, which is what Lua expects of a C function. The results
    // come by value because a routine can only be moved out of them. Only CallOriginal passes a
    // hook, which the ScriptedRoutine needs to get past the replacement when it starts.
    static int PushResults(lua_State* lua, std::vector<Value> results, Hook* originalOf = nullptr) {
        luaL_checkstack(lua, int(results.size()) + 1, nullptr);
        for (Value& result : results) {
            if (const auto* data = result.As<DataPtr>())
                if (auto* routine = DataAs<Routine>(*data))
                    result = Value(DataPtr(std::make_shared<ScriptedRoutine>(std::move(*routine), originalOf)));
            Push(lua, result);
        }
        return int(results.size());
    }

    // Replacements.

    static int Replace(lua_State* lua) {
        Hook& hook = ScriptEngine::FindHook(Text(lua, 1), Text(lua, 2));
        luaL_checktype(lua, 3, LUA_TFUNCTION);
        // Drops extra arguments, so that the function is on top, where LuaReference takes it.
        lua_settop(lua, 3);
        ScriptEngine::Of(lua).Replace(hook, std::make_unique<LuaReference>(lua));
        return 0;
    }
    static int Restore(lua_State* lua) {
        // Only a call without any argument restores everything; Restore(nil) has one argument and
        // fails in Text.
        if (lua_gettop(lua) == 0)
            ScriptEngine::Of(lua).RestoreAll();
        else
            ScriptEngine::Of(lua).Restore(Text(lua, 1), Text(lua, 2));
        return 0;
    }
    static int CallOriginal(lua_State* lua) {
        // PushOriginal stored this pointer as the closure's upvalue.
        Hook& hook = *static_cast<Hook*>(lua_touserdata(lua, lua_upvalueindex(1)));
        std::vector<Value> arguments = ReadFrom(lua, 1);
        void* target = nullptr;
        if (!hook.isStatic) {
            const Value self = arguments.empty() ? Value() : arguments.front();
            target = TakeObject(self, hook.owner);
            if (!target) throw WrongValue(self, ClassName(hook.owner) + " as the first argument of the original");
            // The object travels as the target, so the rest must line up with the method's
            // parameters: original(self, 5, "x") leaves 5 and "x".
            arguments.erase(arguments.begin());
        }
        return PushResults(lua, ScriptEngine::Of(lua).CallOriginal(hook, target, arguments), &hook);
    }

    // Objects.

    static int CallMethod(lua_State* lua) {
        // object:Name(a) passes the object first, so the arguments start at 2. The name is the
        // upvalue that GetMember bound.
        const Value target = Read(lua, 1);
        return PushResults(lua, Operations::Call(target, Text(lua, lua_upvalueindex(1)), ReadFrom(lua, 2)));
    }
    static int GetMember(lua_State* lua) {
        const Value object = Read(lua, 1);
        const std::string_view name = Text(lua, 2);
        // Fields come first, so a field hides an operation of the same name.
        if (const auto* owner = static_cast<FieldOwner*>(FindObject(object, typeid(FieldOwner))))
            if (const FieldBase* field = owner->FindField(name)) {
                Push(lua, field->Read());
                return 1;
            }
        if (IsGone(object)) throw WrongValue(object, "an object with \"" + std::string(name) + "\"");
        // This asks only whether some operation has the name. The object itself comes into play
        // when CallMethod runs.
        if (Operations::Find(name).empty())
            throw WrongValue(object, "an object with the field or operation \"" + std::string(name) + "\"");
        lua_pushvalue(lua, 2);
        lua_pushcclosure(lua, Guarded<CallMethod>, 1);
        return 1;
    }
    static int SetMember(lua_State* lua) {
        const Value object = Read(lua, 1), value = Read(lua, 3);
        // Components are tried first, so that they go through SetField even if they also count as
        // a FieldOwner.
        if (auto* component = static_cast<Component*>(FindObject(object, typeid(Component))))
            SetField(*component, Text(lua, 2), value);
        else if (auto* owner = static_cast<FieldOwner*>(FindObject(object, typeid(FieldOwner))))
            WriteField(*owner, Text(lua, 2), value);
        else
            throw WrongValue(object, "an object with declared fields");
        return 0;
    }
    static int CallObject(lua_State* lua) {
        const auto function = FromValue<std::shared_ptr<Function>>(Read(lua, 1));
        // Index 1 is the called object itself. There is one result in any case, nil if the
        // function gave nothing.
        return PushResults(lua, {function->Call(ReadFrom(lua, 2))});
    }
    static int Describe(lua_State* lua) {
        lua_pushstring(lua, Read(lua, 1).Kind().c_str());
        return 1;
    }
    static int Collect(lua_State* lua) {
        // Ends the Value that PushObject built in place; the memory around it belongs to Lua,
        // which frees it.
        static_cast<Value*>(lua_touserdata(lua, 1))->~Value();
        return 0;
    }
    static int IsAlive(lua_State* lua) {
        const Value object = Read(lua, 1);
        // Nil counts as not alive, which matters because Push turns a reference to a lost object
        // into nil.
        lua_pushboolean(lua, !object.IsNothing() && !IsGone(object));
        return 1;
    }

    static int CallStatic(lua_State* lua) {
        // Arguments start at 1 because there is no object: scripts write
        // Class("Formula").WorkTimeToGold(60) with a dot. A colon would pass the class table as
        // the first argument.
        const auto className = Text(lua, lua_upvalueindex(1)), name = Text(lua, lua_upvalueindex(2));
        return PushResults(lua, Operations::CallStatic(className, name, ReadFrom(lua, 1)));
    }
    static int GetStatic(lua_State* lua) {
        // Binds the class name and the requested key to a new function. Neither is looked up
        // before that function is called.
        lua_pushvalue(lua, lua_upvalueindex(1));
        lua_pushvalue(lua, 2);
        lua_pushcclosure(lua, Guarded<CallStatic>, 2);
        return 1;
    }
    static int Class(lua_State* lua) {
        luaL_checkstring(lua, 1);
        // The table stays empty so that each access to a name reaches __index, and with it
        // GetStatic.
        lua_newtable(lua);
        lua_newtable(lua);
        lua_pushvalue(lua, 1);
        lua_pushcclosure(lua, Guarded<GetStatic>, 1);
        lua_setfield(lua, -2, "__index");
        lua_setmetatable(lua, -2);
        return 1;
    }

    static int Print(lua_State* lua) {
        std::string line;
        for (int i = 1; i <= lua_gettop(lua); ++i) {
            line += (i > 1 ? "\t" : "") + std::string(luaL_tolstring(lua, i, nullptr));
            // luaL_tolstring pushed a string. Left there, it would raise lua_gettop with each
            // round and the loop would not end.
            lua_pop(lua, 1);
        }
        ScriptEngine::Of(lua)._runtime.GetLog().Write(LogLevel::Info, line);
        return 0;
    }

    // Routines.

    template <Wait::For What>
    static int MakeWait(lua_State* lua) {
        // Only makes the object that describes the wait; the waiting begins when the script passes
        // it to Await. Kinds without a length get 0 seconds.
        const double seconds =
            What == Wait::For::Seconds || What == Wait::For::RealSeconds ? luaL_checknumber(lua, 1) : 0;
        std::shared_ptr<const LuaReference> condition;
        if (What == Wait::For::Condition) {
            luaL_checktype(lua, 1, LUA_TFUNCTION);
            lua_settop(lua, 1);
            condition = std::make_shared<LuaReference>(lua);
        }
        Push(lua, Value(DataPtr(std::make_shared<ScriptedWait>(What, seconds, std::move(condition)))));
        return 1;
    }
    static ScriptedRoutine& FindRoutine(const Value& value) {
        auto* const routine = static_cast<ScriptedRoutine*>(FindObject(value, typeid(ScriptedRoutine)));
        if (!routine) throw WrongValue(value, "a routine");
        if (routine->IsTaken()) throw ScriptError("the routine has run already");
        return *routine;
    }
    static int Await(lua_State* lua) {
        const Value awaited = Read(lua, 1);
        // A wait can be used again, but a routine runs once, so FindRoutine also refuses one that
        // was taken.
        if (!FindObject(awaited, typeid(ScriptedWait))) FindRoutine(awaited);
        if (!lua_isyieldable(lua)) throw ScriptError("only the replacement of a routine can wait");
        // Leaves only the awaited object, which is the one value that the yield hands to whoever
        // resumes the script.
        lua_settop(lua, 1);
        return lua_yieldk(lua, 1, 0, [](lua_State* resumed, int, lua_KContext) {
            // What an awaited routine threw arrives as a text.
            return lua_isnil(resumed, -1) ? 0 : lua_error(resumed);
        });
    }
    static int StartRoutine(lua_State* lua) {
        const Value owner = Read(lua, 1);
        auto* const component = static_cast<Component*>(TakeObject(owner, typeid(Component)));
        if (!component && !owner.IsNothing()) throw WrongValue(owner, "a component");
        // The reference outlives the temporary Value, because the userdata at index 2 shares the
        // same routine.
        auto& routine = FindRoutine(Read(lua, 2));
        // All checks come before this, since Take sets isPassedBy and the start must follow
        // directly.
        Routine started = routine.Take();
        if (component)
            component->StartRoutine(std::move(started));
        else
            ScriptEngine::Of(lua)._runtime.StartRoutine(std::move(started));
        // A flag left set would make the next call of this method skip its replacement.
        if (routine.OriginalOf()) routine.OriginalOf()->isPassedBy = false;  // it may not have started
        return 0;
    }
};

void PushOriginal(lua_State* lua, Hook& hook) {
    // Only the address is stored, so the hook must outlive the function; the hooks in HookOf are
    // static.
    lua_pushlightuserdata(lua, &hook);
    lua_pushcclosure(lua, ScriptApi::Guarded<ScriptApi::CallOriginal>, 1);
}

void OpenScriptApi(lua_State* lua) {
    // The coroutine library is not among these, so scripts yield through Await. Nor are io, os,
    // package and debug.
    constexpr luaL_Reg libraries[] = {{LUA_GNAME, luaopen_base},
                                      {LUA_TABLIBNAME, luaopen_table},
                                      {LUA_STRLIBNAME, luaopen_string},
                                      {LUA_MATHLIBNAME, luaopen_math},
                                      {LUA_UTF8LIBNAME, luaopen_utf8}};
    for (const auto& [name, open] : libraries) {
        luaL_requiref(lua, name, open, 1);
        lua_pop(lua, 1);
    }
    // They reach files, or run compiled code, which can break out of the interpreter.
    for (const char* name : {"dofile", "loadfile", "load", "collectgarbage"}) {
        lua_pushnil(lua);
        lua_setglobal(lua, name);
    }

    MakeObjectClass(lua);
    constexpr luaL_Reg objectFunctions[] = {{"__index", ScriptApi::Guarded<ScriptApi::GetMember>},
                                            {"__newindex", ScriptApi::Guarded<ScriptApi::SetMember>},
                                            {"__call", ScriptApi::Guarded<ScriptApi::CallObject>},
                                            {"__tostring", ScriptApi::Guarded<ScriptApi::Describe>},
                                            {"__gc", ScriptApi::Collect},
                                            {nullptr, nullptr}};
    // Lua marks an object for finalization when its metatable is set, so __gc must be in place
    // before the first object is pushed.
    luaL_setfuncs(lua, objectFunctions, 0);
    // With this, getmetatable answers false and scripts do not get hold of __gc, which would
    // destroy a Value still in use.
    lua_pushboolean(lua, false);
    lua_setfield(lua, -2, "__metatable");
    lua_pop(lua, 1);

    constexpr luaL_Reg functions[] = {{"Replace", ScriptApi::Guarded<ScriptApi::Replace>},
                                      {"Restore", ScriptApi::Guarded<ScriptApi::Restore>},
                                      {"Class", ScriptApi::Guarded<ScriptApi::Class>},
                                      {"IsAlive", ScriptApi::Guarded<ScriptApi::IsAlive>},
                                      {"print", ScriptApi::Guarded<ScriptApi::Print>},
                                      {"Await", ScriptApi::Guarded<ScriptApi::Await>},
                                      {"StartRoutine", ScriptApi::Guarded<ScriptApi::StartRoutine>},
                                      {"NextFrame", ScriptApi::MakeWait<Wait::For::Frame>},
                                      {"Seconds", ScriptApi::MakeWait<Wait::For::Seconds>},
                                      {"RealSeconds", ScriptApi::MakeWait<Wait::For::RealSeconds>},
                                      {"NextFixedFrame", ScriptApi::MakeWait<Wait::For::FixedFrame>},
                                      {"EndOfFrame", ScriptApi::MakeWait<Wait::For::EndOfFrame>},
                                      {"Until", ScriptApi::MakeWait<Wait::For::Condition>},
                                      {nullptr, nullptr}};
    // Comes after the base library, so that this print replaces Lua's own.
    lua_pushglobaltable(lua);
    luaL_setfuncs(lua, functions, 0);
    lua_pop(lua, 1);
}

}  // namespace Engine
