/*
 * Runs one window with two halves that open and close separately: the bubble and the detail panel.
 * OnShow picks a Show method by the type in the data; items, parts and taps inside the panel all
 * meet in ShowItemHint, which fills the bubble or passes the item on to the panel. The item and
 * captain shown last are kept in members, since later taps and the extra text read them. Whoever
 * closes a half calls CheckDestoryUI afterwards, which ends the window once neither is open.
 */
#include "items/screens/hints/ItemHintUI.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "captains/Captain.h"
#include "captains/CaptainSystem.h"
#include "captains/screens/captain/CaptainUI.h"
#include "core/log/Debug.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Button.h"
#include "items/ItemSystem.h"
#include "player/abilities/AbilitySet.h"
#include "services/localisation/LocalizationManager.h"
#include "ships/screens/parts/PartSettingView.h"
#include "social/screens/reports/BattleReportEquipmentItemUI.h"
#include "tables/StorageItemBind.h"
#include "tables/items/AbilitySettings.h"
#include "tables/items/ItemEffectSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/items/ItemTypes.h"
#include "tables/items/RewardSettings.h"
#include "tables/ships/CaptainRankSettings.h"
#include "tables/ships/CaptainSettings.h"
#include "tables/ships/PartSettings.h"
#include "ui/images/UISpriteAnimation.h"
#include "ui/windows/UIManager.h"
#include "views/items/DetailWindowView.h"
#include "views/items/ItemInfoBindView.h"

ENGINE_COMPONENT(ItemHintUI);

namespace {

/// The texts and pictures of the states are in another order than their ids.
int ShownStateOf(int stateID) {
    // 1 becomes 4, 3 becomes 1 and 4 becomes 3; other ids, such as 2, stay as they are.
    return stateID == 1 ? 4 : stateID == 3 ? 1 : stateID == 4 ? 3 : stateID;
}

}  // namespace

void ItemHintUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    // Both halves start closed, so the check at the end sees just what this call has opened.
    DetailTemplate->Hide();
    SetBubbleActive(false);
    const Engine::DataPtr data = InitData();
    // The type is read through the base data first and decides which class the data is then taken
    // as, so the two must agree.
    switch (Engine::TakeData<ItemHintBaseData>(data).Type) {
        using enum ItemHintBaseData::ShowType;
        case Hint: {
            const auto& hint = Engine::TakeData<ItemHintData>(data);
            ShowItemHint(hint.Target, hint.ItemInfo, ItemQualityLevel::NoQuality, 0);
            break;
        }
        case Detail:
            ShowDetail(Engine::TakeData<ItemDetailData>(data).StoreItemInfo);
            break;
        case DetailList: {
            const auto& list = Engine::TakeData<ItemDetailListData>(data);
            ShowDetailList(list.Title, list.Hint, list.ItemInfo, list.IsStoreName, list.ItemList);
            break;
        }
        case Part: {
            const auto& part = Engine::TakeData<ItemPartData>(data);
            ShowPart(part.PartInfo, part.Target);
            break;
        }
        case Effect: {
            const auto& effect = Engine::TakeData<ItemEffectData>(data);
            ShowEffect(effect.StateID, effect.Target);
            break;
        }
    }
    // With nothing to show it would only take the next back key.
    CheckDestoryUI();
}

