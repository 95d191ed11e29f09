/*
 * Shows a tactic with its current price and cool-down. Use notes the battle's elapsed time as the
 * start and raises the price; OnElapsedTime then reports the remaining share until the cool-down
 * is over. SetStartTime without a time is the one way a cool-down ends, whether it ran out, the
 * card was filled anew or it was unregistered.
 */
#include "battle/screens/hud/BattleSkillView.h"

#include "app/CommonNames.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "events/properties/PropertyKey.h"
#include "render/effects/EffectManager.h"
#include "tables/ships/SkillSettings.h"
#include "tables/world/EffectResourcesSettings.h"
#include "ui/text/UITextHandler.h"

ENGINE_COMPONENT(BattleSkillView);

void BattleSkillView::InitView(int tacticsType, const TableManager::SkillSetting& skill) {
    HOTFIX(InitView, tacticsType, skill);
    _picture.Load(skill.GetIconPath().value_or(""), *_icon);
    _onName.Raise(skill.Name);
    SetPluginName(Core::Format("Skill_{0}", tacticsType));
    _skill = &skill;
    // Needs _skill to be set already, because it prints the price that GetCost derives from it.
    SetUseTime(0);
    SetStartTime({});
    ShowAffordable(true);
    const auto* const effect = TableManager::EffectResourcesSettings::Get(skill.CastResource);
    if (effect && skill.CastResource != 0)
        Utility::Effect::EffectManager::Instance()->PreloadEffectWithCallback(effect->Path);
}

bool BattleSkillView::CanSelect() const {
    HOTFIX(CanSelect);
    return !_startTime;
}

int BattleSkillView::GetCost() const {
    HOTFIX(GetCost);
    // With a Cost of 3 and an AddCost of 2, successive uses cost 3, 5 and 7.
    return _skill ? _skill->Cost + _skill->AddCost * _usedTime : 0;
}

void BattleSkillView::Use() {
    HOTFIX(Use);
    // The subscription must exist before the next step, which reads the current battle time from
    // it. One that is still running is used again.
    if (!_listener)
        _listener = PropertyManager::Instance().Subscribe<float>(PropertyKey::BattleElapsedTime,
                                                                 &BattleSkillView::OnElapsedTime, this);
    SetStartTime(_listener->Value());
    SetUseTime(_usedTime + 1);
}

void BattleSkillView::SetUseTime(int count) {
    HOTFIX(SetUseTime, count);
    _usedTime = count;
    _costValue->SetText(std::to_string(GetCost()));
}

void BattleSkillView::SetStartTime(std::optional<float> time) {
    HOTFIX(SetStartTime, time);
    _startTime = time;
    if (time) return;
    _onCooldown.Raise(0);
    // When a cool-down runs out, this is reached from the listener's own callback, OnElapsedTime.
    if (_listener) _listener->Unsubscribe();
    _listener = nullptr;
    _onCooldownCompleted.Raise();
}

void BattleSkillView::ShowAffordable(bool isEnough) {
    HOTFIX(ShowAffordable, isEnough);
    _icon->SetColor(isEnough ? ICON_COLOR_ENOUGH : ICON_COLOR_NOT_ENOUGH);
    _costValue->SetColor(isEnough ? COST_COLOR_ENOUGH : COST_COLOR_NOT_ENOUGH);
}

void BattleSkillView::OnTacticsPoint(int previous, int next) {
    HOTFIX(OnTacticsPoint, previous, next);
    ShowAffordable(next >= GetCost());
}

void BattleSkillView::OnElapsedTime(float previous, float next) {
    HOTFIX(OnElapsedTime, previous, next);
    if (!_startTime) return;
    const float elapsed = next - *_startTime;
    const auto coolDown = float(_skill->CoolDown);
    // With a cool-down of 20 seconds, 5 seconds elapsed raise 0.75. A cool-down of 0 ends here as
    // soon as the elapsed time is 0 or more, before the division.
    if (elapsed >= coolDown)
        SetStartTime({});
    else
        _onCooldown.Raise(1 - elapsed / coolDown);
}

void BattleSkillView::OnRegistered() {
    HOTFIX(OnRegistered);
    // Registering again while the listener exists does not subscribe a second time.
    if (!_listenerTacticsPoint)
        _listenerTacticsPoint = PropertyManager::Instance().Subscribe<int>(PropertyKey::TacticsPoint,
                                                                           &BattleSkillView::OnTacticsPoint, this);
}

void BattleSkillView::OnUnregistered() {
    HOTFIX(OnUnregistered);
    SetStartTime({});
    if (_listenerTacticsPoint) _listenerTacticsPoint->Unsubscribe();
    _listenerTacticsPoint = nullptr;
}

void BattleSkillView::OnDestroyFromBase() {
    HOTFIX(OnDestroyFromBase);
    // The name set by InitView lasts until the card is destroyed; OnUnregistered leaves it in
    // place.
    SetPluginName({});
}
