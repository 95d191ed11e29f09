#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/loop/Routine.h"
#include "resources/loading/ReuseableSceneObject.h"
#include "services/animation/PlayEffectParameter.h"

namespace Engine {
class Animation;
class ParticleSystem;
class Renderer;
class TrailRenderer;
}  // namespace Engine
namespace Utility::Effect {
class EffectManager;
}

/// Stands on the root of every effect's template: places a play of it, starts what it is made of, and ends it in time.
/// The game goes through the EffectManager.
///
/// An effect whose particles or clip do not loop ends after the duration of its EffectInfo at the latest. One that
/// loops lasts as long as the play asks, or else as `effectDuration` says.
class EffectRoot : public Utility::Resource::ReuseableSceneObject {
public:
    using PlayEffectParameter = Utility::Effect::PlayEffectParameter;
    using EffectEndEvent = Engine::Event<std::string>;
    /// By how much a duration may miss the two that are no seconds.
    static constexpr float ErrorOffset = 0.0001f;
    static constexpr bool CountsAs(float duration, float special) {
        return duration >= special - ErrorOffset && duration <= special + ErrorOffset;
    }

    enum class NestEffectType { None, Animation, Particle, OtherEffect };
    /// Something more that the template's events can start.
    struct NestEffectData : Engine::Record {
        Engine::Field<std::string> _id{this, "_id"};
        Engine::Field<NestEffectType> _type{this, "_type"};
        Engine::Field<Engine::Animation> _animation{this, "_animation", Engine::Unset::StaysEmpty};
        Engine::Field<Engine::ParticleSystem> _particleSystem{this, "_particleSystem", Engine::Unset::StaysEmpty};
        // Of another effect; see PlayEffectParameter.
        Engine::Field<std::string> _path{this, "_path"};
        Engine::Field<float> _duration{this, "_duration"};
        EffectEndEvent _endCallback{this, "_endCallback"};
        Engine::Field<Engine::Vector3> _position{this, "_position"};
        Engine::Field<Engine::SceneObject> _target{this, "_target", Engine::Unset::StaysEmpty};
        Engine::Field<bool> _useTargetPositionOnly{this, "_useTargetPositionOnly"};
        Engine::Field<bool> _isAttachToParentLayer{this, "_isAttachToParentLayer"};
        Engine::Field<int> _layer{this, "_layer"};
    };

    /// When these two are both unset, they are the Animation beside the root and all particle systems of the tree.
    Engine::Field<Engine::Animation> animationTarget{this, "animationTarget", Engine::Unset::StaysEmpty};
    Engine::FieldList<Engine::ParticleSystem> particleSystems{this, "particleSystems"};
    Engine::FieldList<Engine::TrailRenderer> trailRenderer{this, "trailRenderer"};
    Engine::Field<float> effectDuration{this, "effectDuration"};  ///< as PlayEffectParameter::duration
    Engine::FieldList<NestEffectData> nestEffectDatas{this, "nestEffectDatas"};
    /// What is hidden while too many effects are nearer.
    Engine::FieldList<Engine::Renderer> _renders{this, "_renders"};
    Engine::Field<bool> _cantCulling{this, "_cantCulling"};

    /// 0 while it does not play.
    int Key() const { return _effectKey; }
    bool EffectCantCulling() const { return _cantCulling; }
    float GetRuntimeDur() const { return _param.duration; }

    void SetTimeScale(float scale);
    void Play(int effectKey, const PlayEffectParameter& param);
    void OnUpdate(float deltaTime);
    void SetRenderVisible(bool visible);
    /// Gives the instance back, at once or after the seconds that it answers: the longest life of a particle, a clip or
    /// a nested effect, or -1 without these. A second call answers 0.
    float Recycle(bool immediately);

    /// Both ignore what is not there.
    void PlayNestEffectByIndex(int index);
    void PlayNestEffectById(const std::string& id);

    void OnCreated() override;
    void OnReuse() override;
    void OnRecycle() override;

private:
    friend class Utility::Effect::EffectManager;

    /// A timer. One that replays starts the effect again unless its end recycles it.
    struct EffectPlayData {
        float duration, oriDuration;
        bool replayParticle = false, replayAnimation = false;
    };

    void OnDestroyReuseableSceneObject() override;

    void Place();
    Engine::Routine StartWhenKnown();
    void Start();
    /// Of the play, given what the template would last by itself; none when it lasts until it is recycled.
    std::optional<float> Duration(std::optional<float> own) const;
    void PlayParticles();
    void End();
    void Reset();
    void FinishRecycle();
    void PlayNestEffect(NestEffectData* nested);
    /// Answers the longest time that one of them takes, at least -1.
    float RecycleNestEffects(bool immediately);

    std::vector<EffectPlayData> _runningDatas;  ///< the newest last
    std::size_t _updatePlace = 0;               ///< in the manager's list
    int _effectKey = 0;
    bool _isRecycled = false;
    float timeScale = 1;
    PlayEffectParameter _param;
    std::vector<int> _nestEffectKeys;
    Engine::RoutineHandle _playRoutine;
    int _scheduleId = -1;
};