// The common way for items and parts. Without an item it returns before touching either half, so
// an open panel stays as it is and OnShow's last check can close an empty window. Quality and
// level matter for ship parts alone.
void ItemHintUI::ShowItemHint(Engine::RectTransform* target, std::shared_ptr<ItemInfoBind> itemInfo,
                              ItemQualityLevel quality, int level) {
    HOTFIX(ShowItemHint, target, itemInfo, quality, level);
    if (!itemInfo) return Debug::LogError("There is no such item to explain", LogTagEx::UI);
    _itemInfo = std::move(itemInfo);
    const TableManager::ItemSetting& item = *_itemInfo->BaseData;
    const auto type = EItemType(item.Type);
    // A medal's TargetIndex is its captain's id. This has to come before RefreshAmount and
    // GetExtraContent, which look the medal and the captain up by these members.
    if (type == EItemType::eCAPTAIN_MEDAL) {
        _captainID = item.TargetIndex;
        _captain = Captain::GetFullCaptain(_captainID);
    }
    RefreshAmount(type);
    // An item whose reward is in the tables goes straight to the panel and the bubble is left
    // alone. When the tap came from the panel itself, the panel is filled anew with that item.
    if (item.AvailablePreview && TableManager::RewardSettings::Get(item.TargetIndex))
        return ShowDetail(std::make_shared<StorageItemBind>(_itemInfo, nullptr, ""));

    ResizeWindow(target);
    SetBubbleActive(true);
    ShowIcon(*ItemIcon);
    ItemIcon->InitView(_itemInfo, ItemInfoBindView::NoNeed, false);
    NameText->SetStringKey(item.FullName());
    InfoText->SetStringKey(item.FullItemInfo());
    TypeText->SetStringKey(TableManager::ItemTypeLabelSettings::GetItemTypeName(item));
    OwnText->GetObject().SetActive(TableManager::ItemHaveSettings::IsShowOwnAmount(item.ItemID));

    // DescribePart replaces the icon and the type and info texts set above. A quality below 1 is
    // raised to 1 before the part's tables are asked.
    if (type == EItemType::ePART) {
        DetailIcon->SetActive(false);
        return DescribePart(item.TargetIndex, std::max(int(quality), 1), level);
    }
    const bool isMedal = type == EItemType::eCAPTAIN_MEDAL;
    // A medal leads to its captain even if it has a preview. Another previewed item gets here only
    // when its reward was not found above; the rest just close the bubble on a tap.
    ItemIcon->onClick = {this, isMedal                 ? &ItemHintUI::ShowCaptain
                               : item.AvailablePreview ? &ItemHintUI::ShowDetailByItemHint
                                                       : &ItemHintUI::ClickEmptyItem};
    DetailIcon->SetActive(isMedal || item.AvailablePreview);
    SetExtraContent(GetExtraContent(type));
}

// Expects ShowItemHint to have filled the bubble already: if the part is missing, the item's own
// icon and texts remain and just the extra text is hidden.
void ItemHintUI::DescribePart(int partId, int quality, int level) {
    HOTFIX(DescribePart, partId, quality, level);
    const auto* const part = TableManager::PartBaseSettings::Get(partId);
    if (!part) {
        Debug::LogErrorFormat("There is no part {0} to explain", partId, LogTagEx::UI);
        return SetExtraContent("");
    }
    ShowIcon(*EquipmentIcon);
    EquipmentIcon->Init(partId, quality, level);
    TypeText->SetStringKey(Core::Format("{0} {1}", PartSettingView::GetShipLanguageKey(part->Ship),
                                        PartSettingView::GetEquipLanguageKey(part->Type)));
    InfoText->SetStringKey(part->GetSkillString(quality));
    AbilitySet abilities(false);
    // Here the level comes before the quality, while Init above takes them the other way round.
    // Both are ints, so the compiler would not notice a swap.
    abilities.AddAbilityIDList(part->GetAbilityIDList(level, quality), 1);
    SetExtraContent(abilities.AbilityString());
}

// Medals are counted by the captain system, other items by the inventory. If the system or the
// medal is not there, the amount that came with the item stands. The item is shared, so its other
// holders see the new amount too.
void ItemHintUI::RefreshAmount(EItemType type) {
    HOTFIX(RefreshAmount, type);
    if (type != EItemType::eCAPTAIN_MEDAL) {
        if (const auto* const items = GetSubsystem<ItemSystem>())
            _itemInfo->Amount = items->GetItemAmount(_itemInfo->Id);
    } else if (const auto* const captains = GetSubsystem<CaptainSystem>()) {
        if (const auto medal = captains->MedalGroupInst().GetMedal(_captainID)) _itemInfo->Amount = medal->Count;
    }
}

