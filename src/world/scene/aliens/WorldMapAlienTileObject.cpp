/*
 * Shows the alien of a map tile with its model, the ships that fight it and a label with its name,
 * level, time and health. UpdateInfo takes the tile's data, waits for the mesh and then sets up
 * monster, battle and label in that order, since the later ones are placed by the monster. OnFrame
 * keeps the label up to date and takes the alien off the map when its time is over. Clear resets
 * everything for the next use.
 */
#include "world/scene/aliens/WorldMapAlienTileObject.h"

#include <algorithm>
#include <utility>

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "core/types/ToInteger.h"
#include "engine/device/Random.h"
#include "engine/loop/Runtime.h"
#include "engine/object/Transform.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Slider.h"
#include "events/catalogue/WorldMapEvents.h"
#include "protocol/messages/Records.h"
#include "protocol/messages/WorldMap.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/base/ResourcePathSettings.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/world/AliensSettings.h"
#include "ui/numbers/AmountText.h"
#include "ui/time/TimeText.h"
#include "world/map/MapInfo.h"
#include "world/scene/aliens/MonsterControl.h"
#include "world/scene/entry/WorldSceneEntry.h"
#include "world/scene/entry/WorldSceneSharedResourceManager.h"
#include "world/scene/marches/WorldMapShipFactory.h"
#include "world/scene/marches/WorldMapShipModel.h"
#include "world/scene/tiles/WorldMapObject.h"

ENGINE_COMPONENT(WorldMapAlienTileObject);

using Engine::Vector3;

namespace {

WorldMapShipBattleGroup::Models ShipsOf(const Wire::Army& army) {
    WorldMapShipBattleGroup::Models ships;
    for (const auto& fleet : army.fleets) {
        CombatFleetBind bind;
        bind.shipId = fleet->shipId;
        bind.fleetSize = fleet->originalFleetSize;
        const auto ship = std::make_shared<WorldMapShipModel>();
        ship->campType = GameLogic::CampType::Attacker;
        ship->ShipType = EShipType(bind.shipType());
        ship->combatFleet.push_back(std::move(bind));
        ships.push_back(ship);
        // Counted after the push, so the numbers start at 1.
        ship->serialIdx = int(ships.size());
    }
    return ships;
}

}  // namespace

bool WorldMapAlienTileObject::IsKindOf(const TileInfo& tile) const {
    HOTFIX(IsKindOf, tile);
    return tile.HasAlien();
}

bool WorldMapAlienTileObject::IsDead() const {
    HOTFIX(IsDead);
    return _alienInfo.State == EAlienState::eALIEN_DEAD;
}

Engine::Routine WorldMapAlienTileObject::UpdateInfo(const TileInfo& tile) {
    HOTFIX_ROUTINE(UpdateInfo, tile);
    // Stays set until the last line, so an update that is still loading or has ended early counts
    // as unfinished.
    IsDirty = true;
    _alienInfo = tile.AlienTileInfo();
    if (_alienInfo.RestTime() <= 0) {
        RemoveFromMap();
        co_return;
    }
    const auto* const model = _alienInfo.Setting ? _alienInfo.Setting->ResourcesSetting() : nullptr;
    if (!model) {
        Debug::LogErrorFormat("An alien of the world map has no model: {0}", _alienInfo.AlienId);
        co_return;
    }
    Engine::Routine loading = worldMapObject->PreLoadMesh(model->Path);
    co_await std::move(loading);
    worldMapObject->CreateMainMesh(model->Path);
    if (worldMapObject->CurrentObject()) ShowMonster();
    // Out of sight no label is made; DoBecameVisible makes it later from the same data.
    if (worldMapObject->IsVisible()) UpdateShortCutUi();
    IsDirty = false;
}

void WorldMapAlienTileObject::RemoveFromMap() {
    HOTFIX(RemoveFromMap);
    // The data is emptied before the map is told, with only the id kept. OnFrame then sees id 0
    // and does not report the end a second time.
    const std::uint64_t id = std::exchange(_alienInfo, {}).AreaObjId;
    const WorldSceneEntry* const scene = worldMapObject->worldSceneEntry;
    if (scene && scene->worldMapInfo) scene->worldMapInfo->ClearAreaObjId(id, true, TileInfo::ClearType::Normal);
}

