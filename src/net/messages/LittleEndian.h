#pragma once

#include <concepts>
#include <string>
#include <string_view>

/// Whole numbers as they travel between client and servers: the lowest byte first.
namespace NetSystem::LittleEndian {

template <std::integral T>
void Add(std::string& bytes, T number) {
    for (std::size_t i = 0; i < sizeof(T); ++i) bytes += static_cast<char>(number >> (8 * i));
}

/// The number that begins at this place. The caller has checked that the bytes are there.
template <std::integral T>
T At(std::string_view bytes, std::size_t place) {
    std::make_unsigned_t<T> number = 0;
    for (std::size_t i = sizeof(T); i-- > 0;)
        number = static_cast<std::make_unsigned_t<T>>(number << 8 | static_cast<unsigned char>(bytes[place + i]));
    return static_cast<T>(number);
}

}  // namespace NetSystem::LittleEndian
