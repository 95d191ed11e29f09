#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <vector>

#include "engine/object/ShortLived.h"
#include "engine/template/Value.h"

namespace Engine {

class SceneObject;

/// How arguments and results of one type pass between C++ and values. The functions take the address of the object, or
/// of what a reference refers to.
struct Passing {
    /// Owns an object that was made for the call, or refers to one that is elsewhere.
    using Made = std::unique_ptr<void, void (*)(void*)>;
    /// The deleter for objects that are elsewhere.
    static void Keep(void* object);

    /// Contains the type's name; see Operation::Signature.
    const char* name;
    bool isReference;
    Value (*read)(const void* object);
    /// Throws WrongValue.
    Made (*make)(const Value& value);
    // Only for arguments that the operation gives back (`int& count`, `Record& record`).
    void (*assign)(void* object, const Value& value) = nullptr;
    /// What the operation gets when the caller leaves the argument out.
    Value (*fresh)() = nullptr;
};

/// An operation that controls, bound events, animations, the device and the script can call by name.
struct Operation {
    enum class Dispatch {
        Usual,  ///< a virtual method as the object's class has it
        Exact,  ///< the method of the owner itself
    };
    using Function = void (*)();

    const std::type_info& owner;
    const char* name;
    bool isStatic;
    /// Ends with null.
    const Passing* const* parameters;
    /// How a result is made from a value; null when there is none.
    const Passing* result;
    /// Calls `function`, whose type it knows.
    Value (*callFunction)(Function function, Dispatch dispatch, void* target, void* const* arguments);
    Function function;
    /// Whether it is a Hook (engine/script/Hotfix.h).
    bool isHook = false;

    std::size_t ParameterCount() const;
    /// "AddAttribute(int, float)". Namespaces and const are left out.
    std::string Signature() const;
    /// Whether the name is the operation's or its whole signature.
    bool IsNamed(std::string_view nameOrSignature) const;

    /// Calls it on an object of the owner's class (null for static ones). Answers the result, if there is one, and then
    /// the arguments that the operation gives back, in their order (a routine gives none back). Those may be missing at
    /// the end of `arguments`. Throws WrongValue when one does not fit; nothing was called then.
    std::vector<Value> Call(void* target, std::span<const Value> arguments, Dispatch dispatch = Dispatch::Usual) const;
};

/// There is no such operation, or not with these arguments.
class UnknownOperation : public std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// The table of all operations by class, name and argument types. It describes code, so it lives as long as the
/// process.
class Operations {
public:
    /// The operation must last as long as the process.
    static bool Register(const Operation& operation);
    /// All overloads in all classes. The name may be a whole signature: "AddAttribute(int, float)".
    static std::vector<const Operation*> Find(std::string_view name);
    static std::vector<const Operation*> All();

    /// Calls the operation of the target's class, or of the nearest base class that has one. A scene object stands for
    /// its components too. The arguments choose between overloads; more may be given than the operation takes. Throws
    /// UnknownOperation, or WrongValue when an argument does not fit. A routine is started: on the component whose
    /// operation it is, else for the process.
    static Value Call(Tracked& target, std::string_view name, std::span<const Value> arguments = {});
    /// Also for records. Answers like Operation::Call and leaves a routine to the caller.
    static std::vector<Value> Call(const Value& target, std::string_view name, std::span<const Value> arguments);
    /// A static operation; see IsClassNamed.
    static std::vector<Value> CallStatic(std::string_view className, std::string_view name,
                                         std::span<const Value> arguments);
    /// Calls the operation on each component of the object that has it, in their order. Errors are logged, and so is it
    /// when there is none.
    static void CallAll(SceneObject& object, std::string_view name, std::span<const Value> arguments = {});
};

/// Whether a class is meant by "Subsystems::PlayerSystem", "Subsystems.PlayerSystem" or just "PlayerSystem".
bool IsClassNamed(const std::type_info& type, std::string_view name);

namespace Detail {

template <class T>
constexpr const char* NameOfType() {
    return __PRETTY_FUNCTION__;
}

template <class T>
void Delete(void* object) {
    std::pmr::polymorphic_allocator<>(&ShortLivedMemory()).delete_object(static_cast<T*>(object));
}

/// T is the type as declared: `int`, `int&`, `const std::string&`.
template <class T>
struct PassingFunctions {
    using Object = std::remove_cvref_t<T>;
    static constexpr bool IsReference = std::is_lvalue_reference_v<T>;
    static constexpr bool IsGivenBack = [] {
        if constexpr (IsReference && !std::is_const_v<std::remove_reference_t<T>> && requires { sizeof(Object); })
            return !std::is_base_of_v<Tracked, Object>;
        else
            return false;
    }();
    static constexpr bool IsWhole = TravelsWhole<Object>;

