#pragma once

#include <memory>

#include "events/bus/DeclareEvent.h"

class SignInRewardInfo;

/// The monthly sign-in changed. The record is the store subsystem's own and goes on changing.
EVENT(SignInRewardEvent, (std::shared_ptr<::SignInRewardInfo>)SignInRewardInfo);

/// The rewards for recharge steps changed.
EVENT(RechargeRefreshEvent);
