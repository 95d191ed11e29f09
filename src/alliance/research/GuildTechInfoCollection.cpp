/*
 * Keeps the alliance's researches and turns their levels into bonuses for the player. Add checks a
 * record against the tables, updates or inserts it, and has RecalculateGuildTech replace its bonus
 * when the level is new. That bonus is the sum over all levels reached, halved while the group's
 * building is not active, so RecheckGuildBuildActive must run after the buildings change. _bonuses
 * holds what was granted and _dicTechValue the same amounts for reading, and the two must change
 * together.
 */
#include "alliance/research/GuildTechInfoCollection.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <utility>

#include "alliance/buildings/GuildBuildingSystem.h"
#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "player/system/AttributeType.h"
#include "player/system/BonusBook.h"
#include "protocol/messages/Alliance.h"
#include "tables/growth/GuildTechSettings.h"
#include "tables/items/AbilitySettings.h"
#include "tables/items/AttributeTypeSettings.h"

using TableManager::GuildTechGroupSettings;
using TableManager::GuildTechSetting;

namespace {

struct TechBonus {
    const TableManager::AbilitySetting* highest = nullptr;  ///< null at level 0
    float sum = 0;
};

/// None, which is logged, when the tables lack the research, its group or one of its levels.
std::optional<TechBonus> BonusOf(int techId, int level) {
    const GuildTechSetting* const tech = TableManager::GuildTechSettings::Get(techId);
    bool isKnown = tech && GuildTechGroupSettings::Has(tech->GuildtechGroup) && level >= 0;
    TechBonus bonus;
    // Levels count from 1 and each adds its own value: 2, 3 and 5 at level 3 give a sum of 10,
    // with the third row as the highest. Level 0 skips the loop and is still known, with no row
    // and a sum of 0. The first missing row ends the loop and makes the whole result none.
    for (int lv = 1; isKnown && lv <= level; ++lv) {
        const auto* const row = tech->GetLevelSetting(lv);
        bonus.highest = row ? row->GetAbility() : nullptr;
        isKnown = bonus.highest != nullptr;
        if (isKnown) bonus.sum += bonus.highest->ValueQuality1;
    }
    if (isKnown) return bonus;
    Debug::LogErrorFormat("The tables lack level {0} of the alliance research {1}", level, techId);
    return std::nullopt;
}

}  // namespace

GuildTechInfoBind::GuildTechInfoBind(const Wire::GuildTechInfo& info)
    : techId(info.techId),
      level(info.level),
      energy(info.energy),
      _setting(TableManager::GuildTechSettings::Get(info.techId)) {}

// The table has no row beyond the last level, so a missing next row means that the research is
// finished. The setting must not be null here.
bool GuildTechInfoBind::IsComplete() const {
    return !_setting->GetLevelSetting(level + 1);
}

GuildTechInfoCollection::GuildTechInfoCollection(Subsystems::SubsystemBase& owner)
    : _owner(owner), _bonuses(std::make_unique<BonusBook>(owner)) {}

GuildTechInfoCollection::~GuildTechInfoCollection() = default;

void GuildTechInfoCollection::Clear() {
    HOTFIX(Clear);
    _bonuses->TakeBackAll();
    _dicTechValue.clear();
    _dicGuildTech.clear();
}

void GuildTechInfoCollection::AddRange(const std::vector<std::shared_ptr<Wire::GuildTechInfo>>& collection) {
    HOTFIX(AddRange, collection);
    for (const auto& info : collection) {
        // The first record of an id is kept; a repeated one is only logged.
        if (Get(info->techId))
            Debug::LogErrorFormat("The alliance research {0} is listed twice", info->techId.Value());
        else
            Add(*info);
    }
}

