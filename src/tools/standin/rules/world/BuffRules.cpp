// The buffs of a capital, the shield among them.

#include "core/config/ConstantDefine.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Session.h"
#include "tables/growth/PlayerLevelSettings.h"
#include "tables/items/CapitalBuffSettings.h"
#include "tables/items/ItemEffectSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/ItemTypes.h"
#include "tools/standin/Rules.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/base/City.h"
#include "tools/standin/rules/jobs/Jobs.h"
#include "tools/standin/rules/player/Profile.h"
#include "tools/standin/rules/world/Buffs.h"
#include "tools/standin/rules/world/Kingdom.h"
#include "world/buffs/CapitalBuffSystem.h"

namespace Standin {

namespace {

using TableManager::CapitalBuffSetting;
using TableManager::CapitalBuffSettings;

/// Null for a job of another kind.
const CapitalBuffSetting* BuffOf(const Job& job) {
    // StartBuff puts the buff id first in the job's state. The state is tested for emptiness
    // before, because front() of an empty container is undefined.
    return job.type == EScheduleType::eCapitalBuff && !job.state.empty() ? CapitalBuffSettings::Get(job.state.front())
                                                                         : nullptr;
}

/// 0 when none runs. That of a player who is away may be over and still in his list.
std::int64_t BuffSecondsLeft(Player& player, CapitalBuffType type) {
    // The first job of the type decides, which is enough because StartBuff ends a running buff of
    // the same type before it adds one. A negative remainder becomes 0, so an overdue job that is
    // still listed counts as no buff.
    for (const auto& job : JobsOf(player))
        if (const auto* const buff = BuffOf(*job); buff && CapitalBuffType(buff->BuffTypeIndex) == type)
            return std::max<std::int64_t>(SecondsLeft(player, *job), 0);
    return 0;
}

// Two buffs clash when they share a type, or a Multibuff group other than 0. With types 3 and 5
// both in group 2, starting one ends the other; in group 0 they run side by side.
void EndBuffsThatClashWith(Player& player, int typeId) {
    const auto groupOf = [](int type) {
        const auto* const row = TableManager::CapitalBuffTypeSettings::Get(type);
        return row ? row->Multibuff : 0;
    };
    // The loop walks a copy, since cancelling a job may change the player's own list under it.
    for (const auto& job : std::vector(JobsOf(player))) {
        const auto* const buff = BuffOf(*job);
        if (buff && (buff->BuffTypeIndex == typeId ||
                     (groupOf(typeId) != 0 && groupOf(buff->BuffTypeIndex) == groupOf(typeId)))) {
            CancelJob(player, job->uId);
            ReportDue(player, job->uId);
        }
    }
}

// Derives the capital's state on the map from the running jobs, with the shield before the
// anti-scout buff. With 100 seconds of shield and 600 of anti-scout left, it shows the shield
// until Now() + 100; once that has passed, LetShieldsFall calls it again and the anti-scout state
// takes over.
void ShowProtection(Player& player) {
    using enum EPlayerCapitalState;
    Kingdom& kingdom = Kingdom::Of(player);
    MapCapital* const capital = kingdom.CapitalOf(player);
    if (!capital) return;
    const std::int64_t shield = BuffSecondsLeft(player, CapitalBuffType::Shield);
    const std::int64_t left = shield > 0 ? shield : BuffSecondsLeft(player, CapitalBuffType::AntiScout);
    const auto state = shield > 0 ? ePLAYER_CAPITAL_STATE_SHIELD
                       : left > 0 ? ePLAYER_CAPITAL_STATE_ANTI_SCOUT
                                  : ePLAYER_CAPITAL_STATE_NONE;
    const auto due = std::int32_t(left > 0 ? player.Now() + left : 0);
    // The due time is absolute, so it stays equal while a buff simply runs on. That lets the
    // afterChange rules call this often without announcing the capital each time.
    if (capital->state == state && capital->dueTimeOffset == due) return;
    capital->state = state;
    capital->dueTimeOffset = due;
    kingdom.Announce(capital->areaObjId);
}

/// No time passes for a player who is away, but others must see his shield fall.
void LetShieldsFall(Server& server) {
    const Kingdom& kingdom = Kingdom::Of(server);
    const std::int32_t now = server.WireTime();
    for (const auto& capital : kingdom.All().capitals)
        if (capital->dueTimeOffset != 0 && capital->dueTimeOffset <= now)
            if (Player* const owner = kingdom.OwnerOf(capital->areaObjId)) ShowProtection(*owner);
}

void AddBuffAbilities(Player& player, Attributes& sum) {
    for (const auto& job : JobsOf(player))
        if (const auto* const buff = BuffOf(*job))
            for (const int abilityId : {buff->AbilityID, buff->AbilityID2, buff->AbilityID3}) sum.AddAbility(abilityId);
}

// The effect's Value1 names the buff and its Period the seconds for one item, so 3 items of 3600
// start a single buff of 10800. The product is made in 64 bits. A running buff of the same type is
// replaced, and its remaining time is not added.
EErrorCode UseBuffItem(Player& player, const TableManager::ItemSetting& item, int amount, const Wire::Parameters&) {
    const auto* const effect = item.ItemEffectSetting();
    const auto* const buff = effect ? CapitalBuffSettings::Get(effect->Value1) : nullptr;
    if (!buff) return EErrorCode::eEC_CapitalBuff_CapitalBuffIdInvalid;
    if (CapitalBuffType(buff->BuffTypeIndex) == CapitalBuffType::Shield && HasBuff(player, CapitalBuffType::BattleFury))
        return EErrorCode::eEC_CapitalBuff_NotAllowToOpenShieldDueToBattleFury;
    StartBuff(player, buff->CapitalBuffID, std::int64_t(effect->Period) * amount);
    return EErrorCode::eEC_Success;
}

}  // namespace

bool HasBuff(Player& player, CapitalBuffType type) {
    return BuffSecondsLeft(player, type) > 0;
}

// The buff id must have a row, which is read unchecked. Clashing buffs end before the new job
// starts; afterwards, the new job would match its own type and be cancelled as well.
void StartBuff(Player& player, int buffId, std::int64_t seconds) {
    EndBuffsThatClashWith(player, CapitalBuffSettings::Get(buffId)->BuffTypeIndex);
    Wire::MSG_GS2CL_CAPITAL_BUFF_ADD_NOTIFY notice;
    notice.scheduleInfo = StartJob(player, EScheduleType::eCapitalBuff, seconds, {buffId});
    player.NotifyOnceLoaded<Wire::MSG_GS2CL_LOAD_SCHEDULES_RESPONSE>(notice);
    ShowProtection(player);
}

void StartFury(Player& player) {
    constexpr int FuryBuff = 4001;
    EndBuffsThatClashWith(player, int(CapitalBuffType::Shield));
    const auto* const time = TableManager::LevelFunctionSettings::GetSettingByTypeAndLevel(
        int(TableManager::LevelFunctionType::Fury), BuildingLevel(player, ConstantDefine::HeadquarterId));
    if (time && time->Value1 > 0) StartBuff(player, FuryBuff, time->Value1);
    // Needed when no fury is started, as the shield may have ended above all the same. After
    // StartBuff it finds nothing changed and returns early.
    ShowProtection(player);
}

SERVER_RULES(Buff) {
    using enum EItemType;
    rules.abilities.emplace_back(EAbilitySource::eCAPITAL_BUFF, &AddBuffAbilities);
    rules.afterChange.push_back(&ShowProtection);
    rules.eachSecond.push_back(&LetShieldsFall);
    for (int type = int(eCAPITAL_BUFF_RESOURCE_GATHERING_BOOST); type <= int(eKING_BUFF_SHIP_PRODUCTION_BOOST); ++type)
        rules.itemUses[type] = &UseBuffItem;
    rules.itemUses[int(eSHIELD)] = &UseBuffItem;
    rules.receivers[int(eSYSTEM_SHIELD)] = [](Player& player, auto& item, std::int64_t) {
        UseBuffItem(player, item, 1, {});
    };
}

}  // namespace Standin
