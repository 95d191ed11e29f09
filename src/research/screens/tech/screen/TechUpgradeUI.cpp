/*
 * Runs the window of a single research, from what its next level brings to the buttons that begin,
 * hasten or cancel it. Init takes the tech from _initData and looks up its next level, and what is
 * drawn or paid for afterwards rests on these two. _schedule is set only while this very tech is
 * under way, and it decides what both buttons do. Events repeat all or part of this, and a ticker
 * keeps the price and the right button current in between.
 */
#include "research/screens/tech/screen/TechUpgradeUI.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/BuildingEvents.h"
#include "events/catalogue/TechEvents.h"
#include "items/MaterialCheck.h"
#include "items/MessageBoxUtility.h"
#include "items/WorkingFormula.h"
#include "jobs/schedules/ScheduleListEvents.h"
#include "jobs/schedules/ScheduleSystem.h"
#include "jobs/screens/ScheduleUI.h"
#include "player/system/AttributeType.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/HomeBase.h"
#include "research/screens/tech/TechItemUI.h"
#include "research/screens/tech/TechUpgradeUIRefresh.h"
#include "research/screens/tech/screen/TechAbilityList.h"
#include "research/screens/tech/screen/TechRequirementList.h"
#include "research/tech/TechInitData.h"
#include "research/tech/TechSystem.h"
#include "services/audio/AudioPlayerSoundEngine.h"
#include "tables/RowGroups.h"
#include "tables/base/ManufactureSettings.h"
#include "tables/base/TechLevelSettings.h"
#include "tables/growth/TechSettings.h"
#include "ui/hints/HintManager.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/numbers/AmountText.h"
#include "ui/switches/SceneObjectSwitch.h"
#include "ui/time/TimeText.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(TechUpgradeUI);

void TechUpgradeUI::OnStart() {
    HOTFIX(OnStart);
    RegisterListener<NotifyTechRefresh>([this] { Init(); });
    RegisterListener<OnSpaceInfoChanged>([this] { Init(); });  // some need a level of the laboratory
    RegisterListener(&TechUpgradeUI::OnScheduleChanged);
    RegisterListener(&TechUpgradeUI::OnTechUpgradeUIRefresh);
}

void TechUpgradeUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    _initData = std::dynamic_pointer_cast<TechUpgradeInitData>(InitData());
    // The abilities are cleared only here and where another tech is chosen; a mere refresh of the
    // same tech leaves them standing.
    AbilityUI->Clear();
    Init();
}

void TechUpgradeUI::OnFrame() {
    HOTFIX(OnFrame);
    // The remaining time runs down and materials change without a listener here, so the price and
    // the button are worked out again at each tick.
    if (!_ticker.Ticks(GetRuntime().Time().delta) || !_techSetting) return;
    RefreshGold();
    RefreshRightButton();
}

void TechUpgradeUI::OnScheduleChanged(const ScheduleListChangeEvent& event) {
    HOTFIX(OnScheduleChanged, event);
    // The level is the same as before, so only the part that hangs on the schedule is redrawn.
    if (_techSetting && event.ScheduleType == int(EScheduleType::eResearch)) RefreshSchedule();
}

void TechUpgradeUI::OnTechUpgradeUIRefresh(const TechUpgradeUIRefresh& event) {
    HOTFIX(OnTechUpgradeUIRefresh, event);
    if (!_initData || !event.Setting) return;
    // The new tech goes into the data itself, since each later Init reads it from there and would
    // otherwise fall back to the old one.
    _initData->Tech = event.Setting;
    AbilityUI->Clear();
    Init();
}

// What is the case.

const TableManager::ManufactureSetting* TechUpgradeUI::Requirement() const {
    HOTFIX(Requirement);
    return _techLevelSetting ? _techLevelSetting->RequirementSetting() : nullptr;
}

bool TechUpgradeUI::IsConditionPassed() const {
    HOTFIX(IsConditionPassed);
    // At the highest level this is false, which bars both ways of beginning a research.
    return _techLevelSetting && TechSystem::AreConditionsMet(*_techLevelSetting);
}

bool TechUpgradeUI::IsMaterialPassed() const {
    HOTFIX(IsMaterialPassed);
    EItemType lacking{};
    const auto* const requirement = Requirement();
    // No requirement counts as met here, unlike the conditions above, so callers have to test
    // both.
    return !requirement || MaterialCheck::CheckMaterials(requirement->GetMeterialList(), lacking);
}

