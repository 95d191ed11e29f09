#include <bit>
#include <cstring>

#include "protocol/codec/Codec.h"
#include "protocol/codec/Field.h"
#include "protocol/codec/Schema.h"
#include "protocol/codec/Wire.h"

namespace Protocol {
namespace {

using Byte = std::uint8_t;

/// Memory that fills from its end towards its start. Written backwards, a record is complete when its length is
/// due, so one pass over the message is enough.
class Buffer {
public:
    Byte* End() { return _begin + _size; }

    /// `at` with room for `size` bytes in front of it; it moves when the buffer has to grow.
    Byte* Room(Byte* at, std::size_t size) {
        if (static_cast<std::size_t>(at - _begin) >= size) [[likely]]
            return at;
        return Grow(at, size);
    }

private:
    [[gnu::noinline]] Byte* Grow(Byte* at, std::size_t size) {
        const auto used = static_cast<std::size_t>(End() - at);
        const std::size_t newSize = std::max(4 * _size, 2 * (used + size));
        auto memory = std::make_unique_for_overwrite<Byte[]>(newSize);
        Byte* const moved = memory.get() + newSize - used;
        std::memcpy(moved, at, used);
        _memory = std::move(memory);
        _begin = _memory.get();
        _size = newSize;
        return moved;
    }

