/*
 * Places a pointing hand, a ring and a hint bubble at a lesson's target. A widget's place is used
 * as it is, while a place in the scene is projected through the main camera onto the canvas. The
 * locator then decides how the hand is turned and on which side the hint stands. The hint comes
 * last, because it may be placed from the hand's final position.
 */
#include "tutorial/perform/clip/NewbieCursor.h"

#include "engine/device/Device.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "engine/template/Template.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/view/Cameras.h"
#include "tutorial/hooks/ICursorLocator.h"
#include "tutorial/perform/clip/NewbieCursorHint.h"

using Engine::Vector2;
using Engine::Vector3;

ENGINE_COMPONENT(NewbieCursor);

namespace {

// By eCursorDirection.
constexpr std::array<float, 4> CURSOR_ROTATION{135, 45, 315, 225};
// The corner by which the bubble is held: {0, 1} is the upper left one, so the bubble spreads to
// the right and downwards.
constexpr std::array<Vector2, 4> HINT_FOLLOW_PIVOT{{{0, 0}, {0, 1}, {1, 0}, {1, 1}}};
// By eCursorHintDirection.
constexpr std::array<Vector3, 2> HINT_DIR_OFFSET{{{1, 0, 0}, {-1, 0, 0}}};
// The edge that faces the target. A bubble moved to the right is held by the middle of its left
// edge and so grows away from the target.
constexpr std::array<Vector2, 2> HINT_DIR_PIVOT{{{0, 0.5f}, {1, 0.5f}}};

}  // namespace

void NewbieCursor::OnCreated() {
    HOTFIX(OnCreated);
    // Both templates are optional, which is why later code checks the ring and the hand before
    // using them.
    if (_touchEffect.Get()) _ringGo = _touchEffect.Get()->Instantiate(&GetObject());
    if (_cursor.Get()) _cursorTrans = _cursor.Get()->Instantiate(&GetObject()).GetTransform();
    GetObject().SetActive(false);
}

void NewbieCursor::SetActive(bool state) {
    HOTFIX(SetActive, state);
    GetObject().SetActive(state);
    _hint->GetObject().SetActive(state);
}

Engine::Camera* NewbieCursor::GetCamera() const {
    HOTFIX(GetCamera);
    return GetRuntime().Service<Engine::Cameras>().Main();
}

void NewbieCursor::Reposition(bool isRectTransform, Vector3 center, const ICursorLocator* locator, bool hasRing) {
    HOTFIX(Reposition, isRectTransform, center, locator, hasRing);
    if (isRectTransform) {
        GetTransform().SetPosition(center);
    } else if (const Engine::Camera* const camera = GetCamera()) {
        const Engine::Screen& screen = Engine::Service<Engine::Device>().screen;
        const Vector3 point = camera->WorldToScreenPoint(center);
        // The canvas is larger than its reference on screens of another shape.
        const Vector2 canvas = _canvasScaler->GetTransform().AsRect()->Size();
        // From pixels to canvas units around the canvas's middle: x = 1440 on a screen 1920 wide
        // and a canvas 1280 wide gives 1280 * (0.75 - 0.5) = 320. From here on center is a local
        // position and no longer one in the world.
        center = {canvas.x * (point.x / float(screen.width) - 0.5f), canvas.y * (point.y / float(screen.height) - 0.5f),
                  0};
        GetTransform().SetLocalPosition(center);
    }
    if (_ringGo) _ringGo->SetActive(hasRing);
    if (_cursorTrans) _cursorTrans->GetObject().SetActive(locator != nullptr);
    if (!locator) return _hint->GetObject().SetActive(false);

    // Turning the whole object swings the hand around the target, since the hand sits _offset
    // below it in local axes. At 45 degrees it ends up at the lower right.
    GetTransform().SetLocalEulerAngles({0, 0, CURSOR_ROTATION.at(std::size_t(locator->CursorDir()))});
    if (_cursorTrans) _cursorTrans->SetLocalPosition({0, -_offset, 0});
    PlaceHint(isRectTransform, center, *locator);
}

void NewbieCursor::PlaceHint(bool isRectTransform, const Vector3& center, const ICursorLocator& locator) {
    HOTFIX(PlaceHint, isRectTransform, center, locator);
    const std::string key = locator.Hint();
    _hint->Show(key);
    if (key.empty()) return;
    Engine::RectTransform& hint = *_hint->GetTransform().AsRect();
    if (locator.CursorHintDir() == eCursorHintDirection::Follow) {
        hint.SetPivot(HINT_FOLLOW_PIVOT.at(std::size_t(locator.CursorDir())));
        // Measured from the hand, so Reposition has to turn and move the hand before this runs.
        if (_cursorTrans) hint.SetPosition(_cursorTrans->ToWorld({0, -_followOffset, 0}));
        return;
    }
    const auto side = std::size_t(locator.CursorHintDir());
    hint.SetPivot(HINT_DIR_PIVOT.at(side));
    // A widget's centre is still a world position, while that of a scene target has become local
    // to the canvas.
    if (isRectTransform)
        hint.SetPosition(center);
    else
        hint.SetLocalPosition(center);
    hint.SetLocalPosition(hint.LocalPosition() + HINT_DIR_OFFSET.at(side) * _offset);
}
