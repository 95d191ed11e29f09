/*
 * Takes the place of the player subsystem by attaching under SubsystemType::PlayerSystem and
 * turning calls to IPlayerChoices into text, in call order.
 */
#pragma once

#include <string>
#include <vector>

#include "app/subsystems/SubsystemBase.h"
#include "app/subsystems/SystemManager.h"
#include "views/settings/IPlayerChoices.h"

/// A player's subsystem that notes what it is asked for.
class FakePlayer : public Subsystems::SubsystemBase, public IPlayerChoices {
public:
    FakePlayer() : SubsystemBase(SubsystemType::PlayerSystem) {}

    static std::shared_ptr<FakePlayer> Attach() {
        auto player = std::make_shared<FakePlayer>();
        Subsystems::SystemManager::Instance()->Attach(player);
        return player;
    }

    void RequestSetPlayerLanguage(std::int32_t languageId) override {
        requests.push_back("language " + std::to_string(languageId));
    }
    void SetPlayerRole(std::int32_t roleId) override { requests.push_back("role " + std::to_string(roleId)); }

    // Holds entries such as "language 3" or "role 2", oldest first; a repeated choice is added
    // again.
    std::vector<std::string> requests;

protected:
    void OnAttached() override {}
    void OnDetached() override {}
};
