/*
 * Shows the member list, positions and donation ranking of an alliance in which the player leads
 * six others. One helper spreads the six over the levels, gives them contributions and lets the
 * client add a second position; the others build on it and open the list or the editor. Members
 * and positions are read from the client's own records, so they can be looked up only after that
 * helper has settled.
 */
#include "alliance/GuildInitData.h"
#include "alliance/screens/members/GuildMemberListContentFiller.h"
#include "alliance/screens/members/ManagerMemberPanel.h"
#include "alliance/screens/members/OwnAlliance.h"
#include "alliance/screens/positions/EditAuthorityInfoData.h"
#include "alliance/system/GuildSystem.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/ObjectNamed.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/Session.h"
#include "samples/alliance/Leader.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/AllianceAffairs.h"
#include "tools/standin/rules/player/Profile.h"

namespace Samples {

namespace {

using Standin::Player;

constexpr std::uint64_t FirstMember = 80;

void LeadSixOthers(Stage& stage) {
    LogInAsLeader(stage, [](Standin::Alliance& alliance) {
        const auto& positions = alliance.Kept<Wire::MSG_GS2CL_GUILD_GET_MEMBER_RESPONSE>().guildPosition;
        std::uint64_t account = FirstMember;
        for (const char* const name : {"Harriet", "Ivan", "Jocelyn", "Kenji", "Lucia", "Magnus"}) {
            // `account` has already moved on when the lines below use it, so Harriet, account 80,
            // is reckoned with 81.
            Player& member = alliance.GetServer().PlayerOf(account++);
            Standin::ProfileOf(member).Name = name;
            Standin::AdmitToAlliance(alliance, member);
            for (const auto& position : positions)
                if (position->level == 1 + int(account % 4))
                    Standin::AllianceAffairs::MoveToPosition(alliance, member, position->positionId);
            // The remainder is taken before the last multiplication, so the sum stays below 977 *
            // 31. For Harriet, 81 * 81 = 6561 leaves 699, which gives 21,669.
            Standin::Contribute(member, int(account * account % 977 * 31));
        }
    });
    // A second position of this level, with another mark.
    constexpr int Level = 3, Mark = 2;
    // Added after the login, when the members already have their places, so nobody is moved into
    // it by the loop above.
    GuildAuthorityInfo second;
    second.SetLevel(Level);
    second.IconId = Mark;
    GetSubsystem<GuildSystem>()->RequestAddGuildPosition(second);
    stage.Settle();
}

std::uint64_t IdOf(const std::string& name) {
    // The name must be one that LeadSixOthers gave, and the member list must have arrived, because
    // the result is used without a check.
    return OwnAlliance::Members().GetMemberInfo(name)->u64PlayerId;
}

Engine::SceneObject& OpenMembers(Stage& stage, GuildMemberUIInitData::OpenListType type) {
    LeadSixOthers(stage);
    const auto data = std::make_shared<GuildMemberUIInitData>();
    data->listType = type;
    data->guildId = OwnAlliance::Info()->GuildId;
    Engine::SceneObject& window = stage.Open(UIName::GuildMemberUI, data);
    // The list is filled from the server's answer, so its groups are changed only after settling.
    // Level 1, where Kenji stands, keeps the state it opened with.
    stage.Settle();
    auto& list = *window.GetInChildren<GuildMemberListContentFiller>();
    for (const int level : {5, 4, 3, 2}) list.ChangeExpandState(level);
    return window;
}

void OpenEditor(Stage& stage, AuthorityEditAction action, int level) {
    LeadSixOthers(stage);
    // Opens the first position found at this level and stops there; level 3 has two of them. A
    // level that no position has would leave the editor closed.
    for (const auto& [id, position] : OwnAlliance::Members().GuildAuthority.GetAuthorityList())
        if (position->Level() == level) {
            stage.Open(UIName::GuildEditAuthorityUI, std::make_shared<EditAuthorityInfoData>(action, position));
            return;
        }
}

}  // namespace

WINDOW_SAMPLE(GuildMemberUI, own) {
    OpenMembers(stage, GuildMemberUIInitData::OpenListType::GuildManage);
}

WINDOW_SAMPLE(GuildMemberUI, reinforcement) {
    OpenMembers(stage, GuildMemberUIInitData::OpenListType::Reinforcement);
}

WINDOW_SAMPLE(GuildMemberUI, managing) {
    OpenMembers(stage, GuildMemberUIInitData::OpenListType::GuildManage)
        .GetInChildren<ManagerMemberPanel>(Engine::Inactive::Include)
        ->Show(IdOf("Kenji"));
}

WINDOW_SAMPLE(GuildMemberUI, position) {
    auto& panel = *OpenMembers(stage, GuildMemberUIInitData::OpenListType::GuildManage)
                       .GetInChildren<ManagerMemberPanel>(Engine::Inactive::Include);
    // OnClickTransfer takes no member, so Show has to choose one first.
    panel.Show(IdOf("Kenji"));
    panel.OnClickTransfer();
}

WINDOW_SAMPLE(GuildMemberUI, rights) {
    OpenMembers(stage, GuildMemberUIInitData::OpenListType::GuildManage);
    stage.Object("InstructionView").SetActive(true);
}

WINDOW_SAMPLE(GuildAuthorityUI, positions) {
    LeadSixOthers(stage);
    stage.Open(UIName::GuildAuthorityUI);
}

WINDOW_SAMPLE(GuildEditAuthorityUI, creating) {
    OpenEditor(stage, AuthorityEditAction::Create, 3);
}

WINDOW_SAMPLE(GuildEditAuthorityUI, editing) {
    OpenEditor(stage, AuthorityEditAction::Edit, 2);
}

WINDOW_SAMPLE(GuildRankingUI, today) {
    LeadSixOthers(stage);
    // The donations are requested and settled beforehand, so the ranking opens with the
    // contributions in place.
    GetSubsystem<GuildSystem>()->RequestGuildDonateList();
    stage.Settle();
    stage.Open(UIName::GuildRankingUI);
}

}  // namespace Samples
