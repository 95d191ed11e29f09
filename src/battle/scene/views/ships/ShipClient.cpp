/*
 * Binds the view to a ship of the battle, loads its model and shows what happens to it.
 * OnUnitCreate resets what an earlier ship left and starts loading a frame later; OnCreateView
 * asks for the model and has the firing points filled in once it has come. Events of the battle
 * are partly handled at once in OnLogicEvent and partly queued in _waiting, to be shown through
 * OnEngineLogicEvent. Removal takes one of two ways, by _isDead: a ship whose death was shown
 * stays until its animation is over, and another is recycled at once.
 */
#include "battle/scene/views/ships/ShipClient.h"

#include "battle/driver/armies/BattlePartInfo.h"
#include "battle/module/IBattleModule.h"
#include "battle/scene/BattleUnitEvents.h"
#include "battle/scene/views/units/UnitEffects.h"
#include "battle/scene/views/weapons/MissileTarget.h"
#include "battle/units/ships/BaseShip.h"
#include "battle/units/stage/BuildingTarget.h"
#include "core/types/Format.h"
#include "engine/loop/Runtime.h"
#include "engine/motion/Animator.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/BattleSceneEvents.h"
#include "render/effects/EffectPlayer.h"
#include "services/animation/AnimatorState.h"
#include "services/audio/AudioPlayerSoundEngine.h"
#include "ships/scene/models/AvatarResourceManager.h"
#include "ships/scene/models/ShipView.h"

ENGINE_COMPONENT(ShipClient);

using GameLogic::LogicEventType;
using Utility::Animations::AnimatorState;

ShipClient::ShipClient() {
    using Queue = GameLogic::BlendValueQueue<Engine::Vector3>;
    using Sample = GameLogic::BlendValue<Engine::Vector3>;
    _smoothPositionQueue.queueMaxCount = 5;
    // Keeps running sums, so a weighted mean needs no walk through the queue: 10 with weight 1 and
    // 20 with weight 3 sum to 70 and 4, a mean of 17.5. Removal must take off exactly what was
    // added, or the sums drift.
    _smoothPositionQueue.onAddBlendVector = [](Queue& queue, const Sample& sample) {
        queue.blendVector.value += sample.value * sample.weight;
        queue.blendVector.weight += sample.weight;
    };
    _smoothPositionQueue.onRemoveBlendVector = [](Queue& queue, const Sample& sample) {
        queue.blendVector.value -= sample.value * sample.weight;
        queue.blendVector.weight -= sample.weight;
    };
}

GameLogic::BaseShip* ShipClient::baseShip() const {
    HOTFIX(baseShip);
    return Unit() ? Unit()->AsShip() : nullptr;
}

int ShipClient::ShipID() const {
    HOTFIX(ShipID);
    return baseShip() ? baseShip()->UnitInfo()->TableId : 0;
}

int ShipClient::Amount() const {
    HOTFIX(Amount);
    return baseShip() ? baseShip()->UnitInfo()->FleetSize : 0;
}

void ShipClient::CollectEffectPath(std::vector<std::string>& paths) {
    HOTFIX(CollectEffectPath, paths);
    if (shipAnimator)
        for (const AnimatorState* const state : shipAnimator->GetObject().GetAll<AnimatorState>())
            state->CollectEffectPath(paths);
    // Falls back on an EffectPlayer of this same object and keeps it in the field, so the fire and
    // the explosion use it too.
    if (!fireSpreedEffect) fireSpreedEffect = Get<EffectPlayer>();
    if (!fireSpreedEffect) return;
    for (const auto& effect : fireSpreedEffect->effectDatas) paths.push_back(effect->_path);
}

// The binding.

