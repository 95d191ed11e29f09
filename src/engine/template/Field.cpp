/*
 * Lets an object list the fields declared inside it and read, write, copy or fill them by walking
 * that list. A field appends itself to its owner's chain when it is constructed, so the chain
 * follows the order of declaration. The record functions go along the chain and call the fields'
 * virtual methods, which come back to the record functions for nested records. A reference field
 * can also bind a handler to its object, and find or create that object below a host.
 */
#include "engine/template/Field.h"

#include "engine/loop/Runtime.h"
#include "engine/object/SceneObject.h"
#include "engine/object/Transform.h"
#include "engine/template/Event.h"

namespace Engine {

// Stores the distance from the owner instead of a pointer. If a field stands 48 bytes into its
// owner and the owner is copied to address 1000, the copied field at 1048 finds 1000 by itself.
// The field must therefore be part of the owner object.
FieldBase::FieldBase(FieldOwner* owner, std::string_view name)
    : _name(name), _fromOwner(reinterpret_cast<const char*>(this) - reinterpret_cast<const char*>(owner)) {
    Enrol();
}

// The same distance leads to the new owner, whose chain starts empty because FieldOwner's copy
// constructor takes nothing over.
FieldBase::FieldBase(const FieldBase& original) : _name(original._name), _fromOwner(original._fromOwner) {
    Enrol();
}

FieldOwner& FieldBase::Owner() const {
    return *reinterpret_cast<FieldOwner*>(const_cast<char*>(reinterpret_cast<const char*>(this)) - _fromOwner);
}

void FieldBase::Enrol() {
    FieldOwner& owner = Owner();
    (owner._last ? owner._last->_next : owner._first) = this;
    owner._last = this;
}

FieldBase* FieldOwner::FindField(std::string_view name) const {
    for (FieldBase* field = _first; field; field = field->Next())
        if (field->Name() == name) return field;
    return nullptr;
}

namespace {

SceneObject* FindBelow(const SceneObject& host, std::string_view name) {
    for (const Transform* child : host.GetTransform().Children()) {
        if (child->GetObject().Name() == name) return &child->GetObject();
        if (SceneObject* found = FindBelow(child->GetObject(), name)) return found;
    }
    return nullptr;
}

SceneObject& MakeUp(std::string_view name, SceneObject& host) {
    SceneObject& object = SceneObject::Create(std::string(name), &host);
    object.tag = MadeUpTag;
    return object;
}

/// A class whose fields lead back to itself would be supplied without end.
bool IsNested(const SceneObject* host, const ComponentClass& componentClass) {
    // Counts components of exactly this class on the host and its ancestors. One is allowed, so a
    // class that refers to itself gets one further level: with one on the host and one on its
    // parent the depth is 2 and the chain ends.
    int depth = 0;
    for (; host; host = host->Parent())
        for (const Component* component : host->Components()) depth += &component->GetClass() == &componentClass;
    return depth > 1;
}

/// For a reference field that lacks its object: the object of this name below the host, or a new one, with a component
/// of the class if one is given. Null where that would never end.
SceneObject* SupplyObject(SceneObject& host, std::string_view name, const ComponentClass* componentClass) {
    SceneObject* const present = FindBelow(host, name);
    if (!componentClass) return present ? present : &MakeUp(name, host);
    const auto isWanted = [&](Component* component) {
        return CastObject(dynamic_cast<void*>(component), typeid(*component), *componentClass->type) != nullptr;
    };
    if (present && std::ranges::any_of(present->Components(), isWanted)) return present;
    // Checked before MakeUp, so that a refusal leaves no new object behind.
    if (IsNested(&host, *componentClass)) return nullptr;
    SceneObject& object = present ? *present : MakeUp(name, host);
    object.Add(*componentClass);
    return &object;
}

}  // namespace

struct ReferenceField::Binding {
    Bind bind;
    Unbind unbind;
    std::uint64_t id = 0;
};

ReferenceField::ReferenceField(FieldOwner* owner, std::string_view name, const std::type_info& pointer, Unset unset)
    : FieldBase(owner, name), _type(Pointee(pointer)), _staysEmpty(unset == Unset::StaysEmpty) {}

ReferenceField::ReferenceField(FieldOwner* owner, std::string_view name, const std::type_info& pointer, Bind bind,
                               Unbind unbind)
    : FieldBase(owner, name),
      _type(Pointee(pointer)),
      _binding(std::make_unique<Binding>(Binding{std::move(bind), unbind})) {}

ReferenceField::~ReferenceField() = default;

// The old object is unbound first, while _object still points to it; if it is gone, _tracked reads
// as null and the stale address is not used. An object that does not convert to the field's class
// gives a null _object, which empties _tracked as well. Setting the same object again unbinds and
// binds anew.
void ReferenceField::Set(Tracked* tracked) {
    if (_binding && _tracked) _binding->unbind(_object, _binding->id);
    _object = tracked ? CastObject(dynamic_cast<void*>(tracked), typeid(*tracked), _type) : nullptr;
    _tracked = Ref<Tracked>::Lasting(_object ? tracked : nullptr);
    if (_binding && _object) _binding->id = _binding->bind(_object, Owner());
}

Value ReferenceField::Read() const {
    return ToValue(_tracked);
}

void ReferenceField::Write(const Value& value) {
    Set(TakeTracked(value, _type));
    // Writing nothing is a choice that Supply respects; writing an object lifts an earlier such
    // choice.
    _staysEmpty = value.IsNothing();
}

void ReferenceField::CopyFrom(const FieldBase& original, const Redirect& redirect) {
    const auto& other = static_cast<const ReferenceField&>(original);
    Set(other._tracked ? redirect(dynamic_cast<Object*>(other._tracked.Get())) : nullptr);
    _staysEmpty = other._staysEmpty;
}

void ReferenceField::Supply(SceneObject& host) {
    if (_tracked || _staysEmpty) return;
    if (_type == typeid(SceneObject)) return Set(SupplyObject(host, Name(), nullptr));
    const ComponentClass* const componentClass = ComponentClass::OfAny(_type);
    // Without a concrete component class to add, no object is looked for or made, and the field
    // stays empty.
    if (!componentClass || componentClass->isAbstract) return;
    if (SceneObject* const object = SupplyObject(host, Name(), componentClass))
        Set(TakeTracked(Value(Ref<Object>(object)), _type));
}

UnknownEnumerator::UnknownEnumerator(const std::string& text, std::span<const EnumEntry> entries)
    : WrongValue(Value(text), "a number or the name of an enumerator"), name(text) {
    for (const EnumEntry& entry : entries) known.emplace_back(entry.name);
}

Value NumberOfEnumerator(const Value& value, std::vector<EnumEntry> (*enumerators)()) {
    const auto* const name = value.As<std::string>();
    if (!name) return value;
    const std::vector<EnumEntry> entries = enumerators();
    const auto found = std::ranges::find(entries, *name, &EnumEntry::name);
    if (found == entries.end()) throw UnknownEnumerator(*name, entries);
    return Value(found->value);
}

void WriteField(FieldOwner& record, std::string_view name, const Value& value) {
    FieldBase* const field = record.FindField(name);
    if (!field) throw WrongValue("\"" + std::string(name) + "\" is not a declared field");
    try {
        field->Write(value);
    } catch (const WrongValue& error) {
        // Each level of nesting puts its name in front: a bad "size" inside the record field
        // "style" reads "style": "size": and then the reason. An UnknownEnumerator goes on as a
        // plain WrongValue.
        throw WrongValue("\"" + std::string(name) + "\": " + error.what());
    }
}

void SetField(Component& component, std::string_view name, const Value& value) {
    WriteField(component, name, value);
    component.OnFieldSet(name);
}

Value ReadRecord(const FieldOwner& record) {
    Value::Map map;
    for (const FieldBase* field = record.FirstField(); field; field = field->Next())
        map.emplace(field->Name(), field->Read());
    return Value(std::move(map));
}

void WriteRecord(FieldOwner& record, const Value& value) {
    const auto* map = value.As<Value::Map>();
    if (!map) throw WrongValue(value, "a group of named values");
    // Fields that the map leaves out keep their values. If an entry throws, those written before
    // it stay written.
    for (const auto& [name, content] : *map) WriteField(record, name, content);
}

void CopyRecord(FieldOwner& copy, const FieldOwner& original, const Redirect& redirect) {
    // Both records must be of the same class: the chains are followed in step, only the copy's end
    // is tested, and CopyFrom casts the original without a check.
    const FieldBase* from = original.FirstField();
    for (FieldBase* to = copy.FirstField(); to; to = to->Next(), from = from->Next()) to->CopyFrom(*from, redirect);
}

void SupplyRecord(FieldOwner& record, SceneObject& host) {
    for (FieldBase* field = record.FirstField(); field; field = field->Next()) field->Supply(host);
}

void EventReceiver::Call(std::span<const Value> arguments) const {
    if (!target) return;
    Runtime::Current().Guard("the receiver of an event", [&] {
        // A stored argument replaces whatever the event passes: with 0.5 from the event and "Quit"
        // stored here, the operation gets only "Quit".
        if (argument.IsNothing())
            Operations::Call(*target, operation, arguments);
        else
            Operations::Call(*target, operation, std::span(&argument, 1));
    });
}

EventReceiver EventReceiver::From(const Value& value) {
    const auto* map = value.As<Value::Map>();
    if (!map) throw WrongValue(value, "a receiver with \"target\" and \"operation\"");
    EventReceiver receiver;
    for (const auto& [name, content] : *map) {
        if (name == "target")
            receiver.target = Ref<Object>::Lasting(FromValue<Ref<Object>>(content));
        else if (name == "operation")
            receiver.operation = FromValue<std::string>(content);
        else if (name == "argument")
            receiver.argument = content;
        else
            throw WrongValue("a receiver has no \"" + name + "\"");
    }
    if (!receiver.target || receiver.operation.empty())
        throw WrongValue(value, "a receiver with \"target\" and \"operation\"");
    return receiver;
}

Value EventReceiver::ToValue() const {
    return Value(
        Value::Map{{"target", Engine::ToValue(target)}, {"operation", Value(operation)}, {"argument", argument}});
}

// The header declares these same types extern, so other files rely on the definitions made here;
// the two lists must agree.
template class Field<bool>;
template class Field<int>;
template class Field<float>;
template class Field<std::string>;
template class Field<Vector2>;
template class Field<Vector3>;
template class Field<Color>;

}  // namespace Engine
