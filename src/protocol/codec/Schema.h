#pragma once

#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <memory>
#include <span>
#include <string_view>
#include <vector>

#include "protocol/codec/Object.h"

/// The constant tables that describe the wire types. The schema generator writes them; codec, text form and
/// registry only read them.
namespace Protocol {

/// What every registered type has: its full name and its place in the registry, -1 when it has none.
struct Schema {
    std::string_view name;
    int key;
    bool isEnumeration;

    /// Without the package of the protocol.
    std::string_view ShortName() const {
        constexpr std::string_view package = "ProtocolDefine.";
        return name.starts_with(package) ? name.substr(package.size()) : name;
    }
};

struct EnumerationSchema : Schema {
    struct Member {
        std::string_view name;
        std::int32_t value;
    };

    /// By value; members of equal value in the order of their declaration.
    std::span<const Member> members;

    /// The first member with this value, or nothing.
    const Member* Find(std::int32_t value) const;
    const Member* Find(std::string_view name) const;
};

enum class FieldKind : std::uint8_t {
    Int32,
    Int64,
    UInt32,
    UInt64,
    Bool,
    Enumeration,
    Float,
    Double,
    String,
    Bytes,
    Record
};
enum class FieldRule : std::uint8_t { Single, List, PackedList };

/// Reaches the records in a field without knowing their type: a single one (std::shared_ptr) or a list of them.
struct RecordAccess {
    const RecordSchema& schema;
    std::size_t (*count)(const void* field);
    /// The record at a position below count; null where a list holds an empty pointer.
    const Object* (*at)(const void* field, std::size_t index);
    /// The record in a single field, made when there is none.
    Object& (*open)(void* field);
    /// Prepares a list for `count` more records and gives memory for the next group of them.
    std::shared_ptr<void> (*allocate)(void* list, std::size_t count);
    /// Adds the record at `index` of the group to the list.
    Object& (*append)(void* list, const std::shared_ptr<void>& group, std::size_t index);
};

/// So many records of a list share one piece of memory. It lives as long as anybody keeps one of them, hence the limit.
constexpr std::size_t GroupSize = 32;

struct FieldSchema {
    std::uint32_t tag;  ///< field number and wire type, as they stand in front of the value
    std::uint16_t offset;
    FieldKind kind;
    FieldRule rule;
    const void* type;  ///< RecordAccess of a record field, EnumerationSchema of an enumeration field
    std::string_view name;

    std::uint32_t Number() const { return tag >> 3; }
    const RecordAccess& Records() const { return *static_cast<const RecordAccess*>(type); }
    const EnumerationSchema& Enumeration() const { return *static_cast<const EnumerationSchema*>(type); }
};

struct RecordSchema : Schema {
    int messageId;                        ///< the EMsgType of a message, -1 for a record
    std::span<const FieldSchema> fields;  ///< by field number
    std::shared_ptr<Object> (*create)();
};

template <class T>
std::shared_ptr<Object> Create() {
    return std::make_shared_for_overwrite<T>();
}

/// Makes room for `count` more elements at once, and never so little that a list growing bit by bit is copied
/// each time.
template <class Element>
void Expect(std::vector<Element>& list, std::size_t count) {
    if (list.capacity() - list.size() < count) list.reserve(std::max(list.size() + count, 2 * list.size()));
}

template <class T>
constexpr RecordAccess SingleRecord{
    .schema = T::Schema,
    .count = [](const void* field) -> std::size_t { return *static_cast<const std::shared_ptr<T>*>(field) != nullptr; },
    .at = [](const void* field, std::size_t) -> const Object* {
        return static_cast<const std::shared_ptr<T>*>(field)->get();
    },
    .open = [](void* field) -> Object& {
        auto& record = *static_cast<std::shared_ptr<T>*>(field);
        if (!record) record = std::make_shared_for_overwrite<T>();
        return *record;
    }};

template <class T>
constexpr RecordAccess RecordList{
    .schema = T::Schema,
    .count = [](const void* field) { return static_cast<const std::vector<std::shared_ptr<T>>*>(field)->size(); },
    .at = [](const void* field, std::size_t index) -> const Object* {
        return (*static_cast<const std::vector<std::shared_ptr<T>>*>(field))[index].get();
    },
    .allocate = [](void* list, std::size_t count) -> std::shared_ptr<void> {
        Expect(*static_cast<std::vector<std::shared_ptr<T>>*>(list), count);
        return std::make_shared_for_overwrite<T[]>(std::min(count, GroupSize));
    },
    .append = [](void* list, const std::shared_ptr<void>& group, std::size_t index) -> Object& {
        return *static_cast<std::vector<std::shared_ptr<T>>*>(list)->emplace_back(group,
                                                                                  static_cast<T*>(group.get()) + index);
    }};

}  // namespace Protocol
