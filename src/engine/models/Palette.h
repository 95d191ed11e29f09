#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/maths/Geometry.h"

/// Models are text, one shape a line; docs/scenery.md is their guide.
namespace Engine::Models {

/// A place in the palette.
using PaintId = std::uint16_t;

struct Paint {
    /// Which of the material's colours the paint is multiplied by.
    enum class Tint { None, Team, Quality };

    std::string name;
    Color color;  ///< its alpha is the gloss
    Tint tint = Tint::None;
    float glow = 0;
};

/// The colours of all models, read from a file with one a line: `glass #5fb9d6 gloss=.9 glow=.5 tint=team`.
class Palette : public Asset {
public:
    static constexpr std::string_view Path = "Models/Colours.palette";

    /// Throws TemplateError.
    Palette(std::string_view text, const std::string& file);

    std::optional<PaintId> Find(std::string_view paint) const;
    /// For the paints that shapes choose themselves. Throws TemplateError when it is missing.
    PaintId Get(std::string_view paint) const;
    const std::vector<Paint>& Paints() const { return _paints; }

private:
    std::vector<Paint> _paints;
};

}  // namespace Engine::Models
