/*
 * Shows one alliance research in detail and lets the player donate resources or gold to it or give
 * it priority. Refresh stores the research in _techInfo and redraws everything; events from
 * GuildTechSystem later redraw just the parts they touch. Costs and rewards depend on the current
 * level and on the all-in toggle, which multiplies them by the donations left. A donation passes
 * several checks in order, any of which may end in a hint or another window, before the request
 * goes out. Resources and gold have separate counters and countdowns but share one limit.
 */
#include "alliance/screens/research/GuildTechDetail.h"

#include <algorithm>
#include <array>
#include <limits>
#include <stdexcept>

#include "alliance/research/GuildTechEvent.h"
#include "alliance/research/GuildTechSystem.h"
#include "alliance/screens/widgets/Proportion.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/catalogue/GuildEvents.h"
#include "items/MessageBoxUtility.h"
#include "items/ReousrceUseUiData.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Alliance.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/growth/GuildTechSettings.h"
#include "ui/effects/TraceEmission.h"
#include "ui/hints/HintManager.h"
#include "ui/images/ImageLoader.h"
#include "ui/images/SpriteSwitcher.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/text/UIConstantTable.h"
#include "ui/time/Countdown.h"
#include "ui/windows/UIManager.h"

using TableManager::GuildTechSettings;

ENGINE_COMPONENT(GuildTechDetail);

namespace {

/// What a donation may consist of, by the type that a level asks for, from 1.
struct Donatable {
    // Handed to the resource window as the item that the player lacks.
    int itemType;
    const PlayerSystem::Amount& (PlayerSystem::*stock)() const;
    void (ReousrceUseUiData::*need)(int amount);
};
// The position is the type minus one, so the order must not change: type 1 is food with item 121,
// type 4 is uranium with item 124.
constexpr std::array Donatables{Donatable{121, &PlayerSystem::FoodRes, &ReousrceUseUiData::SetFood},
                                Donatable{122, &PlayerSystem::MetalRes, &ReousrceUseUiData::SetMetal},
                                Donatable{123, &PlayerSystem::OilRes, &ReousrceUseUiData::SetOil},
                                Donatable{124, &PlayerSystem::UraniumRes, &ReousrceUseUiData::SetUranium}};

// Must be checked before a type is used as an index, because 0 would turn into -1.
bool IsDonatable(int type) {
    return type >= 1 && type <= int(Donatables.size());
}

const auto& DonationConstants() {
    return TableManager::ParameterSettings::SingleSetting();
}

// Resource sparks grow by four per donation up to 16, so four donations already reach the cap. The
// looks are numbered from 0 to 3.
constexpr int SparksOfOneDonation = 4, MostSparksOfResources = 16, LooksOfSparks = 4;

}  // namespace

// Pairs with OnDisableFromBase, which drops the listeners again, so a hidden view isn't redrawn
// and enabling it anew doesn't register twice.
void GuildTechDetail::OnEnabled() {
    HOTFIX(OnEnabled);
    RegisterListener(&GuildTechDetail::OnTechEvent);
    RegisterListener<RecountGuildEventCount>([this] {
        // Looks the research up again by its id, as the system may hold a newer object than
        // _techInfo. If it is gone, the view stays as it is.
        const auto& all = NeedSubsystem<GuildTechSystem>().GuildTech();
        if (const auto present = _techInfo ? all.Get(_techInfo->techId) : nullptr) Refresh(present);
    });
}

void GuildTechDetail::OnDisableFromBase() {
    HOTFIX(OnDisableFromBase);
    UnregisterAllEvent();
}

void GuildTechDetail::OnTechEvent(const GuildTechEvent& event) {
    HOTFIX(OnTechEvent, event);
    // The redraws below read _techInfo, which is null until the first Refresh.
    if (!_techInfo) return;
    const auto& research = NeedSubsystem<GuildTechSystem>();
    switch (event.TechEvent) {
        case GuildTechEventType::OnUpdateTechInfo:
            // Updates for other research are ignored.
            if (event.TechInfo && event.TechInfo->techId == _techInfo->techId) Refresh(event.TechInfo);
            break;
        case GuildTechEventType::OnUpdateMajorTech:
            RefreshSetPriority();
            break;
        case GuildTechEventType::OnResourceCountNotify:
            RefreshResourceCount();
            RefreshCountdown(research.DonateResourceInfo(), *_resResetTime);
            RefreshCost(CurrentLevel());  // all that is left has another price
            break;
        case GuildTechEventType::OnGoldCountNotify:
            RefreshGoldCount();
            RefreshCountdown(research.DonateGoldInfo(), *_goldResetTime);
            RefreshCost(CurrentLevel());
            break;
        case GuildTechEventType::OnResetCount:
            RefreshCost(CurrentLevel());
            break;
    }
}

