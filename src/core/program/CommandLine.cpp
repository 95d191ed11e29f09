#include "core/program/CommandLine.h"

#include <cstdio>

#include "core/text/ParseInteger.h"
#include "core/types/Format.h"
#include "engine/ui/Utf8.h"

namespace Core {

namespace {

std::string DefaultOf(const CommandLine::Place& place) {
    if (const auto* const number = std::get_if<int*>(&place)) return std::to_string(**number);
    if (const auto* const text = std::get_if<std::string*>(&place)) return **text;
    if (const auto* const path = std::get_if<std::filesystem::path*>(&place)) return (*path)->string();
    return {};
}

std::string NameOf(char** words) {
    return std::filesystem::path(words[0]).filename();
}

std::string TextOf(NumberRange range) {
    using Limits = std::numeric_limits<int>;
    if (range.most < Limits::max()) return Format(" from {0} to {1}", range.least, range.most);
    return range.least > Limits::min() ? Format(" from {0} up", range.least) : "";
}

}  // namespace

void CommandLine::Add(std::string form, Place place, std::string meaning, NumberRange range) {
    const std::string name = form.starts_with('-') ? form.substr(0, form.find(' ')) : "";
    _entries.push_back({std::move(form), name, place, std::move(meaning), range});
}

int CommandLine::Run(int count, char** words, const std::function<int()>& program) {
    const int status = RunProgram(count, words, program);
    if (std::fflush(stdout) == 0 && !std::ferror(stdout)) return status;
    std::fprintf(stderr, "%s: its output could not be written\n", NameOf(words).c_str());
    return 2;
}

int CommandLine::RunProgram(int count, char** words, const std::function<int()>& program) {
    const std::string name = NameOf(words);
    const std::span<char*> rest(words + 1, words + count);
    for (const std::string_view word : rest)
        if (word == "--help" || word == "-h") return PrintHelp(name), 0;
    try {
        Read(rest);
    } catch (const std::invalid_argument& mistake) {
        std::fprintf(stderr, "%s: %s; %s --help tells what it takes\n", name.c_str(), mistake.what(), words[0]);
        return 2;
    }
    try {
        return program();
    } catch (const std::exception& error) {
        std::fflush(stdout);
        std::fprintf(stderr, "%s: %s\n", name.c_str(), Engine::Printable(error.what()).c_str());
        return 2;
    }
}

void CommandLine::Read(std::span<char*> words) {
    auto next = _entries.begin();  // of those without an option
    const auto skipOptions = [&] {
        next = std::find_if(next, _entries.end(), [](auto& one) { return one.name.empty(); });
    };
    skipOptions();
    for (std::size_t i = 0; i < words.size(); ++i) {
        const std::string word = words[i];
        if (word.starts_with('-')) {
            const auto option = std::ranges::find(_entries, word, &Entry::name);
            if (option == _entries.end()) throw std::invalid_argument("there is no option " + word);
            if (bool* const* const isGiven = std::get_if<bool*>(&option->place)) {
                **isGiven = true;
            } else if (i + 1 < words.size()) {
                Take(*option, words[++i]);
            } else if (!option->form.ends_with(']')) {
                throw std::invalid_argument(option->form + " lacks its value");
            }
            continue;
        }
        if (next == _entries.end()) throw std::invalid_argument("\"" + word + "\" is too much");
        Take(*next, word);
        if (std::holds_alternative<std::vector<std::string>*>(next->place)) continue;
        ++next;
        skipOptions();
    }
    if (next != _entries.end() && next->form.starts_with('<')) throw std::invalid_argument(next->form + " is missing");
}

void CommandLine::Take(const Entry& entry, const std::string& word) {
    if (auto* const* const text = std::get_if<std::string*>(&entry.place)) {
        **text = word;
    } else if (auto* const* const path = std::get_if<std::filesystem::path*>(&entry.place)) {
        **path = word;
    } else if (auto* const* const list = std::get_if<std::vector<std::string>*>(&entry.place)) {
        (*list)->push_back(word);
    } else {
        const auto number = ParseInteger<int>(word);
        if (!number || *number < entry.range.least || *number > entry.range.most)
            throw std::invalid_argument(entry.form + " takes a whole number" + TextOf(entry.range) + ", not \"" + word +
                                        "\"");
        if (int* const* const place = std::get_if<int*>(&entry.place))
            **place = *number;
        else
            *std::get<std::optional<int>*>(entry.place) = number;
    }
}

void CommandLine::PrintHelp(const std::string& program) const {
    std::string usage = "Usage: " + program;
    std::size_t width = 0;
    for (const Entry& entry : _entries) {
        usage += " " + (entry.name.empty() ? entry.form : "[" + entry.form + "]");
        width = std::max(width, entry.form.size());
    }
    std::printf("%s\n%s\n%s", _purpose.c_str(), usage.c_str(), _entries.empty() ? "" : "\n");
    for (const Entry& entry : _entries) {
        const std::string value = DefaultOf(entry.place);
        std::printf("  %-*s  %s%s\n", int(width), entry.form.c_str(), entry.meaning.c_str(),
                    value.empty() ? "" : (" (" + value + ")").c_str());
    }
    if (!_notes.empty()) std::printf("\n%s\n", _notes.c_str());
}

}  // namespace Core
