/*
 * Records two placements of a list, each an anchored position with a size delta, and tweens the
 * list to one of them. Resize reads the stored fields, so a placement has to be set before the
 * list is sent there.
 */
#include "ui/lists/ListScrollRectResizer.h"

#include "engine/motion/Tween.h"
#include "engine/script/Hotfix.h"
#include "ui/lists/ListScrollRect.h"

ENGINE_COMPONENT(ListScrollRectResizer);

namespace {

constexpr float ResizeTime = 0.6f;

}  // namespace

void ListScrollRectResizer::SetFromSetting() {
    HOTFIX(SetFromSetting);
    _from = Engine::Vector3(_scrollRect->GetRect().AnchoredPosition());
    _prev = _scrollRect->GetRect().SizeDelta();
}

void ListScrollRectResizer::SetToSetting() {
    HOTFIX(SetToSetting);
    _to = Engine::Vector3(_scrollRect->GetRect().AnchoredPosition());
    _next = _scrollRect->GetRect().SizeDelta();
}

void ListScrollRectResizer::Resize(bool state) {
    HOTFIX(Resize, state);
    Engine::RectTransform& list = _scrollRect->GetRect();
    // A tween left from an earlier call would go on pulling the rect towards the other place.
    Engine::StopTweens(list);
    Engine::MoveAnchoredTo(list, Engine::Vector2((state ? _to : _from).Get()), ResizeTime);
    Engine::SizeTo(list, state ? _next : _prev, ResizeTime);
    _scrollRect->RefreshContent();
}
