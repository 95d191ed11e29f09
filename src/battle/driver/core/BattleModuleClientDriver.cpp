/*
 * Lends client drivers from a shared pool and equips them with the client's factories for settings
 * and units. Allocate takes a driver out and OnRelease puts it back when its last user is gone.
 * The preload methods pass through to the setting factory and do nothing while there is none.
 */
#include "battle/driver/core/BattleModuleClientDriver.h"

#include "battle/units/factories/UnitFactory.h"
#include "battle/units/settings/SettingFactory.h"

namespace GameLogic {

BattleModuleClientDriver::ClientPool& BattleModuleClientDriver::Pool() {
    using namespace Utility::MemoryManagement;
    static std::atomic<ClientPool*> s_poolRefCountedObject = nullptr;
    constexpr int s_poolSize = 10;
    return ObjectPoolManager::Instance().CreatePool(
        typeid(BattleModuleClientDriver), s_poolSize,
        [] { return std::unique_ptr<IRefCountedObject>(new BattleModuleClientDriver); }, s_poolRefCountedObject);
}

Lent<BattleModuleClientDriver> BattleModuleClientDriver::Allocate() {
    ClientPool& pool = Pool();
    auto& driver = static_cast<BattleModuleClientDriver&>(pool.Allocate());
    // The driver holds on to its pool while it is lent, so the pool cannot be destroyed before the
    // driver returns.
    driver._home = pool.shared_from_this();
    driver.Retain();
    return Lent<BattleModuleClientDriver>(&driver);
}

void BattleModuleClientDriver::OnRelease() {
    // _home is emptied before Free, so a pooled driver does not keep its own pool alive. The
    // temporary holds the pool until Free is done.
    if (UseCount() == 0) std::exchange(_home, nullptr)->Free(*this);
}

std::unique_ptr<ISettingFactory> BattleModuleClientDriver::CreateSettingFactory() {
    return std::make_unique<ClientSettingFactory>();
}

std::unique_ptr<IUnitFactory> BattleModuleClientDriver::CreateUnitFactory() {
    return std::make_unique<ClientUnitFactory>(Module());
}

void BattleModuleClientDriver::SetConfiguration(const BattleModule::ModuleConfiguration& configuration,
                                                FieldQuery::CAMethod caMode) {
    Module().Configuration = configuration;
    Module().SetShipAvoidanceMethod(caMode);
}

void BattleModuleClientDriver::InitEvent(BattleModule::OnFinished OnFinish,
                                         std::function<void(int, std::shared_ptr<Simulator::EventLog>)> OnLog) {
    // Finish callbacks add up over several calls, while the log callback is replaced, even by an
    // empty one.
    if (OnFinish) Module().OnFinish.push_back(std::move(OnFinish));
    Module().onLogEvent = std::move(OnLog);
}

ClientSettingFactory* BattleModuleClientDriver::ClientSettings() const {
    // The cast relies on CreateSettingFactory making a ClientSettingFactory. A null factory stays
    // null.
    return static_cast<ClientSettingFactory*>(SettingFactory());
}

std::vector<std::string> BattleModuleClientDriver::PreloadTemplatesList() const {
    return ClientSettings() ? ClientSettings()->PreloadTemplatesList() : std::vector<std::string>();
}

int BattleModuleClientDriver::PreloadedCount() const {
    return ClientSettings() ? ClientSettings()->LoadedCount() : 0;
}

Engine::Routine BattleModuleClientDriver::PreloadTemplates() {
    if (ClientSettings()) co_await ClientSettings()->PreloadTemplates();
}

}  // namespace GameLogic
