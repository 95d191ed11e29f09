#pragma once

#include "views/items/UseItemUI.h"

class CaptainNotifyEvent;
class ItemContinueUseOrBuyView;
class LanguageSwitcher;
class NotifyItemRefresh;
class TakeTurnObject;
class UseItemContentFiller;
enum class EItemType : int;
struct CaptainExpItemUiInitData;
namespace Engine {
class Image;
class Text;
}  // namespace Engine

/// Feeds experience items to a captain, or to the player himself when it is opened without data. It closes when no more
/// experience can be taken.
class CaptainExpItemUseUI : public UseItemUI {
public:
    void OnCreated() override;
    void OnShow() override;
    void OnHide() override;

    void OnUseItem(const TableManager::ItemSetting& item, int amount) override;
    void OnUseItemContinuously(const TableManager::ItemSetting& item, int amount) override;
    void OnBackClick();

private:
    EItemType ItemType() const;
    void Refresh();
    void OnCaptainNotify(const CaptainNotifyEvent& event);
    void OnItemsChanged(const NotifyItemRefresh& event);
    /// A new connection has brought new records.
    void OnSystemsReady();
    void OnItemUseClick(int itemID);
    void OnContinueUseItem(int id, int amount);

    Engine::Field<LanguageSwitcher> titleText{this, "titleText"};
    Engine::Field<LanguageSwitcher> typeText{this, "typeText"};
    Engine::Field<Engine::Image> expProgressBar{this, "expProgressBar"};
    Engine::Field<Engine::Text> expText{this, "expText"};
    Engine::Field<TakeTurnObject> expEffect{this, "expEffect"};
    Engine::Field<Engine::SceneObject> emptyObj{this, "emptyObj"};
    Engine::Field<UseItemContentFiller> contentFiller{this, "contentFiller"};
    Engine::Field<ItemContinueUseOrBuyView> buyOrUseItemRoot{this, "buyOrUseItemRoot"};

    std::shared_ptr<CaptainExpItemUiInitData> _data;  ///< while the window is shown
};
