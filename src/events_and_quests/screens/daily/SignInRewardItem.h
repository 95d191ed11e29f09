#pragma once

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"

class ItemInfoBindView;

namespace Engine {
class Text;
}
namespace TableManager {
class ItemSetting;
}

/// What the two kinds of days in the sign-in calendar share: the reward. A tap on it explains the item.
class SignInRewardItem : public BaseComponent {
protected:
    /// By the index of an entry of the chest. Null, with an error in the log, when the tables lack it: then the view
    /// keeps what it shows.
    const TableManager::ItemSetting* SetItemView(int rewardIndex, int rewardId);

private:
    Engine::Field<::ItemInfoBindView> ItemInfoBindView{this, "ItemInfoBindView"};
    Engine::Field<Engine::Text> ItemAmount{this, "ItemAmount"};
};
