/*
 * Gives one element's object what is seen of it, out of the element's words and the theme. Dress
 * attaches a Button for `click=` and a Mask for `clip`, dresses the object as a text or as an
 * area, paints the graphic it has by then and last tints its widget. The order matters: what
 * handles pointers and which widget is found depend on the components attached before. Style
 * settings, icons and translated words go through a FieldWriter, so they are read as the target
 * field needs them.
 */
#include "engine/kit/Dressing.h"

#include "engine/kit/Binding.h"
#include "engine/kit/FieldWriter.h"
#include "engine/kit/Placing.h"
#include "engine/kit/StateLook.h"
#include "engine/kit/Theme.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Mask.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"

namespace Engine::Kit {

namespace {

// Asked after Dress has dealt with `click=`, so that a Button added there is seen too.
bool TakesPointers(const SceneObject& object) {
    return object.Get<PointerDownHandler>() || object.Get<PointerClickHandler>() || object.Get<DragHandler>();
}

class Dresser {
public:
    // Dereferences element.object, so the object must exist by now. The references are borrowed
    // for one call of Dress.
    Dresser(const Element& element, const Theme& theme, Binding& binding)
        : _element(element),
          _object(*element.object),
          _theme(theme),
          _binding(binding),
          _writer(element, theme, binding) {}

    void Dress() {
        if (_element.Setting("click") && !_object.Get<Button>()) _object.Add<Button>();
        if (_element.Has("clip")) _object.GetOrAdd<Mask>();
        if (_element.kind == Element::Kind::Text)
            DressText();
        else
            DressArea();
        if (auto* const graphic = _object.Get<Graphic>()) Paint(*graphic);
        DressWidget();
    }

private:
    /// An entry of the theme that the kit itself needs.
    Word Usual(const std::string& name) const { return {.value = name, .source = _element.source}; }

    void DressText() {
        // A text graphic that a line already asked for is kept, and a plain Text is the fallback.
        TextGraphic& text = _object.Get<TextGraphic>() ? *_object.Get<TextGraphic>() : _object.Add<Text>();
        const Word* const style = _element.Setting("style");
        // The key of a style's setting is the path of a field of the text. Without `style=` the
        // theme's "body" applies.
        for (const Word& setting : _theme.StyleOf(style ? *style : Usual("body")))
            _writer.Write(text, setting.key, setting);
        const bool wraps = _element.Has("wrap");
        const Word* const align = _element.Setting("align");
        // `align=` wins. Otherwise a wrapped text starts at the top left, and a single line stands
        // at the middle left.
        text.SetAlignment(align ? AlignmentOf(*align) : wraps ? Alignment::UpperLeft : Alignment::MiddleLeft);
        if (auto* const basic = dynamic_cast<Text*>(&text)) {
            // Better a text that reaches out of its place than one that vanishes.
            basic->SetVerticalOverflow(Text::VerticalOverflow::Overflow);
            basic->SetHorizontalOverflow(wraps ? Text::HorizontalOverflow::Wrap : Text::HorizontalOverflow::Overflow);
        } else if (auto* const other = dynamic_cast<SdfText*>(&text)) {
            other->SetWraps(wraps);
        }
        // Unless the text itself handles pointers, a press goes through it to what lies behind.
        text.raycastTarget = TakesPointers(_object);
        GiveWords(text);
    }

    /// `translator=Class.field` names who gets the words in place of the text itself.
    void GiveWords(TextGraphic& text) {
        const Word* const words = _element.Text();
        // "{Dock_Title}" and "" ask for a translator, "12 / 20" and no words at all do not.
        const Word* const translator = _element.Setting("translator");
        // A translator would wipe out what code writes past it. Empty words ask for one all the same.
        const bool asksForOne = words && (words->value.empty() || words->value.find('{') != std::string::npos);
        // Without `translator=` the words go straight into the text, which is emptied if there are
        // none. With one, plain words still go to the translator unless the binding says that the
        // element is taken as a component.
        if (!translator || (!asksForOne && _binding.IsTakenAsComponent(_element)))
            return text.SetText(words ? words->value : "");
        // Only the first dot counts: the class stands before it, and the rest may be a longer
        // path, which Write follows.
        const std::size_t dot = translator->value.find('.');
        const ComponentClass& wanted = ClassNamed(translator->value.substr(0, dot), translator->source);
        // Compares the classes themselves, so a component of a derived class does not count as
        // present.
        const auto present =
            std::ranges::find(_object.Components(), &wanted, [](auto* one) { return &one->GetClass(); });
        Component& component = present != _object.Components().end() ? **present : _object.Add(wanted);
        if (words) _writer.Write(component, translator->value.substr(dot + 1), *words);
    }

