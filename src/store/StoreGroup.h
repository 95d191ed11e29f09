#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/types/OrderedMap.h"
#include "protocol/messages/Store.h"
#include "store/PiggyInfo.h"

/// The store's content. StoreSystem feeds it and announces the changes. Times are on the device's clock unless they
/// say otherwise.
class StoreGroup {
public:
    using Package = std::shared_ptr<StoreInfo>;
    using Packages = std::vector<Package>;

    explicit StoreGroup(int platform) : _platform(platform) {}

    std::vector<std::string> PackagePageList;     ///< the pages that hold a package, ascending
    std::map<std::string, Packages> PackageDict;  ///< by page, in the order of display
    Packages LimitPackageList;                    ///< the limited offers on show; a growth offer comes first
    // Null until the server offers them.
    Package GrowInfo, NoviceInfo;
    std::shared_ptr<::PiggyInfo> PiggyInfo;
    std::shared_ptr<const Wire::GoldRecord> BuyGoldRecord;
    std::map<int, int> AlienStepDict;  ///< by alien type: the step of its equipment packages that is on offer
    Core::DateTime ReturnPackageEndTime;
    EPurchaseState PurchaseState{};

    // The month pass.
    /// One is running.
    bool IsBuyMonth() const;
    /// It is offered at the price for those who go on.
    bool IsContinueMonth() const;
    /// Today's reward was taken.
    bool IsGotMonth() const;
    bool IsOverMonthTime() const;
    // With the items of thirty days. Null when the tables have none.
    Package NormalMonthInfo();
    Package ContinueMonthInfo();

    bool IsFirstBuyGold(int cashFlowId) const;
    /// The first of the rotating packages, or null.
    Package RecommandPackage() const;
    /// On one of the pages.
    bool IsPackageExist(int cashFlowID) const;
    /// The bonus that the next purchase brings, or null.
    Package GetChargeInfo() const;
    /// Those of the aliens that are about now; made anew.
    Packages GetEquipmentPackageList() const;
    /// Takes ended packages off the pages; answers whether there were any.
    bool RefreshPackageDict();

    // These rebuild the pages.
    void RefreshGrowPackage(int growID, StoreInfo::StoreState growState, int growEndTimeOffset);
    void RefreshNovicePackage(int noviceID);
    void RefreshMonthPackage(const Wire::MonthPass* month);
    /// Without a record the steps stay.
    void RefreshAlienStep(const Wire::PartPackage* partPackage);
    void RefreshReturnPackage(Core::DateTime endTime);
    void RefreshCirclePackage(const std::vector<std::shared_ptr<Wire::CirclePackage>>& list);
    /// One that is known stays as it is.
    void AddCirclePackage(const Wire::CirclePackage& package);
    void RemoveCirclePackage(const std::vector<std::int32_t>& ids);
    /// For a row of AliensBorn that is now in force: forgets the steps of the aliens that have gone. False when the row
    /// is the same as last time.
    bool CheckAlienStep(int id);
    /// The player is a novice no more, and that package goes to the end of its page.
    void SetOverLevel(bool over);

    // These do not.
    void RefreshPiggyPackage(const Wire::Piggy& piggy, bool isNotify, CommonUtility::EventSystem::EventSystem& bus);
    void RefreshBuyGoldRecord(std::shared_ptr<const Wire::GoldRecord> goldRecord);
    /// Null counts as an empty list.
    void ResetLimitDict(const Wire::CashFlowPopup::PopupList* list, int platform, int limitCount);
    /// Drops the limited offers that have ended. Answers the milliseconds until the next one does, or -1.
    std::int64_t CheckLimitPackage();
    /// On the server's clock.
    void SetReceiveMonthTime(Core::DateTime serverTime);
    /// For a new connection, whose answers replace the rest.
    void ResetContent();

private:
    void ResetPackageList();
    /// An index that the page lacks appends.
    void AddToPackageDict(const Package& storeInfo, int index);
    void SortPackageDict();
    void SortCirclePackageList();
    void RefreshLimitPackage();

    Core::OrderedMap<int, Packages> _limitPackageDict;  ///< all running limited offers, by type
    int _lastAlienID = 0;
    bool _continueMonth = false;
    bool _isMonthBought = false;  ///< holds until its end
    Core::DateTime _continueMonthEndTime, _rewardMonthEndTime;
    Core::DateTime _receiveMonthTime;  ///< on the server's clock
    Package _normalMonthInfo, _continueMonthInfo;
    Packages _circleInfoList;  ///< sorted
    const int _platform;
    bool _overLevel = false;
};
