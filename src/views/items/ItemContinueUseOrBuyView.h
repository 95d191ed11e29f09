#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>

#include "events/component/BaseComponent.h"
#include "items/ItemWidgetTypes.h"
#include "ui/binding/InvokeEvents.h"
#include "ui/images/PictureEvents.h"

class Captain;
class InputSlider;
class ItemSettingView;
class SceneObjectSwitch;
class ScheduleInfoBind;
class StorageItemBind;
namespace TableManager {
class StoreSetting;
}

/// A dialog inside a window, in which the player chooses how many of an item to use or to buy, and sees what that will
/// do. It sends nothing itself. The owner sets a callback and then calls one form of InitView:
///
///     dialog->onContinueUseClick = {this, &StorageUI::OnContinueUse};
///     dialog->InitView(entry, false);
///
/// Hiding drops the callbacks. The kit's part is `AmountDialog`.
class ItemContinueUseOrBuyView : public BaseComponent {
public:
    enum class EViewTitleType { None = 0, Need = 1, Normal = 2, Captain = 3 };
    enum class EViewType { None = 0, Use = 1, Buy = 2 };
    using Entry = std::shared_ptr<StorageItemBind>;

    // With both set it shows the purchase, and calls that one first.
    Engine::Callback<void(int itemId, int count)> onContinueUseClick;
    Engine::Callback<void(const TableManager::StoreSetting& goods, int count)> onContinueBuyClick;

    /// A hidden copy of this one, for a window that holds it as a template. Without a parent it lies beside it.
    ItemContinueUseOrBuyView& CopyInto(Engine::SceneObject* parent) const;

    /// For chests, gifts and ordinary items.
    void InitView(const Entry& input, bool forceUse);
    void InitViewWithPlayerEXPCard(const Entry& input);
    void InitView(const Entry& input, const std::shared_ptr<::Captain>& captain);
    /// For speed-ups on a job that runs.
    void InitView(const Entry& input, const std::shared_ptr<const ScheduleInfoBind>& schedule);
    /// For items that fill something up. `needHint` marks a sum that stays below the target.
    void InitView(const Entry& input, std::optional<std::int64_t> targetValue, bool needHint);
    void InitView(const Entry& input, int maxValue);

    /// After the player's values have changed. It hides when there is nothing to use any more.
    void RefreshContent();
    void SetSliderMax();
    /// An EViewTitleType.
    void SwitchTitleView(int type);
    /// 1 warns.
    void SwitchBottonState(int state);
    void Show();
    void Hide();

    void OnSliderChange();
    void OnContinueClick();
    void OnFrame() override;

private:
    static constexpr auto NORMAL_ITEM_BOTTON_PREFIX = "{UI_Storage_ItemInfo_selectamount_2}";
    static constexpr auto TIME_ITEM_BOTTON_PREFIX = "{UI_Storage_ItemInfo_timereduced_1}";
    static constexpr auto OVER_NEEDED_POSTFIX = "{UI_Storage_ItemInfo_timereduced_2}";
    static constexpr auto OVER_MAX_VALUE_POSTFIX = "{UI_Storage_ItemInfo_timereduced_3}";
    static constexpr auto TIME_ITEM_NEED_TIME = "{UI_Storage_ItemInfo_remainingtime_1}";
    static constexpr auto TIME_ITEM_CAN_USE_FREE_SPEED_UP = "{UI_Storage_ItemInfo_remainingtime_2}";
    static constexpr auto TIME_ITEM_AFTER_CAN_USE_FREE_SPEED_UP = "{UI_Storage_ItemInfo_remainingtime_3}";
    static constexpr auto TIME_ITEM_OVER_TIME = "{UI_Storage_ItemInfo_remainingtime_4}";
    static constexpr auto INCREASE_CAPTAIN_EXP = "{UI_Storage_ItemInfo_ContinuousUse_1}";
    static constexpr auto INCREASE_CAPTAIN_DETIAL_EXP = "{UI_Storage_ItemInfo_ContinuousUse_2}";
    static constexpr auto INCREASE_PLAYER_EXP = "{UI_PlayerInfo_EXP}";
    static constexpr auto INCREASE_PLAYER_VIP = "{UI_Storage_ItemInfo_ContinuousUse_4}";
    static constexpr auto CAPTAIN_HOLD_SHIP_COUNT = "{UI_CommandCenter_Info_48}";
    static constexpr auto CAPTAIN_PLUS_KEY = "{UI_CommandCenter_Info_49}";
    static constexpr auto ARROW = "{Message_100100}";
    static constexpr auto BUY_KEY = "{UI_Storage_ItemInfo_buy_1}";
    static constexpr auto USE_KEY = "{UI_Storage_ItemInfo_use_1}";
    static constexpr auto RED_TEXT = "<color=#F47C7CFF>{0}</color>";
    static constexpr auto AMMO_TITLE_KEY = "{UI_Gate_10030}";
    static constexpr auto BOOK_MARK_TITLE_KEY = "{UI_Bookmark_10014}";
    static constexpr int Undecided = -1;
    static constexpr auto Optional = Engine::Unset::StaysEmpty;

    /// What an item fills up.
    struct Level {
        std::int64_t value, cap;
        bool showsCap;
    };
    /// The text and the state of the fill preview.
    struct Preview {
        std::string prefix, value, warning;
    };

    EItemType ItemType() const;
    int Owned() const;
    /// The effect of the chosen count.
    std::int64_t Total() const;
    Level LevelToFill() const;

