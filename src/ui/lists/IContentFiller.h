#pragma once

namespace Engine {
class SceneObject;
}

/// Fills a list; see ListScrollRect. Windows leave that to RecordRows.
class IContentFiller {
public:
    /// Lists start by themselves, so it may be asked before the window has its data.
    virtual int GetItemCount() = 0;
    /// Views are used again for items of the same type only.
    virtual int GetItemType(int index) = 0;
    /// Answers the filled view of an item: `obj`, a free view of the same type, or a new one when it is null. The list
    /// activates and places it.
    virtual Engine::SceneObject* GetListItem(int index, int itemType, Engine::SceneObject* obj) = 0;

protected:
    ~IContentFiller() = default;
};
