#pragma once

#include <functional>
#include <map>
#include <mutex>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/template/Value.h"

namespace Engine {

class Runtime;

/// A method was called that the application's activity does not have.
class UnknownDeviceMethod : public std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// The bridge to the device's own classes: the application calls methods of its current activity by name, and the
/// device answers by calling an operation of a scene object with one text.
///
/// Main thread only, except for Answer.
class DeviceClasses {
public:
    using Method = std::function<Value(std::span<const Value> arguments)>;

    explicit DeviceClasses(Runtime& runtime);

    /// Gives the activity a method, or another body to one that it has.
    void Define(std::string name, Method method);
    /// The same for a function with typed arguments: `Define("getVersionCode", [] { return 12; })`.
    template <class Function>
    requires(!std::convertible_to<Function, Method>) void Define(std::string name, Function function) {
        Define(std::move(name), Typed(std::move(function), &Function::operator()));
    }

    /// Whether the activity has the method: a device lacks those of what is not installed there.
    bool Has(std::string_view name) const { return _methods.contains(name); }

    /// Throws UnknownDeviceMethod, or WrongValue when an argument or the result does not fit.
    template <class Result = void, class... Args>
    Result Call(std::string_view name, const Args&... arguments) {
        const Value result = CallWith(name, std::vector<Value>{ToValue(arguments)...});
        if constexpr (!std::is_void_v<Result>) return FromValue<Result>(result);
    }
    Value CallWith(std::string_view name, std::span<const Value> arguments);

    /// Called by the device, on any thread: in the next frame the operation of this name is called on the scene object,
    /// with the text. Nobody to hear it is logged as an error.
    void Answer(std::string object, std::string operation, std::string text = {});

private:
    struct Message {
        std::string object, operation, text;
    };

    template <class Function, class Result, class... Args>
    static Method Typed(Function function, Result (Function::*)(Args...) const) {
        return [function = std::move(function)](std::span<const Value> arguments) {
            return Apply<Result, Args...>(function, arguments, std::index_sequence_for<Args...>());
        };
    }
    template <class Result, class... Args, class Function, std::size_t... Index>
    static Value Apply(const Function& function, std::span<const Value> arguments, std::index_sequence<Index...>) {
        if (arguments.size() != sizeof...(Args))
            throw WrongValue("expected " + std::to_string(sizeof...(Args)) + " arguments, found " +
                             std::to_string(arguments.size()));
        if constexpr (std::is_void_v<Result>) {
            function(FromValue<Args>(arguments[Index])...);
            return {};
        } else {
            return ToValue(function(FromValue<Args>(arguments[Index])...));
        }
    }
    void Deliver();
    void Deliver(const Message& message);

    Runtime& _runtime;
    std::map<std::string, Method, std::less<>> _methods;
    std::mutex _lock;
    std::vector<Message> _answers;
};

}  // namespace Engine
