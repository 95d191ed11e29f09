#pragma once

#include "net/messages/IStructMessage.h"
#include "net/messages/Message.h"

namespace NetSystem {

/// A message of the transport itself.
class CustomerClassMessage : public PooledMessage<CustomerClassMessage, IStructMessage> {
private:
    Engine::DataPtr DoDeserialize(std::string_view data) const override;
    std::string DoSerialize() const override;
};

}  // namespace NetSystem
