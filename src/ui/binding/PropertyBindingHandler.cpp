/*
 * Connects published values to widgets as scene data describes it. HandleBindingInfo looks for the
 * entry in a fixed table whose two names match those of the binding, and that entry subscribes to
 * the property and writes its present value at once. Later changes go through the same write
 * function. Three builders make the entries: Handler does the subscribing, while TextHandler and
 * TargetHandler wrap it for bindings that have a text widget or one particular target. A missing
 * widget is no error; the write is just skipped.
 */
#include "ui/binding/PropertyBindingHandler.h"

#include <cmath>

#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "core/types/Format.h"
#include "ui/binding/PropertyTypes.h"
#include "world/WorldTypes.h"

namespace PropertyObserve {

using CommonUtility::EventSystem::IPropertyListener;
using CommonUtility::EventSystem::PropertyManager;

namespace {

/// What is done with values of one type.
struct BindingInfoHandler {
    // These are views, not copies, so the names must live as long as the table, which is static.
    std::string_view propertyType, handleType;
    std::function<std::shared_ptr<IPropertyListener>(const Engine::Tracked& owner, PropertyBindInfo& info)> handle;
};

/// `write` takes the binding and the value.
template <class T, class HandleType, class Write>
BindingInfoHandler Handler(PropertyType propertyType, HandleType handleType, Write write) {
    // The names of the enumerators are what scene data is compared with, so renaming one breaks
    // the bindings that use it.
    return {Core::EnumName(propertyType), Core::EnumName(handleType),
            [write](const Engine::Tracked& owner, PropertyBindInfo& info) -> std::shared_ptr<IPropertyListener> {
                // The listener keeps a reference to info, which must therefore stay at its address
                // for as long as the listener can be called. T has to be the type under which the
                // property is published.
                auto listener = PropertyManager::Instance().Subscribe<T>(
                    info.propertyKey.Get(), [write, &info](const T&, const T& value) { write(info, value); }, &owner);
                // Shows the present value without waiting for the next change. If there is no
                // listener, nothing is written and the caller gets null without the warning below.
                if (listener) write(info, listener->Value());
                return listener;
            }};
}

/// `toText` takes the value, and the binding if it wants to.
template <class T, class HandleType, class ToText>
BindingInfoHandler TextHandler(PropertyType propertyType, HandleType handleType, ToText toText) {
    return Handler<T>(propertyType, handleType, [toText](const PropertyBindInfo& info, const T& value) {
        // Looked up at each write, because the wrapper exists only between InitRuntimeInfo and
        // OnDestroyed.
        if (!info.Text()) return;
        // Decided while compiling, and only the fitting call is compiled: ConvertToKmb takes the
        // value alone, while the handler for Int as text also needs the binding for its pattern.
        if constexpr (std::is_invocable_v<ToText, const T&>)
            info.Text()->SetText(toText(value));
        else
            info.Text()->SetText(toText(value, info));
    });
}

/// `write` takes the target and the value; it is not called without a target.
template <class T, class HandleType, class Target, class Write>
BindingInfoHandler TargetHandler(PropertyType propertyType, HandleType handleType,
                                 Engine::Field<Target> PropertyBindInfo::*target, Write write) {
    // The member pointer names the field, such as &Info::slider, and the widget is read from the
    // binding anew for each value.
    return Handler<T>(propertyType, handleType, [target, write](const PropertyBindInfo& info, const T& value) {
        if (Target* const widget = info.*target) write(*widget, value);
    });
}

// Takes a Core::Argument, so that this one function serves whole numbers, floats, flags, dates and
// time spans alike.
std::string General(const Core::Argument& value) {
    return Core::FormatValue(value);
}

/// A counter on a badge, which has room for two digits.
void ShowHint(const PropertyBindInfo& info, std::int32_t value) {
    constexpr std::int32_t MaxHintValue = 99;
    // Without a text widget the badge is not touched at all, so sceneObject keeps its state too.
    if (!info.Text()) return;
    // A value of 150 shows as 99 with the plus sign, 99 as 99 without it.
    info.Text()->SetText(std::to_string(std::min(value, MaxHintValue)));
    // At 0 or below the badge hides, though its text has been set.
    if (info.sceneObject) info.sceneObject->SetActive(value > 0);
    if (!info.postFix) return;
    // Switched in both directions, so the sign goes away again when the count falls back to 99.
    info.postFix->GetObject().SetActive(value > MaxHintValue);
    info.postFix->SetText("+");
}

const std::vector<BindingInfoHandler>& Handlers() {
    using Type = PropertyType;
    using std::int32_t, std::int64_t, std::uint64_t;
    using Info = PropertyBindInfo;
    using namespace ORVUtility;
    // Built at the first call and shared by all bindings. Each pair of property type and handle
    // type stands here once, so the order does not matter. The spelling does: Int and Long have
    // BFormatOrAddCommans, but ULong has BFormatOrAddCommas. A new kind of handling needs its
    // enumerator and an entry here whose T fits the property type.
    static const std::vector<BindingInfoHandler> handlers{
        TextHandler<int32_t>(
            Type::Int, IntHandleType::ToText,
            [](int32_t value, const Info& info) { return Core::FormatValue(value, info.toStringForamt.Get()); }),
        TextHandler<int32_t>(Type::Int, IntHandleType::AddCommas, &ConvertIntToStringWithCommas),
        TextHandler<int32_t>(Type::Int, IntHandleType::KmbFormat, &ConvertToKmb),
        Handler<int32_t>(Type::Int, IntHandleType::RedHint, &ShowHint),
        TextHandler<int32_t>(Type::Int, IntHandleType::BFormatOrAddCommans, &ConvertToBOrAddCommas),

        TextHandler<int64_t>(Type::Long, LongHandleType::ToText, &General),
        TextHandler<int64_t>(Type::Long, LongHandleType::AddCommas, &ConvertIntToStringWithCommas),
        TextHandler<int64_t>(Type::Long, LongHandleType::KmbFormat, &ConvertToKmb),
        TextHandler<int64_t>(Type::Long, LongHandleType::BFormatOrAddCommans, &ConvertToBOrAddCommas),

        TextHandler<uint64_t>(Type::ULong, ULongHandleType::ToText, &General),
        TextHandler<uint64_t>(Type::ULong, ULongHandleType::AddCommas, &ConvertIntToStringWithCommas),
        TextHandler<uint64_t>(Type::ULong, ULongHandleType::KmbFormat, &ConvertToKmb),
        TextHandler<uint64_t>(Type::ULong, ULongHandleType::BFormatOrAddCommas, &ConvertToBOrAddCommas),

        TextHandler<float>(Type::Float, FloatHandleType::ToText, &General),
        TextHandler<float>(Type::Float, FloatHandleType::Ceiling,
                           [](double value) { return General(std::ceil(value)); }),
        TextHandler<float>(Type::Float, FloatHandleType::Floor,
                           [](double value) { return General(std::floor(value)); }),
        // Halves go to the even neighbour.
        TextHandler<float>(Type::Float, FloatHandleType::Round, [](double value) { return General(std::rint(value)); }),
        TargetHandler<float>(Type::Float, FloatHandleType::SliderPercentage, &Info::slider,
                             [](Engine::Slider& slider, float value) { slider.SetValue(value); }),
        TargetHandler<float>(Type::Float, FloatHandleType::ImageFillAmount, &Info::image,
                             [](Engine::Image& image, float value) { image.SetFillAmount(value); }),

        Handler<std::string>(Type::String, StringHandleType::AsImageSprite,
                             [](Info& info, const std::string& path) { info.LoadSprite(path); }),
        TextHandler<std::string>(Type::String, StringHandleType::ToText, [](const std::string& text) { return text; }),

        TextHandler<bool>(Type::Bool, BoolHandleType::ToText, &General),
        TargetHandler<bool>(Type::Bool, BoolHandleType::ToToggle, &Info::toggle,
                            [](Engine::Toggle& toggle, bool on) { toggle.SetOn(on); }),
        TargetHandler<bool>(Type::Bool, BoolHandleType::Visible, &Info::sceneObject,
                            [](Engine::SceneObject& object, bool visible) { object.SetActive(visible); }),
        TargetHandler<bool>(Type::Bool, BoolHandleType::IsInteractable, &Info::selectable,
                            [](Engine::Selectable& widget, bool can) { widget.SetInteractable(can); }),
        // The value says that something else plays.
        TargetHandler<bool>(Type::Bool, BoolHandleType::IsPlayAudio, &Info::audioPlayerSoundEngine,
                            [](Utility::Audio::IAudioPlayer& player, bool plays) { player.SetCanPlayNow(!plays); }),

        TextHandler<Core::TimeSpan>(Type::TimeSpan, TimeSpanHandleType::ToText, &General),
        TextHandler<Core::DateTime>(Type::DateTime, DateTimeHandleType::ToText,
                                    [](const Core::DateTime& value, const Info& info) {
                                        // Without the flag the time is shown as it was published.
                                        return General(info.isUniversal ? value.ToUniversalTime() : value);
                                    }),
        TargetHandler<Engine::Color>(Type::Color, ColorHandleType::ToImageColor, &Info::image,
                                     [](Engine::Image& image, const Engine::Color& color) { image.SetColor(color); }),
        TargetHandler<Engine::Quaternion>(
            Type::Quaternion, QuaternionHandleType::ToLocalRotation, &Info::transform,
            [](Engine::Transform& transform, const Engine::Quaternion& to) { transform.SetLocalRotation(to); }),
        TargetHandler<Engine::Vector2>(
            Type::Vector2, Vector2HandleType::ToAnchorPosition, &Info::rectTransform,
            [](Engine::RectTransform& rect, const Engine::Vector2& to) { rect.SetAnchoredPosition(to); }),
        TargetHandler<Engine::Vector3>(
            Type::Vector3, Vector3HandleType::ToLocalPosition, &Info::transform,
            [](Engine::Transform& transform, const Engine::Vector3& to) { transform.SetLocalPosition(to); }),
        TextHandler<::WorldMapPosition>(
            Type::WorldMapPosition, WorldMapPositionHandleType::ToText,
            [](const ::WorldMapPosition& position) { return CoordinateString(position.k, position.x, position.y); }),
    };
    return handlers;
}

}  // namespace

// InitRuntimeInfo must have run on the binding before this, because the first value is written
// inside the call and text handlers skip a binding without a wrapper. The returned listener is
// null if no entry matches or the subscription gives none.
std::shared_ptr<IPropertyListener> HandleBindingInfo(const Engine::Tracked& owner, PropertyBindInfo& info) {
    // Both names must match exactly: Bool with Visible switches sceneObject, whereas Int with
    // Visible finds nothing and ends in the warning.
    for (const BindingInfoHandler& handler : Handlers())
        if (handler.propertyType == info.propertyType.Get() && handler.handleType == info.handleType.Get())
            return handler.handle(owner, info);
    CommonUtility::Debug::LogWarningFormat("Property( type:{0}, name:{1}, handle:{2} ) don't handle!",
                                           info.propertyType.Get(), info.propertyKey.Get(), info.handleType.Get(),
                                           CommonUtility::LogTag::EventSystem);
    return nullptr;
}

}  // namespace PropertyObserve
