/*
 * Parses lines of words into colours, shapes and layers of drawings. Read handles the lines that
 * name something and passes the others to Draw for the shape that is open. Draw has ReadOperands
 * sort the words by kind, LayersOf build the layers once, and then adds a turned and shifted copy
 * for each repeat. What cannot be read throws BrokenSketch, which the caller must catch for each
 * line if it wants to go on.
 */
#include "engine/artwork/Sketchbook.h"

#include <charconv>

#include "engine/maths/ColorText.h"
#include "engine/ui/Utf8.h"

namespace Engine {

namespace {

constexpr int DiscCorners = 48;
constexpr float MostRepeats = 1000, LargestSketchNumber = 10000;

BrokenSketch Complaint(std::string_view word, std::string_view what) {
    return BrokenSketch("\"" + std::string(word) + "\" " + std::string(what));
}

float SketchNumber(std::string_view word) {
    float number = 0;
    const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), number);
    // The whole word must be used up, so "3x" fails. The comparison is negated so that "nan",
    // which from_chars accepts, fails as well.
    if (error != std::errc() || end != word.data() + word.size() || !(std::abs(number) <= LargestSketchNumber))
        throw Complaint(word, "is no number, point or colour");
    return number;
}

Vector2 SketchPoint(std::string_view word) {
    const std::size_t comma = word.find(',');
    if (comma == std::string_view::npos) throw Complaint(word, "is no point");
    // Only the first comma splits, so "1,2,3" fails when "2,3" is read as a number.
    return {SketchNumber(word.substr(0, comma)), SketchNumber(word.substr(comma + 1))};
}

Vector2 Turned(Vector2 point, float degrees) {
    const float cosine = std::cos(degrees * RadiansPerDegree), sine = std::sin(degrees * RadiansPerDegree);
    return {point.x * cosine - point.y * sine, point.x * sine + point.y * cosine};
}

/// One side of the line forward, the other one back.
std::vector<Vector2> AroundLine(std::span<const Vector2> points, float width) {
    // Point i fills the places i and size - 1 - i, so the corners run round the outline in order;
    // two points fill 0, 3 and 1, 2.
    std::vector<Vector2> corners(2 * points.size());
    for (std::size_t i = 0; i < points.size(); ++i) {
        const Vector2 in = Normalized(points[i] - points[i == 0 ? 0 : i - 1]);
        const Vector2 out = Normalized(points[std::min(i + 1, points.size() - 1)] - points[i]);
        const Vector2 along = Normalized(in + out);
        // At a bend the corners must lie further out to keep the width. For a right angle and
        // width 4 the mitre is about 0.71 and the offset 2.83 instead of 2. The floor of 0.5
        // limits the offset to the full width, so that sharp bends grow no long spikes.
        const float mitre = std::max({Dot(along, in), Dot(along, out), 0.5f});
        const Vector2 aside = Vector2{-along.y, along.x} * (width / 2 / mitre);
        corners[i] = points[i] + aside;
        corners[corners.size() - 1 - i] = points[i] - aside;
    }
    return corners;
}

std::optional<Drawing> DrawingOf(const std::optional<Glyph>& glyph) {
    if (!glyph) return {};
    // A glyph layer holds just two opposite corners, which scale and move like those of a polygon.
    return Drawing{.layers = {{{Drawing::IconBounds.min, Drawing::IconBounds.Max()}, glyph}}};
}

}  // namespace

struct Sketchbook::Operands {
    Gradient color{Color::White()};
    std::vector<Vector2> points;
    std::optional<float> number;
    bool isMirrored = false;
    int repeats = 1;
    Vector2 step;
    float turn = 0;
};

// The words are views, so the text must outlive them. A blank line gives none, and such a line
// must not be passed on to Read or Draw, which look at the first word.
std::vector<std::string_view> Sketchbook::Split(std::string_view line) {
    constexpr std::string_view Blanks = " \t\r";
    std::vector<std::string_view> words;
    for (std::size_t at = 0; (at = line.find_first_not_of(Blanks, at)) != std::string_view::npos;) {
        words.push_back(line.substr(at, line.find_first_of(Blanks, at) - at));
        at += words.back().size();
    }
    return words;
}

void Sketchbook::Read(Words line) {
    const bool isColor = line[0] == "color";
    if (!isColor && line[0] != "shape") {
        if (!_open) throw Complaint(line[0], "stands in no shape");
        return Draw(line, *_open);
    }
    // Closed before anything can throw, so that the lines after a broken heading are refused
    // instead of being added to the shape before it.
    _open = nullptr;
    if (line.size() < 2) throw Complaint(line[0], "needs a name");
    const std::string name(line[1]);
    // The first definition stays. A colour and a shape may share a name, as they are kept apart.
    if (isColor ? _colors.contains(name) : _shapes.contains(name)) throw Complaint(name, "is there already");
    const Operands operands = ReadOperands(line.subspan(2));
    if (isColor) {
        _colors.emplace(name, operands.color);
        return;
    }
    const auto& corners = operands.points;
    // Both sides must be greater than zero, because Drawing::Paint divides by them.
    if (!corners.empty() && (corners.size() != 2 || corners[1].x <= corners[0].x || corners[1].y <= corners[0].y))
        throw Complaint(name, "needs its lower left and upper right corner");
    // The pointer stays good while further shapes are added, since a std::map does not move its
    // entries.
    _open = &_shapes[name];
    if (!corners.empty()) _open->bounds = {corners[0], corners[1] - corners[0]};
}

