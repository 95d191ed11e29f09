#pragma once

namespace TableManager {
class QuestSetting;
class SevenDaysEvenSetting;
}  // namespace TableManager

/// A quest of one day of the seven-day event, as the window lists it.
class SevenDayListItemInfo {
public:
    enum class ItemState { UnFinish, Finish, Received };

    explicit SevenDayListItemInfo(const TableManager::SevenDaysEvenSetting& setting);

    const TableManager::SevenDaysEvenSetting& Setting;
    const TableManager::QuestSetting* const QuestSetting;  ///< null when the tables lack it

    ItemState State() const { return _state; }
    /// Of what the quest counts; -1 while nothing was counted.
    int Progress() const { return _progress; }
    void UpdateState();

private:
    ItemState _state = ItemState::UnFinish;
    int _progress = 0;
};
