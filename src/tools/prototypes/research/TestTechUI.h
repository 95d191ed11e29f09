#pragma once

#include <vector>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "ui/lists/IContentFiller.h"

class ListScrollRect;
class TestTechSingleView;

namespace TableManager {
class TechSetting;
}
namespace Utility::UI {
class UIRootHandler;
}

/// Lists all research, each with its next level. It is empty until the research subsystem is there.
class TestTechUI : public BaseComponent, public IContentFiller {
public:
    void OnShow();
    void OnHide();
    /// Closes the window around the list.
    void OnBack();
    void RefreshContent();

    int GetItemCount() override { return int(inputs.size()); }
    int GetItemType(int) override { return 0; }
    Engine::SceneObject* GetListItem(int index, int itemType, Engine::SceneObject* obj) override;

    void OnEnabled() override { OnShow(); }

private:
    void OnDisableFromBase() override { OnHide(); }
    void RefreshItem() { RefreshContent(); }

    Engine::Field<Utility::UI::UIRootHandler> root{this, "root"};
    Engine::Field<ListScrollRect> target{this, "target"};
    Engine::Field<TestTechSingleView> rowTemplate{this, "template"};
    std::vector<const TableManager::TechSetting*> inputs;
};
