/*
 * Reads a message body from front to back and puts the values straight into the members of the
 * object. ReadFields takes a tag, finds its field in the schema, works out the address of the
 * member and leaves the value to the reader for its kind. The readers share no state: they get a
 * position and an end, and return the position behind what they consumed. Records go through
 * ReadFields again with a nearer end, which keeps them inside their own bytes. Faults in the body
 * are thrown as an Error, and Merge puts the name of the message in front.
 */
#include <bit>
#include <cstring>

#include "protocol/codec/Codec.h"
#include "protocol/codec/Field.h"
#include "protocol/codec/Schema.h"
#include "protocol/codec/Wire.h"

static_assert(std::endian::native == std::endian::little, "fixed-width values are copied as they stand");

namespace Protocol {
namespace {

using Byte = std::uint8_t;

[[noreturn, gnu::cold]] void Fail(const char* what) {
    throw Error(what);
}
[[noreturn, gnu::cold]] void FailEnumeration(const EnumerationSchema& type, std::int32_t value) {
    throw Error(std::string(type.name) + " has no value " + std::to_string(value));
}

/// A value and the place behind it. Small enough to travel in registers.
struct Varint {
    std::uint64_t value;
    const Byte* next;
};

[[gnu::noinline]] Varint ReadLongVarint(const Byte* at, const Byte* end) {
    std::uint64_t value = 0;
    // Ten rounds of seven bits cover 64 bits. In the tenth the shift is 63, so only the lowest bit
    // of that byte still counts.
    for (int shift = 0; shift < 70; shift += 7) {
        if (at == end) Fail("the body ends inside a number");
        const Byte byte = *at++;
        value |= static_cast<std::uint64_t>(byte & 0x7f) << shift;
        if (byte < 0x80) return {value, at};
    }
    Fail("a number is longer than ten bytes");
}

inline Varint ReadVarint(const Byte* at, const Byte* end) {
    // Both bytes can be looked at without further checks. A number in the very last byte of the
    // body takes the long way, which tests for the end before each byte.
    if (end - at >= 2) [[likely]] {
        if (at[0] < 0x80) return {at[0], at + 1};
        // For example, 0x96 0x01 gives 22 + (1 << 7) = 150.
        if (at[1] < 0x80) return {(at[0] & 0x7fu) | static_cast<std::uint64_t>(at[1]) << 7, at + 2};
    }
    return ReadLongVarint(at, end);
}

inline Varint ReadTag(const Byte* at, const Byte* end) {
    const Varint tag = ReadVarint(at, end);
    // Below 8 the field number would be 0. The upper bound lets callers cut the tag to 32 bits
    // without loss.
    if (tag.value > UINT32_MAX || tag.value < 8) [[unlikely]]
        Fail("a field number is out of range");
    return tag;
}

/// The length that stands in front of a text, record or packed list; never more than the body still holds.
inline Varint ReadLength(const Byte* at, const Byte* end) {
    const Varint length = ReadVarint(at, end);
    // The length is compared with what is left before anyone adds it to a pointer, so a huge
    // length cannot carry the position past the end.
    if (length.value > static_cast<std::size_t>(end - length.next)) [[unlikely]]
        Fail("the body holds less than it claims");
    return length;
}

/// The place behind a value that nobody interprets.
const Byte* Skip(std::uint32_t tag, const Byte* at, const Byte* end, int depth) {
    const auto fixed = [&](std::ptrdiff_t size) {
        if (end - at < size) Fail("the body ends inside a number");
        return at + size;
    };
    switch (WireTypeOf(tag)) {
        case WireType::Varint:
            return ReadVarint(at, end).next;
        case WireType::Fixed64:
            return fixed(8);
        case WireType::Fixed32:
            return fixed(4);
        case WireType::Length: {
            const Varint length = ReadLength(at, end);
            return length.next + length.value;
        }
        case WireType::GroupStart:
            // Groups call Skip again for what they contain, so the limit also bounds the stack.
            if (depth >= MaxDepth) Fail("the body nests too deep");
            for (;;) {
                const Varint inner = ReadTag(at, end);
                // Start and end of a group differ by one in the wire type: field 2 opens with 2 <<
                // 3 | 3 = 19 and closes with 20. An end with another number goes into Skip and
                // fails there.
                if (inner.value == tag + 1) return inner.next;  // the end of this group
                at = Skip(static_cast<std::uint32_t>(inner.value), inner.next, end, depth + 1);
            }
        case WireType::GroupEnd:
            break;
    }
    Fail("a field has no valid wire type");
}

/// How often the field that starts at `at` follows itself without another in between, this one included.
std::size_t CountRepeats(std::uint32_t tag, const Byte* at, const Byte* end) {
    std::size_t count = 0;
    for (;;) {
        at = Skip(tag, at, end, 0);
        ++count;
        if (at == end) return count;
        const Varint next = ReadTag(at, end);
        if (next.value != tag) return count;
        at = next.next;
    }
}

// One reader per kind of number.

template <class T>
struct VarintNumber {
    using Value = T;
    static constexpr WireType wireType = WireType::Varint;
    static const Byte* Read(const FieldSchema&, const Byte* at, const Byte* end, T& value) {
        const Varint number = ReadVarint(at, end);
        // Negative 32-bit numbers arrive widened to 64 bits; the cast keeps the low half, so ten
        // bytes for -1 become -1 again.
        value = static_cast<T>(number.value);
        return number.next;
    }
    static std::ptrdiff_t Count(const Byte* at, const Byte* end) {
        // Only the last byte of a varint is below 0x80, so counting those bytes counts the
        // numbers: 0x96 0x01 0x05 holds two.
        return std::count_if(at, end, [](Byte byte) { return byte < 0x80; });
    }
};

struct Truth : VarintNumber<std::uint32_t> {
    static const Byte* Read(const FieldSchema&, const Byte* at, const Byte* end, std::uint32_t& value) {
        const Varint number = ReadVarint(at, end);
        // Checked at full width, before the cast; otherwise 1 << 32 would pass as 0.
        if (number.value > 1) Fail("a truth value is neither 0 nor 1");
        value = static_cast<std::uint32_t>(number.value);
        return number.next;
    }
};

struct Choice : VarintNumber<std::int32_t> {
    static const Byte* Read(const FieldSchema& field, const Byte* at, const Byte* end, std::int32_t& value) {
        const Varint number = ReadVarint(at, end);
        const auto choice = static_cast<std::int32_t>(number.value);
        // The value is stored only once the schema knows it, so a single field keeps its old
        // number when this throws.
        if (!field.Enumeration().Find(choice)) FailEnumeration(field.Enumeration(), choice);
        value = choice;
        return number.next;
    }
};

template <class T>
struct FixedNumber {
    using Value = T;
    static constexpr WireType wireType = sizeof(T) == 4 ? WireType::Fixed32 : WireType::Fixed64;
    static const Byte* Read(const FieldSchema&, const Byte* at, const Byte* end, T& value) {
        if (static_cast<std::size_t>(end - at) < sizeof(T)) Fail("the body ends inside a number");
        // The body gives no alignment, hence a copy instead of a cast pointer.
        std::memcpy(&value, at, sizeof(T));
        return at + sizeof(T);
    }
    static std::ptrdiff_t Count(const Byte* at, const Byte* end) {
        // A remainder is not counted but still noticed: ten bytes of floats count as two, and the
        // third read fails for lack of bytes.
        return (end - at) / static_cast<std::ptrdiff_t>(sizeof(T));
    }
};

template <class Value>
void MakeRoom(std::vector<Value>& list, std::uint32_t tag, const Byte* at, const Byte* end) {
    // Looking ahead costs a pass over the run, so it happens only when the list is full. As for
    // CountRepeats, `at` must be in front of the value and behind its tag.
    if (list.size() == list.capacity()) Expect(list, CountRepeats(tag, at, end));
}

/// Reads a number, or all elements of a list that follow each other. Lists come packed or one by one.
template <class Number>
const Byte* ReadNumber(const FieldSchema& field, void* target, std::uint32_t tag, const Byte* at, const Byte* end) {
    using Value = typename Number::Value;
    // The wire type decides between the two forms, not the rule in the schema, so a list is read
    // either way. A single number is never taken as packed.
    const bool packed = field.rule != FieldRule::Single && WireTypeOf(tag) == WireType::Length;
    if (WireTypeOf(tag) != Number::wireType && !packed) [[unlikely]]
        Fail("a number has the wrong wire type");
    if (field.rule == FieldRule::Single) [[likely]] {
        auto& slot = *static_cast<Slot<Value>*>(target);
        at = Number::Read(field, at, end, slot.value);
        // Set after the read, so a number that fails does not mark an absent field as present.
        slot.specified = true;
        return at;
    }
    auto& list = *static_cast<std::vector<Value>*>(target);
    if (!packed) {
        MakeRoom(list, tag, at, end);
        return Number::Read(field, at, end, list.emplace_back());
    }
    const Varint length = ReadLength(at, end);
    const Byte* const packedEnd = length.next + length.value;
    Expect(list, static_cast<std::size_t>(Number::Count(length.next, packedEnd)));
    // The end of the list serves as the end for each element. None can reach beyond it, so the
    // loop meets packedEnd exactly; an empty list adds nothing.
    for (at = length.next; at != packedEnd;) at = Number::Read(field, at, packedEnd, list.emplace_back());
    return at;
}

const Byte* ReadText(const FieldSchema& field, void* target, std::uint32_t tag, const Byte* at, const Byte* end) {
    const Varint length = ReadLength(at, end);
    const auto* const text = reinterpret_cast<const char*>(length.next);
    if (field.rule != FieldRule::Single) {
        auto& list = *static_cast<std::vector<std::string>*>(target);
        MakeRoom(list, tag, at, end);
        list.emplace_back(text, length.value);
    } else {
        auto& string = *static_cast<StringField*>(target);
        string.SetSpecified(true);
        // A later text replaces the earlier one, byte strings grow.
        if (field.kind == FieldKind::Bytes)
            string.append(text, length.value);
        else
            string.assign(text, length.value);
    }
    return length.next + length.value;
}

/// The field with this number, or null. Fields mostly arrive in the order of the schema: the search starts at the
/// previous one.
inline const FieldSchema* FindField(std::span<const FieldSchema> fields, const FieldSchema* previous,
                                    std::uint32_t number) {
    const FieldSchema* const last = fields.data() + fields.size();
    // This needs fields sorted by number. With 1, 2, 5 and 9, a 9 after a 5 takes one step, a
    // repeated 5 none, and a 2 after a 9 starts again at the front.
    const FieldSchema* field = previous && previous->Number() <= number ? previous : fields.data();
    while (field != last && field->Number() < number) ++field;
    return field != last && field->Number() == number ? field : nullptr;
}

void ReadFields(Object& object, const Byte* at, const Byte* end, int depth);

const Byte* ReadRecord(Object& record, const Byte* at, const Byte* end, int depth) {
    const Varint length = ReadLength(at, end);
    const Byte* const recordEnd = length.next + length.value;
    ReadFields(record, length.next, recordEnd, depth + 1);
    return recordEnd;
}

/// Reads all elements that follow each other.
const Byte* ReadRecords(const FieldSchema& field, void* list, const Byte* at, const Byte* end, int depth) {
    const RecordAccess& records = field.Records();
    // The count also vouches for the tags: the loops below step over that many without comparing
    // them again.
    std::size_t left = CountRepeats(field.tag, at, end);
    for (;;) {
        // Elements are handled in groups of at most GroupSize. If that were 4, ten elements would
        // come as 4, 4 and 2.
        const std::size_t size = std::min(left, GroupSize);
        const std::shared_ptr<void> group = records.allocate(list, left);
        for (std::size_t i = 0; i < size; ++i) {
            // The first tag of a group is already consumed, by ReadFields for the first group and
            // at the end of this loop for later ones.
            if (i > 0) at = ReadTag(at, end).next;
            at = ReadRecord(records.append(list, group, i), at, end, depth);
        }
        left -= size;
        if (left == 0) return at;
        at = ReadTag(at, end).next;
    }
}

void ReadFields(Object& object, const Byte* at, const Byte* const end, int depth) {
    const std::span<const FieldSchema> fields = object.Type().fields;
    const FieldSchema* previous = nullptr;
    while (at != end) {
        const Byte* const start = at;
        const Varint tagAndNext = ReadTag(at, end);
        const auto tag = static_cast<std::uint32_t>(tagAndNext.value);
        at = tagAndNext.next;

        const FieldSchema* const found = FindField(fields, previous, tag >> 3);
        if (!found) [[unlikely]] {
            at = Skip(tag, at, end, depth);
            // The bytes are kept with their tag, from `start` on, so that the encoder can put them
            // back into a body as they are.
            object.KeepUnknown({reinterpret_cast<const char*>(start), static_cast<std::size_t>(at - start)});
            continue;
        }
        const FieldSchema& field = *found;
        previous = found;
        // The offset leads to the member itself. Its C++ type must match the kind and rule in the
        // schema, because the readers cast this pointer without a check.
        void* const target = reinterpret_cast<std::byte*>(&object) + field.offset;
        switch (field.kind) {
            case FieldKind::Int32:
                at = ReadNumber<VarintNumber<std::int32_t>>(field, target, tag, at, end);
                continue;
            case FieldKind::Int64:
                at = ReadNumber<VarintNumber<std::int64_t>>(field, target, tag, at, end);
                continue;
            case FieldKind::UInt32:
                at = ReadNumber<VarintNumber<std::uint32_t>>(field, target, tag, at, end);
                continue;
            case FieldKind::UInt64:
                at = ReadNumber<VarintNumber<std::uint64_t>>(field, target, tag, at, end);
                continue;
            case FieldKind::Bool:
                at = ReadNumber<Truth>(field, target, tag, at, end);
                continue;
            case FieldKind::Enumeration:
                at = ReadNumber<Choice>(field, target, tag, at, end);
                continue;
            case FieldKind::Float:
                at = ReadNumber<FixedNumber<float>>(field, target, tag, at, end);
                continue;
            case FieldKind::Double:
                at = ReadNumber<FixedNumber<double>>(field, target, tag, at, end);
                continue;
            case FieldKind::String:
            case FieldKind::Bytes:
                // The number already matches, so comparing whole tags tests the wire type. Numbers
                // leave this to ReadNumber, since their lists have two valid forms.
                if (tag != field.tag) Fail("a text has the wrong wire type");
                at = ReadText(field, target, tag, at, end);
                continue;
            case FieldKind::Record:
                break;
        }
        if (tag != field.tag) Fail("a record has the wrong wire type");
        // Checked before the record is opened, which bounds the recursion; the encoder applies the
        // same limit.
        if (depth >= MaxDepth) Fail("the body nests too deep");
        at = field.rule == FieldRule::Single ? ReadRecord(field.Records().open(target), at, end, depth)
                                             : ReadRecords(field, target, at, end, depth);
    }
}

}  // namespace

void Merge(Object& message, std::string_view body) {
    const auto* const at = reinterpret_cast<const Byte*>(body.data());
    try {
        // The outermost message has depth 1, as in the encoder. An empty body leaves the message
        // unchanged.
        ReadFields(message, at, at + body.size(), 1);
    } catch (const Error& error) {
        // Nested records do not pass through here, so the text gets one type name, that of the
        // outermost message.
        throw Error(std::string(message.Type().name) + ": " + error.what());
    }
}

std::shared_ptr<Object> Decode(const RecordSchema& type, std::string_view body) {
    auto message = type.create();
    // If this throws, the half-filled message is dropped; only callers of Merge get to see partial
    // content.
    Merge(*message, body);
    return message;
}

}  // namespace Protocol
