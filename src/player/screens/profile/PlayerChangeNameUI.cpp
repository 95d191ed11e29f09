/*
 * Checks a typed name and uses an item, or buys one with gold, to rename the player or his
 * alliance. OnShow takes the limits and the kind of name from the init data, ShowPrice derives
 * item, price and state, and each change of the text updates the hint and both buttons. A click
 * goes through CheckedName, which tests the name again and remembers it. The window then closes on
 * a successful item result, or on a reload that finds the remembered name in place. The checks
 * read _initData, so OnShow must come before them.
 */
#include "player/screens/profile/PlayerChangeNameUI.h"

#include "alliance/GuildChangeEvents.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/text/Blanks.h"
#include "core/text/ORVUtility.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"
#include "engine/ui/Utf8.h"
#include "events/catalogue/ItemEvents.h"
#include "items/ItemSystem.h"
#include "items/MessageBoxUtility.h"
#include "player/ChangeNameInitData.h"
#include "player/filter/ForbiddenKeyHandler.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/ErrorCodes.h"
#include "protocol/messages/Records.h"
#include "services/localisation/LanguageSwitcher.h"
#include "services/localisation/LocalizationManager.h"
#include "tables/ItemInfoBind.h"
#include "tables/items/ItemEffectSettings.h"
#include "tables/items/ItemSettings.h"
#include "tables/player/WordSettings.h"
#include "ui/hints/HintManager.h"
#include "ui/switches/SceneObjectSwitch.h"
#include "views/items/ItemInfoBindView.h"

ENGINE_COMPONENT(PlayerChangeNameUI);

namespace {

// Several items can share the type, so the effect decides which kind of name one changes. The
// first match wins, and null means that the table has none.
const TableManager::ItemSetting* FindNameItem(EItemEffectType effectType) {
    constexpr int NameItemType = 275;
    if (const auto items = TableManager::ItemSettings::GetItemsByItemType(NameItemType))
        for (const auto* const item : *items)
            if (const auto* const effect = item->ItemEffectSetting(); effect && effect->Type == int(effectType))
                return item;
    return nullptr;
}

/// Empty for an alliance that the player does not have.
std::string PresentName(EItemEffectType effectType) {
    if (effectType == EItemEffectType::eCHANGE_NAME) {
        const auto* const player = GetSubsystem<PlayerSystem>();
        return player ? player->PlayerName().Value() : "";
    }
    const auto* const alliances = GetSubsystem<GuildSystem>();
    const auto* const own = alliances ? alliances->GuildInfo() : nullptr;
    // An effect that is neither the player's name nor the short name falls through to the
    // alliance's full name.
    return !own ? "" : effectType == EItemEffectType::eCHANGE_GUILD_SHORT_NAME ? own->ShortName : own->Name;
}

}  // namespace

void PlayerChangeNameUI::OnStart() {
    HOTFIX(OnStart);
    UIRootHandler::OnStart();
    // Generic, because the two events are different types that both carry ItemID and ErrorCode.
    const auto onResult = [this](const auto& event) { OnItemResult(event.ItemID, event.ErrorCode); };
    RegisterListener<OnUseItemResultEvent>(onResult);
    RegisterListener<OnBuyAndUseItemResultEvent>(onResult);
    SubscribeProperty<std::string>(PropertyKey::PlayerName, &PlayerChangeNameUI::OnReloaded);
    RegisterListener<GuildSettingModifyEvent>(&PlayerChangeNameUI::OnReloaded);
    // A window that opened while the connection came back has seen no items.
    RegisterListener<NotifyItemRefresh>([this](const NotifyItemRefresh& event) {
        // _initData is null until the first OnShow, and ShowPrice dereferences it.
        if (event.NeedRebuildAll && _initData) ShowPrice();
    });
    NameInput->ActivateInputField();  // it was not enabled yet when the window was shown first
}

void PlayerChangeNameUI::OnReloaded() {
    // The test for empty must come first. PresentName is also empty for a player without an
    // alliance, so two empty names would match and close the window. It also guards _initData,
    // since a wanted name exists only after OnShow.
    HOTFIX(OnReloaded);
    // The answer may be lost, but not the request.
    if (!_wantedName.empty() && _wantedName == PresentName(_initData->ItemEffectType)) DestroyUI();
}

void PlayerChangeNameUI::OnItemResult(int itemId, EErrorCode result) {
    HOTFIX(OnItemResult, itemId, result);
    const auto* const item = TableManager::ItemSettings::Get(itemId);
    // Success with any name item closes the window, not just with the one on show. A failure
    // leaves it open for another try.
    if (item && item->IsNameItem() && result == EErrorCode::eEC_Success) DestroyUI();
}

void PlayerChangeNameUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    const auto& data = Engine::TakeData<ChangeNameInitData>(InitData());
    // Points at the data inside InitData while sharing its ownership, so the data stays alive
    // without a copy.
    _initData = {InitData(), &data};
    // A name left from an earlier opening could match the present one and let the next reload
    // close the window.
    _wantedName.clear();
    NameInput->SetText("");
    NameInput->characterLimit = data.MaxLimit;
    NameInput->SetContentType(data.InputContentType);
    NameInput->SetValidator(this, &TableManager::EmojiFilterSettings::OnValidateInput);
    LimitHintText->SetStringKey(data.LimitHintText, {data.LimitHintParams.begin(), data.LimitHintParams.end()});
    if (!data.ChangeContentKey.empty()) TitleText->SetStringKey(data.ChangeContentKey);
    ShowPrice();
    // Draws the hint for an empty field and disables both buttons. It needs the characterLimit set
    // above, from which the remainder is counted.
    OnInputChanged("");
    NameInput->ActivateInputField();
}