    Byte _first[4096];  // enough for most messages
    std::unique_ptr<Byte[]> _memory;
    Byte* _begin = _first;
    std::size_t _size = sizeof(_first);
};

/// The longest number with its tag, and the bytes in front that writing them may spoil.
constexpr std::size_t NumberSize = 24;

// All writers take the start of what is written so far and return the new start.

[[gnu::noinline]] Byte* PutLongVarint(Byte* at, std::uint64_t value) {
    const int size = (std::bit_width(value) * 9 + 64) / 64;  // seven bits in each byte
    if (size <= 8) [[likely]] {
        // Spread the groups of seven bits over eight bytes, mark all but the last, and write them in one go. The
        // bytes in front of the number are free and may be spoilt.
        std::uint64_t bytes = (value & 0x0fffffff) | (value & 0xfffffff0000000) << 4;
        bytes = (bytes & 0x00003fff00003fff) | (bytes & 0x0fffc0000fffc000) << 2;
        bytes = (bytes & 0x007f007f007f007f) | (bytes & 0x3f803f803f803f80) << 1;
        bytes = (bytes | 0x8080808080808080) << (64 - 8 * size) & 0x7fffffffffffffff;
        std::memcpy(at - 8, &bytes, 8);
        return at - size;
    }
    at -= size;
    Byte* byte = at;
    for (; value >= 0x80; value >>= 7) *byte++ = static_cast<Byte>(value | 0x80);
    *byte = static_cast<Byte>(value);
    return at;
}

/// One branch for each length: the processor guesses it and need not wait for it to know where the next value goes.
inline Byte* PutVarint(Byte* at, std::uint64_t value) {
    const auto part = [&](int index) { return static_cast<Byte>(value >> 7 * index | 0x80); };
    const auto last = [&](int index) { return static_cast<Byte>(value >> 7 * index); };
    if (value < 1 << 7) {
        at[-1] = last(0);
        return at - 1;
    }
    if (value < 1 << 14) {
        at[-2] = part(0);
        at[-1] = last(1);
        return at - 2;
    }
    if (value < 1 << 21) {
        at[-3] = part(0);
        at[-2] = part(1);
        at[-1] = last(2);
        return at - 3;
    }
    return PutLongVarint(at, value);
}

template <class T>
inline Byte* PutNumber(Byte* at, T value) {
    if constexpr (std::is_floating_point_v<T>) {
        at -= sizeof(T);
        std::memcpy(at, &value, sizeof(T));
        return at;
    } else {
        return PutVarint(at, static_cast<std::uint64_t>(value));  // ten bytes when negative
    }
}

inline Byte* PutTag(Byte* at, const FieldSchema& field) {
    if (field.tag >= 1 << 7) [[unlikely]]
        return PutVarint(at, field.tag);
    at[-1] = static_cast<Byte>(field.tag);
    return at - 1;
}

[[noreturn, gnu::cold, gnu::noinline]] void FailChoice(const EnumerationSchema& type, std::int32_t value) {
    throw Error(std::string(type.name) + " has no value " + std::to_string(value));
}
[[noreturn, gnu::cold, gnu::noinline]] void FailRecord(const FieldSchema& field, const char* why) {
    throw Error(std::string(field.name) + why);
}

Byte* PutFields(Buffer& buffer, const RecordSchema& type, const Object& object, Byte* at, int depth);

Byte* PutBytes(Buffer& buffer, Byte* at, std::string_view bytes) {
    at = buffer.Room(at, bytes.size() + NumberSize) - bytes.size();
    std::memcpy(at, bytes.data(), bytes.size());
    return at;
}

[[gnu::noinline]] Byte* PutText(Buffer& buffer, const FieldSchema& field, std::string_view text, Byte* at) {
    at = PutBytes(buffer, at, text);
    return PutTag(PutVarint(at, text.size()), field);
}

[[gnu::noinline]] Byte* PutRecords(Buffer& buffer, const FieldSchema& field, const void* source, Byte* at, int depth) {
    if (depth >= MaxDepth) FailRecord(field, " nests too deep");
    const RecordAccess& records = field.Records();
    for (std::size_t i = records.count(source); i-- > 0;) {
        const Object* const record = records.at(source, i);
        if (!record) FailRecord(field, " holds an empty pointer");
        const auto written = buffer.End() - at;
        at = buffer.Room(PutFields(buffer, records.schema, *record, at, depth + 1), NumberSize);
        at = PutTag(PutVarint(at, static_cast<std::uint64_t>(buffer.End() - at - written)), field);
    }
    return at;
}

template <class T>
Byte* PutNumbers(Buffer& buffer, const FieldSchema& field, const void* source, Byte* at) {
    const auto& list = *static_cast<const std::vector<T>*>(source);
    if (list.empty()) return at;
    const auto written = buffer.End() - at;
    for (std::size_t i = list.size(); i-- > 0;) {
        at = PutNumber(buffer.Room(at, NumberSize), list[i]);
        if (field.rule == FieldRule::List) at = PutTag(at, field);
    }
    if (field.rule == FieldRule::List) return at;
    at = buffer.Room(at, NumberSize);
    return PutTag(PutVarint(at, static_cast<std::uint64_t>(buffer.End() - at - written)), field);
}

[[gnu::noinline]] Byte* PutList(Buffer& buffer, const FieldSchema& field, const void* source, Byte* at, int depth) {
    switch (field.kind) {
        case FieldKind::Int32:
            return PutNumbers<std::int32_t>(buffer, field, source, at);
        case FieldKind::Int64:
            return PutNumbers<std::int64_t>(buffer, field, source, at);
        case FieldKind::UInt32:
            return PutNumbers<std::uint32_t>(buffer, field, source, at);
        case FieldKind::UInt64:
            return PutNumbers<std::uint64_t>(buffer, field, source, at);
        case FieldKind::Float:
            return PutNumbers<float>(buffer, field, source, at);
        case FieldKind::Double:
            return PutNumbers<double>(buffer, field, source, at);
        case FieldKind::String:
        case FieldKind::Bytes: {
            const auto& texts = *static_cast<const std::vector<std::string>*>(source);
            for (std::size_t i = texts.size(); i-- > 0;) at = PutText(buffer, field, texts[i], at);
            return at;
        }
        case FieldKind::Record:
            return PutRecords(buffer, field, source, at, depth);
        case FieldKind::Bool:
        case FieldKind::Enumeration:
            break;  // no lists of them
    }
    return at;
}

template <class T>
inline Byte* PutSingle(const FieldSchema& field, const void* source, Byte* at) {
    const auto& slot = *static_cast<const Slot<T>*>(source);
    return slot.specified ? PutTag(PutNumber(at, slot.value), field) : at;
}

Byte* PutFields(Buffer& buffer, const RecordSchema& type, const Object& object, Byte* at, int depth) {
    const std::span<const FieldSchema> fields = type.fields;
    // Numbers are written without looking at the buffer; whatever else is written leaves room for them.
    const std::size_t room = fields.size() * NumberSize;
    if (const std::string_view unknown = object.UnknownFields(); !unknown.empty()) [[unlikely]]
        at = PutBytes(buffer, at, unknown);
    at = buffer.Room(at, room);

    // Repeated code gives the processor more branches to learn the pattern of a message from.
#pragma GCC unroll 4
    for (const FieldSchema* next = fields.data() + fields.size(); next != fields.data();) {
        const FieldSchema& field = *--next;
        const void* const source = reinterpret_cast<const std::byte*>(&object) + field.offset;
        // Most fields of most messages are absent, and one look at their first eight bytes tells (see Slot): a null
        // pointer begins an empty record pointer and a list that never held anything.
        std::uint64_t start;
        std::memcpy(&start, source, sizeof start);
        if (start == 0) continue;
        if (field.kind == FieldKind::Int32 && field.rule == FieldRule::Single) {  // three out of four fields
            at = PutTag(PutNumber(at, std::bit_cast<Slot<std::int32_t>>(start).value), field);
            continue;
        }
        if (field.rule != FieldRule::Single) {
            at = buffer.Room(PutList(buffer, field, source, at, depth), room);
            continue;
        }
        switch (field.kind) {
            case FieldKind::Int32:
                at = PutSingle<std::int32_t>(field, source, at);
                break;
            case FieldKind::Int64:
                at = PutSingle<std::int64_t>(field, source, at);
                break;
            case FieldKind::Bool:
            case FieldKind::UInt32:
                at = PutSingle<std::uint32_t>(field, source, at);
                break;
            case FieldKind::UInt64:
                at = PutSingle<std::uint64_t>(field, source, at);
                break;
            case FieldKind::Float:
                at = PutSingle<float>(field, source, at);
                break;
            case FieldKind::Double:
                at = PutSingle<double>(field, source, at);
                break;
            case FieldKind::Enumeration: {
                const auto& slot = *static_cast<const Slot<std::int32_t>*>(source);
                if (slot.specified && !field.Enumeration().Find(slot.value))
                    FailChoice(field.Enumeration(), slot.value);
                at = PutSingle<std::int32_t>(field, source, at);
                break;
            }
            case FieldKind::String:
            case FieldKind::Bytes: {
                const auto& text = *static_cast<const StringField*>(source);
                if (text.Specified()) at = buffer.Room(PutText(buffer, field, text, at), room);
                break;
            }
            case FieldKind::Record:
                at = buffer.Room(PutRecords(buffer, field, source, at, depth), room);
                break;
        }
    }
    return at;
}

std::string_view PutMessage(Buffer& buffer, const Object& message) {
    try {
        const Byte* const start = PutFields(buffer, message.Type(), message, buffer.End(), 1);
        return {reinterpret_cast<const char*>(start), static_cast<std::size_t>(buffer.End() - start)};
    } catch (const Error& error) {
        throw Error(std::string(message.Type().name) + ": " + error.what());
    }
}

}  // namespace

std::string Encode(const Object& message) {
    Buffer buffer;
    return std::string(PutMessage(buffer, message));
}

void Encode(const Object& message, std::string& bytes) {
    Buffer buffer;
    bytes += PutMessage(buffer, message);
}

bool operator==(const Object& left, const Object& right) {
    return &left.Type() == &right.Type() && Encode(left) == Encode(right);
}

}  // namespace Protocol
