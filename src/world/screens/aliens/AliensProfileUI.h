#pragma once

#include <array>
#include <string>

#include "core/types/EnumNames.h"
#include "ui/binding/InvokeEvents.h"
#include "ui/images/LatestSprite.h"
#include "views/tiles/TileWindow.h"

class AmountText;
class ItemInfoBindView;
class LanguageSwitcher;

namespace Engine {
class Image;
class RectTransform;
class Text;
}  // namespace Engine
namespace TableManager {
class AliensSetting;
class TechSetting;
}  // namespace TableManager

/// An alien of the world map: what it can do, what it leaves behind, and how often the player's energy pays for an
/// attack. It leads to the research without which he may not attack one of this level.
class AliensProfileUI : public TileWindow {
public:
    // Types of abilities of the player.
    static constexpr int TECH_LIMIT_TYPE = 409;  ///< the highest level that he may attack
    static constexpr int CRUISE_TRAVE_SPEED_TYPE = 1077;
    static constexpr int CRUISECOSTBONUS = 1408;  ///< on the energy
    static constexpr const char* GO_TO_TECH = "{UI_UIMonster_11}";
    static constexpr const char* GO_TO_GUILD = "{UI_UIMonster_10}";

    NESTED_NAMED_ENUM(InfoState, NoGuild = 0, NoTech = 1, NormalInfo = 2);

    struct SkillInfo : Engine::Record {
        Engine::Field<Engine::Image> image{this, "image", Engine::Unset::StaysEmpty};
        Engine::Field<LanguageSwitcher> name{this, "name"};
        Engine::Field<LanguageSwitcher> info{this, "info"};
    };
    static constexpr std::size_t SkillCount = 4;

    void OnShow() override;
    void OnHide() override;

    void OnBookmarkClick();
    void OnShareClick();
    void OnAddEnergyClick();
    void OnHitClick();
    /// As often as the energy allows.
    void OnContinueHitClick();
    void OnGoToClick();
    /// Only complains: a tap on a reward calls onClickDetial.
    void OnRewardClick(int itemID);

protected:
    void OnTileInfoUpdated(TileInfo& tile) override;

private:
    // What the window follows beside its tile.
    void OnRecvNotifyTechRefresh();
    void OnRecvGuildRefresh();
    void RefreshTile();

    void RefreshViewState();
    void RefreshReward();
    void RefreshAliensSkill();
    void ShowMissingResearch();
    void DoHitAliens(int count);
    /// Once for each time that the window opens.
    void CheckNewbieTeach(int index);
    void onClickDetial(int itemId, Engine::RectTransform* target);
    /// Always true: aliens are for everybody.
    bool _isInGuild() const;

    Engine::Field<LanguageSwitcher> titleText{this, "titleText"};  ///< names the bookmark
    Engine::Field<Engine::Text> areaObjectIdText{this, "areaObjectIdText"};
    Engine::Field<AmountText> tableIdText{this, "tableIdText"};
    Engine::Field<Engine::Text> realHpText{this, "realHpText"};
    Engine::Field<Engine::Text> positionText{this, "positionText"};
    StringInvokeEvent displayAliensName{this, "displayAliensName"};
    StringInvokeEvent displayAliensLv{this, "displayAliensLv"};
    StringInvokeEvent displayNeedEnergy{this, "displayNeedEnergy"};
    FloatInvokeEvent displayRemainHP{this, "displayRemainHP"};  ///< from 0 to 1
    Engine::FieldList<ItemInfoBindView> rewardViews{this, "rewardViews"};
    Engine::FieldList<SkillInfo> skillInfos{this, "skillInfos", SkillCount};
    IntInvokeEvent infoStateSwitch{this, "infoStateSwitch"};  ///< an InfoState
    StringInvokeEvent techLimitDisplay{this, "techLimitDisplay"};
    StringInvokeEvent gotoTextDisplay{this, "gotoTextDisplay"};
    StringInvokeEvent continueHitCountDisplay{this, "continueHitCountDisplay"};
    IntInvokeEvent continueHitSwitch{this, "continueHitSwitch"};  ///< 1 when the energy pays for several attacks
    StringInvokeEvent cruiseTravelSpeedBonusDisplay{this, "cruiseTravelSpeedBonusDisplay"};  ///< in percent
    IntInvokeEvent enoughToHitColorSwitch{this, "enoughToHitColorSwitch"};  ///< 1 when it does not pay for one

    std::array<LatestSprite, SkillCount> _skillPictures;
    InfoState _infoState = InfoState::NormalInfo;
    const TableManager::AliensSetting* _cachedAliens = nullptr;
    const TableManager::TechSetting* _limitedTech = nullptr;
    int _needEnergy = 1;
    int _canHitCount = 0;
    bool _hasCheckNewbie = false;
};
