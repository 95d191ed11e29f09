/*
 * Walks the objects of a window and collects findings about texts, pictures, placement and
 * controls. Check brings the layout up to date and hands the window to a Checker, whose
 * constructor makes the whole walk. Visit picks the checks that suit an object; they compare the
 * screen rectangles from OnScreen, with Leeway as tolerance. Their complaints go through Report,
 * which drops what a Placement allows and adds source and path. LengthenTexts stands apart: it
 * changes the window's texts, so that a later Check can show where longer words lack room.
 */
#include "engine/kit/Checks.h"

#include <algorithm>
#include <cctype>
#include <cmath>

#include "engine/artwork/Artwork.h"
#include "engine/device/Device.h"
#include "engine/kit/Placement.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/Mask.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Text.h"
#include "engine/ui/UiEvents.h"
#include "engine/ui/Utf8.h"

namespace Engine::Kit {

namespace {

/// In pixels; nobody sees less.
constexpr float Leeway = 0.75f;

// The cast is needed because isalnum is undefined for negative values, which a plain char may have
// in UTF-8 text.
bool IsKeyLetter(char letter) {
    return std::isalnum(static_cast<unsigned char>(letter)) || letter == '_';
}

/// Whether the text is a key such as UI_Dock_Title, or holds a key or a placeholder in braces.
bool ShowsKey(std::string_view text) {
    // Having found an underscore also proves that the text is not empty, so text[0] may be read.
    if (text.find('_') != text.npos && std::isupper(static_cast<unsigned char>(text[0])) &&
        std::ranges::all_of(text, IsKeyLetter))
        return true;
    // At least one key letter must stand between the brace and a closing brace or colon: "{count}"
    // and "{count:0}" match, "{}" and "{two words}" do not. After a miss the search goes on behind
    // that brace.
    for (std::size_t open = 0; (open = text.find('{', open)) != text.npos; ++open) {
        const auto end = std::find_if_not(text.begin() + open + 1, text.end(), IsKeyLetter);
        if (end != text.end() && end != text.begin() + open + 1 && (*end == '}' || *end == ':')) return true;
    }
    return false;
}

/// The pixels that a rectangle covers.
Rect OnScreen(const RectTransform& rect) {
    // Without a canvas the result is an empty rectangle at the origin, so callers that must tell
    // the difference ask for the canvas first. For a turned rectangle the result is the upright
    // box around its corners, which is larger than the shape itself.
    Canvas* const canvas = Canvas::Of(rect);
    if (!canvas) return {};
    Vector2 least{INFINITY, INFINITY}, most{-INFINITY, -INFINITY};
    for (const Vector3& corner : rect.WorldCorners()) {
        const Vector2 point = canvas->ToScreen(corner);
        least = {std::min(least.x, point.x), std::min(least.y, point.y)};
        most = {std::max(most.x, point.x), std::max(most.y, point.y)};
    }
    return {least, most - least};
}

// The inner rectangle may stick out by less than Leeway on each side: -0.5 to 100.5 still fits
// into 0 to 100, but -1 to 100 does not.
bool Encloses(const Rect& outer, const Rect& inner) {
    return std::ranges::all_of(BothAxes, [&](Axis axis) {
        return Along(inner.min, axis) > Along(outer.min, axis) - Leeway &&
               Along(inner.Max(), axis) < Along(outer.Max(), axis) + Leeway;
    });
}

// The shared part must exceed Leeway on both axes. Spans of 0 to 100 and 99.5 to 200 share 0.5 and
// count as neighbours; a negative result means a gap.
bool Overlap(const Rect& one, const Rect& other) {
    return std::ranges::all_of(BothAxes, [&](Axis axis) {
        return std::min(Along(one.Max(), axis), Along(other.Max(), axis)) -
                   std::max(Along(one.min, axis), Along(other.min, axis)) >
               Leeway;
    });
}

bool IsSeen(const Graphic& graphic) {
    const auto* const text = dynamic_cast<const TextGraphic*>(&graphic);
    return graphic.IsActiveAndEnabled() && Canvas::Of(graphic.GetRect()) && (!text || !text->GetText().empty()) &&
           graphic.GetColor().a * CanvasGroup::On(graphic.GetRect()).alpha > 0;
}

bool ShowsSomething(const SceneObject& object) {
    return std::ranges::any_of(object.GetAllInChildren<Graphic>(), [](const Graphic* one) { return IsSeen(*one); });
}

bool Allows(const SceneObject& object, Fault fault) {
    const auto* const placement = object.Get<Placement>();
    if (placement && (placement->allowed & BitOf(fault))) return true;
    // The two faults that concern only the object's own place are not looked up further out; the
    // rest climb until an ancestor allows them or there is none left.
    return fault != Fault::Overlap && fault != Fault::Outside && object.Parent() && Allows(*object.Parent(), fault);
}

class Checker {
public:
    explicit Checker(const SceneObject& window) : _window(window) { Visit(window); }

