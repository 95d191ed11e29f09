/*
 * Presents one request at a time as a hole in a dark screen, a hand and a touch receiver. Show
 * stores the request and sets up these parts, and OnLateFrame then follows the target by
 * recomputing the hole and the hand each frame. A missed tap starts a routine that only changes
 * the two shared sizes, which the next late frame picks up. Forgetting the request restores the
 * sizes and leaves OnLateFrame without a target, so it does nothing until the next Show.
 */
#include "tutorial/perform/clip/CaptureClipController.h"

#include "app/CommonNames.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Canvas.h"
#include "engine/view/Cameras.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/TutorialEvents.h"
#include "tutorial/NewbieTouch.h"
#include "tutorial/perform/clip/CaptureClipTools.h"
#include "tutorial/perform/clip/CaptureGUIProcessor.h"
#include "tutorial/perform/clip/NewbieCursor.h"
#include "tutorial/perform/clip/StaticCaptureClipBounds.h"
#include "ui/windows/UIManager.h"

using Engine::Vector3;

ENGINE_COMPONENT(CaptureClipController);

void CaptureClipController::OnCreated() {
    HOTFIX(OnCreated);
    // With the default fields the hole starts at 209 * 1.5 = 313.5 for widgets and 212 * 1.5 = 318
    // for things in the scene, wider than the fade's own maximum.
    _graphicSize = _defaultGraphicSize = _maxUiSize * 1.5f;
    _transformSize = _defaultTransSize = _maxModelSize * 1.5f;
    _clipCanvas->SetWorldCamera(UIManager::Instance()->UICamera());
    _clipCanvas->SetMode(Engine::Canvas::Mode::ScreenCamera);
    EventSystem::Instance().RegisterListenerWithObject<::OnNewbieTouchMiss>(&CaptureClipController::OnNewbieTouchMiss,
                                                                            this);
}

void CaptureClipController::Show(CaptureClipRequest::Pointer request) {
    HOTFIX(Show, request);
    // Stored first, since the calls below read the flags and targets from it.
    _request = std::move(request);
    _clipProcessor->SetActive(_request->NeedClip);
    _cursor->SetActive(_request->HasCursor);
    // Clear switches this object off, so it is switched on again before ResetTouchTarget sets it
    // up.
    _touch->GetObject().SetActive(true);
    ResetTouchTarget();
    if (_request->NeedClip && ClipTarget()) _clipProcessor->ResetTarget(*ClipTarget());
    // Places the hole and the hand at once instead of leaving them at the previous target until
    // the next late frame.
    OnLateFrame();
}

void CaptureClipController::ResetTouchTarget() {
    HOTFIX(ResetTouchTarget);
    _touch->SetCamera(GetRuntime().Service<Engine::Cameras>().Main());
    // A tap anywhere needs no target. Otherwise the touch receiver is given the tap's target, or
    // nothing if that has gone.
    if (_request->IsOneClick)
        _touch->OnTouch(_request->IgnoreInvoke);
    else if (TouchTarget())
        _touch->SetTarget(TouchTarget()->GetObject());
}

void CaptureClipController::ForgetRequest() {
    HOTFIX(ForgetRequest);
    // Undoes what a fade has left, so the next request starts with the wide hole.
    _graphicSize = _defaultGraphicSize;
    _transformSize = _defaultTransSize;
    _clipProcessor->Clear();
    _cursor->SetActive(false);
    _touch->StopWaiting();
    _request = nullptr;
}

void CaptureClipController::OnUserClicked() {
    HOTFIX(OnUserClicked);
    ForgetRequest();
}

void CaptureClipController::Clear() {
    HOTFIX(Clear);
    ForgetRequest();
    _clipProcessor->SetActive(false);
    _touch->GetObject().SetActive(false);
}

Engine::Camera* CaptureClipController::GetCamera() {
    HOTFIX(GetCamera);
    UIManager* const windows = UIManager::Instance();
    // Judged by the target that takes the tap, even if another transform is pointed at. Without a
    // request the main camera is used.
    const bool isOfInterface = _request && _request->IsRectTransform() && windows;
    _cam = isOfInterface ? windows->UICamera() : GetRuntime().Service<Engine::Cameras>().Main();
    return _cam;
}

