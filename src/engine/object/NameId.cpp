/*
 * Interns texts: equal texts share one set entry, whose address never changes, so ids can compare
 * by pointer.
 */
#include "engine/object/NameId.h"

#include <mutex>
#include <set>

namespace Engine {

NameId::NameId(std::string_view text) {
    static std::mutex lock;
    static std::set<std::string, std::less<>> texts;
    const std::lock_guard guard(lock);
    auto found = texts.find(text);
    if (found == texts.end()) found = texts.emplace(text).first;
    _text = &*found;
}

}  // namespace Engine
