/*
 * Keeps a table of callable operations by name and calls them with arguments given as Values. A
 * call looks up the operations of that name, casts the target to the class that owns each,
 * converts the arguments and picks the overload that fits them best; only then does the chosen
 * function run. Its return value comes back first, then the parameters that are read back. A
 * routine comes back wrapped together with its arguments, and is started here only when the target
 * was given as an object and not as a Value. An operation must be registered before a look-up can
 * find it.
 */
#include "engine/template/Operations.h"

#include <array>
#include <unordered_map>

#include "engine/loop/Routine.h"
#include "engine/loop/Runtime.h"
#include "engine/object/SceneObject.h"
#include "engine/object/ShortLived.h"

namespace Engine {

namespace {

std::unordered_multimap<std::string_view, const Operation*>& Table() {
    // A local static exists from its first use, so operations can register during the static
    // initialisation of other files, in whatever order. The table holds pointers, so a registered
    // operation must stay alive.
    static std::unordered_multimap<std::string_view, const Operation*> table;
    return table;
}

ShortLivedList<const Operation*> FindNamed(std::string_view name) {
    ShortLivedList<const Operation*> found;
    // Only the part before a parenthesis is the key: "Add(int)" looks up "Add", and IsNamed then
    // keeps the overload with that signature. Without a parenthesis the whole name is the key.
    const auto [begin, end] = Table().equal_range(name.substr(0, name.find('(')));
    for (auto entry = begin; entry != end; ++entry)
        if (entry->second->IsNamed(name)) found.push_back(entry->second);
    return found;
}

/// The classes with operations, by their names as the compiler writes them.
std::unordered_map<std::string_view, const std::type_info*>& Classes() {
    static std::unordered_map<std::string_view, const std::type_info*> classes;
    return classes;
}

/// The type's name out of a __PRETTY_FUNCTION__ ("... [with T = const Foo::Bar&]"), as people write it.
std::string ReadableType(std::string_view function) {
    // Leaves what stands between "T = " and the last "]". From "const Foo::Bar&" the loop then
    // skips "const ", writes "Foo", drops it again at "::" and ends with "Bar&".
    function.remove_prefix(function.find("T = ") + 4);
    function.remove_suffix(function.size() - function.rfind(']'));
    std::string name;
    for (std::size_t i = 0; i < function.size();) {
        const bool startsWord = name.empty() || !std::isalnum(static_cast<unsigned char>(name.back()));
        if (startsWord && function.substr(i).starts_with("const ")) {
            i += 6;
        } else if (function.substr(i).starts_with("::")) {
            while (!name.empty() && (std::isalnum(static_cast<unsigned char>(name.back())) || name.back() == '_'))
                name.pop_back();
            i += 2;
        } else {
            name += function[i++];
        }
    }
    // Runs after the qualifiers are gone, so the standard string reads "basic_string<char>" here.
    // A "long long int" becomes "long long".
    for (const auto& [from, to] :
         {std::pair<std::string_view, std::string_view>{"basic_string<char>", "string"}, {"long int", "long"}})
        for (std::size_t at; (at = name.find(from)) != name.npos;) name.replace(at, from.size(), to);
    return name;
}

std::string WithoutSpaces(std::string_view text) {
    std::string without;
    std::ranges::copy_if(text, std::back_inserter(without), [](char c) { return c != ' '; });
    return without;
}

}  // namespace

std::size_t Operation::ParameterCount() const {
    std::size_t count = 0;
    while (parameters[count]) ++count;
    return count;
}

std::string Operation::Signature() const {
    std::string text = std::string(name) + "(";
    for (const Passing* const* parameter = parameters; *parameter; ++parameter)
        text += (parameter == parameters ? "" : ", ") + ReadableType((*parameter)->name);
    return text + ")";
}

bool Operation::IsNamed(std::string_view wanted) const {
    // A bare name fits every overload. A full signature is compared without spaces, so
    // "Move(int,float)" fits "Move(int, float)".
    return wanted == name || (wanted.ends_with(')') && WithoutSpaces(wanted) == WithoutSpaces(Signature()));
}

namespace {

/// A routine refers to its arguments for as long as it runs.
Routine RunWith([[maybe_unused]] ShortLivedList<Value> values, [[maybe_unused]] ShortLivedList<Passing::Made> made,
                Routine inner) {
    // The parameters live in this coroutine's frame, which keeps the values and the objects made
    // from them until the inner routine ends.
    co_await std::move(inner);
}

/// Arguments made for a call.
struct Prepared {
    const Operation* operation;
    void* target;
    ShortLivedList<Value> values;  ///< as given, with fresh ones at the end
    ShortLivedList<Passing::Made> made;

