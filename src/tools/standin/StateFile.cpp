#include "tools/standin/StateFile.h"

#include <zlib.h>

#include <utility>

#include "engine/device/Files.h"
#include "protocol/codec/Codec.h"
#include "protocol/codec/Registry.h"

// The file: Magic, the entries, and the CRC-32 of all that. An entry: a player's account and id, or 0 and the name of
// something shared; the count of its records, each as the name of its type and its body; then the count of its numbers,
// each as name and value. Numbers take eight bytes, the lowest first; texts begin with their length.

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

StateFile::Entry TakeEntry(std::string_view& bytes) {
    StateFile::Entry entry{.account = TakeNumber(bytes)};
    if (entry.account != 0)
        entry.id = TakeNumber(bytes);
    else
        entry.name = TakeText(bytes);
    for (auto count = TakeNumber(bytes); count > 0; --count) {
        const std::string_view name = TakeText(bytes);
        const Protocol::RecordSchema* const type = Protocol::FindRecord(name);
        if (!type) throw std::runtime_error("there is no record " + std::string(name));
        entry.kept.records[type] = Protocol::Decode(*type, TakeText(bytes));
    }
    for (auto count = TakeNumber(bytes); count > 0; --count) {
        const std::string name(TakeText(bytes));
        entry.kept.numbers[name] = std::int64_t(TakeNumber(bytes));
    }
    return entry;
}

}  // namespace

std::vector<StateFile::Entry> StateFile::Read() {
    std::vector<Entry> entries;
    if (!std::filesystem::exists(_path)) return entries;
    try {
        const std::string file = Engine::ReadFile(_path);
        std::string_view rest = file;
        std::string_view content = Take(rest, std::max(file.size(), NumberSize) - NumberSize);
        if (TakeNumber(rest) != Checksum(content)) throw std::runtime_error("it is damaged");
        if (Take(content, Magic.size()) != Magic) throw std::runtime_error("it was written by another version");
        while (!content.empty()) {
            const Entry& entry = entries.emplace_back(TakeEntry(content));
            Update(entry.account, entry.id, entry.name, entry.kept);
        }
    } catch (const std::exception& error) {
        throw std::runtime_error("Cannot read " + _path.string() + ": " + error.what() +
                                 ". If you move it away, all players begin anew");
    }
    _hasChanged = false;
    return entries;
}

void StateFile::Update(std::uint64_t account, std::uint64_t id, const std::string& name, const KeptState& kept) {
    std::string bytes;
    Put(bytes, account);
    if (account != 0)
        Put(bytes, id);
    else
        Put(bytes, name);
    Put(bytes, kept.records.size());
    for (const auto& [type, record] : kept.records) {
        Put(bytes, type->name);
        Put(bytes, Protocol::Encode(*record));
    }
    Put(bytes, kept.numbers.size());
    for (const auto& [key, number] : kept.numbers) {
        Put(bytes, key);
        Put(bytes, std::uint64_t(number));
    }
    std::string& written = _entries[{account, name}];
    _hasChanged |= bytes != written;
    written = std::move(bytes);
}

void StateFile::Write() {
    if (!_hasChanged) return;
    std::string file(Magic);
    for (const auto& [owner, bytes] : _entries) file += bytes;
    Put(file, Checksum(file));
    Engine::ReplaceFile(_path, file);
    _hasChanged = false;
}

}  // namespace Standin
