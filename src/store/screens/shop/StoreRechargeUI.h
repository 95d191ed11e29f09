/*
 * Presents the current recharge step and its reward, redrawn by Refresh from the state of the
 * store system. The owner calls Init for the title and the charge callback; enabling and disabling
 * start and end the listening for changes, so events do not redraw a disabled view.
 */
#pragma once

#include <memory>

#include "events/component/BaseComponent.h"
#include "ui/images/IconIdToSpriteCollection.h"
#include "ui/images/PictureEvents.h"
#include "ui/lists/RecordRows.h"

class ItemInfoBindView;
class LanguageSwitcher;
class SceneObjectSwitch;

namespace Engine {
class RectTransform;
}
namespace TableManager {
class RechargeLevelSetting;
}

/// The next reward for the player's purchases, with what it still takes.
class StoreRechargeUI : public BaseComponent {
public:
    /// `onCharge` leads to something to buy.
    void Init(const Engine::Callback<void()>& onCharge);
    void Refresh();
    void ShowItemHint(int itemId, Engine::RectTransform* target);
    void OnClickCharge();
    void OnClickReceived();

    void OnEnabled() override;

protected:
    void OnDisableFromBase() override;

private:
    void OnRechargeRefreshEvent();
    // Called by Refresh once it has both a store and a setting; draws the step's content but not
    // the status switch.
    void ShowStep(const TableManager::RechargeLevelSetting& step);

    SpriteInvokeEvent BackgroundEvent{this, "BackgroundEvent"};
    Engine::Field<LanguageSwitcher> HintText{this, "HintText"};
    Engine::Field<LanguageSwitcher> NameText{this, "NameText"};
    Engine::Field<ItemInfoBindView> RewardItemObj{this, "RewardItemObj"};
    Engine::Field<LanguageSwitcher> DetailText{this, "DetailText"};
    Engine::Field<SceneObjectSwitch> StateObj{this, "StateObj"};  ///< by the step's status
    Engine::Field<std::shared_ptr<IconIdToSpriteCollection>> IconCollection{this, "IconCollection"};  ///< by reward

    // Given by Init and called by OnClickCharge.
    Engine::Callback<void()> _onChargeEvent;
    RecordRows _rewardItemList;
};
