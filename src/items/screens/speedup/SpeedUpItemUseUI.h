#pragma once

#include <optional>

#include "ui/binding/InvokeEvents.h"
#include "views/items/UseItemUI.h"

class ItemContinueUseOrBuyView;
class LanguageSwitcher;
class NotifyItemRefresh;
class ScheduleListChangeEvent;
class SpeedUpItemUseListContentFiller;
class UpdateRallyMemberNotifyEvent;
enum class EItemType : std::int32_t;
struct SpeedUpItemUiInitData;
namespace Engine {
class Image;
class Text;
}  // namespace Engine
namespace ProtocolDefine {
struct Parameters;
}

/// Shortens one timed job with items, gold or the player's free time. It opens with a SpeedUpItemUiInitData, and closes
/// by itself when the job is over.
class SpeedUpItemUseUI : public UseItemUI {
public:
    void OnUseItem(const TableManager::ItemSetting& item, int amount) override;
    void OnBuyAndUseItem(const TableManager::StoreSetting* offer) override;
    // These do nothing for a job that no longer runs: their requests name none, and would hit the next.
    void OnVipFreeClick(const std::shared_ptr<ScheduleInfoBind>& schedule) override;
    void OnUseGoldFinishClick(const std::shared_ptr<ScheduleInfoBind>& schedule) override;
    void OnUseItemContinuously(const TableManager::ItemSetting& item, int amount) override;
    void OnBackClick();

    void OnShow() override;
    void OnHide() override;
    void OnFrame() override { RefreshPerframe(); }

private:
    /// Forgets the job with all that is open for it.
    void Reset();
    void Listen();
    void Refresh();
    void RefreshPerframe();
    std::string TitleKey() const;
    void CloseUIWhenScheduleRemoved();
    /// A recall ends the window's purpose.
    void CheckItemTypeCloseUI(EItemType itemType);
    /// What items are used on; null without a job.
    std::shared_ptr<ProtocolDefine::Parameters> Target() const;

    void OnScheduleListChanged(const ScheduleListChangeEvent& event);
    void OnItemsChanged(const NotifyItemRefresh& event);
    void OnRallyMembersChanged(const UpdateRallyMemberNotifyEvent& event);
    void OnSystemsReady();
    void RefreshGuildHelp();

    void OnFinishClick();
    void OnItemUseClick(int itemId);
    void OnItemBuyClick(int goodsId);
    void OnContinueUseItem(int itemId, int amount);

    Engine::Field<SpeedUpItemUseListContentFiller> contentFiller{this, "contentFiller"};
    Engine::Field<LanguageSwitcher> uiTitleLanguageSwitcher{this, "uiTitleLanguageSwitcher"};
    Engine::Field<LanguageSwitcher> progressLanguageSwitcher{this, "progressLanguageSwitcher"};  ///< the job's name
    Engine::Field<Engine::Image> timeProgressBar{this, "timeProgressBar"};
    Engine::Field<Engine::Text> timeText{this, "timeText"};
    // The dialog that asks how many, and where and from what it is made when the template does not hold it.
    Engine::Field<ItemContinueUseOrBuyView> buyOrUseItemRoot{this, "buyOrUseItemRoot", Engine::Unset::StaysEmpty};
    Engine::Field<Engine::SceneObject> buyOrUsePlaceRoot{this, "buyOrUsePlaceRoot", Engine::Unset::StaysEmpty};
    Engine::Field<ItemContinueUseOrBuyView> buyOrUseItemTemplate{this, "buyOrUseItemTemplate",
                                                                 Engine::Unset::StaysEmpty};
    BoolInvokeEvent guildHelpSceneObject{this, "guildHelpSceneObject"};  ///< the alliance can help with this job
    StringInvokeEvent guildHelpContent{this, "guildHelpContent"};        ///< "2/5"
    Engine::Event<> onHelpFull{this, "onHelpFull"};
    Engine::Event<> onHelpNotFull{this, "onHelpNotFull"};

    std::shared_ptr<const SpeedUpItemUiInitData> _initData;  ///< there is one whenever there is a job
    std::shared_ptr<ScheduleInfoBind> _scheduleBind;
    std::optional<std::int64_t> _lastRemainingTimeCached;
};
