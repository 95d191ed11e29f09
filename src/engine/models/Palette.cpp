/*
 * Reads the palette's text line by line into paints, each with a name, a colour and optional
 * settings. A paint's id is its place in that list, so ids follow the order of the file. The list
 * only grows while the text is read, which keeps ids already given out valid. Initialising the
 * constant `readsPalettes` registers the reader for .palette files.
 */
#include "engine/models/Palette.h"

#include "engine/assets/AssetReaders.h"
#include "engine/kit/Notation.h"
#include "engine/maths/ColorText.h"
#include "engine/template/Template.h"

namespace Engine::Models {

namespace {

void SetUpPaint(Paint& paint, const Kit::Word& word) {
    const std::optional<double> number = word.Number();
    if (word.Sets("gloss") && number)
        paint.color.a = float(*number);
    else if (word.Sets("glow") && number)
        paint.glow = float(*number);
    else if (word.Sets("tint") && (word.value == "team" || word.value == "quality"))
        paint.tint = word.value == "team" ? Paint::Tint::Team : Paint::Tint::Quality;
    else
        word.source.Fail("a colour takes gloss= and glow= with a number, and tint= with team or quality");
}

std::shared_ptr<Asset> ReadPalette(const AssetFile& file) {
    return std::make_shared<Palette>(file.content, std::string(file.path));
}

[[maybe_unused]] const bool readsPalettes = AssetReaders::Add<Palette>({".palette"}, &ReadPalette);

}  // namespace

Palette::Palette(std::string_view text, const std::string& file) {
    for (const Kit::Line& line : Kit::ReadLines(text, file)) {
        const std::optional<Color> color = line.words.empty() ? std::nullopt : ParseColor(line.words[0].value);
        // Reached both when the colour is left out and when its text can't be parsed.
        if (!color) line.source.Fail("a name is followed by its colour, such as #2f7fd0");
        if (Find(line.head)) line.source.Fail("\"" + line.head + "\" is there already");
        // Gloss starts at 0 whatever alpha the text of the colour holds, and a later gloss=
        // replaces it.
        Paint& paint = _paints.emplace_back(Paint{line.head, {color->r, color->g, color->b, 0}});
        for (std::size_t i = 1; i < line.words.size(); ++i) SetUpPaint(paint, line.words[i]);
    }
}

// The distance from the start is the id, so the third paint of the file has id 2.
std::optional<PaintId> Palette::Find(std::string_view paint) const {
    const auto found = std::ranges::find(_paints, paint, &Paint::name);
    return found == _paints.end() ? std::nullopt : std::optional(PaintId(found - _paints.begin()));
}

PaintId Palette::Get(std::string_view paint) const {
    if (const auto id = Find(paint)) return *id;
    throw TemplateError(std::string(Path) + ": the colour \"" + std::string(paint) + "\" is missing");
}

}  // namespace Engine::Models
