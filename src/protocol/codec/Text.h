#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "protocol/codec/Object.h"

/// Messages as text for people, and back:
///
///     MSG_GS2CL_QUERY_SPACE_RESPONSE {
///       space {
///         spaceId: 7
///       }
///       type: LEVEL_UP
///       nResult: 1
///     }
///
/// A list repeats its field. What the schema does not know stands as its bytes: `?: "\x98\x06\x01"`.
/// Comments run from # to the end of the line.
namespace Protocol {

std::string ToText(const Object& message);

/// Throws an Error that names the line when the text has a mistake.
std::shared_ptr<Object> FromText(std::string_view text);

}  // namespace Protocol
