#pragma once

#include <cmath>
#include <concepts>
#include <functional>
#include <string>
#include <string_view>
#include <utility>

#include "core/types/ITextElementHandle.h"

namespace ORVUtility {

/// Whether a text that a handle already got is written into it once more.
enum class Rewrite { Always, WhenChanged };

/// A value with its text, which is made anew only when the value or its pattern changes: for clocks and counters that
/// are refreshed in every frame. Main thread only.
///
///     CacheStringBuilder<int> depth(10, [](std::string& text, int metres) { text += std::to_string(metres) + "m"; });
///     depth.SetValue(30);
///     depth.UpdateTextHandler(label);
template <class T>
class CacheStringBuilder {
public:
    /// Appends the text of a value.
    using Action = std::function<void(std::string& builder, const T& value)>;
    using ActionWithFormat = std::function<void(std::string& builder, const T& value, std::string_view format)>;

    /// The second action is used when there is no first. Without any the text is empty.
    explicit CacheStringBuilder(std::size_t capacity, Action action = nullptr,
                                ActionWithFormat actionWithFormat = nullptr)
        : _action(std::move(action)), _actionWithFormat(std::move(actionWithFormat)) {
        _builder.reserve(capacity);
    }

    const T& Value() const { return _value; }
    void SetValue(const T& value) {
        if (_value == value) return;
        if constexpr (std::floating_point<T>)
            if (std::isnan(_value) && std::isnan(value)) return;
        _value = value;
        MarkChanged();
    }
    const std::string& Format() const { return _format; }
    void SetFormat(std::string_view format) {
        if (_format == format) return;
        _format = format;
        MarkChanged();
    }

    std::string ToString() { return std::string(GetCharBuffer()); }
    /// The characters of the text; the next change overwrites them.
    std::string_view GetCharBuffer() {
        UpdateBuilder();
        return _builder;
    }
    /// Rewrite::WhenChanged serves one handle only: a second one would miss what the first already got.
    void UpdateTextHandler(Utility::UI::ITextElementHandle* textHandler, Rewrite rewrite = Rewrite::Always) {
        if (rewrite == Rewrite::WhenChanged && _updateHandler) return;
        const std::string_view characters = GetCharBuffer();
        if (!textHandler) return;
        if (characters.empty()) {
            textHandler->SetText({});
        } else {
            textHandler->SetCharArray(characters);
            _updateHandler = true;
        }
    }

protected:
    void UpdateBuilder() {
        if (_updateBuffer) return;
        _builder.clear();
        if (_action)
            _action(_builder, _value);
        else if (_actionWithFormat)
            _actionWithFormat(_builder, _value, _format);
        _updateBuffer = true;
    }

private:
    void MarkChanged() { _updateBuffer = _updateHandler = false; }

    bool _updateBuffer = false;   ///< the builder holds the present text
    bool _updateHandler = false;  ///< a handle got the present text
    T _value{};
    std::string _builder;
    std::string _format;
    Action _action;
    ActionWithFormat _actionWithFormat;
};

}  // namespace ORVUtility
