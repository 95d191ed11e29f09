#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace Engine {

/// A name that is looked up often: a parameter of an animator, a value of a shader. Making one from a text costs a
/// search, comparing two costs nothing, so whoever uses a name in every frame keeps its id.
class NameId {
public:
    NameId() : NameId(std::string_view()) {}
    NameId(std::string_view text);
    NameId(const std::string& text) : NameId(std::string_view(text)) {}
    NameId(const char* text) : NameId(std::string_view(text)) {}

    const std::string& Text() const { return *_text; }

    friend bool operator==(NameId, NameId) = default;

private:
    friend std::hash<NameId>;

    const std::string* _text;  ///< the one copy of this text in the process
};

}  // namespace Engine

template <>
struct std::hash<Engine::NameId> {
    std::size_t operator()(Engine::NameId id) const { return std::hash<const void*>()(id._text); }
};
