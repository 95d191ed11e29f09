#pragma once

#include <chrono>
#include <cstdint>
#include <filesystem>
#include <functional>
#include <list>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <typeindex>

#include "core/sockets/ListeningPort.h"
#include "protocol/messages/Forward.h"
#include "tools/standin/Link.h"
#include "tools/standin/Player.h"
#include "tools/standin/ServerClock.h"
#include "tools/standin/StateFile.h"

enum class EErrorCode : std::int32_t;

namespace Standin {

/// What a test lets go wrong with a request.
enum class Fault {
    Refuse,  ///< it fails with a general error, and nothing changes
    Busy,    ///< the same with the error of a busy server
    Late,    ///< it is carried out, but the client hears nothing for LateBy
    Twice,   ///< the answer comes twice
    Silent,  ///< it is neither carried out nor answered
    Cut,     ///< it is carried out, and the connection ends before the client hears of it
};

/// A login and game server in one, on this machine, for the client to play against. It has no thread: whoever owns it
/// steps it. What it does with requests stands in Rules.h; the tables must be loaded by then.
class Server {
public:
    struct Options {
        int port = 0;  ///< 0 takes any free one
        /// Where players and shared things are kept; without one they end with the server.
        std::filesystem::path stateFile;
        /// Divides the length of jobs; the clock stays true.
        double speed = 1;
        /// Whether this is the access key of the account. Developers need none.
        std::function<bool(std::uint64_t account, const std::string& key)> isAccessKey;
        /// With many players there is too much to be written in each step; a crash then loses so much.
        std::chrono::seconds savesEvery{};
    };
    static constexpr std::chrono::seconds LateBy{5};

    /// Throws std::runtime_error when the port is in use or the state file is damaged.
    explicit Server(Options options);
    ~Server();
    Server(const Server&) = delete;
    Server& operator=(const Server&) = delete;

    int PortNumber() const { return _port.Number(); }
    /// Answers all that has arrived. What a request has changed is in the state file before anybody hears of it; what
    /// time alone brings about follows LaterBy after it, since it happens anew after a crash.
    /// While the disk is full requests are refused, and what is not stored yet is tried again.
    void Step();
    static constexpr std::chrono::seconds LaterBy{10};
    void Save();
    /// Sleeps until there is something to answer, but no longer than this.
    void Wait(std::chrono::milliseconds longest);

    /// In milliseconds since 1970, UTC.
    std::int64_t Now() { return _clock->Now(); }
    /// The same in messages: seconds after WireTimeStart.
    std::int32_t WireTime();
    /// Puts the server's clock forward, and nobody else's.
    void Jump(std::chrono::seconds by) { _clock->Jump(by); }
    /// How long a job takes here that takes so long by the tables.
    std::int32_t JobSeconds(std::int64_t seconds) const;

    /// A new account is made on first use.
    Player& PlayerOf(std::uint64_t account);
    /// Null when nobody has this id.
    Player* FindPlayer(std::uint64_t id);
    /// By their ids.
    std::map<std::uint64_t, Player>& Players() { return _players; }

    /// Brings him up to the present, also while he is away.
    void PassTime(Player& player);
    /// For a rule that changes somebody other than who asked: he is saved with him.
    void NoteChanged(const Player& player) { _unsaved.insert(&player); }

    /// What is kept under this name and belongs to no player; empty at first. Whatever is asked for in a step is saved
    /// after it, so ask anew for each change.
    Keeper& Shared(const std::string& name);
    void ForgetShared(const std::string& name);
    /// The server's one T, made from the server on first use. It lives in memory only.
    template <class T>
    T& Service() {
        std::shared_ptr<void>& service = _services[typeid(T)];
        if (!service) service = std::make_shared<T>(*this);
        return *static_cast<T*>(service.get());
    }

    /// Of all messages that came, but for greetings and keep-alives.
    std::uint64_t RequestCount() const { return _requestCount; }
    /// The next requests with this EMsgType go wrong.
    void Spoil(int messageId, Fault fault, int times = 1) { _faults[messageId] = {fault, times}; }
    /// Ends the player's connection, if he has one, without a word.
    void Cut(Player& player);
    /// While it is set, nothing happens but what requests bring about.
    bool isPaused = false;
    /// Hears how each request of a player who is in has ended, but for the login's own.
    std::function<void(const Protocol::Object& request, EErrorCode result)> onResult;
    /// Hears of each notice, which is withheld unless it answers true.
    std::function<bool(const Protocol::Object& notice)> mayNotify;

private:
    struct Connection {
        std::unique_ptr<Link> link;
        Player* player = nullptr;  ///< once he is in, and until another login takes his place
    };
    struct Spoiling {
        Fault fault;
        int times;
    };

    void Store();
    /// Until the next success of Store.
    void RefuseRequests(const std::string& reason);
    void Receive(Connection& connection, int messageId, std::string_view body);
    std::optional<Fault> TakeFault(int messageId);
    /// The answer, or null when the request gets none.
    std::shared_ptr<Protocol::Object> CarryOut(Connection& connection, const Protocol::Object& request);
    std::shared_ptr<Protocol::Object> Refuse(const Protocol::Object& request, EErrorCode result) const;
    std::shared_ptr<Protocol::Object> ApplyRule(Player& player, const Protocol::Object& request);
    void Answer(Connection& connection, const Protocol::Object& response);

    // The login, in ServerLogin.cpp.
    /// Null for a request that is no part of it.
    std::shared_ptr<Protocol::Object> LogIn(Connection& connection, const Protocol::Object& request);
    std::shared_ptr<Protocol::Object> CheckAccount(const Wire::MSG_CL2LG_LOGIN_REQUEST& request);
    /// False unless the token is the player's, which it uses up.
    bool Enter(Connection& connection, std::uint64_t playerId, const std::string& token, std::string Player::*expected);
    void Leave(Connection& connection);

    const Options _options;
    NetSystem::ListeningPort _port;
    std::optional<StateFile> _stateFile;
    std::map<std::uint64_t, Player> _players;
    std::set<const Player*> _unsaved;
    std::map<std::string, Keeper> _shared;
    std::set<std::string> _unsavedShared;
    std::optional<ServerClock> _clock;
    bool _isDiskFull = false;
    std::map<std::type_index, std::shared_ptr<void>> _services;
    std::list<Connection> _connections;
    std::map<int, Spoiling> _faults;
    std::int64_t _lastSecond = 0, _lastSave = 0;
    std::uint64_t _requestCount = 0;
};

}  // namespace Standin
