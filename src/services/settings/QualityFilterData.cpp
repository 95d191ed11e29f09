/*
 * Works out a graphics level by starting at the highest one and passing it through a chain of
 * steps, one for each kind of hardware fact. Each step searches its own rule list in order and
 * stops at the first rule that fits; a list without a fitting rule leaves the level as it is. The
 * steps before the last can only lower the level, so their results combine to the lowest one. The
 * special cases come last because they replace the result outright.
 */
#include "services/settings/QualityFilterData.h"

#include <algorithm>
#include <charconv>

#include "core/log/Debug.h"
#include "engine/device/Device.h"
#include "engine/loop/Runtime.h"
#include "engine/template/AssetFields.h"

using CommonUtility::Debug;
using CommonUtility::LogTag;
using QuilityLevel = QualityFilterData::QuilityLevel;

ENGINE_ASSET(QualityFilterData);

namespace {

const Engine::SystemFacts& Facts() {
    return Engine::Service<Engine::Device>().facts;
}

constexpr bool IsDigit(char letter) {
    return letter >= '0' && letter <= '9';
}

/// The first rule that fits the device, or null.
template <class Rule, class Fits>
const Rule* FindRule(const Engine::FieldList<Rule>& rules, const Fits& fits) {
    // Order in the asset decides, so stricter rules belong first: if a rule for at least 4
    // processors came before one for 8, a device with 8 would stop at the former. The result
    // points into the list and is valid only as long as its entry.
    for (const auto& rule : rules)
        if (fits(rule.Get())) return &rule.Get();
    return nullptr;
}

// The rule's level is an upper limit: Beautiful (4) with a rule for Good (3) gives 3, but Simple
// (2) stays 2.
template <class Rule>
QuilityLevel Lower(QuilityLevel level, const Rule* rule) {
    return rule ? QualityFilterData::FilterMaxQuality(level, rule->matchLevel) : level;
}

std::string Without(std::string text, const std::string& part) {
    // An empty part would be found at the same place forever, without anything being erased.
    if (part.empty()) return text;
    // The search goes on where the part was cut out, so text before that point is not looked at
    // again: taking "ab" out of "aabb" leaves "ab".
    for (std::size_t at = 0; (at = text.find(part, at)) != std::string::npos;) text.erase(at, part.size());
    return text;
}

/// Whether the model belongs to the rule's family and is new enough.
bool IsModelAtLeast(const std::string& model, const FilterQualityByGPUData& rule) {
    const std::string& code = rule.modelCode;
    const int number = QualityFilterData::GetFirstNum(model);
    // The model must not be empty here, as front() needs a character; FilterQualityByGPU returns
    // before that can happen.
    if (IsDigit(model.front())) {
        // Purely numbered models match only rules without a code, and the branch below matches
        // only rules with one, so the two families never share a rule.
        if (!code.empty()) return false;
        Debug::LogFormat("GPU Model Num:{0}", number);
    } else {
        Debug::Log("Enter GPU Check");
        if (code.empty() || model.find(code) == std::string::npos) return false;
        Debug::Log("Model Check Name:" + model.substr(0, code.size()));
        Debug::LogFormat("Model Num:{0}", number);
    }
    // With the code "G" and a minimum of 72, the model "G76 MC4" fits, since its first number is
    // 76.
    return number >= rule.modelDigitAtLeast;
}

}  // namespace

// The steps that only lower the level could change places, but FilterBySpecialCase has to stay
// last, or later limits could undo its choice.
QuilityLevel QualityFilterData::FilterQuality() const {
    QuilityLevel level = QuilityLevel::Beautiful;
    level = FilterQualityByCPU(level);
    level = FilterQualityByRam(level);
    level = FilterQualityByGPU(level);
    level = FilterQualityByGPURam(level);
    level = FilterQualityByGPUSupport(level);
    return FilterBySpecialCase(level);
}

QuilityLevel QualityFilterData::FilterQualityByCPU(QuilityLevel level) const {
    level = Lower(level, FindRule(cpuFilterOrder, [](const FilterQuilityByCPUData& rule) {
                      return rule.platform == ORVUtility::GetRuntimePlatform() &&
                             Facts().processorFrequency >= rule.processorFrequencyAtLeast &&
                             Facts().processorCount >= rule.processorCountAtLeast;
                  }));
    Debug::LogFormat("CPU Frequency = {0} => Lv {1}", Facts().processorFrequency, int(level), LogTag::System);
    return level;
}

