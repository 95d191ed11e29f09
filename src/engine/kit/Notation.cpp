/*
 * Reads template text into a tree of lines and words. ReadLines asks a WordReader for the indent
 * and words of one line after another and hangs the line below the nearest one with less indent.
 * Every word carries its Source, through which later steps report faults, and Word's own methods
 * split and read values when a consumer needs that.
 */
#include "engine/kit/Notation.h"

#include <algorithm>
#include <charconv>

#include "engine/assets/AssetNames.h"
#include "engine/kit/NearestNames.h"
#include "engine/template/Template.h"

namespace Engine::Kit {

namespace {

/// Reads the words of a file, line by line.
class WordReader {
public:
    // The reader only views the text, which must outlive it. The file's name is shared with the
    // words, which may live longer.
    WordReader(std::string_view text, const std::string& file)
        : _text(text), _source{std::make_shared<const std::string>(file), 1} {}

    bool IsDone() const { return _text.empty(); }
    const Source& Here() const { return _source; }

    std::size_t TakeIndent() {
        const std::size_t indent = std::min(_text.find_first_not_of(' '), _text.size());
        _text.remove_prefix(indent);
        if (_text.starts_with('\t')) _source.Fail("lines are indented with spaces, not with tabs");
        return indent;
    }

    /// Nothing at the end of the line, behind which the reader stands then.
    std::optional<Word> TakeWord() {
        for (;;) {
            _text.remove_prefix(std::min(_text.find_first_not_of(" \t\r"), _text.size()));
            // A backslash joins lines only directly before the line break. SkipLine counts on, so
            // words after it name the line they really stand in.
            if (!_text.starts_with("\\\n") && !_text.starts_with("\\\r\n")) break;
            SkipLine();
        }
        // Checked only where a word would begin, so `//` in the middle of a word belongs to it.
        if (_text.empty() || _text.starts_with('\n') || _text.starts_with("//")) {
            SkipLine();
            return {};
        }
        Word word{.source = _source};
        if (_text.starts_with('"')) {
            word.kind = Word::Kind::Text;
        } else if (Skip('+')) {
            word.kind = Word::Kind::Class;
        } else {
            // Stops at "=", because it is not known yet whether this is a bare word or a key. If
            // "=" follows, what was taken becomes the key.
            word.value = TakeUntil(" \t\r\n=");
            if (!Skip('=')) return word;
            word.kind = Word::Kind::Setting;
            word.key = std::move(word.value);
        }
        // For a text this skips the opening quote that was merely looked at above.
        word.isQuoted = Skip('"');
        word.value = word.isQuoted ? TakeQuoted() : TakeUntil(" \t\r\n");
        return word;
    }

private:
    bool Skip(char letter) {
        if (!_text.starts_with(letter)) return false;
        _text.remove_prefix(1);
        return true;
    }

    void SkipLine() {
        TakeUntil("\n");
        if (Skip('\n')) ++_source.line;
    }

    std::string TakeUntil(std::string_view ends) {
        const std::string taken(_text.substr(0, _text.find_first_of(ends)));
        _text.remove_prefix(taken.size());
        return taken;
    }

    std::string TakeQuoted() {
        std::string text = TakeUntil("\"\\\n");
        while (Skip('\\')) {
            // Knows `\n`, `\"` and `\\`. Before another letter the backslash stays, so `\d`
            // remains `\d`.
            text += Skip('n') ? '\n' : Skip('"') ? '"' : (Skip('\\'), '\\');
            text += TakeUntil("\"\\\n");
        }
        // A raw line break ends the text too, so a forgotten quote fails in its own line.
        if (!Skip('"')) _source.Fail("the text \"" + text + "\" lacks its closing quote");
        return text;
    }

    std::string_view _text;
    Source _source;
};

}  // namespace

std::string Source::Text() const {
    return *file + ":" + std::to_string(line);
}

void Source::Fail(const std::string& fault) const {
    throw TemplateError(Text() + ": " + fault);
}

void Source::FailUnknown(const std::string& fault, std::string_view name, const std::vector<std::string>& known) const {
    Fail(fault + " \"" + std::string(name) + "\"" +
         (known.empty() ? "" : "; the nearest is \"" + NearestNames(name, known).front() + "\""));
}

std::vector<Word> Word::Items() const {
    if (isQuoted) return {*this};
    std::vector<Word> items;
    std::size_t start = 0;
    int depth = 0;
    // Runs one past the end to add the last item. "(0,0),(1,1)" gives two items, since the inner
    // commas are met at depth 1, and an empty value gives one empty item.
    for (std::size_t i = 0; i <= value.size(); ++i) {
        if (i < value.size()) depth += (value[i] == '(') - (value[i] == ')');
        if (i < value.size() && (value[i] != ',' || depth > 0)) continue;
        items.push_back(With(std::string_view(value).substr(start, i - start)));
        start = i + 1;
    }
    return items;
}

Word Word::With(std::string_view other) const {
    Word word = *this;
    word.value = other;
    return word;
}

std::optional<double> Word::Number() const {
    // A first digit at index 2 still allows a value such as "-.5".
    if (isQuoted || value.find_first_of("0123456789") > 2) return {};  // "inf" and "nan" are words
    double number = 0;
    const char* const end = value.data() + value.size();
    const auto read = std::from_chars(value.data(), end, number);
    // The whole value must be a number, so "12px" is none.
    return read.ec == std::errc() && read.ptr == end ? std::optional(number) : std::nullopt;
}

std::vector<Line> ReadLines(std::string_view text, const std::string& file) {
    struct Level {
        std::size_t indent;
        std::vector<Line>* lines;
    };
    std::vector<Line> outermost;
    // Pointers to the children stay valid: lines are added to the innermost level alone, and
    // deeper levels are gone before an outer vector grows.
    std::vector<Level> levels{{0, &outermost}};
    for (WordReader reader(text, file); !reader.IsDone();) {
        Line line{.source = reader.Here()};
        const std::size_t indent = reader.TakeIndent();
        const std::optional<Word> head = reader.TakeWord();
        // Empty lines and comments are dropped before their indent is compared, so they may stand
        // anywhere.
        if (!head) continue;
        if (head->kind != Word::Kind::Bare) line.source.Fail("a line begins with what it is, such as Row or Label");
        line.head = head->value;
        while (std::optional<Word> word = reader.TakeWord()) line.words.push_back(std::move(*word));

        if (indent > levels.back().indent && !levels.back().lines->empty())
            levels.push_back({indent, &levels.back().lines->back().children});
        while (indent < levels.back().indent) levels.pop_back();
        // After indents of 0 and 4, a 2 pops the 4 and then differs from 0. An indented first line
        // fails here as well, since there is no line to hang it below.
        if (indent != levels.back().indent) line.source.Fail("this line is indented unlike any line above it");
        levels.back().lines->push_back(std::move(line));
    }
    return outermost;
}

}  // namespace Engine::Kit
