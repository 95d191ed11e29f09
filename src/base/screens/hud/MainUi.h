#pragma once

#include <vector>

#include "app/scenes/ChangeScene.h"
#include "core/types/DateTime.h"
#include "engine/motion/Tween.h"
#include "ui/binding/InvokeEvents.h"
#include "ui/time/Ticker.h"
#include "ui/windows/UIRootHandler.h"

namespace Engine {
class CanvasGroup;
class GraphicRaycaster;
class Renderer;
class SdfText;
class Text;
}  // namespace Engine
namespace Utility::Audio {
class AudioPlayerSoundEngine;
}
class CutsceneShowEvent;
class EffectRoot;
class FullScreenUIOrderEvent;
class HomeBtnOnMainUi;
class LanguageSwitcher;
class MainScheduleUI;
class MainUIActiveEvent;
class MainUIFadeEvent;
class NewbieQuestGuidanceItem;
class ProgressBarController;
class SpriteSwitcher;
class WorldMapCameraMoveEvent;

/// The display over the home port and the world map, with the buttons to the game's main windows. It outlives scene
/// changes and arranges itself for each scene.
///
/// Whatever covers the screen switches it off with a MainUIActiveEvent. It then stays off, also over scene changes,
/// until it is switched on again, and goes on listening meanwhile.
class MainUi : public Utility::UI::UIRootHandler {
public:
    MainUi();

    void OnCreated() override;
    void OnShow() override;
    void OnHide() override;
    void OnFrame() override;

    // What the buttons do (MainUiButtons.cpp).
    void ClickGold();
    void ShowShopUi();
    void ShowVip();
    void ShowSignInUi();
    void ClickDailyReward();
    void ShowAvatarUi();
    void ShowChatUi();
    void ShowCaptainUi();
    void ShowQuickBuffUi();
    void ShowQuestUi();
    void ShowGuildUi();
    void ShowSystemMailUi();
    void ShowBookmark();
    /// Asks the server for the kingdoms around the player's, and shows them when they come.
    void ShowWorld();
    void ShowWorldMiniMapUi();
    void ShowNewbieQuestUi();
    void ShowAidUi();
    void OnClickUnlock();
    /// The index is a ShowScheduleType.
    void ClickSchedule(int index);
    /// Helps everybody who has asked.
    void ClickGuildHelp();
    void ClickGuildGift();
    // No feature stands behind these, and a hint says so.
    void ClickDiamond();
    void ClickStamina();
    void ClickEnergy();
    void ShowEventUi();
    void ReportMission();
    void QuickReward();

    /// Raised with whether the display is seen at the end of a fade.
    BoolInvokeEvent FadeStateEvent{this, "FadeStateEvent"};

private:
    using SceneType = Utility::Scene::SceneType;

    /// A button that slides in from the right.
    class AnimationButton {
    public:
        explicit AnimationButton(Engine::RectTransform* target = nullptr) : _target(target) {}

        /// Does nothing when that state was asked for last, unless it is forced.
        void DoAnimation(bool show, bool animation, bool force);
        void KillTweener() { _tweener.Stop(); }

    private:
        Engine::Tween _tweener;
        bool _show = false;
        Engine::Ref<Engine::RectTransform> _target;
    };

    void ListenToEvents();
    void WatchCounters();
    void WatchSubButtons();
    void WatchWorldMapLoading();

    void ShowBySceneType(SceneType sceneType);
    void ShowInMain();
    void ShowInWorld();
    /// It takes the place of the home button.
    void ShowUnlockButton(bool show);
    void RefreshAreaUnlock();
    void RefreshAidButton();
    void RefreshProgressUI();
    void RefreshGuidance();
    void RefreshCounters();
    /// At most one is out: the daily reward, else help, else gifts.
    void RefreshSubButton(bool animation, bool force);
    void ShowSchedule(int type);
    void SetServerTime();
    static bool IsChangeDay(Core::DateTime before, Core::DateTime now);
    void CheckWorldMapWeapon();
    void CanvasGroupFade(float value, float dur);

