#pragma once

#include <memory>

#include "engine/ui/Button.h"
#include "events/component/BaseComponent.h"
#include "protocol/messages/Forward.h"

class ItemInfoBindView;
class LanguageSwitcher;

namespace Engine {
class Text;
}
namespace TableManager {
class ItemSetting;
}

/// A gift of the alliance: to be opened before its time is over, or opened, with what it has brought.
class GuildGiftListItem : public BaseComponent {
public:
    void Set(const std::shared_ptr<Wire::GuildGift>& gift);

    void OnClickReceiveButton();
    /// Clears it in the view; the server is told when the player leaves the gifts.
    void OnClickClearButton();

private:
    void ShowUnopened(const TableManager::ItemSetting& gift);
    void ShowOpened(const TableManager::ItemSetting& gift);
    /// What the alliance has gained.
    void ShowGain(int itemId, int amount);
    void SetOpened(bool isOpened);
    void StartCountDown();
    void StopCountDown();
    void CountDown();

    template <class T>
    using Part = Engine::Field<T>;
    Part<ItemInfoBindView> ItemIcon{this, "ItemIcon"};
    Part<LanguageSwitcher> GiftName{this, "GiftName"};
    Part<LanguageSwitcher> ContainerName{this, "ContainerName"};
    Part<Engine::Text> ContainerCount{this, "ContainerCount"};
    Part<Engine::Text> PowerOrExpCount{this, "PowerOrExpCount"};
    Part<Engine::SceneObject> GiftPowerIcon{this, "GiftPowerIcon"};
    Part<Engine::SceneObject> GuildGiftExpIcon{this, "GuildGiftExpIcon"};
    Part<Engine::SceneObject> ReceivedIcon{this, "ReceivedIcon"};
    Part<Engine::Text> ExpiredTime{this, "ExpiredTime"};
    Part<Engine::Button> ReceiveButton{this, "ReceiveButton", &GuildGiftListItem::OnClickReceiveButton};
    Part<Engine::Button> ClearButton{this, "ClearButton", &GuildGiftListItem::OnClickClearButton};

    std::shared_ptr<Wire::GuildGift> _gift;
    int _timerId = 0;  ///< 0 while nothing is counted down
};
