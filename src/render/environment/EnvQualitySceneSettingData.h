#pragma once

#include <memory>
#include <vector>

#include "engine/render/Material.h"
#include "engine/view/Camera.h"
#include "render/environment/EnvionmentSceneType.h"
#include "render/environment/TransformData.h"
#include "render/ocean/OceanTypes.h"
#include "render/ocean/OceanWaveData.h"

class BaseOceanRTTManager;
class BaseRTT;

/// How the camera of one of the ocean's views draws.
struct EnvCameraData : Engine::Asset, Engine::FieldOwner {
    Engine::Field<RTTType> CameraRttType{this, "CameraRttType"};
    Engine::Field<Engine::ClearMode> _cameraClearFlags{this, "_cameraClearFlags", Engine::ClearMode::Color};
    Engine::Field<Engine::LayerMask> _cullingMask{this, "_cullingMask"};
    Engine::Field<float> _filedOfView{this, "_filedOfView", 60};

    void SaveEnv(RTTType rttType, const Engine::Camera& camera);
    /// A view without a camera is passed over.
    void SetUpEnv(BaseRTT& rtt) const;
};

/// Where an ocean lies, and how deep one sees into it.
struct EnvOceanSettingData : Engine::Asset, Engine::FieldOwner {
    Engine::Field<TransformData> TransData{this, "TransData"};
    Engine::Field<float> ClipPlaneOffset{this, "ClipPlaneOffset"};
    Engine::Field<float> MaxOceanDepth{this, "MaxOceanDepth", 0.5f};
    Engine::Field<float> OceanHeight{this, "OceanHeight"};

    void SaveEnv(const BaseOceanRTTManager& ocean);
    void SetupEnv(BaseOceanRTTManager& ocean) const;
};

/// The water of one kind of scene at one level of quality. A copy shares lists, assets and records with its original.
class EnvQualitySceneSettingData : public Engine::Asset, public Engine::FieldOwner {
public:
    template <class T>
    class SharedList final : public Engine::FieldBase {
    public:
        SharedList(FieldOwner* owner, std::string_view name) : FieldBase(owner, name) {}

        operator const std::vector<T>&() const { return *_list; }
        std::vector<T>& operator*() const { return *_list; }
        std::vector<T>* operator->() const { return _list.get(); }

        const std::type_info& Type() const override { return typeid(std::vector<T>); }
        Engine::Value Read() const override { return Engine::ToValue(*_list); }
        void Write(const Engine::Value& value) override {
            // Through a field, which knows enumerators by name.
            auto list = std::make_shared<std::vector<T>>();
            Engine::Record holder;
            Engine::Field<T> entry{&holder, Name()};
            for (const Engine::Value& element : Engine::ListFrom(value)) {
                entry.Write(element);
                list->push_back(entry);
            }
            _list = std::move(list);
        }
        void CopyFrom(const FieldBase& original, const Engine::Redirect&) override {
            _list = static_cast<const SharedList&>(original)._list;
        }

    private:
        std::shared_ptr<std::vector<T>> _list = std::make_shared<std::vector<T>>();
    };

    Engine::Field<EnvionmentSceneType> EnvSceneType{this, "EnvSceneType"};
    Engine::Field<bool> PostEffectEnable{this, "PostEffectEnable"};  ///< nobody heeds it
    Engine::Field<WaterType> UseWater{this, "UseWater"};
    /// The views, in the order in which they are drawn.
    SharedList<RTTType> EnableRTTList{this, "EnableRTTList"};
    Engine::Field<std::shared_ptr<Engine::Material>> OceanMaterial{this, "OceanMaterial"};
    Engine::Field<std::shared_ptr<OceanWaveData>> FFTWavaData{this, "FFTWavaData"};
    SharedList<std::shared_ptr<EnvCameraData>> EnvCameraList{this, "EnvCameraList"};
    Engine::Field<std::shared_ptr<EnvOceanSettingData>> OceanSetting{this, "OceanSetting"};

    /// The first of this type, or null.
    const EnvCameraData* GetEnvCamera(RTTType rttType) const;
    void Copy(const EnvQualitySceneSettingData& other);
};
