#include "alliance/screens/window/GuildButtonUi.h"

#include "alliance/GuildChangeEvents.h"
#include "alliance/system/GuildSystem.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/object/ComponentClass.h"
#include "protocol/messages/Store.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tutorial/NewbieSystem.h"
#include "ui/windows/UIManager.h"

ENGINE_COMPONENT(GuildButtonUi);

namespace {

bool IsMemberOfAnAlliance() {
    const auto* const guilds = GetSubsystem<GuildSystem>();
    return guilds && guilds->IsJoinGuild();
}

}  // namespace

void GuildButtonUi::OnStart() {
    const auto* const tutorial = GetSubsystem<NewbieSystem>();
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
    for (const UIName name :
         {GuildUI, GuildMemberUI, GuildManageUI, GuildSettingUI, GuildInvitationUI, GuildVerifyUI, GuildAuthorityUI,
          GuildEditAuthorityUI, GuildRelationManageUI, GuildWarehouseUI, GuildRankingUI, GuildTrendUI, GuildFlagUI,
          GuildHelpUI, GuildBuildingUI, GuildBuildingListUI, GuildBattleDetailUI, GuildBoardUI})
        if (UIManager::Instance()->IsShow(name)) UIManager::Instance()->DestroyUI(name);
}

void GuildButtonUi::SetJoinGuildGiftEffect(bool enable) {
    auto* const tutorial = GetSubsystem<NewbieSystem>();
    const bool hasGift = tutorial && tutorial->GetNewbieFlagState(NewbieFlag::JoinGuildGift);
    if (!hasGift && !IsMemberOfAnAlliance()) {
        if (enable) SwitchEffect(true);
        return;
    }
    if (!hasGift && tutorial) tutorial->RequestFinishNewbie(int(NewbieFlag::JoinGuildGift));
    SwitchEffect(false);
}

void GuildButtonUi::RefreshGuildText(bool join) {
    if (GuildText) GuildText->SetStringKey(join ? "{MainUI_Guild}" : "{UI_Guild_JoinGuild_1}");
}

void GuildButtonUi::SwitchEffect(bool value) {
    GiftEffect->SetActive(value);
    GuildButton->SetActive(!value);
}
