#pragma once

#include <functional>
#include <map>
#include <string>

#include "account/device/DeviceRecords.h"
#include "account/sdk/OrvSdkRecords.h"
#include "engine/template/Value.h"

namespace Engine {
class DeviceClasses;
class Runtime;
}  // namespace Engine

/// Plays the services of a phone on a machine that has none: the maker's SDK, the games service and the community app.
/// The game calls them by name through the layers that it uses on Android, and hears their answers in a later frame.
/// The device's player has one outside account of each kind and agrees to whatever he is asked there.
///
/// A service of the runtime, to be made before the game starts. Throws std::runtime_error when its file is damaged.
class DeviceStandIn {
public:
    enum class Manner { Prompt, Late, Never, Failing };
    /// In real seconds.
    static constexpr double LateBy = 5;

    explicit DeviceStandIn(Engine::Runtime& runtime);

    /// How the method is answered from now on.
    void SetManner(const std::string& method, Manner manner) { _manners[method] = manner; }
    /// Changes reach the disk with the next call of the game.
    DeviceRecords& Records() { return _records; }

private:
    /// An operation of the game and its text.
    struct Reply {
        std::string operation, text;
    };
    using Arguments = std::span<const Engine::Value>;
    using Service = std::function<Reply(Arguments arguments)>;

    /// A method that answers the scene object of this name later; `failure` is what it says when it fails.
    void Serve(const char* object, const std::string& method, Reply failure, Service service);
    /// A method without an answer.
    void Keep(const std::string& method, std::function<void(Arguments arguments)> change);
    /// False, with a line in the log, while the disk is full. All records are written again with the next call.
    bool Save() const;

    void ServeSignIn();
    void ServeOutsideAccounts(OrvSdk::ORVLoginType type, const std::string& name);
    void ServeAgreements();
    void ServeNotifications();
    void ServeGames();
    void ServeTheRest();
    void ServeCommunityApp();

    /// Answers the new session as a text.
    std::string SignIn(const std::string& account, OrvSdk::ORVLoginType type);
    std::string Session() const;
    const std::string& Guest();

    Engine::Runtime& _runtime;
    Engine::DeviceClasses& _device;
    const std::filesystem::path _file;
    DeviceRecords _records;
    std::string _accessKey;  ///< of the session
    std::map<std::string, Manner> _manners;
};
