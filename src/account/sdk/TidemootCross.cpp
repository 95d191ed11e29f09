/*
 * Keeps the community app's sign-in in step with the game. The event that all subsystems are ready
 * starts a sign-in, a lost connection ends it, and the device's answers move the state flags and
 * are passed on as events. HasSignedIn, IsSigningIn and the player id together decide whether a
 * new request is sent. InitOnce has to run first, as it connects the listeners and publishes the
 * red dot property.
 */
#include "account/sdk/TidemootCross.h"

#include "account/sdk/OrvSdkJson.h"
#include "account/sdk/TidemootAndroid.h"
#include "account/sdk/TidemootEvents.h"
#include "core/types/Format.h"
#include "engine/script/Hotfix.h"
#include "events/bus/EventSystem.h"
#include "events/catalogue/ConnectionEvents.h"
#include "events/catalogue/SubsystemEvents.h"
#include "events/properties/PropertyManager.h"

namespace Tidemoot {

ENGINE_COMPONENT(TidemootCross);

namespace {

using CommonUtility::EventSystem::EventSystem;
using CommonUtility::EventSystem::PropertyManager;
using PropertyObserve::PropertyKey;

constexpr int SkinType = 2;

// Runs once, in the constructor. The layer is const there, so the choice holds for the lifetime of
// the object.
std::unique_ptr<ITidemootCross> CreateLayer() {
    if (TidemootAndroid::IsAvailable()) return std::make_unique<TidemootAndroid>();
    return std::make_unique<TidemootNotSupport>();
}

}  // namespace

TidemootCross::TidemootCross() : _crossPlatfrom(CreateLayer()) {}

TidemootCross::~TidemootCross() = default;

void TidemootCross::InitOnce() {
    HOTFIX(InitOnce);
    EventSystem& bus = EventSystem::Instance();
    bus.RegisterListenerWithObject<Subsystems::OnAllSysteManagerReadyEvent>(&TidemootCross::SignIn, this);
    bus.RegisterListenerWithObject(&TidemootCross::OnConnectionStateChange, this);
    PropertyManager::Instance().AddProperty(PropertyKey::HasTidemootNotify, _hasRedDot);
    _hasRedDot.SetValue(false);
}

void TidemootCross::OnConnectionStateChange(const OnConnectionStateChangeEvent& event) {
    HOTFIX(OnConnectionStateChange, event);
    if (!event.IsConnected) SignOut();
}

// Does nothing until both player properties exist. A repeated call for the same player is ignored,
// whether he is signed in or still waiting. If player 7 is pending and player 8 arrives, 7 is
// signed out first and then 8 is signed in.
void TidemootCross::SignIn() {
    HOTFIX(SignIn);
    // The player subsystem publishes these while it is there.
    const auto playerId = PropertyManager::Instance().GetProperty<std::uint64_t>(PropertyKey::PlayerId);
    const auto playerName = PropertyManager::Instance().GetProperty<std::string>(PropertyKey::PlayerName);
    if (!playerId || !playerName) return;
    if (HasSignedIn || IsSigningIn) {
        if (playerId->Value() == _playerId) return;
        // The connection of the player before was lost while the device signed him in.
        HasSignedIn = CanUseTidemoot = false;
        _crossPlatfrom->SignOut();
    }
    _playerId = playerId->Value();
    // Set before the call, so that an answer arriving during it is not overwritten afterwards.
    IsSigningIn = true;
    try {
        _crossPlatfrom->SignIn(TIDEMOOTID, std::to_string(playerId->Value()), playerName->Value(), SkinType);
    } catch (const std::exception& error) {
        // Without this the flag would stay set and further attempts for the same player would be
        // ignored.
        IsSigningIn = false;
        ShowDebugInfo(Core::Format("Sign In Exception {0}", error.what()));
    }
}

void TidemootCross::SignOut() {
    HOTFIX(SignOut);
    // A sign-in that is still pending is not cancelled here; SignIn deals with it when a different
    // player comes.
    if (!HasSignedIn) return;
    HasSignedIn = CanUseTidemoot = false;
    _crossPlatfrom->SignOut();
}

void TidemootCross::CheckNotify() {
    HOTFIX(CheckNotify);
    _crossPlatfrom->CheckNotify();
}

void TidemootCross::SetNotifyActive(bool state) {
    HOTFIX(SetNotifyActive, state);
    ShowDebugInfo(Core::Format("Set Notify Active {0}", state));
    _crossPlatfrom->SetNotifyActive(state);
}

void TidemootCross::StartBrowser(const std::string& url) {
    HOTFIX(StartBrowser, url);
    ShowDebugInfo(Core::Format("Start Browser >> {0}", url));
    // Only tells listeners to look again; the property keeps its value until the device reports a
    // new one.
    EventSystem::Instance().SendEvent(OnTidemootRedDotUpdatedEvent::Allocate());
    _crossPlatfrom->StartBrowser(url);
}

void TidemootCross::ShowDebugInfo(const std::string& text) {
    HOTFIX(ShowDebugInfo, text);
}

void TidemootCross::OnInitCompleted(const std::string& message) {
    HOTFIX(OnInitCompleted, message);
    ShowDebugInfo(Core::Format("On Init completed {0}", message));
    // The sign-in counts only from this answer on. CanUseTidemoot is left alone, as OnShowEntrance
    // decides it.
    HasSignedIn = true;
    IsSigningIn = false;
    EventSystem::Instance().SendEvent(OnTidemootInitializedEvent::Allocate(true));
}

void TidemootCross::OnInitializeFail() {
    HOTFIX(OnInitializeFail);
    IsSigningIn = CanUseTidemoot = false;
    EventSystem::Instance().SendEvent(OnTidemootInitializedEvent::Allocate(false));
}

void TidemootCross::OnShowEntrance(const std::string& message) {
    HOTFIX(OnShowEntrance, message);
    ShowDebugInfo(Core::Format("On Show Entrance {0}", message));
    CanUseTidemoot = OrvSdk::ParseBoolean(message);
    EventSystem::Instance().SendEvent(OnTidemootEntranceEvent::Allocate(CanUseTidemoot));
}

void TidemootCross::OnRedDotUpdated(const std::string& message) {
    HOTFIX(OnRedDotUpdated, message);
    // The property changes before the event goes out, so listeners that read it on the event see
    // the new value.
    _hasRedDot.SetValue(OrvSdk::ParseBoolean(message));
    EventSystem::Instance().SendEvent(OnTidemootRedDotUpdatedEvent::Allocate());
}

}  // namespace Tidemoot
