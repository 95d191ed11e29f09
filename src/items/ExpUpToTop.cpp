/*
 * Walks the level and VIP tables upward from the row after the given one until a row is missing,
 * so the sum at the top is 0 and a gap in a table would end it early.
 */
#include "items/ExpUpToTop.h"

#include "tables/growth/PlayerLevelSettings.h"

namespace {

const TableManager::VIPDataSetting* VipExpRow(int vip) {
    constexpr int ExpGroup = 10001;
    return TableManager::VIPDataSettings::Get(vip, ExpGroup);
}

}  // namespace

std::int64_t ExpUpToTopLevel(int level) {
    std::int64_t exp = 0;
    while (const auto* const row = TableManager::PlayerLevelSettings::Get(++level)) exp += row->Exp;
    return exp;
}

std::int64_t ExpUpToTopVip(int vip) {
    std::int64_t exp = 0;
    while (const auto* const row = VipExpRow(++vip)) exp += row->Value1;
    return exp;
}

int ExpOfNextVip(int vip) {
    const auto* const row = VipExpRow(vip + 1);
    return row ? row->Value1 : 0;
}
