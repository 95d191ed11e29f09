/*
 * Runs the window in which a position is made or changed. OnShow hands ListView the data that the
 * window was opened with, and the window closes itself once a matching answer reports success.
 * OnReloaded compares that data with the model, so that an edit doesn't go on from an outdated
 * state.
 */
#include "alliance/screens/positions/GuildEditAuthorityUI.h"

#include "alliance/GuildAnswerEvents.h"
#include "alliance/model/GuildMemberInfo.h"
#include "alliance/screens/members/OwnAlliance.h"
#include "alliance/screens/positions/AuthorityEditListView.h"
#include "app/CommonNames.h"
#include "core/log/Debug.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ui/hints/HintManager.h"
#include "ui/lists/ListScrollRect.h"

ENGINE_COMPONENT(GuildEditAuthorityUI);

void GuildEditAuthorityUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    RegisterListener(&GuildEditAuthorityUI::OnAdded);
    RegisterListener(&GuildEditAuthorityUI::OnModified);
    const auto& data = Engine::TakeData<EditAuthorityInfoData>(InitData());
    ListView->Set(data);
    UITitle->SetStringKey(data.Action == AuthorityEditAction::Edit ? "UI_Guild_GuildAuthority_20"
                                                                   : "UI_Guild_GuildAuthority_3");
}

void GuildEditAuthorityUI::OnReloaded() {
    HOTFIX(OnReloaded);
    const auto& data = Engine::TakeData<EditAuthorityInfoData>(InitData());
    // A new position isn't in the model yet, so there is nothing to compare.
    if (data.Action != AuthorityEditAction::Edit) return;
    const auto position = OwnAlliance::Members().GuildAuthority.GetAuthorityInfo(data.Info->PositionId);
    // The position has been deleted meanwhile, which leaves nothing to edit.
    if (!position) return DestroyUI();
    // Compared with the state that the window was opened with, not with the player's unsent
    // choices, so a reload without an outside change leaves those alone.
    if (position->AuthorityFlag == data.Info->AuthorityFlag && position->IconId == data.Info->IconId) return;
    // Another officer has changed it, which must not be undone.
    const auto present = std::make_shared<EditAuthorityInfoData>(data.Action, position);
    // The next reload compares with this state. From here on data may refer to an object that has
    // been replaced, so ListView gets present.
    SetInitData(present);
    ListView->Set(*present);
}

void GuildEditAuthorityUI::OnHide() {
    HOTFIX(OnHide);
    UIRootHandler::OnHide();
    UnregisterAllEvent();
}

void GuildEditAuthorityUI::OnAdded(const AddPositionResponseEvent& event) {
    HOTFIX(OnAdded, event);
    // The window stays open, so the player can change the input and try again.
    if (event.Result != EGuildResultPosition::eGRP_Success)
        return Debug::LogErrorFormat("add new position fail result:{0}", event.Result);
    HintManager::PushHintMessage("{UI_Guild_GuildAuthorityPanel_3}");
    DestroyUI();
}

void GuildEditAuthorityUI::OnModified(const ModifyPositionResponseEvent& event) {
    HOTFIX(OnModified, event);
    // A late answer may be about a position that was edited before.
    if (event.Result != EGuildResultPosition::eGRP_Success || event.PositionId != ListView->PositionId()) return;
    HintManager::PushHintMessage("{UI_Guild_GuildAuthority_14}");
    DestroyUI();
}
