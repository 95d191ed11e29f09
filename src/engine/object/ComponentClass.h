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
    /// Classes that every object with this component must carry too (`using Requires = Companions<...>`).
    std::vector<const ComponentClass*> companions;

    template <class T>
    static const ComponentClass& Of();
    std::string Name() const;

    /// The registered class of this name ("Utility::UI::UIRootHandler"; the last part is enough when it is unique),
    /// or null.
    static const ComponentClass* Find(std::string_view name);
    /// The registered class whose name ends in this one, in any case of letters; null unless there is exactly one.
    static const ComponentClass* FindInAnyCase(std::string_view name);
    /// Makes the class known by name; see ENGINE_COMPONENT.
    static bool Register(const ComponentClass& componentClass);
};

/// Lists required companions: `using Requires = Engine::Companions<Button, Image>;` in the component's class.
template <class... T>
struct Companions {
    static std::vector<const ComponentClass*> Classes() { return {&ComponentClass::Of<T>()...}; }
};

/// In a .cpp file: lets template files name the component.
#define ENGINE_COMPONENT(Class)                                      \
    [[maybe_unused]] static const bool ENGINE_REGISTERED(__LINE__) = \
        ::Engine::ComponentClass::Register(::Engine::ComponentClass::Of<Class>())
#define ENGINE_REGISTERED(line) ENGINE_REGISTERED_ON(line)
#define ENGINE_REGISTERED_ON(line) engineRegisteredOnLine##line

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

template <class T>
const ComponentClass& ComponentClass::Of() {
    static_assert(std::is_base_of_v<Component, T>);
    static const ComponentClass description = [] {
        ComponentClass made{&typeid(T), nullptr, StepsOf<T>(), std::is_base_of_v<Transform, T>, {}};
        if constexpr (std::is_default_constructible_v<T>) made.make = []() -> Component* { return new T; };
        if constexpr (requires { typename T::Requires; }) made.companions = T::Requires::Classes();
        return made;
    }();
    return description;
}

}  // namespace Engine
