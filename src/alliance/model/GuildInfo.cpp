/*
 * Fills an alliance's general data from a server record, formats its name for display and checks a
 * player against its entry limits. Updates are partial: a field missing from the record keeps its
 * earlier value, so one object can be loaded repeatedly.
 */
#include "alliance/model/GuildInfo.h"

#include "app/CommonNames.h"
#include "core/text/AsWritten.h"
#include "engine/script/Hotfix.h"
#include "protocol/codec/TakeIfPresent.h"
#include "protocol/messages/Records.h"
#include "services/localisation/LocalizationManager.h"

// Kill, Bulletin and Rank are not touched here; DetailGuildInfo fills them from other records.
void GuildInfo::Load(const Wire::BaseGuildData& data) {
    HOTFIX(Load, data);
    TakeIfPresent(GuildId, data.packGuildId);
    TakeIfPresent(ShortName, data.shortName);
    TakeIfPresent(Name, data.name);
    TakeIfPresent(Leader, data.leader);
    TakeIfPresent(MemberCount, data.memberCount);
    TakeIfPresent(MaxMemberCount, data.maxMemberCount);
    TakeIfPresent(Power, data.totalPower);
    TakeIfPresent(Tower, data.tower);
    TakeIfPresent(GiftLevel, data.giftLevel);
    TakeIfPresent(LanguageId, data.language);
    TakeIfPresent(JoinState, data.joinState);
    TakeIfPresent(IsVerify, data.needVerify);
    TakeIfPresent(KingdomId, data.nKingdomId);
    TakeIfPresent(Territory, data.area);
    TakeIfPresent(Flag, data.guildFlag);
    TakeIfPresent(MinRequiredPower, data.limitPower);
    TakeIfPresent(MinRequiredLevel, data.limitLevel);
}

std::string GuildInfo::GetShortNameWithGuildName() const {
    HOTFIX(GetShortNameWithGuildName);
    // The short name is the first argument of the text and the full name the second.
    return LocalizationManager::GetTextValue("UI_Guild_Inform39", {Core::AsWritten(ShortName), Core::AsWritten(Name)});
}

bool GuildInfo::IsEligibility(std::int64_t power, int level) const {
    HOTFIX(IsEligibility, power, level);
    // Both limits are inclusive: with 5000 and 10 required, exactly those values pass, but level 9
    // fails at any power.
    return power >= MinRequiredPower && level >= MinRequiredLevel;
}
