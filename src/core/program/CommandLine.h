#pragma once

#include <filesystem>
#include <functional>
#include <limits>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace Core {

/// Which whole numbers an option takes.
struct NumberRange {
    int least = 0, most = std::numeric_limits<int>::max();
};

/// The words with which a program is started: each option or name is one line, which also explains it. What its place
/// holds before is the default.
///
///     int main(int count, char** words) {
///         int port = 7000;
///         Core::CommandLine line("A server on this machine for the client to play against.");
///         line.Add("--port number", &port, "where it listens; 0 takes any free one", {0, 0xffff});
///         return line.Run(count, words, [&] { return Serve(port); });
///     }
class CommandLine {
public:
    using Place =
        std::variant<bool*, int*, std::optional<int>*, std::string*, std::filesystem::path*, std::vector<std::string>*>;

    /// The help begins with the purpose, one sentence, and ends with the notes.
    explicit CommandLine(std::string purpose, std::string notes = {})
        : _purpose(std::move(purpose)), _notes(std::move(notes)) {}

    /// Written as it is used: "--text" for a bool, "--port number", or without an option "<must be there>" and
    /// "[may be there]", in their order; a list takes all that are left. The value of "--log [name]" may be missing at
    /// the end.
    void Add(std::string form, Place place, std::string meaning, NumberRange range = {});

    /// Calls the program and answers its exit status. That is 0 after --help, and 2 when the words are not understood,
    /// the program throws, or what was printed could not be written; each is told in one line.
    int Run(int count, char** words, const std::function<int()>& program);

private:
    struct Entry {
        std::string form, name;  ///< no name without an option
        Place place;
        std::string meaning;
        NumberRange range;
    };

    int RunProgram(int count, char** words, const std::function<int()>& program);
    /// Throws std::invalid_argument.
    void Read(std::span<char*> words);
    static void Take(const Entry& entry, const std::string& word);
    void PrintHelp(const std::string& program) const;

    const std::string _purpose, _notes;
    std::vector<Entry> _entries;
};

}  // namespace Core