// Builds the lines for a medal: ship type, one line per skill, closing text. The type is tested as
// well as the captain, because _captainID and _captain may still belong to a medal shown earlier.
// An empty result makes SetExtraContent hide the text.
std::string ItemHintUI::GetExtraContent(EItemType type) const {
    HOTFIX(GetExtraContent, type);
    using namespace TableManager;
    const CaptainSetting* const captain = CaptainSettings::Get(_captainID);
    if (type != EItemType::eCAPTAIN_MEDAL || !captain || !_captain) return "";
    std::string lines = "{UI_CaptainMedalItemInfo_Ship}" + captain->ShipTypeStringKey() + "\n";
    int place = 0;
    for (const int skillId : _captain->GetSkillList(true)) {
        // The place advances before anything is skipped, so ranks stay matched to skills: if the
        // second skill has no ability, the third still gets rank 3.
        const CaptainRankSetting* const rank = CaptainRankSettings::GetSkillRank(++place);
        const CaptainSkillSetting* const skill = CaptainSkillSettings::Get(skillId);
        const AbilitySetting* const ability = skill ? AbilitySettings::Get(skill->Ability) : nullptr;
        // An ability is looked up only through a skill, so this test covers a null skill as well.
        if (!rank || !ability) continue;
        lines += LocalizationManager::GetTextValue("{UI_CaptainMedalItemInfo_Skill}", {rank->Name}) + skill->Name +
                 ability->ValueString(_captain->Quality, true) + "\n";
    }
    return lines + "{UI_CaptainMedalItemInfo_Final}";
}

void ItemHintUI::SetExtraContent(const std::string& content) {
    HOTFIX(SetExtraContent, content);
    ExtraContentText->SetStringKey(content);
    ExtraContentText->GetObject().SetActive(!content.empty());
}

// Uses the same bubble as items do. State 3 is shown as 1, so it takes the pictures with StateID 1
// and the texts of UI_Stage_State1.
void ItemHintUI::ShowEffect(int stateID, Engine::RectTransform* target) {
    HOTFIX(ShowEffect, stateID, target);
    ResizeWindow(target);
    SetBubbleActive(true);
    const int shown = ShownStateOf(stateID);
    for (const auto& state : StateSprites) {
        if (state->StateID != shown) continue;
        // The frames are copied out, because ChangeSprites takes the list over and StateSprites
        // must keep its own for the next time.
        UISpriteAnimation::Sprites frames;
        for (const auto& frame : state->Sprites) frames.push_back(frame);
        EffectIcon->ChangeSprites(std::move(frames));
        break;
    }
    ShowIcon(*EffectIcon);
    NameText->SetStringKey(Core::Format("UI_Stage_State{0}", shown));
    InfoText->SetStringKey(Core::Format("UI_Stage_State{0}_Info", shown));
    // An effect has no type, extra text or owned amount; what an item may have left there is
    // cleared or hidden.
    TypeText->SetStringKey("");
    SetExtraContent("");
    OwnText->GetObject().SetActive(false);
    DetailIcon->SetActive(false);
}

// A part is explained through the item that stands for it; its quality and level come from the
// view data, not from that item.
void ItemHintUI::ShowPart(const PartViewInitData& partInfo, Engine::RectTransform* target) {
    HOTFIX(ShowPart, partInfo, target);
    const auto* const item =
        partInfo.setting ? TableManager::ItemSettings::GetItemsByPartID(partInfo.setting->PartID) : nullptr;
    ShowItemHint(target, ItemHintData::NoneOf(item), ItemQualityLevel(partInfo.quality), partInfo.level);
}

