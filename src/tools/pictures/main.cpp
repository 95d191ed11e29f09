// Draws the scenery into PNG files.

#include <iostream>

#include "core/program/CommandLine.h"
#include "core/program/RequireWritable.h"
#include "core/program/ScratchFolder.h"
#include "core/types/Format.h"
#include "engine/device/Folders.h"
#include "engine/device/Random.h"
#include "engine/loop/Runtime.h"
#include "tools/pictures/Album.h"

namespace {

namespace fs = std::filesystem;

struct Wishes {
    fs::path folder = "build/scenery";
    // An int, as the command line reads a number; WriteAll casts it back, and the option's range
    // of 0 to 4 keeps the cast valid.
    int level = int(GameConfig::QuilityLevel::Beautiful);
    std::vector<std::string> subjects;
};

std::string ListOfChapters() {
    std::string list = "The chapters:";
    // Reads the same table that WriteAll searches, so the help cannot name a chapter that does not
    // exist.
    for (const Album::Chapter& chapter : Album::Chapters())
        list += Core::Format("\n  {0,-9}{1}", chapter.name, chapter.content);
    return list;
}

/// Answers the number of errors and warnings that were logged.
int WriteAll(const Wishes& wishes) {
    // Comes first, so that an unusable folder is reported before the engine starts.
    Core::RequireWritable(wishes.folder);
    // Declared before the runtime and therefore destroyed after it, so the folder outlives
    // everything that may write to it.
    const Core::ScratchFolder data("pictures");  // the player's settings stay as they are
    int complaints = 0;
    Engine::Runtime runtime(Engine::Clock::Mode::Stepped);
    Engine::Folders& folders = runtime.Service<Engine::Folders>();
    // Has to be set before the album is made, because its studio stores quality settings.
    folders.data = data.Path();
    // A fixed seed, so that effects with random parts look alike in every run.
    runtime.Service<Engine::Random>().Seed(1);
    // The listener below prints warnings and errors itself, and echoing would show them twice.
    runtime.GetLog().SetEcho(false);
    runtime.GetLog().AddListener([&complaints](Engine::LogLevel level, std::string_view text) {
        if (level == Engine::LogLevel::Info) return;
        std::cerr << text << '\n';
        ++complaints;
    });

    Album album(runtime, wishes.folder, GameConfig::QuilityLevel(wishes.level));
    for (const std::string& subject : wishes.subjects) {
        // A chapter's name wins over a file of the same name. Otherwise an existing file is turned
        // into its path within the content, and anything else is taken as such a path already.
        const auto chapter = std::ranges::find(Album::Chapters(), subject, &Album::Chapter::name);
        if (chapter != Album::Chapters().end())
            (album.*chapter->write)();
        else
            album.WriteTemplate(fs::exists(subject) ? fs::relative(subject, folders.content).string() : subject);
    }
    return complaints;
}

}  // namespace

int main(int count, char** words) {
    Wishes wishes;
    Core::CommandLine line("Draws the scenery, or any model of the content, into PNG files. It needs no display.",
                           ListOfChapters());
    line.Add("--out folder", &wishes.folder, "where they go");
    line.Add("--level 0..4", &wishes.level, "of the graphics", {0, 4});
    line.Add("[chapter or file]...", &wishes.subjects, "what to draw, by default all chapters; a file is a template");
    return line.Run(count, words, [&] {
        // Filled in only after the words are read, so that chapters given by the user replace the
        // default and do not add to it.
        if (wishes.subjects.empty())
            for (const Album::Chapter& chapter : Album::Chapters()) wishes.subjects.emplace_back(chapter.name);
        // A single warning makes the exit code 1, even if all pictures were written.
        return WriteAll(wishes) == 0 ? 0 : 1;
    });
}
