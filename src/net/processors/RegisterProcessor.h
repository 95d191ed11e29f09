#pragma once

#include "net/connection/IMessagePreprocessor.h"

namespace NetSystem {

/// Introduces the client on every connection, before anything else is said.
class RegisterProcessor final : public IMessagePreprocessor {
public:
    void OnConnected(INetConnection& connection) override;
};

}  // namespace NetSystem
