#pragma once

#include <vector>

#include "engine/template/Field.h"
#include "ui/lists/ILayoutContent.h"

/// Keeps a view for each item of a short list that does not scroll. The layout places them.
class LayoutItemBuilder : public Engine::Component {
public:
    /// Shows the items as they are now.
    void Refresh();
    /// Shows so many views. Those that are not needed stay for later.
    void Resize(int count);
    /// Throws std::logic_error when the content object has no content.
    void Initialize();

    void OnCreated() override { Refresh(); }

private:
    /// Carries the content; when it is not set, the nearest one above serves.
    Engine::Field<Engine::SceneObject> _contentGo{this, "_contentGo", Engine::Unset::StaysEmpty};
    Engine::Ref<ILayoutContent> _content;
    std::vector<Engine::Ref<Engine::SceneObject>> _items;
};
