#include "tools/standin/StateFile.h"

#include <zlib.h>

#include <algorithm>
#include <optional>
#include <unordered_map>
#include <utility>

#include "engine/device/Files.h"
#include "engine/device/GrowingFile.h"
#include "protocol/codec/Codec.h"
#include "protocol/codec/Registry.h"

// The file: Magic and blocks. A block: its length, its CRC-32 and changes, each as the account, the name and the
// difference of an entry. The first block makes all entries; a crash may have cut the last one off.
// An entry: a player's account and id, or 0 and the name of something shared; the count of its records, each as the
// name of its type and its body; then the count of its numbers, each as name and value. Numbers take eight bytes, the
// lowest first; texts begin with their length. Older files: OldMagic, the entries, and the CRC-32 of all that.

namespace Standin {

namespace {

constexpr std::string_view Program = "Bowsprit stand-in ", Magic = "Bowsprit stand-in 2\n",
                           OldMagic = "Bowsprit stand-in 1\n";
constexpr std::size_t NumberSize = 8;

// Beyond them the file is written anew, so that it stays small and is soon read.
constexpr std::size_t MostGrowth = 4, MostBlocks = 500;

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

std::string Block(std::string_view entries) {
    std::string block;
    Put(block, entries.size());
    Put(block, Checksum(entries));
    return block += entries;
}
/// Nothing at the end, nor for what a crash has cut off or left empty. Throws when others follow a damaged one.
std::optional<std::string_view> TakeBlock(std::string_view& bytes) {
    if (bytes.size() < 2 * NumberSize) return {};
    const std::uint64_t size = TakeNumber(bytes), checksum = TakeNumber(bytes);
    const std::string_view entries = Take(bytes, std::min<std::uint64_t>(size, bytes.size()));
    if (size == 0) return {};
    if (entries.size() == size && Checksum(entries) == checksum) return entries;
    if (!bytes.empty()) throw std::runtime_error("it is damaged");
    return {};
}
std::vector<std::string_view> BlocksOf(std::string_view file) {
    if (!file.starts_with(Magic))
        throw std::runtime_error(file.starts_with(Program) ? "it was written by another version" : "it is damaged");
    file.remove_prefix(Magic.size());
    std::vector<std::string_view> blocks;
    while (const auto block = TakeBlock(file)) blocks.push_back(*block);
    if (blocks.empty()) throw std::runtime_error("it is damaged");
    return blocks;
}
std::string_view OldEntries(std::string_view file) {
    std::string_view content = Take(file, std::max(file.size(), NumberSize) - NumberSize);
    if (TakeNumber(file) != Checksum(content)) throw std::runtime_error("it is damaged");
    content.remove_prefix(OldMagic.size());
    return content;
}

/// What has to be added to pieces of the old bytes to make the present ones: a text, and then for each piece its place,
/// its length and the text that follows. A map of many things, of which few have changed, would else be written whole.
std::string Difference(std::string_view old, std::string_view present) {
    constexpr std::size_t least = 32;
    std::unordered_map<std::string_view, std::size_t> places;
    for (std::size_t place = 0; place + least <= old.size(); place += least)
        places.emplace(old.substr(place, least), place);
    std::string difference;
    std::size_t begin = 0;  // of the next text
    for (std::size_t at = 0; at + least <= present.size();) {
        const auto found = places.find(present.substr(at, least));
        if (found == places.end()) {
            ++at;
            continue;
        }
        const std::string_view from = old.substr(found->second), to = present.substr(at);
        const std::size_t size = std::size_t(std::ranges::mismatch(from, to).in1 - from.begin());
        Put(difference, present.substr(begin, at - begin));
        Put(difference, found->second);
        Put(difference, size);
        begin = at += size;
    }
    Put(difference, present.substr(begin));
    return difference;
}
std::string Changed(std::string_view old, std::string_view difference) {
    std::string present(TakeText(difference));
    while (!difference.empty()) {
        std::string_view piece = old;
        Take(piece, TakeNumber(difference));
        present += Take(piece, TakeNumber(difference));
        present += TakeText(difference);
    }
    return present;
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
    if (!std::filesystem::exists(_path)) return {};
    try {
        const std::string file = Engine::ReadFile(_path);
        std::vector<Entry> entries;
        if (file.starts_with(OldMagic)) {
            for (std::string_view rest = OldEntries(file); !rest.empty();) {
                const std::string_view start = rest;
                const Entry& entry = entries.emplace_back(TakeEntry(rest));
                _entries[{entry.account, entry.name}] = start.substr(0, start.size() - rest.size());
            }
            return entries;
        }
        for (std::string_view block : BlocksOf(file)) {
            _length = std::size_t(block.data() + block.size() - file.data());
            ++_blockCount;
            while (!block.empty()) {
                const std::uint64_t account = TakeNumber(block);
                std::string& entry = _entries[{account, std::string(TakeText(block))}];
                entry = Changed(entry, TakeText(block));
            }
        }
        std::erase_if(_entries, [](const auto& entry) { return entry.second.empty(); });
        for (const auto& [key, bytes] : _entries) {
            std::string_view rest = bytes;
            entries.push_back(TakeEntry(rest));
        }
        return entries;
    } catch (const std::exception& error) {
        throw std::runtime_error("Cannot read " + _path.string() + ": " + error.what() +
                                 ". If you move it away, all players begin anew");
    }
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
    _changes[{account, name}] = std::move(bytes);
}

void StateFile::Write() {
    if (!std::filesystem::exists(_path)) _length = 0;
    std::string changes;
    for (const auto& [key, bytes] : _changes) {
        const auto entry = _entries.find(key);
        const std::string_view old = entry != _entries.end() ? std::string_view(entry->second) : std::string_view();
        if (bytes == old) continue;
        Put(changes, key.first);
        Put(changes, key.second);
        Put(changes, Difference(old, bytes));
    }
    if (_length > 0 && !changes.empty()) {
        changes = Block(changes);
        Engine::GrowingFile(_path, _length).Store(changes);
        _length += changes.size();
        ++_blockCount;
    }
    for (auto& [key, bytes] : std::exchange(_changes, {}))
        if (bytes.empty())
            _entries.erase(key);
        else
            _entries[key] = std::move(bytes);

    std::size_t size = 0;
    for (const auto& [key, bytes] : _entries) size += bytes.size();
    if (_length > 0 && _length <= MostGrowth * size && _blockCount < MostBlocks) return;
    try {
        WriteAnew();
    } catch (const std::system_error&) {
        if (_length == 0) throw;  // else everything is stored already
    }
}

void StateFile::WriteAnew() {
    std::string entries;
    for (const auto& [key, bytes] : _entries) {
        Put(entries, key.first);
        Put(entries, key.second);
        Put(entries, Difference({}, bytes));
    }
    const std::string file = std::string(Magic) + Block(entries);
    Engine::ReplaceFile(_path, file);
    _length = file.size();
    _blockCount = 1;
}

}  // namespace Standin
