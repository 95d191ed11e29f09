// Our codec beside the generated code of the official library, on the same bytes. Both start from a new message each
// time, as the client does.
#include <benchmark/benchmark.h>

#include "Session.pb.h"
#include "WorldMap.pb.h"
#include "protocol/codec/Codec.h"
#include "protocol/messages/Session.h"
#include "protocol/messages/WorldMap.h"

namespace {

// A short message with a single nested one, so the fixed cost of a call weighs more here than in
// the two larger samples.
auto LoginAnswer() {
    auto answer = std::make_shared<Wire::MSG_LG2CL_LOGIN_RESPONSE>();
    answer->un64PlayerId = 7'203'114'559;
    answer->NetAddress = std::make_shared<Wire::NetAddress>();
    answer->NetAddress->uPort = 10400;
    answer->NetAddress->domainName = "game-014.example.net";
    answer->strLoginSession = "5f1d7a0c9b3e4d62a8d0";
    answer->nResult = 1;
    return answer;
}

// A wide message: 500 tiles in rows of 25. Tile 57, for example, lies at x = 480 + 7 = 487 and y =
// 512 + 2 = 514.
auto AreaSync() {
    auto pack = std::make_shared<Wire::MSG_GS2CL_AREA_OBJECT_SYNC_PACK_NOTIFY>();
    pack->positionX = 480;
    pack->positionY = 512;
    for (int i = 0; i < 500; ++i) {
        auto tile = std::make_shared<Wire::MSG_GS2CL_AREA_OBJECT_SYNC_RESOURCE_TILE_NOTIFY>();
        tile->areaObjId = 90'000'000'000u + static_cast<unsigned>(i);
        tile->positionX = 480 + i % 25;
        tile->positionY = 512 + i / 25;
        tile->isSuper = 0;
        tile->tileId = 101 + i % 40;
        // Falls from 120,000 to 45,150 at the last tile (i = 499), so no amount turns negative.
        tile->amount = 120'000 - 150 * i;
        // Every fifth tile, 100 of the 500, has a guild and a nested miner. The other 400 leave
        // these fields unset, so the codecs meet both full and sparse tiles.
        if (i % 5 == 0) {
            tile->guildPackId = 3071;
            tile->guildName = "NAVY";
            auto miner = std::make_shared<Wire::MinerInfo>();
            miner->name = "Captain of the North Sea";
            miner->startTimeOffset = 284'000'000 + i;
            miner->speed = 12;
            miner->capacity = 50'000;
            miner->troopSize = 8;
            tile->miners.push_back(miner);
        }
        pack->resourceTiles.push_back(tile);
    }
    return pack;
}

// A deep message: 8 players with 12 fleets each, which makes 96 fleets two levels below the
// report, beside lists of numbers and repeated strings.
auto Report() {
    auto report = std::make_shared<Wire::BattleReport>();
    report->n64BattleId = 55'120'034;
    report->winCamp = 1;
    report->battleResult = "{Mail_BattleWin}";
    report->battlePosition = {3, 512, 498};
    report->battleOffsetTime = 284'120'000;
    report->resourceAmount = {1200, 800, 650, 90, 4800, 3200, 2600, 360};
    report->attackerMVP = 7'203'114'559;
    report->defenderMVP = 7'203'990'001;
    report->attackerGuildName = "Northern Navy";
    for (int player = 0; player < 8; ++player) {
        auto detail = std::make_shared<Wire::BattleReportDetail>();
        detail->playerName = "Admiral " + std::to_string(player);
        detail->guildName = "NAVY";
        detail->campType = player % 2;
        detail->playerPosition = {3, 500 + player, 498};
        detail->playerPhoto = std::make_shared<Wire::PlayerPhoto>();
        detail->playerPhoto->nHeadId = 12;
        detail->playerPhoto->level = 31;
        for (int ship = 0; ship < 12; ++ship) {
            auto fleet = std::make_shared<Wire::BattleReportFleetDetail>();
            // The hundreds go round from 1 to 4 while the rest counts up: ship 0 gives 100, ship 5
            // gives 205 and ship 11 gives 411. All twelve ids differ.
            fleet->shipId = 100 * (ship % 4 + 1) + ship;
            fleet->survivalFleet = 40 + ship;
            fleet->damagedFleet = 25;
            fleet->lossFleet = 3;
            fleet->destroyFleet = 61;
            detail->fleetDetail.push_back(fleet);
        }
        report->battleReportDetail.push_back(detail);
    }
    return report;
}

// Make is one of the builders above, given as a template argument so that each sample becomes a
// function of its own that can be registered. The message is built once, ahead of the loop; the
// time covers the encoding and the string it returns.
template <auto Make>
void Encode(benchmark::State& state) {
    const auto message = Make();
    for (auto _ : state) benchmark::DoNotOptimize(Protocol::Encode(*message));
}

// The type to decode is taken from the shared pointer that Make returns, so a new sample needs no
// second argument. The bytes are made once, ahead of the loop.
template <auto Make>
void Decode(benchmark::State& state) {
    const std::string body = Protocol::Encode(*Make());
    for (auto _ : state) benchmark::DoNotOptimize(Protocol::Decode<typename decltype(Make())::element_type>(body));
}

// Theirs is filled by parsing the bytes of our encoder rather than field by field. Both libraries
// then write the same content, as long as the two definitions of the message agree on field
// numbers and types.
template <auto Make, class Theirs>
void EncodeOfficial(benchmark::State& state) {
    Theirs message;
    message.ParseFromString(Protocol::Encode(*Make()));
    for (auto _ : state) benchmark::DoNotOptimize(message.SerializeAsString());
}

template <auto Make, class Theirs>
void DecodeOfficial(benchmark::State& state) {
    const std::string body = Protocol::Encode(*Make());
    for (auto _ : state) {
        // A message that is used again could keep its memory from the last pass. Making and
        // releasing it inside the loop counts the same work as in Decode, whose result also dies
        // in each pass.
        const auto message = std::make_shared<Theirs>();
        message->ParseFromString(body);
        benchmark::DoNotOptimize(*message);
    }
}

// Ours and the official one follow each other for each sample, so that neighbouring lines of the
// output can be compared.
BENCHMARK(Encode<LoginAnswer>);
BENCHMARK(EncodeOfficial<LoginAnswer, Official::MSG_LG2CL_LOGIN_RESPONSE>);
BENCHMARK(Decode<LoginAnswer>);
BENCHMARK(DecodeOfficial<LoginAnswer, Official::MSG_LG2CL_LOGIN_RESPONSE>);
BENCHMARK(Encode<AreaSync>);
BENCHMARK(EncodeOfficial<AreaSync, Official::MSG_GS2CL_AREA_OBJECT_SYNC_PACK_NOTIFY>);
BENCHMARK(Decode<AreaSync>);
BENCHMARK(DecodeOfficial<AreaSync, Official::MSG_GS2CL_AREA_OBJECT_SYNC_PACK_NOTIFY>);
BENCHMARK(Encode<Report>);
BENCHMARK(EncodeOfficial<Report, Official::BattleReport>);
BENCHMARK(Decode<Report>);
BENCHMARK(DecodeOfficial<Report, Official::BattleReport>);

}  // namespace
