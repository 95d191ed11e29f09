#pragma once

#include <vector>

#include "engine/object/SceneObject.h"
#include "engine/object/Transform.h"

/// Hands out copies of a component's object, which stay beside it, and takes all of them back at once.
template <class T>
class EzPool {
public:
    /// Hides the template.
    explicit EzPool(T& itemTemplate) : _template(itemTemplate), _parent(itemTemplate.GetObject().Parent()) {
        itemTemplate.GetObject().SetActive(false);
    }

    T& Get() {
        for (const auto& item : _list) {
            if (!item || item->GetObject().IsActiveSelf()) continue;
            item->GetObject().SetActive(true);
            return *item;
        }
        T* const item = _template->GetObject().Clone(_parent).template Get<T>();
        _list.emplace_back(item);
        item->GetObject().SetActive(true);
        return *item;
    }
    void GetBack() {
        for (const auto& item : _list)
            if (item) item->GetObject().SetActive(false);
    }

private:
    Engine::Ref<T> _template;
    Engine::Ref<Engine::SceneObject> _parent;
    std::vector<Engine::Ref<T>> _list;
};
