/*
 * Shows the alliance's gift level, experience, energy and great gift, with the buttons that act on
 * the whole list. Events lead to UpdateView, which redraws everything from the gift info; the
 * answer to opening gifts also brings the items that then fly across the screen. The experience
 * and energy last shown are remembered in _exp and _energy, so that the next view can tell what
 * has changed. They are stored once the great gift's picture is there, possibly well after
 * UpdateView has returned. Gifts cleared in the view are reported to the server when the panel is
 * disabled.
 */
#include "alliance/screens/gifts/GuildGiftPanel.h"

#include <cmath>
#include <map>
#include <stdexcept>

#include "alliance/GuildChangeEvents.h"
#include "alliance/screens/widgets/Proportion.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/log/Debug.h"
#include "core/types/Saturate.h"
#include "core/types/ToInteger.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "events/catalogue/GuildEvents.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Alliance.h"
#include "render/effects/EffectAnimatorPlayer.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/items/ItemSettings.h"
#include "ui/effects/TraceEffect.h"
#include "ui/effects/TraceEmission.h"
#include "ui/images/ImageLoader.h"
#include "ui/switches/SceneObjectSwitch.h"
#include "ui/windows/UIManager.h"
#include "views/items/ItemActions.h"

ENGINE_COMPONENT(GuildGiftPanel);

namespace {

const auto& GiftConstants() {
    return TableManager::ParameterSettings::SingleSetting();
}

/// It lies hidden until the first time.
void Play(EffectAnimatorPlayer& effect) {
    effect.GetObject().SetActive(true);
    effect.Play();
}

}  // namespace

// The levels.

int GuildGiftPanel::Round(int value, int nearest) {
    // Rounds a value from 0 up to the nearest multiple, halves upwards: with 1000, 1499 becomes
    // 1999 and then 1000, while 1500 becomes 2000. The sum is made in 64 bits, so a value near the
    // top of int does not overflow before it is brought back into range.
    HOTFIX_STATIC(GuildGiftPanel, Round, value, nearest);
    if (nearest < 1 || nearest % 10 != 0) throw std::out_of_range("nearest: Must round to a positive multiple of 10");
    const std::int64_t raised = std::int64_t(value) + std::int64_t(nearest) * 5 / 10;
    return Core::Saturate(raised - raised % nearest);
}

// The experience needed at a level grows in steps of several levels. With made-up constants 500,
// 1000, 200, 2 and 10 for _1 to _5, level 11 is in step 2: 1000 * 2^2 + 200 * 2 + 500 = 4900,
// which is rounded to 5000. Results are kept for the rest of the run, so constants that change
// later do not affect a level already worked out.
int GuildGiftPanel::GuildGiftLevelExp(int level) {
    HOTFIX_STATIC(GuildGiftPanel, GuildGiftLevelExp, level);
    static std::map<int, int> s_maxExpPerLevel;
    const auto known = s_maxExpPerLevel.find(level);
    if (known != s_maxExpPerLevel.end()) return known->second;
    const auto& constants = GiftConstants();
    // Divided as floats, since whole numbers would lose the fraction that ceil needs: 11 / 10 must
    // give 2, not 1.
    const double step = std::ceil(float(level) / float(constants.GuildGiftLevelUpRequirement_5));
    const double exp = double(constants.GuildGiftLevelUpRequirement_2) *
                           std::pow(step, double(constants.GuildGiftLevelUpRequirement_4)) +
                       double(constants.GuildGiftLevelUpRequirement_3) * step +
                       double(constants.GuildGiftLevelUpRequirement_1);
    return s_maxExpPerLevel[level] = Round(Core::Truncate(exp), 1000);
}

// The view.

void GuildGiftPanel::OnEnabled() {
    HOTFIX(OnEnabled);
    RegisterListener<GiftInfoNotifyEvent>(&GuildGiftPanel::OnChanged);
    RegisterListener<ClearGuildGiftResponseEvent>(&GuildGiftPanel::OnChanged);
    RegisterListener<RefreshGiftCountEvent>(&GuildGiftPanel::OnChanged);
    // The answer to opening has a handler of its own because its gifts are passed on to the view.
    RegisterListener(&GuildGiftPanel::OnOpened);
    UpdateView();
}

void GuildGiftPanel::OnDisableFromBase() {
    HOTFIX(OnDisableFromBase);
    UnregisterAllEvent();
    auto* const guilds = GetSubsystem<GuildSystem>();
    if (!guilds || !guilds->GuildGiftInfo()) return;
    // The request goes out before the marks are dropped, as they are the record of what the player
    // has cleared.
    guilds->RequestClearFakeGuildGift();
    guilds->GuildGiftInfo()->RemoveAllFakeClearData();
}

void GuildGiftPanel::OnChanged() {
    HOTFIX(OnChanged);
    UpdateView();
}

void GuildGiftPanel::OnOpened(const GuildRewardResponseEvent& event) {
    HOTFIX(OnOpened, event);
    UpdateView(&event);
}

