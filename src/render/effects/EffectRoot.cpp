/*
 * Runs one play of an effect on its instance, from placing it to giving it back. Play resets and
 * places the instance, and Start sets its parts going and adds timers, at once or when the infos
 * are loaded. OnUpdate counts the timers down, and one that runs out calls End, which asks the
 * callback whether the effect is over. If so, the key goes back through the EffectManager, which
 * leads to Recycle and at last to FinishRecycle. The timers, the key and the recycled flag are
 * shared by these steps, and a callback may change them in the middle of one.
 */
#include "render/effects/EffectRoot.h"

#include "core/log/Debug.h"
#include "engine/motion/Animation.h"
#include "engine/motion/ParticleSystem.h"
#include "engine/motion/TrailRenderer.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "render/effects/EffectInfos.h"
#include "render/effects/EffectManager.h"
#include "render/effects/OnEffectEndData.h"
#include "resources/loading/LoadManager.h"
#include "services/time/TimeManager.h"

using Utility::Effect::EffectManager;

ENGINE_COMPONENT(EffectRoot);

namespace {

// Stopping alone would leave the pose where it was, so the clip is sampled at its start as well.
void Rewind(Engine::Animation* animation) {
    if (!animation) return;
    animation->Stop();
    animation->Sample(0);
}

void StopAndClear(Engine::ParticleSystem* particles) {
    if (!particles) return;
    particles->Stop();
    particles->Clear();
}

}  // namespace

void EffectRoot::OnCreated() {
    HOTFIX(OnCreated);
    // A template that names either of the two is taken as it is, and the other one stays unset.
    if (!particleSystems.Empty() || animationTarget) return;
    for (auto* const particles : Engine::ParticleSystem::AllOf(GetObject())) particleSystems.Add() = particles;
    animationTarget = Get<Engine::Animation>();
}

void EffectRoot::OnReuse() {
    HOTFIX(OnReuse);
    _isRecycled = false;
    SetRenderVisible(true);  // the last play may have ended hidden
    for (auto& nested : nestEffectDatas) {
        Rewind(nested->_animation);
        StopAndClear(nested->_particleSystem);
    }
}

void EffectRoot::OnRecycle() {
    HOTFIX(OnRecycle);
    _isRecycled = true;
    _effectKey = 0;
}

void EffectRoot::OnDestroyReuseableSceneObject() {
    HOTFIX(OnDestroyReuseableSceneObject);
    ReuseableSceneObject::OnDestroyReuseableSceneObject();
    // A delayed FinishRecycle must not run on an instance that is gone.
    if (auto* const time = _scheduleId > 0 ? Utility::Time::TimeManager::Instance() : nullptr)
        time->Unschedule(_scheduleId);
    _scheduleId = -1;
    // A key above 0 means that the play is not finished yet, so the manager has to hear of the
    // loss.
    if (auto* const manager = _effectKey > 0 ? EffectManager::Instance() : nullptr) manager->EffectRootDestroy(*this);
    _effectKey = 0;
}

void EffectRoot::SetTimeScale(float scale) {
    HOTFIX(SetTimeScale, scale);
    timeScale = scale > 0 ? scale : 1;
}

void EffectRoot::SetRenderVisible(bool visible) {
    HOTFIX(SetRenderVisible, visible);
    for (Engine::Renderer* const renderer : _renders)
        if (renderer && renderer->IsEnabled() != visible) renderer->SetEnabled(visible);
}

// The timers of an earlier play go first, since Reset leaves them alone. An inactive instance ends
// at once, so its callback still hears of it.
void EffectRoot::Play(int effectKey, const PlayEffectParameter& param) {
    HOTFIX(Play, effectKey, param);
    _effectKey = effectKey;
    _param = param;
    _runningDatas.clear();
    Reset();
    Place();
    if (!GetObject().IsActive())
        End();
    else if (EffectManager::Instance()->GetEffectInfos())
        Start();
    else
        _playRoutine = StartRoutine(StartWhenKnown());
}

void EffectRoot::Place() {
    HOTFIX(Place);
    Engine::Transform& transform = GetTransform();
    transform.SetLocalScale(_param.needScale ? _param.scale : Engine::Vector3::One());
    transform.SetLocalRotation({});
    Engine::Transform* const target = _param.target ? &_param.target->GetTransform() : nullptr;
    // With useTargetPositionOnly the effect does not follow its target, but only starts from where
    // it is.
    Engine::Transform* const parent = _param.useTargetPositionOnly ? nullptr : target;
    transform.SetParent(parent, Engine::Keep::LocalPlacement);
    // Without a parent, the local position is the one in the world. For a target at x = 5 and a
    // position of x = 1, the effect stands at 6; as a child of the target it gets the local 1.
    transform.SetLocalPosition(target && !parent ? target->Position() + _param.position : _param.position);
    if (_param.isModifyLayer)
        GetObject().SetLayerOfTree(_param.isAttachToParentLayer && parent ? parent->GetObject().layer : _param.layer);
}

