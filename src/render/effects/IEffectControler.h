#pragma once

enum class EffectControlerType { TypeStart = 0, UIEffect = 0, BuildingEffect = 1, TypeEnd = 1 };
enum class EffectQuality { EffectLow, EffectHigh };

/// A component with a lasting effect, which the EffectControlerManager switches together with all of its kind.
class IEffectControler {
public:
    virtual void SetQuality(EffectQuality quality) = 0;
    virtual void SetActive(bool active) = 0;
    virtual EffectControlerType GetEffectControlerType() const = 0;

protected:
    virtual ~IEffectControler() = default;
};
