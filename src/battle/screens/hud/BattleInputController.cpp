/*
 * Sends the player's touches to the battle as input events and follows their results. The card
 * that is on decides whether a touch places a ship or uses a skill. Placing is finished in a
 * callback, OnShipPlaced, which lowers the count of fleets and records the ship. Each frame until
 * the battle ends, that count and the ships still alive give the survival rate and the stars.
 * Markers for tactics points fly to their counter independently of this.
 */
#include "battle/screens/hud/BattleInputController.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "app/CommonNames.h"
#include "battle/UserInputEvent.h"
#include "battle/screens/hud/BattleShipController.h"
#include "battle/screens/hud/BattleShipView.h"
#include "battle/screens/hud/BattleSkillController.h"
#include "battle/screens/hud/BattleSkillView.h"
#include "battle/units/base/UnitRoles.h"
#include "battle/units/settings/ShipInfo.h"
#include "battle/units/ships/BaseShip.h"
#include "core/types/Format.h"
#include "engine/device/Random.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Cameras.h"
#include "engine/view/Collider.h"
#include "events/catalogue/BattleSceneEvents.h"
#include "events/catalogue/StageEvents.h"
#include "services/audio/AudioPlayerSoundEngine.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/ships/SkillSettings.h"
#include "tables/world/StageSettings.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(BattleInputController);

using Engine::Vector3;
using GameLogic::UserInputType;

namespace {

/// As the record of the battle keeps it, so that the server puts it at the same place.
Vector3 Rounded(const Vector3& point) {
    // Four decimals: 1.23456 becomes 1.2346. The scaling is done in double, where a float times
    // 10000 loses less than in float.
    const auto round = [](float part) { return float(std::nearbyint(double(part) * 10000) / 10000); };
    return {round(point.x), round(point.y), round(point.z)};
}

}  // namespace

void BattleInputController::UpdateArmy(int stageId, const Wire::Army& army) {
    HOTFIX(UpdateArmy, stageId, army);
    _stage = TableManager::PVEStageSettings::Get(stageId);
    // For an unknown stage _stage is now null, which also keeps RefreshData from doing anything.
    if (!_stage) return;
    _shipController->Refresh(*_stage, army);
    _skillController->Refresh();
    _spawnCount = _stage->MaxFleetCount;
    RefreshSpawnCount();
    _maxFleetCount.Raise(std::to_string(_spawnCount));
}

void BattleInputController::OnEnabled() {
    HOTFIX(OnEnabled);
    _isBattleEnd = false;
    RegisterListener<OnBattleEndEvent>([this] { OnBattleEnd(); });
    RegisterListener(&BattleInputController::OnStageBattleClicked);
    RegisterListener(&BattleInputController::OnStageBattleUnitClicked);
    RegisterListener(&BattleInputController::OnAddTacticsPointEffect);
}

void BattleInputController::OnDisableFromBase() {
    HOTFIX(OnDisableFromBase);
    UnregisterAllEvent();
    _listShips.clear();
    // The markers are copies made by DoFlyPoint, so they are destroyed here; one that is already
    // gone is skipped.
    for (const FlyingPoint& point : _flyingPoints)
        if (point.marker) point.marker->GetObject().Destroy();
    _flyingPoints.clear();
}

void BattleInputController::OnFrame() {
    HOTFIX(OnFrame);
    if (!_isBattleEnd) RefreshData();
    MovePoints();
}

void BattleInputController::OnBattleEnd() {
    HOTFIX(OnBattleEnd);
    // Set to stop the refresh in OnFrame, so the one below is the last and its result stays on
    // show.
    _isBattleEnd = true;
    RefreshData();
}

// Touches.

void BattleInputController::OnStageBattleClicked(const ::OnStageBattleClicked& event) {
    HOTFIX(OnStageBattleClicked, event);
    Latch* const card = _latchGroup->GetCurrent();
    if (!card || !card->IsOn()) return;
    const Engine::RayHit& hit = event.hit;
    if (auto* const ship = dynamic_cast<BattleShipView*>(card)) {
        if (event.isInRegion)
            PlaceShip(*ship, hit.point);
        else
            _spawnHint->SetActive(true);
    } else if (auto* const skill = dynamic_cast<BattleSkillView*>(card)) {
        const auto* const unit = hit.collider ? hit.collider->Get<GameLogic::IVisibleUnit>() : nullptr;
        // The height of the hit is dropped: a skill aimed at the battlefield gets a point at
        // height 0.
        UseSkill(*skill, {hit.point.x, 0, hit.point.z}, unit);
    }
}

