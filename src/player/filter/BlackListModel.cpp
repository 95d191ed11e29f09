/*
 * Looks up, adds and removes the records of blocked players in a map keyed by name; a null record
 * is ignored.
 */
#include "player/filter/BlackListModel.h"

#include "engine/script/Hotfix.h"
#include "protocol/messages/HomeBase.h"

bool BlackListModel::IsInBlackList(const std::string& playerName) const {
    HOTFIX(IsInBlackList, playerName);
    return _blackDict.contains(playerName);
}

void BlackListModel::AddBlackList(const std::shared_ptr<Wire::BlackListInfo>& info) {
    HOTFIX(AddBlackList, info);
    // The null test must come first, since the name is read from the record.
    if (info && !IsInBlackList(info->playerName)) _blackDict[info->playerName] = info;
}

void BlackListModel::RemoveBlackList(const std::string& playerName) {
    HOTFIX(RemoveBlackList, playerName);
    _blackDict.erase(playerName);
}
