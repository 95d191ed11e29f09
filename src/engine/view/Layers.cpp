/*
 * Maps layer names to numbers and masks, handing out numbers on demand, and sorting layer names to
 * their place in the drawing order. Numbers that data relies on must be defined before unknown
 * names are looked up, since those take the lowest unnamed slot.
 */
#include "engine/view/Layers.h"

#include <algorithm>
#include <stdexcept>

namespace Engine {

Layers::Layers() {
    Define(0, "Default");
    Define(IgnoreRayCastsLayer, "IgnoreRayCasts");
    Define(4, "Water");
    Define(5, "UI");
    Define(8, "OceanDecal");
    Define(9, "Sky");
}

int Layers::Number(std::string_view name) {
    auto found = std::ranges::find(_names, name);
    if (found == _names.end()) {
        found = std::ranges::find(_names, "");
        if (found == _names.end()) throw std::length_error("No layer is left for \"" + std::string(name) + "\"");
        *found = name;
    }
    return int(found - _names.begin());
}

LayerMask Layers::Mask(std::initializer_list<std::string_view> names) {
    unsigned mask = 0;
    // The unsigned 1 keeps the shift well defined for layer 31, whose bit is the sign of a
    // LayerMask.
    for (const std::string_view name : names) mask |= 1u << Number(name);
    return LayerMask(mask);
}

int SortingLayers::Index(std::string_view name) const {
    const auto find = [this](std::string_view layer) { return std::ranges::find(names, layer) - names.begin(); };
    const auto index = find(name);
    return int(index < std::ssize(names) ? index : find("Default"));
}

}  // namespace Engine
