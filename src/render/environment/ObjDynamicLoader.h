#pragma once

#include <memory>

#include "app/scenes/ChangeScene.h"
#include "engine/template/Template.h"
#include "render/environment/TransformData.h"

/// One template with the places of its copies.
class TreeLoaderData : public Engine::Record {
public:
    bool HasNext() const { return _nowIndex < TreeTransList.Size(); }
    /// Null when none is left.
    const TransformData* ToNext() { return HasNext() ? &*TreeTransList[_nowIndex++] : nullptr; }
    void Reset() { _nowIndex = 0; }

    Engine::Field<std::shared_ptr<Engine::Template>> TreeTemplate{this, "TreeTemplate"};
    Engine::FieldList<TransformData> TreeTransList{this, "TreeTransList"};

private:
    std::size_t _nowIndex = 0;
};

/// Plants the trees of a scene and their like, some in each frame, once a change of scenes has ended. On an object that
/// is called "trees" it takes only every eighth template up to the level Simple.
class ObjDynamicLoader : public Engine::Component {
public:
    void AddTrans(const std::shared_ptr<Engine::Template>& template_, const TransformData& transData);
    void AddTrans(const std::shared_ptr<Engine::Template>& template_, const Engine::Transform& trans);
    void Clear();
    /// Begins without waiting for a change of scenes; still some in each frame.
    void ForceLoadWorking();

    int OneFrameGenTreeCount() const { return _oneFrameGenTreeCount; }
    /// Held between 2 and 80.
    void SetOneFrameGenTreeCount(int count);

    void OnStart() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    void CopyNext();

    Engine::Field<int> _oneFrameGenTreeCount{this, "_oneFrameGenTreeCount", 50};
    Engine::FieldList<TreeLoaderData> _transLoader{this, "_transLoader"};
    std::size_t _GenGap = 1, _nowIndex = 0;
    bool _LoadWorking = false;
    Utility::Scene::ChangeSceneListener _listener;
};

/// Marks a scene for the designers' baking.
class BakeProcessor : public Engine::Component {
public:
    Engine::Field<std::string> CombinedReplicatedName{this, "CombinedReplicatedName", "BM_Tree_001"};
};
