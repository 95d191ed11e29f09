// What the chosen count will do.

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "captains/Captain.h"
#include "core/text/ORVUtility.h"
#include "core/types/Saturate.h"
#include "core/types/ToInteger.h"
#include "defences/wall/CityWallSystem.h"
#include "engine/script/Hotfix.h"
#include "items/ExpUpToTop.h"
#include "jobs/schedules/ScheduleInfoBind.h"
#include "player/system/PlayerSystem.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/StorageItemBind.h"
#include "tables/growth/PlayerLevelSettings.h"
#include "tables/items/StoreSettings.h"
#include "tables/ships/CaptainRankSettings.h"
#include "views/items/ItemContinueUseOrBuyView.h"

namespace {

std::string Grouped(std::int64_t amount) {
    return ORVUtility::ConvertIntToStringWithCommas(amount);
}

// Both sides are grouped, so 1500 of 20000 reads 1,500/20,000.
std::string OutOf(std::int64_t amount, std::int64_t whole) {
    return Core::Format("{0}/{1}", Grouped(amount), Grouped(whole));
}

}  // namespace

// Speed-ups are handled apart because the time left on a job changes even while the count stays
// the same. Their title is therefore renewed on every call, and the other types are worked out
// again only when _cachedBoolHadChanged is set. The flag is read here but not cleared.
void ItemContinueUseOrBuyView::RefreshUseContent() {
    HOTFIX(RefreshUseContent);
    using enum EItemType;
    const EItemType type = ItemType();
    // This is a range test, so it depends on the order of EItemType: a type placed between these
    // two values is treated as a speed-up as well.
    if (type >= eSPEED_UP && type <= eSPEED_UP_AMMO_PRODUCTION) {
        // The amount has to be renewed first, since RefreshTimeTitle subtracts _cachedCurrentValue
        // from the time left.
        if (_cachedBoolHadChanged) CheckTimeItemUse();
        return RefreshTimeTitle();
    }
    if (!_cachedBoolHadChanged) return;
    switch (type) {
        case eFOOD_CARD:
        case eMETAL_CARD:
        case eOIL_CARD:
        case eURANIUM_CARD:
        case eANTIMATTER_CARD:
        case eAMMO_CARD:
        case eSTAMINA_CARD:
        case eENERGY_CARD:
        case eEXPAND_BOOK_MARK:
            return CheckResourceCardItemUse();
        case eEXP:
        case eEXP_CARD:
            return CheckPlayerEXPCardUse();
        case eVIP_POINT:
        case eVIP_POINT_CARD:
            return CheckPlayerVIPEXPCardUse();
        case eCAPTAIN_EXP_CARTD:
        case eCAPTAIN_EXP:
            return CheckCaptainEXPCardUse();
        case eGIFT:
        case eCHEST:
            // For gifts and chests nothing is sent, so the preview and the line under the slider
            // keep what they had.
            return;
        default:
            _cachedCurrentValue = Total();
            SetBottonValue(Grouped(_cachedCurrentValue));
    }
}

void ItemContinueUseOrBuyView::CheckResourceCardItemUse() {
    HOTFIX(CheckResourceCardItemUse);
    _cachedCurrentValue = Total();
    const Level level = LevelToFill();
    // What the player would hold afterwards: with 300 in stock and a chosen count worth 500 the
    // sum is 800. It is not limited here; the two preview methods decide how an excess is shown.
    const std::int64_t sum = level.value + _cachedCurrentValue;
    const Preview preview = _targetValue ? PreviewAgainstTarget(level, sum) : PreviewAgainstCap(level, sum);
    SetSubTitle(preview.prefix, preview.value, "");
    SetBottonValue(Grouped(_cachedCurrentValue));
    SetWarning(preview.warning);
}

ItemContinueUseOrBuyView::Preview ItemContinueUseOrBuyView::PreviewAgainstTarget(const Level& level,
                                                                                 std::int64_t sum) const {
    const std::int64_t target = *_targetValue;
    if (sum <= target) {
        if (!_titleNeedHint) return {"", OutOf(sum, target), ""};
        // The text is split so that the colour covers only the sum. With 800 of 1000 the prefix is
        // a red 800 and the value is /1,000; without the hint the value alone is 800/1,000.
        return {Core::Format(RED_TEXT, Grouped(sum)), "/" + Grouped(target), ""};
    }
    // Of these two nothing beyond the target is kept.
    if (ItemType() == EItemType::eANTIMATTER_CARD || ItemType() == EItemType::eENERGY_CARD)
        return {"", OutOf(target, target), OVER_NEEDED_POSTFIX};
    // From here on the sum is beyond the target. With a target of 1000 and a cap of 5000, a sum of
    // 1200 reads 1,200/1,000 and warns that it is more than needed.
    if (sum <= level.cap) return {"", OutOf(sum, target), OVER_NEEDED_POSTFIX};
    // Beyond the cap as well, the stronger warning takes over. In the same example a sum of 6000
    // reads 5,000/1,000 if the level shows its cap, and 6,000/1,000 if not.
    return {"", OutOf(level.showsCap ? level.cap : sum, target), OVER_MAX_VALUE_POSTFIX};
}

