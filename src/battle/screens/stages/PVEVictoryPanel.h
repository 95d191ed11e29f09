#pragma once

#include "engine/template/Field.h"

class ItemDisplayer;
class LanguageSwitcher;
class PVECaptainGroup;
class PVERewardGroup;
class UITextHandler;
struct PVEResultInitData;
namespace Engine {
class Image;
}

/// Stars, rewards and experience of a stage that was won.
class PVEVictoryPanel : public Engine::Component {
public:
    void SetData(const PVEResultInitData& data);

private:
    Engine::Field<PVERewardGroup> RewarGroup{this, "RewarGroup"};
    Engine::Field<PVECaptainGroup> CaptainGroup{this, "CaptainGroup"};
    Engine::FieldList<Engine::Image> RankList{this, "RankList"};  ///< one for each star, off at first
    Engine::Field<class ItemDisplayer> ItemDisplayer{this, "ItemDisplayer"};
    Engine::Field<UITextHandler> PlayerExpText{this, "PlayerExpText"};
    Engine::Field<LanguageSwitcher> SurvivalRate{this, "SurvivalRate"};
    Engine::Field<Engine::SceneObject> NextStageButton{this, "NextStageButton"};
};