void WorldMapAlienTileObject::Clear() {
    HOTFIX(Clear);
    ClearShortCutUi();
    ReleaseShips();
    // Makes ShowMonster treat whatever model comes next as a new one and start it anew, even if it
    // is the same object.
    _monster = nullptr;
    _alienInfo = {};
    // Without a start value the next alien's health is shown at once instead of running on from
    // this one's.
    _startHp.reset();
    _currentHp = _targetHp = 0;
    IsDirty = false;
}

void WorldMapAlienTileObject::OnDestroyFromBase() {
    HOTFIX(OnDestroyFromBase);
    _alienShorCutUi.Destroy();
}

void WorldMapAlienTileObject::DoBecameVisible() {
    HOTFIX(DoBecameVisible);
    UpdateShortCutUi();
}

void WorldMapAlienTileObject::DoBecameInvisible() {
    HOTFIX(DoBecameInvisible);
    ClearShortCutUi();
}

void WorldMapAlienTileObject::OnClick() {
    HOTFIX(OnClick);
    ShowTapWindow(UIName::AliensProfileUI);
}

void WorldMapAlienTileObject::OnFrame() {
    HOTFIX(OnFrame);
    if (_alienShorCutUi) _alienShorCutUi->timeText->SetSeconds(_alienInfo.RestTime());
    UpdateUiPosition();
    // Only runs while the label is active. The value is worked out from the remaining time, so
    // after a pause it catches up in one frame.
    if (_startHp && _alienShorCutUi.IsActive()) AnimateHp();
    if (_alienInfo.AreaObjId == 0 || _alienInfo.AlienId == 0 || _alienInfo.TimeToEnd() >= 0) return;
    // Must come before RemoveFromMap, which empties the data that the event carries.
    SendEvent(WorldMapAlientTimeUpEvent::Allocate(_alienInfo));
    RemoveFromMap();
}

// The alien and the ships around it.

void WorldMapAlienTileObject::ShowMonster() {
    HOTFIX(ShowMonster);
    auto* const monster = worldMapObject->CurrentObject()->GetInChildren<MonsterControl>(Engine::Inactive::Include);
    // A model that was shown before goes on with what it is doing. Only another one is reset, and
    // Init has to follow before ShowBattle, because Play ignores a model that is still marked as
    // dying.
    if (monster && monster != _monster) monster->StartAnew();
    _monster = monster;
    if (_monster) _monster->Init(_alienInfo.State);
    ShowBattle();
}

void WorldMapAlienTileObject::ShowBattle() {
    HOTFIX(ShowBattle);
    constexpr int AttackTypes = 3, AttackSeconds = 8;
    const Wire::Army* const army = _alienInfo.Units ? _alienInfo.Units->army.get() : nullptr;
    // An idle alien, or one without attacking fleets, gives back the ships of an earlier fight.
    if (_alienInfo.State == EAlienState::eALIEN_IDLE || !army || army->fleets.empty()) return ReleaseShips();

    // The group is kept from one update to the next and only fetched again if it has been
    // destroyed meanwhile. Without a factory the alien fights with no ships around it.
    if (!_ships || _ships->isDestroy()) {
        const auto* const shared = WorldSceneSharedResourceManager::Instance();
        _ships = shared && shared->shipFactory ? shared->shipFactory->GetBattleGroup() : nullptr;
    }
    if (_ships) {
        Engine::Transform& place = _ships->GetTransform();
        place.SetParent(&GetTransform(), Engine::Keep::LocalPlacement);
        // The monster may have swum away from the middle of the tile, so the ships gather around
        // its present place, at height 0.
        const Vector3 monster = _monster ? GetTransform().ToLocal(_monster->GetMonsterWorldPosition()) : Vector3();
        place.SetLocalPosition({monster.x, 0, monster.z});
        place.SetLocalRotation({});
        place.SetLocalScale(Vector3::One());
        _ships->InitControl(ShipsOf(*army), nullptr);
    }
    // Joins a fight that is already running: with 5 of the 8 seconds left, the attack starts 3
    // seconds in. Idle was ruled out above, so each state other than battle makes this the final
    // hit.
    if (_monster)
        _monster->Play(Engine::Service<Engine::Random>().Between(1, AttackTypes + 1),
                       float(AttackSeconds - _alienInfo.RemainDisplayTime()),
                       _alienInfo.State != EAlienState::eALIEN_BATTLE);
}