GuildTechInfoCollection::Tech GuildTechInfoCollection::Add(const Wire::GuildTechInfo& updatedTechInfo) {
    HOTFIX(Add, updatedTechInfo);
    // Checked before anything changes, so a bad record leaves the stored one untouched. It also
    // ensures that each stored research has a setting and a known group, which the other methods
    // use without checking.
    if (!BonusOf(updatedTechInfo.techId, updatedTechInfo.level)) return nullptr;
    Tech tech = Get(updatedTechInfo.techId);
    if (tech) {
        tech->energy = updatedTechInfo.energy;
        // The exchange stores the new level and returns the old one. If they are equal, only the
        // energy has moved and the bonus can stay.
        if (std::exchange(tech->level, updatedTechInfo.level) == updatedTechInfo.level) return tech;
    } else {
        tech = _dicGuildTech.emplace_back(std::make_shared<GuildTechInfoBind>(updatedTechInfo));
    }
    // The research must be in the list by now, because the recalculation looks it up by id.
    RecalculateGuildTech(tech->techId);
    return tech;
}

GuildTechInfoCollection::Tech GuildTechInfoCollection::Get(int techId) const {
    HOTFIX(Get, techId);
    const auto found = std::ranges::find(_dicGuildTech, techId, &GuildTechInfoBind::techId);
    return found == _dicGuildTech.end() ? nullptr : *found;
}

void GuildTechInfoCollection::GetGroupTechInfo(int groupId, std::vector<Tech>& list) const {
    HOTFIX(GetGroupTechInfo, groupId, list);
    list = _dicGuildTech;
    std::erase_if(list, [=](const Tech& tech) { return tech->setting()->GuildtechGroup != groupId; });
}

int GuildTechInfoCollection::GetTotalLevel() const {
    HOTFIX(GetTotalLevel);
    int total = 0;
    for (const Tech& tech : _dicGuildTech) total += tech->level;
    return total;
}

bool GuildTechInfoCollection::IsComplete() const {
    HOTFIX(IsComplete);
    // An empty collection also counts as complete, so callers that need to tell the two apart must
    // ask IsEmpty.
    return std::ranges::all_of(_dicGuildTech, [](const Tech& tech) { return tech->IsComplete(); });
}

int GuildTechInfoCollection::GetTotalLevelByGroup(int group) const {
    HOTFIX(GetTotalLevelByGroup, group);
    int total = 0;
    for (const Tech& tech : _dicGuildTech)
        if (tech->setting()->GuildtechGroup == group) total += tech->level;
    return total;
}

float GuildTechInfoCollection::operator[](int techId) const {
    const auto found = _dicTechValue.find(techId);
    return found == _dicTechValue.end() ? 0 : found->second;
}

void GuildTechInfoCollection::RecalculateGuildTech(int id) {
    HOTFIX(RecalculateGuildTech, id);
    constexpr int IntegerAttribute = 1;
    const Tech tech = Get(id);
    const auto bonus = tech ? BonusOf(id, tech->level) : std::nullopt;
    const auto* const attribute = bonus && bonus->highest ? bonus->highest->TypeSetting() : nullptr;
    if (!attribute) return;

    // The earlier bonus goes first, so that repeated recalculation replaces it and does not stack
    // another on top.
    _bonuses->TakeBack(BonusBook::Source(id));
    _dicTechValue.erase(id);
    float amount = bonus->sum;
    if (amount == 0) return;
    if (!IsPowered(*tech->setting()))
        amount = attribute->Type == IntegerAttribute ? std::trunc(amount * 0.5f) : amount * 0.5f;
    // The row of the highest level decides which attribute receives the whole sum.
    _bonuses->Add(BonusBook::Source(id), AttributeType::Of(bonus->highest->Type, bonus->highest->TargetType), amount);
    _dicTechValue[id] = amount;
}

void GuildTechInfoCollection::RecheckGuildBuildActive() {
    HOTFIX(RecheckGuildBuildActive);
    // The state of the buildings is not stored here but asked anew for each research, so this can
    // be repeated freely.
    for (const Tech& tech : _dicGuildTech) RecalculateGuildTech(tech->techId);
}

bool GuildTechInfoCollection::IsPowered(const GuildTechSetting& tech) const {
    HOTFIX(IsPowered, tech);
    const auto* const buildings = _owner.GetOtherSystem<GuildBuildingSystem>();
    // Without a building system nothing is powered and the bonuses are halved. The group can be
    // dereferenced because Add accepts only researches whose group is in the table.
    return buildings && buildings->IsActive(GuildTechGroupSettings::Get(tech.GuildtechGroup)->RelativeBuilding);
}
