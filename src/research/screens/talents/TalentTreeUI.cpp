/*
 * Draws the tree of all talents and the panel of the one clicked. Changes of the points and
 * answers to a level-up both lead to Refresh, which rebuilds the members from the tables and the
 * talent system and then brings the panel up to date. A click on a tile goes the other way, from
 * the tile's callback to the panel.
 */
#include "research/screens/talents/TalentTreeUI.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "items/StoreNumbers.h"
#include "research/screens/talents/TalentInfoUI.h"
#include "research/screens/talents/TalentItemUI.h"
#include "research/screens/trees/TreeUI.h"
#include "research/talents/TalentEvents.h"
#include "research/talents/TalentSystem.h"
#include "services/audio/AudioPlayerSoundEngine.h"
#include "tables/growth/TalentSettings.h"
#include "ui/text/UITextHandler.h"
#include "views/items/ItemUseOrBuyView.h"

using TableManager::TalentSetting;
using TableManager::TalentSettings;

ENGINE_COMPONENT(TalentTreeUI);

void TalentTreeUI::OnStart() {
    HOTFIX(OnStart);
    SubscribeProperty<int>(PropertyKey::TalentPoint, &TalentTreeUI::Refresh);  // they come with the talents, each time
    // The sound plays with each response, but the effect only if the panel is open, which
    // ShowLevelUp checks itself.
    RegisterListener<TalentLevelUpResponse>([this] {
        Refresh();
        TalentInfoUI->ShowLevelUp();
        AudioPlayer->PlayAudioSingle();
    });
}

void TalentTreeUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    // The panel stays hidden until a tile is clicked, so reopening the screen does not show the
    // talent of last time.
    TalentInfoUI->GetObject().SetActive(false);
    Refresh();
}

void TalentTreeUI::Refresh() {
    HOTFIX(Refresh);
    const auto* const talents = GetSubsystem<TalentSystem>();
    // RefreshFrame demands the subsystem, so this test has to come before it.
    if (!talents) return;
    RefreshPoint(talents->TalentPoint());
    RefreshFrame();
}

void TalentTreeUI::RefreshPoint(int points) {
    HOTFIX(RefreshPoint, points);
    // Thousands are grouped, so 12345 reads 12,345, and zero still shows as 0.
    TalentPoint->SetText(Core::Format("{0:#,0}", points));
}

void TalentTreeUI::RefreshFrame() {
    HOTFIX(RefreshFrame);
    std::vector<TreeUI::Member> members;
    // The last value of a member is true from level 1 on; a talent unlocked but still at level 0
    // counts as false.
    for (const TalentSetting& talent : TalentSettings::GetAll())
        members.push_back({talent.TalentID,
                           {talent.TalentLocation, TalentSettings::s_talentColumnCount},
                           NeedSubsystem<TalentSystem>().ReachedLevel(talent.TalentID) > 0});
    tree->Show(
        members,
        {&TalentSettings::GetChildDirection, &TalentSettings::GetHorizontalDict(), &TalentSettings::GetVerticalDict()},
        [this](const TreeUI::Member& member, Engine::SceneObject& item) {
            // The ids come from the table walked above, so looking one up again finds its row.
            item.Get<TalentItemUI>()->Init(*TalentSettings::Get(member.id), {this, &TalentTreeUI::OnClickItem});
        });
    // The open panel shows levels and points too, and would keep the old ones without this.
    TalentInfoUI->Refresh();
}

void TalentTreeUI::OnClickItem(const TalentSetting& talent) {
    HOTFIX(OnClickItem, talent);
    // OnShow hid the panel, so it is made active here before it is filled.
    TalentInfoUI->GetObject().SetActive(true);
    TalentInfoUI->Init(talent);
}

void TalentTreeUI::OnClickResetTalent() {
    HOTFIX(OnClickResetTalent);
    // Nothing is redrawn here; the tree follows through the subscriptions made in OnStart.
    UseResetTalent->InitView(ResetTalentItemId, "{UI_UITalent_03}", nullptr, StoreNumbers::Shop);
}
