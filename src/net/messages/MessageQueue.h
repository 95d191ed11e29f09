#pragma once

#include <deque>
#include <mutex>
#include <utility>

#include "net/messages/Message.h"

namespace NetSystem {

/// Hands messages from one thread to another, in order.
class MessageQueue {
public:
    void Add(MessagePtr message) {
        const std::lock_guard guard(_lock);
        _messages.push_back(std::move(message));
    }
    /// The oldest one; null when there is none.
    MessagePtr Take() {
        const std::lock_guard guard(_lock);
        if (_messages.empty()) return nullptr;
        MessagePtr first = std::move(_messages.front());
        _messages.pop_front();
        return first;
    }
    std::size_t Size() const {
        const std::lock_guard guard(_lock);
        return _messages.size();
    }
    void Clear() {
        std::deque<MessagePtr> dropped;
        const std::lock_guard guard(_lock);
        dropped.swap(_messages);
    }

private:
    mutable std::mutex _lock;
    std::deque<MessagePtr> _messages;
};

}  // namespace NetSystem
