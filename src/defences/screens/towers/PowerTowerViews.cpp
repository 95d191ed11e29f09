/*
 * Holds the parts that several power tower windows share: the charge bar, the production job, the
 * type tabs and a few helpers. For the charge and the job, Show decides whether the part is
 * visible and fills it, and the Follow methods then update time and bar. KeepKnown belongs before
 * the views, because the charge view dereferences a tower's settings without a check.
 */
#include "defences/screens/towers/PowerTowerViews.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "jobs/schedules/NormalScheduleInfo.h"
#include "jobs/schedules/ScheduleInfoBind.h"
#include "jobs/schedules/ScheduleSystem.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/base/PowerTowerSettings.h"
#include "tables/items/AttributeTypeSettings.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/numbers/AmountText.h"
#include "ui/time/TimeText.h"
#include "views/items/SpeedUpRequester.h"

// The charge.

void PowerTowerChargeView::Show(const PowerTowerInfo& tower) {
    root->SetActive(tower.IsBuffUp());
    // An uncharged tower leaves here, before its settings are read.
    if (!tower.IsBuffUp()) return;
    // Without a colour asset the bar keeps the colour that it has.
    if (colors.Get()) fill->SetColor(colors.Get()->GetColor(PowerTowerType(tower.Setting()->Type)));
    FollowTime(tower);
    FollowBar(tower);
}

void PowerTowerChargeView::FollowTime(const PowerTowerInfo& tower) {
    time->SetSeconds(tower.RestBuffUpTime());
}

void PowerTowerChargeView::FollowBar(const PowerTowerInfo& tower) {
    const int whole = tower.EffectSetting()->Time;
    // The bar takes the share that is left, so 30 of 120 gives 0.25. Both are made floats because
    // integer division would give 0 until the charge was full, and the check avoids dividing by a
    // zero duration.
    bar->SetValue(whole > 0 ? float(tower.RestBuffUpTime()) / float(whole) : 0);
}

// The job.

PowerTowerJobView::Job PowerTowerJobView::Running() {
    const auto* const towers = GetSubsystem<PowerTowerSystem>();
    const auto* const schedules = GetSubsystem<ScheduleSystem>();
    if (!towers || !schedules || !towers->ProducingPowerTower()) return nullptr;
    return schedules->TryGetScheduleByUId(towers->ProducingScheduleId());
}

namespace {

// Show and Cancel must use the same name, since the question is withdrawn by it.
constexpr const char* CancelQuestion = "PowerTowerCancel";

}  // namespace

void PowerTowerJobView::Show(Job running) {
    job = std::move(running);
    root->SetActive(job != nullptr);
    // Once the job is gone there is nothing left to cancel, so a question still open about it is
    // taken back.
    if (!job) return MessageBoxManager::Withdraw(CancelQuestion);
    title->SetStringKey(NormalScheduleInfo(job, false).NameKey);
    Follow();
}

void PowerTowerJobView::Follow() {
    // Show may have stored null, so this can be called each frame whether or not a job is running.
    if (!job) return;
    time->SetSeconds(job->RemainingTime());
    bar->SetValue(job->PassedTimeFinalPercantage());
}

void PowerTowerJobView::SpeedUp() const {
    if (job) SpeedUpRequester::Open(*job);
}

void PowerTowerJobView::Cancel(const Engine::Component& owner) {
    const auto* const towers = GetSubsystem<PowerTowerSystem>();
    const auto tower = towers ? towers->ProducingPowerTower() : nullptr;
    if (!tower) return;
    // The tower is fixed when the question is asked, so a later yes cannot hit whichever tower is
    // in production by then. The system is looked up again, as the answer comes later.
    const auto cancel = [tower] {
        if (auto* const system = GetSubsystem<PowerTowerSystem>()) system->RequestCancelProduceTower(*tower);
    };
    MessageBoxManager::Ask({.name = CancelQuestion,
                            .title = "{Building_CancelTitel}",
                            .content = "{PowerTower_Info20}",
                            .onYes = {&owner, cancel}});
}

// The tabs.

PowerTowerTabs::PowerTowerTabs(Engine::FieldOwner* owner)
    : fightToggle(owner, "fightToggle"),
      defenceToggle(owner, "defenceToggle"),
      economicToggle(owner, "economicToggle"),
      otherToggle(owner, "otherToggle") {}

std::optional<PowerTowerType> PowerTowerTabs::Chosen() const {
    using enum PowerTowerType;
    // The order decides when more than one toggle is on: Fight comes before Defence, then
    // Economic, then Other.
    for (const auto& [toggle, type] : {std::pair(&fightToggle, Fight),
                                       {&defenceToggle, Defence},
                                       {&economicToggle, Economic},
                                       {&otherToggle, Other}})
        if ((*toggle)->IsOn()) return type;
    return std::nullopt;
}

// Towers.

void PowerTowerViews::KeepKnown(PowerTowerSystem::Towers& towers) {
    // Either missing row is enough to drop a tower, so for each one left both Setting() and
    // EffectSetting() can be dereferenced.
    std::erase_if(towers, [](const PowerTowerSystem::Tower& tower) {
        if (tower->Setting() && tower->EffectSetting()) return false;
        Debug::LogErrorFormat("power tower {0} is of an unknown kind: {1}, effect {2}", tower->Id(), tower->TableId(),
                              tower->EffectId());
        return true;
    });
}

void PowerTowerViews::ShowEffect(AmountText& text, const TableManager::PowerTowerEffectSetting& effect, float value) {
    const auto* const attribute = effect.TypeSetting();
    // An effect without a known attribute counts as 0 and is shown without special format, as is
    // any display type other than 1 and 2.
    const int display = attribute ? attribute->DisplayType : 0;
    using enum AmountText::TextFormat;
    text.SetFormat(display == 1 ? WithCommas : display == 2 ? Percentage : None);
    text.SetAmount(value);
}

void PowerTowerViews::ShowIcon(Engine::Image& image, const std::shared_ptr<IconIdToSpriteCollection>& icons,
                               int iconId) {
    // Without a collection the image keeps its present sprite.
    if (icons) image.SetSprite(icons->GetSprite(iconId));
}
