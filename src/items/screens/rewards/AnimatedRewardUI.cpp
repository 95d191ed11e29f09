/*
 * Shows the rewards of one AnimatedRewardInfo as rows that go with the animation of a box. OnShow
 * takes the info, builds the rows and lets Replay put the box back to closed. OnClicked then opens
 * the box or closes the window, depending on _state.
 */
#include "items/screens/rewards/AnimatedRewardUI.h"

#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "ships/screens/parts/PartSettingView.h"
#include "tables/StorageItemBind.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/ItemTypes.h"
#include "tables/items/RewardSettings.h"
#include "tables/ships/PartSettings.h"
#include "views/items/ItemInfoBindView.h"

ENGINE_COMPONENT(AnimatedRewardUI);

namespace {

constexpr int DefaultReward = 10001;

}  // namespace

void AnimatedRewardUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    auto info = std::dynamic_pointer_cast<AnimatedRewardInfo>(InitData());
    // With no usable info the window falls back on DefaultReward, and stores the new info as its
    // init data.
    if (!info) SetInitData(info = std::make_shared<AnimatedRewardInfo>(DefaultReward));
    // The pointers are compared, not the contents: the same object shown again keeps its rows and
    // box state, an equal but new one starts over.
    if (info == _rewardInfo) return;
    _rewardInfo = std::move(info);
    RefreshAllItem();
    Replay();
}

void AnimatedRewardUI::RefreshAllItem() {
    HOTFIX(RefreshAllItem);
    for (const auto& item : ListItems()) {
        const TableManager::ItemSetting& setting = *item->SelfData->BaseData;
        // The item lambda holds its own shared pointer, because the list from ListItems ends with
        // this loop.
        if (EItemType(setting.Type) == EItemType::ePART)
            _rows.Add(*_partView, [&setting](PartSettingView& view) {
                view.InitView({TableManager::PartBaseSettings::Get(setting.TargetIndex), 1, 0});
            });
        else
            _rows.Add(*_itemView, [item](ItemInfoBindView& view) { view.InitView(item->SelfData, -1, false); });
    }
    _rows.Show();
}

AnimatedRewardUI::Items AnimatedRewardUI::ListItems() const {
    HOTFIX(ListItems);
    // An info that brings its own items is used directly; otherwise the items are looked up by
    // reward number.
    if (_rewardInfo->SourceType == AnimatedRewardInfo::RewardSourceType::ItemInfos) return _rewardInfo->rewards;
    Items items;
    if (!TableManager::RewardSettings::Has(_rewardInfo->rewardId))
        CommonUtility::Debug::LogErrorFormat("錯誤的獎勵編號[{0}]", _rewardInfo->rewardId, Utility::Log::LogTagEx::UI);
    for (const auto& item : TableManager::RewardSettings::GetItems(_rewardInfo->rewardId))
        items.push_back(std::make_shared<StorageItemBind>(item, nullptr, ""));
    return items;
}

void AnimatedRewardUI::Replay() {
    HOTFIX(Replay);
    // Goes back together with the animator, or the next tap would close the window while the box
    // is still shut.
    _state = State::ShowBox;
    // The animator begins anew, with the box closed and without triggers.
    _animator->GetObject().SetActive(false);
    _animator->GetObject().SetActive(true);
    ShowMessage(_rewardInfo->closeMessage);
}

void AnimatedRewardUI::OnClicked() {
    HOTFIX(OnClicked);
    if (_state == State::ShowItems) return DestroyUI();
    if (!_rewardInfo) return;
    _animator->SetTrigger("OnClicked");
    ShowMessage(_rewardInfo->openMessage);
    _state = State::ShowItems;
}

void AnimatedRewardUI::ShowMessage(const std::string& key) {
    HOTFIX(ShowMessage, key);
    // An info without a message gets the general line about closing.
    _message->SetStringKey(key.empty() ? CloseAfterClick : std::string_view(key));
}
