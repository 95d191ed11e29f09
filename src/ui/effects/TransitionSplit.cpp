/*
 * Brings a page in or out by sliding up to four edge panels and fading their canvas groups at the
 * same time. TweenAnim switches the object on before it starts the tweens for showing; for hiding,
 * the end of a slide switches it off. Each run starts from the full opposite position, even when
 * the last one was only halfway.
 */
#include "ui/effects/TransitionSplit.h"

#include "engine/motion/Tween.h"
#include "engine/script/Hotfix.h"
#include "ui/switches/SceneObjectExtensionMethods.h"

using Engine::Vector2;

ENGINE_COMPONENT(TransitionSplit);

void TransitionSplit::OnFieldSet(std::string_view name) {
    HOTFIX(OnFieldSet, name);
    if (name == "_show") TweenAnim(_show);
}

void TransitionSplit::FindCanvas() {
    HOTFIX(FindCanvas);
    // Emptied first, so that a second search adds no group twice. Panels without a group slide but
    // do not fade.
    _canvas.clear();
    for (const Engine::RectTransform* panel : {_leftSide.Get(), _rightSide.Get(), _bottomSide.Get(), _topSide.Get()})
        if (auto* const group = panel ? panel->Get<Engine::CanvasGroup>() : nullptr) _canvas.emplace_back(group);
}

void TransitionSplit::TweenAnim(bool show) {
    HOTFIX(TweenAnim, show);
    if (_canvas.empty()) FindCanvas();  // the page was never on
    if (show) SceneObjectExtensionMethods::SetActiveSafe(&GetObject(), true);
    Slide(_leftSide, {-1, 0}, show);
    Slide(_rightSide, {1, 0}, show);
    Slide(_bottomSide, {0, -1}, show);
    if (_ignoreTopAnim)
        SnapTop(show);
    else
        Slide(_topSide, {0, 1}, show);
    for (const auto& group : _canvas) {
        if (!group) continue;
        StopTweens(*group);
        group->SetAlpha(show ? 0 : 1);
        FadeTo(*group, show ? 1 : 0, _tweenTime);
    }
}

void TransitionSplit::Slide(Engine::RectTransform* panel, Vector2 beyond, bool show) {
    HOTFIX(Slide, panel, beyond, show);
    if (!panel) return;
    StopTweens(*panel);
    const bool isSideways = beyond.x != 0;
    const Vector2 place = panel->AnchoredPosition();
    // The place on show has 0 on the sliding axis and keeps the other coordinate. A left panel 300
    // wide at height 20 moves between (-300, 20) and (0, 20).
    const Vector2 inside = isSideways ? Vector2(0, place.y) : Vector2(place.x, 0);
    const Vector2 outside = inside + beyond * panel->Size();
    panel->SetAnchoredPosition(show ? outside : inside);
    Engine::Tween slide = MoveAnchoredTo(*panel, show ? inside : outside, _tweenTime);
    slide.Only(isSideways ? Engine::Axes::X : Engine::Axes::Y);
    if (!show) slide.OnEnd(this, [this] { SceneObjectExtensionMethods::SetActiveSafe(&GetObject(), false); });
}

// Puts the top panel at 0 or at its own height without a tween. Its canvas group, if it has one,
// still fades with the others.
void TransitionSplit::SnapTop(bool show) {
    HOTFIX(SnapTop, show);
    if (!_topSide) return;
    // Ends a slide that began before _ignoreTopAnim was set, which would otherwise move the panel
    // on.
    StopTweens(*_topSide);
    _topSide->SetAnchoredPosition({_topSide->AnchoredPosition().x, show ? 0 : _topSide->Height()});
}
