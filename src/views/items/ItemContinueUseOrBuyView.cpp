/*
 * Drives a dialog in which the player picks with a slider how many of an item to use or buy. The
 * owner sets the callbacks first, as the plain InitView tells from them and from the entry's store
 * data which of the two it is. The other overloads set a title and their own limit or goal, go
 * through the plain one and may then correct the maximum and the slider. OnSliderChange takes up
 * the count, and OnContinueClick hands it to the callbacks. Hide clears callbacks and state, so
 * they must be set again before the next opening.
 */
#include "views/items/ItemContinueUseOrBuyView.h"

#include <algorithm>
#include <limits>

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "captains/Captain.h"
#include "captains/CurrentRecord.h"
#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "core/types/Saturate.h"
#include "defences/wall/CityWallSystem.h"
#include "engine/script/Hotfix.h"
#include "items/ExpUpToTop.h"
#include "items/ItemSystem.h"
#include "items/MaterialCheck.h"
#include "items/ResourceCards.h"
#include "jobs/schedules/ScheduleInfoBind.h"
#include "player/system/PlayerSystem.h"
#include "resources/loading/LoadManager.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/StorageItemBind.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/StoreSettings.h"
#include "tables/ships/CaptainRankSettings.h"
#include "tables/ships/CaptainSettings.h"
#include "ui/hints/HintManager.h"
#include "ui/input/InputSlider.h"
#include "views/items/ItemActions.h"
#include "views/items/ItemSettingView.h"

ENGINE_COMPONENT(ItemContinueUseOrBuyView);

namespace {

/// Rounds up.
int UnitsToCover(std::int64_t amount, int each) {
    // 250 at 100 each gives 2 + 1 = 3, and 200 gives 2. A negative amount gives 0 or less, so
    // callers must still raise the result to a usable count. The divisor must not be 0; UnitEffect
    // sees to that.
    return Core::Saturate(amount / each + (amount % each > 0 ? 1 : 0));
}

}  // namespace

ItemContinueUseOrBuyView& ItemContinueUseOrBuyView::CopyInto(Engine::SceneObject* parent) const {
    auto& copy = *GetObject().Clone(parent ? parent : GetObject().Parent()).Get<ItemContinueUseOrBuyView>();
    // Hide also resets the copy, so it starts without the entry and callbacks of the original. Set
    // its callbacks after this call.
    copy.Hide();
    return copy;
}

void ItemContinueUseOrBuyView::InitView(const Entry& input, bool forceUse) {
    HOTFIX(InitView, input, forceUse);
    Show();
    if (!input) return;
    _data = input;
    const TableManager::ItemSetting& item = *_data->SelfData->BaseData;
    id = item.ItemID;
    // Set before PreCheckUseInfo, which divides by it.
    _sideEffectValue = ItemActions::UnitEffect(item);
    PreCheckUseInfo();
    // Buying is checked second and wins: with both callbacks and store data present, _type ends as
    // Buy.
    PreCheckBuyInfo();
    // Only use is capped here by what the player owns. An undecided maximum falls back to the
    // owned count in both cases.
    if (_maxValue == Undecided || (_type == EViewType::Use && _maxValue > Owned())) _maxValue = Owned();
    if (usedTarget) {
        usedTarget->InitView(&item, false);
        if (_data->StoreCount > 1) usedTarget->SetName(Core::Format("{0} x {1}", item.FullName(), _data->StoreCount));
    }
    ShowMaxValue();
    OnSliderChange();

    const EItemType type = ItemType();
    const bool isChest = type == EItemType::eGIFT || type == EItemType::eCHEST;
    SetBottonPrefixValue(isChest ? "" : _schedule ? TIME_ITEM_BOTTON_PREFIX : NORMAL_ITEM_BOTTON_PREFIX);
    if (type == EItemType::eEXPAND_BOOK_MARK) SetTitleValue(BOOK_MARK_TITLE_KEY);
    if (type == EItemType::eAMMO_CARD) SetTitleValue(AMMO_TITLE_KEY);
}