void GuildTechDetail::OnClickClose() {
    HOTFIX(OnClickClose);
    GetObject().SetActive(false);
}

// Needs _techInfo. A level without a table entry throws, so callers can use the reference without
// a check.
const GuildTechDetail::Level& GuildTechDetail::CurrentLevel() const {
    HOTFIX(CurrentLevel);
    if (const Level* const level = _techInfo->setting()->GetLevelSetting(_techInfo->level)) return *level;
    throw std::out_of_range("research " + std::to_string(_techInfo->techId) + " has no level " +
                            std::to_string(_techInfo->level));
}

// What the view shows.

void GuildTechDetail::Refresh(const std::shared_ptr<GuildTechInfoBind>& techInfo) {
    HOTFIX(Refresh, techInfo);
    // Comes first, because the methods called below take the research from the member.
    _techInfo = techInfo;
    GetObject().SetActive(true);
    const auto& setting = *techInfo->setting();
    const auto& research = NeedSubsystem<GuildTechSystem>();
    _techName->SetStringKey("{UI_GuildTech_Level}", {techInfo->level, setting.Name});
    _techIntroduction->SetText(LocalizationManager::GetTextValue(setting.TechInfo));
    ImageLoader::LoadByIconResourceId(setting.IconResources, _techImage);
    RefreshSetPriority();
    RefreshCountdown(research.DonateResourceInfo(), *_resResetTime);
    RefreshCountdown(research.DonateGoldInfo(), *_goldResetTime);
    // Level 0 means not learned yet, so there is no effect to show. CurrentLevel still needs a
    // table entry for it.
    if (techInfo->level > 0)
        _nowEffect->SetText(setting.GetTechValueStr(techInfo->level));
    else
        _nowEffect->SetStringKey("{UI_GuildTech_Unlearn}");
    RefreshCost(CurrentLevel());
    // The level after the last has no entry; the null pointer tells RefreshLevels that the
    // research is at its highest level.
    RefreshLevels(CurrentLevel(), setting.GetLevelSetting(techInfo->level + 1));
}

// A null next hides the progress bar, the donation area and the next effect, and shows the mark
// for the highest level instead.
void GuildTechDetail::RefreshLevels(const Level& now, const Level* next) {
    HOTFIX(RefreshLevels, now, next);
    for (auto* const shown :
         {_processBar.Get(), _layoutInput.Get(), &_nextEffect->GetObject(), &_nextEffectTitle->GetObject()})
        shown->SetActive(next != nullptr);
    _levelMaxGo->SetActive(!next);
    // The energy needed is that of the current level. At the highest level both numbers are the
    // requirement and the bar is full, whatever energy the record holds.
    const Proportion energy{next ? _techInfo->energy : now.RequirementEnergy, now.RequirementEnergy};
    _energyState->SetText(energy.Text());
    _energyFillAmount->SetFillAmount(next ? energy.Share() : 1);
    if (!next) return;
    _nextEffect->SetText(_techInfo->setting()->GetTechValueStr(next->Level));
    _nextEffectTitle->SetStringKey("{UI_GuildTech_NextAbility}");
    RefreshResourceCount();
    RefreshGoldCount();
    // The type indexes the icon names from 0, so one outside the range must not get that far.
    if (IsDonatable(now.Type))
        ImageLoader::Load(std::string("Assets/PublicAssets/Icons/Item/") +
                              UIConstantTable::WorksResourceIconFileNames[std::size_t(now.Type - 1)] + ".png",
                          _resIcon);
}

void GuildTechDetail::RefreshSetPriority() {
    HOTFIX(RefreshSetPriority);
    const auto* const guilds = GetSubsystem<GuildSystem>();
    const auto* const player = GetSubsystem<PlayerSystem>();
    const auto position = player && guilds && guilds->GuildInfo()
                              ? guilds->GuildInfo()->MembersInfo().GetAuthorityInfo(player->PlayerId().Value())
                              : nullptr;
    if (!position) return;
    // Research that is complete or already has priority can't be given it, whatever the player's
    // permission.
    const bool mayHavePriority =
        !_techInfo->IsComplete() && NeedSubsystem<GuildTechSystem>().MajorTechId() != _techInfo->techId;
    _setPriority->GetObject().SetActive(mayHavePriority &&
                                        position->IsPermission(EGuildAuthority::eGA_GuildTechPriority));
}

// With a limit of 20 and 5 donations made, all-in gives 15; without all-in it is 1. Once the limit
// is reached, all-in gives 0, which the donating methods rely on.
int GuildTechDetail::TimesOf(const Counter& counter) const {
    HOTFIX(TimesOf, counter);
    return _allIn->IsOn() ? DonationConstants().MaxGuildContribution - counter.count : 1;
}

