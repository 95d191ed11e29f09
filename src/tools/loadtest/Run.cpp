/*
 * Steps the robots and the server in turn on one thread and gathers what goes wrong as a list of
 * findings; an empty list is a pass. A session opens the panel, starts the server, logs the robots
 * in and plays through phases and faults, with checks in between. The server's callbacks feed the
 * tally and note the time of the last traffic, by which a check tells that both sides are quiet
 * enough to compare. Waiting is done by running frames until a condition holds, since the server
 * steps only within a frame.
 */
#include "tools/loadtest/Run.h"

#include <sys/resource.h>

#include <csignal>
#include <random>
#include <thread>

#include "core/log/Debug.h"
#include "core/program/ScratchFolder.h"
#include "core/types/Format.h"
#include "engine/device/Folders.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Scene.h"
#include "protocol/codec/Schema.h"
#include "protocol/messages/MessageIds.h"
#include "tools/loadtest/Agreement.h"
#include "tools/loadtest/Panel.h"
#include "tools/loadtest/Phases.h"
#include "tools/loadtest/Tally.h"
#include "tools/loadtest/Vitals.h"
#include "tools/robots/core/RobotBehavior.h"
#include "tools/robots/core/RobotUnit.h"
#include "tools/robots/panel/RobotTestRoot.h"
#include "tools/standin/Server.h"

namespace LoadTest {

namespace {

using Clock = std::chrono::steady_clock;
using Seconds = std::chrono::duration<double>;
using Standin::Fault;

constexpr Seconds FrameLength{1.0 / 60}, BetweenChecks{60}, BetweenFaults{2};
constexpr Seconds LongestFrame{0.1};  ///< counts as played time: a busy machine plays for longer
/// For the start, and for all robots to come back.
constexpr Seconds Patience{120};
constexpr double JobSpeed = 24;  ///< an hour holds a day
constexpr std::size_t MostFindingsShown = 20;

std::atomic<bool> s_isToEnd = false;

// Only sets an atomic flag, as little else is allowed in a signal handler; the next Frame turns it
// into an exception.
extern "C" void EndLoadTestOnSignal(int) {
    s_isToEnd = true;
}

// A type of its own, so that Run can turn the early end into a finding, while other errors, such
// as a scene that does not open, pass to the caller.
struct Interrupted : std::runtime_error {
    using runtime_error::runtime_error;
};

/// Of the processor, so that other work on the machine does not count.
double ThreadSeconds() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

// Robots and server share this process, so both ends of a connection count against one limit. A
// process may raise its soft limit up to the hard one without privileges.
void RaiseLimitOnOpenFiles() {
    rlimit limit{};
    getrlimit(RLIMIT_NOFILE, &limit);
    limit.rlim_cur = limit.rlim_max;
    setrlimit(RLIMIT_NOFILE, &limit);
}

/// The lines of the log that tell of errors, counted by their words without the numbers.
class ErrorLines {
public:
    void Hear(Engine::LogLevel level, std::string_view text) {
        // Refusals are counted at the server.
        if (level < Engine::LogLevel::Error || text.find("_RESPONSE , ") != text.npos) return;
        std::string kind;
        // For text of a single line find gives npos, which min turns into 160; so the kind is made
        // from the first line, at most 160 characters of it.
        for (const char letter : text.substr(0, std::min<std::size_t>(text.find('\n'), 160))) {
            // A run of digits becomes one #, but a digit right after a letter stays: "robot 12 at
            // x3" becomes "robot # at x3". Lines that differ only in such numbers then share a
            // count.
            const bool isOfNumber =
                std::isdigit(std::uint8_t(letter)) && !(kind.size() && std::isalpha(std::uint8_t(kind.back())));
            if (!isOfNumber || !kind.ends_with('#')) kind += isOfNumber ? '#' : letter;
        }
        // The lock guards the map; the counter of exceptions is atomic, so Run can read it for the
        // verdict without the lock.
        const std::lock_guard guard(_lock);
        ++_counts[kind];
        exceptions += level == Engine::LogLevel::Exception;
    }
    void Print(std::ostream& out) {
        const std::lock_guard guard(_lock);
        out << "\nErrors in the log\n";
        for (const auto& [kind, count] : _counts) out << Core::Format("{0,8}  {1}\n", count, kind);
    }

