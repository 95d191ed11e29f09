#include "engine/object/ComponentClass.h"

#include <map>

#include "engine/object/Data.h"

namespace Engine {

namespace {

/// Filled before main begins and when libraries load; classes live as long as the process, like their code.
std::map<std::string, const ComponentClass*, std::less<>>& ByFullName() {
    static std::map<std::string, const ComponentClass*, std::less<>> classes;
    return classes;
}

}  // namespace

std::string ComponentClass::Name() const { return ClassName(*type); }

const ComponentClass* ComponentClass::Find(std::string_view name) {
    const auto& classes = ByFullName();
    if (const auto exact = classes.find(name); exact != classes.end()) return exact->second;
    const ComponentClass* found = nullptr;
    for (const auto& [fullName, candidate] : classes) {
        if (!fullName.ends_with(name) || !std::string_view(fullName).substr(0, fullName.size() - name.size()).ends_with("::")) continue;
        if (found) return nullptr;
        found = candidate;
    }
    return found;
}

bool ComponentClass::Register(const ComponentClass& componentClass) {
    return ByFullName().emplace(componentClass.Name(), &componentClass).second;
}

}  // namespace Engine
