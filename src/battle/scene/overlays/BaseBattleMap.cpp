#include "battle/scene/overlays/BaseBattleMap.h"

#include "battle/scene/BattleMapOffsets.h"
#include "battle/scene/overlays/BaseMapUnit.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/RectTransform.h"
#include "engine/view/Cameras.h"

ENGINE_COMPONENT(BaseBattleMap);

void BaseBattleMap::Init(std::uint64_t mainPlayerID, const Units& unitList) {
    HOTFIX(Init, mainPlayerID, unitList);
    _mainPlayerID = mainPlayerID;
    UpdateUnit(unitList);
    cameraView->SetAsLastSibling();
}

void BaseBattleMap::UpdateUnit(const Units& unitList) {
    HOTFIX(UpdateUnit, unitList);
    for (const bool ofMainPlayer : {false, true})
        for (const auto& unit : unitList)
            if (unit->UnitInfo() && (unit->UnitInfo()->PlayerId == _mainPlayerID) == ofMainPlayer) AddDot(*unit);
}

void BaseBattleMap::AddDot(GameLogic::IUnit& unit) {
    HOTFIX(AddDot, unit);
    const GameLogic::IUnitInfo& info = *unit.UnitInfo();
    BaseMapUnit& dot = CreateUnit(info.PlayerId == _mainPlayerID, info.CampType, info.UnitType);
    dot.Init(unit);
    _dotList.emplace_back(dot);
}

BaseMapUnit& BaseBattleMap::CopyDot(const BaseMapUnit& original) const {
    HOTFIX(CopyDot, original);
    return *original.GetObject().Clone(&*unitParent).Get<BaseMapUnit>();
}

void BaseBattleMap::EnableMap() {
    HOTFIX(EnableMap);
    if (_updates >= 0) return;
    for (const auto& dot : _dotList)
        if (dot && dot->IsDead()) dot->GetObject().Destroy();
    DoMapUpdate();
    _updates = Schedule(updatePerSecond, [this] { DoMapUpdate(); });
}

void BaseBattleMap::DisableMap() {
    HOTFIX(DisableMap);
    Unschedule(std::exchange(_updates, -1));
}

void BaseBattleMap::DoMapUpdate() {
    HOTFIX(DoMapUpdate);
    const float ratio = ScaleRatio();
    if (const Engine::Camera* const camera = Engine::Service<Engine::Cameras>().Main()) {
        const Engine::Vector3 seen = (camera->GetTransform().Position() - BattleMapOffsets::SCameraOffset) * ratio;
        cameraView->SetAnchoredPosition({seen.x, seen.z});
    }
    std::erase_if(_dotList, [ratio](const auto& dot) { return !dot || dot->DoUpdateUnit(ratio); });
}

float BaseBattleMap::ScaleRatio() const {
    HOTFIX(ScaleRatio);
    return background->Width() * background->LocalScale().x * 0.5f / float(battleRadius);
}

void BaseBattleMap::OnDestroyFromBase() {
    HOTFIX(OnDestroyFromBase);
    _dotList.clear();
}
