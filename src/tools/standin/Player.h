#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "protocol/codec/Object.h"

namespace Standin {

class Link;
class Server;

/// All that the server remembers of an account.
struct PlayerState {
    std::uint64_t account = 0;
    std::uint64_t id = 0;
    std::map<const Protocol::RecordSchema*, std::shared_ptr<Protocol::Object>> records;
    std::map<std::string, std::int64_t, std::less<>> numbers;
};

/// A player, as the rules see him: what is kept of him, and the way to his client.
class Player {
public:
    Player(Server& server, PlayerState state) : _server(server), _state(std::move(state)) {}

    Server& GetServer() const { return _server; }
    std::uint64_t Id() const { return _state.id; }
    const PlayerState& State() const { return _state; }

    /// His one record of this type, empty at first. A family usually keeps its state in the answer to its load request.
    template <class T>
    T& Kept() {
        std::shared_ptr<Protocol::Object>& record = _state.records[&T::Schema];
        if (!record) record = std::make_shared<T>();
        return static_cast<T&>(*record);
    }
    /// A copy takes the place of his record of this type.
    template <class T>
    void Keep(const T& record) {
        _state.records[&T::Schema] = std::make_shared<T>(record);
    }
    /// For what no record has a place for; 0 at first.
    std::int64_t& Number(std::string_view name);

    /// The server's time in messages: seconds after WireTimeStart.
    std::int32_t Now() const;
    /// Of a schedule, a part or whatever needs one: from 1 up, never the same twice.
    std::int32_t NewId() { return std::int32_t(++Number("last id")); }
    /// From 0 to below `sides`; the same row of numbers in every run.
    int Roll(int sides);
    /// The index of one of the weights, each as likely as it is heavy.
    std::size_t RollAmong(const std::vector<int>& weights);

    bool IsConnected() const { return _link != nullptr; }
    /// Tells the client at once, so before the answer that is being made; nothing happens while he is away.
    void Notify(const Protocol::Object& notice);
    /// The same, but only when this connection has had its answer of the type LoadResponse.
    template <class LoadResponse>
    void NotifyOnceLoaded(const Protocol::Object& notice) {
        if (_answered.contains(&LoadResponse::Schema)) Notify(notice);
    }
    /// Runs once the answer that is being made has gone out; not after a refusal.
    void AfterAnswer(std::function<void()> step) { _afterAnswer.push_back(std::move(step)); }

private:
    friend class Server;

    Server& _server;
    PlayerState _state;
    Link* _link = nullptr;
    std::string _loginToken, _reconnectToken;
    std::set<const Protocol::RecordSchema*> _answered;  ///< with success, on this link
    std::vector<std::function<void()>> _afterAnswer;
};

}  // namespace Standin
