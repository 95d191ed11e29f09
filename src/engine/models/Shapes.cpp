/*
 * Turns one line of a model into faces around the shape's own origin. ShapeOf picks the builder by
 * kind; boxes, cylinders and outlines share Prism, which differs only in the foot it is given.
 * Prism, LatheOf, BeamOf and ShipHull stack rings, span neighbours with bands and close the ends
 * with lids, so the rings of one shape need equal numbers of corners in the same direction.
 * Numbers are indexed without checks because the constructor of Statement has already checked how
 * many there are.
 */
#include "engine/models/Shapes.h"

#include <algorithm>
#include <array>

#include "engine/maths/Placements.h"
#include "engine/models/Noise.h"
#include "engine/models/Rings.h"
#include "engine/models/Terrain.h"

namespace Engine::Models {

namespace {

/// A band of a wall, up to this fraction of its height.
struct Layer {
    float end;
    PaintId paint;
};

/// From the bottom up: the shape's own paint, broken by its stripes.
std::vector<Layer> LayersOf(const Statement& line) {
    // Paints alternate by the number of layers so far. The default ends give the line's paint up
    // to 0.58, the stripe's up to 0.86 and the line's again up to 1. Ends come in pairs, so the
    // last layer is back to the line's own paint.
    std::vector<Layer> layers;
    if (const Clause* const stripe = line.Option("stripe")) {
        const std::vector<float> ends = stripe->numbers.empty() ? std::vector{0.58f, 0.86f} : stripe->numbers;
        if (!std::ranges::is_sorted(ends) || ends.front() < 0 || ends.back() > 1)
            line.source.Fail("the fractions of a stripe rise from 0 to 1");
        for (const float end : ends) layers.push_back({end, layers.size() % 2 ? stripe->paints[0] : line.paints[0]});
    }
    layers.push_back({1, line.paints[0]});
    return layers;
}

// The option allows 2, which only makes sense for a roof, so it is raised to 3 here.
int SidesOf(const Statement& line, float radius) {
    return std::max(3, int(line.Number("sides", radius < 0.13f ? 6 : radius < 0.4f ? 10 : 14)));
}

/// Boxes, cylinders and outlines: an outline that is drawn up from y = 0.
class Prism {
public:
    // One "top" factor serves both x and z, a second one is for z alone. Scaling is about the
    // origin, not the middle of the foot. With height 3, top 0.5 and lean 0.2 the foot corner (1,
    // 0, 2) gets the top corner (0.5, 3, 1.2).
    Prism(const Statement& line, Ring foot, float height) : _line(line), _foot(std::move(foot)), _height(height) {
        const float narrowing = line.Number("top", 1);
        const Vector3 scale{narrowing, 1, line.Number("top", narrowing, 1)}, shift{0, height, line.Number("lean", 0)};
        for (const Corner& corner : _foot) _top.push_back({corner.place * scale + shift});
    }

    // Call it once: the faces are moved out of the prism.
    Facets Build(const Palette& palette, Trim trim) {
        // Paint on a deck or a road.
        constexpr float Flat = 0.015f;
        // So thin a shape gets its upper lid only, without walls, underside, bevel or windows.
        if (_height <= Flat) {
            AddLid(_facets, _line.PaintOf("cap"), _top, Facing::Up);
            return std::move(_facets);
        }
        const float bevel = trim == Trim::All ? Bevel() : 0;
        // The walls stop where the bevel begins: with height 1 and a bevel of 0.045 that is at
        // 0.955.
        AddWalls(bevel > 0 ? 1 - bevel / _height : 1);
        AddTop(bevel);
        if (trim != Trim::None && _line.Option("windows")) AddWindows(palette.Get("pane"));
        return std::move(_facets);
    }

private:
    Corner At(std::size_t corner, float height) const {
        // Wraps round, so that callers may ask for the corner after the last.
        const std::size_t index = corner % _foot.size();
        return {Mix(_foot[index].place, _top[index].place, height), ShadeAt(height)};
    }

    Ring RingAt(float height) const {
        if (height >= 1) return _top;
        Ring ring;
        for (std::size_t i = 0; i < _foot.size(); ++i) ring.push_back(At(i, height));
        return ring;
    }

