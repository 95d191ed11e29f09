/*
 * Turns a line of a model's text into a checked Statement. Two tables say what each line and each
 * option may hold; FormOf finds the line's entry, and ClauseReader then walks once through the
 * words. The line's own clause comes first, then its options, then its components. Whatever breaks
 * a table's rule is reported with the line's source, so code that uses a Statement can rely on the
 * counts and ranges given in the tables.
 */
#include "engine/models/Statement.h"

#include <algorithm>
#include <span>

namespace Engine::Models {

namespace {

/// No number of a model is larger, so nothing that is made from them overflows.
constexpr float LargestNumber = 100'000;
constexpr std::size_t Many = 1000;

// How many numbers or paints may stand in a clause. {3} means exactly three, as `most` follows
// `least`; {1, 3, 2} means one or three; {7, 201, 2} means a height and three to a hundred pairs;
// {} means none.
struct Amount {
    std::size_t least = 0, most = least, step = 1;

    // The first test keeps the subtraction from wrapping below 0.
    bool Allows(std::size_t count) const { return count >= least && count <= most && (count - least) % step == 0; }
};

/// What follows a keyword.
struct Form {
    std::string_view keyword;
    std::string_view usage;  ///< for messages
    Amount numbers = {}, paints = {};
    bool isNamed = false;
    /// The first number must lie between these, if they differ.
    float lowest = 0, highest = 0;
};

struct LineForm {
    Form form;
    Statement::Kind kind;
    // Separated by single spaces, as ListsWord expects. Each word needs an entry in OptionForms to
    // be recognised.
    std::string_view options = {};  ///< besides those of placing
};

constexpr std::string_view PlacingOptions = "at turn tilt roll scale mirror repeat ring name material closeup";

using enum Statement::Kind;
constexpr LineForm LineForms[] = {
    {{"box", "width height depth colour", {3}, {1}}, Box, "top lean cap rim stripe windows round"},
    {{"cyl", "radius height colour", {2}, {1}}, Cylinder, "top lean cap rim stripe windows sides"},
    {{"outline", "height, x z of three or more corners, colour", {7, 201, 2}, {1}},
     Outline,
     "top lean cap rim stripe windows"},
    {{"lathe", "radius and height of two or more rings, colour", {4, 200, 2}, {1}}, Lathe, "cap sides"},
    {{"ball", "radius colour", {1}, {1}}, Ball, "rough fine seed"},
    {{"roof", "width height depth colour", {3}, {1}}, Roof, "cap sides"},
    {{"beam", "thickness, x y z of both ends, colour", {7}, {1}}, Beam, "sides"},
    {{"hull", "length width height colour", {3}, {1}}, Hull, "cap stripe"},
    {{"island", "x z radius of each disc", {3, 192, 3}}, Island, "hills basins depth seed cell"},
    {{"use", "model", {}, {}, true}, Use, "paint"},
    {{"scatter", "model, attempts from 1 to 100000", {1}, {}, true, 1, LargestNumber},
     Scatter,
     "paint heights clump seed"},
    {{"slot", "name", {}, {}, true}, Slot},
    {{"repaint", "colour, the colour in its place", {}, {2}}, Repaint},
    {{"size", "factor above 0", {1}, {}, false, 0.0001f, LargestNumber}, Size},
    {{"material", "path", {}, {}, true}, Material},
    {{"levels", "one to three fractions of the view's height", {1, 3}}, Levels},
    {{"closeup", "nothing"}, Closeup},
    {{"root", "components"}, Root},
    {{"pieces", "components"}, Pieces},
};

// An entry with a range must ask for at least one number, because Fits looks at the first. The
// same holds for LineForms.
constexpr Form OptionForms[] = {
    {"at", "x y z", {3}},
    {"turn", "degrees", {1}},
    {"tilt", "degrees", {1}},
    {"roll", "degrees", {1}},
    {"scale", "one factor or three", {1, 3, 2}},
    {"mirror", "nothing"},
    {"repeat", "count from 1 to 1000, x y z of a step", {4}, {}, false, 1, Many},
    {"ring", "count from 1 to 360", {1}, {}, false, 1, 360},
    {"name", "name", {}, {}, true},
    {"material", "path", {}, {}, true},
    {"closeup", "nothing"},
    {"top", "one factor or two", {1, 2}},
    {"lean", "distance", {1}},
    {"cap", "colour", {}, {1}},
    {"rim", "width", {1}},
    {"stripe", "colour, pairs of fractions of the height", {0, 32, 2}, {1}},
    {"windows", "rows from 1 to 30, spacing", {1, 2}, {}, false, 1, 30},
    {"round", "distance", {1}},
    {"sides", "count from 2 to 64", {1}, {}, false, 2, 64},
    {"rough", "fraction", {1}},
    {"fine", "0 to 3", {1}, {}, false, 0, 3},
    {"depth", "number above 0", {1}, {}, false, 0.0001f, LargestNumber},
    {"seed", "number", {1}},
    {"hills", "x z radius height of each", {4, 256, 4}},
    {"basins", "x z width depth of each", {4, 256, 4}},
    {"cell", "size of at least 0.1", {1}, {}, false, 0.1f, LargestNumber},
    {"paint", "colours", {}, {1, Many}},
    {"heights", "lowest highest", {2}},
    {"clump", "fraction", {1}},
};

// Compares whole words, so a part of a listed word doesn't match.
bool ListsWord(std::string_view list, std::string_view word) {
    while (!list.empty()) {
        const std::size_t end = std::min(list.find(' '), list.size());
        if (list.substr(0, end) == word) return true;
        list.remove_prefix(std::min(end + 1, list.size()));
    }
    return false;
}

// Keeps a view of the words not yet read and shortens it from the front. It refers to the line,
// its form and the palette, so all three must outlive it.
class ClauseReader {
public:
    ClauseReader(const Kit::Line& line, const LineForm& form, const Palette& palette)
        : _source(line.source), _words(line.words), _line(form), _palette(palette) {}