    void DressArea() {
        if (_object.Get<TextGraphic>())
            _element.source.Fail(_element.head + " cannot be a text; name a Label inside it");
        const Word* const skin = _element.Setting("skin");
        const bool isPicture = _element.kind == Element::Kind::Image;
        // An element shows something if it is an Image, has a skin or a colour, or got a graphic
        // from its lines. One that shows nothing and takes no pointers stays without a graphic.
        const bool isSeen = isPicture || skin || _element.Setting("color") || _object.Get<Graphic>();
        if (!isSeen && !TakesPointers(_object)) return;
        Graphic& graphic = _object.Get<Graphic>() ? *_object.Get<Graphic>() : _object.Add<Image>();
        // A press needs a graphic to hit, so an unseen area that handles pointers gets one with
        // alpha 0.
        if (!isSeen) graphic.SetColor({1, 1, 1, 0});
        // A skinned or coloured box stops presses from reaching what lies behind it, while a
        // picture lets them through unless it handles them.
        graphic.raycastTarget = !isPicture || TakesPointers(_object);

        const Word* const icon = _element.Setting("icon");
        auto* const image = dynamic_cast<Image*>(&graphic);
        if (!image) {
            if (skin || icon) _element.source.Fail("a " + graphic.GetClass().Name() + " shows no skin or icon");
            return;
        }
        if (skin) image->SetSprite(_theme.SkinOf(*skin));
        // With keeps the place of the word, so a bad icon is reported at the line that names it.
        if (icon) _writer.Write(*image, "sprite", icon->With(_theme.IconPath(*icon)));
        // `tiled` wins over the slicing that a skin brings.
        image->SetType(_element.Has("tiled") ? Image::Type::Tiled : skin ? Image::Type::Sliced : Image::Type::Simple);
        image->SetPreservesAspect(isPicture && !skin);
    }

    void Paint(Graphic& graphic) {
        const Word* const icon = _element.Setting("icon");
        // Leaving here also skips the looks for the states below.
        if (icon && _theme.IconPath(*icon).starts_with("Emoji/")) return;  // they keep their own colours
        if (const Word* const color = _element.Setting("color")) graphic.SetColor(_theme.ColorOf(*color));

        // The widget may sit further up: a label inside a button follows the button's states. This
        // works because the elements above are dressed first.
        auto* const widget = _object.GetInParents<Selectable>(Inactive::Include);
        if (!widget) return;
        using enum StateLook::State;
        // `color:hover` and `skin:hover` are independent, and a StateLook is attached only once a
        // state sets one of them.
        for (const auto& [state, name] : {std::pair<StateLook::State, std::string>{Hover, "hover"},
                                          {On, "on"},
                                          {Pressed, "pressed"},
                                          {Disabled, "disabled"}}) {
            const Word* const color = _element.Setting("color:" + name);
            const Word* const skin = _element.Setting("skin:" + name);
            if (!color && !skin) continue;
            auto& look = _object.GetOrAdd<StateLook>();
            look.widget = widget;
            if (color) AddLook(*look.colors, state, _theme.ColorOf(*color));
            if (skin) AddLook(*look.sprites, state, _theme.SkinOf(*skin));
        }
    }

    template <class T>
    static void AddLook(StateLook::Looks<T>& looks, StateLook::State state, T value) {
        auto& look = looks.inStates.Add();
        look->state = state;
        look->value = std::move(value);
    }

    void DressWidget() {
        auto* const widget = _object.Get<Selectable>();
        if (!widget) {
            // Unlike Paint, this looks at the object itself, so `disabled` on a label inside a
            // button fails.
            if (_element.Has("disabled")) _element.source.Fail("only what the player uses can be disabled");
            return;
        }
        widget->normalColor = _theme.ColorOf(Usual("tint.normal"));
        widget->highlightedColor = _theme.ColorOf(Usual("tint.hover"));
        widget->pressedColor = _theme.ColorOf(Usual("tint.pressed"));
        // With a skin of its own for this state, the widget keeps the normal tint, and the skin
        // alone shows that it is disabled.
        widget->disabledColor =
            _theme.ColorOf(Usual(_element.Setting("skin:disabled") ? "tint.normal" : "tint.disabled"));
        if (_element.Has("disabled")) widget->SetInteractable(false);
        if (auto* const toggle = dynamic_cast<Toggle*>(widget))
            toggle->SetGroup(_object.GetInParents<ToggleGroup>(Inactive::Include));
    }

    const Element& _element;
    SceneObject& _object;
    const Theme& _theme;
    Binding& _binding;
    const FieldWriter _writer;
};

}  // namespace

void Dress(const Element& element, const Theme& theme, Binding& binding) {
    Dresser(element, theme, binding).Dress();
}

}  // namespace Engine::Kit
