/*
 * Packs header and body of each message into one string and counts how much of it was sent.
 */
#include "net/connection/SendBuffer.h"

#include <stdexcept>

namespace NetSystem {

bool SendBuffer::WriteToBuffer(Message& message) {
    const Header& header = message.Header();
    // Sent bytes take up room until Reset: with 90 of 100 used, a 12-byte frame is refused.
    if (BufferSize < _bytes.size() + std::size_t(header.TotalSize())) return false;
    header.Serialize(_bytes);
    _bytes += message.Serialize();
    return true;
}

void SendBuffer::Reset() {
    _bytes.clear();
    _sentSize = 0;
}

void SendBuffer::IncreaseSendedSize(std::size_t sentSize) {
    if (sentSize > Unsent().size()) throw std::out_of_range("SendedSize > DataSize");
    _sentSize += sentSize;
}

}  // namespace NetSystem
