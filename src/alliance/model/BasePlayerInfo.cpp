/*
 * Copies player records from the server's messages into the model.
 */
#include "alliance/model/BasePlayerInfo.h"

#include <algorithm>

#include "engine/script/Hotfix.h"
#include "protocol/codec/TakeIfPresent.h"
#include "protocol/messages/Alliance.h"

void BasePlayerInfo::Load(const Wire::VerifyPlayerData& data) {
    HOTFIX(Load, data);
    TakeIfPresent(Name, data.playerName);
    TakeIfPresent(Power, data.power);
    TakeIfPresent(PhotoInfo, data.playerPhoto);
}

// Unlike the base version, this overwrites the plain fields every time; only the photo survives a
// record without one.
void NoGuildPlayerInfo::Load(const Wire::NoGuildPlayerData& data) {
    HOTFIX(Load, data);
    Name = data.playerName;
    Power = data.power;
    LanguageId = int(data.language);
    Kill = data.killedShip;
    // A level of 0 is raised to 1.
    Level = std::max<int>(data.playerLevel, 1);
    TakeIfPresent(PhotoInfo, data.playerPhoto);
}
