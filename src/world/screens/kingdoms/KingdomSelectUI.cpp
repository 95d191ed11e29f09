/*
 * Lets the player look through the kingdoms page by page, jump to one by number, and move to one
 * as a newcomer. The controller does the turning and the camera work and reports back through
 * events. A jump is a chain of such moves: _targetPageIndex and _targetKingdomId remember where it
 * leads, and each end event starts the next step. A click on a kingdom opens the migration panel,
 * whose condition rows are checked at once and then again whenever a listener reports a change,
 * until the window is hidden.
 */
#include "world/screens/kingdoms/KingdomSelectUI.h"

#include <cstdlib>

#include "alliance/GuildChangeEvents.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/settings/StaticGameSetting.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/config/ConstantDefine.h"
#include "core/log/Debug.h"
#include "core/text/ParseInteger.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"
#include "events/catalogue/ItemEvents.h"
#include "items/ItemSystem.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Session.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/items/ItemSettings.h"
#include "ui/hints/HintManager.h"
#include "ui/images/IconLoader.h"
#include "ui/numbers/AmountText.h"
#include "world/buffs/CapitalBuffEvent.h"
#include "world/buffs/CapitalBuffSystem.h"
#include "world/fleets/FleetEvents.h"
#include "world/fleets/FleetSystem.h"
#include "world/scene/planets/KingdomSelectUIController.h"
#include "world/sync/WorldMapSystem.h"

ENGINE_COMPONENT(KingdomSelectUI);

namespace {

int KingdomToShow() {
    if (const auto* const build = Utility::StaticGameSetting::Instance();
        build && build->DebugSetting().KingdomUIDebugMode())
        return 180;
    return NeedSubsystem<PlayerSystem>().PlayerPosition().Value().k;
}

}  // namespace

void KingdomSelectUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    // The window can be shown again, so an unfinished jump or an old selection must not carry
    // over.
    _isMoving = false;
    _targetPageIndex.reset();
    _targetKingdomId.reset();
    _selectedInfo = nullptr;
    goToInputField->SetText("");
    migratePanelRoot->SetActive(false);
    rangePanelRoot->SetActive(false);
    // Null if the window was opened with other data. Then nothing is shown, and OnGoToClick does
    // nothing either.
    _kindomListInfo = std::dynamic_pointer_cast<List>(InitData());
    scaleHint->SetActive(false);
    if (!_kindomListInfo) return Debug::LogError("kindomListInfo is null !!!");

    // Made once and kept for later showings; OnHide only hides it.
    if (!_controller) MakeController();
    _controller->Show(KingdomToShow(), *_kindomListInfo);
    // HasManyPages asks the controller, so this cannot come before it is made.
    scaleHint->SetActive(HasManyPages());
}

bool KingdomSelectUI::HasManyPages() const {
    HOTFIX(HasManyPages);
    return _kindomListInfo && _kindomListInfo->maxId / _controller->MaxCountPerPage() > 0;
}

void KingdomSelectUI::MakeController() {
    HOTFIX(MakeController);
    _controller = controllerTemplate.Get()->Instantiate().Get<KingdomSelectUIController>();
    _controller->onPageChangeStart.Add(this, &KingdomSelectUI::OnPageChangeStart);
    _controller->onPageChangeEnd.Add(this, &KingdomSelectUI::OnPageChangeEnd);
    _controller->onCameraMoveStart.Add(this, &KingdomSelectUI::OnCameraMoveStart);
    _controller->onCameraMoveEnd.Add(this, &KingdomSelectUI::OnCameraMoveEnd);
    _controller->onKingdomClick.Add(this, &KingdomSelectUI::OnKindomClick);
}

void KingdomSelectUI::OnHide() {
    HOTFIX(OnHide);
    UIRootHandler::OnHide();
    if (_controller) _controller->Hide();
    StopFollowing();
}

void KingdomSelectUI::OnDestroyFromBase() {
    // The controller was instantiated from a template by this window, so it is destroyed here
    // along with it.
    if (_controller) _controller->GetObject().Destroy();
    StopFollowing();
    UIRootHandler::OnDestroyFromBase();
}

// The way to another kingdom.

void KingdomSelectUI::OnGoToClick() {
    HOTFIX(OnGoToClick);
    const auto typed = Core::ParseInteger<int>(goToInputField->GetText());
    // Text that is not a number is ignored silently, as is a click during a move; a number out of
    // range gets a hint.
    if (!typed || !_kindomListInfo || _isMoving || _controller->IsMoving()) return;
    if (*typed < 1 || *typed > _kindomListInfo->maxId) return HintManager::PushHintMessage("{PlanetMap_UI_5}");

    // Ids begin at 1 and pages at 0. With 10 to a page, kingdom 10 is on page 0 and kingdom 11 on
    // page 1.
    const int page = (*typed - 1) / _controller->MaxCountPerPage();
    const bool isFar = _controller->CurrentViewType() == KingdomSelectUIController::ViewType::OverView;
    if (page == _controller->CurrentPageIndex()) {
        if (!isFar) return void(_controller->GoToKingdomPosition(*typed));
        // Right page, but seen from afar: the camera moves in first and OnCameraMoveEnd then goes
        // to the kingdom.
        _targetKingdomId = *typed;
        return _controller->MoveCameraToFocus();
    }
    _targetKingdomId = *typed;
    _targetPageIndex = page;
    // Pages are turned in the overview only. From the single view the camera moves out first, and
    // OnCameraMoveEnd calls GotoTargetPage.
    isFar ? GotoTargetPage() : _controller->MoveCameraToOverView();
}

