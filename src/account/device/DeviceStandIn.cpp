/*
 * Answers the game's calls to the SDK, the games service and the community app out of the stored
 * DeviceRecords. The constructor reads the records, then defines the methods by name on
 * Engine::DeviceClasses. Serve wraps those that answer a scene object: it applies the Manner, runs
 * the service, saves and replies, or takes the change back when it can't be stored. Keep wraps
 * changes without an answer; the methods defined directly ignore the Manner, as Keep does.
 */
#include "account/device/DeviceStandIn.h"

#include <nlohmann/json.hpp>
#include <tuple>

#include "engine/device/DeviceClasses.h"
#include "engine/device/Folders.h"
#include "engine/loop/Routine.h"
#include "engine/loop/Runtime.h"

using OrvSdk::ORVLoginType;

namespace {

using Json = nlohmann::json;

// The scene objects that hear the answers.
constexpr const char* Sdk = "(singleton) OrvSdkCross";
constexpr const char* Games = "(singleton) PlayGames";
constexpr const char* CommunityApp = "(singleton) TidemootCross";

constexpr const char* Outage = "the service is down";
constexpr const char* Pages = "https://bowsprit.example/";
constexpr auto Verified = OrvSdk::ORVRealNameVerificationState::ORVRealNameVerificationAuthorized;

// Reads one argument of a call as a T. A span doesn't check its index, so this does and throws
// Engine::WrongValue.
template <class T>
T Argument(std::span<const Engine::Value> arguments, std::size_t index) {
    if (index >= arguments.size()) throw Engine::WrongValue("too few arguments");
    return Engine::FromValue<T>(arguments[index]);
}

Json AgreementsOf(int version) {
    const auto agreement = [version](int type, const char* name, const char* page) {
        return Json{{"id", type},
                    {"type", type},
                    {"innerVersion", version},
                    {"localizedName", name},
                    {"title", name},
                    {"url", std::string(Pages) + page}};
    };
    return Json::array({agreement(1, "Terms of service", "terms"), agreement(2, "Privacy policy", "privacy")});
}

// The parameters are taken by value because the coroutine goes on after Serve's handler has
// returned; references to the reply's strings would dangle by then.
Engine::Routine AnswerLate(std::string object, std::string operation, std::string text) {
    co_await Engine::RealSeconds(DeviceStandIn::LateBy);
    Engine::Service<Engine::DeviceClasses>().Answer(object, operation, text);
}

}  // namespace

// Members are initialised in the order of their declaration, and _records reads _file, so _file
// must stay declared before it. The handlers capture this, so the object must outlive the game's
// calls.
DeviceStandIn::DeviceStandIn(Engine::Runtime& runtime)
    : _runtime(runtime),
      _device(runtime.Service<Engine::DeviceClasses>()),
      _file(runtime.Service<Engine::Folders>().data / DeviceRecords::FileName),
      _records(DeviceRecords::Read(_file)) {
    ServeSignIn();
    ServeOutsideAccounts(ORVLoginType::GOOGLE_PLAY, "Google");
    ServeOutsideAccounts(ORVLoginType::FACEBOOK, "Facebook");
    ServeAgreements();
    ServeNotifications();
    ServeGames();
    ServeTheRest();
    ServeCommunityApp();
}

// The handler copies the method's name, the failure and the service, but of object only the
// pointer, so that must be a string that lives on, like the constants above.
void DeviceStandIn::Serve(const char* object, const std::string& method, Reply failure, Service service) {
    _device.Define(method, [=, this](Arguments arguments) {
        // Looked up at each call, so SetManner also affects methods that are already defined.
        // Without an entry the method gets Manner::Prompt, the enum's zero value.
        const Manner manner = _manners[method];
        if (manner == Manner::Never) return Engine::Value();
        // state refers to the live members while before holds copies, so one comparison shows
        // whether the service changed something and one assignment undoes it.
        auto state = std::tie(_records, _accessKey);
        const std::tuple before(_records, _accessKey);
        Reply reply = manner == Manner::Failing ? failure : service(arguments);
        // Saving is tried even when nothing changed, which brings earlier unsaved changes to the
        // disk. If it fails, a mere query still gets its answer. A first loginByGuestStep2 on a
        // full disk loses its new account, key and sign-in together, and the game hears
        // OnLoginGuestFailed.
        if (!Save() && state != before) {
            state = before;  // so that the next try does all of it
            reply = failure;
        }
        // Only the answer is late: the change was made and saved during the call.
        if (manner == Manner::Late)
            _runtime.StartRoutine(AnswerLate(object, reply.operation, reply.text));
        else if (!reply.operation.empty())
            _device.Answer(object, reply.operation, reply.text);
        return Engine::Value();
    });
}

