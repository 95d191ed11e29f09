// The load and soak test: whole clients, played by robots, against the stand-in server.

#include <iostream>

#include "core/program/CommandLine.h"
#include "tools/loadtest/Run.h"

int main(int count, char** words) {
    LoadTest::Options options{.robots = 20, .seconds = 60};
    // The option takes a number, so an int receives it and becomes a bool once the words are read.
    int withFaults = 1;
    Core::CommandLine line(
        "Lets robots play against a stand-in server that cuts, stalls, refuses and restarts.",
        "Each minute it compares every robot with the server. In the end, also after Ctrl+C, it tells what\n"
        "succeeded and what it cost, and the last line is a verdict. It needs neither display nor server.");
    // Each option writes through a pointer into these locals, and what they hold beforehand is the
    // default: 20 robots for 60 seconds with faults.
    line.Add("--robots number", &options.robots, "so many clients play at once", {1, 5000});
    line.Add("--seconds number", &options.seconds, "for so long", {.least = 1});
    line.Add("--seed number", &options.seed, "of the cuts, stalls, refusals and restarts");
    line.Add("--faults 0|1", &withFaults, "0 for none of those", {0, 1});
    line.Add("--withhold id", &options.withheldNotice,
             "the server keeps the notices with this id to itself, which the verdict should tell");
    // The verdict becomes the exit code, 0 for success and 1 for failure, so that scripts can act
    // on it.
    return line.Run(count, words, [&] {
        options.withFaults = withFaults == 1;
        return LoadTest::Run(options, std::cout) ? 0 : 1;
    });
}