// Turns one page towards the target; OnPageChangeEnd calls this again until it is reached.
void KingdomSelectUI::GotoTargetPage() {
    HOTFIX(GotoTargetPage);
    if (!_targetPageIndex) return Debug::LogError("should not happend here !!!");
    const int current = _controller->CurrentPageIndex(), target = *_targetPageIndex,
              count = _controller->MaxPageCount();
    // Takes the shorter way round, counting past the last page to the first. With 10 pages, going
    // from 8 to 1 is 3 steps to the right against 7 to the left, so it goes right; from 1 to 8 it
    // goes left. When both ways are equal, a higher target is reached to the right and a lower one
    // to the left.
    const bool isRight = target < current ? std::abs(target + count - current) < current - target
                                          : std::abs(current + count - target) >= target - current;
    isRight ? _controller->MovePlantRight() : _controller->MovePlantLeft();
}

void KingdomSelectUI::OnGoRightClick() {
    HOTFIX(OnGoRightClick);
    if (_controller && !_isMoving) _controller->MovePlantRight();
}

void KingdomSelectUI::OnGoLeftClick() {
    HOTFIX(OnGoLeftClick);
    if (_controller && !_isMoving) _controller->MovePlantLeft();
}

void KingdomSelectUI::ShowRange() {
    HOTFIX(ShowRange);
    rangeText->SetText(Core::Format("{0}~{1}", _controller->CurrentPageStart(), _controller->CurrentPageEnd()));
}

void KingdomSelectUI::OnPageChangeStart() {
    HOTFIX(OnPageChangeStart);
    _isMoving = true;
    ShowRange();
}

void KingdomSelectUI::OnPageChangeEnd() {
    HOTFIX(OnPageChangeEnd);
    _isMoving = false;
    // Without a target the page was turned by one of the arrow buttons, and nothing follows.
    if (!_targetPageIndex) return;
    if (*_targetPageIndex != _controller->CurrentPageIndex()) return GotoTargetPage();
    // Only the page is done with. _targetKingdomId stays for OnCameraMoveEnd, which needs it once
    // the camera has moved in.
    _targetPageIndex.reset();
    _controller->MoveCameraToFocus();
}

void KingdomSelectUI::OnCameraMoveStart() {
    HOTFIX(OnCameraMoveStart);
    _isMoving = true;
    // For the single view the panels change as the move starts, for the overview only when it
    // ends.
    if (_controller->CurrentViewType() != KingdomSelectUIController::ViewType::Single) return;
    rangePanelRoot->SetActive(false);
    scaleHint->SetActive(HasManyPages());
}

void KingdomSelectUI::OnCameraMoveEnd() {
    HOTFIX(OnCameraMoveEnd);
    _isMoving = false;
    if (_controller->CurrentViewType() == KingdomSelectUIController::ViewType::Single) {
        // Last step of a jump. The id is cleared afterwards, so that a later camera move does not
        // go there again.
        if (_targetKingdomId) _controller->GoToKingdomPosition(*_targetKingdomId);
        return _targetKingdomId.reset();
    }
    rangePanelRoot->SetActive(true);
    scaleHint->SetActive(false);
    ShowRange();
    // A target page is left here only if OnGoToClick started from the single view, and it set one
    // only because the page was a different one.
    if (!_targetPageIndex) return;
    if (*_targetPageIndex == _controller->CurrentPageIndex()) return Debug::LogError("should not happend here !!!");
    GotoTargetPage();
}

// The move of a newcomer.

void KingdomSelectUI::OnKindomClick(const Info& info) {
    HOTFIX(OnKindomClick, info);
    _selectedInfo = info;
    migratePanelRoot->SetActive(true);
    FollowConditions();
    const auto& constants = TableManager::ParameterSettings::SingleSetting();
    // Stops at the shorter of the two lists, so a text without a string, or the reverse, is left
    // out.
    for (std::size_t row = 0; row < conditionTexts.Size() && row < conditionStrs.Size(); ++row) {
        if (row == Level)
            conditionTexts[row]->SetStringKey(conditionStrs[row].Get(), {constants.NewbieMigrate_Level});
        else
            conditionTexts[row]->SetStringKey(conditionStrs[row].Get());
        // The listeners report changes only, so the present state has to be checked here.
        CheckRow(row);
    }
    infoText->SetStringKey(infoStr.Get(), {info->kingdomId.Value(), constants.NewbieMigrate_MaxResource});
    useBtnRoot->SetActive(true);
}

