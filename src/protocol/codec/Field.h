#pragma once

#include <cstdint>
#include <string>
#include <type_traits>
#include <utility>

namespace Protocol {

/// How a number or a choice lies in a message. As in lists and record pointers, the first eight bytes of an absent
/// one with the default 0 are zero: the encoder passes over it after one look, whatever its type.
template <class T>
struct Slot {
    T value;
    std::uint32_t specified = false;
};
template <class T>
requires(sizeof(T) == 8) struct Slot<T> {
    std::uint64_t specified = false;
    T value;
};

template <class T>
struct StoredAs {
    using Type = T;
};
template <class T>
requires std::is_enum_v<T>
struct StoredAs<T> {
    using Type = std::underlying_type_t<T>;
};
template <>
struct StoredAs<bool> {
    using Type = std::uint32_t;
};

/// Many choices travel in plain number fields: those take them and compare with them.
template <class Choice, class T>
concept ChoiceIn = std::is_enum_v<Choice> && std::is_integral_v<T>;

/// An optional number, truth value or choice of a message. It reads as a plain T, the default when it is absent.
/// Every assignment marks it present, also one of the default value or of another field that is absent; only
/// copying a whole message copies absence.
template <class T, auto Default = 0>
class Field : Slot<typename StoredAs<T>::Type> {
    using Stored = typename StoredAs<T>::Type;

public:
    constexpr Field() { this->value = static_cast<Stored>(Default); }
    constexpr Field(const Field&) = default;
    constexpr Field& operator=(const Field& other) { return *this = other.Value(); }

    constexpr operator T() const { return Value(); }
    constexpr T Value() const { return static_cast<T>(this->value); }
    /// The value as the choice that it stands for: `message.nResult.As<EErrorCode>()`.
    template <class Choice>
    constexpr Choice As() const {
        return static_cast<Choice>(this->value);
    }

    constexpr Field& operator=(T newValue) {
        this->value = static_cast<Stored>(newValue);
        this->specified = true;
        return *this;
    }
    constexpr Field& operator+=(T change) { return *this = static_cast<T>(Value() + change); }
    constexpr Field& operator-=(T change) { return *this = static_cast<T>(Value() - change); }

    constexpr bool Specified() const { return this->specified; }
    /// An absent field becomes present with its default; a present one becomes absent and reads as its default.
    constexpr void SetSpecified(bool present) {
        if (!present) this->value = static_cast<Stored>(Default);
        this->specified = present;
    }

    template <ChoiceIn<T> Choice>
    constexpr Field& operator=(Choice choice) {
        return *this = static_cast<T>(choice);
    }
    template <ChoiceIn<T> Choice>
    friend constexpr bool operator==(const Field& field, Choice choice) {
        return field.Value() == static_cast<T>(choice);
    }
};

/// An optional text or byte string of a message: a std::string that also knows whether it is present.
/// One that holds characters is always present; assignments and copies behave as those of Field.
class StringField : public std::string {
public:
    StringField() = default;
    StringField(const StringField&) = default;
    StringField& operator=(const StringField& other) { return *this = static_cast<const std::string&>(other); }

    template <class Text>
    requires std::is_assignable_v<std::string&, Text> StringField& operator=(Text&& text) {
        std::string::operator=(std::forward<Text>(text));
        _specified = true;
        return *this;
    }

    bool Specified() const { return _specified || !empty(); }
    void SetSpecified(bool present) {
        if (!present) clear();
        _specified = present;
    }

private:
    bool _specified = false;
};

}  // namespace Protocol
