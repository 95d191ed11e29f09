/*
 * Keeps a table of dots by unit id and refreshes them on a timer. Init stores the main player's id
 * before it adds units, because that id decides the order and look of the dots. EnableMap
 * refreshes once at once and then starts the timer, which DisableMap stops. Each refresh moves the
 * camera frame, then steps the dots and drops those that have ended.
 */
#include "battle/scene/overlays/BaseBattleMap.h"

#include "battle/scene/BattleMapOffsets.h"
#include "battle/scene/overlays/BaseMapUnit.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/RectTransform.h"
#include "engine/view/Camera.h"
#include "render/post/RenderSystem.h"
#include "ui/switches/ColorSwitcher.h"

ENGINE_COMPONENT(BaseBattleMap);

void BaseBattleMap::Init(std::uint64_t mainPlayerID, GameLogic::CampType mainCampType, const Units& unitList) {
    HOTFIX(Init, mainPlayerID, mainCampType, unitList);
    _mainPlayerID = mainPlayerID;
    UpdateUnit(unitList);
    cameraView->SetAsLastSibling();
}

void BaseBattleMap::UpdateUnit(const Units& unitList) {
    HOTFIX(UpdateUnit, unitList);
    Units ofMainPlayer;
    for (const auto& unit : unitList) {
        if (!unit->UnitInfo())
            CommonUtility::Debug::LogErrorFormat("info null {0},{1}", unit->ProfilerTag(), unit->Index());
        else if (unit->UnitInfo()->PlayerId == _mainPlayerID)
            ofMainPlayer.push_back(unit);
        else
            AddDot(*unit);
    }
    // Made in a second pass, since later siblings are drawn over earlier ones.
    for (const auto& unit : ofMainPlayer) AddDot(*unit);
}

void BaseBattleMap::AddDot(GameLogic::IUnit& unit) {
    HOTFIX(AddDot, unit);
    const GameLogic::IUnitInfo& info = *unit.UnitInfo();
    BaseMapUnit& dot = CreateUnit(info.PlayerId == _mainPlayerID, info.CampType, info.UnitType);
    dot.Init(unit);
    _dotList.insert_or_assign(info.Id, Engine::Ref<BaseMapUnit>(dot));
}

BaseMapUnit& BaseBattleMap::CopyDot(const BaseMapUnit& original) const {
    HOTFIX(CopyDot, original);
    BaseMapUnit& dot = *original.GetObject().Clone(&*unitParent).Get<BaseMapUnit>();
    if (dot.campColor) dot.campColor->Colors = _campColors;
    return dot;
}

BaseMapUnit* BaseBattleMap::GetMapDot(int unitId) const {
    HOTFIX(GetMapDot, unitId);
    const auto found = _dotList.find(unitId);
    return found == _dotList.end() ? nullptr : found->second.Get();
}

void BaseBattleMap::EnableMap() {
    HOTFIX(EnableMap);
    // These skip the display of their death. Their entries stay in the table until DoMapUpdate
    // finds the references empty.
    for (const auto& [id, dot] : _dotList)
        if (dot && dot->IsDead()) dot->GetObject().Destroy();
    DoMapUpdate();
    // Stops a timer that still runs, so that a second call does not leave two. The key is -1 when
    // there is none.
    Unschedule(_updates);
    _updates = Schedule(updatePerSecond, [this] { DoMapUpdate(); });
}

void BaseBattleMap::DisableMap() {
    HOTFIX(DisableMap);
    Unschedule(std::exchange(_updates, -1));
}

void BaseBattleMap::DoMapUpdate() {
    HOTFIX(DoMapUpdate);
    const float ratio = ScaleRatio();
    if (const Engine::Camera* const camera = RenderSystem::GetTargetCamera()) {
        const Engine::Vector3 offset = BattleMapOffsets::Turned(BattleMapOffsets::SCameraOffset);
        const Engine::Vector3 seen = (camera->GetTransform().Position() - offset) * ratio;
        cameraView->SetAnchoredPosition({seen.x, seen.z});
        // The right vector, turned by a quarter in the ground plane, gives the heading whatever
        // the pitch. Right (1, 0, 0) gives up (0, 1, 0), no turn; right (0, 0, -1) gives up (1, 0,
        // 0), towards the map's right.
        const Engine::Vector3 right = camera->GetTransform().Right();
        cameraView->SetLocalRotation(
            Engine::Quaternion::LookRotation(Engine::Vector3::Forward(), {-right.z, right.x, 0}));
    }
    // The test for an empty reference comes first, so that only dots that still exist are stepped.
    for (const auto& [id, dot] : _dotList)
        if (!dot || dot->DoUpdateUnit(ratio)) _dotList.erase(int(id));
}

float BaseBattleMap::ScaleRatio() {
    HOTFIX(ScaleRatio);
    // Zero means not yet measured, so a background without width is measured again at the next
    // call.
    if (_scaleRatio == 0) _scaleRatio = MeasureScale();
    return _scaleRatio;
}

float BaseBattleMap::MeasureScale() const {
    HOTFIX(MeasureScale);
    // A width of 200 at scale 1 and a radius of 35 give 100 / 35, about 2.86, so a unit at x = 35
    // lands 100 from the centre.
    return background->Width() * background->LocalScale().x * 0.5f / float(battleRadius);
}

void BaseBattleMap::OnDestroyFromBase() {
    HOTFIX(OnDestroyFromBase);
    _dotList.clear();
}
