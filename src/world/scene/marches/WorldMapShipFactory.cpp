/*
 * Lends ship views from a stack of returned ones and clones the template when none is left, while
 * battle groups are cloned anew for each request. Initialize has to finish first, as the clones
 * need the loaded templates.
 */
#include "world/scene/marches/WorldMapShipFactory.h"

#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"

ENGINE_COMPONENT(WorldMapShipFactory);

Engine::Routine WorldMapShipFactory::Initialize() {
    HOTFIX_ROUTINE(Initialize);
    // Both loads are asked for before the first wait, so neither has to wait for the other.
    shipSingleViewTemplate->Load();
    shipBattleGroupTemplate->Load();
    co_await shipSingleViewTemplate->UntilLoaded();
    co_await shipBattleGroupTemplate->UntilLoaded();
}

WorldMapShipSingleView* WorldMapShipFactory::GetView(Engine::Transform& parent) {
    HOTFIX(GetView, parent);
    WorldMapShipSingleView* view = nullptr;
    // The pop also runs after a hit, so the view leaves the stack; entries whose object is gone
    // are dropped on the way.
    for (; !view && !cachedQueue.empty(); cachedQueue.pop_back()) view = cachedQueue.back();
    if (!view)
        if (const auto original = shipSingleViewTemplate->GetData())
            view = original->GetObject().Clone(&parent.GetObject()).Get<WorldMapShipSingleView>();
    if (!view) return nullptr;
    Engine::Transform& place = view->GetTransform();
    place.SetParent(&parent);
    // A used view still has the scale and the place of its last loan.
    place.SetLocalScale(Engine::Vector3::One());
    place.SetLocalPosition({});
    return view;
}

// Give a view back once per loan, since a second entry would lend it to two holders.
void WorldMapShipFactory::ReturnView(WorldMapShipSingleView& view) {
    HOTFIX(ReturnView, view);
    view.Hide();
    view.GetTransform().SetParent(&GetTransform());
    cachedQueue.push_back(view);
}

WorldMapShipBattleGroup* WorldMapShipFactory::GetBattleGroup() {
    HOTFIX(GetBattleGroup);
    const auto original = shipBattleGroupTemplate->GetData();
    if (!original) return nullptr;
    auto* const group = original->GetObject().Clone().Get<WorldMapShipBattleGroup>();
    group->factory = this;
    return group;
}