void WorldMapAlienTileObject::ReleaseShips() {
    HOTFIX(ReleaseShips);
    // A destroyed group must not be released any more; the pointer is dropped in both cases.
    if (_ships && !_ships->isDestroy()) _ships->DoRelease();
    _ships = nullptr;
}

// The label.

void WorldMapAlienTileObject::CreateShortCutUi() {
    HOTFIX(CreateShortCutUi);
    // A dead alien gets no new label, but one that exists stays until its health has run down.
    if (!IsDead()) _alienShorCutUi.Create(UiController(), *worldMapObject->InfoPos());
}

void WorldMapAlienTileObject::UpdateShortCutUi() {
    HOTFIX(UpdateShortCutUi);
    // While a dead one still shows some health, the label stays so that the bar can run to 0.
    if (IsDead() && _currentHp == 0) return HideShortCutUi();
    CreateShortCutUi();
    if (_alienShorCutUi && _alienInfo.Setting) {
        _alienShorCutUi->nameText->SetStringKey(_alienInfo.Setting->Name);
        _alienShorCutUi->levelText->SetAmount(_alienInfo.Setting->Level);
        _alienShorCutUi->timeText->SetSeconds(_alienInfo.RestTime());
    }
    // The first value is shown as it is. Later ones start a run from what is shown now: with 800
    // on the bar and 500 in the data, it goes from 800 to 500. The same value again leaves a run
    // undisturbed.
    if (!_startHp) {
        _startHp = _currentHp = _targetHp = _alienInfo.RestHp;
    } else if (_targetHp != _alienInfo.RestHp) {
        _startHp = _currentHp;
        _targetHp = _alienInfo.RestHp;
    }
    ShowHp();
    UpdateUiPosition();
}

void WorldMapAlienTileObject::UpdateUiPosition() {
    HOTFIX(UpdateUiPosition);
    if (_alienShorCutUi && _monster)
        _alienShorCutUi->GetTransform().SetPosition(_monster->GetMonsterWorldPosition() + shortCutUiOffset);
}

void WorldMapAlienTileObject::ShowHp() {
    HOTFIX(ShowHp);
    if (!_alienShorCutUi || !_alienInfo.Setting) return;
    const int maxHp = _alienInfo.Setting->MaxHP;
    // Both displays take a share of 1: 300 of 1200 is 0.25. Without a maximum the bar is empty.
    const float share = maxHp > 0 ? float(_currentHp) / float(maxHp) : 0;
    _alienShorCutUi->hpSlider->SetValue(share);
    _alienShorCutUi->persentageText->SetAmount(share);
}

// Moves the shown health in step with the fight. It needs a start value, which OnFrame checks
// before the call.
void WorldMapAlienTileObject::AnimateHp() {
    HOTFIX(AnimateHp);
    _alienShorCutUi->keepHp = _currentHp != _targetHp;
    if (_currentHp == _targetHp) {
        if (_currentHp == 0) HideShortCutUi();
        return;
    }
    const int fightSeconds = TableManager::ParameterSettings::SingleSetting().CruiseBattleTime;
    // Without a fight time nothing is left to wait for, and the target is reached at once.
    const double rest = fightSeconds > 0 ? double(_alienInfo.RemainDisplayTime()) / fightSeconds : 0;
    // From 800 to 500 with a quarter of the time left, 300 * 0.75 = 225 are lost and 575 are
    // shown.
    const int lost = Core::RoundHalfToEven<int>((*_startHp - _targetHp) * (1 - rest));
    // The target is the lower limit, also when the remaining time falls below 0. Health that has
    // risen jumps straight to its new value.
    _currentHp = std::max(*_startHp - lost, _targetHp);
    ShowHp();
}

void WorldMapAlienTileObject::ShowShortCutUi() {
    HOTFIX(ShowShortCutUi);
    if (!IsDead()) _alienShorCutUi.SetActive(true);
}

void WorldMapAlienTileObject::HideShortCutUi() {
    HOTFIX(HideShortCutUi);
    _alienShorCutUi.SetActive(false);
}

void WorldMapAlienTileObject::ClearShortCutUi() {
    HOTFIX(ClearShortCutUi);
    _alienShorCutUi.Clear(UiController());
}
