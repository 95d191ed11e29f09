/*
 * Expands a model's statements into a tree of groups whose pieces carry a shape, a placement and a
 * paint table, and later turns a group into a mesh. AddModel walks the statements and AddCopy
 * handles one placed copy, going back into AddModel when the line uses another model. What is
 * inherited on the way down travels by value in Setting, so a change made for one copy does not
 * reach its siblings. Shapes and paint tables are cached in maps, whose entries keep their
 * addresses while pieces point to them.
 */
#include "engine/models/Arrangement.h"

#include <algorithm>
#include <numeric>

#include "engine/maths/Placements.h"
#include "engine/models/Terrain.h"
#include "engine/render/Mesh.h"

namespace Engine::Models {

namespace {

using LineKind = Statement::Kind;

// Copies are counted per call of AddCopy, so lines that use a model count as well as the shapes
// inside it.
constexpr std::size_t MostCopies = 200'000, DeepestUse = 32;

Vector3 VectorOf(const Statement& line, std::string_view option, std::size_t first = 0) {
    return {line.Number(option, 0, first), line.Number(option, 0, first + 1), line.Number(option, 0, first + 2)};
}

// The first number stands in for the missing ones: "scale 2" gives (2, 2, 2) and "scale 2 3" gives
// (2, 3, 2).
Vector3 ScaleOf(const Statement& line) {
    const float even = line.Number("scale", 1);
    return {even, line.Number("scale", even, 1), line.Number("scale", even, 2)};
}

Matrix OwnPlacementOf(const Statement& line) {
    const Vector3 angles{line.Number("tilt", 0), line.Number("turn", 0), line.Number("roll", 0)};
    return PlacementOf(VectorOf(line, "at"), Quaternion::Euler(angles), ScaleOf(line));
}

/// The line is repeated, the row is set around the y axis, and all that is mirrored in x.
std::vector<Matrix> PlacementsOf(const Statement& line) {
    std::vector<Matrix> placements;
    const Matrix own = OwnPlacementOf(line);
    // A count of zero or less leaves the loops without a pass, so the line yields no copies and
    // nothing is divided by zero spokes.
    const int repeats = int(line.Number("repeat", 1)), spokes = int(line.Number("ring", 1));
    for (int spoke = 0; spoke < spokes; ++spoke)
        for (int repeat = 0; repeat < repeats; ++repeat) {
            const Quaternion turn = Quaternion::Euler({0, 360 * float(spoke) / float(spokes), 0});
            // Number 0 of "repeat" is the count, so the step starts at number 1. The line's own
            // placement applies first, then the step, then the turn: with a ring of 4, spoke 1 is
            // turned by 90 degrees.
            placements.push_back(PlacementOf(turn * (VectorOf(line, "repeat", 1) * float(repeat)), turn) * own);
            // Multiplying from the left mirrors the finished placement across the model's plane x
            // = 0, not across the shape's own middle. The mirrored copy directly follows its
            // original, which matters for the numbering of copies.
            if (line.Option("mirror")) placements.push_back(PlacementOf({}, {}, {-1, 1, 1}) * placements.back());
        }
    return placements;
}

// Entry i holds i, so looking up a paint returns the same paint. Other tables start as copies of
// this one.
Repainting EachAsItself(const Palette& palette) {
    Repainting repainting(palette.Paints().size());
    std::iota(repainting.begin(), repainting.end(), PaintId());
    return repainting;
}

/// The side of a square as large as the box's largest face.
float ApparentSize(const Vector3& size) {
    // A size of 4 by 1 by 9 has faces of 4, 9 and 36, which gives 6.
    return std::sqrt(std::max({size.x * size.y, size.y * size.z, size.z * size.x}));
}

}  // namespace

Arrangement::Arrangement(const Model& model, const Palette& palette)
    : _palette(palette), _isCloseup(model.Last(LineKind::Closeup)), _unpainted(EachAsItself(palette)) {
    AddModel(model, {&_root, {}, &_unpainted});
}

void Arrangement::AddModel(const Model& model, Setting setting) {
    // The outermost model's size becomes the scale of its object.
    if (const Statement* const size = model.Last(LineKind::Size); size && !_inUse.empty())
        setting.placement = setting.placement * PlacementOf({}, {}, Vector3::One() * size->numbers[0]);
    // Replacements are looked up in the table the model was given, not in the one being changed.
    // Two lines that turn red into blue and blue into red therefore swap them instead of making
    // both the same.
    const Repainting* const outer = setting.repainting;
    for (const Statement* line : model.statements)
        if (line->kind == LineKind::Repaint)
            setting.repainting = Repainted(setting.repainting, line->paints[0], (*outer)[line->paints[1]]);

    // This comes after the test for the size above, which takes an empty list to mean the
    // outermost model.
    _inUse.push_back(&model);
    const Statement* island = nullptr;
    for (const Statement* line : model.statements) {
        if (!line->HasPlace() || (line->Option("closeup") && !_isCloseup)) continue;
        if (line->kind == LineKind::Scatter) {
            Scatter(*line, island, setting);
            continue;
        }
        if (line->kind == LineKind::Island) island = line;
        // Numbers the copies of this line across repeats, spokes and mirrors, so that AddCopy can
        // pick paints in turn.
        std::size_t copy = 0;
        for (const Matrix& placement : PlacementsOf(*line))
            AddCopy(*line, {setting.group, setting.placement * placement, setting.repainting}, copy++);
    }
    _inUse.pop_back();
}

void Arrangement::AddCopy(const Statement& line, Setting setting, std::size_t copy) {
    if (++_copies > MostCopies) line.source.Fail("the model has too many shapes");
    if (line.Option("name") || line.kind == LineKind::Slot) {
        // Objects are only moved and turned: scales and mirrors go into their meshes.
        const Matrix& placement = setting.placement;
        // From here on the pieces of this copy go to the new group. Children are in a list, so the
        // group pointers held further up stay valid when more are added.
        setting.group = &setting.group->children.emplace_back();
        setting.group->line = &line;
        // Position and rotation are in the model's space, not relative to the parent group.
        setting.group->position = placement.Point({});
        setting.group->rotation =
            Quaternion::LookRotation(placement.Direction(Vector3::Forward()), placement.Direction(Vector3::Up()));
    }
    if (line.used) {
        // The list holds the models being expanded right now, so using a model twice side by side
        // is allowed and using it inside itself is not.
        if (std::ranges::count(_inUse, line.used)) line.source.Fail("\"" + line.name + "\" is used in a circle");
        if (_inUse.size() > DeepestUse) line.source.Fail("too many models are used inside each other");
        // Copies take the listed paints in turn for "team": with three paints, copy 4 gets the one
        // at index 1. The choice passes through the current table, so outer repaints still apply
        // to it.
        if (const Clause* const paint = line.Option("paint"))
            setting.repainting = Repainted(setting.repainting, _palette.Get("team"),
                                           (*setting.repainting)[paint->paints[copy % paint->paints.size()]]);
        AddModel(*line.used, setting);
    } else if (line.IsShape()) {
        const Shape& shape = ShapeFor(line, Trim::All);
        // Counted per copy at full detail, although copies share the cached shape.
        _triangles += shape.facets.Triangles();
        if (_triangles > MostTriangles) line.source.Fail("the model has over a million triangles");
        const Bounds bounds = BoundsAround(shape.bounds, setting.placement);
        setting.group->pieces.push_back({&line, setting.placement, setting.repainting, bounds});
        // An island is left out because its box would otherwise block scattering on the island
        // itself.
        if (line.kind != LineKind::Island) _taken.push_back(bounds);
    }
}

void Arrangement::Scatter(const Statement& line, const Statement* island, const Setting& setting) {
    if (!island) line.source.Fail("\"scatter\" needs an island above it");
    const Terrain terrain(*island);
    // Takes the island's own placement without its repeats, ring or mirror, so the copies land on
    // that one.
    const Matrix ground = setting.placement * OwnPlacementOf(*island), own = OwnPlacementOf(line);
    const Noise noise(int(line.Number("seed", float(line.name.size()))));
    const float lowest = line.Number("heights", 0.95f), highest = line.Number("heights", 5, 1);
    const float clump = line.Number("clump", 0);
    const std::size_t taken = _taken.size();
    // The number is one of attempts, not of results: a spot that is rejected is not tried again
    // elsewhere.
    for (int attempt = 0; attempt < int(line.numbers[0]); ++attempt) {
        const Vector2 spot =
            terrain.Area().min + terrain.Area().size * Vector2{noise.At(attempt, 1), noise.At(attempt, 2)};
        if (noise.Smooth(spot, 6) < clump) continue;
        const Vector3 place{spot.x, terrain.HeightAt(spot), spot.y};
        // Heights are compared in the island's own space, before it is moved or scaled, whereas
        // taken boxes are in the model's space and need the place passed through the ground.
        if (place.y < lowest || place.y > highest || IsTaken(ground.Point(place))) continue;
        const Matrix placement = PlacementOf(place, Quaternion::Euler({0, 360 * noise.At(attempt, 3), 0}),
                                             Vector3::One() * (0.7f + 0.55f * noise.At(attempt, 4)));
        AddCopy(line, {setting.group, ground * placement * own, setting.repainting}, std::size_t(attempt));
        _taken.resize(taken);  // what is scattered may stand close together
    }
}

// Height is ignored, so a box blocks the ground below and above it. One centred at x = 2 with
// width 4 blocks x between -0.5 and 4.5, provided z lies within its range too.
bool Arrangement::IsTaken(const Vector3& place) const {
    constexpr float Clearance = 0.5f;
    return std::ranges::any_of(_taken, [&place](const Bounds& bounds) {
        return std::abs(place.x - bounds.center.x) < bounds.size.x / 2 + Clearance &&
               std::abs(place.z - bounds.center.z) < bounds.size.z / 2 + Clearance;
    });
}

// The same change to the same table returns the same entry, so equal repaints share one. The
// source table is copied and not altered, since other pieces may point to it.
const Repainting* Arrangement::Repainted(const Repainting* repainting, PaintId paint, PaintId replacement) {
    Repainting& changed = _repaintings.try_emplace({repainting, paint, replacement}, *repainting).first->second;
    changed[paint] = replacement;
    return &changed;
}

// Builds the facets at the first request for this line and trim; later copies and levels reuse
// them.
const Arrangement::Shape& Arrangement::ShapeFor(const Statement& line, Trim trim) {
    const auto [entry, isNew] = _shapes.try_emplace({&line, trim});
    Shape& shape = entry->second;
    if (isNew) {
        shape.facets = ShapeOf(line, _palette, trim);
        shape.bounds = shape.facets.GetBounds();
    }
    return shape;
}

std::shared_ptr<Mesh> Arrangement::MeshOf(const Group& group, std::size_t level) {
    constexpr struct {
        Trim trim;
        float smallest;  ///< a fraction of the largest piece
    } Levels[] = {{Trim::All, 0}, {Trim::Windows, 0.045f}, {Trim::None, 0.11f}};
    // The threshold follows the group's largest piece: if that measures 6, level 2 drops pieces
    // below 0.66. Level 0 has the fraction 0 and keeps them all.
    float largest = 0;
    for (const Piece& piece : group.pieces) largest = std::max(largest, ApparentSize(piece.bounds.size));

    std::vector<std::pair<const Piece*, const Facets*>> shown;
    std::size_t corners = 0, triangles = 0;
    for (const Piece& piece : group.pieces)
        if (ApparentSize(piece.bounds.size) >= largest * Levels[level].smallest) {
            shown.emplace_back(&piece, &ShapeFor(*piece.shape, Levels[level].trim).facets);
            corners += shown.back().second->Corners();
            triangles += shown.back().second->Triangles();
        }
    if (corners == 0) return nullptr;

    const auto mesh = std::make_shared<Mesh>();
    mesh->triangles.emplace_back().reserve(3 * triangles);
    mesh->vertices.reserve(corners);
    mesh->normals.reserve(corners);
    mesh->colors.reserve(corners);
    mesh->coordinates.reserve(corners);
    // Undoes the group's position and rotation but no scale or mirror, so those remain in the
    // vertices.
    const Matrix toGroup = PlacementOf(group.position, group.rotation).Inverse();
    for (const auto& [piece, facets] : shown)
        facets->AddTo(*mesh, toGroup * piece->placement, _palette, *piece->repainting);
    mesh->FitBounds();
    return mesh;
}

}  // namespace Engine::Models
