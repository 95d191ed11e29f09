#pragma once

#include "engine/template/Field.h"
#include "ui/windows/UISortingLayer.h"

class AnimaRolePivot;
class LanguageSwitcher;
namespace Engine {
class Image;
class Renderer;
}  // namespace Engine
namespace TableManager {
class PerformSetting;
class StoryRoleSetting;
}  // namespace TableManager

/// What somebody tells the player in a lesson, with his picture beside the line or his portrait beside the hint.
class PanelNewbieGuide : public Engine::Component {
public:
    void ShowDialoue(const TableManager::PerformSetting& setting);
    void HideDialogue();
    void ShowHint(const TableManager::PerformSetting& setting);
    void HideHint();
    void ClearAllRole();

private:
    void ShowText(const TableManager::PerformSetting& setting, const TableManager::StoryRoleSetting* speaker);
    void ShowRole(const std::string& picture, int position);
    void RaisePicture(AnimaRolePivot& pivot, Engine::Renderer& picture) const;
    static void PlaySound(const std::string& eventKey);

    Engine::Field<UISortingLayer> _sortingLayer{this, "_sortingLayer"};  ///< of the pictures
    Engine::Field<Engine::SceneObject> _rootGo{this, "_rootGo"};
    Engine::Field<LanguageSwitcher> _roleName{this, "_roleName"};
    Engine::Field<LanguageSwitcher> _content{this, "_content"};
    Engine::Field<Engine::SceneObject> _portraitGo{this, "_portraitGo"};
    Engine::Field<Engine::Image> _portrait{this, "_portrait"};
    Engine::FieldList<AnimaRolePivot> _animaRolePivots{this, "_animaRolePivots"};
    Engine::Ref<AnimaRolePivot> _lastAnimaRole;  ///< whose turn it is
};
