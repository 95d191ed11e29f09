/*
 * Declares the panel for a mail of words. One call of Init sets the text, selects one of four
 * states and fills the parts which that state needs; the private methods lead from the choice by
 * mail type down to the binding of a single item view.
 */
#pragma once

#include <memory>
#include <vector>

#include "events/component/BaseComponent.h"
#include "protocol/messages/Forward.h"
#include "ui/binding/InvokeEvents.h"
#include "ui/lists/RecordRows.h"

class ItemInfoBind;
class ItemInfoBindView;
class LanguageSwitcher;
class MailData;
class PlayerPortraitIconUI;
class PowerTowerMailUI;
class SceneObjectSwitch;
namespace Engine {
class RectTransform;
}

/// A mail of words, with the items, the reward or the power tower that it tells of; the kit's part is `LetterOfMail`.
class SystemMailContentUI : public BaseComponent {
public:
    // The numbers are passed to StateSwitch as they are, so they must stay in step with what that
    // switch holds.
    enum class State { Normal = 0, Items = 1, Reward = 2, PowerTower = 3 };

    /// What the mail lacks is logged and left out.
    void Init(const MailData& mail);

private:
    using Items = std::vector<std::shared_ptr<Wire::ItemInfo>>;

    void ShowText(const MailData& mail);
    void ShowExtras(const MailData& mail);
    void ShowItemList(const Items& items);
    // Only refills _itemList; switching the state and drawing the rows are left to the caller.
    void SetItemList(const Items& items);
    void InitItemList();
    void InitRewardList();
    void ShowCashItem(int amount, int bonus, const Items& items);
    void ShowGold(ItemInfoBindView& view, int amount);
    void InitItemInfo(ItemInfoBindView& view, const std::shared_ptr<ItemInfoBind>& item);
    void ShowItemHint(int itemId, Engine::RectTransform* target);

    Engine::Field<PlayerPortraitIconUI> HeadIcon{this, "HeadIcon"};
    Engine::Field<LanguageSwitcher> MailText{this, "MailText"};
    Engine::Field<SceneObjectSwitch> StateSwitch{this, "StateSwitch"};
    Engine::Field<Engine::SceneObject> ItemRootObj{this, "ItemRootObj"};  ///< the bought gold
    Engine::Field<ItemInfoBindView> CashItemIcon{this, "CashItemIcon"};
    Engine::Field<ItemInfoBindView> CashBonusItemIcon{this, "CashBonusItemIcon"};
    // False for a plain list of items, true only for a cash mail with a bonus above zero.
    BoolInvokeEvent ShowBonusEvent{this, "ShowBonusEvent"};
    Engine::Field<ItemInfoBindView> ItemAmountIcon{this, "ItemAmountIcon"};
    Engine::Field<LanguageSwitcher> RewardTitle{this, "RewardTitle"};
    Engine::Field<ItemInfoBindView> RewardItemAmount{this, "RewardItemAmount"};
    Engine::Field<PowerTowerMailUI> PowerTowerUI{this, "PowerTowerMailUI"};

    // Filled by SetItemList alone and drawn by either row list. A mail without items leaves the
    // old entries here, unseen in the Normal state.
    std::vector<std::shared_ptr<ItemInfoBind>> _itemList;
    // One for each template: the first draws from ItemAmountIcon, the second from
    // RewardItemAmount.
    RecordRows _itemIconList, _rewardIconList;
};