    /// Components end the clauses.
    bool HasWord() const { return !_words.empty() && _words[0].kind != Kit::Word::Kind::Class; }
    std::span<const Kit::Word> Rest() const { return _words; }

    Clause Read(const Form& form) {
        Clause clause;
        clause.keyword = form.keyword;
        // The name is taken before options are looked for, so it may be the same as an option's
        // keyword.
        if (form.isNamed && HasWord()) clause.name = Take().value;
        // Stops at the end, at a component or at an option that this line offers. Options are
        // tested before paints, so a paint with the name of an offered option can't be used on
        // such a line.
        for (; HasWord() && !NextOption(); Take()) {
            const Kit::Word& word = _words[0];
            if (word.kind != Kit::Word::Kind::Bare) _source.Fail("settings and texts follow a +Class");
            if (const auto number = word.Number()) {
                if (std::abs(*number) > LargestNumber) _source.Fail(word.value + " is too large");
                clause.numbers.push_back(float(*number));
            } else if (const auto paint = _palette.Find(word.value)) {
                clause.paints.push_back(*paint);
            } else {
                // An option that this kind of line doesn't offer ends up here too, such as "rough"
                // on a box.
                _source.FailUnknown("unknown word", word.value, KnownWords());
            }
        }
        if (!Fits(clause, form)) _source.Fail("\"" + std::string(form.keyword) + "\" takes " + std::string(form.usage));
        return clause;
    }

    // Needs an option as the next word. After Read this holds whenever HasWord does, since Read
    // stops at nothing else.
    Clause ReadOption() {
        const Form& form = *NextOption();
        Take();
        return Read(form);
    }

private:
    static bool Fits(const Clause& clause, const Form& form) {
        // The first comparison asks for a name exactly where the form has one. The counts are
        // tested before the range, which reads the first number.
        return form.isNamed != clause.name.empty() && form.numbers.Allows(clause.numbers.size()) &&
               form.paints.Allows(clause.paints.size()) &&
               (form.lowest == form.highest || (clause.numbers[0] >= form.lowest && clause.numbers[0] <= form.highest));
    }