void ShipClient::OnUnitCreate() {
    HOTFIX(OnUnitCreate);
    FsmVisibleUnit::OnUnitCreate();
    const GameLogic::BaseShip* const ship = baseShip();
    if (!ship) throw std::invalid_argument("ShipClient shows ships only");
    _waiting.Clear();
    _leftFirePoint.Clear();
    _rightFirePoint.Clear();
    _burnEffect.Stop();
    StopEngineSound();
    _hasBar = _isDead = _isPlayUnderSeaDead = false;
    // Taken from the hit points at the binding: with 1000 and the default rate of 0.4, the ship
    // burns from 400 down.
    _fireSpreadHp = int(ship->UnitInfo()->NowHp * showDamageRate);
    if (shipAnimator) {
        shipAnimator->Restart();
        for (AnimatorState* const state : shipAnimator->GetObject().GetAll<AnimatorState>())
            if (state->id.Get() == "Die")
                state->SetExitCallback([this](AnimatorState&) {
                    // Leaving the state counts only once the death was shown; otherwise a living
                    // ship would be recycled.
                    if (_isDead) DoDestroy();
                });
    }
    SetTouchable(ship->UnitInfo()->IsAppear);
    SnapToShip();
    RegisterPlugin(Core::Format("Ship_{0:000}", ship->UnitInfo()->SerialIdx));
    updateUse().RegisterUpdate(*this);

    if (shipView) shipView->DestroyView();
    // Answers to earlier requests that are still on their way no longer match this number, so they
    // cannot dress the new ship in the old model.
    ++_modelRequest;
    StartTask(CreateViewLater());
}

void ShipClient::OnUnitDestroy(bool isDispose) {
    HOTFIX(OnUnitDestroy, isDispose);
    _waiting.RequestDestroy(isDispose);
}

void ShipClient::DoRealUnitDestroy(bool isDispose) {
    HOTFIX(DoRealUnitDestroy, isDispose);
    _burnEffect.Stop();
    if (!isDispose) StopEngineSound();
    if (_isDead) {  // it sinks, and is taken away at the end of that
        Unbind();
        // Without an animator there is no state "Die" whose end would call DoDestroy, so it is
        // called here.
        if (!shipAnimator) DoDestroy();
        return;
    }
    SendEvent(RemovePositionSyncEvent::Allocate(&GetObject()));
    RecycleSceneObject(0, 0);
}

void ShipClient::RecycleSceneObject(int interval, float dt) {
    HOTFIX(RecycleSceneObject, interval, dt);
    _waiting.Clear();
    _burnEffect.Stop();
    FsmVisibleUnit::RecycleSceneObject(interval, dt);
}

void ShipClient::OnDestroyFromBase() {
    HOTFIX(OnDestroyFromBase);
    _burnEffect.Stop();
    _deadEffect.Stop();
    FsmVisibleUnit::OnDestroyFromBase();
}

// The model.

Engine::Routine ShipClient::CreateViewLater() {
    HOTFIX_ROUTINE(CreateViewLater);
    // Remembered before the wait, since in the meantime the view may be unbound or given to
    // another ship, whose own routine then does the work.
    const int binding = Binding();
    co_await Engine::NextFrame();
    if (!baseShip() || binding != Binding()) co_return;
    OnCreateView();
    if (baseShip()->UnitInfo()->IsAppear) SendHPSyncEvent();
}

void ShipClient::OnCreateView() {
    HOTFIX(OnCreateView);
    auto* const models = AvatarResourceManager::Instance();
    const GameLogic::ShipInfo& info = *baseShip()->UnitInfo();
    if (!models || !shipView || !info.PartModule) return;
    // Set with the request, not with the answer, so an Update event in the meantime does not ask
    // for the same level again.
    _shipLevel = info.ShipLevel;
    AvatarConfig config(*info.PartModule);
    config.useHighPoly = false;
    // The model may come later than the next request. If request 3 is still loading when request 4
    // is made, the answer to 3 finds 4 in _modelRequest and is dropped.
    const auto show = [this, request = ++_modelRequest](const ModelTemplate& body, const ModelTemplates& staticParts,
                                                        const ModelTemplates& dynamicParts,
                                                        const ModelTemplate& otherObject) {
        if (!baseShip() || request != _modelRequest || !body) return;
        const auto guarded = [this](const auto& step) { GetRuntime().Guard("ShipClient", step); };
        guarded([&] {
            shipView->InitViewData(body, staticParts, dynamicParts, otherObject);
            shipView->CreateView(!baseShip()->BattleModule()->IsPVE());
            for (const Engine::SceneObject* const model : {&shipView->GetObject(), shipView->CloneView()})
                if (model) PaintForSide(*model);
        });
        guarded([this] { OnModelCreated(); });
        // Needs the slots of the new model, so it must follow CreateView.
        guarded([this] { GenerateFirePoint(); });
        // A ship that is not enabled yet keeps its model hidden; OnAppear shows it.
        if (!baseShip()->Enabled()) shipView->Hide();
        guarded([this] { OnCreateViewEnd(); });
    };
    models->GetAvatarData(info.UnitType, _shipLevel, {this, show}, &config);
}