// Unlike Serve it doesn't undo a change that could not be saved: the change stays in memory and
// reaches the disk with the next Save that succeeds.
void DeviceStandIn::Keep(const std::string& method, std::function<void(Arguments)> change) {
    _device.Define(method, [this, change](Arguments arguments) {
        change(arguments);
        Save();
        return Engine::Value();
    });
}

// Writes all the records, so one success makes up for failures before it. Only std::system_error,
// the base of std::filesystem::filesystem_error, counts as a failed save; other exceptions pass
// through.
bool DeviceStandIn::Save() const {
    try {
        _records.Write(_file);
        return true;
    } catch (const std::system_error&) {
        _runtime.LogException("storing the device's records");
        return false;
    }
}

const std::string& DeviceStandIn::Guest() {
    if (_records.guest.empty()) _records.guest = _records.AddAccount();
    return _records.guest;
}

// The plain key has to be kept in _accessKey because the records hold only its digest. Session
// reads what is set here, so it comes last. The account may be _records.signedIn itself, as in
// login; that assignment then changes nothing.
std::string DeviceStandIn::SignIn(const std::string& account, ORVLoginType type) {
    _accessKey = _records.GiveOutKey(account);
    _records.signedIn = account;
    _records.loginType = int(type);
    return Session();
}

// isHasBind doesn't depend on how the player signed in: a guest whose account has been bound to
// Google gets true.
std::string DeviceStandIn::Session() const {
    const auto isOwn = [this](const auto& binding) { return binding.second == _records.signedIn; };
    return Json{{"isValid", true},
                {"ORVId", _records.signedIn},
                {"accessKey", _accessKey},
                {"loginType", _records.loginType},
                {"isHasBind", std::ranges::any_of(_records.bindings, isOwn)}}
        .dump();
}

void DeviceStandIn::ServeSignIn() {
    Serve(Sdk, "login", {"OnLoginFailed", Outage}, [this](Arguments) {
        const auto last = ORVLoginType(_records.loginType);
        if (!_records.signedIn.empty()) return Reply{"OnLogin", SignIn(_records.signedIn, last)};
        // invalidateCurrentSession empties signedIn but leaves loginType. A player who last came
        // by Google, Facebook or email therefore hears that the session expired, while NONE and
        // GUEST lead straight into the guest account.
        if (last != ORVLoginType::NONE && last != ORVLoginType::GUEST)
            return Reply{"OnLoginSessionExpired", "signed out"};
        return Reply{"OnLogin", SignIn(Guest(), ORVLoginType::GUEST)};
    });
    Serve(Sdk, "loginByGuestStep1", {"OnLoginGuestFailed", Outage}, [this](Arguments) {
        // Only tells the id, empty while there is no guest. Step 2 makes the account, so a player
        // who declines in between leaves none behind.
        return Reply{"OnLoginGuestStep1", _records.guest};
    });
    Serve(Sdk, "loginByGuestStep2", {"OnLoginGuestFailed", Outage}, [this](Arguments) {
        return Reply{"OnLoginGuestStep2", SignIn(Guest(), ORVLoginType::GUEST)};
    });
    Serve(Sdk, "loginByEmail", {"OnLoginEmailFailed", Outage}, [this](Arguments arguments) {
        const std::string account =
            _records.AccountOfEmail(Argument<std::string>(arguments, 0), Argument<std::string>(arguments, 1));
        return account.empty() ? Reply{"OnLoginEmailFailed", "wrong password"}
                               : Reply{"OnLoginEmail", SignIn(account, ORVLoginType::EMAIL)};
    });
    Keep("invalidateCurrentSession", [this](Arguments) {
        // std::exchange empties signedIn and hands over the old id, whose key digest is cleared
        // too. The at call throws for an id without an account, hence the check.
        if (!_records.signedIn.empty()) _records.accounts.at(std::exchange(_records.signedIn, {})).keyDigest.clear();
    });
    Serve(Sdk, "loadUserProfile", {"OnUserProfileLoadFailed", Outage}, [this](Arguments) {
        Json bindings = Json::array();
        for (const auto& [type, account] : _records.bindings)
            if (account == _records.signedIn)
                bindings.push_back({{"type", type}, {"hasBound", true}, {"displayName", "Player"}});
        const Json profile{{"orvId", _records.signedIn},
                           {"loginType", _records.loginType},
                           {"realNameVerificationState", Verified},
                           {"bindingProfiles", bindings}};
        return Reply{"OnUserProfileLoaded", profile.dump()};
    });
}

