/*
 * Fills the view of one package and passes its clicks on to whoever listens. Init stores the
 * package and then draws each part from it, so it must run before anything else that reads
 * _package. Many template fields are optional and are skipped when unset. Backgrounds may arrive
 * later through a callback, which is matched by name with the picture wanted last. After Init,
 * OnFrame keeps the countdown moving, and the buy, charge and more clicks only raise events; the
 * monthly reward goes straight to StoreSystem.
 */
#include "store/screens/packages/StorePackageUI.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ScrollRect.h"
#include "protocol/messages/Session.h"
#include "resources/media/SpriteManager.h"
#include "resources/media/TextureManager.h"
#include "services/localisation/LanguageSwitcher.h"
#include "store/StoreInfo.h"
#include "store/StoreSystem.h"
#include "tables/ItemInfoBind.h"
#include "tables/items/ItemSettings.h"
#include "ui/images/IconIdToSpriteCollection.h"
#include "ui/numbers/AmountText.h"
#include "ui/switches/SceneObjectSwitch.h"
#include "ui/time/TimeText.h"
#include "views/items/ItemInfoBindView.h"
#include "views/store/PackageBuyButton.h"

ENGINE_COMPONENT(StorePackageUI);

namespace {

const char* HintOf(StoreInfo::StoreState state) {
    switch (state) {
        case StoreInfo::StoreState::Continue:
            return "{CashFlow_10011}";
        case StoreInfo::StoreState::Missed:
            return "{CashFlow_10008}";
        default:
            return "{CashFlow_10007}";
    }
}

/// The file's name without folder and ending.
std::string PictureName(const std::string& path) {
    // "a/b/pic.png" gives "pic". Without a slash, find_last_of returns npos and adding 1 wraps to
    // 0, so the whole path is kept; without a dot the second substr keeps the whole name.
    const std::string file = path.substr(path.find_last_of('/') + 1);
    return file.substr(0, file.find_last_of('.'));
}

}  // namespace

void StorePackageUI::Init(const Package& package, bool isBuy, bool isGot, const ItemHintCallback& onItemHint) {
    HOTFIX(Init, package, isBuy, isGot, onItemHint);
    _onItemHintEvent = onItemHint;
    // Must precede ShowBackground, ShowRewards, ShowGuildGift and UpdateCountDown, which read the
    // package from the field.
    _package = package;
    SelectVFXEvnet.Raise(false);
    ShowBackground();
    // A package without a name shows its number as plain text, not as a key to be translated.
    if (package->Name.empty())
        NameText->SetText(std::to_string(package->ID));
    else
        NameText->SetStringKey(package->Name);
    InfoText->SetStringKey(package->Info);
    const bool hasHint = package->State != StoreInfo::StoreState::None;
    if (HintText && hasHint) HintText->SetStringKey(HintOf(package->State));
    if (GoldItemAmount) GoldItemAmount->SetAmount(package->GoldAmount);
    if (BonusItemAmount) BonusItemAmount->SetAmount(package->GoldBonus);
    ShowRewards();
    ShowGuildGift();
    if (OnceObj) OnceObj->SetActive(hasHint);
    ShowCountDownEvent.Raise(package->CountDown);
    // Fills in the time at once, so that the text does not wait for the ticker's first tick.
    if (package->CountDown) UpdateCountDown();
    // Without isBuy the state is 0, whatever isGot says. With it, 3 stands for got and 2 for not
    // yet got.
    if (StateSwitch) StateSwitch->Switch(!isBuy ? 0 : isGot ? 3 : 2);
    if (BuyButton) BuyButton->SetPackage(package);
    ColorChangeEvnet.Raise(package->FrameIndex);
    LabelActiveEvnet.Raise(!package->Label1.empty());
    LabelContentEvnet.Raise(package->Label1);
    if (ScrollRect) ScrollRect->SetNormalizedPosition(Engine::Axis::Vertical, 1);
    OnShowEvent.Raise();
}

void StorePackageUI::ShowBackground() {
    const std::string& path = _package->BackgroundPath;
    const std::string name = PictureName(path);
    // Noted before any loading starts, because the callback compares its own name with this one.
    _wantedBackground = name;
    // A sprite found by BackgroundID wins over the path. If the collection has none for it, the
    // path is tried next.
    if (StoreIconCollection.Get() && _package->BackgroundID != 0)
        if (const auto sprite = StoreIconCollection.Get()->GetSprite(_package->BackgroundID))
            return ShowBackground(name, sprite);
    // The picture is already on show, so loading it again is spared.
    if (name == _BackgroundName) return;
    if (path.empty()) return ShowBackground(name, nullptr);
    // A picture that arrives late may belong to the package that was here before.
    const auto show = [this, name](const std::shared_ptr<Engine::Sprite>& sprite) {
        if (name == _wantedBackground && sprite) ShowBackground(name, sprite);
    };
    // Web pictures go through TextureManager, all other paths through SpriteManager; both answer
    // through the same callback.
    if (path.starts_with("http"))
        return Utility::Resource::TextureManager::Instance()->LoadTexture(path, {this, show}, false);
    // Nobody calls back for one that is missing.
    ShowBackground("", nullptr);
    // The default shown just before is recorded under an empty name, not this picture's. If the
    // sprite never comes, a later Init with the same path therefore gets past the name check and
    // tries again.
    Utility::Resource::SpriteManager::Instance()->LoadSprite(path, {this, show}, true);
}

