/*
 * Both ways of writing append to one list, so a test can check how often a text was written as
 * well as what it said. Text gives the latest entry, or an empty text before the first, and the
 * remaining members just satisfy the interface with fixed answers.
 */
#pragma once

#include <string>
#include <vector>

#include "core/types/ITextElementHandle.h"

/// A text widget that keeps what is written into it.
struct RecordingHandle : Utility::UI::ITextElementHandle {
    std::vector<std::string> texts;

    const std::type_info& GetElementType() const override { return typeid(void); }
    // Makes a copy, so the entry survives when the caller's buffer is rewritten.
    void SetCharArray(std::string_view characters) override { texts.emplace_back(characters); }
    void UpdateHandle() override {}
    float PreferredWidth() const override { return 0; }
    float PreferredHeight() const override { return 0; }
    float FontSize() const override { return 0; }
    void SetFontSize(float) override {}
    bool BestFit() const override { return false; }
    void SetBestFit(bool) override {}
    std::string Text() const override { return texts.empty() ? "" : texts.back(); }
    void SetText(std::string text) override { texts.push_back(std::move(text)); }
    Engine::Color Color() const override { return {}; }
    void SetColor(const Engine::Color&) override {}
};