    /// Zero for shapes on which none would be seen.
    float Bevel() const {
        // Starts as a point on the first corner, so an outline away from the origin is measured by
        // its own extent. A top 1 wide on a height of 0.3 gives 0.036; a cube of 0.2 would give
        // 0.014, which is below the limit and becomes 0.
        Bounds top{_top[0].place, {}};
        for (const Corner& corner : _top) top.Include(corner.place);
        const float bevel = std::min({0.045f, _height * 0.12f, std::min(top.size.x, top.size.z) * 0.07f});
        return bevel < 0.022f ? 0 : bevel;
    }

    void AddWalls(float end) {
        AddLid(_facets, _line.paints[0], RingAt(0), Facing::Down);
        float start = 0;
        for (const Layer& layer : LayersOf(_line)) {
            // Layers are cut off at `end`, and one that has nothing left below it is skipped. With
            // an end of 0.955 the default stripe makes bands from 0 to 0.58, to 0.86 and to 0.955.
            const float until = std::min(layer.end, end);
            if (until > start) AddBand(_facets, layer.paint, RingAt(start), RingAt(until));
            start = until;
        }
    }

    void AddTop(float bevel) {
        const PaintId wall = _line.paints[0];
        Ring top = _top;
        if (bevel > 0) {
            // Raising by 0 only replaces the shade. Both edges of the bevel get the same bright
            // one.
            top = Raised(Inset(_top, bevel), 0, EdgeShade);
            AddBand(_facets, wall, Raised(RingAt(1 - bevel / _height), 0, EdgeShade), top);
        }
        if (const float rim = _line.Number("rim", 0); rim > 0) {
            constexpr float Sunk = 0.08f;
            // The rim is measured from the outer edge, bevel included: a rim of 0.1 with a bevel
            // of 0.045 leaves 0.055 flat. Taking the larger of the two keeps the inner ring from
            // lying outside the bevel.
            const Ring inner = Raised(Inset(_top, std::max(rim, bevel)), 0, 1);
            AddBand(_facets, wall, Raised(top, 0, 1), inner);
            top = Raised(inner, -Sunk, ShadeAt(0));
            // Here the second ring lies below the first, which turns the band's faces inwards.
            AddBand(_facets, wall, inner, top);
        }
        AddLid(_facets, _line.PaintOf("cap"), Raised(top, 0, 1), Facing::Up);
    }

    void AddWindows(PaintId pane) {
        // Panes stand slightly off the wall, as faces in the same plane would flicker.
        constexpr float MostInARow = 100, Proud = 0.006f;
        const int rows = int(_line.Number("windows", 1));
        const float spacing = std::max(_line.Number("windows", 0.4f, 1), 0.01f);
        for (std::size_t wall = 0; wall < _foot.size(); ++wall) {
            const Vector3 along = At(wall + 1, 0.5f).place - At(wall, 0.5f).place;
            const Vector3 outwards = Normalized(Cross(_top[wall].place - _foot[wall].place, along));
            // A wall 2 long with a spacing of 0.4 gives 4.75, so 4 columns. One shorter than 1.25
            // spacings gets 0; the loop below then doesn't run, and nothing is divided by
            // `columns` there.
            const int columns = int(std::min(Length(along) / spacing - 0.25f, MostInARow));
            const auto point = [&](float column, float row) {
                // The extra half column is shared by both ends. Mixing between corners at the same
                // height makes the panes follow a wall that narrows or leans.
                const float height = row / float(rows), across = (column + 0.25f) / (float(columns) + 0.5f);
                return Corner{Mix(At(wall, height).place, At(wall + 1, height).place, across) + outwards * Proud};
            };
            for (int window = 0; window < rows * columns; ++window) {
                const float left = float(window % columns) + 0.22f, right = left + 0.56f;
                const float low = float(window / columns) + 0.34f, high = low + 0.4f;
                _facets.Add(pane, {point(left, low), point(left, high), point(right, high), point(right, low)});
            }
        }
    }