QuilityLevel QualityFilterData::FilterQualityByRam(QuilityLevel level) const {
    level = Lower(level, FindRule(ramFilterOrder, [](const FilterQuilityByRamData& rule) {
                      return rule.platform == ORVUtility::GetRuntimePlatform() &&
                             Facts().memory >= rule.memorySizeGreaterThan;
                  }));
    Debug::LogFormat("System Memory = {0} => Lv {1}", Facts().memory, int(level), LogTag::System);
    return level;
}

// Has its own loop instead of FindRule because the model depends on each rule's prefix, and
// because an empty model ends the whole step.
QuilityLevel QualityFilterData::FilterQualityByGPU(QuilityLevel level) const {
    const std::string& device = Facts().graphicsName;
    for (const auto& entry : gpuFilterOrder) {
        const FilterQualityByGPUData& rule = entry.Get();
        if (rule.platform != ORVUtility::GetRuntimePlatform() ||
            rule.graphicsDeviceVendor.Get() != Facts().graphicsVendor)
            continue;
        const std::string model = Without(device, rule.modelPrefix);
        Debug::Log("GPU Model Name:" + model);
        // Nothing is left to compare once the prefix is removed, so the level stays as it came in
        // and later rules are not tried.
        if (model.empty()) return level;
        if (!IsModelAtLeast(model, rule)) continue;
        level = FilterMaxQuality(level, rule.level);
        break;
    }
    Debug::LogFormat("Device Info = {0} => Lv {1}", device, int(level), LogTag::System);
    return level;
}

QuilityLevel QualityFilterData::FilterQualityByGPURam(QuilityLevel level) const {
    level = Lower(level, FindRule(gpuRamFilterOrder, [](const FilterQuilityByGPURamData& rule) {
                      return rule.platform == ORVUtility::GetRuntimePlatform() &&
                             Facts().graphicsMemory >= rule.graphicMemorySize;
                  }));
    Debug::LogFormat("GPU RAM = {0} => Lv {1}", Facts().graphicsMemory, int(level), LogTag::System);
    return level;
}

// These rules name no platform, so the editors are left out here by hand.
QuilityLevel QualityFilterData::FilterQualityByGPUSupport(QuilityLevel level) const {
    const ORVUtility::RuntimePlatform platform = ORVUtility::GetRuntimePlatform();
    if (platform == ORVUtility::RuntimePlatform::WindowsEditor || platform == ORVUtility::RuntimePlatform::MacEditor)
        return level;
    level = Lower(level, FindRule(gpuSupportFilterOrder, [](const FilterQualityByGPUSupportData& rule) {
                      return Facts().shaderLevel >= rule.shaderLevelAtLeast;
                  }));
    // Applies on top of the matched rule: without instancing, Good (3) drops to Fast (1), while
    // Fastest (0) stays.
    if (!Facts().instancing) level = FilterMaxQuality(level, QuilityLevel::Fast);
    Debug::LogFormat("Shader Model Level = {0} => Lv {1}", Facts().shaderLevel, int(level), LogTag::System);
    return level;
}

// Processor count, vendor and device name must be equal, not merely sufficient, so a rule hits one
// exact kind of device.
QuilityLevel QualityFilterData::FilterBySpecialCase(QuilityLevel level) const {
    const auto* const rule = FindRule(specialCases, [](const FilterQuilityByExceptionCaseData& special) {
        return special.platform == ORVUtility::GetRuntimePlatform() &&
               special.processorCountEqual == Facts().processorCount &&
               special.graphicsDeviceVendor.Get() == Facts().graphicsVendor &&
               special.graphicsDeviceName.Get() == Facts().graphicsName;
    });
    return rule ? rule->matchLevel : level;
}

// Digits are read up to the first other character, so "G76 MC4" gives 76 and not 764.
int QualityFilterData::GetFirstNum(std::string_view model) {
    int number = 0;
    const auto begin = std::ranges::find_if(model, IsDigit);
    std::from_chars(begin, model.end(), number);  // leaves 0 where there is none or it does not fit
    return number;
}
