#pragma once

#include <lua5.4/lua.hpp>
#include <memory>
#include <vector>

#include "engine/template/Value.h"

// Values on the stack of a Lua state. Plain values, lists and maps become Lua's own; everything else an object with the
// metatable of MakeObjectClass, one for each C++ object, so that scripts can compare objects and use them as keys.

namespace Engine {

/// Pushes the metatable for objects; whoever makes the state fills in what they can do.
void MakeObjectClass(lua_State* lua);

void Push(lua_State* lua, const Value& value);
/// Throws WrongValue for what cannot leave Lua.
Value Read(lua_State* lua, int index);
/// All values from the index up.
std::vector<Value> ReadFrom(lua_State* lua, int index);

/// Keeps a Lua value from being collected.
class LuaReference {
public:
    /// Takes the value from the top of the stack.
    explicit LuaReference(lua_State* lua);
    ~LuaReference();
    LuaReference(const LuaReference&) = delete;
    LuaReference& operator=(const LuaReference&) = delete;

    void Push(lua_State* lua) const { lua_rawgeti(lua, LUA_REGISTRYINDEX, _index); }

private:
    /// Null once the state is closed.
    std::shared_ptr<lua_State*> _state;
    int _index;
};

}  // namespace Engine
