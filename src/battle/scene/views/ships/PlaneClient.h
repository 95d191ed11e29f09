#pragma once

#include <string>
#include <vector>

#include "battle/scene/views/units/BaseVisibleUnit.h"
#include "battle/scene/views/units/IFirePoint.h"
#include "battle/scene/views/units/WaitingLogicEvents.h"
#include "battle/units/kinds/Airplane.h"
#include "engine/template/Field.h"
#include "services/time/ITimeGroup.h"
#include "ships/scene/models/IAvatarView.h"

class EffectPlayer;
namespace Utility::Audio {
class AudioPlayerSoundEngine;
}

/// The view of a carrier's plane. The battle only times a sortie; the view flies it, from the deck up, in an arc to
/// above the target and back. A parked plane is out of sight.
class PlaneClient : public BaseVisibleUnit, public IAvatarView, public IFirePoint {
public:
    /// First the sound of the engine.
    Engine::Field<Utility::Audio::AudioPlayerSoundEngine> audioPlayer{this, "audioPlayer", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::Transform> placeRoot{this, "placeRoot"};  ///< of the model
    /// "Destroy" must not move with the plane, which goes.
    Engine::Field<EffectPlayer> effectPlayer{this, "effectPlayer", Engine::Unset::StaysEmpty};

    /// Its carrier's model has come, and holds this model of the plane.
    void InitView(const Engine::SceneObject& source);
    /// Appends the effects that it may play, for preloading.
    void CollectEffectPath(std::vector<std::string>& paths) const;

    void RedirectToOtherTransform(Engine::Transform* newTarget) override;
    void ResetToOrigin() override;
    Engine::Transform* GetNextFireTransform(const Engine::Vector3& target) override;

    void OnUnitCreate() override;
    void OnUnitDestroy(bool isDispose) override;
    void OnUpdate(float dt) override;
    void OnLogicEvent(GameLogic::LogicEventType evt, const GameLogic::LogicEventParameter& param) override;
    void RecycleSceneObject(int interval, float dt) override;

protected:
    void OnDestroyFromBase() override;

private:
    using PlaneCommand = GameLogic::Airplane::PlaneCommand;

    /// Null while the view has no plane.
    GameLogic::Airplane* Plane() const;
    void DoRealUnitDestroy(bool isDispose);
    void OnCommand();

    // The sortie.
    void TakeOff();
    void Fly(float dt);
    void BeginApproach();
    void BeginComeback();
    void BeginLanding();
    void Park();
    void AimAtTarget();
    /// From 0 to 1, straight on or in an arc around a centre beside the way.
    void MoveStraight(float progress);
    void MoveInArc(float progress, float lookAhead);
    Engine::Vector3 ApronPoint() const;
    void TurnLikeCarrier();
    void SetApronState(bool isOpen) const;
    void SoundEngine(bool isOn);

    WaitingLogicEvents _waiting;
    Utility::Time::ITimeGroup::Ptr _timeGroup;  ///< of the battle
    PlaneCommand _nowCommand = PlaneCommand::None;
    float _elapseTime = 0;  ///< seconds of the battle since the take-off
    float _height = 0;      ///< above the deck
    Engine::Vector3 _fromPosition, _toPosition, _slerpCenter;
    int flySoundIdKey = -1;
    Engine::Ref<Engine::Transform> _cloneView, _firePointTransform;
};
