#pragma once

#include <map>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/artwork/Drawing.h"

namespace Engine {

class BrokenSketch : public std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// Reads drawings from text, and keeps the shapes and colours that have names.
///
///     color steel #DCE6EE>#A9BAC8      one colour, or a gradient from top to bottom
///     shape turret -20,0 40,16         lower left and upper right corner; without them those of an icon
///       polygon steel 0,0 4,12 30,12 34,0
///       box #223 2,4 3,3 repeat=4 step=6,0     lower left corner and size
///       disc white 10,8 3              centre and radius
///       line steel 2 30,8 60,14        width, then points
///       anchor brass 0,10 0.5 mirror   an earlier shape, a symbol or an emoji: tint, place and scale
///
/// The words after the first may come in any order. What is left out is white, at the origin and of scale 1. Any line
/// of a shape may be repeated, and turned counter-clockwise about the origin with `turn=degrees`, which adds up when it
/// is repeated. y runs upward.
class Sketchbook {
public:
    explicit Sketchbook(Fonts& fonts) : _fonts(fonts) {}

    using Words = std::span<const std::string_view>;
    /// The words of a line.
    static std::vector<std::string_view> Split(std::string_view line);

    /// Reads one line of a file like the above. Throws BrokenSketch.
    void Read(Words line);
    /// Adds to a drawing what one line of a shape says. Throws BrokenSketch.
    void Draw(Words line, Drawing& drawing) const;

    /// Null when there is none.
    const Drawing* Shape(std::string_view name) const;
    // Nothing for what the fonts lack.
    std::optional<Drawing> Symbol(std::string_view name) const;
    std::optional<Drawing> Emoji(std::string_view character) const;

private:
    struct Operands;

    Operands ReadOperands(Words words) const;
    std::optional<Gradient> ReadColor(std::string_view word) const;
    std::vector<Drawing::Layer> LayersOf(std::string_view name, const Operands& operands) const;

    Fonts& _fonts;
    std::map<std::string, Gradient, std::less<>> _colors;
    std::map<std::string, Drawing, std::less<>> _shapes;
    Drawing* _open = nullptr;  ///< the shape that lines are added to
};

}  // namespace Engine
