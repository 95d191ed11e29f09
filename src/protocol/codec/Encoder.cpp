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

/// The longest number with its tag.
constexpr std::size_t NumberSize = 16;

// All writers take the start of what is written so far and return the new start.

inline Byte* PutVarint(Byte* at, std::uint64_t value) {
    if (value < 0x80) [[likely]] {
        *--at = static_cast<Byte>(value);
        return at;
    }
    const int size = (std::bit_width(value) + 6) / 7;
    at -= size;
    Byte* byte = at;
    for (; value >= 0x80; value >>= 7) *byte++ = static_cast<Byte>(value | 0x80);
    *byte = static_cast<Byte>(value);
    return at;
}

Byte* PutBytes(Buffer& buffer, Byte* at, std::string_view bytes) {
    at = buffer.Room(at, bytes.size() + NumberSize) - bytes.size();
    std::memcpy(at, bytes.data(), bytes.size());
    return at;
}

inline Byte* PutNumber(const FieldSchema& field, Byte* at, std::int32_t value) {
    if (field.kind == FieldKind::Enumeration && !field.Enumeration().Find(value))
        throw Error(std::string(field.Enumeration().name) + " has no value " + std::to_string(value));
    return PutVarint(at, static_cast<std::uint64_t>(std::int64_t{value}));  // ten bytes when negative
}
inline Byte* PutNumber(const FieldSchema&, Byte* at, std::int64_t value) {
    return PutVarint(at, static_cast<std::uint64_t>(value));
}
inline Byte* PutNumber(const FieldSchema&, Byte* at, std::uint32_t value) {
    return PutVarint(at, value);
}
inline Byte* PutNumber(const FieldSchema&, Byte* at, std::uint64_t value) {
    return PutVarint(at, value);
}
inline Byte* PutNumber(const FieldSchema&, Byte* at, bool value) {
    return PutVarint(at, value);
}
template <class T>
requires std::is_floating_point_v<T>
inline Byte* PutNumber(const FieldSchema&, Byte* at, T value) {
    at -= sizeof(T);
    std::memcpy(at, &value, sizeof(T));
    return at;
}

template <class T>
inline Byte* PutNumbers(Buffer& buffer, const FieldSchema& field, const void* source, Byte* at) {
    if (field.rule == FieldRule::Single) [[likely]] {
        const auto& slot = *static_cast<const Slot<T>*>(source);
        if (!slot.specified) return at;
        return PutVarint(PutNumber(field, buffer.Room(at, NumberSize), slot.value), field.tag);
    }
    if constexpr (!std::is_same_v<T, bool>) {
        const auto& list = *static_cast<const std::vector<T>*>(source);
        if (list.empty()) return at;
        const auto end = buffer.End() - at;
        at = buffer.Room(at, (list.size() + 1) * NumberSize);
        for (std::size_t i = list.size(); i-- > 0;) {
            at = PutNumber(field, at, list[i]);
            if (field.rule == FieldRule::List) at = PutVarint(at, field.tag);
        }
        if (field.rule == FieldRule::PackedList)
            at = PutVarint(PutVarint(at, static_cast<std::uint64_t>(buffer.End() - at - end)), field.tag);
    }
    return at;
}

Byte* PutText(Buffer& buffer, const FieldSchema& field, std::string_view text, Byte* at) {
    return PutVarint(PutVarint(PutBytes(buffer, at, text), text.size()), field.tag);
}

Byte* PutFields(Buffer& buffer, const Object& object, Byte* at, int depth);

Byte* PutRecord(Buffer& buffer, const FieldSchema& field, const Object* record, Byte* at, int depth) {
    if (!record) throw Error(std::string(field.name) + " holds an empty pointer");
    if (depth >= MaxDepth) throw Error("the records nest too deep");
    const auto end = buffer.End() - at;
    at = buffer.Room(PutFields(buffer, *record, at, depth + 1), NumberSize);
    return PutVarint(PutVarint(at, static_cast<std::uint64_t>(buffer.End() - at - end)), field.tag);
}

Byte* PutFields(Buffer& buffer, const Object& object, Byte* at, int depth) {
    if (const std::string_view unknown = object.UnknownFields(); !unknown.empty()) at = PutBytes(buffer, at, unknown);
    const std::span<const FieldSchema> fields = object.Type().fields;
    for (const FieldSchema* next = fields.data() + fields.size(); next != fields.data();) {
        const FieldSchema& field = *--next;
        const void* const source = reinterpret_cast<const std::byte*>(&object) + field.offset;
        switch (field.kind) {
            case FieldKind::Int32:
            case FieldKind::Enumeration:
                at = PutNumbers<std::int32_t>(buffer, field, source, at);
                break;
            case FieldKind::Int64:
                at = PutNumbers<std::int64_t>(buffer, field, source, at);
                break;
            case FieldKind::UInt32:
                at = PutNumbers<std::uint32_t>(buffer, field, source, at);
                break;
            case FieldKind::UInt64:
                at = PutNumbers<std::uint64_t>(buffer, field, source, at);
                break;
            case FieldKind::Bool:
                at = PutNumbers<bool>(buffer, field, source, at);
                break;
            case FieldKind::Float:
                at = PutNumbers<float>(buffer, field, source, at);
                break;
            case FieldKind::Double:
                at = PutNumbers<double>(buffer, field, source, at);
                break;
            case FieldKind::String:
            case FieldKind::Bytes:
                if (field.rule == FieldRule::Single) {
                    const auto& text = *static_cast<const StringField*>(source);
                    if (text.Specified()) at = PutText(buffer, field, text, at);
                } else {
                    const auto& texts = *static_cast<const std::vector<std::string>*>(source);
                    for (std::size_t i = texts.size(); i-- > 0;) at = PutText(buffer, field, texts[i], at);
                }
                break;
            case FieldKind::Record: {
                const RecordAccess& records = field.Records();
                for (std::size_t i = records.count(source); i-- > 0;)
                    at = PutRecord(buffer, field, records.at(source, i), at, depth);
                break;
            }
        }
    }
    return at;
}

}  // namespace

std::string Encode(const Object& message) {
    std::string bytes;
    Encode(message, bytes);
    return bytes;
}

void Encode(const Object& message, std::string& bytes) {
    Buffer buffer;
    const Byte* start;
    try {
        start = PutFields(buffer, message, buffer.End(), 1);
    } catch (const Error& error) {
        throw Error(std::string(message.Type().name) + ": " + error.what());
    }
    bytes.append(reinterpret_cast<const char*>(start), static_cast<std::size_t>(buffer.End() - start));
}

bool operator==(const Object& left, const Object& right) {
    return &left.Type() == &right.Type() && Encode(left) == Encode(right);
}

}  // namespace Protocol
