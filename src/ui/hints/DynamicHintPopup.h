#pragma once

#include "engine/ui/RectTransform.h"
#include "services/localisation/LanguageSwitcher.h"

/// A panel that grows with its text up to a greatest height, beyond which the text scrolls.
class DynamicHintPopup : public Engine::Component {
public:
    void OnCreated() override;
    void OnEnabled() override;

    void SetString(const std::string& message);
    void RefreshView();

private:
    Engine::Field<std::string> hintMessage{this, "hintMessage"};
    Engine::Field<Engine::RectTransform> contentFiller{this, "contentFiller"};  ///< has the height of the panel
    Engine::Field<Engine::RectTransform> viewport{this, "viewport"};            ///< cuts off the text
    Engine::Field<Engine::RectTransform> content{this, "content"};              ///< holds the text
    Engine::Field<LanguageSwitcher> textHandler{this, "textHandler"};
    Engine::Field<float> minHeight{this, "minHeight"};
    Engine::Field<float> maxHeight{this, "maxHeight"};

    float _padding = 0;  ///< above and below the text together
};
