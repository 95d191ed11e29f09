/*
 * Runs one panel in three modes: breaking down a tower, composing stones upwards, and decomposing
 * them downwards. A ShowDemolish or ShowTransform call stores its subject and mode, switches the
 * object on and calls Refresh, which fills in the parts for that mode. The toggles can change the
 * direction for stones afterwards. The clicks read the same mode and send the matching request to
 * PowerTowerSystem, while OnFrame keeps the buttons in line with the stones owned.
 */
#include "defences/screens/towers/PowerTowerSubPanel.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "base/screens/hud/MineIconWithAmountText.h"
#include "defences/screens/towers/PowerTowerSettingItem.h"
#include "defences/towers/PowerTowerSystem.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Toggle.h"
#include "items/ItemSystem.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/base/PowerTowerSettings.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/items/ItemSettings.h"
#include "ui/hints/HintManager.h"
#include "views/items/ItemActions.h"

ENGINE_COMPONENT(PowerTowerSubPanel);

namespace {

// The stones of one kind have ids in a row, by quality.
constexpr int LowestStoneQuality = 1, HighestStoneQuality = 4;

/// So many make one of the next quality.
int ComposedAtOnce() {
    // Read from the tables at each call, so the items shown, the button limits and the amounts
    // requested all use the same number.
    return TableManager::ParameterSettings::SingleSetting().PowerMineUpgrade;
}

// The other toggle goes off first, so that a change handler run by the second call finds a single
// toggle on. OnToggleValueChanged tests symnthesisToggle first and would pick the wrong mode if
// both were on.
void TurnOn(Engine::Toggle& wanted, Engine::Toggle& other) {
    other.SetOn(false);
    wanted.SetOn(true);
}

}  // namespace

// The tower must not be null and must have a row in the tables, because RefreshTower dereferences
// both without a check.
void PowerTowerSubPanel::ShowDemolish(std::shared_ptr<PowerTowerInfo> tower) {
    HOTFIX(ShowDemolish, tower);
    _currentShowType = ShowType::DecomposeTower;
    _powerTowerInfo = std::move(tower);
    // Without a current stone OnFrame leaves the buttons alone. Otherwise RefreshStock would set
    // rightBtn by the stones owned and could disable the confirmation.
    _currentItemSetting = _lowerItemSetting = _higherItemSetting = nullptr;
    GetObject().SetActive(true);
    Refresh();
}

void PowerTowerSubPanel::ShowTransform(const TableManager::ItemSetting& stone) {
    HOTFIX(ShowTransform, stone);
    using TableManager::ItemSettings;
    // Neighbours are found by id, so the stones of a kind need consecutive ids. For example, id
    // 502 of quality 2 is passed with 501 and 503. At quality 1 or 4 the missing side is null,
    // because the next id there would belong to something else.
    ShowTransform(stone.Quality == LowestStoneQuality ? nullptr : ItemSettings::Get(stone.ItemID - 1), &stone,
                  stone.Quality == HighestStoneQuality ? nullptr : ItemSettings::Get(stone.ItemID + 1));
}

void PowerTowerSubPanel::ShowTransform(const TableManager::ItemSetting* below, const TableManager::ItemSetting* stone,
                                       const TableManager::ItemSetting* above) {
    HOTFIX(ShowTransform, below, stone, above);
    // A stone with no neighbour cannot be changed into anything, so the panel stays as it was,
    // whether hidden or open.
    if (!stone || (!below && !above)) return;
    _powerTowerInfo = nullptr;
    _lowerItemSetting = below;
    _currentItemSetting = stone;
    _higherItemSetting = above;
    GetObject().SetActive(true);
    // The choice of direction is offered only when both directions exist. RefreshStones depends on
    // this, since it dereferences the neighbour on the chosen side.
    toggleRoot->SetActive(below && above);
    // Composing comes first wherever a higher stone exists. The mode is set before the toggles
    // move, so a handler that they run does not see the mode of an earlier tower and return.
    _currentShowType = above ? ShowType::SymnthesisStone : ShowType::DecomposeStone;
    if (above)
        TurnOn(*symnthesisToggle, *decomposeToggle);
    else
        TurnOn(*decomposeToggle, *symnthesisToggle);
    Refresh();
}

