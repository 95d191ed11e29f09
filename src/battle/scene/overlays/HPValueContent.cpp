/*
 * Fills a health bar from a unit's hit point info and shows the effects that act on the unit.
 * InitUnitData binds the bar to a unit, and DoUpdate then polls the info: values are redrawn when
 * its update flag is set, while effects are compared with its lists of ids in each call. An effect
 * whose template is not loaded yet arrives later through a callback. _usedHpInfo tells whether the
 * bar is in use: once Destroy has cleared it, updates and late callbacks do nothing.
 */
#include "battle/scene/overlays/HPValueContent.h"

#include <algorithm>

#include "battle/formulas/FleetBind.h"
#include "battle/scene/BattleUnitEvents.h"
#include "battle/stage/BattleSystem.h"
#include "battle/units/settings/ShipInfo.h"
#include "core/types/Format.h"
#include "engine/motion/Animator.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "resources/loading/LoadManager.h"
#include "tables/world/EffectResourcesSettings.h"

ENGINE_COMPONENT(HPValueContent);

using Utility::Resource::LoadManager;

void HPValueContent::OnStart() {
    HOTFIX(OnStart);
    RegisterListener<BattleSystem::BattleDebugInfoEvent>([this](const BattleSystem::BattleDebugInfoEvent& event) {
        // This only resets the offset; the bar itself moves at its next SyncPosition.
        MoveToOrigin();
        otherInfo->GetObject().SetActive(event.openShipPower);
    });
}

void HPValueContent::OnDestroyFromBase() {
    HOTFIX(OnDestroyFromBase);
    GiveEffectsBack();
}

void HPValueContent::InitUnitData(const AddPositionSyncEvent& unit, Engine::Transform& placeParent,
                                  std::uint64_t mainPlayerId, GameLogic::CampType mainCamp) {
    HOTFIX(InitUnitData, unit, placeParent, mainPlayerId, mainCamp);
    scaleSize = unit.scaleSize;
    scaleTarget->SetLocalScale(Engine::Vector3::One() * float(scaleSize));
    GetObject().SetName(unit.usedTarget->Name());
    hintingRate = unit.showDamageRate;
    maxValue = unit.maxHpValue;
    nowValue = unit.nowHpValue;
    // Has to be set before the Show and Check methods below, which read the unit through it.
    _usedHpInfo = unit.hpInfo;
    _hideOnFull = unit.hideOnFull;
    ShowShipData();
    JoinOverlay(placeParent);
    ShowIcon(unit.typeId);

    const bool isMain = unit.playerId == mainPlayerId;
    // A negative camp would become a huge index here, so the size checks below turn it away as
    // well.
    const auto index = std::size_t(TextureIndex(isMain, GameLogic::CampType(unit.campId)));
    if (index < sourceColor.Size() && sourceColor[index].Get()) hpColor->SetSprite(sourceColor[index]);
    const auto& colors = mainCamp == GameLogic::CampType::Attacker ? sourceMainColor : defendersMainColor;
    if (index < colors.Size()) hpColor->SetColor(colors[index]);
    if (index < sourceFx.Size()) hpFx->SetSprite(sourceFx[index]);
    if (isMain) selfInvoke.Raise();

    // The animator is stopped before ShowFill, which starts it again at once if the unit is
    // already in danger.
    hpFxAnimator->SetEnabled(false);
    _hintOpened = false;
    // Called directly, because SetValue does nothing for a value that equals nowValue.
    ShowFill();
    CheckShield();
    CheckHideOnFull();
}

int HPValueContent::TextureIndex(bool isMain, GameLogic::CampType camp) {
    HOTFIX_STATIC(HPValueContent, TextureIndex, isMain, camp);
    // Each camp takes two neighbouring places, the player's own units first. For a camp of value
    // 1, an own unit gets 2 and another player's gets 3.
    return int(camp) * 2 + (isMain ? 0 : 1);
}

void HPValueContent::Destroy() {
    HOTFIX(Destroy);
    GiveEffectsBack();
    // From here on DoUpdate returns early, and a template that finishes loading creates no effect
    // on the hidden bar.
    _usedHpInfo = nullptr;
    GetObject().SetActive(false);
    UnregisterAllEvent();
}

GameLogic::IUnitHpInfo& HPValueContent::HpInfo() const {
    HOTFIX(HpInfo);
    // There is no check for a missing unit, so callers must make sure that _usedHpInfo is set.
    return *_usedHpInfo->HpInfo();
}

