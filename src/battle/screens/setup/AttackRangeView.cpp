/*
 * Works out a search and a detection radius for the tapped unit and shows each as a flat ring that
 * follows the unit. SetVisibleUnit reads the ranges from the unit's AI, scales the rings and
 * places them, and OnFrame moves them until the unit is destroyed. Disabling the view forgets the
 * unit and hides the rings, which are kept for the next tap.
 */
#include "battle/screens/setup/AttackRangeView.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "battle/ai/BaseShipAI.h"
#include "battle/ai/BattleBuildingAI.h"
#include "battle/units/ships/BaseShip.h"
#include "battle/units/stage/AttackableBuilding.h"
#include "core/log/Debug.h"
#include "core/types/TypeName.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/view/Layers.h"
#include "ships/FullShipViewInfo.h"
#include "tables/constants/BattleParameterSettingRemap.h"
#include "tables/constants/BattleParameterSettings.h"
#include "tables/world/StageSettings.h"

ENGINE_COMPONENT(AttackRangeView);

void AttackRangeView::SetVisibleUnit(const IVisibleUnitViewRoot& root, GameLogic::IVisibleUnit& visibleUnit) {
    HOTFIX(SetVisibleUnit, root, visibleUnit);
    GameLogic::IUnit* const unit = visibleUnit.Unit();
    // A second tap on the unit already shown changes nothing. OnDisabled clears the target, so the
    // same unit can be shown again after the view was closed.
    if (!unit || unit == _targetUnit.Get()) return;
    const std::optional<Ranges> ranges = GetRanges(root, *unit);
    GetObject().SetActive(ranges.has_value());
    if (!ranges) return;
    _targetUnit = GameLogic::Handle<GameLogic::IUnit>(unit);
    ShowRing(searchRangeTrans, searchRing, ranges->search);
    ShowRing(detectRangeTrans, detectRing, ranges->detect);
    Place();
}

std::optional<AttackRangeView::Ranges> AttackRangeView::GetRanges(const IVisibleUnitViewRoot& root,
                                                                  const GameLogic::IUnit& unit) {
    HOTFIX_STATIC(AttackRangeView, GetRanges, root, unit);
    const bool hasSubmarines = root.StageSetting() && root.StageSetting()->AllowsShipType(EShipType::ESubmarine);
    // The submarine's values are looked up only when the stage allows submarines. Otherwise the
    // detection range below becomes 0 and has no ring.
    const float stealth =
        hasSubmarines ? root.GetShipViewInfo(EShipType::ESubmarine).GetFullAbility(EAbilityType::eAntidetect) : 0;
    const auto ranges = [&](float search, float detect, float stealthRate) {
        // Stealth shortens the detection range but never below 0. With a range of 50 and a rate of
        // 0.5, a stealth of 40 leaves 50 - 20 = 30, while 120 would give -10 and so leaves 0.
        return Ranges{search, hasSubmarines ? std::max(detect - stealth * stealthRate, 0.0f) : 0};
    };
    if (const auto* const ship = unit.AsShip(); ship && ship->shipAI())
        return ranges(ship->shipAI()->SearchRange(), ship->shipAI()->Detect(),
                      TableManager::BattleParameterSettings::SingleSetting().PVEFormulaAntidetectRate);
    if (const auto* const fsm = unit.AsFsm())
        if (const auto* const tower = GameLogic::As<GameLogic::AI::BattleBuildingAI>(fsm->FSMModule()))
            return ranges(tower->SearchRange(), tower->Detect(), 1);
    // A mere target without a matching AI is expected here and is not logged.
    if (!unit.AsTarget()) Debug::LogError(Core::Format("{0} is not implement", Core::SimpleName(typeid(unit))));
    return {};
}

void AttackRangeView::ShowRing(Ring& ring, const std::shared_ptr<Engine::Template>& look, float range) {
    HOTFIX(ShowRing, ring, look, range);
    // Each ring is made once, at its first use, and afterwards only rescaled. Without a template
    // there is no ring.
    if (!ring && look) {
        ring = &look->Instantiate();
        ring->SetLayerOfTree(Engine::Service<Engine::Layers>().Number("Sky"));  // which the water does not mirror
    }
    if (!ring) return;
    ring->SetActive(range > 0);
    // The template has a radius of 1, so the scale is the range itself.
    ring->GetTransform().SetLocalScale({range, 1, range});
}

void AttackRangeView::OnFrame() {
    HOTFIX(OnFrame);
    if (_targetUnit && !_targetUnit->IsDestroyed())
        Place();
    else
        GetObject().SetActive(false);
}

void AttackRangeView::Place() {
    HOTFIX(Place);
    constexpr float Height = 0.2f;
    const auto& position = _targetUnit->unitPosition();
    // The unit's own height is ignored, so both rings stay level.
    for (const Ring& ring : {searchRangeTrans, detectRangeTrans})
        if (ring) ring->GetTransform().SetPosition({float(position.x()), Height, float(position.z())});
}

void AttackRangeView::OnDisabled() {
    HOTFIX(OnDisabled);
    _targetUnit = nullptr;
    // The rings were made without a parent, so they have to be hidden one by one.
    for (const Ring& ring : {searchRangeTrans, detectRangeTrans})
        if (ring) ring->SetActive(false);
}
