/*
 * Swaps the colour and sprite of the object's graphic to suit the widget's state. Enabling
 * subscribes Show to the widget and applies it once; each later call picks a look through Choose,
 * which asks IsIn about every listed state.
 */
#include "engine/kit/StateLook.h"

#include "engine/ui/Image.h"
#include "engine/ui/Toggle.h"

namespace Engine::Kit {

ENGINE_COMPONENT(StateLook);

void StateLook::OnEnabled() {
    if (!widget) return;
    widget->onStateShown.Add(this, &StateLook::Show);
    Show();
}

void StateLook::OnDisabled() {
    if (widget) widget->onStateShown.RemoveOwnedBy(this);
}

// On comes from the toggle and can hold together with one of the others, which exclude each other;
// a widget that is no toggle is never On.
bool StateLook::IsIn(State state) const {
    using Widget = Selectable::State;
    if (state != State::On)
        return widget->GetState() == (state == State::Hover     ? Widget::Highlighted
                                      : state == State::Pressed ? Widget::Pressed
                                                                : Widget::Disabled);
    const auto* const toggle = dynamic_cast<const Toggle*>(widget.Get());
    return toggle && toggle->IsOn();
}

template <class T>
T StateLook::Choose(Looks<T>& looks, const T& present) const {
    // While a look is applied, the present value is that look, and storing it would lose the usual
    // one.
    if (!looks.isChanged) looks.usual = present;
    const Field<T>* chosen = &looks.usual;
    for (const auto& look : looks.inStates)
        if (IsIn(look->state)) chosen = &look->value;
    looks.isChanged = chosen != &looks.usual;
    return *chosen;
}

void StateLook::Show() {
    if (auto* const graphic = Get<Graphic>()) graphic->SetColor(Choose(*colors, graphic->GetColor()));
    if (auto* const image = Get<Image>()) image->SetSprite(Choose(*sprites, image->GetSprite()));
}

}  // namespace Engine::Kit