void PlayerChangeNameUI::ShowPrice() {
    HOTFIX(ShowPrice);
    const auto* const item = FindNameItem(_initData->ItemEffectType);
    const auto* const items = GetSubsystem<ItemSystem>();
    _changeNameItem = item && items ? items->GetItem(item->ItemID) : nullptr;
    // A found _changeNameItem implies that item is not null, so the price can be read from it.
    _goldAmount = _changeNameItem ? item->GoldValuation : 0;
    using enum ChangeNameState;
    // Null means that there is nothing to use or buy. Otherwise the amount decides: 2 gives Item,
    // and 0 gives Gold.
    _state = !_changeNameItem ? None : _changeNameItem->Amount >= 1 ? Item : Gold;
    ItemIcon->InitView(_changeNameItem, ItemInfoBindView::NoNeed, false);
    GoldAmount->SetText(ORVUtility::ConvertIntToStringWithCommas(_goldAmount));
    StateSwitch->Switch(int(_state));
}

// Typing.

PlayerChangeNameUI::LimitCondition PlayerChangeNameUI::CheckLimitCondition(const std::string& text) const {
    HOTFIX(CheckLimitCondition, text);
    // Blanks are cut before measuring, so a name of blanks alone is Empty. With a MinLimit of 3,
    // two remaining units are TooShort and three are Normal.
    const std::string name(Core::CutBlanks(text));
    if (name.empty()) return LimitCondition::Empty;
    return Engine::Utf16Length(name) < _initData->MinLimit ? LimitCondition::TooShort : LimitCondition::Normal;
}

void PlayerChangeNameUI::DisplayLimitView(LimitCondition condition) {
    HOTFIX(DisplayLimitView, condition);
    // Length and forbidden names are judged apart, and both must pass. _namePassed has to be up to
    // date before this runs.
    for (Engine::Button* const button : {UseItemButton.Get(), UseGoldButton.Get()})
        button->SetInteractable(condition == LimitCondition::Normal && _namePassed);
}

void PlayerChangeNameUI::OnInputChanged(const std::string& text) {
    HOTFIX(OnInputChanged, text);
    // Counts the text as typed, without cutting blanks: a limit of 12 with 5 units typed leaves 7.
    const std::string left = std::to_string(NameInput->characterLimit - Engine::Utf16Length(text));
    std::string remainder = Core::Format("<color=#BDD1EB>{0}</color>",
                                         LocalizationManager::GetTextValue("{UI_PlayerInfo_CharactersLeft}", {left}));
    // CheckCustomName answers true for a name that is refused, hence the negation.
    // DisplayLimitView reads the result below.
    _namePassed = !ForbiddenKeyHandler::CheckCustomName(text);
    if (!_namePassed)
        remainder += Core::Format(" <color=#F47C7C>{0}</color>", LocalizationManager::GetTextValue("{Message_100137}"));
    RemainderText->SetText(remainder);
    DisplayLimitView(CheckLimitCondition(text));
}

void PlayerChangeNameUI::OnInputEndEdit(const std::string& text) {
    HOTFIX(OnInputEndEdit, text);
    // Relies on _namePassed from the last change and tests only the length again.
    DisplayLimitView(CheckLimitCondition(text));
}

// Renaming.

std::shared_ptr<Wire::Parameters> PlayerChangeNameUI::CheckedName() {
    HOTFIX(CheckedName);
    const std::string name(Core::CutBlanks(NameInput->GetText()));
    // The missing item is caught here, so a caller that gets a name may use _changeNameItem
    // without a test of its own.
    if (!_changeNameItem || CheckLimitCondition(name) != LimitCondition::Normal) return nullptr;
    // This word test is not made while typing, so a name with enabled buttons can still fail here.
    // If both tests fail, only the hint for this one appears.
    const bool isOffensive = ForbiddenKeyHandler::CheckIllegalWord(name);
    if (isOffensive || ForbiddenKeyHandler::CheckCustomName(name)) {
        HintManager::PushHintMessage(isOffensive ? "Message_100122" : "Message_100137");
        return nullptr;
    }
    // Stored before the request goes out, so that OnReloaded can recognise the new name even when
    // no item result arrives.
    _wantedName = name;
    auto parameters = std::make_shared<Wire::Parameters>();
    parameters->sParams.push_back(name);
    return parameters;
}

void PlayerChangeNameUI::OnClickUseItem() {
    HOTFIX(OnClickUseItem);
    auto* const items = GetSubsystem<ItemSystem>();
    const auto name = CheckedName();
    const TableManager::ConditionSetting* failed = nullptr;
    // A null name ends here as well, after CheckedName has given a hint if the name was forbidden.
    // When sending fails, failed tells the two cases apart: a condition that was not met gets its
    // own message, and anything else the general one.
    if (!items || !name || items->SendUseItem(_changeNameItem->Id, failed, 1, name)) return;
    if (failed)
        items->ShowUseItemFailCondition(failed);
    else
        HintManager::PushHintMessage("{Message_100066}", {_changeNameItem->BaseData->FullName()});
}

void PlayerChangeNameUI::OnClickUseGold() {
    HOTFIX(OnClickUseGold);
    auto* const items = GetSubsystem<ItemSystem>();
    const auto* const player = GetSubsystem<PlayerSystem>();
    const auto name = CheckedName();
    if (!items || !player || !name) return;
    // Gold matters only when the item has to be bought: at a price of 500, 499 stops here and 500
    // goes on.
    if (_state == ChangeNameState::Gold && player->Gold().Value() < _goldAmount)
        return MessageBoxUtility::GoldNotEnough();
    items->AskBuyAndUseItemByItemID(_changeNameItem->Id, 1, name);
}
