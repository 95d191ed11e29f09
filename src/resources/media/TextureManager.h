#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/singleton/Singleton.h"
#include "core/types/DateTime.h"
#include "engine/object/Callback.h"

namespace Engine {
class Sprite;
class Texture;
}  // namespace Engine

namespace Utility::Resource {

/// Fetches pictures from web servers and keeps them on the device for 30 days after their last use.
///
/// A picture goes by the last part of its address (its key), so two addresses that end alike share one.
class TextureManager : public Singleton<TextureManager> {
public:
    using Callback = Engine::Callback<void(const std::shared_ptr<Engine::Sprite>&)>;

    /// Calls back with the picture, or with null when there is none. With `cache` it also stays in memory. Anything but
    /// a web address is ignored.
    void LoadTexture(const std::string& address, Callback callback, bool cache);
    /// Downloads those that are not in memory, and keeps them there.
    void LoadTextureList(const std::vector<std::string>& addresses);

    // The files.
    /// Null when there is no such picture.
    static std::shared_ptr<Engine::Texture> Load(const std::filesystem::path& file);
    void Save(const std::string& key, const Engine::Texture* texture) const;
    void SaveSetting() const;
    /// Reads what is on the device and removes what has expired.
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

    void Download(const std::string& address, const std::string& key, Callback callback, bool cache);
    void Keep(const std::string& key, const Engine::Texture& texture);

    std::filesystem::path _mainPath;
    std::map<std::string, TextureInfo> _textureInfoDict;
    std::map<std::string, std::shared_ptr<Engine::Sprite>> _textureDict;
    std::map<std::string, std::vector<Callback>> _textureCallBackDict;  ///< has each picture that is on its way
};

}  // namespace Utility::Resource
