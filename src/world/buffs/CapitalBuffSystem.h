#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "app/subsystems/NetworkSubsystemBase.h"
#include "events/properties/SubscribableField.h"
#include "protocol/messages/Forward.h"

class BonusBook;
class NotifyDueScheduleEvent;
class ScheduleInfoBind;
class ScheduleListChangeEvent;

namespace TableManager {
class CapitalBuffSetting;
class CapitalBuffTypeSetting;
}  // namespace TableManager

/// The rows of the table of that name which the rules tell apart.
enum class CapitalBuffType { KindomBuild = 1, KindomResearch, KindomProduce, BattleFury, Shield, AntiScout };

/// A buff that runs. It is replaced when its job changes.
class CapitalBuffSchedule {
public:
    explicit CapitalBuffSchedule(std::shared_ptr<ScheduleInfoBind> schedule);

    int BuffId;                                           ///< 0 when the job names none
    std::shared_ptr<ScheduleInfoBind> scheduleInfo;       ///< shared with ScheduleSystem
    const TableManager::CapitalBuffSetting* BuffSetting;  ///< null when the table lacks it

    int scheduleId() const;
    /// In Unix seconds.
    std::int64_t startTimeOffset() const;
    std::int64_t duration() const;
};

/// The bonuses that run in the player's capital: the timed jobs of that kind, whose abilities count among his
/// attributes while they last. It asks the server for nothing, and ends no buff by its own clock. A job without a known
/// buff, or with one that runs already, is passed over.
class CapitalBuffSystem : public Subsystems::NetworkSubsystemBase {
public:
    static constexpr SubsystemType SystemId = SubsystemType::CapitalBuffSystem;

    using Buff = std::shared_ptr<const CapitalBuffSchedule>;

    CapitalBuffSystem();
    ~CapitalBuffSystem() override;

    const std::vector<Buff>& GetAllBuff() const { return _buffs; }
    // Null when none runs.
    Buff TryGetCapitalBuff(int buffId) const;
    Buff TryGetCapitalBuffByType(int typeId) const;
    bool HasCapitalBuffActiveInGroup(int typeId) const;
    bool HasCapitalBuffType(CapitalBuffType type) const;
    /// The first that a buff of this type would replace, or null.
    const TableManager::CapitalBuffSetting* GetConflictBuff(const TableManager::CapitalBuffTypeSetting& type) const;

protected:
    bool DoInitProcess() override;
    void OnAttached() override;
    void OnDetached() override;
    void OnConnected() override {}
    void OnReceiveMessage(NetSystem::Message& message) override;

private:
    void OnAddCapitalBuff(const Wire::MSG_GS2CL_CAPITAL_BUFF_ADD_NOTIFY& notify);
    void OnScheduleChanged(const ScheduleListChangeEvent& event);
    void OnNotifyDueSchedule(const NotifyDueScheduleEvent& event);

    Buff FindBySchedule(int scheduleId) const;
    void ReloadAllBuff();
    void AddBuff(const std::shared_ptr<ScheduleInfoBind>& schedule);
    void UpdateBuff(const std::shared_ptr<ScheduleInfoBind>& schedule);
    void RemoveBuff(int buffId);
    void AddBuffAbility(const TableManager::CapitalBuffSetting& buff);
    void RemoveBuffAbility(int buffId);
    void UpdateRedPoint();

    std::vector<Buff> _buffs;  ///< no two with the same buff or job
    const std::unique_ptr<BonusBook> _bonuses;
    CommonUtility::EventSystem::SubscribableField<int> _capitalBuffCount;  ///< of those that the menu lists
};
