/*
 * Fills the panel for a mail of words: the text first, then what the mail's type brings with it.
 * Init runs the whole path, and ShowExtras chooses by type between gold with items, a reward with
 * a title, a power tower and a plain list of items. Items from the message pass through
 * SetItemList into the shared _itemList, and one of two row lists draws them. SystemMailUI calls
 * Init on the same panel for one mail after another, so what an earlier mail switched on has to be
 * reset.
 */
#include "social/screens/mail/SystemMailContentUI.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/config/ConstantDefine.h"
#include "core/log/Debug.h"
#include "defences/screens/towers/PowerTowerMailUI.h"
#include "engine/script/Hotfix.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Mail.h"
#include "protocol/messages/Records.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/localisation/LocalizationManager.h"
#include "social/mail/MailData.h"
#include "tables/ItemInfoBind.h"
#include "tables/items/ItemSettings.h"
#include "ui/switches/SceneObjectSwitch.h"
#include "ui/windows/UIManager.h"
#include "views/items/ItemHintData.h"
#include "views/items/ItemInfoBindView.h"
#include "views/players/PlayerPortraitIconUI.h"

ENGINE_COMPONENT(SystemMailContentUI);

void SystemMailContentUI::Init(const MailData& mail) {
    HOTFIX(Init, mail);
    ShowText(mail);
    // Comes before ShowExtras because several of its paths return without a switch, such as a
    // missing report or a type with nothing to add. Without this step the panel would keep the
    // state of the mail before.
    StateSwitch->Switch(int(State::Normal));
    ShowExtras(mail);
    HeadIcon->ShowDefaultSystem();
}

void SystemMailContentUI::ShowText(const MailData& mail) {
    HOTFIX(ShowText, mail);
    const std::string player = NeedSubsystem<PlayerSystem>().PlayerName().Value();
    std::vector<std::string> parameters;
    // The parameters and the content key are both worked out for the same player name, so that
    // they fit each other.
    mail.GetContentParamList(
        player, [](const std::string& key) { return LocalizationManager::GetTextValue(key); }, parameters);
    MailText->SetStringKey(mail.GetContent(player), {parameters.begin(), parameters.end()});
}

void SystemMailContentUI::ShowExtras(const MailData& mail) {
    HOTFIX(ShowExtras, mail);
    // Passes the check through and logs when it fails, so a case can test and report in one
    // condition. The mail then keeps its text and the Normal state.
    const auto isThere = [&mail](bool has) {
        if (!has) Debug::LogErrorFormat("mail {0} of type {1} lacks its report", mail.ID, int(mail.Type));
        return has;
    };
    switch (mail.Type) {
        using enum EMailType;
        case eMailType_CashReward:
            if (const auto& cash = mail.CashRewardData; isThere(cash != nullptr))
                ShowCashItem(cash->getGold, cash->bonus, cash->rewardItem);
            return;
        case eMailType_ActivityReward:
            if (const auto& report = mail.ActivityReportData; isThere(report != nullptr)) {
                StateSwitch->Switch(int(State::Reward));
                RewardTitle->SetStringKey(report->tileId, {std::string(report->tileParameter)});
                // Uses the same _itemList as ShowItemList, but draws it from the reward's own
                // template, hence InitRewardList.
                SetItemList(report->rewardItems);
                InitRewardList();
            }
            return;
        case eMailType_PowerTowerReport:
            if (isThere(mail.PowerTowerData.has_value())) {
                StateSwitch->Switch(int(State::PowerTower));
                PowerTowerUI->Init(*mail.PowerTowerData);
            }
            return;
        case eMailType_SendGift:
            if (isThere(mail.TransportData != nullptr)) ShowItemList(mail.TransportData->cargoes);
            return;
        case eMailType_System:
            // A system mail without a reward is an ordinary case, so nothing is logged. An empty
            // list also keeps the Normal state instead of opening an item panel with nothing in
            // it.
            if (mail.RewardInfo && !mail.RewardInfo->rewardItem.empty()) ShowItemList(mail.RewardInfo->rewardItem);
            return;
        // These have panels of their own, and come here only without their report.
        case eMailType_BattleReport:
        case eMailType_NPCBattleReport:
        case eMailType_QuickBattleReport:
        case eMailType_ScoutReport:
        case eMailType_AlienReport:
        case eMailType_InviteGuild:
            isThere(false);
            return;
        default:
            return;
    }
}

