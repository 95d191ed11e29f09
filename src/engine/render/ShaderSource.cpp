#include "engine/render/ShaderSource.h"

#include <fmt/format.h>

#include <charconv>
#include <iterator>
#include <sstream>

#include "engine/device/Files.h"

namespace Engine {

namespace {

/// A device tells the variants of a pass apart by one bit for each.
constexpr std::size_t MostKeywords = 32;

template <class Value>
using ShaderWords = std::initializer_list<std::pair<std::string_view, Value>>;

// Collects the names while it searches, so that a failure can list them: "blue" for cull gives
// "blue" is none of: back front off. Value must be named by the caller, as it cannot be deduced
// from a braced list.
template <class Value>
Value ChooseShaderWord(std::string_view word, ShaderWords<Value> choices) {
    std::string known;
    for (const auto& [name, value] : choices) {
        if (name == word) return value;
        known += fmt::format(" {}", name);
    }
    throw std::invalid_argument(fmt::format("\"{}\" is none of:{}", word, known));
}

// The number must fill the whole word: "3000x" is refused, and so is a value that does not fit the
// type.
template <class Number>
Number ReadShaderNumber(std::string_view word) {
    Number number{};
    const auto [end, error] = std::from_chars(word.begin(), word.end(), number);
    if (error != std::errc() || end != word.end())
        throw std::invalid_argument(fmt::format("\"{}\" is no number", word));
    return number;
}

// Splits at the first sign, so a value may be empty or hold further signs. The name is never
// empty, which TakePass relies on when it looks at its first letter.
std::pair<std::string, std::string> SplitShaderSetting(const std::string& word) {
    const std::size_t sign = word.find('=');
    if (sign == word.npos || sign == 0) throw std::invalid_argument(fmt::format("\"{}\" is no name=value", word));
    return {word.substr(0, sign), word.substr(sign + 1)};
}

/// The text names file and line.
class BrokenShaderFile : public std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Holds only references, so folder, shader and source must outlive it.
class ShaderFileReader {
public:
    ShaderFileReader(const std::filesystem::path& folder, Shader& shader, ShaderSource& source)
        : _folder(folder), _shader(shader), _source(source) {}

    void Read(const std::string& file) {
        // Names are compared as text. A file enters the list before its lines are read, so files
        // that include each other in a circle end here too.
        if (std::ranges::find(_source.files, file) != _source.files.end()) return;
        std::istringstream text(ReadFile(_folder / file));
        _source.files.push_back(file);
        const std::size_t number = _source.files.size();
        _source.code += fmt::format("#line 1 {}\n", number);
        int count = 0;
        for (std::string line; std::getline(text, line);) {
            ++count;
            try {
                _source.code += TakeOwnLine(line) ? fmt::format("#line {} {}", count + 1, number) : line;
                _source.code += '\n';
            } catch (const BrokenShaderFile&) {
                // This error already names the place in the included file, so the including line
                // must not be put before it.
                throw;
            } catch (const std::exception& error) {
                throw BrokenShaderFile(fmt::format("{}:{}: {}", file, count, error.what()));
            }
        }
    }

private:
    using Words = std::span<const std::string>;

    bool TakeOwnLine(const std::string& line) {
        std::istringstream text(line.substr(0, line.find("//")));
        const std::vector<std::string> words(std::istream_iterator<std::string>(text), {});
        if (words.empty() || (words[0] != "#include" && words[0] != "#pragma")) return false;
        if (words[0] == "#include") {
            // A length of at least 3 rules out empty quotes and a single quote sign that would
            // count as both ends.
            if (words.size() != 2 || words[1].size() < 3 || words[1].front() != '"' || words[1].back() != '"')
                throw std::invalid_argument("a file name in quotes must follow");
            Read(words[1].substr(1, words[1].size() - 2));
            return true;
        }
        // Leaves at least one word after the kind of line, so the Take methods may use words[0]
        // unchecked.
        if (words.size() < 3) throw std::invalid_argument("the line is not complete");
        using Take = void (ShaderFileReader::*)(Words);
        const Take take = ChooseShaderWord<Take>(words[1], {{"queue", &ShaderFileReader::TakeQueue},
                                                            {"default", &ShaderFileReader::TakeDefault},
                                                            {"tag", &ShaderFileReader::TakeTags},
                                                            {"keywords", &ShaderFileReader::TakeKeywords},
                                                            {"pass", &ShaderFileReader::TakePass}});
        (this->*take)(Words(words).subspan(2));
        return true;
    }

