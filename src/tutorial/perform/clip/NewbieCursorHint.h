#pragma once

#include "engine/template/Field.h"

class LanguageSwitcher;
class UITextHandler;

/// The bubble in which the tutorial's pointing hand speaks. It is as large as its text needs.
class NewbieCursorHint : public Engine::Component {
public:
    /// Goes out of sight for an empty key.
    void Show(const std::string& key);

    void OnCreated() override;

private:
    Engine::Field<UITextHandler> _handler{this, "_handler"};
    Engine::Field<float> _maxWidth{this, "_maxWidth", 200};  ///< of a line
    Engine::Field<float> _lineHeight{this, "_lineHeight", 40};
    // What the bubble has around its text.
    Engine::Field<float> _horizontalOffset{this, "_horizontalOffset", 40};
    Engine::Field<float> _verticalOffset{this, "_verticalOffset", 40};
    Engine::Ref<LanguageSwitcher> _hint;
};
