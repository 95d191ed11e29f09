#pragma once

#include <vector>

#include "engine/ui/CanvasGroup.h"

/// A page whose parts slide in from the edges of the screen, and out again.
class TransitionSplit : public Engine::Component {
public:
    /// A hidden page is switched off once a part of it is out of sight.
    void TweenAnim(bool show);

    void OnCreated() override { FindCanvas(); }
    void OnFieldSet(std::string_view name) override;

private:
    void FindCanvas();
    /// Slides a panel between its place and one beyond the edge.
    void Slide(Engine::RectTransform* panel, Engine::Vector2 beyond, bool show);
    void SnapTop(bool show);

    Engine::Field<bool> _show{this, "_show"};  ///< shows or hides the page while somebody works on it
    Engine::Field<Engine::RectTransform> _leftSide{this, "_leftSide", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::RectTransform> _rightSide{this, "_rightSide", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::RectTransform> _bottomSide{this, "_bottomSide", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::RectTransform> _topSide{this, "_topSide", Engine::Unset::StaysEmpty};
    Engine::Field<bool> _ignoreTopAnim{this, "_ignoreTopAnim"};  ///< the top part comes and goes at once
    Engine::Field<float> _tweenTime{this, "_tweenTime", 0.3f};

    std::vector<Engine::Ref<Engine::CanvasGroup>> _canvas;  ///< those of the parts, which fade
};
