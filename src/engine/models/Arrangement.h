#pragma once

#include <list>
#include <map>
#include <memory>

#include "engine/maths/Quaternion.h"
#include "engine/models/Shapes.h"

namespace Engine::Models {

/// All that a model's lines put somewhere, with every `use`, `repeat` and `scatter` written out. Places are in the
/// model's space. The model and the palette must outlive it.
class Arrangement {
public:
    static constexpr std::size_t MostTriangles = 1'000'000;

    struct Piece {
        const Statement* shape;
        Matrix placement;
        const Repainting* repainting;
        Bounds bounds;
    };
    /// What becomes one object: the model itself, a line with a name, or a slot.
    struct Group {
        const Statement* line = nullptr;  ///< null for the model itself
        Vector3 position;
        Quaternion rotation;
        std::vector<Piece> pieces;
        std::list<Group> children;
    };

    /// Throws TemplateError.
    Arrangement(const Model& model, const Palette& palette);

    const Group& Root() const { return _root; }
    /// The group's own pieces in its own space, for a level of detail from 0 to 2. Null when none is left.
    std::shared_ptr<Mesh> MeshOf(const Group& group, std::size_t level);

private:
    /// What a line inherits from those that use its model.
    struct Setting {
        Group* group;
        Matrix placement;
        const Repainting* repainting;
    };
    struct Shape {
        Facets facets;
        Bounds bounds;
    };

    void AddModel(const Model& model, Setting setting);
    void AddCopy(const Statement& line, Setting setting, std::size_t copy);
    void Scatter(const Statement& line, const Statement* island, const Setting& setting);
    bool IsTaken(const Vector3& place) const;
    const Repainting* Repainted(const Repainting* repainting, PaintId paint, PaintId replacement);
    const Shape& ShapeFor(const Statement& line, Trim trim);

    const Palette& _palette;
    const bool _isCloseup;
    Group _root;
    std::map<std::pair<const Statement*, Trim>, Shape> _shapes;
    const Repainting _unpainted;
    std::map<std::tuple<const Repainting*, PaintId, PaintId>, Repainting> _repaintings;
    std::vector<const Model*> _inUse;  ///< from the outermost one
    std::vector<Bounds> _taken;        ///< where nothing is scattered
    std::size_t _triangles = 0, _copies = 0;
};

}  // namespace Engine::Models
