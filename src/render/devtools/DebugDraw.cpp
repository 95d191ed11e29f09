/*
 * Draws the chosen wire shape from its settings, building its mesh anew each time so that changed
 * fields show at once. OnDrawGizmos and OnFrame test useGizmo in opposite ways, so only one of
 * them draws for a given setting. Most shapes are given as points with the object's position
 * already added; the local cube alone goes through the object's placement.
 */
#include "render/devtools/DebugDraw.h"

#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "render/devtools/DebugLines.h"

ENGINE_COMPONENT(DebugDraw);

void DebugDraw::OnDrawGizmos() {
    HOTFIX(OnDrawGizmos);
    if (useGizmo && isDraw) Draw();
}

void DebugDraw::OnFrame() {
    HOTFIX(OnFrame);
    if (!useGizmo && isDraw) Draw();
}

void DebugDraw::Draw() {
    const Engine::Transform& own = GetTransform();
    // Only the position is taken, not the turn or scale. With the object at (5, 0, 0), a shape at
    // (0, 1, 0) is drawn at (5, 1, 0), or at (0, 1, 0) when localPosition is off.
    const Engine::Vector3 origin = localPosition ? own.Position() : Engine::Vector3();
    const auto draw = [](const DebugLines::Lines& lines, const Engine::Color& color,
                         const Engine::Matrix& placement = {}) {
        DebugLines::Draw(DebugLines::MakeMesh(lines), placement, color);
    };
    switch (activeType) {
        case Type::None:
            break;
        case Type::Arrrow:
            draw(DebugLines::Arrow(origin + debugArrowPosition, debugArrowDirection), debugArrowColor);
            break;
        case Type::Bounds:
            draw(DebugLines::Box({origin + debugBoundsCenterPosition, debugBoundsSize}), debugBoundsColor);
            break;
        case Type::Capsule: {
            // The end is an offset from the start, so moving the position carries the whole
            // capsule along.
            const Engine::Vector3 start = origin + debugCapsulePosition;
            draw(DebugLines::Capsule(start, start + debugCapsuleEnd, debugCapsuleRadius), debugCapsuleColor);
            break;
        }
        case Type::Circle:
            draw(DebugLines::Circle(origin + debugCirclePosition, debugCircleUp, debugCircleRadius), debugCircleColor);
            break;
        case Type::Cone:
            draw(DebugLines::Cone(origin + debugConePosition, debugConeDirection, debugConeAngle), debugConeColor);
            break;
        case Type::Cylinder: {
            // As with the capsule, both ends move together.
            const Engine::Vector3 start = origin + debugCylinderPosition;
            draw(DebugLines::Cylinder(start, start + debugCylinderEnd, debugCylinderRadius), debugCylinderColor);
            break;
        }
        case Type::Point:
            draw(DebugLines::Point(origin + debugPointPosition, debugPointScale), debugPointColor);
            break;
        case Type::Sphere:
            draw(DebugLines::Sphere(origin + debugWireSpherePosition, debugWireSphereRadius), debugWireSphereColor);
            break;
        case Type::Sector:
            draw(DebugLines::Sector(origin + debugSectorPosition, debugSectorStartAngle, debugSectorAngle,
                                    debugSectorRadius, debugSectorUp),
                 debugSectorColor);
            break;
        case Type::LocalCube:
            // The origin is left out because the placement already brings in the object's
            // position; adding it would count it twice. That also makes localPosition meaningless
            // for this shape.
            draw(DebugLines::Box({debugLocalCubeCenter, debugLocalCubeSize}), debugLocalCubeColor,
                 DebugLines::PlacementOf(own));
            break;
    }
}
