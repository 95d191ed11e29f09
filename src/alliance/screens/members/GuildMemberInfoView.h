#pragma once

#include "engine/object/Component.h"
#include "engine/template/Field.h"
#include "protocol/messages/Forward.h"

class GuildLevelSwitcher;
class PlayerPortraitIconUI;

namespace Engine {
class Text;
}

/// A member of the player's alliance by his id. He may become known later.
class GuildMemberInfoView : public Engine::Component {
public:
    void Refresh(std::uint64_t memberId);
    void OnFrame() override;

protected:
    /// Before anybody is shown.
    virtual void Initialize() {}
    /// Null while he is unknown.
    std::shared_ptr<Wire::GuildMemberData> Member() const;

private:
    void CheckInitialize();

    Engine::Field<PlayerPortraitIconUI> _portait{this, "_portait"};
    Engine::Field<Engine::Text> _name{this, "_name", Engine::Unset::StaysEmpty};
    Engine::Field<GuildLevelSwitcher> _guildRank{this, "_guildRank", Engine::Unset::StaysEmpty};

    bool _hasInitialized = false;
    bool _hasUnrefreshData = false;
    std::uint64_t _memberId = 0;
};