void PowerTowerSubPanel::Hide() {
    HOTFIX(Hide);
    GetObject().SetActive(false);
}

void PowerTowerSubPanel::OnToggleValueChanged(bool isOn) {
    HOTFIX(OnToggleValueChanged, isOn);
    // Switching from one toggle to the other can report both an off and an on. Only the on is
    // acted upon, so the panel is refreshed for the new choice alone.
    if (_currentShowType == ShowType::DecomposeTower || !isOn) return;
    if (symnthesisToggle->IsOn())
        _currentShowType = ShowType::SymnthesisStone;
    else if (decomposeToggle->IsOn())
        _currentShowType = ShowType::DecomposeStone;
    Refresh();
}

// What is shown.

void PowerTowerSubPanel::Refresh() {
    HOTFIX(Refresh);
    const bool isTower = _currentShowType == ShowType::DecomposeTower;
    leftTowerItem->GetObject().SetActive(isTower);
    leftItem->GetObject().SetActive(!isTower);
    rightItem->GetObject().SetActive(true);
    closeBtn->GetObject().SetActive(!isTower);
    leftBtn->GetObject().SetActive(!isTower);
    leftBtn2->GetObject().SetActive(isTower);
    rightBtn->GetObject().SetActive(true);
    constexpr float Left = 180;
    // The stone being changed sits on the left when composing and on the right when decomposing,
    // so the arrow is turned by half a circle to keep pointing at the result.
    arrowRootRtf->SetLocalEulerAngles({0, 0, _currentShowType == ShowType::DecomposeStone ? Left : 0});
    if (isTower)
        RefreshTower();
    else
        RefreshStones();
}

void PowerTowerSubPanel::RefreshTower() {
    HOTFIX(RefreshTower);
    toggleRoot->SetActive(false);
    titleText->SetStringKey(demolishTitleStr.Get());
    leftBtnText2->SetStringKey(cancelStr.Get());
    rightBtnText->SetStringKey(confirmStr.Get());
    // RefreshStock does not run for a tower, so hints and disabled buttons left from an earlier
    // stone have to be reset here.
    leftHint->SetActive(false);
    rightHint->SetActive(false);
    leftBtn2->SetInteractable(true);
    rightBtn->SetInteractable(true);

    const TableManager::PowerTowerSetting& row = *_powerTowerInfo->Setting();
    leftTowerItem->SetTowerSetting(row);
    const auto* const stone = row.ExtractItemSetting();
    if (!stone) return;
    rightItem->SetItemSetting(*stone, 1);
    contentText->SetStringKey("{PowerTower_Info13}", {row.Name, row.ItemAmount, stone->Name});
}

void PowerTowerSubPanel::RefreshStones() {
    HOTFIX(RefreshStones);
    const bool isUpwards = _currentShowType == ShowType::SymnthesisStone;
    // The neighbour on this side is never null here: ShowTransform picks a direction that has one,
    // and the toggles are shown only when both exist.
    const TableManager::ItemSetting& made = *(isUpwards ? _higherItemSetting : _lowerItemSetting);
    titleText->SetStringKey((isUpwards ? transformTitleStr : demolishTitleStr).Get());
    contentText->SetStringKey(isUpwards ? "{PowerTower_Info33}" : "{PowerTower_Info34}",
                              {_currentItemSetting->Name, made.Name});
    leftBtnText->SetStringKey((isUpwards ? sysmnthesisAllStr : decomposeAllStr).Get());
    rightBtnText->SetStringKey((isUpwards ? sysmnthesisStr : decomposeStr).Get());
    // Both directions share the two items by swapping their roles. Composing reads from left to
    // right, decomposing from right to left.
    MineIconWithAmountText& from = isUpwards ? *leftItem : *rightItem;
    MineIconWithAmountText& to = isUpwards ? *rightItem : *leftItem;
    from.SetItemSetting(*_currentItemSetting, isUpwards ? ComposedAtOnce() : 1);
    to.SetItemSetting(made, std::nullopt);
    RefreshStock();
}

