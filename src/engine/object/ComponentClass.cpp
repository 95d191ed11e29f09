/*
 * Keeps the registered component classes in two indexes: one by type, which owns the descriptions,
 * and one by full name, which points into it. Registration fills both; lookups by type, full name
 * or tail of a name read them. A class must be registered before it is asked for by type, or the
 * lookup throws.
 */
#include "engine/object/ComponentClass.h"

#include <cxxabi.h>

#include <map>
#include <stdexcept>
#include <typeindex>
#include <unordered_map>

#include "engine/object/Data.h"

namespace Engine {

namespace {

/// Filled before main begins and when libraries load; classes live as long as the process, like their code.
std::unordered_map<std::type_index, ComponentClass>& ByType() {
    // Never deleted, so references to classes hold even while static objects are torn down at
    // exit.
    static auto& classes = *new std::unordered_map<std::type_index, ComponentClass>;
    return classes;
}

std::map<std::string, const ComponentClass*, std::less<>>& ByFullName() {
    static std::map<std::string, const ComponentClass*, std::less<>> classes;
    return classes;
}

template <class Equal>
const ComponentClass* FindByLastPart(std::string_view name, Equal equal) {
    const ComponentClass* found = nullptr;
    for (const auto& [fullName, candidate] : ByFullName()) {
        if (fullName.size() < name.size()) continue;
        const std::size_t before = fullName.size() - name.size();
        // A match must begin at a name part: in "UI::UIRootHandler" the tail "UIRootHandler"
        // follows a ':' and counts, "Handler" follows a 't' and does not.
        if (before > 0 && fullName[before - 1] != ':') continue;
        if (!std::equal(name.begin(), name.end(), fullName.begin() + std::ptrdiff_t(before), equal)) continue;
        if (found) return nullptr;
        found = candidate;
    }
    return found;
}

}  // namespace

const ComponentClass& ComponentClass::Of(const std::type_info& type) {
    const auto found = ByType().find(type);
    if (found == ByType().end())
        throw std::logic_error(ClassName(type) + " is not registered: its .cpp file lacks ENGINE_COMPONENT");
    return found->second;
}

const ComponentClass* ComponentClass::OfAny(const std::type_info& type) {
    void* noObject = nullptr;
    const auto& component = static_cast<const abi::__class_type_info&>(typeid(Component));
    // Asks the C++ runtime by type alone, without an object, whether the class derives from
    // Component. An unregistered component gets to Of and throws there.
    return ByType().contains(type) || type.__do_upcast(&component, &noObject) ? &Of(type) : nullptr;
}

std::string ComponentClass::Name() const {
    return ClassName(*type);
}

const ComponentClass* ComponentClass::Find(std::string_view name) {
    const auto exact = ByFullName().find(name);
    // A full name wins over tails: with "Button" and "UI::Button" registered, "Button" finds the
    // first, while FindInAnyCase sees two matches and gives null.
    return exact != ByFullName().end() ? exact->second : FindByLastPart(name, std::equal_to());
}

const ComponentClass* ComponentClass::FindInAnyCase(std::string_view name) {
    const auto lower = [](char letter) { return letter >= 'A' && letter <= 'Z' ? char(letter - 'A' + 'a') : letter; };
    return FindByLastPart(name, [lower](char a, char b) { return lower(a) == lower(b); });
}

std::vector<std::string> ComponentClass::Names() {
    std::vector<std::string> names;
    for (const auto& [name, componentClass] : ByFullName()) names.push_back(name);
    return names;
}

const ComponentClass& ComponentClass::Register(ComponentClass description) {
    const auto [place, isNew] = ByType().try_emplace(*description.type, std::move(description));
    const ComponentClass& registered = place->second;
    // The linker would take either class for both, and say nothing.
    if (!isNew) throw std::logic_error("Two classes are called " + registered.Name() + ", or one is registered twice");
    // Entries of an unordered_map stay in place when it grows, so this pointer lasts.
    ByFullName().emplace(registered.Name(), &registered);
    return registered;
}

}  // namespace Engine