ItemContinueUseOrBuyView::Preview ItemContinueUseOrBuyView::PreviewAgainstCap(const Level& level,
                                                                              std::int64_t sum) const {
    if (ItemType() == EItemType::eEXPAND_BOOK_MARK) return {"", OutOf(sum, level.cap), ""};
    // Ammunition is measured against the maximum of the city wall and not against level.cap. Like
    // the bookmarks above, it returns without a warning however large the sum is.
    if (ItemType() == EItemType::eAMMO_CARD)
        return {"", OutOf(sum, NeedSubsystem<CityWallSystem>().Ammo().maxCount), ""};
    if (sum <= level.cap) return {"", Grouped(sum), ""};
    // With a cap of 5000 and a sum of 5600 this shows 5,000 or 5,600, depending on showsCap, and
    // warns in both cases.
    return {"", Grouped(level.showsCap ? level.cap : sum), OVER_MAX_VALUE_POSTFIX};
}

std::string ItemContinueUseOrBuyView::LevelText(int level, std::int64_t exp, int requirement) {
    HOTFIX_STATIC(ItemContinueUseOrBuyView, LevelText, level, exp, requirement);
    // A requirement of 0 stands for no further level and counts as full, which also avoids the
    // division. Otherwise the fraction is cut off: 150 of 400 is 37.5 and shows as 37.
    const int percent = requirement == 0 ? 100 : Core::Truncate(float(exp) / float(requirement) * 100);
    return LocalizationManager::GetTextValue(INCREASE_CAPTAIN_DETIAL_EXP,
                                             {std::to_string(level), std::to_string(percent)});
}

void ItemContinueUseOrBuyView::CheckPlayerEXPCardUse() {
    HOTFIX(CheckPlayerEXPCardUse);
    const PlayerSystem& player = NeedSubsystem<PlayerSystem>();
    const int level = player.Level().Value();
    // At the top level there is no next row. The null then becomes a requirement of 0 below, which
    // LevelText shows as 100 percent.
    const auto* const next = TableManager::PlayerLevelSettings::Get(level + 1);
    const PlayerSystem::Progress after = player.CalculateExp(Core::Saturate(Total()));
    ShowLevelGain(INCREASE_PLAYER_EXP, LevelText(level, player.Exp().Value(), next ? next->Exp : 0),
                  LevelText(after.level, after.curExp, after.maxExp));
}

void ItemContinueUseOrBuyView::CheckPlayerVIPEXPCardUse() {
    HOTFIX(CheckPlayerVIPEXPCardUse);
    const PlayerSystem& player = NeedSubsystem<PlayerSystem>();
    const int vip = player.Vip().Value();
    const PlayerSystem::Progress after = player.CalculateVIPExp(Core::Saturate(Total()));
    ShowLevelGain(INCREASE_PLAYER_VIP, LevelText(vip, player.VipExp().Value(), ExpOfNextVip(vip)),
                  LevelText(after.level, after.curExp, after.maxExp));
}

// Shared by the player and VIP previews, which differ only in the label and in how they compute
// the two levels. It leaves _cachedCurrentValue alone, so that field does not hold the experience
// shown.
void ItemContinueUseOrBuyView::ShowLevelGain(const char* label, const std::string& before, const std::string& after) {
    SetSubTitle(label,
                Core::Format("<color=#97CEE5FF>{0}</color><color=#85F481FF> {1} {2}</color>", before,
                             LocalizationManager::GetTextValue(ARROW), after),
                "");
    SetBottonValue(Grouped(Total()));
}

void ItemContinueUseOrBuyView::CheckCaptainEXPCardUse() {
    HOTFIX(CheckCaptainEXPCardUse);
    // Without a captain there is nothing to compare, and both the preview and the warning stay as
    // they were.
    if (!_captain) return;
    ::Captain::Progress after = _captain->CalculateExp(Core::Saturate(Total()));
    // A result above the highest permitted level is replaced by that level, just short of full.
    // The extra 1 makes the requirement larger than the experience and keeps it from being 0: 999
    // out of 1000 shows as 99 percent.
    if (after.level > _maxCaptainLevel) after = {_maxCaptainLevel, _maxCaptainCanGetExp, _maxCaptainCanGetExp + 1};
    // Counted from the full total and not from the limited result. A captain with 700 who gets 500
    // under a limit of 1000 loses 200; landing exactly on the limit loses nothing and gives no
    // warning.
    const std::int64_t lost = _captain->Exp + Total() - _maxCaptainCanGetExp;
    SetWarning(lost > 0 ? LocalizationManager::GetTextValue("{UI_CaptainEXP_Lost}",
                                                            {Grouped(lost), std::to_string(_maxCaptainLevel)})
                        : "");

    const auto change = [](const std::string& from, const std::string& to) {
        return Core::Format("<color=#F47C7CFF>{0}</color><color=#97CEE5FF> {1} </color><color=#85F481FF>{2}</color>",
                            from, ARROW, to);
    };
    const auto ships = [this](int level) {
        // The rank is the captain's present one on both sides of the arrow, so a difference in
        // fleet size comes from the level alone.
        const int fleetSize = ::Captain::GetMaxFleetSize(level, _captain->Rank);
        return LocalizationManager::GetTextValue(CAPTAIN_PLUS_KEY, {std::to_string(fleetSize)});
    };
    SetSubTitle("",
                change(LevelText(_captain->Level, _captain->CurExp(), _captain->MaxExp()),
                       LevelText(after.level, after.curExp, after.maxExp)),
                change(CAPTAIN_HOLD_SHIP_COUNT + (" " + ships(_captain->Level)), ships(after.level)));
}

