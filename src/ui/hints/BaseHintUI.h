#pragma once

#include <string>

#include "engine/ui/Canvas.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ui/windows/UIRootHandler.h"

/// A bubble with a text beside the widget that it explains.
class BaseHintUI : public Utility::UI::UIRootHandler {
public:
    /// What the window is opened with.
    class BaseHintInitData : public Engine::Data {
    public:
        BaseHintInitData(Engine::RectTransform* target, std::string content)
            : Target(target), Content(std::move(content)) {}

        Engine::Ref<Engine::RectTransform> Target;  ///< without one the bubble stays where it was last
        std::string Content;                        ///< a key or a text with keys in braces
    };

    void OnShow() override;
    void OnFrame() override;
    /// Puts the bubble to the side of the target that has more room, level with its upper edge.
    void ResizeWindow(const Engine::RectTransform* target);

protected:
    Engine::Field<Engine::Canvas> MainCanvas{this, "MainCanvas"};
    Engine::Field<Engine::RectTransform> ViewCanvas{this, "ViewCanvas"};  ///< the room for the bubble
    Engine::Field<Engine::RectTransform> HintWindow{this, "HintWindow"};  ///< the bubble
    Engine::Field<LanguageSwitcher> ContentText{this, "ContentText"};

private:
    float _preWindowHeight = 0;  ///< the height for which the bubble was last kept on the screen
};
