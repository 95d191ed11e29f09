#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/kit/Notation.h"

namespace Engine {
class SceneObject;
}

namespace Engine::Kit {

/// One object of a template, after all parts have been written out.
struct Element {
    enum class Kind { Box, Row, Column, Cells, Text, Image };

    Kind kind = Kind::Box;
    /// Of all lines that describe it, the innermost part's first: the last setting of a key holds.
    std::vector<Word> words;
    /// Of these lines, in the same order.
    std::vector<Author> authors;
    /// Of the outermost line.
    std::string head;
    Source source;
    /// The flags and choices of its parts, for messages.
    std::vector<std::string> choices;
    std::vector<Element> children;

    // While the objects are built.
    Element* parent = nullptr;
    SceneObject* object = nullptr;

    /// Null when nobody sets it.
    const Word* Setting(std::string_view key) const;
    /// Null when it has none.
    const Word* Text() const;
    bool Has(std::string_view flag) const;
    bool IsLine() const { return kind == Kind::Row || kind == Kind::Column; }

    /// Visits this one and then all below it.
    template <class Visit>
    void ForTree(const Visit& visit) {
        visit(*this);
        for (Element& child : children) child.ForTree(visit);
    }

    /// The names of the kinds, in their order.
    static const std::vector<std::string>& KindNames();
    /// The bare words that are no names.
    const std::vector<std::string>& Flags() const;
    /// What may be set, besides the fields of components.
    std::vector<std::string> Keys() const;
};

/// Whether it is `Class.field=value`.
bool SetsField(const Word& word);

}  // namespace Engine::Kit