std::int64_t TechUpgradeUI::RequireTime() const {
    HOTFIX(RequireTime);
    const auto* const requirement = Requirement();
    return requirement
               ? WorkingFormula::RemainingWorkTime(AttributeType::WorkBonusRearching, requirement->RequirementTime)
               : 0;
}

int TechUpgradeUI::FreeTime() {
    HOTFIX_STATIC(TechUpgradeUI, FreeTime);
    const auto* const player = GetSubsystem<PlayerSystem>();
    // Without a player the free time is 0.
    return player ? player->FreeSpeedUpTime().Value() : 0;
}

TechUpgradeUI::RightButton TechUpgradeUI::CurrentRightButton() const {
    HOTFIX(CurrentRightButton);
    if (_schedule) {
        // Finishing free comes before help, and help before speeding up. With 300 free and 299
        // remaining it is FinishFree, if the schedule allows free time; with 301 remaining,
        // GuildHelp decides between the other two.
        if (_schedule->CanUseVipFreeTime() && _schedule->RemainingTime() <= FreeTime()) return RightButton::FinishFree;
        return _schedule->GuildHelp ? RightButton::AskForHelp : RightButton::SpeedUp;
    }
    // Before the start, the whole working time has to fit into the free time: 240 against 300 is
    // free, but only with conditions and materials met as well.
    const bool isFree = RequireTime() <= FreeTime() && IsConditionPassed() && IsMaterialPassed();
    return isFree ? RightButton::ResearchFree : RightButton::Research;
}

// What is shown.

void TechUpgradeUI::Init() {
    HOTFIX(Init);
    const auto* const research = GetSubsystem<TechSystem>();
    _techSetting = _initData && research ? _initData->Tech : nullptr;
    // Without a tech the window stays as it was drawn, and _techSetting is null, which stops the
    // ticker and the schedule event from touching it.
    if (!_techSetting) return;
    // The next level is looked up each time, as a research that has just ended moves it on.
    _techLevelSetting = research->GetNextTechLevel(_techSetting->TechID);
    Refresh();
}

void TechUpgradeUI::Refresh() {
    HOTFIX(Refresh);
    RefreshLevel();
    // This also sets the right button, which needs the new _schedule; hence there is no call for
    // it here.
    RefreshSchedule();
    RefreshGold();
}

void TechUpgradeUI::RefreshLevel() {
    HOTFIX(RefreshLevel);
    const int techId = _techSetting->TechID;
    ItemUI->Init(*_techSetting, false, nullptr);
    // The present level is derived from the next: next level 5 means 4 has been reached, and next
    // level 1 means 0. With no next level it is the highest one.
    AbilityUI->ShowAbilityList(
        techId, _techLevelSetting ? _techLevelSetting->Level - 1 : TableManager::TechLevelSettings::GetMaxLevel(techId),
        _techLevelSetting);
    const auto* const requirement = Requirement();
    MaxLevelText->SetActive(!_techLevelSetting);
    BottomParent->SetActive(_techLevelSetting);
    OriginalTimeText->SetSeconds(requirement ? requirement->RequirementTime : 0);
    // The first time is the plain one from the table, this one has the bonus taken into account.
    ActuallyTimeText->SetSeconds(RequireTime());
}

void TechUpgradeUI::RefreshSchedule() {
    HOTFIX(RefreshSchedule);
    const auto* const schedules = GetSubsystem<ScheduleSystem>();
    // The schedule is found by its type alone and may belong to another tech, so the running level
    // has to be traced to its owner first.
    const bool isThisOne =
        TableManager::OwnerOf(NeedSubsystem<TechSystem>().UpgradingTechLevelId()) == _techSetting->TechID;
    _schedule = isThisOne && schedules ? schedules->TryGetScheduleByType(EScheduleType::eResearch) : nullptr;
    RequirementUI->Show(_schedule ? nullptr : Requirement());  // all of it has been paid
    _schedule ? ResearchScheduleUI->Init(_schedule) : ResearchScheduleUI->ClearSchedule();
    LeftButtonSwitch->Switch(int(_schedule ? LeftButton::Cancel : LeftButton::ResearchForGold));
    StateSwitch->Switch(_schedule ? 1 : 0);
    RefreshRightButton();
}

