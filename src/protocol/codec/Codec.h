#pragma once

#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>

#include "protocol/codec/Object.h"

/// Turns messages into the bytes of their bodies and back. All functions may run on several threads at once.
namespace Protocol {

/// A body that breaks the format, or a message that cannot be written. The text names the type and the field.
class Error : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

std::string Encode(const Object& message);
/// Adds the body to the end of `bytes`; leaves them alone when the message cannot be written.
void Encode(const Object& message, std::string& bytes);

/// A new message with the content of a body.
std::shared_ptr<Object> Decode(const RecordSchema& type, std::string_view body);

/// Reads a body into a message that exists: its present fields replace those of the message, lists grow, records
/// merge. After an Error the message holds what came before the fault.
void Merge(Object& message, std::string_view body);

template <class T>
std::shared_ptr<T> Decode(std::string_view body) {
    return std::static_pointer_cast<T>(Decode(T::Schema, body));
}

/// Same type and same content; members that are not part of the body play no role.
bool operator==(const Object& left, const Object& right);

}  // namespace Protocol