    std::atomic<std::int64_t> exceptions = 0;

private:
    std::mutex _lock;
    std::map<std::string, std::int64_t> _counts;
};

// One run from start to verdict. LogIn needs both the panel and the server, and Play needs the
// robots that LogIn has created.
class Session {
public:
    Session(const Options& options, std::ostream& out)
        : _options(options), _out(out), _chance(std::uint32_t(options.seed)) {}

    bool Run();

private:
    const std::vector<std::unique_ptr<RobotUnit>>& Robots() const { return _panel->Root().targets(); }
    // The count is tested too, since all_of also holds for an empty or half-filled list.
    bool AreAllIn() const {
        return std::ssize(Robots()) == _options.robots && std::ranges::all_of(Robots(), &RobotUnit::connected);
    }
    // The number of sides must not be 0. The seed fixes the row of numbers, while the requests
    // they hit also depend on timing.
    std::size_t Roll(std::size_t sides) { return _chance() % sides; }

    /// Throws Interrupted, once, when the run is told to end.
    void Frame();
    /// False when the patience has ended first.
    bool FramesUntil(const std::function<bool()>& isOver);
    void OpenPanel();
    void StartServer(int port);
    void LogIn();
    void Play();
    void CauseTrouble();
    /// Holds drivers and jobs until nothing is under way, and compares.
    void Check(const std::string& moment);
    bool Settle();
    std::vector<std::string> Compare();
    void Report();

    const Options _options;
    std::ostream& _out;
    std::mt19937 _chance;
    const Core::ScratchFolder _folder{"loadtest"};
    ErrorLines _errors;
    Tally _tally;
    FrameTimes _clientFrames, _serverSteps;
    std::vector<std::pair<std::string, Vitals>> _vitals;
    std::vector<std::string> _findings;
    std::set<std::string> _players;  ///< the accounts that have acted
    std::map<std::string, int> _troubles;
    // Set by the server's callback and read by CauseTrouble, which aims faults at kinds of message
    // that were sent lately and so may well come again.
    int _lastRequestId = 0, _lastActionId = 0;
    // _nextFrame starts at the clock's epoch, so the first sleep_until returns at once.
    Clock::time_point _lastTraffic, _nextFrame;
    // Limits the measured frames to those of play, without login, checks and waiting.
    bool _isPlaying = false;