void ItemHintUI::ShowDetail(const Entry& item) {
    HOTFIX(ShowDetail, item);
    DetailTemplate->InitDetailView(item);
    // A tap on an entry comes back through ShowDetailItemHint, which can lay the bubble over the
    // panel.
    DetailTemplate->onShowHint = {this, &ItemHintUI::ShowDetailItemHint};
}

void ItemHintUI::ShowDetailList(const std::string& title, const std::string& hint, const Entry& item, bool isStoreName,
                                const Entries& itemList) {
    HOTFIX(ShowDetailList, title, hint, item, isStoreName, itemList);
    DetailTemplate->InitView(title, hint, item, isStoreName, itemList);
    DetailTemplate->onShowHint = {this, &ItemHintUI::ShowDetailItemHint};
}

void ItemHintUI::ShowDetailItemHint(int itemId, Engine::RectTransform* target) {
    HOTFIX(ShowDetailItemHint, itemId, target);
    ShowItemHint(target, ItemHintData::NoneOf(TableManager::ItemSettings::Get(itemId)), ItemQualityLevel::NoQuality, 0);
}

// The captain comes from the medal shown last; neither parameter is used. The hint is closed
// before the captain's window is opened.
void ItemHintUI::ShowCaptain(int itemId, Engine::RectTransform* target) {
    HOTFIX(ShowCaptain, itemId, target);
    DestroyUI();
    UIManager& windows = *UIManager::Instance();
    if (windows.IsShow(UIName::CaptainUI)) windows.DestroyUI(UIName::CaptainUI);  // it would keep its captain
    windows.Show(UIName::CaptainUI, std::make_shared<CaptainUI::CaptainInitData>(_captain, nullptr));
}

void ItemHintUI::ShowDetailByItemHint(int itemId, Engine::RectTransform* target) {
    HOTFIX(ShowDetailByItemHint, itemId, target);
    // Hides the bubble directly, not through OnClickReturn: its check would end the window before
    // the panel is open. The check follows once the panel has been filled.
    SetBubbleActive(false);
    const auto* const items = GetSubsystem<ItemSystem>();
    // Without an inventory the item already shown serves instead.
    ShowDetail(std::make_shared<StorageItemBind>(items ? items->GetItem(itemId) : _itemInfo, nullptr, ""));
    CheckDestoryUI();
}

void ItemHintUI::ClickEmptyItem(int itemId, Engine::RectTransform* target) {
    HOTFIX(ClickEmptyItem, itemId, target);
    OnClickReturn();
}

// Bubble and mask change together, so the state of HintWindow alone can tell whether the bubble is
// open.
void ItemHintUI::SetBubbleActive(bool isActive) {
    HOTFIX(SetBubbleActive, isActive);
    HintWindow->GetObject().SetActive(isActive);
    BackgroundMask->GetObject().SetActive(isActive);
}

void ItemHintUI::ShowIcon(const Engine::Component& icon) {
    HOTFIX(ShowIcon, icon);
    for (Engine::SceneObject* const one :
         {&ItemIcon->GetObject(), &EquipmentIcon->GetObject(), &EffectIcon->GetObject()})
        one->SetActive(one == &icon.GetObject());
}

void ItemHintUI::OnEscape() {
    HOTFIX(OnEscape);
    OnClickReturn();
}

// Takes one step back per call. With both halves open, the first call closes the bubble and the
// second the panel, and with it the window.
void ItemHintUI::OnClickReturn() {
    HOTFIX(OnClickReturn);
    if (HintWindow->GetObject().IsActiveSelf())
        SetBubbleActive(false);
    else
        DetailTemplate->Hide();
    CheckDestoryUI();
}

void ItemHintUI::CheckDestoryUI() {
    HOTFIX(CheckDestoryUI);
    if (!HintWindow->GetObject().IsActiveSelf() && !DetailTemplate->GetObject().IsActiveSelf()) DestroyUI();
}