    const Statement& _line;
    Ring _foot, _top;
    float _height;
    Facets _facets;
};

Ring BoxFoot(const Statement& line) {
    const float x = line.numbers[0] / 2, z = line.numbers[2] / 2;
    // Some of each side is left over: half sizes of 1 and 0.5 with a round of 0.6 give a cut of
    // 0.45. A cut of 0 would double the corners, hence the plain four below.
    const float cut = std::min(line.Number("round", 0), 0.9f * std::min(x, z));
    if (cut <= 0) return {{{x, 0, -z}}, {{x, 0, z}}, {{-x, 0, z}}, {{-x, 0, -z}}};
    return {{{x, 0, cut - z}},  {{x, 0, z - cut}},  {{x - cut, 0, z}},  {{cut - x, 0, z}},
            {{-x, 0, z - cut}}, {{-x, 0, cut - z}}, {{cut - x, 0, -z}}, {{x - cut, 0, -z}}};
}

Ring OutlineFoot(const Statement& line) {
    Ring ring;
    for (std::size_t i = 1; i < line.numbers.size(); i += 2)
        ring.push_back({{line.numbers[i], 0, line.numbers[i + 1]}});
    float upwards = 0;
    // Sums up twice the signed area. A ring that runs from +x towards +z gives a negative sum, so
    // a positive one means that the corners were listed the other way round.
    for (std::size_t i = 0; i < ring.size(); ++i) upwards += Cross(ring[i].place, ring[(i + 1) % ring.size()].place).y;
    if (upwards > 0) std::ranges::reverse(ring);
    return ring;
}

Facets LatheOf(const Statement& line) {
    const std::vector<float>& numbers = line.numbers;
    // Radius is x and height is y here. The largest radius sets the sides for all rings, since
    // bands need equal numbers of corners.
    Bounds profile{{numbers[0], numbers[1]}, {}};
    for (std::size_t i = 0; i < numbers.size(); i += 2) profile.Include({numbers[i], numbers[i + 1]});
    const int sides = SidesOf(line, profile.Max().x);
    const auto ringAt = [&](std::size_t i) {
        // A profile without any height counts as its own top, which avoids dividing by 0.
        const float height = profile.size.y > 0 ? (numbers[i + 1] - profile.Min().y) / profile.size.y : 1;
        return Raised(Circle(numbers[i], sides), numbers[i + 1], ShadeAt(height));
    };
    Facets facets;
    AddLid(facets, line.paints[0], ringAt(0), Facing::Down);
    // Rings are joined in the order of the line, so the first pair is the bottom and the last the
    // top.
    for (std::size_t i = 2; i < numbers.size(); i += 2) AddBand(facets, line.paints[0], ringAt(i - 2), ringAt(i));
    AddLid(facets, line.PaintOf("cap"), ringAt(numbers.size() - 2), Facing::Up);
    return facets;
}

Facets BeamOf(const Statement& line) {
    const std::vector<float>& numbers = line.numbers;
    const Vector3 start{numbers[1], numbers[2], numbers[3]}, way = Vector3{numbers[4], numbers[5], numbers[6]} - start;
    const int sides = std::max(3, int(line.Number("sides", 4)));
    // A circle's radius reaches its corners, so it is widened until the flat sides lie half the
    // thickness from the axis: 0.2 with four sides needs a radius of about 0.141. The beam is
    // first built upright on the origin.
    const Ring foot = Circle(numbers[0] / 2 / std::cos(Pi / float(sides)), sides), top = Raised(foot, Length(way), 1);
    Facets facets;
    AddLid(facets, line.paints[0], foot, Facing::Down);
    AddBand(facets, line.paints[0], foot, top);
    AddLid(facets, line.paints[0], top, Facing::Up);
    // Tilted, then turned: two of four sides stay upright.
    const float tilt = std::atan2(std::hypot(way.x, way.z), way.y), turn = std::atan2(way.x, way.z);
    // Tilt is the angle away from straight up and turn the heading from +z. A beam along +x has 90
    // degrees for both. Dividing by RadiansPerDegree gives the degrees that are passed to Euler.
    facets.Move(PlacementOf(start, Quaternion::Euler(Vector3{tilt, turn, 0} / RadiansPerDegree)));
    return facets;
}

/// Its ridge runs along z. Two sides make a gable, more an arch.
Facets RoofOf(const Statement& line) {
    const int sides = int(line.Number("sides", 2));
    Ring back, front;
    for (int i = 0; i <= sides; ++i) {
        // The sine of a rounded Pi isn't quite 0, so the last corner is set to 0 to stay level
        // with the first.
        const float angle = Pi * float(i) / float(sides), rise = i == sides ? 0 : std::sin(angle);
        const Vector3 place{-std::cos(angle) * line.numbers[0] / 2, rise * line.numbers[1], line.numbers[2] / 2};
        front.push_back({place, ShadeAt(0.3f + 0.7f * rise)});
        back.push_back({place * Vector3{1, 1, -1}, front.back().shade});
    }
    Facets facets;
    // The band also joins the last corner to the first, which closes the roof from below.
    AddBand(facets, line.paints[0], back, front);
    facets.Add(line.PaintOf("cap"), back);
    // The two ends look in opposite directions, so one of them needs its corners reversed.
    std::ranges::reverse(front);
    facets.Add(line.PaintOf("cap"), front);
    return facets;
}

using Triangle = std::array<Vector3, 3>;

/// Twenty triangles with their corners on the unit sphere, one corner straight up.
std::vector<Triangle> CoarsestBall() {
    // Even steps lie above the middle and odd ones below, 36 degrees apart. Steps from 10 on wrap
    // to the first corners, exactly equal to them, so the ball closes.
    const auto corner = [](int step) {
        const float angle = Pi * float(step % 10) / 5;
        return Normalized(Vector3{2 * std::cos(angle), step % 2 ? -1.f : 1.f, 2 * std::sin(angle)});
    };
    std::vector<Triangle> triangles;
    for (int step = 0; step < 10; step += 2) {
        const Vector3 high = corner(step), low = corner(step + 1), nextHigh = corner(step + 2),
                      nextLow = corner(step + 3);
        triangles.insert(triangles.end(), {{high, Vector3::Up(), nextHigh},
                                           {low, high, nextHigh},
                                           {low, nextHigh, nextLow},
                                           {-Vector3::Up(), low, nextLow}});
    }
    return triangles;
}

Facets BallOf(const Statement& line, Trim trim) {
    std::vector<Triangle> triangles = CoarsestBall();
    // Each round cuts a triangle into four: 20, 80, 320, then 1280 at the finest. Without trim
    // there is one round fewer, and with "fine 0" the count of -1 leaves the ball as it is.
    for (int round = int(line.Number("fine", 1)) - (trim == Trim::None); round > 0; --round)
        for (const auto& [a, b, c] : std::exchange(triangles, {})) {
            const Vector3 ab = Normalized(a + b), bc = Normalized(b + c), ca = Normalized(c + a);
            triangles.insert(triangles.end(), {{a, ab, ca}, {ab, b, bc}, {ca, bc, c}, {ab, bc, ca}});
        }
    const Noise noise(int(line.Number("seed", 1)));
    const float rough = line.Number("rough", 0);
    const auto corner = [&](const Vector3& way) {
        // The bump depends on the direction alone, so triangles that share a corner move it alike
        // and no gap opens. It lies between -0.5 and 0.5: a roughness of 0.2 changes the radius by
        // a tenth at most.
        const float bump = noise.At(int(way.x * 100), int(way.y * 100), int(way.z * 100)) - 0.5f;
        return Corner{way * (line.numbers[0] * (1 + rough * bump)), ShadeAt(std::min(1.f, 0.6f + way.y * 0.6f))};
    };
    Facets facets;
    for (const auto& [a, b, c] : triangles) facets.Add(line.paints[0], {corner(a), corner(b), corner(c)});
    return facets;
}

/// The bow points to +z, and the waterline is y = 0.
class ShipHull {
public:
    explicit ShipHull(const Statement& line)
        : _line(line), _halfSize{line.numbers[1] / 2, line.numbers[2], line.numbers[0] / 2} {}