void ShipClient::OnCreateViewEnd() {
    HOTFIX(OnCreateViewEnd);
    if (baseShip()->BattleModule()->IsPVE()) ShipView::KeepFinestDetail(GetObject());
}

// Shots.

/// The sides are those of the targets: port for whatever lies at a negative x.
void ShipClient::GenerateFirePoint() {
    HOTFIX(GenerateFirePoint);
    std::vector<Engine::Transform*> slots;
    shipView->FindSlotTransforms(ShipView::FirePointSlotKey, slots);
    _leftFirePoint.Clear();
    _rightFirePoint.Clear();
    // GetNextFireTransform puts the same question to the target, so both must keep the same sign
    // for each list.
    for (Engine::Transform* const slot : slots)
        (GetTransform().ToLocal(slot->Position()).x < 0 ? _rightFirePoint : _leftFirePoint).Add(*slot);
    if (slots.empty()) _leftFirePoint.Add(baseShip()->IsSubmarine() ? TubeOfSubmarine() : GetTransform());
    // These two lines leave neither list empty: slots on one side lend their first one to the
    // other, and a model without slots fires from the ship itself or from the tube of a submarine.
    if (_rightFirePoint.IsEmpty()) _rightFirePoint.Add(*_leftFirePoint.First());
    if (_leftFirePoint.IsEmpty()) _leftFirePoint.Add(*_rightFirePoint.First());
}

Engine::Transform& ShipClient::TubeOfSubmarine() {
    HOTFIX(TubeOfSubmarine);
    constexpr const char* name = "temp_Submarine_weapon_right";
    // Found again by name, so that a second model for this object does not add a second tube.
    if (Engine::Transform* const known = GetTransform().Find(name)) return *known;
    Engine::Transform& tube = Engine::SceneObject::Create(name, &GetObject()).GetTransform();
    tube.SetLocalPosition({-0.2f, 0, -0.1f});
    return tube;
}

Engine::Transform* ShipClient::GetNextFireTransform(const Engine::Vector3& target) {
    HOTFIX(GetNextFireTransform, target);
    Engine::Transform* const point = (GetTransform().ToLocal(target).x < 0 ? _rightFirePoint : _leftFirePoint).Next();
    // Until a model has come both lists are empty, and shots start from the ship itself.
    return point ? point : &GetTransform();
}

Engine::Vector3 ShipClient::GetNextHitPoint(const Engine::Vector3& attacker) {
    HOTFIX(GetNextHitPoint, attacker);
    return missileTarget->GetRandomAttackTargetInArea(0);
}

// What the ship tells.

void ShipClient::OnLogicEvent(LogicEventType evt, const GameLogic::LogicEventParameter& param) {
    HOTFIX(OnLogicEvent, evt, param);
    FsmVisibleUnit::OnLogicEvent(evt, param);
    GameLogic::ShipInfo& info = *baseShip()->UnitInfo();
    switch (evt) {
        case LogicEventType::Attack:
        case LogicEventType::BeAttacked:
            // OnEngineLogicEvent needs the unit of these two events, so one that comes without a
            // unit is not queued.
            if (auto* const* const other = std::get_if<GameLogic::BaseUnit*>(&param); other && *other)
                _waiting.Add(evt, *other);
            break;
        case LogicEventType::IsDead:
        case LogicEventType::Appear:
        case LogicEventType::Update:
            _waiting.Add(evt);
            break;
        case LogicEventType::TriggerEffect:
        case LogicEventType::EndEffect:
            UnitEffects::NoteEffectIds(info, evt, param);
            break;
        case LogicEventType::TriggerExtendEvent:
            if (const auto* const kind = std::get_if<GameLogic::BoxingInt>(&param);
                kind && kind->target == 0 && fireSpreedEffect)
                SendEvent(AddTacticsPointEffectEvnet::Alloc(GetTransform().Position()));
            break;
        case LogicEventType::BeAttackedIsCriticle:
            info.DisplayCriticle = true;
            break;
        default:
            break;
    }
}