void ItemContinueUseOrBuyView::InitViewWithPlayerEXPCard(const Entry& input) {
    HOTFIX(InitViewWithPlayerEXPCard, input);
    SwitchTitleView(int(EViewTitleType::Normal));
    InitView(input, false);
    SetSliderMax();
    SwitchBottonView(0);
}

void ItemContinueUseOrBuyView::InitView(const Entry& input, const std::shared_ptr<::Captain>& captain) {
    HOTFIX(InitView, input, captain);
    SwitchTitleView(int(EViewTitleType::Captain));
    // Kept before the icon is requested and before the plain InitView: the request compares
    // against it, and PreCheckUseInfo takes the limit from it. The pointer must not be null.
    _captain = captain;
    if (const auto* const setting = TableManager::CaptainSettings::Get(captain->ID)) {
        LoadCaptainIcon(setting->IconResource3Path());
        SetTitleValue(LocalizationManager::GetTextValue(INCREASE_CAPTAIN_EXP, {setting->Name}));
    }
    InitView(input, false);
    SetSliderMax();
    SwitchBottonView(0);
}

void ItemContinueUseOrBuyView::LoadCaptainIcon(const std::string& path) {
    HOTFIX(LoadCaptainIcon, path);
    using Request = Utility::Resource::AssetRequestBase<Engine::Sprite>;
    // The request remembers its captain, because the asset may arrive after Hide or after
    // RefreshContent has taken up another record.
    const auto show = [this, path, captain = _captain](Request& request) {
        if (captain != _captain) return;  // the dialog was closed meanwhile
        if (!request.LoadedAsset()) {
            HintManager::PushHintMessage(path);
            return Debug::LogError("Error Path : " + path, LogTag::Designer);
        }
        SwitchTitleSprite(1);
        SetTitleSprite(request.LoadedAsset());
    };
    LoadManager::Instance()->LoadResourceWithCallback<Engine::Sprite>(path, Request::FinishEventHandler(this, show));
}

void ItemContinueUseOrBuyView::InitView(const Entry& input, const std::shared_ptr<const ScheduleInfoBind>& schedule) {
    HOTFIX(InitView, input, schedule);
    SwitchTitleView(int(EViewTitleType::Normal));
    // Set first, as the plain InitView picks the button prefix by it.
    _schedule = schedule;
    _vipFreeTime = NeedSubsystem<PlayerSystem>().FreeSpeedUpTime().Value();
    InitView(input, false);
    if (!input || !schedule) return;
    const int free = schedule->CanUseVipFreeTime() ? _vipFreeTime : 0;
    // With 3600 left, 300 free and 600 per item, 3300 needs 6. A player with 10 gets a maximum of
    // 6 and starts at 5; one with 4 gets 4 and starts at 4.
    const int need = UnitsToCover(schedule->RemainingTime() - free, _sideEffectValue);
    _maxValue = std::min(Owned(), need);
    // The lock may raise the maximum to 1, so it comes before ShowMaxValue, which in turn sets the
    // slider's range before its value.
    LockIfNoChoice();
    ShowMaxValue();
    SetSliderValueFloat(float(StartingCount(need)));
    OnSliderChange();
}