std::optional<Gradient> Sketchbook::ReadColor(std::string_view word) const {
    if (const auto named = _colors.find(word); named != _colors.end()) return named->second;
    const std::size_t arrow = word.find('>');
    // Without an arrow the whole word is one colour, used for both ends. The halves of a gradient
    // are not looked up among the named colours.
    const auto from = ParseColor(word.substr(0, arrow));
    const auto to = arrow == std::string_view::npos ? from : ParseColor(word.substr(arrow + 1));
    return from && to ? std::optional(Gradient{*from, *to}) : std::nullopt;
}

Sketchbook::Operands Sketchbook::ReadOperands(Words words) const {
    Operands operands;
    for (const std::string_view word : words) {
        // For a word without "=", npos + 1 wraps to 0 and the value is the whole word.
        const std::string_view value = word.substr(word.find('=') + 1);
        // Colours are tried before points and numbers, so a named colour wins over both. Points
        // gather, while of the other kinds the last word holds. A repeat below 1 counts as 1, and
        // a fraction is cut off.
        if (word == "mirror")
            operands.isMirrored = true;
        else if (word.starts_with("repeat="))
            operands.repeats = int(std::clamp(SketchNumber(value), 1.0f, MostRepeats));
        else if (word.starts_with("step="))
            operands.step = SketchPoint(value);
        else if (word.starts_with("turn="))
            operands.turn = SketchNumber(value);
        else if (const auto color = ReadColor(word))
            operands.color = *color;
        else if (word.find(',') != std::string_view::npos)
            operands.points.push_back(SketchPoint(word));
        else
            operands.number = SketchNumber(word);
    }
    return operands;
}

std::vector<Drawing::Layer> Sketchbook::LayersOf(std::string_view name, const Operands& operands) const {
    const std::vector<Vector2>& points = operands.points;
    const Vector2 place = points.empty() ? Vector2{} : points[0];
    // The width of a line, the radius of a disc, or the scale of anything that is looked up by
    // name.
    const float number = operands.number.value_or(1);
    std::vector<Vector2> corners;
    if (name == "polygon") {
        if (points.size() < 3) throw Complaint(name, "needs three corners");
        corners = points;
    } else if (name == "box") {
        if (points.size() != 2) throw Complaint(name, "needs a corner and a size");
        // The second point is a size: 2,4 3,3 gives the corners 2,4, 2,7, 5,7 and 5,4.
        corners = {place, place + Vector2{0, points[1].y}, place + points[1], place + Vector2{points[1].x, 0}};
    } else if (name == "line") {
        if (points.size() < 2) throw Complaint(name, "needs two points");
        corners = AroundLine(points, number);
    } else if (name == "disc") {
        for (int i = 0; i < DiscCorners; ++i)
            corners.push_back(place + Turned({number, 0}, 360.0f * float(i) / DiscCorners));
    }
    if (!corners.empty()) return {{.corners = std::move(corners), .color = operands.color}};

    // A copy, so the stored shape keeps its own place and colours. Shapes win over the fonts; a
    // first byte from 0x80 up is not ASCII and is looked up as an emoji.
    std::optional<Drawing> used = Shape(name)                     ? *Shape(name)
                                  : std::uint8_t(name[0]) >= 0x80 ? Emoji(name)
                                                                  : Symbol(name);
    if (!used) throw Complaint(name, "is no shape, symbol or emoji");
    for (Drawing::Layer& layer : used->layers) {
        // Scales about the origin, then moves. With 0,10 0.5 mirror, the corner -50,-50 goes to
        // 25,-15 and 50,50 to -25,35; this swapped order in x is how Easel::Stamp knows a mirrored
        // glyph.
        for (Vector2& corner : layer.corners)
            corner = place + corner * Vector2{operands.isMirrored ? -number : number, number};
        layer.color = {layer.color.from * operands.color.from, layer.color.to * operands.color.to};
    }
    return std::move(used->layers);
}

void Sketchbook::Draw(Words line, Drawing& drawing) const {
    const Operands operands = ReadOperands(line.subspan(1));
    const std::vector<Drawing::Layer> layers = LayersOf(line[0], operands);
    for (int i = 0; i < operands.repeats; ++i)
        for (Drawing::Layer layer : layers) {
            // The two corners of a glyph describe an upright square, which has no room for an
            // angle.
            if (layer.glyph && operands.turn != 0) throw Complaint(line[0], "holds a glyph, which cannot be turned");
            // Turns first and shifts after, so the step itself is not turned. The first copy is
            // already turned but not shifted: turn=30 step=6,0 repeat=3 gives 30, 60 and 90
            // degrees at 0, 6 and 12.
            for (Vector2& corner : layer.corners)
                corner = Turned(corner, operands.turn * float(i + 1)) + operands.step * float(i);
            drawing.layers.push_back(std::move(layer));
        }
}

const Drawing* Sketchbook::Shape(std::string_view name) const {
    const auto found = _shapes.find(name);
    return found == _shapes.end() ? nullptr : &found->second;
}

std::optional<Drawing> Sketchbook::Symbol(std::string_view name) const {
    return DrawingOf(_fonts.Symbol(name));
}

std::optional<Drawing> Sketchbook::Emoji(std::string_view character) const {
    // An empty name is answered here, as it has no character to take.
    return DrawingOf(character.empty() ? std::nullopt : _fonts.Emoji(TakeCharacter(character)));
}

}  // namespace Engine
