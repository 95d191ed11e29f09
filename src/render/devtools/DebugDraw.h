/*
 * Holds the settings of a wire shape, with a group of fields for each kind. activeType decides
 * which group is read when drawing, while the others keep their values for a later switch. Two
 * more switches decide whether anything is drawn and from which of the two callbacks. The fields
 * are read afresh at each drawing, so they can be changed at any time without a further call.
 */
#pragma once

#include "core/types/EnumNames.h"
#include "engine/object/Component.h"
#include "engine/template/Field.h"

/// Shows one wire shape at its object. Angles are degrees.
class DebugDraw : public Engine::Component {
public:
    // The numbers are written out so that a shape added in between does not shift the others. Each
    // new shape also needs a case in Draw, or choosing it shows nothing.
    NESTED_NAMED_ENUM(Type, None = 0, Arrrow = 1, Bounds = 2, Capsule = 3, Circle = 4, Cone = 5, Cylinder = 6,
                      Point = 7, Sphere = 8, Sector = 9, LocalCube = 10);

    // Adds the object's position only; its turn and scale reach no shape but LocalCube, which
    // ignores this switch.
    Engine::Field<bool> localPosition{this, "localPosition", true};  ///< places are relative to the object
    // With the default, OnFrame draws nothing and the shape appears only when OnDrawGizmos is
    // called.
    Engine::Field<bool> useGizmo{this, "useGizmo", true};            ///< for an editor only, instead of in the game
    // Turns off both ways of drawing and leaves activeType as it is.
    Engine::Field<bool> isDraw{this, "isDraw", true};
    Engine::Field<std::string> debugName{this, "debugName"};  ///< for the designer
    Engine::Field<Type> activeType{this, "activeType"};
    Engine::Field<Engine::Vector3> debugArrowPosition{this, "debugArrowPosition"};
    Engine::Field<Engine::Color> debugArrowColor{this, "debugArrowColor", {1, 0, 0, 1}};
    // Handed on with its length as set; it is not normalised here.
    Engine::Field<Engine::Vector3> debugArrowDirection{this, "debugArrowDirection", {0, 1, 0}};
    // This box stays aligned with the world's axes when the object turns; LocalCube is the one
    // that turns along.
    Engine::Field<Engine::Vector3> debugBoundsCenterPosition{this, "debugBoundsCenterPosition"};
    Engine::Field<Engine::Color> debugBoundsColor{this, "debugBoundsColor", {0, 0, 1, 1}};
    Engine::Field<Engine::Vector3> debugBoundsSize{this, "debugBoundsSize", {1, 1, 1}};
    Engine::Field<Engine::Vector3> debugCapsulePosition{this, "debugCapsulePosition"};
    Engine::Field<Engine::Color> debugCapsuleColor{this, "debugCapsuleColor", {0, 1, 1, 1}};
    // For an object at (2, 0, 0) and a position of (0, 1, 0), the default end makes a capsule from
    // (2, 1, 0) to (2, 2, 0).
    Engine::Field<Engine::Vector3> debugCapsuleEnd{
        this, "debugCapsuleEnd", {0, 1, 0}};  ///< from its position, like the cylinder's
    Engine::Field<float> debugCapsuleRadius{this, "debugCapsuleRadius", 0.5f};
    Engine::Field<Engine::Vector3> debugCirclePosition{this, "debugCirclePosition"};
    Engine::Field<Engine::Color> debugCircleColor{this, "debugCircleColor", {0, 1, 0, 1}};
    Engine::Field<float> debugCircleRadius{this, "debugCircleRadius", 0.5f};
    Engine::Field<Engine::Vector3> debugCircleUp{this, "debugCircleUp", {0, 1, 0}};
    Engine::Field<Engine::Vector3> debugConePosition{this, "debugConePosition"};  ///< of its tip
    Engine::Field<Engine::Color> debugConeColor{this, "debugConeColor", {1, 0, 1, 1}};
    Engine::Field<float> debugConeAngle{this, "debugConeAngle", 30};
    Engine::Field<Engine::Vector3> debugConeDirection{this, "debugConeDirection", {0, 1, 0}};
    Engine::Field<Engine::Vector3> debugCylinderPosition{this, "debugCylinderPosition"};
    Engine::Field<Engine::Color> debugCylinderColor{this, "debugCylinderColor", {1, 1, 1, 1}};
    Engine::Field<Engine::Vector3> debugCylinderEnd{this, "debugCylinderEnd", {0, 1, 0}};
    Engine::Field<float> debugCylinderRadius{this, "debugCylinderRadius", 0.5f};
    Engine::Field<Engine::Vector3> debugPointPosition{this, "debugPointPosition"};
    // A yellow of about (1, 0.92, 0.016). The divisors must be floats, since whole numbers would
    // divide to 0.
    Engine::Field<Engine::Color> debugPointColor{this, "debugPointColor", {1, 235 / 255.0f, 4 / 255.0f, 1}};
    Engine::Field<float> debugPointScale{this, "debugPointScale", 1};
    Engine::Field<Engine::Vector3> debugWireSpherePosition{this, "debugWireSpherePosition"};
    Engine::Field<Engine::Color> debugWireSphereColor{this, "debugWireSphereColor", {0.5f, 0.5f, 0.5f, 1}};
    Engine::Field<float> debugWireSphereRadius{this, "debugWireSphereRadius", 0.5f};
    Engine::Field<Engine::Vector3> debugSectorPosition{this, "debugSectorPosition"};
    Engine::Field<Engine::Color> debugSectorColor{this, "debugSectorColor", {1, 0.43f, 0, 1}};
    Engine::Field<float> debugSectorStartAngle{this, "debugSectorStartAngle", -30};
    Engine::Field<float> debugSectorAngle{this, "debugSectorAngle", 30};
    Engine::Field<float> debugSectorRadius{this, "debugSectorRadius", 0.5f};
    Engine::Field<Engine::Vector3> debugSectorUp{this, "debugSectorUp", {0, 1, 0}};
    Engine::Field<Engine::Color> debugLocalCubeColor{this, "debugLocalCubeColor", {1, 0.67f, 0.89f, 1}};
    Engine::Field<Engine::Vector3> debugLocalCubeSize{this, "debugLocalCubeSize", {1, 1, 1}};
    // Measured in the object's own space, so it turns with the object.
    Engine::Field<Engine::Vector3> debugLocalCubeCenter{this, "debugLocalCubeCenter"};

    /// For an editor, in each of its frames.
    void OnDrawGizmos();

    void OnFrame() override;

private:
    // Does not look at isDraw or useGizmo; the two callers have to.
    void Draw();
};