    std::vector<Finding> findings;

private:
    void Visit(const SceneObject& object) {
        // Returns without visiting the children, so a made-up object gives one finding and not a
        // further one for each thing inside it.
        if (object.tag == MadeUpTag)
            return Report(Fault::MadeUp, object, "no object bears the name of the field \"" + object.Name() + "\"");
        if (auto* const graphic = object.Get<Graphic>(); graphic && IsSeen(*graphic)) {
            if (auto* const text = dynamic_cast<TextGraphic*>(graphic)) CheckText(*text);
            if (const auto* const image = dynamic_cast<Image*>(graphic)) CheckImage(*image);
        }
        if (const RectTransform* const rect = object.GetTransform().AsRect(); rect && object.IsActive()) {
            CheckChildren(*rect);
            if (const auto* const control = object.Get<Selectable>()) CheckControl(*control);
        }
        // Children are visited even if this object failed the tests above, so made-up objects are
        // also found below inactive ones.
        for (const Transform* const child : object.GetTransform().Children()) Visit(child->GetObject());
    }

    void CheckText(TextGraphic& text) {
        const SceneObject& object = text.GetObject();
        const std::string quoted = "the text \"" + text.GetText() + "\"";
        const auto* const field = object.GetInParents<InputField>();
        // Only the field's own text component is exempt, not other texts inside the field such as
        // labels. Missing characters are reported for typed text as well.
        const bool isTyped = field && field->textComponent.Get() == &text;  // it scrolls, and may say anything
        if (text.IsCut() && !isTyped) Report(Fault::Cut, object, quoted + " lacks room");
        if (ShowsKey(text.GetText()) && !isTyped) Report(Fault::RawKey, object, quoted + " shows a key");
        if (const std::u32string missing = text.MissingCharacters(); !missing.empty())
            Report(Fault::Glyph, object, "no font has the characters \"" + ToUtf8(missing) + "\"");
    }

    void CheckImage(const Image& image) {
        const Sprite* const sprite = image.GetSprite().get();
        // An image without a sprite can be a plain coloured area. It counts as a fault only if it
        // keeps an aspect or is still pure white.
        if (!sprite && (image.PreservesAspect() || image.GetColor() == Color::White()))
            Report(Fault::Sprite, image.GetObject(), "the picture has no sprite");
        if (sprite && Artwork::IsMissing(*sprite))
            Report(Fault::Sprite, image.GetObject(), "there is no sprite \"" + sprite->name + "\"");
    }

    void CheckChildren(const RectTransform& parent) {
        const Rect room = OnScreen(parent);
        const auto* const scroll = parent.GetObject().GetInParents<ScrollRect>();
        // Lists place their rows themselves, and have room only for those that they have seen.
        if (scroll && scroll->content.Get() == &parent && !parent.GetObject().Get<LayoutGroup>()) return;
        for (Transform* const child : parent.Children()) {
            // The content of a scroll area is meant to be larger than its parent, so it may reach
            // out.
            const bool isScrolled = scroll && scroll->content.Get() == child;
            if (child->AsRect() && !isScrolled && ShowsSomething(child->GetObject()) &&
                !Encloses(room, OnScreen(*child->AsRect())))
                Report(Fault::Outside, child->GetObject(), "it reaches out of its parent");
        }
        std::vector<const RectTransform*> earlier;
        // The children of a clear layer have already been compared during the walk over its
        // parent, and a second pass would report the same pairs again. The window has no such
        // parent pass, so it always starts one.
        if (&parent.GetObject() == &_window || !IsClearLayer(parent)) CheckOverlaps(parent, earlier);
    }

    /// What stands on a clear layer counts among the layer's siblings. Any other layer hides those before it.
    void CheckOverlaps(const RectTransform& parent, std::vector<const RectTransform*>& earlier) {
        // Later siblings are compared with the earlier ones, so the finding names the later
        // object. The list is shared with the recursion, so the children of a clear layer also
        // meet what stood before the layer, and what follows the layer meets them.
        for (Transform* const child : parent.Children()) {
            const RectTransform* const rect = child->AsRect();
            if (!rect || !ShowsSomething(rect->GetObject())) continue;
            if (IsClearLayer(*rect)) {
                CheckOverlaps(*rect, earlier);
            } else if (IsLayer(*rect)) {
                // What comes next is compared only with objects after this layer. The layer itself
                // is not added, or all that stands on top of it would be reported.
                earlier.clear();
            } else if (!Allows(rect->GetObject(), Fault::Overlap)) {
                // An object that allows overlap is neither compared nor remembered, so later
                // siblings may lie over it as well.
                for (const RectTransform* const other : earlier)
                    if (Overlap(OnScreen(*rect), OnScreen(*other)))
                        Report(Fault::Overlap, rect->GetObject(), "it lies over " + other->GetObject().Name());
                earlier.push_back(rect);
            }
        }
    }

    // Something visible, a mask or a permission to overlap makes a layer more than a mere
    // container, and its children then form a group of their own.
    static bool IsClearLayer(const RectTransform& rect) {
        const auto* const graphic = rect.Get<Graphic>();
        return IsLayer(rect) && !(graphic && IsSeen(*graphic)) && !rect.Get<Mask>() &&
               !Allows(rect.GetObject(), Fault::Overlap);
    }

