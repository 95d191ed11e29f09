#pragma once

#include <vector>

#include "engine/template/Field.h"
#include "render/ocean/OceanTypes.h"

// The parts of the global environment's template.

namespace Engine {
class Light;
}
class BaseOceanRTTManager;
class BaseRTT;
class EnvQualitySceneSettingData;

class EnvLight : public Engine::Component {
public:
    Engine::Field<Engine::Light> _globalLight{this, "_globalLight"};
    Engine::Field<Engine::Light> _waterLight{this, "_waterLight"};
};

/// One manager for each kind of water.
class EnvOcean : public Engine::Component {
public:
    /// The first of this kind, or null.
    BaseOceanRTTManager* GetOcean(WaterType waterType) const;
    /// Opens the water that the setting asks for, or the simplest on a device that can draw no other, and closes those
    /// of other kinds. Null when there is none.
    BaseOceanRTTManager* OpenOcean(const EnvQualitySceneSettingData& sceneSetting,
                                   const std::vector<BaseRTT*>& rttList);
    void CloseOcean();

    Engine::FieldList<BaseOceanRTTManager> oceanList{this, "oceanList"};
};

/// The views of the scene that waters are drawn with.
class EnvRTT : public Engine::Component {
public:
    /// The first of this kind, or null.
    BaseRTT* GetRtt(RTTType rttType) const;
    /// One entry for each type, null for those that are missing.
    std::vector<BaseRTT*> GetRttList(const std::vector<RTTType>& types) const;

    Engine::FieldList<BaseRTT> _envRTTList{this, "_envRTTList"};
};
