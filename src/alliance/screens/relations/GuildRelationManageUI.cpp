/*
 * Shows the alliance's relations in tabs for allies, friendly and hostile alliances and open
 * applications. ShowTabs fills the tabs and opens one. Later answers and notices don't refill
 * them: RefreshRelation moves a single alliance to the tab where it belongs, and some failed
 * answers remove it. Results such as a missing permission give a hint and close a window.
 */
#include "alliance/screens/relations/GuildRelationManageUI.h"

#include "alliance/GuildAnswerEvents.h"
#include "alliance/screens/relations/GuildRelationTabButton.h"
#include "alliance/screens/relations/RelationListContentFiller.h"
#include "alliance/system/GuildSystem.h"
#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/object/ComponentClass.h"
#include "engine/script/Hotfix.h"
#include "events/catalogue/GuildRelationEvents.h"
#include "ui/hints/HintManager.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(GuildRelationManageUI);

namespace {

// The window to close is named by the caller and needn't be the one that got the answer.
void HintAndClose(const char* key, UIName window) {
    HintManager::PushHintMessage(key);
    UIManager::Instance()->DestroyUI(window);
}

}  // namespace

void GuildRelationManageUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    RegisterListener(&GuildRelationManageUI::OnRecvModifyRelation);
    RegisterListener(&GuildRelationManageUI::OnRecvCancelApplication);
    RegisterListener(&GuildRelationManageUI::OnRecvReplyApplication);
    RegisterListener(&GuildRelationManageUI::OnRecvRelationUpdateNotify);
    ListContentFiller->Clear();
    ShowTabs();
}

void GuildRelationManageUI::ShowTabs() {
    HOTFIX(ShowTabs);
    using enum EGuildRelation;
    // All are filled before one is shown, since filling turns a tab off.
    GuildRelationTabButton* first = nullptr;
    // Remembers the first tab that has entries, so the order of the calls below decides which
    // opens: with 0 allies, 2 friendly and 5 hostile it is the friendly tab. If all are empty, it
    // is the allies' tab.
    const auto note = [&first](GuildRelationTabButton& tab, int count) {
        if (!first && count > 0) first = &tab;
    };
    note(*AlliesButton, AlliesButton->Init(eAlliance));
    note(*FriendlyButton, FriendlyButton->Init(eFriendly));
    note(*HostileButton, HostileButton->Init(eHostile));
    const bool mayEdit = MayEdit();
    ApplicationButton->GetObject().SetActive(mayEdit);
    // Without the permission the tab is hidden, so it must not be picked as the one to open.
    if (mayEdit) note(*ApplicationButton, ApplicationButton->Init());
    (first ? *first : *AlliesButton).ShowListView();
}

void GuildRelationManageUI::OnReloaded() {
    HOTFIX(OnReloaded);
    const bool mayEdit = MayEdit();
    // The player has lost the permission while looking at the applications. Their tab has to be
    // hidden, so another is chosen.
    if (ApplicationButton->IsOn() && !mayEdit) return ShowTabs();
    ApplicationButton->GetObject().SetActive(mayEdit);
    if (mayEdit) ApplicationButton->Init();
    for (auto* const tab : {AlliesButton.Get(), FriendlyButton.Get(), HostileButton.Get(), ApplicationButton.Get()})
        tab->Reload();
}

bool GuildRelationManageUI::MayEdit() {
    HOTFIX_STATIC(GuildRelationManageUI, MayEdit);
    const auto* const guilds = GetSubsystem<GuildSystem>();
    // Without a guild system nobody may edit.
    return guilds && guilds->CheckPermission(EGuildAuthority::eGA_EditGuildRelation);
}

void GuildRelationManageUI::OnHide() {
    HOTFIX(OnHide);
    UIRootHandler::OnHide();
    UnregisterAllEvent();
}

void GuildRelationManageUI::RefreshRelation(const std::shared_ptr<const Wire::GuildRelation>& relation) {
    HOTFIX(RefreshRelation, relation);
    if (!relation) return;
    // The received record is const, so the tabs get a copy, which the application tab and a
    // relation tab can share.
    const auto record = std::make_shared<Wire::GuildRelation>(*relation);
    const int guildId = relation->packGuildId;
    // An application from either side keeps the alliance in this tab; once neither is open, it is
    // taken out. This doesn't depend on the type checked below.
    if (relation->beInvited || relation->inviting)
        ApplicationButton->Add(record);
    else
        ApplicationButton->Remove(guildId);

    using enum EGuildRelation;
    const auto type = relation->relationType.As<EGuildRelation>();
    // The check needs eNeutral and eAlliance to be the lowest and highest of the four values.
    // Outside that range the three tabs are left as they are.
    if (type < eNeutral || type > eAlliance) return;
    const std::pair<EGuildRelation, GuildRelationTabButton*> tabs[] = {
        {eHostile, HostileButton}, {eFriendly, FriendlyButton}, {eAlliance, AlliesButton}};
    // The alliance goes into the tab of its type and out of the other two: from hostile to
    // friendly, it leaves HostileButton and enters FriendlyButton. eNeutral has no tab, so it
    // leaves all three.
    for (const auto& [kind, tab] : tabs) kind == type ? tab->Add(record) : tab->Remove(guildId);
}

