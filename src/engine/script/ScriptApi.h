#pragma once

struct lua_State;

namespace Engine {

class Hook;

/// Gives a new Lua state the safe part of Lua's own functions and all that ScriptEngine.h promises to scripts.
void OpenScriptApi(lua_State* lua);

/// Pushes the function that calls the hook's original.
void PushOriginal(lua_State* lua, Hook& hook);

}  // namespace Engine
