/*
 * Copies server messages into the records kept of players: the public profile, the portrait and
 * the chat ban. The profile and the portrait are filled through TakeIfPresent for most fields, so
 * a partial message leaves earlier values standing. The alliance fields are the exception, since a
 * missing alliance name has a meaning of its own.
 */
#include "player/system/PlayerRecords.h"

#include "engine/script/Hotfix.h"
#include "protocol/codec/TakeIfPresent.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Session.h"
#include "protocol/messages/Store.h"

void PlayerMiniInfo::Update(const Wire::MSG_GS2CL_QUERY_PLAYER_MINI_RESPONSE& message) {
    HOTFIX(Update, message);
    TakeIfPresent(name, message.playerName);
    TakeIfPresent(level, message.level);
    TakeIfPresent(headQuarterLevel, message.headQuarterLevel);
    TakeIfPresent(vipLevel, message.vipLevel);
    TakeIfPresent(might, message.totalPower);
    TakeIfPresent(killedShipCount, message.killedShipCount);
    TakeIfPresent(kingdomId, message.kingdomId);
    TakeIfPresent(guildName, message.guildName);
    TakeIfPresent(guildShortName, message.guildShortName);
    TakeIfPresent(guildPositionIcon, message.guildPositionIcon);
    TakeIfPresent(guildPositionLevel, message.guildPositionLevel);
    TakeIfPresent(battleCount, message.battleCount);
    TakeIfPresent(attackWinCount, message.attackWinCount);
    TakeIfPresent(attackLoseCount, message.attackLoseCount);
    TakeIfPresent(defenceWinCount, message.defenceWinCount);
    TakeIfPresent(defenceLoseCount, message.defenceLoseCount);
    TakeIfPresent(winRate, message.winRate);
    TakeIfPresent(beKilledShipCount, message.beKilledShipCount);
    TakeIfPresent(beDamagedShipCount, message.beDamagedShipCount);
    TakeIfPresent(repairShipCount, message.repairShipCount);
    TakeIfPresent(killAliensCount, message.killAliensCount);
    TakeIfPresent(resourceCollention, message.resourceCollention);
    TakeIfPresent(transactionFood, message.transactionFood);
    TakeIfPresent(transactionMetal, message.transactionMetal);
    TakeIfPresent(transactionOil, message.transactionOil);
    TakeIfPresent(transactionUranium, message.transactionUranium);
    TakeIfPresent(guildHelpCount, message.guildHelpCount);
    // The record shares the message's object here and copies nothing, which is why both are held
    // as pointers to const.
    if (message.playerPhoto) photo = message.playerPhoto;
    if (message.guildFlag) guildFlag = message.guildFlag;
    // A profile without an alliance name clears all five alliance fields, including any that were
    // taken from this same message above. Without this a player who left would go on showing his
    // old alliance.
    if (message.guildName.Specified()) return;
    // He is in no alliance, or no longer.
    guildName.clear();
    guildShortName.clear();
    guildFlag = nullptr;
    guildPositionIcon = guildPositionLevel = 0;
}

std::uint32_t PlayerMiniInfo::GetTransactionItemCount(int type) const {
    HOTFIX(GetTransactionItemCount, type);
    // The order must follow ECurrencyType from eFood on, since the distance from eFood is the
    // index: eFood + 2 reads the oil.
    const std::array counts{transactionFood, transactionMetal, transactionOil, transactionUranium};
    // Unsigned subtraction turns a type below eFood into a huge index, so the one comparison below
    // rejects types on either side.
    const std::size_t index = unsigned(type) - unsigned(ECurrencyType::eFood);
    return index < counts.size() ? counts[index] : 0;
}

void PlayerHeadInfo::Update(const Wire::PlayerPhoto& photo) {
    HOTFIX(Update, photo);
    TakeIfPresent(portraitID, photo.nHeadId);
    url = photo.strUrl;
    TakeIfPresent(level, photo.level);
    TakeIfPresent(vip, photo.vipLevel);
    vipFrameId = photo.nFrameId;
    // Stamped on every answer, even one that changes nothing, because this date is what tells an
    // answered record from one still at its defaults.
    updateTime = Core::DateTime::UtcNow();
}

// Both values are replaced together, so a notice that lifts the ban also overwrites the old time.
void BanState::UpdateState(const Wire::MSG_GS2CL_CHAT_BAN_INFO_NOTIFY& notify) {
    HOTFIX(UpdateState, notify);
    IsBanned = notify.bBanTalk;
    BanTime = notify.nBanTime;
}
