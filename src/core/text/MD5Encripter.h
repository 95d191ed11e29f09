#pragma once

#include <string>
#include <string_view>

/// Signs texts with a key: HMAC-MD5 as 32 lower-case hexadecimal digits.
///
/// Key and text count as ASCII: each UTF-16 unit outside it counts as a question mark.
class MD5Encripter {
public:
    explicit MD5Encripter(std::string_view key);

    std::string Encript(std::string_view payload) const;

private:
    std::string _key;
};