    /// Throws WrongValue.
    Prepared(const Operation& called, void* object, std::span<const Value> given) : operation(&called), target(object) {
        const std::size_t count = called.ParameterCount();
        values.reserve(count);  // what is made may refer to the values
        // Arguments beyond the parameter count are ignored. An empty value counts as missing only
        // where the parameter can supply a fresh one; elsewhere it goes to make like any other.
        for (std::size_t i = 0; i < count; ++i) {
            const Passing& parameter = *called.parameters[i];
            const bool isMissing = i >= given.size() || (parameter.fresh && given[i].IsNothing());
            if (isMissing && !parameter.fresh)
                throw WrongValue(called.Signature() + " got " + std::to_string(given.size()) + " arguments");
            values.push_back(isMissing ? parameter.fresh() : given[i]);
            try {
                made.push_back(parameter.make(values.back()));
            } catch (const WrongValue& error) {
                throw WrongValue("argument " + std::to_string(i + 1) + " of " + called.Signature() + ": " +
                                 error.what());
            }
        }
    }

    // May be called once, as it moves the values out. The results are the return value, if the
    // operation has one, and then each parameter with assign, in order: a function that returns a
    // bool and has one such parameter gives two. A routine is returned alone, since its parameters
    // are not final before it has run.
    std::vector<Value> Call(Operation::Dispatch dispatch) {
        ShortLivedList<void*> addresses;
        for (const auto& object : made) addresses.push_back(object.get());
        std::vector<Value> results;
        Value result = operation->callFunction(operation->function, dispatch, target, addresses.data());
        if (const auto* data = result.As<DataPtr>())
            if (auto* routine = DataAs<Routine>(*data))
                return {Convert<Routine>::To(RunWith(std::move(values), std::move(made), std::move(*routine)))};
        if (operation->result) results.push_back(std::move(result));
        for (std::size_t i = 0; i < made.size(); ++i) {
            const Passing& parameter = *operation->parameters[i];
            // What a value refers to was changed in place; what was made for the call must be read back.
            const bool isInPlace = made[i].get_deleter() == &Passing::Keep;
            if (parameter.assign) results.push_back(isInPlace ? std::move(values[i]) : parameter.read(made[i].get()));
        }
        return results;
    }

