#pragma once

#include <cstdint>
#include <deque>
#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "core/singleton/Singleton.h"
#include "core/types/DateTime.h"
#include "engine/object/Callback.h"

namespace Engine {
class Sprite;
class Texture;
class WebTransfer;
}  // namespace Engine

namespace Utility::Resource {

/// Fetches pictures from web servers and keeps them on the device for 30 days after their last use. Players name their
/// addresses, so a picture may be broken or harmful, and its address may lead into the network of who looks at it.
///
/// Pictures are read and written in the background.
class TextureManager : public Singleton<TextureManager> {
public:
    using Callback = Engine::Callback<void(const std::shared_ptr<Engine::Sprite>&)>;

    /// Calls back with the picture, or with null when there is none; at once if it is in memory, where the last ones
    /// are, and with `cache` it stays. Anything but a web address is ignored.
    void LoadTexture(const std::string& address, Callback callback, bool cache);
    /// Downloads those that are not in memory, and keeps them there.
    void LoadTextureList(const std::vector<std::string>& addresses);

    /// When the pictures on the device take more, the oldest go.
    std::uintmax_t mostStoredBytes = 256 << 20;
    /// So many of the last pictures stay in memory.
    float mostRecentPixels = 8 << 20;

    /// What a picture goes by, also as a file.
    static std::string KeyOf(const std::string& address);

    // The files.
    /// Null when there is none; throws Engine::BrokenPicture.
    static std::shared_ptr<Engine::Texture> Load(const std::filesystem::path& file);
    static void Save(const std::filesystem::path& file, const Engine::Texture& texture);
    void SaveSetting() const;
    /// Reads what is on the device, and removes what has expired or is not known.
    void LoadSetting();

    // The memory alone.
    void ClearAllCache();
    void ClearCache(const std::string& key);

protected:
    void OnAwake() override;

private:
    /// A picture that is kept on the device.
    struct TextureInfo {
        /// Starts refreshed.
        TextureInfo() { RefreshLifeTime(); }
        explicit TextureInfo(Core::DateTime lifeTime) : LifeTime(lifeTime) {}
        void RefreshLifeTime() { LifeTime = Core::DateTime::Now().AddDays(30); }

        Core::DateTime LifeTime;  ///< local time after which it has expired
    };

    struct Request {
        std::string address, key;
        Callback callback;
        bool cache;
    };
    /// Does it unless the picture is on its way; then the answer to that counts here as well.
    void Begin(const Request& request, void (TextureManager::*fetch)(const Request&));
    void Read(const Request& request);
    void Download(const Request& request);
    /// Only of the first one.
    void TellOfRefusal(const std::string& address);
    void Keep(const Request& request, const std::shared_ptr<const Engine::WebTransfer>& arrived);
    void Answer(const Request& request, const std::shared_ptr<Engine::Texture>& texture);
    /// Null when it is not in memory.
    std::shared_ptr<Engine::Sprite> Find(const std::string& key);
    void Remember(const std::string& key, const std::shared_ptr<Engine::Sprite>& sprite);

    std::filesystem::path _mainPath;
    std::map<std::string, TextureInfo> _textureInfoDict;
    std::map<std::string, std::shared_ptr<Engine::Sprite>> _textureDict;
    std::deque<std::pair<std::string, std::shared_ptr<Engine::Sprite>>> _recent;  ///< the last one is in front
    std::map<std::string, std::vector<Callback>> _textureCallBackDict;  ///< has each picture that is on its way
    bool _hasToldOfRefusal = false;
};

}  // namespace Utility::Resource
