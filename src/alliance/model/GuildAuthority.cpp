/*
 * Holds the positions of an alliance and the rights of each as a set of bits. Server records
 * become new position objects that replace the old ones by id, so a pointer handed out earlier
 * keeps its values. Default rights come from the settings table by level, and the icon queries
 * look only at positions of the same level.
 */
#include "alliance/model/GuildAuthority.h"

#include "engine/script/Hotfix.h"
#include "protocol/messages/Alliance.h"
#include "tables/growth/GuildSettings.h"

namespace {

// Row ids start at 1, so id 1 is bit 0 and id 3 has the value 4. The remainder is taken before the
// shift and keeps it below 32; id 33 shares bit 0 with id 1.
std::uint32_t BitOfRight(int id) {
    return 1u << (std::uint32_t(id) - 1) % 32;
}

}  // namespace

void GuildAuthorityInfo::SetLevel(int level) {
    HOTFIX(SetLevel, level);
    _level = level;
    IconId = 0;
    AuthorityFlag = GetDefaultFlag(level);
}

// Takes the rights as sent; the level's defaults play no part here.
void GuildAuthorityInfo::Load(const Wire::GuildPosition& positionData) {
    HOTFIX(Load, positionData);
    PositionId = positionData.positionId;
    _level = positionData.level;
    IconId = positionData.iconId;
    AuthorityFlag = positionData.flag;
}

bool GuildAuthorityInfo::IsPermission(EGuildAuthority targetAuthority) const {
    HOTFIX(IsPermission, targetAuthority);
    // Comparing with the whole mask demands all of its bits: rights of 2 do not satisfy a mask of
    // 6. A mask of 0 is always satisfied.
    return (AuthorityFlag & std::uint32_t(targetAuthority)) == std::uint32_t(targetAuthority);
}

// Takes a row id and not a mask: 4 tests the bit of value 8 here, but the bit of value 4 in the
// overload for the enum.
bool GuildAuthorityInfo::IsPermission(int id) const {
    HOTFIX(IsPermission, id);
    return (AuthorityFlag & BitOfRight(id)) != 0;
}

std::shared_ptr<GuildAuthorityInfo> GuildAuthorityInfo::Clone() const {
    HOTFIX(Clone);
    // The copy keeps the position id, so it can be edited and then passed to UpdateInfo to replace
    // the original.
    return std::make_shared<GuildAuthorityInfo>(*this);
}

std::shared_ptr<GuildAuthorityInfo> GuildAuthorityInfo::CreateDefault(int iconId) const {
    HOTFIX(CreateDefault, iconId);
    auto info = std::make_shared<GuildAuthorityInfo>();
    info->SetLevel(_level);
    // Has to follow SetLevel, which resets the icon to 0.
    info->IconId = iconId;
    return info;
}

std::uint32_t GuildAuthorityInfo::GetDefaultFlag(int level) {
    HOTFIX_STATIC(GuildAuthorityInfo, GetDefaultFlag, level);
    std::uint32_t flag = 0;
    // Rights add up with the level: a row with limit 2 is granted at level 2 and at those above
    // it.
    for (const auto& right : TableManager::AuthoritySettings::GetAll())
        if (right.LevelLimit <= level) flag |= BitOfRight(right.ID);
    return flag;
}

void GuildAuthority::Load(const Wire::GuildPosition& positionData) {
    HOTFIX(Load, positionData);
    auto info = std::make_shared<GuildAuthorityInfo>();
    info->Load(positionData);
    UpdateInfo(std::move(info));
}

void GuildAuthority::UpdateInfo(Position info) {
    HOTFIX(UpdateInfo, info);
    if (info) _authorityMap.insert_or_assign(info->PositionId, info);
}

void GuildAuthority::Remove(int positionId) {
    HOTFIX(Remove, positionId);
    _authorityMap.erase(positionId);
}

int GuildAuthority::GetLevel(int positionId) const {
    HOTFIX(GetLevel, positionId);
    const Position position = GetAuthorityInfo(positionId);
    return position ? position->Level() : 0;
}

GuildAuthority::Position GuildAuthority::GetAuthorityInfo(int positionId) const {
    HOTFIX(GetAuthorityInfo, positionId);
    const auto found = _authorityMap.find(positionId);
    return found == _authorityMap.end() ? nullptr : found->second;
}

std::vector<GuildAuthority::Entry> GuildAuthority::GetAuthorityList() const {
    HOTFIX(GetAuthorityList);
    std::vector<Entry> list(begin(), end());
    // Being stable, the sort leaves positions of equal level in the order of the map.
    std::ranges::stable_sort(list, [](const Entry& a, const Entry& b) { return CompareValue(a, b) < 0; });
    return list;
}

int GuildAuthority::CompareValue(const Entry& a, const Entry& b) {
    HOTFIX_STATIC(GuildAuthority, CompareValue, a, b);
    // Negative when a has the higher level: 3 against 1 gives 0 - 1, so a comes first.
    return (b.second->Level() > a.second->Level()) - (b.second->Level() < a.second->Level());
}

bool GuildAuthority::IsMaxLimit() const {
    HOTFIX(IsMaxLimit);
    constexpr std::size_t MostPositions = 10;
    return _authorityMap.size() >= MostPositions;
}

bool GuildAuthority::IsOnlyInLevel(int level) const {
    HOTFIX(IsOnlyInLevel, level);
    return std::count_if(begin(), end(), [level](const auto& entry) { return entry.second->Level() == level; }) == 1;
}

bool GuildAuthority::IsIconInUse(int iconId, int level) const {
    HOTFIX(IsIconInUse, iconId, level);
    return std::any_of(begin(), end(), [=](const auto& entry) {
        return entry.second->Level() == level && entry.second->IconId == iconId;
    });
}

int GuildAuthority::GetDefaultIcon(int level) const {
    HOTFIX(GetDefaultIcon, level);
    // Icons 0 to 4 are tested in turn. With 0 and 1 in use the result is 2; with all five in use
    // it is 5, which is not tested.
    constexpr int LastIcon = 5;
    int icon = 0;
    while (icon < LastIcon && IsIconInUse(icon, level)) ++icon;
    return icon;
}
