#pragma once

#include <memory>
#include <string>

#include "events/component/BaseComponent.h"
#include "ui/binding/InvokeEvents.h"
#include "ui/images/IconIdToSpriteCollection.h"
#include "ui/images/PictureEvents.h"
#include "ui/lists/RecordRows.h"
#include "ui/time/Ticker.h"

class AmountText;
class ItemInfoBindView;
class LanguageSwitcher;
class PackageBuyButton;
class SceneObjectSwitch;
class StoreInfo;
class TimeText;

namespace Engine {
class RectTransform;
class ScrollRect;
}  // namespace Engine

/// Shows one package of the store, its content, its end and its buttons. Layouts leave out what they have no room for;
/// content/Kit/Store.parts has two.
class StorePackageUI : public BaseComponent {
public:
    using Package = std::shared_ptr<StoreInfo>;
    using ItemHintCallback = Engine::Callback<void(int itemId, Engine::RectTransform* target)>;

    Engine::Callback<void(const Package&)> OnMoreEvent;
    Engine::Callback<void()> OnBuyEvent, OnChargeEvent;

    /// The flags are for the month pass: it is bought, and today's reward was taken.
    void Init(const Package& package, bool isBuy, bool isGot, const ItemHintCallback& onItemHint);
    void UpdateCountDown();
    void ShowSelectVFX();
    /// For templates whose screen the package fills.
    void Resize();
    void RefreshReward(int index, ItemInfoBindView& ui);

    void OnClickMore();
    virtual void OnClickBuy();
    void OnClickGot();
    void OnClickCharge();

    void OnFrame() override;

private:
    void ShowBackground();
    void ShowBackground(const std::string& name, const std::shared_ptr<Engine::Sprite>& sprite);
    void ShowRewards();
    void ShowGuildGift();

    static constexpr auto Optional = Engine::Unset::StaysEmpty;

    Engine::Event<> OnShowEvent{this, "OnShowEvent"};
    Engine::Field<Engine::RectTransform> SafeAreaCanvas{this, "SafeAreaCanvas", Optional};
    SpriteInvokeEvent BackgroundEvent{this, "BackgroundEvent"};
    /// Of packages without a picture of their own.
    Engine::Field<std::shared_ptr<Engine::Sprite>> DefaultBackground{this, "DefaultBackground"};
    Engine::Field<std::shared_ptr<IconIdToSpriteCollection>> StoreIconCollection{this, "StoreIconCollection"};
    Engine::Field<LanguageSwitcher> NameText{this, "NameText"};
    Engine::Field<LanguageSwitcher> InfoText{this, "InfoText"};
    Engine::Field<LanguageSwitcher> HintText{this, "HintText", Optional};
    Engine::Field<AmountText> GoldItemAmount{this, "GoldItemAmount", Optional};
    Engine::Field<AmountText> BonusItemAmount{this, "BonusItemAmount", Optional};
    Engine::Field<Engine::ScrollRect> ScrollRect{this, "ScrollRect", Optional};
    /// Without a template for the rewards these show them, as far as they reach.
    Engine::FieldList<ItemInfoBindView> RewardItems{this, "RewardItems"};
    Engine::Field<ItemInfoBindView> RewardItemObj{this, "RewardItemObj", Optional};
    Engine::Field<TimeText> CountDownText{this, "CountDownText", Optional};
    BoolInvokeEvent ShowCountDownEvent{this, "ShowCountDownEvent"};
    Engine::Field<ItemInfoBindView> GuildGiftItem{this, "GuildGiftItem", Optional};
    Engine::Field<Engine::SceneObject> OnceObj{this, "OnceObj", Optional};  ///< says how it can be bought
    /// 0 on offer, 2 a month pass that runs, 3 the same after today's reward.
    Engine::Field<SceneObjectSwitch> StateSwitch{this, "StateSwitch", Optional};
    Engine::Field<PackageBuyButton> BuyButton{this, "BuyButton", Optional};
    IntInvokeEvent ColorChangeEvnet{this, "ColorChangeEvnet"};
    BoolInvokeEvent LabelActiveEvnet{this, "LabelActiveEvnet"};
    StringInvokeEvent LabelContentEvnet{this, "LabelContentEvnet"};
    BoolInvokeEvent SelectVFXEvnet{this, "SelectVFXEvnet"};

    ItemHintCallback _onItemHintEvent;
    Package _package;
    std::string _BackgroundName;    ///< of the picture that is shown
    std::string _wantedBackground;  ///< the same of the one that was asked for last
    Ticker _ticker{1, Ticker::FullInterval::Waits};
    RecordRows _rewardItemList;
    Engine::Ref<Engine::RectTransform> _selfTransform;
};
