#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/loop/Routine.h"
#include "views/tiles/TargetTileWindow.h"
#include "world/screens/tiles/CapitalProfileUiBtnSetting.h"

class GuildLevelSwitcher;
class LanguageSwitcher;
class PlayerMiniInfo;
class PlayerPortraitIconUI;
class SpriteSwitcher;
class UITextHandler;
class WorldBuildingReinforcePlayerItem;
struct CapitalTileInfo;

namespace Engine {
class Button;
class Image;
class Sprite;
class Text;
}  // namespace Engine

/// A player's port on the world map: who owns it, and what the player can do about it. What the map does not know of
/// the owner is asked of the server each time that the port changes.
class CapitalProfileUI : public TargetTileWindow {
public:
    /// A place in the row of buttons, for whichever the port calls for.
    struct ButtonWrap : Engine::Record {
        Engine::Field<CaptialProfileBtnType> btnType{this, "btnType"};
        Engine::Field<Engine::Button> btn{this, "btn"};
        Engine::Field<Engine::Image> btnImage{this, "btnImage"};
        Engine::Field<UITextHandler> btnTxt{this, "btnTxt"};
        Engine::Field<LanguageSwitcher> txt{this, "txt"};
    };

    void OnShow() override;

    /// The button in this place.
    void OnBtnClick(int i);
    void OnScoutClick();
    void OnGuildInviteClick();
    void OnBookmarkClick();
    void OnShareClick();

protected:
    void OnTileInfoUpdated(TileInfo& tile) override;
    void OnTroopsChanged() override;

private:
    /// Nothing once the tile holds something else.
    std::optional<CapitalTileInfo> Capital() const;
    Engine::Routine Refresh();
    void RefreshPlayerInfo(const CapitalTileInfo& capital, const PlayerMiniInfo& playerInfo);
    void ShowActions(const CapitalTileInfo& capital);
    void ShowOthers(int guildId);
    void ShowBtn(const CapitalProfileUiBtnSetting::Buttons& btnTypes);

    void Act(CaptialProfileBtnType btnType);
    void SendReinforcement(const CapitalTileInfo& capital);
    void SendGoods(const CapitalTileInfo& capital);
    void ShowScoutPanel(const CapitalTileInfo& capital);
    void OnAttackDirectlyClick();
    void ChooseRallyTime();
    void ShowTroop();

    Engine::Field<Engine::Text> titleText{this, "titleText"};
    Engine::Field<UITextHandler> positionText{this, "positionText"};
    Engine::Field<UITextHandler> vipText{this, "vipText"};
    Engine::Field<GuildLevelSwitcher> guildLevelIcon{this, "guildLevelIcon"};
    Engine::Field<SpriteSwitcher> guildIcon{this, "guildIcon"};
    Engine::Field<UITextHandler> mightText{this, "mightText"};
    Engine::Field<UITextHandler> killedText{this, "killedText"};
    Engine::Field<Engine::Text> guildText{this, "guildText"};
    Engine::Field<Engine::Text> playerIdText{this, "playerIdText"};
    Engine::Field<Engine::Text> areaObjectIdText{this, "areaObjectIdText"};
    Engine::Field<PlayerPortraitIconUI> playerPhoto{this, "playerPhoto"};
    Engine::Field<std::string> noGuildStr{this, "noGuildStr"};  ///< a text key
    Engine::Field<Engine::Button> guildInviteBtn{this, "guildInviteBtn"};
    Engine::FieldList<ButtonWrap> bottomBtns{this, "bottomBtns"};
    Engine::Field<Engine::SceneObject> troopInfoPanel{this, "troopInfoPanel"};
    Engine::Field<WorldBuildingReinforcePlayerItem> playerTroopInfo{this, "playerTroopInfo"};
    Engine::Field<std::shared_ptr<CapitalProfileUiBtnSetting>> btnSetting{this, "btnSetting"};
    // The looks of peaceful and of hostile buttons.
    Engine::Field<std::shared_ptr<Engine::Sprite>> blueImage{this, "blueImage"};
    Engine::Field<std::shared_ptr<Engine::Sprite>> whiteImage{this, "whiteImage"};
    Engine::Field<Engine::Color> whiteColor{this, "whiteColor"};
    Engine::Field<Engine::Color> redColor{this, "redColor"};

    Engine::RoutineHandle _refreshTask;
};
