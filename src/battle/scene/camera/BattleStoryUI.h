#pragma once

#include <queue>
#include <vector>

#include "battle/units/records/StageDataInfo.h"
#include "services/localisation/LanguageSwitcher.h"
#include "ui/windows/UIRootHandler.h"

class AnimaRolePivot;
namespace TableManager {
class StoryLogSetting;
}

/// Opens the BattleStoryUI.
struct BattleStoryData : Engine::Data {
    using SpotLight = GameLogic::StageSpotLightBundle::Point;

    int id = 0;  ///< of the story
    std::vector<SpotLight> spotlights;
    Engine::Callback<void()> onFinished;
};

/// Tells a story over the battlefield, line by line. Its lines may lead the camera from one spotlight to the next.
class BattleStoryUI : public Utility::UI::UIRootHandler {
public:
    void OnShow() override;

    /// The next line, or the end.
    void ShowStory();
    void Skip();

private:
    void Show(const TableManager::StoryLogSetting& line);
    void ShowSpeaker(AnimaRolePivot& speaker, AnimaRolePivot& listener, const std::string& model);
    void MoveToSpotLight();
    void StoryEnd();

    Engine::Field<AnimaRolePivot> _roleLeftPivot{this, "_roleLeftPivot"};
    Engine::Field<AnimaRolePivot> _roleRightPivot{this, "_roleRightPivot"};
    Engine::Field<LanguageSwitcher> _name{this, "_name"};
    Engine::Field<LanguageSwitcher> _content{this, "_content"};

    Engine::Ref<AnimaRolePivot> _speaker;  ///< of the line that is shown
    std::queue<const TableManager::StoryLogSetting*> _currentStory;
    std::queue<BattleStoryData::SpotLight> _spotlights;
    Engine::Callback<void()> _onEnd;
};
