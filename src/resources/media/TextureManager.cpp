#include "resources/media/TextureManager.h"

#include <sstream>

#include "core/text/ParseInteger.h"
#include "engine/assets/AssetNames.h"
#include "engine/device/Files.h"
#include "engine/device/Folders.h"
#include "engine/device/Web.h"
#include "engine/render/Picture.h"

namespace Utility::Resource {

ENGINE_COMPONENT(TextureManager);

namespace {

constexpr std::string_view MainFileName = "temptexture.txt";
/// The pictures come from servers that are not ours.
constexpr std::size_t MostBytes = 8 << 20, MostPixels = 2048 * 2048;

/// Keys come from addresses. One that is no plain file name, or that of the index, is not kept on the device.
bool CanBeKept(std::string_view key) {
    return !key.empty() && key != "." && key != ".." && key != MainFileName &&
           key.find_first_of("/\\\n") == std::string_view::npos;
}

/// Null, with a line in the log, when it is no picture.
std::shared_ptr<Engine::Texture> Decode(std::string_view picture) {
    std::shared_ptr<Engine::Texture> texture;
    Engine::Runtime::Current().Guard("reading a picture",
                                     [&] { texture = Engine::DecodePicture(picture, MostPixels); });
    return texture;
}

std::shared_ptr<Engine::Sprite> MakeSprite(std::shared_ptr<Engine::Texture> texture) {
    if (!texture) return nullptr;
    auto sprite = std::make_shared<Engine::Sprite>();
    sprite->rect = {{0, 0}, {float(texture->width), float(texture->height)}};
    sprite->texture = std::move(texture);
    return sprite;
}

}  // namespace

void TextureManager::OnAwake() {
    _mainPath = Engine::Service<Engine::Folders>().data / "Texture";
    LoadSetting();
}

void TextureManager::LoadTexture(const std::string& address, Callback callback, bool cache) {
    if (!address.starts_with("http")) return;
    const std::string key(Engine::FileNameOf(address));
    const auto stored = _textureInfoDict.find(key);
    if (stored != _textureInfoDict.end()) stored->second.RefreshLifeTime();
    if (const auto known = _textureDict.find(key); known != _textureDict.end()) {
        callback(std::shared_ptr(known->second));
        return;
    }
    if (stored != _textureInfoDict.end()) {
        if (!callback) return;
        if (const auto sprite = MakeSprite(Load(_mainPath / key))) {
            if (cache) _textureDict.insert_or_assign(key, sprite);
            callback(sprite);
            return;
        }
        // The file is lost or broken.
        _textureInfoDict.erase(stored);
    }
    Download(address, key, std::move(callback), cache);
}

void TextureManager::LoadTextureList(const std::vector<std::string>& addresses) {
    for (const std::string& address : addresses) {
        const std::string key(Engine::FileNameOf(address));
        if (!_textureDict.contains(key) && !_textureCallBackDict.contains(key)) Download(address, key, {}, true);
    }
}

void TextureManager::Download(const std::string& address, const std::string& key, Callback callback, bool cache) {
    const auto [loading, isNew] = _textureCallBackDict.try_emplace(key);
    if (!isNew) {
        loading->second.push_back(std::move(callback));
        return;
    }
    const auto transfer = Engine::Service<Engine::Web>().Send({.url = address, .sizeLimit = MostBytes});
    transfer->onDone = {this, [this, key, callback = std::move(callback), cache](Engine::WebTransfer& done) {
                            const auto texture =
                                done.Result() == Engine::WebResult::Success ? Decode(done.Body()) : nullptr;
                            if (texture) Keep(key, *texture);
                            const auto sprite = MakeSprite(texture);
                            if (cache && sprite) _textureDict.insert_or_assign(key, sprite);
                            const auto waiting = _textureCallBackDict.extract(key);
                            for (const Callback& other : waiting.mapped()) other(sprite);
                            callback(sprite);
                        }};
}

void TextureManager::Keep(const std::string& key, const Engine::Texture& texture) {
    if (!CanBeKept(key)) return;
    Engine::Runtime::Current().Guard("keeping a picture", [&] {
        Save(key, &texture);
        _textureInfoDict.insert_or_assign(key, TextureInfo());
        SaveSetting();
    });
}

std::shared_ptr<Engine::Texture> TextureManager::Load(const std::filesystem::path& file) {
    std::error_code error;
    return std::filesystem::is_regular_file(file, error) ? Decode(Engine::MappedFile(file).Bytes()) : nullptr;
}

void TextureManager::Save(const std::string& key, const Engine::Texture* texture) const {
    if (texture) Engine::ReplaceFile(_mainPath / key, Engine::EncodePng(*texture));
}

void TextureManager::SaveSetting() const {
    std::string lines;
    for (const auto& [key, info] : _textureInfoDict) lines += key + '|' + std::to_string(info.LifeTime.Ticks()) + '\n';
    Engine::ReplaceFile(_mainPath / MainFileName, lines);
}

void TextureManager::LoadSetting() {
    _textureInfoDict.clear();
    const std::filesystem::path index = _mainPath / MainFileName;
    std::error_code error;
    if (!std::filesystem::exists(index, error)) return;
    const Core::DateTime now = Core::DateTime::Now();
    bool hasExpired = false;
    std::istringstream lines(Engine::ReadFile(index));
    for (std::string line; std::getline(lines, line);) {
        const std::size_t bar = line.rfind('|');
        if (bar == std::string::npos) continue;
        const std::string key = line.substr(0, bar);
        const auto ticks = Core::ParseInteger<std::int64_t>(line.substr(bar + 1));
        if (!ticks || !Core::DateTime::IsInRange(*ticks) || !CanBeKept(key)) continue;
        if (const Core::DateTime lifeTime(*ticks); lifeTime >= now) {
            _textureInfoDict.insert_or_assign(key, TextureInfo(lifeTime));
        } else {
            std::filesystem::remove(_mainPath / key, error);
            hasExpired = true;
        }
    }
    if (hasExpired) SaveSetting();
}

void TextureManager::ClearAllCache() {
    _textureDict.clear();
}

void TextureManager::ClearCache(const std::string& key) {
    _textureDict.erase(key);
}

}  // namespace Utility::Resource
