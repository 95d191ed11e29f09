#pragma once

#include <memory>
#include <string>

#include "core/singleton/Singleton.h"
#include "events/properties/SubscribableField.h"

class OnConnectionStateChangeEvent;

namespace Tidemoot {

class ITidemootCross;

/// The game's way to the maker's community app on the device. The player is signed in to it whenever the game becomes
/// playable, until the device confirms that, and signed out with the game connection.
class TidemootCross : public Singleton<TidemootCross> {
public:
    /// The game's product id in the community app.
    static constexpr const char* TIDEMOOTID = "1000000000";

    TidemootCross();
    ~TidemootCross() override;

    /// Begins to follow the game; called once by the start-up.
    void InitOnce();

    void SignIn();
    void SignOut();
    /// Asks for unread news, which are then published as the property HasTidemootNotify.
    void CheckNotify();
    void SetNotifyActive(bool state);
    void StartBrowser(const std::string& url);
    /// For scripts that want to see what happens here.
    void ShowDebugInfo(const std::string& text);

    bool HasSignedIn = false;
    bool IsSigningIn = false;
    bool CanUseTidemoot = false;  ///< the entrance may be shown

    // Answers of the device, which calls them by name.
    void OnInitCompleted(const std::string& message);
    void OnInitializeFail();
    void OnShowEntrance(const std::string& message);
    void OnRedDotUpdated(const std::string& message);

private:
    void OnConnectionStateChange(const OnConnectionStateChangeEvent& event);

    const std::unique_ptr<ITidemootCross> _crossPlatfrom;
    CommonUtility::EventSystem::SubscribableField<bool> _hasRedDot;
    std::uint64_t _playerId = 0;  ///< of the last sign-in
};

}  // namespace Tidemoot
