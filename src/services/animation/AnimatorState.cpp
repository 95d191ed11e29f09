/*
 * Runs lists of actions when an animator enters, stays in or leaves a state; they start and stop
 * effects and sounds or set animator parameters. Effects go through the callbacks of EffectSource
 * and sounds through AudioManagerSoundEngine, and keys are kept so that a later stop action can
 * find what was started. Effect keys are stored per scene object in a service, so one state can
 * stop what another on the same object started, and OnDestroyed recycles what is left there.
 */
#include "services/animation/AnimatorState.h"

#include <stdexcept>

#include "engine/loop/Runtime.h"
#include "engine/motion/Animator.h"
#include "services/animation/EffectSource.h"
#include "services/audio/AudioManagerSoundEngine.h"

namespace Utility::Animations {

ENGINE_COMPONENT(AnimatorState);

namespace {

/// The keys of the effects that play on each animator's object, by the ids that the states give them.
using EffectKeys = std::unordered_map<std::string, std::int32_t>;
struct AnimatorEffectKeyMapping {
    std::unordered_map<Engine::Object::Id, EffectKeys> ofObjects;
};

// An object without an entry gets an empty one, so the result can be added to at once.
EffectKeys& EffectsOn(const Engine::SceneObject& object) {
    return Engine::Service<AnimatorEffectKeyMapping>().ofObjects[object.GetId()];
}

void Recycle(std::int32_t effectKey, bool immediately) {
    const auto& recycle = Engine::Service<Effect::EffectSource>().recycleEffect;
    if (recycle) recycle(effectKey, immediately);
}

}  // namespace

// Paths are appended without a check for doubles, and what the caller already had in the list
// stays.
void AnimatorState::CollectEffectPath(std::vector<std::string>& paths) const {
    for (const auto& action : enterActions)
        if (action->enterAction == OnEnterAction::EnterAction::PlayEffect) paths.push_back(action->effectPath->path);
}

void AnimatorState::OnStateEntered(Engine::Animator&) {
    _inStateExecutedActions.clear();
    _elpasedTime = 0;
    for (const auto& action : enterActions) Run(*action);
}

void AnimatorState::OnStateStaying(Engine::Animator& animator) {
    _elpasedTime += GetRuntime().Time().delta;
    for (const auto& action : inStateActions) {
        // An action runs on the first update at which the time in the state has reached its delay,
        // and its address then marks it as done until the next entry. With a delay of 0.5 and
        // steps of 0.2 it runs on the third update, at 0.6.
        if (_elpasedTime < action->delay || std::ranges::count(_inStateExecutedActions, &*action)) continue;
        _inStateExecutedActions.push_back(&*action);
        Run(*action, animator);
    }
}

void AnimatorState::OnStateLeft(Engine::Animator&) {
    // The callback runs before the exit actions, and from a local copy, so it may replace
    // _onExitCallback while it is running.
    if (const StateCallback callback = _onExitCallback) callback(*this);
    for (const auto& action : exitActions) Run(*action);
}

void AnimatorState::Run(const OnEnterAction& action) {
    switch (action.enterAction) {
        case OnEnterAction::EnterAction::None:
            return;
        case OnEnterAction::EnterAction::PlayEffect:
            return PlayEffect(action);
        case OnEnterAction::EnterAction::StopEffect:
            return StopEffect(*action.stopEffectData);
        case OnEnterAction::EnterAction::PlaySound:
            return PlaySound(*action.soundEventInfo);
    }
    // The known values all return inside the switch, so only a number outside the enum gets here.
    throw std::out_of_range("An animator state has an unknown enter action");
}

void AnimatorState::Run(const InStateAction& action, Engine::Animator& animator) {
    if (action.stateAction == InStateAction::StateAction::None) return;
    if (action.stateAction != InStateAction::StateAction::SetParameter)
        throw std::out_of_range("An animator state has an unknown action");
    switch (action.valueType) {
        case InStateAction::ValueType::Float:
            return animator.SetNumber(action.paramterName, action.floatValue);
        case InStateAction::ValueType::Int:
            return animator.SetInteger(action.paramterName, action.intValue);
        case InStateAction::ValueType::Bool:
            return animator.SetFlag(action.paramterName, action.boolValue);
    }
    throw std::out_of_range("An animator state sets a parameter of an unknown type");
}

void AnimatorState::Run(const OnExitAction& action) {
    switch (action.exitAction) {
        case OnExitAction::ExitAction::None:
            return;
        case OnExitAction::ExitAction::StopEffect:
            return StopEffect(*action.stopEffectData);
        case OnExitAction::ExitAction::StopSound:
            return StopSound(*action.stopEventInfo);
    }
    throw std::out_of_range("An animator state has an unknown exit action");
}

void AnimatorState::OnDestroyed() {
    auto& mapping = Engine::Service<AnimatorEffectKeyMapping>().ofObjects;
    // The entry leaves the mapping before anything is recycled, so a second state destroyed on the
    // same object finds nothing to recycle again, and a callback that touches the mapping does not
    // disturb the loop.
    const auto effects = mapping.extract(GetObject().GetId());
    if (!effects) return;
    for (const auto& [name, key] : effects.mapped()) Recycle(key, true);
}

void AnimatorState::PlayEffect(const OnEnterAction& action) {
    const auto& play = Engine::Service<Effect::EffectSource>().playEffect;
    // An id that still has a key on this object is not started again; StopEffect frees it by
    // taking the key out.
    if (!play || EffectsOn(GetObject()).contains(action.id)) return;
    const EffectPath& effect = *action.effectPath;
    const std::int32_t key = play({.path = effect.path,
                                   .position = effect.offest,
                                   .needScale = effect.scale.Get() != Engine::Vector3(),
                                   .scale = effect.scale,
                                   .target = &GetObject(),
                                   .isAttachToParentLayer = effect.isAttachToParentLayer,
                                   .withoutCull = true,
                                   .useTargetPositionOnly = effect.useGlobalPosition});
    // A key of 0 or below is not stored, so the same id can be tried again on a later entry.
    if (key > 0) EffectsOn(GetObject()).emplace(action.id, key);
}

void AnimatorState::StopEffect(const StopEffectData& data) {
    // The key is removed as it is looked up, so a second stop of the same id does nothing.
    const auto effect = EffectsOn(GetObject()).extract(data.stopEffectId);
    if (effect) Recycle(effect.mapped(), data.isStopImmediately);
}

void AnimatorState::PlaySound(const Audio::AudioEventData& sound) {
    auto* const sounds = Audio::AudioManagerSoundEngine::Instance();
    if (sound.ID == 0u || !sounds) return;
    switch (sound.type.Get()) {
        case Audio::AudioType::BackgroundMusic:
        case Audio::AudioType::ClickSound:
        case Audio::AudioType::EffectSound:
            // No key is kept for these types, so StopSound cannot find them.
            sounds->PlayUISound(sound.ID);
            break;
        case Audio::AudioType::EffectSound3D:
            // The key is stored for StopSound under the same AudioId. A negative duration is
            // raised to zero, so -1 is passed on as 0.
            _idToSoundEventKeyDic[sound.AudioId()] = sounds->PlayEffectSoundOnTarget(
                sound.ID, &GetObject(), std::max(sound.duration.Get(), 0.0f), true, false);
            break;
    }
}

void AnimatorState::StopSound(const Audio::AudioEventData& sound) {
    const auto playing = _idToSoundEventKeyDic.extract(sound.AudioId());
    auto* const sounds = Audio::AudioManagerSoundEngine::Instance();
    if (playing && sounds) sounds->StopEffectSound(playing.mapped());
}

}  // namespace Utility::Animations
