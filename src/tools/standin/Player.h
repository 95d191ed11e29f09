#pragma once

#include <cstdint>
#include <functional>
#include <set>
#include <string>
#include <vector>

#include "tools/standin/Keeper.h"

namespace Standin {

class Link;
class Server;

/// A player, as the rules see him: what is kept of him, and the way to his client.
class Player : public Keeper {
public:
    Player(Server& server, std::uint64_t account, std::uint64_t id, KeptState kept = {})
        : Keeper(std::move(kept)), _server(server), _account(account), _id(id) {}

    Server& GetServer() const { return _server; }
    std::uint64_t Account() const { return _account; }
    std::uint64_t Id() const { return _id; }

    /// The server's time in messages: seconds after WireTimeStart.
    std::int32_t Now() const;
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
    const std::uint64_t _account, _id;
    Link* _link = nullptr;
    std::string _loginToken, _reconnectToken;
    std::set<const Protocol::RecordSchema*> _answered;  ///< with success, on this link
    std::vector<std::function<void()>> _afterAnswer;
};

}  // namespace Standin
