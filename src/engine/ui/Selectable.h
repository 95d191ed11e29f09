#pragma once

#include "engine/render/Texture.h"
#include "engine/template/Event.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/PointerEvents.h"

namespace Engine {

/// Base of the widgets that the player uses. Shows its state on a graphic or by an animator and becomes the selected
/// object when pressed.
class Selectable : public Component,
                   public PointerDownHandler,
                   public PointerUpHandler,
                   public PointerEnterHandler,
                   public PointerExitHandler,
                   public SelectHandler,
                   public DeselectHandler {
public:
    using Requires = Companions<RectTransform>;
    enum class State { Normal, Highlighted, Pressed, Disabled };
    enum class Transition { None, ColorTint, SpriteSwap, Animation };
    enum class Pace { Instant, Faded };

    /// Whether it can be used: by its own flag and by those of the groups around it.
    bool IsInteractable() const;
    void SetInteractable(bool interactable);
    /// Held down, with the pointer still over it.
    bool IsPressed() const { return _isPointerDown && _isPointerInside; }
    State GetState() const;

    /// What shows the state; the graphic on the same object when it is not set.
    Field<Graphic> targetGraphic{this, "targetGraphic"};
    Field<Transition> transition{this, "transition", Transition::ColorTint};
    Field<Color> normalColor{this, "normalColor", Color::White()};
    Field<Color> highlightedColor{this, "highlightedColor", Color{0.96f, 0.96f, 0.96f, 1}};
    Field<Color> pressedColor{this, "pressedColor", Color{0.78f, 0.78f, 0.78f, 1}};
    Field<Color> disabledColor{this, "disabledColor", Color{0.78f, 0.78f, 0.78f, 0.5f}};
    Field<float> fadeDuration{this, "fadeDuration", 0.1f};
    Field<std::shared_ptr<Sprite>> highlightedSprite{this, "highlightedSprite"};
    Field<std::shared_ptr<Sprite>> pressedSprite{this, "pressedSprite"};
    Field<std::shared_ptr<Sprite>> disabledSprite{this, "disabledSprite"};
    // What Transition::Animation triggers on the animator beside this.
    Field<NameId> normalTrigger{this, "normalTrigger", "Normal"};
    Field<NameId> highlightedTrigger{this, "highlightedTrigger", "Highlighted"};
    Field<NameId> pressedTrigger{this, "pressedTrigger", "Pressed"};
    Field<NameId> disabledTrigger{this, "disabledTrigger", "Disabled"};

    /// Raised whenever what it shows may have changed, for others that show its state too.
    CallbackList<> onStateShown;

    /// Shows the present state after something around it changed.
    void Refresh() { ShowState(GetState(), Pace::Faded); }
    /// Becomes the selected object of the interface.
    void Select();

    RectTransform& GetRect() const { return *GetTransform().AsRect(); }

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFieldSet(std::string_view) override { ShowState(GetState(), Pace::Instant); }
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnPointerEnter(PointerEvent& event) override;
    void OnPointerExit(PointerEvent& event) override;
    void OnSelect() override;
    void OnDeselect() override;

protected:
    /// Called whenever the state may have changed, also when it is enabled. Subclasses call this one first.
    virtual void ShowState(State state, Pace pace);

private:
    Field<bool> _interactable{this, "interactable", true};
    std::shared_ptr<Sprite> _normalSprite;  ///< what the image showed before a state's own sprite
    bool _isSwapped = false;
    bool _isPointerInside = false, _isPointerDown = false, _isSelected = false;
};

/// The pointer's place along a rectangle, from 0 to 1, for widgets with a handle.
enum class Direction { LeftToRight, RightToLeft, BottomToTop, TopToBottom };
constexpr Axis AxisOf(Direction direction) {
    return direction < Direction::BottomToTop ? Axis::Horizontal : Axis::Vertical;
}
constexpr bool IsReversed(Direction direction) {
    return direction == Direction::RightToLeft || direction == Direction::TopToBottom;
}

}  // namespace Engine
