/*
 * Presents a newly reached level with an effect, a line about talents and the level's rewards,
 * then has the player system send its request about the reward. Tapping an item opens its hint
 * until the window starts to close. Closing plays the end effect and raises OnClickEnd, once for
 * each showing.
 */
#include "player/screens/profile/PlayerLevelUpUI.h"

#include "app/CommonNames.h"
#include "app/subsystems/SystemManagerExtension.h"
#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "engine/ui/Text.h"
#include "player/system/PlayerSystem.h"
#include "render/effects/EffectAnimatorPlayer.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/constants/ParameterSettingRemap.h"
#include "tables/constants/ParameterSettings.h"
#include "tables/growth/PlayerLevelSettings.h"
#include "tables/items/RewardSettings.h"
#include "ui/windows/UIManager.h"
#include "views/items/ItemHintData.h"
#include "views/items/ItemInfoBindView.h"

ENGINE_COMPONENT(PlayerLevelUpUI);

void PlayerLevelUpUI::OnShow() {
    HOTFIX(OnShow);
    UIRootHandler::OnShow();
    // The window can be shown again, and with the flag left from last time OnEnd would return at
    // once.
    _isClosing = false;
    // Without init data the level falls back to 3.
    const int level = InitData() ? Engine::TakeData<int>(InitData()) : 3;
    VFXController->Play("VFX_UI_Playes_LV_2_start");
    LevelText->SetText(std::to_string(level));
    ShowTalentLine(level);
    ShowReward(level);
    if (auto* const player = GetSubsystem<PlayerSystem>()) player->RequestLevelUpRewardInfoReceive();
}

void PlayerLevelUpUI::ShowTalentLine(int level) {
    HOTFIX(ShowTalentLine, level);
    const auto& constants = TableManager::ParameterSettings::SingleSetting();
    // If talents unlock at level 5, level 4 hides the line, 5 announces the unlocking and 6 tells
    // of the added points.
    InfoObj->SetActive(level >= constants.UnlockTalentLevel);
    if (level == constants.UnlockTalentLevel)
        InfoText->SetStringKey("{UI_PlayerLevelUp_UnlockTalent}");
    else
        InfoText->SetStringKey("{UI_PlayerLevelUp_AddTalent}", {constants.UpgradeTalentPoint});
}

void PlayerLevelUpUI::ShowReward(int level) {
    HOTFIX(ShowReward, level);
    const auto* const row = TableManager::PlayerLevelSettings::Get(level);
    // A level without a row or a reward leaves this null, and every icon is then hidden.
    const auto* const reward = row ? row->RewardSetting() : nullptr;
    for (int slot = 0; ItemInfoBindView* const view : ItemIcons) {
        const auto item = reward ? reward->GetItemInfoBind(slot++) : nullptr;
        view->InitView(item, ItemInfoBindView::NoNeed, false);
        view->onClick = {this, &PlayerLevelUpUI::OnItemClick};
        // Hiding the slots without an item keeps icons of an earlier level from staying on screen.
        item ? view->Show() : view->Hide();
    }
}

void PlayerLevelUpUI::OnItemClick(int itemId, Engine::RectTransform* target) {
    HOTFIX(OnItemClick, itemId, target);
    if (!_isClosing) UIManager::Instance()->Show(UIName::ItemHintUI, std::make_shared<ItemHintData>(itemId, target));
}

void PlayerLevelUpUI::OnEnd() {
    HOTFIX(OnEnd);
    // Sets the flag and reads its old value in one step, so a second tap neither restarts the
    // effect nor raises the event again.
    if (std::exchange(_isClosing, true)) return;
    VFXController->Play("VFX_UI_Playes_LV_2_end");
    OnClickEnd.Raise();
}
