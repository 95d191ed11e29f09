#pragma once

#include <string>
#include <string_view>
#include <typeinfo>

#include "engine/maths/Geometry.h"

namespace Utility::UI {

/// The one text interface over all kinds of text widget.
class ITextElementHandle {
public:
    virtual ~ITextElementHandle() = default;

    /// The class of the bound widget; that of void when there is none.
    virtual const std::type_info& GetElementType() const = 0;
    /// Shows the characters, which are copied: the caller may reuse its buffer at once.
    virtual void SetCharArray(std::string_view characters) = 0;
    /// Reads the bound widget anew.
    virtual void UpdateHandle() = 0;

    // What the widget would need for its present text.
    virtual float PreferredWidth() const = 0;
    virtual float PreferredHeight() const = 0;

    virtual float FontSize() const = 0;
    virtual void SetFontSize(float size) = 0;
    virtual bool BestFit() const = 0;
    virtual void SetBestFit(bool fit) = 0;
    virtual std::string Text() const = 0;
    virtual void SetText(std::string text) = 0;
    virtual Engine::Color Color() const = 0;
    virtual void SetColor(const Engine::Color& color) = 0;
};

}  // namespace Utility::UI