// Resources and gold are multiplied separately, because their counters can differ: with all-in on,
// one may have 15 donations left and the other 3.
void GuildTechDetail::RefreshCost(const Level& level) {
    HOTFIX(RefreshCost, level);
    const auto& research = NeedSubsystem<GuildTechSystem>();
    const auto show = [](Engine::Text& text, int one, int times) {
        // Widened before multiplying, so that a large amount times many donations doesn't overflow
        // an int.
        text.SetText(ORVUtility::ConvertIntToStringWithCommas(std::int64_t(one) * times));
    };
    const int times = TimesOf(research.DonateResourceInfo());
    show(*_resAddEnergy, level.TechEnergy, times);
    show(*_resAddGuildPoint, level.GuildPoint, times);
    show(*_resAddGuildContribution, level.GuildContribution, times);
    show(*_resAddGuildCoin, level.GuildCoin, times);
    show(*_resCost, level.Amount, times);
    const int goldTimes = TimesOf(research.DonateGoldInfo());
    show(*_goldAddEnergy, level.GoldTechEnergy, goldTimes);
    show(*_goldAddGuildPoint, level.GoldGuildPoint, goldTimes);
    show(*_goldAddGuildContribution, level.GoldContribution, goldTimes);
    show(*_goldAddGuildCoin, level.GoldGuildCoin, goldTimes);
    show(*_goldCost, level.GoldAmount, goldTimes);
}

void GuildTechDetail::RefreshResourceCount() {
    HOTFIX(RefreshResourceCount);
    RefreshCount(NeedSubsystem<GuildTechSystem>().DonateResourceInfo(), *_resUseTime);
}

void GuildTechDetail::RefreshGoldCount() {
    HOTFIX(RefreshGoldCount);
    RefreshCount(NeedSubsystem<GuildTechSystem>().DonateGoldInfo(), *_goldUseTime);
}

// Shows what is left, not what was used: with a limit of 20 and 5 made, the numbers are 15 and 20.
// While donating isn't enabled, the first is 0.
void GuildTechDetail::RefreshCount(const Counter& counter, Engine::Text& text) {
    HOTFIX_STATIC(GuildTechDetail, RefreshCount, counter, text);
    const int most = DonationConstants().MaxGuildContribution;
    text.SetText(Proportion{NeedSubsystem<GuildTechSystem>().EnableDonate() ? most - counter.count : 0, most}.Text());
}

// The wait until donating is enabled takes precedence over the recovery of used donations. With
// neither running, the countdown is hidden.
void GuildTechDetail::RefreshCountdown(const Counter& counter, Countdown& countdown) {
    HOTFIX_STATIC(GuildTechDetail, RefreshCountdown, counter, countdown);
    const auto& research = NeedSubsystem<GuildTechSystem>();
    const bool isWaiting = !research.EnableDonate();
    countdown.GetObject().SetActive(isWaiting || counter.count != 0);
    if (isWaiting)
        countdown.SetEndTime(research.EnableDonateTime());
    else if (counter.count != 0)
        countdown.SetEndTime(std::int64_t(counter.lastChangedTimeOffset) +
                             DonationConstants().GuildContributionRevenueTime);
}

// The toggle may change before any research was shown, and CurrentLevel would then have nothing to
// read.
void GuildTechDetail::OnAllInChanged(bool isOn) {
    HOTFIX(OnAllInChanged, isOn);
    if (_techInfo) RefreshCost(CurrentLevel());
}

// What the player asks for.

void GuildTechDetail::OnSetPriority() {
    HOTFIX(OnSetPriority);
    // The id is copied, so the answer applies to the research the question named, even if the view
    // has moved on to another by then.
    const auto set = [techId = _techInfo->techId] { NeedSubsystem<GuildTechSystem>().RequestSetPriority(techId); };
    const int majorTechId = NeedSubsystem<GuildTechSystem>().MajorTechId();
    // An id of 0 means that no research has priority, so nothing is replaced and no question is
    // needed.
    if (majorTechId == 0) return set();
    const auto* const major = GuildTechSettings::Get(majorTechId);
    MessageBoxManager::Ask({.content = "{UI_GuildTech_PriorityInfo}",
                            .parameters = {major ? major->Name : "", _techInfo->setting()->Name},
                            .onYes = {this, set}});
}

// Not a plain query: on refusal it also tells the player why, so callers just return.
bool GuildTechDetail::MayDonate() {
    HOTFIX_STATIC(GuildTechDetail, MayDonate);
    if (NeedSubsystem<GuildTechSystem>().EnableDonate()) return true;
    HintManager::PushHintMessage(HintType::GuildHelp, "{UI_GuildTech_ContributionCondition}");
    return false;
}

