// The load and soak test: whole clients, played by robots, against the stand-in server.

#include <iostream>
#include <span>

#include "core/text/ParseInteger.h"
#include "tools/loadtest/Run.h"

namespace {

constexpr const char* Usage =
    "loadtest --robots N --seconds S [--seed N] [--faults 0|1] [--withhold id]\n"
    "  --robots    so many clients play at once; at most 5000\n"
    "  --seconds   for so long\n"
    "  --seed      of the cuts, stalls, refusals and restarts\n"
    "  --faults    0 for none of those\n"
    "  --withhold  the server keeps the notices with this id to itself, which the verdict should tell\n";

/// False when the words are not understood.
bool ReadOptions(std::span<char*> words, LoadTest::Options& options) {
    for (; words.size() >= 2; words = words.subspan(2)) {
        const std::string_view name = words[0];
        const int number = Core::ParseInteger<int>(words[1]).value_or(-1);
        if (name == "--robots" && number <= 5000)
            options.robots = number;
        else if (name == "--seconds")
            options.seconds = number;
        else if (name == "--seed" && number >= 0)
            options.seed = std::uint32_t(number);
        else if (name == "--faults" && (number == 0 || number == 1))
            options.withFaults = number == 1;
        else if (name == "--withhold" && number > 0)
            options.withheldNotice = number;
        else
            return false;
    }
    return words.empty() && options.robots > 0 && options.seconds > 0;
}

}  // namespace

int main(int count, char** words) {
    LoadTest::Options options;
    if (!ReadOptions(std::span(words, std::size_t(count)).subspan(1), options)) {
        std::cerr << Usage;
        return 2;
    }
    try {
        return LoadTest::Run(options, std::cout) ? 0 : 1;
    } catch (const std::exception& error) {
        std::cout << "FAILED: " << error.what() << '\n';
        return 1;
    }
}
