#pragma once

#include "engine/loop/Routine.h"
#include "engine/template/Field.h"
#include "tutorial/perform/clip/CaptureClipRequest.h"

class CaptureGUIProcessor;
class NewbieCursor;
class NewbieTouch;
namespace Engine {
class Camera;
class Canvas;
}  // namespace Engine

/// Leads the player's finger to one target: darkens the screen around it, points there, and takes the taps. The
/// director keeps one for the whole process.
class CaptureClipController : public Engine::Component {
public:
    /// Until the tap is reported, Clear, or the next request.
    void Show(CaptureClipRequest::Pointer request);
    /// Forgets the request. The darkness and what takes the taps stay for the next one.
    void OnUserClicked();
    void Clear();

    NewbieTouch& Touch() const { return *_touch; }
    Engine::Canvas& ClipCanvas() const { return *_clipCanvas; }
    CaptureGUIProcessor& Processor() const { return *_clipProcessor; }
    // Of the request; null without one.
    Engine::Transform* ClipTarget() const { return _request ? _request->ClipTarget() : nullptr; }
    Engine::Transform* TouchTarget() const { return _request ? _request->Target() : nullptr; }

    /// The one that sees the target, or null.
    Engine::Camera* GetCamera();
    // Of the hole around a widget, and around what has these bounds in the scene.
    Engine::Vector2 GetClipSize() const { return {_graphicSize, _graphicSize}; }
    Engine::Vector2 GetClipSize(const Engine::Bounds&) const { return {_transformSize, _transformSize}; }
    /// For developers: draws the canvas anew and tells where it is.
    std::string DumpCanvas();

    void OnCreated() override;
    void OnLateFrame() override;

private:
    void ResetTouchTarget();
    void ForgetRequest();
    /// How much larger a thing at this place must be to look as large as one on the canvas.
    float ScaleAt(const Engine::Vector3& place, const Engine::Camera& camera) const;
    void OnNewbieTouchMiss();
    Engine::Routine DoFadeIn();

    Engine::Field<Engine::Canvas> _clipCanvas{this, "_clipCanvas"};
    Engine::Field<CaptureGUIProcessor> _clipProcessor{this, "_clipProcessor"};
    Engine::Field<NewbieTouch> _touch{this, "_touch"};
    Engine::Field<NewbieCursor> _cursor{this, "_cursor"};
    // The sides of the hole, for widgets and for what is in the scene, both as on the canvas: scenes have very
    // different scales.
    Engine::Field<float> _maxUiSize{this, "_maxUiSize", 209};
    Engine::Field<float> _minUiSize{this, "_minUiSize", 9};
    Engine::Field<float> _maxModelSize{this, "_maxModelSize", 212};
    Engine::Field<float> _minModelSize{this, "_minModelSize", 12};
    Engine::Field<float> _fadeInTime{this, "_fadeInTime", 0.5f};          ///< seconds in which it shrinks
    Engine::Field<float> _fadeInDuration{this, "_fadeInDuration", 0.5f};  ///< and stays small
    float _graphicSize = 8, _transformSize = 12;
    float _defaultGraphicSize = 0, _defaultTransSize = 0;
    Engine::RoutineHandle _doFadeIn;
    CaptureClipRequest::Pointer _request;
    Engine::Ref<Engine::Camera> _cam;
};
