#pragma once

#include <string>
#include <vector>

#include "services/localisation/LanguageSwitcher.h"
#include "ui/windows/UIRootHandler.h"

/// What the window of the announcements is opened with.
struct MarqueeInitData {
    std::string content;  ///< a text or a key, with time tags
    std::vector<std::string> parameters;
    Engine::Callback<void()> callback;  ///< the text is through, or the window was closed before
};

/// Lets a text scroll through an area from right to left, and closes.
class MarqueeUI : public Utility::UI::UIRootHandler {
public:
    /// Scene changes do not interrupt a text.
    MarqueeUI() { dontDestroy = true; }

    void OnShow() override;
    void OnHide() override;
    void OnFrame() override;

private:
    void Initialize();
    float PreferredWidth() const;
    void SetTextWidth(float width);
    void End();

    Engine::Field<Engine::RectTransform> _canvasGo{this, "_canvasGo"};  ///< the area
    Engine::Field<Engine::RectTransform> _viewGo{this, "_viewGo"};      ///< the text, which stands in the area
    Engine::Field<float> _speed{this, "_speed", 100};                   ///< in units per second

    Engine::Ref<LanguageSwitcher> _langSwitcher;  ///< of the text
    bool _hasData = false;
    float _preferredWidth = 0;
    Engine::Callback<void()> _callback;
};