void TechUpgradeUI::RefreshGold() {
    HOTFIX(RefreshGold);
    const auto* const requirement = Requirement();
    // The price is kept, because the purchase later compares and charges this number and not one
    // worked out on the side.
    _gold = requirement ? WorkingFormula::FinishAtOnceGold(AttributeType::WorkBonusRearching, *requirement) : 0;
    GoldAmountText->SetAmount(_gold);
}

void TechUpgradeUI::RefreshRightButton() {
    HOTFIX(RefreshRightButton);
    const RightButton button = CurrentRightButton();
    // Gold is not taken for what would cost none, so the instant button is off while the research
    // is free.
    InstantButtonInteractable.Raise(IsConditionPassed() && button != RightButton::ResearchFree);
    // Beginning the normal way needs the materials too, which the instant button does not ask for.
    UpgradeButtonInteractable.Raise(IsConditionPassed() && IsMaterialPassed());
    RightButtonSwitch->Switch(int(button));
}

// What the buttons do.

void TechUpgradeUI::OnClickLeft() {
    HOTFIX(OnClickLeft);
    _schedule ? ResearchScheduleUI->OnClickCancel() : ResearchForGold();
}

void TechUpgradeUI::ResearchForGold() {
    HOTFIX(ResearchForGold);
    // Only the conditions are tested; lacking materials do not stop a purchase with gold.
    if (!IsConditionPassed()) return HintManager::PushHintMessage("{UI_Tech_Unsatisfied}");
    if (NeedSubsystem<PlayerSystem>().Gold().Value() < _gold) return MessageBoxUtility::GoldNotEnough();
    // The level and the price are copied, because events and the ticker can change both fields
    // while the question is still open.
    const auto research = [this, level = _techLevelSetting, price = _gold] {
        // The price was for this level, and may have risen.
        if (level != _techLevelSetting) return;
        RefreshGold();
        // If 100 was agreed and it is 120 now, the player is asked again; at 90 the research goes
        // ahead for 90.
        if (_gold > price) return ResearchForGold();
        NeedSubsystem<TechSystem>().UpgradeTechAtOnce(level->TechLevelID, false, _gold);
    };
    MessageBoxManager::Instance()->ShowPurchaseCheck(_gold, {this, research});
}

void TechUpgradeUI::OnClickRight() {
    HOTFIX(OnClickRight);
    if (!_schedule) return Research();
    audioPlayer->PlayByIndex(0);
    // The case is worked out at the click, since the remaining time may have come under the free
    // limit after the button was last drawn.
    switch (CurrentRightButton()) {
        case RightButton::FinishFree:
            return ResearchScheduleUI->OnClickFree();
        case RightButton::AskForHelp:
            return ResearchScheduleUI->OnClickHelp();
        default:
            return ResearchScheduleUI->OnClickSpeedUp();
    }
}

void TechUpgradeUI::Research() {
    HOTFIX(Research);
    if (!IsConditionPassed()) return HintManager::PushHintMessage("{UI_Tech_Unsatisfied}");
    if (!IsMaterialPassed()) return HintManager::PushHintMessage("{Building_NoResource}");
    TechSystem& research = NeedSubsystem<TechSystem>();
    // Conditions and materials have passed by now, so the time alone decides whether it is free.
    const bool isFree = RequireTime() <= FreeTime();
    // A free research is done at once and needs no place in the line, so it may go ahead while
    // another one runs.
    if (!isFree && research.UpgradingTechLevelId() > 0) return HintManager::PushHintMessage("{UI_Tech_Line_Busy}");
    audioPlayer->PlayByIndex(1);
    // This call takes the id of the level, while UpgradeTech below takes that of the tech. The
    // window stays open after a free research and closes after a timed one.
    if (isFree) return research.UpgradeTechAtOnce(_techLevelSetting->TechLevelID, true, 0);
    research.UpgradeTech(_techSetting->TechID);
    Close();
}

void TechUpgradeUI::Close() {
    HOTFIX(Close);
    UIManager& windows = *UIManager::Instance();
    // Opened for one tech, there may be no groups to go back to, so the history is dropped and
    // TechUI shown afresh.
    if (_initData && _initData->CloseAllUI) {
        windows.DestroyAllBacktrack();
        windows.Show(UIName::TechUI);
    } else {
        // This window has to go first: the tree returns only then, and is destroyed in its turn.
        DestroyUI();  // upon which the tree comes back
        windows.DestroyUI(UIName::TechTreeUI);
    }
}
