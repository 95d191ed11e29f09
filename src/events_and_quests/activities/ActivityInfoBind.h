#pragma once

#include <array>
#include <set>
#include <vector>

#include "events_and_quests/activities/CofferInfo.h"
#include "events_and_quests/activities/ILevelCofferHandler.h"

/// The scores at which the activity's levels begin.
std::vector<int> LevelScoresOf(const Wire::ClientActivityInfo& activity);

/// What follows from an activity's record: its levels and chests. Their number is fixed by the first record.
class ActivityInfoBind final : public ILevelCofferHandler {
public:
    using Record = std::shared_ptr<Wire::ClientActivityInfo>;

    /// The bits that are read, so a sixth level's chest never counts as collected.
    static constexpr std::array AllRecivedBitOffset{0, 1, 2, 3, 4, 10};
    static constexpr const char* CofferNameValue = "{UI_CaptainMedal_StageReward}";
    static constexpr const char* CofferInfoValue = "{7DaysReward_ChestInfo}";

    explicit ActivityInfoBind(Record record);
    ActivityInfoBind(const ActivityInfoBind&) = delete;

    int Id() const override;
    std::string CofferName() const override { return CofferNameValue; }
    std::string CofferInfo() const override { return CofferInfoValue; }
    std::shared_ptr<ActiviyScoreInfo> ScoreInfo() const override { return _scoreInfo; }
    ::CofferInfo& GetCofferByIndex(int index) override;

    ::CofferInfo RankReward{*this, RewardRecivedBitOffset::RankReward};

    /// The server's notices change it in place.
    const Record& Source() const { return _clientInfo; }
    /// 0 for none.
    int Rank() const;
    int EndStatusTime() const;
    ActivityStatus Status() const;
    /// Reached and not collected.
    int AvailableCofferCount() const;
    bool GetReceivedState(RewardRecivedBitOffset offset) const;
    bool GetReceivedState(int offset) const;

    void Set(Record record);
    // After the record has changed.
    void UpdateScore();
    void RefreshCofferInfo();

private:
    void InitScoreInfo(const Wire::ClientActivityInfo& record);
    void RefreshCofferInfo(const Wire::ClientActivityInfo& record);

    std::set<int> _hasAwarded;
    std::vector<::CofferInfo> _cofferInfos;
    Record _clientInfo;
    std::shared_ptr<ActiviyScoreInfo> _scoreInfo;
};
