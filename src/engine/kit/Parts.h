#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/kit/Element.h"

namespace Engine::Kit {

/// What a line may begin with, besides the kinds of element. The first line of a part lists its parameters:
///
///     part Tab "text" icon= look=plain|bold on?
///       Row skin=$look Toggle.isOn=$on
///         Icon icon=$icon if=$icon
///         Label $text
///         slot
///
/// Texts are given in quotes and in order ("texts..." takes all that are left), choices and flags as bare words. A word
/// that needs a parameter without a value is left out. What else the user's line says goes to the part's first object.
/// `if=` and `unless=` ask for a parameter, or whether a slot has children; `each=$texts` repeats a line with `$each`.
struct Part {
    struct Parameter {
        enum class Kind { Text, Texts, Setting, Choice, Flag };
        Kind kind;
        std::string name;
        Word declaration;
        std::vector<std::string> choices;  ///< the first is the usual one
    };

    /// Throws TemplateError.
    explicit Part(const Line& line);

    std::string name;
    std::vector<Parameter> parameters;
    Line body;
    /// The one without a name takes the children that do not say `in=`; without it they come last in the first object.
    std::set<std::string> slots;
};

class Parts {
public:
    /// A template's own parts stand beside those that all share.
    explicit Parts(const Parts* shared = nullptr) : _shared(shared) {}

    /// Throws TemplateError.
    void Add(const Line& line);
    /// Writes out all parts that the line uses. Throws TemplateError.
    Element Expand(const Line& line) const;

    /// Null when there is none.
    const Part* Find(const std::string& name) const;
    std::vector<std::string> Names() const;

private:
    const Parts* _shared;
    std::map<std::string, Part> _parts;
};

}  // namespace Engine::Kit
