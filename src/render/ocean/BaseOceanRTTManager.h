#pragma once

#include <vector>

#include "engine/render/Material.h"
#include "engine/template/Field.h"
#include "render/camera/ICameraEventHandler.h"
#include "render/ocean/IRTTManager.h"
#include "render/ocean/OceanTypes.h"

namespace Engine {
class Collider;
}
class EnvQualitySceneSettingData;

/// One way to draw the sea. While it is open its object is shown, its views are drawn once a frame before the scene,
/// and it keeps the global values of the sea's shaders up to date.
class BaseOceanRTTManager : public Engine::Component, public IRTTManager, public ICameraEventHandler {
public:
    Engine::Field<float> _oceanHeight{this, "_oceanHeight"};
    Engine::Field<float> _clipPlaneOffset{this, "_clipPlaneOffset"};
    /// From this depth on, no ground is seen.
    Engine::Field<float> _maxOceanDepth{this, "_maxOceanDepth", 0.5f};

    /// Also when it is open already. A view that is null is logged and left out.
    void OpenOcean(const EnvQualitySceneSettingData& setting, const std::vector<BaseRTT*>& rttList);
    /// Harmless when it is closed.
    void CloseOcean();

    virtual WaterType GetOceanType() const = 0;
    float GetReciprocalDepthLimit() const { return 1 / _maxOceanDepth; }
    /// Null when the object has none.
    Engine::Collider* GetCollider() const;
    void DisableShowDebugInfo(bool disable) { _showDebugInfo = !disable; }

    float GetClipPlaneOffset() const override { return _clipPlaneOffset; }
    /// Black unless the material tells.
    Engine::Color GetDeepWaterColor() const override;
    bool IsShowDebugInfo() const override { return _showDebugInfo; }
    void CameraPreCull() override;
    void SetUpRtt(BaseRTT& view) override;
    void OnCallPreRender() override {}
    void OnCallPostRender() override {}

    void OnFrame() final;

protected:
    /// The last step of opening.
    virtual void OpenOceanTempleMethod(const EnvQualitySceneSettingData&, const std::vector<BaseRTT*>&) {}
    virtual void SetupOceanMaterial(const std::shared_ptr<Engine::Material>& material) = 0;
    /// In every frame.
    virtual void ProcessExtedGlobalShaderSetting(Engine::ShaderValues& globals) = 0;

    std::shared_ptr<Engine::Material> destMaterial;

private:
    void DetachViews();

    Engine::Field<bool> _showDebugInfo{this, "_showDebugInfo"};
    std::vector<Engine::Ref<BaseRTT>> rtts;
};
