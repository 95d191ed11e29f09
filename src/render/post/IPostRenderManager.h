#pragma once

#include <memory>

namespace Engine {
class Camera;
class Material;
class RenderTexture;
}  // namespace Engine

using RenderTexturePtr = std::shared_ptr<Engine::RenderTexture>;

/// A full-screen pass as the PostRenderManager sees it.
class IPostRenderManager {
public:
    virtual void OnResetTargetcamera(Engine::Camera& camera) = 0;
    virtual void OnPreCull() = 0;
    /// Must fill the whole output.
    virtual void OnPostRender(const RenderTexturePtr& inputRTT, const RenderTexturePtr& outputRTT) = 0;
    virtual bool IsEnable() const = 0;

protected:
    ~IPostRenderManager() = default;
};

/// Something that draws with one material.
class IMaterialInterface {
public:
    virtual std::shared_ptr<Engine::Material> GetMaterial() const = 0;

protected:
    ~IMaterialInterface() = default;
};
