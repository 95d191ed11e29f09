#include "ui/copies/TakeTurnObject.h"

#include "engine/script/Hotfix.h"
#include "ui/switches/SceneObjectExtensionMethods.h"

ENGINE_COMPONENT(TakeTurnObject);

void TakeTurnObject::Play() {
    HOTFIX(Play);
    if (!Target) return;
    if (_list.empty()) _list.emplace_back(Target.Get());
    if (_index >= TurnCount) _index = 0;
    if (std::size_t(_index) == _list.size()) _list.emplace_back();
    auto& next = _list[std::size_t(_index)];
    if (!next) next = Target->Clone(Target->Parent());
    SceneObjectExtensionMethods::SetActiveSafe(next, false);
    next->SetActive(true);
    if (_index < TurnCount) ++_index;
}