    void TakeQueue(Words words) {
        // The first character decides: a digit must begin a whole number, anything else must be
        // one of the names.
        _shader.queue = std::isdigit(static_cast<unsigned char>(words[0][0]))
                            ? ReadShaderNumber<int>(words[0])
                            : ChooseShaderWord<int>(words[0], {{"Background", Shader::Background},
                                                               {"Opaque", Shader::Opaque},
                                                               {"CutOut", Shader::CutOut},
                                                               {"Transparent", Shader::Transparent}});
    }

    void TakeDefault(Words words) {
        // The place counts from the setting's name, which is word 0.
        const auto number = [&](std::size_t place) { return ReadShaderNumber<float>(words[place]); };
        if (words.size() == 2)
            _shader.defaults.Set(words[0], number(1));
        else if (words.size() == 5)
            _shader.defaults.Set(words[0], Vector4{number(1), number(2), number(3), number(4)});
        else
            throw std::invalid_argument("a default has one number or four");
    }

    void TakeTags(Words words) {
        // insert keeps what is there, so of two values for one tag the first counts.
        for (const std::string& word : words) _source.tags.insert(SplitShaderSetting(word));
    }

    void TakeKeywords(Words words) {
        _source.keywords.insert(_source.keywords.end(), words.begin(), words.end());
        // Counts over all keyword lines, included files among them; a keyword that is named twice
        // counts twice.
        if (_source.keywords.size() > MostKeywords)
            throw std::invalid_argument(fmt::format("more than {} keywords", MostKeywords));
    }

    void TakePass(Words words) {
        // The reference stays valid because no other pass is added while this line is read.
        ShaderPass& pass = _source.passes.emplace_back(ShaderPass{.name = words[0]});
        for (const std::string& word : words.subspan(1)) {
            const auto [name, value] = SplitShaderSetting(word);
            using Blend = ShaderPass::Blend;
            using Depth = ShaderPass::Depth;
            using Cull = ShaderPass::Cull;
            // Settings are in lower case, and a repeated one replaces the earlier value. Of a
            // repeated tag the first value stays.
            if (name == "blend")
                pass.blend = ChooseShaderWord<Blend>(value, {{"off", Blend::Off},
                                                             {"alpha", Blend::Alpha},
                                                             {"premultiplied", Blend::Premultiplied},
                                                             {"add", Blend::Add},
                                                             {"multiply", Blend::Multiply}});
            else if (name == "depth")
                pass.depth = ChooseShaderWord<Depth>(
                    value, {{"on", Depth::On}, {"test", Depth::Test}, {"write", Depth::Write}, {"off", Depth::Off}});
            else if (name == "cull")
                pass.cull =
                    ChooseShaderWord<Cull>(value, {{"back", Cull::Back}, {"front", Cull::Front}, {"off", Cull::Off}});
            else if (name == "color")
                pass.writesColor = ChooseShaderWord<bool>(value, {{"on", true}, {"off", false}});
            else if (std::isupper(static_cast<unsigned char>(name[0])))
                pass.tags.emplace(name, value);
            else
                throw std::invalid_argument(fmt::format("\"{}\" is none of: blend depth cull color", name));
        }
    }

    const std::filesystem::path& _folder;
    Shader& _shader;
    ShaderSource& _source;
};

}  // namespace

void ShaderSource::Read(const std::filesystem::path& folder, Shader& shader) {
    // Names also come from downloaded materials, and must not lead out of the folder.
    const std::filesystem::path file = std::filesystem::path(shader.name + ".glsl").lexically_normal();
    // Normalising moves any ".." that leads outside to the front: "Ocean/../../Key" becomes
    // "../Key.glsl", so the first part is enough to check. With an error code, a failed lookup
    // counts as no file and does not throw.
    std::error_code missing;
    if (file.is_absolute() || *file.begin() == ".." || !std::filesystem::is_regular_file(folder / file, missing))
        return;

    const auto source = std::make_shared<ShaderSource>();
    // Attached before reading, so a shader with a broken file still has a source that carries the
    // error.
    shader.source = source;
    try {
        ShaderFileReader(folder, shader, *source).Read(file.string());
    } catch (const std::exception& error) {
        source->error = error.what();
    }
    // Applies after an error too, so there is always a pass to draw.
    if (source->passes.empty()) source->passes.push_back({.name = "Main"});
    // insert does not overwrite, so a pass's own tag wins over the file's tag of the same name.
    for (ShaderPass& pass : source->passes) pass.tags.insert(source->tags.begin(), source->tags.end());
}

}  // namespace Engine
