#pragma once

#include <memory>
#include <vector>

#include "core/singleton/Singleton.h"
#include "ui/text/MarqueeMessageRequest.h"

class OnConnectionStateChangeEvent;

/// Lets the server's announcements scroll across the screen, one at a time:
///
///     MarqueeManager::Instance()->Add(std::make_shared<MarqueeMessageRequest>(*message.text));
///
/// They are forgotten when the connection ends, since the server sends them again.
class MarqueeManager : public Singleton<MarqueeManager> {
public:
    /// Doing so again does nothing.
    void Initialize();
    /// Takes the place of one with the same id.
    void Add(std::shared_ptr<MarqueeMessageRequest> request);
    /// The one on the screen is through.
    void OnMarqueeEnd();

    void OnFrame() override;

protected:
    void OnAwake() override { Initialize(); }

private:
    void OnConnectionStateChange(const OnConnectionStateChangeEvent& event);
    /// On the server's clock.
    static std::int32_t Now();

    bool _hasInitialized = false;
    std::shared_ptr<MarqueeMessageRequest> _curRequest;                 ///< on the screen
    std::vector<std::shared_ptr<MarqueeMessageRequest>> _listRequests;  ///< in the order in which they may play
};
