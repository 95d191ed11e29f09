#pragma once

#include <ostream>

namespace LoadTest {

struct Options {
    int robots = 0;
    int seconds = 0;  ///< of play, once all have logged in
    int seed = 1;     ///< of the faults
    bool withFaults = true;
    int withheldNotice = 0;  ///< the id of notices that the server keeps to itself; 0 for none
};

/// Lets robots play against a stand-in server in this process, over sockets, and compares both sides every minute and
/// at the end. It prints what happened, the verdict last, and answers whether all robots played, all states agreed, no
/// step threw and no request lacked a rule. SIGINT and SIGTERM end the play early, which the verdict tells. There must
/// be no runtime yet.
bool Run(const Options& options, std::ostream& out);

}  // namespace LoadTest
