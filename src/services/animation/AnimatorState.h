#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/motion/StateBehaviour.h"
#include "services/audio/AudioEventData.h"

namespace Utility::Animations {

struct EffectPath : Engine::Record {
    Engine::Field<bool> isAttachToParentLayer{this, "isAttachToParentLayer"};
    Engine::Field<Engine::Vector3> offest{this, "offest"};                          ///< from the animator's object
    Engine::Field<Engine::Vector3> scale{this, "scale", Engine::Vector3{1, 1, 1}};  ///< zero for that of the effect
    Engine::Field<std::string> path{this, "path"};                                  ///< of the effect's template
    Engine::Field<bool> useGlobalPosition{this, "useGlobalPosition"};
};

struct StopEffectData : Engine::Record {
    Engine::Field<bool> isStopImmediately{this, "isStopImmediately"};
    Engine::Field<std::string> stopEffectId{this, "stopEffectId"};
};

struct OnEnterAction : Engine::Record {
    enum class EnterAction { None = 0, PlayEffect = 1, StopEffect = 2, PlaySound = 3 };

    Engine::Field<EffectPath> effectPath{this, "effectPath"};
    Engine::Field<EnterAction> enterAction{this, "enterAction"};
    Engine::Field<std::string> id{this, "id"};  ///< by which the effect can be stopped
    Engine::Field<Audio::AudioEventData> soundEventInfo{this, "soundEventInfo"};
    Engine::Field<StopEffectData> stopEffectData{this, "stopEffectData"};
};

struct InStateAction : Engine::Record {
    enum class StateAction { None = 0, SetParameter = 1 };
    enum class ValueType { Float = 0, Int = 1, Bool = 2 };

    Engine::Field<bool> boolValue{this, "boolValue"};
    Engine::Field<float> delay{this, "delay"};  ///< in seconds since the state began
    Engine::Field<float> floatValue{this, "floatValue"};
    Engine::Field<std::string> id{this, "id"};
    Engine::Field<std::int32_t> intValue{this, "intValue"};
    Engine::Field<Engine::NameId> paramterName{this, "paramterName"};  ///< of the animator
    Engine::Field<StateAction> stateAction{this, "stateAction"};
    Engine::Field<ValueType> valueType{this, "valueType"};
};

struct OnExitAction : Engine::Record {
    enum class ExitAction { None = 0, StopEffect = 1, StopSound = 2 };

    Engine::Field<ExitAction> exitAction{this, "exitAction"};
    Engine::Field<std::string> id{this, "id"};
    Engine::Field<StopEffectData> stopEffectData{this, "stopEffectData"};
    Engine::Field<Audio::AudioEventData> stopEventInfo{this, "stopEventInfo"};
};

/// Plays effects and sounds and sets parameters while an animator is in a certain state, as animation data says.
///
/// An effect that one state starts under an id can be stopped by another state of the same animator; all of them end
/// with the animator's object.
class AnimatorState : public Engine::StateBehaviour {
public:
    Engine::FieldList<OnEnterAction> enterActions{this, "enterActions"};
    Engine::FieldList<OnExitAction> exitActions{this, "exitActions"};
    Engine::Field<std::string> id{this, "id"};  ///< by which code finds the state
    Engine::FieldList<InStateAction> inStateActions{this, "inStateActions"};

    using StateCallback = std::function<void(AnimatorState&)>;
    /// Called when the state is left, before its exit actions.
    void SetExitCallback(StateCallback callback) { _onExitCallback = std::move(callback); }
    /// Appends the paths of the effects that the state plays, so that they can be loaded ahead.
    void CollectEffectPath(std::vector<std::string>& paths) const;

    // An action of an unknown kind throws std::out_of_range; those after it are not run.
    void OnStateEntered(Engine::Animator& animator) override;
    void OnStateStaying(Engine::Animator& animator) override;
    void OnStateLeft(Engine::Animator& animator) override;
    void OnDestroyed() override;

private:
    void Run(const OnEnterAction& action);
    void Run(const InStateAction& action, Engine::Animator& animator);
    void Run(const OnExitAction& action);
    void PlayEffect(const OnEnterAction& action);
    void StopEffect(const StopEffectData& data);
    void PlaySound(const Audio::AudioEventData& sound);
    void StopSound(const Audio::AudioEventData& sound);

    float _elpasedTime = 0;  ///< since the state began
    std::vector<const InStateAction*> _inStateExecutedActions;
    std::unordered_map<std::uint32_t, std::int32_t> _idToSoundEventKeyDic;
    StateCallback _onExitCallback;
};

}  // namespace Utility::Animations
