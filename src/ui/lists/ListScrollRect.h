#pragma once

#include <vector>

#include "engine/ui/ScrollRect.h"

/// A component that fills a list.
class IContentFiller {
public:
    /// Answers the filled view of an item: `obj`, a view of the same type that is free, or a new one when it is null.
    virtual Engine::SceneObject* GetListItem(int index, int itemType, Engine::SceneObject* obj) = 0;
    virtual int GetItemCount() = 0;
    virtual int GetItemType(int index) = 0;

protected:
    ~IContentFiller() = default;
};

/// A list that scrolls from top to bottom.
class ListScrollRect : public Engine::ScrollRect {
public:
    Engine::Field<IContentFiller> contentFillerInterface{this, "contentFillerInterface"};

    /// Asks the filler anew for all items.
    void RefreshContent();

private:
    struct Item {
        int type;
        Engine::Ref<Engine::SceneObject> view;
    };
    Engine::SceneObject* TakeView(std::vector<Item>& free, int itemType);

    std::vector<Item> _items;
};
