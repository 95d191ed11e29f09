/*
 * Keeps one view per item and uses the views again at each Refresh. Initialize finds the content
 * once, Resize makes the views that are still lacking, and Refresh then activates them and has the
 * content fill them.
 */
#include "ui/lists/LayoutItemBuilder.h"

#include <stdexcept>

#include "engine/script/Hotfix.h"
#include "engine/ui/Layout.h"
#include "engine/ui/RectTransform.h"

ENGINE_COMPONENT(LayoutItemBuilder);

void LayoutItemBuilder::Initialize() {
    HOTFIX(Initialize);
    if (_content) return;
    _content = _contentGo ? _contentGo->Get<ILayoutContent>()
                          : GetObject().GetInParents<ILayoutContent>(Engine::Inactive::Include);
    if (!_content) throw std::logic_error("LayoutItemBuilder: the content object has no ILayoutContent");
}

void LayoutItemBuilder::Resize(int count) {
    HOTFIX(Resize, count);
    Initialize();
    // With 5 views and a count of 3, views 3 and 4 are hidden; a negative count hides them all.
    for (std::size_t i = std::size_t(std::max(count, 0)); i < _items.size(); ++i)
        if (_items[i]) _items[i]->SetActive(false);
    while (int(_items.size()) < count) _items.emplace_back(_content->GetItemGo());
}

void LayoutItemBuilder::Refresh() {
    HOTFIX(Refresh);
    Initialize();
    const int count = _content->GetItemCount();
    Resize(count);
    for (int i = 0; i < count; ++i) {
        Engine::SceneObject* const item = _items[std::size_t(i)];
        // A place without a view is passed over, so that the others keep their indices.
        if (!item) continue;
        item->SetActive(true);
        _content->RefreshItemView(i, item);
    }
    if (Engine::RectTransform* const rect = GetTransform().AsRect()) Engine::Layout::Mark(*rect);
}
