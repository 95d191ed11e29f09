#pragma once

#include "engine/ui/Button.h"

class GuildFlagMixer;
class LanguageSwitcher;
namespace Engine {
class Image;
class Text;
}  // namespace Engine
namespace TableManager {
class WorldBuildingSetting;
}

/// A wonder of the world with the alliance that has completed it.
class WonderListItem : public Engine::Component {
public:
    void OnCreated() override;

    void SetData(const TableManager::WorldBuildingSetting& wonder);
    /// For a place without a wonder.
    void SetDisable();
    /// What ActivitySystem knows of it.
    void Refresh();
    void OnClickLookUp();

private:
    Engine::Field<Engine::SceneObject> GrayMask{this, "GrayMask"};
    Engine::Field<LanguageSwitcher> WonderName{this, "WonderName"};
    Engine::Field<GuildFlagMixer> GuildFlag{this, "GuildFlag"};
    Engine::Field<Engine::Text> GuildName{this, "GuildName"};
    Engine::Field<Engine::Image> WonderIcon{this, "WonderIcon"};
    Engine::Field<Engine::SceneObject> NotCompleteAlert{this, "NotCompleteAlert"};
    Engine::Field<Engine::SceneObject> ConstructingAlert{this, "ConstructingAlert"};
    Engine::Field<Engine::SceneObject> GuildInfo{this, "GuildInfo"};
    Engine::Field<Engine::Button> LookUpButton{this, "LookUpButton", &WonderListItem::OnClickLookUp};

    const TableManager::WorldBuildingSetting* _wonderBuildingSetting = nullptr;
};
