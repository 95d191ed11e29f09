#pragma once

#include <memory>
#include <string>

#include "core/types/OrderedMap.h"
#include "protocol/messages/Forward.h"

/// The players whose chat the player does not want to see, by their exact names.
class BlackListModel {
public:
    using Entries = Core::OrderedMap<std::string, std::shared_ptr<Wire::BlackListInfo>>;

    const Entries& BlackDict() const { return _blackDict; }
    bool IsInBlackList(const std::string& playerName) const;
    /// The first record of a name stays.
    void AddBlackList(const std::shared_ptr<Wire::BlackListInfo>& info);
    void Clear() { _blackDict.clear(); }
    void RemoveBlackList(const std::string& playerName);

private:
    Entries _blackDict;
};
