/*
 * Times refilling the member list of an open alliance window with 200 members. The player's
 * constructor builds the member data apart from the alliance on the server, and the loop hands
 * that same data to the list again and again.
 */
#include <benchmark/benchmark.h>

#include "alliance/GuildInitData.h"
#include "alliance/screens/AllianceWindowsClient.h"
#include "alliance/screens/members/GuildMemberListContentFiller.h"

namespace Standin {
namespace {

/// A player of a large alliance.
struct Comrade : AllianceWindowsClient {
    Comrade() {
        SetUp();
        FoundOwn();
        const auto& positions = Get<GuildSystem>().GuildInfo()->MembersInfo().GuildAuthority.GetAuthorityList();
        // The positions are copied from the player's own alliance, so that the position ids given
        // to the members below are known to this member info as well.
        for (const auto& [id, position] : positions) {
            Wire::GuildPosition kept;
            kept.positionId = id;
            kept.level = position->Level();
            members.GuildAuthority.Load(kept);
        }
        for (int index = 0; index < 200; ++index) {
            const auto member = std::make_shared<Wire::GuildMemberData>();
            // 1009 is prime and does not divide 7919, so the 200 ids are all different but come
            // out of order: 0, 856, 703 and so on.
            member->u64PlayerId = std::uint64_t(index * 7919 % 1009);
            member->playerName = "Member " + std::to_string(index);
            member->positionId = positions[std::size_t(index) % positions.size()].first;
            members.AddMember(member);
        }
    }
    void TestBody() override {}
    using AllianceWindowsClient::Open, AllianceWindowsClient::Names, AllianceWindowsClient::gulls;

    GuildMemberInfo members;
};

/// With the rows in sight.
void ShowMembers(benchmark::State& state) {
    Comrade player;
    Engine::SceneObject& window = player.Open(UIName::GuildMemberUI, std::make_shared<GuildMemberUIInitData>());
    auto& list = *window.GetInChildren<GuildMemberListContentFiller>();
    // The levels are switched before the loop, so each update has to deal with their rows too.
    for (int level = 1; level <= 5; ++level) list.ChangeExpandState(level);
    for (auto _ : state) list.UpdateData(player.gulls, player.members);
    if (Comrade::Names(window, "MemberName").size() < 3) state.SkipWithError("the list lacks the members");
}
BENCHMARK(ShowMembers)->Name("list of 200 members")->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace Standin
