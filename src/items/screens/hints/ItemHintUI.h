#pragma once

#include <memory>
#include <string>
#include <vector>

#include "ui/hints/BaseHintUI.h"
#include "ui/images/StateSprite.h"
#include "views/items/ItemHintData.h"

class BattleReportEquipmentItemUI;
class Captain;
class DetailWindowView;
class ItemInfoBind;
class ItemInfoBindView;
class UISpriteAnimation;
enum class EItemType : int;
enum class ItemQualityLevel : int;
namespace Engine {
class Button;
}

/// Explains an item, a ship part or a state of battle over any other window: in a bubble beside what the player tapped,
/// or in a panel that lists contents. The bubble may lie over the panel; the window closes with the last of them.
///
///     UIManager::Instance()->Show(UIName::ItemHintUI, std::make_shared<ItemHintData>(itemId, target));
///
/// What the tables lack is logged and not shown.
class ItemHintUI : public BaseHintUI {
public:
    using Entry = ItemDetailData::Entry;
    using Entries = ItemDetailListData::Entries;

    /// Throws for data of another kind.
    void OnShow() override;
    void OnEscape() override;
    /// Closes the bubble, or else the panel.
    void OnClickReturn();

private:
    void ShowItemHint(Engine::RectTransform* target, std::shared_ptr<ItemInfoBind> itemInfo, ItemQualityLevel quality,
                      int level);
    void ShowDetail(const Entry& item);
    void ShowDetailList(const std::string& title, const std::string& hint, const Entry& item, bool isStoreName,
                        const Entries& itemList);
    void ShowPart(const PartViewInitData& partInfo, Engine::RectTransform* target);
    void ShowEffect(int stateID, Engine::RectTransform* target);

    // Taps on items.
    void ShowDetailItemHint(int itemId, Engine::RectTransform* target);
    void ShowCaptain(int itemId, Engine::RectTransform* target);
    void ShowDetailByItemHint(int itemId, Engine::RectTransform* target);
    void ClickEmptyItem(int itemId, Engine::RectTransform* target);

    void SetBubbleActive(bool isActive);
    /// One of the three, and no other.
    void ShowIcon(const Engine::Component& icon);
    void DescribePart(int partId, int quality, int level);
    void RefreshAmount(EItemType type);
    std::string GetExtraContent(EItemType type) const;
    void SetExtraContent(const std::string& content);
    void CheckDestoryUI();

    Engine::Field<Engine::Button> BackgroundMask{this, "BackgroundMask"};
    Engine::Field<ItemInfoBindView> ItemIcon{this, "ItemIcon"};
    Engine::Field<BattleReportEquipmentItemUI> EquipmentIcon{this, "EquipmentIcon"};
    Engine::Field<UISpriteAnimation> EffectIcon{this, "EffectIcon"};
    Engine::Field<Engine::SceneObject> DetailIcon{this, "DetailIcon"};  ///< says that a tap on the icon leads on
    Engine::Field<LanguageSwitcher> OwnText{this, "OwnText"};
    Engine::Field<LanguageSwitcher> NameText{this, "NameText"};
    Engine::Field<LanguageSwitcher> TypeText{this, "TypeText"};
    Engine::Field<LanguageSwitcher> InfoText{this, "InfoText"};
    Engine::Field<LanguageSwitcher> ExtraContentText{this, "ExtraContentText"};
    Engine::Field<DetailWindowView> DetailTemplate{this, "DetailTemplate"};
    Engine::FieldList<StateSprite> StateSprites{this, "StateSprites"};

    std::shared_ptr<ItemInfoBind> _itemInfo;
    int _captainID = 0;
    std::shared_ptr<Captain> _captain;  ///< of the medal that was shown last, at his best
};
