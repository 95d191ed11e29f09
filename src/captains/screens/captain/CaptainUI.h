#pragma once

#include <memory>
#include <string>
#include <vector>

#include "ui/binding/InvokeEvents.h"
#include "ui/windows/UIRootHandler.h"

class AddCaptainNotifyEvent;
class Captain;
class CaptainNotifyEvent;
class CaptainRequestRefusedEvent;
class CaptainSkillIconUI;
class CaptainVFX;
class ColorSwitcher;
class LanguageSwitcher;
class Medal;
class MedalNotifyEvent;
class PressUI;
class SpriteSwitcher;
namespace Engine {
class Image;
class ScrollRect;
class Text;
}  // namespace Engine
namespace TableManager {
class CaptainSetting;
}
namespace Utility::Audio {
class AudioPlayerSoundEngine;
}

/// All about one captain, from where the player improves him. With a list of captains two arrows lead to the others.
///
/// It changes nothing itself and follows the server's notices. A captain who was hired or raised in quality a moment
/// ago is celebrated first; that ends when the server refuses, and for a hire the window closes then.
class CaptainUI : public Utility::UI::UIRootHandler {
public:
    using Captains = std::vector<std::shared_ptr<Captain>>;

    struct CaptainInitData : Engine::Data {
        /// What is celebrated when the window is shown next.
        enum class State { Normal = 0, Got = 1, Upgrade = 2 };

        CaptainInitData(std::shared_ptr<Captain> captain, std::shared_ptr<Medal> medal)
            : CaptainRef(std::move(captain)), MedalRef(std::move(medal)) {}
        CaptainInitData(int index, Captains captains) : CaptainIDList(std::move(captains)), CaptainIndex(index) {}

        std::shared_ptr<Captain> CaptainRef;  ///< unless there is a list
        std::shared_ptr<Medal> MedalRef;      ///< may be null
        Captains CaptainIDList;
        int CaptainIndex = 0;
        State CurState = State::Normal;
        int PreQuality = 1;  ///< before it was raised
    };

    void OnCreated() override;
    void OnShow() override;
    /// The dialogs that lie over it go with it.
    void OnHide() override;

    // Buttons.
    void OnClickPre();
    void OnClickNext();
    void OnPlusClick();
    void OnUpgradeClick();
    void OnRankUpClick();
    void OnRandomSkill();
    void OnClickSkill();
    /// Gives the description all its room.
    void OnPress();

private:
    using State = CaptainInitData::State;
    static constexpr auto Optional = Engine::Unset::StaysEmpty;

    CaptainInitData& Data() const;
    /// Those who serve the player may have changed while the window was away.
    void RenewCaptains();
    void Init(std::shared_ptr<Captain> captain, std::shared_ptr<Medal> medal);
    /// Steps through the list, around its ends.
    void ShowCaptainIndex(int add);
    void RefreshCaptain(bool isNeedCaptainSound);
    void RefreshSkills(int unlocked);
    void RefreshMedalAmount();
    /// Of what the player has the means for.
    void RefreshMarks();
    void LoadPortrait(bool isNeedCaptainSound);
    void PlayCaptainAudio();
    /// Also when there is nothing to celebrate.
    void ShowVFX();
    void OnVFXEnd();
    /// There is nothing to celebrate after all.
    void CallOff();
    int MedalCount() const;
    bool IsCanUpgrade() const;

    void OnCaptainNotify(const CaptainNotifyEvent& event);
    void OnAddCaptain(const AddCaptainNotifyEvent& event);
    void Replace(const std::shared_ptr<Captain>& captain);
    void OnMedalNotify(const MedalNotifyEvent& event);
    void OnRequestRefused(const CaptainRequestRefusedEvent& event);
    /// A new connection has brought new records.
    void OnSystemsReady();

    Engine::Field<LanguageSwitcher> TitleText{this, "TitleText"};
    Engine::Field<Engine::Text> MedalAmountText{this, "MedalAmountText", Optional};
    StringInvokeEvent NameInvoke{this, "NameInvoke"};
    Engine::Field<ColorSwitcher> QualitySwitch{this, "QualitySwitch"};
    Engine::Field<LanguageSwitcher> RankNameText{this, "RankNameText"};
    Engine::Field<SpriteSwitcher> RankIcon{this, "RankIcon"};
    Engine::Field<SpriteSwitcher> ShipTypeIcon{this, "ShipTypeIcon"};
    Engine::Field<Engine::SceneObject> CaptainIconParent{this, "CaptainIconParent", Optional};
    Engine::Field<Engine::ScrollRect> InfoScrollRect{this, "InfoScrollRect"};
    Engine::Field<LanguageSwitcher> InfoText{this, "InfoText"};
    Engine::Field<PressUI> InfoPressUI{this, "InfoPressUI"};
    Engine::Field<Engine::Text> LevelText{this, "LevelText"};
    Engine::Field<Engine::Text> CapacityText{this, "CapacityText"};
    Engine::Field<Engine::Text> PowerText{this, "PowerText"};
    Engine::Field<Engine::Image> ExpSlider{this, "ExpSlider"};
    Engine::FieldList<CaptainSkillIconUI> SkillUIs{this, "SkillUIs"};
    // The ways to improve him. Each has a mark for when the player has what it takes.
    Engine::Field<Engine::SceneObject> RankUpButton{this, "RankUpButton"};
    Engine::Field<Engine::SceneObject> RankUpButtonVFX{this, "RankUpButtonVFX"};
    Engine::Field<Engine::SceneObject> ExpButton{this, "ExpButton"};
    Engine::Field<Engine::SceneObject> ExpButtonVFX{this, "ExpButtonVFX"};
    Engine::Field<Engine::SceneObject> SkillButtonVFX{this, "SkillButtonVFX"};
    Engine::Field<Engine::SceneObject> UpgradeButton{this, "UpgradeButton"};
    Engine::Field<Engine::SceneObject> UpgradeButtonVFX{this, "UpgradeButtonVFX"};
    Engine::Field<Engine::SceneObject> ArrowObj{this, "ArrowObj"};
    Engine::Field<::CaptainVFX> CaptainVFX{this, "CaptainVFX"};
    BoolInvokeEvent OnShowObjEvent{this, "OnShowObjEvent"};  ///< whether the usual content is seen
    BoolInvokeEvent InHeadquarterEvent{this, "InHeadquarterEvent"};
    Engine::Field<Utility::Audio::AudioPlayerSoundEngine> AudioPlayer{this, "AudioPlayer", Optional};

    std::shared_ptr<Captain> _captain;
    const TableManager::CaptainSetting* _captainSetting = nullptr;
    std::shared_ptr<Medal> _medal;  ///< null when the player never had any
    Engine::Ref<Engine::SceneObject> _portrait;
    std::string _portraitPath;  ///< also while it loads
};
