#include "tools/standin/rules/alliance/AllianceLife.h"

#include <array>
#include <utility>
#include <vector>

#include "core/config/ConstantDefine.h"
#include "protocol/messages/HomeBase.h"
#include "protocol/messages/Session.h"
#include "tables/base/TechLevelSettings.h"
#include "tables/growth/GuildTechSettings.h"
#include "tools/standin/Server.h"
#include "tools/standin/rules/alliance/AllianceAffairs.h"
#include "tools/standin/rules/jobs/Jobs.h"
#include "tools/standin/rules/player/Profile.h"
#include "tools/standin/rules/world/Kingdom.h"

namespace Standin::AllianceLife {

namespace {

using AllianceAffairs::Applications;
using AllianceAffairs::Relations;

struct Calendar {
    explicit Calendar(Server&) {}
    std::int32_t next = 0;  ///< when somebody acts again
    std::size_t turn = 0;
};

template <class Request>
void Ask(Player& native, const Request& request) {
    const Rules::Rule& rule = Rules::All().requests.at(&Request::Schema);
    const auto response = rule.response->create();
    native.GetServer().PassTime(native);
    rule.apply(native, request, response.get());
    native.GetServer().PassTime(native);
}

/// Whoever invites him gets him. Otherwise he applies to an alliance that a real player leads.
void LookForAlliance(Player& native) {
    for (const Alliance* const alliance : AllAlliances(native.GetServer())) {
        Wire::MSG_CL2GS_GUILD_REPLY_INVITATION_REQUEST acceptance;
        acceptance.packGuildId = alliance->Id();
        acceptance.isAccepted = true;
        if (!AllianceOf(native)) Ask(native, acceptance);
    }
    for (const Alliance* const alliance : AllAlliances(native.GetServer())) {
        Wire::MSG_CL2GS_GUILD_JOIN_REQUEST application;
        application.packGuildId = alliance->Id();
        if (!AllianceOf(native) && alliance->Leader().Number("native") == 0) Ask(native, application);
    }
}

/// By the leaders among those whom the server plays.
void AdmitApplicants(Server& server) {
    for (const Alliance* const alliance : AllAlliances(server)) {
        if (alliance->Leader().Number("native") == 0) continue;
        const auto waiting = alliance->Kept<Applications>().verifyPlayerData;
        for (const auto& applicant : waiting) {
            Wire::MSG_CL2GS_GUILD_VERIFY_REQUEST admission;
            admission.u64PlayerId = applicant->u64PlayerId;
            admission.isAccepted = true;
            Ask(alliance->Leader(), admission);
        }
    }
}

/// Those without the right get nowhere.
void AnswerAllies(Player& native) {
    std::vector<int> asking;
    for (const auto& relation : AllianceOf(native)->Kept<Relations>().guildRelation)
        if (relation->beInvited) asking.push_back(relation->packGuildId);
    for (const int guildId : asking) {
        Wire::MSG_CL2GS_GUILD_REPLY_ALLIANCE_REQUEST answer;
        answer.targetPackGuildId = guildId;
        answer.isAccepted = true;
        Ask(native, answer);
    }
}

void GiveHelp(Player& native) {
    Ask(native, Wire::MSG_CL2GS_GUILD_DO_HELP_REQUEST());
}

/// With a research that he takes up again and again: one that went on to higher levels would come to an end.
void AskForHelp(Player& native) {
    constexpr int Hour = 3600;
    std::vector<int> subjects;
    for (const auto& row : TableManager::TechLevelSettings::GetAll())
        if (row.Level == 1) subjects.push_back(row.TechLevelID);
    if (subjects.empty()) return;
    auto job = FindJob(native, EScheduleType::eResearch);
    if (!job) job = StartJob(native, EScheduleType::eResearch, Hour, {subjects[native.Id() % subjects.size()]});
    Wire::MSG_CL2GS_GUILD_REGISTER_HELP_REQUEST request;
    request.scheduleId = job->uId;
    Ask(native, request);
}

/// For the first research that is not complete.
void Donate(Player& native) {
    const auto& begun = AllianceOf(native)->Kept<Wire::MSG_GS2CL_GUILD_TECH_LOAD_RESPONSE>().technologies;
    for (const auto& row : TableManager::GuildTechSettings::GetAll()) {
        const auto tech = AllianceAffairs::FindBy(begun, &Wire::GuildTechInfo::techId, row.GuildTechID);
        Wire::MSG_CL2GS_GUILD_TECH_DONATE_RESOURCE_REQUEST donation;
        donation.techId = row.GuildTechID;
        donation.level = tech ? tech->level.Value() : 0;
        if (row.GetLevelSetting(donation.level + 1)) return Ask(native, donation);
    }
}

/// A leader also turns what has come together into gifts.
void PayTaxes(Player& native) {
    constexpr int Food = ConstantDefine::FoodItemId, Kinds = 4, Least = 200;
    const int resource = Food + native.Roll(Kinds);
    TaxForAlliance(*AllianceOf(native), native, resource, Least * (1 + native.Roll(5)));
    if (&AllianceOf(native)->Leader() != &native) return;
    Wire::MSG_CL2GS_CONVERT_GUILD_WAREHOUSE_ITEM_REQUEST conversion;
    conversion.itemId = resource;
    Ask(native, conversion);
}

void Write(Player& native) {
    static constexpr std::array Lines{"Fair winds, everybody!", "Who needs help with the docks?",
                                      "The fields in the north are full again.", "I can send some oil tonight."};
    Wire::MSG_CL2GS_GUILD_WRITE_BOARD_REQUEST post;
    post.packGuildId = AllianceIdOf(native);
    post.text = Lines[std::size_t(native.Roll(int(Lines.size())))];
    Ask(native, post);
}

/// He earns and spends elsewhere, and never has more than ten times that.
void Earn(Player& native) {
    for (const auto& [resource, income] : {std::pair(Currency::Food, std::int64_t(20'000)),
                                           {Currency::Metal, 20'000},
                                           {Currency::Oil, 5'000},
                                           {Currency::Uranium, 5'000}}) {
        const std::int64_t amount = AmountOf(native, resource);
        Change(native, resource, std::min(amount + income, 10 * income) - amount);
    }
}

void TakeTurn(Server& server) {
    constexpr int TurnSeconds = 40, VisitSeconds = 300;
    static constexpr std::array Deeds{&GiveHelp, &AskForHelp, &PayTaxes, &Donate, &Write};
    Calendar& calendar = server.Service<Calendar>();
    const std::int32_t now = server.WireTime();
    if (now < calendar.next) return;
    if (std::exchange(calendar.next, now + TurnSeconds) == 0) return;

    AdmitApplicants(server);
    const auto natives = Kingdom::Of(server).Natives();
    const std::size_t turn = calendar.turn++;
    Player& native = *natives[turn % natives.size()];
    native.Number("visits until") = now + VisitSeconds;
    Earn(native);
    if (!AllianceOf(native)) return LookForAlliance(native);
    AnswerAllies(native);
    Deeds[(turn + turn / natives.size()) % Deeds.size()](native);
}

}  // namespace

}  // namespace Standin::AllianceLife

void Standin::LiveInAlliances(Server& server) {
    AllianceLife::TakeTurn(server);
}