    // Moves the view on and returns the word that was first, so at least one must be left.
    const Kit::Word& Take() { return std::exchange(_words, _words.subspan(1))[0]; }

    bool Offers(std::string_view option) const {
        // Depends on the order of Kind: those up to Slot can be placed, and a kind added among
        // them gets the placing options as well.
        return ListsWord(_line.options, option) || (_line.kind <= Slot && ListsWord(PlacingOptions, option));
    }

    // Null when the word is no option or the line doesn't offer it. It reads the first word, so
    // HasWord comes before it.
    const Form* NextOption() const {
        const auto form = std::ranges::find(OptionForms, _words[0].value, &Form::keyword);
        return form != std::end(OptionForms) && Offers(form->keyword) ? form : nullptr;
    }

    std::vector<std::string> KnownWords() const {
        std::vector<std::string> known;
        for (const Form& form : OptionForms)
            if (Offers(form.keyword)) known.emplace_back(form.keyword);
        for (const Paint& paint : _palette.Paints()) known.push_back(paint.name);
        return known;
    }

    const Kit::Source& _source;
    std::span<const Kit::Word> _words;
    const LineForm& _line;
    const Palette& _palette;
};

const LineForm& FormOf(const Kit::Line& line) {
    // Gathers the keywords passed over, so that a failure can list them all.
    std::vector<std::string> known;
    for (const LineForm& candidate : LineForms) {
        if (candidate.form.keyword == line.head) return candidate;
        known.emplace_back(candidate.form.keyword);
    }
    line.source.FailUnknown("unknown word", line.head, known);
}

}  // namespace

Statement::Statement(const Kit::Line& line, const Palette& palette) : source(line.source) {
    const LineForm& form = FormOf(line);
    kind = form.kind;
    ClauseReader reader(line, form, palette);
    // Fills in only the part that is a Clause and leaves the source and the kind as they are.
    static_cast<Clause&>(*this) = reader.Read(form.form);
    while (reader.HasWord()) {
        Clause option = reader.ReadOption();
        if (Option(option.keyword)) source.Fail("\"" + std::string(option.keyword) + "\" stands twice");
        options.push_back(std::move(option));
    }
    components.assign(reader.Rest().begin(), reader.Rest().end());
    // Slots, roots and pieces count as objects without the "name" option. A line of kind Material
    // isn't caught below, because its path belongs to its own clause and not to an option.
    const bool isObject = Option("name") || kind == Kind::Slot || kind == Kind::Root || kind == Kind::Pieces;
    if (!isObject && (!components.empty() || Option("material")))
        source.Fail("only a line with a name takes components or a material");
}

// The pointer leads into `options`, so it holds only until that list changes.
const Clause* Statement::Option(std::string_view option) const {
    const auto found = std::ranges::find(options, option, &Clause::keyword);
    return found == options.end() ? nullptr : &*found;
}

// Also falls back when the option is there but has fewer numbers: with "top 0.5", index 0 gives
// 0.5 and index 1 gives `otherwise`.
float Statement::Number(std::string_view option, float otherwise, std::size_t index) const {
    const Clause* const clause = Option(option);
    return clause && index < clause->numbers.size() ? clause->numbers[index] : otherwise;
}

// Without the option the line's own first paint is used. One of the two must exist, so ask only
// for options that require a paint, such as "cap", on lines that have a colour.
PaintId Statement::PaintOf(std::string_view option) const {
    const Clause* const clause = Option(option);
    return (clause ? clause->paints : paints).front();
}

// Searches from the end, so that a later line overrides an earlier one of the same kind. Null when
// there is none.
const Statement* Model::Last(Statement::Kind kind) const {
    const auto found = std::ranges::find(statements.rbegin(), statements.rend(), kind, &Statement::kind);
    return found == statements.rend() ? nullptr : *found;
}

}  // namespace Engine::Models
