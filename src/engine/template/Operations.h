#pragma once

#include <span>
#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

#include "engine/template/Value.h"

namespace Engine {

class SceneObject;

/// An operation that controls, bound events, animations, the device and the script can call by name.
struct Operation {
    std::type_index owner;
    std::string name;
    std::vector<std::type_index> arguments;
    /// The target as the owner's class, or null when it is something else. Static operations take no target.
    void* (*cast)(Tracked& target);
    Value (*call)(void* target, std::span<const Value> arguments);
};

/// There is no such operation, or not with these arguments.
class UnknownOperation : public std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// The table of all operations by class, name and argument types. It describes code, so it lives as long as the process.
class Operations {
public:
    static bool Register(Operation operation);
    static std::vector<const Operation*> Find(std::string_view name);

    /// Calls the operation of the target's class, or of the nearest base class that has one. Arguments may be given
    /// that it does not take. Throws UnknownOperation, or WrongValue when an argument does not fit.
    static Value Call(Tracked& target, std::string_view name, std::span<const Value> arguments = {});
    /// Calls the operation on each component of the object that has it, in their order. Errors are logged, and so is it
    /// when there is none.
    static void CallAll(SceneObject& object, std::string_view name, std::span<const Value> arguments = {});
};

namespace Detail {

template <auto Method>
struct MethodOf;
template <class Class, class Result, class... Args, Result (Class::*Method)(Args...)>
struct MethodOf<Method> {
    using Owner = Class;
    static std::vector<std::type_index> Arguments() { return {typeid(Args)...}; }

    static void* Cast(Tracked& target) { return dynamic_cast<Class*>(&target); }
    static Value Call(void* target, std::span<const Value> arguments) {
        return Apply(static_cast<Class*>(target), arguments, std::index_sequence_for<Args...>());
    }
    template <std::size_t... Index>
    static Value Apply(Class* target, [[maybe_unused]] std::span<const Value> arguments, std::index_sequence<Index...>) {
        if constexpr (std::is_void_v<Result>) {
            (target->*Method)(FromValue<Args>(arguments[Index])...);
            return {};
        } else {
            return ToValue((target->*Method)(FromValue<Args>(arguments[Index])...));
        }
    }
};

}  // namespace Detail

/// In a .cpp file: makes a method callable by name, for classes without replaceable methods.
#define ENGINE_OPERATION(Class, Method)                                                                       \
    [[maybe_unused]] static const bool ENGINE_REGISTERED(__COUNTER__) = ::Engine::Operations::Register(       \
        {typeid(Class), #Method, ::Engine::Detail::MethodOf<&Class::Method>::Arguments(),                     \
         &::Engine::Detail::MethodOf<&Class::Method>::Cast, &::Engine::Detail::MethodOf<&Class::Method>::Call})

}  // namespace Engine
