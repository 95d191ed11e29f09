#pragma once

#include <cstdlib>
#include <optional>
#include <string>

namespace Engine {

/// What a variable of the environment holds while this lives.
class EnvironmentVariable {
public:
    /// Null for none.
    EnvironmentVariable(const char* name, const char* value) : _name(name) {
        if (const char* const before = std::getenv(name)) _before = before;
        Set(value);
    }
    ~EnvironmentVariable() { Set(_before ? _before->c_str() : nullptr); }
    EnvironmentVariable(const EnvironmentVariable&) = delete;
    EnvironmentVariable& operator=(const EnvironmentVariable&) = delete;

private:
    void Set(const char* value) { value ? ::setenv(_name, value, 1) : ::unsetenv(_name); }

    const char* const _name;
    std::optional<std::string> _before;
};

}  // namespace Engine
