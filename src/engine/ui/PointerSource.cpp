#include "engine/ui/PointerSource.h"

#include "engine/loop/Runtime.h"
#include "engine/ui/InputField.h"
#include "engine/ui/UiEvents.h"

namespace Engine {

void PointerSource::Deliver(std::span<const PointerState> pointers) {
    _runtime.Service<UiEvents>().Deliver(pointers);
}

void PointerSource::Type(std::string_view characters) {
    while (!characters.empty()) {
        // Each key may end the edit, or begin one elsewhere.
        const SceneObject* const selected = _runtime.Service<UiEvents>().Selected();
        InputField* const field = selected ? selected->Get<InputField>() : nullptr;
        if (!field) return;
        constexpr char keys[] = {Backspace, Enter};
        const std::size_t key = characters.find_first_of(std::string_view(keys, std::size(keys)));
        if (key > 0) field->Type(characters.substr(0, key));
        if (key == characters.npos) return;
        characters[key] == Backspace ? field->Backspace() : field->Submit();
        characters.remove_prefix(key + 1);
    }
}

bool PointerSource::IsOverInterface(Vector2 screenPoint) {
    return _runtime.Service<UiEvents>().IsOverInterface(screenPoint);
}

}  // namespace Engine
