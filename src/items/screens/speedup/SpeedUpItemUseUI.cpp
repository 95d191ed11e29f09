/*
 * Runs the window for shortening one job: it finds the job, shows its title, progress and items,
 * and sends what the player asks for. OnShow resets the window, sets _scheduleBind from the init
 * data, starts listening and hands its callbacks to contentFiller, whose clicks come back here.
 * Events rebuild the content through Refresh, while RefreshPerframe follows the clock. The job is
 * either looked up by its id or built from a schedule in the init data, and several methods treat
 * the two differently.
 */
#include "items/screens/speedup/SpeedUpItemUseUI.h"

#include "account/sdk/AppEvent.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "base/model/BuildingSystem.h"
#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "core/types/Format.h"
#include "defences/towers/PowerTowerSystem.h"
#include "defences/wall/CityWallSystem.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/catalogue/GuildHelpEvents.h"
#include "events/catalogue/ItemEvents.h"
#include "events/catalogue/SubsystemEvents.h"
#include "items/ItemSystem.h"
#include "items/MessageBoxUtility.h"
#include "items/SpeedUpItemUiInitData.h"
#include "items/screens/speedup/SpeedUpItemUseListContentFiller.h"
#include "jobs/schedules/NormalScheduleInfo.h"
#include "jobs/schedules/ScheduleListEvents.h"
#include "jobs/schedules/ScheduleSystem.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Records.h"
#include "research/tech/TechSystem.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/time/WireTime.h"
#include "ships/ShipSystem.h"
#include "tables/StorageItemBind.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/StoreSettings.h"
#include "ui/hints/HintManager.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/windows/UIManager.h"
#include "views/items/ItemContinueUseOrBuyView.h"
#include "views/progress/ScheduleLookup.h"
#include "world/rallies/RallyChangeEvents.h"

ENGINE_COMPONENT(SpeedUpItemUseUI);

namespace {

// TitleKey looks here after the recall titles; a type without an entry is shown by its enum name.
constexpr std::pair<EScheduleType, const char*> SpeedUpTitles[] = {
    {EScheduleType::eCity_Building_Work, "{UI_ItemUse_10001}"},
    {EScheduleType::eResearch, "{UI_ItemUse_10002}"},
    {EScheduleType::eProduce_Ship, "{UI_ItemUse_10003}"},
    {EScheduleType::eUpgrade_Ship, "{UI_ItemUse_10004}"},
    {EScheduleType::eFix_Ship, "{UI_ItemUse_10005}"},
    {EScheduleType::eTroop, "{UI_ItemUse_10006}"},
    {EScheduleType::ePowerTower_Building, "{UI_ItemUse_10007}"},
    {EScheduleType::eGateHp, "{UI_ItemUse_10008}"},
    {EScheduleType::eGateAmmo, "{UI_ItemUse_10009}"},
    {EScheduleType::eCity_Building_Work_Remove, "{Building_Demolish}"},
};

/// False when the subsystem is missing, or when the request answers that it did not go out.
template <class System, class Request>
bool AskSubsystem(Request request) {
    System* const system = GetSubsystem<System>();
    if (!system) return false;
    // A request without a result counts as sent once it has been called; one that returns a bool
    // answers for itself.
    if constexpr (std::is_void_v<std::invoke_result_t<Request, System&>>) {
        std::invoke(request, *system);
        return true;
    } else {
        return std::invoke(request, *system);
    }
}

/// Answers whether a request went out.
bool FinishForGold(const ScheduleInfoBind& job) {
    switch (job.Type) {
        case EScheduleType::eUpgrade_Part:
            // Refused without a word, while types not named here at all bring up a hint.
            return false;
        case EScheduleType::eCity_Building_Work:
        case EScheduleType::eCity_Building_Work_Remove:
            return AskSubsystem<BuildingSystem>(&BuildingSystem::SendFinishInstantly);
        case EScheduleType::eResearch:
            return AskSubsystem<TechSystem>(&TechSystem::InstantFinish);
        case EScheduleType::eProduce_Ship:
        case EScheduleType::eUpgrade_Ship:
            return AskSubsystem<ShipSystem>([&job](ShipSystem& ships) {
                // The request wants the ship's space, not the job's id. If no space belongs to the
                // job, nothing is sent and the answer is false.
                const std::optional<int> spaceId = ships.GetSpaceIdFromScheduleId(job.UId);
                if (spaceId) ships.RequestInstanceFinish(*spaceId);
                return spaceId.has_value();
            });
        case EScheduleType::eFix_Ship:
            return AskSubsystem<ShipSystem>(&ShipSystem::RequestFinishRepairShipInstantly);
        case EScheduleType::ePowerTower_Building:
            return AskSubsystem<PowerTowerSystem>([](PowerTowerSystem& towers) {
                // The request names no tower, so it goes out only while one is in production.
                if (!towers.ProducingPowerTower()) return false;
                towers.RequestFinishProducingPowertwerByGold();
                return true;
            });
        case EScheduleType::eGateHp:
            return AskSubsystem<CityWallSystem>(&CityWallSystem::SendInstantGateRecover);
        case EScheduleType::eGateAmmo:
            return AskSubsystem<CityWallSystem>(&CityWallSystem::SendInstantAmmoRecover);
        default:
            HintManager::PushHintMessage("Function not implement !!!");
            return false;
    }
}

/// Null, with a hint, when it is missing.
ItemSystem* ItemsOrHint() {
    auto* const items = GetSubsystem<ItemSystem>();
    if (!items) HintManager::PushHintMessage("Message_100014");
    return items;
}

/// Tells the player when he has not.
bool HasGoldFor(int price) {
    const auto* const player = GetSubsystem<PlayerSystem>();
    // Gold equal to the price is enough. A missing player subsystem ends in the same message as
    // too little gold.
    if (player && player->Gold().Value() >= price) return true;
    MessageBoxUtility::GoldNotEnough();
    return false;
}

}  // namespace

