/*
 * Reads the lines of a theme into one map per kind of entry and looks names up in them for the
 * rest of the kit. Lines are added in order, and a skin or colour may refer to a colour by name,
 * so that colour must come earlier. Lookups that find nothing mostly fail at the source of the
 * word that asked, with the known names.
 */
#include "engine/kit/Theme.h"

#include "engine/artwork/Skin.h"
#include "engine/maths/ColorText.h"

namespace Engine::Kit {

namespace {

template <class Entry>
const Entry& ThemeEntry(const std::map<std::string, Entry>& entries, const Word& name, const std::string& kind) {
    const auto found = entries.find(name.value);
    if (found == entries.end()) name.source.FailUnknown("the theme has no " + kind, name.value, KeysOf(entries));
    return found->second;
}

float ThemeLength(const std::map<std::string, float>& entries, const Word& name, const std::string& kind) {
    const std::optional<double> number = name.Number();
    if (!number) return ThemeEntry(entries, name, kind);
    // Plain numbers are accepted only from sources under "Kit/"; elsewhere they fail with a hint.
    // For 13 with entries of 12 and 16, the nearest is 12.
    if (name.source.file->starts_with("Kit/")) return float(*number);
    const auto nearest =
        std::ranges::min_element(entries, {}, [&](auto& one) { return std::abs(one.second - *number); });
    // With no entries the nearest is the end iterator, so it is read only after the check for
    // empty.
    name.source.Fail("a " + kind + " goes by its name in the theme, not by a number" +
                     (entries.empty() ? "" : "; the nearest is \"" + nearest->first + "\""));
}

float PlainNumber(const Word& word) {
    const std::optional<double> number = word.Number();
    if (!number) word.source.Fail("\"" + word.value + "\" is no number");
    return float(*number);
}

}  // namespace

Theme::Theme(const std::vector<Line>& lines) {
    for (const Line& line : lines) Add(line);
}

void Theme::Add(const Line& line) {
    if (line.words.size() < 2 || line.words[0].kind != Word::Kind::Bare || !line.children.empty())
        line.source.Fail("an entry of the theme is one line with its kind, its name and what it is");
    const std::string& name = line.words[0].value;
    const std::vector<Word> words(line.words.begin() + 1, line.words.end());
    // Names are unique within a kind only: a size and a gap may share one, but a second gap of
    // that name fails.
    const auto add = [&](auto& entries, auto entry) {
        if (!entries.emplace(name, std::move(entry)).second) line.source.Fail("\"" + name + "\" is there twice");
    };
    if (line.head == "Color")
        add(_colors, ReadColor(words[0]));
    else if (line.head == "Size")
        add(_sizes, PlainNumber(words[0]));
    else if (line.head == "Gap")
        add(_gaps, PlainNumber(words[0]));
    else if (line.head == "Skin")
        add(_skins, ReadSkin(words));
    else if (line.head == "Icon")
        add(_icons, words[0].value);
    else if (line.head == "Style")
        add(_styles, words);
    else
        line.source.FailUnknown("a theme has no", line.head, {"Color", "Size", "Gap", "Skin", "Icon", "Style"});
}

Color Theme::ReadColor(const Word& word) const {
    const std::optional<Color> color = ParseColor(word.value);
    // Text that parses as a colour wins over an entry of the same name.
    return color ? *color : ColorOf(word);
}

std::shared_ptr<Sprite> Theme::ReadSkin(const std::vector<Word>& settings) const {
    Skin skin;
    // The maps point into the local skin, so each setting is written straight into it before the
    // sprite is made from it.
    const std::map<std::string, Gradient*> gradients{{"fill", &skin.fill}, {"edge", &skin.edge}};
    const std::map<std::string, float*> lengths{
        {"line", &skin.line}, {"radius", &skin.radius}, {"cut", &skin.cut}, {"shadow", &skin.shadow}};
    for (const Word& word : settings) {
        if (const auto gradient = gradients.find(word.key); gradient != gradients.end()) {
            // One colour is both front and back and gives an even gradient.
            const std::vector<Word> colors = word.Items();
            *gradient->second = {ReadColor(colors.front()), ReadColor(colors.back())};
        } else if (const auto length = lengths.find(word.key); length != lengths.end()) {
            *length->second = PlainNumber(word);
        } else if (word.kind == Word::Kind::Bare && word.value == "across") {
            skin.across = true;
        } else {
            word.source.FailUnknown("a skin has no", word.key.empty() ? word.value : word.key,
                                    {"fill", "edge", "line", "radius", "cut", "shadow", "across"});
        }
    }
    return std::make_shared<SkinSprite>(skin);
}

Color Theme::ColorOf(const Word& name) const {
    return ThemeEntry(_colors, name, "colour");
}

float Theme::SizeOf(const Word& name) const {
    return ThemeLength(_sizes, name, "size");
}

float Theme::GapOf(const Word& name) const {
    // The minus is stripped and the rest looked up again, so "-normal" gives -8 where "normal" is
    // 8. Keeping the word's source lets a failure still point at the user's line.
    return name.value.starts_with('-') ? -GapOf(name.With(name.value.substr(1))) : ThemeLength(_gaps, name, "gap");
}

float Theme::NumberOf(const Word& word) const {
    // Numbers pass here from any source, unlike in SizeOf and GapOf. A name that is both a gap and
    // a size is read as the gap.
    if (const std::optional<double> number = word.Number()) return float(*number);
    return _gaps.contains(word.value) ? GapOf(word) : SizeOf(word);
}

std::shared_ptr<Sprite> Theme::SkinOf(const Word& name) const {
    return ThemeEntry(_skins, name, "skin");
}

std::string Theme::IconPath(const Word& name) const {
    // An unlisted name does not fail: "close" becomes "Symbols/close", while a name with a slash
    // is taken as the path itself.
    if (const auto found = _icons.find(name.value); found != _icons.end()) return found->second;
    return name.value.find('/') == std::string::npos ? "Symbols/" + name.value : name.value;
}

const std::vector<Word>& Theme::StyleOf(const Word& name) const {
    return ThemeEntry(_styles, name, "text style");
}

}  // namespace Engine::Kit
