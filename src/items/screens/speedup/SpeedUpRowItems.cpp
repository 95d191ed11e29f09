/*
 * Drives two stand-alone offers of the speed-up window. The gold offer is handed a job, works out
 * its price anew each frame and passes a click on together with that job. The store offer is
 * filled from a store row and puts off loading its icon until its object is active. Both leave the
 * purchase itself to SpeedUpItemUseUI.
 */
#include "items/screens/speedup/SpeedUpRowItems.h"

#include "core/text/ORVUtility.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/screens/speedup/SpeedUpItemUseUI.h"
#include "jobs/schedules/ScheduleInfoBind.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/StoreSettings.h"
#include "ui/images/ImageLoader.h"

ENGINE_COMPONENT(SpeedUpFinishItem);
ENGINE_COMPONENT(SpeedUpStoreItem);

void SpeedUpFinishItem::SetScheduleInfo(const std::shared_ptr<ScheduleInfoBind>& schedule) {
    HOTFIX(SetScheduleInfo, schedule);
    _scheduleInfo = schedule;
    // Zero stands for "no price shown yet": the next frame then writes the text even if the new
    // job costs the same, and clicks are ignored until it has.
    _shownPrice = 0;
}

void SpeedUpFinishItem::OnFrame() {
    HOTFIX(OnFrame);
    if (!_scheduleInfo) return;
    // The exchange stores the new price and yields the old one, so the text is rebuilt only on a
    // change: going from 1200 to 1199 writes "1,199" once, and further frames at 1199 write
    // nothing.
    if (const int price = _scheduleInfo->RemainingTimeToGold(); std::exchange(_shownPrice, price) != price)
        goldAmountText->SetText(ORVUtility::ConvertIntToStringWithCommas(price));
}

void SpeedUpFinishItem::OnUseGoldClick() {
    HOTFIX(OnUseGoldClick);
    if (_shownPrice != 0 && speedUpItemUseUi) speedUpItemUseUi->OnUseGoldFinishClick(_scheduleInfo);
}

void SpeedUpStoreItem::SetItemSetting(const TableManager::StoreSetting& offer) {
    HOTFIX(SetItemSetting, offer);
    _offer = &offer;
    goldAmount->SetText(ORVUtility::ConvertIntToStringWithCommas(offer.Price));
    const TableManager::ItemSetting* const item = offer.ItemSetting();
    if (!item) return;
    titleText->SetStringKey(item->FullName());
    dscText->SetStringKey(item->FullItemInfo());
    // Quality 3 lights the icon at index 2 and switches the others off.
    for (std::size_t index = 0; index < qualityIcons.Size(); ++index)
        qualityIcons[index]->SetActive(int(index) + 1 == item->Quality);
    _pendingIconPath = item->IconResourcesPath();
    if (GetObject().IsActive()) LoadIcon();
}

void SpeedUpStoreItem::OnEnabled() {
    HOTFIX(OnEnabled);
    LoadIcon();
}

void SpeedUpStoreItem::LoadIcon() {
    HOTFIX(LoadIcon);
    if (_pendingIconPath.empty()) return;
    const std::string path = _pendingIconPath;
    ImageLoader::Load(path, {this, [this, path](std::shared_ptr<Engine::Sprite> sprite) {
                                 // The row may have been given another item during the load, so a
                                 // sprite for an outdated path is dropped. A second answer for the
                                 // same path is dropped too, since the first one emptied the
                                 // pending path.
                                 if (path != _pendingIconPath) return;
                                 _pendingIconPath.clear();
                                 icon->SetSprite(std::move(sprite));
                             }});
}

void SpeedUpStoreItem::OnBuyAndUseClick() {
    HOTFIX(OnBuyAndUseClick);
    if (speedUpItemUseUi) speedUpItemUseUi->OnBuyAndUseItem(_offer);
}
