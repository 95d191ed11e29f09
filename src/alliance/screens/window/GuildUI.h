#pragma once

#include <array>
#include <memory>
#include <utility>

#include "alliance/GuildInitData.h"
#include "alliance/research/GuildTechInfoCollection.h"
#include "ui/windows/UIRootHandler.h"

class GuildMainView;
class LanguageSwitcher;
class SceneObjectSwitch;

namespace Engine {
class Toggle;
}

/// The player's alliance with its gifts, research and battles, or the page of any other. It opens with a
/// GuildUIInitData, an alliance's id or nothing, and comes back on the same tab.
class GuildUI : public Utility::UI::UIRootHandler {
public:
    void OnStart() override;
    void OnShow() override;
    void OnHide() override;
    void OnReloaded() override;

    void Switch(GuildUIType type);

    // The ways from the player's own alliance to other windows.
    void OnClickContact();
    void OnClickGuildMail();
    void OnClickGuildMember();
    void OnClickGuildBuilding();
    void OnClickGuildBoard();
    void OnClickGuildStore();

private:
    using Tab = std::pair<Engine::Toggle*, GuildUIType>;

    /// False when there is no alliance to show.
    bool TakeInitData();
    std::array<Tab, 4> Tabs() const;
    void ShowTabs();
    void ShowGiftLevel();

    Engine::Field<SceneObjectSwitch> PanelSwitcher{this, "PanelSwitcher"};  ///< by the number of the tab
    Engine::Field<GuildMainView> MainView{this, "MainView"};
    Engine::Field<Engine::SceneObject> GildGiftView{this, "GildGiftView"};
    Engine::Event<std::shared_ptr<GuildTechInfoBind>> ShowTech{this, "ShowTech"};  ///< with what to show first, if any
    Engine::Field<Engine::Toggle> GuildInfoToggle{this, "GuildInfoToggle"};
    Engine::Field<Engine::Toggle> GiftToggle{this, "GiftToggle"};
    Engine::Field<Engine::Toggle> TechnologyToggle{this, "TechnologyToggle"};
    Engine::Field<Engine::Toggle> BattleToggle{this, "BattleToggle"};
    Engine::Field<LanguageSwitcher> GiftText{this, "GiftText"};

    std::shared_ptr<GuildUIInitData> _uiInitData;
    bool _init = false;  ///< the tabs are listened to
    bool _isOfOwnAlliance = false;
    Engine::Tracked _lossListener;  ///< owns what listens on while the window is hidden
    bool _isListeningToLoss = false;
};