// Answers and news.

void GuildRelationManageUI::OnRecvRelationUpdateNotify(const RelationUpdateNotifyEvent& event) {
    HOTFIX(OnRecvRelationUpdateNotify, event);
    RefreshRelation(event.guildRelation);
}

void GuildRelationManageUI::OnRecvModifyRelation(const ModifyRelationResponseEvent& event) {
    HOTFIX(OnRecvModifyRelation, event);
    using enum EGuildResultRelation;
    switch (event.Result) {
        case eGRR_Unknown:
            return HintAndClose("UI_Guild_Feedback_17", uiName());
        case eGRR_Success:
            return RefreshRelation(event.GuildRelation);
        case eGRR_NotJoinGuild:
            return HintAndClose("UI_Guild_Audit_2", uiName());
        case eGRR_NoAuthority:
            return HintAndClose("UI_GuildBuilding_BuildPermissions", uiName());
        case eGRR_GuildNotExist:
            // The other alliance is gone, so its entries go too, but the window stays open.
            HintManager::PushHintMessage("UI_Guild_GuildSettingBasic_4");
            if (event.GuildRelation)
                for (GuildRelationTabButton* const tab :
                     {AlliesButton.Get(), FriendlyButton.Get(), HostileButton.Get()})
                    tab->Remove(event.GuildRelation->packGuildId);
            return;
        default:
            return;
    }
}

void GuildRelationManageUI::OnRecvCancelApplication(const CancelApplicationAlliesResponseEvent& event) {
    HOTFIX(OnRecvCancelApplication, event);
    using enum EGuildResultCancelAlliance;
    switch (event.Result) {
        case eGRCA_Unknown:
            return HintAndClose("UI_Guild_Feedback_17", uiName());
        case eGRCA_Success: {
            HintManager::PushHintMessage("UI_GuildRelation_4");
            // The other alliance may have asked as well, which still waits for an answer.
            const auto* const guilds = GetSubsystem<GuildSystem>();
            const auto left = guilds && guilds->GuildInfo() ? guilds->GuildInfo()->GetRelation(event.GuildId) : nullptr;
            if (left && left->beInvited) return ApplicationButton->Add(left);
            return ApplicationButton->Remove(event.GuildId);
        }
        case eGRCA_NotJoinGuild:
            return HintAndClose("UI_Guild_Audit_2", UIName::GuildManageUI);
        case eGRCA_NoAuthority:
            return HintAndClose("UI_GuildBuilding_BuildPermissions", uiName());
        case eGRCA_GuildNotExist:
            HintManager::PushHintMessage("UI_Guild_GuildSettingBasic_4");
            return ApplicationButton->Remove(event.GuildId);
        default:
            return;
    }
}

void GuildRelationManageUI::OnRecvReplyApplication(const ReplayAlliesApplicationResponse& event) {
    HOTFIX(OnRecvReplyApplication, event);
    using enum EGuildResultReplyAlliance;
    // For an application that can no longer be answered: it disappears from the tab, and the
    // window stays open. The id comes from the relation, so an answer without one gives just the
    // hint.
    const auto dropApplication = [&](const char* key) {
        HintManager::PushHintMessage(key);
        if (event.GuildRelation) ApplicationButton->Remove(event.GuildRelation->packGuildId);
    };
    switch (event.Result) {
        case eGRRA_Unknown:
        case eGRRA_SameGuild:
            return HintAndClose("UI_Guild_Feedback_17", uiName());
        case eGRRA_Success:
            return RefreshRelation(event.GuildRelation);
        case eGRRA_NotJoinGuild:
            return HintAndClose("UI_Guild_Audit_2", UIName::GuildManageUI);
        case eGRRA_NoAuthority:
            return HintAndClose("UI_Storage_ItemInfo_cancel_2", uiName());
        // With no room on either side the application stays in the tab and can be answered later.
        case eGRRA_AllianceFull:
            return HintManager::PushHintMessage("UI_Guild_Relation6");
        case eGRRA_TargetAllianceFull:
            return HintManager::PushHintMessage("UI_Guild_Relation7");
        case eGRRA_NotExist:
            return dropApplication("UI_Guild_MainUI30");
        case eGRRA_GuildNotExist:
            return dropApplication("UI_Guild_GuildSettingBasic_4");
        default:
            return;
    }
}