void SpeedUpItemUseUI::OnShow() {
    HOTFIX(OnShow);
    UseItemUI::OnShow();
    // Copied from the template once; later calls find the copy and use it again.
    if (!buyOrUseItemRoot && buyOrUseItemTemplate) buyOrUseItemRoot = buyOrUseItemTemplate->CopyInto(buyOrUsePlaceRoot);
    // Drops the listeners and rows of an earlier showing before the new init data is read, so that
    // Listen does not register on top of old ones.
    Reset();
    _initData = std::dynamic_pointer_cast<const SpeedUpItemUiInitData>(InitData());
    if (!_initData) return Debug::LogError("there is no init data !!!");

    // A schedule that comes with the init data is wrapped under the id 0. Otherwise the job is
    // looked up, and may have ended by now.
    _scheduleBind = _initData->schedule
                        ? std::make_shared<ScheduleInfoBind>(0, *_initData->schedule, _initData->scheduleType)
                        : FindSchedule(_initData->scheduleID);
    if (!_scheduleBind) {
        Debug::LogError("if (_scheduleBind == null) Close SpeedUpItemUseUI");
        return DestroyUI();
    }

    // Starts only after both checks, so the event handlers can use _initData without testing it.
    Listen();
    contentFiller->onFinishClick = {this, &SpeedUpItemUseUI::OnFinishClick};
    // Reads _scheduleBind at the tap, not now, since events can replace the job while the window
    // is open.
    contentFiller->onVIPFreeClick = {this, [this](int) { OnVipFreeClick(_scheduleBind); }};
    contentFiller->onUseClick = {this, &SpeedUpItemUseUI::OnItemUseClick};
    contentFiller->onBuyClick = {this, &SpeedUpItemUseUI::OnItemBuyClick};
    Refresh();
    RefreshPerframe();
}

void SpeedUpItemUseUI::OnHide() {
    HOTFIX(OnHide);
    Reset();
}

void SpeedUpItemUseUI::Reset() {
    HOTFIX(Reset);
    UnregisterAllEvent();
    _scheduleBind = nullptr;
    // Makes the next RefreshPerframe write the time, whatever the last job showed.
    _lastRemainingTimeCached.reset();
    contentFiller->Clear();
    if (buyOrUseItemRoot) buyOrUseItemRoot->Hide();
}

void SpeedUpItemUseUI::Listen() {
    HOTFIX(Listen);
    const auto* const alliance = GetSubsystem<GuildSystem>();
    // Help is shown only to a guild member, and only for building work and research.
    const bool canBeHelped =
        alliance && alliance->GuildInfo() &&
        (_scheduleBind->Type == EScheduleType::eCity_Building_Work || _scheduleBind->Type == EScheduleType::eResearch);
    if (canBeHelped) {
        RegisterListener<SelfHelpUpdateNotify>([this] { RefreshGuildHelp(); });
        guildHelpContent.Raise("-");  // until he has asked; the count may be that of an earlier job
        onHelpNotFull.Raise();
        RefreshGuildHelp();
    }
    // Raised in both cases, so that the help display is also switched off for a job that cannot be
    // helped.
    guildHelpSceneObject.Raise(canBeHelped);

    RegisterListener(&SpeedUpItemUseUI::OnRallyMembersChanged);
    RegisterListener(&SpeedUpItemUseUI::OnScheduleListChanged);
    RegisterListener(&SpeedUpItemUseUI::OnItemsChanged);
    RegisterListener<Subsystems::OnAllSysteManagerReadyEvent>([this] { OnSystemsReady(); });
}

