/*
 * Shows the event's score and fills its boxes from a shared SevenDaysInfo. Set supplies that
 * record and may be called again; point events then redraw score and boxes, and a gift event marks
 * one box as received.
 */
#pragma once

#include <map>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class ActiviyScoreInfo;
class LanguageSwitcher;
class LevelProgressBar;
class SevenDaysInfo;
class SevenDaysRefreshGiftEvent;
class TreasureBoxItem;

/// The points of the seven-day event and the boxes that they open.
class TreasureBoxPanel : public BaseComponent {
public:
    void Set(std::shared_ptr<SevenDaysInfo> info);

    void OnCreated() override;

private:
    void UpdateScore(const ActiviyScoreInfo& score);
    void UpdateBoxView();
    void OnGift(const SevenDaysRefreshGiftEvent& event);
    void OnPoints();

    Engine::Field<LanguageSwitcher> AccumulatePoint{this, "AccumulatePoint"};
    Engine::Field<LevelProgressBar> ProgressBar{this, "ProgressBar"};
    Engine::FieldList<TreasureBoxItem> BoxList{this, "BoxList"};  ///< by their levels, from 1

    // Keyed by box level; UpdateBoxView fills it for OnGift.
    std::map<int, Engine::Ref<TreasureBoxItem>> _levelToBoxItem;
    std::shared_ptr<SevenDaysInfo> _sevenDaysInfo;
};
