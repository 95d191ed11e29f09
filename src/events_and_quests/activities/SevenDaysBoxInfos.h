#pragma once

#include <memory>
#include <vector>

#include "core/types/OrderedMap.h"
#include "events_and_quests/activities/ActivityTypes.h"

namespace TableManager {
class LevelFunctionSetting;
}

/// The treasure box of one level of the seven-day event.
class SevenDaysBoxInfo {
public:
    explicit SevenDaysBoxInfo(const TableManager::LevelFunctionSetting& setting);

    const int Level;
    const int RewardId;

    TreasureBoxState State() const { return _state; }
    void SetState(TreasureBoxState state) { _state = state; }

private:
    TreasureBoxState _state = TreasureBoxState::UnFinish;
};

/// All boxes by their levels, in the order of the table.
class SevenDaysBoxInfos {
public:
    SevenDaysBoxInfos();

    const std::vector<const TableManager::LevelFunctionSetting*>& BoxSettings() const { return _boxSettings; }
    auto begin() const { return _boxInfos.begin(); }
    auto end() const { return _boxInfos.end(); }
    /// Null for a level without one. A box that the current level has reached becomes finished first.
    std::shared_ptr<SevenDaysBoxInfo> GetBoxInfoByLevel(int currentLevel, int level);

    // These were opened.
    void Load(const std::vector<int>& levels);
    void Add(int level);
    void Clear();

private:
    std::vector<const TableManager::LevelFunctionSetting*> _boxSettings;
    Core::OrderedMap<int, std::shared_ptr<SevenDaysBoxInfo>> _boxInfos;
};
