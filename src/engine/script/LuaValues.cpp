/*
 * Carries values between C++ and the stack of a Lua state. Push visits the content of a Value and
 * leaves one Lua value; Read goes by the Lua type and sorts tables into lists, maps or general
 * tables. A C++ object travels as a userdata that holds a Value, and a weak table in the registry
 * finds that userdata again by the object's address. A Lua function comes out as a LuaFunction and
 * goes back in as the same function. MakeObjectClass must run before the first object is pushed,
 * since it sets up both the metatable and the weak table.
 */
#include "engine/script/LuaValues.h"

#include <cmath>

#include "engine/loop/Runtime.h"
#include "engine/script/ScriptEngine.h"

namespace Engine {

/// A Lua function that C++ calls.
class LuaFunction final : public Function {
public:
    explicit LuaFunction(lua_State* lua) : _function(lua) {}
    void Push(lua_State* lua) const { _function.Push(lua); }
    /// C++ code that keeps a callback knows nothing of scripts, so that errors end here.
    Value Call(std::span<const Value> arguments) override {
        auto& engine = Service<ScriptEngine>();
        try {
            return engine.CallFunction(_function, arguments);
        } catch (const std::exception& error) {
            engine.LogError("a callback", error.what());
            // After an error the caller gets an empty Value and learns of the failure only from
            // the log.
            return {};
        }
    }

private:
    LuaReference _function;
};

namespace {

constexpr const char* ObjectClass = "Engine.Object";
/// The registry's table from the addresses of C++ objects to what scripts hold of them.
constexpr const char* KnownObjects = "Engine.KnownObjects";
// Read starts at depth 0 and the outermost table has depth 1, so 64 nested tables pass and the
// 65th throws.
constexpr int DeepestTable = 64;

/// Where the object of a value lives; null when it is gone.
void* AddressOf(const Value& value) {
    if (const auto* ref = value.As<Ref<Object>>()) return ref->Get();
    const auto* data = value.As<DataPtr>();
    if (!data) return nullptr;
    auto* reference = dynamic_cast<Reference*>(data->get());
    return reference ? reference->Content() : data->get();
}

const std::type_info* BoxedType(const Value& value) {
    const auto* data = value.As<DataPtr>();
    const auto* box = data ? dynamic_cast<Box*>(data->get()) : nullptr;
    return box ? &box->Type() : nullptr;
}

// One address can belong to two objects, as a struct and its first member share theirs, so the
// boxed types must agree too. Two values that are no Box both have a null type and count as equal
// in that.
bool IsSameObject(const Value& one, const Value& other) {
    const std::type_info *type = BoxedType(one), *otherType = BoxedType(other);
    return AddressOf(one) == AddressOf(other) && (type == otherType || (type && otherType && *type == *otherType));
}

void PushObject(lua_State* lua, const Value& value) {
    void* const address = AddressOf(value);
    luaL_getsubtable(lua, LUA_REGISTRYINDEX, KnownObjects);
    // An entry whose object is gone fails this test even if its address is in use again, because
    // AddressOf answers null for it. A new userdata then takes over the entry.
    if (lua_rawgetp(lua, -1, address) == LUA_TUSERDATA &&
        IsSameObject(*static_cast<Value*>(lua_touserdata(lua, -1)), value)) {
        lua_remove(lua, -2);
        return;
    }
    lua_pop(lua, 1);
    // The Value is built before the metatable is set, so that __gc finds a complete one to
    // destroy.
    new (lua_newuserdatauv(lua, sizeof(Value), 0)) Value(value);
    luaL_setmetatable(lua, ObjectClass);
    lua_pushvalue(lua, -1);
    lua_rawsetp(lua, -3, address);
    lua_remove(lua, -2);
}

/// Numbers, flags and texts that travel as "any object" are Lua's own, if BoxPlain makes the same of them again.
bool PushPlain(lua_State* lua, const DataPtr& data) {
    if (const int* integer = DataAs<int>(data))
        lua_pushinteger(lua, *integer);
    else if (const float* number = DataAs<float>(data))
        lua_pushnumber(lua, *number);
    else if (const bool* flag = DataAs<bool>(data))
        lua_pushboolean(lua, *flag);
    else if (const auto* text = DataAs<std::string>(data))
        lua_pushlstring(lua, text->data(), text->size());
    else if (const auto* value = DataAs<Value>(data))
        Push(lua, *value);
    else
        return false;
    return true;
}

Value ReadTable(lua_State* lua, int index, int depth);

Value ReadDeep(lua_State* lua, int index, int depth) {
    switch (lua_type(lua, index)) {
        case LUA_TNIL:
        case LUA_TNONE:
            return {};
        case LUA_TBOOLEAN:
            return Value(lua_toboolean(lua, index) != 0);
        case LUA_TNUMBER:
            // Lua keeps 3 and 3.0 apart, and so does the Value: the first becomes std::int64_t,
            // the second double.
            return lua_isinteger(lua, index) ? Value(std::int64_t(lua_tointeger(lua, index)))
                                             : Value(double(lua_tonumber(lua, index)));
        case LUA_TSTRING: {
            std::size_t length = 0;
            const char* const text = lua_tolstring(lua, index, &length);
            return Value(std::string(text, length));
        }
        case LUA_TTABLE:
            // ReadTable pushes keys and values, which would shift a relative index such as -1.
            return ReadTable(lua, lua_absindex(lua, index), depth + 1);
        case LUA_TFUNCTION:
            // LuaReference pops what it keeps, so it gets a copy and the caller's stack stays as
            // it was.
            lua_pushvalue(lua, index);
            return Value(DataPtr(std::make_shared<LuaFunction>(lua)));
        case LUA_TUSERDATA:
            if (const void* const object = luaL_testudata(lua, index, ObjectClass))
                return *static_cast<const Value*>(object);
    }
    throw WrongValue(std::string("a ") + luaL_typename(lua, index) + " cannot be passed on");
}

Value ReadTable(lua_State* lua, int index, int depth) {
    if (depth > DeepestTable) throw WrongValue("a table is nested too deeply, or contains itself");
    luaL_checkstack(lua, 4, nullptr);
    Value::Table entries;
    // Both start true and the list is tried first, so an empty table becomes an empty list. {a =
    // 1} becomes a map, and {1, a = 2} is neither and stays a general table.
    bool isList = true, isMap = true;
    // lua_next needs the previous key on top, so each round pops just the value.
    for (lua_pushnil(lua); lua_next(lua, index); lua_pop(lua, 1)) {
        entries.emplace_back(ReadDeep(lua, -2, depth), ReadDeep(lua, -1, depth));
        const Value& key = entries.back().first;
        const auto* position = key.As<std::int64_t>();
        isList = isList && position && *position >= 1;
        isMap = isMap && key.As<std::string>();
    }
    if (isList) {
        // Positions are different, so they are 1 to n when the highest is n.
        Value::List list(entries.size());
        for (auto& [key, value] : entries) {
            const auto position = std::size_t(*key.As<std::int64_t>());
            // {[1] = "a", [3] = "c"} has two entries, and 3 is above 2, so it stays a general
            // table.
            if (position > list.size()) return Value(std::move(entries));
            // Copied, not moved: a later position may still be too high, and then the entries are
            // returned whole.
            list[position - 1] = value;
        }
        return Value(std::move(list));
    }
    if (!isMap) return Value(std::move(entries));
    Value::Map map;
    for (auto& [key, value] : entries) map.emplace(*key.As<std::string>(), std::move(value));
    return Value(std::move(map));
}

}  // namespace

void MakeObjectClass(lua_State* lua) {
    luaL_newmetatable(lua, ObjectClass);
    lua_newtable(lua);
    lua_newtable(lua);
    // Weak values let Lua collect a userdata that no script holds any more. Lua also clears such
    // an entry before it runs __gc, so PushObject does not find a destroyed Value.
    lua_pushstring(lua, "v");
    lua_setfield(lua, -2, "__mode");
    lua_setmetatable(lua, -2);
    lua_setfield(lua, LUA_REGISTRYINDEX, KnownObjects);
}

void Push(lua_State* lua, const Value& value) {
    luaL_checkstack(lua, 4, nullptr);
    struct {
        lua_State* lua;
        const Value& value;
        void operator()(std::monostate) const { lua_pushnil(lua); }
        void operator()(bool content) const { lua_pushboolean(lua, content); }
        void operator()(std::int64_t content) const { lua_pushinteger(lua, content); }
        void operator()(double content) const { lua_pushnumber(lua, content); }
        void operator()(const std::string& text) const { lua_pushlstring(lua, text.data(), text.size()); }
        void operator()(const Ref<Object>& ref) const {
            if (ref)
                PushObject(lua, value);
            else
                lua_pushnil(lua);
        }
        void operator()(const DataPtr& data) const {
            // The order matters: a Lua function must be unwrapped before it could be taken for an
            // object, and an object that is gone becomes nil before PushPlain looks into the data.
            if (const auto* function = dynamic_cast<const LuaFunction*>(data.get()))
                function->Push(lua);
            else if (!AddressOf(value))
                lua_pushnil(lua);
            else if (!PushPlain(lua, data))
                PushObject(lua, value);
        }
        void operator()(const Value::List& list) const {
            lua_createtable(lua, int(list.size()), 0);
            for (std::size_t i = 0; i < list.size(); ++i) {
                // An empty Value leaves a hole: the list 1, nothing, 3 has only the keys 1 and 3
                // in Lua and is read back as a general table.
                Push(lua, list[i]);
                lua_rawseti(lua, -2, lua_Integer(i + 1));
            }
        }
        void operator()(const Value::Map& map) const {
            lua_createtable(lua, 0, int(map.size()));
            for (const auto& [key, content] : map) {
                lua_pushlstring(lua, key.data(), key.size());
                Push(lua, content);
                lua_rawset(lua, -3);
            }
        }
        void operator()(const Value::Table& table) const {
            lua_createtable(lua, 0, int(table.size()));
            for (const auto& [key, content] : table) {
                // Lua has no such keys.
                if (const auto* number = key.As<double>(); key.IsNothing() || (number && std::isnan(*number))) continue;
                Push(lua, key);
                Push(lua, content);
                lua_rawset(lua, -3);
            }
        }
    } const push{lua, value};
    std::visit(push, value.Content());
}

Value Read(lua_State* lua, int index) {
    return ReadDeep(lua, index, 0);
}

// The index must count from the bottom of the stack. One above the top gives an empty vector, as
// for a call without arguments.
std::vector<Value> ReadFrom(lua_State* lua, int index) {
    std::vector<Value> values;
    for (const int top = lua_gettop(lua); index <= top; ++index) values.push_back(Read(lua, index));
    return values;
}

LuaReference::LuaReference(lua_State* lua)
    : _state(ScriptEngine::Of(lua)._state), _index(luaL_ref(lua, LUA_REGISTRYINDEX)) {}

// Closing the state has already freed the registry, so a reference that lives longer has nothing
// to give back.
LuaReference::~LuaReference() {
    if (*_state) luaL_unref(*_state, LUA_REGISTRYINDEX, _index);
}

}  // namespace Engine
