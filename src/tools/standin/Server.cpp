#include "tools/standin/Server.h"

#include <poll.h>

#include "core/log/Debug.h"
#include "core/types/ToInteger.h"
#include "net/messages/ResultField.h"
#include "protocol/codec/Codec.h"
#include "protocol/codec/Registry.h"
#include "protocol/messages/MessageIds.h"
#include "protocol/messages/Session.h"
#include "services/time/WireTime.h"
#include "tools/standin/Rules.h"

using CommonUtility::Debug;

namespace Standin {

namespace {

constexpr std::uint64_t FirstPlayerId = 1001;
constexpr const char* ClockName = "clock";
constexpr std::chrono::seconds RetriesEvery{1};

/// Whether all that one step changes can surely be stored.
bool HasRoom(const std::filesystem::path& file) {
    constexpr std::uintmax_t reserve = 4 << 20;
    std::error_code unknown;
    const auto space = std::filesystem::space(file.parent_path(), unknown);
    return unknown || space.available >= reserve;
}

}  // namespace

Server::Server(Options options)
    : _options(std::move(options)), _port(_options.port, NetSystem::ListeningPort::Reach::ThisMachine) {
    if (!_options.stateFile.empty())
        for (StateFile::Entry& entry : _stateFile.emplace(_options.stateFile).Read()) {
            if (entry.name.empty())
                _players.try_emplace(entry.id, *this, entry.account, entry.id, std::move(entry.kept));
            else
                _shared.try_emplace(entry.name, std::move(entry.kept));
        }
    const bool hasClock = _shared.contains(ClockName);
    _clock.emplace(Shared(ClockName));
    if (hasClock) return;
    std::int64_t latest = 0;  // that an older file knows
    for (auto& [id, player] : _players) latest = std::max(latest, player.Number("grown until"));
    _clock->BeginAt(latest);
}

Server::~Server() {
    _isDiskFull = false;  // it is tried once more, whatever the disk says
    Save();
}

std::int32_t Server::WireTime() {
    return std::int32_t(Now() / 1000 - Utility::Time::WireTimeStart);
}

std::int32_t Server::JobSeconds(std::int64_t seconds) const {
    return Core::RoundUp(double(seconds) / _options.speed);
}

Player& Server::PlayerOf(std::uint64_t account) {
    for (auto& [id, player] : _players)
        if (player.Account() == account) return player;
    const std::uint64_t id = FirstPlayerId + _players.size();
    Player& player = _players.try_emplace(id, *this, account, id).first->second;
    for (const Rules::Step step : Rules::All().newAccount) step(player);
    _unsaved.insert(&player);
    return player;
}

Player* Server::FindPlayer(std::uint64_t id) {
    const auto found = _players.find(id);
    return found == _players.end() ? nullptr : &found->second;
}

Keeper& Server::Shared(const std::string& name) {
    if (_stateFile) _unsavedShared.insert(name);
    return _shared[name];
}

void Server::ForgetShared(const std::string& name) {
    _shared.erase(name);
    _unsavedShared.erase(name);
    if (_stateFile) _stateFile->Remove(name);
}

void Server::Cut(Player& player) {
    if (player._link) player._link->Cut();
}

void Server::Wait(std::chrono::milliseconds longest) {
    std::vector<pollfd> sockets{{_port.Socket(), POLLIN}};
    for (const Connection& connection : _connections) sockets.push_back({connection.link->Socket(), POLLIN});
    poll(sockets.data(), sockets.size(), int(longest.count()));
}

void Server::Step() {
    for (int caller; (caller = _port.Accept()) >= 0;) _connections.push_back({std::make_unique<Link>(caller)});
    const std::int64_t now = Now();
    const std::uint64_t requestsBefore = _requestCount;
    if (_stateFile && !HasRoom(_options.stateFile)) RefuseRequests("There is hardly any room on the disk");
    const bool isNewSecond = !isPaused && std::exchange(_lastSecond, now / 1000) != now / 1000;
    if (isNewSecond)
        for (const auto step : Rules::All().eachSecond) step(*this);
    if (!isPaused)
        for (const auto step : Rules::All().eachStep) step(*this);
    for (Connection& connection : _connections) {
        try {
            if (isNewSecond && connection.player) PassTime(*connection.player);
            connection.link->Read();
            while (const auto frame = connection.link->TakeFrame())
                Receive(connection, frame->Header.MessageId(), frame->body.value_or(std::string_view()));
        } catch (const std::exception& error) {
            Debug::LogWarningFormat("The stand-in server closes a connection: {0}", error.what());
            connection.link->Close();
        }
    }
    const auto due = _isDiskFull ? RetriesEvery : _requestCount != requestsBefore ? std::chrono::seconds() : LaterBy;
    if (std::chrono::milliseconds(now - _lastSave) >= std::max(due, _options.savesEvery)) Save();
    std::erase_if(_connections, [&](Connection& connection) {
        connection.link->Flush(now);
        if (connection.link->IsGone()) Leave(connection);
        return connection.link->IsGone();
    });
}

void Server::Receive(Connection& connection, int messageId, std::string_view body) {
    if (EMsgType(messageId) == EMsgType::MSG_CL2GS_REGIST) return;
    if (EMsgType(messageId) == EMsgType::MSG_SERVER_KEEP_ALIVE) return connection.link->Send(messageId, body);
    const Protocol::RecordSchema* const type = Protocol::FindMessage(messageId);
    if (!type) throw std::runtime_error("there is no message " + std::to_string(messageId));
    const std::shared_ptr<Protocol::Object> request = Protocol::Decode(*type, body);

    ++_requestCount;
    const std::optional<Fault> fault = TakeFault(messageId);
    if (fault == Fault::Silent) return;
    if (fault == Fault::Late) connection.link->HoldBackUntil(Now() + std::chrono::milliseconds(LateBy).count());
    const auto response = fault == Fault::Refuse ? Refuse(*request, EErrorCode::eEC_General_Error)
                          : fault == Fault::Busy ? Refuse(*request, EErrorCode::eEC_General_ServerIsBusy)
                                                 : CarryOut(connection, *request);
    if (response) Answer(connection, *response);
    if (response && fault == Fault::Twice) connection.link->Send(*response);
    if (fault == Fault::Cut) connection.link->Cut();
}

std::optional<Fault> Server::TakeFault(int messageId) {
    const auto spoiling = _faults.find(messageId);
    if (spoiling == _faults.end() || spoiling->second.times <= 0) return {};
    --spoiling->second.times;
    return spoiling->second.fault;
}

std::shared_ptr<Protocol::Object> Server::CarryOut(Connection& connection, const Protocol::Object& request) {
    if (auto response = LogIn(connection, request)) return response;
    if (!connection.player) throw std::runtime_error(std::string(request.Type().ShortName()) + " before the login");
    return ApplyRule(*connection.player, request);
}

/// The response to the request with nothing in it but the result; null when the request has none.
std::shared_ptr<Protocol::Object> Server::Refuse(const Protocol::Object& request, EErrorCode result) const {
    if (onResult) onResult(request, result);
    const auto& rules = Rules::All().requests;
    const auto rule = rules.find(&request.Type());
    const bool hasResponse = rule != rules.end() && rule->second.response;
    const Protocol::RecordSchema* const type =
        hasResponse ? rule->second.response : Protocol::FindMessage(request.Type().messageId + 1);
    if (!type || !type->ShortName().ends_with("_RESPONSE")) return nullptr;
    auto response = type->create();
    auto* const field = NetSystem::FindResult(*response);
    if (field) *field = result;
    return field ? response : nullptr;
}

std::shared_ptr<Protocol::Object> Server::ApplyRule(Player& player, const Protocol::Object& request) {
    const auto& rules = Rules::All().requests;
    const auto rule = rules.find(&request.Type());
    if (rule == rules.end()) {
        Debug::LogWarningFormat("The stand-in server has no rule for {0}", request.Type().ShortName());
        return Refuse(request, EErrorCode::eEC_General_NotImplemented);
    }
    // Without the time nobody gets in.
    if (_isDiskFull && &request.Type() != &Wire::MSG_CL2GS_SERVER_TIME_REQUEST::Schema)
        return Refuse(request, EErrorCode::eEC_General_ServerIsBusy);
    PassTime(player);
    player._afterAnswer.clear();
    auto response = rule->second.response ? rule->second.response->create() : nullptr;
    const EErrorCode result = rule->second.apply(player, request, response.get());
    for (const Rules::Step step : Rules::All().afterChange) step(player);
    if (auto* const field = response ? NetSystem::FindResult(*response) : nullptr) *field = result;
    if (onResult) onResult(request, result);
    if (result != EErrorCode::eEC_Success)
        player._afterAnswer.clear();
    else if (response)
        player._answered.insert(&response->Type());
    return response;
}

void Server::Answer(Connection& connection, const Protocol::Object& response) {
    connection.link->Send(response);
    if (!connection.player) return;
    const auto steps = std::exchange(connection.player->_afterAnswer, {});
    for (const auto& step : steps) step();
    if (!steps.empty()) PassTime(*connection.player);
}

void Server::PassTime(Player& player) {
    for (const Rules::Step step : Rules::All().passTime) step(player);
    for (const Rules::Step step : Rules::All().afterChange) step(player);
    _unsaved.insert(&player);
}

void Server::Save() {
    _lastSave = Now();
    if (_stateFile) {
        for (const Player* const player : _unsaved) _stateFile->Update(*player);
        _unsavedShared.insert(ClockName);
        for (const std::string& name : std::exchange(_unsavedShared, {})) _stateFile->Update(name, _shared.at(name));
        Store();
    }
    _unsaved.clear();
}

void Server::Store() {
    if (_isDiskFull && !HasRoom(_options.stateFile)) return;
    try {
        _stateFile->Write();
        if (std::exchange(_isDiskFull, false)) Debug::LogWarning("There is room on the disk again");
        for (const Connection& connection : _connections) connection.link->Release();
    } catch (const std::system_error& error) {
        // What is sent from now on are refusals.
        if (!_isDiskFull)
            for (const Connection& connection : _connections) connection.link->Withhold();
        RefuseRequests(error.what());
    }
}

void Server::RefuseRequests(const std::string& reason) {
    if (std::exchange(_isDiskFull, true)) return;
    Debug::LogWarningFormat("{0}. Until that changes, all requests are refused", reason);
}

}  // namespace Standin
