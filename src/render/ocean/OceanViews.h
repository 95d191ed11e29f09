#pragma once

#include "render/ocean/BaseRTT.h"

/// A view of exactly what the main camera has before it.
class FollowingRTT : public BaseRTT {
protected:
    void OnPreCull() override;
    /// White stands for water without a ground.
    Engine::Color GetClearColor() const override { return Engine::Color::White(); }
};

/// The ground under the water: its colour and its depth.
class OceanRefractionRTT : public FollowingRTT {
public:
    RTTType GetRttType() const override { return RTTType::DepthRefractionCaster; }
    void SetRTT(const std::shared_ptr<Engine::Material>& material) override;
};

/// The depth of the ground, for the FFT water.
class FFTRefractionRTT : public FollowingRTT {
public:
    RTTType GetRttType() const override { return RTTType::FFTDepthRefractionCaster; }
    void SetRTT(const std::shared_ptr<Engine::Material>& material) override;
};

/// The depth of the ground, for the simple water.
class SimpleRefractionRTT : public FollowingRTT {
public:
    RTTType GetRttType() const override { return RTTType::SimpleDepthRefractionCaster; }
    void SetRTT(const std::shared_ptr<Engine::Material>& material) override;
};

/// What lies on the water: wakes, foam and the glow of fires.
class OceanDecalRTT : public FollowingRTT {
public:
    RTTType GetRttType() const override { return RTTType::OceanDecalCaster; }
    void SetRTT(const std::shared_ptr<Engine::Material>& material) override;

private:
    Engine::Color GetClearColor() const override;
};

/// What the water mirrors. Alpha is 0 where it shows the sky.
class OceanReflectionRTT : public BaseRTT {
public:
    /// The height of the mirror in the world.
    Engine::Field<float> _planeOffest{this, "_planeOffest"};

    RTTType GetRttType() const override { return RTTType::ReflectionCaster; }
    void SetRTT(const std::shared_ptr<Engine::Material>& material) override;
    /// Mirrors at a plane: its normal, of length 1, and its offset.
    static Engine::Matrix CalculateReflectionMatrix(Engine::Vector4 plane);

private:
    void OnPreCull() override;
    void OnPostRender() override;
};
