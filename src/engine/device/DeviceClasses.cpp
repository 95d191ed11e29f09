/*
 * Keeps a table of methods that can be called by name, and a queue of answers that go the other
 * way. CallWith runs a method at once on the caller's thread, whereas Answer only queues a message
 * under the lock. The step added in the constructor later takes the whole queue and calls the
 * named operation on the scene object of each message.
 */
#include "engine/device/DeviceClasses.h"

#include "engine/loop/Runtime.h"
#include "engine/object/Scene.h"
#include "engine/template/Operations.h"

namespace Engine {

DeviceClasses::DeviceClasses(Runtime& runtime) : _runtime(runtime) {
    runtime.AddStep(Stage::Loads, [this] { Deliver(); });
}

void DeviceClasses::Define(std::string name, Method method) {
    _methods[std::move(name)] = std::move(method);
}

Value DeviceClasses::CallWith(std::string_view name, std::span<const Value> arguments) {
    const auto found = _methods.find(name);
    if (found == _methods.end())
        throw UnknownDeviceMethod("The device's activity has no method \"" + std::string(name) + "\"");
    const Method method = found->second;  // the call may define it anew
    return method(arguments);
}

void DeviceClasses::Answer(std::string object, std::string operation, std::string text) {
    const std::lock_guard guard(_lock);
    _answers.push_back({std::move(object), std::move(operation), std::move(text)});
}

void DeviceClasses::Deliver() {
    std::vector<Message> answers;
    {
        const std::lock_guard guard(_lock);
        // Swapping keeps the lock short and free of foreign code. An operation that calls Answer
        // would otherwise lock the same mutex twice; now its message waits for the next delivery.
        answers.swap(_answers);
    }
    for (const Message& message : answers) _runtime.Guard("an answer of the device", [&] { Deliver(message); });
}

void DeviceClasses::Deliver(const Message& message) {
    SceneObject* const object = _runtime.GetScenes().FindObject(message.object);
    if (!object)
        throw std::runtime_error("There is no scene object \"" + message.object + "\" for " + message.operation);
    const std::vector<Value> arguments{Value(message.text)};
    Operations::CallAll(*object, message.operation, arguments);
}

}  // namespace Engine
