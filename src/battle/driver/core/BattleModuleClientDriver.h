#pragma once

#include "battle/driver/BattleModuleDriver.h"
#include "engine/loop/Routine.h"

namespace GameLogic {

class ClientSettingFactory;

/// The driver of a battle that is watched: its units ask for views, and it knows which templates these need. It has a
/// pool of its own.
class BattleModuleClientDriver final : public BattleModuleDriver {
public:
    static Lent<BattleModuleClientDriver> Allocate();
    static Lent<BattleModuleClientDriver> AllocateSelf() { return Allocate(); }
    static void SetReserveSize(int size) { Pool().SetReservedCount(size); }

    // Both come after InitBattleModule and last until Dispose.
    void SetConfiguration(const BattleModule::ModuleConfiguration& configuration, FieldQuery::CAMethod caMode);
    /// `OnLog` takes the driver's place: WriteLogFile has only what it passes on to OnLogEvent.
    void InitEvent(BattleModule::OnFinished OnFinish,
                   std::function<void(int frameCount, std::shared_ptr<Simulator::EventLog>)> OnLog);

    /// All units of the battle.
    const UnitContainer& GetEnumerator() { return Module().Container(); }

    // The templates of the views that this driver's battles have needed; none before the first.
    std::vector<std::string> PreloadTemplatesList() const;
    int PreloadedCount() const;
    Engine::Routine PreloadTemplates();

private:
    using BattleModuleDriver::InitEvent;
    using ClientPool = Utility::MemoryManagement::RefCountedObjectPool;

    static ClientPool& Pool();
    void OnRelease() override;
    std::unique_ptr<ISettingFactory> CreateSettingFactory() override;
    std::unique_ptr<IUnitFactory> CreateUnitFactory() override;
    ClientSettingFactory* ClientSettings() const;

    std::shared_ptr<ClientPool> _home;
};

}  // namespace GameLogic
