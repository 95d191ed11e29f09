/*
 * Lets callers start, tune and end tweens through small handles, while the state itself lives in
 * the runtime's Tweens service. A handle holds a slot and a serial and looks its run up anew for
 * each call, so settings on a tween that is over do nothing. Functions that change a property go
 * through StartTween, while TweenNumber and Shake hand a number to a callback. A sequence is a run
 * of its own, to which parts are tied by its serial, with their delays counted from its beginning.
 */
#include "engine/motion/Tween.h"

#include "engine/loop/Runtime.h"
#include "engine/motion/Curve.h"
#include "engine/motion/Tweens.h"
#include "engine/object/Transform.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RectTransform.h"

namespace Engine {

// Null also when there is no runtime, so a handle may outlive the runtime and then reads as over.
TweenRun* Tween::Run() const {
    Runtime* const runtime = Runtime::CurrentOrNull();
    return runtime && _serial != 0 ? runtime->Service<Tweens>().Find(*this) : nullptr;
}

// Replaces the delay, whereas TweenSequence::Add adds the start to it, so a part needs its After
// before it joins. Set to 2 after joining at 1, the part would begin at 2 instead of 3.
Tween& Tween::After(float seconds) {
    if (TweenRun* run = Run()) run->delay = seconds;
    return *this;
}

Tween& Tween::With(Ease ease) {
    if (TweenRun* run = Run()) run->ease = ease;
    return *this;
}

// The run owns a copy, so the caller's curve need not last. A curve wins over an ease, whichever
// is set later.
Tween& Tween::With(const Curve& curve) {
    if (TweenRun* run = Run()) run->curve = std::make_shared<const Curve>(curve);
    return *this;
}

Tween& Tween::Only(Axes axes) {
    if (TweenRun* run = Run()) run->axes = axes;
    return *this;
}

Tween& Tween::Times(int times, Repeat repeat) {
    if (TweenRun* run = Run()) {
        run->times = times;
        run->repeat = repeat;
    }
    return *this;
}

Tween& Tween::InRealTime() {
    if (TweenRun* run = Run()) {
        run->inRealTime = true;
        // Start took the game's time, but MoveOn will now compare with the real clock, so the
        // beginning must come from that clock too.
        run->begun = Runtime::Current().Time().realNow;
    }
    return *this;
}

Tween& Tween::OnStep(Callback<void()> callback) {
    if (TweenRun* run = Run()) run->onStep = std::move(callback);
    return *this;
}

Tween& Tween::OnEnd(Callback<void()> callback) {
    if (TweenRun* run = Run()) run->onEnd = std::move(callback);
    return *this;
}

bool Tween::IsDone() const {
    return !Run();
}

void Tween::Stop() {
    if (TweenRun* run = Run()) Service<Tweens>().Stop(*run);
}

void Tween::Complete() {
    if (TweenRun* run = Run()) Service<Tweens>().Complete(*run);
}

void StopTweens(const Tracked& target) {
    Service<Tweens>().StopAll(target);
}

// Leaves `from` empty, for Tweens::Write to read through the property at the first write. Only the
// property's address is kept, so it must outlast the tween, as the static one in TweenTo does.
Tween StartTween(Tracked& target, const TweenProperty& property, const TweenProperty::Numbers& to, float seconds) {
    return Service<Tweens>().Start({.target = &target, .property = &property, .to = to, .length = seconds});
}

Tween MoveTo(Transform& transform, const Vector3& position, float seconds) {
    return TweenTo<&Transform::Position, &Transform::SetPosition>(transform, position, seconds);
}

Tween MoveLocallyTo(Transform& transform, const Vector3& localPosition, float seconds) {
    return TweenTo<&Transform::LocalPosition, &Transform::SetLocalPosition>(transform, localPosition, seconds);
}

Tween RotateTo(Transform& transform, const Quaternion& rotation, float seconds) {
    return TweenTo<&Transform::Rotation, &Transform::SetRotation>(transform, rotation, seconds);
}

Tween ScaleTo(Transform& transform, const Vector3& localScale, float seconds) {
    return TweenTo<&Transform::LocalScale, &Transform::SetLocalScale>(transform, localScale, seconds);
}

Tween MoveAnchoredTo(RectTransform& rect, Vector2 anchoredPosition, float seconds) {
    return TweenTo<&RectTransform::AnchoredPosition, &RectTransform::SetAnchoredPosition>(rect, anchoredPosition,
                                                                                          seconds);
}

Tween SizeTo(RectTransform& rect, Vector2 sizeDelta, float seconds) {
    return TweenTo<&RectTransform::SizeDelta, &RectTransform::SetSizeDelta>(rect, sizeDelta, seconds);
}

Tween OffsetMinTo(RectTransform& rect, Vector2 offsetMin, float seconds) {
    return TweenTo<&RectTransform::OffsetMin, &RectTransform::SetOffsetMin>(rect, offsetMin, seconds);
}

Tween FadeTo(CanvasGroup& group, float alpha, float seconds) {
    return TweenTo<&CanvasGroup::Alpha, &CanvasGroup::SetAlpha>(group, alpha, seconds);
}

Tween FadeTo(Graphic& graphic, float alpha, float seconds) {
    // The zeros never reach the graphic: for axes other than W, Tweens::Write puts back what it
    // has just read.
    return ColorTo(graphic, {0, 0, 0, alpha}, seconds).Only(Axes::W);
}

Tween ColorTo(Graphic& graphic, const Color& color, float seconds) {
    return TweenTo<&Graphic::GetColor, &Graphic::SetColor>(graphic, color, seconds);
}

Tween TweenNumber(float from, float to, float seconds, Callback<void(float)> set) {
    // Braced initialisers are evaluated in order, so the owner is read before the callback is
    // moved away.
    return Service<Tweens>().Start(
        {.target = set.Owner(), .set = std::move(set), .from = {from}, .to = {to}, .length = seconds});
}

Tween Shake(Transform& transform, float seconds, float strength, int swings, float randomness) {
    // Places to pass through at even intervals; the first and the last are the middle.
    std::minstd_rand& random = Service<Tweens>().random;
    std::uniform_real_distribution<float> angle(-randomness, randomness), any(-1, 1);
    std::vector<Vector3> places{{}};
    Vector3 direction = Normalized(Vector3(any(random), any(random), any(random)));
    for (int i = 0; i < swings; ++i) {
        // Each swing is shorter by the same amount: strength 0.5 and 10 swings give 0.5, 0.45 and
        // so on down to 0.05.
        places.push_back(direction * (strength * float(swings - i) / float(swings)));
        // The axis stands at right angles to the direction, so turning about it tilts the way back
        // by exactly the random angle.
        const Vector3 aside = Normalized(Cross(direction, Vector3(any(random), any(random), any(random))));
        direction = Quaternion::AngleAxis(angle(random), aside) * -direction;
    }
    places.emplace_back();

    // Whoever else moves the object moves the middle.
    const auto shake = [&transform, places = std::move(places), middle = transform.LocalPosition(),
                        written = transform.LocalPosition()](float part) mutable {
        // Any difference from what was written last is somebody else's move. If x was written as
        // 1.2 and now reads 3.2, the middle shifts by 2 and the shake goes on around it.
        middle += transform.LocalPosition() - written;
        const float place = part * float(places.size() - 1);
        // At part 1 the place is the last index, which has no successor, so the leg before it is
        // used to its full length. With 12 places, 11 becomes leg 10 with a mix of 1.
        const std::size_t last = std::min(std::size_t(place), places.size() - 2);
        written = middle + Mix(places[last], places[last + 1], place - float(last));
        transform.SetLocalPosition(written);
    };
    // From 0 to 1 with linear ease, the number is the part of the time itself. Stopping writes 1,
    // which is the middle again.
    return Service<Tweens>().Start({.target = &transform,
                                    .set = Callback<void(float)>(&transform, shake),
                                    .to = {1},
                                    .endsWhenStopped = true,
                                    .length = seconds,
                                    .ease = Ease::Linear});
}

// This run has neither property nor callback for a number; it only measures time, and its length
// grows as parts are added.
TweenSequence::TweenSequence() : _whole(Service<Tweens>().Start({.isSequence = true})) {}

// Does nothing when the sequence or the part is already over. Otherwise both count from the same
// moment on the game's clock. A part of 0.2 s that runs 3 times after a delay of 0.5 s, added at
// 1, gets the delay 1.5 and makes the whole last at least 2.1 s.
TweenSequence& TweenSequence::Add(Tween tween, float start) {
    TweenRun* const whole = _whole.Run();
    TweenRun* const part = tween.Run();
    if (!whole || !part) return *this;
    part->sequence = whole->serial;
    part->begun = whole->begun;
    part->inRealTime = false;
    part->delay += start;
    // Without the part's own delay, so that a tween placed beside it does not inherit that.
    _lastStart = start;
    whole->length = std::max(whole->length, part->delay + part->length * float(part->times));
    return *this;
}

TweenSequence& TweenSequence::Then(Tween tween) {
    const TweenRun* const whole = _whole.Run();
    return Add(tween, whole ? whole->length : 0);
}

TweenSequence& TweenSequence::Beside(Tween tween) {
    return Add(tween, _lastStart);
}

TweenSequence& TweenSequence::Wait(float seconds) {
    // Moves the start of the next Then, or the end of the whole if nothing follows. Beside still
    // uses the last part's start.
    if (TweenRun* whole = _whole.Run()) whole->length += seconds;
    return *this;
}

}  // namespace Engine
