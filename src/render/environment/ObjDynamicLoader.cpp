/*
 * Collects places for copies by template and makes the copies under this object, a limited number
 * of steps in each frame. AddTrans fills _transLoader; OnFrame walks its entries with _nowIndex,
 * while each entry remembers how far its own list has been used. _LoadWorking opens the work and
 * is not lowered again, so places added later are also taken up without a new signal, as long as
 * the walk has not passed their entry.
 */
#include "render/environment/ObjDynamicLoader.h"

#include "app/scenes/SceneManager.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "render/environment/QualityInForce.h"

ENGINE_COMPONENT(ObjDynamicLoader);
ENGINE_COMPONENT(BakeProcessor);

void ObjDynamicLoader::AddTrans(const std::shared_ptr<Engine::Template>& template_, const TransformData& transData) {
    HOTFIX(AddTrans, template_, transData);
    // Templates are compared by pointer. Without a match, index equals the old size and so names
    // the entry that is added next.
    std::size_t index = 0;
    while (index < _transLoader.Size() && _transLoader[index]->TreeTemplate.Get() != template_) ++index;
    if (index == _transLoader.Size()) _transLoader.Add()->TreeTemplate = template_;
    *_transLoader[index]->TreeTransList.Add() = transData;
}

void ObjDynamicLoader::AddTrans(const std::shared_ptr<Engine::Template>& template_, const Engine::Transform& trans) {
    HOTFIX(AddTrans, template_, trans);
    AddTrans(template_, TransformData(trans));
}

void ObjDynamicLoader::Clear() {
    HOTFIX(Clear);
    _transLoader.Resize(0);
    _nowIndex = 0;
}

void ObjDynamicLoader::ForceLoadWorking() {
    HOTFIX(ForceLoadWorking);
    _LoadWorking = true;
}

void ObjDynamicLoader::SetOneFrameGenTreeCount(int count) {
    HOTFIX(SetOneFrameGenTreeCount, count);
    _oneFrameGenTreeCount = std::clamp(count, 2, 80);
}

void ObjDynamicLoader::OnStart() {
    HOTFIX(OnStart);
    // Missing quality settings compare as lower than Simple, so they thin the trees too.
    const bool isThinned = QualityInForce() <= GameConfig::QuilityLevel::Simple && GetObject().Name() == "trees";
    _GenGap = isThinned ? 8 : 1;
    _nowIndex = 0;
    _listener.OnFinish = {this, [this](bool, auto, auto, const auto&) { _LoadWorking = true; }};
    Utility::Scene::SceneManager::Instance()->AddSceneChangeListener(_listener);
}

void ObjDynamicLoader::OnDestroyed() {
    HOTFIX(OnDestroyed);
    if (auto* const scenes = Utility::Scene::SceneManager::Instance()) scenes->RemoveSceneChangeListener(_listener);
}

void ObjDynamicLoader::OnFrame() {
    HOTFIX(OnFrame);
    if (!_LoadWorking) return;
    for (int step = 0; step < _oneFrameGenTreeCount && _nowIndex < _transLoader.Size(); ++step) CopyNext();
}

void ObjDynamicLoader::CopyNext() {
    HOTFIX(CopyNext);
    // With a gap of 8 and ten entries, the walk takes entries 0 and 8, then reaches 16 and ends.
    if (!_transLoader[_nowIndex]->HasNext()) _nowIndex += _GenGap;
    if (_nowIndex >= _transLoader.Size()) return;
    TreeLoaderData& entry = *_transLoader[_nowIndex];
    const TransformData* const place = entry.ToNext();
    // ToNext has already moved on, so an entry without a template uses up its steps and does not
    // block the walk.
    if (!place || !entry.TreeTemplate.Get()) return;
    Engine::SceneObject& copy = entry.TreeTemplate.Get()->Instantiate();
    place->SetUpTrans(copy.GetTransform());
    copy.GetTransform().SetParent(&GetTransform());
    copy.SetLayerOfTree(place->Layer);
}
