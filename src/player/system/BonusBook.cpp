/*
 * Applies a subsystem's bonuses to the player's attributes and remembers each amount, so that it
 * can be subtracted again by source. Every change first asks PresentPlayer, which empties the book
 * when the player or his reset count differs from the last time. That keeps amounts already wiped
 * by a reset from being subtracted a second time.
 */
#include "player/system/BonusBook.h"

#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "player/system/PlayerSystem.h"
#include "tables/items/AbilitySettings.h"
#include "tables/items/AttributeTypeSettings.h"

void BonusBook::Add(Source source, int attributeId, float amount) {
    PlayerSystem* const player = PresentPlayer();
    if (!player) return;
    player->AddAttribute(attributeId, amount);
    // An id without a table row has changed nothing in the player, so it must not be booked
    // either.
    if (TableManager::AttributeTypeSettings::Get(attributeId)) _entries.push_back({source, attributeId, amount});
}

void BonusBook::AddAbility(Source source, int abilityId, float share) {
    const auto* const ability = TableManager::AbilitySettings::Get(abilityId);
    if (!ability) return Debug::LogErrorFormat("ability Setting is null !!!!, ability id : {0}", abilityId);
    // The share is applied before booking: a first value of 10 at a share of 0.5 books 5, and 5 is
    // what gets taken back.
    Add(source, AttributeType::Of(ability->Type, ability->TargetType), ability->ValueList().front() * share);
}

void BonusBook::TakeBack(Source source) {
    PlayerSystem* const player = PresentPlayer();
    // Without a player the book has just been emptied, so this loop never reaches the null
    // pointer.
    for (const Entry& entry : _entries)
        if (entry.source == source) player->RemoveAttribute(entry.attributeId, entry.amount);
    std::erase_if(_entries, [source](const Entry& entry) { return entry.source == source; });
}

void BonusBook::TakeBackAll() {
    PlayerSystem* const player = PresentPlayer();
    for (const Entry& entry : _entries) player->RemoveAttribute(entry.attributeId, entry.amount);
    _entries.clear();
}

PlayerSystem* BonusBook::PresentPlayer() {
    auto* const player = _owner.GetOtherSystem<PlayerSystem>();
    // InitAttributeDic raises the count with each reset. A book filled at count 3 that meets count
    // 4 drops its entries, since the attributes are back at their base values.
    if (!player || player != _player.Get() || player->AttributeResetCount() != _resetCount) {
        _entries.clear();
        _player = player;
        _resetCount = player ? player->AttributeResetCount() : 0;
    }
    return player;
}
