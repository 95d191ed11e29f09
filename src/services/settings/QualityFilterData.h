#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "core/text/ORVUtility.h"
#include "engine/assets/Asset.h"
#include "engine/template/Field.h"
#include "services/settings/GameConfig.h"

/// A rule of the filter that gives devices of one platform a level.
struct FilterQuilityByCPUData : Engine::Record {
    Engine::Field<ORVUtility::RuntimePlatform> platform{this, "platform"};
    Engine::Field<std::int32_t> processorFrequencyAtLeast{this, "processorFrequencyAtLeast"};  ///< MHz
    Engine::Field<std::int32_t> processorCountAtLeast{this, "processorCountAtLeast"};
    Engine::Field<GameConfig::QuilityLevel> matchLevel{this, "matchLevel"};
};

struct FilterQuilityByRamData : Engine::Record {
    Engine::Field<ORVUtility::RuntimePlatform> platform{this, "platform"};
    Engine::Field<std::int32_t> memorySizeGreaterThan{this, "memorySizeGreaterThan"};  ///< MB; as much is enough
    Engine::Field<GameConfig::QuilityLevel> matchLevel{this, "matchLevel"};
};

struct FilterQualityByGPUData : Engine::Record {
    Engine::Field<ORVUtility::RuntimePlatform> platform{this, "platform"};
    Engine::Field<std::string> graphicsDeviceVendor{this, "graphicsDeviceVendor"};
    /// Taken out of the device's name; what remains is the model.
    Engine::Field<std::string> modelPrefix{this, "modelPrefix"};
    /// Must stand in the model; empty for models that begin with a digit.
    Engine::Field<std::string> modelCode{this, "modelCode"};
    Engine::Field<std::int32_t> modelDigitAtLeast{this, "modelDigitAtLeast"};  ///< the first number in the model
    Engine::Field<GameConfig::QuilityLevel> level{this, "level"};
};

struct FilterQuilityByGPURamData : Engine::Record {
    Engine::Field<ORVUtility::RuntimePlatform> platform{this, "platform"};
    Engine::Field<std::int32_t> graphicMemorySize{this, "graphicMemorySize"};  ///< MB
    Engine::Field<GameConfig::QuilityLevel> matchLevel{this, "matchLevel"};
};

struct FilterQualityByGPUSupportData : Engine::Record {
    Engine::Field<std::int32_t> shaderLevelAtLeast{this, "shaderLevelAtLeast"};  ///< 30 is shader model 3.0
    Engine::Field<GameConfig::QuilityLevel> matchLevel{this, "matchLevel"};
};

struct FilterQuilityByExceptionCaseData : Engine::Record {
    Engine::Field<ORVUtility::RuntimePlatform> platform{this, "platform"};
    Engine::Field<std::int32_t> processorCountEqual{this, "processorCountEqual"};
    Engine::Field<std::string> graphicsDeviceVendor{this, "graphicsDeviceVendor"};
    Engine::Field<std::string> graphicsDeviceName{this, "graphicsDeviceName"};
    Engine::Field<GameConfig::QuilityLevel> matchLevel{this, "matchLevel"};
};

/// Suggests a level of the graphics for the device; comes with the first bundle. Of each list the first rule that
/// matches decides.
class QualityFilterData : public Engine::Asset, public Engine::FieldOwner {
public:
    using QuilityLevel = GameConfig::QuilityLevel;

    static constexpr std::string_view Path = "Assets/PublicAssets/Config/FirstBundle/";
    static constexpr std::string_view FileName = "QualityFilterData";
    static constexpr std::string_view FileNameWithExtension = "QualityFilterData.asset";

    Engine::FieldList<FilterQuilityByCPUData> cpuFilterOrder{this, "cpuFilterOrder"};
    Engine::FieldList<FilterQuilityByRamData> ramFilterOrder{this, "ramFilterOrder"};
    Engine::FieldList<FilterQualityByGPUData> gpuFilterOrder{this, "gpuFilterOrder"};
    Engine::FieldList<FilterQuilityByGPURamData> gpuRamFilterOrder{this, "gpuRamFilterOrder"};
    Engine::FieldList<FilterQualityByGPUSupportData> gpuSupportFilterOrder{this, "gpuSupportFilterOrder"};
    Engine::FieldList<FilterQuilityByExceptionCaseData> specialCases{this, "specialCases"};

    /// All steps below, one after the other.
    QuilityLevel FilterQuality() const;

    // These can only lower the level.
    QuilityLevel FilterQualityByCPU(QuilityLevel level) const;
    QuilityLevel FilterQualityByRam(QuilityLevel level) const;
    QuilityLevel FilterQualityByGPU(QuilityLevel level) const;
    QuilityLevel FilterQualityByGPURam(QuilityLevel level) const;
    QuilityLevel FilterQualityByGPUSupport(QuilityLevel level) const;
    /// May raise it as well.
    QuilityLevel FilterBySpecialCase(QuilityLevel level) const;

    static QuilityLevel FilterMaxQuality(QuilityLevel now, QuilityLevel max) { return now < max ? now : max; }
    /// The first number in the text; 0 when there is none or it is too large.
    static int GetFirstNum(std::string_view model);
};