// Works out both buttons and the hints from the amount owned. If four stones make one, then owning
// 3 disables both buttons and shows the left hint, 4 to 7 enable the right button alone, and 8
// enable the left one too. When decomposing one is taken at a time, so the limits are 1 and 2.
void PowerTowerSubPanel::RefreshStock() {
    HOTFIX(RefreshStock);
    const bool isUpwards = _currentShowType == ShowType::SymnthesisStone;
    const int owned = Owned(), taken = isUpwards ? ComposedAtOnce() : 1;
    const bool isLacking = owned < taken;
    leftHint->SetActive(isUpwards && isLacking);
    leftItemBtn->SetEnabled(isUpwards && isLacking);
    rightHint->SetActive(!isUpwards && isLacking);
    rightItemBtn->SetEnabled(!isUpwards && isLacking);
    // The button for all needs enough for at least two rounds, since with a single round it would
    // do the same as the right one.
    leftBtn->SetInteractable(owned >= 2 * taken);
    rightBtn->SetInteractable(!isLacking);
}

void PowerTowerSubPanel::OnFrame() {
    HOTFIX(OnFrame);
    // The stock is read again each frame, so the buttons follow stones gained or spent while the
    // panel is open. For a tower there is no current stone and nothing to follow.
    if (_currentItemSetting) RefreshStock();
}

int PowerTowerSubPanel::Owned() const {
    HOTFIX(Owned);
    const auto* const items = GetSubsystem<ItemSystem>();
    // Without the item system or a current stone the answer is 0, which counts as lacking.
    return items && _currentItemSetting ? items->GetItemAmount(_currentItemSetting->ItemID) : 0;
}

// What the player asks for.

void PowerTowerSubPanel::OnLeftClick() {
    HOTFIX(OnLeftClick);
    const int owned = Owned(), atOnce = ComposedAtOnce();
    switch (_currentShowType) {
        case ShowType::DecomposeTower:
            return Hide();
        case ShowType::SymnthesisStone:
            // Integer division rounds down to whole rounds, so 11 owned at four a round asks for 8
            // and leaves 3. The amount sent is that of the stones used up, not of those made.
            if (owned >= 2 * atOnce) Transform(EPowerStoneTransType::eCOMPOSE, owned / atOnce * atOnce);
            return;
        case ShowType::DecomposeStone:
            if (owned >= 1) Transform(EPowerStoneTransType::eDECOMPOSE, owned);
    }
}

void PowerTowerSubPanel::OnRightClick() {
    HOTFIX(OnRightClick);
    switch (_currentShowType) {
        case ShowType::DecomposeTower:
            // Hiding only switches the object off and keeps _powerTowerInfo, so the tower is still
            // at hand for the request that follows.
            Hide();
            if (auto* const towers = GetSubsystem<PowerTowerSystem>(); towers && _powerTowerInfo)
                towers->RequestDecomposeTower(*_powerTowerInfo);
            return;
        case ShowType::SymnthesisStone:
            return Transform(EPowerStoneTransType::eCOMPOSE, ComposedAtOnce());
        case ShowType::DecomposeStone:
            return Transform(EPowerStoneTransType::eDECOMPOSE, 1);
    }
}

// The amount counts stones of the current quality in both directions. The hint appears only when
// the request returns false; without the tower system or a stone nothing happens at all.
void PowerTowerSubPanel::Transform(EPowerStoneTransType type, int amount) {
    HOTFIX(Transform, type, amount);
    auto* const towers = GetSubsystem<PowerTowerSystem>();
    if (towers && _currentItemSetting && !towers->RequestTranformPowerStone(type, _currentItemSetting->ItemID, amount))
        HintManager::PushHintMessage("{PowerTower_Produce_Info}", {_currentItemSetting->Name});
}

void PowerTowerSubPanel::OnItemClick() {
    HOTFIX(OnItemClick);
    if (!_currentItemSetting) return;
    // The item of the stone being changed is on the left when composing and on the right
    // otherwise, as in RefreshStones, so the hint opens beside the stone that it explains.
    MineIconWithAmountText& lacking = _currentShowType == ShowType::SymnthesisStone ? *leftItem : *rightItem;
    ItemActions::ShowHint(_currentItemSetting->ItemID, lacking.GetTransform().AsRect());
}
