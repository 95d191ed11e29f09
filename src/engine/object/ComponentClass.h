#pragma once

#include <concepts>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/object/Component.h"

namespace Engine {

/// What the engine must know about a class of components: how to make one, and which steps it takes part in.
struct ComponentClass {
    const std::type_info* type;
    Component* (*make)();
    Steps steps;
    /// A kind of transform takes the place of the object's plain one.
    bool isTransform;
    bool isAbstract;
    /// Classes that every object with this component must carry too (`using Requires = Companions<...>`).
    std::vector<const std::type_info*> companions;

    /// What ENGINE_COMPONENT registered for the class; throws std::logic_error when it did not. Not before main begins.
    static const ComponentClass& Of(const std::type_info& type);
    template <class T>
    static const ComponentClass& Of() {
        static_assert(std::is_base_of_v<Component, T>);
        static const ComponentClass& found = Of(typeid(T));
        return found;
    }
    /// The same for a type that need not be a component; null when it is none.
    static const ComponentClass* OfAny(const std::type_info& type);
    std::string Name() const;

    /// The registered class of this name ("Utility::UI::UIRootHandler"; the last part is enough when it is unique),
    /// or null.
    static const ComponentClass* Find(std::string_view name);
    /// The registered class whose name ends in this one, in any case of letters; null unless there is exactly one.
    static const ComponentClass* FindInAnyCase(std::string_view name);
    /// The full names of all registered classes.
    static std::vector<std::string> Names();
    /// Makes the class known; see ENGINE_COMPONENT. Only here is its constructor compiled, with all its fields.
    template <std::derived_from<Component> T>
    static const ComponentClass& Register();

private:
    static const ComponentClass& Register(ComponentClass description);
};

/// Lists required companions: `using Requires = Engine::Companions<Button, Image>;` in the component's class.
template <class... T>
struct Companions {
    static std::vector<const std::type_info*> Types() { return {&typeid(T)...}; }
};

/// In the .cpp file of every component: lets code attach it, and fields and template files name it.
#define ENGINE_COMPONENT(Class) \
    [[maybe_unused]] static const auto& ENGINE_REGISTERED(__COUNTER__) = ::Engine::ComponentClass::Register<Class>()
#define ENGINE_REGISTERED(number) ENGINE_REGISTERED_AS(number)
#define ENGINE_REGISTERED_AS(number) engineRegistered##number

/// An inherited hook keeps the type that it has in Component. A hook that cannot be named is an override that is
/// private or protected.
#define ENGINE_INHERITS(hook) (requires { requires std::same_as<decltype(&T::hook), void (Component::*)()>; })

template <class T>
constexpr Steps StepsOf() {
    constexpr bool start = ENGINE_INHERITS(OnStart), frame = ENGINE_INHERITS(OnFrame);
    constexpr bool fixed = ENGINE_INHERITS(OnFixedFrame), late = ENGINE_INHERITS(OnLateFrame);
    return (start ? Steps::None : Steps::Start) | (frame ? Steps::None : Steps::Frame) |
           (fixed ? Steps::None : Steps::Fixed) | (late ? Steps::None : Steps::Late);
}
#undef ENGINE_INHERITS

template <std::derived_from<Component> T>
const ComponentClass& ComponentClass::Register() {
    ComponentClass description{
        &typeid(T), nullptr, StepsOf<T>(), std::is_base_of_v<Transform, T>, std::is_abstract_v<T>, {}};
    if constexpr (std::is_default_constructible_v<T>) description.make = []() -> Component* { return new T; };
    if constexpr (requires { typename T::Requires; }) description.companions = T::Requires::Types();
    return Register(std::move(description));
}

}  // namespace Engine