void ItemContinueUseOrBuyView::CheckTimeItemUse() {
    HOTFIX(CheckTimeItemUse);
    // For speed-ups the total is in seconds. It is kept because RefreshTimeTitle needs it again on
    // calls where the count has not changed.
    _cachedCurrentValue = Total();
    SetBottonValue(ORVUtility::SecondsToFullRemainingString(_cachedCurrentValue));
}

void ItemContinueUseOrBuyView::RefreshTimeTitle() {
    HOTFIX(RefreshTimeTitle);
    if (!_schedule) return;
    // With 300 seconds left, a count worth 200 and 60 free seconds, rest is 100 and untilFree is
    // 40, so the title names 40 seconds until the free speed-up. A count worth 250 leaves 50,
    // which is already within the free time.
    const std::int64_t rest = _schedule->RemainingTime() - _cachedCurrentValue, untilFree = rest - _vipFreeTime;
    // This test has to come first: once nothing is left, untilFree is below 1 too, and the title
    // would offer a free speed-up for a finished job.
    if (rest <= 0)
        SetSubTitle("", TIME_ITEM_OVER_TIME, "");
    else if (!_schedule->CanUseVipFreeTime())
        SetSubTitle("", TIME_ITEM_NEED_TIME, ORVUtility::SecondsToFullRemainingString(rest));
    else if (untilFree < 1)
        SetSubTitle("", TIME_ITEM_CAN_USE_FREE_SPEED_UP, "");
    else
        SetSubTitle(ORVUtility::SecondsToFullRemainingString(untilFree), TIME_ITEM_AFTER_CAN_USE_FREE_SPEED_UP, "");
    // Set on each call, since the running job can bring the warning up without any move of the
    // slider.
    SetWarning(rest <= 0 ? OVER_NEEDED_POSTFIX : "");
}

void ItemContinueUseOrBuyView::RefreshBuyContent() {
    HOTFIX(RefreshBuyContent);
    // Needs both _data and its StoreData to be set; neither is tested here.
    const TableManager::StoreSetting& goods = *_data->StoreData;
    const PlayerSystem& player = NeedSubsystem<PlayerSystem>();
    const auto currency = EItemType(goods.CurrencyType);
    const std::int64_t stock = currency == EItemType::eGUILD_COIN ? player.GuildCoin().Value()
                               : currency == EItemType::eGOLD     ? player.Gold().Value()
                                                                  : -1;
    // The exchange stores the new stock even when the method then returns. It must stay left of
    // the &&, or a changed count would skip it and leave the old stock cached. A stock that goes
    // from 500 to 450 refreshes the text although the count is the same.
    if (std::exchange(_cachedTargetValue, stock) == stock && !_cachedBoolHadChanged) return;
    // The count is widened before the multiplication: 100,000 pieces at 50,000 make 5,000,000,000,
    // which a 32-bit int cannot hold.
    _cachedCurrentValue = std::int64_t(_prefSliderValue) * goods.Price;
    // A stock of -1 means the currency is neither guild coins nor gold, so the cost is shown
    // without a second number.
    SetSubTitleValue(stock < 0 ? Grouped(_cachedCurrentValue) : OutOf(_cachedCurrentValue, stock));
    SetBottonValue(Grouped(_cachedCurrentValue));
}

void ItemContinueUseOrBuyView::SetSubTitle(const std::string& prefix, const std::string& value,
                                           const std::string& postfix) {
    HOTFIX(SetSubTitle, prefix, value, postfix);
    // All three parts are sent each time, empty ones included, so no piece of an earlier preview
    // stays beside the new one.
    SetSubTitlePrefixValue(prefix);
    SetSubTitleValue(value);
    SetSubTitlePostValue(postfix);
}

void ItemContinueUseOrBuyView::SetWarning(const std::string& warning) {
    HOTFIX(SetWarning, warning);
    SetBottonPostValue(warning);
    // The state is derived from the text, so the two cannot disagree.
    SwitchBottonState(warning.empty() ? 0 : 1);
}
