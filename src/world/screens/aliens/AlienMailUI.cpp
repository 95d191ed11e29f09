/*
 * Fills the mail about one battle with an alien. Init looks up the alien's row in the tables and
 * hands it, or what is needed of it, to the methods for spoils, attacker and alien. The row may be
 * missing, so each value taken from it has a substitute. Experience and antimatter are multiplied
 * by the report's damage multiplier, whereas items are shown in the amounts that the report gives.
 */
#include "world/screens/aliens/AlienMailUI.h"

#include <algorithm>

#include "app/CommonNames.h"
#include "captains/screens/training/CaptainEXPItemUI.h"
#include "core/log/Debug.h"
#include "core/text/ORVUtility.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "protocol/messages/Mail.h"
#include "protocol/messages/Records.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/localisation/LocalizationManager.h"
#include "services/time/TimeManager.h"
#include "services/time/WireTime.h"
#include "tables/ItemInfoBind.h"
#include "tables/items/ItemSettings.h"
#include "tables/world/AliensSettings.h"
#include "ui/text/LocationTextUI.h"
#include "ui/windows/UIManager.h"
#include "views/items/ItemHintData.h"
#include "views/items/ItemInfoBindView.h"
#include "views/players/PlayerPortraitIconUI.h"

ENGINE_COMPONENT(AlienMailUI);

namespace {

// Multiplies in 64 bits, so large gains do not overflow: 1500 with a multiplier of 2 gives
// "+3,000".
std::string GainText(std::int64_t amount, int multiplier) {
    return "+" + ORVUtility::ConvertIntToStringWithCommas(amount * multiplier);
}

}  // namespace

void AlienMailUI::Init(const Wire::AlienReport& report) {
    HOTFIX(Init, report);
    const auto* const alien = TableManager::AliensSettings::Get(report.alienId);
    // An alien that the tables do not know is named by its id. Below, its area then counts as 1
    // and its antimatter as 0.
    const std::string name =
        alien ? LocalizationManager::LevelString(alien->Level, alien->Name) : std::to_string(int(report.alienId));
    ResultText->SetStringKey(report.battleResult, {name});
    // The report counts seconds of battle time from WireTimeStart, so that start is added before
    // the conversion to local time.
    const std::int64_t time = report.battleOffsetTime + Utility::Time::WireTimeStart;
    TimeText->SetText(TimeManager::Instance()->ToLocalTime(time).ToString());
    CoordinateText->Init(report.battlePosition, alien ? alien->Area : 1);
    ShowSpoils(report, alien ? alien->Antimatter : 0);
    ShowAttacker(report);
    ShowAlien(report, alien);
}

void AlienMailUI::ShowAlien(const Wire::AlienReport& report, const TableManager::AliensSetting* alien) {
    HOTFIX(ShowAlien, report, alien);
    if (!alien) Debug::LogErrorFormat("a mail tells of the unknown alien {0}", int(report.alienId));
    // The view may have shown another mail before, so nothing stays as it is.
    AlienNameText->SetStringKey(alien ? alien->Name : std::to_string(int(report.alienId)));
    _alienPicture.Load(alien ? alien->IconResourcePath() : "", *AlienIcon);
    AlienLevelText->SetText(alien ? LocalizationManager::LevelString(alien->Level) : "");
    // At least 1, because it is a divisor below and the row may be missing or have no hit points.
    const auto full = float(std::max(alien ? alien->MaxHP : 0, 1));
    // A known alien's hit points are written as a share of its maximum, so 250 of 1000 becomes 25
    // percent with two decimals. Without a row there is no maximum to compare with, and the bare
    // number is written.
    const auto written = [&](int hp) { return alien ? Core::Format("{0:P2}", float(hp) / full) : std::to_string(hp); };
    AlienHPBar->SetFillAmount(float(report.restHp) / full);
    AlienHPText->SetText(written(report.restHp));
    DamageText->SetText(written(report.damage));
}

void AlienMailUI::ShowSpoils(const Wire::AlienReport& report, int antimatter) {
    HOTFIX(ShowSpoils, report, antimatter);
    std::vector<std::shared_ptr<ItemInfoBind>> items;
    for (const auto& won : report.reward) {
        // Empty entries and items without a row are left out, so the list can be shorter than the
        // reward.
        const auto* const row = won ? TableManager::ItemSettings::Get(won->id) : nullptr;
        if (!row) continue;
        items.push_back(std::make_shared<ItemInfoBind>(*row));
        items.back()->Amount = won->amount;
    }
    _itemList.Show(*ItemAmountIcon, items, [this](ItemInfoBindView& ui, const auto& item) { ShowItemIcon(ui, item); });

    // Runs over the icons, not the captains, so that icons left over from a mail with more
    // captains are hidden. Captains beyond the last icon are not shown.
    for (std::size_t slot = 0; slot < CaptainIcons.Size(); ++slot) {
        CaptainEXPItemUI& icon = *CaptainIcons[slot];
        const auto captain = slot < report.captain.size() ? report.captain[slot] : nullptr;
        icon.GetObject().SetActive(captain != nullptr);
        if (!captain) continue;
        icon.Refresh(captain->id, captain->level, captain->quality, CaptainEXPItemUI::IconType::Head);
        icon.SetAmountText(GainText(captain->exp, report.damageMultiplier));
    }
    GetEXPText->SetText(GainText(report.playerExp, report.damageMultiplier));
    // The report does not carry this amount: it comes from the alien's row.
    AntiText->SetText(GainText(antimatter, report.damageMultiplier));
}

void AlienMailUI::ShowAttacker(const Wire::AlienReport& report) {
    HOTFIX(ShowAttacker, report);
    const std::string name = ORVUtility::NameWithKingdomAndGuild(0, report.guildName, report.playerName);
    PlayerNameText->SetText(name);
    AttackerNameText->SetText(name);
    // The portrait is the one field here that may stay unset.
    if (PortraitIcon) PortraitIcon->ShowPhoto(report.playerPhoto);
    DamageRateText->SetStringKey("{UI_Report_Damage_Plus}", {int(report.damageMultiplier)});

    // Sums over all stacks of the fleet, starting from zero. The order damaged, lost, left must
    // match that of DetailTexts: stacks that lost 3 and 4 ships put 7 into the second text.
    std::array<std::int64_t, DetailCount> ships{};
    for (const auto& stack : report.fleetDetail) {
        if (!stack) continue;
        ships[0] += stack->damagedFleet;
        ships[1] += stack->lossFleet;
        ships[2] += stack->survivalFleet;
    }
    for (std::size_t detail = 0; detail < DetailCount; ++detail)
        DetailTexts[detail]->SetText(Core::Format("{0:#,0}", ships[detail]));
}

void AlienMailUI::ShowItemIcon(ItemInfoBindView& ui, const std::shared_ptr<ItemInfoBind>& item) {
    HOTFIX(ShowItemIcon, ui, item);
    ui.InitView(item, ItemInfoBindView::NoNeed, false);
    // Set for each row as it is shown, so that a tap leads to ShowItemHint with the item's id and
    // the place for the hint.
    ui.onClick = {this, &AlienMailUI::ShowItemHint};
}

void AlienMailUI::ShowItemHint(int id, Engine::RectTransform* target) {
    HOTFIX(ShowItemHint, id, target);
    UIManager::Instance()->Show(UIName::ItemHintUI, std::make_shared<ItemHintData>(id, target));
}
