#pragma once

#include <span>
#include <string_view>

#include "protocol/codec/Schema.h"

/// All wire types there are. The tables are constants: any thread may read them at any time.
namespace Protocol {

/// Every registered type; its key is its position.
extern const std::span<const Schema* const> Registry;

/// The messages that have an id, by id.
extern const std::span<const RecordSchema* const> Messages;

/// The type of the message with this EMsgType, or null.
const RecordSchema* FindMessage(int id);

/// The message or record with this name, in full or without its package (`RechargeStep.Step`), or null.
const RecordSchema* FindRecord(std::string_view name);

}  // namespace Protocol
