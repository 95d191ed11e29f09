/*
 * Fills one list from the player's bag, the shop or the alliance's shop, and keeps it in step with
 * item and alliance events. OnShow registers the listeners, builds the catalogues and picks the
 * tabs where needed, then draws. Tab changes and alliance events end in RefreshContent, which
 * selects from the current tab's catalogue into _selectedItems and hands that to the list. Clicks
 * on an item look it up in _selectedItems, so they find only what the current tab holds.
 */
#include "items/screens/storage/StorageUI.h"

#include "alliance/GuildChangeEvents.h"
#include "alliance/GuildInitData.h"
#include "alliance/model/DetailGuildInfo.h"
#include "alliance/research/GuildTechSystem.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/ItemEvents.h"
#include "items/ItemSystem.h"
#include "items/StorageInitData.h"
#include "items/StoreNumbers.h"
#include "player/system/PlayerSystem.h"
#include "tables/StorageItemBind.h"
#include "tables/growth/GuildTechSettings.h"
#include "tables/items/ItemSettings.h"
#include "ui/hints/HintManager.h"
#include "ui/toggles/CommonToggleView.h"
#include "ui/windows/UIManager.h"
#include "views/items/ItemContinueUseOrBuyView.h"
#include "views/items/ItemHintData.h"
#include "views/items/ItemListView.h"
#include "views/items/StorageItemBindView.h"

ENGINE_COMPONENT(StorageUI);

namespace {

/// The one that the alliance has chosen, or else the first that can still rise.
GuildTechInfoCollection::Tech ResearchToDonateTo() {
    const auto* const research = GetSubsystem<GuildTechSystem>();
    if (!research) return nullptr;
    // A chosen research is returned even when it is complete; the search below skips complete
    // ones.
    if (research->MajorTechId() != 0) return research->GuildTech().Get(research->MajorTechId());
    for (const TableManager::GuildTechSetting& setting : TableManager::GuildTechSettings::GetAll())
        if (auto tech = research->GuildTech().Get(setting.GuildTechID); tech && !tech->IsComplete()) return tech;
    return nullptr;
}

}  // namespace

void StorageUI::OnShow() {
    HOTFIX(OnShow);
    if (auto* const player = GetSubsystem<PlayerSystem>()) player->EnableShowVIP = true;
    // Clears what an earlier OnShow left, so that two showings without OnHide between them do not
    // register a listener twice.
    UnregisterAllEvent();
    RegisterListener(&StorageUI::RefreshItem);
    RegisterListener(&StorageUI::ShowRewardList);
    const auto refresh = [this] {
        CheckGuild();
        RefreshContent();
    };
    RegisterListener<GuildJoinInfoResponseEvent>(refresh);
    RegisterListener<LevelGuildEvent>(refresh);
    if (_firstInit) SetUp();
    // No data on both showings counts as the same data, so the tabs stay; _firstInit makes the
    // first showing choose them even then.
    if (_firstInit || root->InitData() != _tabsChosenBy) ChooseTabs();
    _firstInit = false;
    CheckGuild();
    RefreshContent();
}

// The shop catalogues are built only here, while RefreshItem can also rebuild the bag's. Runs
// before the first RefreshContent, so the row template has its callbacks before the list gets
// entries.
void StorageUI::SetUp() {
    HOTFIX(SetUp);
    if (const auto* const items = GetSubsystem<ItemSystem>()) {
        _items = ItemCatalogue::OfBag(*items);
        _normalStores = ItemCatalogue::OfStore(*items, StoreNumbers::Shop, ItemCatalogue::ClosedOffers::LeftOut);
        _guildStores = ItemCatalogue::OfStore(*items, StoreNumbers::GuildShop, ItemCatalogue::ClosedOffers::LeftOut);
    }
    if (!buyOrUseItemRoot && buyOrUseItemTemplate) buyOrUseItemRoot = &buyOrUseItemTemplate->CopyInto(dialogParent);
    targetList->usedTemplate->onUseClick = {this, &StorageUI::OnItemUseClick};
    // A lambda, because OnItemBuyClick is overloaded and its bare address would not say which one
    // is meant.
    targetList->usedTemplate->onBuyClick = {this, [this](int goodsId) { OnItemBuyClick(goodsId); }};
}

void StorageUI::ChooseTabs() {
    HOTFIX(ChooseTabs);
    _tabsChosenBy = root->InitData();
    const auto* const data = Engine::DataAs<StorageInitData>(_tabsChosenBy);
    nowStorageType = StorageType(data ? data->storeType : 0);
    nowStorageSubType = StorageSubType(data ? data->subType : 0);
    // The handlers are off while the toggles are set, so that no change reported by them can
    // refresh the list halfway, with only one of the two tabs in place. OnShow refreshes once
    // afterwards.
    storageTypeToggles->onToggleChange = storageSubTypeToggles->onToggleChange = nullptr;
    storageTypeToggles->InitToggleData(int(nowStorageType));
    storageSubTypeToggles->InitToggleData(int(nowStorageSubType));
    storageTypeToggles->onToggleChange = {this, &StorageUI::SetStorageType};
    storageSubTypeToggles->onToggleChange = {this, &StorageUI::SetStorageSubType};
}

