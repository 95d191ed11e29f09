#pragma once

#include "core/types/EnumNames.h"
#include "ui/images/LatestSprite.h"

namespace TableManager {
class CaptainSkillSetting;
}

/// One of a captain's skills as an icon on the colour of its kind; the kit's part is `SkillIcon`.
class CaptainSkillIconUI : public Engine::Component {
public:
    using SkillCallback = Engine::Callback<void(const TableManager::CaptainSkillSetting* skill)>;
    /// How a locked skill looks: under a lock, or as a lock.
    NESTED_NAMED_ENUM(LockType, Obj = 0, Sprite = 1);

    /// Without a skill the place is empty.
    void Init(const TableManager::CaptainSkillSetting* captainSkillSetting, bool isLock,
              SkillCallback onCaptainSkill = {});
    void OnClick();

private:
    using Sprite = Engine::Field<std::shared_ptr<Engine::Sprite>>;

    /// Null hides the icon.
    void ShowSprite(std::shared_ptr<Engine::Sprite> sprite);

    Engine::Field<Engine::Image> SkillIcon{this, "SkillIcon"};
    Engine::Field<Engine::Image> SkillBackground{this, "SkillBackground"};
    Engine::Field<Engine::SceneObject> LockObj{this, "LockObj", Engine::Unset::StaysEmpty};
    Sprite SkillLockSprite{this, "SkillLockSprite"};
    Sprite SkillUnknownSprite{this, "SkillUnknownSprite"};
    Engine::Field<Engine::Color> SkillFightingColor{this, "SkillFightingColor", Engine::Color::White()};
    Engine::Field<Engine::Color> SkillFarmColor{this, "SkillFarmColor", Engine::Color::White()};
    Engine::Field<Engine::Color> SkillUnknownColor{this, "SkillUnknownColor", Engine::Color::White()};
    Engine::Field<LockType> CurLockType{this, "CurLockType", LockType::Obj};

    const TableManager::CaptainSkillSetting* _skill = nullptr;
    SkillCallback _onCaptainSkill;
    LatestSprite _icon;
};
