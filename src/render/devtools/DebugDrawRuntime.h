#pragma once

#include "engine/assets/Asset.h"
#include "engine/maths/Geometry.h"
#include "engine/template/Field.h"

/// Draws lines into the scene for one frame, for developers. An asset, which also holds the colours.
class DebugDrawRuntime : public Engine::Asset, public Engine::FieldOwner {
public:
    static constexpr Engine::Color Default{0.5f, 0.5f, 0.5f, 1};

    struct ColorLabel : Engine::Record {
        Engine::Field<std::string> name{this, "name", "None"};
        Engine::Field<Engine::Color> color{this, "color", Default};
    };

    /// For the callers, who ask it before they draw.
    Engine::Field<bool> enableDebug{this, "enableDebug"};
    Engine::FieldList<ColorLabel> ColorLabels{this, "ColorLabels"};

    /// The default for a label that is not listed.
    Engine::Color GetColorLabel(int index) const;

    static void DrawLine(const Engine::Vector3& start, const Engine::Vector3& vector, const Engine::Color& color);
    /// On the water around the place.
    static void DrawCircle(float radius, const Engine::Vector3& center, int lineCount, const Engine::Color& color);
};