void ShipClient::OnEngineLogicEvent(const WaitingLogicEvents::Entry& event) {
    HOTFIX(OnEngineLogicEvent, event);
    // Events are shown later than they are told, and by then the ship may be gone.
    if (!baseShip()) return;
    switch (event.type) {
        case LogicEventType::Attack:
            return ReportFinishingBlow(*event.unit);
        case LogicEventType::BeAttacked:
            return OnAttacked(*event.unit);
        case LogicEventType::IsDead:
            // Lets OnDead run once even if the death is told twice; the flag is set before the
            // call.
            if (!std::exchange(_isDead, true)) OnDead();
            return;
        case LogicEventType::Appear:
            return OnAppear();
        case LogicEventType::Update:
            // Other changes to the ship leave the model alone; a new level asks for another one.
            if (baseShip()->UnitInfo()->ShipLevel != _shipLevel) OnCreateView();
            return;
        case LogicEventType::ShipStateChanged:
            return OnShipStateChanged();
        default:
            return;
    }
}

/// The scene may show it in a close-up.
void ShipClient::ReportFinishingBlow(const GameLogic::BaseUnit& target) const {
    HOTFIX(ReportFinishingBlow, target);
    const auto* const building = GameLogic::As<const GameLogic::BuildingTarget>(&target);
    // A target that is neither a ship nor a building leaves the second pointer null and does not
    // count as finished.
    const bool isFinished =
        target.AsShip() ? target.AsShip()->IsHypotheticalDead() : building && building->PredictedHp() <= 0;
    if (isFinished) SendEvent(BattleUnitEvent::Allocate({UnitIndex(), {target.Index()}}));
}

void ShipClient::OnAttacked(const GameLogic::BaseUnit& attacker) {
    HOTFIX(OnAttacked, attacker);
    // Written anew with each hit, so the last one before the death picks the explosion: the one
    // under water if either side is a submarine.
    _isPlayUnderSeaDead = baseShip()->IsSubmarine() || (attacker.AsShip() && attacker.AsShip()->IsSubmarine());
    if (!_burnEffect.IsPlaying() && fireSpreedEffect && baseShip()->UnitInfo()->NowHp <= _fireSpreadHp)
        _burnEffect.Start(fireSpreedEffect->PlayEffectByIndex(0));
}

void ShipClient::OnDead() {
    HOTFIX(OnDead);
    static const Engine::NameId Dying = "dying";
    SendEvent(RemovePositionSyncEvent::Allocate(&GetObject()));
    SetTouchable(false);
    if (shipAnimator) shipAnimator->SetFlag(Dying, true);
    if (fireSpreedEffect)
        _deadEffect.Start(fireSpreedEffect->PlayEffectById(_isPlayUnderSeaDead ? UNDER_SEA_DEAD_EXPLOSION_USE_EFFECT_ID
                                                                               : SHIP_DEAD_EXPLOSION_USE_EFFECT_ID));
}

void ShipClient::DoDestroy() {
    HOTFIX(DoDestroy);
    constexpr float SecondsToFade = 1;
    // Reached at the end of "Die", or at once without an animator; the object stays for one more
    // second before it is recycled.
    Schedule(SecondsToFade, &ShipClient::RecycleSceneObject, true);
}

void ShipClient::OnAppear() {
    HOTFIX(OnAppear);
    SnapToShip();
    SetTouchable(true);
    SendHPSyncEvent();
    if (shipView) shipView->Show();
}

void ShipClient::SendHPSyncEvent() {
    HOTFIX(SendHPSyncEvent);
    // CreateViewLater and OnAppear can both ask for the bar, and the first one gets it. A dead
    // ship gets none, as OnDead has just removed it.
    if (_isDead || std::exchange(_hasBar, true)) return;
    GameLogic::ShipInfo& info = *baseShip()->UnitInfo();
    SendEvent(
        AddPositionSyncEvent::Allocate(GetObject(), info, int(info.UnitType), showHpHeight, showDamageRate, false));
}
