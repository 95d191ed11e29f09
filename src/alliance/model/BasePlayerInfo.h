#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/object/Data.h"
#include "protocol/messages/Forward.h"

/// A player as an alliance sees him from outside.
class BasePlayerInfo : public Engine::Data {
public:
    std::string Name;
    std::int64_t Power = 0;
    std::shared_ptr<Wire::PlayerPhoto> PhotoInfo;

    /// What the record lacks stays as it is.
    virtual void Load(const Wire::VerifyPlayerData& data);
};

/// One who could be invited.
class NoGuildPlayerInfo : public BasePlayerInfo {
public:
    int LanguageId = 0;
    std::uint32_t Kill = 0;  ///< ships destroyed
    int Level = 1;

    using BasePlayerInfo::Load;
    void Load(const Wire::NoGuildPlayerData& data);
};