void HPValueContent::ShowIcon(int typeId) {
    HOTFIX(ShowIcon, typeId);
    if (GameLogic::As<GameLogic::ShipInfo>(_usedHpInfo.Get())) {
        // A type outside the list leaves the icon as it is.
        if (typeId >= 0 && std::size_t(typeId) < sourceIcon.Size()) hpIcon->SetSprite(sourceIcon[std::size_t(typeId)]);
    } else if (towerIcons.Get()) {
        hpIcon->SetSprite(towerIcons.Get()->GetSprite(typeId));
    }
}

void HPValueContent::ShowShipData() {
    HOTFIX(ShowShipData);
    if (const auto* const ship = GameLogic::As<GameLogic::ShipInfo>(_usedHpInfo.Get()))
        otherInfo->SetText(Core::Format("{0} : {1} : {2} : {3}", ship->u64PlayerId, ship->TableId,
                                        ship->ShipBattleAbility ? ship->ShipBattleAbility->shipPower : 0,
                                        ship->OriFleetSize));
}

// The numbers.

void HPValueContent::DoUpdate(float elapsedTime) {
    HOTFIX(DoUpdate, elapsedTime);
    if (!_usedHpInfo) return;
    GameLogic::IUnitHpInfo& info = HpInfo();
    if (info.NeedUpdateHp()) {
        // The flag is taken back here, so the bar is redrawn once for each time that it is set. A
        // critical hit is looked at only together with it, and is likewise raised once.
        info.SetNeedUpdateHp(false);
        if (std::exchange(info.DisplayCriticle, false)) displayCriticle.Raise();
        SetValue(float(info.NowHp));
        CheckShield();
        CheckHideOnFull();
    }
    PlayEffect(elapsedTime);
    UpdateContinuousEffect();
}

void HPValueContent::SetValue(float value) {
    HOTFIX(SetValue, value);
    if (value == nowValue) return;
    nowValue = value;
    maxValue = float(HpInfo().MaxHp);
    ShowFill();
}

void HPValueContent::ShowFill() {
    HOTFIX(ShowFill);
    // A maximum of zero counts as an empty bar and avoids the division. With 300 of 1000 hit
    // points the rate is 0.3, which starts the warning if hintingRate is 0.35.
    const float rate = maxValue > 0 ? nowValue / maxValue : 0;
    hpColor->SetFillAmount(rate);
    // The warning starts once and stays on even if the unit is healed above the limit; only
    // InitUnitData resets it.
    if (_hintOpened || rate >= hintingRate) return;
    _hintOpened = true;
    hpFxAnimator->SetEnabled(true);
}

void HPValueContent::CheckShield() {
    HOTFIX(CheckShield);
    if (!shieldGo) return;
    const GameLogic::IUnitHpInfo& info = HpInfo();
    if (info.NowShield > 0) shieldRate->SetFillAmount(float(info.NowShield / info.MaxShield));
    shieldGo->SetActive(info.NowShield > 0);
}

void HPValueContent::CheckHideOnFull() {
    HOTFIX(CheckHideOnFull);
    // A hidden bar can come back after damage, because PositionSyncHandler calls DoUpdate whether
    // or not the object is active.
    if (_hideOnFull) GetObject().SetActive(HpInfo().NowHp != HpInfo().MaxHp);
}

// The effects on the unit.

/// An effect leaves after as many turns as there are effects.
void HPValueContent::PlayEffect(float elapsedTime) {
    HOTFIX(PlayEffect, elapsedTime);
    const auto& ids = HpInfo().effectIds;
    // The shown effect has ended, or there was none. The timer is set to its full time so that the
    // next effect starts in this same call, without a wait.
    if (std::ranges::find(ids, _preEffectIdx) == ids.end()) {
        _effectTimer = EFFECT_DISPLAY_TIME;
        _nowPlayEffectIdx = 0;
        _preEffectIdx = 0;
        if (auto* const loader = LoadManager::Instance()) loader->Recycle(std::exchange(_preEffect, nullptr).Get());
    }
    if (ids.empty()) return;
    _effectTimer += elapsedTime;
    if (_effectTimer < EFFECT_DISPLAY_TIME) return;
    _effectTimer = 0;

    if (_nowPlayEffectIdx >= ids.size()) _nowPlayEffectIdx = 0;
    // With the ids 7 and 9, 7 is shown and the index moves to 1. The next turn finds 9 there,
    // which is not the shown one, and only counts on. The turn after that wraps round to 7, which
    // ends its time, and 9 follows. An effect that is alone meets itself again and stays, without
    // being created anew.
    if (_preEffectIdx != 0) {
        const bool isTurnOver = ids[_nowPlayEffectIdx] == _preEffectIdx;
        ++_nowPlayEffectIdx;
        if (!isTurnOver) return;
        if (_nowPlayEffectIdx >= ids.size()) _nowPlayEffectIdx = 0;
        if (ids[_nowPlayEffectIdx] == _preEffectIdx) return;
    }
    // The id is stored before the request, since CreateEffect may run at once and compares against
    // it.
    _preEffectIdx = ids[_nowPlayEffectIdx++];
    RequestEffect(_preEffectIdx, false);
}

