#pragma once

#include <string>
#include <string_view>

#include "services/localisation/TextElementWrapper.h"

/// The text interface as a component of a text widget. A widget with the default font shows that of the player's
/// language.
class UITextHandler : public Engine::Component, public Utility::UI::ITextElementHandle {
public:
    using TextElementWrapper = Utility::UI::TextElementWrapper;

    /// Null before the component was created, unless something was read or written through it.
    const Utility::MemoryManagement::Counted<TextElementWrapper>& Handle() const { return element; }
    /// The same, made if there is none.
    TextElementWrapper& MakeHandle() const;

    /// Whether there is a text widget to write to, which is looked for on the own scene object.
    bool ConnectTextComponent();
    void UpdateTextElemment();
    void UpdateHandle() override;

    const std::type_info& GetElementType() const override { return MakeHandle().GetElementType(); }
    void SetCharArray(std::string_view characters) override { MakeHandle().SetCharArray(characters); }
    float PreferredWidth() const override { return MakeHandle().PreferredWidth(); }
    float PreferredHeight() const override { return MakeHandle().PreferredHeight(); }
    float FontSize() const override { return MakeHandle().FontSize(); }
    void SetFontSize(float size) override { MakeHandle().SetFontSize(size); }
    bool BestFit() const override { return MakeHandle().BestFit(); }
    void SetBestFit(bool fit) override { MakeHandle().SetBestFit(fit); }
    std::string Text() const override { return MakeHandle().Text(); }
    void SetText(std::string text) override { MakeHandle().SetText(std::move(text)); }
    Engine::Color Color() const override { return MakeHandle().Color(); }
    void SetColor(const Engine::Color& color) override { MakeHandle().SetColor(color); }

    void OnCreated() override { UpdateTextElemment(); }
    void OnDestroyed() override { element = nullptr; }

private:
    void UseLanguageFont();

    Engine::Field<Engine::Graphic> graphic{this, "graphic", Engine::Unset::StaysEmpty};
    Utility::MemoryManagement::Counted<TextElementWrapper> element;
};