float CaptureClipController::ScaleAt(const Vector3& place, const Engine::Camera& camera) const {
    HOTFIX(ScaleAt, place, camera);
    const float distance = camera.WorldToScreenPoint(place).z;
    // The height visible at that place: a field of view of 60 degrees at distance 10 gives 2 * 10
    // * tan(30°), about 11.55. For a flat camera of size 5 it is 10 at any distance.
    const float height =
        2 * (camera.flat ? camera.flatSize : distance * std::tan(camera.fieldOfView * Engine::RadiansPerDegree / 2));
    const Engine::RectTransform& canvas = *_clipCanvas->GetTransform().AsRect();
    // Divides by the canvas height in world units, which must not be zero. A canvas 1080 high at
    // scale 0.01 measures 10.8, so 11.55 gives a factor of about 1.07.
    return height / (canvas.Height() * canvas.WorldScale().y);
}

void CaptureClipController::OnLateFrame() {
    HOTFIX(OnLateFrame);
    Engine::Transform* const target = ClipTarget();
    if (!target) return;
    Vector3 center;
    float side = _transformSize;
    if (Engine::RectTransform* const rect = target->AsRect()) {
        center = CaptureClipTools::GetGraphicCenter(*rect);
        side = _graphicSize;
    } else {
        // Fixed bounds found on the target or below it take precedence over measured ones. Only
        // their centre is used; the side comes from the shared size.
        const auto* const fixed = target->GetObject().GetInChildren<StaticCaptureClipBounds>();
        center = (fixed ? fixed->GetBounds() : CaptureClipTools::GetTargetBounds(*target)).center;
    }
    // Without darkness the camera stays null and the mask is left untouched.
    if (const Engine::Camera* const camera = _request->NeedClip ? GetCamera() : nullptr) {
        // Widgets are measured on the canvas already; only things in the scene need the correction
        // for distance.
        if (!target->AsRect()) side *= ScaleAt(center, *camera);
        _clipProcessor->UpdateCamera(*camera);
        _clipProcessor->UpdateQuad(center, {side, side, 0});
        _clipProcessor->UpdateRenderMask();
    }
    // Kept outside the branch above, since a request may show the hand without darkness.
    if (_request->HasCursor)
        _cursor->Reposition(target->AsRect() != nullptr, center, _request->Locator(), _request->HasRing);
}

void CaptureClipController::OnNewbieTouchMiss() {
    HOTFIX(OnNewbieTouchMiss);
    // Misses during a running fade are dropped, so quick taps don't restart it. With the default
    // times it lasts about 0.5 + 0.5 = 1 second.
    if (_doFadeIn.IsDone()) _doFadeIn = StartRoutine(DoFadeIn());
}

Engine::Routine CaptureClipController::DoFadeIn() {
    HOTFIX_ROUTINE(DoFadeIn);
    // Rate 0 gives the maximum and 1 the minimum: at 0.5 the default widget size is 109 and the
    // model size 112.
    const auto resize = [this](float rate) {
        _graphicSize = std::lerp(_maxUiSize.Get(), _minUiSize.Get(), rate);
        _transformSize = std::lerp(_maxModelSize.Get(), _minModelSize.Get(), rate);
    };
    // A fade time of zero skips the loop, so the division by it is never reached.
    for (float timer = 0; timer < _fadeInTime;) {
        resize(timer / _fadeInTime);
        timer += GetRuntime().Time().delta;
        co_await Engine::NextFrame();
    }
    // The last round stops short of rate 1, so the smallest size is set explicitly.
    resize(1);
    co_await Engine::Seconds(_fadeInDuration);
    // Returns to the fade's maximum, 209 by default, not to the wider starting size; that comes
    // back when the request is forgotten.
    resize(0);
}

std::string CaptureClipController::DumpCanvas() {
    HOTFIX(DumpCanvas);
    Engine::Transform& touch = _touch->GetTransform();
    const Vector3 place = touch.Position();
    // Moved slightly and put back, so the transform changes but ends where it was. The reported
    // place was read before.
    touch.SetPosition(place + Vector3{0, 0.01f, 0});
    touch.SetPosition(place);
    _clipCanvas->SetEnabled(false);
    _clipCanvas->SetEnabled(true);
    const Engine::Camera* const camera = _clipCanvas->WorldCamera();
    return Core::Format("        {0}\n         {1}\n         {2}:({3:F1}, {4:F1}, {5:F1})",
                        camera ? camera->GetObject().Name() : "", _clipCanvas->sortingOrder.Get(),
                        _clipCanvas->sortingLayerName.Get(), place.x, place.y, place.z);
}
