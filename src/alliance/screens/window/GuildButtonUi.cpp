/*
 * Keeps the main screen's alliance button in step with the player's membership: its label, its
 * gift effect and the windows that depend on it. OnStart sets the first state and registers
 * listeners that adjust it when the player joins or is removed. The gift effect depends on a
 * tutorial flag and on membership together.
 */
#include "alliance/screens/window/GuildButtonUi.h"

#include "alliance/GuildChangeEvents.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/object/ComponentClass.h"
#include "protocol/messages/Store.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tutorial/NewbieSystem.h"
#include "ui/messages/MessageBoxManager.h"
#include "ui/windows/UIManager.h"
#include "ui/windows/UISetting.h"

ENGINE_COMPONENT(GuildButtonUi);

namespace {

bool IsMemberOfAnAlliance() {
    const auto* const guilds = GetSubsystem<GuildSystem>();
    return guilds && guilds->IsJoinGuild();
}

}  // namespace

void GuildButtonUi::OnStart() {
    const auto* const tutorial = GetSubsystem<NewbieSystem>();
    // Without the tutorial's subsystem the flag counts as not set, so the effect is asked for.
    SetJoinGuildGiftEffect(!tutorial || !tutorial->GetNewbieFlagState(NewbieFlag::JoinGuildGift));
    RegisterListener<GuildJoinInfoResponseEvent>([this] {
        SetJoinGuildGiftEffect(false);
        RefreshGuildText(true);
    });
    RegisterListener<KickByGuildNotifyEvent>([this] {
        RefreshGuildText(false);
        CloseGuildWindows();
    });
    RegisterListener<LevelGuildEvent>([this] { RefreshGuildText(false); });
    RefreshGuildText(IsMemberOfAnAlliance());
}

void GuildButtonUi::CloseGuildWindows() {
    using enum UIName;
    UIManager& windows = *UIManager::Instance();
    auto& boxes = *Utility::MessageBoxManager::Instance();
    bool isOpen = false;
    // Windows are found by the spelling of their enum name. One that belongs to the alliance but
    // does not begin with "Guild" is missed here and has to be listed below.
    for (const Core::EnumEntry& entry : Core::EnumEntries<UIName>()) {
        const auto name = UIName(entry.value);
        const auto* const window = windows.GetSetting(name);
        if (!entry.name.starts_with("Guild") || !window || !window->IsAlive()) continue;
        // A window that is hidden now but due to come back counts as open too; otherwise it could
        // return after the player has left.
        isOpen |= window->IsShow() || windows.IsToComeBack(name);
        if (boxes.IsAwaitedIn(window->RootHandle()->GetObject())) boxes.Dismiss();
    }
    if (!isOpen) return;
    // What lies above them is about the alliance too, or leads back to it.
    windows.DestroyAllBacktrack();
    for (const UIName dialog : {GuildEditAuthorityUI, PlayerChangeNameUI, LanguageSelectionUI, GiftStoreUI,
                                ReinforcementAmountUI, ResourceUseUI})
        if (windows.IsShow(dialog)) windows.DestroyUI(dialog);
}

void GuildButtonUi::SetJoinGuildGiftEffect(bool enable) {
    auto* const tutorial = GetSubsystem<NewbieSystem>();
    const bool hasGift = tutorial && tutorial->GetNewbieFlagState(NewbieFlag::JoinGuildGift);
    // The gift can still be earned here. Only a call with true changes anything; false leaves the
    // effect as it is.
    if (!hasGift && !IsMemberOfAnAlliance()) {
        if (enable) SwitchEffect(true);
        return;
    }
    // A member whose flag is not set yet has it requested as finished. In either case the effect
    // goes off, whatever enable says.
    if (!hasGift && tutorial) tutorial->RequestFinishNewbie(int(NewbieFlag::JoinGuildGift));
    SwitchEffect(false);
}

void GuildButtonUi::RefreshGuildText(bool join) {
    // The label is an optional field, so a button without one is left as it is.
    if (GuildText) GuildText->SetStringKey(join ? "{MainUI_Guild}" : "{UI_Guild_JoinGuild_1}");
}

void GuildButtonUi::SwitchEffect(bool value) {
    // The two objects are alternatives: the effect stands in for the plain button, and exactly one
    // is switched on.
    GiftEffect->SetActive(value);
    GuildButton->SetActive(!value);
}