void SpeedUpItemUseUI::OnBackClick() {
    HOTFIX(OnBackClick);
    DestroyUI();
}

void SpeedUpItemUseUI::CloseUIWhenScheduleRemoved() {
    HOTFIX(CloseUIWhenScheduleRemoved);
    DestroyUI();
    // A troop's window is closed along with this one. Reset does not clear _initData, so it can
    // still be read after DestroyUI.
    if (_initData->scheduleType == EScheduleType::eTroop) UIManager::Instance()->DestroyUI(UIName::TroopUI);
}

void SpeedUpItemUseUI::CheckItemTypeCloseUI(EItemType itemType) {
    HOTFIX(CheckItemTypeCloseUI, itemType);
    // Using a recall item settles the matter, while after other items the player may want to go
    // on.
    if (itemType == EItemType::eRECALL_RALLY || itemType == EItemType::eRECALL_TROOP) DestroyUI();
}

// What is shown.

void SpeedUpItemUseUI::Refresh() {
    HOTFIX(Refresh);
    // A job that could not be found again ends here, with the window closed.
    if (!_scheduleBind) return CloseUIWhenScheduleRemoved();
    uiTitleLanguageSwitcher->SetStringKey(TitleKey());
    progressLanguageSwitcher->Clear();
    progressLanguageSwitcher->SetStringKey(NormalScheduleInfo(_scheduleBind, false).NameKey);
    contentFiller->SetScheduleInfo(_scheduleBind, _initData->itemType, _initData->storeNumber);
    if (buyOrUseItemRoot) buyOrUseItemRoot->RefreshContent();
}

std::string SpeedUpItemUseUI::TitleKey() const {
    HOTFIX(TitleKey);
    const EScheduleType type = _scheduleBind->Type;
    // For marches and rallies the item decides the title first. A march without a recall item
    // falls through to the table; a rally has no entry there and shows its enum name.
    if (type == EScheduleType::eTroop || type == EScheduleType::eRally) {
        if (_initData->itemType == EItemType::eRECALL_RALLY) return "{UI_ItemUse_10012}";
        if (_initData->itemType == EItemType::eRECALL_TROOP) return "{UI_ItemUse_10011}";
    }
    for (const auto& [titled, key] : SpeedUpTitles)
        if (titled == type) return key;
    return std::string(Core::EnumName(type));
}

void SpeedUpItemUseUI::RefreshPerframe() {
    HOTFIX(RefreshPerframe);
    if (!_scheduleBind) return;
    const std::int64_t remaining = _scheduleBind->RemainingTime();
    // The body runs once for each new count of seconds. After Reset the stored value is empty and
    // differs from any number, so the first call always gets through.
    if (std::exchange(_lastRemainingTimeCached, remaining) == remaining) return;
    // At 0 the window stays and shows the finished job; it closes by itself at -1, unless the
    // removal event comes first.
    if (remaining < 0) return CloseUIWhenScheduleRemoved();
    timeProgressBar->SetFillAmount(_scheduleBind->PassedTimeFinalPercantage());
    timeText->SetText(ORVUtility::SecondsToFullRemainingString(remaining));
    if (buyOrUseItemRoot) buyOrUseItemRoot->RefreshContent();
    contentFiller->RefrhesSpecilaItemContent();
}

void SpeedUpItemUseUI::RefreshGuildHelp() {
    HOTFIX(RefreshGuildHelp);
    const auto* const alliance = GetSubsystem<GuildSystem>();
    const auto* const requests = alliance ? alliance->HelpInfo() : nullptr;
    const auto help = requests ? requests->GetSelfHelp(_scheduleBind->Type) : nullptr;
    // Without a record of help the display keeps what it had, at first the dash from Listen.
    if (!help) return;
    // At 5 of 5 the display reads "5/5" and onHelpFull is raised; at 4 of 5 it is onHelpNotFull.
    const int count = help->count, most = help->maxCount;
    guildHelpContent.Raise(Core::Format("{0}/{1}", count, most));
    (count == most ? onHelpFull : onHelpNotFull).Raise();
}

// What happens.

