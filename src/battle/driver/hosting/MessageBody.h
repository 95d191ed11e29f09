#pragma once

#include <stdexcept>
#include <string>
#include <string_view>

#include "battle/driver/hosting/BattleServerMessage.h"

// The bodies of the runner link's frames: a whole message as a stream in MS-NRBF.
namespace BattleRunnerModule {

class MessageBodyError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// Replaces the content of `body`.
void WriteMessageBody(const BattleServerMessage& message, std::string& body);

/// The format lets a stream name any class. Here `message.data` comes in as an empty record of the one class that is
/// accepted, and is filled, or removed if the stream carries none. Throws MessageBodyError for anything else.
void ReadMessageBody(std::string_view body, BattleServerMessage& message);

}  // namespace BattleRunnerModule
