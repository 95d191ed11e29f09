#include "tools/standin/StateFile.h"

#include <zlib.h>

#include "engine/device/Files.h"
#include "protocol/codec/Codec.h"
#include "protocol/codec/Registry.h"

// The file: Magic, the players, and the CRC-32 of all that. A player: account, id, the count of his records, each as
// the name of its type and its body, then the count of his numbers, each as name and value. Numbers take eight bytes,
// the lowest first; texts begin with their length.

namespace Standin {

namespace {

constexpr std::string_view Magic = "Bowsprit stand-in 1\n";
constexpr std::size_t NumberSize = 8;

void Put(std::string& bytes, std::uint64_t number) {
    for (std::size_t i = 0; i < NumberSize; ++i) bytes += char(number >> (8 * i));
}
void Put(std::string& bytes, std::string_view text) {
    Put(bytes, text.size());
    bytes += text;
}

std::string_view Take(std::string_view& bytes, std::size_t size) {
    if (size > bytes.size()) throw std::runtime_error("it ends too early");
    const std::string_view taken = bytes.substr(0, size);
    bytes.remove_prefix(size);
    return taken;
}
std::uint64_t TakeNumber(std::string_view& bytes) {
    std::uint64_t number = 0;
    for (int shift = 0; const char byte : Take(bytes, NumberSize))
        number |= std::uint64_t(std::uint8_t(byte)) << std::exchange(shift, shift + 8);
    return number;
}
std::string_view TakeText(std::string_view& bytes) {
    return Take(bytes, TakeNumber(bytes));
}

std::uint64_t Checksum(std::string_view bytes) {
    return crc32_z(0, reinterpret_cast<const Bytef*>(bytes.data()), bytes.size());
}

PlayerState TakePlayer(std::string_view& bytes) {
    PlayerState player{.account = TakeNumber(bytes), .id = TakeNumber(bytes)};
    for (auto count = TakeNumber(bytes); count > 0; --count) {
        const std::string_view name = TakeText(bytes);
        const Protocol::RecordSchema* const type = Protocol::FindRecord(name);
        if (!type) throw std::runtime_error("there is no record " + std::string(name));
        player.records[type] = Protocol::Decode(*type, TakeText(bytes));
    }
    for (auto count = TakeNumber(bytes); count > 0; --count) {
        const std::string name(TakeText(bytes));
        player.numbers[name] = std::int64_t(TakeNumber(bytes));
    }
    return player;
}

}  // namespace

std::vector<PlayerState> StateFile::Read() {
    std::vector<PlayerState> players;
    if (!std::filesystem::exists(_path)) return players;
    try {
        const std::string file = Engine::ReadFile(_path);
        std::string_view rest = file;
        std::string_view content = Take(rest, std::max(file.size(), NumberSize) - NumberSize);
        if (TakeNumber(rest) != Checksum(content) || Take(content, Magic.size()) != Magic)
            throw std::runtime_error("it is damaged");
        while (!content.empty()) Update(players.emplace_back(TakePlayer(content)));
    } catch (const std::exception& error) {
        throw std::runtime_error("Cannot read " + _path.string() + ": " + error.what());
    }
    _hasChanged = false;
    return players;
}

void StateFile::Update(const PlayerState& player) {
    std::string bytes;
    Put(bytes, player.account);
    Put(bytes, player.id);
    Put(bytes, player.records.size());
    for (const auto& [type, record] : player.records) {
        Put(bytes, type->name);
        Put(bytes, Protocol::Encode(*record));
    }
    Put(bytes, player.numbers.size());
    for (const auto& [name, number] : player.numbers) {
        Put(bytes, name);
        Put(bytes, std::uint64_t(number));
    }
    std::string& kept = _players[player.account];
    _hasChanged |= bytes != kept;
    kept = std::move(bytes);
}

void StateFile::Write() {
    if (!_hasChanged) return;
    std::string file(Magic);
    for (const auto& [account, bytes] : _players) file += bytes;
    Put(file, Checksum(file));
    Engine::ReplaceFile(_path, file);
    _hasChanged = false;
}

}  // namespace Standin