    // Only the anchors decide; offsets are not looked at, so a stretched panel with margins is a
    // layer too.
    static bool IsLayer(const RectTransform& rect) {
        return rect.AnchorMin() == Vector2{0, 0} && rect.AnchorMax() == Vector2{1, 1};
    }

    void CheckControl(const Selectable& control) {
        const SceneObject& object = control.GetObject();
        const CanvasGroup::Effect groups = CanvasGroup::On(control.GetRect());
        // A control that is switched off, has no canvas or is fully transparent cannot be seen,
        // and its place does not matter.
        if (!control.IsEnabled() || !Canvas::Of(control.GetRect()) || groups.alpha <= 0) return;
        const Rect place = OnScreen(control.GetRect());
        // What can be scrolled into sight need not be there now.
        for (const SceneObject* outer = object.Parent(); outer; outer = outer->Parent())
            if (const auto* const scroll = outer->Get<ScrollRect>(); scroll && scroll->content &&
                                                                     control.GetRect().IsBelow(*scroll->content) &&
                                                                     !Encloses(OnScreen(scroll->View()), place))
                return;
        const Screen& screen = object.GetRuntime().Service<Device>().screen;
        if (!Encloses({{}, {float(screen.width), float(screen.height)}}, place))
            return Report(Fault::OffScreen, object, "the control reaches out of the screen");
        // This comes after the screen test on purpose of order: a control that takes no presses
        // must still be on the screen, but nothing needs to reach it.
        if (!control.IsInteractable() || !groups.blocksRaycasts) return;
        // Only the centre is probed. A hit on a child, such as the control's label, counts as a
        // hit on the control, and the control passes at once if its own hit is the first in the
        // list.
        const std::vector<PointerHit>& hits = object.GetRuntime().Service<UiEvents>().HitsAt(place.Center());
        const auto own = std::ranges::find_if(hits, [&](const PointerHit& hit) {
            return hit.object == &object || hit.object->GetTransform().IsBelow(object.GetTransform());
        });
        const auto mayCover = [](const PointerHit& hit) { return Allows(*hit.object, Fault::Covered); };
        if (own == hits.end())
            Report(Fault::Covered, object, "no press reaches the control");
        else if (own != hits.begin() && std::none_of(hits.begin(), own, mayCover))
            Report(Fault::Covered, object, "a press on the control meets " + PathOf(*hits.front().object));
    }

    // The path begins at the window, not at the root of the scene, as in "Window/Panel/Button".
    std::string PathOf(const SceneObject& object) const {
        return &object == &_window || !object.Parent() ? object.Name() : PathOf(*object.Parent()) + "/" + object.Name();
    }

    void Report(Fault fault, const SceneObject& object, const std::string& text) {
        // Permissions are checked here for all faults, so a new check only has to call Report.
        if (Allows(object, fault)) return;
        std::string source;
        // Takes the nearest source outwards. An object whose Placement has an empty one, or that
        // has no Placement, is reported with the line of an ancestor.
        for (const SceneObject* outer = &object; outer && source.empty(); outer = outer->Parent())
            if (const auto* const placement = outer->Get<Placement>()) source = placement->source;
        // The fault serves as an index, so FaultNames must keep the order of the enumeration.
        findings.push_back({fault, (source.empty() ? "" : source + ": ") + PathOf(object) + ": " + text + " [" +
                                       std::string(FaultNames[std::size_t(fault)]) + "]"});
    }

    const SceneObject& _window;
};

}  // namespace

std::vector<Finding> Check(const SceneObject& window) {
    // The checks read rectangles and cut texts, which would be out of date if the layout had
    // changes pending.
    window.GetRuntime().Service<Layout>().Update();
    return Checker(window).findings;
}

void LengthenTexts(const SceneObject& window, float share) {
    for (TextGraphic* const text : window.GetAllInChildren<TextGraphic>()) {
        // The words once more, as far as the share goes. Numbers and markup are the same in every language.
        std::u32string words;
        bool isMarkup = false;
        for (const char32_t character : FromUtf8(text->GetText())) {
            // Markup runs from "<" up to the character before ">"; the ">" itself ends it and is
            // then dropped because it is no letter.
            isMarkup = character == '<' || (isMarkup && character != '>');
            if (!isMarkup &&
                (character > 0xBF || character == ' ' || (character < 0x80 && std::isalpha(int(character)))))
                words += character;
        }
        // For "<b>Play 10</b>" the words are "Play " with its space, 5 characters; a share of 0.4
        // keeps 2, and the text becomes "<b>Play 10</b>Pl". A share above 1 would fill up with
        // null characters, hence the limit.
        words.resize(std::size_t(std::lround(float(words.size()) * share)));
        if (!ShowsKey(text->GetText())) text->SetText(text->GetText() + ToUtf8(words));
    }
    window.GetRuntime().Service<Layout>().Update();
}

}  // namespace Engine::Kit
