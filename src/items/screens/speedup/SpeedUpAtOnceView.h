#pragma once

#include <chrono>
#include <optional>

#include "engine/loop/Clock.h"
#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "items/screens/speedup/SpeedUpChoice.h"
#include "ui/binding/InvokeEvents.h"
#include "ui/lists/RecordRows.h"

class ItemInfoBindView;
class ListScrollRect;
class NormalScheduleInfo;
class ScheduleInfoBind;
class UITextHandler;

/// Lets the player confirm the speed-ups that were chosen for him, or drop some first. It closes by itself when the job
/// ends, and after two minutes.
class SpeedUpAtOnceView : public BaseComponent {
public:
    /// Does nothing while it is open. The callback takes the place of the request when, by the time he confirms, the
    /// choice is more than the job still needs.
    void InitView(const std::shared_ptr<ScheduleInfoBind>& schedule, const SpeedUpChoice& choice,
                  const Engine::Callback<void()>& onNeedRefresh);
    bool IsShowing() const { return GetObject().IsActiveSelf(); }
    virtual void Show();
    virtual void Hide();

    void OnConfirm();
    void OnCancelClick(int itemId);

    void OnFrame() override { RefreshPerframe(); }

private:
    static constexpr std::chrono::seconds LongestOpen{120};

    void RefreshUsedTotalTime();
    void ShowRow(ItemInfoBindView& row, const SpeedUpChoice::value_type& chosen);
    void RefreshPerframe();

    Engine::Field<ListScrollRect> listScrollRect{this, "listScrollRect"};
    Engine::Field<ItemInfoBindView> rowTemplate{this, "template"};
    StringInvokeEvent scheduleTitleInvoke{this, "scheduleTitleInvoke"};
    FloatInvokeEvent percentInvoke{this, "percentInvoke"};
    Engine::Field<UITextHandler> remainTimeText{this, "remainTimeText"};
    StringInvokeEvent tryUsedTimeInvoke{this, "tryUsedTimeInvoke"};  ///< what the choice saves in all

    std::shared_ptr<NormalScheduleInfo> _scheduleInfo;
    std::optional<std::int64_t> _lastRemainingTimeCached;
    SpeedUpChoice _inputData;
    RecordRows _rows{listScrollRect};
    Engine::Clock::Duration _openViewTime{};
    Engine::Callback<void()> _onNeedRefreshOccur;
};
