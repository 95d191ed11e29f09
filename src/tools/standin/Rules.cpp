#include "tools/standin/Rules.h"

#include <stdexcept>
#include <string_view>

#include "protocol/codec/Codec.h"

namespace Standin {

namespace {

using Add = void (*)(Rules& rules);

std::map<std::string_view, Add>& Families() {
    static std::map<std::string_view, Add> families;
    return families;
}

}  // namespace

RuleFamily::RuleFamily(const char* name, Add add) {
    if (!Families().emplace(name, add).second) throw std::logic_error(std::string("Two families of rules: ") + name);
}

const Rules& Rules::All() {
    static const Rules all = [] {
        Rules rules;
        for (const auto& [name, add] : Families()) add(rules);
        return rules;
    }();
    return all;
}

void Rules::CopyInto(Protocol::Object& empty, const Protocol::Object& original) {
    Protocol::Merge(empty, Protocol::Encode(original));
}

}  // namespace Standin