// The argument is null unless gifts have just been opened; then nothing flies.
void GuildGiftPanel::UpdateView(const GuildRewardResponseEvent* opened) {
    if (TitleText) TitleText->SetStringKey("UI_GuiidGift_10001");
    auto* const guilds = GetSubsystem<GuildSystem>();
    const bool isMember = guilds && guilds->IsJoinGuild();
    const GuildGiftInfo* const info = isMember ? guilds->GuildGiftInfo() : nullptr;
    if (!info) {
        if (isMember) guilds->RequestGuildGift();  // for the next time
        UIManager::Instance()->DestroyUI(UIName::GuildUI);
        return Debug::LogError("UpdateView GuildGiftPanel Fail GuildGiftInfo is null");
    }
    GiftLevel->SetStringKey("{UI_GuiidGift_10009}", {info->Level});
    // The icon may be there at once, and then remembers these two anew.
    const bool hasGainedExp = _exp != 0 && _exp != info->Exp, hasGainedEnergy = _energy != 0 && _energy != info->Energy;
    // A remembered 0 counts as nothing to compare with, so the first view plays no effect.
    // Otherwise any difference does, even a fall such as 900 to 100.
    if (hasGainedExp) Play(*IncreaseExpEffect);
    const Proportion exp{info->Exp, GuildGiftLevelExp(info->Level)};
    GiftLevelExp->SetText(exp.Text());
    GiftLevelExpFillAmount->SetFillAmount(exp.Share());
    UpdateBigGift(*info, opened);
    if (hasGainedEnergy) Play(*IncreaseEnergyEffect);
    const Proportion energy{info->Energy, GiftConstants().MaxGuildGiftEnergy};
    GiftEnergy->SetText(energy.Text());
    GiftEnergyFillAmount->SetFillAmount(energy.Share());

    GiftCount->SetText(Proportion{info->GetUnreceivedGiftCount(), GiftConstants().MaxGuildGiftCount}.Text());
    NoGiftAlert->SetActive(info->GetGiftCount() == 0);
    const auto* const player = GetSubsystem<PlayerSystem>();
    const bool mayOpenAll = player && player->AutoGuildGift().Value();
    // Needs both a gift to open and the player's right to open them together; the alert below
    // depends on the right alone.
    ReceiveAllButton->SetInteractable(info->IsNeedReward() && mayOpenAll);
    ClearReceivedButton->SetInteractable(info->IsNeedClear());
    ReceiveAllVipAlert->SetActive(!mayOpenAll);
}

void GuildGiftPanel::UpdateBigGift(const GuildGiftInfo& info, const GuildRewardResponseEvent* opened) {
    const auto* const item = TableManager::ItemSettings::Get(info.MaxGiftId);
    if (!item) return;
    GiftName->SetStringKey(item->Name);
    const std::string path = item->IconResourcesPath();
    // Takes copies of what it needs, because the picture may arrive after the event, and perhaps
    // the info, has gone. If the load fails, _exp and _energy stay as they were, and the next view
    // compares with the older values.
    auto onLoaded = [this, path, exp = info.Exp, energy = info.Energy, quality = item->Quality,
                     gifts = opened ? opened->Gifts : Gifts()](bool isLoaded) {
        if (!isLoaded) return Debug::LogWarning("itemImage Load Fail " + path);
        // Must be tested before _energy is overwritten below. Switching the object off and on
        // starts its effect anew even if it was still active from the last time.
        if (energy < _energy) {
            GiftChangeEffect->SetActive(false);
            GiftChangeEffect->SetActive(true);
        }
        _exp = exp;
        _energy = energy;
        GiftEffectSwitch->Switch(quality);
        LetFly(gifts);
    };
    // A picture not loaded before is waited for, so that the effects do not run ahead of it;
    // otherwise the same steps follow at once.
    if (!ImageLoader::HadSprite(path)) return ImageLoader::Load(path, GiftIcon, {this, std::move(onLoaded)});
    ImageLoader::Load(path, GiftIcon);
    onLoaded(true);
}

// Sends at most 20 icons of one item: 25 of one and 3 of another make 23.
void GuildGiftPanel::LetFly(const Gifts& gifts) {
    HOTFIX(LetFly, gifts);
    constexpr int MostOfOneKind = 20;
    std::map<int, int> counts;
    std::vector<int> items;
    for (const auto& gift : gifts)
        if (counts[gift->rewardItem]++ < MostOfOneKind) items.push_back(gift->rewardItem);
    if (items.empty()) return;
    // Taken ahead of the call, because items is moved into the callback among the same arguments,
    // whose order of evaluation is not fixed; size() there could give 0.
    const int count = int(items.size());
    TraceEmission->Play(*TraceBegin, TraceDestination->Position(), count,
                        {this, [items = std::move(items), next = std::size_t()](TraceObject& icon) mutable {
                             // The callback keeps its place in next from one icon to the following
                             // one; icons beyond the list get no item type.
                             if (next < items.size()) icon.GetObject().Get<TraceEffect>()->SetItemType(items[next++]);
                         }});
}

// Buttons.

void GuildGiftPanel::OnClickReceiveAllButton() {
    HOTFIX(OnClickReceiveAllButton);
    // A row passes the index of its own gift here; 0 asks for all of them.
    if (auto* const guilds = GetSubsystem<GuildSystem>()) guilds->RequestGuildReward(0);
}

void GuildGiftPanel::OnClickClearReceivedButton() {
    HOTFIX(OnClickClearReceivedButton);
    if (auto* const guilds = GetSubsystem<GuildSystem>()) guilds->RequestClearAllGuildGift();
}

void GuildGiftPanel::OnClickGreatGift() {
    HOTFIX(OnClickGreatGift);
    OnClickGuildGiftIcon(GreatGift->Get<Engine::RectTransform>());
}

void GuildGiftPanel::OnClickGuildGiftIcon(Engine::RectTransform* target) {
    HOTFIX(OnClickGuildGiftIcon, target);
    const auto* const guilds = GetSubsystem<GuildSystem>();
    // Reads the great gift at the time of the click, which may be newer than the one drawn.
    if (guilds && guilds->GuildGiftInfo()) ItemActions::ShowHint(guilds->GuildGiftInfo()->MaxGiftId, target);
}
