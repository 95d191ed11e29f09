/*
 * Turns the engine's readable C++ class names into dotted ones for people. TakeApart scans a text
 * once, counting open brackets, and splits it into scope, name and template arguments. Both public
 * functions build on it, and DisplayName runs it again on each argument.
 */
#include "core/types/TypeName.h"

#include <vector>

#include "engine/object/Data.h"

namespace Core {

namespace {

/// A readable C++ type name, taken apart.
struct Parts {
    std::string scope;  ///< "Utility.Time."
    std::string name;
    std::vector<std::string> arguments;
};

Parts TakeApart(const std::string& text) {
    Parts parts;
    std::string current;
    int depth = 0;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const char c = text[i];
        if (c == '<' || c == '(') ++depth;
        if (c == '>' || c == ')') --depth;
        if (depth == 0 && text.compare(i, 2, "::") == 0) {
            // An unnamed namespace leaves no trace in the scope.
            if (current != "(anonymous namespace)") parts.scope += current + ".";
            current.clear();
            // Arguments of an enclosing class are dropped: Outer<int>::Inner gives the scope
            // "Outer." and the plain name "Inner".
            parts.arguments.clear();
            ++i;
        } else if (depth == 1 && (c == '<' || c == ',')) {
            // Only depth 1 starts an argument, so Map<int, Pair<a, b>> has two: "int" and "Pair<a,
            // b>".
            parts.arguments.emplace_back();
        } else if (depth == 0 && c != '>') {
            current += c;
        } else if (depth > 0 && !parts.arguments.empty() && !(c == ' ' && parts.arguments.back().empty())) {
            parts.arguments.back() += c;
        } else if (parts.arguments.empty()) {
            current += c;
        }
    }
    parts.name = current;
    if (!parts.arguments.empty()) parts.name += "`" + std::to_string(parts.arguments.size());
    return parts;
}

}  // namespace

std::string SimpleName(const std::type_info& type) {
    return TakeApart(Engine::ClassName(type)).name;
}

std::string DisplayName(const std::type_info& type) {
    const Parts parts = TakeApart(Engine::ClassName(type));
    std::string text = parts.scope + parts.name;
    // Arguments lose their scope, and nested templates show only their count, as in "Pool`1".
    for (std::size_t i = 0; i < parts.arguments.size(); ++i)
        text += (i == 0 ? "[" : ",") + TakeApart(parts.arguments[i]).name;
    return parts.arguments.empty() ? text : text + "]";
}

}  // namespace Core
