#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// The kit builds templates from lines of words; docs/windows.md is its guide.
namespace Engine::Kit {

/// A place in a file.
struct Source {
    std::shared_ptr<const std::string> file;
    int line = 0;

    /// "UISceneTemplates/DockUI.template:12"
    std::string Text() const;
    /// Throws TemplateError.
    [[noreturn]] void Fail(const std::string& fault) const;
    /// The same for a name that is not known; the message proposes the nearest of those that are.
    [[noreturn]] void FailUnknown(const std::string& fault, std::string_view name,
                                  const std::vector<std::string>& known) const;
};

/// Tells apart who wrote a word: the template itself or one use of a part. Names are seen by their author alone.
using Author = int;
constexpr Author TheTemplate = 0;

struct Word {
    enum class Kind {
        Bare,     ///< grow
        Text,     ///< "{Dock_Title}"
        Class,    ///< +ShipRow
        Setting,  ///< width=wide
    };

    Kind kind = Kind::Bare;
    std::string key;  ///< of a setting
    std::string value;
    bool isQuoted = false;
    Source source;
    Author author = TheTemplate;

    bool Sets(std::string_view name) const { return kind == Kind::Setting && key == name; }
    /// What stands between the commas of the value. Commas in quotes and brackets do not count.
    std::vector<Word> Items() const;
    /// The same word with another value.
    Word With(std::string_view other) const;
    std::optional<double> Number() const;
};

/// One line with those that are indented below it.
struct Line {
    std::string head;  ///< the first word
    std::vector<Word> words;
    std::vector<Line> children;
    Source source;
};

/// The lines that are not indented. `//` begins a comment, and a line that ends in `\` goes on in the next one.
/// Throws TemplateError.
std::vector<Line> ReadLines(std::string_view text, const std::string& file);

/// The keys of a map, as a list of known names.
template <class Map>
std::vector<std::string> KeysOf(const Map& map) {
    std::vector<std::string> keys;
    for (const auto& [key, value] : map) keys.emplace_back(key);
    return keys;
}

}  // namespace Engine::Kit
