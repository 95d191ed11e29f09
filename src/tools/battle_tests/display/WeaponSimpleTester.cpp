/*
 * Fires shots between two towers that stand in for objects of the scene, using a light battle
 * module and no armies. Once the tables are loaded, Init makes the module and both towers. OnFrame
 * then moves the towers along with their objects, and either fires a new shot or updates the
 * present one. There is one shot at most, held in _unit, and CreateMissile drops it before making
 * the next.
 */
#include "tools/battle_tests/display/WeaponSimpleTester.h"

#include "battle/driver/core/BattleModuleLight.h"
#include "battle/scene/views/buildings/BattleBuildingUnitClient.h"
#include "core/types/Format.h"
#include "engine/loop/Log.h"
#include "engine/loop/Runtime.h"
#include "render/environment/GlobalEnvironment.h"
#include "resources/loading/LoadManager.h"
#include "tables/base/TowerSettings.h"
#include "tools/workshop/StartServices.h"

ENGINE_COMPONENT(WeaponSimpleTester);

using GameLogic::Handle;
using Utility::Resource::KeepUntil;
using Utility::Resource::LoadManager;

// Defined here, where BattleModuleLight is a complete type; the header only declares it, which is
// not enough for a unique_ptr to delete it.
WeaponSimpleTester::WeaponSimpleTester() = default;
WeaponSimpleTester::~WeaponSimpleTester() = default;

void WeaponSimpleTester::OnStart() {
    // MakeTower reads the tower table, so Init has to wait for the tables.
    _tables.Load(*this, [this] { Init(); });
}

void WeaponSimpleTester::Init() {
    StartServices();
    StartRoutine(GlobalEnvironment::LoadGlobaleEnv(EnvionmentSceneType::PVP));
    for (const std::string& path : {TemplatePath.Get(), ExplosionPath.Get()})
        LoadManager::Instance()->PreloadTemplate(path, KeepUntil::Unloaded);
    _battleModule = std::make_unique<GameLogic::BattleModuleLight>();
    // The counter lives inside the lambda, so each new module numbers from 0 again.
    _battleModule->s_Index = [index = 0]() mutable { return index++; };
    _launcherUnit = MakeTower(*launcher);
    _targetUnit = MakeTower(*target);
}

// Needs _battleModule, whose context makes the unit and its infos. The view gives the tower its
// name and its first position.
WeaponSimpleTester::Tower WeaponSimpleTester::MakeTower(BattleBuildingUnitClient& view) {
    auto& context = _battleModule->Context();
    const auto info = context.Make<GameLogic::BaseBuildingInfo>();
    info->UnitType = GameLogic::UnitType::BattleBuilding;
    info->TableId = TableManager::TowerSettings::GetAll().begin()->TowerID;  // it looks its row up when it ends
    info->PlacementPosition = GameLogic::Vector3(view.GetTransform().Position());
    const auto unit = context.Make<GameLogic::BattleBuildingClientUnit>();
    unit->ReLocate(view.GetObject().Name(), *_battleModule, info, context.Make<GameLogic::BattleBuildingSetting>(),
                   false);
    unit->Transform().SetPosition(info->PlacementPosition);
    unit->SetVisibleUnit(view);
    unit->RefreshVisibleUnitProcess();
    // From here on the object leads and the unit follows: OnFrame copies the position from the
    // view to the unit.
    view.DisableTransformUpdate();
    return unit;
}

