#pragma once

#include <memory>
#include <vector>

#include "tables/items/ItemTypes.h"
#include "tools/robots/core/RobotModule.h"

class ItemInfoBind;
class ItemSystem;
class ScheduleInfoBind;

using RobotItems = std::vector<std::shared_ptr<ItemInfoBind>>;

/// In the order of the table.
RobotItems OwnedItemsOfType(const ItemSystem& items, EItemType type);

/// Shortens marches, the builders' job, the research and the yards' jobs, as far as the panel allows each.
class AutoSpeedUpModule final : public RobotModule<AutoSpeedUpModule> {
public:
    AutoSpeedUpModule() : RobotModule("", 1) {}

    using Pack = std::vector<std::pair<std::shared_ptr<ItemInfoBind>, int>>;
    /// The owned speed-ups that fit into the job, the largest first. Both lists ascend by their effect. A job that has
    /// free time is brought below that, if one more of the smallest does it. Nothing when all would be wasted.
    static std::optional<Pack> ChoosePack(std::int64_t remainingTime, std::optional<float> freeTime,
                                          const RobotItems& specified, const RobotItems& general);

private:
    bool Act(const RobotModuleConfig& config) override;
    bool AutoSpeedUpTroop();
    bool AutoSpeedUpBuilding();
    bool AutoSpeedUpTech();
    /// Answers false, whatever it sends.
    bool AutoSpeedUpShipProduce();
    bool HandleAutoSpeedUpData(const ScheduleInfoBind* schedule);

    float _freeSpeedUpTime = 0;
};

/// Uses a stack of items of one type. Without a type it recalls troops and moves the capital, as the panel allows.
class AutoUseItemModule final : public RobotModule<AutoUseItemModule> {
public:
    AutoUseItemModule() : RobotModule("UseItem", 1) {}

    /// For the next attempt alone.
    EItemType autoUseTargetItemType = EItemType::eUNKNOWN;

private:
    bool Act(const RobotModuleConfig& config) override;
    bool UseStack(EItemType type, bool isPack);
    bool RecallAllArrivedTroop();
    bool CheckTransportItemUse(float dt);
    bool CheckRecallTroop();

    RobotGate _transportTimer;
};
