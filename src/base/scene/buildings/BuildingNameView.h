#pragma once

#include <memory>

#include "engine/render/Texture.h"
#include "engine/template/Field.h"

namespace Engine {
class Canvas;
class CanvasGroup;
class Image;
}  // namespace Engine
class AmountText;
class BuildingSpaceInfo;
class LanguageSwitcher;

/// The plate over a building: its name, its level or an icon, and an arrow when it could be upgraded. It stays over its
/// point of the scene. The texts of all plates stand under one root, so that few drawings show them all.
class BuildingNameView : public Engine::Component {
public:
    Engine::Field<LanguageSwitcher> nameText{this, "nameText"};
    Engine::Field<Engine::CanvasGroup> nameCanvasGroup{this, "nameCanvasGroup"};
    Engine::Field<Engine::SceneObject> levelUpEffect{this, "levelUpEffect"};
    Engine::Field<AmountText> levelText{this, "levelText"};
    Engine::Field<Engine::Image> buildingIcon{this, "buildingIcon"};
    Engine::Field<Engine::Color> defaultColor{this, "defaultColor"};  ///< of the stages' icon
    Engine::Field<std::shared_ptr<Engine::Sprite>> navalPortIcon{this, "navalPortIcon"};
    Engine::Field<std::shared_ptr<Engine::Sprite>> administrationIcon{this, "administrationIcon"};
    Engine::Field<Engine::Color> administrationIconColor{this, "administrationIconColor"};
    Engine::Field<Engine::Image> nameBG{this, "nameBG"};  ///< takes the size of the name

    void ChangeNameRoot(Engine::Transform& nameRoot);
    /// In the scene.
    void SetPosition(const Engine::Vector3& position);
    void SetBuildingSpace(std::shared_ptr<BuildingSpaceInfo> spaceInfo);
    /// Name, level and icon.
    void Refresh();
    /// The arrow.
    void DoCheck();
    void SetBuildingNameAlpha(float alpha);
    bool OverlapsNameOf(const BuildingNameView& other) const;

    void OnEnabled() override;
    void OnLateFrame() override;
    void OnDisabled() override;

private:
    bool CanLevelUp() const;
    void MoveTextsToRoot();
    void FollowPosition();

    std::shared_ptr<BuildingSpaceInfo> _spaceInfo;
    Engine::Color _originalColor;  ///< of the name's background
    bool _recordOriginalColor = false;
    Engine::Ref<Engine::Transform> _nameRoot;
    Engine::Ref<Engine::Canvas> _canvas;
    Engine::Vector3 _position;
};

class BuildingLevelView : public Engine::Component {
public:
    Engine::Field<AmountText> levelText{this, "levelText"};
};
