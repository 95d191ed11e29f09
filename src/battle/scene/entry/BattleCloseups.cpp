/*
 * Finds out which cutscenes the ships and weapons of a battle may need, loads them, and turns
 * battle events into close-ups. OnBattleUnitEvent only chooses one; SwitchToCloseupCamera later
 * plays or drops that choice. During the play, the callback of one template starts the next, until
 * EndCutscene returns the state to Battling. The flag _isPlayingCutscene guards this chain, so a
 * callback that comes after LeaveCutscene does nothing.
 */
#include "battle/scene/entry/BattleCloseups.h"

#include <algorithm>
#include <array>

#include "app/CommonNames.h"
#include "battle/module/BattleModule.h"
#include "battle/scene/camera/BattleCameraModule.h"
#include "battle/scene/camera/CutsceneQueueData.h"
#include "battle/scene/entry/BattleSceneEntry.h"
#include "battle/scene/views/units/BaseVisibleUnit.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/BattleSceneEvents.h"
#include "protocol/messages/Battles.h"
#include "protocol/messages/Records.h"
#include "render/environment/GlobalEnvironment.h"
#include "resources/loading/LoadManager.h"
#include "services/audio/AudioManagerSoundEngine.h"
#include "tables/ships/PartSettings.h"
#include "tables/ships/ShipSettings.h"
#include "tables/world/StorySettings.h"
#include "ui/switches/SceneObjectExtensionMethods.h"

using Utility::Audio::AudioManagerSoundEngine;

namespace {

/// The group of sounds that a close-up silences.
constexpr const char* BattleEffectSound = "BattleEffectSound";

/// What every ship of a type can fire; 0 for a type without close-ups.
int DefaultWeapon(int shipType) {
    // The ship type is the index: type 2 gives 21, while 0, negative types and those from 5 on
    // give 0.
    constexpr std::array weapons{0, 11, 21, 31, 41};
    return shipType > 0 && shipType < std::ssize(weapons) ? weapons[std::size_t(shipType)] : 0;
}

/// The weapon part among those of a ship type; 0 without one.
int WeaponOf(const Wire::ArmyEquipmentUnit& unit) {
    // Parts without a row in the table are passed over, and the first weapon found wins.
    for (const auto& part : unit.equipmentLists) {
        const auto* const row = TableManager::PartBaseSettings::Get(part->id);
        if (row && GameLogic::PartType(row->Type) == GameLogic::PartType::Weapon) return row->PartID;
    }
    return 0;
}

// This only writes to the log; the play goes on without a view. A null view fails the cast as well
// and is reported.
void CheckView(const GameLogic::IUnit& unit, std::string_view role) {
    if (!dynamic_cast<const BaseVisibleUnit*>(unit.VisibleUnit()))
        Debug::LogErrorFormat("{0} if (baseVisibleUnit == null || baseVisibleUnit.gameObject == null)", role);
}

}  // namespace

// What the battle may need.

void BattleCloseups::GetNeededCutsceneResource(const Armies& armies) {
    HOTFIX(GetNeededCutsceneResource, armies);
    std::set<int> ships;
    // Being a set, it holds a pair once, however many units carry the same weapon on the same type
    // of ship.
    std::set<std::pair<int, int>> weapons;  // by the type of ship
    const auto add = [&](const std::shared_ptr<Wire::Army>& army) {
        if (!army) return;
        for (const auto& unit : army->armyEquipmentUnits) weapons.emplace(unit->shipType, WeaponOf(*unit));
        for (const auto& fleet : army->fleets) ships.insert(fleet->shipId);
    };
    for (const auto& record : armies) {
        add(record->army);
        for (const auto* const side : {&record->attacker, &record->defender, &record->garrison})
            std::ranges::for_each(*side, add);
    }
    // A ship may be shown with the default weapon of its type or with one that any army has fitted
    // to that type. For a ship of type 2 and the pairs (2, 21), (2, 25) and (3, 31), the weapons
    // 21 and 25 are looked up and 31 is not. Looking up 21 twice does no harm, since _needCutscene
    // is a set.
    for (const int shipId : ships) {
        const auto* const ship = TableManager::ShipSettings::Get(shipId);
        if (!ship) continue;
        const auto need = [&](int weapon) {
            if (const auto* const row = GetCutsceneIndexByShipAndWeapon(shipId, weapon))
                _needCutscene.insert(row->CutsceneResources);
        };
        need(DefaultWeapon(ship->Type));
        for (const auto& [shipType, weapon] : weapons)
            if (shipType == ship->Type) need(weapon);
    }
}

