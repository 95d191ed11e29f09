/*
 * Shows a skill's icon on a background coloured by whether the skill is for battle, or a
 * placeholder when there is nothing to show. Loaded icons and placeholders both end in ShowSprite.
 */
#include "captains/screens/skills/CaptainSkillIconUI.h"

#include "engine/object/ComponentClass.h"
#include "engine/object/SceneObject.h"
#include "engine/script/Hotfix.h"
#include "tables/ships/CaptainSettings.h"

ENGINE_COMPONENT(CaptainSkillIconUI);

void CaptainSkillIconUI::Init(const TableManager::CaptainSkillSetting* captainSkillSetting, bool isLock,
                              SkillCallback onCaptainSkill) {
    HOTFIX(Init, captainSkillSetting, isLock, onCaptainSkill);
    _skill = captainSkillSetting;
    _onCaptainSkill = std::move(onCaptainSkill);
    // In Sprite mode a locked skill hides its icon and kind completely; in Obj mode both stay
    // visible beneath the lock.
    const bool showsOnlyALock = isLock && CurLockType == LockType::Sprite;
    if (_skill && !showsOnlyALock) {
        _icon.Load(_skill->IconResourcePath(), {this, &CaptainSkillIconUI::ShowSprite});
        SkillBackground->SetColor(_skill->IsForBattle() ? SkillFightingColor : SkillFarmColor);
    } else {
        // An icon still loading for an earlier skill must not land on the placeholder set next.
        _icon.Forget();
        ShowSprite(showsOnlyALock ? SkillLockSprite : SkillUnknownSprite);
        SkillBackground->SetColor(SkillUnknownColor);
    }
    if (LockObj) LockObj->SetActive(isLock && CurLockType == LockType::Obj);
}

void CaptainSkillIconUI::ShowSprite(std::shared_ptr<Engine::Sprite> sprite) {
    HOTFIX(ShowSprite, sprite);
    SkillIcon->SetEnabled(sprite != nullptr);
    SkillIcon->SetSprite(std::move(sprite));
}

void CaptainSkillIconUI::OnClick() {
    HOTFIX(OnClick);
    // The skill is null for an empty place, so the receiver must allow for that.
    _onCaptainSkill(_skill);
}
