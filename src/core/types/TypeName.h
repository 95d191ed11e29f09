#pragma once

#include <string>
#include <typeinfo>

namespace Core {

/// The class name without namespace: "TimeManager". That of a template bears the number of its arguments: "Pool`1".
std::string SimpleName(const std::type_info& type);
/// For people: "Utility.Time.TimeManager", "Utility.Pool`1[TimeManager]".
std::string DisplayName(const std::type_info& type);

template <class T>
const std::string& SimpleName() {
    static const std::string name = SimpleName(typeid(T));
    return name;
}

}  // namespace Core
