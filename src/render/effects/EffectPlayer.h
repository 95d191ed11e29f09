#pragma once

#include <string>

#include "engine/template/Event.h"
#include "services/animation/PlayEffectParameter.h"

/// Lists the effects that belong to a model, and plays them through the EffectManager. Whoever wants to end one keeps
/// its key, which is -1 when nothing plays.
class EffectPlayer : public Engine::Component {
public:
    using PlayEffectParameter = Utility::Effect::PlayEffectParameter;
    using EffectEndEvent = Engine::Event<std::string>;

    /// See PlayEffectParameter.
    struct EffectData : Engine::Record {
        Engine::Field<std::string> _id{this, "_id"};  ///< several may share one
        Engine::Field<std::string> _path{this, "_path"};
        Engine::Field<float> _duration{this, "_duration"};
        EffectEndEvent _endCallback{this, "_endCallback"};
        Engine::Field<Engine::SceneObject> _target{this, "_target", Engine::Unset::StaysEmpty};
        Engine::Field<bool> _useTargetPositionOnly{this, "_useTargetPositionOnly"};
        Engine::Field<Engine::Vector3> _position{this, "_position"};
        Engine::Field<Engine::Vector3> _scale{this, "_scale", Engine::Vector3::One()};
        /// Switch it off for an effect with foam, which must stay on its own layer.
        Engine::Field<bool> _isModifyLayer{this, "_isModifyLayer", true};
        Engine::Field<bool> _isAttachToParentLayer{this, "_isAttachToParentLayer"};
        Engine::Field<int> _layer{this, "_layer"};
        Engine::Field<bool> _withoutCull{this, "_withoutCull"};

        std::shared_ptr<const Utility::Effect::OnEffectEndData> callBackTrans;  ///< made on first need
    };

    Engine::FieldList<EffectData> effectDatas{this, "effectDatas"};
    Engine::Field<float> timeScale{this, "timeScale", 1};  ///< divides the durations

    void SetTimeScale(float scale);

    /// Of an entry of this player.
    int PlayEffect(EffectData* data);
    /// The first entry.
    int PlayEffectSingle();
    int PlayEffectByIndex(int index);
    /// The last entry of this id.
    int PlayEffectById(const std::string& id);
    void PlayEffectAllById(const std::string& id);
    void PlayEffectAll();

    // For callers that play it themselves: without the time scale and the change of layers.
    /// Of the first entry of this id; without one, false and an empty parameter.
    bool GetEffectParameterById(const std::string& id, PlayEffectParameter& parameter);
    /// Throws std::out_of_range.
    PlayEffectParameter GetEffectParameter(int index);

private:
    void FillIn(PlayEffectParameter& parameter, EffectData* data);
    PlayEffectParameter ParameterOf(EffectData* data);

    PlayEffectParameter _playing;  ///< of the last effect; the next one takes over the memory of its path
};
