#include "protocol/codec/Registry.h"

namespace Protocol {

const RecordSchema* FindMessage(int id) {
    const auto found = std::ranges::lower_bound(Messages, id, {}, &RecordSchema::messageId);
    return found != Messages.end() && (*found)->messageId == id ? *found : nullptr;
}

const RecordSchema* FindRecord(std::string_view name) {
    constexpr std::string_view package = "ProtocolDefine.";
    for (const Schema* schema : Registry)
        if (!schema->isEnumeration && schema->name.starts_with(package) && schema->name.substr(package.size()) == name)
            return static_cast<const RecordSchema*>(schema);
    return nullptr;
}

}  // namespace Protocol