    /// How many of the arguments are of the very kind that the operation takes: a whole number for an int and not for a
    /// float.
    int ExactArguments(std::span<const Value> given) const {
        int exact = 0;
        // The lists can differ in length either way, through ignored or fresh arguments, so only
        // the shared part is compared.
        for (std::size_t i = 0; i < std::min(made.size(), given.size()); ++i)
            exact += operation->parameters[i]->read(made[i].get()).Content().index() == given[i].Content().index();
        return exact;
    }
};

/// An object on which an operation may be called.
struct Receiver {
    void* object;
    const std::type_info* type;
    Component* component = nullptr;  ///< the same one, if it is a component
};

template <class T>
Receiver ReceiverFor(T& object) {
    return {dynamic_cast<void*>(&object), &typeid(object), dynamic_cast<Component*>(&object)};
}

using Receivers = ShortLivedList<Receiver>;

Receivers ReceiversFor(Tracked& target) {
    Receivers receivers;
    // The target comes before its components, and CallOn stops at the first receiver with a
    // matching operation, so a scene object's own operations win.
    receivers.push_back(ReceiverFor(target));
    if (const auto* object = dynamic_cast<SceneObject*>(&target))
        for (Component* component : object->Components()) receivers.push_back(ReceiverFor(*component));
    return receivers;
}

Receivers ReceiversFor(const Value& target) {
    if (const auto* ref = target.As<Ref<Object>>(); ref && *ref) return ReceiversFor(**ref);
    if (const auto* data = target.As<DataPtr>(); data && *data) {
        auto* const box = dynamic_cast<Box*>(data->get());
        if (!box) return Receivers(std::array{ReceiverFor(**data)});
        // A box stands for its content, under the content's type. An empty box, like a null
        // reference or a plain number, ends at the exception below.
        if (void* const content = box->Content()) return Receivers(std::array{Receiver{content, &box->Type()}});
    }
    throw UnknownOperation("there are no operations on " + target.Kind());
}

bool TakesMore(const Operation& operation, std::size_t given) {
    for (std::size_t i = given; i < operation.ParameterCount(); ++i)
        if (!operation.parameters[i]->fresh) return true;
    return false;
}

/// Calls the candidate that the arguments fit best. Throws what is wrong with the likeliest when none fits.
std::vector<Value> CallBest(std::span<const std::pair<const Operation*, void*>> candidates,
                            std::span<const Value> arguments) {
    // Callers must give at least one candidate. Candidates are only prepared in the loop, so no
    // operation runs while they are compared.
    std::optional<Prepared> best;
    std::tuple<int, int, int> bestRank;  ///< fewest made up, most taken, most exact
    std::optional<WrongValue> complaint;
    for (const auto& [operation, target] : candidates) {
        // Events call overloaded operations all the time, and exceptions are slow.
        if (candidates.size() > 1 && TakesMore(*operation, arguments.size())) continue;
        try {
            Prepared prepared(*operation, target, arguments);
            const int taken = int(prepared.made.size()), given = int(arguments.size());
            // Compared from left to right. For the single argument 3, Set(int) ranks (0, 1, 1),
            // Set(float) (0, 1, 0), Set() (0, 0, 0), and a Set(int, int) whose second parameter is
            // fresh (-1, 2, 1), so Set(int) is called. On a tie the earlier candidate stays.
            const std::tuple rank(std::min(0, given - taken), taken, prepared.ExactArguments(arguments));
            if (best && rank <= bestRank) continue;
            best.emplace(std::move(prepared));
            bestRank = rank;
        } catch (const WrongValue& error) {
            if (!complaint) complaint = error;
        }
    }
    if (complaint && !best) throw *complaint;
    // Reached when every candidate was skipped for wanting more arguments; preparing the first one
    // raises its complaint.
    if (!best) best.emplace(*candidates.front().first, candidates.front().second, arguments);  // throws
    return best->Call(Operation::Dispatch::Usual);
}

}  // namespace

// A deleter that frees nothing, for made objects that belong to a stored value. Prepared::Call
// recognises them by this function's address.
void Passing::Keep(void*) {}

// Skips the choice among overloads. The target must already be the address of the object as the
// owner's class, since nothing casts it here, and a routine is returned without being started.
std::vector<Value> Operation::Call(void* target, std::span<const Value> arguments, Dispatch dispatch) const {
    return Prepared(*this, target, arguments).Call(dispatch);
}

bool Operations::Register(const Operation& operation) {
    Table().emplace(operation.name, &operation);
    Classes().emplace(operation.owner.name(), &operation.owner);
    return true;
}

const std::type_info& FindClass(const std::type_info& pointer) {
    // A pointer's name is "P" and the name of what it points to.
    const auto found = Classes().find(std::string_view(pointer.name()).substr(1));
    return found == Classes().end() ? pointer : *found->second;
}

std::vector<const Operation*> Operations::All() {
    std::vector<const Operation*> all;
    for (const auto& [name, operation] : Table()) all.push_back(operation);
    return all;
}

std::vector<const Operation*> Operations::Find(std::string_view name) {
    const auto found = FindNamed(name);
    return {found.begin(), found.end()};
}

namespace {

/// Answers the results, and the component on which the operation was called if it was one.
std::pair<std::vector<Value>, Ref<Component>> CallOn(std::span<const Receiver> receivers, std::string_view name,
                                                     std::span<const Value> arguments) {
    const auto operations = FindNamed(name);
    // The first receiver with a candidate takes the call; if the arguments do not fit there, the
    // exception leaves and later receivers are not tried.
    for (const auto& [object, type, component] : receivers) {
        ShortLivedList<std::pair<const Operation*, void*>> candidates;
        const std::type_info* nearest = nullptr;
        for (const Operation* operation : operations) {
            void* const target = CastObject(object, *type, operation->owner);
            if (!target) continue;
            // As in C++, the overloads of a class hide those of its bases.
            if (nearest && *nearest != operation->owner) {
                // An owner that casts to the nearest one so far is derived from it and replaces
                // what was collected; any other is passed over. With Press in both Button and its
                // base Widget, Button's remains whichever is met first.
                if (!CastObject(target, operation->owner, *nearest)) continue;
                candidates.clear();
            }
            nearest = &operation->owner;
            candidates.emplace_back(operation, target);
        }
        if (candidates.empty()) continue;
        const Ref<Component> called(component);  // the call may end it
        return {CallBest(candidates, arguments), called};
    }
    throw UnknownOperation(ClassName(*receivers.front().type) + " has no operation \"" + std::string(name) + "\"");
}

}  // namespace

Value Operations::Call(Tracked& target, std::string_view name, std::span<const Value> arguments) {
    const auto [results, component] = CallOn(ReceiversFor(target), name, arguments);
    if (results.empty()) return {};
    const auto* const data = results.front().As<DataPtr>();
    auto* const routine = data ? DataAs<Routine>(*data) : nullptr;
    if (!routine) return results.front();
    // A routine runs on the component that was called, or on the runtime if the target was no
    // component. If the call ended the component, WasSet still holds and the routine is dropped.
    if (component)
        component->StartRoutine(std::move(*routine));
    else if (!component.WasSet())
        Runtime::Current().StartRoutine(std::move(*routine));
    return {};
}

void Operations::CallAll(SceneObject& object, std::string_view name, std::span<const Value> arguments) {
    const auto operations = FindNamed(name);
    // Collected before any call, because a call may add or remove components; the references tell
    // later which of them are still there.
    ShortLivedList<Ref<Component>> receivers;
    for (Component* component : object.Components()) {
        const Receiver receiver = ReceiverFor(*component);
        if (std::ranges::any_of(operations, [&](const Operation* operation) {
                // Fresh parameters count here too: with one argument, an operation of two
                // parameters is left out.
                return operation->ParameterCount() <= arguments.size() &&
                       CastObject(receiver.object, *receiver.type, operation->owner);
            }))
            receivers.emplace_back(component);
    }
    Runtime& runtime = object.GetRuntime();
    if (receivers.empty())
        runtime.GetLog().Write(LogLevel::Warning,
                               "Nothing on \"" + object.Name() + "\" has an operation \"" + std::string(name) + "\"");
    for (const Ref<Component>& receiver : receivers)
        if (receiver) runtime.Guard(name, [&] { Call(*receiver, name, arguments); });
}

std::vector<Value> Operations::Call(const Value& target, std::string_view name, std::span<const Value> arguments) {
    // All results go to the caller, a routine among them unstarted.
    return CallOn(ReceiversFor(target), name, arguments).first;
}

std::vector<Value> Operations::CallStatic(std::string_view className, std::string_view name,
                                          std::span<const Value> arguments) {
    ShortLivedList<std::pair<const Operation*, void*>> candidates;
    // Classes do not hide each other here: all static overloads whose class fits the name compete.
    for (const Operation* operation : FindNamed(name))
        if (operation->isStatic && IsClassNamed(operation->owner, className))
            candidates.emplace_back(operation, nullptr);
    if (candidates.empty())
        throw UnknownOperation(std::string(className) + " has no static operation \"" + std::string(name) + "\"");
    return CallBest(candidates, arguments);
}

bool IsClassNamed(const std::type_info& type, std::string_view name) {
    const std::string full = ClassName(type);
    std::string wanted(name);
    // "UI.Button" becomes "UI::Button" and fits Engine::UI::Button. The "::" in front of the
    // ending keeps "Button" from fitting RadioButton.
    for (std::size_t at; (at = wanted.find('.')) != wanted.npos;) wanted.replace(at, 1, "::");
    return full == wanted || full.ends_with("::" + wanted);
}

// What data binds to events of all kinds.
ENGINE_OPERATION(SceneObject, SetActive);
ENGINE_OPERATION(Component, SetEnabled);

}  // namespace Engine
