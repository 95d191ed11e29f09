#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <variant>

#include "protocol/codec/Codec.h"

namespace Protocol {
struct Schema;
}

/// Reads and writes values by the key of their type, the position in the registry of wire types. Keys live only
/// inside the process. Code that knows its message uses Protocol::Encode and Protocol::Decode.
///
/// It has no state: instances are interchangeable and serve several threads at once.
class ProtocolSerializer {
public:
    /// One integer or enumeration value. Type tests look only at the width.
    using Box = std::variant<std::int32_t, std::int64_t>;
    /// A message or record, a boxed value, or nothing.
    using Value = std::variant<std::monostate, std::shared_ptr<Protocol::Object>, Box>;

    /// The key of a type, -1 when it is not registered. Throws std::invalid_argument for null.
    int GetKeyImpl(const Protocol::Schema* type) const;

    bool SerializeDateTimeKind() const { return false; }

    /// Adds the value to the end of `writer`; nothing for an unknown key. An enumeration value becomes field 1.
    /// Throws a Protocol::Error when the value is missing or does not fit the key.
    void Serialize(int key, const Value& value, std::string& writer) const;

    /// Reads a value and takes it off `reader`. A message given as `value` is filled and returned, otherwise a new
    /// one. An enumeration value stands without its tag. Returns nothing for an unknown key.
    Value Deserialize(int key, const Value& value, std::string_view& reader) const;
};
