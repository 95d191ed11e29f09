// Feeds the decoder with broken bodies. The first two bytes choose the type, the rest is the body.
// Whatever it accepts must survive another round: same bytes, same text.
#include <cstdint>
#include <cstdlib>

#include "protocol/codec/Codec.h"
#include "protocol/codec/Registry.h"
#include "protocol/codec/Text.h"

static void Require(bool condition) {
    if (!condition) std::abort();
}

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    if (size < 2) return 0;
    const auto* schema = Protocol::Registry[(data[0] + 256u * data[1]) % Protocol::Registry.size()];
    if (schema->isEnumeration) return 0;
    const auto& type = static_cast<const Protocol::RecordSchema&>(*schema);
    const std::string_view body(reinterpret_cast<const char*>(data) + 2, size - 2);

    std::shared_ptr<Protocol::Object> message;
    try {
        message = Protocol::Decode(type, body);
    } catch (const Protocol::Error&) {
        return 0;
    }
    const std::string bytes = Protocol::Encode(*message);
    Require(Protocol::Encode(*Protocol::Decode(type, bytes)) == bytes);
    const std::string text = Protocol::ToText(*message);
    Require(Protocol::ToText(*Protocol::FromText(text)) == text);
    return 0;
}
