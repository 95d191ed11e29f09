/*
 * Holds the latest board of one type and uses that type as its data key. Update replaces the key
 * together with the kingdom, the player's own rank and score and the whole list, so entries
 * missing from a new response do not linger.
 */
#pragma once

#include <cstdint>

#include "net/queries/IRequestWaitingData.h"
#include "protocol/messages/Store.h"

/// One board of players or of alliances, as the server last sent it.
template <class Response>
class RankBoardInfoList final : public IRequestWaitingData<ENormalRankBoardType, Response> {
public:
    const ENormalRankBoardType& DataKey() const override { return Type; }
    void SetDataKey(const ENormalRankBoardType& key) override { Type = key; }
    void Update(const Response& response) override {
        Type = response.type.template As<ENormalRankBoardType>();
        KingdomId = response.kingdomId;
        SelfRank = response.selfRank;
        SelfScore = response.selfScore;
        OtherInfos = response.rankBoard;
    }

    ENormalRankBoardType Type{};
    std::int32_t KingdomId = 0;
    std::int32_t SelfRank = 0;
    std::int64_t SelfScore = 0;
    decltype(Response::rankBoard) OtherInfos;
};
