#include "engine/template/Operations.h"

#include <map>
#include <memory>

#include "engine/loop/Runtime.h"
#include "engine/object/SceneObject.h"

namespace Engine {

namespace {

std::multimap<std::string, std::unique_ptr<Operation>, std::less<>>& Table() {
    static std::multimap<std::string, std::unique_ptr<Operation>, std::less<>> table;
    return table;
}

}  // namespace

bool Operations::Register(Operation operation) {
    std::string name = operation.name;
    Table().emplace(std::move(name), std::make_unique<Operation>(std::move(operation)));
    return true;
}

std::vector<const Operation*> Operations::Find(std::string_view name) {
    std::vector<const Operation*> found;
    const auto [begin, end] = Table().equal_range(name);
    for (auto entry = begin; entry != end; ++entry) found.push_back(entry->second.get());
    return found;
}

Value Operations::Call(Tracked& target, std::string_view name, std::span<const Value> arguments) {
    const Operation* best = nullptr;
    void* owner = nullptr;
    const std::type_index own = typeid(target);
    for (const Operation* candidate : Find(name)) {
        if (candidate->arguments.size() > arguments.size()) continue;
        void* const as = candidate->cast ? candidate->cast(target) : nullptr;
        if (!as) continue;
        // The target's own class goes before its bases, and more of the arguments before fewer.
        const bool better = !best || (candidate->owner == own) > (best->owner == own) ||
                            ((candidate->owner == own) == (best->owner == own) &&
                             candidate->arguments.size() > best->arguments.size());
        if (!better) continue;
        best = candidate;
        owner = as;
    }
    if (!best)
        throw UnknownOperation(ClassName(typeid(target)) + " has no operation \"" + std::string(name) + "\" for " +
                               std::to_string(arguments.size()) + " arguments");
    return best->call(owner, arguments);
}

void Operations::CallAll(SceneObject& object, std::string_view name, std::span<const Value> arguments) {
    const auto operations = Find(name);
    std::vector<Ref<Component>> receivers;
    for (Component* component : object.Components())
        if (std::ranges::any_of(operations, [&](const Operation* operation) {
                return operation->arguments.size() <= arguments.size() && operation->cast && operation->cast(*component);
            }))
            receivers.emplace_back(component);
    Runtime& runtime = object.GetRuntime();
    if (receivers.empty())
        runtime.GetLog().Write(LogLevel::Warning,
                               "Nothing on \"" + object.Name() + "\" has an operation \"" + std::string(name) + "\"");
    for (const Ref<Component>& receiver : receivers)
        if (receiver) runtime.Guard(name, [&] { Call(*receiver, name, arguments); });
}

}  // namespace Engine