    static Value Read(const void* object) {
        if constexpr (IsWhole)
            return Refer(*static_cast<const Object*>(object));
        else
            return ToValue(*static_cast<const Object*>(object));
    }
    static Passing::Made Make(const Value& value) {
        if constexpr (IsWhole && IsReference) {
            if (void* const object = TakeObject(value, TypeOf<Object>())) return {object, &Passing::Keep};
            throw WrongValue(value, ClassName(TypeOf<Object>()));
        } else {
            std::pmr::polymorphic_allocator<> memory(&ShortLivedMemory());
            return {memory.new_object<Object>(FromValue<Object>(value)), Delete<Object>};
        }
    }
    static void Assign(void* object, const Value& value) {
        if constexpr (IsWhole) {
            const void* const other = TakeObject(value, typeid(Object));
            if (!other || other == object) return;
            if constexpr (std::is_copy_assignable_v<Object>)
                *static_cast<Object*>(object) = *static_cast<const Object*>(other);
            else
                throw WrongValue("a " + ClassName(typeid(Object)) + " can only be changed in place");
        } else {
            *static_cast<Object*>(object) = FromValue<Object>(value);
        }
    }
    static Value Fresh() { return Convert<Object>::To(Object()); }
};

template <class T>
constexpr Passing MakePassing() {
    using Functions = PassingFunctions<T>;
    Passing passing{NameOfType<T>(), std::is_reference_v<T>, &Functions::Read, &Functions::Make};
    if constexpr (Functions::IsGivenBack) {
        passing.assign = &Functions::Assign;
        if constexpr (std::is_default_constructible_v<typename Functions::Object>) passing.fresh = &Functions::Fresh;
    }
    return passing;
}
template <class T>
inline constexpr Passing PassingOf = MakePassing<T>();
template <class T>
inline constexpr Passing PassingOf<const T> = MakePassing<T>();

/// The argument at the address as the operation takes it: values are moved from, references refer.
template <class T>
T&& Argument(void* address) {
    return static_cast<T&&>(*static_cast<std::remove_reference_t<T>*>(address));
}

template <class Result>
struct Returning {
    using Function = Result (*)(Operation::Dispatch dispatch, void* target, void* const* arguments);

    static constexpr const Passing* Passed() {
        if constexpr (std::is_void_v<Result>)
            return nullptr;
        else
            return &PassingOf<Result>;
    }
    static Value Call(Operation::Function function, Operation::Dispatch dispatch, void* target,
                      void* const* arguments) {
        const auto typed = reinterpret_cast<Function>(function);
        if constexpr (std::is_void_v<Result>) {
            typed(dispatch, target, arguments);
            return {};
        } else if constexpr (std::is_reference_v<Result>) {
            return PassingOf<Result>.read(&typed(dispatch, target, arguments));
        } else {
            return Convert<std::remove_cv_t<Result>>::To(typed(dispatch, target, arguments));
        }
    }
};

/// An operation whose class needs no hook: a method or a static function.
template <class Class, auto Method, class Result, class... Args>
struct PlainOperation {
    static constexpr bool IsStatic = !std::is_member_function_pointer_v<decltype(Method)>;
    static constexpr const Passing* Parameters[] = {&PassingOf<Args>..., nullptr};

    static Result Call(Operation::Dispatch, void* target, void* const* arguments) {
        return Apply(target, arguments, std::index_sequence_for<Args...>());
    }
    template <std::size_t... Index>
    static Result Apply([[maybe_unused]] void* target, [[maybe_unused]] void* const* arguments,
                        std::index_sequence<Index...>) {
        if constexpr (IsStatic)
            return Method(Argument<Args>(arguments[Index])...);
        else
            return (static_cast<Class*>(target)->*Method)(Argument<Args>(arguments[Index])...);
    }
    static bool Register(const char* name) {
        static const Operation operation{typeid(Class),
                                         name,
                                         IsStatic,
                                         Parameters,
                                         Returning<Result>::Passed(),
                                         &Returning<Result>::Call,
                                         reinterpret_cast<Operation::Function>(&Call)};
        return Operations::Register(operation);
    }
};

template <class Class, auto Method, class Base, class Result, class... Args>
PlainOperation<Class, Method, Result, Args...> PlainOperationOf(Result (Base::*)(Args...));
template <class Class, auto Method, class Base, class Result, class... Args>
PlainOperation<Class, Method, Result, Args...> PlainOperationOf(Result (Base::*)(Args...) const);
template <class Class, auto Method, class Result, class... Args>
PlainOperation<Class, Method, Result, Args...> PlainOperationOf(Result (*)(Args...));

}  // namespace Detail

/// In a .cpp file: makes a method callable by name, for classes without replaceable methods.
#define ENGINE_OPERATION(Class, Method)                                 \
    [[maybe_unused]] static const bool ENGINE_REGISTERED(__COUNTER__) = \
        decltype(::Engine::Detail::PlainOperationOf<Class, &Class::Method>(&Class::Method))::Register(#Method)

}  // namespace Engine
