/*
 * Copies a message's bytes of unknown fields along with it, and allocates the store for them only
 * when the first arrive.
 */
#include "protocol/codec/Object.h"

namespace Protocol {

Object::Object(const Object& other)
    : Data(other),
      _schema(other._schema),
      _unknown(other._unknown ? std::make_unique<std::string>(*other._unknown) : nullptr) {}

void Object::KeepUnknown(std::string_view bytes) {
    if (!_unknown) _unknown = std::make_unique<std::string>();
    _unknown->append(bytes);
}

}  // namespace Protocol