void ItemContinueUseOrBuyView::InitView(const Entry& input, std::optional<std::int64_t> targetValue, bool needHint) {
    HOTFIX(InitView, input, targetValue, needHint);
    SwitchTitleView(int(targetValue ? EViewTitleType::Need : EViewTitleType::None));
    _targetValue = targetValue;
    _titleNeedHint = needHint;
    InitView(input, false);
    if (input && targetValue) {
        const Level level = LevelToFill();
        // Resource cards may go beyond the need up to the cap, other kinds only to the goal. With
        // 300 in stock, a goal of 1000, a cap of 5000, 200 per card and 10 cards owned, the need
        // is 4. A resource gets a maximum of 10, since 24 would fit, and starts at 4; another kind
        // gets 4 and starts at 3.
        const int need = UnitsToCover(*targetValue - level.value, _sideEffectValue);
        const bool isResource = ResourceCards::Contains(ItemType());
        _maxValue = std::min(Owned(), isResource ? UnitsToCover(level.cap - level.value, _sideEffectValue) : need);
        LockIfNoChoice();
        ShowMaxValue();
        SetSliderValueFloat(float(isResource ? std::max(need, 1) : StartingCount(need)));
        OnSliderChange();
    }
    SetBottonPrefixValue(NORMAL_ITEM_BOTTON_PREFIX);
}

void ItemContinueUseOrBuyView::InitView(const Entry& input, int maxValue) {
    HOTFIX(InitView, input, maxValue);
    SwitchTitleView(int(EViewTitleType::Need));
    // A maximum given beforehand keeps the plain InitView from filling in the owned count, though
    // for use it is still cut to that.
    _maxValue = maxValue;
    InitView(input, false);
    LockIfNoChoice();
    SetBottonPrefixValue(NORMAL_ITEM_BOTTON_PREFIX);
}

void ItemContinueUseOrBuyView::PreCheckUseInfo() {
    HOTFIX(PreCheckUseInfo);
    if (!onContinueUseClick) return;
    _type = EViewType::Use;
    displayButtonText.Raise(USE_KEY);
    const PlayerSystem& player = NeedSubsystem<PlayerSystem>();
    const auto& most = TableManager::ParameterSettings::SingleSetting();
    const auto limitTo = [this](int count) { _maxValue = std::min(count, Owned()); };
    switch (ItemType()) {
        using enum EItemType;
        case eEXP:
        case eEXP_CARD:
            limitTo(UnitsToCover(ExpUpToTopLevel(player.Level().Value()) - player.Exp().Value(), _sideEffectValue));
            break;
        case eVIP_POINT:
        case eVIP_POINT_CARD:
            limitTo(UnitsToCover(ExpUpToTopVip(player.Vip().Value()) - player.VipExp().Value(), _sideEffectValue));
            break;
        case eCAPTAIN_EXP:
        case eCAPTAIN_EXP_CARTD: {
            if (!_captain) break;
            _maxCaptainLevel = _captain->LevelLimit();
            const auto* const lastLevel = TableManager::CaptainLevelSettings::Get(_maxCaptainLevel);
            _maxCaptainCanGetExp = lastLevel ? lastLevel->Exp - 1 : 0;
            // The + 1 makes up for the point taken off the threshold above. With a threshold of
            // 1000, nothing gained yet and 150 per card, 999 / 150 + 1 = 7 cards, which give 1050.
            limitTo((_maxCaptainCanGetExp - _captain->Exp) / _sideEffectValue + 1);
            break;
        }
        case eFOOD_CARD:
        case eMETAL_CARD:
        case eOIL_CARD:
        case eURANIUM_CARD:
        case eENERGY_CARD:
            // A maximum chosen by the caller stands. Otherwise the count is rounded down: room for
            // 350 at 100 per card gives 3, and a full store still gives 1. When all owned cards
            // fit, the maximum stays undecided and the plain InitView fills in the owned count.
            if (_maxValue == Undecided && _data->SelfData->BaseData->ItemEffectSetting()) {
                const std::int64_t fitting = (most.SystemMaxResource - LevelToFill().value) / _sideEffectValue;
                if (fitting < Owned()) _maxValue = int(std::max<std::int64_t>(fitting, 1));
            }
            break;
        case eEXPAND_BOOK_MARK:
            limitTo(UnitsToCover(most.MaxBookMarkCount - player.BookmarkMax(), _sideEffectValue));
            break;
        case eGIFT:
        case eCHEST:
            limitTo(most.MaxUseChestCount);
            break;
        default:
            break;
    }
    ShowPreviewIcon(ItemType());
}

