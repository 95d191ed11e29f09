/*
 * Shows the alliance's relations, help, gifts and warehouse to a player who leads three others.
 * The samples write to the server's kept records before the login, or send requests afterwards and
 * settle, so that the answers are in before a window opens. Panels without a window of their own
 * are put into a small frame given as text and then filled through their own methods.
 */
#include "alliance/GuildInitData.h"
#include "alliance/model/GuildInfo.h"
#include "alliance/screens/gifts/GuildGiftIcon.h"
#include "alliance/screens/relations/RelationSettingPanel.h"
#include "alliance/screens/window/OtherGuildPanel.h"
#include "alliance/system/GuildSystem.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Session.h"
#include "samples/alliance/Leader.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/AllianceAffairs.h"
#include "tools/standin/rules/player/Profile.h"

namespace Samples {

namespace {

using Standin::Alliance;
using Standin::Player;

/// The player leads an alliance of four. `prepare` gets it and one of the others.
void LeadThreeOthers(Stage& stage, const std::function<void(Alliance& own, Player& mate)>& prepare = {}) {
    // The three mates are named and admitted before `prepare` runs, so it can already give them
    // helps or taxes. `prepare` is captured by reference, which holds only while the login runs
    // inside this call; do not keep the lambda for later.
    LogInAsLeader(stage, [&prepare](Alliance& gulls) {
        for (const int account : {78, 79, 80}) {
            Player& mate = gulls.GetServer().PlayerOf(std::uint64_t(account));
            Standin::ProfileOf(mate).Name = "Sailor" + std::to_string(account);
            Standin::AdmitToAlliance(gulls, mate);
        }
        if (prepare) prepare(gulls, gulls.GetServer().PlayerOf(78));
    });
}

void AddHelp(Wire::MSG_GS2CL_GUILD_GET_HELP_RESPONSE& helps, Player& player, EScheduleType type, int id, int count) {
    Wire::GuildHelpSchedule& help = Standin::AddTo(helps.otherHelp);
    // The id is the list's size after the addition, so on an empty list the first help gets 1, the
    // next 2 and so on. Removing entries in between would make ids repeat.
    help.helpId = int(helps.otherHelp.size());
    help.u64PlayerId = player.Id();
    help.scheduleType = type;
    help.customId = id;
    help.level = 7;
    help.count = count;
    help.maxCount = 20;
}

void Relate(const Alliance& own, int otherId, EGuildRelation type, bool isInviting = false, bool isInvited = false) {
    // The two flags give the direction of a request: `isInviting` for one that the own alliance
    // has sent, `isInvited` for one that has come in. Both stay false for a settled relation.
    Wire::GuildRelation& relation = Standin::AddTo(own.Kept<Standin::AllianceAffairs::Relations>().guildRelation);
    relation.packGuildId = otherId;
    relation.relationType = type;
    relation.inviting = isInviting;
    relation.beInvited = isInvited;
}

void OpenRelationPanel(Stage& stage) {
    stage.OpenLines("Window \"{UI_Guild_MainUI26}\" icon=groups close=none\n  Box grow\n    RelationSettingPanel");
    // The id is changed on a copy, so the subsystem's own record keeps the player's real alliance.
    // With id 1 the panel is shown for another alliance, though the remaining values are still
    // those of the own one.
    const auto info = std::make_shared<GuildInfo>(*GetSubsystem<GuildSystem>()->GuildInfo());
    info->GuildId = 1;
    // The search includes inactive objects, so the panel is found even if it is hidden until Show.
    stage.Window().GetInChildren<RelationSettingPanel>(Engine::Inactive::Include)->Show(info);
}

void OpenGifts(Stage& stage) {
    stage.OpenLines("Window \"{UI_GuiidGift_10001}\" icon=redeem close=none\n  GuildGiftPanel grow");
}

}  // namespace

WINDOW_SAMPLE(GuildRelationManageUI, relations) {
    LeadThreeOthers(stage, [](Alliance& own, Player&) {
        Relate(own, 1, EGuildRelation::eFriendly);
        Relate(own, 2, EGuildRelation::eFriendly);
        Relate(own, 3, EGuildRelation::eNeutral, true);
    });
    stage.Open(UIName::GuildRelationManageUI);
}

WINDOW_SAMPLE(GuildRelationManageUI, requests) {
    LeadThreeOthers(stage, [](Alliance& own, Player&) {
        Relate(own, 1, EGuildRelation::eNeutral, true);
        Relate(own, 2, EGuildRelation::eNeutral, false, true);
    });
    stage.Open(UIName::GuildRelationManageUI);
}

WINDOW_SAMPLE(GuildRelationManageUI, nothing) {
    LeadThreeOthers(stage);
    stage.Open(UIName::GuildRelationManageUI);
}

WINDOW_SAMPLE(RelationSettingPanel, neutral) {
    LeadThreeOthers(stage);
    OpenRelationPanel(stage);
}

WINDOW_SAMPLE(GuildHelpUI, speedUp) {
    LeadThreeOthers(stage, [](Alliance& own, Player& mate) {
        auto& helps = own.Kept<Wire::MSG_GS2CL_GUILD_GET_HELP_RESPONSE>();
        // Helps of 3, 12 and 20 out of 20: one hardly begun, one past half and one full. The full
        // one belongs to the leader, who is the player himself.
        AddHelp(helps, mate, EScheduleType::eCity_Building_Work, 10001, 3);
        AddHelp(helps, mate, EScheduleType::eResearch, 100101, 12);
        AddHelp(helps, own.Leader(), EScheduleType::eResearch, 100101, 20);
    });
    stage.Open(UIName::GuildHelpUI);
}

WINDOW_SAMPLE(GuildHelpUI, nobody) {
    LeadThreeOthers(stage);
    stage.Open(UIName::GuildHelpUI);
}

WINDOW_SAMPLE(GuildGiftPanel, gifts) {
    LeadThreeOthers(stage, [](Alliance& own, Player&) {
        // Four gifts with the same id are given on the server before the login; the command after
        // it adds to them. The reward request is settled in between, so the command follows its
        // answer.
        for (int gift = 0; gift < 4; ++gift) Standin::GiveAllianceGift(own, 40202);
    });
    GetSubsystem<GuildSystem>()->RequestGuildReward(0);
    stage.Settle();
    stage.Command("pm addguildgift");
    OpenGifts(stage);
}

WINDOW_SAMPLE(GuildGiftPanel, nothing) {
    LeadThreeOthers(stage);
    GetSubsystem<GuildSystem>()->RequestGuildReward(0);
    stage.Settle();
    // The clearing is a second request, sent once the first is answered, and settled again so that
    // the panel does not open on gifts that are about to go.
    GetSubsystem<GuildSystem>()->RequestClearAllGuildGift();
    stage.Settle();
    OpenGifts(stage);
}

WINDOW_SAMPLE(GuildUI, gifts) {
    LeadThreeOthers(stage);
    const auto data = std::make_shared<GuildUIInitData>();
    data->UiType = GuildUIType::Gift;
    stage.Open(UIName::GuildUI, data);
}

WINDOW_SAMPLE(GuildUI, relation) {
    LeadThreeOthers(stage);
    stage.Open(UIName::GuildUI, Engine::MakeData(1));
    // The child panel is looked up only when the data for alliance 1 has been answered, as it may
    // not be there right after opening.
    stage.Settle();
    stage.Window().GetInChildren<OtherGuildPanel>()->ShowRelationSettingPanel();
}

WINDOW_SAMPLE(GuildGiftIcon, gift) {
    // No login is needed here: the icon gets its gift id directly through Set.
    stage.OpenLines("Window \"{UI_GuiidGift_10001}\" icon=redeem close=none\n  Row\n    GuildGiftIcon");
    stage.Window().GetInChildren<GuildGiftIcon>()->Set(40202);
}

WINDOW_SAMPLE(GuildWarehouseUI, stock) {
    LeadThreeOthers(stage, [](Alliance& own, Player& mate) {
        Standin::TaxForAlliance(own, mate, 21, 9500);
        Standin::TaxForAlliance(own, mate, 22, 1200);
        Standin::TaxForAlliance(own, mate, 24, 2500);
    });
    // Item 21 was stocked with 9500 by the tax above, so there is something to convert. Settling
    // first lets the warehouse open with the result of the conversion.
    GetSubsystem<GuildSystem>()->RequestConvertWarehouseItem(21);
    stage.Settle();
    stage.Open(UIName::GuildWarehouseUI);
}

WINDOW_SAMPLE(GuildWarehouseUI, nothing) {
    LeadThreeOthers(stage);
    stage.Open(UIName::GuildWarehouseUI);
}

}  // namespace Samples
