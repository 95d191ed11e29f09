/*
 * Fills one panel with either a dialogue line or a hint. Both set their texts through ShowText; a
 * dialogue then puts the speaker's picture on one of the pivots, while a hint clears the pivots
 * and uses the portrait. _lastAnimaRole holds the pivot whose turn it is, which decides who has
 * the focus.
 */
#include "tutorial/screens/focus/PanelNewbieGuide.h"

#include "engine/script/Hotfix.h"
#include "engine/ui/Image.h"
#include "engine/view/Renderer.h"
#include "services/audio/AudioManagerSoundEngine.h"
#include "services/audio/SoundIds.h"
#include "services/localisation/LanguageSwitcher.h"
#include "tables/player/TutorialSettings.h"
#include "tables/world/StorySettings.h"
#include "ui/animation/AnimaRolePivot.h"
#include "ui/images/ImageLoader.h"

using TableManager::PerformSetting;
using TableManager::StoryRoleSetting;

ENGINE_COMPONENT(PanelNewbieGuide);

void PanelNewbieGuide::ShowText(const PerformSetting& setting, const StoryRoleSetting* speaker) {
    HOTFIX(ShowText, setting, speaker);
    _rootGo->SetActive(true);
    _content->SetStringKey(setting.Content);
    _roleName->SetStringKey(speaker ? speaker->RoleName : "");
}

void PanelNewbieGuide::ShowDialoue(const PerformSetting& setting) {
    HOTFIX(ShowDialoue, setting);
    const StoryRoleSetting* const speaker = setting.StoryRoleSetting();
    ShowText(setting, speaker);
    // A hint may have left the portrait on, since HideHint switches off only the root.
    _portraitGo->SetActive(false);
    PlaySound(setting.SoundEngineEventKey);
    if (speaker)
        ShowRole(speaker->RolePic, setting.RolePosition());
    else
        ClearAllRole();
}

void PanelNewbieGuide::PlaySound(const std::string& eventKey) {
    HOTFIX_STATIC(PanelNewbieGuide, PlaySound, eventKey);
    // A key that is not found plays nothing.
    if (const auto sound = SoundIds::EVENTS::Find(eventKey))
        Utility::Audio::AudioManagerSoundEngine::Instance()->PlayUISound(*sound);
}

void PanelNewbieGuide::ShowRole(const std::string& picture, int position) {
    HOTFIX(ShowRole, picture, position);
    // The sign is tested first, because a negative number would turn into a huge size_t. With
    // three pivots, 0 to 2 have a place, while -1 and 3 show nobody.
    const bool hasPlace = position >= 0 && std::size_t(position) < _animaRolePivots.Size();
    AnimaRolePivot* const pivot = hasPlace ? _animaRolePivots[std::size_t(position)].Get() : nullptr;
    AnimaRolePivot* const last = _lastAnimaRole;
    // Set before Load, whose callback compares its pivot with this member. A position without a
    // place makes it null, so the last speaker still loses the focus.
    _lastAnimaRole = pivot;
    if (last && last != pivot) last->SetFocus(false);
    if (!pivot) return;
    // The picture may come when somebody else speaks.
    pivot->Load(picture, {pivot, [this, pivot] { pivot->SetFocus(_lastAnimaRole == pivot); }});
    pivot->SetExtraProcedure({pivot, [this, pivot](Engine::Renderer& renderer) { RaisePicture(*pivot, renderer); }});
    pivot->SetFocus(true);
}

void PanelNewbieGuide::RaisePicture(AnimaRolePivot& pivot, Engine::Renderer& picture) const {
    HOTFIX(RaisePicture, pivot, picture);
    constexpr int OverThePanel = 5;
    // Clearing the flag raises each new picture only once; otherwise an order of 10 would become
    // 15, then 20, with each further call.
    if (!std::exchange(pivot.JustCreated, false)) return;
    picture.sortingLayer = std::string(Core::EnumName(_sortingLayer.Get()));
    picture.sortingOrder = picture.sortingOrder + OverThePanel;
}

void PanelNewbieGuide::HideDialogue() {
    HOTFIX(HideDialogue);
    _rootGo->SetActive(false);
    ClearAllRole();
}

void PanelNewbieGuide::ClearAllRole() {
    HOTFIX(ClearAllRole);
    // _lastAnimaRole is kept, so the next ShowRole can still take the focus from that pivot.
    for (auto& pivot : _animaRolePivots) pivot->Clean();
}

void PanelNewbieGuide::ShowHint(const PerformSetting& setting) {
    HOTFIX(ShowHint, setting);
    const StoryRoleSetting* const speaker = setting.StoryRoleSetting();
    ShowText(setting, speaker);
    ClearAllRole();
    _portraitGo->SetActive(speaker != nullptr);
    if (speaker) ImageLoader::LoadByIconResourceId(speaker->RolePortraitID, _portrait);
}

void PanelNewbieGuide::HideHint() {
    HOTFIX(HideHint);
    // The pivots need no cleaning here, as ShowHint has already emptied them.
    _rootGo->SetActive(false);
}
