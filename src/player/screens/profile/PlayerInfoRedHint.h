#pragma once

#include <memory>

#include "events/component/BaseComponent.h"

/// Publishes the count on the badge of the profile's entry as PlayerInfoPoint: the talent points that can be spent, and
/// one for unread news in the community app.
class PlayerInfoRedHint : public BaseComponent {
public:
    void Refresh();

    void OnCreated() override;

private:
    template <class T>
    using Subscription = std::shared_ptr<CommonUtility::EventSystem::PropertyListener<T>>;

    CommonUtility::EventSystem::SubscribableField<int> _playerInfoPoint;
    Subscription<bool> _tidemoot;
    Subscription<int> _talentPoint;
};
