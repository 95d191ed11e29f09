#pragma once

namespace Engine {
class SceneObject;
}

/// The items of a LayoutItemBuilder.
class ILayoutContent {
public:
    virtual int GetItemCount() = 0;
    /// A new view.
    virtual Engine::SceneObject* GetItemGo() = 0;
    virtual void RefreshItemView(int index, Engine::SceneObject* itemGo) = 0;

protected:
    ~ILayoutContent() = default;
};
