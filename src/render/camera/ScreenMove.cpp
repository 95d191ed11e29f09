/*
 * Two fingers scale the target and a drag moves this object's rectangle, and both end in
 * UpdatePosition, which limits the shift to what the enlargement allows. A drag is measured from
 * its beginning and added to the position the last one left, which changes only when a drag ends.
 */
#include "render/camera/ScreenMove.h"

#include "engine/device/Device.h"
#include "engine/input/Fingers.h"
#include "engine/input/Input.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RectTransform.h"

using Engine::Vector2;

ENGINE_COMPONENT(ScreenMove);

void ScreenMove::OnFrame() {
    HOTFIX(OnFrame);
    const Engine::FingerList& fingers = Engine::Service<Engine::Fingers>().All();
    if (fingers.size() != 2 || !scaleTarget) return;
    // The limited value is what the next frame multiplies, so pinching past a limit builds up no
    // excess to undo.
    _scaleRatio = std::max(1.0f, std::min<float>(_scaleRatio * Engine::PinchRatio(fingers), maxScaleFactor));
    scaleTarget->GetTransform().SetLocalScale({_scaleRatio, _scaleRatio, 1});
    if (auto* const image = scaleTarget->Get<Engine::Graphic>()) {
        Engine::Color color = image->GetColor();
        // With a threshold of 2.5 the image is opaque up to that scale, half clear at 3 and gone
        // from 3.5 on.
        color.a = std::clamp(bgFadeoutThreshold + 1 - _scaleRatio, 0.0f, 1.0f);
        image->SetColor(color);
    }
    // A smaller scale means a tighter limit, so the picture has to be pulled back in.
    UpdatePosition({});
}

Vector2 ScreenMove::GetScreenPosition() const {
    HOTFIX(GetScreenPosition);
    const Engine::Screen& screen = Engine::Service<Engine::Device>().screen;
    return Engine::Service<Engine::Input>().MousePosition() - Vector2{float(screen.width), float(screen.height)} / 2;
}

void ScreenMove::OnBeginDrag(Engine::PointerEvent& event) {
    HOTFIX(OnBeginDrag, event);
    _screenOffset = GetScreenPosition();
}

void ScreenMove::OnDrag(Engine::PointerEvent& event) {
    HOTFIX(OnDrag, event);
    UpdatePosition(GetScreenPosition() - _screenOffset);
}

void ScreenMove::OnEndDrag(Engine::PointerEvent& event) {
    HOTFIX(OnEndDrag, event);
    // Reads back the limited position, so a drag beyond the edge does not carry over into the
    // next.
    _currentPosition = Vector2(GetTransform().LocalPosition());
}

void ScreenMove::UpdatePosition(Vector2 movePosition) {
    HOTFIX(UpdatePosition, movePosition);
    Engine::RectTransform* const rect = GetTransform().AsRect();
    if (!rect) return;
    const Vector2 position = _currentPosition + movePosition;
    // A width of 800 at scale 2 with a minimum of 1 allows 400 to each side; at the minimum or
    // below, the picture is held at zero.
    const Vector2 limit = rect->Size() * (std::max(_scaleRatio - minScaleFactor, 0.0f) / 2);
    rect->SetLocalPosition(
        {std::max(-limit.x, std::min(position.x, limit.x)), std::max(-limit.y, std::min(position.y, limit.y)), 0});
}
