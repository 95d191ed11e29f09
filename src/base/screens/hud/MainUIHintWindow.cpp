/*
 * Fills one shared hint window with the text for might, energy or stamina and hangs it below the
 * field that was clicked. MainUIHintField passes its own transform to the Show method of its type,
 * which sets _type, registers listeners where values can change, and writes the text. OnFrame then
 * rewrites the energy or stamina text at short intervals so that the countdown moves. Energy
 * counts towards a stored end time, while stamina asks the player's state for the remaining time
 * at each rewrite.
 */
#include "base/screens/hud/MainUIHintWindow.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "battle/stage/BattleSystem.h"
#include "core/text/ORVUtility.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "player/system/Accumulation.h"
#include "player/system/PlayerSystem.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/growth/PlayerLevelSettings.h"

ENGINE_COMPONENT(MainUIHintWindow);
ENGINE_COMPONENT(MainUIHintField);

namespace {

constexpr float HintRefreshInterval = 0.1f;  // seconds
/// The privilege that limits how many stamina items may be used.
constexpr int StaminaItemPrivilege = 6;

std::string CountdownLine(const std::string& key, std::int64_t seconds) {
    return "<color=#00FF00>\n" + key + ORVUtility::SecondsToRemainingTimeString(seconds);
}

}  // namespace

void MainUIHintWindow::ShowPower(Engine::Transform* parent) {
    HOTFIX(ShowPower, parent);
    _type = HintType::Power;
    Content->SetStringKey("{MainUI_Tip_Might}");
    ShowWindow(parent);
}

void MainUIHintWindow::ShowEnergy(Engine::Transform* parent) {
    HOTFIX(ShowEnergy, parent);
    _type = HintType::Energy;
    // While a countdown still runs, its listeners and end time are in force and are kept.
    // Otherwise both are set up anew, as the energy may have changed its course.
    if (!_energyCountDown || _energyEndTime <= Core::DateTime::UtcNow()) {
        if (const auto* const player = GetSubsystem<PlayerSystem>()) {
            constexpr auto refresh = &MainUIHintWindow::RefreshEnergyEndTime;
            Replace(_energyListener, player->Energy().AddValueChangeListener(refresh, this));
            Replace(_maxEnergyListener, player->MaxEnergy().AddValueChangeListener(refresh, this));
        }
        RefreshEnergyEndTime();
    }
    SetEnergyString();
    ShowWindow(parent);
}

void MainUIHintWindow::ShowStamina(Engine::Transform* parent) {
    HOTFIX(ShowStamina, parent);
    _type = HintType::Stamina;
    if (const auto* const player = GetSubsystem<PlayerSystem>()) {
        constexpr auto refresh = &MainUIHintWindow::RefreshStaminaUseContent;
        Replace(_vipListener, player->Vip().AddValueChangeListener(refresh, this));
        if (const auto* const stages = GetSubsystem<BattleSystem>())
            Replace(_usePVEItemCountListener, stages->PVEItemCount().AddValueChangeListener(refresh, this));
        // The listeners report only later changes, so the line with the use count is made once by
        // hand before the text is put together.
        RefreshStaminaUseContent();
    }
    SetStaminaString();
    ShowWindow(parent);
}

void MainUIHintWindow::ShowWindow(Engine::Transform* parent) {
    HOTFIX(ShowWindow, parent);
    Show();
    GetTransform().SetParent(parent, Engine::Keep::LocalPlacement);
}

void MainUIHintWindow::OnFrame() {
    HOTFIX(OnFrame);
    // The text on might holds no time and needs no rewriting.
    if (_type == HintType::Power) return;
    // Frame times add up until the interval is reached. With frames of 0.04 seconds the text is
    // rewritten on the third, at 0.12, and the sum starts again from 0.
    _timeStamp += GetRuntime().Time().delta;
    if (_timeStamp < HintRefreshInterval) return;
    _timeStamp = 0;
    if (_type == HintType::Energy)
        SetEnergyString();
    else
        SetStaminaString();
}

