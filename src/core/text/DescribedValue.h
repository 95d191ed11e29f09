#pragma once

#include <charconv>
#include <cmath>
#include <cstdint>
#include <functional>
#include <limits>
#include <nlohmann/json.hpp>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "core/text/ParseInteger.h"
#include "core/types/Format.h"

namespace Core {

/// A value of a JSON text, which knows its place for the sake of errors. Json says in which order members are listed:
/// nlohmann::json by name, nlohmann::ordered_json as in the text. Whatever does not fit throws std::invalid_argument.
///
///     In the description of the battlefield, unitMapping[2].force is no camp
template <class Json>
class DescribedValue {
public:
    /// `text` is what errors call the whole text. It and the value must outlive this.
    DescribedValue(const Json& value, std::string_view text) : _value(value), _text(text) {}

    static Json Parse(std::string_view json, std::string_view text) {
        try {
            return Json::parse(json);
        } catch (const typename Json::exception& error) {
            throw std::invalid_argument(Format("In {0}, the whole is no JSON: {1}", text, error.what()));
        }
    }

    [[noreturn]] void Refuse(std::string_view why) const {
        throw std::invalid_argument(Format("In {0}, {1} {2}", _text, _place.empty() ? "the whole" : _place, why));
    }

    std::optional<DescribedValue> Find(const std::string& key) const {
        if (!_value.is_object()) Refuse("is no object");
        const auto found = _value.find(key);
        return found == _value.end() ? std::nullopt : std::optional(Member(*found, key));
    }
    DescribedValue operator[](const std::string& key) const {
        const std::optional<DescribedValue> found = Find(key);
        if (!found) Member(_value, key).Refuse("is missing");
        return *found;
    }

    /// Null is an empty one.
    template <class Read>
    auto List(Read read) const {
        std::vector<decltype(read(*this))> list;
        if (_value.is_null()) return list;
        if (!_value.is_array()) Refuse("is no array");
        for (const Json& item : _value)
            list.push_back(read(DescribedValue(item, _text, Format("{0}[{1}]", _place, list.size()))));
        return list;
    }
    /// Calls visit(name, item) for each member, both of them DescribedValues.
    template <class Visit>
    void Each(Visit visit) const {
        if (!_value.is_object()) Refuse("is no object");
        for (const auto& [name, item] : _value.items()) {
            const Json key = name;
            visit(Member(key, name), Member(item, name));
        }
    }
    /// Both readers take a DescribedValue.
    template <class Map, class ReadKey, class Read>
    void Fill(Map& map, ReadKey readKey, Read read) const {
        Each([&](const DescribedValue& name, const DescribedValue& item) {
            if (!map.try_emplace(std::invoke(readKey, name), std::invoke(read, item)).second)
                item.Refuse("is given twice");
        });
    }

    bool Is(const char* text) const { return _value == text; }
    bool IsNull() const { return _value.is_null(); }
    bool IsFlag() const { return _value.is_boolean(); }
    bool Flag() const {
        if (!IsFlag()) Refuse("is neither true nor false");
        return _value.template get<bool>();
    }
    /// 3.0 is one, 3.5 is not.
    int Whole() const {
        const std::optional<int> number = ParseInteger<int>(Text());
        if (!number) Refuse("is no whole number of 32 bits");
        return *number;
    }
    /// Halves go to the even neighbour, and null is 0.
    int Rounded() const {
        if (IsNull()) return 0;
        if (!_value.is_number_float()) return Whole();
        const Json rounded = std::nearbyint(_value.template get<double>());
        return DescribedValue(rounded, _text, _place).Whole();
    }
    std::uint8_t Byte() const {
        const int number = Rounded();
        if (number < 0 || number > 255) Refuse("is not from 0 to 255");
        return std::uint8_t(number);
    }
    float Float() const {
        std::string text = Text();
        text.erase(text.find_last_not_of(" \t\r\n") + 1).erase(0, text.find_first_not_of(" \t\r\n+"));
        const char* const end = text.data() + text.size();
        double wide = 0;
        const auto [stop, error] = std::from_chars(text.data(), end, wide);
        if (error != std::errc() || stop != end || !(std::abs(wide) <= std::numeric_limits<float>::max()))
            Refuse("is no finite number");
        float number = 0;  // stays so for one that is too small
        std::from_chars(text.data(), end, number);
        return number;
    }
    /// Numbers are read by way of their text, with 15 digits, as the servers read them.
    std::string Text() const {
        if (_value.is_string()) return _value.template get<std::string>();
        if (_value.is_number_integer()) return _value.dump();
        if (!_value.is_number_float()) Refuse("is no number");
        char digits[32];
        return {
            digits,
            std::to_chars(digits, std::end(digits), _value.template get<double>(), std::chars_format::general, 15).ptr};
    }

private:
    DescribedValue(const Json& value, std::string_view text, std::string place)
        : _value(value), _text(text), _place(std::move(place)) {}

    DescribedValue Member(const Json& value, const std::string& key) const {
        return {value, _text, _place.empty() ? key : _place + "." + key};
    }

    const Json& _value;
    std::string_view _text;
    std::string _place;
};

}  // namespace Core
