/*
 * Plays the effect of each war weapon used on the map and shakes the camera of the player who
 * fired, for certain weapons. An event adds a strike to the list and starts its effect at once.
 * OnFrame then goes through the list at intervals, drops the strikes that are over and checks the
 * others for the moment of the shake. The effects are loaded ahead, by Initialize and again on
 * enabling. Disabling drops all strikes, and each clears its effect as it goes.
 */
#include "world/scene/weapons/WorldMapWeaponDisplayController.h"

#include <algorithm>
#include <array>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/WorldMapEvents.h"
#include "player/system/PlayerSystem.h"
#include "render/effects/EffectManager.h"
#include "render/effects/OnEffectEndData.h"
#include "resources/loading/LoadManager.h"
#include "services/animation/PlayEffectParameter.h"
#include "tables/world/EffectResourcesSettings.h"
#include "tables/world/WeaponSettings.h"
#include "world/WorldSceneUtility.h"
#include "world/map/TileInfo.h"

using Utility::Effect::EffectManager;
using Utility::Effect::OnEffectEndData;
using Utility::Resource::KeepUntil;

ENGINE_COMPONENT(WorldMapWeaponDisplayController);

namespace {

// Compared with the weapon's id; the strikes of other weapons leave the camera alone.
constexpr std::array WeaponsThatShake{100001, 100003, 100004};

/// Those that are not loaded.
std::vector<std::string> MissingEffects() {
    // Weapons without a cast effect, or with no path for it, are passed over. A path shared by two
    // weapons is listed twice.
    std::vector<std::string> paths;
    for (const TableManager::WarWeaponSetting& weapon : TableManager::WarWeaponSettings::GetAll())
        if (const auto* const effect = weapon.CastEffectSetting();
            effect && !effect->Path.empty() && !LoadManager::Instance()->IsTemplatePreloaded(effect->Path))
            paths.push_back(effect->Path);
    return paths;
}

bool HasPassed(const Core::Stopwatch& watch, float seconds) {
    // Counts fractions of a second, and the limit itself has not yet passed.
    return std::chrono::duration<double>(watch.Elapsed()).count() > seconds;
}

}  // namespace

Engine::Routine WorldMapWeaponDisplayController::Initialize() {
    HOTFIX_STATIC_ROUTINE(WorldMapWeaponDisplayController, Initialize);
    if (auto missing = MissingEffects(); !missing.empty())
        co_await LoadManager::Instance()->PreloadTemplates(std::move(missing), KeepUntil::SceneChange);
}

void WorldMapWeaponDisplayController::OnStart() {
    HOTFIX(OnStart);
    RegisterListener(&WorldMapWeaponDisplayController::OnUsedWeapon);
}

// Each change of scenes takes the effects away, while the rest of the map stays loaded.
void WorldMapWeaponDisplayController::OnEnabled() {
    HOTFIX(OnEnabled);
    for (const std::string& path : MissingEffects()) EffectManager::Instance()->PreloadEffectWithCallback(path);
}

void WorldMapWeaponDisplayController::OnUsedWeapon(const WorldMapWeaponUseOnMapEvent& event) {
    HOTFIX(OnUsedWeapon, event);
    // A strike reads its weapon setting without testing it, so events without one are dropped
    // here. Display runs only once the strike is in the list, because the effect's callback keeps
    // its address; a std::list never moves its elements.
    if (event.Info.WarWeaponSetting) _list.emplace_back(event.Info).Display(root);
}

void WorldMapWeaponDisplayController::OnFrame() {
    HOTFIX(OnFrame);
    // Hits and ends are noticed only at these looks, so a shake can come later than its set time
    // by about one interval.
    if (!HasPassed(timer, checkInterval)) return;
    _list.remove_if([](DisplayObj& strike) {
        if (strike.IsOverTime()) return true;
        strike.CheckHitTime();
        return false;
    });
    timer.Restart();
}

void WorldMapWeaponDisplayController::DisplayObj::Display(Engine::SceneObject* root) {
    const auto* const cast = _info.WarWeaponSetting->CastEffectSetting();
    if (cast) {
        const TileInfo* const tile = _info.Tile;
        // Without a tile the strike is shown on the event's coordinates as one tile in size. A
        // target of 3 tiles has its effect enlarged three times, in height too.
        const int size = tile ? tile->AreaSize() : 1;
        Utility::Effect::PlayEffectParameter effect;
        effect.path = cast->Path;
        effect.target = root;
        effect.position = tile ? WorldSceneUtility::WorldMapIndexToVector3(tile->X(), tile->Y(), size, 0)
                               : WorldSceneUtility::WorldMapIndexToVector3(_info.X, _info.Y, size, 0);
        effect.needScale = true;
        effect.scale = Engine::Vector3::One() * float(size);
        effect.callback = std::make_shared<OnEffectEndData>(
            OnEffectEndData::Callback(this, [this](const std::string&) { _effectFinished = true; }), cast->Path);
        _effect.Play(std::move(effect));
    }
    // One that is out of sight never tells of its end.
    if (!_effect.IsPlaying()) _effectFinished = true;
}

bool WorldMapWeaponDisplayController::DisplayObj::IsOverTime() const {
    // Both must be true. With a HitTime of 2 seconds, an effect that ends after 1.5 keeps its
    // strike until 2 have passed, and one that ends after 3 keeps it until then.
    return _effectFinished && HasPassed(_timer, float(_info.WarWeaponSetting->HitTime));
}

void WorldMapWeaponDisplayController::DisplayObj::CheckHitTime() {
    if (_hit || std::ranges::count(WeaponsThatShake, _info.WeaponId) == 0 ||
        !HasPassed(_timer, _info.WarWeaponSetting->ShockTime))
        return;
    // Set for strikes of other players as well, so that later looks stop at the first test. Only
    // the caster's own camera is shaken.
    _hit = true;
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (player && player->PlayerId().Value() == _info.Caster)
        SendEvent(WorldMapCameraShakeEvent::Allocate(std::nullopt, std::nullopt, std::nullopt));
}
