/*
 * Estimates the gate's hit points between records from a starting value, a rate and a sign.
 * InitData settles the running estimate, restarts the clock and then overwrites whatever the
 * record carries. The getters compute from those fields and the server time at each call.
 */
#include "defences/wall/GateBind.h"

#include "core/types/ToInteger.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/CityDefenceEvents.h"
#include "protocol/messages/WorldMap.h"
#include "services/time/WireDate.h"
#include "services/time/WireTime.h"

using Utility::Time::ServerNow;

int GateBind::Hp() const {
    HOTFIX(Hp);
    const auto now = ServerNow();
    if (state == EGateState::eFull || !now) return _hp;
    // With 1000 at the start, 0.5 a second and a burning gate, 10 seconds give 1000 - 5 = 995.
    return int(std::int64_t(_hp) + Core::Truncate(float(*now - _initTime) * _value * float(_operation)));
}

std::int64_t GateBind::remainTime() const {
    HOTFIX(remainTime);
    const auto now = ServerNow();
    return state == EGateState::eFull || !now ? 0 : _endTime - *now;
}

float GateBind::remainPercent() const {
    HOTFIX(remainPercent);
    if (state != EGateState::eRecovering && state != EGateState::eBurning) return 1;
    return maxHp == 0 ? 0 : float(Hp()) / float(maxHp);
}

void GateBind::InitData(const Wire::GateInfo& info, CommonUtility::EventSystem::EventSystem& eventSystem) {
    HOTFIX(InitData, info, eventSystem);
    // This must come before the lines below, because Hp() still needs the old start time, rate and
    // sign.
    _hp = Hp();  // for a record without them
    _initTime = ServerNow().value_or(0);
    if (info.switchTimeOffset.Specified()) _endTime = Utility::Time::WireTimeStart + info.switchTimeOffset;
    if (info.state.Specified()) {
        state = info.state.As<EGateState>();
        _operation = state == EGateState::eFull ? 0 : state == EGateState::eBurning ? -1 : 1;
    }
    if (info.maxHp.Specified()) maxHp = info.maxHp;
    if (info.hp.Specified()) _hp = info.hp;
    if (info.value.Specified()) _value = info.value;
    eventSystem.SendEvent(NotifyGateRefresh::Allocate());
}