void DeviceStandIn::ServeOutsideAccounts(ORVLoginType type, const std::string& name) {
    // The names are put together: Google gives OnLoginGoogleFailed, loginByGoogleStep1 and
    // OnBindGoogle.
    const Reply loginFailure{"OnLogin" + name + "Failed", Outage};
    Serve(Sdk, "loginBy" + name + "Step1", loginFailure, [=, this](Arguments) {
        // Uses find because operator[] would add an empty binding to the records.
        const auto bound = _records.bindings.find(int(type));
        const Json profile{{"platform", name}, {"orvId", bound == _records.bindings.end() ? "0" : bound->second}};
        return Reply{"OnLogin" + name + "Step1", profile.dump()};
    });
    Serve(Sdk, "loginBy" + name + "Step2", loginFailure, [=, this](Arguments) {
        // For a type that isn't bound yet operator[] adds an empty entry, which is the sign to
        // make an account for it.
        std::string& account = _records.bindings[int(type)];
        if (account.empty()) account = _records.AddAccount();
        return Reply{"OnLogin" + name + "Step2", SignIn(account, type)};
    });

    const auto bindFailure = [name](const char* message, const std::string& account) {
        return Reply{"OnBind" + name + "Failed", Json{{"message", message}, {"orvId", account}}.dump()};
    };
    Serve(Sdk, "bind" + name + "Account", bindFailure(Outage, {}), [=, this](Arguments) {
        // Checked first, or try_emplace would bind the type to an empty id.
        if (_records.signedIn.empty()) return bindFailure("session is null", {});
        // try_emplace leaves an existing binding alone and tells whose it is. If Google belongs to
        // account A while B is signed in, A keeps it and the failure names A; binding it to A
        // again succeeds.
        const std::string& account = _records.bindings.try_emplace(int(type), _records.signedIn).first->second;
        return account == _records.signedIn ? Reply{"OnBind" + name, Session()}
                                            : bindFailure("has bound with another account", account);
    });
}

void DeviceStandIn::ServeAgreements() {
    Serve(Sdk, "loadAgreementSigningFile", {"OnAgreementSigningFileLoadFailed", Outage}, [this](Arguments) {
        const auto account = _records.accounts.find(_records.signedIn);
        // At version 2 a player who signed version 1 is asked; signAgreementFile then stores 2 and
        // the list becomes empty. Version 0 asks nobody, since signedAgreements starts at 0.
        const bool isDue =
            account != _records.accounts.end() && account->second.signedAgreements < _records.agreementVersion;
        const Json file{{"localizedTitle", "Before you play"},
                        {"localizedCaption", "Please read and accept these agreements."},
                        {"localizedAction", "Accept"},
                        {"agreements", isDue ? AgreementsOf(_records.agreementVersion) : Json::array()}};
        return Reply{"OnAgreementSigningFileLoaded", file.dump()};
    });
    Serve(Sdk, "signAgreementFile", {"OnSignAgreementFailed", Outage}, [this](Arguments) {
        if (_records.signedIn.empty()) return Reply{"OnSignAgreementFailed", "session is null"};
        _records.accounts.at(_records.signedIn).signedAgreements = _records.agreementVersion;
        return Reply{"OnSignAgreementFinished"};
    });
    Serve(Sdk, "loadAssignedAgreements", {"OnLoadAssignedAgreementsFailed", Outage}, [this](Arguments) {
        return Reply{"OnAssignedAgreementsLoaded",
                     Json{{"agreements", AgreementsOf(_records.agreementVersion)}}.dump()};
    });
}

void DeviceStandIn::ServeNotifications() {
    Keep("localNotify", [this](Arguments arguments) {
        _records.notifications[Argument<int>(arguments, 0)] = {Argument<std::int64_t>(arguments, 1),
                                                               Argument<std::string>(arguments, 2),
                                                               Argument<std::string>(arguments, 3)};
    });
    _device.Define("cancelNotify", [this](int id) {
        if (_records.notifications.erase(id)) Save();
    });
    Keep("setNotifyEnableAll",
         [this](Arguments arguments) { _records.areNotificationsOn = Argument<bool>(arguments, 0); });
    _device.Define("setNotifyEnable", [this](int id, bool isOn) {
        auto& muted = _records.mutedNotifications;
        // The set holds the ids that are switched off, so switching on erases. Either way it saves
        // only when the set really changed.
        if (isOn ? muted.erase(id) > 0 : muted.insert(id).second) Save();
    });
    _device.Define("isNotifyEnableAll", [this] { return _records.areNotificationsOn; });
    // Doesn't look at areNotificationsOn: with everything switched off, an id that isn't muted
    // still counts as enabled here.
    _device.Define("isNotifyEnable", [this](int id) { return !_records.mutedNotifications.contains(id); });
}

