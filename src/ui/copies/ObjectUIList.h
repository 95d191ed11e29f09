#pragma once

#include <functional>
#include <vector>

#include "engine/object/SceneObject.h"
#include "engine/object/Transform.h"

/// Shows as many copies of a component's object as are asked for. Copies that are not needed are hidden and kept.
template <class T>
class ObjectUIList {
public:
    /// Fills an item before it is shown.
    using OnEvent = std::function<void(int index, T& item)>;

    /// Also of items that are hidden now. Throws std::out_of_range for one that was never made.
    T& operator[](int index) const { return *_uiList.at(std::size_t(index)); }
    /// How many are shown.
    int Count() const { return _count; }

    /// With `useMainObj` the object itself is the first item, else only what the others are copied from.
    void Refresh(T& obj, int count, const OnEvent& onEvent, bool useMainObj) {
        if (useMainObj && _uiList.empty()) _uiList.emplace_back(obj);
        RefreshUI(obj, count, onEvent);
    }
    /// The same for a template that has several items to begin with: a FieldList, a vector of pointers or the like.
    template <class Items>
    requires requires(const Items& items) { items.begin(); }
    void Refresh(const Items& objs, int count, const OnEvent& onEvent, bool useMainObj = true) {
        T* first = nullptr;
        const bool takesItems = useMainObj && _uiList.empty();
        for (T* const obj : objs) {
            if (!first) first = obj;
            if (takesItems) _uiList.emplace_back(obj);
        }
        if (first) RefreshUI(*first, count, onEvent);
    }
    void RefreshUI(T& obj, int count, const OnEvent& onEvent) {
        _count = count;
        while (int(_uiList.size()) < count)
            _uiList.emplace_back(obj.GetObject().Clone(obj.GetObject().Parent()).template Get<T>());
        for (int i = 0; i < int(_uiList.size()); ++i) {
            T* const item = _uiList[std::size_t(i)];
            if (!item) continue;
            if (i < count && onEvent) onEvent(i, *item);
            item->GetObject().SetActive(i < count);
        }
    }

private:
    std::vector<Engine::Ref<T>> _uiList;
    int _count = 0;
};