// Both numbers must match, and the first such row wins. The result points into the table, so it is
// good only as long as the table's rows stay in place.
const TableManager::CutsceneIndexSetting* BattleCloseups::GetCutsceneIndexByShipAndWeapon(int shipId, int weaponId) {
    HOTFIX_STATIC(BattleCloseups, GetCutsceneIndexByShipAndWeapon, shipId, weaponId);
    for (const auto& row : TableManager::CutsceneIndexSettings::GetAll())
        if (row.ShipID == shipId && row.PartID == weaponId) return &row;
    return nullptr;
}

// The routine holds loadingCount by reference across its waits, so the caller's counter must live
// until the routine ends.
Engine::Routine BattleCloseups::DoLoadCutsceneTemplate(int& loadingCount) {
    HOTFIX_ROUTINE(DoLoadCutsceneTemplate, loadingCount);
    // Rows that share a path are loaded once.
    std::set<std::string> paths;
    for (const auto& row : TableManager::CutsceneResourcesSettings::GetAll())
        if (_needCutscene.contains(row.ID)) paths.insert(row.Path);
    std::vector<Utility::MemoryManagement::Counted<Utility::Resource::AssetRequestBase<CutsceneQueueData>>> requests;
    for (const std::string& path : paths)
        requests.push_back(LoadManager::Instance()->LoadResource<CutsceneQueueData>(path));
    // All requests were made before this first wait, so one slow load does not hold back the start
    // of the others. A failed load raises the count too; otherwise a progress reckoned from it
    // would never be complete.
    for (const auto& request : requests) {
        co_await request;
        ++loadingCount;
        if (const auto data = request->LoadedAsset())
            _entry.cameraModule->AddCutsceneData(request->Path(), data);
        else
            Debug::LogWarning("Cutscene data loading failed!!!!!!!! " + request->Path());
    }
    // This tells that every request has ended, not that every one brought data.
    _cutsceneLoadFinish = true;
}

// The choice.

void BattleCloseups::OnRecvSwitchCutscene(const SwitchCutsceneEvent& event) {
    HOTFIX(OnRecvSwitchCutscene, event);
    // The switch is kept in the battle settings and the block in this object.
    // SwitchToCloseupCamera needs the first on and the second off; neither ends a close-up that
    // already plays.
    _entry.battleSetting.Get()->SetEnableCutScene(event.CameraEnable);
}

void BattleCloseups::OnRecvBlockCutscene(const BlockCutsceneEvent& event) {
    HOTFIX(OnRecvBlockCutscene, event);
    _cameraBlock = event.CameraBlock;
}

void BattleCloseups::OnBattleUnitEvent(const BattleUnitEvent& event) {
    HOTFIX(OnBattleUnitEvent, event);
    if (!_entry.IsBattling() || _fight.IsDecided() || _battleModuleDriver->IsPVE() || event.Data.PassiveTarget.empty())
        return;
    const auto* const active = _entry.GetUnitByIndex(event.Data.ActiveTargetID);
    // Only the first of the passive targets counts for a close-up.
    const auto* const passive = _entry.GetUnitByIndex(event.Data.PassiveTarget.front());
    if (!active || !active->AsAttacker() || !passive || !passive->AsTarget()) return;
    const auto isOwn = [this](const GameLogic::IUnit& unit) { return unit.UnitInfo()->PlayerId == _playerSelfId; };
    // A shot between strangers qualifies only when the player has no enabled, undestroyed unit
    // left. With one ship still fighting, the player sees close-ups only of shots that involve a
    // unit of their own.
    if (!isOwn(*active) && !isOwn(*passive)) {
        Units units;
        _entry.GetAllUnits(units);
        const auto isOwnAndFights = [&](const auto& unit) {
            return isOwn(*unit) && unit->Enabled() && !unit->IsDestroyed();
        };
        if (std::ranges::any_of(units, isOwnAndFights)) return;
    }

    const BattleField::CutsceneBattleData attack{GameLogic::Handle<GameLogic::IAttackableUnit>(active->AsAttacker()),
                                                 GameLogic::Handle<GameLogic::ITargetableUnit>(passive->AsTarget()),
                                                 passive->UnitInfo()->Id};
    const auto closeup = _entry.cameraModule->CheckCutsceneCondition(attack);
    if (!closeup) return;
    // With no templates there is nothing to play. Dropping also clears a choice made by an earlier
    // event, whereas a null answer above leaves that choice alone.
    if (closeup->usedTemplates->empty()) return DropCutscene();
    _currentCutsceneData = closeup;
    _cutsceneData = attack;
}

