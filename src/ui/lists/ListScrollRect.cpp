#include "ui/lists/ListScrollRect.h"

#include <algorithm>

ENGINE_COMPONENT(ListScrollRect);

void ListScrollRect::RefreshContent() {
    if (!contentFillerInterface || !content) return;
    std::vector<Item> free = std::exchange(_items, {});
    float height = 0;
    for (int index = 0, count = contentFillerInterface->GetItemCount(); index < count; ++index) {
        const int type = contentFillerInterface->GetItemType(index);
        Engine::SceneObject* const view = contentFillerInterface->GetListItem(index, type, TakeView(free, type));
        if (!view) continue;
        _items.push_back({type, view});
        view->GetTransform().SetParent(content, Engine::Keep::LocalPlacement);
        view->SetActive(true);
        if (Engine::RectTransform* const rect = view->GetTransform().AsRect()) {
            rect->SetEdge(Engine::Edge::Top, height, rect->Height());
            height += rect->Height();
        }
    }
    content->SetSize(Engine::Axis::Vertical, height);
    for (const Item& item : free)
        if (item.view) item.view->Destroy();
}

Engine::SceneObject* ListScrollRect::TakeView(std::vector<Item>& free, int itemType) {
    const auto found = std::ranges::find(free, itemType, &Item::type);
    if (found == free.end()) return nullptr;
    Engine::SceneObject* const view = found->view;
    free.erase(found);
    return view;
}