void KingdomSelectUI::FollowConditions() {
    HOTFIX(FollowConditions);
    // The listeners are registered and dropped together, so this one stands for all. Without the
    // check, each further click on a kingdom would register them again.
    if (_levelListener) return;
    // Binds a listener to its row, so an event rechecks only the condition it can affect.
    const auto check = [this](Condition row) { return [this, row] { CheckRow(row); }; };
    _levelListener = NeedSubsystem<PlayerSystem>().Level().AddValueChangeListener(check(Level), this);
    _itemListener = RegisterListener<NotifyItemRefresh>(check(Item));
    _troopAddListener = RegisterListener<TroopAddedEvent>(check(Troops));
    _troopModifyListener = RegisterListener<TroopModifiedEvent>(check(Troops));
    _troopRemoveListener = RegisterListener<TroopRemovedEvent>(check(Troops));
    _capitalBuffEvent = RegisterListener<CapitalBuffEvent>(check(Fury));
    _joinGuildListener = RegisterListener<GuildJoinInfoResponseEvent>(check(Alliance));
    _leaveGuildListener = RegisterListener<LevelGuildEvent>(check(Alliance));
}

void KingdomSelectUI::StopFollowing() {
    HOTFIX(StopFollowing);
    // Each listener is set to null as it is taken, so a second call, as when the window is hidden
    // and then destroyed, does nothing, and FollowConditions can register afresh at the next
    // showing.
    for (Listener* const listener :
         {&_levelListener, &_itemListener, &_troopAddListener, &_troopModifyListener, &_troopRemoveListener,
          &_capitalBuffEvent, &_joinGuildListener, &_leaveGuildListener})
        if (const Listener ending = std::exchange(*listener, nullptr)) ending->Unregister();
}

void KingdomSelectUI::CheckRow(std::size_t row) {
    HOTFIX(CheckRow, row);
    struct Checked {
        Check check;
        bool KingdomSelectUI::*pass;
    };
    // Indexed by Condition, so the order here must match that enum. Each row pairs a check with
    // the flag that keeps its result.
    static constexpr std::array<Checked, 5> Rows{{{&KingdomSelectUI::CheckPlayerLevel, &KingdomSelectUI::_levelPass},
                                                  {&KingdomSelectUI::CheckItemAmount, &KingdomSelectUI::_itemPass},
                                                  {&KingdomSelectUI::CheckTroopAmount, &KingdomSelectUI::_troopPass},
                                                  {&KingdomSelectUI::CheckBattleFury, &KingdomSelectUI::_furyPass},
                                                  {&KingdomSelectUI::CheckJoinGuild, &KingdomSelectUI::_guildPass}}};
    if (row >= Rows.size()) return;
    // The flag is stored even if the row has no text, since the button depends on the flags and
    // not on the texts.
    const bool isMet = this->*Rows[row].pass = (this->*Rows[row].check)();
    if (row < conditionTexts.Size()) conditionTexts[row]->Graphic()->SetColor(isMet ? passColor : denyColor);
    // Has to follow the check, which is what fetches _itemInfo.
    if (row == Item) ShowItem();
    useBtn->SetInteractable(AllPass());
}

void KingdomSelectUI::ShowItem() {
    HOTFIX(ShowItem);
    const auto* const item = _itemInfo ? _itemInfo->BaseData : nullptr;
    itemIcon->SetIconPath(item ? item->IconResourcesPath() : "");
    itemName->SetStringKey(item ? item->Name : "");
    itemAmount->SetAmount(_itemInfo ? _itemInfo->Amount : 0);
}

// The limit itself still passes: with a limit of 5, level 5 is accepted and level 6 is not.
bool KingdomSelectUI::CheckPlayerLevel() {
    HOTFIX(CheckPlayerLevel);
    return NeedSubsystem<PlayerSystem>().Level().Value() <=
           TableManager::ParameterSettings::SingleSetting().NewbieMigrate_Level;
}

// Also keeps the item in _itemInfo for ShowItem, even when the amount is 0 and the check fails.
bool KingdomSelectUI::CheckItemAmount() {
    HOTFIX(CheckItemAmount);
    _itemInfo = NeedSubsystem<ItemSystem>().GetItem(ConstantDefine::TeleportNewPlayerItemId);
    return _itemInfo && _itemInfo->Amount != 0;
}

// Met only while the player has no troop at all, whatever it is doing.
bool KingdomSelectUI::CheckTroopAmount() {
    HOTFIX(CheckTroopAmount);
    return NeedSubsystem<FleetSystem>().TroopGroupInst().TroopDict.empty();
}

bool KingdomSelectUI::CheckBattleFury() {
    HOTFIX(CheckBattleFury);
    return !NeedSubsystem<CapitalBuffSystem>().HasCapitalBuffType(CapitalBuffType::BattleFury);
}

bool KingdomSelectUI::CheckJoinGuild() {
    HOTFIX(CheckJoinGuild);
    return !NeedSubsystem<GuildSystem>().IsJoinGuild();
}

void KingdomSelectUI::OnUseClick() {
    HOTFIX(OnUseClick);
    // OnShow clears the selection, so a kingdom must have been clicked since the window was last
    // shown.
    if (_selectedInfo) NeedSubsystem<WorldMapSystem>().RequestMigrate(MigrateType::eNEWBIE, _selectedInfo->kingdomId);
}
