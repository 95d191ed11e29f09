#pragma once

#include <algorithm>
#include <array>

#include "events/properties/PropertyKey.h"
#include "player/system/PlayerSystem.h"

/// Where to read what the player has of a resource, and what his stores hold of it.
struct ResourceStock {
    using Getter = const PlayerSystem::Amount& (PlayerSystem::*)() const;

    PropertyObserve::PropertyKey key;
    Getter stock, most;

    /// Food, metal, oil and uranium.
    static const std::array<ResourceStock, 4> All;
    /// Null for any other key.
    static const ResourceStock* Find(PropertyObserve::PropertyKey key) {
        const auto found = std::ranges::find(All, key, &ResourceStock::key);
        return found == All.end() ? nullptr : &*found;
    }
};

inline constexpr std::array<ResourceStock, 4> ResourceStock::All{{
    {PropertyObserve::PropertyKey::PlayerHasFood, &PlayerSystem::FoodRes, &PlayerSystem::FoodResMax},
    {PropertyObserve::PropertyKey::PlayerHasMetal, &PlayerSystem::MetalRes, &PlayerSystem::MetalResMax},
    {PropertyObserve::PropertyKey::PlayerHasOil, &PlayerSystem::OilRes, &PlayerSystem::OilResMax},
    {PropertyObserve::PropertyKey::PlayerHasUranium, &PlayerSystem::UraniumRes, &PlayerSystem::UraniumResMax},
}};
