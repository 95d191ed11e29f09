#pragma once

#include <string_view>

#include "engine/kit/Element.h"
#include "engine/template/Value.h"

namespace Engine {
class Component;
class FieldBase;
class FieldOwner;
}  // namespace Engine

namespace Engine::Kit {

class Binding;
class Theme;

/// Writes what an element's words say into the fields of its components. A value is read as its field needs it:
///
///     true  12  0.5  "a text"  Password  1,2  (0,0),(1,1)     flags, numbers, texts, enumerations, lists
///     brass  wide  anchor  card                               colours, sizes, icons and skins of the theme
///     @okButton  none                                         objects
///     OnBuild  OnKey("7")  @list.Refresh                      receivers of events
///
/// A receiver without an object is the nearest component with this operation, from the element upwards. Everything
/// throws TemplateError.
class FieldWriter {
public:
    FieldWriter(const Element& element, const Theme& theme, Binding& binding)
        : _element(element), _theme(theme), _binding(binding) {}

    /// `click=`, `change=` and `Class.field=`.
    void WriteSettings() const;
    /// The path leads through records and lists: "padding.gap", "spaceData.2.delayTime".
    void Write(FieldOwner& owner, std::string_view path, const Word& word) const;

private:
    Component& ComponentFor(const Word& setting) const;
    void WriteEvent(const Word* setting, std::string_view event) const;
    Value ValueFor(const FieldBase& field, const Word& word) const;
    Value EntryFor(const FieldBase& field, const Word& word) const;
    Value Receiver(const Word& word) const;

    const Element& _element;
    const Theme& _theme;
    Binding& _binding;
};

}  // namespace Engine::Kit
