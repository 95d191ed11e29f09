/*
 * Replaces a number outside the limits by the nearer limit, in both widgets, whenever a field is
 * set.
 */
#include "ui/text/UITextValid.h"

#include <charconv>

#include "core/types/Format.h"

ENGINE_COMPONENT(UITextValid);

void UITextValid::OnFieldSet(std::string_view) {
    const auto limit = [this](auto* widget) {
        if (!widget) return;
        const std::string& text = widget->GetText();
        float value = 0;
        const auto read = std::from_chars(text.data(), text.data() + text.size(), value);
        // The whole text has to be a number: "12a" is read only up to the a and stays, as does
        // "+12".
        if (read.ec != std::errc() || read.ptr != text.data() + text.size()) return;
        if (value < minValue)
            widget->SetText(Core::FormatValue(minValue.Get()));
        else if (value > maxValue)
            widget->SetText(Core::FormatValue(maxValue.Get()));
    };
    limit(cached.Get());
    limit(input.Get());
}
