#pragma once

#include <deque>
#include <vector>

#include "engine/kit/Element.h"
#include "engine/object/Component.h"

namespace Engine {
class FieldBase;
}

namespace Engine::Kit {

/// The class that a word names. Throws TemplateError.
const ComponentClass& ClassNamed(std::string_view name, const Source& source);
std::vector<std::string> FieldNames(const FieldOwner& owner);

/// Joins the fields of a template's components to the objects that bear their names.
///
/// A component searches its own object and what lies below. It sees the names that were written by the line that gave
/// it its class and by the parts that this line uses for the same object, not those inside other parts. It does not
/// enter a `scope`, nor an object whose own component has a field of the name.
///
/// All steps throw TemplateError.
class Binding {
public:
    /// The elements have their objects.
    explicit Binding(Element& root);

    /// First step: attaches the classes that lines name and those that fields ask for.
    void AttachClasses();
    /// Whether a field takes the object as a component other than its transform.
    bool IsTakenAsComponent(const Element& element) const;
    /// Second step, when all components are there.
    void WriteFields() const;
    /// The object that `@name` means.
    Element& Find(const Word& reference);
    /// Last step: a name that nobody takes is a mistake. Fields that are still empty get objects that nobody sees.
    void Finish();

private:
    struct Name {
        Word word;
        Element* element;
        bool isTaken;
    };
    /// A component, or a record inside one.
    struct Holder {
        FieldOwner* fields;
        Ref<Component> component;
        Element* element;
        std::vector<Author> sees;  ///< the outermost last
    };
    struct Link {
        Ref<Component> component;
        FieldBase* field;
        const Name* name;
        Element* target;
    };

    void ReadNames(Element& element);
    void AttachNamedClasses(Element& element);
    /// A subclass takes the place of its base.
    void Attach(Element& element, const ComponentClass& componentClass, Author author);
    void BindAll(const Holder& holder);
    void Bind(const Holder& holder, FieldBase& field);
    void BindOne(const Holder& holder, FieldBase& field, Name& name, Element& target);
    std::vector<Name*> Search(const Holder& holder, std::string_view name);
    bool Reaches(const Holder& holder, const Name& name) const;
    [[noreturn]] void FailUntaken(const Name& name) const;

    Element& _root;
    std::deque<Name> _names;  ///< in the order of the lines
    std::deque<Holder> _holders;
    std::vector<Link> _links;
};

}  // namespace Engine::Kit