void SystemMailContentUI::ShowItemList(const Items& items) {
    HOTFIX(ShowItemList, items);
    StateSwitch->Switch(int(State::Items));
    // A cash mail shown earlier may have left the gold and the bonus on, so a plain list puts them
    // away.
    ItemRootObj->SetActive(false);
    ShowBonusEvent.Raise(false);
    SetItemList(items);
    InitItemList();
}

void SystemMailContentUI::SetItemList(const Items& items) {
    HOTFIX(SetItemList, items);
    // The list is replaced, not extended. An id without a setting is logged and skipped: of three
    // items with one unknown, two remain, in their order. Entries must not be null.
    _itemList.clear();
    for (const auto& info : items) {
        const auto* const setting = TableManager::ItemSettings::Get(info->id);
        if (!setting) {
            Debug::LogErrorFormat("a mail tells of the unknown item {0}", int(info->id));
            continue;
        }
        _itemList.push_back(std::make_shared<ItemInfoBind>(*setting));
        _itemList.back()->Amount = info->amount;
    }
}

// Draws _itemList as it stands, so SetItemList has to run first; the same holds for
// InitRewardList.
void SystemMailContentUI::InitItemList() {
    HOTFIX(InitItemList);
    _itemIconList.Show(*ItemAmountIcon, _itemList,
                       [this](ItemInfoBindView& view, const auto& item) { InitItemInfo(view, item); });
}

void SystemMailContentUI::InitRewardList() {
    HOTFIX(InitRewardList);
    _rewardIconList.Show(*RewardItemAmount, _itemList,
                         [this](ItemInfoBindView& view, const auto& item) { InitItemInfo(view, item); });
}

void SystemMailContentUI::ShowCashItem(int amount, int bonus, const Items& items) {
    HOTFIX(ShowCashItem, amount, bonus, items);
    // Has to come first, since ShowItemList switches the gold and the bonus off and the lines
    // below decide anew. With amount 500 and bonus 0, the root and the first icon show, the bonus
    // icon is hidden and the event raises false.
    ShowItemList(items);
    ItemRootObj->SetActive(amount > 0);
    ShowGold(*CashItemIcon, amount);
    ShowGold(*CashBonusItemIcon, bonus);
    ShowBonusEvent.Raise(bonus > 0);
}

void SystemMailContentUI::ShowGold(ItemInfoBindView& view, int amount) {
    HOTFIX(ShowGold, view, amount);
    const auto* const gold = TableManager::ItemSettings::Get(ConstantDefine::GoldItemId);
    view.GetObject().SetActive(gold && amount > 0);
    // The report gives gold only as a number, so a bind is built for it below. With nothing to
    // show, the view is already hidden and its old contents can stay.
    if (!gold || amount <= 0) return;
    const auto item = std::make_shared<ItemInfoBind>(*gold);
    item->Amount = amount;
    InitItemInfo(view, item);
}

void SystemMailContentUI::InitItemInfo(ItemInfoBindView& view, const std::shared_ptr<ItemInfoBind>& item) {
    HOTFIX(InitItemInfo, view, item);
    view.InitView(item, ItemInfoBindView::NoNeed, false);
    view.onClick = {this, &SystemMailContentUI::ShowItemHint};
}

void SystemMailContentUI::ShowItemHint(int itemId, Engine::RectTransform* target) {
    HOTFIX(ShowItemHint, itemId, target);
    Utility::UI::UIManager::Instance()->Show(UIName::ItemHintUI, std::make_shared<ItemHintData>(itemId, target));
}
