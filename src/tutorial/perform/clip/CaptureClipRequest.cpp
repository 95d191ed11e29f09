/*
 * Builds the requests that tell the clip controller where to point and which tap to take. The
 * named factories all go through Make, whose baseline is a hand with a ring, no darkness and a tap
 * on the target itself. Each then changes only the flags in which it differs.
 */
#include "tutorial/perform/clip/CaptureClipRequest.h"

#include "engine/object/SceneObject.h"
#include "engine/object/Transform.h"
#include "tutorial/hooks/IClipProvider.h"
#include "tutorial/hooks/ICursorLocator.h"

using Pointer = CaptureClipRequest::Pointer;

// A null target is allowed and leaves the helpers null.
Pointer CaptureClipRequest::Make(Engine::Transform* target) {
    Pointer request = Allocate();
    request->_target = request->_clipTarget = target;
    request->_locator = target ? target->Get<ICursorLocator>() : nullptr;
    request->_isRectTransform = target && target->AsRect();
    // A provider redirects only what is pointed at; the tap still belongs to the original target.
    if (auto* const provider = target ? target->Get<IClipProvider>() : nullptr)
        request->_clipTarget = provider->GetTargetTransform();
    // These two lines write all five flags, so nothing depends on the state in which Allocate
    // hands out the object.
    request->NeedClip = request->IsOneClick = request->IgnoreInvoke = false;
    request->HasCursor = request->HasRing = target != nullptr;
    return request;
}

Pointer CaptureClipRequest::ClipWithCursor(Engine::Transform& target) {
    Pointer request = Make(&target);
    request->NeedClip = true;
    return request;
}

Pointer CaptureClipRequest::TargetCursor(Engine::Transform& target) {
    return Make(&target);
}

Pointer CaptureClipRequest::OneTouchCursor(Engine::Transform& target) {
    Pointer request = Make(&target);
    request->IsOneClick = true;
    return request;
}

Pointer CaptureClipRequest::OneTouchCursorNoInvoke(Engine::Transform& target) {
    Pointer request = OneTouchCursor(target);
    // Has an effect only together with IsOneClick, which is why this builds on OneTouchCursor.
    request->IgnoreInvoke = true;
    return request;
}

Pointer CaptureClipRequest::OneTouchNoCursor() {
    Pointer request = Make(nullptr);
    request->IsOneClick = true;
    return request;
}

Pointer CaptureClipRequest::TargetNoRingNoClip(Engine::Transform& target) {
    Pointer request = Make(&target);
    request->HasRing = false;
    return request;
}
