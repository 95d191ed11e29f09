#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/types/OrderedMap.h"
#include "engine/object/Transform.h"
#include "engine/template/Field.h"

/// On the root of a model: knows its slots, the places where parts are mounted, guns fire and effects hang. A slot is
/// an object whose name contains "Slot_" and that is active when the model is created. Names and keys match by case.
class SlotProcessor : public Engine::Component {
public:
    /// By their full names, in the order of the hierarchy.
    using Slots = Core::OrderedMap<std::string, Engine::Ref<Engine::Transform>>;

    // How an editor shows the slots.
    Engine::Field<bool> _selected{this, "_selected"};
    Engine::Field<float> _displayRadius{this, "_displayRadius", 0.5f};
    Engine::Field<bool> _enableShowDebug{this, "_enableShowDebug"};

    /// Null when there is none of exactly this name.
    Engine::Transform* GetSlotTransform(std::string_view slotName) const;
    /// The first whose name contains the key, or null.
    Engine::Transform* GetFirstSlotTransformByKey(std::string_view key) const;
    /// Appends all whose names contain the key.
    void GetSlotTransformsByKey(std::string_view key, std::vector<Engine::Transform*>& list) const;
    const Slots& GetSlotContainer() const { return slotTransforms; }
    const Slots& GetSlotTransforms() const { return slotTransforms; }
    int GetSlotCounts() const { return int(slotTransforms.size()); }

    /// Overrides call the base.
    void OnCreated() override;

protected:
    Engine::Transform* selfTransform = nullptr;
    Slots slotTransforms;

private:
    void AddSlots(Engine::Transform& place);
};