void HPValueContent::UpdateContinuousEffect() {
    HOTFIX(UpdateContinuousEffect);
    const auto& ids = HpInfo().continuousEffectIds;
    for (const int id : ids) {
        if (_effectIdToSceneObject.contains(id) || std::ranges::find(_preloadEffectIds, id) != _preloadEffectIds.end())
            continue;
        // Noted before the request, because CreateContinuousEffect may run within it and takes the
        // id out again. The other way round, the id would stay listed as loading and block a later
        // request.
        _preloadEffectIds.push_back(id);
        RequestEffect(id, true);
    }
    // An effect that ends while its template is loading is still placed when it arrives; this step
    // then removes it in the following update.
    std::erase_if(_effectIdToSceneObject, [&ids](const auto& entry) {
        const auto& [id, effect] = entry;
        if (std::ranges::find(ids, id) != ids.end()) return false;
        if (auto* const loader = LoadManager::Instance()) loader->Recycle(effect.Get());
        return true;
    });
}

void HPValueContent::RequestEffect(int id, bool isContinuous) {
    HOTFIX(RequestEffect, id, isContinuous);
    auto* const loader = LoadManager::Instance();
    if (!loader) return;
    static const std::string Nothing;
    const auto* const row = TableManager::EffectResourcesSettings::Get(id);
    const std::string& path = row ? row->Path : Nothing;
    const auto create = isContinuous ? &HPValueContent::CreateContinuousEffect : &HPValueContent::CreateEffect;
    // An effect without a path is passed on as well, so that a lasting one is entered under its id
    // and not requested again in each update.
    if (path.empty() || loader->IsTemplatePreloaded(path)) return (this->*create)(id, path);
    const auto onLoaded = [this, id, create](Utility::Resource::PreloadTemplateRequest& request) {
        // The unit may have been let go while the template was loading.
        if (_usedHpInfo) (this->*create)(id, request.Path);
    };
    loader->PreloadTemplateWithCallback(path, Utility::Resource::KeepUntil::SceneChange, {this, onLoaded});
}

void HPValueContent::CreateEffect(int id, const std::string& path) {
    HOTFIX(CreateEffect, id, path);
    if (id != _preEffectIdx) return;  // another one was chosen while it loaded
    // The time starts anew when the effect appears, so loading does not shorten its display.
    _effectTimer = 0;
    Engine::SceneObject* const effect = PlaceEffect(path);
    // The previous effect stays visible until its successor is placed, and is given back only
    // then.
    LoadManager::Instance()->Recycle(std::exchange(_preEffect, effect).Get());
}

void HPValueContent::CreateContinuousEffect(int id, const std::string& path) {
    HOTFIX(CreateContinuousEffect, id, path);
    std::erase(_preloadEffectIds, id);
    _effectIdToSceneObject[id] = PlaceEffect(path);
}

Engine::SceneObject* HPValueContent::PlaceEffect(const std::string& path) {
    HOTFIX(PlaceEffect, path);
    Engine::SceneObject* const effect = LoadManager::Instance()->InstantiateFromPreloadTemplate(path);
    if (!effect) return nullptr;
    Engine::Transform& place = effect->GetTransform();
    place.SetParent(&GetTransform(), Engine::Keep::LocalPlacement);
    place.SetLocalPosition({});
    place.SetLocalEulerAngles({0, -180, 0});
    place.SetLocalScale(Engine::Vector3::One() * float(scaleSize));
    return effect;
}

void HPValueContent::GiveEffectsBack() {
    HOTFIX(GiveEffectsBack);
    // Without a loader the effects are not given back, but the references to them are still
    // dropped.
    if (auto* const loader = LoadManager::Instance()) {
        loader->Recycle(_preEffect.Get());
        for (const auto& [id, effect] : _effectIdToSceneObject) loader->Recycle(effect.Get());
    }
    _preEffect = nullptr;
    _effectIdToSceneObject.clear();
    _preloadEffectIds.clear();
}
