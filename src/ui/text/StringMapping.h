#pragma once

#include <string>
#include <string_view>

#include "engine/assets/Asset.h"
#include "engine/template/Field.h"

/// A list of texts with names, kept as an asset.
class StringMapping : public Engine::Asset, public Engine::FieldOwner {
public:
    struct KeyValueMapping : Engine::Record {
        Engine::Field<std::string> key{this, "key"};
        Engine::Field<std::string> value{this, "value"};
    };
    Engine::FieldList<KeyValueMapping> cachedMapping{this, "cachedMapping"};

    bool ContainsKey(std::string_view key) const { return Find(key) != nullptr; }
    /// Empty when there is no such name.
    const std::string& Get(std::string_view key) const;
    void AddOrSet(std::string_view key, std::string value);

private:
    const KeyValueMapping* Find(std::string_view key) const;
};