// Opens the message about missing gold itself when the answer is no.
bool GuildTechDetail::HasGold(std::int64_t amount) {
    HOTFIX_STATIC(GuildTechDetail, HasGold, amount);
    if (NeedSubsystem<PlayerSystem>().Gold().Value() >= amount) return true;
    MessageBoxUtility::GoldNotEnough();
    return false;
}

// The order of the checks matters. With all-in and no donations left, times and cost are 0, so the
// stock check passes and the player reaches the offer to reset the counter.
void GuildTechDetail::DonateResource() {
    HOTFIX(DonateResource);
    if (!MayDonate()) return;
    auto& research = NeedSubsystem<GuildTechSystem>();
    const Level& level = CurrentLevel();
    const int times = TimesOf(research.DonateResourceInfo());
    // Guards the index into Donatables below.
    if (!IsDonatable(level.Type)) return Debug::LogError("表錯啦!!");

    const Donatable& resource = Donatables[std::size_t(level.Type - 1)];
    const std::int64_t cost = std::int64_t(level.Amount) * times;
    // The table entry holds a pointer to the getter of the matching stock, which is called on the
    // player here.
    if ((NeedSubsystem<PlayerSystem>().*resource.stock)().Value() < cost) {
        const auto data = std::make_shared<ReousrceUseUiData>();
        // The setter takes an int, so a cost beyond its range is cut to the largest int before it
        // is passed on.
        data->targetRecourceId = resource.itemType;
        ((*data).*resource.need)(int(std::min<std::int64_t>(cost, std::numeric_limits<int>::max())));
        return UIManager::Instance()->Show(UIName::ResourceUseUI, data);
    }
    if (research.DonateResourceInfo().count >= DonationConstants().MaxGuildContribution)
        return OfferReset([] { NeedSubsystem<GuildTechSystem>().ResetDonateResourceTime(); });
    // From here times is at least 1, as a full counter has returned above.
    research.RequestDonateResource(_techInfo->techId, _techInfo->level, _allIn->IsOn());
    // Three donations give 12 sparks; seven would give 28 and are held at 16.
    if (_resourceTransform) Emit(*_resourceTransform, std::min(SparksOfOneDonation * times, MostSparksOfResources));
}

// Follows the same order as DonateResource: with all-in and nothing left the price is 0, so
// HasGold passes and the reset is offered.
void GuildTechDetail::DonateGold() {
    HOTFIX(DonateGold);
    if (!MayDonate()) return;
    auto& research = NeedSubsystem<GuildTechSystem>();
    const int times = TimesOf(research.DonateGoldInfo());
    if (!HasGold(std::int64_t(CurrentLevel().GoldAmount) * times)) return;
    if (research.DonateGoldInfo().count >= DonationConstants().MaxGuildContribution)
        return OfferReset([] { NeedSubsystem<GuildTechSystem>().ResetDonateGoldTime(); });
    research.RequestDonateGold(_techInfo->techId, _techInfo->level, _allIn->IsOn());
    if (_goldTransform) Emit(*_goldTransform, SparksOfOneDonation * times);
}

// Asks before spending gold on a fresh set of donations; reset says which of the two counters it
// applies to.
void GuildTechDetail::OfferReset(const std::function<void()>& reset) {
    HOTFIX(OfferReset, reset);
    const int price = DonationConstants().ResetGuildContribution;
    auto request = MessageBoxRequest::CreateDefault();
    request.TitleText = "{UI_GuildTech_ResetContributeTimes}";
    request.SetContentText("{UI_GuildTech_ResetContributeInfo}", {price});
    request.Price = price;
    request.HasCancelButton = true;
    // The callback runs after this method has returned, so it keeps copies of reset and price.
    // Gold is checked at the click, because the balance may have changed while the box was open.
    request.SetOnPurchaseClick({this, [reset, price](const MessageBoxRequest&) {
                                    if (HasGold(price)) reset();
                                }});
    MessageBoxManager::Instance()->Show(request);
}

void GuildTechDetail::Emit(Engine::Transform& from, int count) {
    HOTFIX(Emit, from, count);
    // Without an emitter or a target the sparks are skipped; the request has already been sent.
    if (!_traceEmission || !_traceEmission->end) return;
    // Held by a shared pointer so that copies of the callback go on counting together. The looks
    // then run 0, 1, 2, 3 and start again at 0.
    const auto index = std::make_shared<int>(0);
    const auto giveLook = [index](TraceObject& spark) {
        if (auto* const look = spark.Get<SpriteSwitcher>()) look->Switch((*index)++ % LooksOfSparks);
    };
    _traceEmission->Play(from, _traceEmission->end->Position(), count, {this, giveLook});
}