void BattleInputController::OnStageBattleUnitClicked(const ::OnStageBattleUnitClicked& event) {
    HOTFIX(OnStageBattleUnitClicked, event);
    auto* const card = dynamic_cast<BattleSkillView*>(_latchGroup->GetCurrent());
    const GameLogic::IUnit* const unit = event.ClickedUnit ? event.ClickedUnit->Unit() : nullptr;
    if (card && card->IsOn() && unit) UseSkill(*card, Vector3(unit->unitPosition()), event.ClickedUnit);
}

void BattleInputController::UseSkill(BattleSkillView& card, Vector3 point, const GameLogic::IVisibleUnit* visibleUnit) {
    HOTFIX(UseSkill, card, point, visibleUnit);
    // A tap on a unit is told twice, as one on the unit and as one on the battlefield.
    const std::uint64_t frame = GetRuntime().Time().frame;
    if (!card.CanSelect() || _lastSkillFrame == frame) return;
    const TableManager::SkillSetting& skill = *card.skillSetting();
    GameLogic::ITargetableUnit* target = nullptr;
    // Only a skill of this target type can carry a unit, and only a visible one of the defenders.
    // Otherwise the order goes out with the point alone.
    if (visibleUnit && GameLogic::SkillTargetType(skill.Target) == GameLogic::SkillTargetType::TerrainOrEnemyTarget) {
        GameLogic::IUnit* const unit = visibleUnit->Unit();
        if (!unit || unit->IsDestroyed() || !unit->UnitInfo()) return;
        auto* const targetable = GameLogic::As<GameLogic::ITargetableUnit>(unit);
        if (targetable && targetable->IsSeen() && unit->UnitInfo()->CampType == GameLogic::CampType::Defender)
            target = targetable;
    }
    // Marked only once the order is certain, so a call that gave up above leaves the frame open
    // for the second report of the tap.
    _lastSkillFrame = frame;
    // The card is used from the order's callback, not at the tap itself.
    const Engine::Callback<void(GameLogic::IUnit*)> use(&card, [&card](GameLogic::IUnit*) { card.Use(); });
    SendEvent(UserInputEvent::Allocate(UserInputType::UseSkill, skill.SkillID, target, Rounded(point), use), true);
}

void BattleInputController::PlaceShip(BattleShipView& card, Vector3 point) {
    HOTFIX(PlaceShip, card, point);
    constexpr double Pause = 0.33;
    constexpr float Room = 1.5f;
    constexpr int MostTries = 20;
    const double now = GetRuntime().Time().fixedNow;
    if (_lastSpawnTime > now) return;
    // A touch that gets this far starts a new pause even if no ship can be placed. After one at
    // 10.0, those before 10.33 are ignored.
    _lastSpawnTime = now + Pause;
    if (_spawnCount < 1) return;

    // Where a ship of the player lies already, the next free place on a ring through the point is taken.
    float turn = Engine::Service<Engine::Random>().Between(-1.0f, 1.0f);
    // The turn is in half circles, so 0.1 is 18 degrees and 20 steps make a full circle. Each step
    // goes 1.5 on from the last point, which gives a ring about 9.6 across that starts in a random
    // direction. If all 20 points are taken, no order is sent.
    for (int i = 0; i < MostTries; ++i, turn += 0.1f) {
        if (!IsOverlapOtherShip(point, Room)) {
            // The card is held by a Ref because it may be gone when the answer comes; OnShipPlaced
            // accepts null for it.
            const Engine::Callback<void(GameLogic::IUnit*)> onPlaced(
                this, [this, card = Engine::Ref(card)](GameLogic::IUnit* unit) { OnShipPlaced(card, unit); });
            SendEvent(UserInputEvent::Allocate(UserInputType::CreateUnit, card.ShipIndex(), nullptr, Rounded(point),
                                               onPlaced),
                      true);
            _audioPlayer->PlayAudioSingle();
            return;
        }
        point.x += std::sin(turn * std::numbers::pi_v<float>) * Room;
        point.z += std::cos(turn * std::numbers::pi_v<float>) * Room;
    }
}

bool BattleInputController::IsOverlapOtherShip(const Vector3& point, float radius) const {
    HOTFIX(IsOverlapOtherShip, point, radius);
    // Destroyed ships leave their place free, and a ship at exactly the radius does not overlap.
    return std::ranges::any_of(_listShips, [&](const auto& ship) {
        return !ship->IsDestroyed() && Length(Vector3(ship->unitPosition()) - point) < radius;
    });
}

