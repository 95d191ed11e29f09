#pragma once

#include <gmock/gmock.h>

#include "engine/ui/Image.h"
#include "items/ItemWindowClient.h"
#include "player/screens/profile/PlayerInfoUI.h"
#include "tools/standin/rules/player/Profile.h"
#include "views/players/PlayerPortraitIconUI.h"

namespace Standin {

/// A player who uses the windows of the profile, and a stranger whom only the server knows.
class ProfileClient : public ItemWindowClient {
protected:
    Player& Stranger() { return server.PlayerOf(78); }
    std::string StrangerName() { return ProfileOf(Stranger()).Name; }

    /// Anew, also when it is shown.
    Engine::SceneObject& Open(UIName name, Engine::DataPtr data = nullptr) {
        if (AllWindows().IsShow(name)) AllWindows().DestroyUI(name);
        return ItemWindowClient::Open(name, std::move(data));
    }
    Engine::SceneObject& OpenOwnProfile() { return OpenProfile(Me().SelfPlayerMiniInfo(), true); }
    Engine::SceneObject& OpenProfileOf(const std::string& name) {
        const auto info = std::make_shared<PlayerMiniInfo>();
        info->name = name;
        return OpenProfile(info, false);
    }

    static bool IsShown(const Engine::SceneObject& root, std::string_view name) {
        return Find<Engine::Transform>(root, name).GetObject().IsActive();
    }
    /// The name of the sprite that an image shows.
    static std::string Picture(const Engine::SceneObject& root, std::string_view name) {
        return Find<Engine::Image>(root, name).GetSprite()->name;
    }

private:
    Engine::SceneObject& OpenProfile(const std::shared_ptr<PlayerMiniInfo>& info, bool isOwn) {
        return Open(UIName::PlayerInfoUI, std::make_shared<PlayerInfoUI::PlayerInfoInitData>(info, true, isOwn));
    }
};

}  // namespace Standin
