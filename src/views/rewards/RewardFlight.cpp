/*
 * Sends out one icon per reward and, as each icon ends its flight, lets the player's system check
 * for a level to show.
 */
#include "views/rewards/RewardFlight.h"

#include "app/subsystems/SystemManagerExtension.h"
#include "player/system/PlayerSystem.h"
#include "tables/StorageItemBind.h"
#include "tables/items/ItemSettings.h"
#include "ui/effects/TraceEffect.h"
#include "ui/effects/TraceEmission.h"

void FlyRewards(TraceEmission& emission, Engine::Transform& from, const Engine::Vector3& to,
                const std::vector<std::shared_ptr<StorageItemBind>>& rewards) {
    std::vector<int> items;
    for (const auto& reward : rewards) items.push_back(reward->SelfData->BaseData->ItemID);
    // The lambda keeps its own position in the copied ids and moves on with each call, so it must
    // not run more often than the count given to Play.
    const auto show = [&emission, items, next = std::size_t(0)](TraceObject& icon) mutable {
        if (auto* const effect = icon.Get<TraceEffect>()) effect->SetItemType(items[next++]);
        icon.onDead.Add(&emission, &ShowWaitingLevelUp);
    };
    emission.Play(from, to, int(items.size()), {&emission, show});
}

void ShowWaitingLevelUp() {
    auto* const player = GetSubsystem<PlayerSystem>();
    if (!player) return;
    // Raised only for the duration of this check.
    player->EnableShowLevel = true;
    player->CheckShowLevelUp();
    player->EnableShowLevel = false;
}