void BattleInputController::OnShipPlaced(BattleShipView* card, GameLogic::IUnit* unit) {
    HOTFIX(OnShipPlaced, card, unit);
    // The count falls here, when the battle reports the unit, and not when the order is sent.
    --_spawnCount;
    RefreshSpawnCount();
    if (auto* const ship = GameLogic::As<GameLogic::BaseShip>(unit)) {
        _listShips.emplace_back(ship);
        if (card)
            card->EnterBattleState(GameLogic::Handle<GameLogic::ShipInfo>(ship->GetUnitInfo<GameLogic::ShipInfo>()));
    }
    // After the last fleet no card stays chosen, and the ship cards can place nothing more.
    if (_spawnCount >= 1) return;
    _latchGroup->CloseAll();
    _shipController->SetCanSpawn(false);
    SendEvent(OnLastFleetSent::Allocate());
}

// What the player sees of it.

void BattleInputController::RefreshSpawnCount() {
    HOTFIX(RefreshSpawnCount);
    const bool isUntouched = _spawnCount == _stage->MaxFleetCount;
    const char* const color = _spawnCount == 0 ? "E3D093FF" : isUntouched ? "FFFFFFC8" : "7EEC91FF";
    _fleetCount.Raise(Core::Format("<color=#{0}>{1}</color>", color, _spawnCount));
    _spawnHint->SetActive(isUntouched);
}

void BattleInputController::RefreshData() {
    HOTFIX(RefreshData);
    if (!_stage) return;
    const auto afloat = std::ranges::count_if(_listShips, [](const auto& ship) { return !ship->IsDead(); });
    // Fleets not yet sent count as surviving. With 5 allowed, 3 placed and 1 of them dead, 2 + 2 =
    // 4 are left.
    const int left = _spawnCount + int(afloat);
    const int rate = _stage->SurvivalRate(left);
    UpdateStarNum(_stage->Stars(left));
    // The text is set only on a change. The rate starts at -1, so a first rate of 0 is shown too.
    if (std::exchange(_survivalRate, rate) != rate) _survivalRateStr->SetStringKey("UI_Stage_SurvivalRate", {rate});
}

void BattleInputController::UpdateStarNum(int count) {
    HOTFIX(UpdateStarNum, count);
    // The count starts at 0, so a first count of 0 leaves the star objects as they are.
    if (std::exchange(_starNum, count) == count) return;
    for (std::size_t i = 0; i < starObjects.Size(); ++i) starObjects[i]->SetActive(int(i) < count);
}

void BattleInputController::OnAddTacticsPointEffect(const AddTacticsPointEffectEvnet& event) {
    HOTFIX(OnAddTacticsPointEffect, event);
    if (_skillController->HasTactics()) DoFlyPoint(event.Position);
}

void BattleInputController::DoFlyPoint(const Vector3& from) {
    HOTFIX(DoFlyPoint, from);
    const Engine::Camera* const camera = Engine::Service<Engine::Cameras>().Main();
    if (!camera) return;
    // The battlefield and the counter are seen by different cameras, so the point passes through
    // screen coordinates. It then takes the counter's depth, so that the flight stays in one
    // plane.
    const Vector3 onScreen = camera->WorldToScreenPoint(from);
    Vector3 start = UIManager::Instance()->UICamera()->ScreenToWorldPoint({onScreen.x, onScreen.y, 0});
    start.z = _targetTrans->Position().z;
    Engine::Transform& marker = _pointTrans->GetObject().Clone(&GetObject()).GetTransform();
    marker.GetObject().SetActive(true);
    marker.SetPosition(start);
    _flyingPoints.push_back({marker, _pointInitSpeed});
}

void BattleInputController::MovePoints() {
    HOTFIX(MovePoints);
    constexpr float Near = 0.01f;
    const Vector3 end = _targetTrans->Position();
    std::erase_if(_flyingPoints, [&](FlyingPoint& point) {
        if (!point.marker) return true;
        const Vector3 way = end - point.marker->Position();
        // Compares the squared distance, so a marker has arrived within 0.1 of the counter.
        if (Dot(way, way) > Near) {
            // The factor is a share of the way that remains. With the default 0.02 for both
            // settings, a way of 10 shrinks by 0.2, then by 4% of 9.8, and so on. The cap at 1
            // prevents overshooting, and the 50th step reaches the counter at the latest.
            point.marker->SetPosition(point.marker->Position() + way * std::min(point.factor, 1.0f));
            point.factor += _pointAccelerate;
            return false;
        }
        point.marker->GetObject().Destroy();
        // Switched off first, so that an arrival while the effect still shows starts it again.
        _effectGo->SetActive(false);
        _effectGo->SetActive(true);
        return true;
    });
}
