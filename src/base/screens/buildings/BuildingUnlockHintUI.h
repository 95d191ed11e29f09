#pragma once

#include <set>

#include "ui/images/IconIdToSpriteCollection.h"
#include "ui/windows/UIRootHandler.h"

namespace Engine {
class Animator;
class Image;
}  // namespace Engine
class LanguageSwitcher;

/// Presents the kinds of building that have become available, and tells the tutorial that the player has seen them.
class BuildingUnlockHintUI : public Utility::UI::UIRootHandler {
public:
    /// What it is opened with.
    using BuildingIds = std::set<int>;

    struct BuildingItem : Engine::Record {
        Engine::Field<Engine::SceneObject> root{this, "root"};
        Engine::Field<Engine::Image> icon{this, "icon"};
        Engine::Field<LanguageSwitcher> name{this, "name"};
    };

    void OnShow() override;
    void OnBackgroundClick();

private:
    Engine::FieldList<BuildingItem> items{this, "items"};
    Engine::Field<std::shared_ptr<IconIdToSpriteCollection>> iconCollection{this, "iconCollection"};
    Engine::Field<Engine::Animator> animator{this, "animator"};
};
