#pragma once

#include "engine/ui/Layout.h"
#include "engine/ui/RectTransform.h"

namespace Engine {

/// Gives its rectangle the size that its content wants.
class ContentSizeFitter final : public Component, public LayoutPart {
public:
    using Requires = Companions<RectTransform>;
    enum class Fit { Unconstrained, MinSize, PreferredSize };

    void SetHorizontalFit(Fit fit);
    void SetVerticalFit(Fit fit);

    void Arrange(Axis axis) override;
    bool SizesItself() const override { return true; }

    void OnEnabled() override { Layout::Join(*GetTransform().AsRect(), *this); }
    void OnDisabled() override { Layout::Leave(*GetTransform().AsRect(), *this); }
    void OnFieldSet(std::string_view) override { Layout::Mark(*GetTransform().AsRect()); }

private:
    Field<Fit> _horizontalFit{this, "horizontalFit"};
    Field<Fit> _verticalFit{this, "verticalFit"};
};

/// Keeps the ratio of width to height of its rectangle, at once whenever a size changes.
class AspectRatioFitter final : public Component {
public:
    using Requires = Companions<RectTransform>;
    enum class Mode {
        None,
        WidthControlsHeight,
        HeightControlsWidth,
        FitInParent,     ///< as large as fits inside
        EnvelopeParent,  ///< as small as covers it
    };

    Mode GetMode() const { return _aspectMode; }
    void SetMode(Mode mode);
    void SetAspectRatio(float ratio);

    void OnEnabled() override;
    void OnDisabled() override;
    void OnFieldSet(std::string_view) override { Apply(); }

private:
    void Apply();

    Field<Mode> _aspectMode{this, "aspectMode"};
    Field<float> _aspectRatio{this, "aspectRatio", 1};
    std::uint64_t _listener = 0;
    bool _applying = false;
};

}  // namespace Engine