// Reset stops this wait, so a play that ends or is replaced before the infos arrive does not start
// late.
Engine::Routine EffectRoot::StartWhenKnown() {
    HOTFIX_ROUTINE(StartWhenKnown);
    co_await Engine::Until([] { return EffectManager::Instance()->GetEffectInfos() != nullptr; });
    Start();
}

// Adds up to two timers: one for what the template lasts by itself, which can replay it, and one
// for the duration of the play. Without an info nothing starts and no timer is added, so the
// effect does not end by itself.
void EffectRoot::Start() {
    HOTFIX(Start);
    const auto* const info = EffectManager::Instance()->GetEffectInfos()->Find(_param.path);
    if (!info)
        return CommonUtility::Debug::LogError(
            Core::Format("Path: {0} doesn't have effect info in EffectInfos.asset!!!", _param.path),
            Utility::Log::LogTagEx::Effect);
    // No seconds means no timer, and so no end from this side.
    const auto addTimer = [this](std::optional<float> seconds, bool replayParticle = false,
                                 bool replayAnimation = false) {
        if (seconds) _runningDatas.push_back({*seconds, *seconds, replayParticle, replayAnimation});
    };
    std::optional<float> own;
    if (info->duration > 0) own = info->duration / timeScale;

    if (animationTarget) {
        animationTarget->Play();
        // For an info of 2 seconds and a play of 5, the timers are 2 and 5. The callback is asked
        // after 2, and if it says that the effect is not over, the clip starts again.
        if (!animationTarget->Clip().loops) addTimer(own, false, true);
        // An effect with a clip stops here; its trails and particle systems are not started by
        // this method.
        return addTimer(Duration(own));
    }
    for (Engine::TrailRenderer* const trail : trailRenderer)
        if (trail) {
            trail->SetEnabled(true);
            trail->Clear();
        }
    if (particleSystems.Empty()) return addTimer(own);
    PlayParticles();
    for (const Engine::ParticleSystem* const particles : particleSystems)
        if (particles && particles->loops) own.reset();
    addTimer(own, true);
    addTimer(Duration(own));
}

// The play is asked first, then the template. OwnDuration passes the question on, while
// UntilRecycled settles it at once. If the play says OwnDuration and effectDuration is 4, the
// answer is 4, whatever the template would last by itself.
std::optional<float> EffectRoot::Duration(std::optional<float> own) const {
    HOTFIX(Duration, own);
    for (const float asked : {_param.duration, effectDuration.Get()}) {
        if (CountsAs(asked, PlayEffectParameter::UntilRecycled)) return {};
        if (!CountsAs(asked, PlayEffectParameter::OwnDuration)) return asked;
    }
    return own;
}

void EffectRoot::PlayParticles() {
    HOTFIX(PlayParticles);
    for (Engine::ParticleSystem* const particles : particleSystems)
        if (particles) particles->Play();
}

void EffectRoot::OnUpdate(float deltaTime) {
    HOTFIX(OnUpdate, deltaTime);
    // An end may take all timers away, or start the effect with new ones.
    for (std::size_t left = _runningDatas.size(); left > 0; left = std::min(left - 1, _runningDatas.size())) {
        const auto running = _runningDatas.begin() + std::ptrdiff_t(left - 1);
        running->duration -= deltaTime;
        if (running->duration > 0) continue;
        // Copied and removed before End, which may clear or refill the list and so make the
        // iterator invalid.
        EffectPlayData timer = *running;
        _runningDatas.erase(running);
        End();
        if (_isRecycled || !IsAlive()) return;
        if (timer.replayParticle) PlayParticles();
        if (timer.replayAnimation && animationTarget) animationTarget->Play();
        // A timer that replays starts from its full time, without what it overran: one of 2
        // seconds that reached -0.05 gets 2 again. It goes to the back, which the walk has already
        // passed, so it is not counted down twice in a frame.
        timer.duration = timer.oriDuration;
        if (timer.replayParticle || timer.replayAnimation) _runningDatas.push_back(timer);
    }
}

// Without a callback the effect is over. One that answers false keeps the key, and OnUpdate may
// then replay the parts that were reset here.
void EffectRoot::End() {
    HOTFIX(End);
    bool isOver = true;
    // The copy keeps the callback alive while it runs, even if it starts another play that
    // overwrites the parameter.
    if (const auto callback = _param.callback)
        GetRuntime().Guard("the end of an effect", [&] { isOver = callback->Invoke(); });
    if (!IsAlive()) return;
    Reset();
    // If the callback has already recycled the effect, the key may be 0 by now, which the manager
    // ignores.
    if (auto* const manager = isOver ? EffectManager::Instance() : nullptr) manager->RecycleEffect(_effectKey, true);
}