    void OnTransitionCloseBefore(SceneType from, SceneType to, const Utility::Scene::SceneBundle& bundle);
    void OnLeaveGuild();
    void OnMainUIActive(const MainUIActiveEvent& event);
    void OnMainUIFade(const MainUIFadeEvent& event);
    void OnTroopsChanged();
    void OnFullScreenUIOrderEvent(const FullScreenUIOrderEvent& event);
    void OnCutsceneShow(const CutsceneShowEvent& event);
    void OnWorldMapCameraMoved(const WorldMapCameraMoveEvent& event);

    static constexpr auto Optional = Engine::Unset::StaysEmpty;
    Engine::Field<Engine::SceneObject> aidBtn{this, "aidBtn"};
    Engine::Field<HomeBtnOnMainUi> homeBtn{this, "homeBtn"};
    Engine::Field<Engine::SceneObject> unlockBtn{this, "unlockBtn"};
    Engine::Field<Engine::SceneObject> joinGuildObj{this, "joinGuildObj"};
    Engine::Field<Engine::Text> VipText{this, "VipText"};
    Engine::Field<Engine::Text> StaminaText{this, "StaminaText"};
    Engine::Field<Engine::Text> EnergyText{this, "EnergyText"};
    Engine::Field<SpriteSwitcher> sceneSprite{this, "sceneSprite"};  ///< 0 in the home port, 1 on the world map
    Engine::Field<LanguageSwitcher> sceneText{this, "sceneText"};
    Engine::Field<ProgressBarController> progressUI{this, "progressUI"};
    Engine::Field<MainScheduleUI> scheduleUI{this, "scheduleUI", Optional};
    Engine::Field<Engine::SdfText> serverTime{this, "serverTime"};
    Engine::Field<Engine::Text> worldMapPosXText{this, "worldMapPosXText"};
    Engine::Field<Engine::Text> worldMapPosYText{this, "worldMapPosYText"};
    Engine::Field<Engine::RectTransform> guildGift{this, "guildGift"};
    Engine::Field<Engine::RectTransform> guildHelp{this, "guildHelp"};
    Engine::Field<Engine::RectTransform> dailyReward{this, "dailyReward"};
    Engine::Field<NewbieQuestGuidanceItem> newbieQuestGuidanceItem{this, "newbieQuestGuidanceItem", Optional};
    Engine::FieldList<Engine::CanvasGroup> canvasGroups{this, "canvasGroups"};  ///< fade while the map is dragged
    BoolInvokeEvent showObjectInMainScene{this, "showObjectInMainScene"};
    BoolInvokeEvent showObjectInWorldScene{this, "showObjectInWorldScene"};
    Engine::Field<EffectRoot> uiEffect{this, "uiEffect", Optional};
    Engine::Field<Engine::CanvasGroup> canvasGroup{this, "canvasGroup"};  ///< fades for cutscenes
    Engine::Field<Engine::SceneObject> worldMapLoading{this, "worldMapLoading"};
    Engine::Field<Engine::GraphicRaycaster> mainGraphicRaycaster{this, "mainGraphicRaycaster"};
    Engine::Field<Engine::SceneObject> weaponBtn{this, "weaponBtn"};
    Engine::Field<Utility::Audio::AudioPlayerSoundEngine> audioPlayer{this, "audioPlayer"};  ///< for new mail

    Utility::Scene::ChangeSceneListener _changeSceneListener;
    SceneType _showSceneType = SceneType::None;
    bool _showSelf = true;
    bool _anyAreaUnlock = false;
    Ticker _clock{0.3f};
    Core::DateTime _serverTimeUTC;  ///< as it is shown
    Core::DateTime _serverTime;     ///< of the last new day
    AnimationButton _guildHelpAnimation, _guildGiftAnimation, _dailyRewardAnimation;
    std::vector<Engine::Tween> _canvasTweener;
    std::vector<Engine::Ref<Engine::Renderer>> uiEffectList;
    std::vector<Counted<EventListener>> _valueListeners;
    Counted<EventListener> _kindomListListener;
};
