/*
 * Steps a dot through its states, one step for each refresh of the map. An active dot follows its
 * unit; once the unit is dead, the dot swaps its image, waits, destroys its object and returns
 * true so that the map forgets it. Init must come first, since IsDead and RealPosition read the
 * unit without a check.
 */
#include "battle/scene/overlays/BaseMapUnit.h"

#include "battle/units/base/BaseUnit.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/RectTransform.h"
#include "services/time/TimeManager.h"
#include "ui/images/SpriteSwitcher.h"
#include "ui/switches/ColorSwitcher.h"

ENGINE_COMPONENT(BaseMapUnit);

void BaseMapUnit::Init(GameLogic::IUnit& unit) {
    HOTFIX(Init, unit);
    _unit = GameLogic::Handle<GameLogic::IUnit>(&unit);
    GetObject().SetActive(true);
}

bool BaseMapUnit::IsDead() const {
    HOTFIX(IsDead);
    return _unit->IsDead();
}

Engine::Vector3 BaseMapUnit::RealPosition() const {
    HOTFIX(RealPosition);
    return Engine::Vector3(_unit->unitPosition());
}

bool BaseMapUnit::DoUpdateUnit(float ratio) {
    HOTFIX(DoUpdateUnit, ratio);
    constexpr float SecondsOfDeath = 1;
    const float now = Utility::Time::TimeManager::Instance()->OperationTimeInForeground();
    switch (_state.Tick()) {
        case MapUnitLifeCycle::Active:
            IsDead() ? _state.Transit(MapUnitLifeCycle::Dead) : DoUnitUpdate(ratio);
            return false;
        case MapUnitLifeCycle::Dead:
            if (_state.Entering()) {
                _timeStamp = now;
                PlayBeDestroy();
            }
            // Time is looked at only on a refresh: with one every 0.3 seconds this first passes at
            // 1.2 seconds, and the dot goes one refresh later.
            if (now - _timeStamp > SecondsOfDeath) _state.Transit(MapUnitLifeCycle::Recycle);
            return false;
        case MapUnitLifeCycle::Recycle:
            GetObject().Destroy();
            return true;
    }
    return false;
}

void BaseMapUnit::DoUnitUpdate(float ratio) {
    HOTFIX(DoUnitUpdate, ratio);
    const Engine::Vector3 place = RealPosition();
    // The battle's z becomes the map's y; height is ignored.
    if (Engine::RectTransform* const rect = GetTransform().AsRect())
        rect->SetAnchoredPosition({place.x * ratio, place.z * ratio});
}

void BaseMapUnit::PlayBeDestroy() {
    HOTFIX(PlayBeDestroy);
    if (dotImage) dotImage->SetActive(false);
    if (deadImgae) deadImgae->SetActive(true);
}
