/*
 * Writes and reads the header in front of each body: a total size of four bytes, then four numbers
 * of two bytes each.
 */
#include "net/messages/Header.h"

#include <stdexcept>

#include "net/messages/LittleEndian.h"

namespace NetSystem {

void Header::Serialize(std::string& ms) const {
    LittleEndian::Add(ms, _totalSize);
    LittleEndian::Add(ms, _messageId);
    LittleEndian::Add(ms, ClientServerType);
    LittleEndian::Add(ms, ClientServerId);
    LittleEndian::Add(ms, ReserveData);
}

Header Header::Deserialize(std::string_view data) {
    if (data.size() < HeaderSize) throw std::invalid_argument("data lenght not enough!!!");
    Header header;
    // The places must match the order in Serialize. The bytes 10 00 00 00 in hex give a total size
    // of 16, so a body of 4.
    header._totalSize = LittleEndian::At<std::int32_t>(data, 0);
    header._messageId = LittleEndian::At<std::int16_t>(data, 4);
    header._serverType = LittleEndian::At<std::int16_t>(data, 6);
    header._serverId = LittleEndian::At<std::int16_t>(data, 8);
    header._reserveBytes = LittleEndian::At<std::int16_t>(data, 10);
    return header;
}

}  // namespace NetSystem
