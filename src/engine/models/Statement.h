#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/kit/Notation.h"
#include "engine/models/Palette.h"

namespace Engine::Models {

struct Model;

/// A keyword with what follows it: `stripe team .5 .8`.
struct Clause {
    std::string_view keyword;
    std::string name;
    std::vector<float> numbers;
    std::vector<PaintId> paints;
};

/// One line of a model: its first clause says what it is, the others are options.
struct Statement : Clause {
    enum class Kind {
        // Shapes.
        Box,
        Cylinder,
        Outline,
        Lathe,
        Ball,
        Roof,
        Beam,
        Hull,
        Island,
        // Other things that have a place.
        Use,
        Scatter,
        Slot,
        // About the model as a whole.
        Repaint,
        Size,
        Material,
        Levels,
        Closeup,
        Root,
        Pieces,
    };

    /// Checks the line against the forms of its keywords. Throws TemplateError.
    Statement(const Kit::Line& line, const Palette& palette);

    bool IsShape() const { return kind <= Kind::Island; }
    bool HasPlace() const { return kind <= Kind::Slot; }

    /// Null when the line does not have it.
    const Clause* Option(std::string_view option) const;
    /// One of the option's numbers, if there is such an option and it has so many.
    float Number(std::string_view option, float otherwise, std::size_t index = 0) const;
    /// The option's first colour, or else the shape's own.
    PaintId PaintOf(std::string_view option) const;

    Kind kind;
    std::vector<Clause> options;
    /// `+Class`, each followed by settings of its fields.
    std::vector<Kit::Word> components;
    Kit::Source source;
    const Model* used = nullptr;  ///< what `use` and `scatter` name
};

struct Model {
    std::string name;
    /// With those of the models that it comes from, which stand first.
    std::vector<const Statement*> statements;

    /// Null when it has none of this kind.
    const Statement* Last(Statement::Kind kind) const;
};

}  // namespace Engine::Models
