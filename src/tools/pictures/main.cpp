// Draws the scenery into PNG files.

#include <iomanip>
#include <iostream>

#include "engine/device/Folders.h"
#include "engine/device/Random.h"
#include "engine/loop/Runtime.h"
#include "tools/pictures/Album.h"

namespace {

namespace fs = std::filesystem;

struct Wishes {
    fs::path folder = "build/scenery";
    GameConfig::QuilityLevel level = GameConfig::QuilityLevel::Beautiful;
    std::vector<std::string> subjects;
};

void PrintUsage() {
    std::cerr << "pictures [--out folder] [--level 0..4] [chapter or file]...\n"
                 "Writes PNGs, by default of all chapters and into build/scenery. A file is a model or another\n"
                 "template of the content. The chapters:\n";
    for (const Album::Chapter& chapter : Album::Chapters())
        std::cerr << "  " << std::left << std::setw(9) << chapter.name << chapter.content << '\n';
}

std::optional<Wishes> ReadWishes(std::span<char*> words) {
    Wishes wishes;
    for (std::size_t i = 0; i < words.size(); ++i) {
        const std::string_view word = words[i], next = i + 1 < words.size() ? words[i + 1] : "";
        if (word == "--out" && !next.empty())
            wishes.folder = words[++i];
        else if (word == "--level" && next.size() == 1 && next >= "0" && next <= "4")
            wishes.level = GameConfig::QuilityLevel(words[++i][0] - '0');
        else if (word.starts_with('-'))
            return {};
        else
            wishes.subjects.emplace_back(word);
    }
    if (wishes.subjects.empty())
        for (const Album::Chapter& chapter : Album::Chapters()) wishes.subjects.emplace_back(chapter.name);
    return wishes;
}

/// Answers the number of errors and warnings that were logged.
int WriteAll(const Wishes& wishes) {
    int complaints = 0;
    Engine::Runtime runtime(Engine::Clock::Mode::Stepped);
    Engine::Folders& folders = runtime.Service<Engine::Folders>();
    folders.data = wishes.folder / "data";  // the player's settings stay as they are
    runtime.Service<Engine::Random>().Seed(1);
    runtime.GetLog().SetEcho(false);
    runtime.GetLog().AddListener([&complaints](Engine::LogLevel level, std::string_view text) {
        if (level == Engine::LogLevel::Info) return;
        std::cerr << text << '\n';
        ++complaints;
    });

    Album album(runtime, wishes.folder, wishes.level);
    for (const std::string& subject : wishes.subjects) {
        const auto chapter = std::ranges::find(Album::Chapters(), subject, &Album::Chapter::name);
        if (chapter != Album::Chapters().end())
            (album.*chapter->write)();
        else
            album.WriteTemplate(fs::exists(subject) ? fs::relative(subject, folders.content).string() : subject);
    }
    return complaints;
}

}  // namespace

int main(int count, char** arguments) {
    const std::optional<Wishes> wishes = ReadWishes({arguments + 1, arguments + count});
    if (!wishes) {
        PrintUsage();
        return 2;
    }
    try {
        const int complaints = WriteAll(*wishes);
        fs::remove_all(wishes->folder / "data");
        return complaints == 0 ? 0 : 1;
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        return 2;
    }
}
