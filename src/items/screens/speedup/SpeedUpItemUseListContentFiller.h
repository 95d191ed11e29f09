#pragma once

#include <optional>

#include "items/screens/speedup/SpeedUpChoice.h"
#include "ui/lists/RecordRows.h"
#include "views/items/UseItemContentFiller.h"

class ScheduleInfoBind;
class SpeedUpAtOnceView;

/// Lists the ways to shorten one job: finishing it for gold or for nothing, an automatic choice of items, the player's
/// own speed-ups, and offers of those that he lacks. Of the items that would end the job only the smallest is listed.
///
/// The first three rows leave by themselves as the job runs out, and return only with SetScheduleInfo.
class SpeedUpItemUseListContentFiller : public BaseComponent {
public:
    Engine::Callback<void(int goodsId)> onBuyClick;
    Engine::Callback<void(int itemId)> onUseClick;
    // The number means nothing.
    Engine::Callback<void(int)> onFinishClick;
    Engine::Callback<void(int)> onVIPFreeClick;

    /// An item type of eUNKNOWN stands for the one that suits the job.
    void SetScheduleInfo(const std::shared_ptr<ScheduleInfoBind>& schedule, EItemType itemType, int storeNumber);
    /// Forgets the job, and closes the automatic choice for it.
    void Clear();
    /// Brings the price and the wait for the free finish up to date.
    void RefrhesSpecilaItemContent();

    /// Shows the automatic choice for confirmation.
    void OnAutoSpeedUpClick();
    /// Chooses anew and uses that at once.
    void IfNeedAutoRefreshContent();

    void OnEnabled() override { ReadVipFreeTime(); }
    void OnFrame() override;

private:
    using Items = UseItemContentFiller::Items;
    using Settings = UseItemContentFiller::Settings;

    void ReadVipFreeTime();
    bool IsFreeToFinish() const;
    void ListItems(Settings own, int storeNumber);
    /// Items without an effect, which the filters pass over; for lists that are not held against the time.
    void ListItemsWithoutEffect(Settings settings, int storeNumber);
    /// Whether there is anything to choose: two kinds of item that fit.
    bool HandleAutoSpeedUpData() const;
    /// The items that fit into the time, the shortest first.
    Items AutoSpeedUpCandidates() const;
    /// Fills the time with the largest items that fit. Nothing, with a line in the log, when the job counts on its free
    /// finish and no item fits.
    std::optional<SpeedUpChoice> ChooseItems() const;
    void LogUnshownChoice(const SpeedUpChoice& choice) const;

    void AddRows();
    void AddItems(const Items& items);
    void ShowFinishRow(StorageItemBindView& row);
    void ShowFreeRow(StorageItemBindView& row);
    void ShowAutoRow(StorageItemBindView& row);
    void ShowSpecialRow(StorageItemBindView& row, const std::shared_ptr<Engine::Sprite>& icon, const std::string& name,
                        const std::string& caption, const Engine::Callback<void(int)>& onClick) const;
    void PrepareItemRow(StorageItemBindView& row) const;
    void RefreshVIPFreeItem();

    Engine::Field<SpeedUpAtOnceView> speedUpAtOnceView{this, "speedUpAtOnceView", Engine::Unset::StaysEmpty};
    Engine::Field<ListScrollRect> listScrollRect{this, "listScrollRect"};
    Engine::Field<StorageItemBindView> rowTemplate{this, "template"};
    Engine::Field<std::shared_ptr<Engine::Sprite>> goldSprite{this, "goldSprite"};
    Engine::Field<std::shared_ptr<Engine::Sprite>> vipSprite{this, "vipSprite"};
    Engine::Field<std::shared_ptr<Engine::Sprite>> autoSpeedUpSprite{this, "autoSpeedUpSprite"};

    RecordRows _rows{listScrollRect};
    std::shared_ptr<ScheduleInfoBind> _scheduleInfo;
    bool _canFinishInstantly = false, _canVipFree = false, _canUseAutoSpeedUp = false;  ///< these rows are there
    bool _canFilter = false;  ///< items are held against the remaining time
    Items _specifiedItemSettings, _generalItemSettings;
    UseItemContentFiller::Offers _storeSettings;
    int _vipFreeTime = 60;  ///< in seconds

    Engine::Ref<StorageItemBindView> _goldFinishItem, _vipFreeItem;
    int _lastRequireGold = 0;
};
