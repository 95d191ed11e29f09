/*
 * Searches the list from the front for each call, so the first entry with a key is the one that is
 * read and changed.
 */
#include "ui/text/StringMapping.h"

#include "engine/template/AssetFields.h"

ENGINE_ASSET(StringMapping);

const StringMapping::KeyValueMapping* StringMapping::Find(std::string_view key) const {
    for (const auto& entry : cachedMapping)
        if (entry->key.Get() == key) return &entry.Get();
    return nullptr;
}

const std::string& StringMapping::Get(std::string_view key) const {
    // Static, because the caller gets a reference that must outlive the call.
    static const std::string none;
    const KeyValueMapping* const entry = Find(key);
    return entry ? entry->value.Get() : none;
}

void StringMapping::AddOrSet(std::string_view key, std::string value) {
    for (auto& entry : cachedMapping) {
        if (entry->key.Get() != key) continue;
        entry->value = std::move(value);
        return;
    }
    // Reached only when no entry has the key, so adding here creates no duplicate.
    auto& added = cachedMapping.Add();
    added->key = std::string(key);
    added->value = std::move(value);
}
