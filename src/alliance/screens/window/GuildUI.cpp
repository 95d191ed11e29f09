/*
 * Runs the alliance's window with its four tabs and its ways to other windows. OnShow lets
 * TakeInitData settle the alliance and the tab, switches the panel, passes the id to the main view
 * and sets up the toggles. _uiInitData is what they share: Switch writes the current tab into it
 * and ShowTabs reads it. OnHide removes the handlers that OnShow's calls have added, so that the
 * next opening can add them again.
 */
#include "alliance/screens/window/GuildUI.h"

#include "alliance/GuildChangeEvents.h"
#include "alliance/screens/board/GuildBoardUI.h"
#include "alliance/screens/members/OwnAlliance.h"
#include "alliance/screens/window/GuildMainView.h"
#include "alliance/system/CountSystem.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Toggle.h"
#include "items/StorageInitData.h"
#include "player/screens/profile/PlayerWindows.h"
#include "player/system/PlayerSystem.h"
#include "protocol/messages/Alliance.h"
#include "protocol/messages/Mail.h"
#include "services/localisation/LanguageSwitcher.h"
#include "social/mail/MailSystem.h"
#include "social/screens/chat/ChatUI.h"
#include "tutorial/NewbieManager.h"
#include "ui/hints/HintManager.h"
#include "ui/switches/SceneObjectSwitch.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(GuildUI);

void GuildUI::OnStart() {
    HOTFIX(OnStart);
    UIRootHandler::OnStart();
    ShowGiftLevel();
    SubscribeProperty<int>(PropertyKey::GuildGiftLevel, &GuildUI::ShowGiftLevel);
}

void GuildUI::ShowGiftLevel() {
    HOTFIX(ShowGiftLevel);
    if (const auto* const counts = GetSubsystem<CountSystem>())
        GiftText->SetStringKey("{UI_GuiidGift_10009}", {counts->GiftLevel().Value()});
}

// Opening and closing.

void GuildUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    // Registered once, however often the window is shown. It belongs to _lossListener, apart from
    // the listeners that OnHide drops, and so is not added again.
    if (!std::exchange(_isListeningToLoss, true))
        EventSystem::Instance().RegisterListenerWithObject<CloseGuildRelatedUIEvent>(
            [this] {
                if (_isOfOwnAlliance) DestroyUI();
            },
            &_lossListener);
    // Stops before anything uses the data, because without an alliance there is nothing to show.
    if (!TakeInitData()) return DestroyUI();
    // Called directly because the toggles have no handlers yet on opening; ShowTabs sets the
    // toggle first and adds them afterwards, so it would not switch the panel.
    Switch(_uiInitData->UiType);
    MainView->OnShow(_uiInitData->GuildId);
    ShowTabs();
    RegisterListener<GuildJoinInfoResponseEvent>(&GuildUI::ShowTabs);
    const DetailGuildInfo* const own = OwnAlliance::Info();
    _isOfOwnAlliance = own && own->GuildId == _uiInitData->GuildId;
    if (_isOfOwnAlliance) NewbieManager::Instance()->CheckNewbieTeach(NewbieSourceType::GUI, int(UIName::GuildUI));
}

void GuildUI::OnReloaded() {
    HOTFIX(OnReloaded);
    // A hidden window can skip this, as OnShow loads everything anew.
    if (!IsVisible()) return;
    MainView->Refresh();
    ShowTabs();
}

bool GuildUI::TakeInitData() {
    HOTFIX(TakeInitData);
    // Accepts either the full data or a bare id, such as GuildText sends. Anything else leaves
    // fresh data with their default values.
    _uiInitData = std::dynamic_pointer_cast<GuildUIInitData>(InitData());
    if (!_uiInitData) {
        _uiInitData = std::make_shared<GuildUIInitData>();
        if (const int* const guildId = Engine::DataAs<int>(InitData())) _uiInitData->GuildId = *guildId;
    }
    if (!GetSubsystem<GuildSystem>()) return false;
    const DetailGuildInfo* const own = OwnAlliance::Info();
    // Id 0 stands for the player's own alliance: for a member of 42 it becomes 42, and for a
    // player without one the window cannot open.
    if (_uiInitData->GuildId == 0) {
        if (!own) return false;
        _uiInitData->GuildId = own->GuildId;
    }
    SetInitData(_uiInitData);
    // The other tabs need an own alliance, so a player without one lands on the first, whichever
    // was asked for.
    if (!own) _uiInitData->UiType = GuildUIType::GuildInfo;
    return true;
}

void GuildUI::OnHide() {
    HOTFIX(OnHide);
    UIRootHandler::OnHide();
    if (_uiInitData) SetInitData(_uiInitData);
    for (const auto& [toggle, type] : Tabs()) toggle->onValueChanged.RemoveOwnedBy(this);
    // Goes together with the removal above. Left true, the next ShowTabs would add no handlers and
    // the tabs would stop reacting.
    _init = false;
    GildGiftView->SetActive(false);
    MainView->OnHide();
    UnregisterAllEvent();
}

