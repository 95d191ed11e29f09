#pragma once

#include <memory>

#include "engine/ui/Selectable.h"

namespace Engine::Kit {

/// Gives the graphic beside it another colour or sprite while a widget is in some state. What the graphic had before,
/// also from code, comes back afterwards.
class StateLook final : public Component {
public:
    /// Where several hold, the later one counts.
    enum class State { Hover, On, Pressed, Disabled };

    template <class T>
    struct Look : Record {
        Field<State> state{this, "state"};
        Field<T> value{this, "value"};
    };
    /// All looks of one kind. They are fields, so that the copy of an object knows its usual look as well.
    template <class T>
    struct Looks : Record {
        FieldList<Look<T>> inStates{this, "inStates"};  ///< in the order of the states
        Field<T> usual{this, "usual"};
        Field<bool> isChanged{this, "isChanged"};
    };

    Field<Selectable> widget{this, "widget", Unset::StaysEmpty};
    Field<Looks<Color>> colors{this, "colors"};
    Field<Looks<std::shared_ptr<Sprite>>> sprites{this, "sprites"};

    void OnEnabled() override;
    void OnDisabled() override;

private:
    bool IsIn(State state) const;
    /// What is to be shown now in place of `present`.
    template <class T>
    T Choose(Looks<T>& looks, const T& present) const;
    void Show();
};

}  // namespace Engine::Kit
