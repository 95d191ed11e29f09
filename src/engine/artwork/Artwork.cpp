/*
 * Finds or makes a sprite for a path that names a glyph, a shape or an icon, and keeps it for the
 * next call. Find takes the folder from the path, has the two text files read when it first needs
 * them, and wraps the drawing from the sketchbook or the icon list in a DrawingSprite. A name
 * without a drawing goes to Missing, which logs it once and gives a magenta square.
 */
#include "engine/artwork/Artwork.h"

#include <fnmatch.h>

#include "engine/assets/AssetNames.h"
#include "engine/assets/Assets.h"
#include "engine/assets/TextAsset.h"
#include "engine/loop/Runtime.h"

namespace Engine {

namespace {

constexpr Vector2 GlyphSize{24, 24};

class MissingSprite final : public DrawingSprite {
public:
    MissingSprite() : DrawingSprite(MagentaSquare(), GlyphSize) {}

private:
    static Drawing MagentaSquare() {
        return {.layers = {{.corners = {{-50, -50}, {-50, 50}, {50, 50}, {50, -50}}, .color = {Color{1, 0, 1, 1}}}}};
    }
};

/// Takes the text up to a separator, or all of it, from the front.
std::string_view TakeUntil(std::string_view& text, char separator) {
    // Without a separator the whole text is taken, and the min below keeps the cut from running
    // past its end. From "a;b" it takes "a" and leaves "b".
    const std::string_view taken = text.substr(0, text.find(separator));
    text.remove_prefix(std::min(taken.size() + 1, text.size()));
    return taken;
}

[[maybe_unused]] const bool paintsSprites = AssetReaders::AddStandIn<Sprite>(
    [](std::string_view path) -> std::shared_ptr<Asset> { return Service<Artwork>().Find(path); });

}  // namespace

Artwork::Artwork(Runtime& runtime) : _runtime(runtime), _sketchbook(runtime.Service<Fonts>()) {}

std::shared_ptr<Sprite> Artwork::Find(std::string_view path) {
    path = WithoutExtension(path);
    if (const auto known = _sprites.find(path); known != _sprites.end()) return known->second;

    std::string_view name = path;
    const std::string_view folder = TakeUntil(name, '/');
    const bool isGlyph = folder == "Symbols" || folder == "Emoji";
    // Must come before _iconFolder is tested, which is empty until Icons.txt has been read. Glyphs
    // come from the fonts and need no files.
    if (!isGlyph) ReadFiles();
    std::optional<Drawing> drawing;
    if (isGlyph) {
        drawing = folder == "Emoji" ? _sketchbook.Emoji(name) : _sketchbook.Symbol(name);
    } else if (folder == "Shapes") {
        if (const Drawing* shape = _sketchbook.Shape(name)) drawing = *shape;
    } else if (!_iconFolder.empty() && path.starts_with(_iconFolder)) {
        drawing = IconFor(std::string(path.substr(_iconFolder.size())));
    } else {
        return nullptr;
    }
    if (!drawing) return Missing(std::string(path));

    // Read before the drawing is moved away. A shape with the corners -20,0 and 40,16 wishes for
    // 60 by 16.
    const Vector2 size = isGlyph ? GlyphSize : drawing->bounds.size;
    const auto sprite = std::make_shared<DrawingSprite>(std::move(*drawing), size);
    sprite->name = FileNameOf(path);
    _sprites.emplace(path, sprite);
    return sprite;
}

const std::shared_ptr<PaintedSprite>& Artwork::Missing(const std::string& name) {
    std::shared_ptr<PaintedSprite>& sprite = _missing[name];
    if (sprite) return sprite;
    _runtime.GetLog().Write(LogLevel::Error, "There is no picture \"" + name + "\"");
    sprite = std::make_shared<MissingSprite>();
    sprite->name = FileNameOf(name);
    return sprite;
}

bool Artwork::IsMissing(const Sprite& sprite) {
    return dynamic_cast<const MissingSprite*>(&sprite) ||
           (!sprite.texture && !dynamic_cast<const PaintedSprite*>(&sprite));
}

std::optional<Drawing> Artwork::IconFor(const std::string& name) const {
    std::optional<Drawing> drawing;
    for (const Icon& icon : _icons) {
        // A plain pattern counts only while nothing is found, so the first match wins; one that
        // adds counts only after that. With ship*, +*_big and ship_big in this order, the name
        // ship_big gets the layers of the first two.
        if (icon.adds != drawing.has_value() || fnmatch(icon.pattern.c_str(), name.c_str(), 0) != 0) continue;
        if (icon.adds)
            drawing->layers.insert(drawing->layers.end(), icon.drawing.layers.begin(), icon.drawing.layers.end());
        else
            drawing = icon.drawing;
    }
    return drawing;
}

void Artwork::ReadFiles() {
    if (std::exchange(_hasRead, true)) return;
    // Shapes come first, because the lines for icons refer to them.
    ReadLines("Artwork/Shapes.txt", [this](std::string_view line) { _sketchbook.Read(Sketchbook::Split(line)); });
    ReadLines("Artwork/Icons.txt", [this](std::string_view line) { ReadIcon(line); });
}

void Artwork::ReadLines(const std::string& path, const std::function<void(std::string_view line)>& read) {
    const auto file = _runtime.Service<Assets>().LoadNow<TextAsset>(path);
    if (!file) return;
    std::string_view text = file->Text();
    for (int number = 1; !text.empty(); ++number) {
        std::string_view line = TakeUntil(text, '\n');
        line = line.substr(0, line.find("//"));
        try {
            // Blank lines are skipped, since the readers look at the first word, but they still
            // count for the number in the log. A broken line is caught here, so the next ones are
            // still read.
            if (!Sketchbook::Split(line).empty()) read(line);
        } catch (const BrokenSketch& error) {
            _runtime.GetLog().Write(LogLevel::Error, path + ":" + std::to_string(number) + ": " + error.what());
        }
    }
}

void Artwork::ReadIcon(std::string_view line) {
    const std::vector<std::string_view> words = Sketchbook::Split(line);
    if (words.size() < 2) throw BrokenSketch("a pattern needs something to show");
    if (words[0] == "folder") {
        _iconFolder = words[1];
        return;
    }
    const bool adds = words[0].starts_with('+');
    Icon icon{std::string(words[0].substr(adds ? 1 : 0)), adds, {}};
    // The words are views into the line, so the distance between the pointers is the length to
    // cut: 7 for "+ship* anchor".
    line.remove_prefix(std::size_t(words[1].data() - line.data()));
    while (!line.empty()) {
        const std::vector<std::string_view> item = Sketchbook::Split(TakeUntil(line, ';'));
        if (item.empty()) continue;
        // A shape that stands alone and first lends the icon its bounds; otherwise the icon keeps
        // IconBounds.
        if (const Drawing* shape = _sketchbook.Shape(item[0]); shape && item.size() == 1 && icon.drawing.layers.empty())
            icon.drawing.bounds = shape->bounds;
        _sketchbook.Draw(item, icon.drawing);
    }
    _icons.push_back(std::move(icon));
}

}  // namespace Engine
