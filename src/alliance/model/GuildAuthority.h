#pragma once

#include <cstdint>
#include <memory>
#include <utility>
#include <vector>

#include "core/types/OrderedMap.h"
#include "engine/object/Data.h"
#include "protocol/messages/Forward.h"

enum class EGuildAuthority : std::int32_t;

/// A position in an alliance. A new one is of the lowest level, with that level's usual rights.
class GuildAuthorityInfo : public Engine::Data {
public:
    int PositionId = 0;  ///< 0 until the server has made it
    int IconId = 0;      ///< among the positions of its level
    std::uint32_t AuthorityFlag = GetDefaultFlag(_defaultPositionLevel);

    int Level() const { return _level; }
    /// Also takes back the icon and the rights.
    void SetLevel(int level);
    void Load(const Wire::GuildPosition& positionData);

    /// Whether it has all of these rights.
    bool IsPermission(EGuildAuthority targetAuthority) const;
    /// By the id of a row of the table of rights.
    bool IsPermission(int id) const;

    std::shared_ptr<GuildAuthorityInfo> Clone() const;
    /// A new position of the same level.
    std::shared_ptr<GuildAuthorityInfo> CreateDefault(int iconId) const;
    static std::uint32_t GetDefaultFlag(int level);

private:
    static constexpr int _defaultPositionLevel = 1;

    int _level = _defaultPositionLevel;
};

/// The positions of an alliance. They are replaced and never edited, so whoever holds one keeps its values.
class GuildAuthority {
public:
    using Position = std::shared_ptr<const GuildAuthorityInfo>;
    using Entry = std::pair<int, Position>;

    /// Adds or replaces by id.
    void Load(const Wire::GuildPosition& positionData);
    void UpdateInfo(Position info);
    void Remove(int positionId);

    /// 0 for an unknown one.
    int GetLevel(int positionId) const;
    /// Null for an unknown one.
    Position GetAuthorityInfo(int positionId) const;
    /// The highest levels first.
    std::vector<Entry> GetAuthorityList() const;
    static int CompareValue(const Entry& a, const Entry& b);
    // Unsorted.
    auto begin() const { return _authorityMap.begin(); }
    auto end() const { return _authorityMap.end(); }

    /// No more can be added.
    bool IsMaxLimit() const;
    /// Exactly one position has this level.
    bool IsOnlyInLevel(int level) const;
    bool IsIconInUse(int iconId, int level) const;
    /// The first that is free in the level.
    int GetDefaultIcon(int level) const;

private:
    Core::OrderedMap<int, Position> _authorityMap;
};