void StorePackageUI::ShowBackground(const std::string& name, const std::shared_ptr<Engine::Sprite>& sprite) {
    _BackgroundName = name;
    // A null sprite means the default background.
    BackgroundEvent.Raise(sprite ? sprite : DefaultBackground.Get());
}

void StorePackageUI::ShowRewards() {
    const auto& rewards = _package->RewardList;
    // With a row template there is one row for each reward. Otherwise the fixed slots are used: 2
    // rewards in 4 slots fill two and hide two, and rewards beyond the last slot are not shown.
    if (RewardItemObj) {
        _rewardItemList.Show(*RewardItemObj, rewards,
                             [this](ItemInfoBindView& ui, const auto&, int index) { RefreshReward(index, ui); });
        return;
    }
    for (std::size_t slot = 0; slot < RewardItems.Size(); ++slot)
        if (slot < rewards.size())
            RefreshReward(int(slot), *RewardItems[slot]);
        else
            RewardItems[slot]->Hide();
}

void StorePackageUI::RefreshReward(int index, ItemInfoBindView& ui) {
    HOTFIX(RefreshReward, index, ui);
    // The index must lie within RewardList; at() throws otherwise.
    const Wire::ItemInfo& reward = *_package->RewardList.at(std::size_t(index));
    const auto* const setting = TableManager::ItemSettings::Get(reward.id);
    // A reward whose id has no settings yields a null item, which is still passed to InitView, and
    // the amount is then left out.
    const auto item = setting ? std::make_shared<ItemInfoBind>(*setting) : nullptr;
    if (item) item->Amount = reward.amount;
    ui.InitView(item, ItemInfoBindView::NoNeed, false);
    ui.onClick = _onItemHintEvent;
}

void StorePackageUI::ShowGuildGift() {
    if (!GuildGiftItem) return;
    // The gift is looked up for every package, so that a view used again does not keep the gift of
    // the package before it.
    const auto* const gift = TableManager::ItemSettings::Get(_package->GuildGiftID);
    GuildGiftItem->InitView(gift ? std::make_shared<ItemInfoBind>(*gift) : nullptr, ItemInfoBindView::NoNeed, false);
    GuildGiftItem->onClick = _onItemHintEvent;
}

void StorePackageUI::UpdateCountDown() {
    HOTFIX(UpdateCountDown);
    if (CountDownText) CountDownText->SetSeconds(_package->SecondsLeft());
}

void StorePackageUI::OnFrame() {
    HOTFIX(OnFrame);
    // Before the first Init there is no package, and frames pass without effect. The ticker is
    // asked only for packages with a countdown, and the text changes only when it ticks.
    if (_package && _package->CountDown && _ticker.Ticks(GetRuntime().Time().delta)) UpdateCountDown();
}

void StorePackageUI::ShowSelectVFX() {
    HOTFIX(ShowSelectVFX);
    SelectVFXEvnet.Raise(true);
}

void StorePackageUI::Resize() {
    HOTFIX(Resize);
    // The size is set on the first call only; the stored transform marks that this has been done.
    if (!_selfTransform) {
        _selfTransform = GetTransform().AsRect();
        // Anchors from 0,0 to 1,1 tie the size to the parent, so a stretched view is left alone.
        const bool isStretched = _selfTransform->AnchorMin() == Engine::Vector2{0, 0} &&
                                 _selfTransform->AnchorMax() == Engine::Vector2{1, 1};
        constexpr float Width = 1920;
        if (Engine::Canvas* const canvas = Engine::Canvas::Of(*_selfTransform); canvas && !isStretched) {
            const Engine::Vector2 screen = canvas->Root().GetTransform().AsRect()->Size();
            // Keeps the root canvas's proportions at a fixed width: a root of 1280 by 720 gives
            // 1920 by 720 * 1920 / 1280 = 1080.
            _selfTransform->SetSizeDelta({Width, screen.y * Width / screen.x});
        }
    }
    // Runs on every call, unlike the sizing above.
    if (SafeAreaCanvas) SafeAreaCanvas->Stretch();
}

void StorePackageUI::OnClickMore() {
    HOTFIX(OnClickMore);
    OnMoreEvent(_package);
}

void StorePackageUI::OnClickBuy() {
    HOTFIX(OnClickBuy);
    // Buying is left to the listeners of this event; a derived class may add to it, as it is
    // virtual.
    OnBuyEvent();
}

void StorePackageUI::OnClickGot() {
    HOTFIX(OnClickGot);
    // Without a StoreSystem the click does nothing.
    if (auto* const store = GetSubsystem<StoreSystem>()) store->SendMonthReward();
}

void StorePackageUI::OnClickCharge() {
    HOTFIX(OnClickCharge);
    OnChargeEvent();
}