void MainUIHintWindow::OnDestroyFromBase() {
    HOTFIX(OnDestroyFromBase);
    // The listeners hold this window, so they must end with it.
    for (auto* const held : {&_energyListener, &_maxEnergyListener, &_usePVEItemCountListener, &_vipListener})
        Replace(*held, nullptr);
}

void MainUIHintWindow::RefreshEnergyEndTime() {
    HOTFIX(RefreshEnergyEndTime);
    const auto* const player = GetSubsystem<PlayerSystem>();
    if (!player || !player->EnergyState()) return;
    const float seconds = player->EnergyState()->GetEstimatedTimeToFull();
    // Energy that does not grow is never full.
    _energyCountDown = seconds > 0 && std::isfinite(seconds);
    if (_energyCountDown) _energyEndTime = Core::DateTime::UtcNow().AddSeconds(seconds);
}

void MainUIHintWindow::SetEnergyString() {
    HOTFIX(SetEnergyString);
    std::string text = "{MainUI_Tip_Energy}";
    const Core::DateTime now = Core::DateTime::UtcNow();
    // Clearing the flag makes the next ShowEnergy set up its listeners and end time again. It also
    // keeps the remaining time below from going negative.
    if (_energyEndTime <= now) _energyCountDown = false;
    // Whole seconds only: 1.9 seconds left are shown as 1.
    if (_energyCountDown)
        text += CountdownLine("{UI_UIMonster_13}", (_energyEndTime - now).Count() / Core::TimeSpan::TicksPerSecond);
    Content->SetStringKey(text);
}

void MainUIHintWindow::RefreshStaminaUseContent() {
    HOTFIX(RefreshStaminaUseContent);
    const auto* const player = GetSubsystem<PlayerSystem>();
    const auto* const stages = GetSubsystem<BattleSystem>();
    if (player && stages) SetStaminaUseContent(player->Vip().Value(), stages->PVEItemCount().Value());
}

void MainUIHintWindow::SetStaminaUseContent(int vip, int use) {
    HOTFIX(SetStaminaUseContent, vip, use);
    const auto* const privilege = TableManager::VIPDataSettings::Find(StaminaItemPrivilege, vip);
    // A VIP level without a row for this privilege counts as a limit of 0, and then the line is
    // left out.
    const int limit = privilege ? privilege->Value1 : 0;
    // With 2 uses out of 5 the line ends in "2/5". The text key goes in as an argument because its
    // braces would be read as a placeholder within the pattern.
    _staminaUseContent =
        limit < 1 ? "" : Core::Format("<color=#00FF00>\n{0} {1}/{2}", "{UI_Stage_StaminaUseCount}", use, limit);
}

void MainUIHintWindow::SetStaminaString() {
    HOTFIX(SetStaminaString);
    std::string text = "{MainUI_Tip_Stamina}" + _staminaUseContent;
    const auto* const player = GetSubsystem<PlayerSystem>();
    // A time of 0 or less until the next point means that no countdown is shown, neither for one
    // point nor for the full stamina.
    if (const auto* const stamina = player ? player->StaminaState() : nullptr;
        stamina && stamina->GetOnePointTime() > 0)
        text += CountdownLine("{UI_Stage_StaminaTime1}", stamina->GetOnePointTime()) +
                CountdownLine("{UI_Stage_StaminaTime}", stamina->GetEstimatedTimeToFull());
    Content->SetStringKey(text);
}

// The new listener is already registered when this is entered, as the caller makes it for the
// argument; only then does the old one end. Passing null just ends the old one.
void MainUIHintWindow::Replace(Counted<EventListener>& held, Counted<EventListener> listener) {
    if (held) held->Unregister();
    held = std::move(listener);
}

void MainUIHintField::OnClick() {
    HOTFIX(OnClick);
    switch (type.Get()) {
        case MainUIHintWindow::HintType::Power:
            return hintWindow->ShowPower(&GetTransform());
        case MainUIHintWindow::HintType::Energy:
            return hintWindow->ShowEnergy(&GetTransform());
        case MainUIHintWindow::HintType::Stamina:
            return hintWindow->ShowStamina(&GetTransform());
    }
}