void ItemContinueUseOrBuyView::PreCheckBuyInfo() {
    HOTFIX(PreCheckBuyInfo);
    if (!onContinueBuyClick || !_data->StoreData) return;
    _type = EViewType::Buy;
    displayButtonText.Raise(BUY_KEY);
    const int currency = _data->StoreData->CurrencyType;
    if (ShowPreviewIcon(EItemType(currency))) SwitchSubTitleSpriteColor(currency);
    SwitchDenominator(0);
}

bool ItemContinueUseOrBuyView::ShowPreviewIcon(EItemType type) {
    HOTFIX(ShowPreviewIcon, type);
    const auto icon = IconOfType(iconInfos, type);
    if (!icon) return false;
    SetSubTitleSprite(icon);
    SwitchSubTitleSprite(1);
    return true;
}

void ItemContinueUseOrBuyView::LockIfNoChoice() {
    HOTFIX(LockIfNoChoice);
    // A maximum of 0 or less also becomes 1. With the minimum at 0 the slider spans 0 to 1 instead
    // of the single point 1.
    if (_maxValue > 1) return;
    _maxValue = 1;
    usedSlider->minValue(0);
    SwitchSliderEnable(0);
}

void ItemContinueUseOrBuyView::ShowMaxValue() {
    HOTFIX(ShowMaxValue);
    amountDisplay.Raise(ORVUtility::ConvertIntToStringWithCommas(_maxValue));
    // The count never falls to 0.
    SetMaxSliderValue(float(std::max(_maxValue, 1)));
}

int ItemContinueUseOrBuyView::StartingCount(int need) const {
    HOTFIX(StartingCount, need);
    // Takes the maximum when even one more item would fall short of the need, otherwise one below
    // it, but at least 1. Owning 5, a need of 7 starts at 5 and a need of 6 at 4.
    return Owned() + 1 < need ? _maxValue : std::max(_maxValue - 1, 1);
}

EItemType ItemContinueUseOrBuyView::ItemType() const {
    return EItemType(_data->SelfData->BaseData->Type);
}

int ItemContinueUseOrBuyView::Owned() const {
    return _data->SelfData->Amount;
}

std::int64_t ItemContinueUseOrBuyView::Total() const {
    // Widened before the product: 50000 items of 100000 give 5000000000, too much for an int.
    return std::int64_t(_prefSliderValue) * _sideEffectValue;
}

ItemContinueUseOrBuyView::Level ItemContinueUseOrBuyView::LevelToFill() const {
    const PlayerSystem& player = NeedSubsystem<PlayerSystem>();
    const auto& most = TableManager::ParameterSettings::SingleSetting();
    if (ResourceCards::Contains(ItemType()))
        return {*MaterialCheck::ResourceOf(player, ResourceCards::ResourceOf(ItemType())), most.SystemMaxResource,
                true};
    switch (ItemType()) {
        using enum EItemType;
        case eANTIMATTER_CARD:
            return {player.AntiMatter().Value(), player.MaxAntiMatter().Value(), true};
        case eAMMO_CARD:
            return {NeedSubsystem<CityWallSystem>().Ammo().Count(), most.SystemMaxGateAmmoLoadCount, true};
        case eEXPAND_BOOK_MARK:
            return {player.BookmarkMax(), most.MaxBookMarkCount, true};
        case eSTAMINA_CARD:
            return {player.Stamina().Value(), player.StaminaMax().Value(), false};
        case eENERGY_CARD:
            return {player.Energy().Value(), player.MaxEnergy().Value(), false};
        default:
            // Other kinds count from 0 without a cap, so the need covers the whole target.
            return {0, std::numeric_limits<std::int64_t>::max(), false};
    }
}

