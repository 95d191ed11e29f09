#pragma once

#include <memory>

#include "ui/binding/InvokeEvents.h"
#include "ui/time/Ticker.h"
#include "ui/windows/UIRootHandler.h"

class AmountText;
class SceneObjectSwitch;
class ScheduleInfoBind;
class ScheduleListChangeEvent;
class ScheduleUI;
class TechAbilityList;
class TechItemUI;
class TechRequirementList;
class TechUpgradeUIRefresh;
class TimeText;
struct TechUpgradeInitData;
namespace TableManager {
class ManufactureSetting;
class TechLevelSetting;
class TechSetting;
}  // namespace TableManager
namespace Utility::Audio {
class AudioPlayerSoundEngine;
}

/// One research: what its next level brings and takes. It opens with a TechUpgradeInitData.
class TechUpgradeUI : public Utility::UI::UIRootHandler {
public:
    /// Researches for gold, or cancels.
    void OnClickLeft();
    /// Begins, or ends sooner what has begun.
    void OnClickRight();
    /// Leads back to the groups.
    void Close();

    void OnStart() override;
    void OnShow() override;
    void OnFrame() override;

private:
    enum class LeftButton { Cancel = 0, ResearchForGold = 1 };
    enum class RightButton { Research = 0, ResearchFree = 1, SpeedUp = 2, AskForHelp = 3, FinishFree = 4 };

    void Init();
    void Refresh();
    void RefreshLevel();
    void RefreshSchedule();
    void RefreshGold();
    void RefreshRightButton();
    void OnScheduleChanged(const ScheduleListChangeEvent& event);
    void OnTechUpgradeUIRefresh(const TechUpgradeUIRefresh& event);

    RightButton CurrentRightButton() const;
    void Research();
    void ResearchForGold();
    /// Null at the highest level.
    const TableManager::ManufactureSetting* Requirement() const;
    bool IsConditionPassed() const;
    bool IsMaterialPassed() const;
    /// After the player's bonus.
    std::int64_t RequireTime() const;
    static int FreeTime();

    Engine::Field<TechItemUI> ItemUI{this, "ItemUI"};
    Engine::Field<TechAbilityList> AbilityUI{this, "AbilityUI"};
    Engine::Field<TechRequirementList> RequirementUI{this, "RequirementUI"};
    Engine::Field<Engine::SceneObject> MaxLevelText{this, "MaxLevelText"};
    Engine::Field<Engine::SceneObject> BottomParent{this, "BottomParent"};  ///< times and buttons
    Engine::Field<AmountText> GoldAmountText{this, "GoldAmountText"};
    Engine::Field<TimeText> OriginalTimeText{this, "OriginalTimeText"};
    Engine::Field<TimeText> ActuallyTimeText{this, "ActuallyTimeText"};
    // By the numbers of the buttons.
    Engine::Field<SceneObjectSwitch> LeftButtonSwitch{this, "LeftButtonSwitch"};
    Engine::Field<SceneObjectSwitch> RightButtonSwitch{this, "RightButtonSwitch"};
    Engine::Field<SceneObjectSwitch> StateSwitch{this, "StateSwitch"};  ///< 1 while this research is under way
    Engine::Field<ScheduleUI> ResearchScheduleUI{this, "ResearchScheduleUI"};
    /// First the sound for what ends a research sooner, then that for its beginning.
    Engine::Field<Utility::Audio::AudioPlayerSoundEngine> audioPlayer{this, "audioPlayer"};
    BoolInvokeEvent InstantButtonInteractable{this, "InstantButtonInteractable"};
    BoolInvokeEvent UpgradeButtonInteractable{this, "UpgradeButtonInteractable"};

    std::shared_ptr<TechUpgradeInitData> _initData;
    const TableManager::TechSetting* _techSetting = nullptr;
    const TableManager::TechLevelSetting* _techLevelSetting = nullptr;  ///< the next one
    std::shared_ptr<ScheduleInfoBind> _schedule;                        ///< of this research
    int _gold = 0;                                                      ///< the price as it is shown
    Ticker _ticker{0.5f};
};
