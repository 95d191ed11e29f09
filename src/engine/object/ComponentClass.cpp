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

template <class Equal>
const ComponentClass* FindByLastPart(std::string_view name, Equal equal) {
    const ComponentClass* found = nullptr;
    for (const auto& [fullName, candidate] : ByFullName()) {
        if (fullName.size() < name.size()) continue;
        const std::size_t before = fullName.size() - name.size();
        if (before > 0 && fullName[before - 1] != ':') continue;
        if (!std::equal(name.begin(), name.end(), fullName.begin() + std::ptrdiff_t(before), equal)) continue;
        if (found) return nullptr;
        found = candidate;
    }
    return found;
}

}  // namespace

std::string ComponentClass::Name() const {
    return ClassName(*type);
}

const ComponentClass* ComponentClass::Find(std::string_view name) {
    const auto exact = ByFullName().find(name);
    return exact != ByFullName().end() ? exact->second : FindByLastPart(name, std::equal_to());
}

const ComponentClass* ComponentClass::FindInAnyCase(std::string_view name) {
    const auto lower = [](char letter) { return letter >= 'A' && letter <= 'Z' ? char(letter - 'A' + 'a') : letter; };
    return FindByLastPart(name, [lower](char a, char b) { return lower(a) == lower(b); });
}

bool ComponentClass::Register(const ComponentClass& componentClass) {
    return ByFullName().emplace(componentClass.Name(), &componentClass).second;
}

}  // namespace Engine
