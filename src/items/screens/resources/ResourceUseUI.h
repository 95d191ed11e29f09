#pragma once

#include <array>
#include <cstdint>
#include <optional>

#include "items/ItemWidgetTypes.h"
#include "items/ReousrceUseUiData.h"
#include "items/ResourceCards.h"
#include "ui/binding/InvokeEvents.h"
#include "views/items/UseItemUI.h"

class CommonToggleView;
class ItemContinueUseOrBuyView;
class ResourceUseListContentFiller;
namespace Engine {
class Image;
class Text;
}  // namespace Engine

/// Lists the cards of one resource, of stamina or of energy, to be used or bought and used. Takes a ReousrceUseUiData;
/// when that names what an action needs, only the resources that are short have a tab.
class ResourceUseUI : public UseItemUI {
public:
    static constexpr auto RESOURCE_USE_TITLE = "{Resource_Use3}";
    static constexpr auto ENERGY_USE_TITLE = "{UI_ItemUse_10010}";

    void OnShow() override;
    void OnReloaded() override;
    void OnHide() override;
    void OnBackClick();

    /// An EItemType.
    void SetTargetType(int type);
    void Refresh();
    /// Whether there is something to fill up to.
    bool HasRequire() const;
    /// Null for a type without one.
    std::shared_ptr<Engine::Sprite> GetResourceIconSprite(EItemType type) const;

    /// The player is asked how many; the amount is not read.
    void OnUseItem(const TableManager::ItemSetting& item, int amount) override;
    void OnUseItemContinuously(const TableManager::ItemSetting& item, int amount) override;
    void OnBuyAndUseItem(const TableManager::StoreSetting* offer) override;

private:
    template <class T>
    using Listener = std::shared_ptr<CommonUtility::EventSystem::PropertyListener<T>>;

    void SetUpTab(int index);
    void OnTabChange(int index);
    /// Of the resource with this index.
    void OnHoldingUpdate(int index, std::int64_t previous, std::int64_t now);
    void OnResourceUpdate(EItemType type, std::int64_t previous, std::int64_t now);
    int NeedOf(int index) const;
    /// What the cards of this type are to fill up to.
    std::optional<std::int64_t> TargetOf(EItemType type) const;

    void OnItemUseClick(int itemId);
    void OnItemBuyClick(int goodsId);
    void AskHowMany(const TableManager::ItemSetting& item);
    void OnContinueUseItem(int itemId, int amount);

    StringInvokeEvent titleDisplay{this, "titleDisplay"};
    Engine::Field<ResourceUseListContentFiller> contentFiller{this, "contentFiller"};
    Engine::Field<Engine::Image> curFocusResImage{this, "curFocusResImage"};
    Engine::Field<Engine::Text> curFocusResPrefixText{this, "curFocusResPrefixText"};  ///< what the player has
    Engine::Field<Engine::Text> curFocusResText{this, "curFocusResText"};              ///< the need or the cap
    // Of what he has, when it fills the stores and when it is too little.
    Engine::Field<Engine::Color> prefixFullColor{this, "prefixFullColor", Engine::Color::White()};
    Engine::Field<Engine::Color> prefixColor{this, "prefixColor", Engine::Color::White()};
    Engine::Field<CommonToggleView> toggleView{this, "toggleView"};       ///< food, metal, oil and uranium
    Engine::FieldList<Engine::SceneObject> toggleVFX{this, "toggleVFX"};  ///< mark the tabs of what is short
    /// Where the dialog goes; without one, beside its template.
    Engine::Field<Engine::SceneObject> buyOrUsePlaceRoot{this, "buyOrUsePlaceRoot", Engine::Unset::StaysEmpty};
    Engine::Field<ItemContinueUseOrBuyView> buyOrUseItemTemplate{this, "buyOrUseItemTemplate",
                                                                 Engine::Unset::StaysEmpty};
    Engine::FieldList<ItemTypeIconInfo> iconInfos{this, "iconInfos"};

    Engine::Ref<ItemContinueUseOrBuyView> buyOrUseItemRoot;
    EItemType _currentItemType = EItemType::eFOOD_CARD;
    ReousrceUseUiData _request;
    std::array<Listener<std::int64_t>, ResourceCards::Count> _holdingListeners;  ///< of those with a tab
    Listener<int> _intPropertyListener;                                          ///< of stamina or energy
};