void SpeedUpItemUseUI::OnScheduleListChanged(const ScheduleListChangeEvent& event) {
    HOTFIX(OnScheduleListChanged, event);
    // The list reports changes to other jobs too, and those must not close or rebuild this window.
    if (event.ScheduleId != _initData->scheduleID) return;
    if (event.Action == ScheduleListChangeEvent::ActionType::Remove) return CloseUIWhenScheduleRemoved();
    Refresh();
    RefreshPerframe();
}

void SpeedUpItemUseUI::OnItemsChanged(const NotifyItemRefresh& event) {
    HOTFIX(OnItemsChanged, event);
    const EScheduleType job = _scheduleBind->Type;
    const bool isTypeGiven = _initData->itemType != EItemType::eUNKNOWN;
    // Resolves an unknown type in the same way as contentFiller does, so that the changes watched
    // match the job's own items.
    const EItemType own = isTypeGiven ? _initData->itemType : ScheduleSystem::GetSpeedUpItemType(job);
    const bool usesGeneral = !isTypeGiven && ScheduleSystem::IsUseGeneralSpeedUp(job);
    // Refresh rebuilds the whole list, so changes to other kinds of item are passed over.
    if ((usesGeneral && event.IsItemAmountChange(EItemType::eSPEED_UP)) ||
        (own != EItemType::eUNKNOWN && event.IsItemAmountChange(own)))
        Refresh();
}

void SpeedUpItemUseUI::OnRallyMembersChanged(const UpdateRallyMemberNotifyEvent& event) {
    HOTFIX(OnRallyMembersChanged, event);
    // Only a march that came with the init data is followed here; other jobs report through the
    // schedule list.
    if (!_initData->schedule || !event.RallyInfo) return;
    for (const auto& member : event.RallyInfo->oursideTroop) {
        // Both ids must match, because the player's id alone does not tell which of his troops is
        // meant.
        if (member->u64PlayerId != _initData->playerID || !member->troop || member->troop->id != _initData->troopID)
            continue;
        // The start arrives as an offset from WireTimeStart, so the two are added to get a point
        // in time. The new job takes the place of the old one, and RefreshPerframe reads it from
        // then on.
        const BaseSchedule march(Utility::Time::WireTimeStart + member->start_time_offset, member->duration);
        _scheduleBind = std::make_shared<ScheduleInfoBind>(0, march, _initData->scheduleType);
        return;
    }
}

void SpeedUpItemUseUI::OnSystemsReady() {
    HOTFIX(OnSystemsReady);
    // A new connection has brought new records of the jobs, and the items anew. An ally's march is none of them.
    if (!_initData->schedule) _scheduleBind = FindSchedule(_scheduleBind->UId);
    // The list and the item view let go of their old records before Refresh fills the list again.
    contentFiller->Clear();
    if (buyOrUseItemRoot) buyOrUseItemRoot->Hide();
    Refresh();
    // Refresh closes the window if the job is gone, and RefreshGuildHelp reads the job without a
    // test.
    if (_scheduleBind) RefreshGuildHelp();
}

// What the player asks for.

void SpeedUpItemUseUI::OnFinishClick() {
    HOTFIX(OnFinishClick);
    // The item system is not used here; its absence just stops the purchase with a hint.
    if (!_scheduleBind || !ItemsOrHint()) return;
    const int price = _scheduleBind->RemainingTimeToGold();
    if (!HasGoldFor(price)) return;
    // The lambda keeps the job whose price is being confirmed, even if _scheduleBind is replaced
    // while the box is open.
    MessageBoxManager::Instance()->ShowPurchaseCheck(
        price, {this, [this, job = _scheduleBind] { OnUseGoldFinishClick(job); }});
}

void SpeedUpItemUseUI::OnUseGoldFinishClick(const std::shared_ptr<ScheduleInfoBind>& schedule) {
    HOTFIX(OnUseGoldFinishClick, schedule);
    // The job may have ended while the player was deciding, so it is looked up again; if it is
    // gone, nothing is sent.
    const auto job = schedule ? FindSchedule(schedule->UId) : nullptr;
    if (!job || !FinishForGold(*job)) return;
    // The price is worked out again here, and can be lower than the one confirmed, as time has
    // passed. A price below 1 is not logged.
    if (const int price = job->RemainingTimeToGold(); price >= 1)
        OrvSdk::Facebook::AppEvent::LogSpendCreditsEvent("", std::string(Core::EnumName(job->Type)), "time", price);
}