void BattleCloseups::DropCutscene() {
    HOTFIX(DropCutscene);
    _entry.cameraModule->RemoveCutscene();
    _currentCutsceneData = nullptr;
    _cutsceneData = {};
}

void BattleCloseups::SwitchToCloseupCamera() {
    HOTFIX(SwitchToCloseupCamera);
    if (!_entry.cameraModule->IsCutscene()) return;
    // A choice that may not be shown now is dropped, not kept for later.
    if (_currentCutsceneData && _entry.battleSetting.Get()->EnableCutScene() && !_cameraBlock)
        PlayCutscene();
    else
        DropCutscene();
}

// The play.

void BattleCloseups::ShowScenery(bool show) {
    HOTFIX(ShowScenery, show);
    if (auto* const environment = GlobalEnvironment::Instance()) environment->VisibleFog(show);
    SceneObjectExtensionMethods::SetActiveSafe(environmentModel, show);
    // The event carries the opposite of show: true when the close-up begins and false when it
    // ends.
    SendEvent(PlayCutsceneEvent::Allocate(!show), true);
}

void BattleCloseups::PlayCutscene() {
    HOTFIX(PlayCutscene);
    ShowScenery(false);
    CheckView(*_cutsceneData.ActiveTarget, "ActiveTarget");
    CheckView(*_cutsceneData.PassiveTarget, "PassiveTarget");
    // The time must be read before the queue starts. If no template can be played, EndCutscene
    // runs inside that call and clears _cutsceneData.
    _cutsceneDelaySecond = _cutsceneData.ActiveTarget->GetWeaponReachTargetTime(*_cutsceneData.PassiveTarget);
    // The flag must be set first, because PlayNextCutsceneQueue returns at once without it.
    _isPlayingCutscene = true;
    _nextCutsceneIndex = 0;
    PlayNextCutsceneQueue();
    // EndCutscene has then already brought the scenery back and entered Battling. Going on would
    // mute the sounds and enter CloseupCamera with no callback left to end it.
    if (!_isPlayingCutscene) return;  // none of it could be played
    AudioManagerSoundEngine::Instance()->SetEffectSoundGroupMute(BattleEffectSound, true);
    SendEvent(BattleField::CinematicsPlayEvent::Allocate());
    _battleState.Transit(BattleState::CloseupCamera);
    // The whole flight of the shot is passed to the battle as one step: a reach time of 1.5
    // seconds gives a single step of 1.5, not scaled by the time group.
    _fight.UpdateBattle(_cutsceneDelaySecond);
}

// Each call plays one template and leaves the rest to its callback. With two templates, the index
// goes from 0 to 1 to 2, and the third call finds it equal to the size and ends the close-up.
void BattleCloseups::PlayNextCutsceneQueue() {
    HOTFIX(PlayNextCutsceneQueue);
    if (!_isPlayingCutscene) return;  // the scene is being left
    const auto& sources = _currentCutsceneData->usedTemplates.Get();
    if (_nextCutsceneIndex == sources.size()) return EndCutscene();
    _entry.cameraModule->SavePlayCutsceneData(_cutsceneData);
    // The index moves on before the play is tried, so a template that cannot be played is skipped
    // by the call below instead of being tried again.
    _entry.cameraModule->AddCutsceneSource(_currentCutsceneData->cutsceneName, sources[_nextCutsceneIndex++]);
    if (!_entry.cameraModule->PlayBattleCutscene({&_entry, [this] { PlayNextCutsceneQueue(); }}))
        PlayNextCutsceneQueue();
}

void BattleCloseups::EndCutscene() {
    HOTFIX(EndCutscene);
    // This clears the choice but not _cutsceneDelaySecond, which the end event still needs.
    LeaveCutscene();
    _entry.cameraModule->FinishCutscene();
    SendEvent(BattleField::CinematicsEndEvent::Allocate(_cutsceneDelaySecond));
    _battleState.Transit(BattleState::Battling);
}

/// What lasts beyond the scene is as it was.
void BattleCloseups::LeaveCutscene() {
    HOTFIX(LeaveCutscene);
    // Taking the flag down first makes a second call do nothing, so the scenery and the sounds are
    // restored once for each play.
    if (!std::exchange(_isPlayingCutscene, false)) return;
    ShowScenery(true);
    AudioManagerSoundEngine::Instance()->SetEffectSoundGroupMute(BattleEffectSound, false);
    _currentCutsceneData = nullptr;
    _cutsceneData = {};
}

void BattleCloseups::ForgetUnits() {
    HOTFIX(ForgetUnits);
    _cutsceneData = {};
}
