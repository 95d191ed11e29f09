#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace Engine {
class Object;
}

namespace CommonUtility::EventSystem {

/// Narrows the delivery of an event to the listeners with the same tag. Tags match when their hashes are equal,
/// whatever they were made from.
class EventTagData {
public:
    enum class Type { None = 0, Value = 1, Object = 2 };

    constexpr EventTagData() = default;
    constexpr EventTagData(std::int32_t value) : type(Type::Value), tagValue(value), hashCode(value) {}
    /// Equal texts are equal tags.
    EventTagData(std::string_view text);
    EventTagData(const std::string& text) : EventTagData(std::string_view(text)) {}
    EventTagData(const char* text) : EventTagData(std::string_view(text)) {}
    /// No object gives no tag.
    EventTagData(const Engine::Object* object);

    static const EventTagData None;

    Type type = Type::None;
    std::int32_t tagValue = 0;
    std::int32_t hashCode = 0;
};

inline constexpr EventTagData EventTagData::None{};

}  // namespace CommonUtility::EventSystem