void StorageUI::OnHide() {
    HOTFIX(OnHide);
    if (auto* const player = GetSubsystem<PlayerSystem>()) player->EnableShowVIP = false;
    UnregisterAllEvent();
    if (buyOrUseItemRoot) buyOrUseItemRoot->Hide();
}

void StorageUI::OnUIDestroyFromBase() {
    HOTFIX(OnUIDestroyFromBase);
    // Makes the next OnShow run SetUp and ChooseTabs again, even with unchanged data.
    _firstInit = true;
}

void StorageUI::OnBackButton() {
    HOTFIX(OnBackButton);
    root->DestroyUI();
}

void StorageUI::SetStorageType(int type) {
    HOTFIX(SetStorageType, type);
    nowStorageType = StorageType(type);
    // The hint depends on the type and not on the sub type, so SetStorageSubType does without this
    // call.
    CheckGuild();
    RefreshContent();
}

void StorageUI::SetStorageSubType(int subType) {
    HOTFIX(SetStorageSubType, subType);
    nowStorageSubType = StorageSubType(subType);
    RefreshContent();
}

bool StorageUI::IsInGuild() const {
    HOTFIX(IsInGuild);
    const auto* const guilds = GetSubsystem<GuildSystem>();
    // Without the subsystem the player counts as having no alliance, which leaves the alliance
    // shop's list empty.
    if (!guilds) Debug::LogError("guildSystem == null", LogTag::Designer);
    return guilds && guilds->IsJoinGuild();
}

void StorageUI::CheckGuild() {
    HOTFIX(CheckGuild);
    if (guildCheckText) guildCheckText->SetActive(nowStorageType == StorageType::Guild && !IsInGuild());
}

void StorageUI::RefreshContent() {
    HOTFIX(RefreshContent);
    if (nowStorageType != StorageType::Guild)
        _selectedItems = (nowStorageType == StorageType::Shop ? _normalStores : _items).Select(nowStorageSubType);
    else if (IsInGuild())
        _selectedItems = _guildStores.Select(nowStorageSubType);
    else
        _selectedItems.clear();
    targetList->InitDatas(_selectedItems);
}

// A full rebuild replaces the bag's catalogue and closes the dialog, which may still show an entry
// of the old one. Smaller changes keep the catalogue and update the open dialog in place.
void StorageUI::RefreshItem(const NotifyItemRefresh& event) {
    HOTFIX(RefreshItem, event);
    if (event.NeedRebuildAll) {
        if (const auto* const items = GetSubsystem<ItemSystem>()) _items = ItemCatalogue::OfBag(*items);
        RefreshContent();
        if (buyOrUseItemRoot) buyOrUseItemRoot->Hide();
        return;
    }
    // New or used up items change which lines the bag has, so it is selected again. The shops keep
    // their lines and only redraw them.
    if (nowStorageType == StorageType::Storage && (event.HaveNewItem || event.HaveRunningOutItem))
        RefreshContent();
    else
        targetList->RefreshContent();
    if (buyOrUseItemRoot) buyOrUseItemRoot->RefreshContent();
}

void StorageUI::ShowRewardList(const NotifyRewardListEvent& event) {
    HOTFIX(ShowRewardList, event);
    const auto& rewards = event.RewardList;
    // One reward with a count of 1 gets a short hint; one with a count of 5, or two different
    // ones, open the list.
    if (rewards.size() == 1 && rewards.front()->StoreCount == 1)
        return HintManager::PushHintMessage("{Message_100089}", {rewards.front()->SelfData->BaseData->FullName()});
    const std::string chest = event.UsedItemSetting ? event.UsedItemSetting->FullName() : "";
    UIManager::Instance()->Show(
        UIName::ItemHintUI, std::make_shared<ItemDetailListData>(Core::Format("{0} x{1}", chest, event.UsedAmount),
                                                                 "{Reward_Type_Package01}", nullptr, false, rewards));
}

void StorageUI::OnItemDetialClick(int itemId, Engine::RectTransform* target) {
    HOTFIX(OnItemDetialClick, itemId, target);
    if (Entry entry = FindByItem(_selectedItems, itemId))
        UIManager::Instance()->Show(UIName::ItemHintUI, std::make_shared<ItemDetailData>(std::move(entry)));
}

void StorageUI::OnGoToJoinGuild() {
    HOTFIX(OnGoToJoinGuild);
    UIManager::Instance()->Show(UIName::CreateAndJoinGuildUI, false);
}

void StorageUI::OnClickGold() {
    HOTFIX(OnClickGold);
    UIManager::Instance()->Show(UIName::StoreUI, false);
}

void StorageUI::OnClickGuildCoin() {
    HOTFIX(OnClickGuildCoin);
    // Also guards the lines below: once it has passed, GuildSystem is known to exist, so
    // NeedSubsystem finds it.
    if (!IsInGuild()) return HintManager::PushHintMessage("{UI_Guild_Audit_2}");
    const auto data = std::make_shared<GuildUIInitData>();
    data->GuildId = NeedSubsystem<GuildSystem>().GuildInfo()->GuildId;
    data->UiType = GuildUIType::Technology;
    data->GuildTechInfo = ResearchToDonateTo();
    UIManager::Instance()->Show(UIName::GuildUI, data);
}
