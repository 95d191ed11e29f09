#pragma once

#include <array>
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {

/// One bit for each layer, 0 to 31. Signed, since data writes "all but layer 2" as -5.
using LayerMask = int;
constexpr int LayerCount = 32;
constexpr LayerMask EveryLayer = -1;
/// Objects on this layer are seen but not hit by ray casts that name no layers.
constexpr int IgnoreRayCastsLayer = 2;
constexpr LayerMask RayCastLayers = ~(1 << IgnoreRayCastsLayer);

constexpr bool Holds(LayerMask mask, int layer) {
    return layer >= 0 && layer < LayerCount && (unsigned(mask) >> layer & 1) != 0;
}

/// The names of the layers: `runtime.Service<Layers>()`.
class Layers {
public:
    Layers();

    /// The layer of this name. A name that is asked for the first time takes the next free layer; throws
    /// std::length_error when there is none.
    int Number(std::string_view name);
    LayerMask Mask(std::initializer_list<std::string_view> names);
    /// Gives a layer its name ahead of use, for data that refers to layers by number.
    void Define(int layer, std::string name) { _names.at(std::size_t(layer)) = std::move(name); }
    /// Empty for a layer without a name.
    const std::string& Name(int layer) const { return _names.at(std::size_t(layer)); }

private:
    std::array<std::string, LayerCount> _names;
};

/// The sorting layers, in whose order renderers and canvases are drawn: `runtime.Service<SortingLayers>()`.
struct SortingLayers {
    std::vector<std::string> names{"Default"};  ///< from back to front

    /// Names that are not listed count as "Default".
    int Index(std::string_view name) const;
};

}  // namespace Engine