    void ResetContent();
    void PreCheckUseInfo();
    void PreCheckBuyInfo();
    /// False when there is no icon for the type.
    bool ShowPreviewIcon(EItemType type);
    void LoadCaptainIcon(const std::string& path);
    /// Of a count of 1 or less there is nothing to choose.
    void LockIfNoChoice();
    void ShowMaxValue();
    /// Who has enough begins one short of the need, so that nothing is wasted unasked.
    int StartingCount(int need) const;

    // ItemContinueUseOrBuyViewDisplays.cpp
    void SetSliderValue(const std::string& text);
    void SetSliderValueFloat(float value);
    void SetMaxSliderValue(float value);
    void SwitchSliderEnable(int state);
    void SetTitleValue(const std::string& text);
    void SetTitleSprite(std::shared_ptr<Engine::Sprite> sprite);
    void SetSubTitleSprite(std::shared_ptr<Engine::Sprite> sprite);
    void SwitchSubTitleSpriteColor(int currency);
    void SetSubTitlePrefixValue(const std::string& text);
    void SetSubTitleValue(const std::string& text);
    void SetSubTitlePostValue(const std::string& text);
    void SetBottonPrefixValue(const std::string& text);
    void SetBottonValue(const std::string& text);
    void SetBottonPostValue(const std::string& text);
    void SwitchBottonView(int state);
    void SwitchDenominator(int state);
    void SwitchTitleSprite(int state);
    void SwitchSubTitleSprite(int state);

    // ItemContinueUseOrBuyViewPreviews.cpp
    void RefreshUseContent();
    void RefreshBuyContent();
    void CheckResourceCardItemUse();
    Preview PreviewAgainstTarget(const Level& level, std::int64_t sum) const;
    Preview PreviewAgainstCap(const Level& level, std::int64_t sum) const;
    void CheckPlayerEXPCardUse();
    void CheckPlayerVIPEXPCardUse();
    void ShowLevelGain(const char* label, const std::string& before, const std::string& after);
    void CheckCaptainEXPCardUse();
    void CheckTimeItemUse();
    void RefreshTimeTitle();
    void SetSubTitle(const std::string& prefix, const std::string& value, const std::string& postfix);
    /// An empty one ends the warning.
    void SetWarning(const std::string& warning);
    static std::string LevelText(int level, std::int64_t exp, int requirement);

    Engine::Field<ItemSettingView> usedTarget{this, "usedTarget", Optional};
    StringInvokeEvent amountDisplay{this, "amountDisplay"};  ///< the largest count
    Engine::Field<InputSlider> usedSlider{this, "usedSlider"};
    IntInvokeEvent sliderSwitch{this, "sliderSwitch"};  ///< 1 usable, 0 locked
    StringInvokeEvent displaySliderValueString{this, "displaySliderValueString"};
    FloatInvokeEvent displaySliderValueFloat{this, "displaySliderValueFloat"};
    FloatInvokeEvent displayMaxSliderValueFloat{this, "displayMaxSliderValueFloat"};
    Engine::Field<SceneObjectSwitch> denominatorSwitch{this, "denominatorSwitch", Optional};  ///< 0 for a purchase
    Engine::Field<SceneObjectSwitch> titleSpriteSwitch{this, "titleSpriteSwitch", Optional};
    Engine::Field<SceneObjectSwitch> subTitleSpriteSwitch{this, "subTitleSpriteSwitch", Optional};
    StringInvokeEvent displayTitle{this, "displayTitle"};
    SpriteInvokeEvent displayTitleSprite{this, "displayTitleSprite"};
    // The preview.
    SpriteInvokeEvent displaySubTitleSprite{this, "displaySubTitleSprite"};
    StringInvokeEvent displaySubTitlePrefixValue{this, "displaySubTitlePrefixValue"};
    StringInvokeEvent displaySubTitleValue{this, "displaySubTitleValue"};
    StringInvokeEvent displaySubTitlePostValue{this, "displaySubTitlePostValue"};
    IntInvokeEvent subTitleSpriteColorSwitch{this, "subTitleSpriteColorSwitch"};  ///< the currency, or -1
    // The line under the slider.
    StringInvokeEvent displayBottonPrefixValue{this, "displayBottonPrefixValue"};
    StringInvokeEvent displayBottonValue{this, "displayBottonValue"};
    StringInvokeEvent displayBottonPostValue{this, "displayBottonPostValue"};
    IntInvokeEvent switchBottonState{this, "switchBottonState"};
    StringInvokeEvent displayButtonText{this, "displayButtonText"};
    Engine::Event<> clearInvoke{this, "clearInvoke"};
    Engine::FieldList<ItemTypeIconInfo> iconInfos{this, "iconInfos"};
    IntInvokeEvent switchUpperTitle{this, "switchUpperTitle"};
    IntInvokeEvent switchBottonTitle{this, "switchBottonTitle"};  ///< 1 shows the line under the slider

    int _prefSliderValue = -1;
    std::int64_t _cachedCurrentValue = -1;  ///< what the count adds, saves or costs
    std::int64_t _cachedTargetValue = -1;   ///< what the player has of the currency
    bool _cachedBoolHadChanged = true;
    EViewType _type = EViewType::None;
    Entry _data;
    std::optional<std::int64_t> _targetValue;
    int _maxValue = Undecided;
    int _sideEffectValue = 1;  ///< of one item
    std::shared_ptr<const ScheduleInfoBind> _schedule;
    int _vipFreeTime = 60;
    std::int64_t _lastRemainingTimeCached = -1;
    std::shared_ptr<::Captain> _captain;
    int _maxCaptainLevel = 0, _maxCaptainCanGetExp = 0;
    bool _titleNeedHint = true;
    int id = 0;
};
