#pragma once

#include <memory>
#include <vector>

#include "engine/ui/Button.h"
#include "events/component/BaseComponent.h"
#include "protocol/messages/Forward.h"

class EffectAnimatorPlayer;
class GuildGiftInfo;
class GuildRewardResponseEvent;
class LanguageSwitcher;
class SceneObjectSwitch;
class TraceEmission;

namespace Engine {
class Image;
class RectTransform;
class Text;
}  // namespace Engine

/// The gifts of the alliance: the level that they have reached, the big gift that all fill together, and the player's
/// own. It closes the alliance's window while there are no data to show.
class GuildGiftPanel : public BaseComponent {
public:
    /// What it takes to complete this level.
    static int GuildGiftLevelExp(int level);
    /// To the nearest multiple. Throws std::out_of_range unless that is a positive multiple of 10.
    static int Round(int value, int nearest);

    void OnEnabled() override;

    /// Gifts that were just opened fly to the big one.
    void UpdateView(const GuildRewardResponseEvent* opened = nullptr);
    void UpdateBigGift(const GuildGiftInfo& info, const GuildRewardResponseEvent* opened = nullptr);

    void OnClickReceiveAllButton();
    void OnClickClearReceivedButton();
    void OnClickGreatGift();
    /// Explains the great gift beside this.
    void OnClickGuildGiftIcon(Engine::RectTransform* target);

protected:
    void OnDisableFromBase() override;

private:
    using Gifts = std::vector<std::shared_ptr<Wire::GuildGift>>;

    void LetFly(const Gifts& gifts);
    void OnOpened(const GuildRewardResponseEvent& event);
    void OnChanged();

    template <class T>
    using Part = Engine::Field<T>;
    /// Of the window around.
    Part<LanguageSwitcher> TitleText{this, "TitleText", Engine::Unset::StaysEmpty};
    Part<LanguageSwitcher> GiftLevel{this, "GiftLevel"};
    Part<Engine::Text> GiftLevelExp{this, "GiftLevelExp"};
    Part<Engine::Image> GiftLevelExpFillAmount{this, "GiftLevelExpFillAmount"};
    Part<EffectAnimatorPlayer> IncreaseExpEffect{this, "IncreaseExpEffect"};
    Part<LanguageSwitcher> GiftName{this, "GiftName"};
    Part<Engine::Button> GreatGift{this, "GreatGift", &GuildGiftPanel::OnClickGreatGift};
    Part<Engine::Image> GiftIcon{this, "GiftIcon"};
    Part<SceneObjectSwitch> GiftEffectSwitch{this, "GiftEffectSwitch"};    ///< by the quality of the big gift
    Part<Engine::SceneObject> GiftChangeEffect{this, "GiftChangeEffect"};  ///< plays whenever it is switched on
    Part<Engine::Text> GiftEnergy{this, "GiftEnergy"};
    Part<Engine::Image> GiftEnergyFillAmount{this, "GiftEnergyFillAmount"};
    Part<EffectAnimatorPlayer> IncreaseEnergyEffect{this, "IncreaseEnergyEffect"};
    Part<Engine::Text> GiftCount{this, "GiftCount"};
    Part<Engine::SceneObject> NoGiftAlert{this, "NoGiftAlert"};
    Part<Engine::SceneObject> ReceiveAllVipAlert{this, "ReceiveAllVipAlert"};
    Part<Engine::Button> ReceiveAllButton{this, "ReceiveAllButton", &GuildGiftPanel::OnClickReceiveAllButton};
    Part<Engine::Button> ClearReceivedButton{this, "ClearReceivedButton", &GuildGiftPanel::OnClickClearReceivedButton};
    Part<::TraceEmission> TraceEmission{this, "TraceEmission"};
    Part<Engine::Transform> TraceBegin{this, "TraceBegin"};
    Part<Engine::Transform> TraceDestination{this, "TraceDestination"};

    int _exp = 0, _energy = 0;  ///< shown last
};