    // Declared after what the log listener and the server's callbacks write to, because members
    // are destroyed in reverse order: first the panel, then the server, then the runtime, while
    // tally and errors still exist.
    Engine::Runtime _runtime;
    std::optional<Standin::Server> _server;
    std::optional<Panel> _panel;
};

bool Session::Run() {
    try {
        OpenPanel();
        StartServer(0);
        _vitals.emplace_back("before", Vitals::Now());
        LogIn();
        // After a failed login there is no play, but the report still follows.
        if (_findings.empty()) Play();
        for (const auto& robot : Robots())
            if (!_players.contains(robot->account)) _findings.push_back("robot " + robot->account + " never played");
    } catch (const Interrupted& signal) {
        _findings.push_back(signal.what());
    }

    if (_panel) _panel->Press("disconnectButton");
    // Gives the disconnects a second of frames to go through before the last vitals are taken.
    const Clock::time_point end = Clock::now() + std::chrono::seconds(1);
    FramesUntil([end] { return Clock::now() > end; });
    _vitals.emplace_back("after disconnect-all", Vitals::Now());
    // Ordinary errors in the log are printed but do not fail the run; exceptions do.
    if (const auto count = RobotBaseComponent::updateUse().FailedStepCount() + _errors.exceptions)
        _findings.push_back(Core::Format("{0} steps threw", count));
    if (const auto count = _tally.UnruledCount())
        _findings.push_back(Core::Format("{0} requests lacked a rule", count));
    Report();
    return _findings.empty();
}

// Frames.

void Session::Frame() {
    // exchange clears the flag, so the frames that follow the interruption, for the disconnect,
    // can run.
    if (s_isToEnd.exchange(false)) throw Interrupted("the run was ended early");
    std::this_thread::sleep_until(_nextFrame);
    const Clock::time_point start = Clock::now();
    // Counted from the real start, not from when the frame was due, so a late frame is not
    // followed by a burst that catches up.
    _nextFrame = start + std::chrono::duration_cast<Clock::duration>(FrameLength);
    // Both parts are called on this thread, so three readings of its clock split the cost: the
    // first two enclose the robots' frame, the last two the server's step.
    const double before = ThreadSeconds();
    _runtime.RunFrame();
    const double between = ThreadSeconds();
    if (_server) _server->Step();
    if (!_isPlaying) return;
    _clientFrames.Add(between - before);
    _serverSteps.Add(ThreadSeconds() - between);
}

bool Session::FramesUntil(const std::function<bool()>& isOver) {
    // The condition is tested before the time and the frame: if it already holds, no frame runs.
    for (const Clock::time_point start = Clock::now(); !isOver(); Frame())
        if (Clock::now() - start > Patience) return false;
    return true;
}

// The start.

void Session::OpenPanel() {
    _runtime.Service<Engine::Folders>().data = _folder.Path();
    _runtime.GetLog().SetEcho(false);
    _runtime.GetLog().AddListener([this](Engine::LogLevel level, std::string_view text) { _errors.Hear(level, text); });
    _runtime.Service<RobotCommandLine>().arguments = {"--nolog"};
    // Cuts and restarts come again and again; with a lower limit robots could give up
    // reconnecting.
    RobotUnit::s_ReconnectLimit() = std::numeric_limits<int>::max();

    const auto load = _runtime.GetScenes().Load(RobotTestRoot::SceneName, Engine::LoadScene::Alone);
    // The result is dropped, since what counts is whether the root can be found below.
    FramesUntil([&load] { return load->IsDone(); });
    auto* const root = _runtime.GetScenes().FindFirst<RobotTestRoot>();
    if (!root) throw std::runtime_error("The robots' scene does not open: " + load->error);
    // Shared, because the callback may stay with the root for longer than this function runs.
    const auto isReady = std::make_shared<bool>(false);
    root->initialDoneInvoke.Add(root, [isReady](bool isDone) { *isReady = isDone; });
    if (!FramesUntil([&isReady] { return *isReady; })) throw std::runtime_error("The application does not start");
    _panel.emplace(*root);
    CommonUtility::Debug::SetTimeVisible(false);
    CommonUtility::Debug::SetTagStringVisible(false);
}

// Also serves for a restart, with the port of the server that is replaced, so that the robots find
// it again. emplace destroys the old server before it builds the new one, and both use the same
// state file. The callbacks belong to the server object and have to be set anew.
void Session::StartServer(int port) {
    _server.emplace(Standin::Server::Options{.port = port,
                                             .stateFile = _folder.Path() / "Standin.state",
                                             .speed = JobSpeed,
                                             .savesEvery = std::chrono::minutes(1)});
    _server->onResult = [this](const Protocol::Object& request, EErrorCode result) {
        _tally.Count(request, result);
        _lastRequestId = request.Type().messageId;
        if (Tally::IsAction(request)) _lastActionId = _lastRequestId;
        _lastTraffic = Clock::now();
    };
    // A withheld notice counts as traffic too.
    _server->mayNotify = [this](const Protocol::Object& notice) {
        _lastTraffic = Clock::now();
        return notice.Type().messageId != _options.withheldNotice;
    };
}

// The chat interval grows with the number of robots, so that the channel as a whole gets no busier
// with more of them: 10 robots at an interval of 50 and 100 at 500 come to the same rate.
void Session::LogIn() {
    _panel->Type("ipInput", "127.0.0.1");
    _panel->Type("portInput", std::to_string(_server->PortNumber()));
    _panel->Type("countInput", std::to_string(_options.robots));
    // Every client keeps each line of the world's channel for as long as it is connected.
    _panel->Type("chatIntervalInput", std::to_string(5 * _options.robots));
    // Robots are created with all switches off; the first go on with phase 0, once all are in.
    _panel->SwitchOn({});
    _panel->Press("createButton");
    if (!FramesUntil([this] { return AreAllIn(); })) _findings.push_back("not all robots logged in");
    _vitals.emplace_back("all logged in", Vitals::Now());
}

// The play.

void Session::Play() {
    // A phase lasts a sixth of the run but at most 50 s: a run of 120 s has phases of 20 s, and
    // one of 600 s has phases of 50 s, so that the round is played twice.
    const Seconds length(_options.seconds), phaseLength = std::min(length / PhaseCount, Seconds(50));
    Seconds played{}, nextCheck = BetweenChecks, nextFault = BetweenFaults;
    for (std::size_t phase = 0; played < length;) {
        if (played >= double(phase) * phaseLength) BeginPhase(*_panel, phase++);
        if (_options.withFaults && played >= nextFault) {
            CauseTrouble();
            nextFault += BetweenFaults;
        }
        const Clock::time_point start = Clock::now();
        _isPlaying = true;
        Frame();
        _isPlaying = false;
        // Time spent in checks is left out, and a frame that took 0.5 s counts as 0.1 s.
        played += std::min<Seconds>(Clock::now() - start, LongestFrame);
        for (const auto& robot : Robots())
            if (robot->Behavior() && !robot->Behavior()->nowState.empty() && robot->nowStateName() != "None")
                _players.insert(robot->account);
        // Checks fall due each minute and once more at the end: a run of 150 s is checked at about
        // 60, 120 and 150 s.
        if (played < nextCheck && played < length) continue;
        Check(Core::Format("after {0:F0} s", played.count()));
        nextCheck += BetweenChecks;
    }
}

// Causes one fault, or a restart, and counts it. The counts are more than figures for the report:
// their sum decides when to restart, so each path has to add to it. A restart that went uncounted
// would be followed by another at the next call.
void Session::CauseTrouble() {
    constexpr std::size_t FaultsToARestart = 100;
    // Counted when it is ordered, whether or not such a message still comes.
    const auto spoilNext = [this](const char* name, int messageId, Fault fault) {
        _server->Spoil(messageId, fault);
        ++_troubles[name];
    };
    int count = 0;
    for (const auto& [name, times] : _troubles) count += times;
    // The sum is 10 at the eleventh call and 110 a hundred calls later, so the 11th trouble is a
    // restart, then the 111th.
    if (std::size_t(count) % FaultsToARestart == 10) {
        // Without this the new server would have to go by the last regular save, up to a minute
        // old, and the robots would be ahead of it.
        _server->Save();
        StartServer(_server->PortNumber());
        ++_troubles["restarts"];
        return;
    }
    switch (Roll(5)) {
        case 0:
            _server->Cut(_server->PlayerOf(std::stoull(Robots()[Roll(Robots().size())]->account)));
            ++_troubles["cuts"];
            return;
        case 1:
            return spoilNext("cuts", _lastRequestId, Fault::Cut);
        case 2:
            return spoilNext("stalls", _lastRequestId, Fault::Late);
        case 3:  // a client that is refused a load plays on without it, and could not agree
            return spoilNext("refusals", _lastActionId, Fault::Refuse);
        default:
            return spoilNext("busy answers", int(EMsgType::MSG_CL2GS_PLAYER_MOVE_AREA_REQUEST), Fault::Busy);
    }
}

// Checks.

void Session::Check(const std::string& moment) {
    _server->isPaused = true;
    // What was still under way goes; a real difference stays.
    std::vector<std::string> differences;
    // Up to three tries, ended by the first without differences; only what the last try shows
    // becomes a finding.
    for (int attempt = 0; attempt < 3 && (attempt == 0 || !differences.empty()); ++attempt) {
        // Moves the start of the quiet time into the future, so that, without new traffic, Settle
        // waits longer by LateBy and a delayed answer can still arrive.
        if (attempt > 0) _lastTraffic = Clock::now() + Standin::Server::LateBy;
        differences = Settle() ? Compare() : std::vector<std::string>{"the robots do not come to rest"};
    }
    for (const std::string& difference : differences) _findings.push_back(moment + ", " + difference);
    _vitals.emplace_back(moment, Vitals::Now());
    _out << Core::Format("{0}: {1} requests, {2} differences\n", moment, _tally.RequestCount(), differences.size())
         << std::flush;

    _server->isPaused = false;
    // Random waits from 0 to 0.999 spread the robots, which would otherwise all set out together.
    for (const auto& robot : Robots()) {
        if (!robot->Behavior()) continue;
        robot->Behavior()->StartAI();
        robot->Behavior()->Wait(float(Roll(1000)) / 1000);
    }
}

bool Session::Settle() {
    // More than a question: it stops the drivers at each call, so a robot whose behaviour appears
    // during the wait is stopped too. Rest means that all are connected and that 20 frame lengths,
    // a third of a second, have passed without traffic.
    const auto isAtRest = [this] {
        for (const auto& robot : Robots())
            if (robot->Behavior()) robot->Behavior()->StopAI();
        return AreAllIn() && Clock::now() - _lastTraffic > 20 * FrameLength;
    };
    if (!FramesUntil(isAtRest)) return false;
    // What grows is compared at one time.
    for (const auto& robot : Robots()) _server->PassTime(_server->PlayerOf(std::stoull(robot->account)));
    // What PassTime sets off has to reach the robots as well, so the quiet time starts over.
    _lastTraffic = Clock::now();
    return FramesUntil(isAtRest);
}

// Expects the rest that Settle brings about, since an answer still under way would show as a
// difference.
std::vector<std::string> Session::Compare() {
    std::vector<std::string> all;
    for (const auto& robot : Robots())
        for (const std::string& difference :
             Differences(*robot->Manager(), _server->PlayerOf(std::stoull(robot->account))))
            all.push_back("robot " + robot->account + ", " + difference);
    return all;
}

void Session::Report() {
    _tally.Print(_out);
    _errors.Print(_out);
    _out << "\nFaults\n";
    for (const auto& [name, count] : _troubles) _out << Core::Format("{0,8}  {1}\n", count, name);
    _out << Core::Format("\n{0,-22}{1,8}{2,8}{3,8}\n", "CPU milliseconds", "median", "99 %", "most");
    for (const auto& [name, times] :
         {std::pair{"frame of all robots", &_clientFrames}, {"step of the server", &_serverSteps}})
        _out << Core::Format("{0,-22}{1,8:F1}{2,8:F1}{3,8:F1}\n", name, times->Percentile(0.5), times->Percentile(0.99),
                             times->Percentile(1));
    _out << '\n';
    Vitals::PrintHeading(_out);
    for (const auto& [moment, vitals] : _vitals) vitals.Print(moment, _out);
    _out << '\n';
    // first must not ask for more than the span holds, hence the min; the verdict below still
    // gives the full number.
    for (const std::string& finding : std::span(_findings).first(std::min(_findings.size(), MostFindingsShown)))
        _out << finding << '\n';
    if (_findings.empty())
        _out << Core::Format("PASSED: {0} robots played, and all agreed with the server.\n", _options.robots);
    else
        _out << Core::Format("FAILED with {0} findings; the first: {1}\n", _findings.size(), _findings.front());
}

}  // namespace

// Limit and handlers come before the session, which opens the connections and runs the frames that
// look at the flag.
bool Run(const Options& options, std::ostream& out) {
    RaiseLimitOnOpenFiles();
    std::signal(SIGINT, EndLoadTestOnSignal);
    std::signal(SIGTERM, EndLoadTestOnSignal);
    return Session(options, out).Run();
}

}  // namespace LoadTest
