#pragma once

#include <algorithm>
#include <array>
#include <bit>
#include <concepts>
#include <cstdint>
#include <functional>
#include <type_traits>

#include "engine/maths/Geometry.h"
#include "engine/maths/Quaternion.h"
#include "engine/object/Callback.h"

namespace Engine {

class CanvasGroup;
class Graphic;
class RectTransform;
class Transform;
struct Curve;
struct TweenRun;

/// How a tween spreads its way over its time.
enum class Ease {
    Out,  ///< fast at first, slow at the end
    Linear,
    InSine,  ///< slow at first, fast at the end
};

enum class Repeat { FromStart, BackAndForth };

/// The parts of a value that a tween may be limited to, so that others can move the rest.
enum class Axes : std::uint8_t { X = 1, Y = 2, Z = 4, W = 8, All = 15 };
constexpr Axes operator|(Axes a, Axes b) {
    return Axes(int(a) | int(b));
}

/// A value on its way. Made by the functions below, which start it at once; further settings follow in the same frame:
///
///     MoveTo(camera, harbour, 0.5f).After(2).OnEnd(this, &Harbour::OnArrived);
///
/// Tweens move on in Stage::Motion; one that lasts 0 s ends in the next of these. The way begins where the value
/// stands when the delay is over. A tween whose target is gone ends without a word. `co_await tween` waits for the end.
class Tween {
public:
    /// One that is over.
    Tween() = default;

    Tween& After(float seconds);
    Tween& With(Ease ease);
    /// The curve says how much of the way is done (0 to 1, or beyond) at which part of the time (0 to 1).
    Tween& With(const Curve& curve);
    Tween& Only(Axes axes);
    static constexpr int Forever = -1;
    /// Runs so many times in all.
    Tween& Times(int times, Repeat repeat = Repeat::FromStart);
    /// Goes on while the game's time stands still or runs at another speed.
    Tween& InRealTime();

    /// Called after each change of the value.
    Tween& OnStep(Callback<void()> callback);
    template <class Owner, class Function>
    Tween& OnStep(Owner* owner, Function function) {
        return OnStep(Callback<void()>(owner, std::move(function)));
    }
    /// Called once, after the last step. The tween is over by then, and the next may begin.
    Tween& OnEnd(Callback<void()> callback);
    template <class Owner, class Function>
    Tween& OnEnd(Owner* owner, Function function) {
        return OnEnd(Callback<void()>(owner, std::move(function)));
    }

    bool IsDone() const;
    bool IsRunning() const { return !IsDone(); }
    /// Leaves the value where it is; OnEnd is not called. Nothing happens when the tween is over.
    void Stop();
    /// Takes the value to its end now and calls OnEnd.
    void Complete();

private:
    friend class Tweens;
    friend class TweenSequence;
    Tween(std::uint32_t slot, std::uint64_t serial) : _slot(slot), _serial(serial) {}

    TweenRun* Run() const;

    std::uint32_t _slot = 0;
    std::uint64_t _serial = 0;
};

/// Stops all tweens that were started with exactly this target, such as the transform that moves, the widget that fades
/// or the owner of the callback; see Tween::Stop.
void StopTweens(const Tracked& target);

Tween MoveTo(Transform& transform, const Vector3& position, float seconds);
Tween MoveLocallyTo(Transform& transform, const Vector3& localPosition, float seconds);
/// Turns the shorter way round.
Tween RotateTo(Transform& transform, const Quaternion& rotation, float seconds);
Tween ScaleTo(Transform& transform, const Vector3& localScale, float seconds);
// Widgets.
Tween MoveAnchoredTo(RectTransform& rect, Vector2 anchoredPosition, float seconds);
Tween SizeTo(RectTransform& rect, Vector2 sizeDelta, float seconds);
/// Moves the lower left corner alone.
Tween OffsetMinTo(RectTransform& rect, Vector2 offsetMin, float seconds);
Tween FadeTo(CanvasGroup& group, float alpha, float seconds);
/// Leaves the colour itself to others.
Tween FadeTo(Graphic& graphic, float alpha, float seconds);
Tween ColorTo(Graphic& graphic, const Color& color, float seconds);
/// Shakes the local position; the object is back where it was when the shake ends or is stopped, and may be moved
/// meanwhile. The strength is the longest way out, and it fades to nothing over the time. Each swing goes back through
/// the middle, turned aside by up to `randomness` degrees.
Tween Shake(Transform& transform, float seconds, float strength, int swings = 10, float randomness = 90);
/// Hands over a number on its way, at last exactly `to`. The callback's owner is the target.
Tween TweenNumber(float from, float to, float seconds, Callback<void(float)> set);

/// Tweens that follow each other. They become one tween, which stops, completes and awaits the whole:
///
///     Tween trail = TweenSequence().Then(MoveTo(spark, first, 0.2f)).Then(MoveTo(spark, second, 0.2f));
///
/// All of it is put together in one frame. Each part keeps its own delay and callbacks, but runs in the game's time.
class TweenSequence {
public:
    TweenSequence();
    /// Begins when all that was added before is over.
    TweenSequence& Then(Tween tween);
    /// Begins together with the one added last.
    TweenSequence& Beside(Tween tween);
    TweenSequence& Wait(float seconds);
    operator Tween() const { return _whole; }

private:
    TweenSequence& Add(Tween tween, float start);

    Tween _whole;
    float _lastStart = 0;
};

/// How to reach a property of a tween's target.
struct TweenProperty {
    using Numbers = std::array<float, 4>;
    Numbers (*read)(const Tracked& target);
    void (*write)(Tracked& target, const Numbers& value);
    bool isRotation;
};

Tween StartTween(Tracked& target, const TweenProperty& property, const TweenProperty::Numbers& to, float seconds);

/// Any property, named by how it is read and written; values are made of one to four floats:
///
///     TweenTo<&Transform::LocalPosition, &Transform::SetLocalPosition>(transform, Vector3(0, 1, 0), 0.5f);
///     TweenTo<[](const Bar& bar) { return bar.fill; }, [](Bar& bar, float fill) { bar.fill = fill; }>(bar, 1.0f,
///     0.5f);
template <auto Read, auto Write, std::derived_from<Tracked> Target,
          class Content = std::remove_cvref_t<std::invoke_result_t<decltype(Read), const Target&>>>
Tween TweenTo(Target& target, const std::type_identity_t<Content>& to, float seconds) {
    using Numbers = TweenProperty::Numbers;
    static_assert(sizeof(Content) <= sizeof(Numbers) && sizeof(Content) % sizeof(float) == 0);
    using Floats = std::array<float, sizeof(Content) / sizeof(float)>;
    static constexpr auto toNumbers = [](const Content& value) {
        Numbers numbers{};
        std::ranges::copy(std::bit_cast<Floats>(value), numbers.begin());
        return numbers;
    };
    static constexpr TweenProperty property{
        [](const Tracked& object) { return toNumbers(std::invoke(Read, static_cast<const Target&>(object))); },
        [](Tracked& object, const Numbers& numbers) {
            Floats floats;
            std::copy_n(numbers.begin(), floats.size(), floats.begin());
            std::invoke(Write, static_cast<Target&>(object), std::bit_cast<Content>(floats));
        },
        std::is_same_v<Content, Quaternion>};
    return StartTween(target, property, toNumbers(to), seconds);
}

}  // namespace Engine
