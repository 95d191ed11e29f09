#pragma once

#include "core/types/EnumNames.h"
#include "engine/object/Data.h"

/// The tabs of the sign-in window, in their order.
NAMED_ENUM(SignInUIType, SignIn = 0, PiggyBank = 1, MonthReward = 2);

/// Opens the sign-in window on one of its tabs.
struct SignInUIIniData : Engine::Data {
    explicit SignInUIIniData(SignInUIType type = SignInUIType::SignIn) : InitType(type) {}

    SignInUIType InitType;
};
