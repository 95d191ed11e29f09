#pragma once

#include <cstdint>

#include "protocol/codec/Field.h"
#include "protocol/codec/Object.h"

namespace NetSystem {

/// The server's result in a response, an EErrorCode. Null when messages of this class have none.
Protocol::Field<std::int32_t>* FindResult(Protocol::Object& message);

}  // namespace NetSystem
