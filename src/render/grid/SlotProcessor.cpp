/*
 * Gathers transforms with "Slot_" in their names, from its own object downwards, when it is
 * created. The look-ups then search the stored names and not the scene, so they do not notice an
 * object that is renamed later.
 */
#include "render/grid/SlotProcessor.h"

#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(SlotProcessor);

void SlotProcessor::OnCreated() {
    HOTFIX(OnCreated);
    selfTransform = &GetTransform();
    AddSlots(*selfTransform);
}

void SlotProcessor::AddSlots(Engine::Transform& place) {
    HOTFIX(AddSlots, place);
    if (const std::string& name = place.GetObject().Name(); name.find("Slot_") != name.npos) {
        // The walk takes a parent before its children, and the first holder of a name keeps it.
        if (slotTransforms.contains(name))
            CommonUtility::Debug::LogError("Duplicated Slot? name = " + name);
        else
            slotTransforms[name] = Engine::Ref<Engine::Transform>::Lasting(&place);
    }
    for (Engine::Transform* const child : place.Children())
        if (child->GetObject().IsActiveSelf()) AddSlots(*child);
}

Engine::Transform* SlotProcessor::GetSlotTransform(std::string_view slotName) const {
    HOTFIX(GetSlotTransform, slotName);
    const auto found = slotTransforms.find(slotName);
    return found == slotTransforms.end() ? nullptr : found->second.Get();
}

Engine::Transform* SlotProcessor::GetFirstSlotTransformByKey(std::string_view key) const {
    HOTFIX(GetFirstSlotTransformByKey, key);
    for (const auto& [name, slot] : slotTransforms)
        if (slot && name.find(key) != name.npos) return slot;
    return nullptr;
}

// Adds to the list without clearing it.
void SlotProcessor::GetSlotTransformsByKey(std::string_view key, std::vector<Engine::Transform*>& list) const {
    HOTFIX(GetSlotTransformsByKey, key, list);
    for (const auto& [name, slot] : slotTransforms)
        if (slot && name.find(key) != name.npos) list.push_back(slot);
}
