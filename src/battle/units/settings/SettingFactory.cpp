/*
 * Turns the info of a unit into the setting of its kind, for the server or for the client. Both
 * factories call MakeSettingOfType, which picks the class by UnitType; MakeSetting then makes the
 * object, marks its side and has it filled from the tables. The client's factory also gathers the
 * TemplatePath of what it makes. PreloadTemplates adds a fixed stock to these paths, asks for them
 * all and waits until as many calls have come back as paths were asked for.
 */
#include "battle/units/settings/SettingFactory.h"

#include "battle/units/settings/BattleBuildingSetting.h"
#include "battle/units/settings/BattleViewSources.h"
#include "battle/units/settings/SettingErrors.h"
#include "battle/units/settings/ShipKindSettings.h"
#include "battle/units/settings/StageUnitSettings.h"
#include "engine/loop/Runtime.h"
#include "tables/ships/ShipGroupSettings.h"
#include "tables/world/WeaponSettings.h"

namespace GameLogic {
namespace {

enum class SettingsFor { Server, Client };

// A plain function wins over a template that fits equally well, so MakeSetting reaches this one
// for a WeaponSetting and the template below for the other classes. The row is found by info.Id,
// which for a weapon is its number in the table.
void FillSetting(WeaponSetting& setting, ISettingFactory&, IUnitInfo& info) {
    const TableManager::WeaponIndexSetting* const row = TableManager::WeaponIndexSettings::Get(info.Id);
    if (!row)
        LogAndFail(setting.IsClient ? Core::Format("WeaponIndex ID : {0} no data", info.Id)
                                    : Core::Format("if(weaponSetting == null) {0}", info.Id));
    // They would never arrive, and a target that they have emptied would never be checked for death.
    if (!(row->BulletSpeed > 0)) LogAndFail(Core::Format("The projectiles of the weapon {0} have no speed", info.Id));

    // A product, not a quotient: 1500 ms are 1.5000001 s on the server too.
    constexpr float secondsPerMillisecond = 0.001f;
    setting.Id = row->WeaponIndexID;
    setting.Speed = row->BulletSpeed;
    setting.BulletCount = row->BulletCount;
    setting.DelayFireTime = float(row->DelayFireTime) * secondsPerMillisecond;
    setting.FireCDTime = float(row->BulletCDTime) * secondsPerMillisecond;
    setting.BodySize = row->BodySize;
    // The server's setting is complete here. A missing row of resources can therefore stop only
    // the client.
    if (!setting.IsClient) return;

    const auto* const resources = TableManager::WeaponResourcesSettings::Get(row->WeaponResources);
    if (!resources)
        LogAndFail(Core::Format("WeaponIndex ID : {0} no WeaponResources : {1}", info.Id, row->WeaponResources));
    setting.TemplatePath = resources->Path;
}

// For the settings that read their own rows. A class without an Initialize of this form needs an
// overload like the one above.
template <class Setting>
void FillSetting(Setting& setting, ISettingFactory& factory, IUnitInfo& info) {
    setting.Initialize(factory, info);
}

template <class Setting>
Handle<IUnitSetting> MakeSetting(ISettingFactory& factory, IUnitInfo& info, SettingsFor side) {
    Handle<Setting> setting = info.Context().Make<Setting>();
    // The side has to be known before the filling, which branches on it. Set later, a client's
    // weapon would return early and have no template.
    setting->IsClient = side == SettingsFor::Client;
    FillSetting(*setting, factory, info);
    return setting;
}

// Gives null for a kind that is not listed, while a listed kind that cannot be filled may throw. A
// new kind of unit needs a case here before either factory can serve it.
Handle<IUnitSetting> MakeSettingOfType(ISettingFactory& factory, IUnitInfo& info, SettingsFor side) {
    switch (info.UnitType) {
        case UnitType::TargetableBuilding:
        case UnitType::AttackableBuilding:
        case UnitType::BattleBuilding:
        case UnitType::MainTarget:
        // These five kinds share one class, so code that must tell them apart has to look at the
        // UnitType and not at the class of the setting.
        case UnitType::WallUnit:
            return MakeSetting<BattleBuildingSetting>(factory, info, side);
        case UnitType::Submarine:
            return MakeSetting<SubmarineSetting>(factory, info, side);
        case UnitType::Battleship:
            return MakeSetting<BattleShipSetting>(factory, info, side);
        case UnitType::Destroyer:
            return MakeSetting<DestroyerSetting>(factory, info, side);
        case UnitType::AircraftCarrier:
            return MakeSetting<AirCraftCarrierSetting>(factory, info, side);
        case UnitType::Worker:
            return MakeSetting<WorkerSetting>(factory, info, side);
        case UnitType::AirPlane:
            return MakeSetting<AirplaneSetting>(factory, info, side);
        case UnitType::Weapon:
            return MakeSetting<WeaponSetting>(factory, info, side);
        // The kind that an EventInfo gives itself in its constructor, so each cast of a skill ends
        // up here.
        case UnitType::PeriodAliveUnit:
            return MakeSetting<EventUnitSetting>(factory, info, side);
        case UnitType::OnceUnit:
            return MakeSetting<OnceUnitSetting>(factory, info, side);
        case UnitType::AuraUnit:
            return MakeSetting<AuraUnitSetting>(factory, info, side);
        default:
            return nullptr;
    }
}

}  // namespace

Handle<IUnitSetting> ServerSettingFactory::CreateSetting(IUnitInfo& info) {
    return MakeSettingOfType(*this, info, SettingsFor::Server);
}

Handle<IUnitSetting> ClientSettingFactory::CreateSetting(IUnitInfo& info) {
    // The settings that this one holds come through here too, and so before it.
    Handle<IUnitSetting> setting = MakeSettingOfType(*this, info, SettingsFor::Client);
    // Null for a kind without a setting, which is passed on to the caller as it is.
    if (setting) FetchPreloadTemplates(setting->TemplatePath);
    return setting;
}

void ClientSettingFactory::FetchPreloadTemplates(std::string_view path) {
    // The empty path of a setting without a template is dropped. The look-up takes the view, so a
    // string is built only for a path that is new.
    if (!path.empty() && !_preloadTemplates.contains(path)) _preloadTemplates.insert(std::string(path));
}

std::vector<std::string> ClientSettingFactory::PreloadTemplatesList() const {
    return {_preloadTemplates.begin(), _preloadTemplates.end()};
}

Engine::Routine ClientSettingFactory::PreloadTemplates() {
    constexpr int firstWeaponResources = 9001;
    for (const UnitType type :
         {UnitType::Submarine, UnitType::Battleship, UnitType::Destroyer, UnitType::AircraftCarrier}) {
        const int id = BaseShipSetting::GetShipResourceIDByShipType(type);
        // A ship type without a row is passed over here, whereas a missing row for a weapon that
        // is really set up throws.
        if (const auto* const row = TableManager::ShipResourcesSettings::Get(id)) FetchPreloadTemplates(row->Path);
    }
    // Met before the buildings' templates, this path keeps its earlier place in the list. The loop
    // over all rows below may meet it again, which the set ignores.
    if (const auto* const row = TableManager::WeaponResourcesSettings::Get(firstWeaponResources))
        FetchPreloadTemplates(row->Path);
    for (const std::string_view path :
         {rootObjPath::Attackable, rootObjPath::Targetable, rootObjPath::MainTarget, rootObjPath::BattleBuilding})
        FetchPreloadTemplates(path);
    for (const auto& row : TableManager::WeaponResourcesSettings::GetAll()) FetchPreloadTemplates(row.Path);

    const auto& preload = Engine::Service<BattleViewSources>().PreloadTemplate;
    if (!preload) throw std::logic_error("Nobody loads the templates of the battle's views");
    // A copy, because the routine waits over several frames and CreateSetting may add paths
    // meanwhile. With 12 paths asked for, the wait ends at 12, even if a 13th has been met since.
    const std::vector<std::string> paths = PreloadTemplatesList();
    // Each run gets a counter of its own, so late loads of an earlier run raise the old one and
    // cannot end this wait too soon.
    const std::shared_ptr<int> loadedCount = _loadedCount = std::make_shared<int>();
    // The callback shares ownership of the counter and touches neither the factory nor the
    // routine. A load that calls back at once is counted too, and if all do, the loop below waits
    // for no frame.
    for (const std::string& path : paths) preload(path, [loadedCount] { ++*loadedCount; });
    while (*loadedCount < std::ssize(paths)) co_await Engine::NextFrame();
}

}  // namespace GameLogic