void WeaponSimpleTester::OnFrame() {
    // The handles stay null until Init has run, so this also keeps CreateMissile from running
    // without a module.
    if (!_launcherUnit || !_targetUnit || !launcher || !target) return;
    _launcherUnit->Transform().SetPosition(GameLogic::Vector3(launcher->GetTransform().Position()));
    _targetUnit->Transform().SetPosition(GameLogic::Vector3(target->GetTransform().Position()));

    const float delta = GetRuntime().Time().delta;
    bool isTime = false;
    if (continueFire) {
        _continueFireTime += delta;
        // With an interval of 100 and frames of 0.03 s, the fourth frame reaches 120 ms and fires.
        // The 20 ms left over are dropped, and an interval of 0 fires in every frame.
        isTime = _continueFireTime * 1000 >= float(BulletFireInterval);
        if (isTime) _continueFireTime = 0;
    }
    // doNext is asked first, so that it is taken back even when the timer is due in the same
    // frame. A new shot gets its first update one frame later.
    if (doNext.Change(false) || isTime)
        CreateMissile();
    else if (_unit)
        _unit->OnUpdate(delta);
    if (_unit && _unit->IsDestroyed()) _unit = nullptr;
}

// The old shot goes before anything is checked, so an attempt that fails leaves none in flight.
void WeaponSimpleTester::CreateMissile() {
    constexpr float SecondsPerMillisecond = 0.001f;
    DropMissile();
    const auto warn = [this](std::string_view text) { GetRuntime().GetLog().Write(Engine::LogLevel::Warning, text); };
    // It would never arrive.
    if (!(BulletSpeed > 0)) return warn("BulletSpeed must be above 0");

    auto* const loader = LoadManager::Instance();
    std::string path = TemplatePath;
    if (path.empty() && weaponTemplate.Get()) {
        // The template is filed under its own name, so that the call below finds it just like one
        // loaded by path.
        path = weaponTemplate.Get()->Prototype().Name();
        loader->AddPreloadedTemplate(path, weaponTemplate, KeepUntil::SceneChange);
    }
    Engine::SceneObject* const object = loader->InstantiateFromPreloadTemplate(path);
    auto* const view = object ? object->Get<GameLogic::IVisibleUnit>() : nullptr;
    if (!view) {
        loader->Recycle(object);
        loader->PreloadTemplate(path, KeepUntil::Unloaded);  // the path may have been changed; a later shot finds it
        return warn(Core::Format("There is no view of a shot at \"{0}\"", path));
    }

    auto& context = _battleModule->Context();
    const auto setting = context.Make<GameLogic::WeaponClientSetting>();
    setting->IsClient = true;
    setting->Speed = BulletSpeed;
    setting->BulletCount = BulletCount;
    // The fields are in milliseconds and the setting takes seconds: 250 becomes 0.25.
    setting->DelayFireTime = float(DelayFireTime) * SecondsPerMillisecond;
    setting->FireCDTime = float(BulletCDTime) * SecondsPerMillisecond;
    // path is empty after the move, so the setting is filled from the member.
    _shownTemplate = std::move(path);
    setting->TemplatePath = _shownTemplate;
    const auto info = context.Make<GameLogic::WeaponInfo>();
    // Counted up only once a view was found, so failed attempts use up no number. The first shot
    // gets 1.
    info->Identifier = context.Make<GameLogic::FireIdentifier>(_launcherUnit.Get(), ++_fireKey, 0, false);
    info->SetLauncher(_launcherUnit.Get());
    info->Target = Handle<GameLogic::ITargetableUnit>(_targetUnit.Get());

    _unit = context.Make<GameLogic::WeaponClientUnit>();
    _unit->ReLocate(GetObject().Name(), *_battleModule, info, setting, false);
    _unit->SetVisibleUnit(*view);
    _unit->Initialize();
}

// _unit is already null when Destroy runs. A shot that has ended by itself is not destroyed twice.
void WeaponSimpleTester::DropMissile() {
    if (const auto shot = std::exchange(_unit, nullptr); shot && !shot->IsDestroyed()) shot->Destroy(true);
}

// The shot goes first, then the towers it flew between, and last the module whose context made
// them all.
void WeaponSimpleTester::OnDestroyed() {
    DropMissile();
    _launcherUnit = _targetUnit = nullptr;
    _battleModule = nullptr;
}
