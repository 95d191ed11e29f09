/*
 * Matches field names against the names written in a tree of elements and writes the named objects
 * into those fields. The constructor gathers the names; AttachClasses makes holders of the
 * components, searches names for their fields and records the matches as links, which WriteFields
 * carries out later. The steps share these lists and depend on their order, since links point into
 * the names, and binding one field may attach a component whose own fields then need binding.
 * Matches mark names as taken, and Finish fails on one still free before it fills empty fields.
 */
#include "engine/kit/Binding.h"

#include <algorithm>
#include <climits>

#include "engine/object/Transform.h"
#include "engine/template/Field.h"
#include "engine/template/Template.h"

namespace Engine::Kit {

namespace {

using Holds = FieldShape::Holds;

bool Carries(const Element& element, const std::type_info& type) {
    return FindObject(Value(Ref<Object>(element.object)), type) != nullptr;
}

/// The outermost elements below this one that carry the class.
void CollectCarriers(Element& element, const std::type_info& type, std::vector<Element*>& carriers) {
    for (Element& child : element.children)
        if (Carries(child, type))
            carriers.push_back(&child);
        else
            CollectCarriers(child, type, carriers);
}

int DepthOf(const Element& element) {
    return element.parent ? DepthOf(*element.parent) + 1 : 0;
}

bool RefersToObjects(const FieldBase& field) {
    return field.Shape().holds == Holds::Reference || field.Shape().holds == Holds::Record;
}

// Compares what follows the first dot of the key: "Image.color" has its dot at 5, and substr(6)
// gives "color". Without a dot, find gives npos, npos + 1 wraps to 0, and the whole key is
// compared.
bool SetsFieldOf(const Element& element, std::string_view field) {
    return std::ranges::any_of(element.words, [field](const Word& word) {
        return SetsField(word) && std::string_view(word.key).substr(word.key.find('.') + 1) == field;
    });
}

}  // namespace

const ComponentClass& ClassNamed(std::string_view name, const Source& source) {
    const ComponentClass* const found = ComponentClass::Find(name);
    if (found) return *found;
    std::vector<std::string> known = ComponentClass::Names();
    // The suggestions use the short form where it is enough to find a class: for "A::B" the last
    // colon is at 2, so "B" is tried.
    for (std::string& full : known)
        if (const std::string last = full.substr(full.rfind(':') + 1); ComponentClass::Find(last)) full = last;
    source.FailUnknown("there is no component class", name, known);
}

std::vector<std::string> FieldNames(const FieldOwner& owner) {
    std::vector<std::string> names;
    for (const FieldBase* field = owner.FirstField(); field; field = field->Next()) names.emplace_back(field->Name());
    return names;
}

Binding::Binding(Element& root) : _root(root) {
    root.ForTree([this](Element& element) { ReadNames(element); });
}

// The object is called by its head until a name replaces it. A name that starts out as taken may
// stay unused without an error in Finish; this holds for what parts write and for what "name"
// sets.
void Binding::ReadNames(Element& element) {
    Author namer = -1;
    element.object->SetName(element.head);
    for (const Word& word : element.words) {
        const bool isBare = word.kind == Word::Kind::Bare && !std::ranges::count(element.Flags(), word.value);
        if (!isBare && !word.Sets("bind") && !word.Sets("name")) continue;
        // What a part names, it only offers.
        for (const Word& name : word.Items())
            _names.push_back({name, &element, word.Sets("name") || name.author != TheTemplate});
        // Only the first name in a run of words by one author renames the object, so a later
        // author's name replaces an earlier one, while a second name by the same author does not.
        if (std::exchange(namer, word.author) != word.author) element.object->SetName(word.Items().front().value);
    }
    if (const Word* const name = element.Setting("name")) element.object->SetName(name->value);
}

void Binding::AttachClasses() {
    _root.ForTree([this](Element& element) { AttachNamedClasses(element); });
    // This needs a second walk, because Reaches asks the holders of the objects in between, and
    // those must all be known before a name is searched. Binding appends holders during the loop,
    // hence the index and the size read anew each time; a deque keeps the reference given to
    // BindAll valid meanwhile, which a vector would not.
    _root.ForTree([this](Element& element) {
        // Fields attach more classes, also to this very object.
        for (std::size_t i = 0; i < _holders.size(); ++i)
            if (_holders[i].element == &element && _holders[i].component) BindAll(_holders[i]);
    });
}

void Binding::AttachNamedClasses(Element& element) {
    for (const Word& word : element.words)
        if (word.kind == Word::Kind::Class) Attach(element, ClassNamed(word.value, word.source), word.author);
    if (element.parent) return;
    // No field can give the outermost object its class, so its first name does.
    for (Name& name : _names)
        if (name.element == &element && !name.isTaken) {
            // The first name that is still free must therefore be a class, or ClassNamed fails.
            // Marking it as taken keeps Finish from reporting it.
            Attach(element, ClassNamed(name.word.value, name.word.source), name.word.author);
            name.isTaken = true;
            return;
        }
}

void Binding::Attach(Element& element, const ComponentClass& componentClass, Author author) {
    if (Carries(element, *componentClass.type)) return;
    if (!componentClass.make) element.source.Fail("no " + componentClass.Name() + " can be made");
    SceneObject& object = *element.object;
    // The components from before the call tell two things apart afterwards: which of them are
    // bases that the new one replaces, and which components are new. Add may bring along more than
    // the one asked for, and those need holders too.
    const std::vector<Component*> before(object.Components().begin(), object.Components().end());
    Component& added = object.Add(componentClass);
    for (Component* const base : before)
        if (CastObject(dynamic_cast<void*>(&added), typeid(added), typeid(*base))) base->DestroyNow();

    // The new component sees the element's authors up to the one that gave the class: with authors
    // 5, 7, 9 and author 7 it sees 5, 7. An author that is not in the list comes after all of
    // them.
    std::vector<Author> sees(element.authors.begin(), std::ranges::find(element.authors, author));
    sees.push_back(author);
    for (Component* const component : object.Components())
        if (!std::ranges::count(before, component)) _holders.push_back({component, component, &element, sees});
}

void Binding::BindAll(const Holder& holder) {
    // Outer objects get their classes first, since those may want the names inside for themselves.
    std::vector<std::pair<int, FieldBase*>> fields;
    for (FieldBase* field = holder.fields->FirstField(); field; field = field->Next()) {
        // A field that the element sets by a word of its own is left to that word.
        if (!RefersToObjects(*field) || SetsFieldOf(*holder.element, field->Name())) continue;
        // The nearest name counts: names at depths 3 and 1 sort the field at 1. Fields without a
        // name come last but stay in the list, since Bind still has to go into their records. The
        // stable sort keeps the order of declaration among equals.
        int depth = INT_MAX;
        for (const Name* const name : Search(holder, field->Name())) depth = std::min(depth, DepthOf(*name->element));
        fields.emplace_back(depth, field);
    }
    std::ranges::stable_sort(fields, {}, &std::pair<int, FieldBase*>::first);
    for (const auto& [depth, field] : fields) Bind(holder, *field);
}

// Searches again although BindAll has just done so, because the fields bound in between may have
// attached components that now claim some of the names.
void Binding::Bind(const Holder& holder, FieldBase& field) {
    const std::vector<Name*> names = Search(holder, field.Name());
    const FieldShape shape = field.Shape();
    // A single field takes one name at most. A record that nobody names is no mistake: its inner
    // fields are searched from the same element with the same sight as the component around it.
    if (!shape.isList) {
        if (names.size() > 1)
            names[1]->word.source.Fail("\"" + names[1]->word.value + "\" is no list, and " +
                                       names[0]->word.source.Text() + " has this name already");
        if (!names.empty())
            BindOne(holder, field, *names[0], *names[0]->element);
        else if (shape.holds == Holds::Record)
            BindAll({field.Records().front(), holder.component, holder.element, holder.sees});
        return;
    }
    // Entries are numbered across all names: if the first name yields three carriers and the
    // second one object, they fill entries 0 to 3.
    std::size_t count = 0;
    for (Name* const name : names) {
        // A row of toggles may bear the name for all of them.
        std::vector<Element*> targets;
        // Looks below the named element only if it lacks the type itself. If nothing below has it
        // either, the element stays the target, and BindOne may attach the class there.
        if (!Carries(*name->element, field.Type())) CollectCarriers(*name->element, field.Type(), targets);
        if (targets.empty()) targets.push_back(name->element);
        for (Element* const target : targets) BindOne(holder, *field.Entry(count++), *name, *target);
    }
}

void Binding::BindOne(const Holder& holder, FieldBase& field, Name& name, Element& target) {
    name.isTaken = true;
    // A named record moves the search to the named element and sees all authors there, while the
    // links still belong to the component that contains the record.
    if (field.Shape().holds == Holds::Record) {
        std::vector<Author> sees = target.authors;
        sees.push_back(name.word.author);
        return BindAll({field.Records().front(), holder.component, &target, std::move(sees)});
    }
    if (const ComponentClass* const wanted = ComponentClass::OfAny(field.Type()); wanted && wanted->make)
        Attach(target, *wanted, name.word.author);
    // The link keeps the element and not its component, since a later Attach may still put a
    // subclass in that place.
    _links.push_back({holder.component, &field, &name, &target});
}

std::vector<Binding::Name*> Binding::Search(const Holder& holder, std::string_view wanted) {
    // The names of a line go before those of its part.
    std::vector<Name*> found;
    // Goes from the last author to the first and stops after the first one with a match, so names
    // of different authors never mix in one result. All matches of that author are kept, in the
    // order of the lines.
    for (auto author = holder.sees.rbegin(); author != holder.sees.rend() && found.empty(); ++author)
        for (Name& name : _names)
            if (name.word.author == *author && name.word.value == wanted && Reaches(holder, name))
                found.push_back(&name);
    return found;
}

bool Binding::Reaches(const Holder& holder, const Name& name) const {
    if (name.element == holder.element) return true;
    // Climbs from the parent, so a name on the scope object itself can still be reached from
    // outside. The holder's element is tested before the scope, so a scope does not shut out its
    // own components.
    for (const Element* between = name.element->parent; between; between = between->parent) {
        if (between == holder.element) return true;
        const auto wantsName = [&](const Holder& inner) {
            if (inner.element != between || !inner.component || !std::ranges::count(inner.sees, name.word.author))
                return false;
            const FieldBase* const field = inner.fields->FindField(name.word.value);
            return field && RefersToObjects(*field);
        };
        if (between->Has("scope") || std::ranges::any_of(_holders, wantsName)) return false;
    }
    return false;
}

// Links to the object itself do not count, nor do those whose type its transform satisfies.
bool Binding::IsTakenAsComponent(const Element& element) const {
    return std::ranges::any_of(_links, [&](const Link& link) {
        const std::type_info& type = link.field->Type();
        if (!link.component || link.target != &element || type == typeid(SceneObject)) return false;
        Transform& transform = element.object->GetTransform();
        return !CastObject(&transform, typeid(transform), type);
    });
}

void Binding::WriteFields() const {
    for (const Link& link : _links) {
        if (!link.component) continue;  // a subclass has taken its place
        if (!Carries(*link.target, link.field->Type()))
            link.name->word.source.Fail("the field \"" + link.name->word.value + "\" needs a " +
                                        ClassName(link.field->Type()) + " here; add one with +Class");
        link.field->Write(Value(Ref<Object>(link.target->object)));
    }
}

// Only names by the author of the reference count, and two equal ones fail rather than letting the
// first win. The name is then taken, so this has to run before Finish.
Element& Binding::Find(const Word& reference) {
    const std::string wanted = reference.value.substr(1);
    std::vector<std::string> known;
    Name* found = nullptr;
    for (Name& name : _names) {
        if (name.word.author != reference.author) continue;
        known.push_back(name.word.value);
        if (name.word.value != wanted) continue;
        if (found) reference.source.Fail("several objects are called \"" + wanted + "\"");
        found = &name;
    }
    if (!found) reference.source.FailUnknown("there is no object", wanted, known);
    found->isTaken = true;
    return *found->element;
}

void Binding::Finish() {
    for (const Name& name : _names)
        if (!name.isTaken) FailUntaken(name);
    // The search for what is missing must find nothing, so it gets an empty object to search in.
    SceneObject* spare = nullptr;
    _root.ForTree([&](Element& element) {
        // One spare serves element after element until a record puts something into it. If only
        // the second of three elements lacks objects, the spare made at the first moves below the
        // second, and the third gets a new one, which is destroyed at the end.
        if (!spare) spare = &SceneObject::Create("Missing", _root.object);
        for (Component* const component : element.object->Components()) SupplyRecord(*component, *spare);
        if (spare->GetTransform().ChildCount() == 0) return;
        spare->GetTransform().SetParent(&element.object->GetTransform(), Keep::LocalPlacement);
        SupplyTree(*std::exchange(spare, nullptr));
    });
    if (spare) spare->DestroyNow();
}

void Binding::FailUntaken(const Name& name) const {
    // The suggestions are the words that would have been valid here: flags, choices, and the
    // object fields of those holders that can reach the name.
    std::vector<std::string> known = name.element->Flags();
    std::ranges::copy(name.element->choices, std::back_inserter(known));
    for (const Holder& holder : _holders) {
        if (!holder.component || !std::ranges::count(holder.sees, name.word.author) || !Reaches(holder, name)) continue;
        for (const FieldBase* field = holder.fields->FirstField(); field; field = field->Next())
            if (RefersToObjects(*field)) known.emplace_back(field->Name());
    }
    name.word.source.FailUnknown("no field around this object takes the name", name.word.value, known);
}

}  // namespace Engine::Kit
