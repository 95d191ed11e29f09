#pragma once

#include <map>
#include <memory>
#include <string>

#include "engine/kit/Notation.h"
#include "engine/maths/Geometry.h"

namespace Engine {
class Sprite;
}

namespace Engine::Kit {

/// Every colour, size, gap, skin, icon and text style of the interface, by name. An entry may use those above it:
///
///     Color brass #E6C27A
///     Size wide 420
///     Gap tight 6
///     Skin card fill=#1D3853,#162C43 edge=brass radius=4
///     Icon oil Emoji/🛢
///     Style title typeface=Title fontSize=28 color=brass
///
/// Look-ups take the word that names the entry, and throw TemplateError with its place when there is none.
class Theme {
public:
    /// Throws TemplateError.
    explicit Theme(const std::vector<Line>& lines);

    Color ColorOf(const Word& name) const;
    /// A number stands for itself only in the kit's own files.
    float SizeOf(const Word& name) const;
    /// The same; "-tight" goes the other way.
    float GapOf(const Word& name) const;
    /// A number, a size or a gap.
    float NumberOf(const Word& word) const;
    std::shared_ptr<Sprite> SkinOf(const Word& name) const;
    bool HasSkin(const std::string& name) const { return _skins.contains(name); }
    /// The path of the theme's icon of this name, or else of the symbol. A path stands for itself.
    std::string IconPath(const Word& name) const;
    /// Settings of a text's fields.
    const std::vector<Word>& StyleOf(const Word& name) const;

private:
    void Add(const Line& line);
    Color ReadColor(const Word& word) const;
    std::shared_ptr<Sprite> ReadSkin(const std::vector<Word>& settings) const;

    std::map<std::string, Color> _colors;
    std::map<std::string, float> _sizes, _gaps;
    std::map<std::string, std::shared_ptr<Sprite>> _skins;
    std::map<std::string, std::string> _icons;
    std::map<std::string, std::vector<Word>> _styles;
};

}  // namespace Engine::Kit
