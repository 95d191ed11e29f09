#pragma once

#include <memory>
#include <optional>
#include <string_view>

#include "core/types/EnumNames.h"
#include "engine/assets/Asset.h"
#include "engine/maths/Geometry.h"
#include "engine/template/Field.h"

namespace Engine {
class Mesh;
class Transform;
}  // namespace Engine

/// Draws lines into the scene for one frame, for developers. An asset, which also holds the colours.
class DebugDrawRuntime : public Engine::Asset, public Engine::FieldOwner {
public:
    NESTED_NAMED_ENUM(DrawType, Sphere = 0, Line = 1);

    static constexpr Engine::Color Grey{0.5f, 0.5f, 0.5f, 1};

    struct ColorLabel : Engine::Record {
        Engine::Field<std::string> name{this, "name", "None"};
        Engine::Field<Engine::Color> color{this, "color", Grey};
    };

    DebugDrawRuntime() { Default->name = "Default"; }

    /// For the callers, who ask it before they draw.
    Engine::Field<bool> enableDebug{this, "enableDebug"};
    Engine::Field<DrawType> drawType{this, "drawType"};
    Engine::Field<ColorLabel> Default{this, "Default"};
    Engine::FieldList<ColorLabel> ColorLabels{this, "ColorLabels"};

    /// The default for an index that is not listed.
    const ColorLabel& GetColorLabel(int index) const;
    /// The first of this name, or null.
    const ColorLabel* GetColorLabel(std::string_view name) const;

    // Without a colour they take the default one.
    void DrawLine(const Engine::Vector3& start, const Engine::Vector3& vector,
                  std::optional<Engine::Color> color = {}) const;
    /// The edges of a sphere's triangles, in the target's own space.
    void DrawWireSphere(float radius, const Engine::Transform& target, std::optional<Engine::Color> color = {}) const;
    /// On the target's own ground, with a spoke that shows where its x axis points.
    void DrawCircle(float radius, const Engine::Transform& target, int lineCount,
                    std::optional<Engine::Color> color = {}) const;

    /// Rings of latitude, each closed by a second vertex in its first place.
    static std::shared_ptr<Engine::Mesh> CreateSphere(float radius);
};
