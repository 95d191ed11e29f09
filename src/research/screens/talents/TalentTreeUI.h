#pragma once

#include "ui/windows/UIRootHandler.h"

class ItemUseOrBuyView;
class TalentInfoUI;
class TreeUI;
class UITextHandler;
namespace TableManager {
class TalentSetting;
}
namespace Utility::Audio {
class AudioPlayerSoundEngine;
}

/// The tree of the talents, with a panel for the chosen one. The window manager knows it as TalentUI.
class TalentTreeUI : public Utility::UI::UIRootHandler {
public:
    void OnClickItem(const TableManager::TalentSetting& talent);
    /// Offers the item that gives all points back.
    void OnClickResetTalent();

    void OnStart() override;
    void OnShow() override;

private:
    static constexpr int ResetTalentItemId = 27601;

    void Refresh();
    void RefreshPoint(int points);
    void RefreshFrame();

    Engine::Field<TreeUI> tree{this, "tree"};
    Engine::Field<::TalentInfoUI> TalentInfoUI{this, "TalentInfoUI"};
    Engine::Field<UITextHandler> TalentPoint{this, "TalentPoint"};
    Engine::Field<ItemUseOrBuyView> UseResetTalent{this, "UseResetTalent"};
    Engine::Field<Utility::Audio::AudioPlayerSoundEngine> AudioPlayer{this, "AudioPlayer"};  ///< for a new level
};
