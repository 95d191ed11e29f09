#pragma once

#include "ui/windows/UIRootHandler.h"

class EffectAnimatorPlayer;
class ItemInfoBindView;
class LanguageSwitcher;

namespace Engine {
class Text;
}

/// Celebrates the level that it opens with, and claims its reward.
class PlayerLevelUpUI : public Utility::UI::UIRootHandler {
public:
    void OnShow() override;

    void OnItemClick(int itemId, Engine::RectTransform* target);
    void OnEnd();

private:
    void ShowTalentLine(int level);
    void ShowReward(int level);

    Engine::Field<Engine::Text> LevelText{this, "LevelText"};
    Engine::Field<Engine::SceneObject> InfoObj{this, "InfoObj"};
    Engine::Field<LanguageSwitcher> InfoText{this, "InfoText"};
    Engine::FieldList<ItemInfoBindView> ItemIcons{this, "ItemIcons"};
    Engine::Field<EffectAnimatorPlayer> VFXController{this, "VFXController"};
    Engine::Event<> OnClickEnd{this, "OnClickEnd"};  ///< closes the window, after a while

    bool _isClosing = false;
};
