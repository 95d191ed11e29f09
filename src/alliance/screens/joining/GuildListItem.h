#pragma once

#include <memory>

#include "engine/template/Field.h"
#include "events/component/BaseComponent.h"
#include "ui/switches/ColorConfig.h"

class AppliedApplicationNotifyEvent;
class GuildFlagMixer;
class GuildInfo;
class JoinGuildEvent;
class SceneObjectSwitch;

namespace Engine {
class Readiness;
class Text;
}  // namespace Engine

/// An alliance as a line of a list or as a page, with the way into it. Whatever the template lacks is left out.
class GuildListItem : public BaseComponent {
public:
    /// The record also remembers whether the player has applied.
    void SetData(std::shared_ptr<GuildInfo> info);
    void SetButtonState(const GuildInfo& info);
    void SetMinRequiredView();

    /// Opens the alliance's page.
    void ShowGuildInfo();
    /// Joins or applies, as the alliance has it.
    void RequestJoinGuild();

private:
    void OnRecvJoinGuildEvent(const JoinGuildEvent& event);
    void OnRecvAppliedApplicationNotifyResult(const AppliedApplicationNotifyEvent& event);
    void SetJoinState(int state);
    bool IsFull() const;

    template <class T>
    using Part = Engine::Field<T>;
    static constexpr auto MayLack = Engine::Unset::StaysEmpty;
    Part<SceneObjectSwitch> titleSwitch{this, "titleSwitch", MayLack};  ///< 0 when applicants need approval, else 1
    Part<GuildFlagMixer> flag{this, "flag", MayLack};
    Part<Engine::Text> nameText{this, "nameText", MayLack};
    Part<Engine::Text> leaderText{this, "leaderText", MayLack};
    Part<Engine::Text> memberCountText{this, "memberCountText", MayLack};
    Part<Engine::Text> powerText{this, "powerText", MayLack};
    Part<Engine::Text> languageText{this, "languageText", MayLack};
    Part<Engine::Text> rankText{this, "rankText", MayLack};
    Part<Engine::Text> territoryText{this, "territoryText", MayLack};
    Part<Engine::Text> towerText{this, "towerText", MayLack};
    Part<Engine::Text> giftGradeText{this, "giftGradeText", MayLack};
    Part<Engine::Text> recruitmentText{this, "recruitmentText", MayLack};
    Part<Engine::Readiness> joinButton{this, "joinButton", MayLack};
    Part<Engine::Readiness> applyButton{this, "applyButton", MayLack};
    Part<Engine::SceneObject> appliedButton{this, "appliedButton", MayLack};
    // What it takes to join.
    Part<Engine::Text> minPowerText{this, "minPowerText", MayLack};
    Part<Engine::Text> minLevelText{this, "minLevelText", MayLack};
    Engine::Field<std::shared_ptr<ColorConfig>> EnoughColorConfig{this, "EnoughColorConfig"};  ///< 0 too little, 1 met

    std::shared_ptr<GuildInfo> _guildInfo;
    bool _hasAsked = false;  ///< and waits for the answer, which others that show the alliance hear too
};