// Brings the parts back to their start and ends nested effects, but leaves the timers, the key and
// the parameter to the caller.
void EffectRoot::Reset() {
    HOTFIX(Reset);
    _playRoutine.Stop();
    Rewind(animationTarget);
    for (Engine::ParticleSystem* const particles : particleSystems) StopAndClear(particles);
    RecycleNestEffects(true);
    for (auto& nested : nestEffectDatas) {
        Rewind(nested->_animation);
        StopAndClear(nested->_particleSystem);
    }
}

float EffectRoot::Recycle(bool immediately) {
    HOTFIX(Recycle, immediately);
    // The flag is set before anything else, so a repeated call cannot schedule or give back the
    // instance twice.
    if (std::exchange(_isRecycled, true)) return 0;
    _playRoutine.Stop();
    // No end may be reported while the particles die out.
    _runningDatas.clear();
    float seconds = RecycleNestEffects(immediately);
    // Particle lifetimes of 0.8 and 1.5 and a clip of 1.2 seconds give 1.5.
    for (const Engine::ParticleSystem* const particles : particleSystems)
        if (particles) seconds = std::max(seconds, particles->lifetime.Get());
    if (animationTarget) seconds = std::max(seconds, animationTarget->Clip().length.Get());
    if (auto* const time = immediately ? nullptr : Utility::Time::TimeManager::Instance())
        _scheduleId = time->Schedule(seconds, {this, &EffectRoot::FinishRecycle}, true);
    else
        FinishRecycle();
    return seconds;
}

// The parts are reset before the loader gets the instance, so the next play does not find them
// running.
void EffectRoot::FinishRecycle() {
    HOTFIX(FinishRecycle);
    Reset();
    // Start enables the trails again. Clearing them keeps the next play from drawing a streak from
    // the old place.
    for (Engine::TrailRenderer* const trail : trailRenderer)
        if (trail) {
            trail->SetEnabled(false);
            trail->Clear();
        }
    if (auto* const loader = Utility::Resource::LoadManager::Instance()) loader->Recycle(this);
    _scheduleId = -1;
    _effectKey = 0;
}

float EffectRoot::RecycleNestEffects(bool immediately) {
    HOTFIX(RecycleNestEffects, immediately);
    float seconds = -1;
    // The list is emptied before the walk, so each key is given back once. A nested effect that is
    // already over counts as 0 seconds.
    for (const int key : std::exchange(_nestEffectKeys, {}))
        if (auto* const manager = EffectManager::Instance())
            seconds = std::max(seconds, manager->RecycleEffect(key, immediately));
    return seconds;
}

void EffectRoot::PlayNestEffectByIndex(int index) {
    HOTFIX(PlayNestEffectByIndex, index);
    if (index >= 0 && std::size_t(index) < nestEffectDatas.Size())
        PlayNestEffect(&*nestEffectDatas[std::size_t(index)]);
}

void EffectRoot::PlayNestEffectById(const std::string& id) {
    HOTFIX(PlayNestEffectById, id);
    // Only the first entry of this id is played.
    for (auto& nested : nestEffectDatas)
        if (nested->_id.Get() == id) return PlayNestEffect(&*nested);
}

void EffectRoot::PlayNestEffect(NestEffectData* nested) {
    HOTFIX(PlayNestEffect, nested);
    switch (nested->_type) {
        case NestEffectType::None:
            return;
        case NestEffectType::Animation:
            if (nested->_animation) nested->_animation->Play();
            return;
        case NestEffectType::Particle:
            if (nested->_particleSystem) nested->_particleSystem->Play();
            return;
        case NestEffectType::OtherEffect:
            // An entry without a path names no effect, so the manager is not asked.
            if (nested->_path->empty()) return;
            const int key =
                EffectManager::Instance()->PlayEffect({.callback = std::make_shared<Utility::Effect::OnEffectEndData>(
                                                           *this, nested->_endCallback, nested->_path),
                                                       .duration = nested->_duration,
                                                       .path = nested->_path,
                                                       .position = nested->_position,
                                                       .target = nested->_target.Get(),
                                                       .isAttachToParentLayer = nested->_isAttachToParentLayer,
                                                       .layer = nested->_layer,
                                                       .useTargetPositionOnly = nested->_useTargetPositionOnly});
            // A refused play has no key to give back. The others are kept so that they end with
            // this effect.
            if (key > 0) _nestEffectKeys.push_back(key);
            return;
    }
    // Reached only by a value outside the enum, since each case above returns.
    throw std::out_of_range("An effect has an unknown type of nested effect");
}