void SpeedUpItemUseUI::OnVipFreeClick(const std::shared_ptr<ScheduleInfoBind>& schedule) {
    HOTFIX(OnVipFreeClick, schedule);
    // The lookup only tests that the job still exists.
    if (!schedule || !FindSchedule(schedule->UId)) return;
    // Of the job types, only research and building work have a request for the free finish.
    if (schedule->Type == EScheduleType::eResearch)
        AskSubsystem<TechSystem>(&TechSystem::FreeFinish);
    else if (schedule->Type == EScheduleType::eCity_Building_Work)
        AskSubsystem<BuildingSystem>(&BuildingSystem::SendFreeFinish);
    else
        HintManager::PushHintMessage("Function not implement !!!");
}

void SpeedUpItemUseUI::OnItemUseClick(int itemId) {
    HOTFIX(OnItemUseClick, itemId);
    if (const auto* const item = TableManager::ItemSettings::Get(itemId)) OnUseItem(*item, 1);
}

void SpeedUpItemUseUI::OnUseItem(const TableManager::ItemSetting& item, int amount) {
    HOTFIX(OnUseItem, item, amount);
    // An item not meant for continuous use is spent at once, one piece, with no further question.
    // For the others a view opens, and its callback brings back the amount.
    if (!item.ContinuousUse) {
        OnUseItemContinuously(item, 1);
        return CheckItemTypeCloseUI(EItemType(item.Type));
    }
    const auto* const items = GetSubsystem<ItemSystem>();
    if (!buyOrUseItemRoot || !items) return;
    buyOrUseItemRoot->onContinueUseClick = {this, &SpeedUpItemUseUI::OnContinueUseItem};
    buyOrUseItemRoot->InitView(std::make_shared<StorageItemBind>(items->GetItem(item.ItemID), nullptr, ""),
                               std::shared_ptr<const ScheduleInfoBind>(_scheduleBind));
}

void SpeedUpItemUseUI::OnUseItemContinuously(const TableManager::ItemSetting& item, int amount) {
    HOTFIX(OnUseItemContinuously, item, amount);
    // Leads to the same request as the view's callback, so both ways share one failure message.
    OnContinueUseItem(item.ItemID, amount);
}

void SpeedUpItemUseUI::OnContinueUseItem(int itemId, int amount) {
    HOTFIX(OnContinueUseItem, itemId, amount);
    auto* const items = GetSubsystem<ItemSystem>();
    const TableManager::ConditionSetting* failedCondition = nullptr;
    // A missing item system and a request that was not sent both end in the hint and the log line
    // below.
    if (items && items->SendUseItem(itemId, failedCondition, amount, Target())) return;
    HintManager::PushHintMessage(HintType::System, "{Message_100090}");
    Debug::LogErrorFormat("use item failed !!!! id : {0}", itemId);
}

void SpeedUpItemUseUI::OnItemBuyClick(int goodsId) {
    HOTFIX(OnItemBuyClick, goodsId);
    OnBuyAndUseItem(TableManager::StoreSettings::Get(goodsId));
}

void SpeedUpItemUseUI::OnBuyAndUseItem(const TableManager::StoreSetting* offer) {
    HOTFIX(OnBuyAndUseItem, offer);
    // An unknown offer is dropped silently, while a missing item system brings up a hint.
    ItemSystem* const items = offer ? ItemsOrHint() : nullptr;
    if (!items) return;
    // Keeps the item's setting for when the purchase completes, and closes the window then if it
    // was a recall item.
    const ItemSystem::Action onComplete{this, [this, item = offer->ItemSetting()] {
                                            if (item) CheckItemTypeCloseUI(EItemType(item->Type));
                                        }};
    // For gold the price is checked first, and the player is told if he has too little. Guild
    // coins go straight to the item system, and any other currency sends nothing.
    if (offer->CurrencyType == int(EItemType::eGUILD_COIN))
        items->AskGuildCoinBuyAndUseItem(offer->GoodsID, 1, Target(), onComplete);
    else if (offer->CurrencyType == int(EItemType::eGOLD) && HasGoldFor(offer->Price))
        items->AskBuyAndUseItem(offer->GoodsID, 1, Target(), true, onComplete);
}

std::shared_ptr<Wire::Parameters> SpeedUpItemUseUI::Target() const {
    HOTFIX(Target);
    if (!_scheduleBind) return nullptr;
    auto target = std::make_shared<Wire::Parameters>();
    // Another player's march is named by his id and the troop's, in two separate lists. Any other
    // job is named by its own id alone. A player id of 0 counts as no other player.
    const bool isOthers = _initData->schedule && _initData->playerID != 0;
    if (isOthers) target->u64iParams = {_initData->playerID};
    target->iParams = {isOthers ? _initData->troopID : _scheduleBind->UId};
    return target;
}