void ItemContinueUseOrBuyView::RefreshContent() {
    HOTFIX(RefreshContent);
    if (!GetObject().IsActiveSelf() || !NeedSubsystem<ItemSystem>().IsReady()) return;
    _captain = CurrentRecordOf(_captain);
    // _type becomes Use only after _data is set, so Owned has an entry to read here.
    if (_type == EViewType::Use && (Owned() == 0 || (_captain && _captain->IsMaxExp()))) return Hide();
    _cachedBoolHadChanged = true;
    InitView(Entry(_data), false);
}

void ItemContinueUseOrBuyView::SetSliderMax() {
    HOTFIX(SetSliderMax);
    SetSliderValueFloat(float(_maxValue));
    OnSliderChange();
}

void ItemContinueUseOrBuyView::SwitchTitleView(int type) {
    HOTFIX(SwitchTitleView, type);
    switchUpperTitle.Raise(type);
}

void ItemContinueUseOrBuyView::SwitchBottonState(int state) {
    HOTFIX(SwitchBottonState, state);
    switchBottonState.Raise(state);
}

void ItemContinueUseOrBuyView::Show() {
    HOTFIX(Show);
    GetObject().SetActive(true);
}

void ItemContinueUseOrBuyView::Hide() {
    HOTFIX(Hide);
    ResetContent();
    GetObject().SetActive(false);
}

void ItemContinueUseOrBuyView::ResetContent() {
    HOTFIX(ResetContent);
    onContinueUseClick = nullptr;
    onContinueBuyClick = nullptr;
    _data = nullptr;
    _targetValue.reset();
    _schedule = nullptr;
    _captain = nullptr;
    // Goes to None before the slider is touched below, so that OnSliderChange refreshes nothing
    // while _data is null.
    _type = EViewType::None;
    _maxValue = Undecided;
    _sideEffectValue = 1;
    _titleNeedHint = true;

    clearInvoke.Raise();
    SwitchTitleSprite(0);
    SwitchSubTitleSpriteColor(-1);
    SwitchSubTitleSprite(0);
    SwitchDenominator(1);
    SwitchBottonView(1);
    SetSubTitlePrefixValue("");
    SetSubTitlePostValue("");
    SwitchSliderEnable(1);
    usedSlider->minValue(1);
    usedSlider->value(1);
    SetSliderValueFloat(1);

    // After the slider, which tells of its change.
    _prefSliderValue = -1;
    _cachedCurrentValue = _cachedTargetValue = _lastRemainingTimeCached = -1;
    _cachedBoolHadChanged = true;
}

void ItemContinueUseOrBuyView::OnSliderChange() {
    HOTFIX(OnSliderChange);
    // Writes the number only when it has moved. ResetContent leaves -1 as the remembered count, so
    // the first one gets through.
    if (const int count = usedSlider->value(); count != _prefSliderValue) {
        _prefSliderValue = count;
        SetSliderValue(std::to_string(count));
        _cachedBoolHadChanged = true;
    }
    if (_type == EViewType::Use) RefreshUseContent();
    if (_type == EViewType::Buy) RefreshBuyContent();
    _cachedBoolHadChanged = false;
}

void ItemContinueUseOrBuyView::OnContinueClick() {
    HOTFIX(OnContinueClick);
    // The first callback may hide the dialog, which drops all of these.
    const auto buy = onContinueBuyClick;
    const auto use = onContinueUseClick;
    const Entry data = _data;
    // Read before the callbacks as well, since Hide sets the slider back to 1.
    const int count = usedSlider->value();
    if (data && data->StoreData) buy(*data->StoreData, count);
    if (data) use(id, count);
    Hide();
}

void ItemContinueUseOrBuyView::OnFrame() {
    HOTFIX(OnFrame);
    if (!_schedule) return;
    const std::int64_t remaining = _schedule->RemainingTime();
    // The exchange stores the new time and answers the old one, so readings of 10, 10 and 9 after
    // a reset refresh twice. At 0 or below the title is left alone.
    if (std::exchange(_lastRemainingTimeCached, remaining) != remaining && remaining > 0) RefreshTimeTitle();
}
