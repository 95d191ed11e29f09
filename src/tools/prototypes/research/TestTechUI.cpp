/*
 * Collects pointers to all research settings and lets the scroll list ask for its rows through
 * GetItemCount and GetListItem. Each NotifyTechRefresh collects them anew and rebuilds the list,
 * from OnShow until OnHide removes the listener.
 */
#include "tools/prototypes/research/TestTechUI.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "engine/template/Operations.h"
#include "events/catalogue/TechEvents.h"
#include "research/tech/TechSystem.h"
#include "tables/growth/TechSettings.h"
#include "tools/prototypes/research/TestTechSingleView.h"
#include "ui/lists/ListScrollRect.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(TestTechUI);
ENGINE_OPERATION(TestTechUI, OnBack);

void TestTechUI::OnShow() {
    RegisterListener<NotifyTechRefresh>(&TestTechUI::RefreshItem);
    RefreshContent();
}

void TestTechUI::OnHide() {
    UnregisterAllEvent();
}

void TestTechUI::OnBack() {
    Utility::UI::UIManager::Instance()->DestroyUI(root->uiName(), false, true);
}

void TestTechUI::RefreshContent() {
    // The old pointers go first, so without the subsystem the list is rebuilt empty.
    inputs.clear();
    if (GetSubsystem<TechSystem>())
        for (const TableManager::TechSetting& tech : TableManager::TechSettings::GetAll()) inputs.push_back(&tech);
    target->RebuildContent(this);
}

Engine::SceneObject* TestTechUI::GetListItem(int index, int, Engine::SceneObject* obj) {
    // A row handed in is used again; only without one is the template cloned under the content of
    // the list.
    if (!obj) obj = &rowTemplate->GetObject().Clone(&target->content->GetObject());
    auto& view = *obj->Get<TestTechSingleView>();
    view.Show();
    view.InitView(*inputs[std::size_t(index)]);
    return obj;
}
