#pragma once

#include <cstdint>
#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <variant>

namespace Engine {

class Runtime;

/// Integers, floats and texts by key that outlast the application. Everything set in a frame is on the disk at its
/// end; a crash at any moment loses no earlier value.
class StoredSettings {
public:
    explicit StoredSettings(Runtime& runtime);
    ~StoredSettings();

    // The value under the key, or the fallback when there is none of this kind.
    std::int32_t Integer(std::string_view key, std::int32_t fallback = 0) const;
    float Float(std::string_view key, float fallback = 0) const;
    std::string Text(std::string_view key, std::string_view fallback = {}) const;
    bool Has(std::string_view key) const { return _values.contains(key); }

    /// Replaces whatever stood under the key.
    void Set(std::string_view key, std::int32_t value) { Store(key, value); }
    void Set(std::string_view key, float value) { Store(key, value); }
    void Set(std::string_view key, std::string_view value) { Store(key, std::string(value)); }
    void Remove(std::string_view key);
    void Clear();

    /// Writes at once what has changed. A failure is logged, and it is tried again each second.
    void Save();

private:
    using Stored = std::variant<std::int32_t, float, std::string>;

    void Store(std::string_view key, Stored value);
    void Change();
    void Load();

    Runtime& _runtime;
    const std::filesystem::path _file;
    std::map<std::string, Stored, std::less<>> _values;
    bool _changed = false;
    bool _failed = false;  ///< the last time
};

}  // namespace Engine
