#pragma once

#include <array>
#include <memory>
#include <vector>

#include "engine/template/Field.h"
#include "engine/template/Template.h"

namespace Engine {
class Camera;
}

/// For tests of speed: fills the view of the main camera with a grid of copies, from its lower left corner on.
class SceneObjectFitCameraSpawner : public Engine::Component {
public:
    enum FrustumConer { LeftDown = 0, LeftUp = 1, RightUp = 2, RightDown = 3, Max = 4 };
    using Corners = std::array<Engine::Vector3, Max>;

    Engine::Field<std::shared_ptr<Engine::Template>> _targetTemplate{this, "_targetTemplate"};
    /// From 0 on the near plane to 1 on the far one.
    Engine::Field<float> _offestDepthRatio{this, "_offestDepthRatio", 0.01f};
    // The first build settles how many copies there are.
    Engine::Field<int> _buildColumnCount{this, "_buildColumnCount", 10};
    Engine::Field<int> _buildRowCount{this, "_buildRowCount", 10};
    /// Moves the grid right and up by this part of the view.
    Engine::Field<float> _offestScreenRatio{this, "_offestScreenRatio"};
    Engine::Field<Engine::SceneObject> _rootSceneObject{this, "_rootSceneObject", Engine::Unset::StaysEmpty};

    void RebuildAllSceneObjects();
    /// Places the copies if the depth has changed, or in any case.
    void ProcessReFitCamera(bool ignoreCheckDepth);

    /// The corners of the view at this distance, in the camera's own space.
    static void GetFrustumRays(const Engine::Camera& cam, Corners& outRays, float z);
    /// The place in the world of a point of the view, from (0, 0) at its bottom left to (1, 1).
    static Engine::Vector3 GetDestScreenPosition(float widthRatio, float heightRatio,
                                                 const Engine::Camera& targetCamera, float depthRatio);

    void OnStart() override;
    void OnFieldSet(std::string_view name) override;

protected:
    /// For subclasses that build more of their own.
    virtual void ProcessAfterBuildSceneObject([[maybe_unused]] Engine::SceneObject& sceneObject) {}
    /// Of every second copy.
    virtual std::shared_ptr<Engine::Template> GetSecondTemplate() const;

    std::vector<Engine::Ref<Engine::SceneObject>> _sceneObjects;  ///< row by row

private:
    float _oldoffestDepthRatio = -1;
};