    Facets Build(const Palette& palette) const {
        // Heights as RingAt takes them, from the lowest ring up to the one where the white edge
        // begins.
        constexpr float Bottom = -0.75f, Bilge = -0.3f, Boot = 0.17f, Gunwale = 0.88f;
        Facets facets;
        const PaintId keel = palette.Get("keel"), edge = palette.Get("white");
        AddLid(facets, keel, RingAt(Bottom), Facing::Down);
        AddBand(facets, keel, RingAt(Bottom), RingAt(Bilge));
        AddBand(facets, keel, RingAt(Bilge), RingAt(Boot));
        float start = Boot;
        for (const Layer& layer : LayersOf(_line)) {
            // A layer that ends near the gunwale is stretched to it, so no sliver is left. With
            // the default stripe, 0.86 becomes 0.88 and the last layer, which ends there too, is
            // skipped. The last layer's end of 1 makes sure that the bands reach the gunwale.
            const float until = layer.end > Gunwale - 0.05f ? Gunwale : layer.end;
            if (until <= start) continue;
            AddBand(facets, layer.paint, RingAt(start), RingAt(until));
            start = until;
        }
        const Ring rail = RingAt(1), deck = Inset(rail, _halfSize.x * 0.09f);
        AddBand(facets, edge, RingAt(Gunwale), rail);
        AddBand(facets, edge, rail, deck);
        // The deck rises towards the bow, so it is laid in strips from side to side.
        for (std::size_t i = 0, last = deck.size() - 1; i < last / 2; ++i) {
            // Corners i and last - i face each other across the ship. In the last strip both
            // corners ahead are the bow itself, which makes it a triangle.
            const Corner& ahead = deck[last - i - 1];
            facets.Add(_line.PaintOf("cap"), {deck[i], deck[last - i], ahead, deck[i + 1]});
        }
        return facets;
    }

private:
    /// `height` is 0 at the waterline and 1 on deck.
    Ring RingAt(float height) const {
        // Fractions of the half width and the half length, from the stern to the bow.
        constexpr Vector2 Stations[] = {{0.5f, -1}, {0.76f, -0.9f}, {0.95f, -0.6f}, {1, -0.2f},
                                        {1, 0.2f},  {0.88f, 0.48f}, {0.56f, 0.76f}, {0, 1}};
        // The hull narrows going down, and faster below -0.3: the factor is 1 on deck, 0.9 at the
        // waterline and about 0.62 at -0.75.
        const float below = 1 - height, flare = 1 - 0.1f * below - 0.45f * std::max(0.f, -height - 0.3f);
        Ring ring;
        for (const auto [width, length] : Stations) {
            // Only the part ahead of 0.2 rises. At the bow the deck reaches 1.55 times the height,
            // while the waterline stays level because the rise fades out towards 0.
            const float forward = std::max(0.f, (length - 0.2f) / 0.8f), sheer = 1 + 0.55f * forward * forward;
            const float rake = 1 - below * (length > 0 ? 0.1f * forward : 0.025f);
            const Vector3 place{width * flare, height > 0 ? height * Mix(1.f, sheer, height) : height, length * rake};
            ring.push_back({place * _halfSize, ShadeAt(std::max(height, 0.f))});
        }
        // Mirrors the stations back from the bow to the stern. The bow lies on the middle line and
        // isn't repeated, so 8 stations make 15 corners.
        for (std::size_t i = ring.size() - 1; i-- > 0;)
            ring.push_back({ring[i].place * Vector3{-1, 1, 1}, ring[i].shade});
        return ring;
    }

    const Statement& _line;
    Vector3 _halfSize;  ///< with the whole height
};

}  // namespace

Facets ShapeOf(const Statement& line, const Palette& palette, Trim trim) {
    using enum Statement::Kind;
    const std::vector<float>& numbers = line.numbers;
    switch (line.kind) {
        case Box:
            return Prism(line, BoxFoot(line), numbers[1]).Build(palette, trim);
        case Cylinder:
            return Prism(line, Circle(numbers[0], SidesOf(line, numbers[0])), numbers[1]).Build(palette, trim);
        case Outline:
            return Prism(line, OutlineFoot(line), numbers[0]).Build(palette, trim);
        case Lathe:
            return LatheOf(line);
        case Ball:
            return BallOf(line, trim);
        case Roof:
            return RoofOf(line);
        case Beam:
            return BeamOf(line);
        case Hull:
            return ShipHull(line).Build(palette);
        case Island:
            return Terrain(line).Build(palette);
        // Lines that draw no shape of their own, such as Use or Size, give no faces.
        default:
            return {};
    }
}

}  // namespace Engine::Models
