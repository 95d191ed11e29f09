/*
 * Makes class names readable and words the error for data of the wrong class, or none.
 */
#include "engine/object/Data.h"

#include <cxxabi.h>

#include <cstdlib>

namespace Engine {

std::string ClassName(const std::type_info& type) {
    int status = 0;
    // The demangler allocates with malloc, so the result must go to free; on failure the raw name
    // serves.
    const std::unique_ptr<char, decltype(&std::free)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status),
                                                           &std::free);
    return status == 0 ? name.get() : type.name();
}

WrongDataType::WrongDataType(const std::type_info& wanted, const Data* actual)
    : std::runtime_error("The data is " + (actual ? "a " + ClassName(typeid(*actual)) : "missing") + ", not a " +
                         ClassName(wanted)) {}

}  // namespace Engine
