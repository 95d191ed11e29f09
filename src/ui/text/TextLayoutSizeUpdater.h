#pragma once

#include "engine/template/Field.h"
#include "services/localisation/TextElementWrapper.h"

/// Gives the rectangle of a text the size that the text needs, with some room around it, whenever the text changes.
class TextLayoutSizeUpdater : public Engine::Component {
public:
    enum class FitMode { Unconstrained = 0, PreferredSize = 2 };

    Engine::Field<Engine::Graphic> targetGraphic{this, "targetGraphic", Engine::Unset::StaysEmpty};
    Engine::Field<FitMode> horizontalFit{this, "horizontalFit"};
    Engine::Field<FitMode> verticalFit{this, "verticalFit"};
    Engine::Field<float> expandedWidth{this, "expandedWidth"};
    Engine::Field<float> expandedHeight{this, "expandedHeight"};

    void OnDirtyVertices();

    void OnEnabled() override;
    void OnFrame() override;
    void OnDisabled() override;
    void OnDestroyed() override { wrapper = nullptr; }

private:
    Utility::MemoryManagement::Counted<Utility::UI::TextElementWrapper> wrapper;
    bool _dirtyLayout = false;
};