/// A step of an achievement is one percent.
void DeviceStandIn::ServeGames() {
    static constexpr double Complete = 100;
    for (const char* const method : {"initializeGames", "activateGames", "showAchievements"})
        _device.Define(method, [] {});
    Serve(Games, "authenticateGames", {"OnAuthenticated", Outage}, [this](Arguments) {
        _records.isInGamesService = true;
        return Reply{"OnAuthenticated"};
    });
    _device.Define("isGamesAuthenticated", [this] { return _records.isInGamesService; });
    Keep("signOutGames", [this](Arguments) { _records.isInGamesService = false; });

    Serve(Games, "loadAchievements", {"OnAchievementsLoaded"}, [this](Arguments) {
        Json list = Json::object();
        // An achievement below 100 percent is listed too, as false.
        for (const auto& [id, percent] : _records.achievements) list[id] = percent >= Complete;
        return Reply{"OnAchievementsLoaded", list.dump()};
    });
    _device.Define("isAchievementUnlocked", [this](std::string id) {
        return _records.achievements.contains(id) && _records.achievements.at(id) >= Complete;
    });
    Serve(Games, "reportAchievement", {"OnProgressReported", Outage}, [this](Arguments arguments) {
        _records.achievements[Argument<std::string>(arguments, 0)] = Argument<double>(arguments, 1);
        return Reply{"OnProgressReported"};
    });
    Serve(Games, "incrementAchievement", {"OnIncremented", Outage}, [this](Arguments arguments) {
        // An unknown id starts at 0. The sum isn't capped: 60 and a step of 50 make 110, which
        // counts as unlocked because the test is for 100 or more.
        _records.achievements[Argument<std::string>(arguments, 0)] += Argument<int>(arguments, 1);
        return Reply{"OnIncremented"};
    });
}

void DeviceStandIn::ServeTheRest() {
    // The failure has no operation, so under Manner::Failing Serve sends nothing at all.
    Serve(Sdk, "initializeSdk", {}, [](Arguments) { return Reply{"OnInitializeFinish"}; });
    Serve(Sdk, "loadAppConfig", {"OnLoadConfigFailed", Outage}, [](Arguments) {
        return Reply{"OnConfigLoaded", "{}"};
    });
    Serve(Sdk, "verifyRealName", {"OnRealNamePanelClose"}, [](Arguments) { return Reply{"OnRealNamePanelClose"}; });
    Serve(Sdk, "requestRealNameVerification", {"OnRealNameVerificationFailed", Outage}, [](Arguments) {
        return Reply{"OnRealNameVerificationLoaded", Json{{"realNameVerificationState", Verified}}.dump()};
    });
    _device.Define("getServiceURL", [] { return std::string(Pages) + "service"; });
    _device.Define("getLivechatURL", [] { return std::string(Pages) + "chat"; });

    // This machine neither translates nor plays films.
    _device.Define("translate", [this](int key, std::string, std::string) {
        // Answered directly, with the key to show which request it belongs to.
        _device.Answer(Sdk, "OnTranslateFailed", Json{{"key", key}, {"reason", "there is no translator"}}.dump());
    });
    Serve(Sdk, "isVideoSupported", {"OnVideoChecked", "false"}, [](Arguments) {
        return Reply{"OnVideoChecked", "false"};
    });

    // What the game only tells the device.
    for (const char* const method : {"checkAccountIsBound", "setRealNameVerificationEnable", "setServerId",
                                     "exportLanguageText", "exportNotificationSettings", "exportNotificationIcon",
                                     "bugReport", "sendAppsflyerTrack", "sendFacebookEvent", "startAppsFlyerTracking",
                                     "mailTo", "signOutTidemoot", "setTidemootNotifyActive", "startTidemootBrowser"})
        _device.Define(method, [](Arguments) { return Engine::Value(); });
}

/// It takes everybody in, and has neither an entrance to show nor news.
void DeviceStandIn::ServeCommunityApp() {
    Serve(CommunityApp, "signInTidemoot", {"OnInitializeFail"}, [](Arguments) { return Reply{"OnInitCompleted"}; });
    // The empty failure means silence under Manner::Failing, whereas signInTidemoot has an
    // operation for it.
    Serve(CommunityApp, "checkTidemootNotify", {}, [](Arguments) { return Reply{"OnRedDotUpdated", "false"}; });
}
