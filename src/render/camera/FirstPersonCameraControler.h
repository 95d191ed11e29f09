#pragma once

#include <array>

#include "engine/template/Field.h"
#include "services/input/CollisionManager.h"

/// A camera that flies freely, for test scenes: the right mouse button looks around, and W, A, S and D move it. With a
/// CollisionManager beside it, a finger pushes and flicks it over the ground.
class FirstPersonCameraControler : public Engine::Component {
public:
    enum MoveState {
        MoveState_Forward = 0,
        MoveState_Back = 1,
        MoveState_Left = 2,
        MoveState_Right = 3,
        MoveState_Max
    };

    /// How much of the turn that is still owed is done in a second.
    Engine::Field<float> _DestRotationScaleValue{this, "_DestRotationScaleValue", 15};
    Engine::Field<float> _RotateSpeed{this, "_RotateSpeed", 0.8f};  ///< degrees per pixel
    Engine::Field<float> _MoveSpeed{this, "_MoveSpeed", 10};        ///< of the keys, per frame
    Engine::Field<float> _Speed{this, "_Speed", 0.1f};              ///< of a drag, per pixel
    Engine::Field<float> _AccumulateMoveRatio{this, "_AccumulateMoveRatio", 1};
    Engine::Field<bool> _useBornInfo{this, "_useBornInfo"};
    Engine::Field<Engine::Vector3> _BornPosition{this, "_BornPosition"};
    Engine::Field<Engine::Vector3> _Rotation{this, "_Rotation"};

    /// Ahead and to the right, both level.
    void GetMoveDirection(Engine::Vector3& FaceDirection, Engine::Vector3& RightDirection) const;

    void OnStart() override;
    void OnFrame() override;

private:
    using TouchInformation = CollisionManager::TouchInformation;

    static constexpr float c_fMoveCheckRange = 1;  ///< the shortest flick, in squared pixels
    static constexpr float c_fReleaseMoveTime = 0.1f;
    static constexpr float c_fDeltaMoveScaleRatio = 5;
    static constexpr float c_fMinDeltaSquareMagnitude = 0.01f;
    static constexpr float c_fMaxPressTime = 0.5f;

    void Look();
    void MoveByKeys();
    void Glide();
    /// A way to the right and ahead, in the world.
    Engine::Vector3 OverGround(Engine::Vector2 way) const;
    void Drag(const TouchInformation& touch);

    void ProcessTouchPress(const TouchInformation& touch, bool isOverInterface, Engine::SceneObject* touched);
    void ProcessTouchMove(const TouchInformation& touch, bool isOverInterface, Engine::SceneObject* touched);
    void ProcessTouchRelease(const TouchInformation& touch, bool isOverInterface, Engine::SceneObject* touched);

    Engine::Vector2 _TouchPressPosition;
    float _PressTime = 0;
    Engine::Vector2 _DeltaMovement;  ///< what is left of the glide
    Engine::Vector2 _oldMousePosition;
    bool _mouseRightButtonPress = false;
    float _accYawAngle = 0, _accPitchAngle = 0;
    std::array<bool, MoveState_Max> _theMoveStates{};
    bool _Pressed = false;
};
