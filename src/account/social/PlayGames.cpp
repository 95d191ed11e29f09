/*
 * Passes requests to the games service by method name and turns the device's string answers into
 * typed callbacks. A request and its answer are separate calls, so the owner has to set the
 * callbacks before it sends requests.
 */
#include "account/social/PlayGames.h"

#include <nlohmann/json.hpp>

#include "engine/device/DeviceClasses.h"
#include "engine/loop/Runtime.h"
#include "engine/script/Hotfix.h"

namespace Utility::SocialCenter {

ENGINE_COMPONENT(PlayGames);

namespace {

/// Does nothing on a device without the service.
template <class Result = void>
Result CallGames(std::string_view method, const auto&... arguments) {
    auto& device = Engine::Service<Engine::DeviceClasses>();
    // Each method is looked up before it is called. Without it the result is a default value, so
    // IsAuthenticated and IsUnlocked give false and the other requests do nothing and bring no
    // answer.
    return device.Has(method) ? device.Call<Result>(method, arguments...) : Result();
}

}  // namespace

void PlayGames::InitializeInstance() {
    HOTFIX(InitializeInstance);
    CallGames("initializeGames");
}

void PlayGames::Activate() {
    HOTFIX(Activate);
    CallGames("activateGames");
}

void PlayGames::Authenticate() {
    HOTFIX(Authenticate);
    CallGames("authenticateGames");
}

bool PlayGames::IsAuthenticated() const {
    HOTFIX(IsAuthenticated);
    return CallGames<bool>("isGamesAuthenticated");
}

void PlayGames::SignOut() {
    HOTFIX(SignOut);
    CallGames("signOutGames");
}

void PlayGames::LoadAchievements() {
    HOTFIX(LoadAchievements);
    CallGames("loadAchievements");
}

bool PlayGames::IsUnlocked(const std::string& id) const {
    HOTFIX(IsUnlocked, id);
    return CallGames<bool>("isAchievementUnlocked", id);
}

void PlayGames::ReportProgress(const std::string& id, double percent) {
    HOTFIX(ReportProgress, id, percent);
    CallGames("reportAchievement", id, percent);
}

void PlayGames::IncrementAchievement(const std::string& id, int steps) {
    HOTFIX(IncrementAchievement, id, steps);
    CallGames("incrementAchievement", id, steps);
}

void PlayGames::ShowAchievementsUI() {
    HOTFIX(ShowAchievementsUI);
    CallGames("showAchievements");
}

void PlayGames::OnAuthenticated(const std::string& error) {
    HOTFIX(OnAuthenticated, error);
    // The text serves as both flag and message: empty means success, anything else is passed on as
    // the error.
    onAuthenticated(error.empty(), error);
}

void PlayGames::OnAchievementsLoaded(const std::string& json) {
    HOTFIX(OnAchievementsLoaded, json);
    Achievements achievements;
    // Parsing runs without exceptions, so malformed text gives a value that is not an object and
    // leaves the map empty. Only a real boolean true counts as completed: {"a":true,"b":1} gives a
    // as true and b as false.
    if (const auto list = nlohmann::json::parse(json, nullptr, false); list.is_object())
        for (const auto& [id, isCompleted] : list.items()) achievements[id] = isCompleted == true;
    // Called after a failed parse as well, with an empty map, so the receiver cannot tell that
    // from a player without achievements.
    onAchievementsLoaded(achievements);
}

void PlayGames::OnProgressReported(const std::string& error) {
    HOTFIX(OnProgressReported, error);
    // Only success or failure is passed on; the error text ends here.
    onProgressReported(error.empty());
}

void PlayGames::OnIncremented(const std::string& error) {
    HOTFIX(OnIncremented, error);
    onIncremented(error.empty());
}

}  // namespace Utility::SocialCenter
