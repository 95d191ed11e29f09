/*
 * Shows one running job: Init takes it and sets what stays the same, the picture and two texts,
 * while Refresh sets what time changes, the bar, the remaining seconds and the button on offer.
 * OnFrame repeats Refresh whenever the ticker ticks. Help, free finish and cancel look up the
 * system they need at the click, and do nothing if it is absent.
 */
#include "jobs/screens/ScheduleUI.h"

#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/loop/Runtime.h"
#include "engine/template/Operations.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "jobs/schedules/NormalScheduleInfo.h"
#include "jobs/schedules/ScheduleSystem.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/HomeBase.h"
#include "research/tech/TechSystem.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/time/TimeText.h"
#include "views/items/SpeedUpRequester.h"

ENGINE_COMPONENT(ScheduleUI);
ENGINE_OPERATION(ScheduleUI, OnClickSpeedUp);
ENGINE_OPERATION(ScheduleUI, OnClickHelp);
ENGINE_OPERATION(ScheduleUI, OnClickFree);
ENGINE_OPERATION(ScheduleUI, OnClickCancel);

namespace {

// Asking and withdrawing share this name; with two different ones the question would outlast the
// job it is about.
constexpr const char* CancelQuestion = "CancelResearch";

}  // namespace

void ScheduleUI::Init(std::shared_ptr<ScheduleInfoBind> bind) {
    _schedule = std::move(bind);
    if (!_schedule) return;
    const NormalScheduleInfo line(_schedule, false);
    if (Icon)
        _picture.Load(line.IconPath, {this, [this](std::shared_ptr<Engine::Sprite> sprite) {
                                          // The sprite comes through a callback, and a load that
                                          // yields none leaves the picture already shown.
                                          if (sprite) Icon->SetSprite(std::move(sprite));
                                      }});
    if (TitleText) TitleText->SetStringKey(line.NameKey);
    if (StateText) StateText->SetStringKey(line.StatusKey);
    Refresh();
}

void ScheduleUI::Refresh() {
    if (!_schedule) return;
    const std::int64_t remaining = _schedule->RemainingTime();
    if (Bar) Bar->SetFillAmount(_schedule->PassedTimeFinalPercantage());
    if (TimeText) TimeText->SetSeconds(remaining);

    const auto* const player = GetSubsystem<PlayerSystem>();
    // The limit itself counts as free: with 300 seconds of free time, a job with exactly 300 left
    // can be ended. Without a player system nothing is free.
    const bool free = player && _schedule->CanUseVipFreeTime() && remaining <= player->FreeSpeedUpTime().Value();
    const auto show = [](Engine::Button* button, bool isShown) {
        if (button) button->GetObject().SetActive(isShown);
    };
    // Exactly one of the three conditions holds, with free before help and help before speeding
    // up.
    show(FreeButton, free);
    show(HelpButton, !free && _schedule->GuildHelp);
    show(SpeedUpButton, !free && !_schedule->GuildHelp);
}

void ScheduleUI::OnFrame() {
    if (_ticker.Ticks(GetRuntime().Time().delta)) Refresh();
}

void ScheduleUI::ClearSchedule() {
    // The job is let go before the question is withdrawn; a second call finds none and does
    // nothing.
    if (std::exchange(_schedule, nullptr)) WithdrawQuestion();
}

bool ScheduleUI::IsResearch() const {
    return _schedule && _schedule->Type == EScheduleType::eResearch;
}

void ScheduleUI::OnClickSpeedUp() {
    if (_schedule) SpeedUpRequester::Open(*_schedule);
}

void ScheduleUI::OnClickHelp() {
    if (auto* const guild = GetSubsystem<GuildSystem>(); guild && _schedule)
        guild->RequestRegisterGuildHelp(_schedule->UId);
}

void ScheduleUI::OnClickFree() {
    if (auto* const research = GetSubsystem<TechSystem>(); research && IsResearch()) research->FreeFinish();
}

void ScheduleUI::OnClickCancel() {
    if (!IsResearch()) return;
    // Copies the id, since the panel may hold another job or none when the answer comes.
    const auto cancel = [id = _schedule->UId] {
        const auto* const schedules = GetSubsystem<ScheduleSystem>();
        auto* const research = GetSubsystem<TechSystem>();
        // The request names no job, and another may have begun by now.
        if (schedules && research && schedules->TryGetScheduleByUId(id)) research->CancelTech(id);
    };
    MessageBoxManager::Ask({.name = CancelQuestion,
                            .title = "{UI_Tech_Cancel_Confirm_Title}",
                            .content = "{UI_Tech_Cancel_Confirm_Info}",
                            .onYes = {this, cancel}});
}

void ScheduleUI::WithdrawQuestion() {
    MessageBoxManager::Withdraw(CancelQuestion);
}
