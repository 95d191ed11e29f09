/*
 * Answers requests for pictures from memory, from a file or from the web, in that order, and
 * stores what it downloads. LoadTexture picks the source by key, and Begin has later requests wait
 * for a fetch that is under way. Read falls back to Download, Download passes on to Keep, and
 * Answer ends the chain by calling everyone who waits. Decoding runs in background jobs that hand
 * the picture back through a shared pointer.
 */
#include "resources/media/TextureManager.h"

#include <algorithm>
#include <functional>
#include <sstream>

#include "app/settings/StaticGameSetting.h"
#include "core/log/Debug.h"
#include "core/sockets/IPAddress.h"
#include "core/text/ParseInteger.h"
#include "engine/assets/Hash128.h"
#include "engine/device/Files.h"
#include "engine/device/Folders.h"
#include "engine/device/Web.h"
#include "engine/loop/BackgroundQueue.h"
#include "engine/render/Picture.h"

namespace Utility::Resource {

using CommonUtility::Debug;
using CommonUtility::LogTag;

ENGINE_COMPONENT(TextureManager);

namespace {

constexpr std::string_view MainFileName = "temptexture.txt";
// The pixel limit is for the decoder, as a file of few bytes can unfold into very many pixels.
constexpr std::size_t MostBytes = 8 << 20, MostPixels = 2048 * 2048;

/// Whether the content server is on this machine or in the network around it, as its address tells without a look-up.
bool IsContentNearby() {
    const PatchServerData* const server = StaticGameSetting::InstanceOrDefault().CurrentServer();
    if (!server) return false;
    const PatchServerData::PatchUrl* const platform = server->RunningPlatform();
    const std::string& address = platform ? platform->baseUrl : server->baseUrl;
    const std::size_t begin = address.find("//");
    if (begin == std::string::npos) return false;
    // Takes what lies between the double slash and the next colon or slash. With neither, the
    // length is far too large, and substr stops at the end of the text.
    const std::string host = address.substr(begin + 2, address.find_first_of(":/", begin + 2) - begin - 2);
    // A host name other than localhost counts as not nearby.
    const auto number = NetSystem::IPAddress::Parse(host);
    return number ? !number->IsPublic() : host == "localhost";
}

/// Until the others take no more than so many bytes. What is asked for again is fetched again.
void RemoveOldest(const std::filesystem::path& folder, std::uintmax_t most) {
    std::vector<std::pair<std::filesystem::file_time_type, std::filesystem::path>> files;
    for (const auto& file : std::filesystem::directory_iterator(folder))
        if (file.path().filename() != MainFileName) files.emplace_back(file.last_write_time(), file.path());
    // Newest first by time of writing, not of last use. Once the sum passes the limit, all older
    // files go: with a limit of 10, sizes 6, 5, 1 add up to 6, 11, 12, and only the first stays.
    std::ranges::sort(files, std::greater());
    std::uintmax_t taken = 0;
    for (const auto& [time, file] : files)
        if ((taken += std::filesystem::file_size(file)) > most) std::filesystem::remove(file);
}

}  // namespace

void TextureManager::OnAwake() {
    _mainPath = Engine::Service<Engine::Folders>().data / "Texture";
    LoadSetting();
}

std::string TextureManager::KeyOf(const std::string& address) {
    return Engine::Hash128::Of(address).Text();
}

void TextureManager::LoadTexture(const std::string& address, Callback callback, bool cache) {
    if (!address.starts_with("http")) return;
    const std::string key = KeyOf(address);
    const auto stored = _textureInfoDict.find(key);
    // Changes the date in memory alone; it reaches the index file with the next SaveSetting.
    if (stored != _textureInfoDict.end()) stored->second.RefreshLifeTime();
    if (const auto known = Find(key)) {
        if (cache) _textureDict.insert_or_assign(key, known);
        callback(known);
    } else if (stored == _textureInfoDict.end()) {
        Begin({address, key, std::move(callback), cache}, &TextureManager::Download);
    } else if (callback) {
        // Without a callback nobody waits for the picture, so one that is stored already stays on
        // the disk unread.
        Begin({address, key, std::move(callback), cache}, &TextureManager::Read);
    }
}

void TextureManager::LoadTextureList(const std::vector<std::string>& addresses) {
    for (const std::string& address : addresses) {
        const std::string key = KeyOf(address);
        if (!_textureDict.contains(key) && !_textureCallBackDict.contains(key))
            Begin({address, key, {}, true}, &TextureManager::Download);
    }
}

void TextureManager::Begin(const Request& request, void (TextureManager::*fetch)(const Request&)) {
    // The entry marks the key as on its way, and Answer alone removes it, so each fetch has to end
    // there or later requests wait for ever. Of a later request only the callback is kept; its
    // cache flag does not count.
    const auto [loading, isNew] = _textureCallBackDict.try_emplace(request.key);
    if (isNew)
        (this->*fetch)(request);
    else
        loading->second.push_back(request.callback);
}

void TextureManager::Read(const Request& request) {
    const auto texture = std::make_shared<std::shared_ptr<Engine::Texture>>();
    const auto onRead = [this, texture, request] {
        if (*texture) return Answer(request, *texture);
        // The file is lost or broken.
        _textureInfoDict.erase(request.key);
        // Called directly, as the entry for this key is still there and Begin would only put the
        // request in the queue behind itself.
        Download(request);
    };
    Engine::Service<Engine::BackgroundQueue>().Add([texture, file = _mainPath / request.key] { *texture = Load(file); },
                                                   {this, onRead});
}

void TextureManager::Download(const Request& request) {
    const auto isRefused = std::make_shared<bool>(false);
    const auto mayReach = [isRefused, isContentNearby = IsContentNearby()](const std::string& address) {
        // Text that is no number is refused too, unless the content server is nearby. One refusal
        // is remembered even if a later address passes.
        const auto number = NetSystem::IPAddress::Parse(address);
        const bool may = isContentNearby || (number && number->IsPublic());
        *isRefused |= !may;
        return may;
    };
    const auto transfer =
        Engine::Service<Engine::Web>().Send({.url = request.address, .sizeLimit = MostBytes, .mayReach = mayReach});
    transfer->onDone = {this, [this, request, transfer, isRefused](const Engine::WebTransfer& done) {
                            if (*isRefused) TellOfRefusal(request.address);
                            if (done.Result() == Engine::WebResult::Success)
                                Keep(request, transfer);
                            else
                                Answer(request, nullptr);
                        }};
}

void TextureManager::TellOfRefusal(const std::string& address) {
    if (!std::exchange(_hasToldOfRefusal, true))
        Debug::LogWarningFormat(
            "{0} lies in the player's own network and is not shown, as the settings name no content server there by "
            "its number",
            address, LogTag::System);
}

void TextureManager::Keep(const Request& request, const std::shared_ptr<const Engine::WebTransfer>& arrived) {
    const auto texture = std::make_shared<std::shared_ptr<Engine::Texture>>();
    // Works on copies and static functions, so the job touches no member of the manager.
    const auto keep = [texture, arrived, file = _mainPath / request.key, most = mostStoredBytes] {
        *texture = Engine::DecodePicture(arrived->Body(), MostPixels);
        // Stores the decoded pixels as a new PNG, not the bytes that arrived. A picture that
        // cannot be decoded throws before this and leaves no file.
        Save(file, **texture);
        RemoveOldest(file.parent_path(), most);
    };
    const auto onKept = [this, texture, request] {
        if (*texture) {
            _textureInfoDict.insert_or_assign(request.key, TextureInfo());
            SaveSetting();
        }
        Answer(request, *texture);
    };
    Engine::Service<Engine::BackgroundQueue>().Add(keep, {this, onKept});
}

void TextureManager::Answer(const Request& request, const std::shared_ptr<Engine::Texture>& texture) {
    std::shared_ptr<Engine::Sprite> sprite;
    if (texture) {
        sprite = std::make_shared<Engine::Sprite>();
        sprite->rect = {{0, 0}, {float(texture->width), float(texture->height)}};
        sprite->texture = texture;
        request.cache ? void(_textureDict.insert_or_assign(request.key, sprite)) : Remember(request.key, sprite);
    }
    // Taken out before the calls, so a callback may ask for the same picture again without
    // changing the list that is being walked. Relies on the entry that Begin made, as an empty
    // handle has no list.
    const auto waiting = _textureCallBackDict.extract(request.key);
    for (const Callback& other : waiting.mapped()) other(sprite);
    request.callback(sprite);
}

std::shared_ptr<Engine::Sprite> TextureManager::Find(const std::string& key) {
    if (const auto kept = _textureDict.find(key); kept != _textureDict.end()) return kept->second;
    const auto recent = std::ranges::find(_recent, key, &decltype(_recent)::value_type::first);
    if (recent == _recent.end()) return nullptr;
    // Moves the hit to the front and those before it back by one: A, B, C with C found becomes C,
    // A, B. Remember relies on this order when it drops from the end.
    std::rotate(_recent.begin(), recent, recent + 1);
    return _recent.front().second;
}

void TextureManager::Remember(const std::string& key, const std::shared_ptr<Engine::Sprite>& sprite) {
    _recent.emplace_front(key, sprite);
    float pixels = 0;
    const auto isTooMuch = [&](const auto& each) {
        const Engine::Vector2 size = each.second->rect.size;
        return (pixels += size.x * size.y) > mostRecentPixels;
    };
    // Drops the first picture that takes the sum over the limit and all behind it. With the
    // default of 8388608, two of 2048 x 2048 just fit and a third goes.
    _recent.erase(std::ranges::find_if(_recent, isTooMuch), _recent.end());
}

std::shared_ptr<Engine::Texture> TextureManager::Load(const std::filesystem::path& file) {
    std::error_code error;
    if (!std::filesystem::is_regular_file(file, error)) return nullptr;
    return Engine::DecodePicture(Engine::MappedFile(file).Bytes(), MostPixels);
}

void TextureManager::Save(const std::filesystem::path& file, const Engine::Texture& texture) {
    Engine::ReplaceFile(file, Engine::EncodePng(texture));
}

void TextureManager::SaveSetting() const {
    std::string lines;
    for (const auto& [key, info] : _textureInfoDict) lines += key + '|' + std::to_string(info.LifeTime.Ticks()) + '\n';
    Engine::Service<Engine::BackgroundQueue>().Add(
        [file = _mainPath / MainFileName, lines] { Engine::ReplaceFile(file, lines); }, nullptr);
}

void TextureManager::LoadSetting() {
    _textureInfoDict.clear();
    const std::filesystem::path index = _mainPath / MainFileName;
    std::error_code error;
    if (!std::filesystem::exists(index, error)) return;
    const Core::DateTime now = Core::DateTime::Now();
    std::istringstream lines(Engine::ReadFile(index));
    for (std::string line; std::getline(lines, line);) {
        const std::size_t bar = line.rfind('|');
        if (bar == std::string::npos) continue;
        const auto ticks = Core::ParseInteger<std::int64_t>(line.substr(bar + 1));
        // The range is checked before a DateTime is made. A skipped line leaves its file unknown,
        // and the clean-up below deletes it.
        if (!ticks || !Core::DateTime::IsInRange(*ticks)) continue;
        if (const Core::DateTime lifeTime(*ticks); lifeTime >= now)
            _textureInfoDict.insert_or_assign(line.substr(0, bar), TextureInfo(lifeTime));
    }
    bool hasRemoved = false;
    for (const auto& file : std::filesystem::directory_iterator(_mainPath, error))
        if (const std::string key = file.path().filename(); key != MainFileName && !_textureInfoDict.contains(key))
            hasRemoved |= std::filesystem::remove(file, error);
    if (hasRemoved) SaveSetting();
}

void TextureManager::ClearAllCache() {
    _textureDict.clear();
    _recent.clear();
}

// Takes what KeyOf returns, not the address. File and index entry stay, so the next LoadTexture
// can read the picture from the device.
void TextureManager::ClearCache(const std::string& key) {
    _textureDict.erase(key);
    std::erase_if(_recent, [&key](const auto& each) { return each.first == key; });
}

}  // namespace Utility::Resource
