/*
 * Maps subsystem types to the functions that make them, filled by static initialisers in many .cpp
 * files.
 */
#include "app/subsystems/SubsystemClasses.h"

#include <map>

#include "app/subsystems/SubsystemBase.h"

namespace Subsystems {

namespace {

std::map<SubsystemType, SubsystemClasses::Make>& Classes() {
    // Built on first use, since those initialisers run in no fixed order between files.
    static std::map<SubsystemType, SubsystemClasses::Make> classes;
    return classes;
}

}  // namespace

bool SubsystemClasses::Add(SubsystemType type, Make make) {
    return Classes().emplace(type, make).second;
}

std::shared_ptr<SubsystemBase> SubsystemClasses::Create(SubsystemType type) {
    const auto found = Classes().find(type);
    return found == Classes().end() ? nullptr : found->second();
}

}  // namespace Subsystems