// The tabs.

std::array<GuildUI::Tab, 4> GuildUI::Tabs() const {
    // Both the adding and the removing of handlers go through this list, so a new tab has to be
    // entered here, and the array's size raised.
    return {Tab{GuildInfoToggle, GuildUIType::GuildInfo}, Tab{GiftToggle, GuildUIType::Gift},
            Tab{TechnologyToggle, GuildUIType::Technology}, Tab{BattleToggle, GuildUIType::BattleInfo}};
}

void GuildUI::ShowTabs() {
    HOTFIX(ShowTabs);
    for (const auto& [toggle, type] : Tabs()) {
        // If handlers are already attached, this does not switch again, since they ignore the type
        // that is already current.
        if (type == _uiInitData->UiType) toggle->SetOn(true);
        // All but the first are about the player's own alliance.
        toggle->SetInteractable(type == GuildUIType::GuildInfo || OwnAlliance::Info());
    }
    // This method runs again after a join or a reload; the flag keeps each toggle from getting a
    // second handler.
    if (std::exchange(_init, true)) return;
    for (const auto& [toggle, type] : Tabs())
        toggle->onValueChanged.Add(this, [this, type = type](bool isOn) {
            // A change of tab may report both the toggle going off and the one going on; only the
            // latter switches.
            if (isOn && _uiInitData->UiType != type) Switch(type);
        });
}

void GuildUI::Switch(GuildUIType type) {
    HOTFIX(Switch, type);
    _uiInitData->UiType = type;
    SetInitData(_uiInitData);
    // The panel is picked by the enum's number, so the switcher's entries must keep to the same
    // numbering.
    PanelSwitcher->Switch(int(type));
    // The technology to point at is handed over once. Coming back to this tab later raises the
    // event with null.
    if (type == GuildUIType::Technology) ShowTech.Raise(std::exchange(_uiInitData->GuildTechInfo, nullptr));
}

// The ways to other windows.

void GuildUI::OnClickContact() {
    HOTFIX(OnClickContact);
    if (const auto* const own = OwnAlliance::Info()) PlayerWindows::WriteTo(own->Leader);
}

void GuildUI::OnClickGuildMail() {
    HOTFIX(OnClickGuildMail);
    const auto* const own = OwnAlliance::Info();
    const auto* const player = GetSubsystem<PlayerSystem>();
    auto* const mail = GetSubsystem<MailSystem>();
    if (!own || !player || !mail) return;
    // Checked before any thread is looked up or made, so a member without the right only gets the
    // hint.
    if (!own->CheckAuthority(player->PlayerId().Value(), EGuildAuthority::eGA_GuildMail))
        return HintManager::PushHintMessage("UI_Guild_Audit_3");
    const std::string id = std::to_string(own->GuildId);
    MailModel::Group thread = mail->MailModelInst().GetMailGroupInfo(EMailType::eMailType_Guild, id);
    // Without earlier mail an empty thread is made under the same id, the alliance's number as
    // text, so the chat window gets a thread either way.
    if (!thread)
        thread =
            std::make_shared<MailGroupInfo>(id, own->Name, EMailType::eMailType_Guild, std::uint64_t(own->GuildId));
    UIManager::Instance()->Show(UIName::ChatUI, std::make_shared<ChatUI::ChatUIInitData>(thread));
}

void GuildUI::OnClickGuildMember() {
    HOTFIX(OnClickGuildMember);
    const auto* const own = OwnAlliance::Info();
    // Membership may have ended while the window was open; it then closes instead of opening the
    // member list.
    if (!own) return DestroyUI();
    const auto data = std::make_shared<GuildMemberUIInitData>();
    data->guildId = own->GuildId;
    UIManager::Instance()->Show(UIName::GuildMemberUI, data);
}

void GuildUI::OnClickGuildBuilding() {
    HOTFIX(OnClickGuildBuilding);
    UIManager::Instance()->Show(UIName::GuildBuildingUI);
}

void GuildUI::OnClickGuildBoard() {
    HOTFIX(OnClickGuildBoard);
    if (const auto* const own = OwnAlliance::Info())
        UIManager::Instance()->Show(UIName::GuildBoardUI,
                                    std::make_shared<GuildBoardUI::GuildBoardInitData>(own->GuildId));
}

void GuildUI::OnClickGuildStore() {
    HOTFIX(OnClickGuildStore);
    constexpr int AllianceStore = 2;
    const auto data = std::make_shared<StorageInitData>();
    data->storeType = AllianceStore;
    UIManager::Instance()->Show(UIName::StorageUI, data);
}
