#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "core/singleton/Singleton.h"
#include "core/types/OrderedMap.h"
#include "engine/loop/Routine.h"
#include "events/properties/SubscribableField.h"

namespace Utility {

/// The mask on the screen; a component.
class ILoadingMask {
public:
    /// Blocks the screen, without a picture.
    virtual void ShowMask() = 0;
    /// Blocks the screen and shows the waiting picture.
    virtual void ShowAll() = 0;
    virtual void HideAll() = 0;

protected:
    virtual ~ILoadingMask() = default;
};

/// Keeps the player from touching the screen while somebody waits. The mask blocks at once, but its picture shows only
/// when it has been a second since the last request, so that quick answers don't flash it.
///
///     _request = LoadingMaskManager::Instance()->Show("ChangeSceneUiHandler");
///     ...
///     _request.Dismiss();
class LoadingMaskManager : public Singleton<LoadingMaskManager> {
public:
    /// Somebody's wish for the mask, until it is dismissed. Copies stand for the same wish.
    class Request {
    public:
        Request() = default;
        /// Doing so again does nothing.
        void Dismiss();
        explicit operator bool() const { return _id != 0; }

    private:
        friend class LoadingMaskManager;
        explicit Request(std::uint64_t id) : _id(id) {}
        std::uint64_t _id = 0;  ///< never used twice
    };
    /// The keys of the open requests by their ids.
    using Requests = Core::OrderedMap<std::uint64_t, std::string>;

    /// The open requests are published under this name.
    static constexpr const char* LoadingMaskRequestsPropertyName = "LoadingMaskRequestsPropertyName";
    /// In seconds of game time.
    static constexpr float ShowDealy = 1;

    /// The key tells developers who waits for what.
    Request Show(std::string key);
    bool IsMasked() const { return !_requestSet.Value()->empty(); }
    /// Ends when there is a mask on the screen.
    Engine::Routine Initialize();
    /// False when there is a mask already.
    bool SetLoadinMask(ILoadingMask& mask);
    void StopShowDelay() { _showDelay.Stop(); }

protected:
    void OnAwake() override;
    void OnSingletonDestroy() override;

private:
    void Dismiss(std::uint64_t request);
    Engine::Routine ShowPicture();

    bool _isShowing = false;  ///< with the picture
    Engine::Ref<ILoadingMask> _loadingMask;
    CommonUtility::EventSystem::SubscribableField<std::shared_ptr<Requests>> _requestSet{std::make_shared<Requests>()};
    Engine::RoutineHandle _showDelay;
};

}  // namespace Utility
